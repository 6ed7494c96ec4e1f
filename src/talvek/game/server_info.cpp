#include "talvek/game/server_info.h"

#include <nlohmann/json.hpp>

#include "stage/files.h"
#include "stage/log.h"

namespace talvek {

ServerInfos::ServerInfos() {
    const auto text = stage::Files().readText("settings/servers.json", stage::Files::Folder::installation);
    if (!text) return;
    try {
        const auto settings = nlohmann::json::parse(*text);
        for (const auto& server : settings.at("servers")) {
            all.push_back({server.at("serverIP"), server.at("serverPort"), server.at("cdnURL")});
        }
        settings.at("serverIdx").get_to(serverIdx);
    } catch (const nlohmann::json::exception& error) {
        stage::log(stage::LogLevel::error, std::string("settings/servers.json: ") + error.what());
    }
}

}  // namespace talvek
