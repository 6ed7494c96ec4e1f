#pragma once

#include <array>

#include "talvek/msg/player_state.h"

namespace talvek {

// Creates the account's player.
struct CUserCreateRequest : NetMessage {
    std::string userName;
    int32_t alliance = 0;
    CUserCreateRequest() : NetMessage(MessageType::C_USER_CREASTE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_USER_CREASTE_RESPONSE};
    TALVEK_RECORD(CUserCreateRequest, NetMessage, "1017001", nullable(userName), alliance)
};

struct SUserCreateResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        ERROR_NAME_IS_NULL = -1,
        ERROR_CREATE_FAIL = -2,
        ERROR_ACCOUNT_NOT_EXIST = -3,
        ERROR_NAME_TOO_LONG = -4
    };
    int32_t status = 0;
    std::shared_ptr<SUserInfo> user;
    int32_t regenEnergyTime = 250;  // seconds to the next energy point; holds instead of the player's own
    TALVEK_RECORD(SUserCreateResponse, NetMessage, "1017002", status, user, regenEnergyTime)
};

}  // namespace talvek
