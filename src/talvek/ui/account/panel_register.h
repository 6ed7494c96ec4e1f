#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// A new account: an e-mail address, and a password that is typed twice.
class PanelRegister : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_REGISTER_CONFIRM_CLICK = "event_panel_register_confirm_click";
    static constexpr const char* EVENT_PANEL_REGISTER_BACK_CLICK = "event_panel_register_back_click";

    PanelRegister();
    void show() override;  // with empty fields

  private:
    std::string text(const char* field) const;
    void onChange();
    void showMistakes();
    void onConfirm();
    void onBack();
};

}  // namespace talvek
