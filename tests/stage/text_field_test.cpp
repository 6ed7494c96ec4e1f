/*
 * Tests how a text field keeps its formats, measures itself and redraws. Each test gets a new
 * world and a new field, sets texts and reads the sizes back; tests that look at pixels open a
 * stage and add the field to it. The expected heights follow from one rule: a line is 1.2 times as
 * high as the size of its letters, so 20 gives 24 and 40 gives 48.
 */
#include "stage/text_field.h"

#include "stage/driver.h"
#include "tests/support/test_world.h"

namespace stage {
namespace {

class TextFieldTest : public testing::Test {
  protected:
    // Declared before the field, so it is built first and still stands when the pointer below is
    // released.
    tests::TestWorld world{tests::Audience::player};
    std::shared_ptr<TextField> field = make<TextField>();
};

TEST_F(TextFieldTest, HasOneFormatForThisTextAndOneForLaterOnes) {
    field->setDefaultFormat({.size = 20.0, .bold = true});
    field->setText("Lu Bu");
    // Only the size is given, so bold stays as the default format has it.
    field->setFormat({.size = 40.0});
    EXPECT_EQ(field->format(), (TextFormat{.size = 40.0, .bold = true}));
    EXPECT_DOUBLE_EQ(field->height(), 48);
    // The size of 40 belonged to the former text. A new one starts from the default of 20 again,
    // whereas the colour set below lasts.
    field->setText("Diao Chan");
    EXPECT_DOUBLE_EQ(field->height(), 24);
    field->setColour(0x00FF00);
    field->setText("Dong Zhuo");
    EXPECT_EQ(field->format().colour, Colour(0x00FF00));
}

TEST_F(TextFieldTest, KeepsTheColoursOfMarkupWhenOnlyItsSizeChanges) {
    field->setDefaultFormat({.size = 20.0, .colour = Colour(0xFFFFFF)});
    field->setMarkup("Costs <font color='#00FF00'>5</font><br>gold");
    EXPECT_EQ(field->text(), "Costs 5\ngold");
    EXPECT_EQ(field->lineCount(), 2);

    TextFormat format = field->format();
    EXPECT_FALSE(format.colour) << "not all words share one";
    // The colour is still unset, which makes setFormat leave each word its own. Two lines of size
    // 30 are 2 * 36 = 72 high.
    format.size = 30;
    field->setFormat(format);
    EXPECT_DOUBLE_EQ(field->textHeight(), 72);

    auto& stage = world.open(100, 100);
    stage.ui()->addChild(field);
    const auto green = [&] { return std::ranges::count(stage.picture().data, 0xFF00FF00) > 5; };
    EXPECT_TRUE(green());
    field->setText("Costs 5");
    EXPECT_FALSE(green()) << "plain text has one colour";
}

TEST_F(TextFieldTest, ABlankBehindALineBreakDoesNotIndentTheLine) {
    field->setDefaultFormat({.size = 20.0});
    field->setMarkup("Wei \n <font color='#00FF00'>The kingdom of Wei</font>");
    // The second line is the widest, so a blank kept at its start would show in this width.
    const double width = field->textWidth();
    field->setText("The kingdom of Wei");
    EXPECT_DOUBLE_EQ(width, field->textWidth());
}

TEST_F(TextFieldTest, GrowsFromTheSideThatIsAnchored) {
    // Shares of the free room to the left and right of the text. In the box from 50 to 250, a text
    // 80 wide leaves a room of 120; centred, it reaches from 110 to 190.
    const struct {
        TextGrowth growth;
        double start, end;  // of the free room
    } cases[] = {
        {TextGrowth::fromLeft, 0, 1}, {TextGrowth::fromCentre, 0.5, 0.5}, {TextGrowth::fromRight, 1, 0}};
    field->setPosition(50, 0);
    field->setSize(200, 0);
    for (const auto& [growth, start, end] : cases) {
        field->setGrowth(growth);
        for (const char* name : {"Wei", "The kingdom of Wei"}) {
            field->setText(name);
            const double room = 200 - field->textWidth();
            EXPECT_DOUBLE_EQ(field->bounds().x, 50 + room * start);
            EXPECT_NEAR(field->bounds().right(), 250 - room * end, 1e-9);
        }
    }
    field->setWrap(TextWrap::atWidth);
    field->setWidth(60);
    EXPECT_GT(field->lineCount(), 1);
    EXPECT_DOUBLE_EQ(field->width(), 60);
    EXPECT_DOUBLE_EQ(field->height(), field->textHeight());
}

TEST_F(TextFieldTest, ScrollsALogThatIsLongerThanItsBox) {
    auto& stage = world.open(100, 100);
    field->setDefaultFormat({.size = 20.0});
    field->setGrowth(TextGrowth::none);
    field->setSize(100, 48);
    // Four lines of 24 are 96 high in a box of 48. That leaves 48 to scroll, and the 1000 below is
    // cut to it.
    field->setText("one\ntwo\nthree\nfour");
    stage.ui()->addChild(field);
    EXPECT_DOUBLE_EQ(field->height(), 48);
    const auto rowsWithInk = [&] {
        const Pixels seen = stage.picture();
        // Ends as the lowest row with a pixel that is not opaque black, or 0 if there is none.
        int last = 0;
        for (int i = 0; i < 100 * 100; ++i) {
            if (seen.data[static_cast<std::size_t>(i)] != 0xFF000000) last = i / 100;
        }
        return last;
    };
    EXPECT_LT(rowsWithInk(), 53);
    const Pixels top = stage.picture();
    field->setScroll(1000);
    EXPECT_DOUBLE_EQ(field->scroll(), 48);
    EXPECT_NE(stage.picture().data, top.data);
    field->setText("one");
    EXPECT_DOUBLE_EQ(field->scroll(), 0);
}

TEST_F(TextFieldTest, IsSharpAgainWhenItHasStoppedGrowing) {
    auto& stage = world.open(300, 100);
    field->setText("The river is wide");
    stage.ui()->addChild(field);
    for (const double scale : {1.0, 1.05, 1.1}) {
        field->setScale(scale);
        stage.frame();
    }
    // The scale no longer changes, yet this frame must draw once more. Only the one after it has
    // nothing to do.
    stage.frame();
    EXPECT_TRUE(stage.lastFrame().drawn);
    stage.frame();
    EXPECT_FALSE(stage.lastFrame().drawn);

    const Pixels seen = stage.picture();
    // A field that never had another scale shows what the pixels must be after the growing.
    const auto fresh = make<TextField>();
    fresh->setText("The river is wide");
    fresh->setScale(1.1);
    field->removeFromParent();
    stage.ui()->addChild(fresh);
    EXPECT_EQ(stage.picture().data, seen.data);
}

}  // namespace
}  // namespace stage
