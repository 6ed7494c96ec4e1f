#pragma once

#include <optional>
#include <string_view>

#include "stage/button.h"

namespace talvek {

// The button of almost every screen: an icon and words on a plate, its skin, that many buttons share. A style
// of content/ui/styles.xml names the plates, and where icon and words stand:
//
//     <button name="BtnSell" style="tile" icon="icon_money" text="Sell"/>
//
// It clicks by itself and sinks while it is pressed. When disabled it fades, and lets taps through to what
// lies beneath.
class DisableStyleSimpleButton : public stage::Button {
  public:
    explicit DisableStyleSimpleButton(std::string_view symbol = {});

    void setEnabled(bool enabled) override;

    // The area that reacts, in the button's own units, in place of the one that its layout draws.
    void setAutoHitTestState(int x, int y, int w, int h);
    // Unused in this edition.
    void setDefaultHitTestState() { setHitArea(drawnHitArea_); }

  private:
    void pressed();
    void released();
    int initY();

    stage::NodePointer drawnHitArea_;
    std::optional<int> initY_;  // where the button rests, taken when it is first touched
};

}  // namespace talvek
