#pragma once

#include "talvek/core/net/tcp_link.h"

namespace tests {

class GameTest;

// Somebody else who is logged in at the same practice server, for tests of friends, rivals and pushes. He has
// a real connection but no screens: the test sends his requests and reads what he is told.
class OtherPlayer : public stage::Listener {
  public:
    // After the test's start. A sample player, by his name.
    OtherPlayer(GameTest& test, const std::string& name);

    // What the server says to it, to him or to the test's player, has arrived when this returns.
    template <class Request>
    void send(const Request& request) {
        link_.sendMsg(request);
        wait();
    }

    // The last message of this class that he got; null when he has got no such message.
    template <class Message>
    std::shared_ptr<Message> last() {
        wait();
        for (auto message = inbox_.rbegin(); message != inbox_.rend(); ++message) {
            if (auto found = std::dynamic_pointer_cast<Message>(*message)) return found;
        }
        return nullptr;
    }

  private:
    void wait();
    void keep(talvek::NetMessage& message);

    GameTest& test_;
    talvek::TCPLink link_;
    std::vector<std::shared_ptr<talvek::NetMessage>> inbox_;
};

}  // namespace tests
