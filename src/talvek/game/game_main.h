#pragma once

#include <memory>
#include <optional>
#include <string>

#include "talvek/game/server_info.h"

namespace talvek {

class IPlatformManager;
class TCPLink;
class User;

// What the whole client reaches through one object: the link to the game server, the player, the shop that
// the game came from. It also sets the game up once everything is downloaded: reads the design data, and
// connects modules, messages and screens.
class GameMain {
  public:
    static GameMain& instance();

    // Does nothing at all for a channel that has no manager.
    IPlatformManager& platformManager();
    TCPLink& link() const;
    User& user() const;

    // The quality of the pictures: 0 high, 1 medium, 2 low.
    int quality() const { return quality_; }
    void setQuality(int quality);

    // Reads the servers that the game was installed with.
    void initServerInfos();
    // The server that the player has chosen, or the one to begin with.
    ServerInfo serverInfo() const;
    void setSelectedServerInfo(ServerInfo info) { selectedServerInfo_ = std::move(info); }

    // Sets the game up at the start, and again after each later update: the new data then takes the place of
    // the old.
    void initGame();
    // Another player logs in. The last one's state, modules, screens and unsent requests go.
    void forgetPlayer();

  private:
    void loadDesignData();
    void connectModules();

    std::shared_ptr<IPlatformManager> platformManager_;
    int quality_ = 0;
    std::size_t serverIdx_ = 0;
    std::optional<ServerInfo> selectedServerInfo_;
};

}  // namespace talvek
