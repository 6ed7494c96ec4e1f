#pragma once

#include "talvek/core/net/net_message.h"
#include "talvek/core/record.h"
#include "talvek/msg/message_type.h"

namespace talvek {

// Tells the server how far the player has come in a tutorial. It has no answer.
struct CGuideStepRequest : NetMessage {
    std::string guideId;
    int32_t step = 0;
    CGuideStepRequest() : NetMessage(MessageType::C_GUIDE_STEP_REQUEST) {}
    TALVEK_RECORD(CGuideStepRequest, NetMessage, "1019001", nullable(guideId), step)
};

}  // namespace talvek
