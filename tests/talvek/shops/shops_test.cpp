/*
 * Plays through the lottery, the mystery shop and the exchange by means of tap scripts. A test
 * first sets up player(), then calls start(), opens a shop through the mall and compares what the
 * screen shows with user() and with the requests that were sent. Refusals are put in place of the
 * next answer, and odd answers are pushed without any request. Several tests also count requests,
 * to show that the client turned a tap down by itself.
 */
#include <gmock/gmock.h>

#include "talvek/hero/hero.h"
#include "talvek/msg/exchange.h"
#include "talvek/msg/lottery.h"
#include "talvek/msg/random_shop.h"
#include "talvek/randomShop/random_shop_module.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

struct ShopsTest : tests::GameTest {
    // The steps after the tap give the shop time to open before the test goes on.
    void enter(const std::string& door) { play("tap UIMainBottom.\"Mall\"\n tap " + door + "\n step 600"); }
    // Works for any message that has a code field, so the three shops share it.
    template <class Error>
    static Error refusal(std::int32_t code) {
        Error error;
        error.code = code;
        return error;
    }
};

// ---------------------------------------------------------------- draws

TEST_F(ShopsTest, ANewLordsGoldBuysOneBlueHero) {
    playAs("new");
    player().level = 6;
    player().guideStep = account("practice").user->guideStep;
    start();
    // A copy, because the draw changes the user's own heroes. Below, the ids in it are passed
    // over, so that only the drawn hero has to be one ending in "_03".
    const auto before = user().heros();
    enter("lotteryBtn");
    play("tap cash_lottery.one_times_btn\n wait PanelLotteryResult\n tap PanelLotteryResult");
    EXPECT_EQ(lastRequest<CLotteryRequest>().lotteryType, 3);
    ASSERT_EQ(user().heros().size(), before.size() + 1);
    for (const auto& [id, hero] : user().heros())
        EXPECT_TRUE(before.contains(id) || hero->dataId.ends_with("_03"));
}

TEST_F(ShopsTest, TheLastGoldDrawsAndThenTheLotteryLeadsToMore) {
    // 80 gold shows exactly one draw in cash_shu_lottery, and 49 loyalty is too little for its
    // draw.
    player().cash = 80;
    player().loyalty = 49;
    start();
    enter("lotteryBtn");
    play(R"(expect cash_shu_lottery.one_times 1
            absent cash_shu_lottery.ten_times
            absent loyalty_lottery.purple_card_percent
            tap loyalty_lottery.one_times_btn
            dialog Loyalty Insufficient!
            yes
            tap cash_shu_lottery.one_times_btn
            tap PanelLotteryResult
            absent cash_lottery.one_times
            tap cash_lottery.one_times_btn
            dialog Gold Insufficient!
            yes
            wait PanelInpour)");
    // Three draws are tapped, but the two that cannot be paid end in a dialog and never become a
    // request.
    EXPECT_EQ(requestCount<CLotteryRequest>(), 1);
}

TEST_F(ShopsTest, RoomBoughtAboveTheDrawsLeavesGoldForFewer) {
    // 160 gold shows two draws. With 100 heroes the draw finds no room and offers BtnAddHeroBag;
    // what that costs leaves gold for one, so the count has to be refreshed after the purchase.
    player().cash = 160;
    while (player().allheros.size() < 100) addHero("wei07_01");
    start();
    enter("lotteryBtn");
    play(R"(expect cash_shu_lottery.one_times 2
            tap cash_shu_lottery.one_times_btn
            tap BtnAddHeroBag
            expect cash_shu_lottery.one_times 1)");
}

