#pragma once

#include "talvek/core/data/data_manager.h"

// Where the game can be played: the servers to choose from, and the resource server that brings updates. The
// list is the first file that the client reads.
namespace talvek {

struct ServerData : DesignData {
    std::string name;
    std::string areaName;
    int32_t index = 0;  // the highest comes first in the list
    std::string ip;
    int32_t port = 0;
    std::string type;    // Constant::TYPE_NEW or TYPE_RECOMMEND, or nothing special
    std::string status;  // Constant::STATUS_…; anything else counts as good
    TALVEK_RECORD(ServerData, DesignData, "talvek.server.ServerData", name, areaName, index, ip, port, type,
                  status)
};

// The resource server. Bases end with "/".
struct ServerCDN : Record {
    std::string cdn;
    std::string update;                                  // the page that has a newer program
    std::map<std::string, std::string> platformUpdates;  // and where a channel has one of its own
    std::vector<std::string> backupCdnList;

    std::string updateUrl() const;

    TALVEK_RECORD(ServerCDN, Record, "talvek.server.ServerCDN", cdn, update, platformUpdates, backupCdnList)
};

struct ServerManager : DataManager<ServerManager, ServerData> {
    std::shared_ptr<ServerCDN> cdn;

    std::string currentCdnUrl;  // the base that has answered; empty before

    // Any server where none is marked as new; null without servers.
    std::shared_ptr<const ServerData> readNewServer() const;
    std::shared_ptr<const ServerData> readServerDataById(const std::string& id) const;
    std::shared_ptr<const ServerData> readLastLoginServerData() const;

    TALVEK_RECORD(ServerManager, DataManager, "talvek.server.ServerManager", cdn)

  protected:
    void takeOver(ServerManager& former) override { currentCdnUrl = former.currentCdnUrl; }
};

}  // namespace talvek
