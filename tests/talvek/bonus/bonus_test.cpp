/*
 * Checks the bonus rules without any screen, on a small game with its own design data. Each test
 * logs a player in with a prepared record and asks the bonus classes what counts as received,
 * which heroes count towards a goal and how long lottery draws are remembered. The expected
 * numbers follow from the JSON in the fixture, so a change there moves them.
 */
#include <gmock/gmock.h>

#include "talvek/bonus/bonus_data.h"
#include "talvek/lottery/lottery_data.h"
#include "talvek/msg/lottery.h"
#include "talvek/ui/bonus/bonus_ui_data.h"
#include "tests/support/small_game.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::Pair;
using testing::UnorderedElementsAre;

struct BonusTest : testing::Test, tests::SmallGame {
    BonusTest() {
        // The levels 2, 3 and 4 give the level goals their order. The hero goals ask for quality
        // 3, and the draws may come from either of two lotteries.
        tests::loadDesignData(R"json([
            { "class": "talvek.bonus.BonusManager",
              "mapLevelBonus": {
                "lv_1": { "id": "lv_1", "level": 2, "bonus": [ { "id": "a", "money": 5 }, { "id": "b", "cash": 1 } ] },
                "lv_2": { "id": "lv_2", "level": 3, "bonus": [ { "id": "a", "money": 5 }, { "id": "b", "cash": 1 } ] },
                "lv_3": { "id": "lv_3", "level": 4, "bonus": [ { "id": "a" } ] } },
              "mapReviewBonus": { "review": { "id": "review", "bonus": [ { "id": "a" } ] } },
              "mapGetHeroBonus": { "own": { "id": "own", "quality": 3 } },
              "mapBattleHeroBonus": { "field": { "id": "field", "quality": 3, "count": 2 } },
              "mapCashLotteryBonus": { "1": { "bonusList": [ { "id": "draws", "lotteryTimes": 10 } ] } } },
            { "class": "talvek.lottery.LotteryManager", "mapDesignData": {
                "east": { "id": "east", "type": 2 }, "west": { "id": "west", "type": 3 } } }
        ])json");
    }
    // Puts a fresh bonus record with just these received lines in place and logs in, which is when
    // the client works out what they imply.
    void receive(std::map<std::string, std::vector<std::string>> lines) {
        const auto info = player();
        info->bonusData = std::make_shared<SBonusLoginInfo>();
        info->bonusData->receiveBonusIdList = std::move(lines);
        logIn(*info);
    }
};

// The server names the last one received; what comes before it in its group has been received as well.
TEST_F(BonusTest, AReceivedBonusAccountsForThoseBeforeIt) {
    // lv_2 implies that lv_1 was received whole, so both its lines are filled in. Within lv_2
    // nothing is implied: its line "a" stays open although "b" was received. The review bonus
    // belongs to another group and adds nothing.
    receive({{"lv_2", {"b"}}, {"review", {"a"}}});
    EXPECT_THAT(user.bonusData.receiveBonusIdList,
                UnorderedElementsAre(Pair("lv_1", ElementsAre("a", "b")), Pair("lv_2", ElementsAre("b")),
                                     Pair("review", ElementsAre("a"))));

    std::vector<BonusIntegrateData> lines;
    std::vector<bool> offered;
    for (const auto& bonus : BonusManager::instance().readSorted(BonusManager::BONUS_TYPE_LEVEL)) {
        offered.push_back(integrateUnReceived(BonusManager::BONUS_TYPE_LEVEL, bonus, lines));
    }
    // lv_1 has nothing left to offer. lv_2 gives its line "a" and lv_3 its single line, which
    // makes the two lines collected.
    EXPECT_THAT(offered, ElementsAre(false, true, true));
    ASSERT_EQ(lines.size(), 2);
    const auto row = lines[0].bonusContentData->readBonusUiData(2, *lines[0].bonusData);
    EXPECT_EQ(row->subId, "a");
    EXPECT_EQ(row->rewardType, 100);
    EXPECT_EQ(row->CompleteCondition, 1);
    // The first open line belongs to lv_2, whose level is 3.
    EXPECT_EQ(row->ConditionMax, 3);
}

TEST_F(BonusTest, OnlyHeroesThatArentMadeToBeUsedUpCount) {
    const auto info = player();
    info->allheros = {hero("wolf", "wolf_03"), hero("owl", "owl_03")};
    // Both heroes stand in the lineup, so the wolf's absence from the counts can't come from his
    // place.
    info->heroSlots = {"wolf", "owl"};
    logIn(*info);
    EXPECT_THAT(BonusManager::addUpGotHeroQuality(), ElementsAre(Pair(3, 1)));  // the owl
    const auto& manager = BonusManager::instance();
    EXPECT_TRUE(manager.mapGetHeroBonus.at("own")->conditionCheck());
    // The goal asks for two heroes of quality 3 in the field. Both are there, but only the owl
    // counts.
    EXPECT_EQ(manager.mapBattleHeroBonus.at("field")->readConditionRate(6), 1);
}

TEST_F(BonusTest, DrawsCountForADay) {
    const auto& lotteries = LotteryManager::instance();
    SLotteryResponse draw;
    draw.timesForBonus = 7;
    receive({{"draws", {"a"}}});
    // Draws from different lotteries add up: 7 from the east and 5 from the west make 12.
    user.bonusData.addLotteryTimes(*lotteries.readLotteryTypeDataByID("east"), draw);
    draw.timesForBonus = 5;
    user.bonusData.addLotteryTimes(*lotteries.readLotteryTypeDataByID("west"), draw);
    EXPECT_EQ(user.bonusData.readCashLotteryTimes(9), 12);
    EXPECT_EQ(user.bonusData.readCashLotteryTimes(8), 0);

    // On the same day the check must leave the draws alone.
    user.bonusData.checkDayTimePoint();
    EXPECT_EQ(user.bonusData.readCashLotteryTimes(9), 12);
    // Thirteen hours in milliseconds, enough here to reach the next day. The check then drops the
    // draws together with the received line of the draws goal, so that it can be earned again.
    passTime(13 * 60 * 60 * 1000);
    user.bonusData.checkDayTimePoint();
    EXPECT_EQ(user.bonusData.readCashLotteryTimes(9), 0);
    EXPECT_TRUE(user.bonusData.receiveBonusIdList.empty());
}

}  // namespace
}  // namespace talvek
