/*
 * Plays payments from the tap to the credit and interrupts them at each step on the way. The store
 * keeps a paid order open in its purchases file, the client reports it with
 * CGoogleplayUncompletePurchase, the server credits the gold, and the answer lets the client have
 * the order consumed. An order that is still open is reported again after a start or login, so the
 * tests look at both the gold and store().open(): nothing may be lost and nothing credited twice.
 * The last tests treat the file itself, with several stores, bad contents and a full disk.
 */
#include <algorithm>
#include <fstream>
#include <optional>

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "sandbox/device.h"
#include "stage/fault_injection.h"
#include "stage/world.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/inpour/inpour_data.h"
#include "talvek/inpour/inpour_module.h"
#include "talvek/msg/inpour.h"
#include "talvek/platform/google_play_ane.h"
#include "tests/support/game_test.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

// The practice player has 3200 gold, and the first pack brings 60.
struct RechargeTest : tests::GameTest {
    // Looked up on each call and never kept, so it belongs to the world that is running now, also
    // after a restart.
    static sandbox::PracticeStore& store() {
        return dynamic_cast<sandbox::PracticeStore&>(
            *stage::World::current().get<stage::Extensions>().find(GooglePlayAne::EXTENSION_ID));
    }
    void openOffers() { play("tap UIMainTop.cash_mouse_mc\n step 500"); }
    void orderFirstPack() {
        openOffers();
        play("tap InpourUIItem#1\n yes");
    }
    // The store has the money, and the server never hears of it.
    void payUnheard() {
        // Has to be set before the order, because the report leaves while the driver is still
        // waiting below.
        ignoreNext<CGoogleplayUncompletePurchase>();
        orderFirstPack();
        // Waits for a count of exactly 1, so this must be the first report of a test.
        driver().until([&] { return requestCount<CGoogleplayUncompletePurchase>() == 1; }, "the report");
    }
    // The second after the restart leaves time to report the open orders and to receive the
    // credit.
    void killAndStart() {
        restart();
        driver().step(1000);
    }
};

TEST_F(RechargeTest, AKillBeforeThePaymentCostsNothing) {
    start();
    // The payment would take a minute and the kill comes after one second, so the store never gets
    // to keep an order.
    store().delay = 60'000;
    orderFirstPack();
    driver().step(1000);
    killAndStart();
    EXPECT_EQ(user().cash(), 3200);
    EXPECT_THAT(store().open(), IsEmpty());
}

TEST_F(RechargeTest, AnOrderThatWasPaidButNeverReportedIsCreditedAtTheNextStart) {
    start();
    payUnheard();
    killAndStart();
    EXPECT_EQ(user().cash(), 3260);
    EXPECT_THAT(store().open(), IsEmpty());
    // A second start shows that the order is really gone: were it still open and credited again,
    // the gold would be 3320.
    killAndStart();
    EXPECT_EQ(user().cash(), 3260);
}

TEST_F(RechargeTest, AnOrderThatWasCreditedButNeverConsumedCountsOnce) {
    start();
    store().delay = 1000;
    orderFirstPack();
    driver().step(500);
    // Half a second into a payment that takes one, so what is held from here on includes the
    // answer to the report. The server credits the gold, and the client never learns of it.
    holdAnswers();
    driver().until([&] { return player().cash == 3260; }, "the credit");
    dropAnswers();
    ASSERT_THAT(store().open(), SizeIs(1));

    // The server has 3260 by now and the client still 3200.
    playerMayDiffer();
    killAndStart();
    EXPECT_EQ(user().cash(), 3260);
    // The order is reported once more and closed, but the server must not add another 60.
    EXPECT_EQ(player().cash, 3260);
    EXPECT_THAT(store().open(), IsEmpty());
}

