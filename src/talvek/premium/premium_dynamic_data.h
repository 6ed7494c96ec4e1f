#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace talvek {

struct SPremiumLoginInfo;

// Which gifts of the operators the player has had.
struct PremiumDynamicData {
    using Received = std::map<std::string, std::vector<std::string>>;  // lines by premium

    std::int32_t serverId = 0;
    Received receivedMap;

    void initByMsgInfo(const SPremiumLoginInfo& info);
};

}  // namespace talvek
