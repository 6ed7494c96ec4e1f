/*
 * Counts how often the frame number of an AmbientClip changes while a driver steps through
 * sixtieths of a second. One test bounds that rate, lets it fall to nothing and wakes it with a
 * press; the other compares two clips step by step.
 */
#include "talvek/ui/animation/ambient_clip.h"

#include "tests/support/ui_world.h"

namespace talvek {
namespace {

// What moves costs a drawn frame each time.
TEST(AmbientClip, MovesTenTimesASecondAndRestsAfterAMinuteWithoutATouch) {
    tests::UiWorld ui;
    const auto clip = ui.add<AmbientClip>("TentLife");
    const auto moves = [&](int seconds) {
        int moves = 0;
        for (int frame = 0; frame < 60 * seconds; ++frame) {
            const int before = clip->frame();
            ui.driver.step(1000 / 60.0);
            moves += clip->frame() != before;
        }
        return moves;
    };
    const int aSecond = moves(1);
    EXPECT_GE(aSecond, 8);
    EXPECT_LE(aSecond, 10);
    // With the second counted above this makes 62 untouched seconds, so the next count lies wholly
    // past the minute.
    moves(61);
    EXPECT_EQ(moves(1), 0);
    ui.driver.press({320, 500});
    ui.driver.release({320, 500});
    EXPECT_GE(moves(1), 8);
}

TEST(AmbientClip, AllMoveAtTheSameMoments) {
    tests::UiWorld ui;
    const auto first = ui.add<AmbientClip>("TentLife");
    // 130 ms is no multiple of a tenth of a second, so clips timed from their own start would
    // drift apart below.
    ui.driver.step(130);
    const auto second = ui.add<AmbientClip>("LeaderGleam");
    int together = 0;
    for (int frame = 0; frame < 60; ++frame) {
        const int firstBefore = first->frame(), secondBefore = second->frame();
        ui.driver.step(1000 / 60.0);
        EXPECT_EQ(first->frame() != firstBefore, second->frame() != secondBefore);
        together += second->frame() != secondBefore;
    }
    EXPECT_GE(together, 8);
}

}  // namespace
}  // namespace talvek
