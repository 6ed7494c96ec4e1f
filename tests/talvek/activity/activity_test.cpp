#include <gmock/gmock.h>

#include "talvek/activity/activity_data.h"
#include "tests/support/small_game.h"

namespace talvek {
namespace {

struct ActivityTest : testing::Test, tests::SmallGame {
    ActivityTest() {
        tests::loadDesignData(R"json([ { "class": "talvek.activity.ActivityManager",
            "instanceMap": { "cave": { "id": "cave", "name": "Cave", "levelResource": "dark",
                                       "monsterGroups": ["bats"] } },
            "randomInstances": { "trip": { "id": "trip", "name": "Trip", "maxCount": 4,
                                           "randomData": { "dataList": [ { "data": "cave" } ] } },
                                 "empty": { "id": "empty" } },
            "mapDesignData": { "fair": { "id": "fair",
                "conditionTime": { "hour": "13", "minute": "0", "duration": 60 },
                "instanceList": [ { "instanceId": "cave", "type": 1 }, { "instanceId": "trip", "type": 2 },
                                  { "instanceId": "empty", "type": 2 } ] },
                               "market": { "id": "market",
                "conditionTime": { "hour": "5", "minute": "0", "duration": 1440 } } } } ])json");
    }
    static ActivityManager& manager() { return ActivityManager::instance(); }
};

TEST_F(ActivityTest, AChapterOpensForItsTimeAndThenWaitsForTheNext) {
    constexpr double minute = 60 * 1000;
    const double noon = Utility::getServerTime();
    EXPECT_FALSE(manager().isActivityOpen("fair"));  // the server hasn't said when
    EXPECT_EQ(manager().readOpenTime("fair"), noon + 60 * minute);
    const struct {
        double pass;
        bool isOpen;
    } steps[] = {{60 * minute - 1, false}, {1, true}, {60 * minute, true}, {1, false}};
    for (const auto& step : steps) {
        passTime(step.pass);
        EXPECT_EQ(manager().isActivityOpen("fair"), step.isOpen) << Utility::getServerTime() - noon;
    }
    EXPECT_EQ(manager().readOpenTime("fair"), noon + 25 * 60 * minute);
}

TEST_F(ActivityTest, AnOpeningCountsAlsoWhenNobodyHasAskedSinceTheLastOne) {
    constexpr double minute = 60 * 1000, day = 24 * 60 * minute;
    const double noon = Utility::getServerTime();
    manager().activityOpentime = {{"fair", noon - 23 * 60 * minute}, {"market", noon - 7 * 60 * minute}};
    passTime(17 * 60 * minute);
    for (const double pass : {0., 1., minute}) {
        passTime(pass);
        EXPECT_TRUE(manager().isActivityOpen("market")) << pass;
    }
    EXPECT_EQ(manager().readCloseTime("market"), noon + 17 * 60 * minute + day);
    passTime(day + 8.5 * 60 * minute);
    EXPECT_TRUE(manager().isActivityOpen("fair"));
    EXPECT_EQ(manager().readCloseTime("fair"), noon + 2 * day + 2 * 60 * minute);
}

TEST_F(ActivityTest, ARandomInstanceBorrowsItsBattle) {
    const auto chapter = InstanceManager::instance().readInstanceGroupData("fair", 3);
    const auto trip = chapter->readInstanceData("trip");
    EXPECT_EQ(trip->name, "Trip");
    EXPECT_EQ(trip->maxCount, 4);
    EXPECT_EQ(trip->levelResource, "dark");
    EXPECT_THAT(trip->monsterGroups, testing::ElementsAre("bats"));
    EXPECT_FALSE(chapter->readInstanceData("empty"));
    EXPECT_EQ(manager().instanceMap.at("cave")->name, "Cave");
    EXPECT_EQ(chapter->readAllUnlockedInstData().size(), 3);
}

}  // namespace
}  // namespace talvek
