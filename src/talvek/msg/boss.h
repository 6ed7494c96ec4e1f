#pragma once

#include <array>

#include "talvek/msg/player_state.h"

namespace talvek {

// An attack on a world boss, as the player's record list shows it.
struct SBossFightInfo : Record {
    std::string resultId;  // names the attack's record
    std::string bossName;
    double damage = 0;
    bool isKiller = false;  // it killed the boss
    TALVEK_RECORD(SBossFightInfo, Record, "2040001", nullable(resultId), nullable(bossName), damage, isKiller)
};

// A reward for a number of attacks that was granted.
struct SBossDailyRewardInfo : Record {
    int32_t attackTimes = 0;
    int32_t rewardIdx = 0;              // among the rewards for that many attacks
    std::vector<std::string> uuidList;  // one per hero, equipment piece or book created
    TALVEK_RECORD(SBossDailyRewardInfo, Record, "2040002", attackTimes, rewardIdx, uuidList)
};

// A boss event and how the player stands in it. Places count from 0; a negative one is outside the ranking.
struct SBossMainPageInfo : Record {
    std::string eventId;     // the event's design id
    bool isOpen = false;     // the boss can be attacked now
    int32_t timeLeft = 0;    // seconds until it closes, or opens
    std::string killerName;  // empty while the boss lives
    double bossHpLeft = 0;
    double bossTotalHp = 0;
    int32_t bestDailyIdx = -1;
    double maxDmgOfBestDailyIdx = 0;                                // the damage that holds that place
    int32_t singleIdx = -1;                                         // in this event's damage ranking
    double singleDamage = 0;                                        // the player's total in this event
    int32_t applyTimes = 0;                                         // attacks on this boss
    int32_t applyTimesPreDay = 0;                                   // attacks today
    std::map<std::string, std::vector<int32_t>> mapClaimedRewards;  // reward indexes by number of attacks
    double weeklyDamage = 0;
    // Unused in this edition.
    int32_t readTimeLeftInMinute() const { return timeLeft / 60 + (timeLeft % 60 > 0 ? 1 : 0); }
    TALVEK_RECORD(SBossMainPageInfo, Record, "2040003", nullable(eventId), isOpen, timeLeft,
                  nullable(killerName), bossHpLeft, bossTotalHp, bestDailyIdx, maxDmgOfBestDailyIdx,
                  singleIdx, singleDamage, applyTimes, applyTimesPreDay, mapClaimedRewards, weeklyDamage)
};

// A row of an event's damage ranking.
struct SBossSingleRankInfo : Record {
    bool isMe = false;
    std::string userName;
    double damage = 0;
    TALVEK_RECORD(SBossSingleRankInfo, Record, "2040004", isMe, nullable(userName), damage)
};

// A row of the week's damage ranking.
struct SBossWeeklyRankInfo : Record {
    std::string userId;
    std::string userName;
    double damage = 0;
    int32_t idx = -1;  // the place in the whole list, counted from 0
    std::shared_ptr<SHeroInfo> leader;
    TALVEK_RECORD(SBossWeeklyRankInfo, Record, "2040005", nullable(userId), nullable(userName), damage, idx,
                  leader)
};

// What all replies of the world boss share. Unless `code` is SUCCESS it is all that counts in a reply.
struct SBossResponse : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        FAIL_INTERNAL_SERVER_ERROR = -1,
        ERROR_USER_DATA_NOT_FOUND = -2,
        ERROR_EVENT_DYNAMIC_DATA_NOT_FOUND = -3,
        FAIL_FUNCTION_NOT_READY = -5,
        ERROR_BOSS_EVENT_CLOSED = -10,
        ERROR_USER_LEVEL_TOO_LOW = -11,
        ERROR_BOSS_IS_DEAD = -12,
        ERROR_REWARD_NOT_FOUND = -13,
        FAIL_NO_DAILY_REWARDS_LEFT = -14,
        ERROR_NOT_ENOUGH_MONEY = -15,
        ERROR_NOT_ENOUGH_CASH = -16,
        FAIL_NO_FIGHT_RECORDS = -17,
    };
    int32_t code = SUCCESS;
    TALVEK_RECORD(SBossResponse, NetMessage, "", code)
};

