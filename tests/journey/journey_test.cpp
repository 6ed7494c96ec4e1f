#include <cstdlib>

#include "stage/clock.h"
#include "stage/world.h"
#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/guide/guide_data.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/login/reward/login_reward_data.h"
#include "talvek/skill/skill_data.h"
#include "tests/journey/routines.h"
#include "tests/support/game_test.h"
#include "tests/support/promises.h"

// A new lord plays the game as a person would: three sittings a day, each until his energy is used up. Nobody
// helps him; between the sittings only the clock moves. docs/journey.md tells how to run it and read it.
namespace journey {
namespace {

using namespace talvek;

constexpr int battlesInARow = 6;  // unless a new level comes between

enum class Pace { betweenBattles, eachSitting, daily, dailyWhenTired };

struct Habit {
    const char* name;
    void (*routine)(Lord&);
    Pace pace;
    int openLevel = 1;
    std::vector<std::string> features = {};  // what the diary must have seen of it in the end
};

// In the order in which he sees to them, which is also that of their claims on his money.
std::vector<Habit> habits() {
    using enum Pace;
    const auto lock = [](const char* name) { return lookUp(GuideManager::instance().mapOpenLevel, name); };
    const int rewards = lock("GUIDE_REWARD"), mall = lock("GUIDE_MALL"), rivals = lock("GUIDE_PVP");
    const int books = ArtOfWarManager::instance().needLevel;
    // clang-format off
    return {
        {"login reward", claimLoginReward, daily, CumulativeLoginRewardManager::instance().openLevel, {"login reward"}},
        {"bonuses", claimBonuses, eachSitting, rewards, {"bonuses"}},
        {"mail", readMail, daily, rewards, {"mail"}},
        {"codes", enterCodes, daily, lock("GUIDE_FRIEND"), {"gift code", "invitation"}},
        {"VIP", becomeVip, daily, mall, {"purchase", "VIP gift", "top-up bonus"}},
        {"items", useItems, betweenBattles, 1, {"chests", "food"}},
        {"store", visitStore, dailyWhenTired, mall, {"store"}},
        {"draws", drawCards, betweenBattles, mall, {"gold draw", "loyalty draw"}},
        {"fragments", joinFragments, betweenBattles, lock("GUIDE_FRAGMENT"), {"fragments"}},
        {"lineup", arrangeLineup, betweenBattles, 1, {"lineup"}},
        {"formations", openFormation, betweenBattles, 1, {"formation"}},
        {"office", serveInOffice, eachSitting, lock("GUIDE_RANK"), {"promotion", "salary", "patrol"}},
        {"evolution", evolveHeroes, betweenBattles, lock("GUIDE_QUALITY"), {"evolution"}},
        {"stars", strengthenHeroes, betweenBattles, lock("GUIDE_STRENGTHEN"), {"stars", "beyond the stars"}},
        {"guards", appointGuards, betweenBattles, HeroGuardManager::instance().guardExtraData->guardOpenUserLevel, {"bodyguard"}},
        {"taking apart", takeHeroApart, daily, lock("GUIDE_FRAGMENT"), {"taking heroes apart"}},
        {"level-up", levelUpHeroes, betweenBattles, 1, {"hero level-up"}},
        {"hero sale", sellHeroes, betweenBattles, 1, {"selling heroes"}},
        {"leader skill", trainLeaderSkill, eachSitting, LeaderSkillManager::instance().levelLimit, {"leader skill"}},
        {"wearing", wearEquipment, betweenBattles, 1, {"equipment"}},
        {"breakthrough", breakEquipmentThrough, betweenBattles, 1, {"breakthrough"}},
        {"tempering", temperEquipment, betweenBattles, 1, {"tempering"}},
        {"equipment sale", sellEquipment, betweenBattles, 1, {"selling equipment"}},
        {"fusing", fuseBooks, eachSitting, books, {"fusing books"}},
        {"practice", practiseBooks, eachSitting, books, {"book practice"}},
        {"books", handOutBooks, eachSitting, books, {"books"}},
        {"book level-up", levelUpBooks, eachSitting, books, {"book level-up"}},
        {"book trade", tradeBooks, eachSitting, books, {"taking books apart", "letter exchange"}},
        {"mystery shop", visitMysteryShop, eachSitting, lock("GUIDE_RANDOMSHOP"), {"mystery shop"}},
        {"exchange", visitExchange, eachSitting, mall, {"exchange"}},
        {"smithy", strengthenEquipment, betweenBattles, 1, {"strengthening equipment"}},
        {"friends", meetFriends, daily, lock("GUIDE_FRIEND"), {"friends", "gifts", "friendly fight"}},
        {"arena", fightInArena, eachSitting, rivals, {"arena", "arena rewards"}},
        {"last blood", fightLastBlood, daily, rivals, {"last blood", "last blood rewards"}},
        {"boss", attackWorldBoss, daily, rivals, {"world boss", "boss rewards"}},
        {"ranking", enterPowerRanking, daily, rivals, {"power ranking"}},
        {"sweep", sweepHeroStages, daily, lock("GUIDE_BATTLE_HERO"), {"sweep"}},
    };
    // clang-format on
}

class JourneyTest : public tests::GameTest {
  protected:
    void begin(const std::string& kingdom) {
        // Each side counts the stamina's seconds from a moment of its own. In three weeks it comes to pass
        // that a point is gained just before a fight is paid for on one side, and just after it on the other.
        playerMayDiffer("energy");
        launch();
        if (const char* seed = std::getenv("TALVEK_SEED")) server().dice.seed(std::stoull(seed));
        driver().enlist("Wanderer", kingdom);
        lord_.emplace(driver());
        driver().followGuide("step_n13", 3);
        diary().noteFirst("the tutorial is behind him");
    }

