#include "stage/files.h"
#include "talvek/battle/scene/battle_art.h"
#include "talvek/battle/scene/gpu_skill_effect.h"
#include "talvek/core/res/res_manager.h"
#include "tests/support/ui_world.h"

namespace talvek {
namespace {

struct SkillEffectTest : testing::Test, tests::UiWorld {
    // Its one motion holds its picture 540 above the caster for ten frames.
    void writeEffect(const std::string& id, const std::string& map) {
        auto& files = world.get<stage::Files>();
        const std::string effect = "art_assets/action/skill/" + id;
        files.write(effect + "/map", map);
        files.write(effect + "/target1.xml", R"(<Motion><source><Source y="-540"/></source>
            <Keyframe index="0"/><Keyframe index="9"/></Motion>)");
    }
};

TEST_F(SkillEffectTest, AStretchedEffectReachesItsTargetInEveryDirection) {
    writeEffect("arrow", "# a comment\r\n\ntarget1.xml=ember=ignored");
    const stage::Point caster{300, 400};
    for (const stage::Point target :
         {stage::Point{300, 100}, {300, 900}, {500, 400}, {100, 400}, {50, 700}, {480, 90}}) {
        const auto effect = GpuSkillEffect::createSkillEffect("arrow", 1.5);
        effect->setPath(caster, target);
        stage.scene()->addChild(effect);
        const stage::Point reached = effect->toStage(effect->children().front()->position());
        EXPECT_NEAR(reached.x, target.x, 0.01);
        EXPECT_NEAR(reached.y, target.y, 0.01);
    }
}

TEST_F(SkillEffectTest, AFaultyMapGivesNoEffect) {
    writeEffect("empty", "# nothing\n");
    writeEffect("groupless", "target1.xml=ember\nother.xml=ember");
    writeEffect("pictureless", "target1.xml");
    for (const char* id : {"", "absent", "../skill", "empty", "groupless", "pictureless"}) {
        EXPECT_EQ(GpuSkillEffect::createSkillEffect(id), nullptr) << id;
    }
}

TEST_F(SkillEffectTest, APooledEffectServesOneUserAtATimeAndForgetsTheLast) {
    writeEffect("arrow", "target1.xml=ember\npath_missing.xml=ember");
    GpuSkillEffect::initSkillEffect("arrow", 1, 1);
    auto effect = GpuSkillEffect::createSkillEffect("arrow");
    const std::weak_ptr pooled = effect;
    EXPECT_NE(GpuSkillEffect::createSkillEffect("arrow"), effect) << "although it isn't on the stage yet";

    // The folder has neither an attack nor a hit motion.
    tests::Witness<> ends;
    const auto card = stage::make<stage::Box>(10, 10);
    effect->cbFinished = ends.callback();
    effect->setAttacker(card, ends.callback());
    effect->setTarget(card, ends.callback());
    stage.scene()->addChild(std::move(effect));
    driver.step(500);
    EXPECT_EQ(ends.times(), 3);

    effect = GpuSkillEffect::createSkillEffect("arrow");
    EXPECT_EQ(effect, pooled.lock());
    stage.scene()->addChild(effect);
    EXPECT_TRUE(effect->children().back()->visible());
    driver.step(500);
    EXPECT_FALSE(effect->onStage());
    EXPECT_EQ(ends.times(), 3);
}

TEST_F(SkillEffectTest, ArtIsFoundAsAFileOrASymbolWithOrWithoutItsPackage) {
    for (const char* name : {"talvek.skill.res.eff_001.Path1", "talvek.battle.res.WinTitle", "CardBackHero",
                             "talvek.battle.res.BuffDodgeUp"}) {
        const auto art = ResManager::instance().getDispResByClassName(name);
        ASSERT_NE(art, nullptr) << name;
        EXPECT_GT(art->width(), 0) << name;
    }
    EXPECT_EQ(ResManager::instance().getDispResByClassName("talvek.battle.res.Nothing"), nullptr);
}

TEST_F(SkillEffectTest, OnlyLaterKeyframesFallBackOnTheContentsOwnBlend) {
    const auto content = stage::make<stage::Box>(10, 10);
    content->setBlend(stage::Blend::add);
    playMotion(
        Motion::parse(R"(<Motion><source/><Keyframe/><Keyframe index="5"/><Keyframe index="50"/></Motion>)"),
        content, {});
    driver.step(50);
    EXPECT_EQ(content->blend(), stage::Blend::automatic);
    driver.step(200);
    EXPECT_EQ(content->blend(), stage::Blend::add);
}

}  // namespace
}  // namespace talvek
