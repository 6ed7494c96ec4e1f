/*
 * Fills and lays out two lists of players, each a thin shell round one ListPage that its
 * constructor creates and puts into the "list" child. Data goes down through initData, which hands
 * texts, records and the row builder to the page in a single showList call. Choices come back up
 * as events through invokeCallback, and neither list acts on them itself.
 */
#include "talvek/ui/friend/friend_lists.h"

#include "stage/input_field.h"
#include "stage/text_markup.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/friend/friend_events.h"
#include "talvek/ui/friend/friend_rows.h"
#include "talvek/ui/friend/panel_friends.h"
#include "talvek/ui/share/list_page.h"
#include "talvek/ui/share/share_btn_number.h"

namespace talvek {
namespace {

constexpr int friendRowHeight = 140, bottomBarHeight = 128, inputStripHeight = 148;

// The filled-in sentence is escaped as a whole, so that no character of it is taken for markup.
std::string friendCountMarkup(int current, int most) {
    return stage::escapeMarkup(
        StringTable::inst().getStr(StringTable::UI_FIREND_NUMBER_TXT, {{"$cur", current}, {"$max", most}}));
}

}  // namespace

FriendList::FriendList() : DisplayBase("FriendList"), list_(stage::make<ListPage>()) {
    child("list").addChild(list_);
}

void FriendList::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    // The page gets what the bottom bar leaves: of a height of 960 it takes 832.
    list_->setSize(width, height - bottomBarHeight);
}

void FriendList::initData(std::vector<FriendUiData> rows, int maxAmount) {
    // Counted before the records are moved into the page, since a moved-from vector no longer has
    // a reliable size.
    const int amount = int(rows.size());
    list_->showList({
        .title = StringTable::inst().getStr(StringTable::UI_FIREND_LIST_TXT),
        .secondInfo = friendCountMarkup(amount, maxAmount),
        .icon = PanelFriends::TITLE_ICON,
        .records = std::move(rows),
        .rows = &rowsOf<FriendInfoListItem>,
        .rowHeight = friendRowHeight,
        .emptyKey = StringTable::UI_FIREND_LIST_EMPTY_TXT,
        .buttons = {list_->titleButton("BtnMyInfo", PanelFriends::EVENT_PANEL_FRIENDLIST_MY_INFO),
                    list_->titleButton("BtnAddFriend", PanelFriends::EVENT_PANEL_FRIENDLIST_ADD_FRIEND)},
        .onChoose = {this, &FriendList::onRow},
    });
}

void FriendList::setNewFriendsNumber(int applications) {
    child<ShareBtnNumber>("newFriends").setNumber(std::to_string(applications));
}

// The page knows its rows only as Record, so the cast finds the friend again; a null row or one of
// another type raises nothing.
void FriendList::onRow(const std::shared_ptr<Record>& row) {
    if (const auto data = std::dynamic_pointer_cast<FriendUiData>(row))
        invokeCallback(FriendInfoDisplayEvent(PanelFriends::EVENT_PANEL_ITEM_FRIEND_INFO_CLICK, *data));
}

ApplyList::ApplyList() : DisplayBase("ApplyList"), list_(stage::make<ListPage>()) {
    child("list").addChild(list_);
    auto& field = child<stage::InputField>("strip.inputTxtField");
    field.setHint(defaultInputTxt());
    field.listen(stage::on::submit, this, &ApplyList::onAdd);
    child("strip.btnAdd").listen(stage::on::tap, this, &ApplyList::onAdd);
    raiseOnTap("strip.btnScan", PanelFriends::EVENT_PANEL_APPLYLIST_SCAN);
}

std::string ApplyList::defaultInputTxt() {
    return StringTable::inst().getStr(StringTable::UI_FIREND_APPLY_LIST_INPUT_ID_TXT);
}

void ApplyList::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    list_->setSize(width, height - inputStripHeight);
}

// currentAmount has to be passed in, because the rows here are applicants and their number says
// nothing of how many friends there are.
void ApplyList::initData(std::vector<FriendUiData> rows, int currentAmount, int maxAmount) {
    const auto& texts = StringTable::inst();
    list_->showList({
        .title = texts.getStr(StringTable::UI_FIREND_APPLY_LIST_TITLE_TXT),
        .info = texts.getStr(StringTable::UI_FIREND_APPLY_LIST_TITLE_INFO_TXT),
        .secondInfo = friendCountMarkup(currentAmount, maxAmount),
        .icon = PanelFriends::TITLE_ICON,
        .records = std::move(rows),
        .rows = &rowsOf<FriendApplyListItem>,
        .rowHeight = friendRowHeight,
        .highlight = ListPanel::Highlight::none,
        .emptyKey = StringTable::UI_FIREND_APPLY_LIST_EMPTY_TXT,
        .onBack = {this, &ApplyList::onBack},
    });
}

void ApplyList::onAdd() {
    // The text goes out just as typed, an empty one included, so judging it falls to whoever
    // handles the event.
    invokeCallback(FriendApplyDisplayEvent(PanelFriends::EVENT_PANEL_APPLYLIST_ADD,
                                           child<stage::InputField>("strip.inputTxtField").text()));
}

void ApplyList::onBack() {
    invokeCallback(DisplayEvent(PanelFriends::EVENT_PANEL_APPLYLIST_BACK));
}

}  // namespace talvek
