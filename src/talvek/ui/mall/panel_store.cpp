/*
 * Fills the rows of the store from a list and reports which row was tapped. Each row remembers the
 * id of its goods from the last init, and a tap sends that id on in a StoreUIEvent.
 */
#include "talvek/ui/mall/panel_store.h"

#include "stage/text_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/share/hall_guest.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelStore)
TALVEK_SYMBOL(StoreUIItem)

PanelStore::PanelStore() : MallScreen("PanelStore") {
    raiseOnTap("mainMc.backBtn", STORE_RETURN_MALL_ENTRANCE);
}

void PanelStore::init(const std::vector<StoreUIData>& goods) {
    // The index makes the row's name, so the first goods go to item_0. Rows beyond the end of the
    // list keep what they showed before.
    for (std::size_t index = 0; index < goods.size(); ++index)
        child<StoreUIItem>("mainMc.item_" + std::to_string(index)).init(goods[index]);
}

StoreUIItem::StoreUIItem() : ListItem("StoreUIItem") {
    listen(stage::on::tap, this, &StoreUIItem::onTap);
}

void StoreUIItem::init(const StoreUIData& goods) {
    const auto& texts = StringTable::inst();
    id_ = goods.id;
    child<stage::TextField>("cash").setText(std::to_string(goods.cash));
    // Goods that add no places leave the field blank; 5 places read "+5".
    child<stage::TextField>("places").setText(goods.places > 0 ? "+" + std::to_string(goods.places) : "");
    child<stage::TextField>("remainTimes")
        .setText((goods.isEveryDay ? texts.getStr(StringTable::UI_TODAY_TXT) : "") +
                 texts.getStr(StringTable::UI_LAST_TXT) + std::to_string(goods.remainTimes) +
                 texts.getStr(StringTable::UI_LAST_TIMES_TXT));
}

void StoreUIItem::onTap(stage::Event& tap) {
    // A drag that began on a row must not count as choosing it.
    if (!isSwipe(tap)) invokeCallback(StoreUIEvent(id_));
}

}  // namespace talvek
