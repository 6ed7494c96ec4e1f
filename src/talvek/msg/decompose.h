/*
 * Two requests, one for a hero card and one for an equipment scroll, each with its own response.
 * Both name SDecomposeCode as the other possible answer, so whoever handles the outcome has to
 * expect either type. The two responses list what was gained in the same kind of reward record.
 */
#pragma once

#include <array>

#include "talvek/msg/records.h"

// Taking hero cards and equipment scrolls apart for what they are made of.
namespace talvek {

struct SDecomposeRewardInfo : SRewardInfo {
    // This record adds no level to what SRewardInfo holds, so a fixed 1 goes where SBonusCardInfo
    // passes its own.
    std::shared_ptr<RewardData> getRewardData() const override { return describeItself(1); }
    TALVEK_RECORD(SDecomposeRewardInfo, SRewardInfo, "2033001")
};

struct CDecomposeCardRequest : NetMessage {
    std::string heroId;
    CDecomposeCardRequest() : NetMessage(MessageType::C_DECOMPOSE_CARD_REQUEST) {}
    static constexpr std::array answers{MessageType::S_DECOMPOSE_CARD_RESPONSE,
                                        MessageType::S_DECOMPOSE_CODE};
    TALVEK_RECORD(CDecomposeCardRequest, NetMessage, "1033001", nullable(heroId))
};

// It has no status field: a refusal comes as SDecomposeCode instead.
struct SDecomposeCardResponse : NetMessage {
    std::string heroId;
    std::vector<std::shared_ptr<SDecomposeRewardInfo>> getCardList;
    SDecomposeCardResponse() : NetMessage(MessageType::S_DECOMPOSE_CARD_RESPONSE) {}
    TALVEK_RECORD(SDecomposeCardResponse, NetMessage, "1033002", nullable(heroId), getCardList)
};

// Why nothing was decomposed.
struct SDecomposeCode : NetMessage {
    // Both requests share these numbers: 1 to 4 are named for cards, 6 and 7 for scrolls.
    enum Code : int32_t {
        NONE = 0,
        DECOMPOSE_CARD_NOT_EXIST = 1,
        DECOMPOSE_CARD_STRENGTHENLV_ERROR = 2,
        CARD_IS_CAN_NOT_DECOMPOSE = 3,
        CARD_IS_NOT_IN_DECOMPOSE_QUALITY_LIST = 4,
        DECOMPOSE_MANAGER_ERROR = 5,  // in the design data
        DECOMPOSE_EQUIPSCROLL_NOT_EXIST = 6,
        EQUIPSCROLL_IS_CAN_NOT_DECOMPOSE = 7
    };
    int32_t code = 0;
    SDecomposeCode() : NetMessage(MessageType::S_DECOMPOSE_CODE) {}
    TALVEK_RECORD(SDecomposeCode, NetMessage, "1033003", code)
};

struct CDecomposeEquipScrollRequest : NetMessage {
    std::string equipScrollId;
    bool isDecomposeAll = false;  // every copy the player holds
    CDecomposeEquipScrollRequest() : NetMessage(MessageType::C_DECOMPOSE_EQUIPSCROLL_REQUEST) {}
    // SDecomposeCode carries neither an id nor the kind of request, so the code alone doesn't tell
    // which scroll was refused.
    static constexpr std::array answers{MessageType::S_DECOMPOSE_EQUIPSCROLL_RESPONSE,
                                        MessageType::S_DECOMPOSE_CODE};
    TALVEK_RECORD(CDecomposeEquipScrollRequest, NetMessage, "1033004", nullable(equipScrollId),
                  isDecomposeAll)
};

struct SDecomposeEquipScrollResponse : NetMessage {
    std::string equipScrollId;
    std::vector<std::shared_ptr<SDecomposeRewardInfo>> getCardList;
    // The reply gives no number of copies, only this flag beside the id.
    bool isDecomposeAll = false;
    SDecomposeEquipScrollResponse() : NetMessage(MessageType::S_DECOMPOSE_EQUIPSCROLL_RESPONSE) {}
    TALVEK_RECORD(SDecomposeEquipScrollResponse, NetMessage, "1033005", nullable(equipScrollId), getCardList,
                  isDecomposeAll)
};

}  // namespace talvek
