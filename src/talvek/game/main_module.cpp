/*
 * Ties the bottom tabs and the top bar's cash click to the modules they open, and keeps both bars
 * up to date. The constructor registers these callbacks and listens to the user notices. Changes
 * to the bars' contents go through FightScreen's whenOver, and drawTop and drawBottom read the
 * player's values only when they run, so a postponed draw shows the state of that moment.
 */
#include "talvek/game/main_module.h"

#include <array>

#include "stage/world.h"
#include "talvek/battle/battle_list_module.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/core/util/look_up.h"
#include "talvek/friend/friends_module.h"
#include "talvek/guide/guide_data.h"
#include "talvek/home/home_module.h"
#include "talvek/inpour/inpour_module.h"
#include "talvek/mall/mall_entrance_module.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "talvek/system/system_module.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/ui_main_bottom.h"
#include "talvek/ui/ui_main_top.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

namespace {

constexpr const char* mall = "GUIDE_MALL";
constexpr const char* crown = "GUIDE_PVP";

UIMainBottom& bottomBar() {
    return UIMain::instance().getClientPanel<UIMainBottom>(UiConstant::UIMAIN_BOTTOM);
}

}  // namespace

TALVEK_LASTING_MODULE(MainModule)

MainModule::MainModule() {
    // Where Back led before is forgotten.
    const auto onTab = [this](const char* tab, void (*open)()) {
        // The lambda copies the plain function pointer, since the parameter is gone when a tab is
        // pressed. This is also why the lambdas passed below can't capture anything.
        addCallback(tab, [open] {
            // Forgetting comes before opening, so a way back that the new screen may record isn't
            // wiped at once.
            UIMain::instance().forgetWaysBack();
            open();
        });
    };
    onTab(UiConstant::EVENT_UIBOTTOM_SHOW_HOME, [] { HomeModule::instance().showPanelHome(); });
    onTab(UiConstant::EVENT_UIBOTTOM_SHOW_BATTLE, [] { BattleListModule::instance().showList(); });
    onTab(UiConstant::EVENT_UIBOTTOM_SHOW_CROWN,
          [] { PVPEntranceModule::instance().showPVPEntrancePanel(); });
    onTab(UiConstant::EVENT_UIBOTTOM_SHOW_MALL, [] { MallEntranceModule::instance().showMallEntrance(); });
    onTab(UiConstant::EVENT_UIBOTTOM_SHOW_FRIENDS, [] { FriendsModule::instance().show(); });
    onTab(UiConstant::EVENT_UIBOTTOM_SHOW_SYSTEM, [] { SystemModule::instance().showPanel(); });
    addCallback(UIMainTop::EVENT_UIMAIN_TOP_CASH_CLICKED, &MainModule::onHomePanelCashClick);

    // The notices call these two methods without the sender knowing this module.
    auto& notices = stage::World::current().get<UserNotices>();
    notices.topBarChanged.add({this, &MainModule::onPlayerChanged});
    notices.featureOpened.add({this, &MainModule::onFeatureOpened});
}

void MainModule::onHomePanelCashClick() {
    InpourModule::instance().showPanelByOtherModule();
}

// Unused in this edition.
void MainModule::setBtnSelected(const std::string& type) {
    bottomBar().setBtnSelected(type);
}

// While a fight loads, the bars are still to be seen, and would tell what it will bring.
void MainModule::initUITop(const UIMainTopData& data) {
    // The data is captured by copy because the draw may run after the caller's object is gone.
    const auto draw = [data] {
        UIMain::instance().getClientPanel<UIMainTop>(UiConstant::UIMAIN_TOP).initUITop(data);
    };
    FightScreen::instance().whenOver({this, "new top bar", draw});
}

void MainModule::refreshBottom() {
    FightScreen::instance().whenOver({this, &MainModule::drawBottom});
}

void MainModule::onPlayerChanged() {
    FightScreen::instance().whenOver({this, &MainModule::drawTop});
}

void MainModule::drawTop() {
    // There may be no top bar at this moment; then nothing is drawn.
    if (const auto top = UIMain::instance().getPanel<UIMainTop>(UiConstant::UIMAIN_TOP))
        top->refreshUITop(User::instance().readUiMainTopData());
}

void MainModule::drawBottom() {
    const auto& openLevels = GuideManager::instance().mapOpenLevel;
    const int32_t level = User::instance().level;
    const int32_t mallLevel = lookUp(openLevels, mall), crownLevel = lookUp(openLevels, crown);
    // The level itself is enough: with a mallLevel of 10, a player of level 10 gets the button and
    // one of level 9 doesn't. The needed level is passed along in both cases.
    bottomBar().setBtnMallIsEnabled(level >= mallLevel, mallLevel);
    bottomBar().setBtnCrownIsEnabled(level >= crownLevel, crownLevel);
}

void MainModule::onFeatureOpened(std::string_view feature) {
    // Only these two features have buttons that drawBottom switches, so others need no redraw. The
    // string_view compares the text, not the pointers.
    if (feature == mall || feature == crown) refreshBottom();
}

}  // namespace talvek
