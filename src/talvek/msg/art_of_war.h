#pragma once

#include <array>

#include "talvek/msg/records.h"

// Books are named by their uuids. A map of productions tells for each production box drawn which reward came
// out of it; money creates no cards and comes with the reply's `money`.
namespace talvek {

using Productions = std::map<std::string, std::shared_ptr<SUserRewardInfo>>;

// Practises once at a level from 1 to 5 to win books.
struct CArtOfWarMakeRequest : NetMessage {
    int32_t artOfWarMakeLevel = 1;
    CArtOfWarMakeRequest() : NetMessage(MessageType::C_ARTOFWAR_MAKE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_ARTOFWAR_MAKE_RESPONSE};
    TALVEK_RECORD(CArtOfWarMakeRequest, NetMessage, "1030001", artOfWarMakeLevel)
};

struct SArtOfWarMakeResponse : NetMessage {
    enum Status : int32_t {
        MAKE_SUCCESS = 0,
        FAIL_CASH_NOT_ENOUGH = 1,
        FAIL_MONEY_NOT_ENOUGH = 2,
        FAIL_ENERGY_NOT_ENOUGH = 3,
        FAIL_LEVEL_NOT_ENOUGH = 4,
        FAIL_MAKE_LEVEL_ERROR = 5,  // the practice level is not open
    };
    int32_t type = 0;                 // the level practised
    std::vector<bool> artOfWarMakes;  // for each level, whether it is open now
    int32_t money = 0;                // the player's money, cash and energy after
    int32_t cash = 0;
    int32_t energy = 0;
    Productions productionId;
    std::map<std::string, TeamProperties> bookTeamProperties;  // of the new books
    int32_t status = MAKE_SUCCESS;
    SArtOfWarMakeResponse() : NetMessage(MessageType::S_ARTOFWAR_MAKE_RESPONSE) {}
    TALVEK_RECORD(SArtOfWarMakeResponse, NetMessage, "1030002", type, artOfWarMakes, money, cash, energy,
                  productionId, bookTeamProperties, status)
};

// Trades letters for books and the like.
struct CExchangeWarBookRequest : NetMessage {
    std::string exchangeID;  // the exchange's design id
    CExchangeWarBookRequest() : NetMessage(MessageType::C_EXCHANGE_ARTBOOK_REQUEST) {}
    static constexpr std::array answers{MessageType::S_EXCHANGE_ARTBOOK_RESPONSE};
    TALVEK_RECORD(CExchangeWarBookRequest, NetMessage, "1030003", exchangeID)
};

struct SExchangeWarBookResponse : NetMessage {
    enum Status : int32_t {
        EXCHANGE_SUCCESS = 0,
        FAIL_NOT_ENOUGH_MATERIALS = -1,
        FAIL_INTERNAL_SERVER_ERROR = -2,
    };
    int32_t status = EXCHANGE_SUCCESS;
    std::string exchangeDataId;
    std::vector<std::string> awarduuids;                          // one per card received
    std::map<std::string, TeamProperties> adTeamProperty;         // of the new books
    std::map<std::string, std::vector<std::string>> removeUuids;  // cards given away, by material
    SExchangeWarBookResponse() : NetMessage(MessageType::S_EXCHANGE_ARTBOOK_RESPONSE) {}
    TALVEK_RECORD(SExchangeWarBookResponse, NetMessage, "1030004", status, nullable(exchangeDataId),
                  awarduuids, adTeamProperty, removeUuids)
};

// Raises a book by swallowing up to six others.
struct CUpLevelArtOfWarRequest : NetMessage {
    std::string uuId;
    std::vector<std::string> artOfWarBooks;
    CUpLevelArtOfWarRequest() : NetMessage(MessageType::C_UP_LEVEL_ARTOFWAR_REQUEST) {}
    static constexpr std::array answers{MessageType::S_UP_LEVEL_ARTOFWAR_RESPONSE};
    TALVEK_RECORD(CUpLevelArtOfWarRequest, NetMessage, "1030007", nullable(uuId), artOfWarBooks)
};

struct SUpLevelArtOfWarResponse : NetMessage {
    enum Status : int32_t { LEVEL_UP_SUCCESS = 0, FAIL_LEVEL_UP = -1 };
    std::string uuid;
    int32_t lvCurr = 0;
    int32_t expCurr = 0;
    std::vector<std::string> removeList;  // the books swallowed
    int32_t status = LEVEL_UP_SUCCESS;
    SUpLevelArtOfWarResponse() : NetMessage(MessageType::S_UP_LEVEL_ARTOFWAR_RESPONSE) {}
    TALVEK_RECORD(SUpLevelArtOfWarResponse, NetMessage, "1030008", nullable(uuid), lvCurr, expCurr,
                  removeList, status)
};

// Gives a book to the hero of a lineup slot, 0 to 4.
struct CEquipArtOfWarBookRequest : NetMessage {
    std::string bookuuId;
    int32_t heroGrideIndex = -1;
    CEquipArtOfWarBookRequest() : NetMessage(MessageType::C_EQUIP_ARTOFWAR_BOOK_REQUEST) {}
    static constexpr std::array answers{MessageType::S_EQUIP_ARTOFWAR_BOOK_RESPONSE};
    TALVEK_RECORD(CEquipArtOfWarBookRequest, NetMessage, "1030009", bookuuId, heroGrideIndex)
};

// A book that stood in another slot leaves that slot to the one it replaces.
struct SEquipArtOfWarBookResponse : NetMessage {
    enum Status : int32_t {
        EQUIP_SUCCESS = 0,
        FAIL_WRONG_INDEX = 1,
        FAIL_WRONG_ARTOFWARID = 2,
        FAIL_HAVE_NO_HERO = 3,
    };
    std::string uuId;
    int32_t heroIndex = 0;
    int32_t status = EQUIP_SUCCESS;
    SEquipArtOfWarBookResponse() : NetMessage(MessageType::S_EQUIP_ARTOFWAR_BOOK_RESPONSE) {}
    TALVEK_RECORD(SEquipArtOfWarBookResponse, NetMessage, "1030010", uuId, heroIndex, status)
};

// The server knows this request; the client never sends it, as the books come with the login.
struct CShowAllBooksRequest : NetMessage {
    CShowAllBooksRequest() : NetMessage(MessageType::C_SHOW_ALL_ARTOFWAR_BOOKS_REQUEST) {}
    TALVEK_RECORD(CShowAllBooksRequest, NetMessage, "1030011")
};

struct SShowAllBooksResponse : NetMessage {
    std::vector<Value> userBooks;
    SShowAllBooksResponse() : NetMessage(MessageType::S_SHOW_ALL_ARTOFWAR_BOOKS_RESPONSE) {}
    TALVEK_RECORD(SShowAllBooksResponse, NetMessage, "1030012", userBooks)
};

struct CSellBookListRequest : NetMessage {
    std::vector<std::string> sellBooks;
    CSellBookListRequest() : NetMessage(MessageType::C_SELL_ARTOFWAR_BOOK_REQUEST) {}
    static constexpr std::array answers{MessageType::S_SELL_ARTOFWAR_BOOK_RESPONSE};
    TALVEK_RECORD(CSellBookListRequest, NetMessage, "1030013", sellBooks)
};

struct SSellBookListResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        FAIL_SELL_BOOK_NOT_FOUND = -2,
        FAIL_SELL_BOOK_IS_IN_SLOT = -3,
        FAIL_SELL_BOOK_OTHER_ERROR = -4,
    };
    int32_t money = 0;                      // the player's money after
    std::vector<std::string> allSellBooks;  // the books sold
    int32_t status = SUCCESS;
    SSellBookListResponse() : NetMessage(MessageType::S_SELL_ARTOFWAR_BOOK_RESPONSE) {}
    TALVEK_RECORD(SSellBookListResponse, NetMessage, "1030014", money, allSellBooks, status)
};

