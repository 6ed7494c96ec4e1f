/*
 * Plays the tutorial by tapping where its pointers lie, and checks that it ends well in spite of
 * kills, new logins, cut links and lost messages. The tests prepare the server's player with
 * player() before start, and then read user(), above all guideStep, which holds the saved step of
 * each guide. followUntil taps on until a step is saved, and the loops that disturb a run watch
 * the same map. Level, heroes and empty slots at the end show that nothing was lost on the way.
 */
#include "talvek/msg/guide.h"

#include <cstdlib>
#include <set>

#include "talvek/global/project_setting_manager.h"
#include "talvek/guide/guide_module.h"
#include "talvek/hero/hero.h"
#include "talvek/home/home_module.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/battle.h"
#include "talvek/msg/lottery.h"
#include "talvek/ui/guide/panel_guide.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::ElementsAre;

struct GuideTest : tests::GameTest {
    void startAsBeginner() {
        playAs("new");
        player().guideStep.clear();
        start();
    }

    // Also checks that each pointer lies on what it names.
    void followUntil(const std::string& guideId, int step) {
        // Not every step is saved, so a later one than the wanted step ends the loop too.
        for (int taps = 0; !user().guideStep.contains(guideId) || user().guideStep.at(guideId) < step;
             ++taps) {
            // A failed ASSERT leaves this method alone; the test that called it goes on.
            ASSERT_LT(taps, 300);
            // Which kind of pointer is up isn't known here. One that isn't there casts to null and
            // is skipped.
            for (const char* name : {"PanelGuideCircle", "PanelGuideRectangle", "PanelGuideNoClick"}) {
                if (const auto pointer = std::dynamic_pointer_cast<PanelGuide>(driver().find(name)))
                    EXPECT_TRUE(pointer->isOnTarget()) << driver().tree("layer02", 2);
            }
            driver().followGuide();
        }
    }

    // In the order of sending. The first five characters are cut off: step_n01 with step 4 becomes
    // n01=4.
    std::vector<std::string> saves() {
        std::vector<std::string> all;
        for (const auto& save : requests<CGuideStepRequest>())
            all.push_back(save->guideId.substr(5) + "=" + std::to_string(save->step));
        return all;
    }

    bool isGuided() { return !driver().node("guideLayer").children().empty(); }
};

struct KingdomCase {
    const char* kingdom;
    const char* counsellor;
    int lottery;
    int width, height;
};
void PrintTo(const KingdomCase& row, std::ostream* out) {
    *out << row.kingdom;
}
struct NewLordTest : GuideTest, testing::WithParamInterface<KingdomCase> {};

// The practice server counts the lessons of the second chapter as taken.
TEST_P(NewLordTest, IsLedToTheEndByPointersAlone) {
    const KingdomCase& row = GetParam();
    setWindow(row.width, row.height);
    launch();
    driver().enlist("Beginner", row.kingdom);
    driver().expect("PanelGuideBossChat", row.counsellor);
    // n13=3 is the last save of the run; one more tap clears away what is still shown.
    followUntil("step_n13", 3);
    driver().followGuide();

    EXPECT_THAT(saves(), ElementsAre("n01=4", "n01=5", "n02=7", "n02=8", "n03=3", "n03=4", "n04=4", "n04=5",
                                     "n05=4", "n06=4", "n07=3", "n07=4", "n08=3", "n08=4", "n13=2", "n13=3"));
    // The regex has to match the whole id: for shu, shu01_02 fits and shu01_01 doesn't.
    EXPECT_THAT(user().heroSlots[2]->dataId, testing::MatchesRegex(row.kingdom + std::string(".._02")))
        << "a leader of his kingdom, promoted";
    EXPECT_EQ(std::ranges::count(user().heroSlots, nullptr), 1);
    EXPECT_EQ(lastRequest<CLotteryRequest>().lotteryType, row.lottery);
    EXPECT_EQ(user().level, 8);
    EXPECT_TRUE(driver().sees("PanelHome"));
    EXPECT_FALSE(isGuided());
    play("tap btn_battle\n tap btn_home\n step 500");
    EXPECT_FALSE(isGuided());
}

// Each kingdom is played in another shape of window, from 3:4 to the narrow 1080 by 2340, so that
// the pointers are checked against their targets in all three.
INSTANTIATE_TEST_SUITE_P(Kingdoms, NewLordTest,
                         testing::Values(KingdomCase{"wei", "Qiao Wenshu", 3, 540, 960},
                                         KingdomCase{"shu", "Zhu Heming", 2, 768, 1024},
                                         KingdomCase{"wu", "Lin Zhaoxia", 2, 1080, 2340}),
                         [](const auto& info) { return info.param.kingdom; });

