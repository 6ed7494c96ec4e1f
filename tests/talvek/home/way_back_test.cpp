#include <gmock/gmock.h>

#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/ui_main_bottom.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// Where "Back" leads from a screen that another one has opened, and for how long.
struct WayBackTest : tests::GameTest {
    void fillBags() {
        while (player().allheros.size() < 100) addHero("wei01_01");
        for (int i = 0; i < 100; ++i) {
            const std::string id = "spare_helmet" + std::to_string(i);
            player().equips[id] = sandbox::newEquipCard(id, "helmet02");
        }
    }
    static const std::string& screen() { return UIMain::instance().currentPanel(); }
    static std::string litTab() {
        return UIMain::instance().getClientPanel<UIMainBottom>(UiConstant::UIMAIN_BOTTOM).currentEvent();
    }
};

// A screen that a full bag's dialog offers at the start of a stage.
struct OpenedScreen {
    const char *name, *open, *leave, *openFromHome, *leaveForHome;

    friend void PrintTo(const OpenedScreen& opened, std::ostream* out) { *out << opened.name; }
};
struct FullBagTest : WayBackTest, testing::WithParamInterface<OpenedScreen> {};

constexpr const char* startStage =
    "tap btn_battle\n step 400\n tap BattleListItem#1\n step 600\n tap BattleSubListItem#1\n"
    "dialog upper limit\n step 600\n";

INSTANTIATE_TEST_SUITE_P(
    Screens, FullBagTest,
    testing::Values(OpenedScreen{"HeroLevelUp", "tap PanelCommonConfirm.BtnUpdate\n wait PanelHeroLvup\n",
                                 "tap PanelHeroLvup.btn_back\n", "tap PanelHome.btnLevelup\n",
                                 "tap PanelHeroLvup.btn_back\n"},
                    OpenedScreen{
                        "HeroSale",
                        "tap PanelCommonConfirm.BtnSell\n dialog useless\n step 600\n tap BtnAutoSell\n"
                        "step 800\n",
                        "tap PickerPage.btn_back\n", "tap PanelHome.btnCardsBag\n",
                        "tap PanelCardsBag.BtnBack\n"}),
    [](const auto& info) { return info.param.name; });

TEST_F(WayBackTest, MoreRoomForBooksOpensTheStoreWithItsOwnTab) {
    start();
    play("gm give 25 book01\n relogin\n tap PanelHome.btnHeroSkill\n tap firstLevel\n dialog upper limit");
    play("step 600\n tap PanelCommonConfirm.BtnAddArtofwarBag\n wait PanelStore\n step 600\n tap btn_home");
    EXPECT_EQ(screen(), UiConstant::PANEL_HOME);
}

TEST_F(WayBackTest, ItOutlivesALostConnection) {
    fillBags();
    start();
    play(std::string(startStage) + "tap PanelCommonConfirm.BtnUpdate\n wait PanelHeroLvup");
    cutLink();
    play("tap PanelHeroLvup.btn_back\n wait PanelBattle\n step 500");
    EXPECT_EQ(litTab(), UiConstant::EVENT_UIBOTTOM_SHOW_BATTLE);
    play("tap btn_home\n wait PanelHome");
}

TEST_P(FullBagTest, BackLeadsToTheOpenerAndAfterANewLoginHome) {
    fillBags();
    start();
    play(std::string(startStage) + GetParam().open + GetParam().leave + "wait PanelBattle\n step 500");
    EXPECT_EQ(litTab(), UiConstant::EVENT_UIBOTTOM_SHOW_BATTLE);

    play(std::string("tap btn_home\n step 500\n") + startStage + GetParam().open);
    logInAgain();
    play(std::string(GetParam().openFromHome) + "step 800\n" + GetParam().leaveForHome + "step 500");
    EXPECT_EQ(screen(), UiConstant::PANEL_HOME);
    EXPECT_EQ(litTab(), UiConstant::EVENT_UIBOTTOM_SHOW_HOME);
    play("tap btn_battle\n wait PanelBattle");
}

}  // namespace
}  // namespace talvek
