/*
 * Runs fights from fixed seeds and checks either exact results or how often a side wins. Teams
 * come from the sample players, from seeded random draws or from the monster groups of the stages.
 * A fight returns both teams as it left them, and a battle of several waves hands the own team of
 * one result to the next fight. The balance tests count wins over many seeds and compare them with
 * bounds, so a change to the design data or to the order in which random numbers are drawn can
 * move them.
 */
#include "sandbox/design_data.h"
#include "sandbox/game_server.h"
#include "sandbox/player_templates.h"
#include "sandbox/random_team.h"
#include "stage/random.h"
#include "talvek/battle/instance_data.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"
#include "talvek/msg/battle.h"
#include "tests/sandbox/fight_replay.h"
#include "tests/support/test_world.h"

namespace sandbox {
namespace {

using namespace talvek;

// Fights with the game's real design data and its sample players.
struct FightTest : testing::Test {
    tests::TestWorld home;
    stage::Random random;

    // GoogleTest builds a new fixture for each test, so each one starts from the same seed and
    // draws the same teams whatever ran before it. The members exist before this body runs, so the
    // design data is loaded when the test's world already stands.
    FightTest() {
        random.seed(7);
        loadDesignData();
    }

    // Takes the name without its domain. The throw makes a misspelt name fail the test with that
    // name in the message.
    static SUserInfo sample(const std::string& name) {
        for (const auto& account : samplePlayers()) {
            if (account->name == name + "@example.com") return *account->user;
        }
        throw std::runtime_error("no sample player " + name);
    }

    // The qualification is needed because this member hides the free function of the same name.
    // Each call moves the shared generator on, so adding a draw changes all teams that are drawn
    // after it in the same test.
    Team randomTeam(int64_t size) { return sandbox::randomTeam(random, size); }

    // Each of the 50 seeds is fought twice with the sides exchanged, which gives 100 fights and
    // evens out whatever advantage a side has. In the second fight `own` stands as the enemy, so
    // it counts as its win when the attacker didn't win.
    static int winsOf100(const Team& own, const Team& enemy) {
        int wins = 0;
        for (int seed = 0; seed < 50; ++seed)
            wins += fight(own, enemy, seed).won + !fight(enemy, own, seed).won;
        return wins;
    }