struct CBossMainPageDataRequest : NetMessage {
    CBossMainPageDataRequest() : NetMessage(MessageType::C_BOSS_MAIN_PAGE_DATA_REQUEST) {}
    static constexpr std::array answers{MessageType::S_BOSS_MAIN_PAGE_DATA_RESPONSE};
    TALVEK_RECORD(CBossMainPageDataRequest, NetMessage, "1040001")
};

struct SBossMainPageDataResp : SBossResponse {
    std::vector<std::shared_ptr<SBossMainPageInfo>> bossEntries;
    // Null when there is no such event.
    std::shared_ptr<SBossMainPageInfo> readInfo(const std::string& eventId) const;
    TALVEK_RECORD(SBossMainPageDataResp, SBossResponse, "1040002", bossEntries)
};

// Asks for an event's damage ranking; SBossSingleEventDataResp answers, and nothing waits for it.
struct CBossSingleEventDataRequest : NetMessage {
    std::string eventDataId;
    CBossSingleEventDataRequest() : NetMessage(MessageType::C_BOSS_SINGLE_EVENT_DATA_REQUEST) {}
    TALVEK_RECORD(CBossSingleEventDataRequest, NetMessage, "1040003", nullable(eventDataId))
};

struct SBossSingleEventDataResp : SBossResponse {
    std::vector<std::shared_ptr<SBossSingleRankInfo>> infoList;  // best first
    TALVEK_RECORD(SBossSingleEventDataResp, SBossResponse, "1040004", infoList)
};

// Attacks a boss, for money or, with more damage, for cash.
struct CBossApplyToFight : NetMessage {
    bool isCash = false;
    std::string eventDataId;
    CBossApplyToFight() : NetMessage(MessageType::C_BOSS_APPLY_TO_FIGHT) {}
    static constexpr std::array answers{MessageType::S_BOSS_FIGHT_RESULT};
    TALVEK_RECORD(CBossApplyToFight, NetMessage, "1040005", isCash, nullable(eventDataId))
};

// An attack's fight to replay.
struct SBossFightRecord : SBossResponse {
    bool bWin = true;
    std::vector<std::shared_ptr<SHeroInfo>> selfInfos;
    std::vector<std::shared_ptr<SHeroInfo>> enemyInfos;  // the boss's side
    int32_t maxRound = 30;
    std::vector<std::shared_ptr<SBattleLeaderSkillInfo>> leaderSequence;
    std::vector<std::shared_ptr<SBattleResultInfo>> sequence;
    TALVEK_RECORD(SBossFightRecord, SBossResponse, "1040010", bWin, selfInfos, enemyInfos, maxRound,
                  leaderSequence, sequence)
};

// What an attack came to, and the event's new state as SBossMainPageInfo holds it.
struct SBossFightResult : SBossResponse {
    std::string uuid;
    int32_t cash = 0;  // what the attack cost, here and in `money`
    int32_t money = 0;
    double bossHpLeft = 0;
    int32_t applyTimes = 0;
    int32_t applyTimesPreDay = 0;
    double singleDamage = 0;
    int32_t singleIdx = -1;
    int32_t bestDailyIdx = -1;
    double maxDmgOfBestDailyIdx = 0;
    double weeklyDmg = 0;
    std::string killerName;
    std::shared_ptr<SBossFightInfo> info;
    std::shared_ptr<SBossFightRecord> record;
    TALVEK_RECORD(SBossFightResult, SBossResponse, "1040006", nullable(uuid), cash, money, bossHpLeft,
                  applyTimes, applyTimesPreDay, singleDamage, singleIdx, bestDailyIdx, maxDmgOfBestDailyIdx,
                  weeklyDmg, nullable(killerName), info, record)
};

