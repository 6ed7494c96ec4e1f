#include "sandbox/handlers.h"

#include "sandbox/account.h"
#include "stage/log.h"

namespace sandbox {

void Handlers::answer(Session& session, const talvek::NetMessage& message) const {
    const auto found = messages_.find(std::string(message.recordClass().alias));
    const auto& account = session.account;
    const char* problem = nullptr;
    if (found == messages_.end()) {
        problem = "has no handler";
    } else if (found->second.whom != For::anybody && !account) {
        problem = "comes before the login";
    } else if (found->second.whom == For::player && !account->user) {
        problem = "needs a player";
    }
    if (problem) return stage::log(stage::LogLevel::info, "Sandbox: " + message.toString() + " " + problem);
    found->second.answer(session, message);
}

Handlers::Command Handlers::findCommand(const std::string& name) const {
    const auto found = commands_.find(name);
    return found == commands_.end() ? nullptr : found->second;
}

}  // namespace sandbox
