/*
 * Holds the accounts, the sessions and the features' handlers, and takes each client message
 * through one course: it is noted, may be held back by a test, then clock and day are brought up
 * to date, a handler answers, and all sessions send their pushes. Lookups of players pass through
 * `upToDate`, so the hooks of a new day have run before a caller gets the player. `poll` does the
 * timed work: ticks, pings and the saving of what messages have changed.
 */
#include "sandbox/game_server.h"

#include <algorithm>

#include <nlohmann/json.hpp>

#include "sandbox/calendar.h"
#include "sandbox/lords.h"
#include "sandbox/mail.h"
#include "sandbox/player_templates.h"
#include "stage/clock.h"
#include "stage/errors.h"
#include "stage/text_markup.h"
#include "stage/world.h"
#include "talvek/core/data/record_json.h"
#include "talvek/msg/login.h"
#include "talvek/msg/ping.h"

namespace sandbox {

namespace {

// Milliseconds by the world's clock, unlike the two below.
constexpr double pingInterval = 30'000;
constexpr double tickInterval = 1000;
// These run in real time, whatever the clock says: a kill must not cost what was answered a second ago.
constexpr std::chrono::milliseconds saveInterval(500), retryInterval(2000);
constexpr size_t mostReceived = 1000;
constexpr double earliestTime = 100'000'000'000;  // in 1973; amounts and counts are smaller

using Json = nlohmann::ordered_json;

double now() {
    return stage::World::current().get<stage::Clock>().milliseconds();
}

// The same, but no time in it lies after this one.
Json broughtBack(Json noted, double time) {
    if (noted.is_structured()) {
        // The loop visits the values of an object as well as the elements of an array, so times at
        // any depth are reached.
        for (Json& part : noted) part = broughtBack(std::move(part), time);
    } else if (noted.is_number() && noted.get<double>() > std::max(time, earliestTime)) {
        // At 1'700'000'000'000 a noted 1'800'000'000'000 is brought back, while a count of 5000
        // stays. With a clock in 1970 `earliestTime` is the bound, so counts above that small time
        // still stay.
        noted = time;
    }
    return noted;
}

}  // namespace

GameServer::GameServer(std::uint16_t port, const std::filesystem::path& playersFile)
    : playersFile_(playersFile),
      playersLock_(playersFile_.lock()),
      socket_(port),
      nextPing_(now() + pingInterval) {
    // Checked before loading, so the file is read only by the server that holds its lock.
    if (playersLock_.isTaken())
        throw std::runtime_error("another one keeps its players in " +
                                 std::filesystem::absolute(playersFile).string());
    load();
    socket_.onConnection = {this, "connection", [this](std::unique_ptr<stage::Socket> socket) {
                                sessions_.push_back(std::make_shared<Session>(*this, std::move(socket)));
                            }};
}

GameServer::~GameServer() {
    save();
}

// Compares addresses, so the account must be the very object that the session holds, not a copy.
std::shared_ptr<Session> GameServer::findSession(const Account& account) const {
    const auto found = std::ranges::find_if(
        sessions_, [&](const auto& session) { return session->account.get() == &account; });
    return found == sessions_.end() ? nullptr : *found;
}

void GameServer::kick(Session& session, std::int32_t code) {
    // Without an account, what the session still sends until it closes counts as coming before the
    // login.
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
    // Goes through a copy, as `forget` may take sessions out of the list meanwhile.
    for (const auto& session : std::vector(sessions_)) session->disconnect();
}

void GameServer::receive(Session& session, const std::shared_ptr<talvek::NetMessage>& message) {
    // Noted before the ways out below, so tests also see messages that are ignored or intercepted.
    received.push_back(message);
    if (received.size() > mostReceived) received.pop_front();
    if (ignored.contains(message->msgNum)) return;
    if (interceptRequest && interceptRequest(session, *message)) return;
    // Set for each message that gets this far, whether or not its handler alters anything.
    hasChanges_ = true;
    followClock();
    // Asked anew after the handler, which may have changed the session's account or given it a
    // player.
    const auto hasPlayer = [&session] { return session.account && session.account->user; };
    if (hasPlayer()) upToDate(session.account);
    handlers_.answer(session, *message);
    if (hasPlayer()) Player(*this, session.account).keepFormationInStep();
    // Every session, since a handler may have pushed something to other players too; it comes
    // after the handler, so pushes follow the answer.
    for (const auto& each : std::vector(sessions_)) each->sendPushes();
}

std::string GameServer::newCardId() {
    // 42 becomes "x0000000042". The zeros make the order of the strings that of the numbers, for
    // up to ten digits.
    const std::string number = std::to_string(++accounts.cardsMade);
    return "x" + std::string(10 - number.size(), '0') + number;
}

// One account whose energy is counted beyond the present is the sign that the clock went back;
// then the times of all accounts are corrected.
void GameServer::followClock() {
    const double now = clock.now();
    const auto isAhead = [now](const auto& account) { return account->energyCountedUntil > now; };
    if (std::ranges::none_of(accounts.all, isAhead)) return;
    // Going through JSON reaches times in any member without naming them. The result is assigned
    // into the same object, so sessions keep their pointers.
    for (const auto& account : accounts.all) {
        *account = *talvek::recordFromJson<Account>(broughtBack(talvek::toJson(*account), now),
                                                    talvek::UnknownMembers::skipped);
        // `broughtBack` spares numbers up to `earliestTime`: with the clock at 5000, a 9000 would
        // stay ahead and the whole pass would be repeated at each call.
        account->energyCountedUntil = std::min(account->energyCountedUntil, now);  // also in 1970
    }
}

Player GameServer::upToDate(const std::shared_ptr<Account>& account) {
    Player player(*this, account);
    const double now = clock.dayAndHour(clock.now());
    // Noted first, since the hooks may look players up themselves. A time that lies far ahead comes from a
    // machine whose clock was wrong; it must not hold up the new days until then.
    const auto lastLook = [now](double& noted) {
        // With `now` at 20.25, a noted 20.0 is returned and replaced. 20.5 is kept, and nothing
        // begins until it has passed. 25.0 is replaced but still returned, so nothing begins this
        // time, and the next look counts from 20.25.
        return noted < now || noted > now + 1 ? std::exchange(noted, now) : noted;
    };
    const double serversLast = lastLook(accounts.day), last = lastLook(account->day);
    const auto begins = [&](talvek::Daily part, double since) {
        // Zero stands for no earlier look, so a first meeting begins nothing.
        return since != 0 && since < now && ServerClock::hasCome(hourOf(part, &player.rules()), since, now);
    };
    // Whichever player is looked up first sets off the server's new day; `accounts.day` is noted
    // by then, so the others don't repeat it.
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
    // Regenerates the energy, so it has to come before `energyCountedUntil` is overwritten.
    Player player = upToDate(account);
    account->energyCountedUntil = clock.now();  // the client counts whole seconds from here
    tellOfTrouble(player);
    handlers_.run(Handlers::Moment::login, player);
    player.keepFormationInStep();
}

std::vector<Player> GameServer::players() {
    ensureLords(*this);
    std::vector<Player> all;
    // A copy, since the hooks that `upToDate` runs may look players up and so add the lords to the
    // accounts.
    for (const auto& account : std::vector(accounts.all)) {
        if (account->user) all.push_back(upToDate(account));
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

std::optional<Player> GameServer::findPlayerBy(std::string talvek::SUserInfo::* member,
                                               const std::string& value) {
    // An empty value would fit every player who has nothing in that member.
    if (value.empty()) return std::nullopt;
    const auto fits = [&](const auto& account) { return account->user && *account->user.*member == value; };
    // The lords are made only when nobody known fits; the search is then done again with them.
    if (std::ranges::none_of(accounts.all, fits)) ensureLords(*this);
    const auto found = std::ranges::find_if(accounts.all, fits);
    if (found == accounts.all.end()) return std::nullopt;
    // Holds its own pointer, because a hook may add accounts and move the list's elements.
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

// `onlinePlayers` is more than a test here: it brings everybody online up to date, so their new
// day begins even if they send nothing.
void GameServer::tick() {
    followClock();
    if (!onlinePlayers().empty()) handlers_.run(Handlers::ServerMoment::tick, *this);
}

// This may drop the last pointer to the session, which must then not be used any more.
void GameServer::forget(Session& session) {
    std::erase_if(sessions_, [&](const auto& known) { return known.get() == &session; });
}

void GameServer::load() {
    if (const auto text = playersFile_.read()) {
        try {
            const auto saved = Json::parse(*text);
            if (!saved.is_object() || !saved.contains("all")) throw std::runtime_error("it holds no players");
            // Assigned only once the whole file has been understood; after any failure the
            // accounts stay empty and the file is set aside.
            accounts = *talvek::recordFromJson<Accounts>(saved, talvek::UnknownMembers::skipped);
        } catch (const std::exception& error) {
            playersFile_.setAside(error.what());
        }
    }
    std::erase(accounts.all, nullptr);  // what the file had there was no account
    // Needs the null entries gone, as it looks into each account.
    followClock();
    // Only samples whose names are missing are added, so saved ones keep their progress.
    for (const auto& sample : samplePlayers()) {
        if (!accounts.findByName(sample->name)) accounts.all.push_back(sample);
    }
}

void GameServer::save() {
    if (!hasChanges_) return;
    // Broken UTF-8 is replaced instead of throwing, so one bad text can't keep all players from
    // being saved.
    const auto text = talvek::toJson(accounts).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    // A failed write leaves the changes marked, and `poll` tries again after `retryInterval`.
    hasChanges_ = !playersFile_.write(text);
    if (playersFile_.trouble().empty()) troubleTold_.clear();  // the same trouble may come again
    nextSave_ = std::chrono::steady_clock::now() + (hasChanges_ ? retryInterval : saveInterval);
}

bool GameServer::saveNow() {
    // Marked even without changes, or `save` would return without writing.
    hasChanges_ = true;
    save();
    return !hasChanges_;
}

// Each account gets the same text once, until `save` finds the trouble gone and clears the notes.
void GameServer::tellOfTrouble(Player& player) {
    const std::string& trouble = playersFile_.trouble();
    if (trouble.empty() || std::exchange(troubleTold_[&player.account()], trouble) == trouble) return;
    sendMail(player, "From the practice server", stage::escapeMarkup(trouble));
}

bool GameServer::poll() {
    const bool ticks = now() >= nextTick_, pings = now() >= nextPing_;
    if (ticks) {
        // Counted from now, so after a gap of five seconds one tick follows, not five.
        nextTick_ = now() + tickInterval;
        stage::World::current().get<stage::Errors>().guard("sandbox", [this] { tick(); });
    }
    if (pings) nextPing_ = now() + pingInterval;
    // Also sends what was pushed outside a request, as by a tick.
    for (const auto& session : std::vector(sessions_)) {
        session->sendPushes();
        if (pings) session->send(talvek::SPing());
    }
    if (hasChanges_ && std::chrono::steady_clock::now() >= nextSave_) {
        save();
        // Those who are offline learn of it in `welcome`.
        if (!playersFile_.trouble().empty())
            for (Player& player : onlinePlayers()) tellOfTrouble(player);
    }
    return ticks || pings;
}

}  // namespace sandbox
