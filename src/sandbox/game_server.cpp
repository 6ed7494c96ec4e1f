#include "sandbox/game_server.h"

#include <fstream>

#include <nlohmann/json.hpp>

#include "sandbox/calendar.h"
#include "sandbox/lords.h"
#include "sandbox/player_templates.h"
#include "stage/clock.h"
#include "stage/errors.h"
#include "stage/files.h"
#include "stage/log.h"
#include "stage/world.h"
#include "talvek/core/data/record_json.h"
#include "talvek/msg/login.h"
#include "talvek/msg/ping.h"

namespace sandbox {

namespace {

constexpr double pingInterval = 30'000;
constexpr double tickInterval = 1000;
// In real time, whatever the clock says: a kill must not cost what was answered a second ago.
constexpr std::chrono::milliseconds saveInterval(500);
constexpr size_t mostReceived = 1000;

double now() {
    return stage::World::current().get<stage::Clock>().milliseconds();
}

}  // namespace

GameServer::GameServer(std::uint16_t port, std::filesystem::path playersFile)
    : playersFile_(std::move(playersFile)), socket_(port), nextPing_(now() + pingInterval) {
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
    if (interceptRequest && interceptRequest(session, *message)) return;
    hasChanges_ = true;
    const auto hasPlayer = [&session] { return session.account && session.account->user; };
    if (hasPlayer()) upToDate(session.account);
    handlers_.answer(session, *message);
    if (hasPlayer()) Player(*this, session.account).keepFormationInStep();
    for (const auto& each : std::vector(sessions_)) each->sendPushes();
}

std::string GameServer::newCardId() {
    const std::string number = std::to_string(++accounts.cardsMade);
    return "x" + std::string(10 - number.size(), '0') + number;
}

Player GameServer::upToDate(const std::shared_ptr<Account>& account) {
    Player player(*this, account);
    const double now = clock.dayAndHour(clock.now());
    // The time is noted first, since the hooks may look players up themselves.
    const double serversLast = std::exchange(accounts.day, now), last = std::exchange(account->day, now);
    const auto begins = [&](talvek::Daily part, double since) {
        return since != 0 && since < now && ServerClock::hasCome(hourOf(part, &player.rules()), since, now);
    };
    if (begins(talvek::Daily::game, serversLast)) {
        moveCalendar(clock);
        handlers_.run(Handlers::ServerMoment::newDay, *this);
    }
    player.regenerateEnergy();
    for (const auto part : talvek::allDailies) {
        if (begins(part, last)) handlers_.run(part, player);
    }
    return player;
}

void GameServer::welcome(const std::shared_ptr<Account>& account) {
    moveCalendar(clock);  // a client in the same world has just read the design data anew
    Player player = upToDate(account);
    account->energyCountedUntil = clock.now();  // the client counts whole seconds from here
    handlers_.run(Handlers::Moment::login, player);
    player.keepFormationInStep();
}

std::vector<Player> GameServer::players() {
    ensureLords(*this);
    std::vector<Player> all;
    for (const auto& account : std::vector(accounts.all)) {
        if (account && account->user) all.push_back(upToDate(account));
    }
    return all;
}

std::vector<Player> GameServer::onlinePlayers() {
    std::vector<Player> online;
    for (const auto& session : std::vector(sessions_)) {
        if (session->account && session->account->user) online.push_back(upToDate(session->account));
    }
    return online;
}

std::optional<Player> GameServer::findPlayerBy(std::string talvek::SUserInfo::*member,
                                               const std::string& value) {
    if (value.empty()) return std::nullopt;
    const auto fits = [&](const auto& account) {
        return account && account->user && *account->user.*member == value;
    };
    if (std::ranges::none_of(accounts.all, fits)) ensureLords(*this);
    const auto found = std::ranges::find_if(accounts.all, fits);
    if (found == accounts.all.end()) return std::nullopt;
    return upToDate(std::shared_ptr(*found));
}

std::optional<Player> GameServer::findPlayer(const std::string& id) {
    return findPlayerBy(&talvek::SUserInfo::id, id);
}

std::optional<Player> GameServer::findPlayerByNickname(const std::string& nickname) {
    return findPlayerBy(&talvek::SUserInfo::nickname, nickname);
}

std::optional<Player> GameServer::findPlayerByGamerTag(const std::string& gamerTag) {
    return findPlayerBy(&talvek::SUserInfo::gamerTag, gamerTag);
}

void GameServer::tick() {
    if (!onlinePlayers().empty()) handlers_.run(Handlers::ServerMoment::tick, *this);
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
    nextSave_ = std::chrono::steady_clock::now() + saveInterval;
    const auto text = talvek::toJson(accounts).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    const auto folder = std::filesystem::absolute(playersFile_).parent_path();
    const auto status = stage::Files(folder, folder)
                            .write(playersFile_.filename().string(), text, stage::Files::Readers::ownerOnly);
    if (status == stage::FileStatus::done) return;
    stage::log(stage::LogLevel::error, "Sandbox: the players can't be saved.");
}

bool GameServer::poll() {
    const bool ticks = now() >= nextTick_, pings = now() >= nextPing_;
    if (ticks) {
        nextTick_ = now() + tickInterval;
        stage::World::current().get<stage::Errors>().guard("sandbox", [this] { tick(); });
    }
    if (pings) nextPing_ = now() + pingInterval;
    for (const auto& session : std::vector(sessions_)) {
        session->sendPushes();
        if (pings) session->send(talvek::SPing());
    }
    if (std::chrono::steady_clock::now() >= nextSave_) save();
    return ticks || pings;
}

}  // namespace sandbox
