/*
 * Plays clips from a small game folder and compares their playheads, positions and callbacks with
 * worked-out values. The fixture moves the world's clock by hand, one step before each stage
 * frame, so nothing depends on real time. A timeline runs at 60 frames a second whatever the step,
 * and a step may therefore pass over several timeline frames. Callbacks are tied to a listener,
 * and some tests let them stop, restart or release the clip that is calling them.
 */
#include "stage/clip.h"

#include "stage/clock.h"
#include "stage/errors.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "tests/support/test_world.h"
#include "tests/support/ui_folder.h"

namespace stage {
namespace {

struct ClipTest : testing::Test {
    // One step lasts 1000 / rate milliseconds: at 60 it advances a playing clip by one timeline
    // frame, at 30 by two.
    void frames(int count, int rate = 60) {
        for (int i = 0; i < count; ++i) {
            clock.step(1000.0 / rate);
            stage.frame();
        }
    }
    std::shared_ptr<Clip> create(std::string_view name) {
        return test.world.get<Symbols>().create<Clip>(name);
    }

    const tests::UiFolder game{R"(<ui>
        <symbol name="Slide" frames="30">
          <holder name="card" x="10"><move from="10" to="20" x="110"/></holder>
        </symbol>
        <symbol name="Pulse" play="loop"><holder name="dot"><move to="10" scale="2"/></holder></symbol>
        <symbol name="Arrive" width="640">
          <box name="plate" x="centre" width="40" height="10">
            <move at="1" dx="-600"/><move from="11" to="21" dx="0"/><move at="25" visible="no"/>
          </box>
        </symbol>
        <symbol name="Outer" frames="60">
          <holder name="place"><Slide name="inner" x="5"/><move to="60" y="60"/></holder>
        </symbol>
      </ui>)"};
    // The order of the members matters: the world needs the folder's path, and the two references
    // below need the world.
    tests::TestWorld test{game.path};
    Clock& clock = test.world.get<Clock>();
    Stage& stage = test.world.get<Stage>();
    Listener listener;
};

TEST_F(ClipTest, LastsTheSameAtEveryFrameRate) {
    for (const int rate : {60, 30}) {
        auto clip = create("Slide");
        double end = 0;
        const double start = clock.milliseconds();
        clip->whenEnded({&listener, "end", [&](Clip&) { end = clock.milliseconds(); }});
        clip->play();
        frames(rate, rate);
        // Thirty timeline frames at 60 a second last 500 ms, reached in 30 steps or in 15.
        EXPECT_NEAR(end - start, 500, 0.01) << rate;
        EXPECT_EQ(clip->frame(), 30);
        EXPECT_FALSE(clip->playing());
    }
}

TEST_F(ClipTest, HoldersKeepWhatCodePutsInWhileTheTimelineMovesThem) {
    auto clip = create("Slide");
    auto& card = clip->child("card");
    card.addChild(make<Box>(20, 20));
    card.setY(7);
    clip->play();
    frames(15);
    // Frame 15 is halfway through the move from frame 10 to 20, so x is 10 + 100 * 5 / 10 = 60.
    EXPECT_NEAR(card.x(), 60, 0.01);
    EXPECT_EQ(card.children().size(), 1u);
    // The timeline of the card says nothing about y, so the value set by code survives.
    EXPECT_EQ(card.y(), 7);

    // What code moves stays until the timeline moves it again.
    frames(10);
    // Frame 25 lies behind the end of the move, so the timeline has no new x to set until it is
    // sent back to frame 1.
    card.setX(300);
    frames(5);
    EXPECT_EQ(card.x(), 300);
    clip->showFrame(1);
    EXPECT_EQ(card.x(), 10);
}

TEST_F(ClipTest, ThingsArriveFromElsewhereWhereTheyAreLaidOut) {
    const auto clip = create("Arrive");
    const auto& plate = clip->child("plate");
    // Centred, the plate lies at (640 - 40) / 2 = 300, and the first move shifts it by -600.
    // Halfway through the second move, at frame 16, the shift is -300 and x is 0.
    EXPECT_EQ(plate.x(), -300);
    clip->showFrame(16);
    EXPECT_NEAR(plate.x(), 0, 1e-9);
    clip->showFrame(24);
    EXPECT_EQ(plate.x(), 300);
    EXPECT_TRUE(plate.visible());
    clip->showFrame(99);
    // The symbol names no length, so it ends with its last move at frame 25, and a frame beyond
    // that is cut down to it.
    EXPECT_EQ(clip->frame(), 25);
    EXPECT_FALSE(plate.visible());
}

TEST_F(ClipTest, PlaysStretches) {
    struct Case {
        int from, to, last;
        double frames;
    };
    // The columns are the two arguments of play, the frame it ends on and its length in frames. An
    // end of -1 or 99 means the last frame, so 5 to 99 takes 30 - 5 = 25. A stretch that is empty
    // or runs backwards stays where it starts and still ends, after one frame.
    for (const auto& [from, to, last, expected] :
         {Case{0, -1, 30, 30}, {2, 10, 10, 8}, {5, 99, 30, 25}, {12, 12, 12, 1}, {20, 10, 20, 1}}) {
        auto clip = create("Slide");
        const double start = clock.milliseconds();
        double end = 0;
        clip->whenEnded({&listener, "end", [&](Clip&) { end = clock.milliseconds(); }});
        clip->play(from, to);
        // The start shows at once, before any step, and a start of 0 shows as frame 1.
        EXPECT_EQ(clip->frame(), std::max(from, 1));
        frames(40);
        EXPECT_EQ(clip->frame(), last) << from;
        EXPECT_NEAR(end - start, expected * 1000 / 60, 0.01) << from;
    }
}

TEST_F(ClipTest, ASecondStartGoesOnOrRestarts) {
    auto clip = create("Slide");
    clip->play();
    frames(10);
    // A plain play() leaves a running clip alone, whereas restart gives it its full 30 frames
    // again.
    clip->play();
    EXPECT_EQ(clip->frame(), 10);
    clip->play(Clip::WhenPlaying::restart);
    EXPECT_EQ(clip->frame(), 1);
    frames(29);
    EXPECT_TRUE(clip->playing());
    frames(1);
    EXPECT_FALSE(clip->playing());
}

TEST_F(ClipTest, ClipsInsideHaveTheirOwnPlayheads) {
    auto outer = create("Outer");
    auto& inner = outer->child<Clip>("place.inner");
    outer->play();
    frames(30);
    // The outer timeline moves the holder, but Slide doesn't start by itself and waits at frame 1.
    EXPECT_EQ(inner.frame(), 1);
    inner.play(15, 20);
    frames(30);
    EXPECT_EQ(inner.frame(), 20);
    EXPECT_EQ(outer->frame(), 60);
}

TEST_F(ClipTest, TellsAFrameOnceAndBeforeTheEnd) {
    auto clip = create("Slide");
    std::string told;
    clip->whenAtFrame(30, {&listener, "last", [&](Clip&) { told += "30 "; }});
    clip->whenAtFrame(11, {&listener, "odd", [&](Clip& at) { told += std::to_string(at.frame()) + " "; }});
    clip->whenAtFrame(31, {&listener, "beyond", [&](Clip&) { told += "never "; }});
    clip->whenEnded({&listener, "end", [&](Clip&) { told += "end "; }});
    for (int round = 0; round < 2; ++round) {
        clip->play();
        frames(20, 30);
    }
    // At two frames a step the playhead goes from 10 to 12, so the callback for frame 11 comes
    // once and sees 12. The one for frame 30 comes before the end, the one for frame 31 not at
    // all, and all of them stay in place for the second round.
    EXPECT_EQ(told, "12 30 end 12 30 end ");
}

TEST_F(ClipTest, CallbacksMayDoAnythingToTheirClip) {
    auto clip = create("Slide");
    stage.ui()->addChild(clip);
    int ends = 0;

    clip->whenAtFrame(5, {&listener, "stop", [](Clip& at) { at.stop(); }});
    clip->whenEnded({&listener, "end", [&](Clip&) { ++ends; }});
    clip->play();
    frames(40);
    EXPECT_EQ(clip->frame(), 5);
    // A clip that was stopped hasn't ended, so whenEnded keeps quiet.
    EXPECT_EQ(ends, 0);

    clip->whenAtFrame(5, {&listener, "restart", [](Clip& at) { at.play(20, 30); }});
    clip->play();
    frames(5);
    // The callback moves the playhead within the step that reached frame 5, and the new stretch
    // begins with the next step.
    EXPECT_EQ(clip->frame(), 20);
    frames(10);
    EXPECT_EQ(ends, 1);

    const std::weak_ptr<Clip> life = clip;
    clip->whenAtFrame(5, {&listener, "remove", [&](Clip& at) {
                              at.removeFromParent();
                              clip.reset();
                              // The last outside owner has just let go, so this call works only if
                              // the clip is kept alive while its callback runs.
                              at.setName("still there");
                          }});
    clip->play();
    frames(5);
    EXPECT_FALSE(life.expired());  // it still plays
    frames(30);
    EXPECT_EQ(ends, 2);
    EXPECT_TRUE(life.expired());
}

TEST_F(ClipTest, LoopsEndWithTheirNode) {
    // By itself, by loop(), and by playing again from the end.
    int rounds = 0;
    auto pulse = create("Pulse"), looping = create("Slide"), again = create("Slide");
    for (const auto& clip : {pulse, looping, again}) {
        // The raw pointer singles out the clip to restart without owning it. A shared_ptr held by
        // the clip's own callback would keep that clip alive for good.
        clip->whenEnded({&listener, "round", [&, again = again.get()](Clip& at) {
                             ++rounds;
                             if (&at == again) at.play();
                         }});
    }
    EXPECT_FALSE(pulse->playing());
    stage.ui()->addChild(pulse);
    // A symbol with play="loop" waits until it is put on the stage.
    EXPECT_TRUE(pulse->playing());
    looping->loop();
    again->play();
    frames(60);
    // In 60 frames the pulse of 10 frames comes round six times, and each of the two slides of 30
    // frames twice.
    EXPECT_EQ(rounds, 6 + 2 + 2);

    const std::weak_ptr<Clip> lives[] = {pulse, looping, again};
    pulse->removeFromParent();
    EXPECT_FALSE(pulse->playing());
    pulse.reset();
    looping.reset();
    again.reset();
    frames(1);
    // An endless clip must not keep itself alive. One frame after its owners let go it is gone,
    // unlike the removed clip of the test before, which plays on to its end.
    for (const auto& life : lives) EXPECT_TRUE(life.expired());
    frames(60);
    EXPECT_EQ(rounds, 10);
}

TEST_F(ClipTest, CallsNobodyWhoIsGone) {
    auto clip = create("Slide");
    int calls = 0;
    {
        Listener shortLived;
        clip->whenEnded({&shortLived, "end", [&](Clip&) { ++calls; }});
        // The listener dies while the clip is still playing, and the end that comes later must not
        // reach it.
        clip->play();
    }
    frames(40);
    EXPECT_EQ(calls, 0);
}

}  // namespace
}  // namespace stage
