#include "talvek/ui/info/hero_slot_gear.h"

#include "stage/text_field.h"
#include "talvek/core/util/number_text.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/artofwar/art_of_war_ui_data.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/equip/equip_ui_data.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(HeroSlotGear)
TALVEK_SYMBOL(ArtOfWarInfoBox)

namespace {

std::optional<ShareCardData> gearCard(const std::shared_ptr<EquipUiData>& equip) {
    return equip ? std::optional(equipCardData(*equip)) : std::nullopt;
}

std::optional<ShareCardData> gearCard(const ArtOfWarUiData* book) {
    if (!book) return std::nullopt;
    ShareCardData card;
    card.type = Constant::CARD_TYPE_ARTOFWAR_BOOK;
    card.color = book->color;
    card.commonResID = book->commonResID;
    card.smallResID = book->smallResID;
    return card;
}

// Its label and its value; both empty for a book that gives nothing.
std::pair<std::string, std::string> firstBookProperty(const ArtOfWarUiData& book) {
    struct Property {
        std::string_view label;
        double value;
        bool isRate = false;
    };
    const Property properties[] = {
        {StringTable::UI_PHYSICAL_ATTACK_TXT, double(book.physicalAttack)},
        {StringTable::UI_MAGICAL_ATTACK_TXT, double(book.magicalAttack)},
        {StringTable::UI_ARMOR_PHYSICAL_TXT, double(book.physicalArmor)},
        {StringTable::UI_ARMOR_MAGICAL_TXT, double(book.magicalArmor)},
        {StringTable::UI_PROP_HIT_RATE_TXT, book.hitRate, true},
        {StringTable::UI_PROP_DODGE_RATE_TXT, book.dodgeRate, true},
        {StringTable::UI_IMMUNITY_PHYSICAL_TXT, book.immunityPhysical, true},
        {StringTable::UI_IMMUNITY_MAGICAL_TXT, book.immunityMagical, true},
        {StringTable::UI_PROP_CRITICAL_RATE_TXT, book.criticalRate, true},
        {StringTable::UI_PROP_ANTI_CRITICAL_RATE_TXT, book.antiCriticalRate, true},
        {StringTable::UI_PROP_CRITICAL_DAMAGE_TXT, book.criticalDamage, true},
        {StringTable::UI_HP_TXT, double(book.hp)},
    };
    for (const auto& [label, value, isRate] : properties) {
        if (value > 0)
            return {StringTable::inst().getStr(label),
                    "+" + (isRate ? percentText(value) : decimalText(value))};
    }
    return {};
}

}  // namespace

void HeroSlotGear::setGear(const EquipGroupUiData& equips, const ArtOfWarUiData* book, Places places) {
    const std::tuple<std::string, std::string_view, std::optional<ShareCardData>> frames[] = {
        {"helmet", ShareYellowGrid9::HEAD_SLOT, gearCard(equips.helmet)},
        {"armor", ShareYellowGrid9::ARMOR_SLOT, gearCard(equips.armor)},
        {"weapon", ShareYellowGrid9::WEAPON_SLOT, gearCard(equips.weapon)},
        {"artofwar", ShareYellowGrid9::SKILL_SLOT, gearCard(book)},
    };
    for (const auto& [name, ground, data] : frames) {
        const auto card = data ? stage::make<SharePropsCard>() : nullptr;
        if (card) card->initByUiData(*data);
        auto& frame = child<ShareYellowGrid9>(name);
        frame.setType(ground);
        frame.setCard(card);
        frame.setPlusIconIsShow(!card && places == Places::changeable);
        child(name + "_mouse").setVisible(places == Places::changeable);
    }
}

void ArtOfWarInfoBox::setBook(const ArtOfWarUiData& book) {
    child<stage::TextField>("artofwar_name")
        .setText(StringTable::inst().getStr(StringTable::UI_LEADER_SKILL_TXT) + ": " + book.name);

    const int sharers = book.slotHeroteamIsSameNum;
    auto& team = child<stage::TextField>("artofwar_team_info");
    team.setText(book.teamAddPropName + (sharers > 0 ? "(x" + std::to_string(sharers) + ")" : ""));
    team.setColour(book.teamIsSameAndSlot2 ? 0x00FF00 : 0xFFFFFF);

    const auto [label, value] = firstBookProperty(book);
    child<stage::TextField>("artofwar_prop_info").setText(label);
    child<stage::TextField>("artofwar_prop_num").setText(value);
}

}  // namespace talvek
