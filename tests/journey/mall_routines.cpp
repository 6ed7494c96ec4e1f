/*
 * Spends the lord's gold, money and loyalty in the mall's shops. Balances and design prices are
 * read from the game's own data, while the purchases are made by tapping the screens, which
 * openShop reaches by way of the mall button. The routines draw on the same balances, so what one
 * spends is no longer there for the next.
 */
#include <algorithm>

#include "talvek/lottery/lottery_data.h"
#include "talvek/randomShop/random_shop_data.h"
#include "talvek/ui/mall/exchange_shop_data.h"
#include "tests/journey/routines.h"

namespace journey {

using namespace talvek;

namespace {

void openShop(Lord& lord, const std::string& button) {
    lord.open("btn_mall");
    lord.tap(button);
}

}  // namespace

// Gold goes to the north and the south in turn, all but a little that other features may ask for.
void drawCards(Lord& lord) {
    // A gold draw must leave 60 behind: if it cost 100, he would need 160. Balances and room are
    // read again on every pass, and the loop ends when the bag is nearly full or neither currency
    // suffices.
    constexpr int goldKept = 60;
    for (;;) {
        const auto& lotteries = LotteryManager::instance();
        // With a bag for 50 heroes he still draws at 44, but no longer at 45.
        const bool hasRoom = std::ssize(me().heros()) + 5 < me().getMaxHeroBagAmount();
        const bool forGold = me().cash() - goldKept >= lotteries.readLotteryTypeDataByType(2)->consumeOnce;
        // Loyalty must cover three draws, so the price of two is left after each. It is used only
        // when gold falls short.
        const bool forLoyalty = me().loyalty() >= 3 * lotteries.readLotteryTypeDataByType(1)->consumeOnce;
        if (!hasRoom || (!forGold && !forLoyalty)) return;
        const std::string lottery = !forGold                        ? "loyalty_lottery"
                                    : lord.diary.now().day % 2 == 0 ? "cash_lottery"
                                                                    : "cash_shu_lottery";
        // The balances from before the tap are kept, because a change in either one is what proves
        // the draw.
        const auto funds = std::pair(me().cash(), me().loyalty());
        if (!lord.driver.sees("PanelLottery")) openShop(lord, "lotteryBtn");
        lord.tap(lottery + ".one_times_btn");
        lord.achieve(forGold ? "gold draw" : "loyalty draw",
                     [&] { return std::pair(me().cash(), me().loyalty()) != funds; });
        lord.driver.step(2000);
        lord.closeDialogs();
    }
}

// The day's cheapest energy.
void visitStore(Lord& lord) {
    if (me().cash() < 40) return;
    openShop(lord, "storeBtn");
    lord.attempt("store", [&] {
        lord.tap("item_0");
        lord.agree();
    });
}

// He takes what money or loyalty buys.
void visitMysteryShop(Lord& lord) {
    openShop(lord, "randomShopBtn");
    lord.tapIfOffered("free_refresh_btn");
    lord.closeDialogs();
    // The refresh comes first, so that the new goods are the ones read. The loop runs over a copy
    // of the list, which stays whole if a purchase replaces the original.
    for (const auto& slot : std::vector(me().randomShopData.dataList)) {
        const auto goods =
            slot ? RandomShopManager::instance().readShopData(slot->libraryId, slot->goodsId) : nullptr;
        // Money is read afresh for each slot: with 10000 he pays up to 5000, and then up to 2500
        // of the 5000 left.
        if (!goods || slot->purchased || goods->priceCash > 0 || goods->priceLoyalty > me().loyalty() ||
            goods->priceMoney > me().money() / 2)
            continue;
        lord.attempt("mystery shop", [&] { lord.tap("item" + std::to_string(slot->uiPos) + ".buy"); });
    }
}

// Pills of which he has plenty are refined.
void visitExchange(Lord& lord) {
    for (const auto& [pill, offer] : {std::pair("pill_green", "material01"), {"pill_blue", "material02"}}) {
        // Checked again for the second pill, after the first exchange has taken its price.
        if (me().heroMaterials.getAmount(pill) < 20 || me().money() < 8000) continue;
        openShop(lord, "exchangeBtn");
        lord.tap("ListPage.mouse2");
        lord.pick<ExchangeShopData>(offer);
        lord.attempt("exchange", [&] { lord.tap("btn_exchange"); });
    }
}

// The only real money that he ever spends: the smallest purchase, on his second day.
void becomeVip(Lord& lord) {
    if (me().vipLevel > 0 || lord.diary.now().day < 2) return;
    openShop(lord, "inpourBtn");
    lord.tap("InpourUIItem#1");
    lord.agree();
    // The same VIP level that proves the purchase keeps a later call from buying again.
    lord.achieve("purchase", [] { return me().vipLevel > 0; });

    openShop(lord, "vipBtn");
    lord.attempt("VIP gift", [&] { lord.tap("VIPLevelItem:\"Baron\".item"); });

    lord.open("PanelHome.btnCelebration");
    lord.tap("btn_inpour_sum");
    lord.attempt("top-up bonus", [&] { lord.tap("BtnReceiveAllBonus"); });
}

}  // namespace journey
