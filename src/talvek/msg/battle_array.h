#pragma once

#include <array>

#include "talvek/msg/player_state.h"

// The five formations of which the player opens one after the other.
namespace talvek {

// Switches to a formation, or opens it first.
struct CBattleArrayChange : NetMessage {
    int32_t type = 0;  // Constant::BATTLE_ARRAY_…
    CBattleArrayChange() : NetMessage(MessageType::C_BATTLE_ARRAY_CHANGE) {}
    static constexpr std::array answers{MessageType::S_BATTLE_ARRAY_CHANGE_RESPONSE};
    TALVEK_RECORD(CBattleArrayChange, NetMessage, "1035001", type)
};

struct SBattleArrayChangeResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        FAIL = 1,
        OPEN_ERROR_MONEY_IS_NOT_ENOUGH = 2,
        OPEN_ERROR_CASH_IS_NOT_ENOUGH = 3,
        OPEN_ERROR_FRONT_BA_IS_NOT_OPEN = 4  // the formation before it comes first
    };
    int32_t status = FAIL;
    int32_t type = 0;
    bool isNewOpen = false;
    std::shared_ptr<SBattleArrayInfo> changeBattleAry;  // the formation's lineup
    // Afterwards, when the request has opened the formation.
    int32_t money = 0;
    int32_t cash = 0;
    SBattleArrayChangeResponse() : NetMessage(MessageType::S_BATTLE_ARRAY_CHANGE_RESPONSE) {}
    TALVEK_RECORD(SBattleArrayChangeResponse, NetMessage, "1035002", status, type, isNewOpen, changeBattleAry,
                  money, cash)
};

// The current formation as the server now has it.
struct SBattleArrayRefreshResponse : NetMessage {
    std::shared_ptr<SBattleArrayInfo> bAInfo;
    SBattleArrayRefreshResponse() : NetMessage(MessageType::S_BATTLE_ARRAY_REFRESH_RESPONSE) {}
    TALVEK_RECORD(SBattleArrayRefreshResponse, NetMessage, "1035003", bAInfo)
};

// A card has become another one, in every formation where it stands.
struct SBattleArrayUpdateResponse : NetMessage {
    enum Type : int32_t { HERO = 0, EQUIP = 1, AOW_BOOK = 2 };
    int32_t type = HERO;
    std::string replaceUid;  // the old card
    std::string afterUid;    // the new one
    SBattleArrayUpdateResponse() : NetMessage(MessageType::S_BATTLE_ARRAY_UPDATE_RESPONSE) {}
    TALVEK_RECORD(SBattleArrayUpdateResponse, NetMessage, "1035004", type, nullable(replaceUid),
                  nullable(afterUid))
};

}  // namespace talvek
