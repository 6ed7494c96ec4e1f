/*
 * Checks how TextUtil picks a text's format and carries it over to a new text. The first test goes
 * through device, language and use, and compares both the format of the text already there and the
 * default one. The second follows one field through putText, which changes it in place, and
 * through setText, which gives back an outlined text in the same parent.
 */
#include "talvek/core/display/util/text_util.h"

#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

// Members left unset count in the comparison too: a format without bold is not the same as one
// with bold false.
struct Look {
    std::optional<std::string> font;
    std::optional<bool> bold;
    std::optional<double> size, spacing;
    bool operator==(const Look&) const = default;
};
Look lookOf(const stage::TextFormat& format) {
    return {format.font, format.bold, format.size, format.letterSpacing};
}

TEST(TextUtil, ChoosesTheFontByUseLanguageAndDevice) {
    using Profile = stage::WorldSettings::Profile;
    const std::string downloaded = "Microsoft JhengHei Bold";
    struct Case {
        Profile profile;
        int32_t language;
        std::string_view fontClass;
        double size;
        Look expected;
    };
    const auto chinese = TextUtil::FONT_CLASS_CHINESE, number = TextUtil::FONT_CLASS_NUMBER;
    // Sizes -1 and 0 both keep the field's own 20; only 24 replaces it. The English cases get a
    // spacing of -1.2 and change the font for numbers alone. The Android case takes the font named
    // in EMBED_FONTS, even for numbers.
    const Case cases[] = {
        {Profile::desktop, StringTable::EN, chinese, 24, {"own", true, 24, -1.2}},
        {Profile::desktop, StringTable::EN, {}, -1, {"own", {}, 20, -1.2}},
        {Profile::desktop, StringTable::EN, number, 0, {"Trebuchet MS", true, 20, -1.2}},
        {Profile::desktop, StringTable::JP, chinese, -1, {"Noto Sans Japanese Bold", true, 20, {}}},
        {Profile::desktop, StringTable::CHT, chinese, -1, {"STHeitiTC-Medium", true, 20, {}}},
        {Profile::android, StringTable::CHS, number, -1, {downloaded, true, 20, {}}},
    };
    for (const auto& [profile, language, fontClass, size, expected] : cases) {
        SCOPED_TRACE(expected.font.value_or("") + " " + std::to_string(language));
        const stage::World world({TALVEK_GAME, {}, profile});
        StringTable::setLanguage(language);
        Constant::run().EMBED_FONTS = downloaded;
        stage::TextField field;
        field.setDefaultFormat({.font = "own", .size = 20});
        // The text is there first, so the change has to reach what is already written as well as
        // the default format.
        field.setText("before");
        TextUtil::setTextFormat(field, fontClass, size);
        EXPECT_EQ(lookOf(field.format()), expected);
        EXPECT_EQ(lookOf(field.defaultFormat()), expected);
    }
}

TEST(TextUtil, PutsTextsInTheFormatOfTheOldOnes) {
    tests::TestWorld home;
    auto parent = stage::make<stage::Node>();
    auto field = stage::make<stage::TextField>();
    parent->addChild(field);
    // A second child behind the field makes the order visible in the checks below.
    parent->addChild(stage::make<stage::Node>());
    field->setText("before");
    field->setFormat({.size = 30, .colour = 0x123456});
    field->setPosition(5, 6);
    // No size is given, so the 30 stays, while the font class for numbers adds bold.
    TextUtil::putText(*field, "after", TextUtil::FONT_CLASS_NUMBER);
    EXPECT_EQ(field->text(), "after");
    EXPECT_EQ(field->format().size, 30);
    EXPECT_EQ(field->format().bold, true);
    EXPECT_EQ(field->format().letterSpacing, std::nullopt);

    const auto outlined = TextUtil::setText(*field, "outlined");
    // Two children as before: the old text does not stay beside the outlined one, which now comes
    // last although the field was first.
    EXPECT_EQ(parent->children().size(), 2);
    EXPECT_EQ(parent->children().back(), outlined);
    EXPECT_EQ(outlined->position(), stage::Point(5, 6));
    EXPECT_EQ(outlined->format().colour, stage::Colour(0x123456));
    EXPECT_TRUE(outlined->effects().outline && outlined->effects().shadow);
}

}  // namespace
}  // namespace talvek
