/*
 * Plays the mall through scripted taps: the entrance, the store, the VIP page and the gift keys.
 * player() is the record that the server keeps and user() the one that the client shows, so a test
 * sets player() before start() and the login carries it over. Where a test expects no request at
 * all, the client itself has to hold the purchase back. Answers are forged, held or pushed when
 * the practice server wouldn't give them of its own accord.
 */
#include <gmock/gmock.h>

#include "stage/text_field.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/msg/gift_key.h"
#include "talvek/msg/store.h"
#include "talvek/msg/vip.h"
#include "talvek/ui/system/panel_system.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

struct MallTest : tests::GameTest {
    // The half second at the end gives the page behind the door time to open before the next tap.
    void enter(const std::string& door) { play("tap UIMainBottom.\"Mall\"\n tap " + door + "\n step 500"); }
    // Hands the code straight to the client's callback, so no input field has to be found and
    // typed into.
    static void redeem(const std::string& code) {
        UIMain::instance().invokeCallback(SystemExchangeCodeEvent(code));
    }
};

TEST_F(MallTest, TheLockedMysteryShopTellsItsLevel) {
    // One level short of the 19 that the entrance has to name.
    player().level = 18;
    player().vipLevel = 0;
    start();
    enter("randomShop_mouse");
    play(
        "expect PanelMallEntrance.openAniMc 19\n absent randomShop_mouse\n absent vipName\n wait "
        "randomShop_mouse");
}

// ---------------------------------------------------------------- the store

TEST_F(MallTest, TheLastGoldBuysAndThenTheStoreLeadsToMore) {
    // Enough for one purchase and not for a second.
    player().cash = 50;
    start();
    // Read before the purchase, which raises it by 5.
    const int places = user().getMaxHeroBagAmount();
    enter("storeBtn");
    play(
        "tap item_1\n toast successfully\n step 3000\n tap item_1\n dialog Insufficient Gold\n yes\n wait "
        "PanelInpour");
    // The second tap ends in the client's own dialog, so it sends nothing.
    EXPECT_EQ(requestCount<CStoreBuyRequest>(), 1);
    EXPECT_EQ(user().getMaxHeroBagAmount(), places + 5);
}

TEST_F(MallTest, ASwipeOverTheStoreBuysNothing) {
    start();
    enter("storeBtn");
    const auto row = driver().middleOf("item_1");
    // The drag begins on the item itself, so only the 40 it travels tells it from a tap.
    driver().drag(row, {row.x, row.y - 40});
    driver().step(500);
    EXPECT_EQ(requestCount<CStoreBuyRequest>(), 0);
}

TEST_F(MallTest, EachBagHasItsLimit) {
    // This player's bags are full-grown already, so the client answers each tap with a dialog and
    // sends no request.
    playAs("master");
    start();
    enter("storeBtn");
    play(
        "tap item_1\n dialog Card package\n yes\n tap item_2\n dialog Equipment package\n yes\n tap item_3\n "
        "dialog war book");
    EXPECT_EQ(requestCount<CStoreBuyRequest>(), 0);
}

TEST_F(MallTest, TheShortageDialogSellsEnergyAgainAfterTheResetHour) {
    player().usableItems.clear();
    player().storeData->buyEnergyTimes = 5;
    // The last purchase lies 16 hours ahead. After 16.5 hours it is half an hour old and all 5
    // purchases still count; after 17.5 hours the reset hour has passed between them and the quota
    // is 5 again.
    player().storeData->lastBuyEnergyTime = server().clock.now() + 16 * sandbox::ServerClock::hour;
    start();
    passHours(16.5);
    ConfirmModule::instance().energyNotEnough(999);
    play("dialog quota: 0\n yes\n dialog upper limit\n yes");

    passHours(1);
    player().energy = 0;
    // Both sides are emptied, or they would disagree about the energy.
    user().setEnergy(0);
    ConfirmModule::instance().energyNotEnough(6);
    play("dialog quota: 5\n yes\n toast successfully");
    EXPECT_EQ(user().energy(), 60);
    // The 60 energy cost 20 of the 3200 gold.
    EXPECT_EQ(user().cash(), 3180);
}

TEST_F(MallTest, TheDaysPurchasesGoByTheServersClock) {
    // Only the server's clock is moved. One purchase of a day's five has to leave 4 by that clock.
    server().clock.advance(3 * sandbox::ServerClock::day);
    player().energy = 1;
    start();
    enter("storeBtn");
    play("tap item_0\n yes\n toast successfully\n expect item_0 Left 4");
}

TEST_F(MallTest, TheServersRefusalNamesItsReason) {
    start();
    enter("storeBtn");
    for (const auto& [code, reason] :
         {std::pair(0, "Insufficient Gold"), {1, "Remaining purchase quota"}, {7, "Handling Error"}}) {
        SStoreBuyError error;
        error.code = code;
        // A forged answer serves a single request, so each round sets its own before the tap.
        answerNext<CStoreBuyRequest>(error);
        play(std::string("tap item_1\n dialog Purchase failed: ") + reason + "\n yes");
    }
}

// ---------------------------------------------------------------- VIP

