/*
 * Checks the path of art from a file to the screen: loading and sharing by ResManager, scaled
 * scene images, battle numbers made of digit pictures, and files that change while in use. The
 * fixture writes small SVG squares of one colour, so a single pixel tells which version of a file
 * is shown. Loading goes on behind the calls: getDisplayRes returns an image at once, and its
 * picture is ready only after frames have run. Each getDisplayRes counts as one use, which
 * unloadRes gives back.
 */
#include "talvek/core/res/res_manager.h"

#include "stage/driver.h"
#include "stage/files.h"
#include "talvek/core/display/util/graphical_number.h"
#include "talvek/core/gpu/image_wrapper.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

using State = stage::Picture::State;
using testing::ElementsAre;

struct ResManagerTest : testing::Test, stage::Listener {
    tests::TestWorld home{tests::Audience::player};
    stage::Stage& stage = home.open(100, 100);
    stage::Driver driver{stage};
    stage::Files& files = home.world.get<stage::Files>();
    ResManager& resources = ResManager::instance();
    std::vector<std::string> told;

    ResManagerTest() { writeSquare("art_assets/a.svg", "red"); }

    void writeSquare(const std::string& path, const std::string& colour) {
        files.write(path,
                    "<svg xmlns='http://www.w3.org/2000/svg' width='40' height='20'><rect width='40' "
                    "height='20' fill='" +
                        colour + "'/></svg>");
    }
    ResManager::Loaded note(const std::string& name) {
        return {this, name, [this, name](stage::Image& image) {
                    // The callback comes for failed pictures as well, so the state decides what is
                    // noted.
                    told.push_back(name + (image.picture()->state() == State::ready ? "" : " failed"));
                }};
    }
    std::uint32_t colourAt(int x, int y) {
        // Looking at a colour runs two frames, so loading moves on as well.
        driver.frame();
        driver.frame();
        // 100 is the width of the stage opened above. The mask leaves out the top byte.
        return stage.picture().data[std::size_t(y * 100 + x)] & 0xFFFFFF;
    }
};

TEST_F(ResManagerTest, TellsWhenAPictureIsThereAndWhenItNeverWillBe) {
    files.write("art_assets/damaged.svg",
                "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'><rect");
    const auto first = resources.getDisplayRes("art_assets/a.svg", note("first"));
    const auto second = resources.getDisplayRes("art_assets/a.svg", note("second"));
    const auto damaged = resources.getDisplayRes("art_assets/damaged.svg", note("damaged"));
    ASSERT_TRUE(first && second && damaged);
    EXPECT_EQ(first->picture(), second->picture());
    EXPECT_TRUE(told.empty());
    driver.frame();
    // By now the picture is there, so the callback runs within this call and "late" is already
    // noted on return.
    const auto late = resources.getDisplayRes("art_assets/a.svg", note("late"));
    EXPECT_THAT(std::vector(told.begin(), told.end() - 1), testing::IsSupersetOf({"second", "first"}));
    // Those who wait for the same picture are told in reverse order, the last to ask first.
    EXPECT_LT(std::ranges::find(told, "second"), std::ranges::find(told, "first"));
    EXPECT_THAT(told, testing::Contains("damaged failed"));
    EXPECT_EQ(told.back(), "late");

    // A damaged file still gives an image, but one that draws nothing; a file that does not exist
    // gives none, as checked below.
    stage.ui()->addChild(damaged);
    EXPECT_EQ(colourAt(4, 4), 0);
    stage.ui()->addChild(first);
    EXPECT_EQ(colourAt(4, 4), 0xFF0000);

    EXPECT_EQ(resources.getDisplayRes("art_assets/none.svg", note("none")), nullptr);
    // This path leaves the folder and comes back to a file that exists. It gives nothing all the
    // same.
    EXPECT_EQ(resources.getDisplayRes("../" + home.folder.filename().string() + "/art_assets/a.svg"),
              nullptr);
    EXPECT_EQ(resources.getDispResByClassName("NoSuchArt"), nullptr);
    EXPECT_EQ(resources.getXMLRes("art_assets/a.svg"), nullptr) << "the key is an image's";
    EXPECT_TRUE(resources.getDispResByClassName("star") || resources.getDispResByClassName("plus"));
}

