#pragma once

#include "talvek/core/data/data_manager.h"

namespace talvek {

struct SystemMoreGameUiData;

// Another game, which the system screen promotes.
struct MoreGameData : DesignData {
    std::string name;
    std::string description;
    std::string iconClipName;  // a clip file of game/, without its suffix
    std::string gameUrl;

    SystemMoreGameUiData readUiData() const;

    TALVEK_RECORD(MoreGameData, DesignData, "talvek.system.MoreGameData", name, description, iconClipName,
                  gameUrl)
};

struct MoreGameManager : DataManager<MoreGameManager, MoreGameData> {
    std::vector<SystemMoreGameUiData> readMapUiData() const;  // in the order of their ids

    TALVEK_RECORD(MoreGameManager, DataManager, "talvek.system.MoreGameManager")
};

}  // namespace talvek
