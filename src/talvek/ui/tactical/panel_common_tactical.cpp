/*
 * Turns taps into events and shows the team through its grid. Back and confirm both carry the team
 * as it stands at the tap, and only the event's name tells them apart.
 */
#include "talvek/ui/tactical/panel_common_tactical.h"

#include "stage/image.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/tactical/tactical_events.h"

namespace talvek {

TALVEK_SYMBOL(PanelCommonTactical)

PanelCommonTactical::PanelCommonTactical() : DisplayBase("PanelCommonTactical") {
    child("title.btn_back").listen(stage::on::tap, this, &PanelCommonTactical::onBack);
    child("title.btn_confirm").listen(stage::on::tap, this, &PanelCommonTactical::onConfirm);
    // Tied to the holder and not to the icon, which setCurbattleArray replaces.
    raiseOnTap("battleArrayMc", EVENT_BATTLE_ARRAY_CLICK);
}

void PanelCommonTactical::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    grid().fitCards();
}

void PanelCommonTactical::setCurbattleArray(int formation) {
    auto& holder = child("battleArrayMc");
    // The old icon goes first, so a formation without art leaves the holder empty. Formation 3
    // looks for "BattleArray3".
    holder.removeChildren();
    const auto icon = ResManager::instance().getDispResByClassName("BattleArray" + std::to_string(formation));
    if (!icon) return;
    icon->centrePivot();
    holder.addChild(icon);
}

void PanelCommonTactical::onBack() {
    invokeCallback(PanelTacticalEvent(EVENT_BACK_CLICK, grid().heroIds()));
}

void PanelCommonTactical::onConfirm() {
    invokeCallback(PanelTacticalEvent(EVENT_CONFIRM_CLICK, grid().heroIds()));
}

}  // namespace talvek