TEST_F(ShopsTest, ARareCardTurnsAfterThePlainOnesAndATapLosesNone) {
    expectComplaint("an absent record");
    start();
    const auto heroes = user().heros().size();
    SLotteryResponse answer;
    answer.cash = user().cash();
    answer.loyalty = user().loyalty();
    // Neither this unknown lottery nor the null among the fixed rewards further down may keep the
    // result from being shown.
    answer.lotteryTypeID = "unknown";
    for (int card = 0; card < 10; ++card) {
        auto& reward = *answer.randomRewardList.emplace_back(std::make_shared<SLotteryRewardInfo>());
        // Card 0 is the rare one: it alone shows an omen, and it is still face down when place8
        // has already turned.
        reward.strategyId = card == 0 ? "southern" : "company";
        reward.rewardDataId = card == 0 ? "shu02_06" : "wei07_01";
        reward.type = 1;
        reward.uidList = {"drawn" + std::to_string(card)};
        if (card == 5) reward.uidList.push_back("twin");
        reward.count = int(reward.uidList.size());
    }
    answer.fixedRewardList = {nullptr};
    // The answer is made up here and not drawn through a request, so user() gains heroes that
    // player() does not have.
    playerMayDiffer();
    push(answer);
    play(
        "wait place0.omen\n absent place1.omen\n wait place8.card_mc\n absent place0.card_mc\n"
        "expect place5.name x2\n wait place0.card_mc\n tap PanelLotteryResult");
    // Ten cards bring eleven heroes, because card 5 holds two ids and is labelled x2.
    EXPECT_EQ(user().heros().size(), heroes + 11);

    // The same answer again, but tapped at once instead of after the cards have turned. The panel
    // must be gone in the end all the same.
    push(answer);
    play("tap PanelLotteryResult\n step 3000\n absent PanelLotteryResult");
}

TEST_F(ShopsTest, ARefusedDrawSaysWhy) {
    player().lotteryTimes["lottery02"] = 7;
    start();
    enter("lotteryBtn");
    play("expect cash_shu_lottery 40%\n expect cash_lottery 10%");
    // The first two codes have words of their own, and -7 stands for a code that gets the general
    // ones.
    for (const auto& [code, reason] :
         {std::pair{-1, "Insufficient Gold"}, {-2, "Insufficient Loyalty"}, {-7, "Handling Failure"}}) {
        answerNext<CLotteryRequest>(refusal<SLotteryErrorCode>(code));
        play(std::string("tap cash_lottery.ten_times_btn\n dialog Lucky Draw Failure: ") + reason + "\n yes");
    }
    // A success that arrives as an error code must not open a dialog.
    push(refusal<SLotteryErrorCode>(SLotteryErrorCode::SUCCESS));
    play("step 1000\n absent PanelCommonConfirm");
}

// ---------------------------------------------------------------- the mystery shop

TEST_F(ShopsTest, TheCountdownIsWorded) {
    start();
    using Floor = RandomShopModule::MinuteFloor;
    EXPECT_EQ(RandomShopModule::createTimeString(45), "Pray for free after 45 Minutes ");
    // 120 minutes are 2 hours and 0 minutes, but by default the minutes never read less than 1.
    // Only Floor::none lets the 0 through. Below an hour, as with 45, the hours are left out.
    EXPECT_EQ(RandomShopModule::createTimeString(120), "Pray for free after 2 Hours 1 Minutes ");
    EXPECT_EQ(RandomShopModule::createTimeString(120, Floor::none), "Pray for free after 2 Hours 0 Minutes ");
}

TEST_F(ShopsTest, TheCountdownRunsAndMidnightRenewsBothAllowances) {
    start();
    passHours(11);
    enter("randomShopBtn");
    play(
        "tap now_refresh_btn\n step 500\n tap now_refresh_btn\n expect now_btn.cash 20\n tap "
        "free_refresh_btn\n"
        "expect free_btn.times 2");
    // The hours add up: 11 + 0.51 is still before midnight and 11 + 0.51 + 0.5 = 12.01 is just
    // past it, so the two checks stand on either side of the renewal.
    passHours(0.51);
    play("expect free_btn.time 1 Hours 30 Minutes");
    passHours(0.5);
    play(
        "expect free_btn.times 3\n absent free_btn.time\n expect now_btn.cash 10\n expect now_btn.times 7\n"
        "tap now_refresh_btn\n step 500");
    // The refresh after midnight costs 10 again, as its button says, so the two before it came to
    // 20 together.
    EXPECT_EQ(user().cash(), 3200 - 30);
}

