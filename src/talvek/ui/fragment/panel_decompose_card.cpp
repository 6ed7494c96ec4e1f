/*
 * Shows what can be taken apart as one of two lists, heroes or scrolls, and passes the player's
 * choices on as events. Both show methods end in showList, which refills the present list or
 * builds one with the row class for its kind. The two lists share one record type, so a row's kind
 * is told by which of its optionals is filled.
 */
#include "talvek/ui/fragment/panel_decompose_card.h"

#include <utility>

#include "stage/text_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/hero/hero_summary.h"
#include "talvek/ui/item/props_summary.h"
#include "talvek/ui/share/list_page.h"
#include "talvek/ui/share/list_row.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelDecomposeCard)

namespace {

// Without getCard the card is hidden, but the amount still shows.
void showYield(stage::Node& yield, const DecomposeCardUiData& row) {
    auto& card = yield.child<SharePropsCard>("getCardMc");
    card.setVisible(row.getCard.has_value());
    if (row.getCard) card.initByUiData(*row.getCard);
    yield.child<stage::TextField>("amount").setText("×" + std::to_string(row.getCardNum));
}

class DecomposeCardItem : public ListRowOf<DecomposeCardUiData> {
  public:
    DecomposeCardItem() : ListItemOf("DecomposeCardItem") {}

    void initData(DecomposeCardUiData& row) override {
        // value() throws on a row without a hero, so the hero list must be given hero rows alone.
        // The change below goes to a copy and leaves the record as it was.
        HeroUiData hero = row.decomPoseCard.value();
        hero.highStrengthenIsOpen = false;  // what he yields goes by his stars
        child<HeroSummary>("summary").initData(hero);
        showYield(child("yield"), row);
    }
};

class DecomposeEquipScrollItem : public ListRowOf<DecomposeCardUiData> {
  public:
    DecomposeEquipScrollItem() : ListItemOf("DecomposeEquipScrollItem") {}

    void initData(DecomposeCardUiData& row) override {
        child<PropsSummary>("summary").initScroll(row.decomPoseEquipScroll.value());
        showYield(child("yield"), row);
    }
};

}  // namespace

ListPage& PanelDecomposeCard::tabs() {
    // The order of the tabs has to match Kind, whose values 0 and 1 serve as the tab in showList.
    return showPage<ListPage>(
        ListPage::Tabs{{"HeroDecomposeIcon", EVENT_PANEL_DECOMPOSE_CARD_BTN_CLICK},
                       {"EquipScrollDecomposeIcon", EVENT_PANEL_DECOMPOSE_EQUIPSCROLL_BTN_CLICK}});
}

void PanelDecomposeCard::showDecomposeCardList(std::vector<DecomposeCardUiData> rows) {
    showList(std::move(rows), DECOMPOSE_HERO);
}

void PanelDecomposeCard::showDecomposeEquipScrollCardList(std::vector<DecomposeCardUiData> rows) {
    showList(std::move(rows), DECOMPOSE_EQUIPSCROLL);
}

void PanelDecomposeCard::showList(std::vector<DecomposeCardUiData> rows, Kind kind) {
    // exchange stores the new kind and returns the old one, so going from heroes to scrolls builds
    // a new list. kind_ starts as DECOMPOSE_HERO, so the first hero list passes this test too, and
    // it is the check of list() that still gets it built.
    if (std::exchange(kind_, kind) == kind && tabs().list()) return tabs().refreshList(std::move(rows));
    const bool areHeroes = kind == DECOMPOSE_HERO;
    tabs().showList({
        .title =
            StringTable::inst().getStr(areHeroes ? StringTable::UI_DECOMPOSITION_CARD_TITLE_TXT
                                                 : StringTable::UI_DECOMPOSITION_EQUIPSCROLL_CARD_TITLE_TXT),
        .icon = "fragment_title_icon",
        .records = std::move(rows),
        .rows = areHeroes ? &rowsOf<DecomposeCardItem> : &rowsOf<DecomposeEquipScrollItem>,
        .tab = kind,
        .onBack = {this, &PanelDecomposeCard::onBack},
        .onChoose = {this, &PanelDecomposeCard::onRow},
    });
}

void PanelDecomposeCard::removeDecomposeCardListItem(const std::string& id) {
    tabs().removeRow<DecomposeCardUiData>(id);
}

void PanelDecomposeCard::refreshDecomposeCardListItem(const DecomposeCardUiData& row) {
    // Does nothing while there is no list. The list gets a copy, so the caller may change or drop
    // its own row.
    if (const auto& list = tabs().list()) list->refreshListItem(std::make_shared<DecomposeCardUiData>(row));
}

void PanelDecomposeCard::onBack() {
    invokeCallback(DisplayEvent(EVENT_PANEL_DECOMPOSE_CARD_BACK_CLICK));
}

void PanelDecomposeCard::onRow(const std::shared_ptr<Record>& row) {
    DecomposeCardEvent event(EVENT_PANEL_DECOMPOSE_CARD_ITEM_CLICK);
    event.data = dynamic_cast<const DecomposeCardUiData&>(*row);
    // Read from the row and not from kind_: with a hero it is a hero, otherwise it counts as a
    // scroll.
    event.type = event.data.decomPoseCard ? DECOMPOSE_HERO : DECOMPOSE_EQUIPSCROLL;
    invokeCallback(event);
}

}  // namespace talvek