// Each run gets one tap further than the last before it is killed, and begins anew wherever a step was saved.
struct KilledTest : GuideTest, testing::WithParamInterface<std::pair<std::string, std::string>> {};

TEST_P(KilledTest, GoesOnAfterAKillAtAnyStep) {
    const auto [from, to] = GetParam();
    startAsBeginner();
    playerMayDiffer();  // in mid-battle the server is a wave ahead
    if (!from.empty()) followUntil(from, 1);
    // If a step takes three taps, the runs have one, two and three of them, and the third run
    // saves. taps is then set to 0, the loop makes it 1, and the next step is tried in the same
    // way. So the client is killed after each tap between two saves.
    for (int taps = 1; !user().guideStep.contains(to); ++taps) {
        ASSERT_LT(taps, 30) << "no step is saved any more";
        const auto before = user().guideStep;
        for (int tap = 0; tap < taps && user().guideStep == before; ++tap) driver().followGuide();
        if (user().guideStep != before) taps = 0;
        restart();
        // A battle that was under way goes on after the restart, and the pointers have to wait for
        // it.
        if (driver().sees("GpuFightPanel")) EXPECT_FALSE(isGuided()) << "over the battle that goes on";
    }
    followUntil("step_n14", 1);
    EXPECT_EQ(user().level, 9) << "every battle was won";
    EXPECT_EQ(user().heroSlots[2]->dataId, "shu01_02");
}

// Each stretch begins where the one before it ends, so together they cover the whole line, and
// each can run alone. They are named after their end, as the empty start of the first can't be a
// name.
INSTANTIATE_TEST_SUITE_P(Stretches, KilledTest,
                         testing::Values(std::pair("", "step_n02"), std::pair("step_n02", "step_n05"),
                                         std::pair("step_n05", "step_n08"), std::pair("step_n08", "step_n11"),
                                         std::pair("step_n11", "step_n14")),
                         [](const auto& info) { return info.param.second; });

// The same from the cover, in one run of the client.
TEST_F(GuideTest, GoesOnAfterALoginAtAnyStep) {
    startAsBeginner();
    playerMayDiffer();  // in mid-battle the server is a wave ahead
    // Counts its taps like KilledTest, but the client lives on, so anything that the old session
    // left in memory would show.
    for (int taps = 1; !user().guideStep.contains("step_n05"); ++taps) {
        ASSERT_LT(taps, 30) << "no step is saved any more";
        const auto before = user().guideStep;
        for (int tap = 0; tap < taps && user().guideStep == before; ++tap) driver().followGuide();
        if (user().guideStep != before) taps = 0;
        driver().logInAgain();
    }
    EXPECT_TRUE(isGuided());
}

// The link is cut before one tap, or before each. Neither the tutorial nor what it teaches may suffer.
struct CutLinkTest : GuideTest, testing::WithParamInterface<int> {
    // No count of taps is negative, so this can't be mistaken for a single tap.
    static constexpr int each = -1;
};

TEST_P(CutLinkTest, CostsTheTutorialNothing) {
    launch();
    driver().enlist("Beginner", "shu");
    playAs("Beginner");
    int taps = 0;
    for (; GuideModule::instance().needsScreen(); ++taps) {
        ASSERT_LT(taps, 400);
        // The cut comes before the tap, so the tap itself meets the dead link. A number cuts the
        // run once, before that tap.
        if (GetParam() == each || GetParam() == taps) cutLink();
        driver().followGuide();
    }
    std::cout << taps << " taps" << std::endl;  // so many single cuts are possible
    EXPECT_EQ(user().level, 8) << "every battle was won";
    EXPECT_EQ(user().heroSlots[2]->dataId, "shu01_02");
    EXPECT_EQ(std::ranges::count(user().heroSlots, nullptr), 1);
}

INSTANTIATE_TEST_SUITE_P(BeforeEachTap, CutLinkTest, testing::Values(CutLinkTest::each));

// One run for each tap takes long: TALVEK_CUTS=74 plays them.
int singleCuts() {
    // Without the variable, or with a text that is no number, this gives 0 and the range below is
    // empty. 74 gives the taps 0 to 73, as Range leaves out its end.
    const char* const wanted = std::getenv("TALVEK_CUTS");
    return wanted ? std::atoi(wanted) : 0;
}
GTEST_ALLOW_UNINSTANTIATED_PARAMETERIZED_TEST(CutLinkTest);
INSTANTIATE_TEST_SUITE_P(BeforeOneTap, CutLinkTest, testing::Range(0, singleCuts()));

