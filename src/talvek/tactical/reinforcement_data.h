#pragma once

#include "talvek/core/data/data_manager.h"
#include "talvek/core/random_box.h"

// Reinforcements: the leader heroes that other players lend for one battle.
namespace talvek {

class Hero;
struct SReinforcementInfo;
struct TacticalFriendUiData;

struct ReinforcementOption : Record {
    int32_t baseLoyalty = 0;  // what a won battle brings, and more for a friend's hero or a stranger's
    int32_t friendLoyalty = 0;
    int32_t nonFriendLoyalty = 0;
    std::vector<Value> resetLoyaltyTime;
    int32_t assistUserLevel = 30;
    double assistMinProbability = 0.3;
    double assistMaxProbability = 0.7;
    int32_t maxAmount = 20;
    int32_t refreshAmount = 10;  // with fewer offers the client asks for more
    int32_t friendMinAmount = 5;
    int32_t userCatchOffsetMinLevel = -10;
    int32_t userCatchOffsetMaxLevel = 10;
    int32_t npcOffsetMinLevel = -15;
    int32_t npcOffsetMaxLevel = 15;
    int32_t npcMinLevel = 10;
    int32_t npcMaxLevel = 999;
    int32_t multiple = 1;
    int32_t maxCash = 50;
    int32_t resetTime = 0;
    std::vector<Value> refreshCash;

    int32_t readLoyalty(int32_t reinforcementType) const;

    TALVEK_RECORD(ReinforcementOption, Record, "talvek.tactical.ReinforcementOption", baseLoyalty,
                  friendLoyalty, nonFriendLoyalty, resetLoyaltyTime, assistUserLevel, assistMinProbability,
                  assistMaxProbability, maxAmount, refreshAmount, friendMinAmount, userCatchOffsetMinLevel,
                  userCatchOffsetMaxLevel, npcOffsetMinLevel, npcOffsetMaxLevel, npcMinLevel, npcMaxLevel,
                  multiple, maxCash, resetTime, refreshCash)
};

struct ReinforcementNpcCondition : Record {
    int32_t maxUserLevel = 0;
    std::vector<std::string> npcLibId;
    TALVEK_RECORD(ReinforcementNpcCondition, Record, "talvek.tactical.ReinforcementNpcCondition",
                  maxUserLevel, npcLibId)
};

struct ReinforcementNpcLibData : DesignData {
    std::shared_ptr<RandomBox> lib;
    TALVEK_RECORD(ReinforcementNpcLibData, DesignData, "talvek.tactical.ReinforcementNpcLibData", lib)
};

// An offer of the server; its id is the player's who lends the hero.
struct ReinforcementDData {
    std::string id;
    std::string gamerTag;
    std::string name;
    int32_t level = 0;
    std::shared_ptr<Hero> heroLeader;
    int32_t type = 0;  // a reinforcement type of Constant

    void initByMsgData(const SReinforcementInfo& info);
    TacticalFriendUiData readUiData() const;
};

struct ReinforcementManger : SingletonManager<ReinforcementManger> {
    std::vector<std::shared_ptr<ReinforcementNpcCondition>> reinforcementNpcConditions;
    std::shared_ptr<ReinforcementOption> option = std::make_shared<ReinforcementOption>();

    std::vector<std::shared_ptr<ReinforcementDData>> reinforcements;  // the offers held now

    void initByMsgData(const std::vector<std::shared_ptr<SReinforcementInfo>>& offers);
    std::shared_ptr<Hero> readHero(std::string_view heroId) const;
    // Takes out the offer that a battle has used, and its hero out of the player's battle order.
    std::shared_ptr<ReinforcementDData> removeReinforcement(std::string_view userId);

    TALVEK_RECORD(ReinforcementManger, SingletonManager, "talvek.tactical.ReinforcementManger",
                  reinforcementNpcConditions, option)
};

}  // namespace talvek
