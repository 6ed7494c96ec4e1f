#pragma once

#include "talvek/core/data/data_manager.h"
#include "talvek/game/property_values.h"

// Helmets, armour and weapons, and how they grow: strengthened with money, tempered with scrolls and other
// equipment (the names say "upgrade"), and broken through to the next piece.
namespace talvek {

class Equip;

// The tempering levels from the last row's limit up to its own.
struct UpgradeEntry : Record {
    enum Action : int32_t {
        ACTION_NONE = 0,
        ACTION_EVOLVE = 1,  // becomes the piece that the scroll names
        ACTION_REPEAT = 2,  // stays what it is, a tempering level higher
    };
    int32_t maxLimit = 0;
    int32_t action = ACTION_NONE;
    std::vector<std::string> params;  // the scrolls that open a level
    PropertyValues upAttribute;       // what each tempering level adds
    TALVEK_RECORD(UpgradeEntry, Record, "talvek.equip.UpgradeEntry", maxLimit, action, params, upAttribute)
};

struct EquipBreakData : Record {
    std::string itemID;  // opens the breakthrough
    int32_t amount = 0;
    int32_t exclusiveEquipExp = 0;
    std::string newEquipID;
    std::map<std::string, PropertyValues> exclusiveHeroAttribute;  // more for heroes of one line, by prefix
    TALVEK_RECORD(EquipBreakData, Record, "talvek.equip.EquipBreakData", itemID, amount, exclusiveEquipExp,
                  newEquipID, exclusiveHeroAttribute)
};

struct EquipData : DesignData {
    enum Type : int32_t { EQUIP_TYPE_HELMET = 1, EQUIP_TYPE_ARMOR = 2, EQUIP_TYPE_WEAPON = 3 };
    enum Priority : int32_t { ADD_EXP_PRIORITY_EQUIP = 0, ADD_EXP_PRIORITY_MATERIAL = 1 };

    std::string name;
    std::string description;
    int32_t type = EQUIP_TYPE_WEAPON;
    int32_t priorityAddExp = ADD_EXP_PRIORITY_EQUIP;  // to wear, or to feed to others
    std::map<std::string, std::string> mapIcon;       // 0 the large picture, 1 the small icon
    int32_t qualityInit = 1;
    int32_t price = 0;
    std::string strenPriceStg;
    PropertyValues mapEffect;
    int32_t upgradeInit = 0;
    std::vector<std::shared_ptr<UpgradeEntry>> upgradeEntrys;  // from the lowest levels on
    std::shared_ptr<EquipBreakData> breakEquipData;

    std::shared_ptr<const UpgradeEntry> readUpgradeEntry(int32_t upgradeLv) const;
    int32_t readUpdradeMax() const;
    std::string readIcon(int32_t key) const;

    // By these rules the client shows what will happen, and the practice server does it.
    static constexpr std::size_t SWALLOW_CARD_NUM = 6;  // pieces that can be fed at once
    int32_t salePrice(int32_t strengthenLv) const;      // half of the strengthening comes back
    static constexpr int32_t mostStrengthenLv(int32_t userLevel) { return userLevel * 3 / 2; }
    static int32_t strengthenLvAfterEvolving(int32_t strengthenLv);

    TALVEK_RECORD(EquipData, DesignData, "talvek.equip.EquipData", name, description, type, priorityAddExp,
                  mapIcon, qualityInit, price, strenPriceStg, mapEffect, upgradeInit, upgradeEntrys,
                  breakEquipData)
};

struct EquipManager : DataManager<EquipManager, EquipData> {
    std::map<std::string, int32_t> mapQualityToExp;  // experience that a piece gives when it is fed
    std::map<std::string, int32_t> mapUpgradeToExp;  // experience that each tempering level takes
    std::map<std::string, std::map<std::string, int32_t>> mapStrenthenMoney;
    std::map<std::string, PropertyValues> mapQualityToStrenProps;  // what each strengthen level adds

    std::shared_ptr<const EquipData> readEquipData(std::string_view id) const { return readDesignData(id); }
    int32_t readStrengthenMoney(const std::string& strategy, int32_t strengthenLv) const;
    int32_t readStrengthenAllMoney(const std::string& strategy, int32_t strengthenLv) const;
    double readStrenProp(int32_t quality, int32_t property) const;
    int32_t readUpgradeExp(int32_t upgradeLv) const;
    int32_t readQualityExp(int32_t quality) const;
    // A fresh piece; null when there is no such design.
    std::shared_ptr<Equip> createNewEquip(const std::string& dataId, const std::string& uuid) const;

    TALVEK_RECORD(EquipManager, DataManager, "talvek.equip.EquipManager", mapQualityToExp, mapUpgradeToExp,
                  mapStrenthenMoney, mapQualityToStrenProps)
};

}  // namespace talvek
