/*
 * Switches between the list of offers and the page of one offer, and raises events for what the
 * player does there. showExchangeShop and showExchangeDetail bring up a page and fill it; the two
 * refresh methods only refill a page that is already shown, so late data can't change the page.
 * Choosing a row or a tab shows nothing by itself: ExchangeShop raises an event, and the view
 * changes when one of the show methods is called.
 */
#include "talvek/ui/mall/panel_exchange_shop.h"

#include "stage/text_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/mall/exchange_shop_detail.h"
#include "talvek/ui/share/list_page.h"
#include "talvek/ui/share/list_row.h"
#include "talvek/ui/share/reward_strip.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

TALVEK_SYMBOL(PanelExchangeShop)

namespace {

// An offer that the player can't pay for looks frozen, but opens like any other.
class ExchangeShopItem : public ListRowOf<ExchangeShopData> {
  public:
    static constexpr int HEIGHT = 132;

    ExchangeShopItem() : ListItemOf("ExchangeShopItem") {}

    void initData(ExchangeShopData& offer) override {
        auto& card = child<SharePropsCard>("card_mc");
        card.setVisible(offer.exchangeTargetCard.has_value());
        if (offer.exchangeTargetCard) card.initByUiData(*offer.exchangeTargetCard);
        child<stage::TextField>("titleTxt").setText(offer.exchangeTitle);
        constexpr double room = 500;
        constexpr double readable = 1.45;
        child<RewardStrip>("price.strip").setRewards(offer.exchangeMaterial, room);
        child<RewardStrip>("price.strip").enlargeAmounts(readable);
        // The two marks exclude each other and agree with the frozen look: 1 or more shows the
        // first, 0 or less the second.
        child("done").setVisible(offer.exchangeTimes > 0);
        child("undone").setVisible(offer.exchangeTimes <= 0);
        setFrozen(offer.exchangeTimes <= 0);
    }
};

// The list of offers with its four tabs, below the top bar.
class ExchangeShop : public DisplayBase {
  public:
    ExchangeShop() {
        ListPage::Tabs tabs;
        for (const char* icon :
             {"CardsBagHeroIcon", "CardsBagEquipIcon", "CardsBageMaterialIcon", "CardsBagOtherIcon"})
            tabs.push_back({.label = icon, .event = icon});
        page_ = stage::make<ListPage>(tabs);
        page_->setY(UiConstant::UI_TOP_HEIGHT);
        addChild(page_);
        // The page knows a tab by its event string, here the icon's name; each is turned into an
        // event that carries the tab's index, 0 to 3. The index is captured by value, because the
        // loop variable is gone when a tap comes.
        for (int tab = 0; tab < std::ssize(tabs); ++tab) {
            page_->addCallback(
                tabs[std::size_t(tab)].event,
                {this, "tab", [this, tab](auto&) { invokeCallback(ExchangeShopBottomEvent(tab)); }});
        }
    }

    void setSize(double width, double height) override {
        // The page begins below the top bar, so its height loses the same amount to end at the
        // bottom edge.
        page_->setSize(width, height - UiConstant::UI_TOP_HEIGHT);
    }

    int tab() const { return tab_; }
    void refresh(const std::vector<ExchangeShopData>& offers) { page_->refreshList(offers); }
    void initData(const std::vector<ExchangeShopData>& offers, int tab) {
        // A tapped tab doesn't change this; it keeps its value until the next initData.
        tab_ = tab;
        page_->showList({.title = StringTable::inst().getStr(StringTable::UI_EXCHANGE_SHOP_TITLE_TXT),
                         .icon = "exchange_title_icon",
                         .records = offers,
                         .rows = &rowsOf<ExchangeShopItem>,
                         .rowHeight = ExchangeShopItem::HEIGHT,
                         .tab = tab,
                         .onBack = {this, &ExchangeShop::onBack},
                         .onChoose = {this, &ExchangeShop::onChoose}});
    }

  private:
    void onBack() { invokeCallback(DisplayEvent(PanelExchangeShop::EVENT_PANEL_EXCHANGE_SHOP_BACK)); }
    void onChoose(const std::shared_ptr<Record>& offer) {
        // The cast holds because initData and refresh give the page nothing but ExchangeShopData.
        invokeCallback(ExchangeShopEvent(PanelExchangeShop::EVENT_PANEL_EXCHANGE_SHOP_CONFIRM_SELECT_CLICK,
                                         static_cast<const ExchangeShopData&>(*offer).id));
    }

    std::shared_ptr<ListPage> page_;
    int tab_ = 0;
};

}  // namespace

void PanelExchangeShop::showExchangeShop(const std::vector<ExchangeShopData>& offers, int tab) {
    showPage<ExchangeShop>().initData(offers, tab);
}

int PanelExchangeShop::tab() const {
    const auto shop = madePage<ExchangeShop>();
    // Before there is a list page no tab has been set, and the first one is reported.
    return shop ? shop->tab() : 0;
}

void PanelExchangeShop::refreshExchangeShop(const std::vector<ExchangeShopData>& offers) {
    if (const auto shop = shownPage<ExchangeShop>()) shop->refresh(offers);
}

std::string PanelExchangeShop::shownExchange() const {
    const auto detail = shownPage<ExchangeShopDetail>();
    return detail ? detail->exchangeId() : "";
}

void PanelExchangeShop::showExchangeDetail(const ExchangeShopData& offer) {
    showPage<ExchangeShopDetail>().initData(offer);
}

void PanelExchangeShop::refreshDetail(const ExchangeShopData& offer) {
    const auto detail = shownPage<ExchangeShopDetail>();
    // Ids are compared so that news of another offer doesn't replace the one being read.
    if (detail && detail->exchangeId() == offer.id) detail->initData(offer);
}

}  // namespace talvek
