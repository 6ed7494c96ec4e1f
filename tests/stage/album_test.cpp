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
    const Album album;
    if (album.browse)
        album.browse({&player, "picked", [&](const std::filesystem::path& file) { picked = file; }});
    setenv("PATH", path.c_str(), 1);
    for (int tries = 0; tries < 1000 && !picked; ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        home.world.get<EventLoop>().poll();
    }
    EXPECT_EQ(picked, "/my pictures/card.png");
}

TEST(Album, SavesOnlyIntoItsFolderAndReadsNoGiants) {
    const tests::TestWorld home(tests::Audience::nobody);
    const Album album;
    const Pixels white = drawOnWhite({}, 3, 2);
    EXPECT_FALSE(album.save(white, "../card.png"));
    ASSERT_TRUE(album.save(white, "card.png"));
    EXPECT_EQ(readBitmap(album.folder / "card.png").value().data, white.data);

    // A well-formed picture of 72 million pixels, one bit each.
    std::ofstream(album.folder / "giant.pbm") << "P4\n8000 9000\n" << std::string(9'000'000, '\0');
    EXPECT_FALSE(readBitmap(album.folder / "giant.pbm"));
}

}  // namespace
}  // namespace stage
