#pragma once

#include "talvek/core/net/net_message.h"
#include "talvek/core/record.h"
#include "talvek/msg/message_type.h"

namespace talvek {

// Reports an error of the client to the server. It has no answer.
struct CClientError : NetMessage {
    std::string message;
    std::string stackTrace;
    CClientError() : NetMessage(MessageType::C_CLIENT_ERROR_MSG) {}
    TALVEK_RECORD(CClientError, NetMessage, "1012001", nullable(message), nullable(stackTrace))
};

}  // namespace talvek
