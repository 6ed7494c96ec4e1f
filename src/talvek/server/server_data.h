#pragma once

#include "talvek/core/data/data_manager.h"

namespace talvek {

struct SelectServerUIData;

// A game server that the player can choose. Its type and status are among Constant's.
struct ServerData : DesignData {
    std::string name;
    std::string areaName;
    int32_t index = 0;  // the highest is listed first
    std::string ip;
    int32_t port = 0;
    std::string type;
    std::string status;

    SelectServerUIData readUiData(bool isCurrent = false) const;

    TALVEK_RECORD(ServerData, DesignData, "talvek.server.ServerData", name, areaName, index, ip, port, type,
                  status)
};

// Where updates, pictures and fonts come from. Addresses end in "/".
struct ServerCDN : Record {
    std::string cdn;
    std::string update;  // the page where a new version of the program is found
    std::map<std::string, std::string> platformUpdates;  // the pages of channels that have one of their own
    std::vector<std::string> backupCdnList;              // asked in this order when `cdn` doesn't answer

    std::string updateUrl() const;

    TALVEK_RECORD(ServerCDN, Record, "talvek.server.ServerCDN", cdn, update, platformUpdates, backupCdnList)
};

// The list of servers that the game was installed with. It is read before anything is asked of the network.
struct ServerManager : DataManager<ServerManager, ServerData> {
    std::shared_ptr<ServerCDN> cdn;
    std::string currentCdnUrl;  // the resource server that has answered; empty until then

    // The server for a player who hasn't chosen one yet. Null when the list is empty.
    std::shared_ptr<const ServerData> readNewServer() const;
    std::shared_ptr<const ServerData> readServerDataById(const std::string& id) const;
    std::shared_ptr<const ServerData> readLastLoginServerData() const;

    TALVEK_RECORD(ServerManager, DataManager, "talvek.server.ServerManager", cdn)

  protected:
    void takeOver(ServerManager& former) override { currentCdnUrl = former.currentCdnUrl; }
};

}  // namespace talvek
