/*
 * Wires the buttons of the hub and fits it to the screen. A tap on one of the four buttons becomes
 * an event of this panel, while two LevelLock members handle the opening levels of last blood and
 * the arena. Whoever owns the panel sends in counts, locks and news.
 */
#include "talvek/ui/pvp/panel_pvp_entrance.h"

#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelPVPEntrance)

PanelPVPEntrance::PanelPVPEntrance()
    : DisplayBase("PanelPVPEntrance"),
      lastBlood_(child("modes"), "lastBloodBtn", "lastBloodMouse", "lastBAni", "lastBloodNum", 15),
      arena_(child("modes"), "arenaBtn", "arenaMouse", "arenaAni", "arenaNum", 15) {
    raiseOnTap("modes.lastBloodBtn", EVENT_LASTBLOOD_CLICK);
    raiseOnTap("modes.CombatPowerRankBtn", EVENT_COMBAT_POWER_RANK_CLICK);
    raiseOnTap("modes.arenaBtn", EVENT_ARENA_CLICK);
    raiseOnTap("modes.BossBtn", EVENT_BOSS_CLICK);
    setLastBloodNum(0);
    setArenaBtnNum(0);
}

void PanelPVPEntrance::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    // Only the background is stretched to cover the new area; the modes are not moved here.
    DisplayUtil::coverArea(child("background"), width, height);
}

void PanelPVPEntrance::setLastBloodNum(int count) {
    child<ShareBtnNumber>("modes.lastBloodNum").setNumber(std::to_string(count));
}

void PanelPVPEntrance::setArenaBtnNum(int count) {
    child<ShareBtnNumber>("modes.arenaNum").setNumber(std::to_string(count));
}

}  // namespace talvek
