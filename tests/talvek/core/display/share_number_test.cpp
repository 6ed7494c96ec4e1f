/*
 * Checks a number put together from character pictures: where it lies, when a colour shows and
 * whether each character is drawn within its width. The tests choose the style first, then call
 * setNumber, and only then read position, tint or pixels. The last one renders on a real stage and
 * counts the pixels that are not black.
 */
#include "talvek/core/display/util/share_number.h"

#include "stage/driver.h"
#include "stage/image.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

using Const = ShareNumberConst;

struct ShareNumberTest : testing::Test {
    tests::TestWorld home{tests::Audience::player};
};

TEST_F(ShareNumberTest, LiesAroundItsPositionAsAligned) {
    struct Case {
        Const::Align align;
        const char* text;
        double x, width;
        const char* shown;
    };
    // Right-aligned, "120" starts at -45 and is 47 wide, so it ends 2 past its position. Two
    // leading spaces are not shown and add no width, yet they move the start from -45 to -43. Text
    // that is empty or has no numerals takes no room at all.
    const Case cases[] = {
        {Const::ALIGN_LEFT, "120", 0, 47, "120"},      {Const::ALIGN_CENTER, "120", -23, 47, "120"},
        {Const::ALIGN_RIGHT, "120", -45, 47, "120"},   {Const::ALIGN_RIGHT, "+50", -45, 47, "+50"},
        {Const::ALIGN_RIGHT, "  +50", -43, 47, "+50"}, {Const::ALIGN_LEFT, "", 0, 0, ""},
        {Const::ALIGN_LEFT, "none", 0, 0, ""},
    };
    for (const auto& [align, text, x, width, shown] : cases) {
        SCOPED_TRACE(text);
        ShareNumber number;
        number.setStyle(Const::NUMBER_PIXELS_24);
        number.setAlign(align);
        number.setNumber(text);
        EXPECT_EQ(number.bounds().x, x);
        EXPECT_EQ(number.width(), width) << "with the overlaps at its end";
        EXPECT_EQ(number.shownText(), shown);
    }
}

TEST_F(ShareNumberTest, TakesOnANewColourWithTheNextNumber) {
    ShareNumber number;
    // Looks at the first character, so a number must have been set before it is called.
    const auto colour = [&] { return number.children().front()->tint(); };
    const stage::Colour white, green(0x00FF00);
    // Set before the style and the first number, this green does not show; it has to be set again.
    number.setColor(green);
    number.setStyle(Const::NUMBER_PIXELS_24);
    number.setNumber(7);
    EXPECT_EQ(colour(), white);
    number.setColor(green);
    EXPECT_EQ(colour(), white);
    number.setNumber(7);
    EXPECT_EQ(colour(), green);
    // Even when set twice, white does not take the green away from the next number.
    number.setColor(white);
    number.setColor(white);
    number.setNumber(7);
    EXPECT_EQ(colour(), green);
}

// Each style's picture has its characters where the widths say: every character, drawn alone, leaves ink, and
// the gaps between them are empty.
TEST_F(ShareNumberTest, DrawsEachCharacterOfEachStyleWhole) {
    auto& stage = home.open(200, 100);
    stage::Driver driver(stage);
    auto shown = stage::make<stage::Node>();
    stage.ui()->addChild(shown);
    for (const char* style : {Const::NUMBER_PIXELS_18, Const::NUMBER_PIXELS_20, Const::NUMBER_PIXELS_24,
                              Const::NUMBER_PIXELS_28, Const::NUMBER_PIXELS_30, Const::NUMBER_PIXELS_36,
                              Const::NUMBER_FIGHT_GREEN, Const::NUMBER_FIGHT_RED}) {
        auto single = stage::make<ShareNumber>();
        single->setStyle(style);
        single->setPosition(50, 20);
        // Takes the number of the style before off the stage, as its ink would be counted outside
        // the new width.
        shown->removeChildren();
        shown->addChild(single);
        for (const char character : ShareNumberData::NUMBER_BITMAP) {
            SCOPED_TRACE(std::string(style) + " " + character);
            single->setNumber(std::string(1, character));
            driver.frame();
            driver.frame();
            const auto pixels = stage.picture();
            // Read anew for each character, as the widths differ. No alignment is set, so the
            // ranges below count on a number that starts at its position, 50.
            const int width = int(single->width());
            const auto ink = [&](int from, int to) {
                int count = 0;
                // The pixels lie row after row. The mask drops the top byte, so only the colour
                // counts as ink.
                for (int y = 0; y < pixels.height; ++y)
                    for (int x = from; x < to; ++x)
                        count += (pixels.data[size_t(y * pixels.width + x)] & 0xFFFFFF) != 0;
                return count;
            };
            EXPECT_GT(ink(50, 50 + width), 5);
            // The columns left and right of the character, up to the stage's width of 200.
            EXPECT_EQ(ink(0, 50) + ink(50 + width, 200), 0);
        }
    }
}

}  // namespace
}  // namespace talvek
