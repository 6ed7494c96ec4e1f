/*
 * Keeps the hall of the last ground entered and appends it to the names of art where such a
 * picture is known.
 */
#include "stage/scenery.h"

#include "stage/picture.h"
#include "stage/world.h"

namespace stage {

namespace {
constexpr std::string_view groundPrefix = "background_";
}

void Scenery::enter(std::string_view ground) {
    // In "art/background_armoury.png" the hall is "armoury"; a ground without the prefix clears
    // the hall.
    const size_t prefix = ground.find(groundPrefix);
    if (prefix == ground.npos) return leave();
    const auto hall = ground.substr(prefix + groundPrefix.size());
    hall_ = hall.substr(0, hall.find('.'));
}

std::string Scenery::toned(std::string_view art) {
    if (art.starts_with(groundPrefix)) enter(art);
    const std::string name(art), inHall = name + "_" + hall_;
    return !hall_.empty() && World::current().get<Pictures>().isKnown(inHall) ? inHall : name;
}

}  // namespace stage
