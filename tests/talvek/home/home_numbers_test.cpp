/*
 * Plays on other screens and then checks that home has caught up. The parameterized test takes its
 * player and steps from an Errand, notes the power beforehand and compares home's number with it
 * afterwards. The badge tests cover two other ways for home to change: an answer that arrives
 * late, and a new login at a higher level.
 */
#include <gmock/gmock.h>

#include "talvek/home/home_module.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// Something that the player does on other screens, and that home must show when he is back.
struct Errand {
    const char *name, *player, *steps;

    // GoogleTest finds this function by its argument type and prints the name instead of the raw
    // bytes of the struct.
    friend void PrintTo(const Errand& errand, std::ostream* out) { *out << errand.name; }
};
struct HomeNumbersTest : tests::GameTest, testing::WithParamInterface<Errand> {
    // Steps the game before reading, so that a number that is still changing can settle.
    std::string shown(const char* number) {
        driver().step(1000);
        return driver().text(std::string("PanelHome.") + number);
    }
};

INSTANTIATE_TEST_SUITE_P(
    Errands, HomeNumbersTest,
    testing::Values(
        Errand{"ALeaderSkillIsLearned", "master",
               "tap PanelHome.btnHeroSkill\n step 500\n tap mouse1\n tap btn_leader_skill_free\n"
               "expect times_num 5\n tap hero.card_mouse\n step 500\n tap HeroListItem#1\n step 800\n"
               "tap btn_leader_skill_confirm\n step 400\n tap chooser.row2\n gone chooser\n step 500\n"
               "tap hero.slot2\n wait slot2.active\n tap PanelLeaderSkill.btn_back\n wait PanelHome"},
        Errand{"AGuardIsEquipped", "practice",
               "tap PanelHome.CardLarge:\"42\"\n tap tabs.mouse2\n tap bodyguard_hero1.mouseMc\n yes\n step "
               "800\n"
               "tap bodyguard_hero1.mouseMc\n step 400\n tap HeroListItem#1\n yes\n step 800\n"
               "tap bodyguard_hero1.EquipMouseMc\n step 400\n tap EquipListItem#1\n yes\n step 800\n"
               "tap teamInfo.btn_back\n wait PanelHome"}),
    [](const auto& info) { return info.param.name; });

TEST_P(HomeNumbersTest, HomeShowsThePowerThatItBrings) {
    playAs(GetParam().player);
    start();
    const int before = user().readFightingNumber();
    play(GetParam().steps);
    // Without this check an errand that changed nothing would pass, because the old number would
    // still match.
    EXPECT_NE(user().readFightingNumber(), before);
    EXPECT_EQ(shown("fight_num"), std::to_string(user().readFightingNumber()));
}

struct HomeBadgesTest : tests::GameTest {};

TEST_F(HomeBadgesTest, AnAnswerThatComesAfterThePlayerIsBackChangesThem) {
    start();
    play(
        "expect EquipTitleText 20/\n tap PanelHome.btnEquipment\n step 600\n tap btn_sell\n step "
        "800\n"
        "tap EquipUpgradeMaterialItem#1\n tap PickerPage.btn_confirm\n step 600");
    // The answer to the sale is held back until home is already up, so the count can go from 20 to
    // 19 only if home takes in an answer that arrives later.
    holdAnswers();
    play("yes\n step 100");
    HomeModule::instance().showPanelHome();
    releaseAnswers();
    play("expect EquipTitleText 19/");
}

TEST_F(HomeBadgesTest, AButtonThatALaterLoginOpensShowsItsCount) {
    // The exchange puts level 3 in place for the first login and keeps the real level for the
    // second.
    const int level = std::exchange(player().level, 3);
    start();
    play("absent PanelHome.OfficialRankTitleText");
    player().level = level;
    playerMayDiffer("level");
    play("relogin\n wait PanelHome.OfficialRankTitleText");
}

}  // namespace
}  // namespace talvek
