#pragma once

#include <array>

#include "talvek/msg/records.h"

namespace talvek {

// One line of a bonus that the player claims.
struct CBonusRequestInfo : Record {
    enum Type : int32_t {
        LOGIN = 1,
        LEVEL = 2,
        CHAPTER = 3,
        HERO_CHAPTER = 4,
        GET_HERO = 5,
        BATTLE_HERO = 6,  // heroes in the lineup
        INPOUR = 7,
        MONTH_CARD = 8,
        CASH_LOTTERY = 9,
        PLATFORM_FIRST_LOGIN = 10,
        REVIEW = 11,
        LEGEND_BOX = 12,
    };
    std::string bonusId;
    std::string subId;
    int32_t type = -1;
    TALVEK_RECORD(CBonusRequestInfo, Record, "2013006", nullable(bonusId), nullable(subId), type)
};

// Claims lines of the bonus centre.
struct CBonusRequest : NetMessage {
    std::vector<std::shared_ptr<CBonusRequestInfo>> requestInfoList;  // never sent empty
    CBonusRequest() : NetMessage(MessageType::C_BONUS_REQUEST) {}
    static constexpr std::array answers{MessageType::S_BONUS_RESPONSE, MessageType::S_BONUS_ERROR};
    TALVEK_RECORD(CBonusRequest, NetMessage, "1013001", requestInfoList)
};

// A card or material from a bonus. It describes the reward itself, without any design data.
struct SBonusCardInfo : SRewardInfo {
    int32_t level = 0;
    std::shared_ptr<RewardData> getRewardData() const override { return describeItself(level); }
    TALVEK_RECORD(SBonusCardInfo, SRewardInfo, "2013005", level)
};

struct SBonusResponse : NetMessage {
    int32_t cash = 0;  // this and the next two are gains
    int32_t money = 0;
    int32_t energy = 0;
    std::vector<std::shared_ptr<SBonusCardInfo>> cardRewardList;
    std::map<std::string, std::vector<std::string>> bonusIdToSubId;  // the lines that count as received now
    SBonusResponse() : NetMessage(MessageType::S_BONUS_RESPONSE) {}
    TALVEK_RECORD(SBonusResponse, NetMessage, "1013002", cash, money, energy, cardRewardList, bonusIdToSubId)
};

struct SBonusError : NetMessage {
    enum Code : int32_t { SUCCESS = 0, FAIL_TYPE_REPEAT = -1, FAIL_TYPE_UNCOMPLETE_CONDITION = -2 };
    int32_t code = SUCCESS;
    SBonusError() : NetMessage(MessageType::S_BONUS_ERROR) {}
    TALVEK_RECORD(SBonusError, NetMessage, "1013003", code)
};

// Claims the reward for a store review, some time after the review page was opened. No answer comes.
struct CBonusReviewRequest : NetMessage {
    CBonusReviewRequest() : NetMessage(MessageType::C_BONUS_REVIEW_REQUEST) {}
    TALVEK_RECORD(CBonusReviewRequest, NetMessage, "2013007")
};

// One line of a top-up bonus that the player claims.
struct CInpourBonusRequestInfo : Record {
    std::string bonusId;
    std::string subId;
    int32_t type = -1;  // CBonusRequestInfo::INPOUR
    TALVEK_RECORD(CInpourBonusRequestInfo, Record, "2036001", bonusId, subId, type)
};

// Claims lines of the top-up bonuses.
struct CInpourBonusRequest : NetMessage {
    std::vector<std::shared_ptr<CInpourBonusRequestInfo>> requestInfoList;  // never sent empty
    CInpourBonusRequest() : NetMessage(MessageType::C_INPOUR_BONUS_REQUEST) {}
    static constexpr std::array answers{MessageType::S_INPOUR_BONUS_RESPONSE,
                                        MessageType::S_INPOUR_BONUS_ERROR};
    TALVEK_RECORD(CInpourBonusRequest, NetMessage, "1036001", requestInfoList)
};

// A card or material from a top-up bonus.
struct SInpourBonusCardInfo : SRewardInfo {
    int32_t level = 0;
    std::shared_ptr<RewardData> getRewardData() const override { return describeItself(level); }
    TALVEK_RECORD(SInpourBonusCardInfo, SRewardInfo, "2036002", level)
};

struct SInpourBonusResponse : NetMessage {
    int32_t cash = 0;  // this and the next two are gains
    int32_t money = 0;
    int32_t energy = 0;
    std::vector<std::shared_ptr<SInpourBonusCardInfo>> cardRewardList;
    std::map<std::string, std::vector<std::string>> bonusIdToSubId;  // the lines that count as received now
    SInpourBonusResponse() : NetMessage(MessageType::S_INPOUR_BONUS_RESPONSE) {}
    TALVEK_RECORD(SInpourBonusResponse, NetMessage, "1036002", cash, money, energy, cardRewardList,
                  bonusIdToSubId)
};

struct SInpourBonusError : NetMessage {
    enum Code : int32_t { SUCCESS = 0, FAIL_TYPE_REPEAT = -1, FAIL_TYPE_UNCOMPLETE_CONDITION = -2 };
    int32_t code = SUCCESS;
    SInpourBonusError() : NetMessage(MessageType::S_INPOUR_BONUS_ERROR) {}
    TALVEK_RECORD(SInpourBonusError, NetMessage, "1036003", code)
};

}  // namespace talvek
