/*
 * Checks sweeping, which fights chosen stages again without a battle, and the switching between
 * formations. Both fixtures work through tap scripts after start(); what a test sets in player()
 * before that is what the game begins with. The sweep tests compare prices, energy and rewards on
 * the screen with user(), and let hours pass to see whether open screens keep up. The formation
 * tests look at which heroes, equipment and books stand in the slots after a switch.
 */
#include <gmock/gmock.h>

#include "stage/text_field.h"
#include "talvek/battle/instance_data.h"
#include "talvek/battle/sweep/sweep_estimate.h"
#include "talvek/hero/hero.h"
#include "talvek/home/home_module.h"
#include "talvek/msg/battle.h"
#include "talvek/msg/battle_array.h"
#include "talvek/ui/battle/battle_list_item.h"
#include "talvek/user/user.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

struct SweepTest : tests::GameTest {
    void openSweep() { play("tap btn_battle\n tap btnHero\n tap sweepAwayMc"); }
    // Without energy items.
    void openSummaryOfTwoStages() {
        // A tap turns a switch over, so tests rely on how it stands when the summary opens: this
        // one starts on, while those for buying and selling are tapped by the tests that want
        // them.
        openSweep();
        play(
            "tap BattleSweepAwayListItem:\"0/2\"\n tap BattleSweepAwaySubListItem#1\n tap "
            "BattleSweepAwaySubListItem#2\n"
            "tap BtnBattleSweepAway\n tap auto_use_energy_off_on");
    }
    auto priceColour() {
        // The cast to a reference throws if the node is not a text field, so a renamed node fails
        // loudly.
        return dynamic_cast<stage::TextField&>(driver().node("BattleSubListItem#1.energy")).format().colour;
    }
};

TEST_F(SweepTest, TheEstimateIsWhatIsPaid) {
    player().energy = 1;
    start();
    // Set after start(), so both sides need the same values, and the time goes with the count to
    // make it today's. With 18 used, two free sweeps are left of 20.
    player().sweepInstanceCount = user().sweepInstanceCount = 18;
    player().userSweepInstTime = user().userSweepInstTime = Utility::getServerTime();
    openSummaryOfTwoStages();
    play("tap auto_buy_energy_off_on\n tap auto_buy_battle_times_off_on\n tap auto_sell_card_off_on");
    const SweepEstimate estimate(user(), {}, 0);
    // Price and sweeps are read before the start button is tapped, because the sweep changes the
    // user that the estimate is made from.
    const int32_t price = estimate.totalCash(), sweeps = estimate.userSelectInstListSweepTime();
    const int32_t before = user().cash();
    EXPECT_EQ(estimate.freeSweepsLeft(), 2);
    play("expect need_cash " + std::to_string(price) +
         "\n tap btn_start_battle_sweep_away\n dialog Level selected has no sweep quota");
    // Two stages with two tries each make 4, and the bought one makes 5. That takes the count from
    // 18 to 23, past the 20 free ones, so the price has to cover the rest.
    EXPECT_EQ(sweeps, 5) << "two tries in each stage, and one that is bought";
    EXPECT_EQ(before - user().cash(), price);
    EXPECT_EQ(user().sweepInstanceCount, 18 + sweeps);
    // One energy cannot pay for five sweeps, so some must have been bought on the way.
    EXPECT_GT(user().storeData.buyEnergyTimes, 0);
}

TEST_F(SweepTest, SoldierCardsAreSold) {
    start();
    auto& drops = MonsterGroupManager::instance().mapReward;
    for (auto& [id, box] : drops) {
        if (id.starts_with("hero01")) box = drops.at("hero01");  // or generals would soon fill the bag
    }
    for (const auto& [id, chapter] : InstanceManager::instance().mapHeroInstGroup) {
        for (const auto& stage : chapter->instanceList) {
            // Many tries without energy cost make it likely that soldier cards drop. The stages
            // themselves pay nothing, so any money gained must come from cards that were sold.
            stage->maxCount = 30;
            stage->energyRequired = stage->rewardMoney = 0;
        }
    }
    const int32_t before = user().money();
    openSummaryOfTwoStages();
    play("tap auto_sell_card_off_on\n tap btn_start_battle_sweep_away\n dialog Gain following rewards");
    EXPECT_GT(user().money(), before);
}

TEST_F(SweepTest, PricesFollowTheEnergyWhileTheyAreOnShow) {
    player().energy = 0;
    start();
    play("tap btn_battle\n step 400\n tap BattleListItem:\"The Salt Road\"\n step 600");
    EXPECT_EQ(priceColour(), stage::Colour(StageColours::lacking));
    // An hour brings some energy back. The list stays open all the while, so the price has to
    // change its colour without being opened again.
    passHours(1);
    play("step 1000");
    EXPECT_EQ(priceColour(), stage::Colour(StageColours::energy));

    play("tap btnReturn\n step 600");
    openSummaryOfTwoStages();
    play("tap auto_buy_energy_off_on\n step 300");
    const int price = std::stoi(driver().text("need_cash"));
    // Energy that comes back by itself need not be bought, so the total of the open summary has to
    // fall.
    passHours(8);
    play("step 1000");
    EXPECT_LT(std::stoi(driver().text("need_cash")), price);
}

