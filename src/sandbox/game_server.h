#pragma once

#include <chrono>
#include <deque>
#include <filesystem>
#include <optional>
#include <set>

#include "sandbox/account.h"
#include "sandbox/dice.h"
#include "sandbox/handlers.h"
#include "sandbox/kept_file.h"
#include "sandbox/server_clock.h"
#include "sandbox/session.h"
#include "stage/event_loop.h"
#include "stage/socket.h"

namespace sandbox {

// The practice server that a client plays against: it speaks the game's own protocol and answers by simple
// rules. It lives in the event loop and by the clock of the current world, alone in a program or beside the
// client of a test.
class GameServer : public stage::EventLoop::Member, public stage::Listener {
  public:
    // Port 0 takes any free one. Without a file the players last as long as the server. Two servers on one
    // file would undo each other's players, so the second doesn't start.
    explicit GameServer(std::uint16_t port = 0, const std::filesystem::path& playersFile = {});
    ~GameServer() override;

    std::uint16_t port() const { return socket_.port(); }

    Accounts accounts;
    ServerClock clock{accounts.clockOffset};
    Dice dice{1};
    std::string newCardId();  // later cards sort behind earlier ones

    // What a feature remembers for all players together: a board, a boss.
    template <class Memory>
    Memory& memory() {
        return accounts.memory<Memory>();
    }

    // Real players and the server's own lords alike, each with energy and day brought up to date. The lords
    // are made when they are first needed.
    std::vector<Player> players();
    std::vector<Player> onlinePlayers();
    std::optional<Player> findPlayer(const std::string& id);
    std::optional<Player> findPlayerByNickname(const std::string& nickname);
    std::optional<Player> findPlayerByGamerTag(const std::string& gamerTag);

    // Readies a player who is about to get the answer to a login, or has just been created.
    void welcome(const std::shared_ptr<Account>& account);

    const std::vector<std::shared_ptr<Session>>& sessions() const { return sessions_; }
    std::shared_ptr<Session> findSession(const Account& account) const;  // null when not logged in
    const Handlers& handlers() const { return handlers_; }

    // Saves at once what has been paid for: it must outlive a server that ends in the next moment. False when
    // the players can't be saved.
    bool saveNow();

    // Tells the player that the server ends the connection, which the client then does itself.
    void kick(Session& session, std::int32_t code);
    // The design data has changed, so everybody has to fetch it and log in again.
    void askForNewLogins() const;

    // For tests: what clients have sent, newest last, and numbers that get no answer.
    std::deque<std::shared_ptr<talvek::NetMessage>> received;
    std::set<std::int32_t> ignored;
    void disconnectAll();
    // For tests: each sees a message first, and keeps it from its handler or its client by returning true.
    std::function<bool(Session&, const talvek::NetMessage&)> interceptRequest, interceptAnswer;

  private:
    friend Session;
    void receive(Session& session, const std::shared_ptr<talvek::NetMessage>& message);
    void forget(Session& session);

    std::optional<Player> findPlayerBy(std::string talvek::SUserInfo::* member, const std::string& value);
    Player upToDate(const std::shared_ptr<Account>& account);
    // The machine's clock may have been set back, or stand in 1970. What players did before would then lie in
    // the future, and hold up all that has to wait for it.
    void followClock();
    void tick();

    void load();
    void save();
    void tellOfTrouble(Player& player);
    bool poll() override;
    bool busy() const override { return false; }

    KeptFile playersFile_;
    const stage::FileLock playersLock_;
    std::map<const Account*, std::string> troubleTold_;
    Handlers handlers_;
    stage::SocketServer socket_;
    std::vector<std::shared_ptr<Session>> sessions_;
    double nextPing_, nextTick_ = 0;
    std::chrono::steady_clock::time_point nextSave_;
    bool hasChanges_ = false;
};

}  // namespace sandbox
