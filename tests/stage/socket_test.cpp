/*
 * Runs sockets, a server and a download against loopback addresses inside one process. Callbacks
 * arrive while the event loop is polled or settled, so a test acts, lets the loop run and then
 * compares the events or states it finds. Time limits follow a clock that the tests step by hand,
 * not the time that really passes. Names are looked up through a replaced getaddrinfo, which the
 * whole test program shares and which may run on another thread, hence the atomics.
 */
#include "stage/socket.h"

#include <atomic>
#include <chrono>
#include <thread>

#include <arpa/inet.h>
#include <dlfcn.h>
#include <netdb.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include "stage/clock.h"
#include "stage/http.h"
#include "stage/world.h"

namespace {
// Look-ups of the silent name that are under way: raised on entry and lowered on return, so 1
// means that one still waits.
std::atomic<int> silentLookUps = 0;
// Holds such look-ups back while true. Otherwise they fail at once with EAI_AGAIN.
std::atomic<bool> nameServerIsSilent = false;
}  // namespace

// Stands before the system's own. It knows two more names: "two.example" has two addresses, and for
// "silent.example" the name server doesn't answer.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
    // Calling getaddrinfo by its name would end up here again; RTLD_NEXT finds the definition that
    // comes after this one.
    static const auto original = reinterpret_cast<decltype(&getaddrinfo)>(::dlsym(RTLD_NEXT, "getaddrinfo"));
    // The name may be null when only a service is asked for, and a string_view must not be made
    // from null.
    const std::string_view wanted = name ? name : "";
    if (wanted == "silent.example") {
        ++silentLookUps;
        // 500 waits of 10 ms, so a look-up ends after about five seconds even if the flag stays
        // set.
        for (int i = 0; i < 500 && nameServerIsSilent; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        --silentLookUps;
        return EAI_AGAIN;
    }
    if (wanted != "two.example") return original(name, service, hints, found);
    if (const int error = original("127.0.0.2", service, hints, found)) return error;
    addrinfo* last = *found;
    while (last->ai_next) last = last->ai_next;
    // Hangs the second answer on the end of the first, and the caller gets one list.
    return original("127.0.0.1", service, hints, &last->ai_next);
}

namespace stage {
namespace {

using Data = std::span<const std::uint8_t>;

// Connections beyond a listener's queue get no answer at all, like those to a server that is gone.
struct SilentListener {
    // Port 0 lets the system choose a free one, which is read back below. A World must exist,
    // because the constructor runs its event loop.
    explicit SilentListener(const char* host, std::uint16_t wantedPort = 0) {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(wantedPort)};
        ::inet_pton(AF_INET, host, &address.sin_addr);
        socklen_t size = sizeof address;
        EXPECT_EQ(::bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
        EXPECT_EQ(::listen(listener, 0), 0);
        ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        // Nobody accepts these connections, so they stay in the queue and fill it. They need the
        // port read just above.
        for (int i = 0; i < 4; ++i) {
            queue.push_back(std::make_unique<Socket>());
            queue.back()->connect(host, port);
        }
        // Gives the connections time to reach the queue. The result isn't checked, since those
        // beyond the queue don't get finished.
        World::current().get<EventLoop>().settle(50);
    }
    ~SilentListener() { ::close(listener); }

    const int listener = ::socket(AF_INET, SOCK_STREAM, 0);
    std::uint16_t port = 0;
    std::vector<std::unique_ptr<Socket>> queue;
};

// A server that sends everything back, and a client that notes what happens to it.
struct SocketTest : testing::Test, Listener {
    // Declared first, so that it exists before the server and the client are made and goes after
    // them.
    World world;
    EventLoop& loop = world.get<EventLoop>();
    SocketServer server;
    // Owns the server's ends of the connections; clearing it is how a test hangs up on the client.
    std::vector<std::unique_ptr<Socket>> accepted;
    std::unique_ptr<Socket> client = std::make_unique<Socket>();
    std::vector<std::string> events;
    std::string received;

