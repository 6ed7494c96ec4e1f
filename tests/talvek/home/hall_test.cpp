/*
 * Walks the player from the card bag through a sale dialog to the hero list and checks which
 * picture lies behind a node in each. The steps build on one another, so their order matters. The
 * checks share one helper that finds the picture's name.
 */
#include <gmock/gmock.h>

#include "stage/image.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::HasSubstr;

struct HallTest : tests::GameTest {
    // The file behind the first picture in a node.
    std::string art(const char* path) {
        // The search below goes down first children only, so the path must name a node with an
        // Image on that line of descent.
        const stage::Node* node = &driver().node(path);
        while (!dynamic_cast<const stage::Image*>(node)) node = node->children().front().get();
        return dynamic_cast<const stage::Image*>(node)->picture()->name();
    }
};

TEST_F(HallTest, RowsAreOfTheWoodOfTheirHallAndDialogsOfNone) {
    start();
    play("tap btnCardsBag\n step 800");
    EXPECT_THAT(art("CardsBagHeroItem#1.bg"), HasSubstr("list_row_treasury"));
    play("tap ListPage.BtnSell\n wait PanelCommonConfirm");
    EXPECT_THAT(art("PanelCommonConfirm.board.frame"), HasSubstr("frame_panel.svg"));
    play(
        "tap PanelCommonConfirm.BtnBack\n gone PanelCommonConfirm\n tap ListPage.BtnBack\n"
        "tap btnLevelup\n tap hero_info.card_mouse\n step 500");
    EXPECT_THAT(art("HeroListItem#1.bg"), HasSubstr("list_row_armoury"));
}

}  // namespace
}  // namespace talvek
