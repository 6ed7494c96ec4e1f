/*
 * Keeps the list of known game servers in the current World.
 */
#include "talvek/game/server_info.h"

#include <deque>

#include "stage/world.h"

namespace talvek {
namespace {

struct ServerInfos {
    // A deque, since appending leaves its elements in place and the pointers from getServerInfo
    // valid.
    std::deque<ServerInfo> all;
};

std::deque<ServerInfo>& infos() {
    return stage::World::current().get<ServerInfos>().all;
}

}  // namespace

const ServerInfo* ServerInfo::getServerInfo(std::size_t idx) {
    return idx < infos().size() ? &infos()[idx] : nullptr;
}

void ServerInfo::insertServerInfos(const std::string& ip, std::uint16_t port, const std::string& cdn) {
    infos().push_back({ip, port, cdn});
}

}  // namespace talvek