// Practises again and again at one touch.
struct CSingleMakeRequest : NetMessage {
    CSingleMakeRequest() : NetMessage(MessageType::C_SINGLE_MAKE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_SINGLE_MAKE_RESPONSE};
    TALVEK_RECORD(CSingleMakeRequest, NetMessage, "1030015")
};

// One practice of such a series.
struct SUserSingleMake : Record {
    int32_t type = 0;  // the level practised
    Productions rewards;
    std::map<std::string, TeamProperties> adTeamProperty;  // of the new books
    int32_t status = 0;                                    // one of SSingleMakeResponse
    TALVEK_RECORD(SUserSingleMake, Record, "2030003", type, rewards, adTeamProperty, status)
};

struct SSingleMakeResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        FAIL_CASH_NOT_ENOUGH = 1,
        FAIL_MONEY_NOT_ENOUGH = 2,
        FAIL_ENERGY_NOT_ENOUGH = 3,
        FAIL_OTHER = 4,
        FAIL_ARTOFWAR_BAG_NOT_ENOUGH = 5,
    };
    std::vector<bool> artOfWarMakes;  // for each level, whether it is open now
    int32_t money = 0;                // the player's money, cash and energy after
    int32_t cash = 0;
    int32_t energy = 0;
    int32_t status = SUCCESS;                               // counts when `rewards` is empty
    std::vector<std::shared_ptr<SUserSingleMake>> rewards;  // in order; the last may hold the failure
    SSingleMakeResponse() : NetMessage(MessageType::S_SINGLE_MAKE_RESPONSE) {}
    TALVEK_RECORD(SSingleMakeResponse, NetMessage, "1030016", artOfWarMakes, money, cash, energy, status,
                  rewards)
};

