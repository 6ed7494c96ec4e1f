#pragma once

#include <array>

#include "talvek/core/net/net_message.h"
#include "talvek/msg/message_type.h"

namespace talvek {

// Buys energy, or room for more cards, with cash.
struct CStoreBuyRequest : NetMessage {
    enum Type : int32_t {
        BUY_TYPE_ENERGY = 0,
        BUY_TYPE_HERO_BAG = 1,
        BUY_TYPE_EQUIP_BAG = 2,
        BUY_TYPE_ARTOFWAR_BOOK_BAG = 3,
    };
    int32_t type = BUY_TYPE_ENERGY;
    CStoreBuyRequest() : NetMessage(MessageType::C_STORE_BUY_REQUEST) {}
    static constexpr std::array answers{MessageType::S_STORE_BUY_RESPONSE, MessageType::S_STORE_BUY_ERROR};
    TALVEK_RECORD(CStoreBuyRequest, NetMessage, "1016001", type)
};

// Each count of bag purchases is the new total and applies only above 0.
struct SStoreBuyResponse : NetMessage {
    int32_t energyChange = -1;  // the energy bought; -1 when it was not energy
    int32_t heroBagBuyTimes = 0;
    int32_t equipBagBuyTimes = 0;
    int32_t energyBuyTimes = 0;
    int32_t cashChange = 0;  // the price
    int32_t artOfWarBookBagBuyTimes = 0;
    SStoreBuyResponse() : NetMessage(MessageType::S_STORE_BUY_RESPONSE) {}
    TALVEK_RECORD(SStoreBuyResponse, NetMessage, "1016002", energyChange, heroBagBuyTimes, equipBagBuyTimes,
                  energyBuyTimes, cashChange, artOfWarBookBagBuyTimes)
};

// A purchase was refused. Every code is a failure, 0 too.
struct SStoreBuyError : NetMessage {
    enum Code : int32_t { ERROR_CASH_NOT_ENOUGH = 0, ERROR_NO_REAMIN_TIMES = 1 };
    int32_t code = 0;
    SStoreBuyError() : NetMessage(MessageType::S_STORE_BUY_ERROR) {}
    TALVEK_RECORD(SStoreBuyError, NetMessage, "1016003", code)
};

}  // namespace talvek
