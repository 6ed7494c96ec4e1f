#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// Where the player enters an e-mail address and a password, above the cover. It checks their form; whether
// they are right shows at the login.
class PanelAccountInput : public DisplayBase {
  public:
    static constexpr const char* EVENT_TYPE_LOGIN_CLICK = "event_panel_accountInput_login_click";
    static constexpr const char* EVENT_TYPE_BTN_RETURN_CLICK = "event_panel_accountInput_returnBtn_click";
    static constexpr const char* EVENT_TYPE_LOGIN_FORGET_ACCOUNT_CLICK =
        "event_panel_accountInput_forget_account_click";
    static constexpr const char* EVENT_TYPE_LOGIN_QUICK_REG_CLICK =
        "event_panel_accountInput_quick_reg_click";

    PanelAccountInput();
    void setSize(double width, double height) override;

    void setLogoUrl(const std::string& file);
    void setAccount(const std::string& name);
    void resetPassword();
    void showForgetful(bool isForgetful);  // the password will have to be typed at each start

  protected:
    void addedToStage() override;

  private:
    void showTips(const std::string& tips);
    bool showMistakes();
    void onLogin();

    double width_ = 640;
    bool isForgetful_ = false;
};

}  // namespace talvek