TEST_F(RechargeTest, AnOrderWaitsForThePlayerWhoBoughtIt) {
    start();
    SInpourErrorCode busy;
    busy.code = SInpourErrorCode::INPOUR_CLOSED;
    // This refusal leaves the order open, so that there is something to find after the change of
    // player.
    answerNext<CGoogleplayUncompletePurchase>(busy);
    orderFirstPack();
    play("dialog busy\n yes");
    logInAs("master");
    // The store offers the open order while the wrong player is logged in. It must neither be
    // credited to the master nor be closed, or the buyer would get nothing afterwards.
    store().repeat();
    play("dialog another role");
    EXPECT_EQ(user().cash(), 26000);
    play("yes");
    logInAs("practice");
    driver().step(1000);
    EXPECT_EQ(user().cash(), 3260);
}

TEST_F(RechargeTest, AReportThatIsLostWithTheLinkIsSentAgainAfterTheNextLogin) {
    start();
    payUnheard();
    cutLink();
    // The dialog about the lost link is confirmed, and the login that follows has to send the
    // report again without a restart.
    play("yes\n step 3000");
    EXPECT_EQ(user().cash(), 3260);
    EXPECT_THAT(store().open(), IsEmpty());
}

TEST_F(RechargeTest, EachErrorSaysItsOwnAndOnlyTwoLeaveTheOrderOpen) {
    start();
    openOffers();
    const struct {
        int code;
        const char* text;
        // Only -3 and -5 set it: both can pass, so the order must survive to be reported again.
        bool staysOpen = false;
    } errors[] = {{-1, "data is invalid"}, {-2, "Insufficient Account"}, {-3, "Server is busy", true},
                  {-4, "Monthly card"},    {-5, "another role", true},   {-6, "successful"},
                  {-7, "safety hazard"},   {-8, "treasurebox"},          {-9, nullptr}};
    for (const auto& [code, text, staysOpen] : errors) {
        SCOPED_TRACE(code);
        // Keeps the server from answering, so that the pushed error is the only answer to this
        // order.
        ignoreNext<CGoogleplayUncompletePurchase>();
        play("tap InpourUIItem#1\n yes\n step 1000");
        ASSERT_THAT(store().open(), SizeIs(1));
        SInpourErrorCode error;
        error.code = code;
        error.orderId = store().open().begin()->first;
        push(error);
        if (text) play(std::string("dialog ") + text + "\n yes");
        play("gone PanelCommonConfirm");
        EXPECT_EQ(store().open().size(), staysOpen ? 1u : 0u);
        // Closes what -3 and -5 have left open. Otherwise the next round would find two orders
        // where it asserts one.
        store().call("consume", {error.orderId});
    }
    // Even -6, which speaks of success, brings no gold by itself.
    EXPECT_EQ(user().cash(), 3200);
}

