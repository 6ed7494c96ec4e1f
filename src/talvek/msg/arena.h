#pragma once

#include <array>

#include "talvek/msg/player_state.h"

namespace talvek {

// A player's fights in the arena, today and since ever.
struct SArenaUserStatisticInfo : Record {
    int32_t attackTimes = 0;
    int32_t attackWinTimes = 0;  // unlocks the daily win rewards
    int32_t defenseTimes = 0;
    int32_t defenseWinTimes = 0;
    int32_t attackTotalTimes = 0;
    int32_t attackTotalWinTimes = 0;
    int32_t defenseTotalTimes = 0;
    int32_t defenseTotalWinTimes = 0;
    int32_t addAttackTimes = 0;  // granted today on top of the allowance
    int32_t addDefenseTimes = 0;
    TALVEK_RECORD(SArenaUserStatisticInfo, Record, "2031003", attackTimes, attackWinTimes, defenseTimes,
                  defenseWinTimes, attackTotalTimes, attackTotalWinTimes, defenseTotalTimes,
                  defenseTotalWinTimes, addAttackTimes, addDefenseTimes)
};

// Another player as an opponent in the arena.
struct SArenaUserSummaryInfo : Record {
    std::string userId;
    std::string userName;
    int32_t userLevel = 0;
    int32_t fightingNum = 0;
    int32_t officialRank = 0;
    int32_t alliance = 0;
    int32_t rankIdx = -1;  // counted from 0
    int32_t arenaPt = 0;
    int32_t attackTotalTimes = 0;
    int32_t attackTotalWinTimes = 0;
    int32_t defenseTotalTimes = 0;
    int32_t defenseTotalWinTimes = 0;
    std::shared_ptr<SHeroInfo> leader;
    bool beenAttacked = false;  // by this player, who can't attack again
    TALVEK_RECORD(SArenaUserSummaryInfo, Record, "2031002", nullable(userId), nullable(userName), userLevel,
                  fightingNum, officialRank, alliance, rankIdx, arenaPt, attackTotalTimes,
                  attackTotalWinTimes, defenseTotalTimes, defenseTotalWinTimes, leader, beenAttacked)
};

// What a fight in the arena came to.
struct SArenaFightInfo : Record {
    std::string resultId;  // names the fight's record
    double timeStamp = 0;
    bool bWin = false;  // the player won
    bool amIAttacker = true;
    int32_t selfRankIdx = -1;        // after the fight, counted from 0
    bool enemyBeenRevenged = false;  // the player has struck back already
    int32_t arenaPt = 0;             // points won, or lost when negative
    int32_t arenaTotalPt = 0;        // the points before that
    std::shared_ptr<SArenaUserStatisticInfo> statisticInfo;
    std::shared_ptr<SArenaUserSummaryInfo> enemyInfo;
    int32_t energy = 0;  // what the attack cost
    TALVEK_RECORD(SArenaFightInfo, Record, "2031001", nullable(resultId), timeStamp, bWin, amIAttacker,
                  selfRankIdx, enemyBeenRevenged, arenaPt, arenaTotalPt, statisticInfo, enemyInfo, energy)
};

// A daily win reward that was granted.
struct SArenaDailyRewardInfo : Record {
    int32_t winTimes = 0;
    int32_t rewardIdx = 0;              // among the rewards for that many wins
    std::vector<std::string> uuidList;  // one per hero or equipment piece created
    TALVEK_RECORD(SArenaDailyRewardInfo, Record, "2031004", winTimes, rewardIdx, uuidList)
};

// A row of the arena's rank list.
struct SArenaRankInfo : Record {
    std::string userId;
    std::string userName;
    int32_t alliance = -1;
    int32_t index = -1;  // the place in the whole list, counted from 0
    int32_t arenaPt = 0;
    std::shared_ptr<SHeroInfo> leader;
    TALVEK_RECORD(SArenaRankInfo, Record, "2031005", nullable(userId), nullable(userName), alliance, index,
                  arenaPt, leader)
};

// What all replies of the arena share. Unless `code` is SUCCESS it is all that counts in a reply, but for the
// purchase count that comes with FAIL_NO_MORE_ATTACK.
struct SArenaResponse : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        FAIL_INTERNAL_SERVER_ERROR = -1,
        ERROR_USER_ARENA_DATA_NOT_FOUND = -2,
        FAIL_FUNCTION_NOT_READY = -5,
        FAIL_NO_OPPONENT_FOUND = -10,
        FAIL_OPPONENT_USED = -11,
        FAIL_COOLING_DOWN = -12,
        FAIL_NO_MORE_ATTACK = -13,
        FAIL_NO_MORE_DEFENSE = -14,  // the opponent has defended often enough today
        FAIL_NOT_ENOUGH_ENERGY = -15,
        FAIL_NO_RECORD_FOUND = -21,
        FAIL_ENEMY_HAS_BEEN_REVENGED = -31,
        FAIL_CAN_NOT_REVENGE_WHEN_SUCCEED = -32,
        FAIL_REWARD_NOT_FOUND = -41,
        FAIL_NO_DAILY_REWARDS_LEFT = -42,
        FAIL_CHANGE_CASH = -51,  // not enough cash
        FAIL_CAN_NOT_BUY_MORE = -61,
    };
    int32_t code = SUCCESS;
    TALVEK_RECORD(SArenaResponse, NetMessage, "", code)
};

