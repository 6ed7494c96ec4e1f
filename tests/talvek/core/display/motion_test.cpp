/*
 * Checks how motions are read from XML and how they play out pose by pose. Several tests hand
 * keyframes to motionOf, which puts them behind a fixed source, and then look at the parsed
 * keyframes or let shown play them with a cursor. Others read motion files by path. A pose's index
 * in the list from shown is the number of steps taken, with 0 for the start.
 */
#include "talvek/core/display/animation/motion.h"

#include <gtest/gtest.h>

#include "tests/support/test_world.h"

using namespace talvek;

namespace {

// The comment before the root, the default namespace and the prefixed one are there on purpose:
// every motion built here has to be found in spite of them. The keyframes become further children
// of the same root, behind the source.
MotionPointer motionOf(const std::string& keyframes) {
    return Motion::parse(R"(<?xml version="1.0"?><!-- a comment is no child -->
        <Motion duration="9" xmlns="m" xmlns:geom="g"><source><Source x="3" y="4" scaleX="2" scaleY="0.5" rotation="90">
        <dimensions><geom:Rectangle left="-5" top="-6" width="10" height="12"/></dimensions>
        <transformationPoint><geom:Point x="0.5" y="0.25"/></transformationPoint></Source></source>)" +
                         keyframes + "</Motion>");
}

// What a player shows at the start and after each step, until the motion is over.
std::vector<Pose> shown(const MotionPointer& motion) {
    MotionCursor cursor;
    std::vector<Pose> poses{cursor.start(motion).pose};
    while (const auto step = cursor.step()) {
        // A jump replaces the pose shown so far, and the change is added in either case. Without a
        // jump the last pose simply moves on.
        poses.push_back(step->jump.value_or(poses.back()) + step->change);
        // Stops at 1001 poses, because the motions with impossible indexes may have up to 200'000
        // tween frames.
        if (poses.size() > 1000) break;
    }
    return poses;
}

}  // namespace

TEST(Motion, ReadsTheSourceAndLetsPosesInherit) {
    const auto motion =
        motionOf(R"(<Keyframe index="0" tweenSnap="true" x="1" scaleX="3" rotation="10" blendMode="add">
        <color><Color alphaMultiplier="0.5"/></color></Keyframe><Keyframe index="2" y="-8" blendMode="hardLight"/>)");
    ASSERT_TRUE(motion);
    EXPECT_EQ(motion->source.bounds, (stage::Rect{-5, -6, 10, 12}));
    EXPECT_EQ(motion->source.point, (stage::Point{0.5, 0.25}));
    EXPECT_EQ(motion->source.rotation, 90);
    ASSERT_EQ(motion->keyframes.size(), 2u);
    EXPECT_EQ(motion->keyframes[0].blend, stage::Blend::add);
    // "hardLight" gives automatic: the blend mode of the keyframe before is not inherited, unlike
    // x, scaleX and rotation below.
    EXPECT_EQ(motion->keyframes[1].blend, stage::Blend::automatic);
    // Each pose is worked out from the one handed in. The second keyframe gives only y, so x has
    // to stay 1 while y becomes -8.
    const Pose last = motion->keyframes[1].after(motion->keyframes[0].after({}));
    EXPECT_EQ(last.x, 1);
    EXPECT_EQ(last.y, -8);
    EXPECT_EQ(last.scaleX, 3);
    EXPECT_EQ(last.rotation, 10);
    EXPECT_EQ(last.alpha, 1) << "the opacity is never taken over";
}

TEST(Motion, DamagedFilesGiveNone) {
    tests::TestWorld world;
    EXPECT_FALSE(Motion::parse("<Motion><source>"));
    EXPECT_FALSE(Motion::parse("<html/>"));
    EXPECT_FALSE(Motion::file("art_assets/action/ui/no_such.xml"));
    EXPECT_FALSE(Motion::file("../secret.xml"));
    // The two are the start and the single step after it.
    EXPECT_EQ(shown(Motion::parse("<Motion/>")).size(), 2u) << "without poses it ends at once";
}

