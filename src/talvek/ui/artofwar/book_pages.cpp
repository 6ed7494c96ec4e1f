/*
 * Builds the pages for browsing war books, looking at a single one and fusing two. Data comes in
 * as ready UI structs, and a tap goes out through invokeCallback as an event, often with a book
 * id; nothing here changes a book. The library and the leafing page are filled by a show call
 * after construction, whereas the hero's page and the fusing page take everything in their
 * constructors. On the leafing page setSize has to come before the show call, because the pages
 * are built with the stored height.
 */
#include "talvek/ui/artofwar/book_pages.h"

#include <algorithm>

#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/artofwar/art_of_war_event.h"
#include "talvek/ui/artofwar/book_rows.h"
#include "talvek/ui/artofwar/panel_art_of_war.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/share/before_after.h"
#include "talvek/ui/share/card_pages.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/hero_title.h"
#include "talvek/ui/share/raising.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_yellow_grid9.h"

namespace talvek {

namespace {

// Stat lines that come before the team property, which takes the next one. The partner block of
// the fusing page names that next line "line3", so the two must change together.
constexpr int fuseStatLines = 3;

// The event is copied into the listener now and copied again at a tap, since the captured one is
// const. This suits pages whose book stays the same; ArtOfWarBookDetail reads bookId_ at the tap
// instead. The page is held by reference and has to outlive the listener.
template <class Event>
void raiseOnTapOf(DisplayBase& page, std::string_view childPath, Event event) {
    page.child(childPath).listen(stage::on::tap, {&page, "raise", [&page, event](stage::Event&) {
                                                      page.invokeCallback(Event(event));
                                                  }});
}

void showFusedBook(CardColumn& column, const ArtOfWarUiData& book) {
    const auto picture = stage::make<ShareCardLarge>();
    picture->initByUiData(bookCardData(book));
    CardColumn::Card card{.picture = picture, .name = book.name};
    for (const BookStat& stat : bookStats(book, StatWording::page)) {
        // With five stats the first three get in and the other two are dropped; with one stat the
        // team property moves up to the second line.
        if (std::ssize(card.lines) < fuseStatLines) card.lines.push_back({stat.label, stat.gain()});
    }
    // Added outside the limit, so a card has four lines at most. A book without a team property
    // gets this line too.
    card.lines.push_back({StringTable::inst().getStr(StringTable::UI_ARTOFWA_TEAM_PROPS),
                          book.teamAddPropName, CardColumn::CHANGED});
    column.child<HeroTitle>("title").setNameColor(CardUtil::getQualityColor(book.color));
    column.setCard(std::move(card));
}

}  // namespace

// ---------------------------------------------------------------- the library

ArtOfWarBookRoom::ArtOfWarBookRoom() : DisplayBase("ArtOfWarBookRoom") {
    // setSize and showBookList look the list up as "list.ListPage", so it has to be in place
    // before either is called.
    DisplayUtil::replaceContent(child("list"), stage::make<ListPage>());
    raiseOnTap("bottom.btn_artofwar_book_exchange", PanelArtOfWar::EVENT_LETTER_EXCHANGE);
}

void ArtOfWarBookRoom::setSize(double width, double height) {
    constexpr double barHeight = 116;
    DisplayBase::setSize(width, height);
    // The list gets what the bottom bar leaves: at a height of 960 that is 844.
    child<ListPage>("list.ListPage").setSize(width, height - barHeight);
}

void ArtOfWarBookRoom::showBookList(std::vector<ArtOfWarUiData> books, std::int32_t letters) {
    auto& list = child<ListPage>("list.ListPage");
    list.showList({
        .title = StringTable::inst().getStr(StringTable::UI_ARTOFWA_BOOKROOM_TITLE_TXT),
        .info = StringTable::inst().getStr(StringTable::UI_ARTOFWA_BOOKROOM_TXT),
        .icon = PanelArtOfWar::TITLE_ICON,
        .records = std::move(books),
        .rows = &rowsOf<ArtOfWarBookItem>,
        .buttons = {list.titleButton("BtnSell", PanelArtOfWar::EVENT_SELL_BOOK_BTN)},
        .onBack = raising(*this, DisplayEvent(PanelArtOfWar::EVENT_BACK_PRACTICE)),
        .onChoose = {this, "open",
                     [this](const std::shared_ptr<Record>& book) {
                         // The list hands back a plain Record. The cast works because the records
                         // given above are ArtOfWarUiData; on another type it would throw
                         // std::bad_cast.
                         invokeCallback(ArtOfWarEvent(PanelArtOfWar::EVENT_BOOK_DETAIL,
                                                      dynamic_cast<ArtOfWarUiData&>(*book).id));
                     }},
    });
    child<stage::TextField>("bottom.personal_letter").setText(std::to_string(letters));
}

// ---------------------------------------------------------------- a book's page

ArtOfWarBookDetail::ArtOfWarBookDetail() : DisplayBase("ArtOfWarBookDetail") {
    for (const auto& [button, event] : {std::pair{"btn_lvup_book", PanelArtOfWar::EVENT_BOOKLVUP},
                                        {"btn_dress_book", PanelArtOfWar::EVENT_DETAIL_DRESS_BOOK},
                                        {"btn_artofwar_book_compose", PanelArtOfWar::EVENT_COMPOSE},
                                        {"btn_artofwar_book_decompose", PanelArtOfWar::EVENT_DECOMPOSE}}) {
        child("actions").child(button).listen(stage::on::tap,
                                              {this, "raise", [this, event = event](stage::Event&) {
                                                   // bookId_ is read at the tap, so one listener for a
                                                   // button serves whichever book is showing.
                                                   // onPageChanged keeps the id current.
                                                   invokeCallback(ArtOfWarEvent(event, bookId_));
                                               }});
    }
}

void ArtOfWarBookDetail::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    // Read when the pages are built, so a new height reaches them at the next
    // showArtOfWarBookDetailInfo.
    pageHeight_ = int(height);
}

