/*
 * Tests how a text is broken into lines, measured, searched by point and drawn, without a field or
 * a stage around it. A layout is built in one go from a styled text, a format and an optional box,
 * and is then only asked. Places in a text are counted in bytes, not characters, which matters
 * wherever Chinese text is expected.
 */
#include "stage/text_layout.h"

#include <fstream>

#include "stage/bytes.h"
#include "stage/fonts.h"
#include "stage/world.h"

namespace stage {
namespace {

class TextLayoutTest : public testing::Test {
  protected:
    // The text of each line, cut out by its byte range. A line break belongs to no line, but the
    // blank at which a line was wrapped stays at its end.
    static std::vector<std::string> linesOf(const TextLayout& layout) {
        std::vector<std::string> lines;
        for (const TextLayout::Line& line : layout.lines()) {
            lines.push_back(layout.text().substr(line.begin, line.end - line.begin));
        }
        return lines;
    }

    World world{{.installation = TALVEK_GAME, .storage = {}}};
};

TEST_F(TextLayoutTest, BreaksLinesAtWordsAndBetweenChineseCharacters) {
    const TextFormat format{.size = 20.0};
    // Wrapping needs a width as well as the mode; without this box, only line breaks in the text
    // end a line.
    const TextBox narrow{.width = 100, .wrap = TextWrap::atWidth};
    EXPECT_EQ(linesOf(TextLayout({"One general\nrides out", {}}, format)),
              (std::vector<std::string>{"One general", "rides out"}));
    EXPECT_EQ(linesOf(TextLayout({"The river is wide", {}}, format, narrow)),
              (std::vector<std::string>{"The river is ", "wide"}));
    // A full stop never begins a line.
    EXPECT_EQ(linesOf(TextLayout({"一二三四五。六", {}}, format, narrow)),
              (std::vector<std::string>{"一二三四", "五。六"}));
    // An empty text still has one line.
    EXPECT_EQ(linesOf(TextLayout({"", {}}, format)).size(), 1u);
}

TEST_F(TextLayoutTest, MakesEveryLineAsHighAsItsLargestLettersWhateverTheirFont) {
    // The leading counts between lines only, so a single line stays 24 high in spite of the -4.
    const TextFormat format{.size = 20.0, .leading = -4.0};
    EXPECT_DOUBLE_EQ(TextLayout({"Cao Cao", {}}, format).height(), 24);
    EXPECT_DOUBLE_EQ(TextLayout({"曹操 Cao Cao 孟徳", {}}, format).height(), 24);
    const TextLayout three({"a\nbig\n", {{2, 3, {.size = 40.0}}}}, format);
    EXPECT_DOUBLE_EQ(three.lines()[1].area.y, 20);
    EXPECT_DOUBLE_EQ(three.lines()[1].area.height, 48);
    EXPECT_DOUBLE_EQ(three.height(), 24 + 48 + 24 - 2 * 4);
}

TEST_F(TextLayoutTest, CutsTheLastLineWithAnEllipsis) {
    const TextFormat format{.size = 20.0};
    const std::string text = "The river is wide and nobody knows the way\nto the other side";
    const TextLayout whole({text, {}}, format, {.width = 200, .wrap = TextWrap::atWidth});
    const TextLayout cut({text, {}}, format, {.width = 200, .wrap = TextWrap::atWidth, .maximumLines = 2});
    EXPECT_GT(whole.lines().size(), 2u);
    EXPECT_FALSE(whole.isCut());
    EXPECT_EQ(cut.lines().size(), 2u);
    EXPECT_TRUE(cut.isCut());
    // The ellipsis has to fit into the width too.
    EXPECT_LE(cut.width(), 200);
    // A line that would fit tells that others follow.
    const TextLayout first({"One\nTwo", {}}, format, {.maximumLines = 1});
    EXPECT_GT(first.width(), TextLayout({"One", {}}, format).width());
}

TEST_F(TextLayoutTest, AlignsLinesInTheBoxOrInTheLongestLine) {
    const TextFormat right{.size = 20.0, .align = TextAlign::right};
    // The box has a width but no wrapping: it serves as the edge to align to. Without it, the
    // longest line takes that part and so starts at 0.
    const TextLayout boxed({"a\nlonger", {}}, right, {.width = 300});
    EXPECT_DOUBLE_EQ(boxed.lines()[0].area.right(), 300);
    const TextLayout free({"a\nlonger", {}}, right);
    EXPECT_DOUBLE_EQ(free.lines()[0].area.right(), free.width());
    EXPECT_DOUBLE_EQ(free.lines()[1].area.x, 0);
}

TEST_F(TextLayoutTest, FindsPlacesByPointAndBack) {
    using enum TextLayout::Direction;
    // The Chinese character takes bytes 4 to 6, so the first line is bytes 0 to 7, the second
    // starts at 8 and the text ends at 15.
    const TextLayout layout({"The 河 is wide", {}}, {.size = 20.0}, {.width = 70, .wrap = TextWrap::atWidth});
    ASSERT_EQ(linesOf(layout), (std::vector<std::string>{"The 河 ", "is wide"}));
    // Moves on by whole characters, so no place inside the Chinese one is tried. The point is
    // taken slightly right of and below the caret's corner, to lie within the character that
    // follows.
    for (std::size_t place = 0; place < layout.text().size(); place = layout.next(place, forward)) {
        const Rect caret = layout.caretAt(place);
        EXPECT_EQ(layout.placeAt({caret.x + 0.1, caret.y + 5}), place);
    }
    EXPECT_EQ(layout.placeAt({1000, 5}), 7u) << "right of the first line is before its last blank";
    EXPECT_EQ(layout.placeAt({1000, 1000}), layout.text().size());
    EXPECT_EQ(layout.next(0, forward, TextLayout::Step::word), 3u);
    EXPECT_EQ(layout.next(15, back, TextLayout::Step::word), 11u);
    EXPECT_EQ(layout.next(7, back), 4u) << "a character of three bytes";
    // Bytes 0 to 9 reach into the second line, and each line gives an area of its own.
    EXPECT_EQ(layout.areasOf(0, 10).size(), 2u);
}

TEST_F(TextLayoutTest, DrawsWithItsColoursWithinTheAreaItTells) {
    // The shadow lies 20 to the right and no lower, so one row of pixels crosses both the letter
    // and its shadow.
    const TextEffects effects{.outline = TextOutline{0x0000FF, 2}, .shadow = TextShadow{0x00FF00, {20, 0}}};
    const TextLayout layout({"I", {}}, {.size = 40.0, .bold = true, .colour = Colour(0xFF0000)});
    for (const double scale : {1.0, 2.25}) {
        const auto drawing = layout.draw(scale, effects);
        // Reads the middle row at a place given in the layout's units. With an area that begins at
        // -2, x = 6 at scale 2.25 is column 8 * 2.25 + 1 = 19.
        const auto at = [&](double x) {
            const Pixels& pixels = drawing.pixels;
            const auto column = static_cast<std::size_t>((x - drawing.area.x) * scale) + 1;
            return pixels.data[static_cast<std::size_t>(pixels.height / 2 * pixels.width) + column];
        };
        const double middle = layout.width() / 2;
        EXPECT_EQ(at(middle), 0xFFFF0000) << scale;
        EXPECT_EQ(at(middle + 20), 0xFF00FF00) << scale;
        // The corner lies outside letter, outline and shadow, so it stays fully transparent.
        EXPECT_EQ(drawing.pixels.data.front(), 0u);
        EXPECT_EQ(std::ranges::count(drawing.pixels.data, 0xFF0000FF) > 10, true) << scale;
    }
    EXPECT_EQ(TextLayout({" ", {}}, {}).draw(1).pixels.width, 0);
}

TEST_F(TextLayoutTest, SurvivesBytesThatAreNoText) {
    // The length is given because the text holds a zero byte, which would otherwise end it. Each
    // bad byte, the two of an unfinished character included, becomes one question mark, so byte
    // ranges of runs such as 1 to 4 still fit.
    const TextLayout layout({std::string("a\xFF\0b\xE4\xB8", 6), {{1, 4, {.bold = true}}}}, {});
    EXPECT_EQ(layout.text(), "a??b??");
}

TEST_F(TextLayoutTest, DrawsANameWithAFontThatCameAsBytes) {
    Fonts& fonts = world.get<Fonts>();
    const TextFormat format{.font = "Downloaded", .size = 40.0};
    // The width with whatever font stands in for a name that is not known yet.
    const double before = TextLayout({"Wide", {}}, format).width();
    EXPECT_FALSE(fonts.add("Downloaded", Bytes{1, 2, 3}));
    EXPECT_DOUBLE_EQ(TextLayout({"Wide", {}}, format).width(), before);

    std::ifstream file("/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", std::ios::binary);
    const Bytes bytes(std::istreambuf_iterator<char>(file), {});
    // Stops the test on failure, as the widths below mean nothing without the font.
    ASSERT_TRUE(fonts.add("Downloaded", bytes));
    EXPECT_GT(TextLayout({"Wide", {}}, format).width(), before * 1.1);
    EXPECT_GT(TextLayout({"测", {}}, format).width(), 30) << "what it lacks is still drawn";
}

}  // namespace
}  // namespace stage
