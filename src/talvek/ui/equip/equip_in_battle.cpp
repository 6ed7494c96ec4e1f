/*
 * Builds and moves the box in which the player picks the hero who is to wear a piece. initData
 * makes a new box with its rows, and an animation clip carries it in; closeEquipInBattle sends it
 * out in another clip, after which clearPanel drops it. box_ holds the box while it passes between
 * the clips and the centre, and null means that there is nothing to close.
 */
#include "talvek/ui/equip/equip_in_battle.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/equip/equip_event.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/equip/panel_equip.h"
#include "talvek/ui/hero/hero_summary.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(EquipInBattle)

void EquipChangeHeroItem::initData(const EquipHeroUiData& row) {
    setDisable(!row.hero.isEnabled);
    child<HeroSummary>("summary").initData(row.hero);
    showSlotLabel(child("slot_label"), row.inSlot);
    showChangeMark(child("change"), row.changeEquipProperty);
    const auto* look = row.changeEquipProperty != 0 ? EquipLook::of(row.equipType) : nullptr;
    fillHolder(child("value_icon"),
               look ? ResManager::instance().getDispResByClassName(look->valueIcon) : nullptr);
}

EquipInBattle::EquipInBattle() : DisplayBase("EquipInBattle") {
    setVisible(false);
}

void EquipInBattle::initData(const std::vector<EquipHeroUiData>& rows, const std::string& equipId) {
    constexpr double rowHeight = 100;
    box_ = stage::World::current().get<stage::Symbols>().create("EquipInBattleBox");
    box_->child("btn_cancel").listen(stage::on::tap, this, &EquipInBattle::closeEquipInBattle);
    // Centres the rows in the height of a full lineup: with two rows fewer than SLOT_AMOUNT, the
    // first stands at 2 * 100 / 2 = 100.
    double y = double(PanelEquip::SLOT_AMOUNT - std::ssize(rows)) * rowHeight / 2;
    for (const auto& data : rows) {
        const auto row = stage::make<EquipChangeHeroItem>();
        row->initData(data);
        row->setY(std::exchange(y, y + rowHeight));
        box_->child("rows").addChild(row);
        // The hero who wears the piece already keeps his row but gets no listener, so he can't be
        // chosen.
        if (!data.hero.isEnabled) continue;
        // The id and the slot are captured by value, since the tap comes long after the arguments
        // of this call are gone.
        row->listen(stage::on::tap, {this, "choose", [this, equipId, slot = data.inSlot](stage::Event&) {
                                         invokeCallback(EquipEvent(
                                             PanelEquip::EVENT_DETAIL_CONFIRM_CHANGE_EQUIP, equipId, slot));
                                     }});
    }
    setVisible(true);
    auto& opening = moveBox("EquipInBattleShowAni");
    // Clips take no taps, so the box leaves its clip once it has arrived.
    opening.registerStopCallback({this, "opened", [this] { child("centre.box").addChild(box_); }});
}

// Does nothing without a box. The panel is cleared only when the clip has stopped, so the box
// stays visible on its way out.
void EquipInBattle::closeEquipInBattle() {
    if (box_) moveBox("EquipInBattleHideAni").registerStopCallback({this, &EquipInBattle::clearPanel});
}

void EquipInBattle::clearPanel() {
    setVisible(false);
    child("centre.box").removeChildren();
    box_ = nullptr;
}

// Puts the box into a new clip and the clip into the centre. The caller registers its stop
// callback on the clip returned.
UIAnimation& EquipInBattle::moveBox(const char* clip) {
    const auto motion = stage::make<UIAnimation>(clip);
    motion->child("content").addChild(box_);
    fillHolder(child("centre.box"), motion);
    return *motion;
}

}  // namespace talvek