TEST_F(ShopsTest, ThePriceItselfIsEnoughAndWhatIsSoldStaysSold) {
    // The money is just enough for item0. The 9 gold are one short of the 10 that a first refresh
    // costs.
    player().money = 4000;
    player().loyalty = 199;
    player().cash = 9;
    start();
    enter("randomShopBtn");
    play(R"(tap item0.buy
            wait item0.empty
            tap item2.buy
            dialog Insufficient purchase expenditure
            yes
            tap now_refresh_btn
            dialog Insufficient Gold
            yes
            wait PanelInpour)");
    EXPECT_EQ(requestCount<CShopBuyRequest>(), 1);
    // Both refusals come from the client, so only the purchase of item0 has reached the server.
    EXPECT_EQ(requestCount<CShopResetRequest>(), 0);
    // A new login fetches the shop afresh, so item0 can only be empty if the sale was recorded.
    // item1 shows that the others are still on offer.
    logInAgain();
    enter("randomShopBtn");
    play("wait item0.empty\n absent item1.empty");
}

TEST_F(ShopsTest, TheMysteryShopOutlivesRefusalsAndUnknownGoods) {
    expectComplaint("an absent record");
    // Goods that no library knows must leave an empty place and not stop the shop from opening.
    player().randomShopData->dataList[1]->libraryId = "gone";
    start();
    enter("randomShopBtn");
    answerNext<CShopBuyRequest>(refusal<SShopError>(9));
    play("wait item1.empty\n tap item2.buy\n dialog Prayer failure: Handling Error\n yes");
    SShopBuyResponse nonsense;
    // Nobody bought at this place. The answer has to be passed over, and item2 can still be bought
    // afterwards.
    nonsense.uiPos = 7;
    push(nonsense);
    play("tap item2.buy\n wait item2.empty");
}

// ---------------------------------------------------------------- the exchange

TEST_F(ShopsTest, HeroesOfTheLineupAreNotTradedAway) {
    for (int spare = 0; spare < 3; ++spare) addHero("wei01_01");
    // The hero in the lineup becomes one of the same kind as the spares, so the exchange could
    // take him by mistake. Two of the kind remain in the end, and h1 has to be one of them.
    hero("h1").dataId = "wei01_01";
    start();
    enter("exchangeBtn");
    play(
        "tap ExchangeShopItem:\"Spare generals\"\n expect exchange_times 2\n tap btn_exchange_all\n"
        "dialog Exchange successfully!\n yes\n wait m_material0.ReadMask");
    EXPECT_FALSE(isEnabled("btn_exchange"));
    EXPECT_EQ(user().readHeroByDataId("wei01_01").size(), 2U);
    EXPECT_NE(user().readHero("h1"), nullptr);
}

TEST_F(ShopsTest, NorIsAHelmetThatIsWorn) {
    // The worn piece must not be counted as material, so two spares make two exchanges.
    player().equipSlots[0][0] = "e6";
    for (int spare = 0; spare < 2; ++spare) addEquip("helmet02");
    start();
    enter("exchangeBtn");
    play("tap ListPage.mouse1\n step 600\n tap ExchangeShopItem:\"Reforge a helmet\"");
    driver().expect("exchange_times", "2");
}

TEST_F(ShopsTest, ARefusedOrSenselessExchangeChangesNothing) {
    expectComplaint("No exchange");
    start();
    enter("exchangeBtn");
    answerNext<CExchangeRequest>(refusal<SExchangeResp>(SExchangeResp::FAIL_NOT_ENOUGH_MATERIALS));
    play(
        "tap ExchangeShopItem:\"Spare generals\"\n tap btn_exchange\n dialog materials are insufficient\n "
        "yes");
    EXPECT_FALSE(isEnabled("btn_exchange_all"));
    SExchangeResp answer;
    // First an exchange that does not exist, then a known one with a negative count. Neither may
    // open a dialog or change the number on show.
    answer.exDataId = "unknown";
    push(answer);
    answer.exDataId = "material01";
    answer.exTimes = -3;
    push(answer);
    play("step 1000\n absent PanelCommonConfirm\n expect exchange_times 1");
}

}  // namespace
}  // namespace talvek
