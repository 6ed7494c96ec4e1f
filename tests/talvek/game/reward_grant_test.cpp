/*
 * Checks how granted rewards reach the user and how they are summed up. The helper found builds a
 * reward record, grant hands its content to the user of the small game, and lines and totals tell
 * what was taken: one line for each record that was granted, one total for equal things.
 */
#include "talvek/game/reward_grant.h"

#include <gmock/gmock.h>

#include "talvek/game/constant.h"
#include "talvek/monster/monster_data.h"
#include "talvek/msg/item.h"
#include "tests/support/small_game.h"

namespace talvek {
namespace {

struct RewardGrantTest : testing::Test, tests::SmallGame {
    static std::shared_ptr<SItemRewardCardInfo> found(int32_t type, std::string id, int32_t count,
                                                      std::vector<std::string> uuids = {}) {
        auto info = std::make_shared<SItemRewardCardInfo>();
        info->type = type;
        info->rewardDataId = std::move(id);
        info->count = count;
        // A single uuid goes into a field of its own, several or none into the list, so the tests
        // cover both ways of naming cards.
        if (uuids.size() == 1) {
            info->rewardUUID = uuids[0];
        } else {
            info->uidList = std::move(uuids);
        }
        return info;
    }
    std::vector<int32_t> totals() const {
        std::vector<int32_t> amounts;
        for (const auto& line : grant.totals()) amounts.push_back(line->amountMax);
        return amounts;
    }

    RewardGrant grant;
    const std::string heroDesign = "wolf_03";
};

TEST_F(RewardGrantTest, CardsComeByUuidTheRestByCountAndEqualThingsAddUp) {
    user.setMoney(0);
    grant.addAll(std::vector{found(Constant::CURRENCY_TYPE_MONEY, "", 100),
                             found(Constant::CARD_TYPE_HERO, heroDesign, 1, {"u1"}),
                             found(Constant::CURRENCY_TYPE_MONEY, "", 50),
                             found(Constant::CARD_TYPE_HERO, heroDesign, 2, {"u2", "u3"})});
    EXPECT_EQ(user.money(), 150);
    EXPECT_TRUE(user.readHero("u1") && user.readHero("u2") && user.readHero("u3"));
    EXPECT_EQ(grant.lines().size(), 4u);
    // Money is 100 + 50, and the cards are one and two of the same design, so four lines give two
    // totals.
    EXPECT_THAT(totals(), testing::ElementsAre(150, 3));
}

TEST_F(RewardGrantTest, TheUuidsOfCardsCountAlsoWhereTheRecordSaysNone) {
    using enum RewardGrant::ZeroCount;
    // The count is 0 though uuids are there. With isNothing such a record grants nothing;
    // otherwise the uuids are counted, 1 + 2 = 3.
    const auto one = found(Constant::CARD_TYPE_HERO, heroDesign, 0, {"u1"});
    const auto two = found(Constant::CARD_TYPE_HERO, heroDesign, 0, {"u2", "u3"});
    RewardGrant letter(isNothing);
    letter.addAll(std::vector{one, two});
    EXPECT_TRUE(letter.lines().empty());
    grant.addAll(std::vector{one, two});
    EXPECT_TRUE(user.readHero("u1") && user.readHero("u2") && user.readHero("u3"));
    EXPECT_THAT(totals(), testing::ElementsAre(3));
}

TEST_F(RewardGrantTest, BadLinesAreSkippedAndNeverShown) {
    user.setMoney(70);
    // The user may have heroes from the start, so the gain is measured.
    const auto heroes = user.heros().size();
    EXPECT_FALSE(grant.add(nullptr));
    EXPECT_FALSE(grant.add(found(Constant::CURRENCY_TYPE_MONEY, "", -5).get()));
    EXPECT_FALSE(grant.add(found(Constant::CARD_TYPE_HERO, "nobody", 1, {"u1"}).get()));
    EXPECT_FALSE(grant.add(found(Constant::CARD_TYPE_HERO, heroDesign, 1).get()));

    // Three are promised, but only one has a uuid of its own.
    const auto line = found(Constant::CARD_TYPE_HERO, heroDesign, 3)->getRewardData();
    // The repeated u1 makes one hero, and the total follows the heroes made, not the promised 3.
    EXPECT_TRUE(grant.add(line, std::vector<std::string>{"u1", "u1"}));
    EXPECT_THAT(totals(), testing::ElementsAre(1));
    EXPECT_EQ(user.heros().size(), heroes + 1);
    EXPECT_EQ(user.money(), 70);
}

}  // namespace
}  // namespace talvek
