/*
 * Delivers a message to the one callback registered under its id. Lookups go through getCallback,
 * which treats an entry whose receiver is gone like a missing one, so that asking, removing and
 * invoking agree.
 */
#include "talvek/core/system/event_dispatcher.h"

#include "stage/errors.h"
#include "stage/world.h"
#include "talvek/core/core_constant.h"
#include "talvek/core/system/unheard_events.h"
#include "talvek/core/util/utility.h"

namespace talvek {

void EventDispatcher::registerCallback(const std::string& msgID, ICallback callback) {
    if (msgID.empty() || !callback) {
        Utility::debug(*this, "A callback needs an id and a receiver: " + msgID);
        return;
    }
    callbacks_[msgID] = std::move(callback);
}

ICallback EventDispatcher::getCallback(const std::string& msgID) const {
    const auto found = callbacks_.find(msgID);
    return found != callbacks_.end() && found->second ? found->second : ICallback();
}

ICallback EventDispatcher::removeCallback(const std::string& msgID) {
    ICallback removed = getCallback(msgID);
    // The entry of a receiver that is gone is erased without a log line, though the returned
    // callback is empty.
    if (callbacks_.erase(msgID) == 0) Utility::debug(*this, "No callback to remove: " + msgID);
    return removed;
}

bool EventDispatcher::hasCallback(const std::string& msgID) const {
    return static_cast<bool>(getCallback(msgID));
}

void EventDispatcher::invokeCallback(Message& message) {
    // A copy, so the receiver may replace or remove its own registration while it runs.
    const ICallback callback = getCallback(message.id());
    if (!callback) {
        Utility::debug(*this, "Nobody hears " + message.id());
        stage::World::current().get<UnheardEvents>().tell(message.id());
        return;
    }
    if (!CoreConstant::run().CATCH_ERROR_MODE) {
        callback(message);
        return;
    }
    auto& errors = stage::World::current().get<stage::Errors>();
    const bool done = errors.guard(message.id(), [&] { callback(message); });
    // guard has turned the receiver's error into false. Outside development mode stage::Reported
    // is thrown in its place, so the caller doesn't go on as if the message had been handled.
    if (!done && !CoreConstant::run().DEVELOPMENT_MODE) throw stage::Reported();
}

}  // namespace talvek
