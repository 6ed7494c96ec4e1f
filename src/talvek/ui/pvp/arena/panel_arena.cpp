/*
 * Joins the arena's pages and the view of a single opponent into one panel. The pages are made on
 * demand by type, and the ways back to the map are handed to them as callbacks. A tap on the map
 * comes in through `onMapRow`, which ignores it, reports it or opens the opponent's view above the
 * page.
 */
#include "talvek/ui/pvp/arena/panel_arena.h"

#include "talvek/ui/pvp/arena/arena_battle.h"
#include "talvek/ui/pvp/arena/arena_fight_result.h"
#include "talvek/ui/pvp/arena/arena_index.h"
#include "talvek/ui/pvp/arena/arena_lists.h"
#include "talvek/ui/pvp/arena/arena_map_item.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelArena)

void PanelArena::setSize(double width, double height) {
    PagedPanel::setSize(width, height);
    // The opponent's view is a child of the panel and not one of its pages, so it is given its
    // size separately.
    child<ArenaBattle>("ArenaBattle").setSize(width, height);
}

// Whoever is thrown out comes back to the map.
void PanelArena::hide() {
    auto& battle = child<ArenaBattle>("ArenaBattle");
    if (battle.visible()) battle.close();
}

ArenaIndex& PanelArena::arenaIndex() {
    // The page may be made here or in `showArenaIndex`, whichever runs first, so both must pass
    // the same callback. The same goes for the other pages that take one.
    return page<ArenaIndex>(ArenaIndex::RowCallback{this, &PanelArena::onMapRow});
}

ArenaBattleReport& PanelArena::arenaBattleReport() {
    return page<ArenaBattleReport>();
}

ArenaRank& PanelArena::arenaRank() {
    return page<ArenaRank>(stage::Callback<void()>{this, &PanelArena::showArenaIndex});
}

ArenaBonus& PanelArena::arenaBonus() {
    return page<ArenaBonus>(stage::Callback<void()>{this, &PanelArena::showArenaIndex});
}

ArenaFightResult& PanelArena::arenaFightResult() {
    return page<ArenaFightResult>();
}

void PanelArena::showArenaIndex() {
    showPage<ArenaIndex>(ArenaIndex::RowCallback{this, &PanelArena::onMapRow});
}

void PanelArena::showArenaBattleReport() {
    showPage<ArenaBattleReport>();
}

void PanelArena::showArenaRank() {
    showPage<ArenaRank>(stage::Callback<void()>{this, &PanelArena::showArenaIndex});
}

void PanelArena::showArenaBonus() {
    showPage<ArenaBonus>(stage::Callback<void()>{this, &PanelArena::showArenaIndex});
}

void PanelArena::showArenaFightResult() {
    showPage<ArenaFightResult>();
}

bool PanelArena::showsArenaBattleReport() const {
    return shownPage<ArenaBattleReport>() != nullptr;
}

bool PanelArena::showsArenaRank() const {
    return shownPage<ArenaRank>() != nullptr;
}

bool PanelArena::showsArenaBonus() const {
    return shownPage<ArenaBonus>() != nullptr;
}

void PanelArena::closeBattle() {
    auto& battle = child<ArenaBattle>("ArenaBattle");
    // The index page is asked about the opponent, so it needs the new map before this call;
    // otherwise the answer rests on the old one.
    if (battle.visible() && !arenaIndex().isAttackable(battle.opponent())) battle.close();
}

void PanelArena::onMapRow(ListItemEvent& event) {
    const auto opponent = event.data<ArenaMapUiData>();
    // Clouds have no leader and take no tap.
    if (!opponent || !opponent->hero) return;
    if (opponent->isDisable)
        return invokeCallback(DisplayEvent(EVENT_PANEL_ARENA_BATTLE_DISABLED_ITEM_CLICK));
    // The view gets the row as well as the record. The cast counts on the map building its rows as
    // `ArenaMapItem`.
    child<ArenaBattle>("ArenaBattle")
        .initPlayerData(opponent, std::static_pointer_cast<ArenaMapItem>(event.item));
}

}  // namespace talvek
