#pragma once

#include <array>

#include "talvek/msg/records.h"

namespace talvek {

// Trades materials for a reward of the exchange shop, once or as often as they last.
struct CExchangeRequest : NetMessage {
    std::string exDataId;  // the offer's design id
    bool exchangeAll = false;
    CExchangeRequest() : NetMessage(MessageType::C_EXCHANGE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_EXCHANGE_RESPONSE};
    TALVEK_RECORD(CExchangeRequest, NetMessage, "1023001", nullable(exDataId), exchangeAll)
};

struct SExchangeResp : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        FAIL_INTERNAL_SERVER_ERROR = -1,
        FAIL_NOT_ENOUGH_MATERIALS = -20,
    };
    int32_t code = SUCCESS;
    std::string exDataId;
    int32_t exTimes = 1;                                          // how often the offer was exchanged
    std::vector<std::string> uuids;                               // one per hero, equipment or book received
    std::map<std::string, std::vector<std::string>> removeUuids;  // cards given away, by material
    SExchangeResp() : NetMessage(MessageType::S_EXCHANGE_RESPONSE) {}
    TALVEK_RECORD(SExchangeResp, NetMessage, "1023002", code, nullable(exDataId), exTimes, uuids, removeUuids)
};

}  // namespace talvek
