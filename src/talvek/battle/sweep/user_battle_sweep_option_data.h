#pragma once

#include <map>
#include <string>
#include <vector>

namespace talvek {

struct SUserBattleSweepOptionData;

// Which cleared instances the player wants to sweep, and how.
struct UserBattleSweepOptionData {
    std::map<std::string, std::vector<std::string>> instanceIds;  // by chapter
    bool isUseEnergyCard = false;
    bool isSellBatmanCard = false;  // sells the soldier cards won
    bool isBuyEnergy = false;
    bool isBuyExtraInstanceTime = false;

    void initByMsg(const SUserBattleSweepOptionData& info);
};

}  // namespace talvek
