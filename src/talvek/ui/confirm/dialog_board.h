#pragma once

#include "stage/node.h"

namespace stage {
class TextField;
}

namespace talvek {

// The framed board of a dialog: the title lies across its upper edge, the words and cards stand on it, and
// the buttons stand at its foot. It is as high as they need, and hangs in the middle of the screen that it
// dims.
class DialogBoard : public stage::Node {
  public:
    enum class Mood { plain, festive };

    DialogBoard();

    // The most that fits on it, on a screen of that height.
    static double room(double screenHeight);
    // Returns the y at which content of that height begins.
    double fitAround(double contentHeight, double screenWidth, double screenHeight, Mood mood = Mood::plain);
    // Puts the title upon its bar, which is as long as the words; too many become smaller.
    void showTitle(stage::TextField& title);
    // Where the row of buttons begins.
    double buttonsY() const;
    static constexpr double BUTTONS_WIDTH = 572;
};

}  // namespace talvek
