#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "stage/button.h"

namespace stage {
class Symbols;
}

namespace talvek {

// The button of almost every screen. Its layout draws only the icon and the words; the plate beneath is a
// skin, a picture that many buttons share, one for the normal and one for the disabled state. So a disabled
// button looks the same everywhere. It clicks by itself, sinks while it is pressed, and when disabled it lets
// taps through to what lies beneath.
//
//     <button name="BtnSell" class="DisableStyleSimpleButton">
//       <picture art="icon_money" x="36" y="12" width="56"/>
//       <text name="label" style="buttonTile" x="64" y="74">Sell</text>
//     </button>
//
// Buttons with other skins than the usual ones stand in a table in the .cpp file.
class DisableStyleSimpleButton : public stage::Button {
  public:
    explicit DisableStyleSimpleButton(std::string_view symbol = {});

    // The normal skin shows with the next setNormalState or setEnabled; the disabled one must be set before
    // the button is disabled for the first time.
    void setNormalBtnStr(std::string skin) { normalStr_ = std::move(skin); }
    void setNormalState();
    void setEnabled(bool enabled) override;

    // The area that reacts, in the button's own units, in place of the one that its layout draws.
    void setAutoHitTestState(int x, int y, int w, int h);
    void setDefaultHitTestState() { setHitArea(drawnHitArea_); }

    // Tells the stage which symbols are buttons of that table.
    static void addClasses(stage::Symbols& symbols);

  private:
    void pressed();
    void released();
    int initY();

    std::string normalStr_ = "BtnBg", disabledStr_ = "BtnDisabled";
    stage::NodePointer drawnHitArea_;
    std::optional<int> initY_;  // where the button rests, taken when it is first touched
};

}  // namespace talvek
