#include "tests/support/test_world.h"

// Cards, icons and the adviser of a lost battle fall back on these when a design names no picture.
TEST(CardArt, HasPicturesForWhateverHasNone) {
    const tests::TestWorld world;
    for (const char* picture :
         {"cards/hero/pdefault", "cards/item/pdefault", "cards/weapon/weapondef", "cards/skill/skicon_def",
          "cards/aow/adefault", "cards/hero/p0046_01", "icons/hero/hdefault", "icons/item/hdefault",
          "icons/aow/hdefault", "icons/weapon/hweapondef", "icons/skill/skicon_def"}) {
        EXPECT_TRUE(
            exists(world.world.settings.installation / "art_assets" / (std::string(picture) + ".svg")))
            << picture;
    }
}
