/*
 * Shows the entrance page of the mall and keeps its numbers current. The button events bound in
 * the constructor lead on to the modules of the shops, and refresh() gathers the page's numbers
 * from those modules and from User when the page opens and when the game day is renewed. Nothing
 * is stored here, so refresh() may run at any time.
 */
#include "talvek/mall/mall_entrance_module.h"

#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/exchange/exchange_module.h"
#include "talvek/game/constant.h"
#include "talvek/guide/guide_data.h"
#include "talvek/inpour/inpour_module.h"
#include "talvek/lottery/lottery_module.h"
#include "talvek/randomShop/random_shop_module.h"
#include "talvek/store/store_module.h"
#include "talvek/ui/mall/panel_mall_entrance.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/vip/vip_data.h"
#include "talvek/vip/vip_module.h"

namespace talvek {

TALVEK_MODULE(MallEntranceModule)

namespace {

constexpr Screen<PanelMallEntrance> entranceScreen(UiConstant::PANEL_MALL_ENTRANCE);

}  // namespace

MallEntranceModule::MallEntranceModule() {
    using Panel = PanelMallEntrance;
    using Self = MallEntranceModule;
    addCallback(Panel::EVENT_MALL_ENTRANCE_RANDOMSHOP_BTN_CLICKED, &Self::openRandomShopPanel);
    addCallback(Panel::EVENT_MALL_ENTRANCE_LOTTERY_BTN_CLICKED, &Self::openLotteryPanel);
    addCallback(Panel::EVENT_MALL_ENTRANCE_INPOUR_BTN_CLICKED, &Self::openInpourPanel);
    addCallback(Panel::EVENT_MALL_ENTRANCE_STORE_BTN_CLICKED, &Self::openStorePanel);
    addCallback(Panel::EVENT_MALL_ENTRANCE_EXCHANGE_BTN_CLICKED, &Self::openExchangeShopPanel);
    addCallback(Panel::EVENT_MALL_ENTRANCE_VIP_BTN_CLICKED, &Self::onVIPClick);
    // The day can change while the page is open, and the counts with it; if it isn't on show,
    // refresh() returns at once.
    GameDay::instance().renewed.add({this, &Self::refresh});
}

void MallEntranceModule::showMallEntrance() {
    // The page must be open before refresh(), which looks for it on the screen and would otherwise
    // do nothing.
    entranceScreen.open().setAdvertise("clips/ad.clip");
    refresh();
}

void MallEntranceModule::refresh() {
    const auto panel = entranceScreen.ifShown();
    if (!panel) return;
    const auto& user = User::instance();
    // Null if the guide has no such entry: the shop then counts as closed, and the page gets its
    // default level.
    const auto* const openLevel = findIn(GuideManager::instance().mapOpenLevel, "GUIDE_RANDOMSHOP");
    // The level itself is enough: with an entry of 12 the shop is closed at 11 and open at 12.
    const bool shopIsOpen = openLevel && user.level >= *openLevel;
    panel->setRandomShopIsEnabled(shopIsOpen, openLevel ? *openLevel : PanelMallEntrance::defaultOpenLevel);
    // Free and paid resets are bounded one by one and then added, so 1 and 3 show 4. A closed shop
    // shows 0 even if resets are waiting.
    panel->setRandomShopBtnNum(shopIsOpen ? boundedCount(user.randomShopData.shopFreeResetTimes) +
                                                boundedCount(user.randomShopData.shopCashResetTimes)
                                          : 0);
    panel->setLotteryBtnNum(LotteryModule::instance().lotteryTimes());
    panel->setExchangeBtnNum(ExchangeModule::instance().exchangeAmount());
    const auto vipRank = VipManager::instance().readCurVipLevelData(user.vipLevel);
    // A level without data clears the text, so that no earlier rank stays on the page.
    panel->setVipTxt(vipRank ? vipRank->name : "");
}

void MallEntranceModule::openRandomShopPanel() {
    RandomShopModule::instance().showMysterShopPanel(User::instance().vipLevel);
}
void MallEntranceModule::openLotteryPanel() {
    LotteryModule::instance().showLotteryPanel();
}
void MallEntranceModule::openInpourPanel() {
    InpourModule::instance().showInpourPanel(Constant::run().CLIENT_CURRENT_PLATFORM.value_or(""));
}
void MallEntranceModule::openStorePanel() {
    StoreModule::instance().showStorePanel();
}
void MallEntranceModule::openExchangeShopPanel() {
    ExchangeModule::instance().showExchangeShopPanel();
}
void MallEntranceModule::onVIPClick() {
    VIPModule::instance().showPanel();
}

}  // namespace talvek
