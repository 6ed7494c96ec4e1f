#include "talvek/ui/confirm/dialog_board.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr double freeAbove = 128, freeBelow = 226;  // the ground's strips, with a margin
constexpr double boardPadding = 30, roomyPadding = 64, lowestBoard = 220;
constexpr double crestHeight = 64, treasureHeight = 150;  // above the board

}  // namespace

TALVEK_SYMBOL(DialogBoard)

DialogBoard::DialogBoard() {
    stage::World::current().get<stage::Symbols>().fill(*this, "DialogBoard");
    ignoreTaps();
}

double DialogBoard::room(double screenHeight) {
    return int(screenHeight - freeAbove - freeBelow - 2 * boardPadding);
}

double DialogBoard::fitAround(double contentHeight, double screenWidth, double screenHeight, Mood mood) {
    const double highest = screenHeight - freeAbove - freeBelow;
    const double height = std::min(std::max(contentHeight + 2 * roomyPadding, lowestBoard), highest);
    const bool isFestive = mood == Mood::festive;
    const bool hasTreasure = isFestive && height + treasureHeight <= highest;
    const bool hasCrest = !hasTreasure && height + crestHeight <= highest;
    child("crest").setVisible(hasCrest);
    child("light").setVisible(hasCrest);
    child("treasure").setVisible(hasTreasure);
    child("glory").setVisible(isFestive);
    auto& frame = child("frame");
    frame.setHeight(height);
    const double above = hasTreasure ? treasureHeight : hasCrest ? crestHeight : 0;
    setPosition(int((screenWidth - frame.width()) / 2), int(freeAbove + (highest - height + above) / 2));
    return int(y() + (height - contentHeight) / 2);
}

}  // namespace talvek
