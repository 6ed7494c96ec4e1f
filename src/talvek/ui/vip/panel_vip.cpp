/*
 * Shows two lists on one shared list page, the VIP levels and the gifts of the shop, and passes
 * taps on as events. levels_ holds the records of the level list while that list is shown and is
 * empty otherwise. Both the choice of the first page and refreshVIPLevelItemData rely on this.
 */
#include "talvek/ui/vip/panel_vip.h"

#include <algorithm>

#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/share/list_page.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/vip/vip_items.h"

namespace talvek {

namespace {

constexpr const char* vipTitleIcon = "vip_title_icon";
// In the order of the tabs that listPage names.
enum VipTab { levelTab, shopTab };

stage::NodePointer largeGift(const Record& gift) {
    const auto card = stage::make<ShareCardLarge>();
    // The cast to a reference throws if the record is of another type, so this fits only the
    // records of the shop list.
    card->initByUiData(dynamic_cast<const VIPShopUiData&>(gift).cardData);
    return card;
}

}  // namespace

TALVEK_SYMBOL(PanelVIP)

ListPage& PanelVIP::listPage() {
    return showPage<ListPage>(ListPage::Tabs{{"VIPViewLevelIcon", EVENT_PANEL_VIP_VIEW_LEVEL_CLICK},
                                             {"VIPShopIcon", EVENT_PANEL_VIP_SHOP_CLICK}});
}

// The first time, the list opens at the player's level: level 3 of 10 gives page 2, counted from
// 0. Level 0 or an empty list gives page 0, and a level above the last gives the last page.
void PanelVIP::showVIPLevelList(std::vector<VIPLevelUiData> levels, int inpour, int curLevel, int maxLevel) {
    const auto& texts = StringTable::inst();
    // Drawn anew, the pages stay where the player has leafed to.
    const int firstPage = levels_.empty() ? std::max(std::min(curLevel, int(levels.size())), 1) - 1
                                          : listPage().list()->pageIndex();
    // Only now, since firstPage above asks whether levels_ was empty.
    levels_ = sharedRecords(std::move(levels));
    listPage().showList({
        .title = texts.getStr(StringTable::UI_VIP_VIEW_LEVEL_TITLE_TXT),
        .info = texts.getStr(StringTable::UI_VIP_INPOUR_TXT, {{"$cash", inpour}}),
        .icon = vipTitleIcon,
        .records = levels_,
        .rows = &rowsOf<VIPLevelItem>,
        .rowsPerPage = 1,
        .highlight = ListPanel::Highlight::none,
        .tab = levelTab,
        .hasPageDots = false,
        .firstPage = firstPage,
        .onBack = {this, &PanelVIP::onBack},
    });
    child("stars").setVisible(true);
    child<VIPOpenStar>("stars.row").setVipLevel(curLevel, maxLevel);
}

void PanelVIP::showVIPShopList(std::vector<VIPShopUiData> gifts) {
    // The next level list then opens at the player's level again, and a refresh finds no level to
    // change while the shop is shown.
    levels_.clear();
    listPage().showList({
        .title = StringTable::inst().getStr(StringTable::UI_VIP_SHOP_TITLE_TXT),
        .icon = vipTitleIcon,
        .records = std::move(gifts),
        .rows = &rowsOf<VIPShopItem>,
        .emptyKey = StringTable::UI_VIP_SHOP_EMPTY_TXT,
        .tab = shopTab,
        .onBack = {this, &PanelVIP::onBack},
        .onChoose = {this, &PanelVIP::onShopGift},
        .largeCard = &largeGift,
    });
    child("stars").setVisible(false);
}

void PanelVIP::refreshVIPLevelItemData(const VIPShopUiData& gift) {
    for (std::size_t index = 0; index < levels_.size(); ++index) {
        if (levels_[index]->privilegedItemData.id != gift.id) continue;
        levels_[index]->privilegedItemData = gift;
        // The record is changed even if there is no row for it at the moment.
        if (const auto row = listPage().list()->listPanel()->itemList()[index]) row->initData(levels_[index]);
    }
}

void PanelVIP::onShopGift(const std::shared_ptr<Record>& gift) {
    invokeCallback(VIPItemEvent(dynamic_cast<const VIPShopUiData&>(*gift)));
}

void PanelVIP::onBack() {
    invokeCallback(DisplayEvent(EVENT_PANEL_VIP_BACK_CLICK));
}

}  // namespace talvek