// Each tap that asks the server for something needs a new login, and the first one is refused. The same
// pointer then waits again, and its second tap sends the lesson with its step.
struct RefusedLoginTest : GuideTest {
    void followUntilBegun(const std::string& guideId) {
        SLoginResponse refusal;
        refusal.msgNum = MessageType::S_LOGIN_RESPONSE;
        refusal.stats = SLoginResponse::WRONG_REPEAT_LOGIN;
        // Serves a single login, so the refusal is set anew each time it was used up.
        answerNext<CMsgLogin>(refusal);
        for (int taps = 0; !user().guideStep.contains(guideId); ++taps) {
            ASSERT_LT(taps, 400);
            if (!driver().sees("GpuFightPanel")) cutLink();  // there, only the rest of the battle is lost
            driver().followGuide();
            // Without the dialog no login was refused. The refusal is still waiting then, so it
            // isn't set again.
            if (!driver().sees("PanelCommonConfirm")) continue;
            play("dialog Repeated login\n yes");
            driver().followGuide();
            answerNext<CMsgLogin>(refusal);
        }
        // One refusal is left over from the loop. This login takes it up, so that the test doesn't
        // end with it pending.
        cutLink();
        LoginModule::instance().connectServer();
        play("dialog Repeated login\n yes");
    }
};

TEST_F(RefusedLoginTest, CostsTheMainLineNothing) {
    startAsBeginner();
    followUntilBegun("step_n14");
    EXPECT_EQ(user().level, 9) << "every battle was won";
    EXPECT_EQ(user().heroSlots[2]->dataId, "shu01_02");
    EXPECT_EQ(std::ranges::count(user().heroSlots, nullptr), 1);
}

TEST_F(RefusedLoginTest, CostsStrengtheningNothing) {
    player().guideStep.erase("step_s03");
    player().guideStep.erase("step_s04");
    start();
    followUntilBegun("step_s04");
}

// What a tap has sent is lost together with the link. The next login brings the pointer back.
TEST_F(GuideTest, ARequestThatIsLostOnTheWayCostsNoLesson) {
    startAsBeginner();
    bool isLost = false;
    // Logins get through, or the client could never come back. isLost is read at each request, so
    // the loop can switch the loss on for a single tap.
    server().interceptRequest = [&](auto&, const NetMessage& request) {
        return isLost && !dynamic_cast<const CMsgLogin*>(&request);
    };
    std::map<std::string, int32_t> lastLoss;
    for (int taps = 0; !user().guideStep.contains("step_n14"); ++taps) {
        ASSERT_LT(taps, 400);
        const auto steps = user().guideStep;
        // One loss for each state of the saved steps: the tap that repeats the lost request gets
        // through, or the same step would be lost for ever. Battles are left out.
        isLost = !driver().sees("GpuFightPanel") && steps != lastLoss;
        driver().followGuide();
        if (!std::exchange(isLost, false)) continue;
        cutLink();
        driver().step(300);
        if (!driver().sees("PanelCommonConfirm")) continue;  // nothing was awaited
        play("dialog Unstable network\n yes");
        // Not reached when nothing was awaited, so that the next tap is tried instead.
        lastLoss = steps;
    }
    EXPECT_EQ(user().level, 9) << "every battle was won";
    EXPECT_EQ(user().heroSlots[2]->dataId, "shu01_02");
    EXPECT_EQ(std::ranges::count(user().heroSlots, nullptr), 1);
}

// The server has fought the first wave of each battle, but its answer is lost. The next login goes on with
// the second one, and nobody talks over it.
TEST_F(CutLinkTest, ABattleWhoseStartWasLostComesBeforeTheTutorial) {
    startAsBeginner();
    std::set<std::string> resumed;
    for (int taps = 0; !user().guideStep.contains("step_n14"); ++taps) {
        ASSERT_LT(taps, 400);
        const bool starts = driver().sees("PanelTactical") && driver().sees("PanelGuideCircle");
        if (starts) holdAnswers();
        driver().followGuide();
        if (!starts) continue;
        cutLink();
        play("dialog Unstable network\n yes\n step 3000");
        if (driver().sees("GpuFightPanel")) {
            EXPECT_FALSE(isGuided()) << lastRequest<CNewBattle>().instanceID;
            resumed.insert(lastRequest<CNewBattle>().instanceID);
        } else {
            play("tap PanelTactical.btn_back");  // the only wave is won
        }
    }
    // Without this, a run in which no battle was ever resumed would pass too.
    EXPECT_THAT(resumed, testing::IsSupersetOf({"NoIn008", "NoIn012"}));
    EXPECT_EQ(user().level, 9) << "every battle was won";
}

TEST_F(GuideTest, AFriendsLinkWaitsForItsEnd) {
    playAs("new");
    player().guideStep.erase("step_n14");
    start();
    play("open http://example.com/?fenla_gamertag=LORD05\n step 5000");
    EXPECT_FALSE(driver().sees("PanelFriends"));
    followUntil("step_n14", 1);
    play("wait FriendInfo 5000\n tap btn_add_to_friend\n yes");
}

