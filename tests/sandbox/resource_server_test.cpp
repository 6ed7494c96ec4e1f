/*
 * Starts a ResourceServer on a temporary folder and fetches paths from it over HTTP. The `get`
 * helper joins status and body into one string, after settling the event loop so that the answer
 * has come.
 */
#include "sandbox/resource_server.h"

#include <fstream>

#include "stage/http.h"
#include "tests/support/test_world.h"

namespace sandbox {
namespace {

TEST(ResourceServer, ServesTheFilesOfItsFolderAndNoOthers) {
    tests::TestWorld home;
    std::filesystem::create_directories(home.folder / "served/versions");
    std::ofstream(home.folder / "served/versions/new version") << "1.0.7";
    std::ofstream(home.folder / "secret") << "secret";
    const ResourceServer server(home.folder / "served");

    stage::Http http;
    stage::Listener listener;
    const auto get = [&](const std::string& path) {
        std::string result;
        http.get("http://127.0.0.1:" + std::to_string(server.port()) + path,
                 {&listener, "done", [&](stage::HttpAnswer& answer) {
                      result = std::to_string(answer.status) + " " +
                               std::string(answer.bytes.begin(), answer.bytes.end());
                  }});
        EXPECT_TRUE(home.world.get<stage::EventLoop>().settle());
        return result;
    };
    EXPECT_EQ(get("/versions/new%20version?time=5"), "200 1.0.7");
    EXPECT_EQ(get("/versions/none"), "404 ");
    // %2e%2e is an encoded "..". The file does exist beside the served folder, so the 404 comes
    // from the path being refused.
    EXPECT_EQ(get("/%2e%2e/secret"), "404 ");
    EXPECT_EQ(get("/versions/new%20version"), "200 1.0.7");
    // Paths under versions/ now fail although the file is there, while others are answered as
    // before.
    server.faults().failing = {"versions/"};
    EXPECT_EQ(get("/versions/new%20version"), "503 ");
    EXPECT_EQ(get("/none"), "404 ");
}

}  // namespace
}  // namespace sandbox
