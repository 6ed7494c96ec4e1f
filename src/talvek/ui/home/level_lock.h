#pragma once

#include <string>

#include "stage/node.h"

namespace stage {
class Button;
}

namespace talvek {

class ShareBtnNumber;

// A button that opens at a level of the player. Until then a cover lies over it, and whoever presses that
// reads the level.
class LevelLock : public stage::Listener {
  public:
    // `badge` may be null. What the names stand for is a child of `row`.
    LevelLock(stage::Node& row, const char* button, const char* cover, const char* notice, const char* badge,
              int openLevel);

    void setEnabled(bool enabled, int openLevel);
    bool isLocked() const;  // false also while the notice takes the cover's place

  private:
    void showNotice();
    void noticeGone();

    stage::Button& button_;
    stage::Node &cover_, &notice_;
    stage::NodePointer lock_;  // hangs at the button's corner
    ShareBtnNumber* badge_;
    int openLevel_;
};

}  // namespace talvek
