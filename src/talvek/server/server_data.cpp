/*
 * Finds servers in the installed list and the update page for the running platform. The lookups
 * give null when nothing fits, so callers must check.
 */
#include "talvek/server/server_data.h"

#include <algorithm>

#include "talvek/core/util/properties.h"
#include "talvek/game/constant.h"
#include "talvek/ui/pregame/select_server_ui_data.h"

namespace talvek {

SelectServerUIData ServerData::readUiData(bool isCurrent) const {
    SelectServerUIData view;
    view.id = id;
    view.name = name;
    view.areaName = areaName;
    view.index = index;
    view.type = type;
    view.status = status;
    view.isCurrent = isCurrent;
    return view;
}

std::string ServerCDN::updateUrl() const {
    // A platform without an entry of its own gets the general page.
    const auto own = platformUpdates.find(Constant::run().CLIENT_CURRENT_PLATFORM.value_or(""));
    return own == platformUpdates.end() ? update : own->second;
}

std::shared_ptr<const ServerData> ServerManager::readNewServer() const {
    const auto isNew = [](const auto& entry) {
        return entry.second && entry.second->type == Constant::TYPE_NEW;
    };
    auto found = std::ranges::find_if(mapDesignData, isNew);
    // Without a new server the first entry of the map serves instead. `found` is still at the end
    // only when the list is empty.
    if (found == mapDesignData.end()) found = mapDesignData.begin();
    return found == mapDesignData.end() ? nullptr : found->second;
}

std::shared_ptr<const ServerData> ServerManager::readServerDataById(const std::string& id) const {
    const auto found = mapDesignData.find(id);
    return found == mapDesignData.end() ? nullptr : found->second;
}

std::shared_ptr<const ServerData> ServerManager::readLastLoginServerData() const {
    // Null both for a player with no stored login and for a stored server that has left the list.
    const Value id = Properties::instance().getProperty(Constant::LAST_LOGIN_SERVER_ID);
    return id.isNull() ? nullptr : readServerDataById(id.text());
}

}  // namespace talvek
