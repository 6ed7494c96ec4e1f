/*
 * Fills the two kinds of row in the sweep's lists: a chapter with its count and state, and a stage
 * with a tick. The tick belongs to the stage's record: initData reads it from there and a tap
 * writes it back, so a row drawn again from the same record keeps it.
 */
#include "talvek/ui/battle/sweep/sweep_rows.h"

#include "stage/text_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/battle/sweep/panel_battle_sweep_away.h"

namespace talvek {

// isSweepAway decides first: without it the text is TXT03, whatever isEnabled says. With it,
// isEnabled picks TXT01 or TXT02, and only TXT01 goes with the normal look.
void BattleSweepAwayListItem::initData(BattleListItemUiData& chapter) {
    showGround(true, chapter.isHeroSpecial);
    showVista(chapter.place);
    showTitle(chapter.itemName, chapter.isSweepAway && chapter.isEnabled ? Look::normal : Look::frozen);
    child<stage::TextField>("InsNum").setText(chapter.sweepAwayInsNum);
    child<stage::TextField>("des").setText(
        StringTable::inst().getStr(!chapter.isSweepAway ? StringTable::UI_BATTLE_SWEEP_AWAY_ITEM_TXT03
                                   : chapter.isEnabled  ? StringTable::UI_BATTLE_SWEEP_AWAY_ITEM_TXT01
                                                        : StringTable::UI_BATTLE_SWEEP_AWAY_ITEM_TXT02));
}

BattleSweepAwaySubListItem::BattleSweepAwaySubListItem() : BattleSubListItem(BossCard::partOfRow) {
    setName("BattleSweepAwaySubListItem");
    child("pass").setVisible(false);
    child("checkBox").setVisible(true);
    listen(stage::on::tap, this, &BattleSweepAwaySubListItem::onTick);
}

void BattleSweepAwaySubListItem::initData(BattleSubListItemUiData& stage) {
    BattleSubListItem::initData(stage);
    setCheckState(stage.isSelected);
}

void BattleSweepAwaySubListItem::onTick() {
    BattleSweepAwayEvent event(PanelBattleSweepAway::EVENT_PANEL_BATTLE_SWEEP_AWAY_SELECT_SUB_ITEM_CLICK);
    event.subItemData = std::dynamic_pointer_cast<BattleSubListItemUiData>(data());
    // Leaves before the flip, so that a row without a stage's record never shows a tick that
    // nothing holds.
    if (!event.subItemData) return;
    setCheckState(!checkState());
    // Written before the event is raised, so a listener that reads isSelected finds the new state.
    event.subItemData->isSelected = checkState();
    invokeCallback(event);
}

}  // namespace talvek
