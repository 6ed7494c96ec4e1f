/*
 * Runs the game once for each of four languages and looks for texts that a player could not read.
 * One test plays a file of steps and examines the visible text fields after each step, one
 * compares a label and the default font with what the language should give, and one measures
 * whether the number in a level notice overlaps its words. The fixture sets the language in its
 * constructor, so it is in force before a test body launches or starts the game.
 */
#include <fstream>

#include <pango/pango.h>

#include "stage/fonts.h"
#include "stage/stage.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/ui/animation/level_open_animation.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::HasSubstr;
using testing::Not;

struct PlayedLanguage {
    const char* name;
    std::int32_t id;
    const char* power;  // a label of the home screen
    // Part of the expected font family name; it is searched for with HasSubstr.
    const char* family;
};

void PrintTo(const PlayedLanguage& language, std::ostream* out) {
    *out << language.name;
}

struct Languages : tests::GameTest, testing::WithParamInterface<PlayedLanguage> {
    Languages() { setLanguage(GetParam().id); }

    static void expectReadable(const stage::Node& node) {
        // A hidden node ends the descent, so nothing beneath it is examined.
        if (!node.visible()) return;
        if (const auto* field = dynamic_cast<const stage::TextField*>(&node)) {
            const std::string text = field->shownText();
            // Looks for remains of markup: a dollar sign before a small letter, a font tag, or a
            // line break tag.
            EXPECT_THAT(text, Not(testing::ContainsRegex("\\$[a-z]|</?font|<br")));
            EXPECT_TRUE(stage::World::current().get<stage::Fonts>().canDraw(text, field->format())) << text;
            EXPECT_LT(field->maximumScroll(), 4) << "is cut: " << text;
        }
        for (const auto& child : node.children()) expectReadable(*child);
    }
};

TEST_P(Languages, AWalkThroughTheGameShowsNoTokenAndNoMissingCharacter) {
    launch();
    std::ifstream steps(TALVEK_STEPS "/languages.steps");
    // Without this a missing file would give no steps, and the test would pass with nothing
    // checked.
    ASSERT_TRUE(steps);
    for (std::string step; std::getline(steps, step);) {
        SCOPED_TRACE(step);
        play(step);
        expectReadable(stage::World::current().get<stage::Stage>().root());
    }
}

TEST_P(Languages, LabelsAndFontsFollowTheLanguage) {
    start();
    EXPECT_THAT(driver().text("PanelHome"), HasSubstr(GetParam().power));
    const auto* font = stage::World::current().get<stage::Fonts>().describe({});
    EXPECT_THAT(pango_font_description_get_family(font), HasSubstr(GetParam().family));
}

TEST_P(Languages, TheNumberOfALevelNoticeStandsClearOfItsWords) {
    start();
    const auto notice = stage::make<LevelOpenAnimation>();
    notice->setNeedLevel(25);
    notice->setPosition(200, 400);
    driver().node("PanelHome").addChild(notice);
    notice->show();
    play("step 500");
    play("save level_notice.png");

    const auto& mark = driver().node("mark");
    // Measured relative to mark, like the words below, so that the two can be compared.
    const stage::Rect number = mark.child("level").boundsIn(mark);
    int words = 0;
    // The lambda gets itself as an argument, because it has no name of its own to call.
    const auto check = [&](const auto& self, const stage::Node& node) -> void {
        // The number is left out, as it would overlap itself.
        if (!node.visible() || node.name() == "level") return;
        if (!node.shownText().empty()) {
            const stage::Rect place = node.boundsIn(mark);
            // Only the horizontal extent counts. With a number at x 100 and 30 wide, a word must
            // end by 100 or begin at 130 or later.
            EXPECT_TRUE(place.x >= number.x + number.width || place.x + place.width <= number.x)
                << node.shownText();
            ++words;
        }
        for (const auto& child : node.children()) self(self, *child);
    };
    check(check, mark);
    // Proves that words were found and measured at all.
    EXPECT_GT(words, 0);
}

INSTANTIATE_TEST_SUITE_P(, Languages,
                         testing::Values(PlayedLanguage{"en", StringTable::EN, "Capacity", "CJK SC"},
                                         PlayedLanguage{"chs", StringTable::CHS, "战斗力", "CJK SC"},
                                         PlayedLanguage{"cht", StringTable::CHT, "戰鬥力", "CJK TC"},
                                         PlayedLanguage{"jp", StringTable::JP, "戦闘力", "CJK JP"}),
                         [](const auto& language) { return language.param.name; });

}  // namespace
}  // namespace talvek
