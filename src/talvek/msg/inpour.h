#pragma once

#include <array>

#include "talvek/core/net/net_message.h"
#include "talvek/core/record.h"
#include "talvek/msg/message_type.h"

// Buying cash, a month card or a legend box with real money: the server issues a bill, the store takes the
// money, the server checks the purchase and credits it.
namespace talvek {

// Asks for a bill.
struct CInpourRequest : NetMessage {
    std::string inpourId;  // the product's design data
    std::string billNo;
    std::string platformType;  // the channel key
    std::string systemType;
    std::string payChannel;
    CInpourRequest() : NetMessage(MessageType::C_INPOUR_REQUEST) {}
    static constexpr std::array answers{MessageType::S_INPOUR_BILL_INFO, MessageType::S_INPOUR_ERROR,
                                        MessageType::S_INPOUR_RESPONSE};
    TALVEK_RECORD(CInpourRequest, NetMessage, "1011001", inpourId, billNo, platformType, systemType,
                  payChannel)
};

// The bill. The store is told the product and the bill's number; the rest is for payment services of other
// editions.
struct SInpourPPBillInfo : NetMessage {
    int32_t price = 0;
    std::string billNo;
    std::string orderID;
    std::string billTitle;
    std::string roleId;
    std::string accountId;
    int32_t zoneId = 0;
    std::string dataId;  // the product's design data
    std::string signData;
    bool isRetryPay = false;
    std::string payChannel;
    std::string notifyUri;
    SInpourPPBillInfo() : NetMessage(MessageType::S_INPOUR_BILL_INFO) {}
    TALVEK_RECORD(SInpourPPBillInfo, NetMessage, "2011005", price, nullable(billNo), nullable(orderID),
                  nullable(billTitle), nullable(roleId), nullable(accountId), zoneId, nullable(dataId),
                  nullable(signData), isRetryPay, nullable(payChannel), notifyUri)
};

// A purchase that the store reports as paid and not yet credited.
struct CGoogleplayUncompletePurchase : NetMessage {
    std::string purchaseInfo;  // the store's own data, for the server to verify
    CGoogleplayUncompletePurchase() : NetMessage(MessageType::C_INPOUR_GOOGLEPLAY_UNCOMPLETE_PURCHASE) {}
    static constexpr std::array answers{MessageType::S_INPOUR_RESPONSE, MessageType::S_INPOUR_ERROR};
    TALVEK_RECORD(CGoogleplayUncompletePurchase, NetMessage, "1037001", nullable(purchaseInfo))
};

// A purchase is credited, whatever `status` says.
struct SInpourResponse : NetMessage {
    enum Status : int32_t { STATUS_SUCCESS = 0, STATUS_ALREADY_PAY = 1, STATUS_FAIL_AND_RETRY = 2 };
    int32_t cash = 0;
    int32_t extra = 0;             // a bonus on top
    double monthlyInpourTime = 0;  // of a month card
    double legendBoxBuyTime = 0;   // of a legend box
    std::string productId;
    std::string billNo;
    std::string orderId;  // the store's; it has to be consumed there
    int32_t status = 0;
    SInpourResponse() : NetMessage(MessageType::S_INPOUR_RESPONSE) {}
    TALVEK_RECORD(SInpourResponse, NetMessage, "1011002", cash, extra, monthlyInpourTime, legendBoxBuyTime,
                  nullable(productId), nullable(billNo), nullable(orderId), status)
};

struct SInpourErrorCode : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        INVALID_INPOUR_ID = -1,
        ACCOUNT_MONEY_NOT_ENOUGH = -2,
        INPOUR_CLOSED = -3,
        MONTHLY_INPOUR_CD = -4,  // the month card still runs
        OTHER_USER_INPOUR = -5,  // paid by another player of the account, who will claim it
        REPET_INPOUR = -6,       // credited before
        JAILBREAK_BUG = -7,      // the server takes the request for a forged one
        LEGEND_BOX_CD = -8       // the legend box still runs
    };
    int32_t code = 0;
    std::string itemId;
    std::string productId;
    std::string orderId;
    SInpourErrorCode() : NetMessage(MessageType::S_INPOUR_ERROR) {}
    TALVEK_RECORD(SInpourErrorCode, NetMessage, "1011003", code, nullable(itemId), nullable(productId),
                  nullable(orderId))
};

// How far the player is in the running activities. An amount below 0 leaves the client's as it is.
struct SCashTransactionActivity : NetMessage {
    int32_t activityInpourAmount = -1;
    int32_t activityConsumeAmount = -1;
    SCashTransactionActivity() : NetMessage(MessageType::S_CASH_TRANSACTION_ACTIVITY) {}
    TALVEK_RECORD(SCashTransactionActivity, NetMessage, "1011006", activityInpourAmount,
                  activityConsumeAmount)
};

// What another edition's payment service has answered.
struct CUnionPayResult : NetMessage {
    std::string result;
    CUnionPayResult() : NetMessage(MessageType::C_UNIONPAY_RESULT) {}
    TALVEK_RECORD(CUnionPayResult, NetMessage, "1011004", nullable(result))
};

}  // namespace talvek
