/*
 * Switches between the five pages of the world bosses' screen, each known by its type. `showPage`
 * brings a page up, `page` only gives access to it, and `shownPage` tells whether it is the one in
 * view.
 */
#include "talvek/ui/pvp/boss/panel_boss.h"

#include "talvek/ui/pvp/boss/boss_fight_index.h"
#include "talvek/ui/pvp/boss/boss_index.h"
#include "talvek/ui/pvp/boss/boss_lists.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelBoss)

BossIndex& PanelBoss::showBossIndex() {
    return showPage<BossIndex>();
}

BossFightIndex& PanelBoss::showBossFightIndex() {
    return showPage<BossFightIndex>();
}

BossDamageRank& PanelBoss::showBossDamageRank() {
    return showPage<BossDamageRank>();
}

BossBattleReport& PanelBoss::showBossBattleReport() {
    return showPage<BossBattleReport>();
}

BossBonus& PanelBoss::showBossBonus() {
    BossBonus& rewards = showPage<BossBonus>();
    rewards.closeRewardView();  // it may have been open at the last visit
    return rewards;
}

BossIndex& PanelBoss::bossIndex() {
    return page<BossIndex>();
}

BossFightIndex& PanelBoss::bossFightIndex() {
    return page<BossFightIndex>();
}

BossBonus& PanelBoss::bossBonus() {
    return page<BossBonus>();
}

// `shownPage` gives null while another page is up, so this can be asked before a change that
// matters only in view.
bool PanelBoss::showsBossBonus() const {
    return shownPage<BossBonus>() != nullptr;
}

}  // namespace talvek
