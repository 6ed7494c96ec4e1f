/*
 * Queues messages as they arrive and delivers them from a timer callback, registered in the
 * constructor. deliver() finds the module by the message's id and runs it between onArrived and
 * onHandled.
 */
#include "talvek/core/net/net_message_dispatcher.h"

#include "stage/errors.h"
#include "stage/world.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/util/utility.h"

namespace talvek {

NetMessageDispatcher::NetMessageDispatcher() {
    GlobalTimer::instance().addCallback({this, &NetMessageDispatcher::dispatch});
}

void NetMessageDispatcher::push(std::shared_ptr<NetMessage> message) {
    messages_.push_back(std::move(message));
}

void NetMessageDispatcher::dispatch() {
    // The count is taken beforehand, so what a module causes to be pushed waits for the next
    // round: with 3 queued and 1 added, 3 are delivered. The queue is checked as well because a
    // module may drop the rest.
    for (std::size_t left = messages_.size(); left > 0 && !messages_.empty(); --left) {
        const auto message = std::move(messages_.front());
        messages_.pop_front();
        deliver(*message);
    }
}

void NetMessageDispatcher::deliver(NetMessage& message) {
    const ICallback module = getCallback(message.id());
    // A message without a module is told to neither onArrived nor onHandled.
    if (!module) {
        Utility::warn(*this, "No callback is registered for " + message.toString());
        return;
    }
    // One that fails costs neither the messages behind it nor whoever waits for this answer.
    auto& errors = stage::World::current().get<stage::Errors>();
    onArrived(message);
    errors.guard(message.toString(), [&] { module(message); });
    errors.guard(message.toString(), [&] { onHandled(); });
}

}  // namespace talvek
