#include "talvek/core/system/module.h"

#include "talvek/core/net/net_message.h"
#include "talvek/core/util/utility.h"

namespace talvek {

void Module::add(MessageId type, Handler handler) {
    if (type.empty()) {
        Utility::debug(*this, "A handler needs an id.");
        return;
    }
    handlers_[std::move(type)] = std::move(handler);
}

void Module::callback(Message& message) {
    const auto found = handlers_.find(message.id());
    if (found == handlers_.end()) {
        const bool isFromServer = dynamic_cast<NetMessage*>(&message) != nullptr;
        Utility::debug(
            *this, (isFromServer ? "No handler for the network message " : "No handler for the UI message ") +
                       message.id());
        return;
    }
    const Handler handler = found->second;  // it may replace itself
    if (!handler(message)) Utility::debug(*this, "The message " + message.id() + " is of another class.");
}

}  // namespace talvek
