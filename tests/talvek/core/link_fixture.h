/*
 * Gives tests a TCPLink and a server in one process, moved on by hand. A test calls connect, sends
 * something through the link or with answer, calls pass so that bytes and time move, and then
 * looks at events and received.
 */
#pragma once

#include "stage/clock.h"
#include "stage/event_loop.h"
#include "stage/socket.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/core/net/big_endian.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/core/system/global_timer.h"
#include "tests/talvek/core/sample_records.h"

namespace talvek {

// A client's link and a bare server that notes what arrives and says what it is told.
struct LinkFixture : testing::Test, stage::Listener {
    // Declared first, so it is there before the server and outlives the server and the sockets, as
    // members are destroyed in reverse order.
    stage::World world;
    stage::SocketServer server;
    std::vector<std::unique_ptr<stage::Socket>> connections;
    stage::Bytes received;  // on the last connection
    TCPLink* link = nullptr;
    std::vector<std::string> events;

    LinkFixture() {
        world.get<stage::Clock>().step(0);
        world.get<LinkSettings>().keyOfSeed.fill(0x0B);
        GlobalTimer::instance().initialize(world.get<stage::Stage>());
        link = &world.get<TCPLink>();
        link->cbConnected = note("connected");
        link->cbClosed = note("down");
        // The error's text is dropped; the tests see only that one came.
        link->cbError = {this, "error", [this](const std::string&) { events.push_back("error"); }};
        server.onConnection = {this, "accept", [this](std::unique_ptr<stage::Socket> socket) {
                                   // A new connection starts with nothing received, so bytes of an
                                   // earlier one do not stand before its own.
                                   received.clear();
                                   socket->onData = {
                                       this, "data", [this](std::span<const std::uint8_t> bytes) {
                                           received.insert(received.end(), bytes.begin(), bytes.end());
                                       }};
                                   connections.push_back(std::move(socket));
                               }};
    }

    stage::Callback<void()> note(const std::string& event) {
        return {this, event, [this, event] { events.push_back(event); }};
    }

    // Lets everything arrive that is under way, and then the time pass.
    void pass(double milliseconds) {
        // What is under way arrives at the old time; the second settle brings what the clock and
        // the frame have set off. A failed assertion leaves only this function, not the calling
        // test.
        ASSERT_TRUE(world.get<stage::EventLoop>().settle());
        world.get<stage::Clock>().step(milliseconds);
        world.get<stage::Stage>().frame();
        ASSERT_TRUE(world.get<stage::EventLoop>().settle());
    }
    void connect() {
        link->connect("127.0.0.1", server.port());
        pass(0);
        ASSERT_TRUE(link->isConnected());
    }

    // Puts a big-endian length of four bytes before the payload. The length does not count itself:
    // five bytes of payload give 00 00 00 05 and a frame of nine.
    static stage::Bytes frame(const stage::Bytes& payload) {
        stage::Bytes frame;
        appendBigEndian(frame, static_cast<std::int32_t>(payload.size()));
        frame.insert(frame.end(), payload.begin(), payload.end());
        return frame;
    }
    void answer(const NetMessage& message) {
        // Goes to the newest connection, so one must have been accepted before.
        connections.back()->write(frame(AMFSerializer::serialize(message)));
    }
};

}  // namespace talvek
