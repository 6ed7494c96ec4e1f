#pragma once

#include <array>

#include "talvek/msg/records.h"

namespace talvek {

// Buys goods of the VIP shop, or the gift of a VIP level.
struct CBuyVipDataRequest : NetMessage {
    bool isShop = false;
    std::string shopID;  // the goods or the VIP level's record
    CBuyVipDataRequest() : NetMessage(MessageType::C_VIP_BUY_LEVEL_REWARD_REQUEST) {}
    static constexpr std::array answers{MessageType::S_VIP_BUY_LEVEL_REWARD_RESPONSE};
    TALVEK_RECORD(CBuyVipDataRequest, NetMessage, "1032001", isShop, shopID)
};

struct SBuyVipDataResponse : NetMessage {
    enum Status : int32_t {
        VIP_SUCCESS = 0,
        VIP_FAIL_VIPLEVEL_ERROR = 1,
        VIP_FAIL_BUYTIME_ERROR = 2,  // no purchases left
        VIP_FAIL_CASH_ENOOUGH = 3,
        VIP_FAIL_OTHER = 4,
    };
    int32_t cash = 0;  // the player's cash after
    std::string dID;   // what was bought
    bool isShop = false;
    int32_t canBuyTime = 0;  // the purchase count that the player keeps for these goods
    double vipLastBuyTime = 0;
    int32_t status = VIP_FAIL_VIPLEVEL_ERROR;
    std::shared_ptr<SUserRewardInfo> rewardResult = std::make_shared<SUserRewardInfo>();
    SBuyVipDataResponse() : NetMessage(MessageType::S_VIP_BUY_LEVEL_REWARD_RESPONSE) {}
    TALVEK_RECORD(SBuyVipDataResponse, NetMessage, "1032002", cash, nullable(dID), isShop, canBuyTime,
                  vipLastBuyTime, status, rewardResult)
};

// The player has reached a new VIP level; both values apply only when it is above 0.
struct SResetVipLevel : NetMessage {
    int32_t vipLevel = 0;
    int32_t addRandomShopTime = 0;  // more cash refreshes of the mystery shop
    SResetVipLevel() : NetMessage(MessageType::S_RESET_VIP_LEVEL) {}
    TALVEK_RECORD(SResetVipLevel, NetMessage, "1032003", vipLevel, addRandomShopTime)
};

}  // namespace talvek
