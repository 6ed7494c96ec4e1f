/*
 * Checks which premium offers the player is shown, and in what order. Each case puts offers and
 * the player's limit straight into the design data, then compares the rows of getPremiumList,
 * flattened to one string. What has been received lives in the user's premiumData, so changing it
 * changes the next list without reloading anything.
 */
#include <gmock/gmock.h>

#include "talvek/premium/premium_data.h"
#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/user/user_data.h"
#include "tests/support/small_game.h"

namespace talvek {
namespace {

struct PremiumTest : testing::Test, tests::SmallGame {
    static void offer(const std::string& id, const std::string& endDate, int lines, int32_t server = 0) {
        auto premium = std::make_shared<PremiumData>();
        premium->id = id;
        premium->premiumCondition = std::make_shared<PremiumCondition>();
        premium->premiumCondition->serverId = server;
        premium->premiumCondition->endDate = endDate;
        premium->premiumCondition->endTime = "12:00";
        premium->premiumCondition->userList = {"someone"};
        for (int line = 0; line < lines; ++line) {
            premium->allReward.push_back(std::make_shared<RewardData>());
            premium->allReward.back()->id = std::to_string(line);
        }
        PremiumManager::instance().mapDesignData[id] = premium;
    }
    static std::string list() {
        std::string rows;
        for (const auto& row : PremiumManager::instance().getPremiumList()) rows += row.id + row.subId + " ";
        return rows;
    }
};

// With room for 5 rows, soon (3) and late (2) fill it exactly, and large (4) is left out whole
// although it ends before late.
TEST_F(PremiumTest, WhatEndsFirstStandsFirstAndWhatDoesntFitIsLeftOut) {
    auto rules = std::make_shared<UserData>();
    rules->premiumMax = 5;
    UserManager::instance().mapDesignData["player"] = rules;
    offer("over", "2024-05-14", 1);
    offer("elsewhere", "2024-05-16", 1, 3);
    offer("late", "2024-05-30", 2);
    offer("soon", "2024-05-15", 3);  // ends at this moment
    offer("large", "2024-05-17", 4);
    EXPECT_EQ(list(), "soon0 soon1 soon2 late0 late1 ");

    // The three rows of soon no longer take up room, so large (4) fits and the one row left of
    // late makes 5.
    user.premiumData.receivedMap = {{"soon", {"0", "1", "2"}}, {"late", {"1"}}};
    EXPECT_EQ(list(), "large0 large1 large2 large3 late0 ");
    // No limit is stored under this id, so nothing is listed.
    user.id = "nobody";
    EXPECT_EQ(list(), "");
}

}  // namespace
}  // namespace talvek
