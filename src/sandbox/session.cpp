/*
 * Turns the bytes of a client's socket into messages for the game server and writes messages back
 * as frames. Incoming bytes gather in `frames_`, and each whole payload is decoded and passed to
 * the server. Outgoing messages are numbered, serialized and prefixed with their length; pushes
 * wait in a queue until sendPushes is called.
 */
#include "sandbox/session.h"

#include "sandbox/account.h"
#include "sandbox/game_server.h"
#include "stage/errors.h"
#include "stage/log.h"
#include "stage/world.h"
#include "talvek/core/data/amf_reader.h"
#include "talvek/core/data/amf_writer.h"
#include "talvek/core/net/big_endian.h"

namespace sandbox {

using stage::LogLevel;
using stage::World;

Session::Session(GameServer& server, std::unique_ptr<stage::Socket> socket)
    : server(server), socket_(std::move(socket)), frames_(World::current().get<talvek::LinkSettings>()) {
    socket_->onData = {this, &Session::onData};
    socket_->onClosed = {this, "closed", [this] { this->server.forget(*this); }};
}

// The queue is emptied before the loop, so a push added while these go out waits for the next call
// and can't disturb the iteration.
void Session::sendPushes() {
    for (const auto& message : std::exchange(pushes_, {})) sendNumbered(*message);
}

void Session::disconnect() {
    socket_->close();
    server.forget(*this);
}

void Session::onData(std::span<const std::uint8_t> bytes) {
    const auto self = shared_from_this();  // a handler may end the session
    frames_.add(bytes);
    try {
        // Asked again before each payload, since a handler may have closed the connection with
        // frames still waiting.
        while (isConnected()) {
            const auto payload = frames_.next();
            if (!payload) return;
            World::current().get<stage::Errors>().guard("sandbox", [&] { onPayload(*payload); });
        }
    } catch (const BadFrame& error) {
        stage::log(LogLevel::warning, std::string("Sandbox: a client sent ") + error.what() + ".");
        disconnect();
    }
}

void Session::onPayload(const stage::Bytes& payload) {
    const auto message = talvek::AmfReader(payload).read().record<talvek::NetMessage>();
    if (!message)
        return stage::log(LogLevel::warning, "Sandbox: a client sent something that is no message.");
    server.receive(*this, message);
}

void Session::sendNumbered(talvek::NetMessage& message) {
    if (message.msgNum == 0) {
        message.msgNum = std::stoi(std::string(message.recordClass().alias));
        message.setId({});  // one that was saved with the players has the id "0"
    }
    // True means that the interceptor took the message, so nothing is written.
    if (server.interceptAnswer && server.interceptAnswer(*this, message)) return;
    const auto payload = talvek::AmfWriter::write(message);
    stage::Bytes frame;
    // The length leaves out its own four bytes: 300 bytes of payload make a frame of 304.
    talvek::appendBigEndian(frame, static_cast<std::int32_t>(payload.size()));
    frame.insert(frame.end(), payload.begin(), payload.end());
    socket_->write(frame);
    // What goes out unasked tells of something that has changed, except for a ping.
    if (message.msgNum != talvek::MessageType::S_FRAMEWORK_PING) server.hasChanges_ = true;
}

}  // namespace sandbox
