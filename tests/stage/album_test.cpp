/*
 * Checks that a picture can be picked through the desktop's chooser and that oversized pictures
 * are turned away. The first test puts a shell script named zenity alone on PATH, asks twice, and
 * polls the world's event loop until the answer arrives. The second writes small and huge files
 * into the world's folder and looks at what readBitmap and drawArt refuse.
 */
#include "stage/album.h"

#include <cstdlib>
#include <fstream>
#include <thread>

#include <gtest/gtest.h>

#include "stage/bitmap.h"
#include "stage/event_loop.h"
#include "tests/support/test_world.h"

namespace stage {
namespace {

TEST(Album, TheDesktopsChooserTellsWhatWasPicked) {
    tests::TestWorld home(tests::Audience::player);
    const auto chooser = home.folder / "zenity";
    std::ofstream(chooser) << "#!/bin/sh\necho '/my pictures/card.png'\n";
    std::filesystem::permissions(chooser, std::filesystem::perms::owner_all);
    const std::string path = std::getenv("PATH");
    setenv("PATH", home.folder.c_str(), 1);

    const Listener player;
    std::optional<std::filesystem::path> picked;
    int answers = 0;
    const Album album;
    for (int tap = 0; tap < 2 && album.browse; ++tap) {
        // The first tap would add 1 and the second 2, so a sum of 1 proves that just the first
        // callback ran, and ran once.
        album.browse({&player, "picked", [&, tap](const std::filesystem::path& file) {
                          picked = file;
                          answers += 1 + tap;
                      }});
    }
    setenv("PATH", path.c_str(), 1);
    // Waits at most 1000 rounds of 5 ms, but at least 40 rounds even after an answer, so that a
    // wrong second one has 200 ms to show up.
    for (int tries = 0; tries < 1000 && (!picked || tries < 40); ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        home.world.get<EventLoop>().poll();
    }
    EXPECT_EQ(picked, "/my pictures/card.png");
    EXPECT_EQ(answers, 1) << "a double tap opens one chooser";
}

TEST(Album, NoGiantIsRead) {
    const tests::TestWorld home(tests::Audience::nobody);
    // Eight one-bit pixels fill one byte a row, and zero bits are white in PBM, so these two rows
    // equal an empty drawing on white.
    std::ofstream(home.folder / "small.pbm") << "P4\n8 2\n" << std::string(2, '\0');
    EXPECT_EQ(readBitmap(home.folder / "small.pbm").value().data, drawOnWhite({}, 8, 2).data);

    // A well-formed picture of 72 million pixels, one bit each.
    std::ofstream(home.folder / "giant.pbm") << "P4\n8000 9000\n" << std::string(9'000'000, '\0');
    EXPECT_FALSE(readBitmap(home.folder / "giant.pbm"));

    // A drawing of any size can take all memory.
    std::ofstream(home.folder / "card.png")
        << "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='2'/>";
    EXPECT_FALSE(readBitmap(home.folder / "card.png"));

    // As a picture of the game: one line, a little too long.
    const std::string line = "P6\n8193 1\n255\n" + std::string(3 * 8193, '\0');
    EXPECT_THROW(drawArt(Bytes(line.begin(), line.end()), 1), std::runtime_error);
}

}  // namespace
}  // namespace stage
