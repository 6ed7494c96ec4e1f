/*
 * Shows one book and the books picked for it to swallow, and turns taps into events.
 * showPanelSelectBook sets the book, showSwallowCardInfo previews what the picked ones would
 * bring, and afterLvupData takes the new values and lets the slots burn before showNewLevel shows
 * them. All drawing reads book_, so it has to be set before anything is shown.
 */
#include "talvek/ui/artofwar/art_of_war_lvup.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/util/bounded.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/artofwar/art_of_war_event.h"
#include "talvek/ui/artofwar/book_rows.h"
#include "talvek/ui/artofwar/panel_art_of_war.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/feed_slots.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_exp.h"

namespace talvek {

using stage::TextField;

ArtOfWarLvup::ArtOfWarLvup() : DisplayBase("ArtOfWarLvup") {
    using Panel = PanelArtOfWar;
    // The event is made at the tap, so it carries the book and the picked ids of that moment. The
    // name is kept as a pointer only and has to outlive the page.
    const auto onTap = [this](stage::Node& control, const char* event) {
        control.listen(stage::on::tap,
                       {this, "raise", [this, event](stage::Event&) {
                            invokeCallback(ArtOfWarSelectCardEvent(event, book_.id, swallowList_));
                        }});
    };
    auto& title = child<SelectListTitle>("title_mc");
    title.setShowBackBtn(false);
    for (const auto& [symbol, event] : {std::pair{"BtnBack", Panel::EVENT_BOOK_DETAIL},
                                        {"BtnContinueArtofwar", Panel::EVENT_BACK_PRACTICE}}) {
        const auto button =
            stage::World::current().get<stage::Symbols>().create<DisableStyleSimpleButton>(symbol);
        onTap(*button, event);
        title.setAutoBtn(button);
    }
    onTap(child("swallow.mouse_mc"), Panel::EVENT_SWALLOW_CARD);
    onTap(child("swallow.auto_select_card_btn"), Panel::EVENT_AUTO_SELECT_SWALLOW_CARD);
    onTap(child("confirm_btn"), Panel::EVENT_CONFIRM_LVUP);
    onTap(child("btn_crazy"), Panel::EVENT_ALL_SELECT_LVUP);
    child<ShareExp>("info.exp_mc").setExpWidth(288);
}

FeedSlots& ArtOfWarLvup::slots() const {
    return child<FeedSlots>("swallow.slots");
}

void ArtOfWarLvup::showPanelSelectBook(const ArtOfWarUiData& book) {
    book_ = book;
    setSwallowList({});
    slots().setCards({});
    showSlotState();
    showInfo();
}

// New books cut short the effects of the last level-up, so all that those would still show is shown here.
void ArtOfWarLvup::showSwallowCardInfo(const std::vector<ArtOfWarUiData>& books,
                                       const ArtOfWarUiData& predicted) {
    std::vector<std::string> ids;
    std::vector<stage::NodePointer> cards;
    // A book that holds 40 and swallows two worth 30 each is previewed at 100. The sum is measured
    // against the present level's bookMaxExp, even if it goes past it.
    std::int64_t exp = book_.bookCurrExp;
    for (const auto& book : books) {
        ids.push_back(book.id);
        cards.push_back(makeSmallBookCard(book));
        exp += book.swallowExp;
    }
    setSwallowList(std::move(ids));
    slots().setCards(cards);
    showSlotState();
    // Has to come before the preview below, because showInfo blanks the gains.
    showInfo();

    child<ShareExp>("info.exp_mc").setLvupExp(shareOfLevel(exp));
    // From level 5 to a predicted 7 this shows +2.
    child<TextField>("info.lvup_level").setText("+" + std::to_string(predicted.lvCurr - book_.lvCurr));
    if (const auto stats = bookStats(predicted, StatWording::levelUp); !stats.empty()) {
        child<TextField>("info.property").setText(stats.front().label);
        child<TextField>("info.lvup_value").setText(stats.front().gainOver(book_));
    }
}

void ArtOfWarLvup::afterLvupData(const ArtOfWarUiData& book) {
    if (book.id != book_.id) return;
    book_ = book;
    // Asked before the list is emptied, since the list tells whether there is anything to burn.
    const bool slotsAreFilled = !swallowList_.empty();
    // Also disables the confirm button, so the books just swallowed can't be sent again while they
    // burn.
    setSwallowList({});
    showSlotState();
    if (slotsAreFilled) {
        // The slots stay in view until they have burnt, also when the book has reached its last level.
        slots().setVisible(true);
        child("swallow.max_lv_txt").setVisible(false);
        child<stage::Button>("swallow.auto_select_card_btn").setEnabled(false);
        slots().feed(child("info.card_slot"));
    }
    // Card and numbers keep their old values until the beats are over, although book_ is new
    // already.
    slots().afterBeats(slots().amount(), {this, &ArtOfWarLvup::showNewLevel});
}

void ArtOfWarLvup::showNewLevel() {
    // Needed a second time: the slots were kept in view for the burning, and a book at its last
    // level loses them only now.
    showSlotState();
    showInfo();
    playCardEffect(child("info.card_slot"), "CardLargeEffect4");
}

// The list is changed nowhere else, which keeps the confirm button enabled just when something is
// picked.
void ArtOfWarLvup::setSwallowList(std::vector<std::string> ids) {
    swallowList_ = std::move(ids);
    child<stage::Button>("confirm_btn").setEnabled(!swallowList_.empty());
}

double ArtOfWarLvup::shareOfLevel(std::int64_t exp) const {
    return shareOf(exp, book_.bookMaxExp);
}

void ArtOfWarLvup::showInfo() {
    auto& info = child("info");
    info.child<ShareCardLarge>("card").initByUiData(bookCardData(book_));
    showBookName(info, book_);
    // The page has room for one stat and takes the first. A book without any shows an empty label
    // and 0.
    const auto stats = bookStats(book_, StatWording::levelUp);
    info.child<TextField>("cur_level").setText(std::to_string(book_.lvCurr));
    info.child<TextField>("property").setText(stats.empty() ? "" : stats.front().label);
    info.child<TextField>("cur_value").setText(stats.empty() ? "0" : stats.front().magnitude());
    for (const char* gain : {"lvup_level", "lvup_value"}) info.child<TextField>(gain).setText("");
    info.child<ShareExp>("exp_mc").setCurExp(shareOfLevel(book_.bookCurrExp));
    info.child<ShareExp>("exp_mc").setLvupExp(0);
    info.child<TextField>("exp_tips.cur_exp").setText(std::to_string(book_.bookCurrExp));
    // Of 100 needed and 40 held, 60 are left.
    info.child<TextField>("exp_tips.need_exp")
        .setText(std::to_string(std::int64_t(book_.bookMaxExp) - book_.bookCurrExp));
}

void ArtOfWarLvup::showSlotState() {
    // Everything here follows from canGrow: at level 10 of 10 the slots and their hints give way
    // to max_lv_txt, and both select buttons are disabled.
    slots().setPlusIconIsShow(canGrow());
    for (const char* part :
         {"swallow.slots", "swallow.swallow_card_txt", "swallow.mouse_mc", "info.exp_tips"})
        child(part).setVisible(canGrow());
    child("swallow.max_lv_txt").setVisible(!canGrow());
    for (const char* button : {"swallow.auto_select_card_btn", "btn_crazy"})
        child<stage::Button>(button).setEnabled(canGrow());
}

}  // namespace talvek
