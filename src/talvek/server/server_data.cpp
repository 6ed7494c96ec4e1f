#include "talvek/server/server_data.h"

#include "talvek/core/util/properties.h"
#include "talvek/game/constant.h"

namespace talvek {

std::string ServerCDN::updateUrl() const {
    const auto found = platformUpdates.find(Constant::run().CLIENT_CURRENT_PLATFORM.value_or(""));
    return found == platformUpdates.end() ? update : found->second;
}

std::shared_ptr<const ServerData> ServerManager::readNewServer() const {
    std::shared_ptr<const ServerData> any;
    for (const auto& [id, server] : mapDesignData) {
        if (!server) continue;
        if (server->type == Constant::TYPE_NEW) return server;
        any = server;
    }
    return any;
}

std::shared_ptr<const ServerData> ServerManager::readServerDataById(const std::string& id) const {
    const auto found = mapDesignData.find(id);
    return found == mapDesignData.end() ? nullptr : found->second;
}

std::shared_ptr<const ServerData> ServerManager::readLastLoginServerData() const {
    return readServerDataById(Properties::instance().getProperty(Constant::LAST_LOGIN_SERVER_ID).text());
}

}  // namespace talvek
