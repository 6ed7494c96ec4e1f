/*
 * Gives a test a whole client with its own copy of the game, a storage folder and two local
 * servers. The folders belong to the fixture and the running parts to Client, so start can replace
 * the client while files and stored credentials remain. Files for a start have to be written
 * before it, since Client ends its constructor by launching the shell.
 */
#include "tests/support/start_fixture.h"

#include <algorithm>
#include <fstream>

#include <unistd.h>

#include "stage/clock.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/game/constant.h"
#include "talvek/server/server_data.h"

namespace tests {

namespace fs = std::filesystem;

namespace {

// Beside the built game, whose files it shares.
fs::path freshStartFolder() {
    // The process id keeps tests that run side by side apart, the count those within one process.
    static int count = 0;
    return fs::absolute("start-test-" + std::to_string(getpid()) + "-" + std::to_string(count++));
}

std::string serverList(std::uint16_t port, std::uint16_t httpPort) {
    using namespace talvek;
    const auto server = [&](const char* id, int index, const char* type) {
        auto made = std::make_shared<ServerData>();
        made->id = id;
        made->name = std::string("Server ") + id;
        made->index = index;
        made->ip = "127.0.0.1";
        made->port = port;
        made->type = type;
        made->status = Constant::STATUS_GOOD;
        return made;
    };
    ServerManager servers;
    servers.mapDesignData["old"] = server("old", 1, "");
    servers.mapDesignData["fresh"] = server("fresh", 3, Constant::TYPE_NEW);
    servers.mapDesignData["good"] = server("good", 2, Constant::TYPE_RECOMMEND);
    servers.cdn = std::make_shared<ServerCDN>();
    servers.cdn->cdn = "http://127.0.0.1:" + std::to_string(httpPort) + "/";
    servers.cdn->update = "https://example.com/talvek";
    const auto bytes = AMFSerializer::serialize(servers);
    // Copied by iterators, so zero bytes in the serialized data don't cut the string short.
    return {bytes.begin(), bytes.end()};
}

}  // namespace

StartFixture::StartFixture()
    : folder(freshStartFolder()),
      game(folder / "game"),
      resources(folder / "resources"),
      storage(folder / "storage") {
    fs::create_directories(folder);
    // Hard links spare copying the contents, but a linked file is the built game's own. It may be
    // removed or replaced here, never written into.
    fs::copy(TALVEK_GAME, game, fs::copy_options::recursive | fs::copy_options::create_hard_links);
    fs::remove(game / "swfs/announcement.clip");  // else every experienced player reads the news first
    install("versions/codeVersion", "googleplay_en=1.0.7\n1.0.5\n");
    install("versions/version", "v1\n");
    offer("versions/codeVersion", "googleplay_en=1.0.7\n");
    offer("versions/version", "v1\n");
}

void StartFixture::TearDown() {
    // Compared here because the client must still be running; a test that never started one has no
    // player to compare.
    if (client) checkPlayer(client->server, client->driver);
    checkComplaints();
}

StartFixture::~StartFixture() {
    // The client goes first, so its servers and world are gone before their folder is deleted.
    client.reset();
    std::error_code ignored;
    fs::remove_all(folder, ignored);
}

// In place of the file, which may be shared with the built game.
void StartFixture::write(const fs::path& file, std::string_view content) {
    fs::create_directories(file.parent_path());
    // Writing through a hard link would empty the built game's file as well. With the name
    // removed, the stream makes a new file; a missing file is no error here.
    fs::remove(file);
    std::ofstream(file, std::ios::binary) << content;
}

std::string StartFixture::stored(const std::string& path) const {
    const auto text = stage::Files(storage, {}).readText(path);
    return text ? *text : "";
}

std::vector<std::string> StartFixture::downloads() const {
    auto asked = client->resources.requestedPaths();
    std::ranges::sort(asked);
    return asked;
}

StartFixture::Client::Client(StartFixture& fixture)
    : world({fixture.game, fixture.storage, fixture.profile, fixture.audience}),
      stage([this]() -> stage::Stage& {
          if (world.settings.audience != Audience::nobody) keepDriver();
          world.get<stage::Clock>().step(0);
          auto& opened = world.get<stage::Stage>();
          opened.open({"", 640, 960, stage::Stage::Window::Screen::none});
          return opened;
      }()),
      driver(stage),
      server(0, fixture.folder / "players"),
      resources(fixture.resources) {
    const auto http = "http://127.0.0.1:" + std::to_string(resources.port()) + "/";
    // The ports are known once both servers exist, so this is written anew at each start and
    // replaces a list that a test installed earlier.
    fixture.install("data_bin/ServerManager", serverList(server.port(), resources.port()));
    fixture.install("settings/servers.json", R"({"serverIdx": 0, "servers": [{"serverIP": "127.0.0.1",
        "serverPort": )" + std::to_string(server.port()) +
                                                 R"(, "cdnURL": ")" + http + R"("}]})");
    fixture.watchForComplaints();
    driver.picturesFolder = picturesFolder();
    // The same store is given to each client, which lets credentials outlive a restart.
    world.put(fixture.secrets);
    shell.emplace();
}

void StartFixture::start() {
    // Without this, the new client would be built while the old one still lived, as the assignment
    // drops the old one last.
    client.reset();
    client = std::make_unique<Client>(*this);
}

void StartFixture::startToCover() {
    start();
    client->driver.waitFor("PanelCover.aniStartGame");
}

void StartFixture::logIn(const std::string& account, const std::string& password) {
    auto& driver = client->driver;
    driver.tap("btn_login");
    driver.type("inputAccount", account);
    driver.type("inputPassword", password);
    driver.tap("PanelAccountInput.login");
    driver.step(100);
    // 320 is the middle of the stage, which is 640 wide.
    driver.tap(stage::Point{320, 300});
}

}  // namespace tests
