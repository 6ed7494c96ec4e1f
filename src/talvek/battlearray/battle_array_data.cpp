/*
 * Finds a formation's design by its type, where the map is keyed by id, and copies a lineup
 * message over the one the player keeps.
 */
#include "talvek/battlearray/battle_array_data.h"

#include "talvek/msg/player_state.h"

namespace talvek {

std::shared_ptr<const BattleArrayData> BattleArrayManager::readBattleArrayData(int32_t type) const {
    for (const auto& [id, formation] : mapDesignData) {
        if (formation && formation->type == type) return formation;
    }
    return nullptr;
}

const PropertyValues& BattleArrayManager::readBattleArrayProperty(int32_t type) const {
    // Static, because callers get a reference that must outlive this call.
    static const PropertyValues none;
    const auto formation = readBattleArrayData(type);
    return formation ? formation->openAddProperty : none;
}

void UserBattleArrayDData::initByMsgInfo(const SBattleArrayInfo& info) {
    heroSlots = info.heroSlots;
    equipSlots = info.equipSlots;
    artOfWarBookSlots = info.artOfWarBookSlots;
}

}  // namespace talvek
