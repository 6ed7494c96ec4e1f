/*
 * Packs small clips in memory, opens them as ClipPackage and looks at the nodes that create()
 * builds from them. The fixture supplies a game folder, a world on top of it and one complete
 * package with a picture, a nested clip and a font. Tests that look at pixels add the node to the
 * stage and call settle() before they read the picture. The others feed in foreign names, outside
 * links, damaged bytes and huge values, which must end in a std::runtime_error or in a bounded,
 * harmless node.
 */
#include "stage/clip_package.h"

#include <thread>

#include "stage/clip.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "tests/support/test_world.h"
#include "tests/support/ui_folder.h"

namespace stage {
namespace {

Bytes bytes(std::string_view text) {
    return Bytes(text.begin(), text.end());
}

struct ClipPackageTest : testing::Test {
    // Pictures load in the background, so frames go on until none is pending. The last frame draws
    // what arrived after the one before it.
    void settle(Stage& stage) {
        stage.frame();
        while (test.world.get<Pictures>().busy()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            stage.frame();
        }
        stage.frame();
    }

    // Has to be declared before the world, which is built from its path.
    const tests::UiFolder game{"<ui><symbol name='Home'><holder name='secret'/></symbol></ui>"};
    tests::TestWorld test{game.path, tests::Audience::player};
    const Bytes packed =
        packClip({{"clip.xml", bytes(R"(<ui>
                    <symbol name="Page"><picture name="dot" art="dot"/><Turn name="turn" x="20"/></symbol>
                    <symbol name="Turn"><box width="4" height="4"><move to="30" rotation="90"/></box></symbol>
                    <font name="MyFont" file="a.ttf"/></ui>)")},
                  {"dot.svg", bytes("<svg xmlns='http://www.w3.org/2000/svg' width='10' height='8'>"
                                    "<rect width='10' height='8' fill='#00ff00'/></svg>")},
                  {"a.ttf", bytes("font")}});
};

TEST_F(ClipPackageTest, HoldsEverythingItShows) {
    auto& stage = test.open(64, 64);
    // The package dies at the end of this lambda, so everything checked below must live on in the
    // node alone.
    const auto page = [&] {
        const ClipPackage package(packed);
        EXPECT_EQ(*package.font("MyFont"), bytes("font"));
        EXPECT_EQ(package.font("other"), nullptr);
        return package.create();
    }();
    EXPECT_EQ(page->child("dot").width(), 10);
    // The length comes from the box inside Turn, whose move ends at frame 30.
    EXPECT_EQ(page->child<Clip>("turn").frames(), 30);
    stage.ui()->addChild(page);
    settle(stage);
    // Row 4, column 5 of a picture 64 pixels wide, inside the green 10 by 8 rectangle. The mask
    // drops the top byte and leaves the colour.
    EXPECT_EQ(stage.picture().data[4 * 64 + 5] & 0xffffff, 0x00ff00u);
}

TEST_F(ClipPackageTest, NothingLeadsOutOfIt) {
    // The class, the symbol Home and the picture all exist in the game, so a name that still finds
    // nothing was kept inside the package.
    test.world.get<Symbols>().addClass<Clip>("Dangerous");
    game.add("art/shipped.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='10' height='10'/>");
    const ClipPackage package(packClip(
        {{"clip.xml",
          bytes("<ui><symbol name='A' class='Dangerous'><Home name='home'/><Dangerous name='d'/>"
                "<picture name='p' art='shipped'/><picture art='../art/shipped'/></symbol></ui>")}}));
    const auto node = package.create();
    EXPECT_EQ(dynamic_cast<Clip*>(node.get()), nullptr);
    // The child d is there, but as a node that isn't a Clip, although the game knows a class of
    // that name.
    EXPECT_EQ(dynamic_cast<Clip*>(&node->child("d")), nullptr);
    EXPECT_FALSE(node->find("home.secret"));
    EXPECT_EQ(node->child<Image>("p").picture(), nullptr);
}

TEST_F(ClipPackageTest, ItsPicturesLoadNothingFromOutside) {
    auto& stage = test.open(64, 64);
    game.add("art/red.svg",
             "<svg xmlns='http://www.w3.org/2000/svg' width='64' height='64'>"
             "<rect width='64' height='64' fill='#ff0000'/></svg>");
    const std::string outside = "file://" + (game.path / "art/red.svg").string();
    const std::string picture =
        "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' "
        "xmlns:xi='http://www.w3.org/2001/XInclude' width='64' height='64'>"
        "<rect width='64' height='8' fill='#00ff00'/><image width='64' height='64' xlink:href='" +
        outside + "'/><xi:include href='" + outside + "'/></svg>";
    // A bare SVG is accepted in place of a package.
    stage.ui()->addChild(ClipPackage(bytes(picture)).create());
    settle(stage);
    // The red picture would cover all 64 rows, the green strip included, because it comes later in
    // the drawing. Green in row 4 shows that the drawing itself worked, and black in row 40 that
    // nothing was fetched.
    EXPECT_EQ(stage.picture().data[4 * 64 + 32] & 0xffffff, 0x00ff00u);
    EXPECT_EQ(stage.picture().data[40 * 64 + 32] & 0xffffff, 0x000000u);
}

TEST_F(ClipPackageTest, DamagedFilesAreRefused) {
    EXPECT_THROW(ClipPackage({}), std::runtime_error);
    EXPECT_THROW(ClipPackage(bytes("hello")), std::runtime_error);
    EXPECT_THROW(ClipPackage(packClip({{"dot.svg", {}}})), std::runtime_error);
    EXPECT_THROW(ClipPackage(packClip({{"clip.xml", bytes("<ui>")}})), std::runtime_error);
    // Cut anywhere, or with any byte changed, it is refused or harmless.
    for (size_t length = 0; length < packed.size(); ++length) {
        // The length is checked for each cut, since even a package that lacks just its last byte
        // must not open.
        EXPECT_THROW(ClipPackage(std::span(packed).first(length)), std::runtime_error) << length;
    }
    for (size_t place = 0; place < packed.size(); ++place) {
        Bytes changed = packed;
        // Flips the highest and the lowest bit, so the byte always differs from what it was.
        changed[place] ^= 0x81;
        try {
            // Either result is fine here, but another type of exception or a crash fails the test.
            // The node is created too, because damage may first matter there.
            ClipPackage(changed).create();
        } catch (const std::runtime_error&) {
        }
    }
}

TEST_F(ClipPackageTest, ItCannotFillTheMemory) {
    std::string xml = "<ui>";
    // Seventeen symbols, A to Q, each hold four of the next one, so A would need 4 to the power of
    // 17, about 17 billion, nodes of R from a very short text.
    for (char name = 'A'; name < 'R'; ++name) {
        const std::string next = "<" + std::string(1, char(name + 1)) + "/>";
        xml += "<symbol name='" + std::string(1, name) + "'>" + next + next + next + next + "</symbol>";
    }
    // Opening the package works, as the symbols are multiplied only when a node is created.
    const ClipPackage package(packClip({{"clip.xml", bytes(xml + "<symbol name='R'/></ui>")}}));
    EXPECT_THROW(package.create(), std::runtime_error);
    const ClipPackage itself(packClip({{"clip.xml", bytes("<ui><symbol name='A'><A/></symbol></ui>")}}));
    EXPECT_THROW(itself.create(), std::runtime_error);
    const ClipPackage glowing(
        packClip({{"clip.xml", bytes("<ui><symbol name='A'><text name='t' outline='99999' shadow='99999' "
                                     "shadowBlur='99999'>A</text></symbol></ui>")}}));
    const auto effects = glowing.create()->child<TextField>("t").effects();
    // Taken as written, the outline and shadow would spread a box of 10 by 10 over many thousands
    // of pixels, so the effects have to be limited.
    EXPECT_LT(effects.around({0, 0, 10, 10}).height, 500);
}

TEST_F(ClipPackageTest, ATextIsDrawnAtItsRealExtentWhateverItsSpacing) {
    auto& stage = test.open(64, 64);
    const std::string letters(2400, 'm');
    for (const char* spacing :
         {"letterSpacing='99999999'", "lineSpacing='99999999'", "letterSpacing='-99999999'",
          "lineSpacing='-99999999'", "letterSpacing='nan'"}) {
        SCOPED_TRACE(spacing);
        const ClipPackage package(
            packClip({{"clip.xml", bytes("<ui><symbol name='A'><text name='t' width='600' wrap='true' " +
                                         std::string(spacing) + ">" + letters + "</text></symbol></ui>")}}));
        const auto node = package.create();
        // Even with every letter on a line of its own this allows 300 pixels a line. The absolute
        // value covers negative spacing, and a height that isn't a number fails the comparison.
        EXPECT_LT(std::abs(node->child("t").height()), 2400 * 300.0);
        stage.ui()->addChild(node);
        settle(stage);
        // Leaves the stage empty for the next spacing.
        stage.ui()->removeChild(*node);
    }
}

}  // namespace
}  // namespace stage
