/*
 * Plays motions on a box of 40 by 20 and checks its pose after a given number of frames, together
 * with the events that were sent on the way. Time moves only when a test asks for it: step
 * advances the test clock and then runs a frame of the stage. Animations go through watched, which
 * makes the fixture their listener before they start. Its callback first notes the event's name
 * and then runs onEvent, through which a test can look at things, or change them, while the event
 * is still being sent.
 */
#include <gmock/gmock.h>

#include "stage/clock.h"
#include "stage/image.h"
#include "talvek/core/display/animation/flyout_animation.h"
#include "talvek/core/display/animation/xml_animation.h"
#include "talvek/core/gpu/animation/gpu_animation.h"
#include "tests/support/test_world.h"

using namespace talvek;
using stage::Point;
using testing::ElementsAre;

namespace {

// A stage with one box on it, and the names of all events that an animation sends.
class AnimationTest : public testing::Test, public stage::Listener {
  protected:
    AnimationTest() {
        GlobalTimer::instance().initialize(stage);
        stage.ui()->addChild(box);
        box->setPosition(100, 200);
    }

    // The clock has to move before the frame runs, or the frame would still see the old time. At
    // 30 frames a second one step is 33.3 ms. A count of 0 does nothing, which the first entry of
    // a table may rely on.
    void step(int frames = 1) {
        while (frames-- > 0) {
            world.world.get<stage::Clock>().step(1000.0 / stage.frameRate());
            stage.frame();
        }
    }

    // Has to be called before start, or "effect_started" would be missed. It hands back the same
    // pointer, so that it can wrap the creation.
    template <class Animation>
    std::shared_ptr<Animation> watched(std::shared_ptr<Animation> animation) {
        for (const char* id :
             {AnimationBase::EFFECT_EVENT_STARTED, AnimationBase::EFFECT_EVENT_ENDED,
              AnimationBase::EFFECT_EVENT_STOPED, AnimationBase::EFFECT_EVENT_PAUSED,
              AnimationBase::EFFECT_EVENT_RESUMED, AnimationBase::EFFECT_EVENT_AFTER_LAST_FRAME})
            animation->addCallback(id, this);
        return animation;
    }

    std::shared_ptr<GpuAnimation> gpu(const std::string& path, GpuAnimationSettings settings = {}) {
        return watched(std::make_shared<GpuAnimation>(motion(path), box, settings));
    }
    static MotionPointer motion(const std::string& path) { return Motion::file("art_assets/action/" + path); }

  public:
    void callback(Message& message) {
        // Noted before the hook runs: if the hook starts another animation, that one's events come
        // after this one in the list.
        events.push_back(message.id());
        if (onEvent) onEvent(message);
    }

