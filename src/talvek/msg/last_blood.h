#pragma once

#include <array>

#include "talvek/msg/player_state.h"

namespace talvek {

// One fight of a wave, as the server fought it for the player.
struct SLastBFightResultInfo : Record {
    std::string date;  // with `wave` and `round` it names the fight's record
    int32_t wave = 1;
    int32_t round = 1;
    bool bWin = false;
    int32_t roundLeft = 0;  // fights left in the wave
    int32_t roundUsed = 0;
    int32_t comboWinTimes = 0;  // the win streak after this fight
    std::string opponentId;
    std::string opponentName;
    int32_t exp = 0;  // this and the next three are gains
    int32_t money = 0;
    int32_t pvpPoint = 0;
    int32_t comboPvpPt = 0;     // the streak's bonus points
    int32_t pvpPtCurrent = 0;   // the event's points after this fight
    int32_t pvpPtCurrWeek = 0;  // the week's points after this fight
    bool isNew = true;          // not shown yet
    TALVEK_RECORD(SLastBFightResultInfo, Record, "2015001", nullable(date), wave, round, bWin, roundLeft,
                  roundUsed, comboWinTimes, nullable(opponentId), nullable(opponentName), exp, money,
                  pvpPoint, comboPvpPt, pvpPtCurrent, pvpPtCurrWeek, isNew)
};

// A row of the week's rank list.
struct SLastBRankInfo : Record {
    std::string userId;
    std::string userName;
    int32_t index = -1;  // the place as the server numbers it
    int32_t pvpPt = 0;
    std::shared_ptr<SHeroInfo> leader;
    TALVEK_RECORD(SLastBRankInfo, Record, "2015002", nullable(userId), nullable(userName), index, pvpPt,
                  leader)
};

// What the replies of the last-blood melee share. Unless `code` is SUCCESS it is all that counts in a reply.
struct SLastBResponse : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        // The client's own findings.
        CLIENT_ERROR_BUY_BUFF_NOT_MATCH = -1001,
        CLIENT_ERROR_NOT_ENOUGH_MONEY = -1002,
        // The server's.
        FAIL_INTERNAL_SERVER_ERROR = -1,
        FAIL_CLOSED = -2,
        FAIL_NO_BUFF_DATA = -3,
        FAIL_MORALE_EXCEED_MAX_TIMES = -4,
        FAIL_NO_DESIGN_DATA = -5,
        FAIL_NO_MATCHING_DATA = -6,
        FAIL_NO_USER_DATA = -7,
        FAIL_MORALE_UP_NOT_ENOUGH_MONEY = -20,
        FAIL_SAVE_MORALE_EXCEED_RANGE = -40,  // nothing to save
        FAIL_BUY_BUFF_ALREADY_MAX = -60,
        FAIL_BUY_BUFF_CASH_NOT_ENOUGH = -61,
        FAIL_APPLY_FIGHT_MAX_ROUND = -80,  // no wave left
        FAIL_APPLY_FIGHT_MULTIPLE_APPLY = -81,
        FAIL_REWARD_NOT_FOUND = -100,
        FAIL_REWARD_ALREADY_RECEIVED = -101,
        FAIL_RANK_LIST_NOT_EXIST = -120,
        FAIL_RECORD_LIST_NO_DATA = -140,
        FAIL_RECORD_NO_DATA = -141,
    };
    int32_t code = SUCCESS;
    TALVEK_RECORD(SLastBResponse, NetMessage, "", code)
};

// Draws a buff for the next morale step.
struct CLastBMoraleUp : NetMessage {
    CLastBMoraleUp() : NetMessage(MessageType::C_LAST_BLOOD_MORALE_UP) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_MORALE_UP_RESPONSE};
    TALVEK_RECORD(CLastBMoraleUp, NetMessage, "1015001")
};

// The client takes the step's price from its design data.
struct SLastBMoraleUpResp : SLastBResponse {
    double buff = 0;  // a fraction, unsaved until CLastBSaveMorale
    TALVEK_RECORD(SLastBMoraleUpResp, SLastBResponse, "1015002", buff)
};

// Adds the drawn buff to the saved one.
struct CLastBSaveMorale : NetMessage {
    CLastBSaveMorale() : NetMessage(MessageType::C_LAST_BLOOD_SAVE_MORALE) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_SAVE_MORALE_REPONSE};
    TALVEK_RECORD(CLastBSaveMorale, NetMessage, "1015003")
};

struct SLastBSaveMoraleResp : SLastBResponse {
    int32_t times = 0;  // the number of the next morale step
    TALVEK_RECORD(SLastBSaveMoraleResp, SLastBResponse, "1015004", times)
};

// Fills the buff up to its maximum for cash.
struct CLastBBuyBuff : NetMessage {
    CLastBBuyBuff() : NetMessage(MessageType::C_LAST_BLOOD_BUY_BUFF) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_BUY_BUFF_RESPONSE};
    TALVEK_RECORD(CLastBBuyBuff, NetMessage, "1015005")
};

