/*
 * Turns a kingdom's code into a picture name and puts that picture into a holder.
 */
#include "talvek/ui/pvp/kingdom_emblem.h"

#include <array>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/game/constant.h"

namespace talvek {

void showKingdomEmblem(stage::Node& holder, std::int32_t alliance, std::string_view art) {
    // The order must follow the alliance codes, which count up from ALLIANCE_WEI: two above it
    // gives "kingdom_icon_wu".
    constexpr std::array kingdoms{"wei", "shu", "wu", "han"};
    // Cleared before the check, so an unknown code also removes the old emblem.
    holder.removeChildren();
    if (alliance < Constant::ALLIANCE_WEI || alliance > Constant::ALLIANCE_HAN) return;
    const std::string name = std::string(art) + kingdoms.at(std::size_t(alliance - Constant::ALLIANCE_WEI));
    holder.addChild(stage::World::current().get<stage::Symbols>().createPicture(name));
}

}  // namespace talvek
