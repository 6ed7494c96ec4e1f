/*
 * Tests that a stage draws a box over its background, by reading two pixels of the picture.
 */
#include "stage/stage.h"

#include "stage/image.h"
#include "tests/test_world.h"

namespace stage {
namespace {

TEST(Stage, Draws) {
    tests::TestWorld world;
    auto& stage = world.open();
    stage.setBackground(0x203040);
    stage.ui()->addChild(make<Box>(100, 100, 0xff0000));
    stage.frame();
    EXPECT_TRUE(stage.lastFrame().drawn);
    const auto pixels = stage.picture();
    // Rows are 640 pixels long. Row 50 lies within the box of 100, row 150 below it; the mask
    // leaves out the opacity.
    EXPECT_EQ(pixels.data[50 * 640 + 50] & 0xffffff, 0xff0000u);
    EXPECT_EQ(pixels.data[150 * 640 + 50] & 0xffffff, 0x203040u);
}

}  // namespace
}  // namespace stage
