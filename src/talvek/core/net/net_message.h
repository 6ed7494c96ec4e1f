#pragma once

#include "talvek/core/system/message.h"

namespace talvek {

// What the client and the game server tell each other. The number says what it is about (see MessageType),
// and its decimal text is the id, unless the server sent another one.
struct NetMessage : Message {
    int32_t msgNum = 0;

    NetMessage() = default;
    explicit NetMessage(int32_t number) : msgNum(number) {}

    const std::string& id() const override {
        if (id_.empty()) id_ = std::to_string(msgNum);
        return id_;
    }
    void settle() const override { id(); }

    // "[1001001] talvek.CMsgLogin", for the log. It never shows what the message holds.
    std::string toString() const;

    TALVEK_RECORD(NetMessage, Message, "", msgNum, named(id_, "id"))
};

}  // namespace talvek