// Attacks an opponent. SArenaFightResult answers under the battle's own loading bar.
struct CArenaBeginFight : NetMessage {
    enum AttackType : int32_t { TYPE_PK = 1, TYPE_TRIAL = 2 };  // from `enemies` or from `trialOpponents`
    std::string enemyId;
    int32_t attackType = TYPE_PK;
    CArenaBeginFight() : NetMessage(MessageType::C_ARENA_BEGIN_FIGHT) {}
    TALVEK_RECORD(CArenaBeginFight, NetMessage, "1031001", nullable(enemyId), attackType)
};

// A fight to replay. The sides in both sequences are the attacker's view, so they are turned around when the
// player was the defender.
struct SArenaFightRecord : SArenaResponse {
    bool amIAttacker = true;
    bool bWin = true;  // the player's side won
    std::vector<std::shared_ptr<SHeroInfo>> selfInfos;
    std::vector<std::shared_ptr<SHeroInfo>> enemyInfos;
    int32_t maxRound = 30;
    std::vector<std::shared_ptr<SBattleLeaderSkillInfo>> leaderSequence;
    std::vector<std::shared_ptr<SBattleResultInfo>> sequence;
    TALVEK_RECORD(SArenaFightRecord, SArenaResponse, "1031004", amIAttacker, bWin, selfInfos, enemyInfos,
                  maxRound, leaderSequence, sequence)
};

// The answer to an attack, and to striking back.
struct SArenaFightResult : SArenaResponse {
    std::string uuid;             // names the fight's record, for striking back at once
    int32_t updateBuyTimes = -1;  // with FAIL_NO_MORE_ATTACK: attacks bought today, unless negative
    std::shared_ptr<SArenaFightInfo> info = std::make_shared<SArenaFightInfo>();
    std::shared_ptr<SArenaFightRecord> record = std::make_shared<SArenaFightRecord>();
    TALVEK_RECORD(SArenaFightResult, SArenaResponse, "1031002", nullable(uuid), updateBuyTimes, info, record)
};

// Asks for the replay of a listed fight. SArenaFightRecord answers under the battle's own loading bar.
struct CArenaGetFightRecord : NetMessage {
    std::string recordUuid;
    bool isAttackRecord = true;  // the player was the attacker
    CArenaGetFightRecord() : NetMessage(MessageType::C_ARENA_GET_FIGHT_RECORD) {}
    TALVEK_RECORD(CArenaGetFightRecord, NetMessage, "1031003", nullable(recordUuid), isAttackRecord)
};

struct CArenaShowMainPage : NetMessage {
    CArenaShowMainPage() : NetMessage(MessageType::C_ARENA_SHOW_MAIN_PAGE) {}
    static constexpr std::array answers{MessageType::S_ARENA_SHOW_MAIN_PAGE_RESPONSE};
    TALVEK_RECORD(CArenaShowMainPage, NetMessage, "1031005")
};

struct SArenaShowMainPageResp : SArenaResponse {
    int32_t rankIdx = 0;  // counted from 0
    int32_t arenaPt = 0;
    int32_t attackTimesLeft = 0;
    int32_t refreshEnemyTimes = 0;  // paid refreshes made today, which set the next one's price
    int32_t buyAttackTimes = 0;     // attack purchases made today, which set the next one's price
    std::shared_ptr<SArenaUserStatisticInfo> statisticInfo;
    std::vector<std::shared_ptr<SArenaUserSummaryInfo>> enemies;
    std::vector<std::shared_ptr<SArenaUserSummaryInfo>> trialOpponents;
    std::map<std::string, std::vector<int32_t>> mapClaimedRewards;  // reward indexes by number of wins
    TALVEK_RECORD(SArenaShowMainPageResp, SArenaResponse, "1031006", rankIdx, arenaPt, attackTimesLeft,
                  refreshEnemyTimes, buyAttackTimes, statisticInfo, enemies, trialOpponents,
                  mapClaimedRewards)
};

// Pays for new opponents.
struct CArenaRefreshEnemy : NetMessage {
    CArenaRefreshEnemy() : NetMessage(MessageType::C_ARENA_REFRESH_ENEMY) {}
    static constexpr std::array answers{MessageType::S_ARENA_REFRESH_ENEMY};
    TALVEK_RECORD(CArenaRefreshEnemy, NetMessage, "1031007")
};

struct SArenaRefreshEnemy : SArenaResponse {
    int32_t cash = 0;   // the price
    int32_t times = 0;  // paid refreshes made today, this one included
    std::vector<std::shared_ptr<SArenaUserSummaryInfo>> enemies;
    std::vector<std::shared_ptr<SArenaUserSummaryInfo>> trialOpponents;
    TALVEK_RECORD(SArenaRefreshEnemy, SArenaResponse, "1031008", cash, times, enemies, trialOpponents)
};

