#pragma once

#include <memory>

#include "sandbox/client_frames.h"
#include "stage/socket.h"
#include "talvek/core/net/net_message.h"

namespace sandbox {

struct Account;
class GameServer;

// One client on the line, from its connection to its end. Handlers answer through it.
class Session : public stage::Listener, public std::enable_shared_from_this<Session> {
  public:
    Session(GameServer& server, std::unique_ptr<stage::Socket> socket);

    // A message that has no number yet gets that of its class.
    template <class Message>
    void send(Message&& message) {
        sendNumbered(message);
    }

    // Goes out after the answer to the request at hand.
    template <class Message>
    void push(Message message) {
        pushes_.push_back(std::make_unique<Message>(std::move(message)));
    }
    void sendPushes();

    void disconnect();
    bool isConnected() const { return socket_->state() == stage::Socket::State::connected; }

    GameServer& server;
    std::shared_ptr<Account> account;  // null before the login

  private:
    void onData(std::span<const std::uint8_t> bytes);
    void onPayload(const stage::Bytes& payload);
    void sendNumbered(talvek::NetMessage& message);

    std::unique_ptr<stage::Socket> socket_;
    ClientFrames frames_;
    std::vector<std::unique_ptr<talvek::NetMessage>> pushes_;
};

}  // namespace sandbox
