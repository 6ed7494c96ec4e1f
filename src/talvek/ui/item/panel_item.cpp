#include "talvek/ui/item/panel_item.h"

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/share/parchment.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelItem)

ItemUse::ItemUse() : DisplayBase("ItemUse") {
    auto& title = child<SelectListTitle>("title");
    title.setTitleText(StringTable::inst().getStr(StringTable::UI_ITEM_PROP_TXT));
    title.setPic(ResManager::instance().getDispResByClassName("item_title_icon"));
    title.registerBackCallback({this, &ItemUse::onBack});
    child("btn_confirm_use").listen(stage::on::tap, this, &ItemUse::onUse);
}

void ItemUse::initData(const ShareCardData& card, UseButton useButton) {
    card_ = card;
    auto& name = child<stage::TextField>("page.itemName");
    name.setText(card.name);
    name.setColour(CardUtil::getQualityColor(card.color));
    auto& amount = child<stage::TextField>("page.itemNum");
    amount.setText(std::to_string(card.amount));
    auto& label = child("page.itemNumTxt");
    label.setX(amount.bounds().x - label.width() - 10);
    child<ShareCardLarge>("page.itemCard").initByUiData(card);
    writeOnParchment(child("page"), card.description);
    child("btn_confirm_use").setVisible(useButton == UseButton::shown);
}

void ItemUse::onBack() {
    invokeCallback(DisplayEvent(PanelItem::EVENT_PANEL_ITEM_USE_BACK_CLICK));
}

void ItemUse::onUse() {
    invokeCallback(ItemCardItemClickEvent(PanelItem::EVENT_PANEL_ITEM_CONFIRM_USE_CLICK, card_));
}

}  // namespace talvek
