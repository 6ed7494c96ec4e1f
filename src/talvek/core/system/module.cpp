/*
 * Keeps the list of all module classes, and for each module the handlers that its constructor
 * adds. add files a handler under its id and notes new ids as events or message numbers;
 * initModule registers the module for the events, and callback finds the handler when a message
 * arrives.
 */
#include "talvek/core/system/module.h"

#include "talvek/core/display/display_base.h"
#include "talvek/core/net/net_message.h"
#include "talvek/core/util/utility.h"

namespace talvek {

namespace {

std::vector<ModuleClass>& moduleClasses() {
    // Local to the function, so that it exists on first use: the static entries in other source
    // files may be constructed before a global here would be.
    static std::vector<ModuleClass> classes;
    return classes;
}

}  // namespace

ModuleClass::ModuleClass(std::string_view className, Module& (*classInstance)())
    : name(className), instance(classInstance) {
    moduleClasses().push_back(*this);
}

std::span<const ModuleClass> ModuleClass::all() {
    // The span is good only until another entry is added, which may move the vector.
    return moduleClasses();
}

void Module::addCallback(MessageId type, std::function<void()> handler) {
    add(std::move(type), [handler = std::move(handler)](Message&) {
        handler();
        return true;
    });
}

void Module::add(MessageId type, Handler handler) {
    if (type.text.empty()) return Utility::debug(*this, "A handler needs an id.");
    const bool isNew = handlers_.insert_or_assign(type.text, std::move(handler)).second;
    // A replaced handler keeps its place in events_ or numbers_, so no id is listed twice.
    if (!isNew) return;
    if (type.number != 0) {
        numbers_.push_back(type.number);
    } else {
        events_.push_back(std::move(type.text));
    }
}

void Module::initModule(DisplayBase& ui) {
    for (const auto& event : events_) ui.addCallback(event, this);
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
    // False comes from a handler whose cast to the message's own class failed; it has not run
    // then.
    if (!handler(message)) Utility::warn(*this, "The message " + message.id() + " is of another class.");
}

}  // namespace talvek
