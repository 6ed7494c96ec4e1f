#pragma once

#include <optional>

#include "sandbox/game_server.h"
#include "sandbox/resource_server.h"
#include "stage/driver.h"
#include "stage/files.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/login/credential_store.h"
#include "talvek/talvek_shell.h"
#include "tests/support/strict_test.h"
#include "tests/support/test_world.h"

namespace tests {

// The whole client from its first frame on, with both practice servers beside it. What the servers offer and
// what the device has stored outlives a restart of the client.
struct StartFixture : StrictTest {
    StartFixture();
    ~StartFixture() override;
    void TearDown() override;

    // A client that is started, or started anew.
    void start();
    // On to the cover that waits for a tap.
    void startToCover();
    void logIn(const std::string& account, const std::string& password);
    std::string shown(std::string_view path) { return client->driver.text(path); }

    // Files of the resource server, of the installation and of the device.
    void offer(const std::string& path, std::string_view content) const { write(resources / path, content); }
    void install(const std::string& path, std::string_view content) const { write(game / path, content); }
    void store(const std::string& path, std::string_view content) const { write(storage / path, content); }
    std::string stored(const std::string& path) const;  // empty without such a file
    // The design data of the installation, changed.
    template <class Manager, class Change>
    std::string changed(const std::string& path, const Change& change) const {
        const auto bytes = stage::Files(game, {}).read(path);
        const auto manager = talvek::AMFSerializer::deserialize(*bytes).record<Manager>();
        change(*manager);
        const auto written = talvek::AMFSerializer::serialize(*manager);
        return {written.begin(), written.end()};
    }
    // What the client has asked the resource server for, in the order of the paths.
    std::vector<std::string> downloads() const;

    struct Client {
        explicit Client(StartFixture& fixture);
        stage::World world;
        stage::Stage& stage;
        stage::Driver driver;
        sandbox::GameServer server;
        sandbox::ResourceServer resources;
        std::optional<talvek::TalvekShell> shell;
    };

    static void write(const std::filesystem::path& file, std::string_view content);

    const std::filesystem::path folder, game, resources, storage;
    stage::WorldSettings::Profile profile = stage::WorldSettings::Profile::desktop;
    Audience audience = usualAudience();
    std::shared_ptr<talvek::CredentialStore> secrets = std::make_shared<talvek::CredentialStore>();
    std::unique_ptr<Client> client;
};

}  // namespace tests