struct SLastBBuyBuffResp : SLastBResponse {
    int32_t costCash = 0;
    double buffBefore = 0;
    double buffAfter = 0;
    TALVEK_RECORD(SLastBBuyBuffResp, SLastBResponse, "1015006", costCash, buffBefore, buffAfter)
};

// Enters the next wave with the current formation.
struct CLastBApplyFight : NetMessage {
    CLastBApplyFight() : NetMessage(MessageType::C_LAST_BLOOD_APPLY_FIGHT) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_APPLY_RESPONSE};
    TALVEK_RECORD(CLastBApplyFight, NetMessage, "1015007")
};

struct SLastBApplyResp : SLastBResponse {
    int32_t waveLeft = 0;   // waves left today after this one
    int32_t roundLeft = 0;  // the new wave's fights
    TALVEK_RECORD(SLastBApplyResp, SLastBResponse, "1015008", waveLeft, roundLeft)
};

// Asks for the replay of a fight. SLastBGetRecordResp answers under the battle's own loading bar.
struct CLastBGetRecord : NetMessage {
    std::string date;
    int32_t wave = 1;
    int32_t round = 1;
    CLastBGetRecord() : NetMessage(MessageType::C_LAST_BLOOD_GET_RECORD) {}
    TALVEK_RECORD(CLastBGetRecord, NetMessage, "1015009", nullable(date), wave, round)
};

struct SLastBGetRecordResp : SLastBResponse {
    std::string date;
    int32_t maxRound = 30;
    std::vector<std::shared_ptr<SHeroInfo>> attackers;  // the player's side
    std::vector<std::shared_ptr<SHeroInfo>> enemies;
    std::shared_ptr<SLastBFightResultInfo> info;
    std::vector<std::shared_ptr<SBattleLeaderSkillInfo>> leaderSequence;
    std::vector<std::shared_ptr<SBattleResultInfo>> sequence;
    TALVEK_RECORD(SLastBGetRecordResp, SLastBResponse, "1015010", nullable(date), maxRound, attackers,
                  enemies, info, leaderSequence, sequence)
};

// Fights that the server has fought since its last report, in order. Comes unasked during a wave.
struct SLastBFightResultResp : SLastBResponse {
    std::vector<std::shared_ptr<SLastBFightResultInfo>> infoList;
    TALVEK_RECORD(SLastBFightResultResp, SLastBResponse, "1015012", infoList)
};

// Claims one points reward.
struct CLastBGetReward : NetMessage {
    int32_t pvpPt = 0;      // the reward's threshold
    int32_t rewardIdx = 0;  // among the rewards of that threshold
    std::string eventDataId;
    CLastBGetReward() : NetMessage(MessageType::C_LAST_BLOOD_GET_REWARD) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_GET_REWARD_RESPONSE};
    TALVEK_RECORD(CLastBGetReward, NetMessage, "1015013", pvpPt, rewardIdx, nullable(eventDataId))
};

struct SLastBGetRewardResp : SLastBResponse {
    int32_t pvpPt = 0;
    int32_t rewardIdx = 0;
    std::vector<std::string> uuidList;  // one per hero or equipment piece created
    TALVEK_RECORD(SLastBGetRewardResp, SLastBResponse, "1015014", pvpPt, rewardIdx, uuidList)
};

struct CLastBRequestMoraleData : NetMessage {
    CLastBRequestMoraleData() : NetMessage(MessageType::C_LAST_BLOOD_REQUEST_MORALE_DATA) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_MORALE_DATA_RESPONSE};
    TALVEK_RECORD(CLastBRequestMoraleData, NetMessage, "1015015")
};

struct SLastBMoraleDataResp : SLastBResponse {
    int32_t moraleTimes = 1;  // the number of the next morale step
    double buffTotal = 0;     // saved
    double buffUnsaved = 0;   // drawn and not saved yet
    TALVEK_RECORD(SLastBMoraleDataResp, SLastBResponse, "1015016", moraleTimes, buffTotal, buffUnsaved)
};

struct CLastBRequestBasicData : NetMessage {
    CLastBRequestBasicData() : NetMessage(MessageType::C_LAST_BLOOD_REQUEST_BASIC_DATA) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_BASIC_DATA_RESPONSE};
    TALVEK_RECORD(CLastBRequestBasicData, NetMessage, "1015017")
};

