#pragma once

#include "talvek/core/net/net_message.h"
#include "talvek/core/record.h"
#include "talvek/msg/message_type.h"

namespace talvek {

// The server's sign of life. Nobody answers it.
struct SPing : NetMessage {
    SPing() : NetMessage(MessageType::S_FRAMEWORK_PING) {}
    TALVEK_RECORD(SPing, NetMessage, "1000001")
};

}  // namespace talvek
