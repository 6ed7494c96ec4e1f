#pragma once

#include "talvek/monster/monster_data.h"

// Bodyguards: heroes that a master takes into his service for good. A master's line has slots, grouped by the
// quality of the master from which they exist and numbered from 0 across the groups; each slot takes the
// cards of one line, raises one attribute of the master, and may give that guard a piece of equipment.
namespace talvek {

class Hero;

// `parameter` says what the values belong to: a guard's quality, its stars, or an attribute of the master.
struct HeroGuardAttributeData : Record {
    int32_t parameter = 0;
    double add = 0;
    double percent = 0;  // 0.1 is 10 %
    TALVEK_RECORD(HeroGuardAttributeData, Record, "talvek.hero.HeroGuardAttributeData", parameter, add,
                  percent)
};

// How a guard raises its master, by the guard's quality and stars. A quality that isn't listed is no guard.
struct HeroGuardAttributeStrategyData : DesignData {
    int32_t attributeType = 0;
    std::string attributeTips;  // the attribute's name
    std::vector<std::shared_ptr<HeroGuardAttributeData>> qualities;
    std::vector<std::shared_ptr<HeroGuardAttributeData>> strengthens;

    bool existData(int32_t guardQuality) const;
    std::shared_ptr<const HeroGuardAttributeData> readQuality(int32_t quality) const;
    std::shared_ptr<const HeroGuardAttributeData> readStrengthen(int32_t strengthenLv) const;
    double readAttributeAdd(const Hero& guard) const;
    double readAttributePercent(const Hero& guard) const;
    int32_t readQualityUpMin() const;  // the lowest quality that is taken

    TALVEK_RECORD(HeroGuardAttributeStrategyData, DesignData, "talvek.hero.HeroGuardAttributeStrategyData",
                  attributeType, attributeTips, qualities, strengthens)

  private:
    double sum(const Hero& guard, double HeroGuardAttributeData::* value) const;
};

struct HeroGuardDetailData : Record {
    std::string dataId;  // the line of heroes that the slot takes
    std::string attributeStrategyId;
    std::string equipDataId;
    std::string equipAttributeTips;
    std::shared_ptr<HeroGuardAttributeData> equipAttribute;

    std::shared_ptr<const HeroGuardAttributeStrategyData> readAttributeStrategyData() const;

    TALVEK_RECORD(HeroGuardDetailData, Record, "talvek.hero.HeroGuardDetailData", nullable(dataId),
                  nullable(attributeStrategyId), nullable(equipDataId), equipAttributeTips, equipAttribute)
};

struct HeroGuardQualityData : Record {
    int32_t quality = 0;
    std::vector<std::shared_ptr<HeroGuardDetailData>> guards;
    TALVEK_RECORD(HeroGuardQualityData, Record, "talvek.hero.HeroGuardQualityData", quality, guards)
};

// The slots of one line of masters, whose prefix is the id.
struct HeroGuardData : DesignData {
    std::string costStrategyId;
    std::vector<std::shared_ptr<HeroGuardQualityData>> qualities;  // from the lowest on

    // Null for a slot that a master of that quality doesn't have.
    std::shared_ptr<const HeroGuardDetailData> readGuardDetailDataIndex(int32_t masterQuality,
                                                                        int32_t index) const;
    // Null also when the slot doesn't take that guard.
    std::shared_ptr<const HeroGuardDetailData> readGuardDetailData(int32_t masterQuality, int32_t index,
                                                                   const Hero& guard) const;
    std::vector<std::shared_ptr<const HeroGuardDetailData>> readAllHeroGuardsDetailData() const;

    TALVEK_RECORD(HeroGuardData, DesignData, "talvek.hero.HeroGuardData", nullable(costStrategyId), qualities)
};

struct HeroGuardCostData : Record {
    int32_t index = 0;
    std::vector<std::shared_ptr<RewardData>> materials;
    TALVEK_RECORD(HeroGuardCostData, Record, "talvek.hero.HeroGuardCostData", index, materials)
};

// What opening each slot takes; a slot without an entry is free.
struct HeroGuardCostStrategyData : DesignData {
    std::map<std::string, std::shared_ptr<HeroGuardCostData>> materials;

    std::shared_ptr<const HeroGuardCostData> readCostStrategyData(int32_t index) const;

    TALVEK_RECORD(HeroGuardCostStrategyData, DesignData, "talvek.hero.HeroGuardCostStrategyData", materials)
};

// What a guard and its equipment must be before the guard may wear it.
struct HeroGuardEquipSettingData : Record {
    int32_t guardQuality = 1;
    int32_t equipQuality = 1;
    int32_t upgradeLv = 0;
    int32_t strengthenLv = 0;
    TALVEK_RECORD(HeroGuardEquipSettingData, Record, "talvek.hero.HeroGuardEquipSettingData", guardQuality,
                  equipQuality, upgradeLv, strengthenLv)
};

struct HeroGuardExtraData : Record {
    std::map<std::string, int32_t> qualityCommanding;  // points that a guard adds to its master
    std::map<std::string, int32_t> stengthenCommanding;
    int32_t guardOpenUserLevel = 0;
    int32_t guardQualityMinLimit = 0;
    std::shared_ptr<HeroGuardEquipSettingData> equipSetting = std::make_shared<HeroGuardEquipSettingData>();

    int32_t readQualityCommanding(int32_t quality) const;
    int32_t readStengthenCommanding(int32_t strengthenLv) const;
    int32_t readCommanding(const Hero& guard) const;

    TALVEK_RECORD(HeroGuardExtraData, Record, "talvek.hero.HeroGuardExtraData", qualityCommanding,
                  stengthenCommanding, guardOpenUserLevel, guardQualityMinLimit, equipSetting)
};

// Only the server reads these.
struct HeroGuardStrategyData : Record {
    int32_t attributeType = 0;
    std::string attributeTips;
    std::map<std::string, Value> quality;
    std::map<std::string, Value> stengthen;
    TALVEK_RECORD(HeroGuardStrategyData, Record, "talvek.hero.HeroGuardStrategyData", attributeType,
                  nullable(attributeTips), quality, stengthen)
};

struct HeroGuardManager : DataManager<HeroGuardManager, HeroGuardData> {
    std::map<std::string, std::shared_ptr<HeroGuardCostStrategyData>> costStrategys;
    std::map<std::string, std::shared_ptr<HeroGuardAttributeStrategyData>> attributeStrategys;
    std::shared_ptr<HeroGuardExtraData> guardExtraData = std::make_shared<HeroGuardExtraData>();

    // What `guardExtraData` says; the values of an empty record where the design data has none.
    const HeroGuardEquipSettingData& equipRules() const;
    int32_t openUserLevel() const;                    // from which the player sees the guards
    int32_t readCommanding(const Hero& guard) const;  // points that the guard adds to its master

    // For a card of any quality; null when its line takes no guards.
    std::shared_ptr<const HeroGuardData> readHeroGuardData(std::string_view heroDataId) const;
    std::shared_ptr<const HeroGuardCostStrategyData> readHeroGuardCostStrategyData(
        const std::string& dataId) const;

    TALVEK_RECORD(HeroGuardManager, DataManager, "talvek.hero.HeroGuardManager", costStrategys,
                  attributeStrategys, guardExtraData)
};

}  // namespace talvek