// Needs at least one book: page 0 of an empty list makes books_.at throw std::out_of_range in
// onPageChanged.
void ArtOfWarBookDetail::showArtOfWarBookDetailInfo(std::vector<ArtOfWarUiData> books,
                                                    const std::string& bookId) {
    constexpr int designHeight = 960;
    const auto named = std::ranges::find(books, bookId, &ArtOfWarUiData::id);
    // The index is taken before the list is moved away, as the iterator points into it. Among the
    // ids a, b, c the book c gives page 2.
    const int page = named == books.end() ? 0 : int(named - books.begin());
    books_ = sharedRecords(std::move(books));

    // extraTop is half of what the height exceeds the design: 1136 gives (1136 - 960) / 2 = 88,
    // and a lower page gives a negative amount.
    const auto pages = CardPages{.titleKey = StringTable::UI_ARTOFWA_PROP_TXT,
                                 .icon = PanelArtOfWar::TITLE_ICON,
                                 .records = books_,
                                 .pages = &rowsOf<ArtOfWarBookDetailItem>,
                                 .owner = this,
                                 .first = page,
                                 .height = pageHeight_,
                                 .extraTop = (pageHeight_ - designHeight) / 2}
                           .showIn(child("mc"));
    pages->registerBackCallback(raising(*this, DisplayEvent(PanelArtOfWar::EVENT_BOOKROOM)));
    pages->registerChangeListPageCallback({this, &ArtOfWarBookDetail::onPageChanged});
    // Called directly for the page that opens first, so that bookId_ and the buttons fit it before
    // anyone leafs.
    onPageChanged(page);
}

void ArtOfWarBookDetail::onPageChanged(int page) {
    constexpr double buttonStep = 148, buttonWidth = 129;
    const ArtOfWarUiData& book = *books_.at(std::size_t(page));
    bookId_ = book.id;
    // A listener must not replace books_ from here: book refers to a record held there and is
    // still read below.
    invokeCallback(ArtOfWarEvent(PanelArtOfWar::EVENT_PANEL_ARTOFWAR_CHANGE_ITEM_REFRESH, bookId_));
    for (const auto& [name, isOffered] : {std::pair{"btn_artofwar_book_compose", book.isCompose},
                                          {"btn_artofwar_book_decompose", book.canDecompose}}) {
        auto& button = child("actions").child<stage::Button>(name);
        button.setVisible(isOffered);
        // Slots count from 0, and a negative one means that nobody wears the book. A worn book
        // keeps these buttons in view, but they are disabled.
        button.setEnabled(book.artOfWarInSlot < 0);
    }
    // The level-up and dress buttons are not hidden here, so they make one gap, and an offered
    // button adds another. With one offered the row is 2 * 148 + 129 = 425 wide, and half of what
    // remains of PAGE_WIDTH is the left margin.
    const int gaps = 1 + book.isCompose + book.canDecompose;
    double x = (PanelArtOfWar::PAGE_WIDTH - gaps * buttonStep - buttonWidth) / 2;
    for (const auto& button : child("actions").children()) {
        // Buttons are placed in child order. Hidden ones and children that are no buttons take no
        // step, or the row would leave holes and lose its centre.
        if (button->visible() && dynamic_cast<stage::Button*>(button.get()))
            button->setX(std::exchange(x, x + buttonStep));
    }
}

