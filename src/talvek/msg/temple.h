#pragma once

#include <array>

#include "talvek/msg/records.h"

namespace talvek {

// The player's temple team after a fight.
struct STempleUserInfo : Record {
    std::string userId;
    std::string userName;
    int32_t userLevel = 0;
    int32_t fightingNum = 0;
    int32_t officialRank = 0;
    std::vector<std::shared_ptr<SHeroInfo>> tacticalSlots;  // by position, null where nothing changed
    TALVEK_RECORD(STempleUserInfo, Record, "2043001", nullable(userId), nullable(userName), userLevel,
                  fightingNum, officialRank, tacticalSlots)
};

// A floor's fight to replay. It comes inside STempleBeginFightResponse, whose `status` says who won.
struct STempleFightRecord : NetMessage {
    enum Code : int32_t {
        FAIL_INTERNAL_SERVER_ERROR = 1,
        ERROR_USER_TEMPLE_DATA_NOT_FOUND = 2,
        FAIL_NO_RECORD_FOUND = 3,
    };
    bool bWin = true;
    std::vector<std::shared_ptr<SHeroInfo>> selfInfos;
    std::vector<std::shared_ptr<SHeroInfo>> enemyInfos;
    int32_t maxRound = 30;
    std::vector<std::shared_ptr<SBattleLeaderSkillInfo>> leaderSequence;
    std::vector<std::shared_ptr<SBattleResultInfo>> sequence;
    int32_t code = FAIL_INTERNAL_SERVER_ERROR;  // nobody reads it
    STempleFightRecord() : NetMessage(MessageType::S_TEMPLE_FIGHT_RECORD) {}
    TALVEK_RECORD(STempleFightRecord, NetMessage, "1043012", bWin, selfInfos, enemyInfos, maxRound,
                  leaderSequence, sequence, code)
};

// Fights the current floor.
struct CTempleBeginFightRequest : NetMessage {
    std::string currInstanceId;  // both as SInitUserTempleResponse gave them
    bool isNewTempleBattle = false;
    CTempleBeginFightRequest() : NetMessage(MessageType::C_TEMPLE_BEGIN_FIGHT_REQUEST_MSG) {}
    static constexpr std::array answers{MessageType::S_TEMPLE_BEGIN_FIGHT_RESPONSE_MSG};
    TALVEK_RECORD(CTempleBeginFightRequest, NetMessage, "1043001", nullable(currInstanceId),
                  isNewTempleBattle)
};

struct STempleBeginFightResponse : NetMessage {
    enum Result : int32_t { SUCCESS = 0, FAIL = 1 };
    std::string uuid;
    std::string instId;  // the floor fought
    int32_t bResult = SUCCESS;
    bool status = false;             // the floor was won
    int32_t usedBattleTime = 0;      // runs used today
    int32_t usedResurgenceTime = 0;  // revives used in this run
    std::string reinforcementId;     // who fought along, if anybody did
    std::shared_ptr<STempleFightRecord> record;
    std::shared_ptr<STempleUserInfo> uInfo = std::make_shared<STempleUserInfo>();
    STempleBeginFightResponse() : NetMessage(MessageType::S_TEMPLE_BEGIN_FIGHT_RESPONSE_MSG) {}
    TALVEK_RECORD(STempleBeginFightResponse, NetMessage, "1043002", nullable(uuid), nullable(instId), bResult,
                  status, usedBattleTime, usedResurgenceTime, reinforcementId, record, uInfo)
};

// Claims a cleared floor's rewards.
struct CUserGetTempleRewardRequest : NetMessage {
    std::string instId;
    CUserGetTempleRewardRequest() : NetMessage(MessageType::C_USER_GET_REWARD_REQUEST) {}
    static constexpr std::array answers{MessageType::S_USER_GET_REWARD_RESPONSE};
    TALVEK_RECORD(CUserGetTempleRewardRequest, NetMessage, "1043003", nullable(instId))
};

struct SUserGetTempleRewardResponse : NetMessage {
    enum Status : int32_t { USER_GET_SUCCESS = 0, USER_GET_FAIL = 1 };
    int32_t status = USER_GET_SUCCESS;
    std::string instanceId;
    std::vector<std::shared_ptr<SUserRewardInfo>> randomInfos;  // from the floor's random box
    std::vector<std::shared_ptr<SUserRewardInfo>> basicInfos;   // from its certain drops
    bool isShowNetBattle = false;                               // the run ends here
    SUserGetTempleRewardResponse() : NetMessage(MessageType::S_USER_GET_REWARD_RESPONSE) {}
    TALVEK_RECORD(SUserGetTempleRewardResponse, NetMessage, "1043004", status, nullable(instanceId),
                  randomInfos, basicInfos, isShowNetBattle)
};

// The player has confirmed the temple team. No answer comes.
struct CChangeBattleArrayRequest : NetMessage {
    std::vector<std::string> tacticalList;  // a hero's uuid for each position, empty for a free one
    CChangeBattleArrayRequest() : NetMessage(MessageType::C_CHANGE_BATTLE_ARRAY_REQUEST) {}
    TALVEK_RECORD(CChangeBattleArrayRequest, NetMessage, "1043005", nullable(tacticalList))
};

// Buys one more run for today.
struct CBuyTempleBattleTimeRequest : NetMessage {
    CBuyTempleBattleTimeRequest() : NetMessage(MessageType::C_BUY_BATTLE_TIME_REQUEST) {}
    static constexpr std::array answers{MessageType::S_BUY_BATTLE_TIME_RESPONSE};
    TALVEK_RECORD(CBuyTempleBattleTimeRequest, NetMessage, "1043007")
};

struct SBuyTempleBattleTimeResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        FAIL_CASH_NOT_ENOUGH = 1,
        FAIL_TIME_NOT_ENOUGH = 2,  // no purchases left today
        FAIL_VIP_LEVEL_NOT_ENOUGH = 3,
        FAIL_OTHER = 4,
    };
    int32_t uBoughtTempleBattleTimes = 0;  // today, this one included
    int32_t uCash = 0;                     // the player's cash after
    int32_t status = SUCCESS;
    SBuyTempleBattleTimeResponse() : NetMessage(MessageType::S_BUY_BATTLE_TIME_RESPONSE) {}
    TALVEK_RECORD(SBuyTempleBattleTimeResponse, NetMessage, "1043008", uBoughtTempleBattleTimes, uCash,
                  status)
};

