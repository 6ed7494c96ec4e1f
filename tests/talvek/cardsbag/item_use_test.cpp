/*
 * Uses items from the bag's item tab and from the energy dialog, and checks the dialogs, the
 * remaining amounts and the requests behind them. The player's items are set before start(). Some
 * tests then change them behind the client's back or forge an answer, to see how the page copes
 * when client and server disagree. Full bags are covered too, with the sale or the purchase of
 * room that they lead to.
 */
#include <gmock/gmock.h>

#include "talvek/confirm/confirm_module.h"
#include "talvek/msg/item.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

struct ItemUseTest : tests::GameTest {
    // Replaces the player's items with this one kind. Any other change to the player has to be
    // made before the call, since it starts the game.
    void openWith(const std::string& item, int amount) {
        player().usableItems = {{item, amount}};
        start();
        play("tap btnCardsBag\n tap tabs.mouse3\n step 500");
    }
};

TEST_F(ItemUseTest, LoyaltyIsAddedUpToItsCapAndRefusedThere) {
    // One short of the cap. The first oath is offered for 1 loyalty with no choice to use more,
    // and the next is refused without a request although two are left.
    player().loyalty = 29999;
    openWith("oath", 3);
    play(
        "tap ItemCardItem\n dialog 1 Loyalty\n absent BtnUseAllItem\n yes\n"
        "tap ItemCardItem\n dialog loyalty rate has reached its upper limit");
    EXPECT_EQ(requestCount<CItemUseRequest>(), 1);
}

TEST_F(ItemUseTest, ARowSaysWhatIsLeftAlsoWhenTheListIsDrawnAnew) {
    player().energy = 0;
    player().usableItems = {{"oath", 4}, {"purse", 1}, {"tea", 9}};
    start();
    play("tap btnCardsBag\n tap tabs.mouse3\n step 500");
    // Waits until the dialog has gone, so the next tap can't land on it.
    const auto useOne = [this](const std::string& row) {
        play("tap ItemCardItem:\"" + row + "\"\n wait PanelCommonConfirm\n yes\n gone PanelCommonConfirm");
    };
    useOne("Oath");
    useOne("Purse");  // its row goes
    // One of four oaths is used, which leaves 3. The purse was the last of its kind, so its row
    // disappears.
    play("expect ItemCardItem#1.num 3");
    // The login draws the list, and the answer comes before all rows are there.
    cutLink();
    useOne("Tea");
    // The oath keeps its 3 after the list is drawn anew, and the tea falls from 9 to 8 in the
    // second row.
    play("expect ItemCardItem#1.num 3\n expect ItemCardItem#2.num 8");
}

TEST_F(ItemUseTest, TheLastItemLeavesAnEmptyListAndNoOffer) {
    openWith("purse", 1);
    // With a single purse there is nothing more to use at once, so that button must be missing.
    play("tap ItemCardItem\n dialog 5000\n absent BtnUseAllItem\n yes\n expect ListPage nothing here");
}

TEST_F(ItemUseTest, WithBothBagsFullABoxAsksForHeroRoomAndASaleLeadsBackToTheItems) {
    while (player().allheros.size() < 100) addHero("wei01_01");
    while (player().equips.size() < 100) addEquip("helmet02");
    openWith("gift_bag", 2);
    // Leaving the sale by its back button returns to the items. The gift bag was never opened, so
    // no request may have gone out.
    play(
        "tap ItemCardItem\n wait BtnAddHeroBag\n step 600\n tap PanelCommonConfirm.BtnSell\n step 600\n tap "
        "BtnAutoSell\n step 800\n"
        "tap PickerPage.btn_back\n wait ItemCardItem");
    EXPECT_EQ(requestCount<CItemUseRequest>(), 0);
}

TEST_F(ItemUseTest, RoomThatIsBoughtFromTheFullBagsDialogCountsAtOnce) {
    while (player().allheros.size() < 100) addHero("wei01_01");
    openWith("gift_bag", 2);
    const int room = user().getMaxHeroBagAmount(), gold = user().cash();
    play("tap ItemCardItem\n step 600");
    // The price is read off the button before the tap and compared with the gold that is really
    // taken.
    const int price = std::stoi(driver().text("ButtonPrice.amount"));
    play("tap BtnAddHeroBag\n toast purchased successfully");
    EXPECT_GT(user().getMaxHeroBagAmount(), room);
    EXPECT_EQ(user().cash(), gold - price);
    play("expect tabs 100/" + std::to_string(user().getMaxHeroBagAmount()));
}

TEST_F(ItemUseTest, ARefusalOrAnAnswerWithoutContentsShowsNothing) {
    openWith("chest_wood", 2);
    // First a refusal, then a success that names no contents. Neither may open a dialog, and the
    // first must not block the second tap, so two requests are expected.
    for (const int status : {SItemUseResponse::NUMBER_IS_NOT_ENOUGH, SItemUseResponse::SUCCESS}) {
        SItemUseResponse answer;
        answer.status = status;
        answer.dataId = "chest_wood";
        answerNext<CItemUseRequest>(answer);
        play("tap ItemCardItem\n step 600\n absent PanelCommonConfirm");
    }
    EXPECT_EQ(requestCount<CItemUseRequest>(), 2);
}

TEST_F(ItemUseTest, ATreasureThatIsAnItemItselfGetsItsRow) {
    openWith("chest_wood", 40);
    // One chest is opened first and the other 39 together. The chest's row goes and the buns get
    // one row, so there is no second.
    play(
        "tap ItemCardItem\n step 1000\n tap BtnUseAllItem\n step 1000\n dialog Steamed Buns\n yes\n"
        "expect ItemCardItem#1 Steamed Buns\n absent ItemCardItem#2");
}

TEST_F(ItemUseTest, WhatASweepHasUsedUpIsOfferedOnlyOnce) {
    player().energy = 0;
    player().usableItems = {{"tea", 1}, {"purse", 1}};
    start();
    // The server has lost the items while the client still lists them. The tea is offered once
    // more; after that attempt the dialog speaks of the quota instead. Tapping the purse then
    // clears its row in the same way.
    player().usableItems.clear();
    ASSERT_TRUE(ConfirmModule::instance().energyNotEnough(5));
    play("yes\n gone PanelCommonConfirm");
    ASSERT_TRUE(ConfirmModule::instance().energyNotEnough(5));
    play(
        "dialog quota\n tap PanelCommonConfirm.BtnBack\n gone PanelCommonConfirm\n tap btnCardsBag\n tap "
        "tabs.mouse3\n step 500\n tap ItemCardItem\n expect ListPage nothing here");
}

TEST_F(ItemUseTest, FoodFromTheEnergyDialogLeavesTheScreenAlone) {
    player().energy = 0;
    start();
    ASSERT_TRUE(ConfirmModule::instance().energyNotEnough(5));
    play("yes\n dialog recovered to: 10");
    // The energy is restored on the spot, and the player isn't taken to the bag for it.
    EXPECT_EQ(UIMain::instance().currentPanel(), UiConstant::PANEL_HOME);
}

}  // namespace
}  // namespace talvek
