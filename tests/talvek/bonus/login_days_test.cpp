/*
 * Checks the rewards for days of login: when a day falls due, that it is paid once, what the tip
 * announces and where the panel leads when it closes. The panel is opened through its module, and
 * claims are judged by the requests sent and by what user() holds afterwards.
 */
#include <gmock/gmock.h>

#include "talvek/bonus/cumulative_login_reward_module.h"
#include "talvek/login/reward/login_reward_data.h"
#include "talvek/msg/login.h"
#include "talvek/ui/activity/login_bonus_ui_data.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

struct LoginDaysTest : tests::GameTest {
    static void open() {
        CumulativeLoginRewardModule::instance().showRewardPanel(CumulativeLoginRewardModule::Then::home);
    }
};

TEST_F(LoginDaysTest, TheNextDayAndTheHolidayAreDueADayLater) {
    start();
    open();
    play("step 600\n tap LoginBonusItem:\"2 days\"\n step 600\n tap LoginBonusItem:\"Festival\"\n step 500");
    // Day 3 and the second festival reward aren't due yet, so these taps send nothing and the
    // count stays at 2.
    play(
        "step 600\n tap LoginBonusItem:\"3 days\"\n step 600\n tap LoginBonusItem:\"Festival\"\n tap "
        "btn_close");
    EXPECT_EQ(requestCount<CGetLoginRewardRequest>(), 2);

    passHours(24);
    logInAgain();
    // Read after the new login, so the 2 teas expected below can come only from the claims of this
    // second day.
    const auto tea = user().usableItems.getAmount("tea");
    open();
    play("step 600\n tap LoginBonusItem:\"3 days\"\n step 600\n tap LoginBonusItem:\"Festival\"");
    EXPECT_EQ(requestCount<CGetLoginRewardRequest>(), 4);
    EXPECT_EQ(user().achieveLoginRewardDays, 3);
    EXPECT_EQ(user().usableItems.getAmount("tea"), tea + 2);
}

TEST_F(LoginDaysTest, AnOldPlayersDayIsPaidOnce) {
    player().cumulativeLoginDays = 9;
    player().achieveLoginRewardDays = 8;
    start();
    const auto money = user().money();
    open();
    play("absent tips\n step 600\n tap LoginBonusItem:\"9 days\"\n toast Claim successful");
    // The second tap does send a request, but the money may rise by 3000 only once.
    play("step 600\n tap LoginBonusItem:\"9 days\"");
    EXPECT_EQ(requestCount<CGetLoginRewardRequest>(), 2);
    EXPECT_EQ(lastRequest<CGetLoginRewardRequest>().uGetRewardType, 2);
    EXPECT_EQ(user().money(), money + 3000);
}

TEST_F(LoginDaysTest, TheTipCountsToTheNextAdvertisedHero) {
    start();
    auto& manager = CumulativeLoginRewardManager::instance();
    // Day 3 now advertises a hero just as day 7 does, which gives the tip two targets. With 0 days
    // claimed it points to day 3; with 3 claimed to day 7, so 7 - 3 = 4 days remain. With 7
    // claimed it stays on the last card at 0 days.
    manager.newPlayerReward["3"]->newReward = manager.newPlayerReward["7"]->newReward;
    for (const auto& [claimed, days, card] : {std::tuple{0, 3, 1}, {3, 4, 2}, {5, 2, 2}, {7, 0, 2}}) {
        user().achieveLoginRewardDays = claimed;
        EXPECT_EQ(manager.readTip().value().days, days) << claimed;
        EXPECT_EQ(manager.readTip().value().cardNumber, card) << claimed;
    }
    // Puts the client's value back to the one in the player's record.
    user().achieveLoginRewardDays = player().achieveLoginRewardDays;
}

TEST_F(LoginDaysTest, TheyOpenAtTheirLevelAndLeadBackToTheCampaignAfterABattle) {
    player().level = 10;
    player().experience = 0;
    start();
    CumulativeLoginRewardModule::instance().onClickLoginBonus();
    play(
        "dialog Insufficient level!\n absent PanelLoginBonus\n step 600\n tap PanelCommonConfirm.BtnBack\n "
        "step 600");
    // Opened by a change of experience, the panel leads to PanelBattle when closed and not to the
    // home screen.
    CumulativeLoginRewardModule::instance().onUserChangeExp();
    play("tap PanelLoginBonus.btn_close\n wait PanelBattle");
}

}  // namespace
}  // namespace talvek
