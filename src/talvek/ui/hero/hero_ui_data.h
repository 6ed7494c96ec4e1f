#pragma once

#include <memory>
#include <optional>

#include "talvek/core/record.h"
#include "talvek/ui/artofwar/art_of_war_ui_data.h"
#include "talvek/ui/card/card_prop_info_data.h"
#include "talvek/ui/skill/skill_ui_data.h"

namespace talvek {

struct HeroBodyguardUiData;

// A hero as screens show it: a snapshot, made anew whenever a screen is filled. The hero gives most of it;
// the module that shows it adds prices, marks and skill lists.
struct HeroUiData : Record {
    std::string id;
    std::string dataId;
    std::string name;
    std::string description;
    std::int32_t lvCurr = 0;
    std::int32_t lvMax = 0;
    // Each number includes everything that strengthens the hero, except the equipment's part, which stands
    // beside it.
    std::int32_t hpMax = 0;
    std::int32_t equipAddHp = 0;
    std::int32_t physicalAttack = 0;
    std::int32_t equipAddAttack = 0;
    std::int32_t magicalAttack = 0;
    std::int32_t physicalArmor = 0;
    std::int32_t magicalArmor = 0;
    std::int32_t commanding = 0;
    std::int32_t expCurr = 0;
    std::int32_t nextLevelExp = 0;
    std::int32_t strengthenLv = 0;
    bool highStrengthenIsOpen = false;
    std::int32_t highStrengthenLv = 0;
    std::int32_t quality = 1;
    std::int32_t color = 1;
    std::string smallResID;
    std::string commonResID;
    std::string type;  // the kind of list that it stands in
    std::int32_t swallowExp = 0;
    std::int32_t priceSell = -1;
    bool isSwallow = false;
    std::optional<ShareCardData> combatSkill;
    std::optional<ShareCardData> specialSkill;
    std::optional<ArtOfWarUiData> artOfWar;
    std::vector<CombinedSkillUiData> combinedSkillList;
    std::int32_t heroInSlot = -1;  // of the lineup; 10 for a reinforcement
    bool isEnabled = true;
    bool isSelected = false;
    std::int32_t spPowerInit = 0;
    double csProbability = 0;
    std::shared_ptr<CardPropInfoData> detailInfo;
    std::vector<std::int32_t> battleArray;  // the formations that it stands in
    // Empty for a hero that takes no bodyguards.
    std::optional<std::vector<std::shared_ptr<HeroBodyguardUiData>>> bodyguardData;
    double addCsProbability = 0;  // by the bodyguards
    std::vector<LeaderSkillUiData> leaderSkill;
    std::optional<LeaderSkillUiData> activateLeaderSkill;
    std::int32_t alliance = 4;
    std::int32_t profession = 1;
};

// A hero on the screens on which it is developed.
struct HeroDevelopUiData : HeroUiData {
    enum Status : std::int32_t {
        OK = 0,
        LEVEL_NOT_ENOUGH = -1,
        MATERIAL_NOT_ENOUGH = -2,
        NEXT_NOT_EXIST = -3,
        STRENGTHEN_NOT_ENOUGH = -4,
    };
    enum DataType : std::int32_t { TYPE_STRENGTHEN = 0, TYPE_QUALITY_UP = 1 };

    // The status of both is the same, but more levels would help only the others.
    bool lacksQuality() const { return status == LEVEL_NOT_ENOUGH && lvCurr >= lvRequirement; }

    std::int32_t status = OK;
    std::int32_t lvRequirement = 0;
    std::int32_t qualityUpNeedStar = 0;  // 0 when the hero has them
    std::int32_t dataType = TYPE_STRENGTHEN;
    std::string bodyguardHeroInfo;  // a bodyguard's master, with markup
};

}  // namespace talvek