  protected:
    tests::TestWorld world;
    // Members are set up in the order they are declared, so the world has to stand before the
    // stage that it opens, and it outlives the box.
    stage::Stage& stage = world.open(64, 96);
    std::shared_ptr<stage::Box> box = stage::make<stage::Box>(40, 20);
    std::vector<std::string> events;
    std::function<void(Message&)> onEvent;
};

TEST_F(AnimationTest, AGpuMotionShowsItsFramesAndPutsTheContentBack) {
    auto animation = gpu("fight_card/cast.xml");
    animation->start();
    // The middle of the box, 40 / 2 and 20 / 2, becomes the point it scales around.
    EXPECT_EQ(box->pivot(), (Point{20, 10}));
    // Frame number and the scale expected there. The loop steps by the difference, 0 + 3 + 3 + 4 +
    // 4 + 1, and so stops at frame 15 with the motion still playing.
    const std::pair<int, double> scales[] = {{0, 1}, {3, 1.067}, {6, 0.827}, {10, 1.067}, {14, 1}, {15, 1}};
    int now = 0;
    for (const auto& [at, scale] : scales) {
        step(at - now);
        now = at;
        EXPECT_NEAR(box->scaleX(), scale, 1e-9) << at;
    }
    EXPECT_THAT(events, ElementsAre("effect_started"));
    // Set this late so that it sees the final event and not the start.
    onEvent = [&](Message& message) {
        auto& event = dynamic_cast<GpuAnimationEvent&>(message);
        EXPECT_EQ(event.gpuContent(), box.get());
        EXPECT_EQ(&event.gpuAni, animation.get());
        EXPECT_TRUE(box->parent()) << "it leaves only afterwards";
    };
    // A change from outside, to show that the rewind at the end puts the alpha back as well.
    box->setAlpha(0.5);
    step();
    EXPECT_THAT(events, ElementsAre("effect_started", "effect_stoped"));
    EXPECT_EQ(box->alpha(), 1) << "rewound";
    EXPECT_FALSE(box->parent());
    EXPECT_FALSE(animation->isPlaying());
}

TEST_F(AnimationTest, TheTwinForHalfTheFramesTakesAsLong) {
    stage.setFrameRate(30);
    auto animation = gpu("fight_card_30/cast.xml");
    animation->start();
    const double start = world.world.get<stage::Clock>().milliseconds();
    step(3);
    // Frame 3 of 33.3 ms is the same moment, 100 ms, as frame 6 at 60 a second, and shows the same
    // scale.
    EXPECT_NEAR(box->scaleX(), 0.827, 1e-9);
    while (animation->isPlaying()) step();
    // 16 frames at 60 a second are 266.7 ms. The end can only fall on a frame of the slower stage,
    // hence a tolerance of one such frame.
    EXPECT_NEAR(world.world.get<stage::Clock>().milliseconds() - start, 16 * 1000 / 60.0, 1000 / 30.0 + 1);
}

TEST_F(AnimationTest, TheMotionFollowsScreenSizeHalfTurnsAndExtraWays) {
    auto title = gpu("panel_fight/win_lose/win_title.xml", {.txScale = 2, .tyScale = 0.5});
    title->start();
    // The motion's first offset of 320, 380 is scaled for each axis and added to where the box
    // was: 740, 390.
    EXPECT_EQ(box->position(), (Point{100 + 320 * 2, 200 + 380 * 0.5}));
    title->setIsUpsideDown(true);  // too late for this play
    title->stop();
    EXPECT_EQ(box->position(), (Point{100, 200}));
    title->setIsUpsideDown(true);
    title->updateContentX(50);
    title->start();
    // A half turn subtracts the offset instead of adding it, and x now counts from the updated 50:
    // -590, 10.
    EXPECT_EQ(box->position(), (Point{50 - 320 * 2, 200 - 380 * 0.5}));
    EXPECT_NEAR(box->rotation(), 180 - 32, 1e-9);
    title->stop();

    // The last pose moves on, so there is one share more than frames that move.
    stage.ui()->addChild(box);
    // From zero, x shows the extra way alone.
    box->setPosition(0, 0);
    auto card = gpu("panel_fight/combined_skill/card_higher.xml", {.autoRemove = false, .autoRewind = false});
    // The 230 are split into shares of 10, one for each of 23 moving frames. The last pose adds
    // one more, which gives 240.
    card->setAdditionalTrans(230, 0);
    card->start();
    step(37);
    EXPECT_NEAR(box->x(), 230, 1e-9);
    step();
    EXPECT_NEAR(box->x(), 240, 1e-9);
    EXPECT_TRUE(card->isPlaying());
    step();
    EXPECT_FALSE(card->isPlaying());
    EXPECT_NEAR(box->x(), 240, 1e-9);
}

TEST_F(AnimationTest, ALoopStartsOverAndEndsWithItsContent) {
    auto made = gpu("fight_card/cast.xml", {.bLoop = true});
    made->start();
    // Moves the test's only strong pointer out and lets it go at the end of the statement. From
    // here on the animation has to be kept alive by others while it plays.
    const std::weak_ptr<GpuAnimation> animation = std::exchange(made, nullptr);
    // 16 steps lead back to frame 0, and three more to the scale of frame 3. Starting over sends
    // no second start event.
    step(16);
    EXPECT_EQ(box->scaleX(), 1);
    step(3);
    EXPECT_NEAR(box->scaleX(), 1.067, 1e-9);
    EXPECT_THAT(events, ElementsAre("effect_started"));
    // With the stage's and the fixture's hold on the box both gone, the next frame has to stop the
    // loop and release it.
    box->removeFromParent();
    box.reset();
    step();
    EXPECT_THAT(events, ElementsAre("effect_started", "effect_stoped"));
    EXPECT_TRUE(animation.expired()) << "nobody else held it";
}

TEST_F(AnimationTest, PausesCountOnAndSilentOnesDoNotCount) {
    std::vector<int> counted;
    const ManualAnimation::Step count(this, "count",
                                      [&](ManualAnimationEvent& event) { counted.push_back(event.counter); });
    auto animation =
        watched(std::make_shared<ManualAnimation>(box, count, ManualAnimationSettings{.frameInterval = 2}));
    // An interval of 2 turns the first four steps into counts 1 and 2. The paused steps add none,
    // and the two after them give 3. The second stop sends no event.
    animation->start();
    step(4);
    animation->pause();
    step(4);
    animation->resume();
    step(2);
    animation->stop();
    animation->stop();
    EXPECT_THAT(counted, ElementsAre(1, 2, 3));
    EXPECT_THAT(events, ElementsAre("effect_started", "effect_paused", "effect_resumed", "effect_stoped"));

    events.clear();
    animation =
        watched(std::make_shared<ManualAnimation>(box, count, ManualAnimationSettings{.isSilent = true}));
    animation->start();
    step();
    animation->stop();
    // The step function still runs for a silent animation, but its counter stays at 0.
    EXPECT_EQ(counted.back(), 0);
    EXPECT_THAT(events, ElementsAre());
}

TEST_F(AnimationTest, CallbacksMayStopDisposeAndRestartInMidStep) {
    auto first = gpu("fight_card/cast.xml"), second = gpu("fight_card_30/cast.xml");
    onEvent = [&](Message& message) {
        // Once first is released the hook does nothing more, so the end of second doesn't start it
        // again.
        if (!first || message.id() != "effect_stoped") return;
        first->dispose();
        first.reset();
        stage.ui()->addChild(box);
        second->start();
    };
    first->start();
    // The 16th step ends first, and second starts inside that event.
    step(16);
    EXPECT_FALSE(first);
    EXPECT_TRUE(second->isPlaying());
    step(9);
    EXPECT_THAT(events, ElementsAre("effect_started", "effect_stoped", "effect_started", "effect_stoped"));
}

TEST_F(AnimationTest, ARewardCardRisesIntoItsPlace) {
    auto animation = watched(std::make_shared<XmlAnimation>(motion("ui/fight_result_getcard.xml"), box,
                                                            XmlAnimationSettings{.autoRemove = false}));
    animation->start();
    EXPECT_EQ(box->position(), (Point{100, 230}));
    EXPECT_EQ(box->alpha(), 0);
    step(19);
    EXPECT_NEAR(box->y(), 200, 1e-9);
    EXPECT_NEAR(box->alpha(), 1, 1e-9);
    step(2);
    EXPECT_THAT(events, ElementsAre("effect_started", "effect_ended"));
    EXPECT_TRUE(box->parent());

    animation->start();
    // The motion begins 30 below the box's place. Starting again gives 230 and not 260, so the
    // offset isn't added twice.
    EXPECT_EQ(box->position(), (Point{100, 230})) << "moved only once";
    // Replaying a running animation sends a stop and a new start. Destroying it takes the box away
    // although autoRemove is off.
    animation->replay();
    animation->destroy();
    EXPECT_FALSE(box->parent());
    EXPECT_THAT(events, ElementsAre("effect_started", "effect_ended", "effect_started", "effect_stoped",
                                    "effect_started", "effect_stoped"));
}

TEST_F(AnimationTest, AUserInterfaceMotionTurnsAroundItsPoint) {
    // The box's lower right corner stays where it is.
    const auto turning = Motion::parse(
        R"(<Motion><source><Source x="40" y="20" scaleX="1" scaleY="1" rotation="0">
        <dimensions><Rectangle left="0" top="0" width="40" height="20"/></dimensions>
        <transformationPoint><Point x="1" y="1"/></transformationPoint></Source></source>
        <Keyframe index="0" tweenSnap="true"/><Keyframe index="9" rotation="90" scaleX="2"/></Motion>)");
    auto animation =
        watched(std::make_shared<XmlAnimation>(turning, box, XmlAnimationSettings{.bLoop = true}));
    animation->start();
    const Point corner = box->toStage({40, 20});
    step(9);
    EXPECT_NEAR(box->rotation(), 90, 1e-9);
    EXPECT_NEAR(box->toStage({40, 20}).x, corner.x, 1e-9);
    EXPECT_NEAR(box->toStage({40, 20}).y, corner.y, 1e-9);
    // Frames 0 to 9 make one round, so the 11th step is in the next one, back at rotation 0.
    step(2);
    EXPECT_NEAR(box->rotation(), 0, 1e-9);
    EXPECT_EQ(events[1], "effect_after_last_frame");
    animation->stop();
    EXPECT_EQ(events.back(), "effect_stoped");
}

TEST_F(AnimationTest, APanelFliesOut) {
    const struct {
        FlyoutAnimation::Orientation orientation;
        int distance;
        std::vector<int> places;  // of the coordinate that moves, step by step
        int end;
    } cases[] = {
        {FlyoutAnimation::ORIENTATION_NORTH,
         282,
         {599, 598, 597, 595, 593, 589, 584, 577, 567, 554, 537, 515, 488, 454, 413, 373, 336},
         318},
        {FlyoutAnimation::ORIENTATION_SOUTH, 218, {600, 600, 600, 601}, 818},
        {FlyoutAnimation::ORIENTATION_WEST, 0, {}, 600},
        {FlyoutAnimation::ORIENTATION_EAST, 0, {600, 600, 600, 600, 599}, 600},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.orientation);
        events.clear();
        box->setPosition(600, 600);
        // Relies on north and south coming before west and east in the enumeration.
        const bool upright = one.orientation <= FlyoutAnimation::ORIENTATION_SOUTH;
        auto animation = watched(std::make_shared<FlyoutAnimation>(box, one.orientation, 10, one.distance));
        animation->start();
        for (const int place : one.places) {
            step();
            EXPECT_EQ(upright ? box->y() : box->x(), place);
        }
        // The bound makes an animation that doesn't end fail the test instead of hanging it.
        for (int i = 0; i < 200 && animation->isPlaying(); ++i) step();
        EXPECT_EQ(upright ? box->y() : box->x(), one.end);
        EXPECT_EQ(upright ? box->x() : box->y(), 600);
        EXPECT_THAT(events, ElementsAre("effect_started", "effect_stoped"));
    }
}

}  // namespace
