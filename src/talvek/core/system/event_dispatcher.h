#pragma once

#include <string>
#include <unordered_map>

#include "talvek/core/system/icallback.h"

namespace talvek {

// Who hears what: one receiver for each message id. Every panel has one for its events, and the link to the
// game server has one for the server's messages. Ids are compared exactly.
class EventDispatcher {
  public:
    virtual ~EventDispatcher() = default;

    // Takes the place of an earlier one.
    void registerCallback(const std::string& msgID, ICallback callback);
    // Each gives an empty callback when nobody is registered, or when the receiver is gone.
    ICallback getCallback(const std::string& msgID) const;
    ICallback removeCallback(const std::string& msgID);
    bool hasCallback(const std::string& msgID) const;
    void clearCallback() { callbacks_.clear(); }

    // An error of the receiver is reported and then passes on, except in development mode.
    void invokeCallback(Message& message);
    void invokeCallback(Message&& message) { invokeCallback(message); }

  private:
    std::unordered_map<std::string, ICallback> callbacks_;
};

}  // namespace talvek
