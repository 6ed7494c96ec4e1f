/*
 * Draws what the equipment rows and pages have in common. A piece's type number picks its texts,
 * art and shown value from a fixed table. The other functions turn a snapshot into card data or
 * card nodes, or fill a label, value or change-mark holder that the caller passes in. Nothing is
 * kept between calls except that constant table.
 */
#include "talvek/ui/equip/equip_looks.h"

#include <array>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/equip/equip_ui_data.h"
#include "talvek/ui/share/hero_title.h"

namespace talvek {

// Types count from 1 and the table from 0, so type 3 reads looks[2], the weapon. 0, and the -1 of
// an equipType that was never set, give null, so a caller has to test the result.
const EquipLook* EquipLook::of(std::int32_t equipType) {
    using T = StringTable;
    static const std::array<EquipLook, 3> looks{{
        {T::UI_EQUIP_HELMET_TXT, T::UI_NO_EQUIP_HELMET_TXT, "EquipHelmet", "EquipListItemHelmet",
         "icon_shield", "icon_helmet", &EquipUiData::addPhysicalArmor},
        {T::UI_EQUIP_ARMOR_TXT, T::UI_NO_EQUIP_ARMOR_TXT, "EquipArmor", "EquipListItemArmor", "icon_heal",
         "icon_armour", &EquipUiData::addHp},
        {T::UI_EQUIP_WEAPON_TXT, T::UI_NO_EQUIP_WEAPON_TXT, "EquipWeapon", "EquipListItemWeapon",
         "icon_sword", "icon_sword", &EquipUiData::addAttack},
    }};
    return equipType >= 1 && equipType <= std::ssize(looks) ? &looks[std::size_t(equipType - 1)] : nullptr;
}

ShareCardData equipCardData(const EquipUiData& equip) {
    ShareCardData card;
    card.type = Constant::CARD_TYPE_EQUIP;
    card.profession = equip.equipType;
    card.level = equip.strengthenLv;
    card.strengthenLv = equip.upgradeLv;
    card.color = equip.color;
    card.smallResID = equip.smallResID;
    card.commonResID = equip.commonResID;
    return card;
}

stage::NodePointer makeLargeCard(const EquipUiData& equip) {
    const auto large = stage::make<ShareCardLarge>();
    large->initByUiData(equipCardData(equip));
    return large;
}

stage::NodePointer makeSmallCard(const ShareCardData& card, Held held) {
    const auto small = stage::make<SharePropsCard>();
    small->initByUiData(card);
    if (held == Held::no)
        small->setAutoMcPic(stage::World::current().get<stage::Symbols>().create("MissingMaterial"));
    return small;
}

void showSlotLabel(stage::Node& holder, std::int32_t slot) {
    // Clearing comes before the range check, so a piece that nobody wears (slot -1) also loses the
    // label drawn before it.
    holder.removeChildren();
    if (slot < 0 || slot >= Constant::BATTLE_SLOTS_AMOUNT) return;
    holder.addChild(ResManager::instance().getDispResByClassName("hero_no" + std::to_string(slot) + "_txt"));
}

void showEquipValues(stage::Node& values, const EquipUiData& equip) {
    values.child<HeroTitle>("title_mc").setInfo(equip.name, equip.upgradeLv);
    // The first entry spells out std::pair because the element type of the list is deduced from
    // it; the braced entries after it convert to that type.
    for (const auto& [field, value] : {std::pair{"equip_hp_num", equip.addHp},
                                       {"attack_num", equip.addAttack},
                                       {"physical_armor_num", equip.addPhysicalArmor},
                                       {"magical_armor_num", equip.addMagicalArmor}}) {
        values.child<stage::TextField>(field).setText("+" + std::to_string(value));
    }
}

void showChangeMark(stage::Node& mark, std::int32_t change) {
    mark.setVisible(change != 0);
    mark.child("up").setVisible(change > 0);
    mark.child("down").setVisible(change < 0);
    auto& number = mark.child<stage::TextField>("number");
    // Widened first, since the absolute value of the lowest int32 doesn't fit an int32. A change
    // of -5 reads 5, in red, with the down arrow.
    number.setText(std::to_string(std::abs(std::int64_t(change))));
    number.setColour(change > 0 ? 0x00FF00 : 0xFF0000);
}

}  // namespace talvek
