#pragma once

#include <array>

#include "talvek/msg/records.h"

namespace talvek {

// Rises to the next official rank.
struct CRankPromoteRequest : NetMessage {
    CRankPromoteRequest() : NetMessage(MessageType::C_RANK_PROMOTE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_RANK_PROMOTE_RESPONSE};
    TALVEK_RECORD(CRankPromoteRequest, NetMessage, "1027001")
};

struct SRankPromoteResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 1,
        FAIL_DATA_NOT_EXIST = -1,
        FAIL_CONDITION_USER_LEVEL_NOT_ENOUGHT = -2,
        FAIL_CONDITION_MONEY_NOT_ENOUGHT = -3,
        FAIL_CONDITION_PVP_POINT_NOT_ENOUGHT = -4,
    };
    int32_t status = 0;
    std::string rankId;  // the new rank's design id
    int32_t energy = 0;  // the player's energy and money after the promotion
    int32_t money = 0;
    int32_t patrolAmount = 0;      // free patrols made today
    int32_t patrolCashAmount = 0;  // paid patrols made today
    SRankPromoteResponse() : NetMessage(MessageType::S_RANK_PROMOTE_RESPONSE) {}
    TALVEK_RECORD(SRankPromoteResponse, NetMessage, "1027002", status, nullable(rankId), energy, money,
                  patrolAmount, patrolCashAmount)
};

// Collects the day's salary.
struct CRankGainSalaryRequest : NetMessage {
    CRankGainSalaryRequest() : NetMessage(MessageType::C_RANK_GAIN_SALARY_REQUEST) {}
    static constexpr std::array answers{MessageType::S_RANK_GAIN_SALARY_RESPONSE};
    TALVEK_RECORD(CRankGainSalaryRequest, NetMessage, "1027003")
};

struct SRankGainSalaryResponse : NetMessage {
    enum Status : int32_t { STATUS_SUCCESS = 1, STATUS_FAIL_ALREADY_GAIN = -1 };
    int32_t status = 0;
    std::vector<std::shared_ptr<SUserRewardInfo>> rewardInfos;  // in the order of the rank's salary list
    double time = 0;                                            // when it was collected
    SRankGainSalaryResponse() : NetMessage(MessageType::S_RANK_GAIN_SALARY_RESPONSE) {}
    TALVEK_RECORD(SRankGainSalaryResponse, NetMessage, "1027004", status, rewardInfos, time)
};

// Goes on patrol, free or for cash.
struct CRankPatrolRequest : NetMessage {
    enum Type : int32_t { TYPE_FREE = 0, TYPE_CASH = 1 };
    int32_t type = TYPE_FREE;
    CRankPatrolRequest() : NetMessage(MessageType::C_RANK_PATROL_REQUEST) {}
    static constexpr std::array answers{MessageType::S_RANK_PATROL_RESPONSE};
    TALVEK_RECORD(CRankPatrolRequest, NetMessage, "1027005", type)
};

struct SRankPatrolResponse : NetMessage {
    enum Status : int32_t {
        STATUS_SUCCESS = 1,
        STATUS_FAIL_AMOUNT_NOT_ENOUGH = -1,
        STATUS_FAIL_CASH_NOT_ENOUGH = -2,
        STATUS_FAIL_TIME_NOT_ENOUGH = -3,  // the cool-down is running
        STATUS_FAIL_PATROL_DATA_ERROR = -4,
    };
    int32_t status = 0;
    std::string patrolLibId;                                         // the library drawn from
    std::string eventId;                                             // the event that the player sees
    std::vector<std::shared_ptr<SUserRewardInfo>> basicRewardInfos;  // in the library's order
    std::shared_ptr<SUserRewardInfo> randomRewardInfo;
    int32_t cash = 0;  // the player's cash after
    double time = 0;   // when the patrol was made
    int32_t type = CRankPatrolRequest::TYPE_FREE;
    SRankPatrolResponse() : NetMessage(MessageType::S_RANK_PATROL_RESPONSE) {}
    TALVEK_RECORD(SRankPatrolResponse, NetMessage, "1027006", status, nullable(patrolLibId),
                  nullable(eventId), basicRewardInfos, randomRewardInfo, cash, time, type)
};

}  // namespace talvek
