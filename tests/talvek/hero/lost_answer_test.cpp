/*
 * Breaks the connection around a request and checks that the client recovers. One parameterized
 * test runs its cases from scripts, with the same steps of preparing, asking, cutting and going
 * on. Two further tests stand alone: one compares the rows of a list with the client's data, the
 * other has the new login refused, so that the change isn't carried out at all.
 */
#include "talvek/core/display/control/list_panel.h"
#include "talvek/msg/login.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// The server carries out what the player asks for, but the link is cut before its answer comes. After the
// reconnection his screen shows how things stand, and he goes on from there.
struct LostAnswer {
    // The player is the account for playAs(), and the last three are scripts. What stands in ask
    // is the step whose answer gets lost, while prepare runs with its answers still coming. The
    // dialog about the reconnection is answered before goOn begins.
    const char *name, *player, *prepare, *ask, *goOn;

    // GoogleTest finds this through the type of the argument, and failures then show the name
    // instead of raw bytes.
    friend void PrintTo(const LostAnswer& lost, std::ostream* out) { *out << lost.name; }
};
struct LostAnswerTest : tests::GameTest, testing::WithParamInterface<LostAnswer> {};

// The names become part of the test names, so they have to be unique and made of letters, digits
// or underscores. The expected numbers show that a request has counted once: LevelUp ends at 31 +
// 2 = 33, and LeaderSkill still has 5 trainings after the learning and 4 after the next training.
INSTANTIATE_TEST_SUITE_P(
    Requests, LostAnswerTest,
    testing::Values(
        LostAnswer{"LevelUp", "practice",
                   "tap PanelHome.btnLevelup\n tap card_mouse\n step 500\n tap HeroListItem#1\n"
                   "tap auto_select_card_btn\n expect lvup_level +2",
                   "tap confirm_btn", "expect cur_level 33\n tap auto_select_card_btn\n expect lvup_level +"},
        LostAnswer{"Star", "master",
                   "tap PanelHome.btnStrengthen\n tap before_mc.card_mouse\n step 500\n"
                   "tap HeroDevelopRow:\"Feng Yulian\"\n expect after_mc +6",
                   "tap confirm_btn", "expect HeroHighStrengthenInfo.after_mc +1"},
        LostAnswer{
            "Evolution", "practice",
            "gm give 6 experience_05\n relogin\n tap PanelHome.btnLevelup\n tap card_mouse\n step 500\n"
            "tap HeroListItem#1\n tap auto_select_card_btn\n tap confirm_btn\n step 1500\n"
            "tap title_mc.btn_back\n tap PanelHome.btnUpgrade\n tap before_mc.card_mouse\n step 500\n"
            "tap HeroDevelopRow:\"Shen Beilu\"\n step 500",
            "tap confirm_btn", "expect HeroQualityUpInfo Tap to select generals"},
        LostAnswer{"StrongerWeapon", "practice",
                   "tap PanelHome.btnEquipment\n step 600\n scroll EquipBagListPanel EquipListItem:\"+3\"\n"
                   "tap EquipListItem:\"+3\"\n step 400",
                   "tap btn_strength_equip", "wait EquipBagListPanel"},
        LostAnswer{
            "Sale", "practice",
            "tap PanelHome.btnCardsBag\n step 800\n tap ListPage.BtnSell\n step 600\n tap BtnAutoSell\n"
            "step 800\n tap HeroListItem#1\n tap PickerPage.btn_confirm\n dialog Would you sell",
            "yes",
            "step 800\n tap HeroListItem#1\n tap PickerPage.btn_confirm\n dialog Would you sell\n yes\n"
            "dialog Sale successful"},
        LostAnswer{
            "LeaderSkill", "master",
            "tap PanelHome.btnHeroSkill\n step 500\n tap mouse1\n tap btn_leader_skill_free\n"
            "expect times_num 5\n tap hero.card_mouse\n step 500\n tap HeroListItem#1\n step 800\n"
            "tap btn_leader_skill_confirm\n step 400",
            "tap chooser.row2",
            "expect times_num 5\n absent chooser.row2\n tap btn_leader_skill_free\n expect times_num 4"},
        LostAnswer{"BookOfASlot", "practice", "tap PanelHome.\"31\"\n tap gear.artofwar_mouse\n step 800",
                   "tap ArtOfWarBookItem#2",
                   "step 500\n tap PanelArtOfWar.btn_back\n wait HeroDetailSlotInfo.artofwar_info"},
        LostAnswer{"Formation", "master", "tap PanelHome.battleArrayMc\n step 900", "tap BasalticMouse",
                   "wait BasalticRing\n absent DefaultRing\n step 900\n tap DefaultMouse\n"
                   "gone PanelBattleArray"}),
    [](const auto& info) { return info.param.name; });

TEST_P(LostAnswerTest, TheScreenFollowsAndThePlayerGoesOn) {
    playAs(GetParam().player);
    start();
    play(GetParam().prepare);
    holdAnswers();
    // The step gives the request time to reach the server before the cut. The answers are released
    // after the cut, when they can no longer arrive by the old link.
    play(std::string(GetParam().ask) + "\n step 100");
    cutLink();
    releaseAnswers();
    play(std::string("yes\n") + GetParam().goOn);
}

TEST_F(LostAnswerTest, AGuardHasLeftTheBagToWhichThePlayerReturns) {
    start();
    play(
        "tap PanelHome.btnCardsBag\n step 800\n tap CardsBagHeroItem#2\n step 300\n tap tabs.mouse2\n"
        "tap bodyguard_hero0.mouseMc\n step 300\n tap HeroListItem#1\n step 600");
    holdAnswers();
    play("yes\n step 100");
    cutLink();
    releaseAnswers();
    play("yes\n expect HeroDetailOtherInfo.bodyguard_hero0.propValue +\n tap HeroDetailOtherInfo.btn_back");
    play("wait CardsBagHeroItem\n step 800");
    // A parent of another type makes the cast throw, which fails the test. The list must have as
    // many rows as the user now has heroes, so a row left over for the guard would show.
    const auto& rows = dynamic_cast<ListPanel&>(*driver().node("CardsBagHeroItem").parent());
    EXPECT_EQ(rows.totalItemLength(), std::ssize(user().heros()));
}

TEST_F(LostAnswerTest, ADroppedHeroGoesBackWhenTheServerNeverHearsOfIt) {
    start();
    // Looks the card up anew at each call, so the position is that of the node on the screen at
    // that moment.
    const auto place = [this] { return driver().node("PanelHome.posCard0").x(); };
    const double rest = place();
    SLoginResponse refusal;
    refusal.stats = SLoginResponse::WRONG_REPEAT_LOGIN;
    // The login of start() is over by now, so the refusal meets the one that follows the cut.
    answerNext<CMsgLogin>(refusal);
    cutLink();
    play("drag PanelHome.posCard0 PanelHome.slot4\n dialog Repeated\n yes\n step 1000");
    EXPECT_EQ(place(), rest);
}

}  // namespace
}  // namespace talvek
