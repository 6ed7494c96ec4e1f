#pragma once

#include <deque>
#include <memory>
#include <string>

#include "stage/bytes.h"
#include "talvek/core/net/net_message_dispatcher.h"
#include "talvek/core/net/simple_secure_socket.h"

namespace talvek {

// The one connection to the game server that the player has chosen. Messages go out as they are sent. Without
// a connection they wait, and the link tries to come back; the login module then decides what becomes of
// them. What arrives goes to the modules in the next frame.
class TCPLink : public stage::Listener {
  public:
    static constexpr int RECONNECT_INTERVAL = 3000;  // milliseconds before the second and third attempt
    static constexpr int MAX_RECONNECT_TIME = 3;     // attempts before the player is asked

    TCPLink();  // the frame scheduler must run already

    void connect(const std::string& ip, std::uint16_t port);
    // Also gives up an attempt that is under way or due.
    void disconnect();
    // The same for good: until the next `connect`, nothing that was received or is sent has any effect.
    void shut();
    bool isConnected() const;
    // An attempt is under way or due, so that `cbConnected` or `cbError` will follow.
    bool isConnecting() const;
    int connection() const { return connection_; }  // counts them, so that one can be told from the next

    void sendMsg(std::shared_ptr<const NetMessage> message);
    template <std::derived_from<NetMessage> Request>
        requires(!std::same_as<Request, NetMessage>)  // a copy of the base alone would lose the rest
    void sendMsg(const Request& request) {
        sendMsg(std::make_shared<const Request>(request));
    }
    // Sends what has waited, oldest first.
    void flushMsgs();
    void clearMsgQueue();
    void resetCounter() { reconnectCounter_ = 0; }

    void addCallback(std::int32_t msgNum, ICallback callback);
    ICallback getCallback(std::int32_t msgNum) const;
    ICallback removeCallback(std::int32_t msgNum);
    void clearCallback() { dispatcher_.clearCallback(); }
    NetMessageDispatcher& dispatcher() { return dispatcher_; }

    stage::Callback<void()> cbConnected;  // after each opening, the first and any other
    stage::Callback<void()> cbClosed;     // something was sent while there was no connection
    stage::Callback<void(const std::string& reason)> cbError;  // no attempt is left

    // For NetMessageHelper, which has to know what becomes of the requests.
    enum class Ending { onPurpose, cut };
    stage::Callback<void(Ending)> onEnded;  // a cut is told after the messages that arrived before it
    stage::Callback<void()> onQueueSent;
    stage::Callback<void()> onQueueDropped;

  private:
    void onConnected();
    void onClosed();
    void reportCut();
    void onError(const std::string& reason);
    void onData(std::span<const std::uint8_t> bytes);
    void receive(std::span<const std::uint8_t> payload);
    void reconnect();
    void retry();
    void cancelRetries();

    NetMessageDispatcher dispatcher_;
    SimpleSecureSocket socket_;
    std::string address_;
    std::uint16_t port_ = 0;
    int reconnectCounter_ = 0;
    int retriesDue_ = 0;
    int connection_ = 0;
    bool isShut_ = false;
    std::deque<std::shared_ptr<const NetMessage>> queue_;
    stage::Bytes received_;
};

}  // namespace talvek
