#include "sandbox/game_server.h"

#include <fstream>

#include <nlohmann/json.hpp>

#include "sandbox/features.h"
#include "sandbox/player_templates.h"
#include "stage/clock.h"
#include "stage/files.h"
#include "stage/log.h"
#include "stage/world.h"
#include "talvek/core/data/record_json.h"
#include "talvek/msg/login.h"
#include "talvek/msg/ping.h"

namespace sandbox {

namespace {

constexpr double pingInterval = 30'000;
constexpr size_t mostReceived = 1000;

double now() {
    return stage::World::current().get<stage::Clock>().milliseconds();
}

}  // namespace

GameServer::GameServer(std::uint16_t port, std::filesystem::path playersFile)
    : playersFile_(std::move(playersFile)), socket_(port), nextPing_(now() + pingInterval) {
    for (const auto add : features) add(handlers_);
    load();
    socket_.onConnection = {this, "connection", [this](std::unique_ptr<stage::Socket> socket) {
                                sessions_.push_back(std::make_shared<Session>(*this, std::move(socket)));
                            }};
}

GameServer::~GameServer() {
    save();
}

std::shared_ptr<Session> GameServer::findSession(const Account& account) const {
    const auto found = std::ranges::find_if(
        sessions_, [&](const auto& session) { return session->account.get() == &account; });
    return found == sessions_.end() ? nullptr : *found;
}

void GameServer::kick(Session& session, std::int32_t code) {
    session.account = nullptr;
    talvek::SLoginDisconnet message;
    message.code = code;
    session.send(message);
}

void GameServer::askForNewLogins() const {
    for (const auto& session : sessions_) {
        talvek::SForceReLogin message;
        message.reason = talvek::SForceReLogin::REASON_TYPE_EDITOR_DATA_UPDATE;
        session->send(message);
    }
}

void GameServer::disconnectAll() {
    for (const auto& session : std::vector(sessions_)) session->disconnect();
}

void GameServer::receive(Session& session, const std::shared_ptr<talvek::NetMessage>& message) {
    received.push_back(message);
    if (received.size() > mostReceived) received.pop_front();
    if (ignored.contains(message->msgNum)) return;
    hasChanges_ = true;
    handlers_.answer(session, *message);
}

void GameServer::forget(Session& session) {
    std::erase_if(sessions_, [&](const auto& known) { return known.get() == &session; });
}

void GameServer::load() {
    if (std::ifstream file(playersFile_); file) {
        try {
            accounts = *talvek::recordFromJson<Accounts>(nlohmann::ordered_json::parse(file));
        } catch (const std::exception& error) {
            // Saving would replace it, and somebody may still want to mend it.
            stage::log(stage::LogLevel::error, "Sandbox: " + playersFile_.string() + ": " + error.what());
            std::filesystem::rename(playersFile_, playersFile_.string() + ".unreadable");
        }
    }
    for (const auto& sample : samplePlayers()) {
        if (!accounts.findByName(sample->name)) accounts.all.push_back(sample);
    }
}

void GameServer::save() {
    if (playersFile_.empty() || !hasChanges_) return;
    hasChanges_ = false;
    const auto text = talvek::toJson(accounts).dump(1, ' ', false, nlohmann::json::error_handler_t::replace);
    const auto folder = std::filesystem::absolute(playersFile_).parent_path();
    const auto status = stage::Files(folder, folder)
                            .write(playersFile_.filename().string(), text, stage::Files::Readers::ownerOnly);
    if (status == stage::FileStatus::done) return;
    stage::log(stage::LogLevel::error, "Sandbox: the players can't be saved.");
}

bool GameServer::poll() {
    if (now() < nextPing_) return false;
    nextPing_ = now() + pingInterval;
    for (const auto& session : sessions_) session->send(talvek::SPing());
    save();
    return true;
}

}  // namespace sandbox
