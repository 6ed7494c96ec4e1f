/*
 * Runs Http against a small web server in the same process and the same event loop. A request
 * arrives at the server's socket, is noted in `asked`, and is answered from `answers` or parked in
 * `held` until a test answers it by hand. Turning the loop moves the data, while time limits
 * follow the world's clock, which the tests step themselves, so 40 seconds pass in an instant. The
 * callbacks record the outcome, and the tests compare it with what the server did.
 */
#include "stage/http.h"

#include "stage/clock.h"
#include "stage/fault_injection.h"
#include "stage/files.h"
#include "stage/socket.h"
#include "stage/world.h"
#include "tests/support/test_world.h"

namespace stage {
namespace {

using Outcome = HttpAnswer::Outcome;

// A web server with one prepared answer a path. A path without one waits in `held`.
struct HttpTest : testing::Test, Listener {
    // Declared before the world, which uses it as its storage folder.
    const std::filesystem::path folder = tests::freshFolder();
    World world{{{}, folder}};
    EventLoop& loop = world.get<EventLoop>();
    std::shared_ptr<Http> http = std::make_shared<Http>();
    SocketServer server;
    // Owns the sockets that `held` and the request callbacks point to. Moving the unique_ptr into
    // the list leaves the socket itself where it is, so these pointers stay valid.
    std::vector<std::unique_ptr<Socket>> connections;
    std::vector<std::string> asked, done;
    std::vector<Socket*> held;
    std::map<std::string, std::string> answers;

    HttpTest() {
        world.get<Clock>().step(0);
        server.onConnection = {this, "accept", [this](std::unique_ptr<Socket> socket) {
                                   auto* end = socket.get();
                                   end->onData = {this, "request", [this, end](auto bytes) {
                                                      asked.emplace_back(bytes.begin(), bytes.end());
                                                      answer(*end);
                                                  }};
                                   connections.push_back(std::move(socket));
                               }};
    }

    ~HttpTest() override { std::filesystem::remove_all(folder); }

