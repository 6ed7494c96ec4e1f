/*
 * Tests the link against a socket server: the bytes it sends, how it cuts the incoming stream into
 * frames, and when it connects again. A frame is a length of four bytes, most significant first,
 * followed by that many bytes. Passing 0 ms lets the sockets do their work, while passing 17 ms
 * also draws the frame in which modules hear of messages and a due attempt is made. The events
 * list what the link tells the game about its state.
 */
#include "stage/log.h"
#include "talvek/msg/login.h"
#include "tests/support/bytes.h"
#include "tests/talvek/core/link_fixture.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using tests::bytes;
using tests::hex;

// Notes the ids of what it hears.
struct Hearer : stage::Listener {
    std::vector<std::string> heard;
    void callback(Message& message) { heard.push_back(message.id()); }
};

using TCPLinkTest = LinkFixture;

TEST_F(TCPLinkTest, OpensWithASeedAndSignsEveryFrame) {
    connect();
    const auto seed = received;
    // Four bytes of length and the 16 bytes (hex 10) that the length announces.
    ASSERT_EQ(seed.size(), 20);
    EXPECT_EQ(hex({seed.begin(), seed.begin() + 4}), "00 00 00 10");

    received.clear();
    const std::string login =
        "00 00 00 F0 "
        "0A 82 43 0F '1001001' 0D 'msgNum' 05 'id' 0F 'account' 0D 'passwd' 11 'deviceId' 15 'verifyCode' "
        "19 'platformType' 1B 'platformValue' 15 'platformId' 0B 'token' 07 'fps' 05 'os' 1D "
        "'runtimeVersion' "
        "07 'dpi' 15 'resolution' 11 'serverId' 15 'macAddress' 1B 'advertisingId' 0D 'cdnUrl' "
        "23 'platformValueList' "
        "04 BD 8C 29 06 00 01 01 01 01 01 01 01 01 04 00 01 01 04 00 01 01 01 01 01 09 01 01 "
        "9E 69 15 66 FB B0 85 09 66 C4 0F 1F 16 F3 05 1F";
    // The length 2A is 42: it counts the message and the signature behind it, but not its own four
    // bytes.
    const std::string greeting =
        "00 00 00 2A 0A 23 0F '1999001' 0D 'msgNum' 05 'id' 04 FA 81 19 06 00 "
        "DA 12 EB 4F 77 C0 BD 8E 71 00 BB 26 B6 29 E0 8E";
    link->sendMsg(CMsgLogin());
    link->sendMsg(Greeting());
    pass(0);
    EXPECT_EQ(hex(received), hex(bytes(login + greeting)));

    link->disconnect();
    connect();
    // Another connection gets another seed, yet the login sent on it has to come out byte for byte
    // as before.
    EXPECT_NE(received, seed);
    received.clear();
    link->sendMsg(CMsgLogin());
    pass(0);
    EXPECT_EQ(hex(received), hex(bytes(login))) << "frames are counted anew";
}

TEST_F(TCPLinkTest, DeliversInOrderWhateverStandsBetween) {
    Hearer module;
    // 99 is left out on purpose; a message of that number arrives below and must not hold up those
    // behind it.
    for (const int number : {1, 2, 3, 4}) link->addCallback(number, &module);
    connect();
    const auto message = [](int number) {
        Greeting greeting;
        greeting.msgNum = number;
        return frame(AMFSerializer::serialize(greeting));
    };
    stage::Bytes stream = message(1);
    const auto add = [&](const stage::Bytes& more) { stream.insert(stream.end(), more.begin(), more.end()); };
    add(bytes("00 00 00 00"));          // nothing
    add(bytes("FF FF FF FF"));          // less than nothing
    // The payload ends in the middle of a value. The frame's own length is right, so reading can
    // go on with the next frame.
    add(frame(bytes("0A 63 0F 'x'")));  // cut
    add(frame(AMFSerializer::serialize(Sword())));
    add(message(99));  // nobody hears it
    add(message(2));
    add(message(3));
    // Holds back the last five bytes, so message 3 is split over two writes and the link has to
    // keep its beginning until the rest comes.
    const std::size_t firstPart = stream.size() - 5;
    connections.back()->write(std::span(stream).first(firstPart));
    pass(0);
    EXPECT_TRUE(module.heard.empty()) << "modules hear of it in the next frame";
    pass(17);
    EXPECT_THAT(module.heard, ElementsAre("1", "2"));
    connections.back()->write(std::span(stream).subspan(firstPart));
    connections.back()->write(message(4));
    pass(0);
    pass(17);
    EXPECT_THAT(module.heard, ElementsAre("1", "2", "3", "4"));
    // None of the useless frames above was a reason to close the connection.
    EXPECT_TRUE(link->isConnected());

    // Unlike FF FF FF FF, which is negative and gets skipped, this is a huge positive length.
    // Waiting for so many bytes would block the stream, so the link closes.
    connections.back()->write(bytes("7F FF FF FF 00"));
    pass(0);
    EXPECT_FALSE(link->isConnected()) << "no frame is that long";
}

