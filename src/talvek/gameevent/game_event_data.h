#pragma once

#include "talvek/monster/monster_data.h"

// Timed events that the server runs and pays. The client only announces them, by the device's clock.
namespace talvek {

struct ActivityInfoUiData;

struct GameEventData : DesignData {
    std::string name;
    std::string description;
    int32_t type = 0;                   // see ActivityInfoUiData
    std::vector<std::string> serverId;  // zones, or "all" as the first entry
    int32_t index = 0;
    std::string beginTime;  // "2014-06-01 10:00:00"
    std::string endTime;
    std::vector<std::shared_ptr<RewardData>> clientReward;

    // Not a number for what is no date: such an event never begins, or never ends.
    double readBeginTimeNumber() const;
    double readEndTimeNumber() const;
    bool isOpen() const;  // has begun, even if it is over
    bool isLocalServerId() const;
    ActivityInfoUiData readUiData() const;

    TALVEK_RECORD(GameEventData, DesignData, "talvek.gameevent.GameEventData", name, description, type,
                  serverId, index, beginTime, endTime, clientReward)
};

struct GameEventManager : DataManager<GameEventManager, GameEventData> {
    // Those of the player's zone that haven't ended: the running ones first, then by index and id.
    std::vector<std::shared_ptr<const GameEventData>> readOpenGameEventDatas() const;
    int32_t readOpeningGameEventDataAmount() const;  // the running ones

    TALVEK_RECORD(GameEventManager, DataManager, "talvek.gameevent.GameEventManager")
};

}  // namespace talvek
