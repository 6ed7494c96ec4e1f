#include "talvek/confirm/confirm_module.h"
#include "talvek/monster/monster_data.h"
#include "tests/talvek/battle_scene/scene_fixture.h"

namespace talvek {
namespace {

// Drives the scene as the campaign does.
struct WavesTest : tests::SceneFixture {
    void SetUp() override {
        SceneFixture::SetUp();
        start();
        auto& made = FightScreen::instance().createScene();
        made.cbMarchStart = {this, "march", [this] { ++marches; }};
        made.cbWaveFinished = {this, "won", [this] { ++wavesWon; }};
        made.cbNextWave = {this, "go", [this] { ++presses; }};
        made.cbFightEnds = {this, "end", [](bool) { FightScreen::instance().leave(); }};
    }

    void startWave(int32_t wave, const sandbox::FightResult& fight) {
        SBattleStart message;
        message.currentWave = wave;
        fight.fill(message);
        scene().initFight(message, 1, {&FightScreen::instance(), &FightScreen::show}, "no_such_place", 2);
    }
    static void sendSequence(const sandbox::FightResult& fight) {
        SBattleSequence message;
        fight.fill(message);
        scene().processFightSequence(message);
    }
    void waitForWonWave() {
        driver().until([this] { return wavesWon > 0; }, "the wave's end", longestFight);
    }

    static std::shared_ptr<SRewardInfo> dropOfType(int32_t type) {
        for (const auto& [strategyId, box] : MonsterGroupManager::instance().mapReward) {
            for (const auto& reward : contentsOf<RewardData>(box)) {
                if (reward->type != type) continue;
                auto drop = std::make_shared<SRewardInfo>();
                drop->strategyId = strategyId;
                drop->rewardDataId = reward->id;
                drop->type = type;
                return drop;
            }
        }
        return nullptr;
    }

