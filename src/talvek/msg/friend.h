#pragma once

#include <array>
#include <optional>

#include "talvek/msg/player_state.h"

// Players are named by their gamer tags, the public codes by which friends find each other; the client sends
// them in upper case.
namespace talvek {

// Another player, as the friend list and the details show them.
struct SFriendInfo : NetMessage {
    std::string gamerTag;
    std::string name;
    std::optional<std::string> sign;  // empty for a player who shows the game's own text
    int32_t level = 0;
    double lastLoginTime = 0;
    std::shared_ptr<SHeroInfo> heroLeader;
    bool isExist = false;                              // online
    int32_t rank = 0;                                  // the official rank
    std::vector<std::shared_ptr<SEquipInfo>> equips;   // the leader's helmet, armour and weapon, or null
    std::shared_ptr<SUserArtOfWarBook> artOfWarBooks;  // the leader's book, just one
    SFriendInfo() : NetMessage(MessageType::S_FRIEND_INFO) {}
    TALVEK_RECORD(SFriendInfo, NetMessage, "2014001", nullable(gamerTag), nullable(name), sign, level,
                  lastLoginTime, heroLeader, isExist, rank, equips, artOfWarBooks)
};

// A friendly fight between two players.
struct SFriendsPKInfo : NetMessage {
    std::string gamerTag;  // the friend
    double pkTime = 0;
    bool bWin = true;         // whoever started the fight has won it
    int32_t pkErrorType = 0;  // one of SFriendsPkResponse
    SFriendsPKInfo() : NetMessage(MessageType::S_FRIENDS_PK_INFO) {}
    TALVEK_RECORD(SFriendsPKInfo, NetMessage, "2014002", gamerTag, pkTime, bWin, pkErrorType)
};

// Asks another player to become friends.
struct CFriendAddRequest : NetMessage {
    std::string gamerTag;
    CFriendAddRequest() : NetMessage(MessageType::C_FRIEND_ADD_REQUEST) {}
    static constexpr std::array answers{MessageType::S_FRIEND_CODE};
    TALVEK_RECORD(CFriendAddRequest, NetMessage, "1014001", nullable(gamerTag))
};

struct CFriendRemoveRequest : NetMessage {
    std::string gamerTag;
    CFriendRemoveRequest() : NetMessage(MessageType::C_FRIEND_REMOVE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_FRIEND_LIST_RESPONE, MessageType::S_FRIEND_CODE};
    TALVEK_RECORD(CFriendRemoveRequest, NetMessage, "1014002", nullable(gamerTag))
};

struct CFriendAgreeApplyRequest : NetMessage {
    std::string gamerTag;
    CFriendAgreeApplyRequest() : NetMessage(MessageType::C_FRIEND_APPLY_AGREE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_FRIEND_LIST_RESPONE, MessageType::S_FRIEND_CODE};
    TALVEK_RECORD(CFriendAgreeApplyRequest, NetMessage, "1014003", nullable(gamerTag))
};

struct CFriendRefuseApplyRequest : NetMessage {
    std::string gamerTag;
    CFriendRefuseApplyRequest() : NetMessage(MessageType::C_FRIEND_APPLY_REFUSE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_FRIEND_LIST_RESPONE, MessageType::S_FRIEND_CODE};
    TALVEK_RECORD(CFriendRefuseApplyRequest, NetMessage, "1014004", nullable(gamerTag))
};

// The server knows this request; the client never sends it, as the list comes unasked.
struct CFriendListRequest : NetMessage {
    CFriendListRequest() : NetMessage(MessageType::C_FRIEND_LIST_REQUEST) {}
    TALVEK_RECORD(CFriendListRequest, NetMessage, "1014005")
};

// The player's friends. The client keeps what it has for each of the last five members that is missing, while
// an empty one empties it.
struct SFriendListResponse : NetMessage {
    using Tags = std::vector<std::string>;
    using Fights = std::map<std::string, std::shared_ptr<SFriendsPKInfo>>;
    int32_t friendAmountMax = 0;
    std::vector<std::shared_ptr<SFriendInfo>> friends;
    std::vector<std::shared_ptr<SFriendInfo>> applys;        // players who want to become friends
    std::optional<Tags> energyReceive = Tags{};              // friends whose gift of energy waits
    std::optional<Tags> energySendOut = Tags{};              // friends who have got energy today
    std::optional<Fights> userVsFriends = Fights{};          // the last fight started against each friend
    std::optional<Fights> friendsVsUser = Fights{};          // the last fight started by each friend
    std::optional<Tags> userVsFriendsGamertagList = Tags{};  // friends whom the player has fought today
    SFriendListResponse() : NetMessage(MessageType::S_FRIEND_LIST_RESPONE) {}
    TALVEK_RECORD(SFriendListResponse, NetMessage, "1014006", friendAmountMax, friends, applys, energyReceive,
                  energySendOut, userVsFriends, friendsVsUser, userVsFriendsGamertagList)
};

// What became of an application, its answer, a removal, a new signature or a request for details.
struct SFriendCode : NetMessage {
    enum Code : int32_t {
        APPLY_IS_SEND = 1,
        SIGN_CHANGE_SUCCESS = 2,
        STATUS_NORMAL = 0,
        STATUS_SELF_FULL = -1,
        STATUS_DEST_FULL = -2,
        STATUS_APPLY_NOT_EXIST = -3,
        STATUS_USER_NOT_EXIST = -4,
        STATUS_ADD_FRIEND_IS_SELF = -5,
        STATUS_ADD_FRIEND_IS_ALREADY = -6,
    };
    int32_t code = STATUS_NORMAL;
    SFriendCode() : NetMessage(MessageType::S_FRIEND_CODE) {}
    TALVEK_RECORD(SFriendCode, NetMessage, "1014007", code)
};

struct CFriendSignChange : NetMessage {
    std::string sign;  // an empty one travels as a text: without one, the game's own would be shown again
    CFriendSignChange() : NetMessage(MessageType::C_FRIEND_SIGN_CHANGE) {}
    static constexpr std::array answers{MessageType::S_FRIEND_CODE};
    TALVEK_RECORD(CFriendSignChange, NetMessage, "1014008", sign)
};

// Asks for a player's details.
struct CFriendInfoLoadRequest : NetMessage {
    std::string gamerTag;
    CFriendInfoLoadRequest() : NetMessage(MessageType::C_FRIEND_INFO_LOAD_REQUEST) {}
    static constexpr std::array answers{MessageType::S_FRIEND_INFO_LOAD_REPONSE, MessageType::S_FRIEND_CODE};
    TALVEK_RECORD(CFriendInfoLoadRequest, NetMessage, "1014009", nullable(gamerTag))
};

struct SFriendInfoLoadResponse : NetMessage {
    std::shared_ptr<SFriendInfo> friend_;
    TALVEK_RECORD(SFriendInfoLoadResponse, NetMessage, "1014010", named(friend_, "friend"))
};

// Gives a friend some energy, which earns money.
struct CFriendsSendOutEnergy : NetMessage {
    std::string gamerTag;
    CFriendsSendOutEnergy() : NetMessage(MessageType::C_FRIENDS_ENERGY_SEND_OUT) {}
    static constexpr std::array answers{MessageType::S_FRIENDS_ENERGY_SEND_OUT_RESPONSE};
    TALVEK_RECORD(CFriendsSendOutEnergy, NetMessage, "1014011", nullable(gamerTag))
};

struct SFriendsSendOutEnergyResponse : NetMessage {
    enum Result : int32_t {
        SUCCESS = 0,
        TARGET_USER_OFF_LINE = -1,
        TARGET_IS_NOT_FRIENDS = -2,
        MAX_TIMES_LIMIT = -3,
    };
    int32_t result = SUCCESS;
    std::string gamerTag;
    int32_t money = 0;  // earned
    SFriendsSendOutEnergyResponse() : NetMessage(MessageType::S_FRIENDS_ENERGY_SEND_OUT_RESPONSE) {}
    TALVEK_RECORD(SFriendsSendOutEnergyResponse, NetMessage, "1014012", result, nullable(gamerTag), money)
};

// Collects a friend's gift.
struct CFriendsGetEnergy : NetMessage {
    std::string gamerTag;
    CFriendsGetEnergy() : NetMessage(MessageType::C_FRIENDS_ENERGY_GET) {}
    static constexpr std::array answers{MessageType::S_FRIENDS_ENERGY_GET_RESPONSE};
    TALVEK_RECORD(CFriendsGetEnergy, NetMessage, "1014013", nullable(gamerTag))
};

struct SFriendsGetEnergyResponse : NetMessage {
    enum Result : int32_t { SUCCESS = 0, NO_THIS_FRIENDS = -1 };
    int32_t result = SUCCESS;
    int32_t energy = 0;  // the player's energy after; 0 changes nothing
    std::string gamerTag;
    SFriendsGetEnergyResponse() : NetMessage(MessageType::S_FRIENDS_ENERGY_GET_RESPONSE) {}
    TALVEK_RECORD(SFriendsGetEnergyResponse, NetMessage, "1014014", result, energy, nullable(gamerTag))
};

// A friend has just sent the player energy.
struct SFriendsReceiveEnergy : NetMessage {
    std::string gamerTag;
    SFriendsReceiveEnergy() : NetMessage(MessageType::S_FRIENDS_ENERGY_RECEIVE) {}
    TALVEK_RECORD(SFriendsReceiveEnergy, NetMessage, "1014015", nullable(gamerTag))
};

// Challenges a friend to a friendly fight. SFriendsPkResponse answers under the battle's own loading bar.
struct CFriendsPkRequest : NetMessage {
    std::string gamerTag;
    CFriendsPkRequest() : NetMessage(MessageType::C_FRIENDS_PK_REQUEST) {}
    TALVEK_RECORD(CFriendsPkRequest, NetMessage, "1014016", nullable(gamerTag))
};

// The fight to replay, within 30 rounds.
struct SFriendsPkResponse : NetMessage {
    enum Result : int32_t {  // in `pkInfo`
        PK_RESULT_LOSE = 0,
        PK_RESULT_WIN = 1,
        PK_ERROR_USER_LEVEL_LIMIT = -1,
        PK_ERROR_FRIEND_LEVEL_LIMIT = -2,
        PK_ERROR_REPET_REQUEST = -3,  // fought this friend today already
        PK_ERROR_MAX_TIMES = -4,
        PK_ERROR_USER_OFFLINE = -5,
    };
    int32_t pkGetPvpPoint = 0;  // points gained
    std::shared_ptr<SFriendsPKInfo> pkInfo;
    std::vector<std::shared_ptr<SHeroInfo>> selfInfos;
    std::vector<std::shared_ptr<SHeroInfo>> enemyInfos;
    std::vector<std::shared_ptr<SBattleLeaderSkillInfo>> leaderSequence;
    std::vector<std::shared_ptr<SBattleResultInfo>> sequence;
    SFriendsPkResponse() : NetMessage(MessageType::S_FRIENDS_PK_RESPONSE) {}
    TALVEK_RECORD(SFriendsPkResponse, NetMessage, "1014017", pkGetPvpPoint, pkInfo, selfInfos, enemyInfos,
                  leaderSequence, sequence)
};

// A friend has fought the player.
struct SFriendsPKNotify : NetMessage {
    std::shared_ptr<SFriendsPKInfo> pkInfo;
    SFriendsPKNotify() : NetMessage(MessageType::S_FRIENDS_PK_NOTIFY) {}
    TALVEK_RECORD(SFriendsPKNotify, NetMessage, "1014018", pkInfo)
};

}  // namespace talvek
