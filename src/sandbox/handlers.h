#pragma once

#include <functional>
#include <map>
#include <string>
#include <type_traits>

#include "sandbox/player.h"
#include "talvek/user/day_hours.h"

namespace sandbox {

// All that the features have entered: who answers which message and which game master's command, and what is
// to be done at certain moments. A feature does so in its own file:
//
//     SMailDeleted onDeleteMail(Player& player, const CDeleteMail& request) { … }
//
//     SANDBOX_FEATURE(Mail, handlers) {
//         handlers.on(&onDeleteMail);
//         handlers.at(Daily::game, &dropOldMail);
//     }
class Handlers {
  public:
    Handlers();  // with every feature's, in the order of their names

    // What the handler returns is sent as the answer. One that has several kinds of answer, or none, returns
    // nothing and calls `player.send`. A message from somebody without a player is dropped.
    template <class Answer, class Request>
    void on(Answer (*answer)(Player&, const Request&)) {
        add(Request::classDescription(), For::player,
            [answer](Session& session, const talvek::NetMessage& request) {
                Player player(session.server, session.account);
                if constexpr (std::is_void_v<Answer>) {
                    answer(player, static_cast<const Request&>(request));
                } else {
                    session.send(answer(player, static_cast<const Request&>(request)));
                }
            });
    }

    // For the few messages that are about the line or the account.
    enum class For {
        anybody,  // even before the login
        account,  // logged in, perhaps without a player
        player,
    };
    template <class Request>
    void on(void (*answer)(Session&, const Request&), For whom = For::player) {
        add(Request::classDescription(), whom, [answer](Session& session, const talvek::NetMessage& request) {
            answer(session, static_cast<const Request&>(request));
        });
    }

    enum class Moment {
        // A player logs in, or has just been created. What is written to `info` goes out with the answer, and
        // what is pushed follows it.
        login,
        levelUp,  // for each level, with `info().level` at it
    };
    void at(Moment moment, void (*hook)(Player&)) { playerHooks_.emplace(moment, hook); }

    // When a part of the player's day begins anew, at its own hour. Once, however many days have passed:
    // before the player's next request is answered, or when somebody else looks the player up. The day on
    // which the server first meets a player is no new one.
    void at(talvek::Daily part, void (*hook)(Player&)) { dayHooks_.emplace(part, hook); }

    // Gold has come or gone; `info()` says so already. What is pushed follows the answer.
    enum class Gold {
        bought,  // with real money or a gift key: once for each order, without what comes on top
        spent,   // on anything, through `Player::pay`
    };
    using GoldHook = void (*)(Player&, std::int32_t amount);
    void at(Gold move, GoldHook hook) { goldHooks_.emplace(move, hook); }

    enum class ServerMoment {
        newDay,  // by the hour of `Daily::game`; some players' own day may have begun already
        tick,    // about every second while somebody is online; the clock may have jumped since the last
    };
    void at(ServerMoment moment, void (*hook)(GameServer&)) { serverHooks_.emplace(moment, hook); }

    // "give 5 tea" calls the command "give" with "5 tea". False when these make no sense.
    using Command = bool (*)(Player&, const std::string& words);
    void onCommand(const std::string& name, Command command) { commands_[name] = command; }

    void answer(Session& session, const talvek::NetMessage& message) const;
    void run(Moment moment, Player& player) const;
    void run(talvek::Daily part, Player& player) const;
    void run(Gold move, Player& player, std::int32_t amount) const;
    void run(ServerMoment moment, GameServer& server) const;
    Command findCommand(const std::string& name) const;  // null for an unknown command

  private:
    struct Handler {
        For whom = For::anybody;
        std::function<void(Session&, const talvek::NetMessage&)> answer;
    };
    void add(const talvek::RecordClass& request, For whom, decltype(Handler::answer) answer);

    std::map<std::string, Handler> messages_;  // by the message's alias
    std::map<std::string, Command> commands_;
    std::multimap<Moment, void (*)(Player&)> playerHooks_;
    std::multimap<talvek::Daily, void (*)(Player&)> dayHooks_;
    std::multimap<Gold, GoldHook> goldHooks_;
    std::multimap<ServerMoment, void (*)(GameServer&)> serverHooks_;
};

// A feature's entry in the list of all features, which the macro below makes.
struct FeatureEntry {
    FeatureEntry(std::string_view name, void (*enter)(Handlers&));
};

}  // namespace sandbox

// Begins the function in which a feature enters its handlers.
#define SANDBOX_FEATURE(Name, handlers)                                                         \
    static void enter##Name##Handlers(::sandbox::Handlers&);                                    \
    static const ::sandbox::FeatureEntry entryOf##Name##Handlers(#Name, enter##Name##Handlers); \
    static void enter##Name##Handlers(::sandbox::Handlers& handlers)
