/*
 * Keeps the connection to the game server and carries messages both ways. sendMsg() sends at once
 * or, without a connection, queues the message and asks for a reconnect. Incoming bytes gather in
 * received_, are cut into frames by onData(), decoded by receive() and left to the dispatcher,
 * which calls the modules later. Retries run through GlobalTimer; reconnectCounter_ limits them
 * and retriesDue_ counts those still pending.
 */
#include "talvek/core/net/tcp_link.h"

#include <algorithm>

#include "talvek/core/data/amf_serializer.h"
#include "talvek/core/net/big_endian.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/util/utility.h"

namespace talvek {
namespace {

// No message comes near it. A length beyond it means that the stream can't be followed any more.
constexpr std::int32_t longestPayload = 64 << 20;

// Numbers of the server's table that no class stands for. Nothing here needs to know what they say: 1043006
// answers a request that is sent without waiting.
constexpr std::string_view unheard[] = {"1003003", "1003004", "1030005", "1030006", "1034002",
                                        "1043006", "2030002", "2037001", "3031001", "3043001"};

}  // namespace

TCPLink::TCPLink() {
    socket_.onConnected = {this, &TCPLink::onConnected};
    socket_.socket().onClosed = {this, &TCPLink::onClosed};
    socket_.socket().onError = {this, &TCPLink::onError};
    socket_.socket().onData = {this, &TCPLink::onData};
}

void TCPLink::connect(const std::string& ip, std::uint16_t port) {
    // Asking for a connection lifts an earlier shut(), so messages are accepted again.
    isShut_ = false;
    switch (socket_.state()) {
        case stage::Socket::State::connected:
            Utility::debug(*this, "Socket already connnected!");
            break;
        case stage::Socket::State::connecting:
            Utility::debug(*this, "Do not invoke connect() multiple times!");
            break;
        case stage::Socket::State::closed:
            address_ = ip;
            port_ = port;
            socket_.connect(ip, port);
    }
}

void TCPLink::disconnect() {
    if (!isConnected()) Utility::debug(*this, "There is no connection to close.");
    socket_.close();
    cancelRetries();
    onEnded(Ending::onPurpose);
}

void TCPLink::shut() {
    // Set first, so that a message sent by a receiver of onEnded is dropped instead of queued with
    // a new attempt to connect.
    isShut_ = true;
    dispatcher_.dropMessages();
    disconnect();
    clearMsgQueue();
}

bool TCPLink::isConnecting() const {
    // An attempt that still waits for its timer counts as connecting too.
    return retriesDue_ > 0 || socket_.state() == stage::Socket::State::connecting;
}

bool TCPLink::isConnected() const {
    return socket_.state() == stage::Socket::State::connected;
}

void TCPLink::sendMsg(std::shared_ptr<const NetMessage> message) {
    if (!message) {
        Utility::debug(*this, "msg is null.");
    } else if (isShut_) {
        Utility::debug(*this, "The connection is closed for good; this is dropped: " + message->toString());
    } else if (isConnected()) {
        socket_.sendFrame(AMFSerializer::serialize(*message));
    } else {
        // A queued message stays until flushMsgs() or clearMsgQueue(); onConnected() itself
        // doesn't send it.
        queue_.push_back(std::move(message));
        reconnect();
        cbClosed();
    }
}

void TCPLink::flushMsgs() {
    // The queue is emptied before the loop. If the connection is lost meanwhile, sendMsg() queues
    // the rest again without disturbing the list being walked.
    for (const auto& message : std::exchange(queue_, {})) sendMsg(message);
    onQueueSent();
}

void TCPLink::clearMsgQueue() {
    queue_.clear();
    onQueueDropped();
}

void TCPLink::addCallback(std::int32_t msgNum, ICallback callback) {
    // The key is the number's decimal text, which is also a message's id unless the server sent
    // another one.
    dispatcher_.registerCallback(std::to_string(msgNum), std::move(callback));
}

ICallback TCPLink::getCallback(std::int32_t msgNum) const {
    return dispatcher_.getCallback(std::to_string(msgNum));
}

ICallback TCPLink::removeCallback(std::int32_t msgNum) {
    return dispatcher_.removeCallback(std::to_string(msgNum));
}

void TCPLink::reconnect() {
    if (reconnectCounter_ >= MAX_RECONNECT_TIME) {
        Utility::debug(*this, "The server can't be reached, and no attempt is left.");
        return;
    }
    Utility::debug(*this, "Trying to reconnect.");
    // The first attempt is due without delay, later ones after RECONNECT_INTERVAL. The counter
    // goes up when an attempt is scheduled, not when it fails, and starts again at 0 once a
    // connection stands.
    GlobalTimer::instance().addCallback(
        {this, &TCPLink::retry}, reconnectCounter_ == 0 ? 0 : RECONNECT_INTERVAL, GlobalTimer::Repeat::once);
    ++reconnectCounter_;
    ++retriesDue_;
}

void TCPLink::retry() {
    --retriesDue_;
    connect(address_, port_);
}

void TCPLink::cancelRetries() {
    // Timer entries and retriesDue_ must go together, or isConnecting() would stay true with no
    // attempt left.
    GlobalTimer::instance().removeAllCallback({this, &TCPLink::retry});
    retriesDue_ = 0;
}

void TCPLink::onConnected() {
    Utility::debug(*this, "Socket connected.");
    // Part of a frame may be left from the last connection; the new stream would be read out of
    // step behind it.
    received_.clear();
    // An attempt that is still due would reopen a connection that is closed on purpose until then.
    cancelRetries();
    reconnectCounter_ = 0;
    ++connection_;
    cbConnected();
}

void TCPLink::onClosed() {
    Utility::debug(*this, "socket closed.");
    // Reported through the timer, so that onEnded isn't told in the middle of the socket's
    // callback or of onData().
    GlobalTimer::instance().addCallback({this, &TCPLink::reportCut}, 0, GlobalTimer::Repeat::once);
}

void TCPLink::reportCut() {
    onEnded(Ending::cut);
}

void TCPLink::onError(const std::string& reason) {
    Utility::debug(*this, "Socket Error: " + reason);
    // An error is passed on when no attempt is left; before that it just leads to the next
    // attempt.
    if (reconnectCounter_ >= MAX_RECONNECT_TIME) {
        cbError(reason);
    } else {
        reconnect();
    }
}

void TCPLink::onData(std::span<const std::uint8_t> bytes) {
    received_.insert(received_.end(), bytes.begin(), bytes.end());
    std::span<const std::uint8_t> left = received_;
    // left looks into received_, which therefore must not change until the loop is over. Of 10
    // bytes with a length of 4, the loop takes 8 and keeps 2 for the next call.
    while (left.size() > 4) {
        const std::int32_t length = readBigEndian(left.data());
        if (length > longestPayload) {
            Utility::warn(*this, "A frame is too long; closing the connection.");
            received_.clear();
            socket_.close();
            // Returns at once, since left points at bytes that have been cleared.
            return onClosed();
        }
        const std::size_t size = std::max(length, 0);  // a frame of nothing is only its length
        // The loop's condition keeps this subtraction from going below zero. An incomplete frame
        // waits for more bytes.
        if (size > left.size() - 4) break;
        receive(left.subspan(4, size));
        left = left.subspan(4 + size);
    }
    received_.erase(received_.begin(), received_.end() - static_cast<std::ptrdiff_t>(left.size()));
}

void TCPLink::receive(std::span<const std::uint8_t> payload) {
    if (payload.empty()) return;
    try {
        // A payload that can't be used costs just itself: its length is known, so onData() goes on
        // with the next frame. Numbers in unheard are passed over without a warning.
        if (auto message = AMFSerializer::deserialize(payload).record<NetMessage>()) {
            dispatcher_.push(std::move(message));
        } else if (std::ranges::find(unheard, AMFSerializer::aliasOf(payload)) == std::end(unheard)) {
            Utility::warn(*this, "What arrived is no message.");
        }
    } catch (const AmfError& error) {
        Utility::warn(*this, std::string("A message can't be read: ") + error.what());
    }
}

}  // namespace talvek
