/*
 * Checks that a screen left open over the hour at which its day begins follows the new day without
 * being opened again. A Morning holds one case: what was used up, a script that opens the screen
 * and a script for the first action afterwards. NewDayTest sets the used-up state, starts the
 * game, goes to the hour before, plays the first script, passes the hour and plays the second.
 * OtherScreensTest does much the same for screens that do not depend on the day, and also tries an
 * answer lost with the link.
 */
#include <gmock/gmock.h>

#include "sandbox/arena.h"
#include "sandbox/campaign.h"
#include "talvek/msg/arena.h"
#include "talvek/msg/lottery.h"
#include "tests/support/game_test.h"

// A screen is opened in the evening, the day turns, and the player does there what comes first.
namespace talvek {
namespace {

// One row of the table below. Its scripts hold one command per line, such as tap, wait, expect or
// step, played in order.
struct Morning {
    const char* name;
    // A plain function pointer, so a lambda in the table must capture nothing; what it needs comes
    // through test.
    void (*yesterday)(tests::GameTest& test);  // how he spent it; null for nothing
    const char* open;
    const char* firstAction;
    int gold = 0;  // how much gold it may cost
    int hour = 5;  // at which this screen's day begins
};

// googletest finds this by the argument's type and prints the name instead of the struct's bytes,
// so it has to stay in Morning's namespace.
void PrintTo(const Morning& morning, std::ostream* out) {
    *out << morning.name;
}

struct NewDayTest : tests::GameTest, testing::WithParamInterface<Morning> {};

TEST_P(NewDayTest, TheFirstActionIsTheNewDays) {
    const Morning& morning = GetParam();
    // Comes before start(), so that the game begins with the used-up state.
    if (morning.yesterday) morning.yesterday(*this);
    start();
    // The hour before the day turns, kept in range by the remainder: 5 gives 28 % 24 = 4, and 0
    // gives 23.
    passUntil((morning.hour + 23) % 24);
    play(morning.open);
    // Read once the screen is open, so the check covers the gold spent from here on, over the turn
    // of the day and the first action.
    const int32_t gold = user().cash();
    passUntil(morning.hour);
    play(morning.firstAction);
    EXPECT_EQ(user().cash(), gold - morning.gold);
}

// With two tries used on each stage, the evening's screen offers to sell another one.
void useUpStage(tests::GameTest& test) {
    for (const auto& chapter : test.player().heroChapterList) {
        for (const auto& stage : chapter->instanceList) stage->countUsed = 2;
    }
}

// After two patrols for gold the evening's price is 30; the new day brings it back to 10. The
// counts are set together with the times of their last use, so that they belong to the day that is
// ending.
void goOnAllPatrols(tests::GameTest& test) {
    auto& player = test.player();
    player.patrolAmount = 3;
    player.patrolCashAmount = 2;
    player.patrolLastTime = player.patrolCashLastTime = test.server().clock.now();
}

// Five attacks made and five won: none is left in the evening, and the morning shows five again.
void winInTheArena(tests::GameTest& test) {
    auto& counts = *test.account().memory<sandbox::ArenaMemory>().counts;
    counts.attackTimes = counts.attackWinTimes = 5;
}

// Five purchases stamped with the present time leave none for today; after the turn the shop shows
// five left, at 20.
void buyEnergy(tests::GameTest& test) {
    auto& player = test.player();
    player.energy = 1;
    player.storeData->buyEnergyTimes = 5;
    player.storeData->lastBuyEnergyTime = test.server().clock.now();
}

void useUpSweeps(tests::GameTest& test) {
    test.player().sweepInstanceCount = 20;
    test.player().userSweepInstTime = test.server().clock.now();
}

// Unlike the counters above, this one is put to zero for the used-up state.
void prayForGoods(tests::GameTest& test) {
    auto& shop = *test.player().randomShopData;
    shop.shopFreeResetTimes = 0;
    shop.lastFreeResetTime = test.server().clock.now();
}

// Bought now, the card shows 30 days left; midnight makes it 29.
void buyMonthCard(tests::GameTest& test) {
    test.player().inpourData->lastMonthlyInpourTime = test.server().clock.now();
}

// The last number of a row is the hour at which its own day begins: 5 if left out, 0 for rows such
// as the month card, 19 and 22 for an event that opens or closes. The rows called AnOffer leave a
// dialog open over the turn of the day and answer yes in the morning; with gold at 0 they check
// that the action is free by then. Ten draws are the one action with a price, 720.
constexpr Morning mornings[] = {
    {"StagesHaveTheirFreeTries", useUpStage,
     "tap btn_battle\n tap btnHero\n tap BattleListItem:\"The Bear of Ba\"\n wait BattleSubListItem#3.CanBuy",
     "absent BattleSubListItem#3.CanBuy\n tap BattleSubListItem#3\n step 400\n tap FriendHeroItem#1\n tap "
     "start_btn\n wait PanelFightResult 120000"},
    {"PatrolsAreFreeAgain", goOnAllPatrols, "tap btnOfficialRank\n wait btn_free_parade\n expect price 30",
     "expect price 10\n tap btn_free_parade\n step 600\n tap PanelParadeResult.btn_confirm\n gone "
     "PanelParadeResult"},
    {"AnOfferOfATryIsOutOfDate", useUpStage,
     "tap btn_battle\n tap btnHero\n tap BattleListItem:\"The Bear of Ba\"\n tap BattleSubListItem#3\n step "
     "400\n tap FriendHeroItem#1\n tap start_btn\n dialog Money spent",
     "yes\n wait PanelFightResult 120000"},
    {"AnOfferOfAnAttackIsOutOfDate", winInTheArena,
     "tap btn_crown\n tap arenaBtn\n scroll ArenaIndex.mapList ArenaMapItem.rankNo:\"1\"\n tap "
     "ArenaMapItem.playerMc\n tap btn_pk\n dialog 20",
     "yes\n wait GpuFightPanel"},
    {"AnOfferOfAWaveIsOutOfDate", [](tests::GameTest& test) { test.player().lbWaveLeft = 0; },
     "tap btn_crown\n tap lastBloodBtn\n tap btn_begin_fight\n dialog Quota is insufficient",
     "yes\n wait btn_morale_up"},
    {"TheArenaHasAttacks", winInTheArena, "tap btn_crown\n tap arenaBtn\n expect ArenaIndex.lastTimes 0",
     "expect ArenaIndex.lastTimes 5\n tap ArenaMapItem#2.playerMc\n tap btn_start_fight\n wait "
     "GpuFightPanel"},
    {"TheHubCountsThem", winInTheArena, "tap btn_crown\n absent arenaNum", "expect arenaNum 5"},
    {"ArenaRewardsAreToBeWon", winInTheArena,
     "tap btn_crown\n tap arenaBtn\n tap btn_bonus\n wait BtnReceiveAllBonus\n absent BonusItem:\"0/1\"",
     "wait BonusItem:\"0/1\""},
    {"ALegendBoxHasEnded",
     [](tests::GameTest& test) {
         // In milliseconds, and a double, since 29 x 86,400,000 is 2,505,600,000, more than a
         // 32-bit int can hold.
         constexpr double day = 24 * 3'600'000.0;
         // After 29 days the box still gives 7 attacks; midnight makes it 30 days and the open
         // screen goes back to 5.
         test.player().inpourData->lastLegendBoxBuyTime = test.server().clock.now() - 29 * day;
     },
     "tap btn_crown\n tap arenaBtn\n expect ArenaIndex.lastTimes 7", "expect ArenaIndex.lastTimes 5", 0, 0},
    {"EnergyIsCheapAgain", buyEnergy, "tap UIMainBottom.\"Mall\"\n tap storeBtn\n expect item_0 Left 0",
     "expect item_0 20\n expect item_0 Left 5"},
    {"LastBloodHasWaves", [](tests::GameTest& test) { test.player().lbWaveLeft = 0; },
     "tap btn_crown\n tap lastBloodBtn\n expect LastBIndex.times 0",
     "expect LastBIndex.times 3\n tap btn_begin_fight\n wait btn_morale_up"},
    {"TenDrawsEarnTheirBonus", nullptr, "tap UIMainBottom.\"Mall\"\n tap lotteryBtn",
     "tap cash_shu_lottery.ten_times_btn\n wait PanelLotteryResult\n step 6000\n tap PanelLotteryResult\n "
     "gone "
     "PanelLotteryResult\n tap btn_home\n tap PanelHome.btnReward\n step 600\n tap BonusItem:\"Draw 10\"\n "
     "dialog Reward Result\n yes",
     720, 0},
    {"SweepsAreFreeAgain", useUpSweeps,
     "tap btn_battle\n tap btnHero\n tap sweepAwayMc\n tap BattleSweepAwayListItem:\"0/2\"\n tap "
     "BattleSweepAwaySubListItem#1\n tap BtnBattleSweepAway\n expect free_battle_sweep_away_sum 0",
     "expect free_battle_sweep_away_sum 20\n expect need_cash 0\n tap btn_start_battle_sweep_away\n dialog "
     "Gain following rewards"},
    {"LeadersTrainForFree", [](tests::GameTest& test) { test.playAs("master"); },
     "tap PanelHome.btnHeroSkill\n step 500\n tap mouse1\n tap btn_leader_skill_free\n expect times_num 5",
     "expect times_num 6\n tap btn_leader_skill_free\n expect times_num 5"},
    {"TheMysteryShopHearsPrayers", prayForGoods, "tap UIMainBottom.\"Mall\"\n tap randomShopBtn",
     "tap free_refresh_btn\n expect free_btn.time Pray for free after", 0, 0},
    {"TheMonthCardHasADayLess", buyMonthCard,
     "tap UIMainBottom.\"Mall\"\n tap inpourBtn\n step 500\n tap InpourMonthCardItem\n expect PanelMonthCard "
     "30 days left",
     "expect PanelMonthCard 29 days left", 0, 0},
    {"SoItSaysAmongTheOffers", buyMonthCard,
     "tap UIMainBottom.\"Mall\"\n tap inpourBtn\n expect InpourMonthCardItem 30 days left",
     "expect InpourMonthCardItem 29 days left", 0, 0},
    {"AnEventOpens", nullptr,
     "tap btn_battle\n tap btnEvent\n step 500\n expect BattleListItem#1 Market Days",
     "expect BattleListItem#1 The Evening Guest\n step 500\n tap BattleListItem#1\n wait BattleSubListItem",
     0, 19},
    {"AnEventCloses", nullptr,
     "tap btn_battle\n tap btnEvent\n step 500\n expect BattleListItem#1 The Evening Guest",
     "expect BattleListItem#1 Market Days\n step 500\n tap BattleListItem#1\n wait BattleSubListItem", 0, 22},
    {"AClosedEventSaysSo", nullptr,
     "tap btn_battle\n tap btnEvent\n step 500\n tap BattleListItem#1\n wait BattleSubListItem",
     "tap BattleSubListItem#1\n dialog Event has closed\n yes\n expect BattleListItem#1 Market Days", 0, 22},
};

// What has nothing to do with the day works on.
struct OtherScreensTest : tests::GameTest {};

TEST_F(OtherScreensTest, WhatALostAnswerHasChangedIsShownAfterTheNextLogin) {
    start();
    play("tap btnOfficialRank\n wait btn_free_parade");
    // The patrol is carried out on the server, but its answer is held back until the link is cut.
    // The next login has to bring the change to the screen.
    holdAnswers();
    play("tap btn_free_parade");
    cutLink();
    play("wait PanelCommonConfirm 20000\n yes\n expect free_parade.last_time Can go on patrol after 10");
}

TEST_F(OtherScreensTest, TheyOutlastTheNight) {
    constexpr std::pair<const char*, const char*> screens[] = {
        {"tap PanelHome.btnCardsBag\n step 800", "tap CardsBagHeroItem#1\n wait PanelHeroDetail"},
        {"tap PanelHome.btnEquipment\n step 600", "tap EquipListItem#1\n wait EquipDetail"},
        {"tap PanelHome.btnHeroSkill\n step 500",
         "tap firstLevel\n step 450\n expect artofwar_book_num 6/30"},
        {"tap PanelHome.btnFragments\n step 800", "tap FragmentItem#2\n dialog Universal Fragment\n no"},
        {"tap PanelHome.btnUpgrade", "tap before_mc.card_mouse\n wait HeroDevelopRow"},
        {"tap PanelHome.btnStrengthen", "tap before_mc.card_mouse\n wait HeroDevelopRow"},
        {"tap PanelHome.btnLevelup", "tap card_mouse\n wait HeroListItem"},
        {"tap PanelHome.battleArrayMc\n step 900", "tap DragonMouse\n dialog Lord level\n yes"},
        {"tap PanelHome.btnCelebration\n step 600", "tap btn_inpour_sum\n wait PanelInpourBonus"},
        {"tap PanelHome.btnReward\n tap PanelBonus.mouse2\n step 600", "tap MailItem#1\n wait PanelReadMail"},
        {"tap btn_friends", "tap BtnAddFriend\n wait FriendApplyListItem"},
        {"tap btn_system\n step 500", "tap btn_hand_book\n wait card_15"},
        {"tap btn_battle\n step 400", "tap BattleListItem#1\n wait BattleSubListItem"},
        {"tap UIMainBottom.\"Mall\"\n tap exchangeBtn\n step 600",
         "tap ExchangeShopItem#1\n wait ExchangeShopDetail"},
        {"tap UIMainBottom.\"Mall\"\n tap vipBtn\n step 500", "tap PanelVIP.mouse1\n wait VIPShopItem"},
        {"tap UIMainBottom.\"Mall\"\n tap inpourBtn\n step 500", "tap InpourUIItem#1\n no"},
        {"tap btn_crown\n tap CombatPowerRankBtn\n step 1000",
         "tap FightRankingItem#2.praise_mouse\n step 500\n absent PanelCommonConfirm"},
        {"tap btn_crown\n tap BossBtn\n step 500",
         "tap BossListItem:\"Close after\"\n step 500\n tap btn_money_begin_fight\n wait "
         "marks.reward_amount"},
    };
    start();
    for (const auto& [open, firstAction] : screens) {
        try {
            play(open);
            // 5 is also the default hour of a Morning, so the open screen goes through a turn of
            // the day.
            passUntil(5);
            play(firstAction);
            logInAgain();
        } catch (const std::exception& failure) {
            // Puts the opening script in the message, to tell which screen failed. FAIL returns
            // from the test, so the pairs after it are not tried.
            FAIL() << open << ": " << failure.what();
        }
    }
}

// The names become part of the test names, so they have to be unique and free of spaces.
INSTANTIATE_TEST_SUITE_P(Mornings, NewDayTest, testing::ValuesIn(mornings),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace talvek
