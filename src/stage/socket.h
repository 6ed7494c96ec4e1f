#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "stage/callback.h"
#include "stage/event_loop.h"

namespace stage {

// One end of a TCP connection. Everything it tells comes from the event loop, never from inside a call to it,
// and in each of its events it may be closed, connected anew or destroyed.
class Socket : public EventLoop::Member {
  public:
    Socket();
    ~Socket() override;

    enum class State { closed, connecting, connected };
    State state() const;

    // Ends what the socket was doing before.
    void connect(const std::string& host, std::uint16_t port);
    void setConnectTimeout(double milliseconds) { connectTimeout_ = milliseconds; }

    // Sent as soon as the network takes it; without a connection it is dropped.
    void write(std::span<const std::uint8_t> bytes);

    // Raises nothing.
    void close();

    Callback<void()> onConnected;
    Callback<void(const std::string& reason)> onError;  // no connection came about
    Callback<void()> onClosed;                          // the other side or the network ended the connection
    Callback<void(std::span<const std::uint8_t> bytes)> onData;

  private:
    friend class SocketServer;
    struct Connection;

    void fail(const std::string& reason);
    bool poll() override;
    bool busy() const override;

    std::shared_ptr<Connection> connection_;
    double connectTimeout_ = 20'000;
};

// Accepts connections from this machine. Practice servers and tests talk to the game through it.
class SocketServer : public EventLoop::Member {
  public:
    explicit SocketServer(std::uint16_t port = 0);  // 0 takes any free one; throws when the port is taken
    ~SocketServer() override;

    std::uint16_t port() const;

    Callback<void(std::unique_ptr<Socket>)> onConnection;

  private:
    struct Acceptor;

    static void accept(const std::shared_ptr<Acceptor>& acceptor);
    bool poll() override;
    bool busy() const override { return false; }

    std::shared_ptr<Acceptor> acceptor_;
};

}  // namespace stage
