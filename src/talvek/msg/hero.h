#pragma once

#include <array>

#include "talvek/msg/records.h"

// Raising heroes, placing them in the lineup, selling them, and the bodyguards who serve them. Cards are
// named by their uuids. A request for a bodyguard also names its master; `masterId` stays empty for any other
// hero.
namespace talvek {

// Why a request for a hero's development was refused. Answers every request of this file that waits for it.
struct SHeroDevelopCode : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        HERO_NOT_EXIST = -1,
        HERO_AMOUNT_WRONG = -2,  // of cards to consume
        MONEY_NOT_ENOUGHT = -3,
        HERO_FIGHTING = -4,  // a card stands in the lineup
        HERO_LEVEL_MAX = -5,
        HERO_LEVEL_NOT_ENOUGH = -6,
        MATERIAL_NOT_ENOUGH = -7,
        NEXT_CARD_NOT_EXIST = -8,
        STRENGTHEN_LV_MAX = -9,
        HERO_NOT_ENOUGH = -10,  // cards to consume
        HERO_QUALITY_NOT_ENOUGH = -11,
        COMMANDING_NOT_ENOUGH = -12,
        HERO_STRENGHEN_LEVEL_NOT_ENOUGH = -13,
        USER_LEVEL_NOT_ENOUGH = -14,
        DATA_NOT_EXIST = -15,
        HERO_NOT_MATCH = -16,
        HERO_GUARD_NOT_OPEN = -17,
        HERO_GUARD_OPEN_ALREADY = -18,
        HERO_GUARD_QUALITY_ERROR = -19,
        HERO_GUARD_STRENGTHEN_ERROR = -20,
        HERO_GUARD_ADD_ERROR = -21,
        HERO_GUARD_SET_EQUIP_ERROR = -22
    };
    int32_t code = 0;
    SHeroDevelopCode() : NetMessage(MessageType::S_HERO_DEVELOP_CODE) {}
    TALVEK_RECORD(SHeroDevelopCode, NetMessage, "1003002", code)
};

// Raises a hero's level by swallowing 1 to 6 cards.
struct CHeroAddExp : NetMessage {
    std::string heroId;
    std::string masterId;
    std::vector<std::string> consumeHeros;
    CHeroAddExp() : NetMessage(MessageType::C_HERO_ADD_EXP) {}
    static constexpr std::array answers{MessageType::S_HERO_ADD_EXP_REPONSE,
                                        MessageType::S_HERO_DEVELOP_CODE};
    TALVEK_RECORD(CHeroAddExp, NetMessage, "1003001", nullable(heroId), nullable(masterId), consumeHeros)
};

struct SHeroAddExpResponse : NetMessage {
    std::string heroId;
    int32_t lvCurr = 0;
    double expCurr = 0;
    double hpMax = 0;
    int32_t physicalAttack = 0;
    int32_t magicalAttack = 0;
    int32_t physicalArmor = 0;
    int32_t magicalArmor = 0;
    std::vector<std::string> removeHeroIds;
    int32_t money = 0;  // afterwards
    SHeroAddExpResponse() : NetMessage(MessageType::S_HERO_ADD_EXP_REPONSE) {}
    TALVEK_RECORD(SHeroAddExpResponse, NetMessage, "1003005", nullable(heroId), lvCurr, expCurr, hpMax,
                  physicalAttack, magicalAttack, physicalArmor, magicalArmor, removeHeroIds, money)
};

// Turns a hero into its next, better card.
struct CHeroQualityUp : NetMessage {
    std::string heroId;
    std::string masterId;
    CHeroQualityUp() : NetMessage(MessageType::C_HERO_QUALITY_UP_REQUEST) {}
    static constexpr std::array answers{MessageType::S_HERO_DEVELOP_CODE,
                                        MessageType::S_HERO_QUALITY_UP_RESPONSE};
    TALVEK_RECORD(CHeroQualityUp, NetMessage, "1003006", nullable(heroId), nullable(masterId))
};

// The new hero stands wherever the old one did.
struct SHeroQualityUpResponse : NetMessage {
    int32_t money = 0;                         // afterwards
    std::map<std::string, int32_t> materials;  // what is left of those that changed
    std::shared_ptr<SHeroInfo> newHero;
    std::vector<std::string> removeHeroIds;
    std::string srcHeroId;
    SHeroQualityUpResponse() : NetMessage(MessageType::S_HERO_QUALITY_UP_RESPONSE) {}
    TALVEK_RECORD(SHeroQualityUpResponse, NetMessage, "1003007", money, materials, newHero, removeHeroIds,
                  nullable(srcHeroId))
};

// Gives a hero another star.
struct CHeroStrengthenRequest : NetMessage {
    std::string heroId;
    std::string masterId;
    CHeroStrengthenRequest() : NetMessage(MessageType::C_HERO_STRENGTHEN_REQUEST) {}
    static constexpr std::array answers{MessageType::S_HERO_DEVELOP_CODE,
                                        MessageType::S_HERO_STRENGTHEN_RESPONSE};
    TALVEK_RECORD(CHeroStrengthenRequest, NetMessage, "1003008", nullable(heroId), nullable(masterId))
};

