#pragma once

#include "talvek/ui/mail/mail_ui_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

template <class Data>
struct Picked;

// The letters, in the bonus centre's mail tab: a list to open them from, and one to choose those to delete.
class PanelMail : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_MAIL_BACK = "event_panel_mail_back";
    static constexpr const char* EVENT_PANEL_MAIL_CLICK_CONFIRM_READ_MAIL =
        "event_panel_mail_click_confirm_read_mail";
    static constexpr const char* EVENT_PANEL_MAIL_CLICK_CONFIRM_DESTROY_MAIL =
        "event_panel_mail_click_confirm_cestroy_mail";

    PanelMail() : PagedPanel("PanelMail") {}

    void showMailList(std::vector<std::shared_ptr<MailUiData>> mails);
    void showMailPanel();  // the same letters again
    // The letters of now, where the player has left the list. Who chooses letters to delete goes on choosing.
    void refreshMailList(std::vector<std::shared_ptr<MailUiData>> mails);
    void refreshListItem(const std::shared_ptr<MailUiData>& mail);

  private:
    void showDestroyCardList();
    void onBack();
    void onMail(const std::shared_ptr<Record>& mail);
    void onDestroy(const Picked<MailUiData>& picked);

    std::vector<std::shared_ptr<MailUiData>> mails_;
};

}  // namespace talvek
