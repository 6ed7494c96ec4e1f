/*
 * Shows the goods on offer and turns taps on them into events. The panel hands each place its own
 * entry, and the place keeps a copy, so that its two tap handlers can later raise events about
 * exactly what it shows. An empty entry switches the place to its empty look and makes both
 * handlers do nothing. The refresh buttons only raise events here; their counts, their countdown
 * and the cash price are set from outside, each by its own setter.
 */
#include "talvek/ui/mall/panel_mystery_shop.h"

#include "stage/button.h"
#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelMysteryShop)
TALVEK_SYMBOL(MysteryShopItem)

namespace {

// What belongs to a button moves with it while it is held down.
void sinkWithButton(stage::Node& group, std::string_view buttonName, std::string_view companion,
                    double depth) {
    auto& button = group.child<stage::Button>(buttonName);
    auto& node = group.child(companion);
    // The companion's y is read once, when the listener is made, and counts as its place of rest.
    // Each change then sets an absolute position, so repeated presses can't add up: with y 40 and
    // depth 2 it is 42 while held and 40 again afterwards. The lambda holds references to both
    // nodes, so both must outlive it.
    button.listen(stage::on::change,
                  {&node, "sink", [&node, &button, depth, y = node.y()](stage::Event&) {
                       node.setY(button.state() == stage::Button::Look::down ? y + depth : y);
                   }});
}

}  // namespace

PanelMysteryShop::PanelMysteryShop() : MallScreen("PanelMysteryShop") {
    raiseOnTap("mc.return_btn", EVENT_PANEL_MYSTERY_SHOP_BACK_CLICK);
    raiseOnTap("mc.altar.free_btn.free_refresh_btn", EVENT_PANEL_MYSTERY_SHOP_FREE_REFRESH_CLICK);
    raiseOnTap("mc.altar.now_btn.now_refresh_btn", EVENT_PANEL_MYSTERY_SHOP_NOW_REFRESH_CLICK);
    sinkWithButton(child("mc.altar.free_btn"), "free_refresh_btn", "times", 2);
    sinkWithButton(child("mc.altar.now_btn"), "now_refresh_btn", "times", 2);
}

void PanelMysteryShop::initData(const std::vector<std::optional<MysteryShopItemData>>& goods) {
    // The loop runs over the places, not over the goods, so a short list clears the places left
    // over: with two goods, item2 gets nullopt. Entries beyond the third are ignored.
    for (std::size_t place = 0; place < PANEL_MYSTERY_SHOP_ITEM_AMOUNT; ++place) {
        child<MysteryShopItem>("mc.altar.item" + std::to_string(place))
            .initData(place < goods.size() ? goods[place] : std::nullopt);
    }
}

void PanelMysteryShop::setRefreshTimeText(const std::string& text) {
    // The countdown and the offer exclude each other: one of them is visible at any time.
    child("mc.altar.free_btn.time").setVisible(!text.empty());
    child("mc.altar.free_btn.offer").setVisible(text.empty());
    child<stage::TextField>("mc.altar.free_btn.time.txt").setText(text);
}

void PanelMysteryShop::setNowRefreshCash(int cash) {
    child<stage::TextField>("mc.altar.now_btn.cash").setText(std::to_string(cash));
}

void PanelMysteryShop::setTimes(std::string_view group, std::string_view button, int times) {
    child(group).child<stage::Button>(button).setEnabled(times > 0);
    auto& count = child(group).child<ShareBtnNumber>("times");
    count.setZeroShow(false);
    // A negative count is written as 0, and its button is disabled just as for 0.
    count.setNumber(std::to_string(std::max(0, times)));
    count.setVisible(true);
}

MysteryShopItem::MysteryShopItem() : DisplayBase("MysteryShopItem") {
    // Each currency has its own group with its own buy button. All three lead to the same handler,
    // since initData leaves just one group visible.
    for (const char* offer : {"goods.cash", "goods.money", "goods.loyalty"}) {
        child(offer).child("buy").listen(stage::on::tap, this, &MysteryShopItem::onBuy);
        sinkWithButton(child(offer), "buy", "price", 1);
    }
    child("goods.mouse_mc").listen(stage::on::tap, this, &MysteryShopItem::onCard);
}

void MysteryShopItem::initData(const std::optional<MysteryShopItemData>& goods) {
    goods_ = goods;
    child("goods").setVisible(goods.has_value());
    child("empty").setVisible(!goods);
    // The card of the former goods is taken away too, so that an empty place holds on to nothing.
    if (!goods) return child("goods.card_mc").removeChildren();

    const auto card = stage::make<ShareCardLarge>();
    card->initByUiData(goods->cardData);
    DisplayUtil::replaceContent(child("goods.card_mc"), card);
    child<stage::TextField>("goods.name_txt").setText(goods->cardData.name);
    const std::int32_t amount = goods->cardData.amount;
    child<stage::TextField>("goods.amount").setText(amount > 1 ? "x" + std::to_string(amount) : "");

    // Money is the fallback: it stands for its own type, 2, and for any value that is neither cash
    // (1) nor loyalty (3).
    std::string_view currency = "money";
    if (goods->shopItemPriceType == PanelMysteryShop::PANEL_MYSTERY_SHOP_CASH) currency = "cash";
    if (goods->shopItemPriceType == PanelMysteryShop::PANEL_MYSTERY_SHOP_LOYALTY) currency = "loyalty";
    for (const std::string_view name : {"cash", "money", "loyalty"})
        child("goods").child(name).setVisible(name == currency);
    child("goods").child(currency).child<stage::TextField>("price").setText(
        std::to_string(goods->shopItemPrice));
}

void MysteryShopItem::onBuy() {
    // Only the two ids travel with a purchase, while onCard sends the whole card data.
    if (goods_) invokeCallback(MysteryShopItemEvent(goods_->libraryId, goods_->cardData.id));
}

void MysteryShopItem::onCard() {
    if (!goods_) return;
    invokeCallback(
        ItemCardItemClickEvent(PanelMysteryShop::EVENT_PANEL_MYSTERY_SHOP_CARD_INFO_CLICK, goods_->cardData));
}

}  // namespace talvek
