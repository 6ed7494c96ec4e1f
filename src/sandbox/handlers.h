#pragma once

#include <functional>
#include <map>
#include <string>

#include "sandbox/session.h"

namespace sandbox {

// Which function answers which message, and which game master's command. A feature enters its own ones from
// the file that holds them (see features.h).
class Handlers {
  public:
    enum class For {
        anybody,  // even before the login
        account,  // logged in, perhaps without a player
        player,   // `session.account->user` is there
    };

    // A message of somebody it isn't for is dropped.
    template <class Message>
    void on(void (*answer)(Session&, const Message&), For whom = For::player) {
        messages_[std::string(Message::classDescription().alias)] = {
            whom, [answer](Session& session, const talvek::NetMessage& message) {
                answer(session, static_cast<const Message&>(message));
            }};
    }

    // "give gold 5" calls the command "give" with "gold 5". False when these make no sense.
    using Command = bool (*)(Session&, const std::string& words);
    void onCommand(const std::string& name, Command command) { commands_[name] = command; }

    void answer(Session& session, const talvek::NetMessage& message) const;
    Command findCommand(const std::string& name) const;  // null when there is none

  private:
    struct Handler {
        For whom = For::anybody;
        std::function<void(Session&, const talvek::NetMessage&)> answer;
    };
    std::map<std::string, Handler> messages_;  // by the message's alias
    std::map<std::string, Command> commands_;
};

}  // namespace sandbox
