#include "talvek/ui/confirm/dialog_board.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr double freeAbove = 128, freeBelow = 226;  // the ground's strips, with a margin
constexpr double boardPadding = 30, roomyPadding = 64, lowestBoard = 220, crestHeight = 64;

}  // namespace

TALVEK_SYMBOL(DialogBoard)

DialogBoard::DialogBoard() {
    stage::World::current().get<stage::Symbols>().fill(*this, "DialogBoard");
    ignoreTaps();
}

double DialogBoard::room(double screenHeight) {
    return int(screenHeight - freeAbove - freeBelow - 2 * boardPadding);
}

double DialogBoard::fitAround(double contentHeight, double screenWidth, double screenHeight) {
    const double highest = screenHeight - freeAbove - freeBelow;
    const double height = std::min(std::max(contentHeight + 2 * roomyPadding, lowestBoard), highest);
    const bool hasCrest = height + crestHeight <= highest;
    child("crest").setVisible(hasCrest);
    child("light").setVisible(hasCrest);
    auto& frame = child("frame");
    frame.setHeight(height);
    setPosition(int((screenWidth - frame.width()) / 2),
                int(freeAbove + (highest - height + (hasCrest ? crestHeight : 0)) / 2));
    return int(y() + (height - contentHeight) / 2);
}

}  // namespace talvek
