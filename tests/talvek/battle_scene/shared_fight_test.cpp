#include "stage/sound.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/battle/scene/res_initializer.h"
#include "talvek/game/game_main.h"
#include "talvek/msg/arena.h"
#include "tests/talvek/battle_scene/scene_fixture.h"

namespace talvek {
namespace {

using testing::Contains;
using testing::IsSupersetOf;
using testing::Not;
using tests::Action;

struct SharedFightTest : tests::SceneFixture {
    static stage::Stage& device() { return stage::World::current().get<stage::Stage>(); }
    static double now() { return stage::World::current().get<stage::Clock>().milliseconds(); }
};

struct FightAtEachRateTest : SharedFightTest, testing::WithParamInterface<int> {
    void SetUp() override {
        SharedFightTest::SetUp();
        start();
        stage::World::current().put(std::make_shared<ResInitializer>());
        GameMain::instance().setQuality(GetParam() == 60 ? 0 : 1);
        ResInitializer::instance().startLoading(540, 960);
    }
};
INSTANTIATE_TEST_SUITE_P(FramesASecond, FightAtEachRateTest, testing::Values(60, 30));

TEST_P(FightAtEachRateTest, TakesTheScreenAndGivesItBack) {
    ignoreNext<CArenaGetFightRecord>();
    FightScreen::instance().ask(CArenaGetFightRecord());
    EXPECT_TRUE(driver().sees("ConnectingAnimation"));
    enter(handmade(true, {blow(Side::own, 0, 1000), blow(Side::own, 1, 1000)}));
    const double begun = now();
    EXPECT_FALSE(driver().sees("ConnectingAnimation"));
    EXPECT_FALSE(driver().sees("PanelHome"));
    EXPECT_EQ(device().frameRate(), GetParam());
    EXPECT_TRUE(device().keepsAwake());
    EXPECT_THAT(stage::Sound::playing(), Contains("music/fight.mp3"));
    EXPECT_THAT(stage::Sound::playing(), Not(Contains("music/bg.mp3")));

    EXPECT_THAT(playToOutcome(), IsSupersetOf({"McRoundText", "damage1000", "GpuFightWin"}));
    EXPECT_NEAR(now() - begun, 6000, 1200) << "both sets of motions take about as long";
    EXPECT_THAT(stage::Sound::playing(), Contains("music/win.mp3"));
    EXPECT_THAT(stage::Sound::playing(), Not(Contains("music/fight.mp3")));
    EXPECT_EQ(finished, 0);

    waitForHome();
    EXPECT_EQ(finished, 1);
    EXPECT_TRUE(driver().canTap("PanelHome.btnLevelup"));
    EXPECT_EQ(device().frameRate(), 60);
    EXPECT_FALSE(device().keepsAwake());
    EXPECT_THAT(stage::Sound::playing(), Contains("music/bg.mp3"));
}

TEST_P(FightAtEachRateTest, SeededFightsEndWithTheHealthThatTheServerWorkedOut) {
    stage::Random random;
    random.seed(uint64_t(GetParam()));
    std::set<std::string> seen;
    for (int seed = 0; seed < 40; ++seed) {
        SCOPED_TRACE(seed);
        const auto own = sandbox::randomTeam(random, random.integer(3, 6));
        const auto fight = sandbox::fight(own, sandbox::randomTeam(random, 4), seed, seed % 4 == 0 ? 2 : 30);
        enter(fight);
        auto shown = playToOutcome();
        EXPECT_THAT(shown, Contains(fight.won ? "GpuFightWin" : "GpuFightLose"));
        for (const auto& card : scene().field().cards()) {
            const auto& fighter =
                (card->side == Side::own ? fight.own : fight.enemy).fighters.at(card->posInFight);
            EXPECT_EQ(card->hp(), fighter->health) << card->name();
            EXPECT_EQ(card->onStage(), fighter->alive()) << card->name();
            if (fighter->alive()) EXPECT_EQ(card->position(), card->home) << card->name();
        }
        seen.merge(shown);
        waitForHome();
    }
    EXPECT_THAT(seen, IsSupersetOf({"GpuFightWin", "GpuFightLose", "GpuCombinedSkill", "GpuBuffTextAni",
                                    "CriticalBg", "fightnum_miss", "buff_stunning", "buff_silence", "drop"}));
}

TEST_P(FightAtEachRateTest, ASkipEndsTheFightAsItWouldHaveEnded) {
    std::vector<Action> actions;
    for (int round = 0; round < 30; ++round) actions.push_back(blow(Side::own, 0, 10, round));
    enter(handmade(false, actions), {.skipAniRound = 3, .skipAniEnabled = true});
    driver().waitFor("ButtonExit", 20'000);
    EXPECT_EQ(driver().text("FightHud.round.number"), "3");
    driver().tap("ButtonExit");
    EXPECT_THAT(playToOutcome(), Contains("GpuFightLose"));
    EXPECT_EQ(card(Side::enemy, 0).hp(), 980) << "the blow that was under way doesn't count";
    EXPECT_THAT(stage::Sound::playing(), Contains("music/fail.mp3"));
    waitForHome();
    EXPECT_EQ(finished, 1);
}

TEST_F(SharedFightTest, TheCurtainOfACombinedSkillCoversTheSkipButton) {
    start();
    const auto plain = blow(Side::own, 0, 100), combined = blow(Side::own, 0, 100);
    combined->hasCombinedSkill = true;
    combined->cbIndex = {0, 1};
    combined->cbSkillName = "Gate and Road";
    combined->cbSkillDataId = "gate_and_road";
    enter(handmade(true, {plain, combined, plain, plain}), {.skipAniEnabled = true});
    driver().waitFor("ButtonExit", 20'000);
    const auto button = driver().middleOf("ButtonExit");
    driver().waitFor("GpuCombinedSkill", 20'000);
    driver().step(900);
    driver().tap(button);
    playToOutcome();
    EXPECT_EQ(card(Side::enemy, 0).hp(), 600) << "every blow counts";
    waitForHome();
}

TEST_F(SharedFightTest, SkippingNeedsALevelAndARank) {
    start();
    const auto fight = handmade(false, std::vector(20, blow(Side::own, 0, 10)));
    for (const int level : {7, 8}) {
        user().level = level;
        enter(handmade(false, {blow(Side::own, 0, 10, 20)}), SkipRule::ofPlayer());
        driver().waitFor("hero0.acting", 20'000);
        EXPECT_EQ(driver().sees("ButtonExit"), level == 8);
    }

    user().level = player().level;
    enter(fight, {.skipAniLevel = 4});
    driver().waitFor("ButtonExit", 20'000);
    const auto middle = driver().middleOf("ButtonExit");
    driver().tap("ButtonExit");
    EXPECT_THAT(driver().toast(), testing::HasSubstr("4 awaits the opening of nobility rank!"));

    // Too soon after the last press, and then with a finger that has left the button and come back.
    scene().skipRule.skipAniEnabled = true;
    driver().tap(middle);
    driver().step(3100);
    driver().press(middle);
    driver().move({10, middle.y});
    driver().move(middle);
    driver().release(middle);
    playToOutcome();
    EXPECT_EQ(card(Side::enemy, 0).hp(), 800);
    waitForHome();
}

TEST_F(SharedFightTest, TheCallbackServesOneFightAndMayStartTheNext) {
    start();
    const auto fight = handmade(true, {});
    auto& module = CommonFightModule::instance();
    module.cbFinished = {this, "again", [&] {
                             module.cbFinished = {this, "second", [&] { ++finished; }};
                             module.enterFight(fight.ownCards, {}, true, {}, {});
                         }};
    module.enterFight(fight.ownCards, {}, true, {}, {});
    driver().until([&] { return finished == 1; }, "the second fight's end", 30'000);
    CommonFightModule::instance().enterFight(fight.ownCards, {}, true, {}, {});
    playToOutcome();
    waitForHome();
    EXPECT_EQ(finished, 1);
}

TEST_F(SharedFightTest, FaultyFightsPlayToTheirEnd) {
    for (const char* complaint : {"slot", "There is no hero", "only put buffs on", "The effect has no id"})
        expectComplaint(complaint);
    using Fight = sandbox::FightResult;
    const auto effect = [](Fight& fight) -> SBattleEffect& { return *fight.sequence[0]->effectList[0]; };
    const struct {
        const char* fault;
        double healthLeft;  // of the first enemy; a second action takes 100
        std::function<void(Fight&)> spoil;
    } cases[] = {
        {"nobody dies", 800, [](Fight&) {}},
        {"an actor beyond the slots", 800, [](Fight& fight) { fight.sequence[0]->attackerIdx = 99; }},
        {"an actor below the slots", 800, [](Fight& fight) { fight.sequence[0]->attackerIdx = -1; }},
        {"an empty slot acts", 800, [](Fight& fight) { fight.sequence[0]->attackerIdx = 4; }},
        {"an unknown hero", 800,
         [](Fight& fight) {
             fight.ownCards[0] = std::make_shared<SHeroInfo>(), fight.ownCards[0]->hpCurr = 1;
         }},
        {"no heroes", 800, [](Fight& fight) { fight.ownCards = {}; }},
        {"too many cards", 800, [](Fight& fight) { fight.enemyCards.resize(40, fight.enemyCards[0]); }},
        {"no target", 900, [&](Fight& fight) { effect(fight).targetIdxs = {}; }},
        {"too many targets", 800, [&](Fight& fight) { effect(fight).targetIdxs.assign(40, true); }},
        {"no values", 900, [&](Fight& fight) { effect(fight).damages = {}, effect(fight).statusIdxs = {}; }},
        {"an endless value", 0, [&](Fight& fight) { effect(fight).damages[0] = INFINITY; }},
        {"an unknown type", 900, [&](Fight& fight) { effect(fight).effectType = 77; }},
        {"more effects than the skill has", 0,
         [](Fight& fight) { fight.sequence[0]->effectList.resize(12, fight.sequence[0]->effectList[0]); }},
        {"null entries", 800,
         [](Fight& fight) {
             fight.sequence[0]->effectList.insert(fight.sequence[0]->effectList.begin(), nullptr);
             fight.sequence[0]->buffEffectList = {nullptr};
             fight.sequence.push_back(nullptr);
             fight.leaderSequence = {nullptr};
         }},
        {"an unknown combined skill with strange members", 800,
         [](Fight& fight) {
             fight.sequence[0]->hasCombinedSkill = true;
             fight.sequence[0]->cbIndex = {-3, 0, 0, 5, 1, 60};
         }},
        {"a leader who isn't there, with a stun of no skill", 800,
         [](Fight& fight) {
             fight.leaderSequence = {std::make_shared<SBattleLeaderSkillInfo>()};
             fight.leaderSequence[0]->attackerIdx = 7;
             fight.leaderSequence[0]->buffEffectList = {aimed<SBattleBuffEffect>(13, 0, 0), nullptr};
         }},
    };
    start();
    for (const auto& [fault, healthLeft, spoil] : cases) {
        SCOPED_TRACE(fault);
        auto fight = handmade(true, {blow(Side::own, 0, 100), blow(Side::own, 0, 100)});
        spoil(fight);
        enter(fight);
        EXPECT_THAT(playToOutcome(), Contains("GpuFightWin"));
        EXPECT_EQ(card(Side::enemy, 0).hp(), healthLeft);
        waitForHome();
        EXPECT_TRUE(driver().canTap("PanelHome.btnLevelup"));
    }
}

TEST_F(SharedFightTest, EachKindOfResultChangesWhatItShould) {
    start();
    const auto action = [](auto change) {
        auto made = blow(Side::own, 0, 100);
        change(*made, *made->effectList[0]);
        return made;
    };
    const auto buff = [&](int32_t type, double value,
                          int32_t trigger = SBattleBuffEffect::BUFF_TRIGGER_START) {
        return action([=](SBattleResultInfo& made, SBattleEffect& effect) {
            effect.effectType = type;
            made.buffEffectList = {aimed<SBattleBuffEffect>(type, 0, value)};
            made.buffEffectList[0]->triggerType = trigger;
        });
    };
    const auto heal =
        action([](auto&, SBattleEffect& effect) { effect.effectType = 2, effect.damages[0] = 35; });
    const struct {
        std::vector<Action> actions;
        double hp, hpMax;
        int spPower;
        const char* shown;
    } cases[] = {
        {{blow(Side::own, 0, 120), heal}, 915, 1000, 1, "healing35"},
        {{heal}, 1000, 1000, 1, "healing35"},
        {{action([](auto&, auto& effect) { effect.statusIdxs[0] = 1, effect.dodges = {true}; })},
         1000,
         1000,
         1,
         "fightnum_immune"},
        {{action([](auto&, auto& effect) { effect.isBlocked = {true}; })}, 900, 1000, 1, "buff_blocking"},
        {{action([](auto&, auto& effect) { effect.reflectDmgs = {40}; }), heal}, 935, 1000, 1, "damage40"},
        {{action([](auto&, auto& effect) { effect.effectType = 18, effect.damages[0] = 4; })},
         1000,
         1000,
         4,
         "GpuBuffTextAni"},
        {{buff(7, 300)}, 300, 1000, 1, "damage700"},
        {{buff(21, 1200)}, 1200, 1200, 1, "GpuBuffTextAni"},
        {{buff(21, 1200), buff(21, 1000, SBattleBuffEffect::BUFF_TRIGGER_END)},
         1000,
         1000,
         1,
         "GpuBuffTextAni"},
    };
    for (const auto& [actions, hp, hpMax, spPower, shown] : cases) {
        SCOPED_TRACE(shown);
        enter(handmade(true, actions));
        EXPECT_THAT(playToOutcome(), Contains(shown));
        EXPECT_EQ(card(Side::enemy, 0).hp(), hp);
        EXPECT_EQ(card(Side::enemy, 0).hpMax, hpMax);
        const auto points = driver().node(spPower <= 2 ? "enemy0.lowPoints" : "enemy0.highPoints").children();
        EXPECT_EQ(std::ranges::count_if(points, &stage::Node::visible), spPower);
        EXPECT_EQ(card(Side::own, 0).hp(), 1000);
        waitForHome();
    }
}

// One number over another would read as a larger one.
TEST_F(SharedFightTest, TwoBlowsAtOnceShowTheirNumbersApart) {
    start();
    const auto action = blow(Side::own, 0, 120);
    action->buffEffectList = {aimed<SBattleBuffEffect>(7, 0, 300)};
    action->buffEffectList[0]->triggerType = SBattleBuffEffect::BUFF_TRIGGER_START;
    enter(handmade(true, {action}));
    stage::NodePointer first, second;
    driver().until(
        [&] {
            first = scene().field().uiLayer->find("damage120");
            second = scene().field().uiLayer->find("damage580");
            return first && second;
        },
        "both numbers", longestFight);
    driver().step(200);  // by now both have their full size
    EXPECT_GE(std::abs(first->y() - second->y()), first->height());
}

}  // namespace
}  // namespace talvek
