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
    moves(61);
    EXPECT_EQ(moves(1), 0);
    ui.driver.press({320, 500});
    ui.driver.release({320, 500});
    EXPECT_GE(moves(1), 8);
}

}  // namespace
}  // namespace talvek