    void answer(Socket& end) {
        // A request begins with "GET /file?1 HTTP/1.1". Skipping the four characters of "GET " and
        // stopping at the next space gives "/file?1".
        const auto path = asked.back().substr(4, asked.back().find(' ', 4) - 4);
        if (answers.contains(path)) {
            send(end, answers[path]);
        } else {
            held.push_back(&end);
        }
    }
    static void send(Socket& end, const std::string& text) {
        end.write({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()});
        // The connection ends with each answer, so one that is shorter than its Content-Length
        // shows as cut off.
        end.close();
    }
    static std::string page(const std::string& text, const std::string& status = "200 OK") {
        return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(text.size()) + "\r\n\r\n" +
               text;
    }
    std::string address(const std::string& path) const {
        return "http://127.0.0.1:" + std::to_string(server.port()) + path;
    }
    Http::Request get(const std::string& path) {
        return http->get(address(path), {this, path, [this, path](HttpAnswer&) { done.push_back(path); }});
    }
};

TEST_F(HttpTest, TellsWhatWasLoadedWhatFailedAndWhatIsNotAllowed) {
    const std::string elsewhere = "HTTP/1.1 302 Found\r\nContent-Length: 0\r\nLocation: ";
    // The head of "/cut" takes 38 bytes, so 40 bytes leave 2 of the 5 that it promises. The page
    // "/large" has 2000 bytes, one more than the limit set below.
    answers = {
        {"/file?1", page(std::string("a\0b", 3))},
        {"/empty", page("")},
        {"/error", page("no such page", "404 Not Found")},
        {"/cut", page("whole").substr(0, 40)},
        {"/large", page(std::string(2000, 'x'))},
        {"/moved", elsewhere + "/file?1\r\n\r\n"},
        {"/away", elsewhere + "file:///etc/hostname\r\n\r\n"},
    };
    http->setMostBytes(1999);
    // The server is gone at the end of this line, which leaves a port where nobody listens.
    const auto closedPort = std::to_string(SocketServer().port());
    struct Case {
        std::string url;
        Outcome outcome;
        int status;
        std::string content;
    };
    // A status of 0 means that no server answered. A redirect to a file address is refused like a
    // direct one, but keeps the status 302 of the answer that led there.
    const Case cases[] = {
        {address("/file?1"), Outcome::loaded, 200, std::string("a\0b", 3)},
        {address("/empty"), Outcome::loaded, 200, ""},
        {address("/moved"), Outcome::loaded, 200, std::string("a\0b", 3)},
        {address("/error"), Outcome::failed, 404, ""},
        {address("/cut"), Outcome::failed, 200, ""},
        {address("/large"), Outcome::tooLarge, 200, ""},
        {"http://127.0.0.1:" + closedPort + "/", Outcome::failed, 0, ""},
        {address("/away"), Outcome::notAllowed, 302, ""},
        {"file:///etc/hostname", Outcome::notAllowed, 0, ""},
        {"ftp://127.0.0.1/file", Outcome::notAllowed, 0, ""},
        {"versions/version", Outcome::notAllowed, 0, ""},
        {"", Outcome::notAllowed, 0, ""},
    };
    for (const auto& [url, outcome, status, content] : cases) {
        SCOPED_TRACE(url);
        std::optional<HttpAnswer> got;
        http->get(url, {this, "case", [&](HttpAnswer& answer) { got = answer; }});
        // Even an address that is refused outright is answered later from the loop and not from
        // inside get(), so a caller can finish its own work first.
        EXPECT_FALSE(got);
        EXPECT_TRUE(http->busy());
        ASSERT_TRUE(loop.settle());
        ASSERT_TRUE(got);
        EXPECT_EQ(got->outcome, outcome);
        EXPECT_EQ(got->status, status);
        EXPECT_EQ(std::string(got->bytes.begin(), got->bytes.end()), content);
        // There is a reason exactly when the loading didn't succeed.
        EXPECT_EQ(got->reason.empty(), outcome == Outcome::loaded);
    }
    EXPECT_THAT(asked.front(), testing::HasSubstr("Cache-Control: no-cache"));
}

TEST_F(HttpTest, RunsFiveAtOnceAndGivesUpOnSilentServersByTheClock) {
    const auto waitFor = [&](size_t requests) {
        for (int i = 0; i < 1000 && held.size() < requests; ++i) loop.settle(5);
        // The wait stops as soon as enough requests have arrived, and this also catches one too
        // many.
        EXPECT_EQ(held.size(), requests);
    };
    for (int i = 0; i < 12; ++i) get("/" + std::to_string(i));
    loop.settle(50);
    waitFor(5);
    for (size_t i = 0; i < 7; ++i) {
        send(*held[i], page("text"));
        // Each answer frees one place, so the total number of requests seen grows from 5 to 6, and
        // up to 12 after the seventh answer.
        waitFor(6 + i);
    }
    EXPECT_EQ(done.size(), 7);
    // 399 steps of 100 ms are 39.9 seconds, just short of the limit. The step after the loop
    // completes 40 seconds and ends the five requests that are still open.
    for (int frame = 0; frame < 399; ++frame) {
        world.get<Clock>().step(100);
        loop.settle();
    }
    EXPECT_EQ(done.size(), 7);
    world.get<Clock>().step(100);
    EXPECT_TRUE(loop.settle());
    EXPECT_EQ(done.size(), 12);
}

TEST_F(HttpTest, AFileGoesStraightToTheDiskAndAppearsWhenItIsWhole) {
    auto& faults = world.get<FaultInjection>();
    const std::string large(3 << 20, 'x');
    answers = {{"/large", page(large)}, {"/empty", page("")}, {"/cut", page(large).substr(0, 1 << 20)}};
    using Disk = FaultInjection::Disk;
    constexpr size_t plenty = size_t{1} << 40;
    const struct {
        const char* path;
        Disk disk;
        size_t room, stored;
        Outcome outcome;
    } cases[] = {
        {"/large", Disk::sound, 0, 3 << 20, Outcome::loaded},
        {"/empty", Disk::sound, 0, 0, Outcome::loaded},
        {"/cut", Disk::sound, 0, 0, Outcome::failed},
        {"/large", Disk::full, 10 << 20, 0, Outcome::noRoom},  // other programs need some
        {"/large", Disk::full, plenty, 3 << 20, Outcome::loaded},
        {"/empty", Disk::readOnly, 0, 0, Outcome::notStored},
    };
    // This limit is for answers kept in memory. The file of 3 MiB is far above it and must load
    // all the same.
    http->setMostBytes(1000);
    for (const auto& [path, disk, room, stored, outcome] : cases) {
        SCOPED_TRACE(std::string(path) + " " + std::to_string(int(disk)) + " " + std::to_string(room));
        faults = {};
        Files().clearStorage();
        // Comes after the clearing, which needs a working disk.
        faults = {disk, "", room};
        std::optional<HttpAnswer> got;
        http->get(address(path), {this, "case", [&](HttpAnswer& answer) { got = answer; }},
                  {.file = "downloads/1"});
        ASSERT_TRUE(loop.settle(5000));
        ASSERT_TRUE(got);
        EXPECT_EQ(got->outcome, outcome) << got->reason;
        // What goes to a file isn't kept in memory as well.
        EXPECT_TRUE(got->bytes.empty());
        const auto file = Files().read("downloads/1");
        EXPECT_EQ(file.has_value(), outcome == Outcome::loaded);
        if (file) EXPECT_EQ(file->size(), stored);
        // At most the finished file may be there, with no partial one beside it.
        EXPECT_LE(Files().list("downloads").size(), 1u);
    }
}

TEST_F(HttpTest, ADownloadThatHardlyMovesEndsAsTooSlow) {
    std::optional<Outcome> slow, silent;
    const auto note = [this](std::optional<Outcome>& outcome, const char* name) {
        return Http::Done{this, name, [&outcome](HttpAnswer& answer) { outcome = answer.outcome; }};
    };
    http->get(address("/slow"), note(slow, "slow"));
    // Makes sure that the slow request is the first one in `held` before the second is sent.
    for (int i = 0; i < 1000 && held.empty(); ++i) loop.settle(5);
    const std::string head = "HTTP/1.1 200 OK\r\nContent-Length: 1000000\r\n\r\n";
    held[0]->write({reinterpret_cast<const std::uint8_t*>(head.data()), head.size()});
    http->get(address("/silent"), note(silent, "silent"), {.longestSilence = 4000});
    for (int i = 0; i < 1000 && held.size() < 2; ++i) loop.settle(5);
    // One huge step must not count as eight hours of silence, or everything would fail on waking
    // up.
    world.get<Clock>().step(8 * 3'600'000);  // the device sleeps for a night
    loop.settle();
    EXPECT_FALSE(slow || silent);
    double silentFor = 0, slowFor = 0;
    for (int second = 0; second < 60 && !slow; ++second) {
        // A thousand bytes a second are never silent, but the promised million would take 1000
        // seconds. The request therefore ends for its speed after about 40 seconds, while the
        // silent one ends after its own limit of 4.
        held[0]->write(Bytes(1000, 'x'));
        loop.settle(20);
        world.get<Clock>().step(1000);
        loop.settle();
        slowFor += 1;
        if (!silent) silentFor += 1;
    }
    EXPECT_EQ(silent, Outcome::failed);
    EXPECT_NEAR(silentFor, 4, 1);
    EXPECT_EQ(slow, Outcome::tooSlow);
    EXPECT_NEAR(slowFor, 40, 1);
}

TEST_F(HttpTest, AQuietHourDelaysNothing) {
    answers = {{"/first", page("text")}};
    get("/first");
    ASSERT_TRUE(loop.settle());
    // The hour passes with nothing to load. It must neither end the next request early nor put off
    // its limit of 4 seconds, which the five steps below go past.
    world.get<Clock>().step(3'600'000);
    http->get(address("/silent"), {this, "silent", [this](HttpAnswer&) { done.emplace_back("silent"); }},
              {.longestSilence = 4000});
    for (int second = 0; second < 5; ++second) {
        loop.settle(20);
        world.get<Clock>().step(1000);
    }
    loop.settle(20);
    EXPECT_EQ(done, (std::vector<std::string>{"/first", "silent"}));
}

TEST_F(HttpTest, CancelledRequestsAndGoneListenersHearNothing) {
    answers = {{"/a", page("a")}, {"/b", page("b")}};
    const auto cancelled = get("/a");
    http->cancel(cancelled);
    // Cancelling again must do no harm.
    http->cancel(cancelled);
    {
        Listener gone;
        http->get(address("/b"), {&gone, "gone", [this](HttpAnswer&) { done.emplace_back("gone"); }});
    }
    // There is no answer for this path, so the request is cancelled while the server holds it
    // open.
    const auto running = get("/held");
    loop.settle(20);
    http->cancel(running);
    // A cancelled request leaves nothing behind for the loop to wait for.
    EXPECT_TRUE(loop.settle());
    EXPECT_TRUE(done.empty());

    // The first of two answers that arrive together destroys the one that it came from.
    for (auto url : {"nowhere", "nowhere else"}) {
        http->get(url, {this, url, [this](HttpAnswer&) {
                            done.emplace_back("last");
                            // Both addresses are refused, so two answers are due in the same turn.
                            // After the first callback lets go of the Http, the second must not be
                            // called, and the one delivering them must survive its own callback.
                            http.reset();
                        }});
    }
    EXPECT_TRUE(loop.settle());
    EXPECT_EQ(done, std::vector<std::string>{"last"});
}

}  // namespace
}  // namespace stage