    int marches = 0, wavesWon = 0, presses = 0;
};

TEST_F(WavesTest, TheDeadStandAgainAndDropsAddUp) {
    auto fight =
        handmade(true, {blow(Side::enemy, 1, 1000), blow(Side::own, 0, 1000), blow(Side::own, 1, 1000)});
    fight.sequence[2]->spPowerRemaining = 4;
    fight.sequence[2]->effectList[0]->rewards = {nullptr, dropOfType(3)};
    sendSequence(fight);
    startWave(0, fight);
    waitForWonWave();
    EXPECT_FALSE(driver().sees("hero1"));
    EXPECT_EQ(driver().text("equipDrops.number"), "0") << "the drop is still in the air";
    driver().step(100);
    driver().savePicture("scene_go.png");
    const auto plate = driver().find("ButtonGo.plate");
    ASSERT_TRUE(plate);
    EXPECT_NEAR(plate->boundsIn(scene()).bottom(), scene().field().height / 2, 1);
    driver().tap("ButtonGo");
    EXPECT_EQ(presses, 1);
    EXPECT_FALSE(driver().sees("ButtonGo"));

    startWave(1, fight);
    driver().step(15'000);
    EXPECT_EQ(marches, 2);
    EXPECT_TRUE(driver().sees("hero1"));
    EXPECT_EQ(card(Side::own, 1).hp(), 1000) << "and the old sequence isn't played while the new one is late";
    EXPECT_EQ(card(Side::own, 0).spPower(), 1);

    sendSequence(fight);
    EXPECT_TRUE(playToOutcome().contains("GpuFightWin"));
    EXPECT_EQ(driver().text("equipDrops.number"), "2");
    EXPECT_EQ(driver().text("heroDrops.number"), "0");
    EXPECT_EQ(wavesWon, 1);
    waitForHome();
}

TEST_F(WavesTest, ABuffOnHealthEndsWithItsWave) {
    auto fight = handmade(true, {blow(Side::enemy, 0, 0)});
    auto& action = *fight.sequence[0];
    action.effectList[0]->effectType = 21;
    action.buffEffectList = {aimed<SBattleBuffEffect>(21, 0, 1200)};
    action.buffEffectList[0]->triggerType = SBattleBuffEffect::BUFF_TRIGGER_START;
    startWave(0, fight);
    sendSequence(fight);
    waitForWonWave();
    EXPECT_EQ(card(Side::own, 0).hpMax, 1200);
    startWave(1, fight);
    EXPECT_EQ(card(Side::own, 0).hpMax, 1000);
    EXPECT_EQ(card(Side::own, 0).hp(), 1000);
    FightScreen::instance().leave();
}

TEST_F(WavesTest, TheNextWaveMayStartInTheCallThatEndsTheLast) {
    const auto first = handmade(true, std::vector(40, blow(Side::enemy, 0, 10)));
    const auto second = handmade(false, {blow(Side::enemy, 0, 1)});
    scene().showNextWaveBtn = false;
    scene().skipRule = {.skipAniEnabled = true};
    scene().cbWaveFinished = {this, "next", [&] { startWave(1, second), sendSequence(second); }};
    startWave(0, first);
    sendSequence(first);
    driver().waitFor("ButtonExit", 20'000);
    driver().tap("ButtonExit");
    EXPECT_TRUE(playToOutcome().contains("GpuFightLose"));
    EXPECT_EQ(card(Side::own, 0).hp(), 999);
    EXPECT_EQ(driver().count("enemy0"), 1);
    waitForHome();
}

TEST_F(WavesTest, ALostWaveLeavesTheVictorsStanding) {
    const auto fight = handmade(false, {blow(Side::enemy, 0, 1000), blow(Side::enemy, 1, 1000)});
    startWave(0, fight);
    sendSequence(fight);
    EXPECT_TRUE(playToOutcome().contains("GpuFightLose"));
    EXPECT_TRUE(driver().sees("enemy0"));
    waitForHome();
    EXPECT_EQ(wavesWon, 0);
}

TEST_F(WavesTest, TheFightGoesOnHoweverTheBossEndsHisSpeech) {
    expectComplaint("The boss who should speak is not among the enemies");
    auto fight = handmade(true, {});
    fight.enemyCards[1] = std::make_shared<SHeroInfo>(*fight.enemyCards[0]);
    fight.enemyCards[1]->dataId = "wu01_04";
    fight.enemyCards[1]->type = MonsterGroupData::TYPE_BOSS;
    const struct {
        double within;  // milliseconds to the other enemies
        std::function<void()> end;
    } ways[] = {{5000, [] {}},
                {1200, [&] { driver().tap(stage::Point{270, 200}); }},
                {1200, [] { ConfirmModule::instance().showFastConfirmPanel("A notice"); }}};
    for (const auto& [within, end] : ways) {
        scene().bossWords = {"wu01_04", "You shall not cross."};
        startWave(0, fight);
        driver().waitFor("PanelBossChatBox");
        driver().step(1000);
        driver().expect("PanelBossChatBox", "You shall not cross.");
        driver().savePicture("scene_boss.png");
        EXPECT_TRUE(driver().sees("enemy1.bossTitle"));
        EXPECT_FALSE(driver().sees("enemy0"));
        end();
        driver().waitFor("enemy0", within);
        driver().waitFor("McRoundText");
    }

    scene().bossWords = {"somebody else", "Nobody hears this."};
    startWave(0, fight);
    sendSequence(fight);
    waitForWonWave();
    FightScreen::instance().leave();
}

TEST_F(WavesTest, ClosingTheSceneAtAnyMomentLeavesNothingBehind) {
    stage::Random random;
    random.seed(3);
    const auto own = sandbox::randomTeam(random, 6);
    const auto fight = sandbox::fight(own, sandbox::randomTeam(random, 6), 1);
    for (double moment = 0; moment < 16'000; moment += 1130) {
        const std::weak_ptr gone = FightScreen::instance().createScene().shared_from_this();
        startWave(0, fight);
        sendSequence(fight);
        const std::weak_ptr cardGone = card(Side::own, 0).shared_from_this();
        driver().step(moment);
        FightScreen::instance().leave();
        EXPECT_TRUE(gone.expired());
        driver().step(3000);
        EXPECT_TRUE(cardGone.expired()) << moment;
        EXPECT_TRUE(driver().canTap("PanelHome.btnLevelup"));
    }
}

}  // namespace
}  // namespace talvek
