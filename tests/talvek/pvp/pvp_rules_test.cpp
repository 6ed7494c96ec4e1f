/*
 * These tests feed hand-built messages and design data to the rules for rankings, fight reports,
 * threshold rewards and rank rewards. Each one flattens the result into numbers or short strings,
 * so that order, omissions and marks are compared in one go. No panel is opened and no request is
 * sent.
 */
#include <gmock/gmock.h>

#include "talvek/game/constant.h"
#include "talvek/pvp/arena/arena_views.h"
#include "talvek/pvp/ranking_reward_data.h"
#include "talvek/pvp/threshold_rewards.h"
#include "talvek/ui/bonus/bonus_ui_data.h"
#include "tests/support/test_world.h"

namespace {

using namespace talvek;
using testing::ElementsAre;

struct PvpRulesTest : testing::Test {
    tests::TestWorld world;
};

std::shared_ptr<RewardData> moneyLine(int least, int most) {
    auto line = std::make_shared<RewardData>();
    line->type = Constant::CURRENCY_TYPE_MONEY;
    line->amountMin = least;
    line->amountMax = most;
    return line;
}

TEST_F(PvpRulesTest, EqualScoresShareARankAlsoInAKingdomsView) {
    struct Case {
        std::vector<std::pair<int, int>> kingdomsAndPoints;
        int filter;
        std::vector<int> ranks;
    };
    // The expected ranks follow the place in the whole list, not in the filtered view. Filter 5
    // lets both kingdoms through. In the third case the 90 at index 2 stays rank 3 although
    // kingdom 2's row is hidden, and in the fifth the lone visible 100 is still rank 1.
    const Case cases[] = {
        {{{1, 100}, {1, 90}, {1, 90}, {1, 80}}, 5, {1, 2, 2, 4}},
        {{{1, 100}, {1, 100}, {1, 90}}, 5, {1, 1, 3}},
        {{{1, 100}, {2, 90}, {1, 90}}, 1, {1, 3}},
        {{{1, 100}, {2, 90}, {1, 90}}, 2, {2}},
        {{{1, 100}, {2, 100}}, 2, {1}},
        {{}, 5, {}},
    };
    for (const auto& [entries, filter, expected] : cases) {
        SArenaGetRankList list;
        for (const auto& [kingdom, points] : entries) {
            auto& entry = *list.infoList.emplace_back(std::make_shared<SArenaRankInfo>());
            entry.alliance = kingdom;
            entry.arenaPt = points;
            entry.index = int(list.infoList.size()) - 1;
        }
        // A null entry must be skipped without adding a row.
        list.infoList.push_back(nullptr);
        std::vector<int> ranks;
        for (const auto& row : arena::readRanking(list, filter)) ranks.push_back(row.rankNo);
        EXPECT_EQ(ranks, expected);
    }
}

TEST_F(PvpRulesTest, DefencesThatCallForRevengeAreListedFirst) {
    const auto fight = [](int time, bool won, bool avenged = false) {
        auto info = std::make_shared<SArenaFightInfo>();
        info->resultId = std::to_string(time);
        info->timeStamp = time;
        info->bWin = won;
        info->enemyBeenRevenged = avenged;
        return info;
    };
    SArenaGetRecordList list;
    // The time doubles as the id. Lost defences not yet avenged come first, oldest first: 2, then
    // 5. The others follow by time, whether attack or defence.
    list.defenseInfos = {fight(5, false), nullptr, fight(2, false), fight(3, true), fight(4, false, true)};
    list.attackInfos = {fight(1, false)};
    std::vector<std::string> rows;
    for (const auto& report : arena::readReports(list))
        rows.push_back(report.id + (report.isAttack ? "!" : ""));
    EXPECT_THAT(rows, ElementsAre("2!", "5!", "1", "3", "4"));
}

TEST_F(PvpRulesTest, ThresholdRewardsAreInNumberOrderWithoutTheClaimedOnes) {
    const auto line = moneyLine(1, 1);
    // Sorted as text "10" would come before "3". The key "x" is no number and gives no row, while
    // a null line still uses up its index, hence "10_1".
    const ThresholdRewards::Table table{
        {"3", {line, line}}, {"1", {line}}, {"10", {nullptr, line}}, {"x", {line}}};
    ThresholdRewards::Claimed claimed{{"3", {0}}};
    ThresholdRewards rewards(table, claimed);

    std::vector<std::string> rows;
    for (const auto& row : rewards.readBonusUiData(3))
        rows.push_back(row.id + " " + std::to_string(row.CompleteCondition) + "/" +
                       std::to_string(row.ConditionMax));
    EXPECT_THAT(rows, ElementsAre("1_0 0/0", "3_1 0/0", "10_1 3/10"));

    // The second claim must not add a duplicate. The result lands in the caller's own map, which
    // the next check reads.
    rewards.claim({3, 1});
    rewards.claim({3, 1});
    EXPECT_THAT(claimed["3"], ElementsAre(0, 1));
    // With 3 reached, both lines of "3" are claimed and "10" is too high, so 1_0 is left.
    EXPECT_THAT(rewards.due(3), ElementsAre(RewardKey{1, 0}));
    EXPECT_EQ(RewardKey::parse("10_2"), (RewardKey{10, 2}));
    for (const char* id : {"10", "_1", "1_", "a_b"}) EXPECT_FALSE(RewardKey::parse(id)) << id;
}

TEST_F(PvpRulesTest, OnlyAVaryingRankRewardKeepsItsMinimum) {
    RankingListRewardData range;
    // 500 to 800 keeps its minimum, 300 to 300 reports 0, and the null line makes no card.
    range.rewardList = {moneyLine(500, 800), nullptr, moneyLine(300, 300)};
    const auto cards = range.readUIData().rewardAry;
    ASSERT_EQ(cards.size(), 2u);
    EXPECT_EQ(cards[0].amountMin, 500);
    EXPECT_EQ(cards[1].amountMin, 0);
}

}  // namespace