TEST_F(GuideTest, AFriendsLinkTakesThePlaceOfTheLastPointer) {
    playAs("new");
    player().guideStep.erase("step_n13");
    start();
    play("open http://example.com/?fenla_gamertag=LORD05");
    followUntil("step_n13", 3);
    play("wait FriendInfo 5000\n tap btn_add_to_friend\n yes");
}

TEST_F(GuideTest, AFriendsLinkInterruptsNoLineThatIsSaidOnce) {
    player().guideStep.erase("step_s05");
    start();
    play("tap PanelHome.btnCelebration\n wait PanelGuideBossChat");
    play("open http://example.com/?fenla_gamertag=LORD05\n step 5000\n expect PanelGuideBossChat");
    driver().followGuide();
    play("wait FriendInfo 5000");
}

TEST_F(GuideTest, StrengtheningIsTaughtAndTheBattleTabThenOnlySuggested) {
    player().guideStep.erase("step_s03");
    player().guideStep.erase("step_s04");
    start();
    followUntil("step_s03", 7);
    driver().followGuide();
    driver().followGuide();
    driver().waitFor("PanelGuideNoClick");
    // Nobody taps here: the suggestion goes away by itself, and no step of it is saved yet.
    driver().waitUntilGone("PanelGuideNoClick");
    EXPECT_THAT(saves(), ElementsAre("s03=6", "s03=7"));

    play("tap btn_battle\n tap btn_home");
    followUntil("step_s04", 1);
    EXPECT_TRUE(driver().sees("PanelBattle"));
}

TEST_F(GuideTest, WithNobodyReadyForAStarTheGuideEndsWithAWord) {
    playAs("new");
    player().level = 14;
    player().guideStep.erase("step_s03");
    start();
    followUntil("step_s03", 7);
    driver().expect("PanelGuideBossChat", "Nobody is ready");
    EXPECT_THAT(saves(), ElementsAre("s03=7"));
}

TEST_F(GuideTest, SomeLinesAreSaidOnce) {
    for (const char* guideId : {"step_s01", "step_s02", "step_s05", "step_s06"})
        player().guideStep.erase(guideId);
    start();
    // The rows build on each other: what was said in one is saved and keeps the same hook silent
    // later, as with S01 at level 10 the second time.
    struct Case {
        void (GuideModule::*hook)();
        int level;
        bool speaks;
    };
    for (const auto& [hook, level, speaks] :
         {Case{&GuideModule::showGuideStepS01, 11, false}, Case{&GuideModule::showGuideStepS01, 10, true},
          Case{&GuideModule::showGuideStepS01, 10, false}, Case{&GuideModule::showGuideStepS02, 9, false},
          Case{&GuideModule::showGuideStepS02, 11, true}, Case{&GuideModule::checkCelebrationGuide, 1, true},
          Case{&GuideModule::checkEventBattleGuide, 1, true},
          Case{&GuideModule::checkEventBattleGuide, 1, false}}) {
        // The level is pretended for the hook alone and put back before the game steps on.
        const int trueLevel = std::exchange(user().level, level);
        (GuideModule::instance().*hook)();
        user().level = trueLevel;
        driver().step(300);
        EXPECT_EQ(isGuided(), speaks) << level;
        // The line has to go, or the next row would find it and count as guided.
        if (speaks) driver().followGuide();
    }
    EXPECT_THAT(saves(), ElementsAre("s01=1", "s02=1", "s05=1", "s06=1"));
}

TEST_F(GuideTest, AFullLineupDoesNotHoldUpTheGuidesAfterIt) {
    playAs("master");
    player().guideStep.erase("step_n08");
    player().guideStep.erase("step_n14");
    start();
    followUntil("step_n14", 1);
    // With a full lineup the guide is still closed at 4, the step that ends it in a new lord's
    // run.
    EXPECT_EQ(user().guideStep.at("step_n08"), 4);
}

TEST_F(GuideTest, TheSettingsSwitchItOff) {
    start();
    const_cast<ProjectSettingManager&>(ProjectSettingManager::instance()).guideDisable = true;
    // n01 is set to 4, one short of the 5 that a full run saves, so a guide is due and its absence
    // comes from the setting.
    const auto steps = std::exchange(user().guideStep, {{"step_n01", 4}});
    HomeModule::instance().showPanelHome();
    driver().step(500);
    EXPECT_FALSE(isGuided());
    EXPECT_THAT(saves(), testing::IsEmpty());
    // The made-up steps were the client's alone; the true ones go back before the test ends.
    user().guideStep = steps;
}

}  // namespace
}  // namespace talvek
