/*
 * Checks which server readNewServer offers as the list fills up, and which address a ServerCDN
 * gives for updates. Each test builds its own TestWorld and then works on local objects.
 */
#include "talvek/server/server_data.h"

#include "talvek/game/constant.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

TEST(ServerManager, FindsAServerForEverybody) {
    const tests::TestWorld world;
    ServerManager servers;
    EXPECT_EQ(servers.readNewServer(), nullptr);
    servers.mapDesignData["a"] = std::make_shared<ServerData>();
    servers.mapDesignData["a"]->type = Constant::TYPE_RECOMMEND;
    servers.mapDesignData["b"] = std::make_shared<ServerData>();
    // Neither entry is marked as new yet, so the call has to fall back to some server; which one
    // is left open.
    EXPECT_NE(servers.readNewServer(), nullptr) << "none is new";
    servers.mapDesignData["b"]->type = Constant::TYPE_NEW;
    EXPECT_EQ(servers.readNewServer(), servers.readServerDataById("b"));
    EXPECT_EQ(servers.readServerDataById(" b"), nullptr);
}

TEST(ServerManager, EachChannelMayHaveItsOwnUpdatePage) {
    const tests::TestWorld world;
    Constant::run().CLIENT_CURRENT_PLATFORM = Constant::CLIENT_PLATFORM_GOOGLEPLAY_EN;
    ServerCDN cdn;
    cdn.update = "general";
    cdn.platformUpdates["another"] = "theirs";
    // An entry for another platform must not count, so the general address stands in.
    EXPECT_EQ(cdn.updateUrl(), "general");
    cdn.platformUpdates[Constant::CLIENT_PLATFORM_GOOGLEPLAY_EN] = "ours";
    EXPECT_EQ(cdn.updateUrl(), "ours");
}

}  // namespace
}  // namespace talvek
