/*
 * Checks how two text widgets measure, wrap and align what they are given. A test writes a text,
 * reads its size or edge, changes a setting or the text, and compares with the first reading, so
 * the expected sizes come mostly from the widget itself.
 */
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/share/share_text.h"
#include "tests/support/ui_world.h"

namespace talvek {
namespace {

struct TextsTest : testing::Test {
    tests::UiWorld ui;
};

TEST_F(TextsTest, ANameWrapsOnlyWhenItIsLong) {
    ShareBorderText name;
    name.setAlign(stage::TextAlign::centre);
    name.setMultilineW(100);
    name.text("Ma Su");
    const double oneLine = name.height();
    EXPECT_LT(name.width(), 100);
    name.text("Guardian of the northern passes");
    EXPECT_GT(name.height(), 2 * oneLine - 6);
    EXPECT_NEAR(name.width(), 100, 6);
    name.text("Ma Su");
    EXPECT_EQ(name.height(), oneLine);
}

TEST_F(TextsTest, TheLookIsSettledByTheFirstText) {
    ShareBorderText text;
    text.text("Wei");
    const double height = text.height();
    // Too late for the text that is there: the height stays until setMultilineW is called, and the
    // text after that is taller.
    text.setSize(40);
    text.text("Wei");
    EXPECT_EQ(text.height(), height);
    text.setMultilineW(300);
    text.text("Wei");
    EXPECT_GT(text.height(), height);
}

TEST_F(TextsTest, KeepsTheEndThatItIsAlignedTo) {
    ShareBorderText text;
    text.setAlign(stage::TextAlign::right);
    text.text("1");
    const double end = text.bounds().right();
    text.text("a much longer one");
    EXPECT_NEAR(text.bounds().right(), end, 1);
}

TEST_F(TextsTest, WrittenLineBreaks) {
    ShareBorderText border;
    // The doubled backslash makes each break two characters, a backslash and an n. ShareBorderText
    // turns both pairs into line breaks, ShareText only the first.
    border.text("one\\ntwo\\nthree");
    EXPECT_EQ(border.txt(), "one\ntwo\nthree");
    border.text("<font color='#FF0000'>red</font> words", ShareBorderText::Markup::html);
    EXPECT_EQ(border.txt(), "red words");
    ShareText shadow;
    shadow.refreshFormat();
    shadow.setText("one\\ntwo\\nthree");
    EXPECT_EQ(shadow.txtObj()->text(), "one\ntwo\\nthree");
    shadow.hide();
    EXPECT_EQ(shadow.width(), 0);
}

}  // namespace
}  // namespace talvek
