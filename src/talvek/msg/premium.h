#pragma once

#include <array>

#include "talvek/msg/bonus.h"
#include "talvek/premium/premium_data.h"

namespace talvek {

// Claims lines of the gifts that the server issues to its players.
struct CPremiumRequest : NetMessage {
    std::map<std::string, std::vector<std::string>> premiumMap;  // the lines to claim, by premium
    CPremiumRequest() : NetMessage(MessageType::C_PREMIUM_REQUEST) {}
    static constexpr std::array answers{MessageType::S_PREMIUM_RESPONSE, MessageType::S_PREMIUM_ERROR};
    TALVEK_RECORD(CPremiumRequest, NetMessage, "1022001", keyedArray(premiumMap))
};

// A card or material from a premium.
struct SPremiumInfo : SBonusCardInfo {
    std::shared_ptr<RewardData> getRewardData() const override;
    TALVEK_RECORD(SPremiumInfo, SBonusCardInfo, "2022002")
};

struct SPremiumResponse : NetMessage {
    int32_t cash = 0;  // this and the next two are gains
    int32_t money = 0;
    int32_t energy = 0;
    std::map<std::string, std::vector<std::string>> premiumIdToSubId;  // the lines that count as received now
    std::vector<std::shared_ptr<SPremiumInfo>> cardRewardList;
    SPremiumResponse() : NetMessage(MessageType::S_PREMIUM_RESPONSE) {}
    TALVEK_RECORD(SPremiumResponse, NetMessage, "1022002", cash, money, energy, premiumIdToSubId,
                  cardRewardList)
};

struct SPremiumError : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        FAIL_TYPE_REPEAT = -1,
        FAIL_TYPE_UNCOMPLETE_CONDITION = -2,
        FAIL_TYPE_DATA_NOT_FOUND = -3,
    };
    int32_t code = SUCCESS;
    SPremiumError() : NetMessage(MessageType::S_PREMIUM_ERROR) {}
    TALVEK_RECORD(SPremiumError, NetMessage, "1022003", code)
};

// New gifts wait for the player.
struct SPremiumNotify : NetMessage {
    SPremiumNotify() : NetMessage(MessageType::S_PREMIUM_NOTIFY) {}
    TALVEK_RECORD(SPremiumNotify, NetMessage, "1022004")
};

// All premiums now on offer, which replace the client's.
struct SPremiumPush : NetMessage {
    std::vector<std::shared_ptr<PremiumData>> list;
    SPremiumPush() : NetMessage(MessageType::S_PREMIUM_PUSH) {}
    TALVEK_RECORD(SPremiumPush, NetMessage, "1022005", list)
};

}  // namespace talvek
