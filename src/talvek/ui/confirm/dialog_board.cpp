/*
 * Fits the dialog's frame to its content and the screen, and reckons the places of title and
 * buttons from it. fitAround goes first: it sets the board's position and the frame's height, on
 * which showTitle and buttonsY rely. Content higher than room() has to be cut or scrolled by the
 * caller, as the frame grows no further.
 */
#include "talvek/ui/confirm/dialog_board.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr double freeAbove = 60, freeBelow = 24;  // around the board; the title reaches beyond it
constexpr double aboveContent = 64, belowContent = 30, buttonsHeight = 112, belowButtons = 34;
constexpr double lowestContent = 84, treasureHeight = 150, leastTreasure = 60;
constexpr double titleMiddle = 5, titleMargin = 60, shortestTitle = 340, longestTitle = 600;

}  // namespace

TALVEK_SYMBOL(DialogBoard)

DialogBoard::DialogBoard() {
    stage::World::current().get<stage::Symbols>().fill(*this, "DialogBoard");
    ignoreTaps();
}

// A screen of 960 leaves 636.
double DialogBoard::room(double screenHeight) {
    return int(screenHeight - freeAbove - freeBelow - aboveContent - belowContent - buttonsHeight -
               belowButtons);
}

double DialogBoard::fitAround(double contentHeight, double screenWidth, double screenHeight, Mood mood) {
    const double highest = screenHeight - freeAbove - freeBelow;
    // Content below 84 still gets that much, and the return value splits the rest: content of 40
    // begins 22 lower.
    const double shownContent = std::max(contentHeight, lowestContent);
    const double height =
        std::min(aboveContent + shownContent + belowContent + buttonsHeight + belowButtons, highest);
    const bool isFestive = mood == Mood::festive;
    // On a screen of 960, content of 600 makes a frame of 840 and leaves 36, too little for the
    // treasure; content of 400 leaves 236, of which it takes 150.
    const double above = isFestive ? std::min(highest - height, treasureHeight) : 0;
    const bool hasTreasure = above >= leastTreasure;
    // A high board leaves room for a smaller one.
    child("treasure").setScale((freeAbove + above) / (freeAbove + treasureHeight));
    for (const char* part : {"treasure", "glory"}) child(part).setVisible(hasTreasure);
    auto& frame = child("frame");
    frame.setHeight(height);
    const double shift = hasTreasure ? above : 0;
    // Half of what the treasure takes moves the board down, so 150 lowers it by 75.
    setPosition(int((screenWidth - frame.width()) / 2), int(freeAbove + (highest - height + shift) / 2));
    return int(y() + aboveContent + (shownContent - contentHeight) / 2);
}

void DialogBoard::showTitle(stage::TextField& title) {
    auto &bar = child("titleBar"), &frame = child("frame");
    title.setScale(1);
    // At least 1, as an empty title would otherwise divide by zero below. Words 600 wide get the
    // longest bar and a scale of 0.8, which keeps both margins free.
    const double words = std::max(title.textWidth(), 1.0);
    bar.setWidth(std::clamp(words + 2 * titleMargin, shortestTitle, longestTitle));
    bar.setX(int((frame.width() - bar.width()) / 2));
    title.setScale(std::min(1.0, (longestTitle - 2 * titleMargin) / words));
    title.setPosition(int(x() + frame.width() / 2),
                      int(y() + titleMiddle - title.textHeight() * title.scaleY() / 2));
}

double DialogBoard::buttonsY() const {
    return y() + child("frame").height() - belowButtons - buttonsHeight;
}

}  // namespace talvek