struct SHeroStrengthenResponse : NetMessage {
    int32_t money = 0;                         // afterwards
    std::map<std::string, int32_t> materials;  // what is left of those that changed
    std::vector<std::string> removeHeroIds;
    std::shared_ptr<SHeroInfo> hero;
    SHeroStrengthenResponse() : NetMessage(MessageType::S_HERO_STRENGTHEN_RESPONSE) {}
    TALVEK_RECORD(SHeroStrengthenResponse, NetMessage, "1003009", money, materials, removeHeroIds, hero)
};

// Puts a hero into a slot of the lineup.
struct CHeroChangeHero : NetMessage {
    int32_t pos = -1;
    std::string newHeroId;
    CHeroChangeHero() : NetMessage(MessageType::C_HERO_CHANGE_HERO) {}
    static constexpr std::array answers{MessageType::S_HERO_CHANGE_HERO_RESPONSE};
    TALVEK_RECORD(CHeroChangeHero, NetMessage, "1003010", pos, nullable(newHeroId))
};

struct SHeroChangeHeroResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        FAIL_NOT_ENOUGH_LEADING_POW = -1,
        FAIL_INDEX_OUTOF_BOUND = -2,
        FAIL_NEW_HERO_ID_ILLEGAL = -3,
        FAIL_NEW_HERO_NOT_FOUND = -4,
        FAIL_HERO_ALLREADY_IN_SLOTS = -5
    };
    int32_t status = 0;
    SHeroChangeHeroResponse() : NetMessage(MessageType::S_HERO_CHANGE_HERO_RESPONSE) {}
    TALVEK_RECORD(SHeroChangeHeroResponse, NetMessage, "1003011", status)
};

// Empties a slot of the lineup: the hero, its equipment and its book.
struct CHeroCancelHeroBattle : NetMessage {
    int32_t pos = -1;
    CHeroCancelHeroBattle() : NetMessage(MessageType::C_HERO_CANCEL_HERO_BATTLE) {}
    static constexpr std::array answers{MessageType::S_HERO_CANCEL_HERO_BATTLE_RESPONSE};
    TALVEK_RECORD(CHeroCancelHeroBattle, NetMessage, "1003012", pos)
};

struct SHeroCancelHeroBattleResponse : NetMessage {
    enum Status : int32_t { SUCCESS = 0, FAIL_INDEX_OUTOF_BOUND = -1, FAIL_HERO_NOT_IN_SLOTS = -2 };
    int32_t status = 0;
    SHeroCancelHeroBattleResponse() : NetMessage(MessageType::S_HERO_CANCEL_HERO_BATTLE_RESPONSE) {}
    TALVEK_RECORD(SHeroCancelHeroBattleResponse, NetMessage, "1003013", status)
};

struct CHeroSellCard : NetMessage {
    std::vector<std::string> sellHeroIDList;
    CHeroSellCard() : NetMessage(MessageType::C_HERO_SELL_CARD) {}
    static constexpr std::array answers{MessageType::S_HERO_SELL_CARD_RESPONSE};
    TALVEK_RECORD(CHeroSellCard, NetMessage, "1003014", sellHeroIDList)
};

// Says nothing of the money: the client works out what the cards are worth.
struct SHeroSellCardResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        FAIL_SELL_HERO_ID_ILLEGAL = -1,
        FAIL_SELL_HERO_NOT_FOUND = -2,
        FAIL_SELL_HERO_IS_IN_SLOT = -3,
        FAIL_SELL_HERO_OTHER_ERROR = -4
    };
    int32_t status = 0;
    SHeroSellCardResponse() : NetMessage(MessageType::S_HERO_SELL_CARD_RESPONSE) {}
    TALVEK_RECORD(SHeroSellCardResponse, NetMessage, "1003015", status)
};

// Makes a hero the bodyguard of another.
struct CHeroGuardAddRequest : NetMessage {
    std::string masterId;
    std::string guardId;
    int32_t index = 0;  // the master's slot
    CHeroGuardAddRequest() : NetMessage(MessageType::C_HERO_GUARD_ADD_REQUEST) {}
    static constexpr std::array answers{MessageType::S_HERO_GUARD_ADD_RESPONSE,
                                        MessageType::S_HERO_DEVELOP_CODE};
    TALVEK_RECORD(CHeroGuardAddRequest, NetMessage, "1003016", nullable(masterId), nullable(guardId), index)
};

struct SHeroGuardAddResponse : NetMessage {
    std::string masterId;
    std::string guardId;
    int32_t index = 0;
    SHeroGuardAddResponse() : NetMessage(MessageType::S_HERO_GUARD_ADD_RESPONSE) {}
    TALVEK_RECORD(SHeroGuardAddResponse, NetMessage, "1003017", nullable(masterId), nullable(guardId), index)
};

