#pragma once

#include <cstdint>
#include <string>

namespace talvek {

// Where a game server is, and the resource server that belongs to it.
struct ServerInfo {
    std::string serverIP;
    std::uint16_t serverPort = 8080;
    std::string cdnURL;  // ends in "/"

    // The servers for the time before the player has chosen one; GameMain fills the list. Null beyond its
    // end.
    static const ServerInfo* getServerInfo(std::size_t idx = 0);
    static void insertServerInfos(const std::string& ip, std::uint16_t port, const std::string& cdn);
};

}  // namespace talvek
