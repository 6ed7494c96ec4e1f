#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// An e-mail address and a password that is typed twice, for a new account or for binding one. It names the
// mistakes whenever the player leaves a field, and can be confirmed only when there are none.
class AccountForm : public DisplayBase {
  public:
    void show() override;  // with empty fields

  protected:
    static constexpr const char *email = "mainMc.txt_email", *password = "mainMc.txt_password",
                                *repeated = "mainMc.txt_comfirm_password";

    // That button raises `confirmEvent` as an AccountRegisterEvent.
    AccountForm(std::string_view symbol, std::string confirmButton, std::string confirmEvent);

  private:
    std::string text(const char* field) const;
    void onChange();
    void showMistakes();
    void onConfirm();

    std::string confirmButton_, confirmEvent_;
};

}  // namespace talvek
