/*
 * Takes a console line to the server as plain text and brings back a bare result number, without
 * any text to show.
 */
#pragma once

#include <array>

#include "talvek/core/net/net_message.h"
#include "talvek/core/record.h"
#include "talvek/msg/message_type.h"

namespace talvek {

// A line typed into the game master's console.
struct CGmCommand : NetMessage {
    std::string command;
    CGmCommand() : NetMessage(MessageType::C_GM_COMMAND) {}
    static constexpr std::array answers{MessageType::S_GM_COMMAND_RESULT};
    TALVEK_RECORD(CGmCommand, NetMessage, "1029001", command)
};

struct SGmCommandResult : NetMessage {
    enum Result : int32_t { SUCESS = 0, AUTHORITY_FAIL = -1, INVALID_COMMAND = -2, PROCESS_FAIL = -3 };
    // Starts out equal to SUCESS, so a failure has to be set explicitly or it reads as success.
    int32_t result = 0;
    SGmCommandResult() : NetMessage(MessageType::S_GM_COMMAND_RESULT) {}
    TALVEK_RECORD(SGmCommandResult, NetMessage, "1029002", result)
};

}  // namespace talvek
