/*
 * Joins the same pieces in English and in Japanese and compares both results with a table. In
 * English an empty piece adds no second blank: "2", "Days", "", "3" give "2 Days 3".
 */
#include "talvek/text/join_words.h"

#include "stage/world.h"
#include "talvek/text/string_table.h"

namespace talvek {
namespace {

TEST(JoinWords, TakesABlankInEnglishWhereNeitherPieceHasOne) {
    const struct {
        std::initializer_list<std::string_view> pieces;
        const char *english, *other;
    } cases[] = {
        {{"Gold", "Insufficient!"}, "Gold Insufficient!", "GoldInsufficient!"},
        {{"5", " Minutes ", "left"}, "5 Minutes left", "5 Minutes left"},
        {{"", "2", "Days", "", "3"}, "2 Days 3", "2Days3"},
        {{"over\n", "and out"}, "over\nand out", "over\nand out"},
        {{}, "", ""},
    };
    stage::World world{{.installation = TALVEK_GAME, .storage = {}}};
    for (const auto& [pieces, english, other] : cases) {
        // The pieces stay the same for both calls, so the language set just before is all that can
        // change the result.
        StringTable::setLanguage(StringTable::EN);
        EXPECT_EQ(joinWords(pieces), english);
        StringTable::setLanguage(StringTable::JP);
        EXPECT_EQ(joinWords(pieces), other);
    }
}

}  // namespace
}  // namespace talvek
