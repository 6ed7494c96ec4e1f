/*
 * Works out what an owned piece gives its wearer from its design, quality and levels, and prepares
 * the views that the interface shows. A piece is filled either from a server record or by
 * createNewEquip; both finish with calculateEffects, and the readers take their numbers from the
 * stored mapEffect without computing them again. The design is looked up by dataId at each call,
 * so the readers allow for its being absent. EquipGroup ties pieces to the three places, and
 * getEquipInSlot searches the player's groups for a piece by its id.
 */
#include "talvek/equip/equip.h"

#include "talvek/battlearray/battle_array_data.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_data.h"
#include "talvek/item/item_data.h"
#include "talvek/msg/records.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/equip/equip_ui_data.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

std::string progress(int32_t reached, int32_t needed) {
    return std::to_string(reached) + "/" + std::to_string(needed);
}

}  // namespace

void Equip::initByMsgData(const SEquipInfo& info) {
    id = info.id;
    dataId = info.dataId;
    quality = boundedCount(info.quality);
    strengthenLv = boundedCount(info.strengthenLv);
    upgradeLv = boundedCount(info.upgradeLv);
    upgradeOpen = info.upgradeOpen;
    upgradeExp = info.upgradeExp;
    upgradeScrollDataId = info.upgradeScrollDataId;
    breakOpen = info.breakOpen;
    breakExp = info.breakExp;
    breakScrollDataId = info.breakScrollDataId;
    // Comes last, because it reads the data id, quality and both levels set above.
    calculateEffects();
}

// Adds up three parts: the design's own values, strengthening by quality, and tempering. With a
// base of 100, strengthen level 3 at 10 a level and tempering level 2 at 5 a level, the property
// ends at 100 + 30 + 10 = 140. A design without effects counts as a failure as well, and the old
// effects then stay.
bool Equip::calculateEffects() {
    const auto design = getDesignData();
    if (!design || design->mapEffect.empty()) {
        Utility::warn(*this, "No effects for " + dataId);
        return false;
    }
    // Starts from a fresh copy of the design's values, so calling this repeatedly does not pile up
    // bonuses.
    mapEffect = design->mapEffect;
    // Strengthening raises only properties that the design already has. Tempering below may bring
    // in new ones, as indexing the map creates them.
    for (auto& [property, value] : mapEffect) {
        value += strengthenLv * EquipManager::instance().readStrenProp(quality, std::atoi(property.c_str()));
    }
    const auto tempering = upgradeLv > 0 ? design->readUpgradeEntry(upgradeLv) : nullptr;
    if (tempering) {
        // The row that covers the current level supplies the value for all levels: at level 4 a
        // row that adds 5 gives 20, whatever earlier rows would add.
        for (const auto& [property, value] : tempering->upAttribute) mapEffect[property] += value * upgradeLv;
    }
    return true;
}

std::shared_ptr<const EquipData> Equip::getDesignData() const {
    return EquipManager::instance().readEquipData(dataId);
}

const PropertyValues& Equip::readExclusiveBonuses(std::string_view heroDataId) const {
    // Returned by reference, so the empty set has to outlive the call.
    static const PropertyValues none;
    const auto design = getDesignData();
    if (!design || !design->breakEquipData) return none;
    return lookUp(design->breakEquipData->exclusiveHeroAttribute,
                  HeroManager::readHeroDataIdPrefix(heroDataId));
}

int32_t Equip::readEquipHp() const {
    return toInteger(readEffect(Constant::PROP_HP));
}

int32_t Equip::readEquipAttack() const {
    return toInteger(readEffect(Constant::PROP_ATTACK_PHYSICAL));
}

int32_t Equip::readEquipArmor() const {
    return toInteger(readEffect(Constant::PROP_ARMOR_MAGICAL));
}

int32_t Equip::getEquipInSlot() const {
    const auto design = getDesignData();
    // The check is needed because place() answers any unknown type with the weapon, and the search
    // would then look in the wrong place.
    if (!design || design->type < EquipData::EQUIP_TYPE_HELMET ||
        design->type > EquipData::EQUIP_TYPE_WEAPON) {
        return -1;
    }
    const auto& slots = User::instance().equipSlots;
    for (std::size_t slot = 0; slot < slots.size(); ++slot) {
        const auto worn = slots[slot] ? slots[slot]->place(design->type) : nullptr;
        if (worn && worn->id == id) return static_cast<int32_t>(slot);
    }
    return -1;
}

