#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace talvek {

// Where a game server is, and the resource server that belongs to it.
struct ServerInfo {
    std::string serverIP;
    std::uint16_t serverPort = 8080;
    std::string cdnURL;  // ends in "/"
};

// The servers for the time before the player has chosen one. They stand in "settings/servers.json" of the
// installation; no address stands in the code.
struct ServerInfos {
    ServerInfos();  // reads the file

    std::vector<ServerInfo> all;
    std::size_t serverIdx = 0;  // the one in use
};

}  // namespace talvek
