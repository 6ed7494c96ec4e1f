#include <gmock/gmock.h>

#include "talvek/msg/art_of_war.h"
#include "talvek/msg/hero.h"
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

struct OpenedScreen {
    const char *name, *open, *opener, *tab;  // from a full bag's dialog
    const char *openFromHome, *back;
};
struct FullBagTest : WayBackTest, testing::WithParamInterface<OpenedScreen> {};

constexpr const char* startStage =
    "tap btn_battle\n step 400\n tap BattleListItem#1\n step 600\n tap BattleSubListItem#1\n"
    "dialog upper limit\n step 600\n";

INSTANTIATE_TEST_SUITE_P(
    Screens, FullBagTest,
    testing::Values(
        OpenedScreen{"HeroLevelUp", "tap PanelCommonConfirm.BtnUpdate\n wait PanelHeroLvup\n",
                     UiConstant::PANEL_BATTLE, UiConstant::EVENT_UIBOTTOM_SHOW_BATTLE,
                     "tap PanelHome.btnLevelup\n", "tap PanelHeroLvup.btn_back\n"},
        OpenedScreen{
            "HeroSale",
            "tap PanelCommonConfirm.BtnSell\n dialog useless\n step 600\n tap BtnAutoSell\n step 800\n",
            UiConstant::PANEL_BATTLE, UiConstant::EVENT_UIBOTTOM_SHOW_BATTLE, "tap PanelHome.btnCardsBag\n",
            "tap PanelCardsBag.BtnBack\n"}),
    [](const auto& info) { return info.param.name; });

TEST_P(FullBagTest, BackLeadsToTheOpenerAndAfterANewLoginHome) {
    fillBags();
    start();
    play(std::string(startStage) + GetParam().open);
    logInAgain();
    play(std::string(GetParam().openFromHome) + "step 800\n" + GetParam().back + "step 500");
    EXPECT_EQ(screen(), UiConstant::PANEL_HOME);
    EXPECT_EQ(litTab(), UiConstant::EVENT_UIBOTTOM_SHOW_HOME);
    play("tap btn_battle\n wait PanelBattle");
}

}  // namespace
}  // namespace talvek