TEST(Motion, ImpossibleFramesAreBounded) {
    // Both ends of the 32-bit range and a number beyond it. With the last keyframe back at -5, the
    // distances between neighbours are huge in both directions.
    for (const char* index : {"2147483647", "-2147483648", "99999999999"}) {
        const auto motion = motionOf("<Keyframe index='0' tweenSnap='true'/><Keyframe index='" +
                                     std::string(index) + "' tweenSnap='true'/><Keyframe index='-5'/>");
        ASSERT_TRUE(motion);
        EXPECT_LE(std::abs(motion->tweenFrames()), 200'000);
        EXPECT_FALSE(shown(motion).empty());
    }
}

TEST(Motion, TurnsTheWayItIsTold) {
    const struct {
        const char* attributes;
        // The whole turn in degrees over the four frames. From 350 to 10, clockwise goes on
        // through 360 and makes 20, while no direction takes the plain difference of -340. One
        // rotateTimes adds a full circle the same way: 10 to 0 counterclockwise is -10 - 360 =
        // -370.
        double from, to, turned;
    } cases[] = {
        {"", 350, 10, -340},
        {"rotateDirection='cw'", 350, 10, 20},
        {"rotateDirection='cw'", 10, 350, 340},
        {"rotateDirection='ccw'", 10, 350, -20},
        {"rotateDirection='ccw'", 350, 10, -340},
        {"rotateDirection='none'", 10, 350, 0},
        {"rotateDirection='ccw' rotateTimes='1'", 10, 0, -370},
        {"rotateTimes='1'", 0, 10, 370},
    };
    for (const auto& one : cases) {
        const std::string key = "<Keyframe index='0' tweenSnap='true' rotation='" + std::to_string(one.from) +
                                "' " + one.attributes + "/><Keyframe index='4' rotation='" +
                                std::to_string(one.to) + "'/>";
        const auto poses = shown(motionOf(key));
        // The start, four frames up to the second keyframe and the step after them.
        ASSERT_EQ(poses.size(), 6u);
        // Three of four frames have passed, so a turn of 20 stands at 15. A look before the end
        // tells apart turns that finish at the same angle.
        EXPECT_NEAR(poses[3].rotation - poses[0].rotation, one.turned * 3 / 4, 1e-9) << key;
    }
}

// The motions as they are shipped, at both rates.
TEST(Motion, ShippedMotionsShowTheirPoses) {
    tests::TestWorld world;
    // Poses list x, y, scaleX, scaleY, rotation and alpha. In dead.xml three equal changes lead
    // from step 6 to step 9: y goes from 0 to 74 and shows 74 / 3 at step 7, rotation goes from 9
    // to 4 and shows 9 - 5 / 3.
    const struct {
        const char* path;
        size_t steps;  // until the last pose has been shown and the step after it
        std::vector<std::pair<size_t, Pose>> poses;
    } cases[] = {
        {"fight_card/cast.xml",
         15,
         {{0, {}},
          {3, {0, 0, 1.067, 1.067}},
          {6, {0, 0, 0.827, 0.827}},
          {10, {0, 0, 1.067, 1.067}},
          {14, {}},
          {15, {}}}},
        {"fight_card_30/cast.xml",
         8,
         {{0, {}}, {2, {0, 0, 1.067, 1.067}}, {3, {0, 0, 0.827, 0.827}}, {7, {}}}},
        // After a hold the next pose comes a step late, together with its first change.
        {"fight_card_30/dead.xml",
         16,
         {{1, {4, -14, 1.14, 1.14, 7}},
          {4, {2, 0, 1, 1, 9}},
          {6, {2, 0, 1, 1, 9}},
          {7, {2, 74 / 3.0, 1 + 0.1 / 3, 1 - 0.8 / 3, 9 - 5 / 3.0}},
          {9, {2, 74, 1.1, 0.2, 4}},
          {15, {2, 82, 1.2, 0.12, 3, 0}}}},
        {"ui/fight_result_getcard.xml", 20, {{0, {0, 0, 1, 1, 0, 0}}, {19, {0, -30}}, {20, {0, -30}}}},
        {"panel_fight/win_lose/win_title.xml",
         90,
         {{0, {0, 0, 0.38, 0.38, -32, 0}}, {22, {}}, {76, {}}, {89, {0, 0, 0.7, 0.7, 0, 0}}}},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.path);
        const auto motion = Motion::file(std::string("art_assets/action/") + one.path);
        // Ends the whole test, so the paths after a motion that cannot be read go unchecked.
        ASSERT_TRUE(motion);
        EXPECT_EQ(motion, Motion::file(std::string("art_assets/action/") + one.path)) << "shared";
        const auto poses = shown(motion);
        // One more than the steps, for the start. It also keeps the indexes below within the list.
        ASSERT_EQ(poses.size(), one.steps + 1);
        for (const auto& [step, pose] : one.poses) {
            SCOPED_TRACE(step);
            EXPECT_NEAR(poses[step].x, pose.x, 1e-9);
            EXPECT_NEAR(poses[step].y, pose.y, 1e-9);
            EXPECT_NEAR(poses[step].scaleX, pose.scaleX, 1e-9);
            EXPECT_NEAR(poses[step].scaleY, pose.scaleY, 1e-9);
            EXPECT_NEAR(poses[step].rotation, pose.rotation, 1e-9);
            EXPECT_NEAR(poses[step].alpha, pose.alpha, 1e-9);
        }
    }
    EXPECT_EQ(Motion::file("art_assets/action/panel_fight/combined_skill/card_higher.xml")->tweenFrames(),
              23);
}
