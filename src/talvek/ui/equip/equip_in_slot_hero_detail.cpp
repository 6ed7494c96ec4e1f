/*
 * Shows the weapon, helmet and armour that one slot of the lineup wears, and reports the wish to
 * change one of them. One table ties each child of the layout to its type and to its field in the
 * group; the constructor and initData both walk it. A tap on an item passes its type up to the
 * page, which adds the slot last given to initData and sends the event on.
 */
#include "talvek/ui/equip/equip_in_slot_hero_detail.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/equip/equip_event.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/equip/panel_equip.h"
#include "talvek/ui/hero/hero_team_detail_info.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(EquipChangeItem)

namespace {

// Type and field have to belong together in each entry: the type decides the look and what a tap
// asks for, the field which piece is shown.
struct WornPlace {
    const char* child;
    PanelEquip::Tab type;
    std::shared_ptr<EquipUiData> EquipGroupUiData::* piece;
};
constexpr WornPlace wornPlaces[]{{"weapon_item", PanelEquip::EQUIP_WEAPON, &EquipGroupUiData::weapon},
                                 {"helmet_item", PanelEquip::EQUIP_HELMET, &EquipGroupUiData::helmet},
                                 {"armor_item", PanelEquip::EQUIP_ARMOR, &EquipGroupUiData::armor}};

}  // namespace

// The symbol has to fill the node first, since the lines below look up its children. The item
// starts out empty.
EquipChangeItem::EquipChangeItem() {
    stage::World::current().get<stage::Symbols>().fill(*this, "EquipChangeItem");
    for (const auto* name : {"card_mouse", "btn_change", "btn_dress_equip"})
        child(name).listen(stage::on::tap, this, &EquipChangeItem::onTap);
    child<ShareYellowGrid9>("card_slot").child("slot_bg").setVisible(false);
    initData(nullptr);
}

// An unknown type leaves both icon holders empty and the text as it was, but is stored and
// reported by taps all the same.
void EquipChangeItem::setType(std::int32_t type) {
    type_ = type;
    const auto* look = EquipLook::of(type);
    for (const char* holder : {"equipType", "outline"}) {
        DisplayUtil::replaceContent(
            child(holder), look ? ResManager::instance().getDispResByClassName(look->itemIcon) : nullptr);
    }
    if (look) child<stage::TextField>("no_equip_txt").setText(StringTable::inst().getStr(look->notWornKey));
}

// The two groups of children are shown in turn: values and change button with a piece, hint,
// outline and dress button without one. Values of an earlier piece may remain in data_mc, which is
// then hidden.
void EquipChangeItem::initData(const EquipUiData* equip) {
    for (const auto* name : {"data_mc", "btn_change"}) child(name).setVisible(equip != nullptr);
    for (const auto* name : {"no_equip_txt", "btn_dress_equip", "outline"}) child(name).setVisible(!equip);
    child<ShareYellowGrid9>("card_slot").setPlusIconIsShow(!equip);
    DisplayUtil::replaceContent(child("card_mc"), equip ? makeLargeCard(*equip) : nullptr);
    if (equip) showEquipValues(child("data_mc"), *equip);
}

EquipInSlotHeroDetail::EquipInSlotHeroDetail() : DisplayBase("EquipInSlotHeroDetail") {
    strip().registerBackCallback({this, &EquipInSlotHeroDetail::onBack});
    for (const auto& place : wornPlaces) {
        auto& item = child("detail_info").child<EquipChangeItem>(place.child);
        item.setType(place.type);
        item.registerChangeCallback({this, &EquipInSlotHeroDetail::onChange});
    }
}

HeroTeamDetailInfo& EquipInSlotHeroDetail::strip() const {
    return child<HeroTeamDetailInfo>("hero_team_list");
}

// A place where nothing is worn holds a null pointer, and get passes that on as the sign to empty
// the item. The slot is kept because the events below need it; before the first call it is -1.
void EquipInSlotHeroDetail::initData(const EquipGroupUiData& equips, std::int32_t slot) {
    slot_ = slot;
    for (const auto& place : wornPlaces)
        child("detail_info").child<EquipChangeItem>(place.child).initData((equips.*place.piece).get());
}

// The piece id stays empty, as no new piece has been chosen yet. Slot and type together say which
// place is to be filled.
void EquipInSlotHeroDetail::onChange(std::int32_t type) {
    EquipEvent event(PanelEquip::EVENT_CHANGE_EQUIP, {}, slot_);
    event.equipType = type;
    invokeCallback(event);
}

void EquipInSlotHeroDetail::onBack() {
    invokeCallback(EquipEvent(PanelEquip::EVENT_INSLOT_BACK, {}, slot_));
}

}  // namespace talvek
