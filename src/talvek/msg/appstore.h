/*
 * Defines two client messages, one reporting a purchase with its bill number and receipt, the
 * other carrying a token for a user; each constructor fixes the message type.
 */
#pragma once

#include "talvek/core/net/net_message.h"
#include "talvek/core/record.h"
#include "talvek/msg/message_type.h"

// What the edition for another store sends. This one only knows the classes.
namespace talvek {

// Declares no `answers`, and all its strings are marked nullable, as in the message below.
struct CAppstoreTransactionComplete : NetMessage {
    std::string productId;
    std::string billNo;
    std::string receipt;
    CAppstoreTransactionComplete() : NetMessage(MessageType::C_APPSTORE_TRANSACTION_COMPLETE) {}
    TALVEK_RECORD(CAppstoreTransactionComplete, NetMessage, "1034001", nullable(productId), nullable(billNo),
                  nullable(receipt))
};

struct CAppstorePushNotificationToken : NetMessage {
    std::string userId;
    std::string token;
    CAppstorePushNotificationToken() : NetMessage(MessageType::C_APPSTORE_PUSH_NOTIFICATION_TOKEN) {}
    TALVEK_RECORD(CAppstorePushNotificationToken, NetMessage, "1034003", nullable(userId), nullable(token))
};

}  // namespace talvek