    Diary& diary() { return lord_->diary; }

    // Until the energy is used up, or he has come as far as the test wants him to.
    void playSitting(const std::function<bool()>& isEnough) {
        lord_->powerAtDefeat.clear();
        for (bool hasFought = true; hasFought && !isEnough();) {
            for (const Habit& habit : habits()) {
                if (user().level < habit.openLevel || broken_.contains(habit.name)) continue;
                if (habit.pace == Pace::dailyWhenTired && user().energy() >= 20) continue;
                if (habit.pace == Pace::betweenBattles || done_[habit.pace].insert(habit.name).second)
                    perform(habit.name, habit.routine);
            }
            hasFought = false;
            perform("battles", [&](Lord& lord) {
                const int level = user().level;
                for (int left = battlesInARow; left > 0 && user().level == level; --left) {
                    if (!hasRoomForDrops() || !fightNextBattle(lord)) break;
                    hasFought = true;
                }
            });
            server().received.clear();
        }
        lord_->goHome();
    }

    // He plays at eight, at noon and at half past seven in the evening.
    void waitForNextSitting() {
        const double now = std::fmod(gameClock().wallTime() / 3'600'000, 24);
        const double next = now < 12 ? 12 : now < 19.5 ? 19.5 : 24 + 8;
        done_[Pace::eachSitting].clear();
        if (next > 24) {
            diary().note("good night: " + belongings());
            diary().beginDay();
            done_.clear();
        }
        // Compared now, because each side begins a new day only when it is next asked.
        checkPlayer(server(), driver());
        passHours(next - now);
        diary().correctPlayTime((now - next) * 3'600'000);
        driver().logInAgain();
    }

    std::vector<std::string> unusedFeatures() {
        std::vector<std::string> unused{"campaign", "hero campaign", "event campaign", "reinforcement"};
        for (const Habit& habit : habits())
            unused.insert(unused.end(), habit.features.begin(), habit.features.end());
        std::erase_if(unused, [this](const auto& feature) { return diary().first(feature).has_value(); });
        return unused;
    }

  private:
    static stage::Clock& gameClock() { return stage::World::current().get<stage::Clock>(); }

    static bool hasRoomForDrops() {
        return std::ssize(user().heros()) < user().getMaxHeroBagAmount() &&
               std::ssize(user().equips) < user().getMaxEquipBagAmount();
    }

    static std::string belongings() {
        std::string text =
            std::to_string(user().money()) + " money, " + std::to_string(user().cash()) + " gold";
        for (const auto& hero : user().heroSlots) {
            if (hero)
                text += ", " + hero->dataId + " " + std::to_string(hero->lvCurr) + "+" +
                        std::to_string(hero->strengthenLv);
        }
        return text;
    }

    // A routine that fails is given up, so that one run shows all that do.
    void perform(const std::string& name, const std::function<void(Lord&)>& routine) {
        try {
            routine(*lord_);
        } catch (const Lord::LedAway&) {
            diary().note("the counsellor shows him something");
            perform(name, routine);
        } catch (const stage::Driver::Failure& failure) {
            std::string screen = driver().text("UIMain");
            std::ranges::replace(screen, '\n', '|');
            ADD_FAILURE() << name << ": " << failure.what() << "\nThe screen says: " << screen;
            driver().savePicture(name + ".png");
            if (!broken_.insert(name).second) throw;
            lord_->goHome();
        }
    }

    std::optional<Lord> lord_;
    std::map<Pace, std::set<std::string>> done_;
    std::set<std::string> broken_;
};

TEST_F(JourneyTest, TheFirstSitting) {
    begin("shu");
    playSitting([] { return user().level >= 11; });
    diary().printSummary();
    EXPECT_GE(user().level, 11);
    for (const char* feature :
         {"bonuses", "mail", "lineup", "hero level-up", "equipment", "friends", "reinforcement"})
        EXPECT_TRUE(diary().first(feature)) << feature;
    EXPECT_GE(tests::keepPromises(driver()).size(), 5U);
}

// Takes minutes without the sanitizers, so the suite leaves it out: tools/journey runs it.
TEST_F(JourneyTest, DISABLED_TheWholeGame) {
    constexpr int mostDays = 21;
    const auto isThrough = [&] { return hasFinishedCampaign() && unusedFeatures().empty(); };
    const char* kingdom = std::getenv("TALVEK_KINGDOM");
    begin(kingdom ? kingdom : "wei");
    for (playSitting(isThrough); !isThrough() && diary().now().day <= mostDays; playSitting(isThrough))
        waitForNextSitting();
    diary().printSummary();

    EXPECT_TRUE(hasFinishedCampaign());
    EXPECT_THAT(unusedFeatures(), testing::IsEmpty());
    EXPECT_LE(diary().longestLull(60), 10);
    for (const char* chapter : {"CP003", "CP004"}) EXPECT_LE(diary().longestFight(chapter), 45) << chapter;
    for (const char* rivals : {"arena", "friends"}) EXPECT_LE(diary().longestFight(rivals), 30) << rivals;
    for (const char* rivals : {"arena", "last blood"}) {
        const auto [won, lost] = diary().tally(rivals);
        EXPECT_GE(won, (won + lost) / 5) << rivals;
        EXPECT_GT(lost, 0) << rivals;
    }

    // A day later, when all that is given or allowed daily waits for him again.
    passHours(24);
    driver().logInAgain();
    const auto kept = tests::keepPromises(driver());
    EXPECT_GE(kept.size(), 15U) << testing::PrintToString(kept);
}

}  // namespace
}  // namespace journey