// Asks for the player's attacks on an event's boss.
struct CBossGetRecordList : NetMessage {
    std::string eventId;
    CBossGetRecordList() : NetMessage(MessageType::C_BOSS_GET_RECORD_LIST) {}
    static constexpr std::array answers{MessageType::S_BOSS_RECORD_LIST_RESPONSE};
    TALVEK_RECORD(CBossGetRecordList, NetMessage, "1040007", nullable(eventId))
};

struct SBossRecordListResp : SBossResponse {
    std::vector<std::shared_ptr<SBossFightInfo>> infoList;
    TALVEK_RECORD(SBossRecordListResp, SBossResponse, "1040008", infoList)
};

// Asks for the replay of a listed attack. SBossFightRecord answers under the battle's own loading bar.
struct CBossGetFightRecord : NetMessage {
    std::string eventId;
    std::string resultId;
    CBossGetFightRecord() : NetMessage(MessageType::C_BOSS_GET_FIGHT_RECORD) {}
    TALVEK_RECORD(CBossGetFightRecord, NetMessage, "1040009", nullable(eventId), nullable(resultId))
};

// Claims a reward for a number of attacks, or all that are due.
struct CBossGetDailyReward : NetMessage {
    std::string eventId;
    bool getAll = false;
    int32_t attackTimes = 0;  // this and the next stay 0 with `getAll`
    int32_t rewardIdx = 0;
    CBossGetDailyReward() : NetMessage(MessageType::C_BOSS_GET_DAILY_REWARD) {}
    static constexpr std::array answers{MessageType::S_BOSS_GET_DAILY_REWARD_RESPONSE};
    TALVEK_RECORD(CBossGetDailyReward, NetMessage, "1040011", nullable(eventId), getAll, attackTimes,
                  rewardIdx)
};

struct SBossGetDailyRewardResp : SBossResponse {
    std::vector<std::shared_ptr<SBossDailyRewardInfo>> infoList;
    TALVEK_RECORD(SBossGetDailyRewardResp, SBossResponse, "1040012", infoList)
};

struct CBossGetWeeklyRankingList : NetMessage {
    std::string eventId;
    CBossGetWeeklyRankingList() : NetMessage(MessageType::C_BOSS_GET_WEEKLY_RANKING_LIST) {}
    static constexpr std::array answers{MessageType::S_BOSS_WEEKLY_RANKING_LIST_RESPONSE};
    TALVEK_RECORD(CBossGetWeeklyRankingList, NetMessage, "1040013", nullable(eventId))
};

struct SBossWeeklyRankingListResp : SBossResponse {
    std::vector<std::shared_ptr<SBossWeeklyRankInfo>> infoList;  // best first
    TALVEK_RECORD(SBossWeeklyRankingListResp, SBossResponse, "1040014", infoList)
};

// Asks for the team of a ranked player.
struct CBossGetUserDetailInWeeklyRanking : NetMessage {
    std::string eventId;
    std::string targetId;
    CBossGetUserDetailInWeeklyRanking() : NetMessage(MessageType::C_BOSS_GET_USER_DETAIL_IN_WEEKLY_RANKING) {}
    static constexpr std::array answers{MessageType::S_BOSS_USER_DETAIL_IN_WEEKLY_RANKING};
    TALVEK_RECORD(CBossGetUserDetailInWeeklyRanking, NetMessage, "1040015", nullable(eventId),
                  nullable(targetId))
};

// Its `code` is one of SBossResponse.
struct SBossUserDetailInWeeklyRankingResp : SUserDetailBase {
    TALVEK_RECORD(SBossUserDetailInWeeklyRankingResp, SUserDetailBase, "1040016")
};

}  // namespace talvek
