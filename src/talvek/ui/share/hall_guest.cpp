/*
 * Fills the free space below a short list, either with figures from the hall or with large cards.
 * Both functions measure the room between the end of the rows and the foot and give up when it is
 * too small, but the guests clear the place before that check and the cards after it. So a page
 * can call showHallGuest first and showHallCards next, and the cards replace the guests just when
 * they fit. What is added here ignores taps, apart from the cards handed in.
 */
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
// The table hides at least that much of a guest. One who would have to be smaller than that stays away.
constexpr double tableHeight = 88, leastHidden = 48, leastGuest = 290;

// Numbers past the end wrap around: 11 gives the figure at index 2.
std::string figure(std::size_t number) {
    return "figure_" + std::string(figures[number % figures.size()]);
}

// As low as he stands, and no lower: a button may lie there.
void addLight(stage::Node& place, double middle, double foot, double height) {
    const auto light = stage::World::current().get<stage::Symbols>().createPicture("light_warm");
    const double radius = height * 0.66;
    // The light is 1.32 times as wide as the figure is tall. The max() keeps a picture without
    // width from dividing by zero.
    light->setScale(2 * radius / std::max(light->localBounds().width, 1.0));
    light->setBlend(stage::Blend::add);
    light->centrePivot();
    light->setPosition(middle, foot - radius);
    light->ignoreTaps();
    place.addChild(light);
}

void addFigure(stage::Node& place, const std::string& art, double middle, double foot, double height) {
    addLight(place, middle, foot, height);
    const auto figure = stage::World::current().get<stage::Symbols>().createPicture(art);
    const double scale = height / std::max(figure->localBounds().height, 1.0);
    constexpr stage::Colour byLamplight{0xD8CCBC};
    figure->setTint(byLamplight);
    figure->setScale(scale);
    // Placed after scaling, as the width used for centring has to be the scaled one.
    figure->setPosition(int(middle - figure->width() / 2), int(foot - height));
    figure->ignoreTaps();
    place.addChild(figure);
}

}  // namespace

void showHallGuest(stage::Node& place, std::string_view title, double rowsEnd, double foot, GuestsAt at) {
    place.removeChildren();
    const double room = foot - rowsEnd - air;
    if (room < leastRoom) return;
    const bool hasTable = at == GuestsAt::table;
    const double table = foot;
    // The less room there is, the more the table hides, which keeps a guest at 290. With a room of
    // 300 it hides 78: the foot rises by 10 and the height is 300 + 78 - 88 = 290. With 400 it
    // hides the least, 48, and the height is 360. With 260 even 88 isn't enough, and the table
    // stands alone.
    const double hidden = std::clamp(leastGuest + tableHeight - room, leastHidden, tableHeight);
    if (hasTable) foot += hidden - tableHeight;
    const double height = std::min(hasTable ? room + hidden - tableHeight : room, tallest);

    auto& pictures = stage::World::current().get<stage::Pictures>();
    if (hasTable && height < leastGuest) {
        // The table stands alone.
    } else if (const std::string own = "figure_" + std::string(title); pictures.isKnown(own)) {
        addFigure(place, own, rightMiddle, foot, height);
    } else {
        // A hash of the title picks the figure, so a page keeps its guest from visit to visit. The
        // cast gives the same number whether char is signed or not, and overflow simply wraps.
        std::uint32_t number = 0;
        for (const char letter : title) number = number * 31 + std::uint8_t(letter);
        number %= figures.size();
        const bool areTwo = hasTable && room >= roomForTwo;
        // Four further on among nine is another figure, so the two are never the same. This one is
        // smaller and is added first, behind the other.
        if (areTwo) addFigure(place, figure(number + 4), leftMiddle, foot, height * 0.86);
        addFigure(place, figure(number), areTwo ? rightMiddle : middle, foot, height);
    }
    if (!hasTable) return;
    // Added last, to cover the guests' feet. It stands on the foot as it was passed in, not on the
    // raised one.
    const auto furniture = stage::World::current().get<stage::Symbols>().createPicture("hall_table");
    furniture->setY(table - furniture->localBounds().height);
    furniture->ignoreTaps();
    place.addChild(furniture);
}

void showHallCards(stage::Node& place, const std::vector<stage::NodePointer>& cards, double rowsEnd,
                   double foot) {
    constexpr double cardWidth = 234, cardHeight = 312, air = 28, screenWidth = 640, side = 36;
    constexpr double tiltStep = 5, sinkStep = 14, lightWidth = 620;
    constexpr std::array<double, 4> largest{1.6, 1.16, 1.05, 0.9};  // of one card, of two, of three, of more
    const double room = foot - rowsEnd;
    // Leaves the place untouched below a room of 286, which is 230 and twice this function's own
    // air of 28.
    if (cards.empty() || room < leastRoom + 2 * air) return;
    place.removeChildren();

    auto& symbols = stage::World::current().get<stage::Symbols>();
    const auto light = symbols.createPicture("light_rays");
    light->setScale(std::min(room, lightWidth) / light->localBounds().width);
    light->setBlend(stage::Blend::add);
    light->centrePivot();
    const double centreY = rowsEnd + room / 2;
    light->setPosition(middle, centreY);
    light->ignoreTaps();
    place.addChild(light);

    const std::size_t count = cards.size();
    // The size for this count, unless the room is too low for it. Three cards in a room of 400 get
    // min(1.05, 344 / 312) = 1.05. The index needs at least one card, which the check above
    // ensures.
    const double scale =
        std::min(largest[std::min(count, largest.size()) - 1], (room - 2 * air) / cardHeight);
    const double width = cardWidth * scale;
    // Neighbours overlap as far as the screen demands: three cards 245.7 wide could stand 235.9
    // apart, but the sides leave 161.2. A single card has no step, which also avoids a division by
    // zero.
    const double step =
        count > 1 ? std::min(width * 0.96, (screenWidth - 2 * side - width) / double(count - 1)) : 0;
    for (std::size_t index = 0; index < count; ++index) {
        // Runs evenly around 0: -1, 0, 1 for three cards and -0.5, 0.5 for two. It sets tilt,
        // place and, squared, how far the outer cards sink.
        const double fromMiddle = double(index) - double(count - 1) / 2;
        const auto card = symbols.create("HallCard");
        card->child("card").addChild(cards[index]);
        // Its shadow lies on its neighbour, which is tapped through it.
        for (auto* around : {&place, static_cast<stage::Node*>(card.get()), &card->child("card")})
            around->setTakesTaps(false);
        card->setPivot(cardWidth / 2, cardHeight / 2);
        card->setScale(scale);
        card->setRotation(fromMiddle * tiltStep);
        card->setPosition(middle + fromMiddle * step, centreY + fromMiddle * fromMiddle * sinkStep);
        place.addChild(card);
    }
}

// An event that doesn't come from a pointer is no swipe.
bool isSwipe(const stage::Event& tap) {
    const auto* finger = dynamic_cast<const stage::PointerEvent*>(&tap);
    return finger && finger->hasMoved;
}

}  // namespace talvek
