/*
 * Shows one card in full and reports back and use as events. ItemUse::initData keeps a copy of the
 * card, fills the page from it and decides whether the use button shows; onUse later sends that
 * copy.
 */
#include "talvek/ui/item/panel_item.h"

#include "stage/text_field.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/share/parchment.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelItem)

ItemUse::ItemUse() : DisplayBase("ItemUse") {
    raiseOnTap("title.btn_back", PanelItem::EVENT_PANEL_ITEM_USE_BACK_CLICK);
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
    // The label ends 10 short of the amount's left edge, which is known once the amount is
    // written: an edge at 300 and a label 80 wide give 210.
    label.setX(amount.bounds().x - label.width() - 10);
    child<ShareCardLarge>("page.itemCard").initByUiData(card);
    writeOnParchment(child("page"), card.description);
    child("btn_confirm_use").setVisible(useButton == UseButton::shown);
}

ItemUse::UseButton ItemUse::useButton() const {
    // The button's visibility is the one record of this state, so there is no second flag to keep
    // in step.
    return child("btn_confirm_use").visible() ? UseButton::shown : UseButton::hidden;
}

void ItemUse::onUse() {
    invokeCallback(ItemCardItemClickEvent(PanelItem::EVENT_PANEL_ITEM_CONFIRM_USE_CLICK, card_));
}

}  // namespace talvek
