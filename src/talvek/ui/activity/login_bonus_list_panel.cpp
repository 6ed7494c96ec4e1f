/*
 * Shows the login rewards as a scrolling list and raises events when it is closed or a row is
 * tapped. showLoginBonusList builds the list anew from the records on each call. onRow remembers
 * the tapped row if it is still unclaimed, and the next showLoginBonusList looks that row up in
 * the new records to learn whether the claim went through. If so, the old row's rewards go to
 * showGiftsTaken before the old list is removed.
 */
#include "talvek/ui/activity/login_bonus_list_panel.h"

#include <algorithm>

#include "stage/text_field.h"
#include "talvek/core/display/control/list_panel.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/activity/panel_login_bonus.h"
#include "talvek/ui/share/gifts_taken.h"
#include "talvek/ui/share/list_row.h"
#include "talvek/ui/share/reward_sheet.h"
#include "talvek/ui/share/ui_scroll_bar.h"

namespace talvek {
namespace {

// The rewards of one day or holiday. It is frozen until it is their turn.
class LoginBonusItem : public ListRowOf<LoginBonusUiData> {
  public:
    static constexpr int HEIGHT = 212;

    LoginBonusItem() : ListItemOf("LoginBonusItem") {}

    void initData(LoginBonusUiData& row) override {
        auto& kind = child<stage::TextField>("bonusDes");
        auto& day = child<stage::TextField>("dayTxt");
        kind.setText(row.bonusTypeTxt);
        day.setText(StringTable::inst().getStr(StringTable::UI_LOGIN_BONUS_TXT, {{"$day", row.days}}));
        // The day follows the caption with a gap of 4: a caption at x 10 that is 120 wide puts it
        // at 134.
        day.setX(kind.x() + kind.width() + 4);
        day.setVisible(row.param == LoginBonusUiData::COMMON_REWARD);
        for (auto* text : {&kind, &day}) text->setColour(row.isCanReceive ? 0xFFCC00 : 0xFFFFFF);

        child("receiveTxt").setVisible(row.isCanReceive && row.isReceive);
        auto& rewards = child<RewardSheet>("rewards");
        rewards.setRewards(row.bonusList);
        constexpr std::size_t few = 3;
        // Up to three rewards are centred beside the chest; from four on the chest is hidden and
        // they get the whole room.
        const bool hasChest = row.bonusList.size() <= few;
        rewards.centreIn(child(hasChest ? "roomBesideChest" : "room"));
        child("chest").setVisible(hasChest);
        // Only a row that can be received and hasn't been asks for a tap. One that has been
        // received shows receiveTxt instead, and isn't disabled while isCanReceive is still set.
        const bool isWaiting = row.isCanReceive && !row.isReceive;
        for (const char* part : {"clickItemTxt", "chest.light", "reached"}) child(part).setVisible(isWaiting);
        keepLit("rewards");
        setDisable(!row.isCanReceive);
    }
};

}  // namespace

LoginBonusListPanel::LoginBonusListPanel() : DisplayBase("LoginBonusListPanel") {
    raiseOnTap("btn_close", PanelLoginBonus::EVENT_PANEL_LOGIN_BONUS_CLOSE_BTN_CLICK);
}

void LoginBonusListPanel::showLoginBonusList(std::vector<LoginBonusUiData> rows,
                                             const std::optional<LoginBonusTip>& tip) {
    showTip(tip);
    // Has to come before `rows` is moved into the new list and before listMc is emptied, as the
    // remembered node is held weakly and may vanish with the old list.
    showWhatWasTaken(rows);
    const stage::Rect window = child(tip ? "windowAboveTip" : "window").bounds();
    const auto list = stage::make<ListPanel>(std::move(rows), rowsOf<LoginBonusItem>, this,
                                             LoginBonusItem::HEIGHT, ListPanel::Highlight::none);
    list->setSize(window.width, window.height);
    list->addCallback(ListPanel::EVENT_ITEM_CLICKED, {this, &LoginBonusListPanel::onRow});
    child("listMc").removeChildren();
    child("listMc").addChild(
        stage::make<ScrollPanel>(list, stage::make<UIScrollBar>(), int(window.width), int(window.height),
                                 ScrollOptions{.amountPerPage = 0, .isShowPageNumber = false}));
    list->showList();
}

void LoginBonusListPanel::showTip(const std::optional<LoginBonusTip>& tip) {
    child("tips").setVisible(tip.has_value());
    if (!tip) return;
    child<stage::TextField>("tips.aniMc.day").setText(std::to_string(tip->days));
    auto& card = child<stage::TextField>("tips.aniMc.cardNum");
    card.setText("#" + std::to_string(tip->cardNumber));
    card.setVisible(StringTable::language() != StringTable::EN);
}

// Its gifts leave the old row before the new ones come.
void LoginBonusListPanel::showWhatWasTaken(const std::vector<LoginBonusUiData>& rows) {
    // An expired pointer covers both cases with nothing to show: no unclaimed row has been tapped
    // since the last gifts, or the tapped row's node is gone.
    const auto gifts = claimed_.lock();
    if (!gifts) return;
    const auto row = std::ranges::find_if(
        rows, [this](const auto& each) { return each.id == claimedId_ && each.days == claimedDay_; });
    // A row still listed as unclaimed means that the claim hasn't gone through, so the memory
    // isn't cleared. A row that is missing from the new records counts as claimed, like one marked
    // as received.
    if (row != rows.end() && !row->isReceive) return;
    // Cleared so that a later call doesn't show the same gifts again; `gifts` keeps the node alive
    // until the end of this method.
    claimed_.reset();
    showGiftsTaken(gifts, *this);
}

void LoginBonusListPanel::onRow(ListItemEvent& event) {
    const auto row = event.data<LoginBonusUiData>();
    if (!row) return;
    // A received row isn't remembered, but its tap still raises the event below, so the receiver
    // has to check isReceive itself.
    if (!row->isReceive) {
        claimedId_ = row->id;
        claimedDay_ = row->days;
        // Held weakly, so that the memory alone doesn't keep a replaced row alive.
        claimed_ = event.item->child("rewards").weak_from_this();
    }
    invokeCallback(LoginBonusEvent(PanelLoginBonus::EVENT_PANEL_LOGIN_BONUS_ITEM_CLICK, *row));
}

}  // namespace talvek
