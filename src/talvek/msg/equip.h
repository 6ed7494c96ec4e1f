#pragma once

#include <array>

#include "talvek/msg/records.h"

// Wearing, selling and improving equipment. Three ways improve a piece: strengthening costs money; tempering
// is opened with a scroll and breakthrough with an item, and both then feed on other equipment. Pieces are
// named by their uuids, whatever the spelling of the member; a lineup slot of -1 means that a piece isn't
// worn.
namespace talvek {

// Strengthens a piece by one level.
struct CEquipStrengthen : NetMessage {
    std::string equipId;
    CEquipStrengthen() : NetMessage(MessageType::C_EQUIP_STRENGTHEN_REQUEST) {}
    static constexpr std::array answers{MessageType::S_EQUIP_STRENGTHEN_RESPONSE};
    TALVEK_RECORD(CEquipStrengthen, NetMessage, "1004001", nullable(equipId))
};

struct SEquipStrenResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        ERROR_EQUIP_NOT_FOUNT = -1,
        ERROR_EQUIPDATA_NOT_FOUNT = -2,
        ERROR_REACH_MAX_STRENGTHEN_LEVEL = -3,
        ERROR_NOT_ENOUGH_MONEY = -4,
        ERROR_INTERNAL_CALCULATION_FAIL = -5
    };
    int32_t status = 0;
    int32_t money = 0;  // the price
    int32_t strenLv = 0;
    std::string equipId;
    SEquipStrenResponse() : NetMessage(MessageType::S_EQUIP_STRENGTHEN_RESPONSE) {}
    TALVEK_RECORD(SEquipStrenResponse, NetMessage, "1004002", status, money, strenLv, nullable(equipId))
};

// Opens a piece for tempering.
struct CEquipUpgradeOpenRequest : NetMessage {
    std::string equipId;
    std::string itemDataId;  // the scroll
    CEquipUpgradeOpenRequest() : NetMessage(MessageType::C_EQUIP_UPGRADE_OPEN_REQUEST) {}
    static constexpr std::array answers{MessageType::S_EQUIP_UPGRADE_OPEN_RESPONSE,
                                        MessageType::S_EQUIP_CODE};
    TALVEK_RECORD(CEquipUpgradeOpenRequest, NetMessage, "1004003", nullable(equipId), nullable(itemDataId))
};

struct SEquipUpgradeOpenResponse : NetMessage {
    std::string equipId;
    std::string itemDataId;
    std::map<std::string, int32_t> materials;  // what is left of the scrolls that changed
    SEquipUpgradeOpenResponse() : NetMessage(MessageType::S_EQUIP_UPGRADE_OPEN_RESPONSE) {}
    TALVEK_RECORD(SEquipUpgradeOpenResponse, NetMessage, "1004004", nullable(equipId), nullable(itemDataId),
                  materials)
};

// Tempers a piece.
struct CEquipUpgradeExpRequest : NetMessage {
    std::string equipId;
    int32_t equipInSlot = 0;  // where it is worn
    std::vector<std::string> useEquipIdList;
    CEquipUpgradeExpRequest() : NetMessage(MessageType::C_EQUIP_UPGRADE_EXP_REQUEST) {}
    static constexpr std::array answers{MessageType::S_EQUIP_UPGRADE_EXP_RESPONSE, MessageType::S_EQUIP_CODE};
    TALVEK_RECORD(CEquipUpgradeExpRequest, NetMessage, "1004005", nullable(equipId), equipInSlot,
                  useEquipIdList)
};

// The piece may have become another one, which then takes the old one's place.
struct SEquipUpgradeExpResponse : NetMessage {
    std::shared_ptr<SEquipInfo> updateEquip;
    std::string removeEquipId;
    int32_t removeEquipInSlot = 0;  // where the old one was worn
    std::vector<std::string> removeEquipIdList;
    SEquipUpgradeExpResponse() : NetMessage(MessageType::S_EQUIP_UPGRADE_EXP_RESPONSE) {}
    TALVEK_RECORD(SEquipUpgradeExpResponse, NetMessage, "1004006", updateEquip, nullable(removeEquipId),
                  removeEquipInSlot, removeEquipIdList)
};

// Why tempering was refused.
struct SEquipCode : NetMessage {
    enum Code : int32_t {
        NONE = 0,
        EQUIP_NOT_EXIST = 1,
        EQUIP_UPGRADE_ALREADY_OPEN = 2,
        EQUIP_SCROLLS_NOT_EXIST = 3,
        UPGRADE_MAX = 4,
        EQUIP_SCROLLS_NOT_MATCH = 5
    };
    int32_t code = 0;
    SEquipCode() : NetMessage(MessageType::S_EQUIP_CODE) {}
    TALVEK_RECORD(SEquipCode, NetMessage, "1004007", code)
};

// Gives a piece to the hero in a slot of the lineup.
struct CEquipChangeRequest : NetMessage {
    std::string equipId;
    int32_t equipInSlot = 0;
    CEquipChangeRequest() : NetMessage(MessageType::C_EQUIP_CHANGE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_EQUIP_CHANGE_RESPONSE};
    TALVEK_RECORD(CEquipChangeRequest, NetMessage, "1004008", nullable(equipId), equipInSlot)
};

