#pragma once

#include <array>

#include "talvek/msg/player_state.h"

namespace talvek {

// Puts new goods into the mystery shop.
struct CShopResetRequest : NetMessage {
    enum Type : int32_t { TYPE_FREE = 0, TYPE_CASH = 1 };
    int32_t type = TYPE_FREE;
    CShopResetRequest() : NetMessage(MessageType::C_SHOP_RESET_REQUEST) {}
    static constexpr std::array answers{MessageType::S_SHOP_RESET_RESPONSE, MessageType::S_SHOP_ERROR};
    TALVEK_RECORD(CShopResetRequest, NetMessage, "1009001", type)
};

// A refresh or purchase was refused. Every code is a failure, 0 too.
struct SShopError : NetMessage {
    enum Code : int32_t {
        ERROR_TYPE_NO_REMAIN_TIMES = 0,
        ERROR_TYPE_MONEY_NOT_ENOUGH = 1,
        ERROR_TYPE_LOYALTY_NOT_ENOUGH = 2,
        ERROR_TYPE_CASH_NOT_ENOUGH = 3,
        ERROR_TYPE_RE_BUY = 4,
        ERROR_TYPE_PERIOD_CD = 5,  // the free refresh is still cooling down
    };
    int32_t code = 0;
    SShopError() : NetMessage(MessageType::S_SHOP_ERROR) {}
    TALVEK_RECORD(SShopError, NetMessage, "1009002", code)
};

struct SShopResetResponse : NetMessage {
    int32_t shopFreeResetTimes = 0;                         // free refreshes left
    int32_t shopCashResetTimes = 0;                         // cash refreshes left
    std::vector<std::shared_ptr<SShopSlotInfo>> goodsList;  // by slot, null for an empty one
    double lastFreeResetTime = 0;
    double lastCashResetTime = 0;
    int32_t cash = 0;  // what the refresh cost; 0 for a free one
    SShopResetResponse() : NetMessage(MessageType::S_SHOP_RESET_RESPONSE) {}
    TALVEK_RECORD(SShopResetResponse, NetMessage, "1009003", shopFreeResetTimes, shopCashResetTimes,
                  goodsList, lastFreeResetTime, lastCashResetTime, cash)
};

struct CShopBuyRequest : NetMessage {
    std::string library;
    std::string goodsId;
    CShopBuyRequest() : NetMessage(MessageType::C_SHOP_BUY_REQUEST) {}
    static constexpr std::array answers{MessageType::S_SHOP_BUY_RESPONSE, MessageType::S_SHOP_ERROR};
    TALVEK_RECORD(CShopBuyRequest, NetMessage, "1009004", nullable(library), nullable(goodsId))
};

// Goods bought in the mystery shop.
struct SShopBuyInfo : SRewardInfo {
    int32_t level = 0;
    std::shared_ptr<RewardData> getRewardData() const override;
    TALVEK_RECORD(SShopBuyInfo, SRewardInfo, "2009002", level)
};

// The purchase and its price, of which only one currency is taken: cash before money before loyalty.
struct SShopBuyResponse : NetMessage {
    std::shared_ptr<SShopBuyInfo> goodsInfo;
    int32_t uiPos = 0;  // the slot that is empty now
    int32_t money = 0;
    int32_t cash = 0;
    int32_t loyalty = 0;
    SShopBuyResponse() : NetMessage(MessageType::S_SHOP_BUY_RESPONSE) {}
    TALVEK_RECORD(SShopBuyResponse, NetMessage, "1009005", goodsInfo, uiPos, money, cash, loyalty)
};

}  // namespace talvek
