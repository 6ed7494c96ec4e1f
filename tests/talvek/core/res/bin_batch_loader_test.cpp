/*
 * Checks the order in which a batch of files is asked for, tried again and reported. The loader
 * talks to a real server socket in the same process, which notes each request and leaves it open
 * until the test calls answer. So a test takes turns: waitFor runs the loop until the expected
 * number of requests has come, then answer deals with the oldest. The loader's callbacks only add
 * their names to events, which is compared at the end.
 */
#include "talvek/core/res/bin_batch_loader.h"

#include "stage/event_loop.h"
#include "stage/socket.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

// A loader, and a web server that answers when it is told to.
struct BinBatchLoaderTest : testing::Test, stage::Listener {
    tests::TestWorld home;
    stage::EventLoop& loop = home.world.get<stage::EventLoop>();
    stage::SocketServer server;
    struct Request {
        std::string name;
        std::unique_ptr<stage::Socket> socket;
    };
    std::vector<Request> open;
    std::vector<std::string> asked, events;
    std::size_t mostAtOnce = 0;
    BinBatchLoader loader;

    BinBatchLoaderTest() {
        server.onConnection = {this, "connection", [this](std::unique_ptr<stage::Socket> socket) {
                                   auto& request = open.emplace_back("", std::move(socket));
                                   request.socket->onData = {
                                       this, "data", [this, end = request.socket.get()](auto bytes) {
                                           onRequest(*end, {bytes.begin(), bytes.end()});
                                       }};
                               }};
        loader.progress = {this, "progress", [this] { events.emplace_back("progress"); }};
        loader.complete = {this, "complete", [this] { events.emplace_back("complete"); }};
        const auto fail = [this](const char* name) {
            return BinBatchLoader::Failed(
                this, name,
                [this, name](const std::string&, const stage::HttpAnswer&) { events.emplace_back(name); });
        };
        loader.ioError = fail("ioError");
        loader.securityError = fail("securityError");
    }

    void onRequest(stage::Socket& socket, const std::string& text) {
        const auto request =
            std::ranges::find(open, &socket, [](const auto& one) { return one.socket.get(); });
        // Cuts the name out between "GET /", which is five characters long, and " HTTP". In "GET
        // /file3?UNKNOWN HTTP/1.1" the second part begins at 18, which leaves 13 characters.
        request->name = text.substr(5, text.find(" HTTP") - 5);
        asked.push_back(request->name);
        mostAtOnce = std::max(mostAtOnce, open.size());
    }
    void waitFor(std::size_t requests) {
        // Gives up after 1000 rounds, so a request that never comes fails the test instead of
        // hanging it.
        for (int i = 0; i < 1000 && asked.size() < requests; ++i) loop.settle(2);
        ASSERT_EQ(asked.size(), requests);
    }
    // Answers the oldest request.
    void answer(bool good = true) {
        const std::string page = good ? "HTTP/1.1 200 OK\r\nContent-Length: 1\r\n\r\nx"
                                      : "HTTP/1.1 500 Broken\r\nContent-Length: 0\r\n\r\n";
        // Needs an open request, so waitFor has to come first.
        open.front().socket->write({reinterpret_cast<const std::uint8_t*>(page.data()), page.size()});
        open.front().socket->close();
        open.erase(open.begin());
    }
    // Ends in a slash, since the names are put directly behind it.
    std::string base() const { return "http://127.0.0.1:" + std::to_string(server.port()) + "/"; }
};

TEST_F(BinBatchLoaderTest, LoadsFiveAtATimeAndTriesAgainBehindTheOthers) {
    std::vector<std::string> names;
    for (int i = 0; i < 12; ++i) names.push_back("file" + std::to_string(i));
    loader.load(base(), names);
    int tries = 0;
    for (std::size_t answers = 0; answers < 14; ++answers) {
        // Five are asked for at the start and one more after each answer, up to 13: the twelve
        // files and the second try of file3. That try is answered last of these and fails too, so
        // request 14 comes only after 13 answers.
        waitFor(answers < 13 ? std::min<std::size_t>(5 + answers, 13) : 14);
        // There is a result after eight answers, when 13 requests have gone out and five are still
        // open. It is no sign that the batch is complete; the event is.
        EXPECT_EQ(loader.result() == nullptr, answers < 8);
        // Only requests for file3 raise tries, as the other names end the condition early. Its
        // third try is the first to succeed.
        answer(open.front().name != "file3?UNKNOWN" || ++tries == 3);
    }
    loop.settle();
    EXPECT_EQ(mostAtOnce, 5);
    EXPECT_EQ(asked[12], "file3?UNKNOWN");
    EXPECT_EQ(asked[13], "file3?UNKNOWN");
    // One for each file that has arrived; failed tries report nothing while another one follows.
    EXPECT_EQ(std::ranges::count(events, "progress"), 12);
    EXPECT_EQ(events.size(), 13);
    EXPECT_EQ(events.back(), "complete");
    ASSERT_TRUE(loader.result());
    EXPECT_EQ(loader.result()->size(), 12);
    EXPECT_EQ(loader.result()->back().resName, "file3");
}

TEST_F(BinBatchLoaderTest, IsNeverCompleteWithoutAFileThatFailsThreeTimes) {
    // The loop below counts on one request at a time: the good file, then three tries of the bad
    // one.
    loader.load(base(), {"good", "bad"}, 1);
    for (std::size_t request = 1; request <= 4; ++request) {
        waitFor(request);
        answer(request == 1);
    }
    loop.settle();
    EXPECT_THAT(events, testing::ElementsAre("progress", "ioError"));

    events.clear();
    // A local file instead of a web address is refused with a securityError, and no completion
    // follows.
    BinBatchLoader refused;
    refused.securityError = loader.securityError;
    refused.complete = loader.complete;
    refused.load("file:///etc/", {"hostname"});
    loop.settle();
    EXPECT_THAT(events, testing::ElementsAre("securityError"));
}

}  // namespace
}  // namespace talvek
