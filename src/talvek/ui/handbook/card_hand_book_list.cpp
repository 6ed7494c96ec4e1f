/*
 * Cuts a kingdom's cards into pages and shows them in a list panel that is built anew for each
 * call of showKingdom. Each page is one record of that list, drawn by one item as a grid of cells.
 * A tap on a cell, like the back button, leaves as an event through invokeCallback. A tap on a tab
 * only tells the owner the alliance code; the owner is expected to answer with showKingdom, which
 * also moves the tab selection.
 */
#include "talvek/ui/handbook/card_hand_book_list.h"

#include <algorithm>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_events.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/handbook/panel_card_hand_book.h"
#include "talvek/ui/share/share_auto_bottom.h"
#include "talvek/ui/share/share_text.h"
#include "talvek/ui/share/single_select_list_panel.h"

namespace talvek {

namespace {

struct KingdomTab {
    std::int32_t alliance;
    const char* label;
};
// The order here is that of the buttons: the constructor makes the labels from it, and both onTab
// and showKingdom turn an index into a code or back by it.
constexpr KingdomTab kingdomTabs[] = {{Constant::ALLIANCE_WEI, "handBook_alliance_wei"},
                                      {Constant::ALLIANCE_SHU, "handBook_alliance_shu"},
                                      {Constant::ALLIANCE_WU, "handBook_alliance_wu"},
                                      {Constant::ALLIANCE_NONE, "handBook_alliance_none"}};

// One page.
struct CardHandBookData : Record {
    std::vector<ShareCardData> list;
};

// Draws a page as a grid of four by four. Only its cards take taps.
class CardHandBookItem : public ListItemOf<CardHandBookData> {
  public:
    CardHandBookItem() : ListItemOf("CardHandBookItem") {}

    // On a taller screen the cards grow until they fill the width, and then they stand further apart. The
    // sheet is as high as they need.
    void setSize(double width, double height) override {
        // The menu's height comes off first, so everything below is measured in what remains for
        // the page.
        height -= SingleSelectListPanel::TOP_MENU_HEIGHT;
        DisplayBase::setSize(width, height);
        const double room = height - pageDotsHeight;
        // The tighter direction decides. With a width of 552 and a room of 800, the height would
        // allow 768 / 640 = 1.2 but the width 552 / 552 = 1, so the scale is 1.
        const double scale =
            std::min((room - 2 * leastSheetEdge) / (side * cellHeight), width / (side * cellWidth + margin));
        constexpr double widestGap = 26, sheetEdge = 52;
        const double spare = room - side * cellHeight * scale;
        // The spare height is shared among three gaps and the two ends. In the example 160 is
        // spare, so the gap is (160 - 52) / 5 = 21.6. Where the height limits the scale the result
        // can be negative, and the gap becomes 0.
        const double gap = std::clamp((spare - sheetEdge) / (side + 1), 0.0, widestGap);
        // The pitch is in the grid's own units, which its scale multiplies again, hence the
        // division. Cells are placed with it in initData, so the size has to be set before the
        // page is filled.
        rowPitch_ = cellHeight + gap / scale;
        const double gridHeight = side * cellHeight * scale + (side - 1) * gap;
        auto& sheet = child("page");
        // With a room of 900 and scale 1 the gap stops at 26: the grid is 718 high, the sheet 822,
        // and the rest is left above and below. In a smaller room the sheet takes all of it at
        // most.
        sheet.setHeight(std::min(room, gridHeight + 2 * sheetEdge));
        sheet.setPosition((width - sheet.width()) / 2, (room - sheet.height()) / 2);
        auto& grid = child("grid");
        grid.setScale(scale);
        grid.setX((width - side * cellWidth * scale) / 2);
        grid.setY((room - gridHeight) / 2);
    }

    // Starts from an empty grid, so filling the same item again leaves no cards of the former page
    // behind.
    void initData(CardHandBookData& page) override {
        setDisable(true);
        child("grid").removeChildren();
        for (int index = 0; index < std::ssize(page.list); ++index)
            addCell(index, page.list[std::size_t(index)]);
        // The places that are left over show that this is an album.
        for (int index = int(page.list.size()); index < side * side; ++index) {
            const auto place = stage::World::current().get<stage::Symbols>().create("CardHandBookPlace");
            place->setPosition(index % side * cellWidth, index / side * rowPitch_);
            child("grid").addChild(place);
        }
    }