TEST_F(RechargeTest, AStoreThatSaysNothingBlocksTheScreenForFiveSeconds) {
    start();
    store().isRefusing = true;
    orderFirstPack();
    // The block is tried at 4000 and again at 5500, on either side of the five seconds.
    driver().step(4000);
    EXPECT_FALSE(driver().canTap("btn_back"));
    driver().step(1500);
    EXPECT_TRUE(driver().canTap("btn_back"));
    // Giving up stays silent: no dialog may follow later either.
    driver().step(20'000);
    EXPECT_FALSE(driver().sees("PanelCommonConfirm"));
}

// Whoever could tap again would pay again.
TEST_F(RechargeTest, APaymentBlocksTheScreenUntilTheServerHasConfirmedIt) {
    start();
    openOffers();
    // At 0 and 4900 the payment arrives while the tap's own block still holds. At 5500 that has
    // ended and the payment has to block the screen anew. The check at 11000 lies more than five
    // seconds after each of them, so a block that merely ran out in time would show.
    for (const double delay : {0., 4900., 5500.}) {
        store().delay = delay;
        ignoreNext<CGoogleplayUncompletePurchase>();
        play("tap InpourUIItem#1\n yes\n step 11000");
        EXPECT_FALSE(driver().canTap("InpourUIItem#1")) << delay;
        // An answer without an order id frees the screen for the next round but closes no order,
        // hence the three open ones at the end.
        push(SInpourErrorCode());
        play("step 500");
    }
    EXPECT_THAT(store().open(), SizeIs(3));
}

TEST_F(RechargeTest, ASecondPaymentBlocksTheScreenAlsoWhenTheFirstIsReportedLate) {
    start();
    openOffers();
    // The first payment arrives at about 7000. The second is tapped at about 5500, when the screen
    // is free again, and arrives at about 12500.
    store().delay = 7000;
    play("tap InpourUIItem#1\n yes\n step 5500\n tap InpourUIItem#1\n yes\n dialog successful\n yes");
    // Set only after the first payment's success, or it would swallow that report and not the
    // second one.
    ignoreNext<CGoogleplayUncompletePurchase>();
    play("step 8000");
    EXPECT_EQ(requestCount<CGoogleplayUncompletePurchase>(), 2);
    EXPECT_FALSE(driver().canTap("InpourUIItem#1"));
}

TEST_F(RechargeTest, ALateCreditReachesThePageThatIsOpen) {
    player().vipLevel = 0;
    player().inpourData->inpourCashTotal = 0;
    start();
    // Each road starts on the page where the one before it ended, so the order of the rows
    // matters.
    const struct {
        const char *road, *product, *shows;
    } pages[] = {
        {"tap btnCelebration\n tap btn_inpour_sum", "practice.gold.60", "PanelInpourBonus 60 gold recharged"},
        {"tap BtnBack\n tap btn_inpour_activity", "practice.gold.60", "GoldTierItem#1 120"},
        {"tap PanelInpourActivity.btn_back\n tap btn_back\n tap btn_mall", "practice.gold.980",
         "PanelMallEntrance Earl"},
        {"tap vipBtn", "practice.gold.980", "VIPLevelItem:\"Marquis\" Reached"},
    };
    for (const auto& [road, product, shows] : pages) {
        play(std::string(road) + "\n step 900");
        // Pays in the store directly, past the page for recharging, so that the page under test is
        // open when the credit comes. The bill carries the player's id, as the order belongs to a
        // certain player.
        store().call("pay", {std::string(product), "bill," + user().id});
        play(std::string("dialog successful\n yes\n expect ") + shows);
    }
}

TEST_F(RechargeTest, OnlyTheFirstGoldPackCountsDoubleAndItRaisesTheVipLevel) {
    player().inpourData->inpourCashTotal = 0;
    player().vipLevel = 0;
    start();
    // The VIP level that the purchase brings adds one refresh, which the refund at the end takes
    // away again.
    const int refreshes = user().randomShopData.shopCashResetTimes;
    openOffers();
    // The month card comes first and must neither promise the doubling nor use it up.
    play("tap InpourMonthCardItem\n tap buy_btn");
    EXPECT_THAT(driver().dialog(), Not(HasSubstr("first time")));
    play(
        "no\n tap return_btn\n step 500\n tap InpourUIItem#2\n dialog first time\n dialog 630\n yes\n dialog "
        "successful\n yes");
    // The pack brings 315, doubled 630, and 3200 + 630 = 3830. The next tap offers the plain 315.
    EXPECT_EQ(user().cash(), 3830);
    EXPECT_EQ(user().vipLevel, 1);
    EXPECT_EQ(user().randomShopData.shopCashResetTimes, refreshes + 1);
    play("tap InpourUIItem#2\n dialog 315");
    EXPECT_THAT(driver().dialog(), Not(HasSubstr("first time")));
    player().randomShopData->lastCashResetTime = server().clock.now();  // a new day would count anew
    play("no\n gm refund\n relogin");
    EXPECT_EQ(user().randomShopData.shopCashResetTimes, refreshes);
}

TEST_F(RechargeTest, TheLegendBoxGivesItsExtrasForThirtyMidnights) {
    start();
    const int attacks = user().arenaAttackTimesLeft;
    openOffers();
    play("tap InpourLegendBoxItem\n tap buy_btn\n yes\n dialog successful\n yes");
    EXPECT_EQ(user().arenaAttackTimesLeft, attacks + 2);
    // Taken after the purchase: a login while the box still runs must not count its price a second
    // time.
    const int total = user().inpourData.addTotalInpourCash();
    // 29 days leave one midnight of the thirty. The 13 hours further down carry the clock past it,
    // and the extras end.
    passHours(29 * 24);
    restart();
    EXPECT_EQ(user().inpourData.addTotalInpourCash(), total);
    EXPECT_EQ(InpourModule::instance().extraBattleSweepTimesOfLegendBox(), 20);
    openOffers();
    play("expect InpourLegendBoxItem 1 days left");
    passHours(13);
    logInAgain();
    EXPECT_EQ(InpourModule::instance().extraBattleSweepTimesOfLegendBox(), 0);
    openOffers();
    // Once it has run out, the box can be bought again.
    play("tap InpourLegendBoxItem\n tap buy_btn\n yes\n dialog successful");
}

TEST_F(RechargeTest, OnlyWhatIsForSaleHereHasARow) {
    start();
    // The data is changed before the page opens. The packs of 60, 300 and 980 drop out by platform
    // or by the hide flag, and the rest move up without gaps, so row 1 shows 1060.
    ProjectSettingManager::instance().monthCardDisable = true;
    auto& products = InpourManager::instance();
    products.mapLegendBoxInpourData.clear();
    products.mapDesignData["practice.gold.60"]->platformType = "elsewhere";
    products.mapDesignData["practice.gold.300"]->platformType = "";
    products.mapDesignData["practice.gold.300"]->hide = true;
    products.mapDesignData["practice.gold.980"]->hide = true;
    openOffers();
    play(
        "absent InpourMonthCardItem\n absent InpourLegendBoxItem\n expect InpourUIItem#1 1060\n expect "
        "InpourUIItem#2 2180");
}

TEST_F(RechargeTest, AnActivityTotalBelowZeroIsLeftAlone) {
    start();
    user().inpourData.activityConsum = 7;
    // Only one total is set. The other keeps its default, which must not replace the 7.
    SCashTransactionActivity totals;
    totals.activityInpourAmount = 120;
    push(totals);
    EXPECT_EQ(user().inpourData.activityInpour, 120);
    EXPECT_EQ(user().inpourData.activityConsum, 7);
    playerMayDiffer("inpourData");
}

// What the store has kept, what it makes of it, and whether the file is set aside.
TEST_F(RechargeTest, TheStoreOpensWithAnyFile) {
    const auto folder = tests::freshFolder();
    const struct {
        const char* saved;
        std::size_t open;
        bool isSetAside;
    } cases[] = {
        {R"({"a": "{}", "b": "{}"})", 2, false},
        {"{}", 0, false},
        {R"({"a": "{}", "b": 7, "c": null, "d": {"orderId": "d"}})", 1, true},
        {R"(["a"])", 0, true},
        {R"({"a": "{)", 0, true},
        {"", 0, true},
    };
    // Grows over the rounds, because all cases share the folder and a file set aside stays there.
    // Four of the six cases add one, so a reused name would show as a count that is too small.
    std::size_t setAside = 0;
    for (const auto& [saved, open, isSetAside] : cases) {
        SCOPED_TRACE(saved);
        // The temporary stream is closed at the end of the statement, so the text is on disk
        // before the store reads it.
        std::ofstream(folder / "purchases") << saved;
        if (isSetAside) expectComplaint("purchases");
        const sandbox::PracticeStore store(folder / "purchases");
        EXPECT_THAT(store.open(), SizeIs(open));
        setAside += isSetAside;
        std::size_t kept = 0;
        for (const auto& file : std::filesystem::directory_iterator(folder))
            kept += file.path().string().find("unreadable") != std::string::npos;
        EXPECT_EQ(kept, setAside) << "each has a name of its own";
    }
    std::filesystem::remove_all(folder);
}

// Each window of the game has a store of its own over the same file.
TEST_F(RechargeTest, NoWindowUndoesWhatAnotherHasBoughtOrUsedUp) {
    start();
    const auto folder = tests::freshFolder();
    using Window = std::optional<sandbox::PracticeStore>;
    // Constructs a new store over the file, and reset() closes it like a window.
    const auto open = [&](Window& window) { window.emplace(folder / "purchases"); };
    const auto buy = [&](Window& window, const char* product) {
        window->call("pay", {std::string(product), std::string("bill")});
        driver().step(100);
    };
    // Reads through a store of its own, so it sees what the file holds and not what a window
    // remembers. Sorting makes the result independent of the order ids.
    const auto products = [&] {
        const sandbox::PracticeStore store(folder / "purchases");
        std::string all;
        for (const auto& [order, info] : store.open())
            all += nlohmann::json::parse(info).at("productId").get<std::string>();
        std::ranges::sort(all);
        return all;
    };
    Window first, second, third;
    open(first);
    open(second);
    buy(second, "a");
    open(third);  // takes over what the second has bought
    second.reset();
    // The first window opened before "a" was bought and must not write its own older view over it.
    buy(first, "b");
    EXPECT_EQ(products(), "ab");

    // When the third window opened, "a" was the only order, so the first entry is that one.
    const std::string order = third->open().begin()->first;
    first->call("init", {});
    first->call("consume", {order});
    // The third window still remembers "a", which the first has used up meanwhile. Adding "c" must
    // not bring it back.
    buy(third, "c");
    EXPECT_EQ(products(), "bc");
    third.reset();
    first.reset();
    std::filesystem::remove_all(folder);
}

TEST_F(RechargeTest, WhatIsOpenIsWrittenAgainWhenItsFileCouldntBeRead) {
    expectComplaint("purchases");
    start();
    payUnheard();
    auto& faults = stage::World::current().get<stage::FaultInjection>();
    // The store can't read its file during init, though it still knows the order.
    faults = {stage::FaultInjection::Disk::unreadable, "purchases", 0};
    // The report that init may cause must go unheard too, or the credit would come before the
    // restart and prove nothing about the file.
    ignoreNext<CGoogleplayUncompletePurchase>();
    store().call("init", {});
    faults = {};
    killAndStart();
    EXPECT_EQ(user().cash(), 3260);
}

TEST_F(RechargeTest, ASecondFullDiskIsToldLikeTheFirst) {
    expectComplaint("can't keep");
    start();
    auto& faults = stage::World::current().get<stage::FaultInjection>();
    for (int round = 0; round < 2; ++round) {
        faults = {stage::FaultInjection::Disk::full, "purchases", 0};
        store().call("consume", {std::string("order")});
        play("dialog when there is room again");
        // With room on the disk again, the two seconds let the store catch up, so the next round
        // is a new failure that has to be told again.
        faults = {};
        play("step 2000\n yes\n gone PanelCommonConfirm");
    }
}

TEST_F(RechargeTest, APurchaseOnAFullDiskIsKeptOnceThereIsRoom) {
    expectComplaint("can't keep");
    start();
    payUnheard();
    auto& faults = stage::World::current().get<stage::FaultInjection>();
    faults = {stage::FaultInjection::Disk::full, "purchases", 0};
    SInpourErrorCode busy;
    busy.code = SInpourErrorCode::INPOUR_CLOSED;
    // A refusal that leaves the order open, so it still has to be kept.
    answerNext<CGoogleplayUncompletePurchase>(busy);
    // \xff never occurs in UTF-8, and \xc3 starts a character that the comma doesn't complete. The
    // file is JSON, so such bytes must not prevent it from being written.
    store().call("pay", {std::string("p\xff"), std::string("bill \xc3,player")});
    play("dialog busy\n yes\n dialog when there is room again\n yes\n gone PanelCommonConfirm\n step 3000");
    // The disk is still full, but the same trouble isn't told twice.
    EXPECT_FALSE(driver().sees("PanelCommonConfirm"));
    EXPECT_THAT(store().open(), SizeIs(2));
    faults = {};
    driver().step(2000);
    killAndStart();
    // The 60 gold of the first order arrive after the restart, so the full disk has not cost the
    // file its older entry.
    EXPECT_EQ(user().cash(), 3260);
}

}  // namespace
}  // namespace talvek
