/*
 * Names the events of the bonus panel and keeps the little state it has: the kind of the last list
 * of rewards and whether mail is on show. The two show methods set that state and fill the page,
 * and the row handler reads the kind. Rewards and counts aren't kept as members but go on to the
 * page.
 */
#pragma once

#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// Declared only, as a reference is all that is needed here; the source file includes the full
// type.
class ListPage;

// The bonus centre: four tabs, three of which are lists of rewards. The mail tab holds the mail's own panel.
class PanelBonus : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_BONUS_BACK_HOME = "event_panel_bonus_back_home";
    static constexpr const char* EVENT_PANEL_BONUS_RECEIVE_ALL = "event_panel_bonus_receive_all";
    static constexpr const char* EVENT_PANEL_BONUS_ENTER_INVITATION_CODE_CLICK =
        "event_panel_bonus_enter_invitation_code_click";
    // Rows, as BonusEvents.
    static constexpr const char* EVENT_PANEL_BONUS_CLICK = "event_panel_bonus_click";
    static constexpr const char* EVENT_PANEL_PREMIUM_CLICK = "event_panel_premuim_click";
    static constexpr const char* EVENT_PANEL_BONUS_ITEM_INVITATION_CLICK =
        "event_panel_bonus_item_invitation_click";
    // Tabs.
    static constexpr const char* EVENT_PANEL_BONUS_DAY_BTN_CLICK = "event_panel_bonus_day_btn_click";
    static constexpr const char* EVENT_PANEL_BONUS_SYSTEM_BTN_CLICK = "event_panel_bonus_system_btn_click";
    static constexpr const char* EVENT_PANEL_BONUS_MAIL_BTN_CLICK = "event_panel_bonus_mail_btn_click";
    static constexpr const char* EVENT_PANEL_BONUS_INVITATION_BTN_CLICK =
        "event_panel_bonus_invitation_btn_click";

    // The values index the event names in onRow, so they have to start at 0 without gaps, and a
    // new kind needs a name there.
    enum Kind { BONUS_TYPE_DAY, BONUS_TYPE_SYSTEM, BONUS_TYPE_INVITATION };
    enum class InvitationCode { wanted, entered };

    PanelBonus() : PagedPanel("PanelBonus") {}

    // Each also marks its tab.
    void showBonusList(std::vector<BonusUiData> rows, Kind kind,
                       InvitationCode code = InvitationCode::wanted);
    void showMailList(const std::shared_ptr<DisplayBase>& mailPanel);
    Kind currentBonusType() const { return kind_; }  // mail doesn't change it
    // Needed beside currentBonusType, which alone can't tell whether its list or the mail is on
    // show.
    bool showsMail() const { return showsMail_; }

    void setDayBonusNum(int count);
    void setSystemBonusNum(int count);
    void setMailBonusNum(int count);

  private:
    // Not the same numbers as Kind: the invitation is kind 2 but tab 3, because mail has a tab and
    // no kind. A kind must therefore be mapped to its tab and not cast.
    enum Tab { BTN_DAY_BONUS, BTN_SYSTEM_BONUS, BTN_MAIL_BONUS, BTN_INVITATION_BONUS };

    ListPage& tabs();
    void onRow(const std::shared_ptr<Record>& row);
    void onBack();

    // Until a list has been shown, currentBonusType answers with the day's kind.
    Kind kind_ = BONUS_TYPE_DAY;
    bool showsMail_ = false;
};

}  // namespace talvek
