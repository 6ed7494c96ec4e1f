/*
 * Fills one page of tabs with a list of rewards or with the mail's panel, and turns taps on rows
 * and on back into events. showBonusList remembers the kind of its rows, and onRow needs it to
 * choose the event, since the handler is the same for all kinds. The badge setters reach the same
 * page through tabs().
 */
#include "talvek/ui/bonus/panel_bonus.h"

#include "talvek/text/string_table.h"
#include "talvek/ui/bonus/bonus_item.h"
#include "talvek/ui/share/list_page.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelBonus)

ListPage& PanelBonus::tabs() {
    // The order follows the Tab values, by which lists and badges name a tab: mail is third here
    // and BTN_MAIL_BONUS is 2.
    return showPage<ListPage>(
        ListPage::Tabs{{"DayBonusBtnIcon", EVENT_PANEL_BONUS_DAY_BTN_CLICK},
                       {"SystemBonusBtnIcon", EVENT_PANEL_BONUS_SYSTEM_BTN_CLICK},
                       {"MainBonusBtnIcon", EVENT_PANEL_BONUS_MAIL_BTN_CLICK},
                       {"InvitationBonusBtnIcon", EVENT_PANEL_BONUS_INVITATION_BTN_CLICK}},
        ListPage::Badges::red);
}

void PanelBonus::showBonusList(std::vector<BonusUiData> rows, Kind kind, InvitationCode code) {
    kind_ = kind;
    showsMail_ = false;
    ListPage::List list{.icon = "bonus_title_icon",
                        .records = std::move(rows),
                        .rows = &rowsOf<BonusItem>,
                        .emptyKey = StringTable::UI_BONUS_EMPTY_TXT,
                        .onBack = {this, &PanelBonus::onBack},
                        .onChoose = {this, &PanelBonus::onRow}};
    const auto& texts = StringTable::inst();
    if (kind == BONUS_TYPE_INVITATION) {
        list.title = texts.getStr(StringTable::UI_BONUS_INVITATION_LIST_TITLE_TXT);
        list.info = texts.getStr(StringTable::UI_BONUS_INVITATION_LIST_TXT);
        list.tab = BTN_INVITATION_BONUS;
        // The button to enter a code is there only while the code is wanted; once it is entered,
        // this list has no title button. For the other kinds the argument has no effect.
        if (code == InvitationCode::wanted)
            list.buttons = {
                tabs().titleButton("BtnEnterInvitationCode", EVENT_PANEL_BONUS_ENTER_INVITATION_CODE_CLICK)};
    } else {
        list.title = texts.getStr(StringTable::UI_BONUS_LIST_TITLE_TXT);
        // The invitation has been dealt with above, so what isn't the day's list is the system's.
        list.tab = kind == BONUS_TYPE_DAY ? BTN_DAY_BONUS : BTN_SYSTEM_BONUS;
        list.buttons = {tabs().titleButton("BtnReceiveAllBonus", EVENT_PANEL_BONUS_RECEIVE_ALL)};
    }
    tabs().showList(std::move(list));
}

void PanelBonus::showMailList(const std::shared_ptr<DisplayBase>& mailPanel) {
    // kind_ is left alone, and the next showBonusList clears the flag.
    showsMail_ = true;
    tabs().showPanel(mailPanel, BTN_MAIL_BONUS);
}

void PanelBonus::setDayBonusNum(int count) {
    tabs().setBadge(BTN_DAY_BONUS, count);
}

void PanelBonus::setSystemBonusNum(int count) {
    tabs().setBadge(BTN_SYSTEM_BONUS, count);
}

void PanelBonus::setMailBonusNum(int count) {
    tabs().setBadge(BTN_MAIL_BONUS, count);
}

void PanelBonus::onRow(const std::shared_ptr<Record>& row) {
    // Indexed by Kind, so the three names must keep its order: a system row has kind 1 and raises
    // EVENT_PANEL_PREMIUM_CLICK.
    static constexpr const char* eventOfKind[] = {EVENT_PANEL_BONUS_CLICK, EVENT_PANEL_PREMIUM_CLICK,
                                                  EVENT_PANEL_BONUS_ITEM_INVITATION_CLICK};
    // The cast to a reference throws std::bad_cast if the row is no BonusUiData.
    invokeCallback(BonusEvent(eventOfKind[kind_], dynamic_cast<const BonusUiData&>(*row)));
}

void PanelBonus::onBack() {
    invokeCallback(DisplayEvent(EVENT_PANEL_BONUS_BACK_HOME));
}

}  // namespace talvek