// The event and how the player stands in it.
struct SLastBBasicDataResp : SLastBResponse {
    int32_t pvpPtMax = 0;
    int32_t pvpPtCurrent = 0;   // the event's points, which unlock the points rewards
    int32_t pvpPtCurrWeek = 0;  // the week's points
    int32_t waveLeft = 0;       // today
    bool isFighting = false;    // a wave is being fought
    int32_t winTimesPerWave = 0;
    int32_t loseTimesPerWave = 0;
    int32_t comboWinTimesPerWave = 0;  // the current win streak
    int32_t roundLeftPerWave = 0;
    bool isActive = false;     // the event is open
    int32_t nextTime = -1;     // seconds until it opens or closes
    bool lvCondition = false;  // the player's level is high enough
    int32_t rewardCount = 0;   // points rewards still to claim
    std::string eventDataId;
    std::vector<std::string> claimedRewardKeys;  // "threshold_index"
    int32_t purchasedWaveTimes = 0;              // today
    TALVEK_RECORD(SLastBBasicDataResp, SLastBResponse, "1015018", pvpPtMax, pvpPtCurrent, pvpPtCurrWeek,
                  waveLeft, isFighting, winTimesPerWave, loseTimesPerWave, comboWinTimesPerWave,
                  roundLeftPerWave, isActive, nextTime, lvCondition, rewardCount, nullable(eventDataId),
                  claimedRewardKeys, purchasedWaveTimes)
};

struct CLastBRequestRankList : NetMessage {
    CLastBRequestRankList() : NetMessage(MessageType::C_LAST_BLOOD_REQUEST_RANK_LIST) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_RANK_LIST_RESPONSE};
    TALVEK_RECORD(CLastBRequestRankList, NetMessage, "1015021")
};

struct SLastBRankListResp : SLastBResponse {
    bool isSelfIn = false;  // the player is in the list
    int32_t myIndex = -1;
    std::vector<std::shared_ptr<SLastBRankInfo>> infoList;  // best first
    TALVEK_RECORD(SLastBRankListResp, SLastBResponse, "1015022", isSelfIn, myIndex, infoList)
};

struct CLastBRequestRecordList : NetMessage {
    CLastBRequestRecordList() : NetMessage(MessageType::C_LAST_BLOOD_REQUEST_RECORD_LIST) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_RECORD_LIST_RESPONSE};
    TALVEK_RECORD(CLastBRequestRecordList, NetMessage, "1015023")
};

struct SLastBRecordListResp : SLastBResponse {
    std::vector<std::shared_ptr<SLastBFightResultInfo>> infoList;  // replaces the client's list
    TALVEK_RECORD(SLastBRecordListResp, SLastBResponse, "1015024", infoList)
};

// Asks for the team of a ranked player.
struct CLastBShowUserDetail : NetMessage {
    std::string targetUserId;
    CLastBShowUserDetail() : NetMessage(MessageType::C_LAST_BLOOD_SHOW_USER_DETAIL) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_SHOW_USER_DETAIL_RESPONSE};
    TALVEK_RECORD(CLastBShowUserDetail, NetMessage, "1015025", nullable(targetUserId))
};

// Its `code` is one of SLastBResponse.
struct SLastBShowUserDetailResp : SUserDetailBase {
    TALVEK_RECORD(SLastBShowUserDetailResp, SUserDetailBase, "1015026")
};

// Claims every points reward that is due.
struct CLastBGetAllReward : NetMessage {
    CLastBGetAllReward() : NetMessage(MessageType::C_LAST_BLOOD_GET_ALL_REWARD) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_GET_ALL_REWARD_RESPONSE};
    TALVEK_RECORD(CLastBGetAllReward, NetMessage, "1015027")
};

struct SLastBGetAllRewardResp : SLastBResponse {
    std::vector<std::string> keyList;                          // the rewards granted, as "threshold_index"
    std::map<std::string, std::vector<std::string>> mapUuids;  // of the cards created, by reward
    TALVEK_RECORD(SLastBGetAllRewardResp, SLastBResponse, "1015028", keyList, mapUuids)
};

// Buys one more wave for today.
struct CLastBBuyTimeRequest : NetMessage {
    CLastBBuyTimeRequest() : NetMessage(MessageType::C_LAST_BLOOD_BUY_TIME_REQUEST) {}
    static constexpr std::array answers{MessageType::S_LAST_BLOOD_BUY_TIME_RESPONSE};
    TALVEK_RECORD(CLastBBuyTimeRequest, NetMessage, "1015029")
};

struct SLastBBuyTimeResponse : NetMessage {
    enum Status : int32_t {
        LAST_BLOOD_BUY_SUCCESS = 0,
        FAIL_CASH_NOT_ENOUGH = 1,
        FAIL_TIME_NOT_ENOUGH = 2,  // no purchases left today
        FAIL_ACTIVITY_IS_CLOSE = 3,
        FAIL_INTERNAL_SERVER_ERROR = 4,
    };
    int32_t uCash = 0;          // the player's cash after
    int32_t purchasedTime = 0;  // waves bought today, this one included
    int32_t waveLeft = 0;
    int32_t status = LAST_BLOOD_BUY_SUCCESS;
    SLastBBuyTimeResponse() : NetMessage(MessageType::S_LAST_BLOOD_BUY_TIME_RESPONSE) {}
    TALVEK_RECORD(SLastBBuyTimeResponse, NetMessage, "1015030", uCash, purchasedTime, waveLeft, status)
};

}  // namespace talvek