// Without a design the view comes back with its defaults, even the id. Otherwise it joins the
// piece's own state with its design, the lineup slot that wears it, the battle arrays that use it,
// and the progress of whatever growth is open.
EquipUiData Equip::readEquipUiData() const {
    EquipUiData data;
    const auto design = getDesignData();
    if (!design) return data;
    const auto& manager = EquipManager::instance();
    const User& user = User::instance();
    data.id = id;
    data.dataId = dataId;
    data.name = design->name;
    data.description = design->description;
    data.quality = quality;
    data.strengthenLv = strengthenLv;
    data.upgradeLv = upgradeLv;
    data.upgradeOpen = upgradeOpen;
    // Here this is the experience that the piece gives when fed to another. Its own tempering
    // progress goes into upgradeEquipComplete below.
    data.upgradeExp = manager.readQualityExp(quality);
    data.addHp = readEquipHp();
    data.addAttack = readEquipAttack();
    data.addPhysicalArmor = toInteger(readEffect(Constant::PROP_ARMOR_PHYSICAL));
    data.addMagicalArmor = readEquipArmor();
    data.color = HeroManager::instance().readColor(quality);
    data.equipType = design->type;
    data.smallResID = design->readIcon(1);
    data.commonResID = design->readIcon(0);
    data.detailInfo = std::make_shared<CardPropInfoData>(readEquipCardInfoUiData());
    data.detailInfo->description = design->description;
    // The limit rounds down: at user level 15 it is 45 / 2 = 22, so a piece at 21 can still be
    // strengthened and one at 22 cannot.
    data.isCanStrength = strengthenLv < EquipData::mostStrengthenLv(user.level);
    data.upgradeMax = upgradeLv >= design->readUpdradeMax();
    data.breakthroughOpen = breakOpen;
    if (const auto& breakthrough = design->breakEquipData) {
        // Breakthrough needs the tempering to be at its highest level, and a negative experience
        // in the design rules it out.
        data.isBreakthrough = data.upgradeMax && breakthrough->exclusiveEquipExp >= 0;
        data.breakthroughMax = breakExp >= breakthrough->exclusiveEquipExp;
    }

    data.equipInSlot = getEquipInSlot();
    // The slot is -1 when nobody wears the piece, so this relies on lookUp giving an empty hero
    // for it.
    if (const auto& hero = lookUp(user.heroSlots, data.equipInSlot)) {
        if (const auto heroDesign = hero->readDesignData()) data.equipInSlotHeroName = heroDesign->name;
    }
    for (std::size_t type = 0; type < user.battleArrayData.size(); ++type) {
        if (!user.battleArrayData[type]) continue;
        for (const auto& worn : user.battleArrayData[type]->equipSlots) {
            // The index of the battle array is what gets stored. Finding the id more than once
            // within one slot still adds it a single time.
            if (std::ranges::count(worn, id)) data.battleArray.push_back(static_cast<int32_t>(type));
        }
    }

    // Tempering goes first: if both are open, only its progress is shown and the breakthrough
    // fields keep their defaults.
    if (upgradeOpen) {
        const auto scroll = ItemManager::instance().readEquipScrollMaterial(upgradeScrollDataId);
        // The target is found in two steps, from the scroll to the equipment it names and then to
        // that design. If either is missing, colour and name stay unset, but the progress is still
        // filled in.
        if (const auto target = scroll ? manager.readEquipData(scroll->equipDataId) : nullptr) {
            data.upgradeEquipColor = target->qualityInit;
            data.upgradeEquipName = target->name;
        }
        // The goal is that of the next level: a piece at level 2 with 30 experience, where level 3
        // takes 100, shows "30/100".
        data.upgradeEquipComplete = progress(upgradeExp, manager.readUpgradeExp(upgradeLv + 1));
        const auto stage = design->readUpgradeEntry(upgradeLv);
        const bool evolves = stage && stage->action == UpgradeEntry::ACTION_EVOLVE;
        data.upgradeEquipLv = evolves ? design->upgradeInit : upgradeLv + 1;
    } else if (breakOpen && design->breakEquipData) {
        if (const auto target = manager.readEquipData(design->breakEquipData->newEquipID)) {
            data.breakthroughEquipColor = target->qualityInit;
            data.breakthroughEquipName = target->name;
        }
        data.breakthroughEquipComplete = progress(breakExp, design->breakEquipData->exclusiveEquipExp);
    }
    return data;
}

