/*
 * Tests the helpers that turn numbers into text, fill placeholders and put texts in order.
 */
#include <cmath>

#include "stage/world.h"
#include "talvek/core/util/collation.h"
#include "talvek/core/util/number_text.h"
#include "talvek/text/string_table.h"

namespace talvek {
namespace {

TEST(NumberText, CutsPercentagesWithoutLosingWhatRealsMiss) {
    // Digits are cut, not rounded: 0.0569 gives 5.6%. The cut must still forgive the error of
    // reals, as 0.29 * 100 is slightly less than 29 but has to stay 29.
    const std::pair<double, const char*> cases[] = {{0.0525, "5.2%"},   {0.05, "5%"},      {0.29, "29%"},
                                                    {0.0569, "5.6%"},   {0.57, "57%"},     {-0.58, "-58%"},
                                                    {0.99999, "99.9%"}, {1.001, "100.1%"}, {NAN, "0%"}};
    for (const auto& [fraction, text] : cases) EXPECT_EQ(percentText(fraction), text);
    EXPECT_EQ(percentText(0.579, 0), "57%");
    EXPECT_EQ(cutToWhole(0.29 * 100), 29);
}

TEST(TextReplacement, WritesRealsInDecimalsAndEscapesOnRequest) {
    EXPECT_EQ(TextReplacement("$", 100000.0).value, "100000");
    EXPECT_EQ(TextReplacement("$", 0.00001).value, "0.00001");
    EXPECT_EQ(TextReplacement::escaped("$", "<b>").value, "&lt;b&gt;");
}

TEST(Collation, OrdersAsADictionaryDoes) {
    stage::World world;
    const char* const ordered[] = {"", "10", "9", "apple", "Bear", "\u00e9lan", "zebra"};
    // Compares neighbours only. "10" stands before "9" because digits count as characters, and
    // capitals and accents don't move a word away from its letter.
    for (std::size_t i = 1; i < std::size(ordered); ++i) {
        EXPECT_TRUE(compareTexts(ordered[i - 1], ordered[i]) < 0) << ordered[i];
    }
    EXPECT_TRUE(compareTexts("hero_1", "hero_1") == 0);
}

}  // namespace
}  // namespace talvek
