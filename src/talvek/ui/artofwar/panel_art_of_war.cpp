/*
 * Opens the pages of the war book screen and turns what the player does on them into events. The
 * list methods give a page its records, a row type and callbacks; the callbacks copy the ids and
 * slots they need, so they still work long after the method has returned. Several ways back raise
 * an event instead of reopening the earlier page, since a page made for one visit has to be given
 * its data again. The choice of a wearer isn't a page but a child of its own, opened and closed
 * apart from them.
 */
#include "talvek/ui/artofwar/panel_art_of_war.h"

#include "talvek/text/string_table.h"
#include "talvek/ui/artofwar/art_of_war_lvup.h"
#include "talvek/ui/artofwar/art_of_war_practice.h"
#include "talvek/ui/artofwar/book_pages.h"
#include "talvek/ui/artofwar/book_rows.h"
#include "talvek/ui/share/feed_slots.h"
#include "talvek/ui/share/picker_page.h"
#include "talvek/ui/share/wearer_choice.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelArtOfWar)

void PanelArtOfWar::setSize(double width, double height) {
    PagedPanel::setSize(width, height);
    // The wearer choice is addressed as a separate child, so it gets the size of the whole panel
    // here.
    child<WearerChoice>("in_battle").setSize(width, height);
}

void PanelArtOfWar::clearPanel() {
    PagedPanel::clearPanel();
    // The rows of the wearer choice are tied to one book and to the slots of that moment, so they
    // are cleared along with the pages.
    child<WearerChoice>("in_battle").clearPanel();
}

// ---------------------------------------------------------------- practice and level-up

ArtOfWarPractice& PanelArtOfWar::showArtOfWarPractice() {
    return showPage<ArtOfWarPractice>();
}

std::shared_ptr<ArtOfWarPractice> PanelArtOfWar::artOfWarPractice() const {
    // Gives the page whether or not it is the one on show; isShowingPractice answers that second
    // question.
    return madePage<ArtOfWarPractice>();
}

bool PanelArtOfWar::isShowingPractice() const {
    return shownPage<ArtOfWarPractice>() != nullptr;
}

ArtOfWarLvup& PanelArtOfWar::showArtOfWarLvup() {
    return showPage<ArtOfWarLvup>();
}

std::shared_ptr<ArtOfWarLvup> PanelArtOfWar::artOfWarLvup() const {
    return madePage<ArtOfWarLvup>();
}

// The picker is new on each visit, but its ticks come from the lasting level-up page, so books
// already chosen there start out ticked. Going back shows that same page again and raises no
// event; confirming reports the picked ids together with the id of the book that is to swallow
// them.
void PanelArtOfWar::showPanelSwallowCardList(const std::string& bookId, Books candidates,
                                             std::int64_t needExp) {
    showNewPage<PickerPage>().open<ArtOfWarUiData>({
        .title = StringTable::inst().getStr(StringTable::UI_SWALLOW_CARD_TXT),
        .info = StringTable::inst().getStr(StringTable::UI_SELECT_SWALLOW_CARD_TXT),
        .icon = TITLE_ICON,
        .cards = sharedRecords(std::move(candidates)),
        .rows = &rowsOf<ArtOfWarLvupItem>,
        .limit = PickerPage::Limit{.cards = FeedSlots::SLOT_AMOUNT, .neededExp = needExp},
        .exp = &ArtOfWarUiData::swallowExp,
        .ticked = page<ArtOfWarLvup>().getSwallowList(),
        .onBack = {this, "back", [this] { showArtOfWarLvup(); }},
        .onConfirm = {this, "confirm",
                      [this, bookId](const Picked<ArtOfWarUiData>& picked) {
                          invokeCallback(ArtOfWarSelectCardEvent(EVENT_CONFIRM_SWALLOW_CARD_SELECT, bookId,
                                                                 picked.ids()));
                      }},
    });
}

// ---------------------------------------------------------------- the library

void PanelArtOfWar::showArtOfWarBookRoom(Books books, std::int32_t letters) {
    showNewPage<ArtOfWarBookRoom>().showBookList(std::move(books), letters);
}

void PanelArtOfWar::backToBookRoom() {
    // Raises the event only: showing the room again takes a current list of books and the number
    // of letters, which the panel doesn't keep.
    invokeCallback(DisplayEvent(EVENT_BOOKROOM));
}

void PanelArtOfWar::showBookDetail(Books books, const std::string& bookId) {
    showNewPage<ArtOfWarBookDetail>().showArtOfWarBookDetailInfo(std::move(books), bookId);
}

void PanelArtOfWar::showSellBookList(Books books) {
    // Unlike the swallow list, this one sets no limit, no experience and no ticks.
    showNewPage<PickerPage>().open<ArtOfWarUiData>({
        .title = StringTable::inst().getStr(StringTable::UI_ARTOFWA_SELL_CARD_TXT),
        .info = StringTable::inst().getStr(StringTable::UI_ARTOFWA_SELL_CARD_INFO_TXT),
        .icon = TITLE_ICON,
        .cards = sharedRecords(std::move(books)),
        .rows = &rowsOf<ArtOfWarBookSellItem>,
        .onBack = {this, &PanelArtOfWar::backToBookRoom},
        .onConfirm = {this, "confirm",
                      [this](const Picked<ArtOfWarUiData>& picked) {
                          // A sale has no main book, so the book id stays empty and the picked ids
                          // say it all.
                          invokeCallback(ArtOfWarSelectCardEvent(EVENT_CONFIRM_SELL_BOOK, {}, picked.ids()));
                      }},
    });
}

