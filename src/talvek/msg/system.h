#pragma once

#include <array>

#include "talvek/core/net/net_message.h"
#include "talvek/core/record.h"
#include "talvek/msg/message_type.h"

namespace talvek {

// Binds a player who logs in by device to an e-mail account. The server checks the address first (status 1);
// the client confirms with the same values and gets status 2. Passwords travel as CMsgLogin::encrypt forms
// them.
struct CSystemBindAccountRequest : NetMessage {
    std::string email;
    std::string password;
    CSystemBindAccountRequest() : NetMessage(MessageType::C_SYSTEM_BIND_ACCOUNT_REQUEST) {}
    static constexpr std::array answers{MessageType::S_SYSTEM_BIND_ACCOUNT_RESPONSE};
    TALVEK_RECORD(CSystemBindAccountRequest, NetMessage, "1020001", nullable(email), nullable(password))
};

struct SSystemBindAccountResponse : NetMessage {
    enum Status : int32_t {
        STATUS_MODIFY_SUCCESS = 2,
        STATUS_CHECK_SUCCESS = 1,
        STATUS_FAIL_EMAIL_EXIST = -1,
        STATUS_FAIL_EMAIL_NULL = -2,
        STATUS_FAIL_PASSWORD_NULL = -3,
        STATUS_FAIL_EMAIL_ERROR = -4,
        STATUS_FAIL_PASSWORD_ERROR = -5,
        STATUS_FAIL_ALREADY_BIND = -6,
        STATUS_FAIL_OTHER_ERROR = -7
    };
    int32_t status = 0;
    TALVEK_RECORD(SSystemBindAccountResponse, NetMessage, "1020002", status)
};

struct CSystemBindAccountModifyComfirm : NetMessage {
    std::string email;
    std::string password;
    CSystemBindAccountModifyComfirm() : NetMessage(MessageType::C_SYSTEM_BIND_ACCOUNT_MODIFY_COMFIRM) {}
    static constexpr std::array answers{MessageType::S_SYSTEM_BIND_ACCOUNT_RESPONSE};
    TALVEK_RECORD(CSystemBindAccountModifyComfirm, NetMessage, "1020003", nullable(email), nullable(password))
};

// A notice that the player sees at once.
struct SSystemCommonConfirm : NetMessage {
    std::string title;
    std::string description;
    TALVEK_RECORD(SSystemCommonConfirm, NetMessage, "1020005", nullable(title), nullable(description))
};

}  // namespace talvek
