#pragma once

#include <optional>

#include "talvek/core/record.h"
#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

// A friend, or somebody who wants to become one, as screens show him.
struct FriendUiData : Record {
    std::string gamerTag;
    std::string name;
    std::string pvpPointLevelName;
    std::string sign;
    std::int32_t level = 0;
    double lastLoginTime = 0;
    std::optional<HeroUiData> heroLeader;
    bool isExist = false;      // online
    bool isSendEnergy = true;  // what can be done now
    bool isGetEnergy = false;
    bool isPK = false;

    bool isOnline() const { return isExist; }
};

}  // namespace talvek
