#pragma once

#include <deque>
#include <memory>

#include "talvek/core/net/net_message.h"
#include "talvek/core/system/event_dispatcher.h"

namespace talvek {

// Hands what the game server has sent to the modules, once a frame and in the order in which it came. So no
// module hears of anything in the middle of its own work.
class NetMessageDispatcher : public EventDispatcher, public stage::Listener {
  public:
    NetMessageDispatcher();

    void push(std::shared_ptr<NetMessage> message);
    void dropMessages() { messages_.clear(); }
    bool isEmpty() const { return messages_.empty(); }

    // Told before a module gets a message, and after it has dealt with it, also when it failed.
    stage::Callback<void(const NetMessage&)> onArrived;
    stage::Callback<void()> onHandled;

  private:
    void dispatch();
    void deliver(NetMessage& message);

    std::deque<std::shared_ptr<NetMessage>> messages_;
};

}  // namespace talvek
