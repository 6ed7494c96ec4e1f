#pragma once

#include <array>

#include "talvek/msg/records.h"

namespace talvek {

// Redeems a promotional code.
struct CGiftKeyUseRequest : NetMessage {
    std::string giftkey;  // as typed, never empty
    CGiftKeyUseRequest() : NetMessage(MessageType::C_GIFTKEY_USE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_GIFTKEY_USE_REPONSE, MessageType::S_GIFTKEY_USE_CODE};
    TALVEK_RECORD(CGiftKeyUseRequest, NetMessage, "1026001", nullable(giftkey))
};

// The code's rewards, or cash when the list is empty.
struct SGiftKeyUseReponse : NetMessage {
    std::string dataId;                                            // the gift key's design id
    std::vector<std::shared_ptr<SUserRewardInfo>> rewardInfoList;  // one per reward line of that gift key
    int32_t userCash = 0;                                          // the player's cash after
    int32_t addRechargeCash = 0;
    SGiftKeyUseReponse() : NetMessage(MessageType::S_GIFTKEY_USE_REPONSE) {}
    TALVEK_RECORD(SGiftKeyUseReponse, NetMessage, "1026002", nullable(dataId), rewardInfoList, userCash,
                  addRechargeCash)
};

struct SGiftKeyUseCode : NetMessage {
    enum Code : int32_t {
        ERROR = -1,
        ERROR_DATA_NOT_EXIST = -2,
        ERROR_KEY_USED = -3,
        ERROR_LIMIT_AMOUNT_USED = -4,
    };
    int32_t code = 0;
    SGiftKeyUseCode() : NetMessage(MessageType::S_GIFTKEY_USE_CODE) {}
    TALVEK_RECORD(SGiftKeyUseCode, NetMessage, "1026003", code)
};

}  // namespace talvek
