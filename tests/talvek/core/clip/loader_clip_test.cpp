/*
 * Loads a package and a picture through LoaderClip and checks that damaged, missing, outlying and
 * empty paths give null.
 */
#include "talvek/core/clip/loader_clip.h"

#include "stage/files.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

TEST(LoaderClip, ShowsPackagesAndPicturesAndNothingElse) {
    tests::TestWorld home;
    auto& files = home.world.get<stage::Files>();
    files.write("clips/damaged.clip", "talvek clip 1\nand no more");
    files.write("clips/icon", "<svg xmlns='http://www.w3.org/2000/svg' width='30' height='20'/>");
    const auto logo = LoaderClip::loaderUrl("clips/logo.clip");
    ASSERT_TRUE(logo);
    EXPECT_FALSE(logo->children().empty());
    const auto icon = LoaderClip::loaderUrl("clips/icon");
    ASSERT_TRUE(icon);
    EXPECT_EQ(icon->width(), 30);
    // The picture does exist under clips/icon; only the way to it through the parent folder is
    // refused.
    for (const char* file : {"clips/damaged.clip", "clips/none.clip", "../clips/icon", ""})
        EXPECT_EQ(LoaderClip::loaderUrl(file), nullptr) << file;
}

}  // namespace
}  // namespace talvek
