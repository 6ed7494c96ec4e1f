#include "tests/support/game_test.h"

namespace talvek {
namespace {

// Whoever is used to double-clicking opens pages that way. What he hits there costs him nothing.
struct DoubleTapTest : tests::GameTest {};

TEST_F(DoubleTapTest, OpensAPageAndBuysNothingThere) {
    start();
    const struct {
        const char* road;
        const char* button;
        const char* page;
    } doors[] = {
        {"tap UIMainBottom.\"Mall\"", "storeBtn", "PanelStore"},
        {"", "btnHeroSkill", "PanelArtOfWar"},
    };
    for (const auto& [road, button, page] : doors) {
        SCOPED_TRACE(button);
        logInAgain();
        play(road);
        const auto gold = user().cash();
        const auto coins = user().money();
        driver().doubleTap(button);
        driver().step(2000);
        EXPECT_TRUE(driver().sees(page));
        EXPECT_EQ(user().cash(), gold);
        EXPECT_EQ(user().money(), coins);
    }
}

}  // namespace
}  // namespace talvek
