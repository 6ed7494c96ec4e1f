#pragma once

#include "talvek/game/property_values.h"
#include "talvek/monster/monster_data.h"

// Everything that is the same for all cards of a hero, and the rules by which cards grow. A hero's line is a
// prefix; each quality of the line is a design record of its own, "prefix_05" for quality 5.
namespace talvek {

// What a card of one quality takes to become the next card of its line.
struct HeroQualityUpMaterials : Record {
    int32_t materialType = 40;  // 40 from the bag of hero materials, 1 hero cards
    std::string materialId;
    int32_t herosStrengthenLv = 0;  // the stars that these cards need at least
    int32_t materialAmount = 1;
    TALVEK_RECORD(HeroQualityUpMaterials, Record, "talvek.hero.HeroQualityUpMaterials", materialType,
                  materialId, herosStrengthenLv, materialAmount)
};

struct HeroQualityUpData : DesignData {
    std::string newCardID;
    int32_t lvRequirement = 0;
    int32_t strengthenLvRequirement = 0;
    int32_t moneyRequirement = 0;
    std::vector<std::shared_ptr<HeroQualityUpMaterials>> resList;
    int32_t lvPunishment = 0;  // levels that the card loses, but never its first
    TALVEK_RECORD(HeroQualityUpData, DesignData, "talvek.hero.HeroQualityUpData", newCardID, lvRequirement,
                  strengthenLvRequirement, moneyRequirement, resList, lvPunishment)
};

// What another star takes. Here cards count only with exactly the stars asked for.
struct HeroStrengthenMaterials : Record {
    int32_t materialType = 40;
    std::string materialId;
    int32_t herosStrengthenLv = 0;
    int32_t materialAmount = 1;
    TALVEK_RECORD(HeroStrengthenMaterials, Record, "talvek.hero.HeroStrengthenMaterials", materialType,
                  materialId, herosStrengthenLv, materialAmount)
};

// The conditions of one star, and what a card gains while it stands at it: totals, not steps.
struct HeroStrengthenStrategy : Record {
    int32_t conditionQuality = 1;
    int32_t conditionLv = 1;
    int32_t money = 0;
    int32_t lvPunishment = 0;
    std::map<std::string, std::vector<double>> mapEffects;  // by property id: a fraction, then a flat value
    TALVEK_RECORD(HeroStrengthenStrategy, Record, "talvek.hero.HeroStrengthenStrategy", conditionQuality,
                  conditionLv, money, lvPunishment, mapEffects)
};

// A level beyond the last star.
struct HeroStrengthenLevelData : DesignData {
    std::vector<std::shared_ptr<RewardData>> consumeItem;
    PropertyValues addPropertyValue;
    std::string addSkillIndex;  // the special skill that takes the place of the card's own
    TALVEK_RECORD(HeroStrengthenLevelData, DesignData, "talvek.hero.HeroStrengthenLevelData", consumeItem,
                  addPropertyValue, addSkillIndex)
};

struct HeroStrengthenData : DesignData {
    std::map<std::string, std::shared_ptr<HeroStrengthenLevelData>> strengthenLevelData;
    TALVEK_RECORD(HeroStrengthenData, DesignData, "talvek.hero.HeroStrengthenData", strengthenLevelData)
};

struct HeroLevelUpData : DesignData {
    std::vector<int32_t> expList;  // from each level to the next; the first entry belongs to level 1
    TALVEK_RECORD(HeroLevelUpData, DesignData, "talvek.hero.HeroLevelUpData", expList)
};

// A skill that several heroes perform together: it belongs to the card that lists it and needs a partner of
// each line in the lineup.
struct HeroCombinedSkillData : Record {
    std::string combinedSkillId;
    std::vector<std::string> heroConditions;
    TALVEK_RECORD(HeroCombinedSkillData, Record, "talvek.hero.HeroCombinedSkillData", combinedSkillId,
                  heroConditions)
};

// Only the server reads these.
struct HeroCombiningData : Record {
    static constexpr int32_t COMBINING_TYPE_EQUIP_SLOT = 1;
    static constexpr int32_t COMBINING_TYPE_AREANA = 2;
    int32_t type = COMBINING_TYPE_EQUIP_SLOT;
    std::vector<std::string> equipConditions;
    std::vector<std::string> jewelryConditions;
    std::vector<std::string> heroConditions;
    std::map<std::string, Value> mapEffect;
    TALVEK_RECORD(HeroCombiningData, Record, "talvek.hero.HeroCombiningData", type, equipConditions,
                  jewelryConditions, heroConditions, mapEffect)
};

struct HeroData : DesignData {
    static constexpr int32_t MIN_SP_POWER = 3;
    enum CardType : int32_t {
        CARDTYPE_COMMON = 0,
        CARDTYPE_EXP = 1,         // made to be swallowed
        CARDTYPE_AUTOSELECT = 2,  // picked first when cards to swallow or to sell are chosen for the player
        CARDTYPE_MONEY = 3,       // made to be sold
        CARDTYPE_BONUS_HERO = 4,
        CARDTYPE_NOT_OPERATE = 5,  // can't be swallowed or sold
    };