TEST_F(MallTest, WithoutARankNothingCanBeBoughtAndThePagesGoRound) {
    player().vipLevel = 0;
    start();
    enter("vipBtn");
    // Going back from the first page leads to the last, Duke, and going on from there leads to
    // Baron again.
    play(R"(tap VIPLevelItem:"Baron".item
            tap VIPLevelItem:"Baron".previous_btn
            tap VIPLevelItem:"Duke".next_btn
            expect VIPLevelItem:"Baron" Not reached
            tap PanelVIP.mouse1
            expect PanelVIP Nothing is on sale)");
    EXPECT_EQ(requestCount<CBuyVipDataRequest>(), 0);
}

TEST_F(MallTest, ASwipeOverACardThatStandsBelowAShortListBuysNothing) {
    start();
    enter("vipBtn");
    // The swipe begins at 400, 700 and ends 140 higher.
    play("tap PanelVIP.mouse1\n step 800\n drag 400 700 400 560 250\n step 1000");
    EXPECT_EQ(requestCount<CBuyVipDataRequest>(), 0);
    // The same point buys when it is tapped, which shows that the swipe did begin on a card.
    play("tap 400 700\n toast successful");
}

TEST_F(MallTest, APriceEqualToTheGoldIsRedAndBuysAllTheSame) {
    player().cash = 20;
    start();
    enter("vipBtn");
    // Finds the text anew on each call, so no reference is kept to an item that a purchase may
    // have replaced.
    const auto priceColour = [&] {
        return dynamic_cast<stage::TextField&>(*driver().find("VIPShopItem:\"Buns\".price")).format().colour;
    };
    play("tap PanelVIP.mouse1\n step 500");
    const auto affordable = priceColour();
    play("tap VIPShopItem:\"Buns\"\n toast successful\n step 3000");
    // The Buns cost 10. The first purchase leaves exactly 10 of the 20 gold, and from then on the
    // colour differs although the second purchase still goes through.
    EXPECT_NE(priceColour(), affordable);
    play("tap VIPShopItem:\"Buns\"\n toast successful");
    EXPECT_EQ(user().cash(), 0);
}

TEST_F(MallTest, ANewDaysPurchaseDoesNotBringBackYesterdaysCounts) {
    start();
    enter("vipBtn");
    // The number shown is what is left for the day, so one purchase takes the Tallies to 0.
    play(
        "tap PanelVIP.mouse1\n step 500\n tap VIPShopItem:\"Tallies\"\n expect VIPShopItem:\"Tallies\".times "
        "0");
    passHours(24);
    // Buying Buns is the new day's first purchase. The Tallies, which were at 0, must stand at 1
    // again after its answer.
    play(R"(step 3000
            tap VIPShopItem:"Buns"
            expect VIPShopItem:"Buns".times 1
            expect VIPShopItem:"Tallies".times 1)");
}

TEST_F(MallTest, AGiftArrivesAfterThePlayerHasLeft) {
    playAs("master");
    start();
    enter("vipBtn");
    const auto heroes = user().heros().size();
    // Held back so that the page can close between the request and its answer.
    holdAnswers();
    play("tap VIPLevelItem:\"Duke\".item");
    UIMain::instance().invokeCallback(DisplayEvent("event_panel_vip_back_click"));
    releaseAnswers();
    play("toast successful\n absent PanelVIP");
    EXPECT_EQ(user().heros().size(), heroes + 1);
}

// ---------------------------------------------------------------- gift keys

TEST_F(MallTest, AKeyGivesItsRewardsOnce) {
    start();
    const auto heroes = user().heros().size();
    redeem("WELCOME");
    play("dialog 20000\n yes\n gone PanelCommonConfirm");
    const std::pair<const char*, std::string> refusals[] = {{"WELCOME", "already been used"},
                                                            {"WELCOME2", "repeated exchange"},
                                                            {"welcome3", "can't be used"},
                                                            {"", "can't be used"}};
    for (const auto& [code, text] : refusals) {
        redeem(code);
        play("dialog " + text + "\n yes\n gone PanelCommonConfirm");
    }
    // Five codes are redeemed but only four requests leave, so the client refuses one by itself.
    EXPECT_EQ(requestCount<CGiftKeyUseRequest>(), 4);
    EXPECT_EQ(user().heros().size(), heroes + 1);
    EXPECT_EQ(user().cash(), 3300);
}

TEST_F(MallTest, AKeyForGoldCountsAsAPurchase) {
    start();
    redeem("GOLD");
    play("dialog 330");
    EXPECT_EQ(user().cash(), 3530);
    EXPECT_EQ(user().inpourData.addTotalInpourCash(), 900);
}

TEST_F(MallTest, LinesWithoutARewardGiveNothing) {
    // An announced complaint doesn't fail the test, but one that never comes does.
    expectComplaint("No reward stands for line");
    start();
    for (const char* dataId : {"unknown", "treasury"}) {
        SGiftKeyUseReponse answer;
        answer.dataId = dataId;
        // Neither the missing line nor the one that has nothing but a uuid may stop the dialog
        // from closing.
        answer.rewardInfoList = {nullptr, std::make_shared<SUserRewardInfo>()};
        answer.rewardInfoList[1]->uuidlist = {"a"};
        push(answer);
        play("yes\n gone PanelCommonConfirm");
    }
    // The answers were pushed to the client alone, so the server's record knows nothing of them.
    playerMayDiffer("inpourData");
}

}  // namespace
}  // namespace talvek