    SocketTest() {
        // Moves the clock by nothing, but from here on it stands still until a test steps it.
        world.get<Clock>().step(0);
        server.onConnection = {this, "accept", [this](std::unique_ptr<Socket> socket) {
                                   // The plain pointer stays valid after the move below, which
                                   // hands over ownership and leaves the socket where it is.
                                   auto* end = socket.get();
                                   end->onData = {this, "echo", [end](Data bytes) { end->write(bytes); }};
                                   accepted.push_back(std::move(socket));
                               }};
        client->onConnected = note("connected");
        client->onClosed = note("closed");
        client->onError = {this, "error", [this](const std::string&) { events.push_back("error"); }};
        client->onData = {this, "data", [this](Data bytes) { received.append(bytes.begin(), bytes.end()); }};
    }

    Callback<void()> note(const std::string& event) {
        return {this, event, [this, event] { events.push_back(event); }};
    }
    void send(std::string_view text) {
        client->write({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()});
    }
    void connect() {
        client->connect("127.0.0.1", server.port());
        ASSERT_TRUE(loop.settle());
        ASSERT_EQ(client->state(), Socket::State::connected);
    }
};

TEST_F(SocketTest, SendsAndReceivesAndLearnsOfTheEnd) {
    client->connect("localhost", server.port());
    EXPECT_TRUE(loop.busy());
    ASSERT_TRUE(loop.settle());
    send("hello");
    EXPECT_TRUE(loop.busy());
    ASSERT_TRUE(loop.settle());
    EXPECT_EQ(received, "hello");

    // The numbers up to 999,999 make 5,888,890 bytes, and since they differ, a lost or swapped
    // piece would show.
    std::string much;  // more than the network takes at once
    for (int i = 0; i < 1'000'000; ++i) much += std::to_string(i);
    received.clear();
    send(much);
    ASSERT_TRUE(loop.settle(20'000));
    // Compared inside EXPECT_TRUE, so that a failure doesn't print both texts.
    EXPECT_TRUE(received == much);

    accepted.clear();
    EXPECT_TRUE(loop.busy());
    ASSERT_TRUE(loop.settle());
    EXPECT_EQ(events, (std::vector<std::string>{"connected", "closed"}));
    EXPECT_EQ(client->state(), Socket::State::closed);
}

TEST_F(SocketTest, ReportsAConnectionThatDoesNotComeAbout) {
    // The server is gone at the end of this line, which leaves a port where nobody listens.
    std::uint16_t freePort = SocketServer().port();
    client->connect("127.0.0.1", freePort);
    // The error is told by the loop and not from within connect(), so a caller can finish its own
    // work first.
    EXPECT_TRUE(events.empty());
    ASSERT_TRUE(loop.settle());
    EXPECT_EQ(events, std::vector<std::string>{"error"});
}

TEST_F(SocketTest, GivesUpConnectingByTheClock) {
    const SilentListener gone("127.0.0.1");
    client->setConnectTimeout(6000);
    client->connect("127.0.0.1", gone.port);
    // One millisecond short of the limit the socket must still be trying; the next step makes it
    // 6000.
    world.get<Clock>().step(5999);
    loop.settle(10);
    EXPECT_EQ(client->state(), Socket::State::connecting);
    world.get<Clock>().step(1);
    loop.poll();
    EXPECT_EQ(events, std::vector<std::string>{"error"});
    EXPECT_EQ(client->state(), Socket::State::closed);
}

TEST_F(SocketTest, ADownloadIsAlsoGivenUpByTheClock) {
    const SilentListener gone("127.0.0.1");
    std::optional<HttpAnswer::Outcome> outcome;
    world.get<Http>().get("http://127.0.0.1:" + std::to_string(gone.port),
                          {this, "end", [&](HttpAnswer& answer) { outcome = answer.outcome; }},
                          {.longestSilence = 50});
    loop.poll();
    // Four times the permitted silence in real time, yet nothing may end: only the step of 50
    // further down does that.
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    loop.settle(50);
    EXPECT_FALSE(outcome);
    world.get<Clock>().step(50);
    loop.settle(50);
    EXPECT_EQ(outcome, HttpAnswer::Outcome::failed);
}

TEST_F(SocketTest, AfterASilentAddressTheNextOneIsTried) {
    // Takes the server's port on the other address, because a client uses one port for both
    // addresses of "two.example".
    const SilentListener first("127.0.0.2", server.port());
    client->setConnectTimeout(6000);
    client->connect("two.example", server.port());
    loop.settle(100);
    EXPECT_EQ(client->state(), Socket::State::connecting);
    // The steps add up to 5000, less than the limit of 6000. The second address must therefore be
    // tried before the whole time is used up.
    for (int second = 0; second < 5; ++second) {
        world.get<Clock>().step(1000);
        loop.settle(100);
    }
    EXPECT_EQ(events, std::vector<std::string>{"connected"});
}

TEST_F(SocketTest, MayBeClosedConnectedAnewOrDestroyedInEachEvent) {
    // Four actions in four events make 16 rounds. "destroy" is the hardest: the handler deletes
    // the socket that is calling it.
    const std::map<std::string, std::function<void()>> actions{
        {"close", [this] { client->close(); }},
        {"connect anew", [this] { client->connect("127.0.0.1", server.port()); }},
        {"destroy", [this] { client.reset(); }},
        {"throw", [] { throw std::runtime_error("a fault in a handler"); }},
    };
    for (const auto& [name, action] : actions) {
        for (const std::string event : {"connected", "data", "closed", "error"}) {
            SCOPED_TRACE(name + " in " + event);
            int times = 0;
            const auto act = [&] {
                // Only the first call acts. Connecting anew in "connected" would otherwise bring
                // the same event again without end.
                if (++times == 1) action();
            };
            client = std::make_unique<Socket>();
            if (event == "connected") client->onConnected = {this, event, act};
            if (event == "data") client->onData = {this, event, [&](Data) { act(); }};
            if (event == "closed") client->onClosed = {this, event, act};
            if (event == "error") client->onError = {this, event, [&](const std::string&) { act(); }};
            client->connect("127.0.0.1", event == "error" ? SocketServer().port() : server.port());
            ASSERT_TRUE(loop.settle());
            if (event == "data") send("x");
            if (event == "closed") accepted.clear();
            ASSERT_TRUE(loop.settle());
            EXPECT_GE(times, 1);
            const bool open = client && client->state() == Socket::State::connected;
            // A handler that throws doesn't cost the connection where there is one; in "closed"
            // and "error" there is none to keep. Connecting anew must leave an open one in all
            // four events.
            const bool keepsConnection = name == "throw" && (event == "connected" || event == "data");
            EXPECT_EQ(open, name == "connect anew" || keepsConnection);
            // The handlers refer to act and times, which end with this round, so the client has to
            // go first.
            client.reset();
            ASSERT_TRUE(loop.settle());
            accepted.clear();
        }
    }
}

// Objects of a world go newest first, and the loop may be newer than those that hold connections.
TEST(Socket, MayOutliveItsWorld) {
    // On the heap, so that it can go before the sockets below, which are destroyed at the end of
    // the test.
    auto world = std::make_unique<World>();
    SocketServer server;
    Socket waiting, open;
    std::unique_ptr<Socket> accepted;
    const Listener self;
    server.onConnection = {&self, "accept", [&](auto socket) { accepted = std::move(socket); }};
    open.connect("127.0.0.1", server.port());
    ASSERT_TRUE(world->get<EventLoop>().settle());
    // The loop isn't run after this, so the world goes while this connection is still being made.
    waiting.connect("localhost", server.port());
    world.reset();
    EXPECT_EQ(open.state(), Socket::State::connected);
}

TEST(Socket, NobodyWaitsForASilentNameServer) {
    nameServerIsSilent = true;
    auto world = std::make_unique<World>();
    auto socket = std::make_unique<Socket>();
    socket->connect("silent.example", 9000);
    // Waits up to about ten seconds until the look-up has really begun; otherwise the test would
    // prove nothing.
    for (int i = 0; i < 1000 && silentLookUps == 0; ++i) world->get<EventLoop>().settle(10);
    socket.reset();
    world.reset();
    // Had either reset waited for the look-up, it would have returned by now and the count would
    // be 0.
    EXPECT_EQ(silentLookUps, 1) << "the world has waited for the answer";
    // Lets the look-up that is still waiting return at its next glance at the flag.
    nameServerIsSilent = false;
}

}  // namespace
}  // namespace stage