// Starts a new run, or asks how the current one stands.
struct CInitUserTempleRequest : NetMessage {
    bool isInitNewBattle = false;
    CInitUserTempleRequest() : NetMessage(MessageType::C_INIT_TEMPLE_PANEL_REQUEST) {}
    static constexpr std::array answers{MessageType::S_INIT_TEMPLE_PANEL_RESPONSE};
    TALVEK_RECORD(CInitUserTempleRequest, NetMessage, "1043009", isInitNewBattle)
};

struct SInitUserTempleResponse : NetMessage {
    enum Status : int32_t { SUCCESS = 0, FAIL = 1 };
    int32_t status = SUCCESS;
    int32_t fightingNumber = 0;
    int32_t currInstIndex = 0;  // the current floor, counted from 1
    int32_t totalInstCount = 0;
    std::string currTempleInstId;
    std::vector<std::shared_ptr<SHeroInfo>> tacticalSlots;  // the floor's guards
    bool isShowRewards = false;                             // the floor is cleared, its rewards wait
    int32_t usedBattleTime = 0;                             // runs used today
    int32_t boughtTempleBattleTimes = 0;                    // runs bought today
    int32_t usedResurgenceTimes = 0;                        // revives used in this run
    std::vector<std::shared_ptr<SHeroInfo>> heroSlots;      // the player's team by position, as it is now
    bool isShowTacticalFriendPanel = false;                 // a reinforcement is picked before the fight
    bool isNewBattle = false;
    std::map<std::string, bool> tInstanceInfo;  // floors cleared in this run
    bool usedLastResuTime = false;
    bool lastBattleStatus = false;  // the last fight was won
    SInitUserTempleResponse() : NetMessage(MessageType::S_INIT_TEMPLE_PANEL_RESPONSE) {}
    TALVEK_RECORD(SInitUserTempleResponse, NetMessage, "1043010", status, fightingNumber, currInstIndex,
                  totalInstCount, nullable(currTempleInstId), tacticalSlots, isShowRewards, usedBattleTime,
                  boughtTempleBattleTimes, usedResurgenceTimes, heroSlots, isShowTacticalFriendPanel,
                  isNewBattle, tInstanceInfo, usedLastResuTime, lastBattleStatus)
};

}  // namespace talvek
