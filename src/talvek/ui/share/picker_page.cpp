/*
 * Keeps the ticks as places among the candidates and copies them into the records and the visible
 * rows. open fills the candidates, the limit and the callbacks, then showCards restores earlier
 * ticks and shows the list. A tap runs through onRow to toggle, which changes the ticks and then
 * refreshes marks and title. confirm hands the places to a function made in open, which turns them
 * back into cards.
 */
#include "talvek/ui/share/picker_page.h"

#include <algorithm>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/share/list_row.h"
#include "talvek/ui/share/multiple_select_list_panel.h"
#include "talvek/ui/share/share_text.h"

namespace talvek {

PickerPage::PickerPage() : DisplayBase("PickerPage") {
    list().registerSelectItemCallback({this, &PickerPage::onRow});
    list().registerConfirmCallback({this, &PickerPage::confirm});
}

MultipleSelectListPanel& PickerPage::list() const {
    return child<MultipleSelectListPanel>("list");
}

void PickerPage::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    pageHeight_ = int(height);
}

void PickerPage::showTitle(const std::string& title, const std::string& info, const std::string& icon) {
    list().setTitleText(title);
    list().txt01().setText(info);
    if (!icon.empty()) list().setPic(stage::World::current().get<stage::Symbols>().createPicture(icon));
    // open has to set onBack_ before it calls showTitle, since it is registered here.
    list().registerBackCallback(onBack_);
}

void PickerPage::showCards(ListRecords cards, const RowClass& rows, const std::vector<std::string>& ticked) {
    for (const auto& id : ticked) {
        // Ids that are no longer among the cards are passed over, and so are those beyond the
        // limit.
        const auto card = std::ranges::find(candidates_, id, &Candidate::id);
        if (card != candidates_.end() && !isFull()) ticked_.push_back(int(card - candidates_.begin()));
    }
    // Counts the ids handed in, not those found, so confirming reports even an empty choice if
    // there were ticks on the last visit.
    wasTicked_ = !ticked.empty();
    markCards();
    showRoom();
    child("txtEmpty").setVisible(candidates_.empty());
    constexpr int warningHeight = 76;
    // With a limit the warning strip takes 76, so a page of 960 leaves 884 for title and rows.
    list().initData(std::move(cards), rows, 640, pageHeight_ - (limit_ ? warningHeight : 0), this);
    list().show();
    child("plinth").setVisible(limit_.has_value());
}

void PickerPage::onRow(ListItem& row) {
    // The place in the list serves as the place among the candidates, as both are filled from the
    // same cards in the same order.
    toggle(list().listPanel()->itemData().indexOf(*row.data()));
}

void PickerPage::toggle(int index) {
    if (index < 0 || index >= int(candidates_.size())) return;
    // Unticking comes first and works at the limit too. With a limit of 2 and ticks 4, 7, a tap on
    // 9 changes nothing; a tap on 4 leaves 7, and then 9 can join.
    if (std::erase(ticked_, index) == 0 && !isFull()) ticked_.push_back(index);
    // Stays true when the last tick is removed, so that confirming then reports an empty choice
    // instead of going back.
    wasTicked_ = true;
    markCards();
    showRoom();
}

// Rows that don't exist yet, on other pages for instance, read the marks from their records later.
void PickerPage::markCards() {
    const auto& rows = list().listPanel();
    for (int index = 0; index < int(candidates_.size()); ++index) {
        // A ticked card stays enabled at the limit, or it couldn't be unticked to make room.
        const Candidate& card = candidates_[std::size_t(index)];
        *card.isSelected = std::ranges::count(ticked_, index) > 0;
        *card.isEnabled = *card.isSelected || !isFull();
        const auto row =
            rows ? std::dynamic_pointer_cast<ListRow>(rows->itemList()[std::size_t(index)]) : nullptr;
        if (!row) continue;
        row->setCheckState(*card.isSelected);
        *card.isEnabled ? rows->enableItem(index) : rows->disableItem(index);
    }
}

void PickerPage::showRoom() {
    if (!limit_) return;
    // Starts below zero by what is needed: with 500 needed, ticks of 300 and 350 end at 150 too
    // much. If nothing is needed, the first experience is already surplus.
    std::int64_t surplus = -std::max<std::int64_t>(limit_->neededExp, 0);
    for (const int index : ticked_) surplus += candidates_[std::size_t(index)].exp;

    const auto& texts = StringTable::inst();
    child("warning").setVisible(surplus > 0);
    if (surplus > 0) {
        list().txt02().setText("");
        auto warning = texts.getStr(StringTable::UI_SUM_EQUIP_UPGRADE_EXP_TXT, {{"$exp", surplus}});
        std::erase(warning, '\n');  // the title bar would need two lines
        child<stage::TextField>("warning.words").setText(warning);
    } else {
        // Both sides are unsigned; the difference holds because isFull stops ticking at the limit.
        const auto room = limit_->cards - ticked_.size();
        list().txt02().setHtmlText(texts.getStr(StringTable::UI_CAN_SELECT_CARD_TXT, {{"$len", room}}));
    }
}

void PickerPage::confirm() {
    const auto kept = shared_from_this();  // whoever is told shows another page
    // Without a limit onConfirm_ is called even if no card is ticked.
    limit_ && !wasTicked_ ? onBack_() : onConfirm_(ticked_);
}

}  // namespace talvek
