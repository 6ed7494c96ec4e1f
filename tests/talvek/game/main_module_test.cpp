/*
 * Checks which tabs of the bottom bar are open at a level and where a tap on them leads. The
 * fixture sets the opening levels and shows the home panel; the tests then change the user's level
 * or the current panel and look at the bar.
 */
#include "talvek/game/main_module.h"

#include <gmock/gmock.h>

#include "stage/button.h"
#include "talvek/guide/guide_data.h"
#include "talvek/home/home_module.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main_bottom.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"
#include "tests/support/shell_world.h"

namespace talvek {
namespace {

struct MainModuleTest : testing::Test {
    tests::ShellWorld shell;
    stage::Driver& driver = shell.driver;
    MainModule& module = MainModule::instance();
    UIMainBottom* bar = nullptr;

    MainModuleTest() {
        GuideManager::instance().mapOpenLevel = {{"GUIDE_MALL", 6}, {"GUIDE_PVP", 15}};
        module.initModule(shell.ui);
        HomeModule::instance().showPanelHome(HomeModule::Guide::none);
        bar = &shell.ui.getClientPanel<UIMainBottom>(UiConstant::UIMAIN_BOTTOM);
        driver.step(100);
    }
    bool isOpen(const char* tab) { return bar->child<stage::Button>(tab).enabled(); }
};

TEST_F(MainModuleTest, TabsOpenAtTheirLevel) {
    struct Case {
        int level;
        bool mall, crown;
    };
    // The levels lie on both sides of each limit: 5 and 6 for the mall, 14 and 15 for the crown.
    for (const auto& [level, mall, crown] :
         {Case{5, false, false}, Case{6, true, false}, Case{14, true, false}, Case{15, true, true}}) {
        User::instance().level = level;
        module.refreshBottom();
        EXPECT_EQ(std::pair(isOpen("btn_mall"), isOpen("btn_crown")), std::pair(mall, crown)) << level;
    }
}

TEST_F(MainModuleTest, ALockedTabTellsItsLevelAndOpensOnAnyScreen) {
    User::instance().level = 14;
    module.refreshBottom();
    driver.tap("crownMouse");
    driver.step(300);
    EXPECT_EQ(driver.text("UIMainBottom.open_ani.level"), "15");
    User::instance().level = 15;
    // The notice has to open the tab by itself, with no call of refreshBottom after the level has
    // changed.
    shell.world.get<UserNotices>().featureOpened("GUIDE_PVP");
    EXPECT_TRUE(isOpen("btn_crown"));
}

TEST_F(MainModuleTest, TheHomeTabLeadsHomeFromAnyOtherTab) {
    const auto leaveHome = [&] { shell.ui.showPanel(UiConstant::PANEL_LOADER_CLIP, UIMain::Bars::both); };
    const auto isHome = [&] { return shell.ui.currentPanel() == UiConstant::PANEL_HOME; };
    // The panel changes behind the bar's back, so home stays its current tab, and a tap on that
    // does nothing.
    leaveHome();
    driver.tap("btn_home");
    EXPECT_FALSE(isHome()) << "the tab was the current one";
    // Marking another tab from the code must not lead home; it only makes the home tab worth a tap
    // again.
    module.setBtnSelected(UiConstant::EVENT_UIBOTTOM_SHOW_BATTLE);
    EXPECT_FALSE(isHome());
    driver.tap("cash_mouse_mc");
    EXPECT_EQ(bar->currentEvent(), UiConstant::EVENT_UIBOTTOM_SHOW_MALL);
    driver.tap("btn_home");
    EXPECT_TRUE(isHome());
}

}  // namespace
}  // namespace talvek
