/*
 * Checks which rewards the manager offers for a given login day and during a holiday. The tests
 * call it directly on a small set of design data, after setting the user's counters or moving the
 * clock.
 */
#include <gmock/gmock.h>

#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/login/reward/login_reward_data.h"
#include "talvek/ui/activity/login_bonus_ui_data.h"
#include "tests/support/small_game.h"

namespace talvek {
namespace {

// Day 1 has a reward for new players, day 2 is listed without one, and later days fall to the
// reward for old players.
struct LoginRewardTest : testing::Test, tests::SmallGame {
    LoginRewardTest() {
        tests::loadDesignData(R"json([ { "class": "talvek.login.reward.CumulativeLoginRewardManager",
            "newPlayerCumulativeDays": 2,
            "newPlayerReward": { "1": { "id": "one", "newReward": [ { "type": 100 } ] }, "2": { "id": "two" } },
            "oldPlayerReward": { "id": "old", "oldRewards": [ { "type": 101 } ] },
            "mapDesignData": { "spring": { "id": "spring", "startDay": "2024-05-15", "startTime": "11:00",
                                           "continueTime": 1440 } } } ])json");
    }
    static CumulativeLoginRewardManager& manager() { return CumulativeLoginRewardManager::instance(); }
};

TEST_F(LoginRewardTest, DaysAreClaimedInTurn) {
    // With 5 login days and 3 rewards claimed, day 4 is next: day 3 is over and day 5 has to wait
    // its turn. Once all 5 are claimed, day 5 counts as received yet still reports that it can be
    // received, while day 6 has not come.
    const struct {
        int32_t loginDays, claimed, day;
        bool canReceive, isReceived;
    } cases[] = {
        {5, 3, 3, false, false}, {5, 3, 4, true, false},  {5, 3, 5, false, false},
        {5, 5, 5, true, true},   {5, 5, 6, false, false},
    };
    for (const auto& expected : cases) {
        user.cumulativeLoginDays = expected.loginDays;
        user.achieveLoginRewardDays = expected.claimed;
        const auto row = manager().readBonusUiData(expected.day);
        EXPECT_EQ(row->isCanReceive, expected.canReceive) << expected.claimed << " " << expected.day;
        EXPECT_EQ(row->isReceive, expected.isReceived) << expected.claimed << " " << expected.day;
    }
    EXPECT_EQ(manager().readBonusUiData(1)->id, "one");
    // There is no row at all for a day without a reward, so callers have to test the result before
    // they use it.
    EXPECT_FALSE(manager().readBonusUiData(2));
    EXPECT_EQ(manager().readBonusUiData(3)->id, "old");
}

TEST_F(LoginRewardTest, AHolidayGivesOnceADay) {
    const auto holiday = manager().readHolidayReward().at(0);
    // A claim is remembered as a time together with the holiday's id, and both are set here.
    user.userGetHolidayTime = Utility::getServerTime();
    user.userGetHolidayIds = {"spring"};
    EXPECT_TRUE(manager().readBonusUiData(*holiday).isReceive);
    // Thirteen hours lead into the next day, when the old claim no longer counts but the holiday
    // still runs. Ten more, 23 in all, take the clock past its end.
    passTime(13 * 60 * 60 * 1000);
    EXPECT_FALSE(manager().readBonusUiData(*holiday).isReceive);
    EXPECT_TRUE(manager().readBonusUiData(*holiday).isCanReceive);
    passTime(10 * 60 * 60 * 1000);
    EXPECT_TRUE(manager().readHolidayReward().empty());
}

}  // namespace
}  // namespace talvek