    std::string name;
    std::string description;
    std::map<std::string, std::string> mapIcon;  // 0 the large picture, 1 the small icon
    int32_t alliance = 5;
    int32_t profession = 1;
    int32_t qualityInit = 1;
    int32_t qualityMax = 1;
    int32_t lvMax = 0;
    int32_t lvInit = 1;
    std::string levelUpExpId;
    int32_t paramExpSacrifice = 0;  // experience that it gives when swallowed, for each of its levels
    int32_t paramPriceSell = 0;     // money that it brings when sold, for each of its levels
    int32_t fightingPower = 0;
    // Each attribute at level 1, and what every further level adds.
    int32_t hpInit = 0;
    double hpPerLv = 0;
    double hpExtended = 0;
    int32_t physicalAttackInit = 0;
    double physicalAttackPerLv = 0;
    int32_t magicalAttackInit = 0;
    double magicalAttackPerLv = 0;
    int32_t physicalArmorInit = 0;
    double physicalArmorPerLv = 0;
    int32_t magicalArmorInit = 0;
    double magicalArmorPerLv = 0;
    double physicalImmunityRate = 0;
    double magicalImmunityRate = 0;
    double dodgeRate = 0;
    double hitRate = 0;
    double criticalChance = 0;
    double antiCriticalRate = 0;
    double criticalDamage = 0;
    double antiCriticalDamage = 0;
    int32_t spPowerMax = 0;
    int32_t spPowerInit = 0;
    std::vector<Value> spPowerAmplify;
    std::string combatSkillID;
    std::string specialSkillID;
    std::string leaderSkillID;  // for monsters only: a hero learns his, and couldn't lose this one
    std::string passiveSkillID;
    std::vector<std::shared_ptr<HeroCombiningData>> combiningDataList;
    double csProbability = 0;  // of a combined skill
    std::vector<std::shared_ptr<HeroCombinedSkillData>> combinedSkillList;
    std::shared_ptr<HeroQualityUpData> qualityUpData;  // null for the last card of its line
    int32_t strengthenLv = 0;                          // stars of a new card
    int32_t strengthLvMax = 6;
    // By the star to reach.
    std::map<std::string, std::vector<std::shared_ptr<HeroStrengthenMaterials>>> strengthenMaterials;
    std::string strengthenStrategyId;
    int32_t cardType = CARDTYPE_COMMON;
    std::string heroHighStrengthenId;  // empty where the last star is the end
    std::string heroHighStrengthenSkillId;
    double immuneStunning = 0;
    double immuneSilence = 0;
    double immuneSpecialPower = 0;
    double immunePassiveHpMax = 0;

    std::string readIcon(int32_t key) const;
    ShareCardData readShareCardData() const;
    // A level beyond the last star; null when the card has no such level.
    std::shared_ptr<const HeroStrengthenLevelData> highStrengthenLevel(int32_t level) const;
    // At a level beyond the last star: the special skill that replaces the card's own; empty when it keeps
    // its own.
    std::string readStrengthenSkillData(int32_t level) const;
    const PropertyValues& readStrengthenPropertyData(int32_t level) const;

