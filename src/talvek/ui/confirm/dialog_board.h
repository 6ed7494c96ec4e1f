#pragma once

#include "stage/node.h"

namespace talvek {

// The framed board on which a dialog's words and cards stand. It is as high as they need, and hangs in the
// middle between the strips of the dialogs' ground.
class DialogBoard : public stage::Node {
  public:
    enum class Mood { plain, festive };

    DialogBoard();

    // The most that fits on it, on a screen of that height.
    static double room(double screenHeight);
    // Returns the y at which content of that height begins.
    double fitAround(double contentHeight, double screenWidth, double screenHeight, Mood mood = Mood::plain);
};

}  // namespace talvek
