/*
 * Plays clips against a stepped clock and checks when their callbacks come and at which frame they
 * rest. A listener notes the calls, and Director joins them in one string, so their order can be
 * compared as well. The clips run at 60 frames a second: 120 frames take 2000 ms.
 */
#include "talvek/ui/animation/ui_animation.h"

#include "stage/driver.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

struct Director : stage::Listener {
    std::string heard;
    std::shared_ptr<UIAnimation> clip;
    void play() { heard += "play "; }
    void stop() { heard += "stop "; }
    void again() {
        heard += "again ";
        // Replaces the stop callback from inside itself, so the second run ends in stop and not in
        // another again. The play callback is kept and is heard twice.
        clip->registerStopCallback({this, &Director::stop});
        clip->playUIAni();
    }
};

TEST(UIAnimation, TellsItsFrameAndItsEndAndCanBeChained) {
    tests::TestWorld world;
    auto& stage = world.open();
    stage::Driver driver(stage);
    Director director;
    director.clip = stage::make<UIAnimation>("ExampleNotice");  // 120 frames
    director.clip->registerPlayCallback(120, {&director, &Director::play});
    director.clip->registerStopCallback({&director, &Director::again});
    stage.ui()->addChild(director.clip);
    driver.step(1980);
    EXPECT_EQ(director.heard, "");
    driver.step(20);
    EXPECT_EQ(director.heard, "play again ");
    driver.step(2010);
    EXPECT_EQ(director.heard, "play again play stop ");

    // Whoever taps an effect away is called back at once, and sees its end.
    director.clip->stopEnd();
    EXPECT_EQ(director.heard, "play again play stop stop ");
    EXPECT_EQ(director.clip->frame(), 120);
}

TEST(UIAutoAnimation, PlaysAStretch) {
    tests::TestWorld world;
    stage::Driver driver(world.open());
    struct : stage::Listener {
        int frame = 0;
        void stopped(int at) { frame = at; }
    } scene;
    auto clip = stage::make<UIAutoAnimation>("ExampleNotice");
    clip->registerStopCallback({&scene, &decltype(scene)::stopped});
    // Frames 30 to 60 take 500 ms, between the checks at 480 and 520.
    clip->playUIAni(30, 60);
    driver.step(480);
    EXPECT_EQ(scene.frame, 0);
    driver.step(40);
    EXPECT_EQ(scene.frame, 60);
    EXPECT_EQ(clip->frame(), 60);
}

}  // namespace
}  // namespace talvek