    int32_t salePrice(int32_t level) const;  // the money that a card of that level brings

    // Swallowing other cards, by rules that the client shows and the practice server keeps.
    static constexpr std::size_t SWALLOW_CARD_NUM = 6;  // at most, at once
    static constexpr int32_t ADD_MONEY_PARAMETER = 30;
    int32_t swallowExp(int32_t level) const;                      // what the card gives at that level
    int32_t swallowCost(int32_t level, std::size_t cards) const;  // what it pays at that level
    // The experience of each level from that one on. The next level begins only beyond it.
    std::vector<int32_t> levelSteps(int32_t level) const;

    TALVEK_RECORD(HeroData, DesignData, "talvek.hero.HeroData", name, description, mapIcon, alliance,
                  profession, qualityInit, qualityMax, lvMax, lvInit, levelUpExpId, paramExpSacrifice,
                  paramPriceSell, fightingPower, hpInit, hpPerLv, hpExtended, physicalAttackInit,
                  physicalAttackPerLv, magicalAttackInit, magicalAttackPerLv, physicalArmorInit,
                  physicalArmorPerLv, magicalArmorInit, magicalArmorPerLv, physicalImmunityRate,
                  magicalImmunityRate, dodgeRate, hitRate, criticalChance, antiCriticalRate, criticalDamage,
                  antiCriticalDamage, spPowerMax, spPowerInit, spPowerAmplify, combatSkillID, specialSkillID,
                  leaderSkillID, passiveSkillID, combiningDataList, csProbability, combinedSkillList,
                  qualityUpData, strengthenLv, strengthLvMax, strengthenMaterials, strengthenStrategyId,
                  cardType, heroHighStrengthenId, heroHighStrengthenSkillId, immuneStunning, immuneSilence,
                  immuneSpecialPower, immunePassiveHpMax)
};

struct HeroManager : DataManager<HeroManager, HeroData> {
    std::map<std::string, std::shared_ptr<HeroLevelUpData>> mapLevelUpExp;
    std::map<std::string, int32_t> mapQualityColor;
    std::map<std::string, int32_t> mapCommanding;           // points a hero takes in the lineup, by quality
    std::map<std::string, int32_t> mapCommandingStengthen;  // points that each number of stars adds
    // By strategy and star.
    std::map<std::string, std::map<std::string, std::shared_ptr<HeroStrengthenStrategy>>>
        mapStrengthenStrategy;
    std::map<std::string, std::shared_ptr<HeroStrengthenData>> heroStrengthenData;
    std::map<std::string, std::map<std::string, std::string>> heroStrengthenSkillData;
    int32_t highStrengthenMaxLevel = 120;

    std::shared_ptr<const HeroData> readHeroData(std::string_view id) const { return readDesignData(id); }
    int32_t readColor(int32_t quality) const;
    std::shared_ptr<const HeroLevelUpData> readLevelUpData(const std::string& id) const;
    std::shared_ptr<const HeroStrengthenStrategy> readStrengthenStrategy(const std::string& strategyId,
                                                                         int32_t strengthenLv) const;
    // The points that a hero of that quality and star takes in the lineup, bodyguards aside.
    int32_t readCommanding(int32_t quality, int32_t strengthenLv) const;

    // A bonus as texts name it: "12.5%" for a rate, "10" for the rest.
    static std::string dealAttributeString(int32_t attributeType, double value);
    // Quoted for a font tag: "'#42983a'".
    static std::string getColorCode(int32_t quality);

    static std::string readHeroDataIdPrefix(std::string_view heroDataId);
    static std::string buildHeroDataId(std::string_view dataIdPrefix, int32_t quality);

    TALVEK_RECORD(HeroManager, DataManager, "talvek.hero.HeroManager", mapLevelUpExp, mapQualityColor,
                  mapCommanding, mapCommandingStengthen, mapStrengthenStrategy, heroStrengthenData,
                  heroStrengthenSkillData, highStrengthenMaxLevel)
};

}  // namespace talvek