    // Of ten battles through all waves of each stage.
    static std::map<std::string, int> campaignWins(const SUserInfo& player, std::string_view chapters = "") {
        // The default for the chapters is an empty prefix, which all chapter ids start with, so
        // both campaigns are played in full.
        return campaignWins(Team::ofPlayer(player), chapters);
    }
    // Returns the wins out of ten by stage id, for the chapters whose id starts with the given
    // prefix.
    static std::map<std::string, int> campaignWins(const Team& lineup, std::string_view chapters) {
        std::map<std::string, int> wins;
        const auto& campaigns = InstanceManager::instance();
        for (const auto* campaign : {&campaigns.mapDesignData, &campaigns.mapHeroInstGroup}) {
            for (const auto& [id, chapter] : *campaign) {
                if (!id.starts_with(chapters)) continue;
                for (const auto& stage : chapter->instanceList) {
                    for (int battle = 0; battle < 10; ++battle) {
                        FightResult last;
                        last.own = lineup;
                        last.won = true;
                        // Goes on until a wave is lost or the stage has no group for the next
                        // number. Each wave begins with the own team that the last one left. The
                        // seeds of battle 0 start at 0, those of battle 1 at 3, so battles of up
                        // to three waves share none.
                        for (int wave = 0; last.won && stage->readMonsterGroupData(wave); ++wave)
                            last = fight(last.own, Team::ofMonsters(*stage->readMonsterGroupData(wave)),
                                         battle * 3 + wave);
                        // Adding even a lost battle creates the entry, so a stage that was never
                        // won is in the map with 0 and `at` finds it.
                        wins[stage->id] += last.won;
                    }
                }
            }
        }
        return wins;
    }
};

TEST_F(FightTest, TheClientCanPlayEveryBattleAndMeetsEveryBranch) {
    SUserInfo master = sample("master");
    master.allheros.at(1)->highStrengthenLv = 20;  // which brings a greater special skill
    std::set<std::string> seen;
    // Every twentieth battle, 15 in all, is fought by the master, whose changed hero brings the
    // greater special skill. The others draw one to six cards for each side.
    for (int battle = 0; battle < 300; ++battle) {
        SCOPED_TRACE(battle);
        tests::FightReplay replay;
        Team own = battle % 20 == 0 ? Team::ofPlayer(master) : randomTeam(random.integer(1, 6));
        for (int wave = 0; wave < 3; ++wave) {
            const auto result =
                fight(own, randomTeam(random.integer(1, 6)), battle * 3 + wave, wave == 2 ? 2 : 30);
            replay.play(result);
            // Stops at the first battle that can't be played, since the replay's cards would be in
            // a wrong state from there on and later failures would only follow from it. The trace
            // above names the battle.
            ASSERT_FALSE(HasFailure());
            if (!result.won) break;
            // The replay keeps its cards from wave to wave, so the next fight has to start from
            // the team of this result. Starting from the first team again would set the two apart.
            own = result.own;
        }
        seen.merge(replay.seen);
    }
    // These names must be spelt exactly as the replay notes them. A name that it never notes
    // counts as a branch that wasn't met.
    std::vector<std::string> branches{"win",
                                      "loss",
                                      "out of rounds",
                                      "own leader",
                                      "enemy leader",
                                      "special",
                                      "greater special",
                                      "own combined",
                                      "own combined help",
                                      "enemy combined",
                                      "enemy combined help",
                                      "lost turn",
                                      "immune",
                                      "immune to a buff",
                                      "dodge",
                                      "critical",
                                      "block",
                                      "reflection",
                                      "drop",
                                      "debuff",
                                      "stands again",
                                      "mark carried over",
                                      "maximum carried over",
                                      "takes effect 7"};
    for (const int type : {1, 2, 12, 18}) branches.push_back("effect " + std::to_string(type));
    for (const int type : {3, 4, 5, 6, 7, 8, 9, 10, 11, 13, 14, 15, 16, 17, 18, 19, 20, 21})
        branches.push_back("on " + std::to_string(type));
    for (const int type : {13, 14, 21}) branches.push_back("off " + std::to_string(type));
    for (const int profession : {2, 3, 5})
        branches.push_back("combined hit of profession " + std::to_string(profession));
    // Expects instead of asserting, so that one run lists all the branches that are missing.
    for (const std::string& branch : branches) EXPECT_TRUE(seen.contains(branch)) << branch;
}

TEST_F(FightTest, EvenTeamsUsuallyFightTwoToFiveRounds) {
    int usual = 0;
    for (int seed = 0; seed < 100; ++seed) {
        const auto result = fight(randomTeam(5), randomTeam(5), seed);
        usual += result.rounds() >= 2 && result.rounds() <= 5;
    }
    EXPECT_GE(usual, 75);
}

// The lineup offers every card, also books that are made to be read and chests that are made to be sold.
TEST_F(FightTest, WhateverCanStandInALineupFights) {
    // Cards of the excepted type pass without a fighter being made of them. For the others,
    // `ofMonster` must return one.
    for (const auto& [id, hero] : HeroManager::instance().mapDesignData)
        EXPECT_TRUE(hero->cardType == HeroData::CARDTYPE_NOT_OPERATE || Fighter::ofMonster(id, 1)) << id;
}

// Its show is long, and two of the heroes with whom a lord of Wei begins know one together.
TEST_F(FightTest, ACombinedSkillComesInOneOfSixOrSevenFights) {
    const auto& foes = *InstanceManager::instance().mapDesignData.at("CP001")->instanceList.at(0);
    const Team beginner = Team::ofPlayer(*newPlayer("Beginner", Constant::ALLIANCE_WEI));
    int shows = 0;
    for (int seed = 0; seed < 2000; ++seed) {
        const auto result = fight(beginner, Team::ofMonsters(*foes.readMonsterGroupData(0)), seed);
        // Counts actions and not fights, and leaves out those of the enemy.
        shows += std::ranges::count_if(result.sequence, [](const auto& action) {
            return action->hasCombinedSkill && !action->isAttackerEnemy;
        });
    }
    // Allows 0.12 to 0.18 shows a fight, which is 240 to 360 in the 2000 fights. One in six is
    // 0.167 and one in seven is 0.143.
    EXPECT_NEAR(shows / 2000.0, 0.15, 0.03);
}

TEST_F(FightTest, TheSeedDecides) {
    const Team own = randomTeam(5), enemy = randomTeam(5);
    // Compares the whole message as it would be sent, so a difference in any serialized field
    // counts, not only one in the outcome.
    const auto sent = [&](int seed) {
        const auto message = std::make_shared<SBattleSequence>();
        fight(own, enemy, seed).fill(*message);
        return AMFSerializer::serialize(Value(message));
    };
    // The first line fails if a fight keeps something that changes the next one, the second if the
    // seed is ignored.
    EXPECT_EQ(sent(1), sent(1));
    EXPECT_NE(sent(1), sent(2));
}

TEST_F(FightTest, TheStrongerWinsMoreOften) {
    const Team team = Team::ofPlayer(sample("master"));
    // Raises a copy, because `raiseAll` changes the team it is called on and the plain team is
    // needed as the opponent. The upper bound matters as much as the lower: a tenth more must not
    // settle the fight.
    const int slightly = winsOf100(Team(team).raiseAll(0.1), team);
    EXPECT_GT(slightly, 55);
    EXPECT_LT(slightly, 95);
    EXPECT_GT(winsOf100(Team(team).raiseAll(0.5), team), 90);
}

TEST_F(FightTest, EveryDevelopmentShows) {
    // Turns a change to one hero into a change to all heroes of a player, so that it fits the map
    // below.
    const auto eachHero = [](auto change) {
        return [change](SUserInfo& player) {
            for (const auto& hero : player.allheros) change(*hero);
        };
    };
    const std::map<std::string, std::function<void(SUserInfo&)>> losses{
        {"equipment", [](SUserInfo& player) { player.equipSlots.clear(); }},
        {"books", [](SUserInfo& player) { player.equippedBooks.clear(); }},
        {"rank", [](SUserInfo& player) { player.rank = 0; }},
        {"formations", [](SUserInfo& player) { player.battleArrayData.clear(); }},
        {"guards", eachHero([](SHeroInfo& hero) { hero.guards.clear(); })},
        {"skill levels", eachHero([](SHeroInfo& hero) { hero.combatSkillLv = hero.specialSkillLv = 1; })},
        {"leader skills", eachHero([](SHeroInfo& hero) { hero.leaderSkillDataId.clear(); })},
    };
    // Against a target that can't fall, so that small differences aren't lost in the luck of a duel.
    Team target;
    target.reinforce(Fighter::ofMonster("boss02_06", 70)).raise(Constant::PROP_HP, 1e6).raiseAll(1);
    // Sums the damage over the same 40 seeds for each player. The won or lost fight says nothing
    // here, since the target outlasts them all.
    const auto worth = [&](const SUserInfo& player) {
        const Team team = Team::ofPlayer(player);
        int64_t damage = 0;
        for (int seed = 0; seed < 40; ++seed) damage += fight(team, target, seed).damageDealt;
        return damage;
    };
    const int64_t whole = worth(sample("master"));
    for (const auto& [what, lose] : losses) {
        // Asks for the sample again in each round, so that each loss is measured alone against the
        // whole player.
        SUserInfo player = sample("master");
        lose(player);
        EXPECT_LT(worth(player), whole) << what;
    }
}

TEST_F(FightTest, HeroesStandWhereTheTacticsPutThem) {
    SUserInfo player = sample("practice");
    // The h4 leaves place 0 empty, the second h1 is passed over, and the seventh entry lies beyond
    // the six places, so h2 takes the first free one, 0. Then m1 gets the place 4 that it asks
    // for. The h5 asks for 3, where h1 stands, and goes to the first free place, 1. The h10 fills
    // place 2, and "nobody" adds no card.
    player.tacticalSlots = {"h4", "", "", "h1", "h1", "h3", "h2"};  // h4 isn't in the lineup
    Team team = Team::ofPlayer(player);
    team.reinforce(Fighter::ofHero(sample("master"), "m1"), 4).reinforce(Fighter::ofHero(player, "h5"), 3);
    team.reinforce(Fighter::ofHero(player, "h10")).reinforce(Fighter::ofHero(player, "nobody"));
    std::vector<std::string> ids;
    for (const auto& card : fight(team, {}, 1).ownCards) ids.push_back(card ? card->id : "");
    EXPECT_THAT(ids, testing::ElementsAre("h2", "h5", "h10", "h1", "m1", "h3"));
}

TEST_F(FightTest, ABossKeepsItsWoundsBeyond32Bits) {
    Team boss;
    boss.reinforce(Fighter::ofMonster("boss01_06", 60)).reinforce(Fighter::ofMonster("boss04_05", 50));
    boss.raise(Constant::PROP_HP, 1e6);
    const Team master = Team::ofPlayer(sample("master"));
    // The first value is above 4,294,967,296, so it would be cut in 32 bits. The other two are
    // small enough for the master to win.
    for (const int64_t health : {int64_t{9'000'000'001}, int64_t{777}, int64_t{1}}) {
        const auto result = fight(master, Team(boss).woundTo(health), 1, 3);
        tests::FightReplay().play(result);
        int64_t left = 0;
        // Adds up both bosses, because `woundTo` sets the health of the team as a whole. What is
        // left and what was dealt must match to the last point.
        for (const auto& fighter : result.enemy.fighters) left += fighter ? fighter->health : 0;
        EXPECT_GT(result.damageDealt, 0);
        EXPECT_EQ(left, health - result.damageDealt);
        EXPECT_EQ(result.won, health < 1000);
    }
}

TEST_F(FightTest, TheFirstChaptersDropAllFourKindsAsTheClientKnowsThem) {
    GameServer server;
    const Team master = Team::ofPlayer(sample("master"));
    std::set<int> types;
    std::set<std::string> uuids;
    for (int seed = 0; seed < 200; ++seed) {
        const auto group =
            MonsterGroupManager::instance().readMonsterGroupData(seed % 2 ? "NoIn012_3" : "CP003_06_2");
        const auto result = fight(master, Team::ofMonsters(*group).carryDrops(*group, server), seed);
        ASSERT_FALSE(result.drops.empty());
        for (const auto& drop : result.drops) {
            EXPECT_TRUE(drop->getRewardData());
            // Drops of types 1 and 3 carry exactly one id, the other types none.
            EXPECT_EQ(drop->uidList.size(), drop->type == 1 || drop->type == 3 ? 1u : 0u);
            // The set spans all 200 fights, so an id that the server gives out twice fails here
            // even if the fights are far apart.
            for (const std::string& id : drop->uidList) EXPECT_TRUE(uuids.insert(id).second);
            types.insert(drop->type);
        }
    }
    EXPECT_THAT(types, testing::IsSupersetOf({1, 3, 10, 40}));
}

TEST_F(FightTest, ANewLordWinsTheFirstChapterButNotTheThird) {
    for (const auto& [stage, wins] : campaignWins(sample("new"), "CP001")) EXPECT_EQ(wins, 10) << stage;
    EXPECT_EQ(campaignWins(sample("new"), "CP003").at("CP003_06"), 0);
}

// The lineup that the tutorial leaves behind, untrained: a promoted leader, his two companions and the first
// draw.
TEST_F(FightTest, TheSecondChapterIsWonButItsBossHitsBack) {
    const std::map<int32_t, std::string> firstDraws{{Constant::ALLIANCE_WEI, "wei17_03"},
                                                    {Constant::ALLIANCE_SHU, "shu06_03"},
                                                    {Constant::ALLIANCE_WU, "wu06_03"}};
    for (const auto& [kingdom, firstDraw] : firstDraws) {
        SCOPED_TRACE(firstDraw);
        auto player = *newPlayer("Beginner", kingdom);
        auto& leader = *player.allheros.front();
        // The last character of the id tells the stages of a card apart, so this puts the promoted
        // leader in place of the first one.
        leader.dataId.back() = '2';
        leader.lvCurr = 8;
        // Leaves place 0 free, which the first draw takes below, as it asks for no place.
        player.tacticalSlots = {"", "h1", "h2", "h3", "", ""};
        const Team lineup = Team::ofPlayer(player).reinforce(Fighter::ofMonster(firstDraw, 1));
        for (const auto& [stage, wins] : campaignWins(lineup, "CP002")) EXPECT_GE(wins, 9) << stage;

        const auto boss =
            Team::ofMonsters(*MonsterGroupManager::instance().readMonsterGroupData("NoIn012_3"));
        double healthLeft = 0;
        for (int seed = 0; seed < 50; ++seed) {
            // The loop runs over a member of the returned result, which keeps that result alive
            // until the loop ends.
            for (const auto& fighter : fight(lineup, boss, seed).own.fighters) {
                if (fighter)
                    healthLeft += std::max(0.0, double(fighter->health) / fighter->maxHealth) / (50 * 4);
            }
        }
        EXPECT_LT(healthLeft, 0.75);
        EXPECT_GT(healthLeft, 0.4);
    }
}

// Without any equipment: the generals of the start, the gift for level 5 and the first purple one.
TEST_F(FightTest, FiveGeneralsOfLevelTwelveUsuallyWinTheThirdChapter) {
    SUserInfo player = sample("new");
    for (const auto& hero : player.allheros) hero->lvCurr = 12;
    Team lineup = Team::ofPlayer(player);
    // Brings the lineup to five cards, both at the level that the player's own heroes were just
    // given.
    lineup.reinforce(Fighter::ofMonster("shu05_03", 12)).reinforce(Fighter::ofMonster("shu07_04", 12));
    for (const auto& [stage, wins] : campaignWins(lineup, "CP003")) EXPECT_GE(wins, 6) << stage;
}

TEST_F(FightTest, ThePracticePlayerHasStagesToWinAndToLose) {
    const auto wins = campaignWins(sample("practice"));
    // One battle out of ten may go the other way in both lists, so that a single unlucky seed
    // doesn't fail the test.
    for (const char* stage : {"CP003_06", "CP004_03", "hero01_03", "hero02_01"})
        EXPECT_GE(wins.at(stage), 9) << stage;
    for (const char* stage : {"CP005_06", "hero03_03"}) EXPECT_LE(wins.at(stage), 1) << stage;
}

TEST_F(FightTest, TheMasterFinishesTheCampaigns) {
    for (const auto& [stage, wins] : campaignWins(sample("master"))) EXPECT_GE(wins, 8) << stage;
}

}  // namespace
}  // namespace sandbox
