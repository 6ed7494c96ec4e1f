/*
 * Shows the player's cards as one of four lists under tabs, or in their place a page on which
 * heroes are picked for sale, and turns taps into events for the callback. showCardList refreshes
 * the list that stands or builds another from its entry in bagLists. panelType_ remembers which
 * tab was built last: that choice hangs on it, and so does the event that onRow sends. Sales go
 * through showSellCardList, whose page answers to onSellBack and onSellConfirm.
 */
#include "talvek/ui/cardsBag/panel_cards_bag.h"

#include "talvek/text/string_table.h"
#include "talvek/ui/cardsBag/cards_bag_rows.h"
#include "talvek/ui/equip/equip_list_item.h"
#include "talvek/ui/item/item_card_item.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelCardsBag)

namespace {

constexpr const char* bagIcon = "card_bag_title_icon";

// In the order of PanelCardsBag::Tab.
constexpr struct {
    std::string_view title;
    const RowClass* rows;
    // An entry that leaves out these two gets rows 100 high that light up while pressed; the
    // materials set both.
    int rowHeight = 100;
    ListPanel::Highlight highlight = ListPanel::Highlight::whilePressed;
} bagLists[]{
    {StringTable::UI_HERO_CARDS_BAG_TXT, &rowsOf<CardsBagHeroItem>},
    {StringTable::UI_MATERIAL_CARDS_BAG_TXT, &rowsOf<MaterialCardGroup>, MaterialCardGroup::HEIGHT,
     ListPanel::Highlight::none},
    {StringTable::UI_EQUIP_SCROLL_CARDS_BAG_TXT, &rowsOf<EquipScrollItem>},
    {StringTable::UI_ITEM_CARDS_BAG_TXT, &rowsOf<ItemCardItem>},
};

}  // namespace

// A tab's place here is its Tab value less one, so the icons must keep the order of Tab and of
// bagLists.
ListPage& PanelCardsBag::tabs() {
    return page<ListPage>(
        ListPage::Tabs{{"CardsBagHeroIcon", EVENT_PANEL_CARDS_BAG_BTN_HERO_CLICKED},
                       {"CardsBageMaterialIcon", EVENT_PANEL_CARDS_BAG_BTN_MATERIAL_CLICKED},
                       {"CardsBagEquipScrollIcon", EVENT_PANEL_CARDS_BAG_BTN_EQUIPSCROLL_CLICKED},
                       {"CardsBagItemIcon", EVENT_PANEL_CARDS_BAG_BTN_ITEM_CLICKED}});
}

void PanelCardsBag::showCardList(ListRecords data, Tab type) {
    // panelType_ starts as the hero bag, so without the check for a list the first call for heroes
    // would refresh one that isn't there.
    if (tabs().list() && panelType_ == type) {
        tabs().refreshList(std::move(data));
        showPage<ListPage>();
        return;
    }
    panelType_ = type;
    // Tab counts from 1 and bagLists from 0: the item bag, 4, takes entry 3. The type must be one
    // of Tab's values, as it indexes the table unchecked.
    const int tab = type - PANEL_CARDS_HERO_BAG;
    ListPage::List list{.title = StringTable::inst().getStr(bagLists[tab].title),
                        .icon = bagIcon,
                        .records = std::move(data),
                        .rows = bagLists[tab].rows,
                        .rowHeight = bagLists[tab].rowHeight,
                        .highlight = bagLists[tab].highlight,
                        .tab = tab,
                        .onBack = {this, &PanelCardsBag::onBack},
                        .onChoose = {this, &PanelCardsBag::onRow}};
    if (type == PANEL_CARDS_HERO_BAG)
        list.buttons = {tabs().titleButton("BtnSell", EVENT_PANEL_CARDS_BAG_SELL_HERO_CLICKED)};
    tabs().showList(std::move(list));
    showPage<ListPage>();
}

void PanelCardsBag::onBack() {
    invokeCallback(DisplayEvent(EVENT_PANEL_CARDS_BAG_RETURN_HOME));
}

void PanelCardsBag::onRow(const std::shared_ptr<Record>& data) {
    // A record of another type ends here without an event; MaterialCardGroupData, for one, derives
    // from Record and not from ShareCardData.
    const auto card = std::dynamic_pointer_cast<ShareCardData>(data);
    if (!card) return;
    invokeCallback(ItemCardItemClickEvent(panelType_ == PANEL_CARDS_ITEM_BAG
                                              ? EVENT_PANEL_CARDS_BAG_CONFIRM_ITEM_CLICKED
                                              : EVENT_PANEL_CARDS_EQUIP_SCROLL_CARD_CLICK,
                                          *card));
}

void PanelCardsBag::refreshItem(const std::shared_ptr<ShareCardData>& data) {
    // The data must not be null. As long as no list has been built, a new amount is dropped here.
    if (data->amount == 0) {
        tabs().removeRow<ShareCardData>(data->id);
    } else if (const auto& list = tabs().list()) {
        list->refreshListItem(data);
    }
}

void PanelCardsBag::setAmount(Tab type, const std::string& text) {
    tabs().setBadge(type - PANEL_CARDS_HERO_BAG, text);
}

void PanelCardsBag::showSellCardList(std::vector<HeroUiData> data) {
    const auto& texts = StringTable::inst();
    showNewPage<PickerPage>().open<HeroUiData>({
        .title = texts.getStr(StringTable::UI_SELL_CARD_TXT),
        .info = texts.getStr(StringTable::UI_SELL_CARD_INFO_TXT),
        .icon = bagIcon,
        .cards = sharedRecords(std::move(data)),
        .rows = &rowsOf<HeroListItem>,
        .onBack = {this, &PanelCardsBag::onSellBack},
        .onConfirm = {this, &PanelCardsBag::onSellConfirm},
    });
}

void PanelCardsBag::onSellBack() {
    invokeCallback(DisplayEvent(EVENT_PANEL_CARDS_BAG_SELL_HERO_BACK));
}

void PanelCardsBag::onSellConfirm(const Picked<HeroUiData>& heroes) {
    HeroSellEvent event(EVENT_PANEL_CARDS_BAG_CONFIRM_SELL_HERO_CLICKED);
    event.heroIdList = heroes.ids();
    invokeCallback(event);
}

}  // namespace talvek