struct SEquipChangeResponse : NetMessage {
    enum Status : int32_t { SUCCESS = 0, EQUIP_NOT_EXIST = -1, ERROR_EQUIP_INSLOT_NOT_HERO = -2 };
    int32_t status = 0;
    std::string equipId;
    int32_t equipInSlot = -1;
    SEquipChangeResponse() : NetMessage(MessageType::S_EQUIP_CHANGE_RESPONSE) {}
    TALVEK_RECORD(SEquipChangeResponse, NetMessage, "1004009", status, nullable(equipId), equipInSlot)
};

struct CEquipSellCard : NetMessage {
    std::vector<std::string> sellEquipIDList;
    CEquipSellCard() : NetMessage(MessageType::C_EQUIP_SELL_CARD) {}
    static constexpr std::array answers{MessageType::S_EQUIP_SELL_CARD_RESPONSE};
    TALVEK_RECORD(CEquipSellCard, NetMessage, "1004010", sellEquipIDList)
};

struct SEquipSellCardResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        FAIL_SELL_EQUIP_ID_ILLEGAL = -1,
        FAIL_SELL_EQUIP_NOT_FOUND = -2,
        FAIL_SELL_EQUIP_IS_IN_SLOT = -3,
        FAIL_SELL_EQUIP_OTHER_ERROR = -4
    };
    int32_t status = 0;
    int32_t money = 0;  // afterwards
    SEquipSellCardResponse() : NetMessage(MessageType::S_EQUIP_SELL_CARD_RESPONSE) {}
    TALVEK_RECORD(SEquipSellCardResponse, NetMessage, "1004011", status, money)
};

// Takes a piece off.
struct CEquipMoveRequest : NetMessage {
    std::string equipID;
    CEquipMoveRequest() : NetMessage(MessageType::C_EQUIP_MOVE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_EQUIP_MOVE_RESPONSE};
    TALVEK_RECORD(CEquipMoveRequest, NetMessage, "1004012", nullable(equipID))
};

struct SEquipMoveResponse : NetMessage {
    enum Status : int32_t { SUCCESS = 0, FAIL = 1 };
    std::string equipID;
    int32_t status = FAIL;
    SEquipMoveResponse() : NetMessage(MessageType::S_EQUIP_MOVE_RESPONSE) {}
    TALVEK_RECORD(SEquipMoveResponse, NetMessage, "1004013", nullable(equipID), status)
};

// Feeds a piece that is open for breakthrough.
struct CBreakEquipRequest : NetMessage {
    std::string equipId;
    int32_t equipInSlot = 0;  // where it is worn
    std::vector<std::string> useEquipIdList;
    CBreakEquipRequest() : NetMessage(MessageType::C_EQUIP_TEMPER_REQUEST) {}
    static constexpr std::array answers{MessageType::S_EQUIP_TEMPER_RESPONSE};
    TALVEK_RECORD(CBreakEquipRequest, NetMessage, "1004014", nullable(equipId), equipInSlot, useEquipIdList)
};

// As with tempering, the piece may have become another one.
struct SBreakEquipResponse : NetMessage {
    enum Status : int32_t {
        EQUIP_BREAK_SUCCESS = 0,
        EQUIP_NOT_EXIST = 1,
        EQUIP_BREAK_NOT_OPEN = 2,
        EQUIP_BREAK_ITEMLIST_NOT_EXIST = 3,
        EQUIP_BREAK_DATA_NOT_EXIST = 4
    };
    std::shared_ptr<SEquipInfo> updateEquip;
    std::string removeEquipId;
    int32_t removeEquipInSlot = 0;
    int32_t breakExp = 0;  // `updateEquip` has the value that counts
    int32_t status = 0;
    std::vector<std::string> removeEquipIdList;
    SBreakEquipResponse() : NetMessage(MessageType::S_EQUIP_TEMPER_RESPONSE) {}
    TALVEK_RECORD(SBreakEquipResponse, NetMessage, "1004015", updateEquip, nullable(removeEquipId),
                  removeEquipInSlot, breakExp, status, removeEquipIdList)
};

// Opens a piece for breakthrough.
struct CBreakEquipOpenRequest : NetMessage {
    std::string equipUUId;
    std::string itemDataId;
    CBreakEquipOpenRequest() : NetMessage(MessageType::C_OPEN_TEMPER_EQUIP_REQUEST) {}
    static constexpr std::array answers{MessageType::S_OPEN_TEMPER_EQUIP_RESPONSE};
    TALVEK_RECORD(CBreakEquipOpenRequest, NetMessage, "1004016", nullable(equipUUId), nullable(itemDataId))
};

struct SBreakEquipOpenResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        FAIL_EQUIP_NOT_EXIST = 1,
        FAIL_EQUIP_BREAK_ALREADY_OPEN = 2,
        FAIL_EQUIP_ITEM_NOT_EXIST = 3,
        FAIL_EQUIP_QUALITY_MAX = 4,  // the piece doesn't meet the condition
        FAIL_EQUIP_BREAK_DATA_NOT_EXIST = 5,
        FAIL_EQUIP_SCROLLS_NOT_MATCH = 6
    };
    std::string equipUId;
    bool isOpen = false;
    std::string itemDId;  // the item spent
    int32_t amount = 0;   // how many of it
    int32_t status = 0;
    SBreakEquipOpenResponse() : NetMessage(MessageType::S_OPEN_TEMPER_EQUIP_RESPONSE) {}
    TALVEK_RECORD(SBreakEquipOpenResponse, NetMessage, "1004017", nullable(equipUId), isOpen,
                  nullable(itemDId), amount, status)
};

}  // namespace talvek