// Opens a slot for a bodyguard.
struct CHeroGuardOpenRequest : NetMessage {
    std::string masterId;
    int32_t index = 0;
    CHeroGuardOpenRequest() : NetMessage(MessageType::C_HERO_GUARD_OPEN_REQUEST) {}
    static constexpr std::array answers{MessageType::S_HERO_GUARD_OPEN_RESPONSE,
                                        MessageType::S_HERO_DEVELOP_CODE};
    TALVEK_RECORD(CHeroGuardOpenRequest, NetMessage, "1003018", nullable(masterId), index)
};

struct SHeroGuardOpenResponse : NetMessage {
    std::string masterId;
    int32_t index = 0;
    std::map<std::string, std::vector<std::string>> removeUuids;  // cards consumed, by design id
    SHeroGuardOpenResponse() : NetMessage(MessageType::S_HERO_GUARD_OPEN_RESPONSE) {}
    TALVEK_RECORD(SHeroGuardOpenResponse, NetMessage, "1003019", nullable(masterId), index, removeUuids)
};

// Gives equipment to a hero's bodyguards.
struct CHeroGuardSetEquipRequest : NetMessage {
    std::string masterId;
    int32_t index = 0;
    std::string equipId;
    CHeroGuardSetEquipRequest() : NetMessage(MessageType::C_HERO_GUARD_SET_EQUIP_REQUEST) {}
    static constexpr std::array answers{MessageType::S_HERO_GUARD_SET_EQUIP_RESPONSE,
                                        MessageType::S_HERO_DEVELOP_CODE};
    TALVEK_RECORD(CHeroGuardSetEquipRequest, NetMessage, "1003020", nullable(masterId), index,
                  nullable(equipId))
};

struct SHeroGuardSetResponse : NetMessage {
    std::string masterId;
    int32_t index = 0;
    std::string equipId;
    SHeroGuardSetResponse() : NetMessage(MessageType::S_HERO_GUARD_SET_EQUIP_RESPONSE) {}
    TALVEK_RECORD(SHeroGuardSetResponse, NetMessage, "1003021", nullable(masterId), index, nullable(equipId))
};

// Swaps two slots of the lineup: the heroes, their equipment and their books.
struct CHeroExChangeHero : NetMessage {
    int32_t pos = -1;
    int32_t targetPos = -1;
    CHeroExChangeHero() : NetMessage(MessageType::C_HERO_EXCHANGE_HERO) {}
    static constexpr std::array answers{MessageType::S_HERO_EXCHANGE_HERO_RESPONSE};
    TALVEK_RECORD(CHeroExChangeHero, NetMessage, "1003022", pos, targetPos)
};

struct SHeroExChangeHeroResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        FAIL_INDEX_OUTOF_BOUND = -1,
        FAIL_NEW_HERO_NOT_FOUND = -2,
        FAIL_LEADER_HERO_NOT_EMPTY = -3
    };
    int32_t status = 0;
    int32_t pos = -1;
    int32_t targetPos = -1;
    SHeroExChangeHeroResponse() : NetMessage(MessageType::S_HERO_EXCHANGE_HERO_RESPONSE) {}
    TALVEK_RECORD(SHeroExChangeHeroResponse, NetMessage, "1003023", status, pos, targetPos)
};

// Strengthens a hero who already has all stars.
struct CHeroStrengthenRequestMsg : NetMessage {
    std::string herouuId;
    CHeroStrengthenRequestMsg() : NetMessage(MessageType::C_HERO_STRENGTHEN_REQUEST_MSG) {}
    static constexpr std::array answers{MessageType::S_HERO_STRENGTHEN_RESPONSE_MSG};
    TALVEK_RECORD(CHeroStrengthenRequestMsg, NetMessage, "1042001", nullable(herouuId))
};

struct SHeroStrengthenResponseMsg : NetMessage {
    enum Status : int32_t {
        SUCCESS_STRENGTHEN = 0,
        FAIL_HIGH_STRENGTHEN_HERO_NOT_EXIST = 1,
        FAIL_STRENGTHEN_LEVEL_NOT_ENOUGH = 2,
        FAIL_HIGH_STRENGTHEN_DESIGN_DATA_NOT_ENOUGH = 3,
        FAIL_HIGH_STRENGTHEN_CONSUME_ITEM_NOT_ENOUGH = 4,
        FAIL_HIGH_STRENGTHEN_LEVEL_GET_MAX = 5
    };
    int32_t status = 0;
    std::string heroId;
    int32_t heroAgainStrengthenLv = 0;
    std::map<std::string, std::vector<std::string>> removeUUids;  // cards consumed, by design id
    SHeroStrengthenResponseMsg() : NetMessage(MessageType::S_HERO_STRENGTHEN_RESPONSE_MSG) {}
    TALVEK_RECORD(SHeroStrengthenResponseMsg, NetMessage, "1042002", status, nullable(heroId),
                  heroAgainStrengthenLv, removeUUids)
};

}  // namespace talvek
