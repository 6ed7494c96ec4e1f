#pragma once

#include <array>

#include "stage/node.h"

namespace talvek {

// A slider with three stops, low, middle and high. The player taps a stop or drags the knob, and the slider
// tells where it came to rest. Stops above the highest allowed one are marked, and refused in red.
class ShareCheckBox : public stage::Node {
  public:
    static constexpr int LOW = 0, MIDDLE = 1, HIGH = 2;

    ShareCheckBox();

    // Told after every touch, also when the knob is where it was.
    void registerSelectCallback(stage::Callback<void(int)> callback) {
        selectCallback_ = std::move(callback);
    }
    void setMaxMode(int mode);   // the current stop stays, even beyond it
    void setCurrMode(int mode);  // a mode that isn't allowed gives the highest allowed one
    int currMode() const { return mode_; }

  private:
    void touched(stage::PointerEvent& event);
    void moved(stage::PointerEvent& event);
    void settle();

    void fillTo(double knobX);
    void snap(double knobX);
    void showRefused();
    void showBars(std::string_view colour, std::array<bool, 3> shown);

    int mode_ = LOW, maxMode_ = LOW;
    double startX_ = 0, startKnobX_ = 0,
           scale_ = 1;  // of a drag; the scale leads from own units to the stage
    stage::Callback<void(int)> selectCallback_;
};

}  // namespace talvek