void PanelArtOfWar::showArtOfWarLetterExchange(std::vector<ArtOfWarLetterExchangeUiData> offers) {
    showNewPage<ListPage>().showList({
        .title = StringTable::inst().getStr(StringTable::UI_ARTOFWA_LETTER_EXCHANGE_TITLE_TXT),
        .info = StringTable::inst().getStr(StringTable::UI_ARTOFWA_LETTER_EXCHANGE_TXT01),
        .icon = TITLE_ICON,
        .records = std::move(offers),
        .rows = &rowsOf<ArtOfWarLetterExchangeItem>,
        .onBack = {this, "back", [this] { invokeCallback(DisplayEvent(EVENT_LETTER_EXCHANGE_BACK)); }},
        .onChoose = {this, "choose",
                     [this](const std::shared_ptr<Record>& offer) {
                         // The list hands back a plain Record. Casting to a reference means that a
                         // record of another type throws std::bad_cast instead of being read
                         // wrongly.
                         invokeCallback(ArtOfWarLetterExchangeEvent(
                             EVENT_CONFIRM_LETTER_EXCHANGE,
                             dynamic_cast<ArtOfWarLetterExchangeUiData&>(*offer).id));
                     }},
    });
}

// The list behind showPartnerList and showSlotBookList. They differ in where back leads and in
// what the chosen id is used for, so both come in as callbacks, and onChoose gets just the id.
void PanelArtOfWar::showBookChoice(Books books, stage::Callback<void()> onBack,
                                   std::function<void(const std::string&)> onChoose) {
    showNewPage<ListPage>().showList({
        .title = StringTable::inst().getStr(StringTable::UI_ARTOFWA_BOOKROOM_TITLE_TXT),
        .icon = TITLE_ICON,
        .records = std::move(books),
        .rows = &rowsOf<ArtOfWarBookItem>,
        .onBack = std::move(onBack),
        .onChoose = {this, "choose",
                     [onChoose](const std::shared_ptr<Record>& book) {
                         onChoose(dynamic_cast<ArtOfWarUiData&>(*book).id);
                     }},
    });
}

void PanelArtOfWar::showBookCompose(const BookFuseUiData& fuse) {
    showNewPage<ArtOfWarBookCompose>(fuse);
}

void PanelArtOfWar::showPartnerList(const std::string& mainBookId, Books partners) {
    // The fuse page was made for one visit, so back asks for it anew with the main book's id.
    const auto back = [this, mainBookId] { invokeCallback(ArtOfWarEvent(EVENT_COMPOSE, mainBookId)); };
    showBookChoice(
        std::move(partners), {this, "back", back}, [this, mainBookId](const std::string& partnerId) {
            // The main book stays the subject of the event; the partner travels in the list of
            // ids, though it is just one.
            invokeCallback(
                ArtOfWarSelectCardEvent(EVENT_CONFIRM_SELECT_COMPOSE_BOOK, mainBookId, {partnerId}));
        });
}

// ---------------------------------------------------------------- equipping

void PanelArtOfWar::showArtOfWarBookHeroDetail(const ArtOfWarUiData& book, std::int32_t slot) {
    showNewPage<ArtOfWarBookHeroDetail>(book, slot);
}

void PanelArtOfWar::showSlotBookList(Books books, std::int32_t slot) {
    std::optional<ArtOfWarUiData> carried;
    for (auto& book : books) {
        // The book already in this slot is shown disabled. With slot 2 and books in slots 2, 0 and
        // 1, the first is disabled and the other two enabled. The flag is written for each book,
        // so whatever the caller had set is replaced.
        book.isEnabled = book.artOfWarInSlot != slot;
        // This has to be a copy, because the list is moved into the page below while the way back
        // still needs the book.
        if (!book.isEnabled) carried = book;
    }
    // Where back leads depends on the slot: if it holds one of these books, that book's detail
    // page is made again from the copy; if not, there is no book to show and an event is raised
    // instead.
    const auto back = [this, carried, slot] {
        carried ? showArtOfWarBookHeroDetail(*carried, slot)
                : invokeCallback(DisplayEvent(EVENT_BACK_HERO_DETAIL));
    };
    showBookChoice(std::move(books), {this, "back", back}, [this, slot](const std::string& bookId) {
        invokeCallback(ArtOfWarEvent(EVENT_HERO_DETAIL_CONFIRM_CHANGE_BOOK, bookId, slot));
    });
}

void PanelArtOfWar::showArtOfWarInBattleList(const std::vector<ArtOfWarHeroUiData>& heroes,
                                             const std::string& bookId) {
    std::vector<WearerChoice::Row> rows;
    for (const auto& hero : heroes) {
        const auto item = stage::make<ArtOfWarChangeHeroItem>();
        item->initData(hero);
        // The slot is copied out of the hero, since the loop's reference is gone by the time a tap
        // runs this. The book is the same in each row, so the slot alone tells the choices apart.
        const auto choose = [this, bookId, slot = hero.inSlot] {
            invokeCallback(ArtOfWarEvent(EVENT_CONFIRM_CHANGE_BOOK, bookId, slot));
        };
        rows.push_back({item, {this, "choose", choose}});
    }
    child<WearerChoice>("in_battle")
        .open(StringTable::inst().getStr(StringTable::UI_ARTOFWA_IN_BATTLE_INFO_TXT), rows);
}

void PanelArtOfWar::closeArtOfWarInBattle() {
    // The choose callbacks only raise their event and don't call this, so it is left to the owner
    // of the panel.
    child<WearerChoice>("in_battle").close();
}

}  // namespace talvek