// Strikes back after a lost defence. SArenaFightResult brings the fight, SArenaRevenge a refusal.
struct CArenaRevenge : NetMessage {
    std::string recordId;
    CArenaRevenge() : NetMessage(MessageType::C_ARENA_REVENGE) {}
    TALVEK_RECORD(CArenaRevenge, NetMessage, "1031009", nullable(recordId))
};

struct SArenaRevenge : SArenaResponse {
    std::shared_ptr<SArenaFightResult> fightResult;
    int32_t updateBuyTimes = -1;  // as in SArenaFightResult
    TALVEK_RECORD(SArenaRevenge, SArenaResponse, "1031010", fightResult, updateBuyTimes)
};

// Claims one daily win reward.
struct CArenaGetDailyReward : NetMessage {
    int32_t winTimes = 0;
    int32_t rewardIdx = 0;
    CArenaGetDailyReward() : NetMessage(MessageType::C_ARENA_GET_DAILY_REWARD) {}
    static constexpr std::array answers{MessageType::S_ARENA_GET_DAILY_REWARD};
    TALVEK_RECORD(CArenaGetDailyReward, NetMessage, "1031011", winTimes, rewardIdx)
};

// Claims every daily win reward that is due.
struct CArenaGetAllDailyReward : NetMessage {
    CArenaGetAllDailyReward() : NetMessage(MessageType::C_ARENA_GET_ALL_DAILY_REWARD) {}
    static constexpr std::array answers{MessageType::S_ARENA_GET_DAILY_REWARD};
    TALVEK_RECORD(CArenaGetAllDailyReward, NetMessage, "1031013")
};

struct SArenaGetDailyReward : SArenaResponse {
    std::vector<std::shared_ptr<SArenaDailyRewardInfo>> rewards;
    TALVEK_RECORD(SArenaGetDailyReward, SArenaResponse, "1031012", rewards)
};

struct CArenaGetRecordList : NetMessage {
    CArenaGetRecordList() : NetMessage(MessageType::C_ARENA_GET_FIGHT_RECORD_LIST) {}
    static constexpr std::array answers{MessageType::S_ARENA_GET_FIGHT_RECORD_LIST};
    TALVEK_RECORD(CArenaGetRecordList, NetMessage, "1031014")
};

struct SArenaGetRecordList : SArenaResponse {
    std::vector<std::shared_ptr<SArenaFightInfo>> attackInfos;   // the player's attacks
    std::vector<std::shared_ptr<SArenaFightInfo>> defenseInfos;  // attacks on the player
    TALVEK_RECORD(SArenaGetRecordList, SArenaResponse, "1031015", attackInfos, defenseInfos)
};

struct CArenaGetRankList : NetMessage {
    CArenaGetRankList() : NetMessage(MessageType::C_ARENA_GET_RANK_LIST) {}
    static constexpr std::array answers{MessageType::S_ARENA_GET_RANK_LIST};
    TALVEK_RECORD(CArenaGetRankList, NetMessage, "1031016")
};

struct SArenaGetRankList : SArenaResponse {
    std::vector<std::shared_ptr<SArenaRankInfo>> infoList;  // best first
    TALVEK_RECORD(SArenaGetRankList, SArenaResponse, "1031017", infoList)
};

// Asks for the team of a ranked player.
struct CArenaGetUserDetail : NetMessage {
    std::string targetId;
    CArenaGetUserDetail() : NetMessage(MessageType::C_ARENA_GET_USER_DETAIL) {}
    static constexpr std::array answers{MessageType::S_ARENA_GET_USER_DETAIL};
    TALVEK_RECORD(CArenaGetUserDetail, NetMessage, "1031018", nullable(targetId))
};

// Its `code` is one of SArenaResponse.
struct SArenaGetUserDetail : SUserDetailBase {
    TALVEK_RECORD(SArenaGetUserDetail, SUserDetailBase, "1031019")
};

// Buys one step of extra attacks. SArenaBuyAttack answers under the battle's own loading bar, and the attack
// that had failed is sent again.
struct CArenaBuyAttack : NetMessage {
    CArenaBuyAttack() : NetMessage(MessageType::C_ARENA_BUY_ATTACK) {}
    TALVEK_RECORD(CArenaBuyAttack, NetMessage, "1031020")
};

struct SArenaBuyAttack : SArenaResponse {
    int32_t cash = 0;  // the price
    int32_t attackTimesLeft = 0;
    int32_t addAttackTimes = 0;  // counts toward the attack purchases of the main page
    int32_t buyTimesLeft = 0;
    TALVEK_RECORD(SArenaBuyAttack, SArenaResponse, "1031021", cash, attackTimesLeft, addAttackTimes,
                  buyTimesLeft)
};

}  // namespace talvek
