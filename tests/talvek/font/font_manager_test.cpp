/*
 * Starts the game on a device without a Chinese font and follows the replacement from the resource
 * server to the screen. The pieces are fetched, joined in the order of a list, stored as one clip
 * and then used for drawing. A download that fails must leave neither a stored clip nor an
 * embedded font behind, and the start must reach the cover all the same.
 */
#include "talvek/font/font_manager.h"

#include "stage/clip_package.h"
#include "stage/fonts.h"
#include "stage/text_field.h"
#include "talvek/game/constant.h"
#include "talvek/ui/share/share_text.h"
#include "tests/support/start_fixture.h"

namespace talvek {
namespace {

using testing::ElementsAre;

stage::Bytes bytes(std::string_view text) {
    return {text.begin(), text.end()};
}

// A phone that draws no Chinese, and a resource server that has the font in three pieces.
struct FontTest : tests::StartFixture {
    FontTest() {
        profile = stage::WorldSettings::Profile::android;
        install("fonts/fonts.xml", R"(<fonts><face name="text" families="Lato" weight="500"/></fonts>)");
    }

    void offerFont() {
        const auto font = stage::Files("/usr/share/fonts/opentype/noto", {}).read("NotoSansCJK-Bold.ttc");
        ASSERT_TRUE(font);
        const auto packed = stage::packClip(
            {{"clip.xml", bytes(R"(<ui><font name="MyFont" file="a.ttf"/></ui>)")}, {"a.ttf", *font}});
        package.assign(reinterpret_cast<const char*>(packed.data()), packed.size());
        // The listed order is not alphabetical, so the pieces give the package back only if the
        // list is followed; its first line names no piece.
        offer("fonts/list.txt", "# in this order\nlast\nfirst\nsecond\n");
        const auto third = package.size() / 3;
        offer("fonts/last", package.substr(0, third));
        offer("fonts/first", package.substr(third, third));
        // The last piece also takes what the division by three leaves over.
        offer("fonts/second", package.substr(2 * third));
    }
    // In the way that all texts of such a phone are drawn once there is a font.
    static bool drawsChinese() {
        ShareText text;
        text.setText("\u6D4B");
        // The format comes from the field that ShareText itself has built, so the answer holds for
        // the text as the game would draw it.
        const auto& field = static_cast<const stage::TextField&>(*text.children().front());
        return stage::World::current().get<stage::Fonts>().canDraw("\u6D4B", field.format());
    }

    std::string package;
};

TEST_F(FontTest, IsDownloadedOnceAndThenUsed) {
    expectComplaint("The font can't be downloaded");
    startToCover();  // there is no font to be had
    EXPECT_FALSE(drawsChinese());
    offerFont();
    auto& fonts = FontManager::instance();
    std::vector<int> progress;
    // Set before loading begins, or the first reports would be missed.
    fonts.cbPercent = {&fonts, "progress", [&](int percent) { progress.push_back(percent); }};
    // False means that the font isn't there yet; loading goes on while the driver runs, and the
    // same call gives true once it is done.
    EXPECT_FALSE(fonts.loadFontClip());
    client->driver.until([&] { return !progress.empty() && progress.back() == 100; }, "the font");
    EXPECT_THAT(progress, ElementsAre(2, 31, 63, 95, 100));
    EXPECT_TRUE(drawsChinese());
    EXPECT_EQ(stored("clips/font.clip"), package);
    EXPECT_TRUE(fonts.loadFontClip());

    startToCover();
    EXPECT_TRUE(drawsChinese());
    // Only version files are asked for, so this start took the font from the stored clip.
    EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion", "versions/version"));
}

TEST_F(FontTest, IsLeftAloneWhereTheDeviceHasOne) {
    offerFont();
    // Replaces the list from the constructor with one that names a Chinese family, so the offered
    // font has to stay unused.
    install("fonts/fonts.xml", R"(<fonts><face name="text" families="Lato, Noto Sans CJK SC"/></fonts>)");
    startToCover();
    EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion", "versions/version"));
}

TEST_F(FontTest, DoesNotKeepThePlayerWaitingWhenItCantBeHad) {
    expectComplaint("The font can't be");
    offerFont();
    // This piece arrives but spoils the joined package; further down a piece is missing
    // altogether. The complaint expected above is cut short to fit both cases.
    offer("fonts/first", "damaged");
    startToCover();
    EXPECT_EQ(stored("clips/font.clip"), "");
    EXPECT_EQ(Constant::run().EMBED_FONTS, "");
    offerFont();
    std::filesystem::remove(resources / "fonts/first");
    startToCover();
    EXPECT_EQ(Constant::run().EMBED_FONTS, "");
}

}  // namespace
}  // namespace talvek