TEST_F(ResManagerTest, ReadsAFileAnewWhenTheLastUserHasGivenItBack) {
    // Each call asks for the picture again and so adds a use, which has to be given back below.
    const auto colour = [&] {
        stage.ui()->removeChildren();
        stage.ui()->addChild(resources.getDisplayRes("art_assets/a.svg"));
        return colourAt(4, 4);
    };
    EXPECT_EQ(colour(), 0xFF0000);
    EXPECT_EQ(colour(), 0xFF0000);
    writeSquare("art_assets/a.svg", "blue");
    resources.unloadRes("art_assets/a.svg");
    // Two uses less one leave the old picture in place in spite of the new file. This look adds a
    // use again, so two more have to be given back.
    EXPECT_EQ(colour(), 0xFF0000);
    resources.unloadRes("art_assets/a.svg");
    resources.unloadRes("art_assets/a.svg");
    resources.unloadRes("art_assets/a.svg");  // one too many
    EXPECT_EQ(colour(), 0x0000FF);
}

TEST_F(ResManagerTest, LetsGoOfTheLessWantedHalf) {
    const auto path = [](int i) { return "art_assets/" + std::to_string(i) + ".svg"; };
    for (int i = 0; i < 101; ++i) writeSquare(path(i), "red");
    for (int i = 0; i < 100; ++i) {
        resources.getDisplayRes(path(i));
        // The last forty are asked for twice, which makes them the more wanted ones.
        if (i >= 60) resources.getDisplayRes(path(i));
    }
    const auto last = resources.getDisplayRes(path(100));
    ASSERT_TRUE(last);
    // With the files gone, checkRes can find only what is still held.
    files.remove("art_assets");
    std::vector<int> kept;
    for (int i = 0; i < 101; ++i) {
        if (resources.checkRes(path(i))) kept.push_back(i);
    }
    // Forty are left and the lowest is 60, so none of the sixty that were asked for only once, 0
    // to 59, has stayed.
    EXPECT_EQ(kept.size(), 40);
    EXPECT_EQ(kept.front(), 60);
    stage.ui()->addChild(last);
    driver.frame();
    // An image handed out before its file went away must not wait for ever.
    EXPECT_NE(last->picture()->state(), State::loading);
}

TEST_F(ResManagerTest, SceneImagesShareTheirArtByName) {
    const auto art = resources.getDisplayRes("art_assets/a.svg");
    // Halves the width alone: art of 40 by 20 becomes 20 by 20. The name then stands for this
    // scaled art, even after the file's use has been given back.
    const ImageWrapper small(art, 0.5, 1, "a");
    resources.unloadRes("art_assets/a.svg");
    EXPECT_TRUE(ImageWrapper::checkResByName("a"));
    EXPECT_FALSE(ImageWrapper::checkResByName("b"));
    const auto again = stage::make<ImageWrapper>("a");
    EXPECT_EQ(again->width(), 20);
    EXPECT_EQ(again->height(), 20);
    // An unknown name gives an empty image instead of failing.
    EXPECT_EQ(ImageWrapper("b").width(), 0);

    // A group whose art is still on its way.
    writeSquare("art_assets/b.svg", "lime");
    auto group = stage::make<stage::Node>();
    group->addChild(resources.getDisplayRes("art_assets/b.svg"));
    group->children().front()->setPosition(10, 10);
    stage.ui()->addChild(stage::make<ImageWrapper>(group, 2, 2));
    // Doubled, the art moves from 10 to 20 and covers 25. At its own size it would cover 15 too,
    // which is checked to be empty below.
    EXPECT_EQ(colourAt(25, 25), 0x00FF00);
    // Once drawn, the image no longer depends on the group it was made from.
    group->removeChildren();
    EXPECT_EQ(colourAt(25, 25), 0x00FF00);
    EXPECT_EQ(colourAt(15, 15), 0);

    const auto centred = stage::make();
    centred->addChild(stage::make<stage::Box>(40, 20));
    centred->children().front()->setPosition(-20, -10);
    // The whole extent counts, from -20 to 20, and not just the part right of the origin.
    EXPECT_EQ(ImageWrapper(centred).width(), 40);
    EXPECT_EQ(ImageWrapper(centred).height(), 20);
}