TEST_F(TCPLinkTest, WarnsOfWhatItDoesntKnowButNotOfNumbersWithoutAClass) {
    std::string log;
    world.get<stage::LogListeners>().add({this, "log", [&](stage::LogLevel level, std::string_view line) {
                                              if (level == stage::LogLevel::warning) log.append(line) += '\n';
                                          }});
    connect();
    const auto arrive = [&](const std::string& payload) {
        connections.back()->write(frame(bytes(payload)));
        pass(0);
        // Returns the warnings of this payload and empties the log for the next one.
        return std::exchange(log, {});
    };
    // These numbers are known to have no class, so they pass in silence; the payloads in the loop
    // below must each give a warning.
    EXPECT_EQ(arrive("0A 13 0F '1043006' 0D 'status' 04 00"), "");
    EXPECT_EQ(arrive("0A 0B 0F '2030002' 01"), "");
    for (const char* unknown : {"0A 03 0F '1043011'", "0A 0B 01 01", "06 0F '1043006'"})
        EXPECT_THAT(arrive(unknown), testing::HasSubstr("no message")) << unknown;
}

TEST_F(TCPLinkTest, WhatIsSentWithoutAConnectionWaitsForTheNextOne) {
    connect();
    events.clear();
    connections.back()->close();
    pass(0);
    EXPECT_FALSE(link->isConnected());
    // Losing the connection raises no event by itself. "down" comes with each message that is sent
    // without one.
    EXPECT_TRUE(events.empty());

    Greeting greeting;
    for (const int number : {1, 2, 3}) {
        greeting.msgNum = number;
        greeting.setId("");
        link->sendMsg(greeting);
    }
    EXPECT_THAT(events, ElementsAre("down", "down", "down"));
    pass(17);
    pass(0);
    EXPECT_EQ(events.back(), "connected");
    // These 20 bytes are the seed alone. The waiting messages stay queued until flushMsgs is
    // called.
    EXPECT_EQ(received.size(), 20) << "the login goes first";
    received.clear();
    link->flushMsgs();
    // Finds the queue empty; a second flush must not send the messages twice.
    link->flushMsgs();
    pass(0);
    std::vector<std::string> ids;
    // Steps from frame to frame: four bytes of length plus what the length says. The span runs on
    // to the end of received, so deserialize reads one value and leaves the signature and later
    // frames alone.
    for (std::size_t place = 0; place < received.size(); place += 4 + readBigEndian(&received[place])) {
        ids.push_back(
            AMFSerializer::deserialize(std::span(received).subspan(place + 4)).record<Greeting>()->id());
    }
    EXPECT_THAT(ids, ElementsAre("1", "2", "3"));
}

// Else a player who is logged out by another device would come back by himself, and log that one out.
TEST_F(TCPLinkTest, StaysClosedWhenAttemptsWereLeftOverFromAnEarlierReconnection) {
    connect();
    connections.back()->close();
    pass(0);
    link->sendMsg(Greeting());
    link->sendMsg(Greeting());  // its attempt is due three seconds later
    pass(17);
    pass(0);
    ASSERT_TRUE(link->isConnected());
    link->disconnect();
    // Longer than the three seconds after which the second message's attempt was due, so a
    // forgotten attempt would show by now.
    pass(4000);
    pass(0);
    EXPECT_FALSE(link->isConnected());
}

TEST_F(TCPLinkTest, TriesThreeTimesAndThenAsks) {
    std::uint16_t closedPort = 0;
    {
        // Borrows a free port and gives it up at the end of the block; connecting to it is then
        // refused.
        const stage::SocketServer gone;
        closedPort = gone.port();
    }
    link->connect("127.0.0.1", closedPort);
    pass(0);   // refused
    pass(17);  // first attempt
    // One millisecond short of the second attempt.
    pass(2999);
    EXPECT_TRUE(events.empty());
    pass(1);     // second
    pass(3000);  // third
    EXPECT_THAT(events, ElementsAre("error"));
    link->sendMsg(Greeting());
    // All three attempts are used up, so the message is queued and reported as "down" but starts
    // no new round.
    pass(10'000);
    EXPECT_THAT(events, ElementsAre("error", "down")) << "no attempt is left";
    // Gives back the three attempts; the next message starts them, and the last one ends in
    // "error" again.
    link->resetCounter();
    link->sendMsg(Greeting());
    pass(17);
    pass(3000);
    pass(3000);
    EXPECT_THAT(events, ElementsAre("error", "down", "down", "error"));
}

}  // namespace
}  // namespace talvek
