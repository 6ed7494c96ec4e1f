/*
 * Offers one of two products on a shared page, a month card or a legend box. setMonthCardType
 * picks the titles and pictures and remembers the type, from which onBuy later chooses its event.
 * setIsBuy swaps the buying part for the one that shows the time left.
 */
#include "talvek/ui/mall/panel_month_card.h"

#include "stage/text_field.h"
#include "talvek/core/util/number_text.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/clip/clip_page.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelMonthCard)

PanelMonthCard::PanelMonthCard() : MallScreen("PanelMonthCard") {
    raiseOnTap("main.return_btn", EVENT_PANEL_MONTH_CARD_CLICK_BACK);
    child("main.sheet.buy.buy_btn").listen(stage::on::tap, this, &PanelMonthCard::onBuy);
}

void PanelMonthCard::setMonthCardType(Type type) {
    // The clip of the other product goes at once. With the same type it stays, so setting the type
    // again doesn't interrupt it.
    if (type != type_) child("main.sheet.clipMc").removeChildren();
    type_ = type;
    child("main.monthCardTitle").setVisible(type == TYPE_MONTH_CARD);
    child("main.sheet.bought.monthCardPic").setVisible(type == TYPE_MONTH_CARD);
    child("main.legendBoxTitle").setVisible(type == TYPE_LEGEND_BOX);
    child("main.sheet.bought.legendBoxPic").setVisible(type == TYPE_LEGEND_BOX);
}

void PanelMonthCard::setIsBuy(bool active, int days) {
    child("main.sheet.buy").setVisible(!active);
    child("main.sheet.bought").setVisible(active);
    child<stage::TextField>("main.sheet.bought.lastTime")
        .setText(StringTable::inst().getStr(StringTable::UI_MONTH_CARD_LAST_TIME_TXT, {{"$lastTime", days}}));
}

void PanelMonthCard::setMonthCardPrice(double price) {
    child<stage::TextField>("main.sheet.buy.price").setText("$" + decimalText(price));
}

void PanelMonthCard::setMonthCardClip(const std::string& file) {
    const auto& window = child("main.sheet.clipWindow");
    // The window in the layout gives the clip's size, cut to whole numbers: 300.9 becomes 300.
    showClipPage(child("main.sheet.clipMc"), file, int(window.width()), int(window.height()));
}

void PanelMonthCard::onBuy() {
    invokeCallback(DisplayEvent(type_ == TYPE_LEGEND_BOX ? EVENT_PANEL_LEGEND_BOX_CLICK_BUY
                                                         : EVENT_PANEL_MONTH_CARD_CLICK_BUY));
}

}  // namespace talvek