CardPropInfoData Equip::readEquipCardInfoUiData() const {
    using C = Constant;
    CardPropInfoData sheet;
    if (const auto design = getDesignData()) sheet.cardName = design->name;
    sheet.strengthenLv = strengthenLv;
    sheet.propHp = readEffect(C::PROP_HP);
    sheet.propAttackPhysical = readEffect(C::PROP_ATTACK_PHYSICAL);
    sheet.propAttackMagical = readEffect(C::PROP_ATTACK_MAGICAL);
    sheet.propArmorPhysical = readEffect(C::PROP_ARMOR_PHYSICAL);
    sheet.propArmorMagical = readEffect(C::PROP_ARMOR_MAGICAL);
    sheet.propDodgeRate = readEffect(C::PROP_DODGE_RATE);
    sheet.propHitRate = readEffect(C::PROP_HIT_RATE);
    sheet.propCriticalRate = readEffect(C::PROP_CRITICAL_RATE);
    sheet.propAntiCriticalRate = readEffect(C::PROP_ANTI_CRITICAL_RATE);
    sheet.propCriticalDamage = readEffect(C::PROP_CRITICAL_DAMAGE);
    sheet.propAntiCriticalDamage = readEffect(C::PROP_ANTI_CRITICAL_DAMAGE);
    const int32_t onHit = toInteger(readEffect(C::PROP_SP_POWER_ON_HIT));
    // A gain of 0 is passed on as -1, so whoever reads the sheet meets -1 where the piece gives
    // nothing on a hit.
    sheet.propSpPowerOnHit = onHit == 0 ? -1 : onHit;
    sheet.propSpPowerOnCrit = toInteger(readEffect(C::PROP_SP_POWER_ON_CRIT));
    return sheet;
}

ShareCardData Equip::readShareCardData() const {
    ShareCardData card;
    if (const auto design = getDesignData()) {
        card.smallResID = design->readIcon(1);
        card.commonResID = design->readIcon(0);
        card.color = design->qualityInit;
        card.name = design->name;
    }
    card.amount = 1;
    card.type = Constant::CARD_TYPE_EQUIP;
    // The card's fields do not match the piece's by name: level carries the strengthening, and
    // strengthenLv the tempering.
    card.level = strengthenLv;
    card.strengthenLv = upgradeLv;
    return card;
}

void EquipGroup::initByMsg(const std::vector<std::shared_ptr<SEquipInfo>>& equips) {
    for (const int32_t type :
         {EquipData::EQUIP_TYPE_HELMET, EquipData::EQUIP_TYPE_ARMOR, EquipData::EQUIP_TYPE_WEAPON}) {
        // The list is ordered by type, and types start at 1: index 0 is the helmet, 1 the armour,
        // 2 the weapon.
        const auto& info = lookUp(equips, type - 1);
        if (!info) continue;
        // place() returns a reference to the member, so this puts a new piece there. Anyone still
        // holding the old pointer keeps the old piece unchanged.
        place(type) = std::make_shared<Equip>();
        place(type)->initByMsgData(*info);
    }
}

std::shared_ptr<Equip>& EquipGroup::place(int32_t equipType) {
    return equipType == EquipData::EQUIP_TYPE_HELMET  ? helmet
           : equipType == EquipData::EQUIP_TYPE_ARMOR ? armor
                                                      : weapon;
}

EquipGroupUiData EquipGroup::readUiData() const {
    // An empty place stays null in the view.
    const auto view = [](const std::shared_ptr<Equip>& piece) {
        return piece ? std::make_shared<EquipUiData>(piece->readEquipUiData()) : nullptr;
    };
    EquipGroupUiData data;
    data.helmet = view(helmet);
    data.armor = view(armor);
    data.weapon = view(weapon);
    return data;
}

std::shared_ptr<Equip> EquipManager::createNewEquip(const std::string& dataId,
                                                    const std::string& uuid) const {
    const auto design = readEquipData(dataId);
    if (!design) {
        Utility::warn(*this, "No equipment " + dataId);
        return nullptr;
    }
    auto equip = std::make_shared<Equip>();
    equip->id = uuid;
    equip->dataId = dataId;
    equip->quality = design->qualityInit;
    // A design may start out tempered, in which case the new piece has those bonuses from the
    // beginning. The levels must be set before calculateEffects.
    equip->upgradeLv = design->upgradeInit;
    equip->calculateEffects();
    return equip;
}

}  // namespace talvek
