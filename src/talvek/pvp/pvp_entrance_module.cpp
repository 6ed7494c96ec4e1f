#include "talvek/pvp/pvp_entrance_module.h"

#include "talvek/core/util/not_built.h"
#include "talvek/pvp/arena/arena_data.h"
#include "talvek/pvp/arena/arena_module.h"
#include "talvek/pvp/boss/boss_module.h"
#include "talvek/pvp/lastblood/last_blood_module.h"
#include "talvek/pvp/ranking/fight_ranking_module.h"
#include "talvek/ui/pvp/panel_pvp_entrance.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(PVPEntranceModule)

PVPEntranceModule::PVPEntranceModule() {
    using Hub = PanelPVPEntrance;
    addCallback(Hub::EVENT_LASTBLOOD_CLICK, [] { LastBloodModule::instance().showPanel(); });
    addCallback(Hub::EVENT_COMBAT_POWER_RANK_CLICK, [] { FightRankingModule::instance().showFightRanking(); });
    addCallback(Hub::EVENT_ARENA_CLICK, [] { ArenaModule::instance().showPanel(); });
    addCallback(Hub::EVENT_BOSS_CLICK, [] { BossModule::instance().showPanel(); });
}

// ---------------------------------------------------------------- the hub

void PVPEntranceModule::showPVPEntrancePanel() {
    auto& ui = UIMain::instance();
    ui.showPanel(UiConstant::PANEL_PVP_ENTRANCE, UIMain::Bars::both);
    auto& hub = ui.getClientPanel<PanelPVPEntrance>(UiConstant::PANEL_PVP_ENTRANCE);
    showLastBloodState(hub);

    const std::int32_t arenaLevel = ArenaManager::instance().levelLimit;
    const bool arenaIsOpen = User::instance().level >= arenaLevel;
    hub.setArenaBtnIsEnabled(arenaIsOpen, arenaLevel);
    hub.setArenaBtnNum(arenaIsOpen ? ArenaModule::instance().attackTimesLeft() : 0);
}

void PVPEntranceModule::showLastBloodState(PanelPVPEntrance& hub) {
    const auto& lastBlood = LastBloodModule::instance();
    const auto openLevel = lastBlood.readOpenLevel();
    if (!openLevel) return;
    const bool isOpen = User::instance().level >= *openLevel;
    const bool hasNews = isOpen && lastBlood.isHaveNewInfo();
    hub.setLastBloodBtnIsEnabled(isOpen, *openLevel);
    hub.setLastBloodHaveNewInfo(hasNews);
    hub.setLastBloodNum(isOpen && !hasNews ? lastBlood.lastBloodAmount() : 0);
}

void PVPEntranceModule::showCommonTacticalPanel(Callback, Callback, TacticalType, const std::string&) {
    notBuilt("PVPEntranceModule.showCommonTacticalPanel");
}

void PVPEntranceModule::showUserDetailPanel(const SUserDetailBase&, Callback) {
    notBuilt("PVPEntranceModule.showUserDetailPanel");
}

}  // namespace talvek
