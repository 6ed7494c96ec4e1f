#include "stage/clip.h"

#include <filesystem>
#include <fstream>

#include "stage/clock.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "tests/test_world.h"

namespace stage {
namespace {

// A world whose ui folder holds one file.
struct ClipTest : testing::Test {
    ClipTest()
        : game(makeGame()), test(game), clock(test.world.get<Clock>()), stage(test.world.get<Stage>()) {}
    ~ClipTest() override { std::filesystem::remove_all(game); }

    static std::filesystem::path makeGame() {
        const auto folder = std::filesystem::temp_directory_path() / ("clips-" + std::to_string(getpid()));
        std::filesystem::create_directories(folder / "ui");
        std::ofstream(folder / "ui/clips.xml") << R"(<ui>
          <symbol name="Slide" frames="30">
            <holder name="card" x="10"><move from="10" to="20" x="110"/></holder>
          </symbol>
          <symbol name="Pulse" play="loop"><holder name="dot"><move to="10" scale="2"/></holder></symbol>
          <symbol name="Outer" frames="60"><Slide name="inner" x="5"/></symbol>
        </ui>)";
        return folder;
    }
    void frames(int count, int rate = 60) {
        for (int i = 0; i < count; ++i) {
            clock.step(1000.0 / rate);
            stage.frame();
        }
    }
    std::shared_ptr<Clip> create(std::string_view name) {
        return test.world.get<Symbols>().create<Clip>(name);
    }

    const std::filesystem::path game;
    tests::TestWorld test;
    Clock& clock;
    Stage& stage;
    Listener ear;
};

TEST_F(ClipTest, LastsTheSameAtEveryFrameRate) {
    for (const int rate : {60, 30}) {
        auto clip = create("Slide");
        double end = 0;
        const double start = clock.milliseconds();
        clip->whenEnded({&ear, "end", [&](Clip&) { end = clock.milliseconds(); }});
        clip->play();
        frames(rate, rate);
        EXPECT_NEAR(end - start, 500, 0.01) << rate;
        EXPECT_EQ(clip->frame(), 30);
        EXPECT_FALSE(clip->playing());
    }
}

}  // namespace
}  // namespace stage
