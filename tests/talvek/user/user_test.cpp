/*
 * Plays through the rules of a player's account: currencies, energy, experience, rewards,
 * formations, chapters and the messages that fill it at login. The tests work on the user that the
 * fixture supplies. They change it directly or pass an edited player message to logIn, then read
 * the result back through the user's own methods. News is caught by callbacks that must be added
 * to UserNotices before the change that raises it, and passTime moves the clock.
 */
#include "talvek/user/user.h"

#include <gmock/gmock.h>

#include "talvek/battle/instance.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_data.h"
#include "talvek/msg/player_state.h"
#include "talvek/ui/ui_main_top_data.h"
#include "talvek/user/user_notices.h"
#include "tests/support/small_game.h"

namespace talvek {
namespace {

using testing::ElementsAre;

// The callbacks name the fixture as their listener, hence the base stage::Listener. They capture a
// test's locals by reference, so no notice may be raised after its body has returned.
struct UserTest : testing::Test, tests::SmallGame, stage::Listener {
    // Count and uuids are independent of each other: a hero may come with count 1 and two ids, a
    // material with count 3 and two ids.
    static std::shared_ptr<SRewardInfo> reward(const std::string& dataId, int32_t type, int32_t count = 1,
                                               std::vector<std::string> uuids = {}) {
        auto info = std::make_shared<SRewardInfo>();
        info->strategyId = "drops";
        info->rewardDataId = dataId;
        info->type = type;
        info->count = count;
        info->uidList = std::move(uuids);
        return info;
    }
};

TEST_F(UserTest, CurrenciesStayBetweenNothingAndTheirCap) {
    // A withdrawal that isn't covered is refused as a whole: 100 - 150 leaves 100 and returns
    // false. A gain is cut at the cap of 2000000000 and still returns true, so true doesn't mean
    // that the full difference was added.
    const struct {
        int32_t held, difference;
        bool applied;
        int32_t left;
    } changes[] = {
        {100, -150, false, 100},
        {100, -100, true, 0},
        {1999999999, 5, true, 2000000000},
        {2000000000, 200000000, true, 2000000000},  // more than 32 bits hold
    };
    for (const auto& change : changes) {
        user.setMoney(change.held);
        EXPECT_EQ(user.changeMoney(change.difference), change.applied) << change.held;
        EXPECT_EQ(user.money(), change.left) << change.held;
    }
    // Loyalty has a lower cap than money: 29800 + 500 would be 30300 and ends at 30000.
    user.setLoyalty(29800);
    EXPECT_TRUE(user.changeLoyalty(500));
    EXPECT_EQ(user.loyalty(), 30000);
}

TEST_F(UserTest, NothingIsAddedToEnergyAboveTheMaximum) {
    // Unlike money, energy that isn't covered falls to 0 instead of staying. Adding stops at 100,
    // but a store already above it, such as 130, is neither raised nor cut back, and spending
    // takes from it as usual.
    const struct {
        int32_t held, difference, left;
    } changes[] = {{10, -30, 0}, {98, 5, 100}, {130, 5, 130}, {130, -5, 125}, {50, 7, 57}};
    for (const auto& change : changes) {
        user.setEnergy(change.held);
        user.changeEnergy(change.difference);
        EXPECT_EQ(user.energy(), change.left) << change.held << " and " << change.difference;
    }
}

TEST_F(UserTest, CashIsReportedAsSpentOrGivenButNotWhenBought) {
    std::vector<std::string> reports;
    auto& notices = world.get<UserNotices>();
    notices.cashSpent.add({this, "spent", [&](const std::string& reason, int32_t amount, double price) {
                               // The price is cut to an int because to_string would write the
                               // double as 5.000000.
                               reports.push_back(reason + " " + std::to_string(amount) + " x " +
                                                 std::to_string(static_cast<int>(price)));
                           }});
    notices.cashGiven.add({this, "given", [&](int32_t cash) { reports.push_back(std::to_string(cash)); }});
    // Three changes give two reports. The first is a purchase of 2, the second raises cash from 90
    // to 120 under "Inpour" and stays silent, and the third reports the difference 140 - 120 = 20,
    // not the new balance.
    user.setCash(90, "ShopBuy", 2);
    user.setCash(120, "Inpour");
    user.setCash(140, "Bonus");
    EXPECT_THAT(reports, ElementsAre("ShopBuy 2 x 5", "20"));
}

TEST_F(UserTest, ExperienceRaisesLevelByLevelAndOpensWhatTheyOpen) {
    std::vector<std::string> news;
    auto& notices = world.get<UserNotices>();
    notices.levelReached.add({this, "level", [&](int32_t level) { news.push_back(std::to_string(level)); }});
    notices.featureOpened.add({this, "open", [&](std::string_view what) { news.emplace_back(what); }});
    // One call may pass several levels. Each level reached adds its own energy, 21 and then 22,
    // and the sum of 93 stays below the maximum, so nothing is cut off here.
    EXPECT_TRUE(user.changeExp(350));
    EXPECT_EQ(user.level, 3);
    EXPECT_EQ(user.experience, 50);
    EXPECT_EQ(user.energy(), 50 + 21 + 22);
    // A feature is announced right after the level that opens it and before the next level. This
    // has to be checked before the next call, which adds more news.
    EXPECT_THAT(news, ElementsAre("2", "GUIDE_MALL", "3", "GUIDE_PVP"));
    EXPECT_EQ(user.readUiMainTopData().experienceMax, 300);

    // Level 5 is the last one. What is left of the 100000 is dropped rather than kept, and from
    // then on changeExp returns false.
    EXPECT_TRUE(user.changeExp(100000));
    EXPECT_EQ(user.level, 5);
    EXPECT_EQ(user.experience, 0);
    EXPECT_FALSE(user.changeExp(1));
}

TEST_F(UserTest, EnergyComesBackAlsoWhileTheGameSleeps) {
    user.startEnergyClock();
    // The second start must not set a second clock going beside the first. With two, the three
    // seconds below would be counted twice and the countdown would not stand at exactly 250.
    user.startEnergyClock();  // a later login
    user.energyRecTime = 3;
    for (int second = 0; second < 3; ++second) passTime(1000);
    EXPECT_EQ(user.energy(), 51);
    EXPECT_EQ(user.energyRecTime, 250);

    user.energyRecTime = 1;
    // The first second ends the running period and gives 52. The other 599 are 2 * 250 + 99, so
    // energy reaches 54 and the countdown stands at 250 - 99 = 151. The odd 400 ms are carried on.
    passTime(600400);  // two more periods and 99 seconds of a third
    EXPECT_EQ(user.energy(), 54);
    EXPECT_EQ(user.energyRecTime, 151);

    // Ten frames of 1100 ms and the 400 ms left from above make 11400 ms, so 11 seconds are
    // counted. If each frame dropped its fraction, it would be 10.
    for (int frame = 0; frame < 10; ++frame) passTime(1100);  // a slow device loses no seconds
    EXPECT_EQ(user.energyRecTime, 151 - 11);
}

TEST_F(UserTest, EveryKindOfRewardLandsWhereItBelongs) {
    RewardData reward;
    // These kinds are kept as amounts under an id. An id of its own for each type shows that none
    // of them lands in another's store.
    for (const int32_t type : {4, 5, 6, 7, 8, 10, 40, 50}) {
        reward.type = type;
        reward.rewardID = "thing" + std::to_string(type);
        user.addRewardData(reward, 3, "");
        EXPECT_EQ(user.readAmount(type, reward.rewardID), 3) << type;
        // The price is amountMax times the factor: 2 * 2 = 4 is more than the 3 held and takes
        // nothing, while the call without a factor takes 2 and leaves 1.
        reward.amountMax = 2;
        EXPECT_FALSE(user.consume({}, reward, 2)) << type;
        EXPECT_TRUE(user.consume({}, reward)) << type;
        EXPECT_EQ(user.readAmount(type, reward.rewardID), 1) << type;
    }
    for (const int32_t type : {100, 101, 102, 103, 104}) {
        reward.type = type;
        // The player may already own some of these, so the gain is measured against what was there
        // before.
        const int32_t before = user.readAmount(type, "");
        user.addRewardData(reward, 3, "");
        EXPECT_EQ(user.readAmount(type, ""), before + 3) << type;
    }
    // These kinds are single pieces with ids. The ids decide how many arrive, two in spite of
    // count 1, and which one is consumed, although amountMax is still 2 from the first loop.
    for (const auto& [type, designId] : {std::pair{1, "wolf_03"}, {3, "collar"}, {11, "tactics"}}) {
        reward.type = type;
        reward.rewardID = designId;
        user.addRewardDataList(reward, 1, {"one", "two"});
        EXPECT_EQ(user.readAmount(type, designId), 2) << type;
        EXPECT_TRUE(user.consume({"one"}, reward)) << type;
        EXPECT_EQ(user.readAmount(type, designId), 1) << type;
    }
    // Two wolves make one entry, and it stays after one of them has been consumed.
    EXPECT_THAT(user.handBookHero, ElementsAre("wolf_03"));

    // The rewardID is still "tactics" from the loop's last round. A book given at level 2 arrives
    // with the matching experience, here 50.
    reward.type = 11;
    reward.level = 2;
    user.addRewardData(reward, 1, "deep");
    EXPECT_EQ(user.readArtOfWarBook("deep")->experience, 50);
}

TEST_F(UserTest, AnUnknownRewardCostsOnlyItself) {
    // The unknown id and the null pointer stand between good rewards, so the check covers what
    // comes after them as well as what comes before. For bone the count of 3 holds, not the number
    // of ids.
    user.addRewards(std::vector<std::shared_ptr<SRewardInfo>>{
        reward("wolf_03", 1, 1, {"a", "b"}), reward("unknown", 4), nullptr, reward("coins", 100, 50),
        reward("bone", 40, 3, {"a", "b"})});
    EXPECT_EQ(user.readHero("b")->lvCurr, 3);
    EXPECT_EQ(user.money(), 1050);
    EXPECT_EQ(user.heroMaterials.getAmount("bone"), 3);
}

TEST_F(UserTest, AReconnectionKeepsWhatOnlyTheClientKnows) {
    user.setTacticalSlots({"", "", "", "r1"});
    // Removing "r1" leaves its index, 3, remembered. That index has to outlast the second login,
    // together with the drop cache and the arena points.
    user.removeTacticalReinforcement("r1");
    user.setArenaPoint(7);
    user.dropCache = {reward("bone", 40)};
    logIn(*player());  // after a lost connection
    EXPECT_EQ(user.reinforcementIndex(), 3);
    EXPECT_EQ(user.dropCache.size(), 1);
    EXPECT_EQ(user.arenaPoint(), 7);
}

TEST_F(UserTest, ACardWithoutDesignDataIsLeftOut) {
    const auto info = player();
    // There is no design for "dragon_01". Its slot becomes null instead of closing up, so "b"
    // keeps the second place.
    info->allheros = {hero("a", "dragon_01"), nullptr, hero("b", "wolf_03")};
    info->heroSlots = {"a", "b"};
    logIn(*info);
    EXPECT_THAT(user.heroSlots, ElementsAre(nullptr, user.readHero("b")));
}

TEST_F(UserTest, ALoginFreesFormerBodyguards) {
    const auto info = player();
    info->allheros = {hero("master", "wolf_03")};
    info->allheros.front()->guards = {hero("guard", "wolf_03")};
    logIn(*info);
    EXPECT_TRUE(user.checkHeroIsGuard("guard"));
    // In the second message the former guard is a card of his own. Were the old entry among the
    // guards kept, readHeroOrGuard could return a stale object instead of the hero.
    info->allheros = {hero("master", "wolf_03"), hero("guard", "wolf_03")};
    logIn(*info);
    EXPECT_EQ(user.readHeroOrGuard("guard"), user.readHero("guard"));
}

TEST_F(UserTest, CommandingPointsCountInEveryFormation) {
    const auto info = player();
    for (const char* id : {"a", "b", "c", "d"}) info->allheros.push_back(hero(id, "wolf_03"));
    auto full = std::make_shared<SBattleArrayInfo>();
    full->heroSlots = {"a", "b", "c", "d"};
    auto half = std::make_shared<SBattleArrayInfo>();
    half->heroSlots = {"a", "b"};
    info->battleArrayData = {half, nullptr, full};
    logIn(*info);
    EXPECT_EQ(user.readBattleArrayMaxValue(), 2);
    // The check returns true when the limit would be broken. Four heroes with 10 each fill all 40
    // points, so 11 for "a" is one too many in the full formation, though the half one still has
    // room.
    EXPECT_FALSE(user.checkChangeHeroCommanding("a", 10));  // 40 of 40
    EXPECT_TRUE(user.checkChangeHeroCommanding("a", 11));
    EXPECT_FALSE(user.checkChangeHeroCommanding("nobody", 99));
}

TEST_F(UserTest, TheOrderOfBattleFollowsTheLineupAndKeepsAReinforcement) {
    const auto info = player();
    info->allheros = {hero("h1", "wolf_03"), hero("h2", "wolf_03"), hero("h3", "wolf_03")};
    info->heroSlots = {"h1", "h2", "h3"};
    info->tacticalSlots = {"h1", "gone", "", "h3", ""};
    logIn(*info);
    // "h1" and "h3" keep their places, and "h2", who is in the lineup but had none, takes that of
    // "gone", who isn't.
    user.refreshTacticalSlots();
    EXPECT_THAT(user.tacticalSlots(), ElementsAre("h1", "h2", "", "h3", ""));
    user.setTacticalReinforcement("r1");
    EXPECT_THAT(user.tacticalSlots(), ElementsAre("h1", "h2", "r1", "h3", ""));
    user.setTacticalSlots({"h1", "h2", "", "h3", "r1"});
    // A new reinforcement replaces the present one where it stands, at index 4, though index 2 is
    // free. Index 4 also stays remembered after the removal, so "r3" goes there too.
    user.setTacticalReinforcement("r2");
    EXPECT_THAT(user.tacticalSlots(), ElementsAre("h1", "h2", "", "h3", "r2"));
    user.removeTacticalReinforcement("r2");
    EXPECT_THAT(user.tacticalSlots(), ElementsAre("h1", "h2", "", "h3", ""));
    user.setTacticalReinforcement("r3");
    EXPECT_THAT(user.tacticalSlots(), ElementsAre("h1", "h2", "", "h3", "r3")) << "the place of the last one";
}

TEST_F(UserTest, ChaptersStandBehindTheOneThatOpensThem) {
    constexpr int32_t normal = InstanceManager::INSTANCE_TYPE_NORMAL;
    user.unlockInst("wood", "edge", normal);
    // "hills" is unlocked before "river" but listed after it, since the list follows the chain of
    // chapters and not the order of the calls.
    user.unlockInst("hills", "pass", normal);
    user.unlockInst("river", "ford", normal);
    user.unlockInst("wood", "glade", normal);
    // Unlocking twice must not add a second "glade": it would stay without a rank and keep the
    // chapter from being completed below.
    user.unlockInst("wood", "glade", normal);
    user.unlockInst("wood", "moon", normal);
    std::vector<std::string> order;
    for (const auto& chapter : user.readChapterList(normal)) order.push_back(chapter->dataId);
    EXPECT_THAT(order, ElementsAre("wood", "river", "hills"));

    user.readInstance("wood", "edge", normal)->rank = 5;
    EXPECT_FALSE(user.checkChapterAccompleted("wood", normal));
    // "moon" still has no rank, yet the chapter counts as completed.
    user.readInstance("wood", "glade", normal)->rank = 1;
    EXPECT_TRUE(user.checkChapterAccompleted("wood", normal));
    EXPECT_EQ(InstanceManager::instance().readNextInstanceGroupData("wood", normal)->id, "river");
}

TEST_F(UserTest, TriesBeginAnewAtTheHourOfTheReset) {
    constexpr double hour = 60 * 60 * 1000;
    const double noon = Utility::getServerTime();
    // The reset falls between eight and six hours before now. A last visit before it gives back
    // all 3 tries, a later one leaves 3 - 2 = 1.
    for (const auto& [last, left] : {std::pair{noon - 8 * hour, 3}, {noon - 6 * hour, 1}}) {
        const auto info = player();
        info->lastInstanceTime = last;
        auto edge = std::make_shared<SInstanceInfo>();
        edge->groupDataId = "wood";
        edge->dataId = "edge";
        edge->countUsed = 2;
        auto wood = std::make_shared<SInstanceGroupInfo>();
        wood->dataId = "wood";
        wood->instanceList = {edge};
        info->allChapterList = {wood};
        logIn(*info);
        user.resetAllChapter();
        EXPECT_EQ(user.readInstance("wood", "edge", 1)->getCountRemining(), left);
    }
}

TEST_F(UserTest, TheSmallestDrinkIsOfferedWhenEnergyRunsOut) {
    user.usableItems.materials = {{"tea", 1}, {"snack", 2}, {"box", 1}};
    EXPECT_EQ(user.usableItems.readUserEnergyItems(), "snack");
    EXPECT_EQ(user.usableItems.readUserEnergyCardValue(), 50);
    // Taking 5 from 2 stops at 0, and the used-up snack is neither offered nor counted any longer:
    // one tea and one box remain.
    EXPECT_EQ(user.usableItems.addMaterial("snack", -5), 0);
    EXPECT_EQ(user.usableItems.readUserEnergyItems(), "tea");
    EXPECT_EQ(user.usableItems.getMaterialAmount(), 2);
}

TEST_F(UserTest, ALoginWithoutTheListKeepsTheInvitationRewards) {
    user.inviteReceivedIds = {"first"};
    SUserInfo info;
    user.initByMsgData(info);
    EXPECT_EQ(user.inviteReceivedIds.size(), 1);
    // An empty list differs from a missing one: emplace makes it present, so it replaces what the
    // user had, while the missing one above left "first" in place.
    info.inviteReceivedIds.emplace();
    user.initByMsgData(info);
    EXPECT_TRUE(user.inviteReceivedIds.empty());
}

TEST_F(UserTest, ExtremeLevelsAndCountsAreBounded) {
    // Both ends of the range go through the same message fields, as sums made from them would
    // overflow unless they are bounded first.
    for (const int32_t extreme : {INT32_MIN, INT32_MAX}) {
        SUserInfo info;
        info.dataId = user.dataId;
        info.level = extreme;
        info.storeData = std::make_shared<SStoreInfo>();
        info.storeData->buyHeroBagTimes = info.storeData->buyEquipBagTimes = extreme;
        user.initByMsgData(info);
        EXPECT_GE(user.readUiMainTopData().level, 0);
        EXPECT_GE(user.getMaxHeroBagAmount(), 0);
        EXPECT_GE(user.getMaxEquipBagAmount(), 0);

        SHeroInfo record;
        record.lvCurr = record.strengthenLv = extreme;
        Hero hero;
        hero.initByMsgData(record);
        EXPECT_EQ(hero.lvCurr, extreme < 0 ? 0 : 9999);
        EXPECT_EQ(hero.strengthenLv, hero.lvCurr);

        SUserArtOfWarBook written;
        written.experience = extreme;
        UserArtOfWarBook book;
        book.initMsgBookInfo(written);
        EXPECT_GE(book.experience, 0);
    }
}

TEST_F(UserTest, ExtremeAmountsAreCapped) {
    int32_t given = 0;
    world.get<UserNotices>().cashGiven.add({this, "given", [&](int32_t cash) { given = cash; }});
    for (const int32_t extreme : {INT32_MIN, INT32_MAX}) {
        // -1 - extreme gives the opposite end of the range without overflow, whereas -INT32_MIN
        // has no int32_t value. The step from the lowest to the highest is 4294967295, and it has
        // to be reported as INT32_MAX.
        user.setCash(-1 - extreme, "Bonus");
        user.setCash(extreme, "Bonus");
        user.startEnergyClock();
        user.energyRecTime = extreme;
        passTime(5000);
        EXPECT_LE(user.energy(), user.energyMax());
    }
    EXPECT_EQ(given, INT32_MAX);

    // This changes the design record that HeroManager holds, so the hero built below is computed
    // from it.
    const auto wolf = HeroManager::instance().mapDesignData.at("wolf_03");
    wolf->physicalAttackInit = INT32_MAX;
    wolf->physicalAttackPerLv = 1e9;
    Hero hero;
    // The local variable hides the fixture's helper of the same name, hence this->. At level 9999
    // the attack is far beyond 32 bits and must not wrap round to a negative number.
    hero.initByMsgData(*this->hero("wolf", "wolf_03", 9999));
    EXPECT_GT(hero.physicalAttack, 1e9);
}

}  // namespace
}  // namespace talvek
