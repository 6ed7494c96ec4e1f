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

// Each tap on an arrow is meant, although it goes with its page.
TEST_F(DoubleTapTest, OnAnArrowTurnsTwoPages) {
    start();
    const struct {
        const char *road, *arrow, *onThirdPage;
    } books[] = {
        {"tap PanelHome.btnEquipment\n step 600\n tap EquipListItem#1", "EquipDetailItem.next_mouse",
         "EquipDetailItem:\"Banner Spear\".next_mouse"},
        {"tap UIMainBottom.\"Mall\"\n tap vipBtn", "VIPLevelItem:\"Earl\".next_btn",
         "VIPLevelItem:\"Duke\".next_btn"},
    };
    for (const auto& [road, arrow, onThirdPage] : books) {
        SCOPED_TRACE(arrow);
        logInAgain();
        play(road + std::string("\n step 600"));
        driver().doubleTap(arrow);
        driver().step(600);
        EXPECT_TRUE(driver().canTap(onThirdPage));
    }
}

}  // namespace
}  // namespace talvek