// Raises a book by swallowing whatever books the server chooses.
struct CCrazyLevelUpRequest : NetMessage {
    std::string uuid;
    CCrazyLevelUpRequest() : NetMessage(MessageType::C_CRAZY_LEVEL_UP_REQUEST) {}
    static constexpr std::array answers{MessageType::S_CRAZY_LEVEL_UP_RESPONSE};
    TALVEK_RECORD(CCrazyLevelUpRequest, NetMessage, "1030017", nullable(uuid))
};

struct SCrazyLevelUpResponse : NetMessage {
    enum Status : int32_t { LEVEL_UP_SUCCESS = 0, LEVEL_UP_FAIL = 1, ARTOFWAR_BOOK_NOT_ENOUGH = 2 };
    std::string uuid;
    int32_t curLev = 0;
    int32_t curExp = 0;
    std::vector<std::string> uuids;  // the books swallowed; empty when there was nothing to swallow
    int32_t status = LEVEL_UP_SUCCESS;
    SCrazyLevelUpResponse() : NetMessage(MessageType::S_CRAZY_LEVEL_UP_RESPONSE) {}
    TALVEK_RECORD(SCrazyLevelUpResponse, NetMessage, "1030018", nullable(uuid), curLev, curExp, uuids, status)
};

// Fuses two books into a new one.
struct CArtOfWarBookFuseRequest : NetMessage {
    std::string mBookId;  // the main book
    std::string cBookId;  // its partner
    CArtOfWarBookFuseRequest() : NetMessage(MessageType::C_BOOK_FUSE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_BOOK_FUSE_RESPONSE};
    TALVEK_RECORD(CArtOfWarBookFuseRequest, NetMessage, "1030019", mBookId, cBookId)
};

struct SArtOfWarBookFuseResponse : NetMessage {
    enum Status : int32_t {
        FUSE_SUCCESS = 0,
        FUSE_FAIL_USER_LEVEL_NOT_ENOUGH = 1,
        FUSE_FAIL_BOOK_LEVEL_NOT_ENOUGH = 2,
        FUSE_FAIL_BOOK_TEAM_PROPERTY_DIFFERENT = 3,
        FUSE_FAIL_ITEM_NOT_ENOUGH = 4,
        FUSE_FAIL_DESIGN_DATA_IS_NULL = 5,
        FUSE_FAIL_OTHER = 6,
    };
    int32_t status = FUSE_SUCCESS;
    std::string mBookId;  // the two books used up
    std::string cBookId;
    std::shared_ptr<SUserRewardInfo> newBookInfo;  // the first of its uuids takes the old book's place
    int32_t newBookLeve = 0;
    int32_t cash = 0;  // the player's cash and money after
    int32_t money = 0;
    std::map<std::string, std::vector<std::string>> removeBookuuId;  // cards used up, by material
    TeamProperties newBookTeamPro;
    SArtOfWarBookFuseResponse() : NetMessage(MessageType::S_BOOK_FUSE_RESPONSE) {}
    TALVEK_RECORD(SArtOfWarBookFuseResponse, NetMessage, "1030020", status, nullable(mBookId),
                  nullable(cBookId), newBookInfo, newBookLeve, cash, money, removeBookuuId, newBookTeamPro)
};

// Turns a book into letters.
struct CArtOfWarDecomposeRequest : NetMessage {
    std::string artOfWarId;
    CArtOfWarDecomposeRequest() : NetMessage(MessageType::C_ARTOFWAR_DECOMPOSE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_ARTOFWAR_DECOMPOSE_RESPONSE,
                                        MessageType::S_ARTOFWAR_DECOMPOSE_CODE};
    TALVEK_RECORD(CArtOfWarDecomposeRequest, NetMessage, "1030021", nullable(artOfWarId))
};

struct SArtOfWarDecomposeResponse : NetMessage {
    std::string removeId;  // the book used up
    int32_t amount = 0;    // letters gained
    SArtOfWarDecomposeResponse() : NetMessage(MessageType::S_ARTOFWAR_DECOMPOSE_RESPONSE) {}
    TALVEK_RECORD(SArtOfWarDecomposeResponse, NetMessage, "1030022", nullable(removeId), amount)
};

struct SArtOfWarDecomposeCode : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        FAIL_NOT_EXIST = -1,
        FAIL_IS_USE = -2,
        FAIL_IN_LEVEL = -3,  // the book's level bars it
        FAIL_CANNOT_DECOMPOSE = -4,
    };
    int32_t code = SUCCESS;
    SArtOfWarDecomposeCode() : NetMessage(MessageType::S_ARTOFWAR_DECOMPOSE_CODE) {}
    TALVEK_RECORD(SArtOfWarDecomposeCode, NetMessage, "1030023", code)
};

}  // namespace talvek