ArtOfWarBookHeroDetail::ArtOfWarBookHeroDetail(const ArtOfWarUiData& book, std::int32_t slot)
    : DisplayBase("ArtOfWarBookHeroDetail") {
    raiseOnTap("title_mc.btn_back", PanelArtOfWar::EVENT_BACK_HERO_DETAIL);
    const auto item = stage::make<ArtOfWarBookDetailItem>();
    item->initData(book);
    child("item").addChild(item);
    // This page keeps one book for its whole life, so its id and slot can be fixed in the event
    // here.
    raiseOnTapOf(*this, "btn_change", ArtOfWarEvent(PanelArtOfWar::EVENT_CHANGE_BOOK, book.id, slot));
}

// ---------------------------------------------------------------- fusing

ArtOfWarBookCompose::ArtOfWarBookCompose(const BookFuseUiData& fuse) : DisplayBase("ArtOfWarBookCompose") {
    const std::string& bookId = fuse.mainBook.id;
    raiseOnTapOf(*this, "title_mc.btn_back", ArtOfWarEvent(PanelArtOfWar::EVENT_BOOK_DETAIL, bookId));
    raiseOnTapOf(*this, "partner.mouse_mc", ArtOfWarEvent(PanelArtOfWar::EVENT_SELECT_COMPOSE_BOOK, bookId));

    const auto& books = child<BeforeAfter>("before_after");
    showFusedBook(books.before(), fuse.mainBook);
    books.after().setExpectation(StringTable::inst().getStr(StringTable::UI_ARTOFWA_COMPOSE_RESULT_TXT));
    // Without a newBook the second column is left with the expectation text.
    if (fuse.newBook) showFusedBook(books.after(), *fuse.newBook);
    showPartner(fuse.partner);
    showCosts(fuse);

    auto& button = child<stage::Button>("btn_compose");
    // Hidden while there is no result; with a result that cannot be paid for it is visible but
    // disabled.
    button.setVisible(fuse.newBook.has_value());
    button.setEnabled(fuse.isAffordable);
    // The event carries the partner's id, so the listener is added only when there is a partner to
    // read it from.
    if (fuse.partner)
        raiseOnTapOf(
            *this, "btn_compose",
            ArtOfWarSelectCardEvent(PanelArtOfWar::EVENT_COMPOSE_BOOK_BTN, bookId, {fuse.partner->id}));
}

// Shows either the plus icon with the hint or the partner's card and stats. The early return keeps
// an empty optional from being read.
void ArtOfWarBookCompose::showPartner(const std::optional<ArtOfWarUiData>& partner) {
    auto& slot = child<ShareYellowGrid9>("partner.slot");
    slot.setType(ShareYellowGrid9::SKILL_SLOT);
    slot.setPlusIconIsShow(!partner);
    child("partner.hint").setVisible(!partner);
    auto& data = child("partner.data");
    data.setVisible(partner.has_value());
    if (!partner) return;
    slot.setCard(makeSmallBookCard(*partner));
    showBookName(data, *partner);
    showBookStats(data, *partner, fuseStatLines);
    data.child<stage::TextField>("line3.label")
        .setText(StringTable::inst().getStr(StringTable::UI_ARTOFWA_TEAM_PROPS));
    data.child<stage::TextField>("line3.value").setText(partner->teamAddPropName);
}

void ArtOfWarBookCompose::showCosts(const BookFuseUiData& fuse) {
    // Pairs the ending of the field names with the member to read: needMoney and currMoney both
    // take BookCosts::money.
    for (const auto& [name, amount] : {std::pair{"Money", &BookCosts::money}, {"Cash", &BookCosts::cash}}) {
        auto& need = child<stage::TextField>(std::string("costs.need") + name);
        need.setText(std::to_string(fuse.need.*amount));
        // An exact amount is enough: with 500 needed, having 500 keeps the field's own colour and
        // having 499 turns it red. Nothing turns it back, which suits a method that runs once,
        // from the constructor.
        if (fuse.need.*amount > fuse.have.*amount) need.setColour(0xFF0000);
        child<stage::TextField>(std::string("costs.curr") + name).setText(std::to_string(fuse.have.*amount));
    }
    child("partner.materials_txt").setVisible(!fuse.materials.empty());
    for (const std::size_t index : {0u, 1u}) {
        auto& card = child<SharePropsCard>("partner.material" + std::to_string(index));
        // There is room for two materials. With one, the second card is hidden and its index is
        // not read; a third would not be shown.
        card.setVisible(index < fuse.materials.size());
        if (card.visible()) card.initByUiData(fuse.materials[index], SharePropsCard::Amount::material);
    }
}

}  // namespace talvek