TEST_F(SweepTest, PricesFollowTheEnergyAlsoBehindAnotherScreen) {
    setLanguage(StringTable::JP);  // a chapter has an introduction there
    player().energy = 0;
    start();
    play("tap btn_battle\n step 400\n tap BattleListItem#1\n step 600\n tap btn_instance_intro\n step 600");
    // The hour passes while the introduction covers the list. Once it is closed, the price must
    // already have the new colour.
    passHours(1);
    play("step 1000\n tap PanelLoaderClip.btn_confirm\n wait BattleSubListItem");
    EXPECT_EQ(priceColour(), stage::Colour(StageColours::energy));
}

TEST_F(SweepTest, WithoutEnergyNothingIsGained) {
    player().energy = 0;
    start();
    openSummaryOfTwoStages();
    // Buying energy is left off here, so the sweep cannot go on: the reason is told first, then
    // the empty result.
    play("tap btn_start_battle_sweep_away\n dialog Insufficient Stamina\n dialog Nothing gained");
}

TEST_F(SweepTest, ATickSurvivesTheLoginThatItHasToWaitFor) {
    start();
    openSweep();
    play("tap BattleSweepAwayListItem:\"0/2\"\n step 500");
    // The link is cut before the stage is ticked, so the tick sets off a new login and has to wait
    // for it.
    cutLink();
    play("tap BattleSweepAwaySubListItem#1\n step 1000\n tap BtnBattleSweepAway");
    play("tap btn_start_battle_sweep_away\n dialog Gain following reward");
    // One chapter must hold exactly one stage: none would mean that the tick was lost, and two
    // that the login added something.
    EXPECT_THAT(user().sweepData.instanceIds,
                testing::Contains(testing::Pair(testing::_, testing::SizeIs(1))));
}

TEST_F(SweepTest, NeedsAVipLevel) {
    player().vipLevel = 0;
    // The total paid is cleared along with the level, so that neither can grant the sweep.
    player().inpourData->inpourCashTotal = 0;
    start();
    openSweep();
    play("dialog VIP level is insufficient");
}

struct FormationTest : tests::GameTest {
    void choose(const std::string& flag) {
        play("tap PanelHome.battleArrayMc\n step 900\n tap " + flag + "Mouse");
    }
};

TEST_F(FormationTest, SwitchingSwapsHeroesEquipmentAndBooks) {
    const auto second = std::make_shared<SBattleArrayInfo>();
    // All three lists are read by place: h4 stands at 1, and so do its pieces e6 and e8 and the
    // book b2.
    second->heroSlots = {"", "h4", "h2", "", ""};
    second->equipSlots = {{"", "", ""}, {"e6", "", "e8"}, {"", "", ""}, {"", "", ""}, {"", "", ""}};
    second->artOfWarBookSlots = {"", "b2", "", "", ""};
    // Places added by resize are null; only the second formation is filled in.
    player().battleArrayData.resize(5);
    player().battleArrayData[1] = second;
    start();
    choose("Basaltic");
    play("gone PanelBattleArray\n wait PanelHome.BattleArray1");
    EXPECT_EQ(user().readHeroSlotIndex("h4"), 1);
    // Hero and equipment of the first formation have to leave the slots, not just be joined by the
    // new ones.
    EXPECT_FALSE(user().checkHeroInSlot("h1"));
    EXPECT_TRUE(user().checkEquipInSlot("e8"));
    EXPECT_FALSE(user().checkEquipInSlot("e1"));
    EXPECT_EQ(user().readBookBattleIndex("b2"), 1);
}

TEST_F(FormationTest, AnotherHeroLeadsWhereTheOnlyOneHasBeenGivenAway) {
    playAs("master");
    auto& resting = *player().battleArrayData[1];
    // The resting formation has a single hero, and he is of the kind that the exchange takes. The
    // spare added below makes up the two it needs.
    resting.heroSlots = {"", "", addHero("wei07_01").id, "", ""};
    resting.equipSlots.assign(5, {});
    resting.artOfWarBookSlots.assign(5, "");
    addHero("wei07_01");
    start();
    play(R"(tap UIMainBottom."Mall"
            tap exchangeBtn
            step 600
            tap ExchangeShopItem:"Two recruits"
            step 600
            tap btn_exchange
            dialog successfully
            yes)");
    HomeModule::instance().showPanelHome();
    choose("Basaltic");
    play("gone PanelBattleArray");
    // The only hero of that formation was traded away, so the switch has to find someone else; the
    // leader's slot must never stay empty.
    EXPECT_TRUE(user().heroSlots[Constant::HERO_ROLE_LEADER]);
}

TEST_F(FormationTest, ATapBesideTheFlagsClosesTheChoice) {
    start();
    play("tap PanelHome.battleArrayMc\n step 900\n tap 60 260\n gone PanelBattleArray");
}

TEST_F(FormationTest, OpeningNeedsTheMoney) {
    player().money = 10;
    start();
    choose("Basaltic");
    // The first answer agrees to open the formation, and only then is the money found lacking. The
    // current formation must stay the first.
    play("yes\n dialog insufficient Copper Cash");
    EXPECT_EQ(user().curBattleArray, 0);
}

}  // namespace
}  // namespace talvek