TEST_F(ResManagerTest, BattleNumbersStandOneDigitAfterTheOther) {
    std::vector<std::string> red;
    for (int i = 0; i < 10; ++i) red.push_back("fightnum_r" + std::to_string(i));
    // Only nine pictures, the one for 9 left out.
    GraphicalNumber::addTemplate({"short", {red.begin(), red.end() - 1}, 39});
    GraphicalNumber::addTemplate({"plain", red, 39});
    // Added after "plain" is registered, so that one stays without pictures for signs.
    red.insert(red.end(), {"", "fightnum_rs"});
    GraphicalNumber::addTemplate({"damage", red, 39, 30, 30});
    // A second template under the same id changes nothing: the digits below still stand 39 apart.
    GraphicalNumber::addTemplate({"damage", red, 5});

    const auto places = [](std::int32_t number, const std::string& id, GraphicalNumber::Sign sign) {
        std::vector<double> places;
        const auto node = GraphicalNumber::createNumber(number, id, sign);
        // Stands for no number at all; a real one starts at 0.
        if (!node) return std::vector<double>{-1};
        for (const auto& digit : node->children()) places.push_back(digit->x());
        return places;
    };
    using Sign = GraphicalNumber::Sign;
    // The minus stands at 0 and takes 30, then the digits follow 39 apart, at 30 and 69. Zero gets
    // no sign.
    EXPECT_THAT(places(-57, "damage", Sign::show), ElementsAre(0, 30, 69));
    EXPECT_THAT(places(0, "damage", Sign::show), ElementsAre(0));
    EXPECT_THAT(places(-57, "damage", Sign::hide), ElementsAre(0, 39));
    EXPECT_THAT(places(-57, "plain", Sign::show), ElementsAre(0, 39));
    // The lowest value has ten digits but no positive counterpart in 32 bits, so simply turning
    // its sign would overflow.
    EXPECT_THAT(places(std::numeric_limits<std::int32_t>::min(), "plain", Sign::hide), testing::SizeIs(10));
    // An incomplete template gives nothing, even for 7, whose picture it has.
    EXPECT_THAT(places(7, "short", Sign::hide), ElementsAre(-1));
}

TEST_F(ResManagerTest, ADownloadCountsWhileTheOldFileIsStillInUse) {
    const auto old = resources.getDisplayRes("art_assets/a.svg");
    stage.ui()->addChild(old);
    EXPECT_EQ(colourAt(4, 4), 0xFF0000);
    // Gives back the only use while the old image is still on the stage. That is enough for the
    // next call to read the new file.
    resources.unloadRes("art_assets/a.svg");
    writeSquare("art_assets/a.svg", "blue");
    stage.ui()->addChild(resources.getDisplayRes("art_assets/a.svg"));
    EXPECT_EQ(colourAt(4, 4), 0x0000FF);

    files.write("motion.xml", "<Motion duration='2'><Keyframe index='0'/></Motion>");
    const auto playing = Motion::file("motion.xml");
    ASSERT_TRUE(playing);
    EXPECT_EQ(Motion::file("motion.xml"), playing);
    files.write("motion.xml", "<Motion duration='20'><Keyframe index='0'/></Motion>");
    // Motions need no unloading: the changed file alone gives a new one, while an unchanged file
    // gave the same one above.
    EXPECT_NE(Motion::file("motion.xml"), playing);
}

}  // namespace
}  // namespace talvek
