#pragma once

#include <array>

#include "talvek/msg/records.h"

// The order of battle, and the heroes that other players lend for it.
namespace talvek {

// A hero on offer.
struct SReinforcementInfo : Record {
    // The lending player.
    std::string gamerTag;
    std::string id;
    std::string name;
    int32_t level = 0;
    // The hero; these values hold instead of those that follow from its card.
    std::shared_ptr<SHeroInfo> heroLeader;
    double heroHp = 0;
    int32_t heroPhysicalAttack = 0;
    int32_t heroMagicalAttack = 0;
    int32_t type = 0;  // 1 when a friend lends it, which earns more loyalty
    TALVEK_RECORD(SReinforcementInfo, Record, "2010001", nullable(gamerTag), nullable(id), nullable(name),
                  level, heroLeader, heroHp, heroPhysicalAttack, heroMagicalAttack, type)
};

// Tells the server which hero stands where. The answer, if any, is only logged.
struct CTacticalRequest : NetMessage {
    std::vector<std::string> tacticallist;  // an empty text for an empty position
    CTacticalRequest() : NetMessage(MessageType::C_TACTICAL_REQUEST) {}
    TALVEK_RECORD(CTacticalRequest, NetMessage, "1010001", nullable(tacticallist))
};

struct STacticalCode : NetMessage {
    int32_t code = 0;
    STacticalCode() : NetMessage(MessageType::S_TACTICAL_CODE) {}
    TALVEK_RECORD(STacticalCode, NetMessage, "1010002", code)
};

// Asks for the reinforcements on offer; nothing waits for them.
struct CTacticalReinforcementRequest : NetMessage {
    CTacticalReinforcementRequest() : NetMessage(MessageType::C_TACTICAL_REINFORCEMENT_REQUEST) {}
    TALVEK_RECORD(CTacticalReinforcementRequest, NetMessage, "1010003")
};

struct STacticalReinforcementResponse : NetMessage {
    std::vector<std::shared_ptr<SReinforcementInfo>> reinforcements;
    STacticalReinforcementResponse() : NetMessage(MessageType::S_TACTICAL_REINFORCEMENT_RESPONSE) {}
    TALVEK_RECORD(STacticalReinforcementResponse, NetMessage, "1010004", reinforcements)
};

// Asks for other reinforcements. Once the free refreshes are used up, the answer is their price.
struct CRefreshReinforcementRequest : NetMessage {
    CRefreshReinforcementRequest() : NetMessage(MessageType::C_REFRESH_REINFORCEMENT_REQUEST) {}
    static constexpr std::array answers{MessageType::S_REFRESH_REINFORCEMENT_RESPONSE,
                                        MessageType::S_REFRESH_CASH_RESPONSE};
    TALVEK_RECORD(CRefreshReinforcementRequest, NetMessage, "1010005")
};

struct SRefreshReinforcementResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        FAIL_CASH_NOT_ENOUGH = 1,
        FAIL_DESIGN_DATA_NOT_FIND = 2,
        FAIL_VIP_LEVEL_NOT_ENOUGH = 3,
        FAIL_OTHER = 4
    };
    std::vector<std::shared_ptr<SReinforcementInfo>> refreshReinforcement;
    int32_t userCash = 0;  // afterwards
    int32_t time = 0;
    int32_t status = 0;
    SRefreshReinforcementResponse() : NetMessage(MessageType::S_REFRESH_REINFORCEMENT_RESPONSE) {}
    TALVEK_RECORD(SRefreshReinforcementResponse, NetMessage, "1010006", refreshReinforcement, userCash, time,
                  status)
};

struct SRefreshCashResponse : NetMessage {
    int32_t cash = 0;  // the price
    int32_t time = 0;
    SRefreshCashResponse() : NetMessage(MessageType::S_REFRESH_CASH_RESPONSE) {}
    TALVEK_RECORD(SRefreshCashResponse, NetMessage, "1010007", cash, time)
};

// Pays that price.
struct CUseCashRefreshRequest : NetMessage {
    CUseCashRefreshRequest() : NetMessage(MessageType::C_USE_CASH_REFRESH_REQUEST) {}
    static constexpr std::array answers{MessageType::S_USE_CASH_REFRESH_RESPONSE};
    TALVEK_RECORD(CUseCashRefreshRequest, NetMessage, "1010008")
};

struct SUseCashRefreshResponse : NetMessage {
    enum Status : int32_t { SUCCESS = 0, FAIL_CASH_NOT_ENOUGH = 1, FAIL_DESIGN_DATA_NOT_FIND = 2 };
    std::vector<std::shared_ptr<SReinforcementInfo>> refreshReinforcement;
    int32_t userCash = 0;  // afterwards
    int32_t time = 0;
    int32_t status = 0;
    SUseCashRefreshResponse() : NetMessage(MessageType::S_USE_CASH_REFRESH_RESPONSE) {}
    TALVEK_RECORD(SUseCashRefreshResponse, NetMessage, "1010009", refreshReinforcement, userCash, time,
                  status)
};

}  // namespace talvek
