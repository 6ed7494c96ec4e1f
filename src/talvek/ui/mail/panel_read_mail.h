#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/mail/mail_ui_data.h"

namespace talvek {

// One open letter, as a dialog: its text, what hangs on it, and the button that takes that.
class PanelReadMail : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_READ_MAIL_CLICK_GET_BONUS =
        "event_panel_read_mail_click_get_bonus";
    static constexpr const char* EVENT_PANEL_READ_MAIL_CLICK_CLOSE = "event_panel_read_mail_click_close";

    PanelReadMail();

    void setMailContent(std::shared_ptr<MailUiData> mail);
    void withdrawGifts();  // the text stays for who is reading it
    bool shows(const std::string& mailId) const { return mail_ && mail_->id == mailId; }

  private:
    stage::NodePointer makeBody() const;
    void onTake();

    std::shared_ptr<MailUiData> mail_;
    std::weak_ptr<stage::Node> offered_;  // what hangs on the letter, while it does
};

}  // namespace talvek