  private:
    static constexpr int side = 4, cellWidth = 132, cellHeight = 160, margin = 24, pageDotsHeight = 40,
                         leastSheetEdge = 16;
    double rowPitch_ = cellHeight;

    void addCell(int index, ShareCardData view) {
        auto& symbols = stage::World::current().get<stage::Symbols>();
        const auto cell = symbols.create("CardHandBookCell");
        cell->setName("card_" + std::to_string(index));
        // Index 6 is column 2 of row 1: x is 264, y one pitch.
        cell->setX(index % side * cellWidth);
        cell->setY(index / side * rowPitch_);
        // Another colour has no background picture here, so the cell keeps its own look.
        if (view.color >= 1 && view.color <= 6)
            cell->child("bg").addChild(symbols.createPicture("handbook_bg_0" + std::to_string(view.color)));
        // The view is this method's own copy, so the flag doesn't reach the page's record.
        view.isUnloadRes = true;
        auto& card = cell->child<ShareCardLarge>("card");
        card.initByUiData(view);
        card.setGrey(!view.isExist);
        // The id is captured by value because the view is gone by the time of the tap.
        cell->listen(stage::on::tap, {this, "card", [this, id = view.id](stage::Event&) { onCard(id); }});
        child("grid").addChild(cell);
    }

    void onCard(const std::string& id) {
        CardInfoClickEvent event(PanelCardHandBook::EVENT_PANEL_CARD_HANDBOOK_INFO_CLICK);
        event.cardId = id;
        invokeCallback(event);
    }
};

}  // namespace

CardHandBookList::CardHandBookList() : DisplayBase("CardHandBookList") {
    std::vector<stage::NodePointer> labels;
    for (const auto& tab : kingdomTabs)
        labels.push_back(stage::World::current().get<stage::Symbols>().createPicture(tab.label));
    auto& tabs = child<ShareAutoBottom>("strip.bottom");
    tabs.setAutoBtn(labels);
    tabs.registerChangeBtnCallback({this, &CardHandBookList::onTab});
}

void CardHandBookList::showKingdom(std::int32_t alliance, const std::vector<ShareCardData>& cards) {
    std::vector<CardHandBookData> pages;
    for (const auto& card : cards) {
        // A page is opened only when a card needs it: 35 cards make pages of 16, 16 and 3, and no
        // cards make no page. The page amount must equal the cells of the item's grid, or cards
        // would run past its fourth row.
        if (pages.empty() || pages.back().list.size() == HAND_BOOK_PAGE_AMOUNT) pages.emplace_back();
        pages.back().list.push_back(card);
    }

    const auto& texts = StringTable::inst();
    const auto list = stage::make<SingleSelectListPanel>();
    list->setDisplayerModel(ListPanel::DISPLAY_MODEL_MEMORY);
    list->cachePageEnable = SingleSelectListPanel::CachePages::off;
    list->setTitleText(texts.getStr(StringTable::UI_HERO_HANDBOOK_TXT));
    list->txt01().setText(texts.getStr(StringTable::UI_HERO_HANDBOOK_INTRO_TXT));
    list->setPic(stage::World::current().get<stage::Symbols>().createPicture("card_hand_book_title_icon"));
    // A record is already a whole page, hence an amount of one per page.
    list->initData({.data = std::move(pages),
                    .dispClazz = &rowsOf<CardHandBookItem>,
                    .height = int(child("room").height()),
                    .p = this,
                    .amountPerPage = 1,
                    .isHighlight = false});
    list->registerBackCallback({this, &CardHandBookList::onBack});
    DisplayUtil::replaceContent(child("list"), list);
    list->show();

    // The alliance has to be one of the table's, as its position there becomes the tab index.
    const auto tab = std::ranges::find(kingdomTabs, alliance, &KingdomTab::alliance);
    child<ShareAutoBottom>("strip.bottom").setSelectIndex(int(tab - std::begin(kingdomTabs)));
}

void CardHandBookList::onTab(int index) {
    changeItemCallback_(kingdomTabs[index].alliance);
}

void CardHandBookList::onBack() {
    invokeCallback(DisplayEvent(PanelCardHandBook::EVENT_PANEL_CARD_HANDBOOK_BACK));
}

}  // namespace talvek
