/*
 * Gathers the features' entries while the program starts, and lets each `Handlers` fill its tables
 * from them. Messages are then found by alias and hooks by their moment.
 */
#include "sandbox/handlers.h"

#include "stage/log.h"

namespace sandbox {

namespace {

// Made at first use, because entries in different files are constructed in no fixed order. The map
// sorts them by name.
auto& allFeatures() {
    static std::multimap<std::string_view, void (*)(Handlers&)> features;
    return features;
}

}  // namespace

FeatureEntry::FeatureEntry(std::string_view name, void (*enter)(Handlers&)) {
    allFeatures().emplace(name, enter);
}

Handlers::Handlers() {
    for (const auto& [name, enter] : allFeatures()) enter(*this);
}

void Handlers::add(const talvek::RecordClass& request, For whom, decltype(Handler::answer) answer) {
    const std::string alias(request.alias);
    // Thrown while a server is being constructed, so a clash shows at once.
    if (messages_.contains(alias)) throw std::logic_error("Two features answer the message " + alias);
    messages_[alias] = {whom, std::move(answer)};
}

void Handlers::run(Moment moment, Player& player) const {
    // Hooks of one moment run in the order they were entered, thus by their features' names.
    for (auto [hook, end] = playerHooks_.equal_range(moment); hook != end; ++hook) hook->second(player);
}

void Handlers::run(talvek::Daily part, Player& player) const {
    for (auto [hook, end] = dayHooks_.equal_range(part); hook != end; ++hook) hook->second(player);
}

void Handlers::run(Gold move, Player& player, std::int32_t amount) const {
    for (auto [hook, end] = goldHooks_.equal_range(move); hook != end; ++hook) hook->second(player, amount);
}

void Handlers::run(ServerMoment moment, GameServer& server) const {
    for (auto [hook, end] = serverHooks_.equal_range(moment); hook != end; ++hook) hook->second(server);
}

void Handlers::answer(Session& session, const talvek::NetMessage& message) const {
    const auto found = messages_.find(std::string(message.recordClass().alias));
    const auto& account = session.account;
    if (found == messages_.end())
        return stage::log(stage::LogLevel::warning, "Sandbox: " + message.toString() + " has no handler");
    const char* problem = nullptr;
    // The account is tested first; only then may the next case look into it.
    if (found->second.whom != For::anybody && !account) {
        problem = "comes before the login";
    } else if (found->second.whom == For::player && !account->user) {
        problem = "needs a player";
    }
    // The message is only logged; the client gets no answer.
    if (problem) return stage::log(stage::LogLevel::info, "Sandbox: " + message.toString() + " " + problem);
    found->second.answer(session, message);
}

Handlers::Command Handlers::findCommand(const std::string& name) const {
    const auto found = commands_.find(name);
    return found == commands_.end() ? nullptr : found->second;
}

}  // namespace sandbox
