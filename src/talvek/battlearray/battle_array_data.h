#pragma once

#include "talvek/core/data/data_manager.h"
#include "talvek/game/property_values.h"

namespace talvek {

struct SBattleArrayInfo;

// A formation. The highest one that a player has opened strengthens every lineup.
struct BattleArrayData : DesignData {
    int32_t type = 0;  // a formation of Constant
    int32_t openLevel = 1;
    std::map<std::string, int32_t> openConsume;  // by currency; free when empty
    PropertyValues openAddProperty;
    TALVEK_RECORD(BattleArrayData, DesignData, "talvek.battlearray.BattleArrayData", type, openLevel,
                  openConsume, openAddProperty)
};

struct BattleArrayManager : DataManager<BattleArrayManager, BattleArrayData> {
    std::shared_ptr<const BattleArrayData> readBattleArrayData(int32_t type) const;
    const PropertyValues& readBattleArrayProperty(int32_t type) const;
    TALVEK_RECORD(BattleArrayManager, DataManager, "talvek.battlearray.BattleArrayManager")
};

// The lineup that a player keeps in one formation, by uuids; an empty text is an empty place.
struct UserBattleArrayDData {
    std::vector<std::string> heroSlots;
    std::vector<std::vector<std::string>> equipSlots;  // each slot's helmet, armour and weapon, or nothing
    std::vector<std::string> artOfWarBookSlots;

    void initByMsgInfo(const SBattleArrayInfo& info);
};

}  // namespace talvek
