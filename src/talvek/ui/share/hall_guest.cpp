#include "talvek/ui/share/hall_guest.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <string>

#include "stage/image.h"
#include "stage/picture.h"
#include "stage/symbols.h"
#include "stage/world.h"

namespace talvek {

namespace {

constexpr std::array<std::string_view, 9> figures{"wei12", "shu02", "wu07",  "keeper", "shu01",
                                                  "wu02",  "wei01", "shu03", "wu01"};
constexpr double leastRoom = 230, tallest = 460, roomForTwo = 520, air = 24;
constexpr double leftMiddle = 176, middle = 320, rightMiddle = 448;

std::string figure(std::size_t number) {
    return "figure_" + std::string(figures[number % figures.size()]);
}

void addFigure(stage::Node& place, const std::string& art, double middle, double foot, double height) {
    const auto figure = stage::World::current().get<stage::Symbols>().createPicture(art);
    const double scale = height / std::max(figure->localBounds().height, 1.0);
    constexpr stage::Colour byLamplight{0xD8CCBC};
    figure->setTint(byLamplight);
    figure->setScale(scale);
    figure->setPosition(int(middle - figure->width() / 2), int(foot - height));
    figure->ignoreTaps();
    place.addChild(figure);
}

}  // namespace

void showHallGuest(stage::Node& place, std::string_view title, double rowsEnd, double foot) {
    place.removeChildren();
    const double room = foot - rowsEnd - air;
    if (room < leastRoom) return;
    const double height = std::min(room, tallest);
    auto& pictures = stage::World::current().get<stage::Pictures>();
    if (const std::string own = "figure_" + std::string(title); pictures.isKnown(own))
        return addFigure(place, own, rightMiddle, foot, height);
    std::uint32_t number = 0;
    for (const char letter : title) number = number * 31 + std::uint8_t(letter);
    number %= figures.size();
    if (room >= roomForTwo) addFigure(place, figure(number + 4), leftMiddle, foot, height * 0.86);
    addFigure(place, figure(number), room >= roomForTwo ? rightMiddle : middle, foot, height);
}

}  // namespace talvek
