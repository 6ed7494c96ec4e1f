/*
 * Checks how rewards are summed up and shown in the confirm panel, and how soon a request may be
 * repeated. The first test reads the panel's text off the screen, the second just moves the clock.
 */
#include "talvek/game/game_util.h"

#include "stage/clock.h"
#include "talvek/game/constant.h"
#include "talvek/monster/monster_data.h"
#include "talvek/msg/records.h"
#include "tests/support/shell_world.h"

namespace talvek {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

std::shared_ptr<RewardData> reward(std::int32_t type, std::int32_t amount, const std::string& name = {}) {
    auto made = std::make_shared<RewardData>();
    made->type = type;
    made->amountMax = amount;
    made->name = name;
    return made;
}

TEST(GameUtilTest, RewardsAreSummedUpAndTheRestIsShownAsCards) {
    tests::ShellWorld home;
    // The null entry is passed over, the two sums of money become 50 + 70 = 120, and the PvP
    // points are left out when the rewards are shown by themselves.
    const std::vector<std::shared_ptr<RewardData>> rewards{
        reward(Constant::CURRENCY_TYPE_MONEY, 50), nullptr, reward(Constant::CURRENCY_TYPE_MONEY, 70),
        reward(Constant::CURRENCY_TYPE_PVP_POINT, 8, "Merit"),
        reward(Constant::CURRENCY_TYPE_LOYALTY, 3, "Loyalty card")};
    const auto shown = [&] {
        home.driver.step(600);
        return home.driver.text("PanelCommonConfirm");
    };
    GameUtil::showRewardResult(rewards, "Reward Result");
    EXPECT_THAT(shown(), AllOf(HasSubstr("Reward Result"), HasSubstr("120"), HasSubstr("Loyalty card"),
                               Not(HasSubstr("Merit"))));
    home.driver.tap("BtnConfirm");
    home.driver.step(600);

    std::vector<std::shared_ptr<SUserRewardInfo>> granted;
    // Amounts belong to rewards by position: 5 and 6 are money and give 11, the 0 falls on the
    // null entry, 7 is Merit and 4 the card.
    for (const int amount : {5, 0, 6, 7, 4}) {
        granted.push_back(std::make_shared<SUserRewardInfo>());
        granted.back()->amount = amount;
    }
    GameUtil::showRewardInfoResult(rewards, granted, "Claim Salary");
    EXPECT_THAT(shown(), AllOf(HasSubstr("11"), HasSubstr("Merit"), HasSubstr("Loyalty card")));
}

TEST(GameUtilTest, ARequestMayBeRepeatedAfterItsInterval) {
    tests::TestWorld home;
    auto& clock = home.world.get<stage::Clock>();
    clock.step(5);
    // A negative time stands for nothing asked yet, so the request at 5 passes and is noted. At
    // 10'005 the interval has just gone by, which isn't enough; at 10'006 it is. The refusal in
    // between must not move the noted time.
    double last = -1;
    EXPECT_TRUE(GameUtil::checkTime(last, 10'000));
    clock.step(10'000);
    EXPECT_FALSE(GameUtil::checkTime(last, 10'000));
    clock.step(1);
    EXPECT_TRUE(GameUtil::checkTime(last, 10'000));
    EXPECT_FALSE(GameUtil::checkTime(last, 10'000));
}

}  // namespace
}  // namespace talvek
