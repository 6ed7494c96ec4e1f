/*
 * Turns a hero into the records that screens show: tactical and full cards, the pages for quality
 * and stars, the attribute sheet, share cards, combined skills and bodyguard places. fillUiData
 * writes the common fields, and the tactical, full and develop records build on it. A hero in the
 * player's lineup takes rank, books and equipment from User, another one from the context that the
 * caller passes. The quality and star pages add a status and the attribute sheet to the develop
 * record. Bodyguards are shown through the same full record, so building one card can build others
 * inside it.
 */
#include "talvek/battlearray/battle_array_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/number_text.h"
#include "talvek/equip/equip.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_attributes.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/hero/hero_quality_up.h"
#include "talvek/hero/hero_strengthen.h"
#include "talvek/hero/lineup.h"
#include "talvek/rank/rank_data.h"
#include "talvek/ui/info/hero_bodyguard_ui_data.h"
#include "talvek/user/user.h"

// What screens show of a hero. Each call makes a new record of how the card is at that moment.
namespace talvek {
namespace {

// Whole numbers, cut after each addition.
void addBonus(HeroUiData& data, const PropertyValues& bonus) {
    // The fraction is lost before the next bonus comes: 100 with 0.6 added twice stays 100, while
    // 1.2 at once would give 101. Joining several calls into one can therefore change the number
    // shown.
    const auto add = [&](int32_t& value, int32_t property) {
        value = toInteger(value + readEffect(bonus, property));
    };
    add(data.hpMax, Constant::PROP_HP);
    add(data.physicalAttack, Constant::PROP_ATTACK_PHYSICAL);
    add(data.magicalAttack, Constant::PROP_ATTACK_MAGICAL);
    add(data.physicalArmor, Constant::PROP_ARMOR_PHYSICAL);
    add(data.magicalArmor, Constant::PROP_ARMOR_MAGICAL);
}

void addEquips(HeroUiData& data, const Hero& hero, const EquipGroup& equips) {
    // Only the hero's stronger attack is summed up for equipment. The comparison is strict, so a
    // hero with 300 of both counts magical attack.
    const int32_t attack = hero.physicalAttack > hero.magicalAttack ? Constant::PROP_ATTACK_PHYSICAL
                                                                    : Constant::PROP_ATTACK_MAGICAL;
    for (const auto& equip : equips.pieces()) {
        if (!equip) continue;
        // Each piece gives its own effects and those that it has for this hero's dataId. Taking
        // the address relies on readExclusiveBonuses returning a reference; a returned value
        // wouldn't compile.
        const std::array<const PropertyValues*, 2> effects{&equip->mapEffect,
                                                           &equip->readExclusiveBonuses(hero.dataId)};
        for (const PropertyValues* bonus : effects) {
            data.equipAddHp = toInteger(data.equipAddHp + readEffect(*bonus, Constant::PROP_HP));
            data.equipAddAttack = toInteger(data.equipAddAttack + readEffect(*bonus, attack));
        }
    }
}

std::optional<ShareCardData> readSkillUiData(const std::optional<Skill>& skill) {
    if (!skill) return std::nullopt;
    ShareCardData card;
    card.level = skill->level;
    card.type = Constant::CARD_TYPE_SKILL;
    // Level and colour come from the skill itself, so they are shown even if its design isn't
    // found; name, text and icon then stay empty.
    card.color = SkillManager::instance().readSkillColor(skill->level);
    if (const auto design = skill->readDesignData()) {
        card.name = design->name;
        // Descriptions count from 0 and levels from 1, so level 1 reads entry 0.
        card.description = design->readDescription(skill->level - 1);
        card.smallResID = design->readIcon(1);
    }
    return card;
}

std::optional<ArtOfWarUiData> readBookUiData(const LineupBooks& books, int32_t slot) {
    const auto& book = lookUp(books, slot);
    if (!book) return std::nullopt;
    ArtOfWarUiData data = book->readArtOfWarUiData();
    const PropertyValues shared = getTeamPropertyValue(books);
    const auto properties = book->readTeamProperties();
    // True as soon as one property of this book is among those that the books of the whole lineup
    // give together.
    data.teamIsSameAndSlot2 = std::ranges::any_of(
        properties, [&](const auto& value) { return shared.contains(value->propertyID); });
    if (data.teamIsSameAndSlot2) {
        const auto counts = getSameCount(books);
        data.slotHeroteamIsSameNum = lookUp(counts, properties.back()->propertyID);
    }
    return data;
}

bool isOfLine(const std::shared_ptr<Hero>& hero, const std::string& prefix) {
    // The prefix is a dataId without its quality, as buildHeroDataId(prefix, 1) below shows, so a
    // partner counts whatever its quality.
    return hero && hero->dataId.starts_with(prefix);
}

// All partners must stand in the lineup; a hero at its side also needs one of them in the centre.
bool isActive(const Hero& hero, const std::vector<std::string>& partners) {
    const auto& lineup = User::instance().heroSlots;
    // Compares addresses, not ids: only the very object that stands in the lineup is found. A
    // copy, such as a predicted hero, is never active.
    const auto place = std::ranges::find_if(lineup, [&](const auto& other) { return other.get() == &hero; });
    if (place == lineup.end()) return false;
    const auto& centre = lookUp(lineup, Constant::HERO_ROLE_LEADER);
    const bool hasPartnerInCentre =
        std::ranges::any_of(partners, [&](const auto& prefix) { return isOfLine(centre, prefix); });
    // Say a hero needs A and B. At the side it is active with A in the centre and B in another
    // slot, but not if both stand at the side around somebody else. In the centre itself it needs
    // only that both are present.
    return (centre.get() == &hero || hasPartnerInCentre) &&
           std::ranges::all_of(partners, [&](const auto& prefix) {
               return std::ranges::any_of(lineup, [&](const auto& other) { return isOfLine(other, prefix); });
           });
}

std::string readGuardBonus(const HeroGuardAttributeStrategyData& strategy, const Hero& guard) {
    const double add = strategy.readAttributeAdd(guard);
    const double percent = strategy.readAttributePercent(guard);
    std::string text;
    if (add != 0) text += " +" + HeroManager::dealAttributeString(strategy.attributeType, add);
    // percent is a fraction, so 0.05 is written as 5. Both parts can appear one after the other,
    // and a bonus of zero leaves no text.
    if (percent != 0) text += " +" + numberText(percent * 100, 1) + "%";
    return text;
}

void showGuard(HeroBodyguardUiData& data, const Hero& guard, const std::shared_ptr<Equip>& worn,
               const HeroGuardDetailData& place) {
    data.status = HeroBodyguardUiData::BODYGUARD_EQUIPPED;
    // Comes before the equipment, because the quality read here decides below whether the
    // equipment place is open.
    data.bodyguardHeroData = guard.readHeroUiData();
    if (const auto strategy = place.readAttributeStrategyData()) {
        data.addPropValue = readGuardBonus(*strategy, guard);
    }
    // A place whose equipment has no design keeps the default equipment fields.
    if (!EquipManager::instance().readEquipData(place.equipDataId)) return;
    if (worn) {
        data.bodyguardEquipData = worn->readEquipUiData();
        data.equipStatus = HeroBodyguardUiData::BODYGUARD_EQUIPPED;
        return;
    }
    // Nothing is worn, so a piece is made from the design just to have something to draw;
    // equipStatus tells that the guard doesn't wear it.
    const auto sample = EquipManager::instance().createNewEquip(place.equipDataId, place.equipDataId);
    data.bodyguardEquipData = sample->readEquipUiData();
    const int32_t least = HeroGuardManager::instance().equipRules().guardQuality;
    // If the rules ask for quality 4, a guard of quality 4 may be equipped and one of quality 3
    // sees the place as not open.
    data.equipStatus = data.bodyguardHeroData.quality >= least ? HeroBodyguardUiData::BODYGUARD_NOT_EQUIPPED
                                                               : HeroBodyguardUiData::BODYGUARD_NOT_OPEN;
}

// The picture of the lowest card that the place takes.
void showVacancy(HeroBodyguardUiData& data, const HeroGuardDetailData& place) {
    const auto strategy = place.readAttributeStrategyData();
    const auto fitting = HeroManager::instance().readHeroData(
        HeroManager::buildHeroDataId(place.dataId, strategy ? strategy->readQualityUpMin() : 1));
    // Without a matching card the place stays in the list, only without name and picture.
    if (!fitting) return;
    data.bodyguardHeroData.dataId = fitting->id;
    data.bodyguardHeroData.name = fitting->name;
    data.bodyguardHeroData.commonResID = fitting->readIcon(0);
    data.bodyguardHeroData.smallResID = fitting->readIcon(1);
}

}  // namespace

void Hero::fillUiData(HeroUiData& data, const HeroData& design) const {
    const auto& manager = HeroManager::instance();
    data.id = id;
    data.dataId = dataId;
    data.name = design.name;
    data.profession = design.profession;
    data.alliance = design.alliance;
    data.lvCurr = lvCurr;
    data.lvMax = design.lvMax;
    data.expCurr = expCurr;
    const auto levels = manager.readLevelUpData(design.levelUpExpId);
    // The list starts at level 1, so level 1 reads entry 0. Without a table the experience needed
    // is 0.
    data.nextLevelExp = levels ? lookUp(levels->expList, lvCurr - 1) : 0;
    data.strengthenLv = strengthenLv;
    data.highStrengthenIsOpen = canOpenHighStrengthenBut();
    data.highStrengthenLv = highStrengthenLv;
    data.commanding = commanding;
    data.csProbability = csProbability;
    data.quality = design.qualityInit;
    data.color = manager.readColor(design.qualityInit);
    data.smallResID = design.readIcon(1);
    data.commonResID = design.readIcon(0);
    data.hpMax = toInteger(hpMax);
    data.physicalAttack = physicalAttack;
    data.magicalAttack = magicalAttack;
    data.physicalArmor = physicalArmor;
    data.magicalArmor = magicalArmor;
    // This can recurse: each guard is shown through readHeroUiData, which fills its own record and
    // comes back here for that guard. It ends at a hero without a layout or without guards.
    data.bodyguardData = getBodyguardList(design);
}

Hero::Context Hero::findContext(Context context) const {
    const User& user = User::instance();
    const int32_t slot = user.readHeroSlotIndex(id);
    // A negative index means that the hero isn't in the player's lineup, and only then does the
    // passed context count. For a hero that is, it is replaced as a whole, so no part of it mixes
    // with the player's own data.
    return slot < 0 ? std::move(context) : Context{user.rank, slot, user.userBookInfos, user.equipSlots};
}

HeroUiData Hero::readTacticalHeroUiData(Context context) const {
    HeroUiData data;
    const auto design = readDesignData();
    // Without a design the record goes back blank, without even the id.
    if (!design) return data;
    // Repeated for callers that come here directly. When readHeroUiData calls, the context is
    // already settled, and settling it again gives the same result.
    context = findContext(std::move(context));
    fillUiData(data, *design);
    data.description = design->description;
    data.combatSkill = readSkillUiData(combatSkill);
    data.specialSkill = readSkillUiData(specialSkill);
    data.heroInSlot = context.slot;
    data.artOfWar = readBookUiData(context.books, context.slot);
    return data;
}

HeroUiData Hero::readHeroUiData() const {
    return readHeroUiData(Context());
}

HeroUiData Hero::readHeroUiData(Context context) const {
    context = findContext(std::move(context));
    // Passes a copy, as the context is still needed for the bonuses below. They have to come after
    // this call, which sets the values that they add to.
    HeroUiData data = readTacticalHeroUiData(context);
    const User& user = User::instance();
    data.addCsProbability = guardAddCsProbability;
    // Equipment goes into the separate equipAdd fields, while rank, books and formation raise the
    // values themselves.
    if (const auto& equips = lookUp(context.equips, context.slot)) addEquips(data, *this, *equips);
    if (const auto title = RankManager::instance().readRankData(context.rank)) {
        addBonus(data, title->readHeroBonuses());
    }
    if (const auto& book = lookUp(context.books, context.slot)) addBonus(data, book->readHeroBonuses());
    addBonus(data, getTeamPropertyValue(context.books));
    // A hero outside a lineup has a slot below 0 and gets no formation bonus.
    if (context.slot >= 0) {
        const int32_t formation = user.readBattleArrayMaxValue();
        addBonus(data, BattleArrayManager::instance().readBattleArrayProperty(formation));
    }
    data.battleArray = readBattleArrays();
    return data;
}

std::vector<int32_t> Hero::readBattleArrays() const {
    const User& user = User::instance();
    std::vector<int32_t> types;
    // A type is its index in battleArrayData, so the result is in rising order, and empty for a
    // hero that stands in none.
    for (int32_t type = 0; type < static_cast<int32_t>(user.battleArrayData.size()); ++type) {
        if (user.checkHeroInBattleArray(type, id)) types.push_back(type);
    }
    return types;
}

HeroDevelopUiData Hero::readHeroDevelopUiData() const {
    HeroDevelopUiData data;
    const auto design = readDesignData();
    if (!design) return data;
    fillUiData(data, *design);
    data.spPowerInit = spPowerInit;
    data.battleArray = readBattleArrays();
    // The hero's own level cap stands in when the design has no rule for a quality step.
    data.lvRequirement = design->lvMax;
    if (const auto& rule = design->qualityUpData) {
        data.lvRequirement = rule->lvRequirement;
        // Set only while stars are missing: with 3 required, a hero at 2 stars gets 3 here, and
        // one at 3 keeps the default.
        if (strengthenLv < rule->strengthenLvRequirement) {
            data.qualityUpNeedStar = rule->strengthenLvRequirement;
        }
    }
    return data;
}

HeroDevelopUiData Hero::readHeroQualityUpUiData() const {
    HeroDevelopUiData data = readHeroDevelopUiData();
    data.status = HeroQualityUp::status(*this);
    data.detailInfo = std::make_shared<CardPropInfoData>(readHeroCardInfoUiData());
    return data;
}

HeroDevelopUiData Hero::readHeroStrengthenUiData() const {
    HeroDevelopUiData data = readHeroDevelopUiData();
    const auto design = readDesignData();
    const auto nextStar = design ? HeroManager::instance().readStrengthenStrategy(
                                       design->strengthenStrategyId, strengthenLv + 1)
                                 : nullptr;
    // Replaces the level for a quality step with the one for the next star. After the last star
    // there is no rule, and the value from readHeroDevelopUiData stays.
    if (nextStar) data.lvRequirement = nextStar->conditionLv;
    data.status = HeroStrengthen::status(*this);
    data.detailInfo = std::make_shared<CardPropInfoData>(readHeroCardInfoUiData());
    return data;
}

CardPropInfoData Hero::readHeroCardInfoUiData() const {
    using C = Constant;
    // The attributes of the sheet come from this one object, worked out against the player's
    // lineup, and not from the sums of readHeroUiData.
    const HeroAttributes attributes = HeroAttributes::inLineup(*this, Lineup::of(User::instance()));
    CardPropInfoData sheet;
    if (const auto design = readDesignData()) sheet.cardName = design->name;
    sheet.strengthenLv = strengthenLv;
    sheet.highStrengthenIsOpen = canOpenHighStrengthenBut();
    sheet.highStrengthenLv = highStrengthenLv;
    sheet.propApPowerInit = spPowerInit;
    sheet.propCommandingPt = commanding;
    sheet.csProbability = csProbability;
    sheet.propHp = attributes[C::PROP_HP];
    sheet.propAttackPhysical = attributes[C::PROP_ATTACK_PHYSICAL];
    sheet.propAttackMagical = attributes[C::PROP_ATTACK_MAGICAL];
    sheet.propArmorPhysical = attributes[C::PROP_ARMOR_PHYSICAL];
    sheet.propArmorMagical = attributes[C::PROP_ARMOR_MAGICAL];
    sheet.propDodgeRate = attributes[C::PROP_DODGE_RATE];
    sheet.propHitRate = attributes[C::PROP_HIT_RATE];
    sheet.propCriticalRate = attributes[C::PROP_CRITICAL_RATE];
    sheet.propAntiCriticalRate = attributes[C::PROP_ANTI_CRITICAL_RATE];
    // The attribute holds only what is added to normal damage, so 0.5 is shown as 1.5.
    sheet.propCriticalDamage = 1 + attributes[C::PROP_CRITICAL_DAMAGE];
    sheet.propAntiCriticalDamage = attributes[C::PROP_ANTI_CRITICAL_DAMAGE];
    sheet.propImmunityPhysical = attributes[C::PROP_IMMUNITY_PHYSICAL];
    sheet.propImmunityMagical = attributes[C::PROP_IMMUNITY_MAGICAL];
    sheet.propFightingNumber = toInteger(attributes.fightingNumber());
    const int32_t onHit = toInteger(attributes[C::PROP_SP_POWER_ON_HIT]);
    // -1 stands for no power on a hit. The test runs on the whole number, so 0.4 also becomes -1;
    // the value for critical hits below keeps its 0.
    sheet.propSpPowerOnHit = onHit == 0 ? -1 : onHit;
    sheet.propSpPowerOnCrit = toInteger(attributes[C::PROP_SP_POWER_ON_CRIT]);
    return sheet;
}

ShareCardData Hero::readShareCardData() const {
    const auto design = readDesignData();
    // Without a design the card is blank, but the hero's own level and stars are still written to
    // it.
    ShareCardData card = design ? design->readShareCardData() : ShareCardData();
    card.level = lvCurr;
    card.strengthenLv = strengthenLv;
    card.highStrengthenIsOpen = canOpenHighStrengthenBut();
    card.highStrengthenLv = highStrengthenLv;
    return card;
}

std::vector<CombinedSkillUiData> Hero::readCombinedSkillUiData(ShowActivation show) const {
    std::vector<CombinedSkillUiData> views;
    const auto design = readDesignData();
    if (!design) return views;
    for (const auto& combined : design->combinedSkillList) {
        const auto skill =
            combined ? SkillManager::instance().readCombinedSkillData(combined->combinedSkillId) : nullptr;
        // Reached for an empty entry and for an unknown id alike. Both are logged and left out, so
        // there can be fewer views than entries in the design.
        if (!skill) {
            Utility::warn(*this, "Unknown combined skill of " + dataId);
            continue;
        }
        CombinedSkillUiData& view = views.emplace_back();
        view.isShowActivation = show == ShowActivation::yes;
        view.name = skill->name;
        view.description = skill->description;
        view.combinedMainCard = design->readShareCardData();
        for (const std::string& prefix : combined->heroConditions) {
            // A condition names no quality, so partners are pictured by their card of quality 1.
            const auto partner =
                HeroManager::instance().readHeroData(HeroManager::buildHeroDataId(prefix, 1));
            // An unknown partner still gets an empty card, which keeps the cards in step with the
            // conditions.
            view.combinedCardList.push_back(partner ? partner->readShareCardData() : ShareCardData());
        }
        // Worked out whatever show says; show only sets the flag beside it.
        view.isActivation = isActive(*this, combined->heroConditions);
    }
    return views;
}

// Up to the first place that can be opened or is still locked.
std::optional<std::vector<std::shared_ptr<HeroBodyguardUiData>>> Hero::getBodyguardList(
    const HeroData& design) const {
    const auto& manager = HeroGuardManager::instance();
    const auto layout = manager.readHeroGuardData(dataId);
    // No value means that this hero has no layout for guards at all, which differs from an empty
    // list.
    if (!layout) return std::nullopt;
    const auto costs = manager.readHeroGuardCostStrategyData(layout->costStrategyId);
    const std::string line = HeroManager::readHeroDataIdPrefix(dataId);

    std::vector<std::shared_ptr<HeroBodyguardUiData>> list;
    // Counts on across the groups: if the first has 2 places, the second starts at index 2. The
    // same index finds the guard, its equipment and the cost, so an empty place takes a number
    // too, while an empty group takes none.
    int32_t index = 0;
    for (const auto& group : layout->qualities) {
        if (!group) continue;
        // A group opens with the hero's own card of that quality, and the level cap of that card
        // is the level the hero has to reach.
        const auto gate =
            HeroManager::instance().readHeroData(HeroManager::buildHeroDataId(line, group->quality));
        const int32_t openLevel = gate ? gate->lvMax : 0;
        for (const auto& place : group->guards) {
            auto data = std::make_shared<HeroBodyguardUiData>();
            data->index = index++;
            list.push_back(data);
            if (!place) continue;
            if (const auto strategy = place->readAttributeStrategyData()) {
                data->addPropTxt = strategy->attributeTips;
            }
            // A place with a guard is shown without testing quality, level or cost, and the walk
            // goes on to the next one.
            if (const auto guard = readGuard(data->index)) {
                showGuard(*data, *guard, readGuardEquip(data->index), *place);
                continue;
            }
            showVacancy(*data, *place);
            data->openLevel = openLevel;
            // The locked place is already in the list and ends it. If the group has quality 3 and
            // its card a cap of 40, a hero of quality 3 stops here at level 39 and gets past at
            // 40. openLevel is set before, so the screen can name the level.
            if (!gate || design.qualityInit < group->quality || lvCurr < openLevel) return list;
            // An entry at this index means that the place has been opened, even though no guard
            // was found in it above.
            const bool isOpen = findIn(guards, data->index) != nullptr;
            const auto cost = isOpen || !costs ? nullptr : costs->readCostStrategyData(data->index);
            // A place that can be bought ends the list, so at most one is offered at a time and
            // the ones behind it stay hidden until it is opened.
            if (cost && !cost->materials.empty()) {
                data->status = HeroBodyguardUiData::BODYGUARD_CAN_OPEN;
                data->costData = cost;
                return list;
            }
            // Reached by a place that is open already or has nothing to pay; it counts as free for
            // a guard, and the next place is looked at.
            data->status = HeroBodyguardUiData::BODYGUARD_NOT_EQUIPPED;
        }
    }
    return list;
}

}  // namespace talvek
