#pragma once

#include "stage/socket.h"
#include "talvek/core/net/link_settings.h"

namespace talvek {

// The client's end of a connection to the game server. It opens each connection with a random seed, and signs
// and counts every frame, so that the server can tell a forged, repeated or missing one.
class SimpleSecureSocket : public stage::Listener {
  public:
    SimpleSecureSocket();

    void connect(const std::string& host, std::uint16_t port) { socket_.connect(host, port); }
    void close() { socket_.close(); }
    stage::Socket::State state() const { return socket_.state(); }

    void sendFrame(std::span<const std::uint8_t> payload);

    // Comes when the connection has been opened and takes frames.
    stage::Callback<void()> onConnected;

    // The rest is the socket's own: onError, onClosed, onData.
    stage::Socket& socket() { return socket_; }

  private:
    void open();

    stage::Socket socket_;
    LinkSettings::Key key_{};
    std::int32_t counter_ = 0;
};

}  // namespace talvek
