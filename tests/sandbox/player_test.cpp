/*
 * Tests the server's rules for players directly on GameServer and Player, with no connection
 * between. The fixture takes the player Practice from a fresh server, and tests change it and read
 * the outcome through `info`. Where client and server must agree, a User is filled from the same
 * info and given the same changes. The last test draws from a weighted box without a server.
 */
#include "sandbox/game_server.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/lineup.h"
#include "talvek/user/user.h"
#include "tests/support/test_world.h"

namespace sandbox {
namespace {

using namespace talvek;
using testing::ElementsAre;

// No client shares this world, so the server has to bring its own design data.
struct PlayerTest : testing::Test {
    tests::TestWorld home;

    GameServer server;
    Player player = practice(server);
    // This refers to the player's data and is no copy, so it also shows what the server changes,
    // such as the energy after findPlayer().
    SUserInfo& info = player.info();

    static Player practice(GameServer& server) {
        stage::World::current().get<stage::Clock>().step(0);
        return *server.findPlayerByNickname("Practice");
    }
};

TEST_F(PlayerTest, PaysAllOrNothing) {
    const auto tea = [](int amount) { return thing(Constant::CARD_TYPE_RECOVERY_ITEM, "tea", amount); };
    const auto hero = [](const char* id, int amount) { return thing(Constant::CARD_TYPE_HERO, id, amount); };
    // Practice has 3200 cash and 3 teas. So 3201 cash is one too many, and two lots of 2 teas fail
    // together though either could be paid alone. Cut to 32 bits, 1 << 32 would be 0 and cost
    // nothing. The payable parts before the lacking one must not be taken either.
    const struct {
        Price price;
        int32_t lacking;
    } refused[] = {
        {{money(1), cash(3201)}, Constant::CURRENCY_TYPE_CASH},
        {{tea(2), money(1), tea(2)}, Constant::CARD_TYPE_RECOVERY_ITEM},
        {money(-5), Constant::CURRENCY_TYPE_MONEY},
        {money(std::int64_t{1} << 32), Constant::CURRENCY_TYPE_MONEY},
        {{money(1), hero("wei01_04", 1)}, Constant::CARD_TYPE_HERO},  // stands in the lineup
    };
    const SUserInfo before = info;
    for (const auto& [price, lacking] : refused) {
        EXPECT_EQ(player.pay(price).lacking, lacking);
        EXPECT_TRUE(sameContent(info, before));
    }

    // At level 9, h13 is worth more than h14, so h14 is the wei01_01 card that goes.
    player.hero("h13")->lvCurr = 9;
    const Payment paid = player.pay({money(50'000), tea(3), hero("wei01_01", 1)});
    EXPECT_THAT(paid.cardIds, ElementsAre("h14"));
    EXPECT_EQ(player.hero("h14"), nullptr);
    // 850,000 - 50,000 = 800,000. The third tea takes the whole entry with it and leaves no zero
    // behind.
    EXPECT_EQ(info.money, 800'000);
    EXPECT_FALSE(info.usableItems.contains("tea"));
}

TEST_F(PlayerTest, PaysWithTheIdlestCardsAndAFormationFindsANewLeader) {
    Player master = *server.findPlayerByNickname("Master");
    // This is a reference, so putting "leads" into the formation below changes the master's own
    // data.
    auto& resting = *master.info().battleArrayData[1];
    const auto add = [&](const char* id, int stars) {
        master.add(newHeroCard(id, "wei01_01"));
        master.hero(id)->strengthenLv = stars;
    };
    add("leads", 0);
    add("guarded", 0);
    add("starred", 2);
    master.hero("guarded")->guards = {newHeroCard("guard", "wei06_02")};
    resting.heroSlots[Player::leaderSlot] = "leads";
    // The card and the equipment of slot 0 are copied now, because the payment is expected to move
    // them to the leader's slot.
    const std::string next = resting.heroSlots[0];
    const auto worn = resting.equipSlots[0];
    ASSERT_FALSE(next.empty());

    // Cards come in the order in which they are spent: stars weigh less than a bodyguard, and a
    // place in a formation that is resting weighs more than both.
    EXPECT_THAT(master.spareCards(Constant::CARD_TYPE_HERO, "wei01_01"),
                ElementsAre("starred", "guarded", "leads"));
    // Three cards are wanted and three are spare, so even the leader of formation 1 goes.
    ASSERT_TRUE(master.pay(thing(Constant::CARD_TYPE_HERO, "wei01_01", 3)));
    master.switchToFormation(1);
    EXPECT_EQ(master.info().heroSlots[Player::leaderSlot], next);
    EXPECT_EQ(master.info().equipSlots[Player::leaderSlot], worn);
    EXPECT_EQ(master.info().heroSlots[0], "");
}

TEST_F(PlayerTest, TheClientMakesTheSameOfEveryDrop) {
    User client;
    client.initByMsgData(info);
    int drops = 0;
    for (const auto& [strategyId, box] : MonsterGroupManager::instance().mapReward) {
        for (const auto& line : contentsOf<RewardData>(box)) {
            // The server grants first, and the client gets the message made from that very grant.
            // Comparing after each line makes a failure name the reward that caused it.
            client.addReward(player.grant(*line, Player::Amount::drawn).rewardInfo(strategyId).get());
            ++drops;
            // Cards are compared after the loop, by their number and the heroes' levels.
            if (Constant::comesAsCards(line->type)) continue;
            ASSERT_EQ(player.amountOf(line->type, line->rewardID),
                      client.readAmount(line->type, line->rewardID))
                << strategyId << " " << line->id;
        }
    }
    EXPECT_GT(drops, 20);
    EXPECT_EQ(client.heros().size(), info.allheros.size());
    for (const auto& hero : info.allheros) EXPECT_EQ(client.readHero(hero->id)->lvCurr, hero->lvCurr);
    EXPECT_EQ(client.equips.size(), info.equips.size());
    EXPECT_EQ(client.handBookHero, info.handBookHero);

    for (const int32_t gain : {10, 30'000, 2'000'000'000, 1}) {
        // Both sides start each gain from 0 energy, so energy that comes with a new level shows up
        // in the comparison.
        player.pay(energy(info.energy));
        client.setEnergy(0);
        client.changeExp(player.gainExperience(gain));
        EXPECT_EQ(std::tuple(info.level, info.experience, info.energy),
                  std::tuple(client.level, client.experience, client.energy()));
    }
    EXPECT_EQ(player.gainExperience(10), 0) << "at the last level";
}

TEST_F(PlayerTest, EnergyComesBackByTheServersClock) {
    const auto after = [&](double seconds) {
        server.clock.advance(seconds * ServerClock::second);
        server.findPlayer(info.id);
        return std::pair(info.energy, info.energyRecTime);
    };
    // The second value is the seconds until the next point, rounded up: 120 at the start, so 0.5
    // are left and read 1. A point takes 250 seconds, so 600 seconds give 2 points and leave 250 -
    // 100 = 150. Then 250,000 seconds are 1000 whole points, cut at 126, with the 150 unchanged.
    EXPECT_EQ(after(119.5), std::pair(84, 1));
    EXPECT_EQ(after(0.5), std::pair(85, 250));
    EXPECT_EQ(after(600), std::pair(87, 150));
    EXPECT_EQ(after(250'000), std::pair(126, 150));
    info.energy = 200;
    EXPECT_EQ(after(250), std::pair(200, 150)) << "what is above the maximum stays";
}

TEST_F(PlayerTest, ADayBeginsAtFive) {
    const auto& clock = server.clock;
    EXPECT_EQ(clock.dayOf(clock.todayAt(4, 59)) + 1, clock.dayOf(clock.todayAt(5)));
    // 28:59 is 4:59 on the next morning, the last minute of the same day.
    EXPECT_EQ(clock.dayOf(clock.todayAt(5)), clock.dayOf(clock.todayAt(28, 59)));
}

TEST_F(PlayerTest, ANewCardTakesEveryPlaceOfTheOldOne) {
    Player master = *server.findPlayerByNickname("Master");
    master.replace("m1", newHeroCard("new", "wei01_05"));
    master.removeCard("we2");
    EXPECT_EQ(master.slotOf("new"), 0);
    EXPECT_FALSE(master.isInAnyFormation("m1") || master.isInAnyFormation("we2") || master.hero("m1"));
    master.switchToFormation(1);
    EXPECT_THAT(master.info().heroSlots, ElementsAre("new", "", "m3", "", ""));
    // m2 isn't among the slots of formation 1, so this finds it in a formation that isn't the
    // current one.
    EXPECT_TRUE(master.isInAnyFormation("m2"));

    // h11 is a bodyguard of h2, and the new card must take over that place as well.
    player.replace("h11", newHeroCard("evolved", "wei07_04"));
    EXPECT_EQ(player.masterOf("evolved"), player.hero("h2"));
}

TEST_F(PlayerTest, KnowsAnybodysStrengthAsTheirOwnClientDoes) {
    // These are the totals that the client shows in sample_players_test.cpp, so a change to the
    // players or the rules touches both files.
    EXPECT_EQ(player.fightingNumber(), 13623);
    EXPECT_EQ(server.findPlayerByNickname("Master")->fightingNumber(), 150904);
}

TEST_F(PlayerTest, TheLordsHaveTeamsThatTheRulesAllow) {
    // This has to come before players(), which brings the lords into being.
    EXPECT_EQ(server.accounts.findByGamerTag("LORD01"), nullptr) << "nobody has needed them yet";
    std::set<std::string> names;
    std::set<int32_t> levels, kingdoms;
    int guards = 0, books = 0, leaders = 0;
    for (const Player& lord : server.players()) {
        if (!lord.account().isLord) continue;
        const SUserInfo& own = lord.info();
        names.insert(own.nickname);
        levels.insert(own.level);
        kingdoms.insert(own.alliance);
        EXPECT_LE(lord.commandingOf(own.heroSlots), lord.commandingLimit()) << own.id;
        for (const auto& hero : lord.lineup().heroes) {
            ASSERT_TRUE(hero) << own.id;
            guards += hero->readGuardAmount();
            leaders += hero->leaderSkill.has_value();
        }
        books += std::ssize(own.userArtOfWarBooks);
    }
    EXPECT_EQ(names.size(), 60u);
    EXPECT_EQ(levels.size(), 60u);
    EXPECT_EQ(kingdoms.size(), 3u);
    EXPECT_GT(std::min({guards, books, leaders}), 30);

    // A second server must make the same lord, so nothing about a team may depend on chance or on
    // earlier calls.
    GameServer other;
    EXPECT_TRUE(
        sameContent(other.findPlayerByGamerTag("LORD47")->info(), server.findPlayer("lord47")->info()));
}

TEST(DiceTest, DrawsByWeightAndLeavesTheBoxAsItIs) {
    RandomBox box;
    box.insert(Value(0), 1);
    box.insert(Value(1), 0);
    box.insert(Value(2), 3);
    const auto order = box.dataList;
    Dice dice(5);
    std::array<int, 3> firsts{};
    for (int round = 0; round < 4000; ++round) {
        // Three are asked for but two come, since a weight of 0 can't be drawn and nothing is
        // drawn twice. Value 2 has 3 of the 4 parts of the weight, so it should come first in
        // about 3000 of 4000 rounds.
        const auto drawn = dice.draw(box, 3);
        ASSERT_EQ(drawn.size(), 2u);
        ++firsts.at(drawn[0].integer());
    }
    EXPECT_NEAR(firsts[2], 3000, 100);
    EXPECT_EQ(firsts[1], 0);
    EXPECT_EQ(box.dataList, order);
}

}  // namespace
}  // namespace sandbox
