#pragma once

#include <array>

#include "talvek/msg/player_state.h"

namespace talvek {

// The login request. One lives as long as the client runs: it fills as values become known and goes out at
// every connection. No wait is tracked for its answer. The password leaves as a digest; neither it nor
// anything else in here may be logged.
struct CMsgLogin : NetMessage {
    std::string account;  // an e-mail address; empty for a login by device
    std::string passwd;
    std::string deviceId;
    std::string verifyCode;    // vouches for the device id
    std::string platformType;  // the channel key
    std::string platformValue;
    std::string platformId;
    std::string token;  // of the last login answer
    int32_t fps = 0;    // measured at the start
    std::string os;
    std::string runtimeVersion;
    int32_t dpi = 0;
    std::string resolution;  // width*height, in pixels
    std::string serverId;    // of the last login
    std::string macAddress;
    std::string advertisingId;
    std::string cdnUrl;
    std::vector<Value> platformValueList;

    CMsgLogin();

    // Replaces the typed password by its digest. Once only: a digest is not a password.
    void encrypt();
    // Gives a login without account the password that belongs to its device.
    void encryptDevicePassword();
    // Gives an account the password that the server chose for it.
    void defaultEncrypt();
    static std::string readDevicePassword(std::string_view deviceId);
    void clearAccountAndPassword();

    TALVEK_RECORD(CMsgLogin, NetMessage, "1001001", nullable(account), nullable(passwd), nullable(deviceId),
                  nullable(verifyCode), nullable(platformType), nullable(platformValue), nullable(platformId),
                  nullable(token), fps, nullable(os), nullable(runtimeVersion), dpi, nullable(resolution),
                  nullable(serverId), nullable(macAddress), nullable(advertisingId), nullable(cdnUrl),
                  platformValueList)
};

struct SLoginResponse : NetMessage {
    enum Status : int32_t {
        SUCCESS = 0,
        WRONG_PASSWD = -1,
        WRONG_ACCOUNT = -2,
        WRONG_USER = -3,  // the player's data is faulty
        WRONG_REPEAT_LOGIN = -4,
        REFUSED_BY_SERVER = -5,
        SERVER_OVERLOAD = -6,
        VERIFY_FAIL = -7
    };
    int32_t stats = 0;
    std::shared_ptr<SUserInfo> user;                 // null until the account has a player
    std::map<std::string, double> activityOpentime;  // opening times of the event campaign, by chapter
    bool backToLogin = true;                         // a later login checks for updates first
    double systemTime = 0;                           // the server's clock
    std::string loginId;                             // the account
    std::string defaultName;                         // a suggestion for a new player's name
    int32_t zoneId = 0;
    std::string token;  // for the next login
    std::string googlePlayKey;
    TALVEK_RECORD(SLoginResponse, NetMessage, "1001002", stats, user, activityOpentime, backToLogin,
                  systemTime, nullable(loginId), nullable(defaultName), zoneId, nullable(token),
                  nullable(googlePlayKey))
};

// The server closes the player's connection.
struct SLoginDisconnet : NetMessage {
    enum Code : int32_t { KICK_BY_OTHER_USER_LOGIN = -1 };  // any other code is a plain kick
    int32_t code = 0;
    TALVEK_RECORD(SLoginDisconnet, NetMessage, "1001003", code)
};

// The player has to log in again, whatever the reason.
struct SForceReLogin : NetMessage {
    enum Reason : int32_t { REASON_TYPE_EDITOR_DATA_UPDATE = 1 };  // the server's design data changed
    int32_t reason = 0;
    SForceReLogin() : NetMessage(MessageType::S_FORCE_RE_LOGIN) {}
    TALVEK_RECORD(SForceReLogin, NetMessage, "1020004", reason)
};

// Claims a reward for the days on which the player has logged in.
struct CGetLoginRewardRequest : NetMessage {
    enum RewardType : int32_t { uGetNewPlayerReward = 1, uGetOldPlayerReward = 2, uGetHolidayReward = 3 };
    int32_t uGetRewardType = uGetHolidayReward;
    std::string rewardId;
    int32_t uGetLoginRewardDays = 0;  // the day whose reward is claimed; unused for a holiday
    CGetLoginRewardRequest() : NetMessage(MessageType::C_CUMULATIVE_GET_LOGIN_REWARD_REQUEST) {}
    static constexpr std::array answers{MessageType::S_CUMULATIVE_GET_LOGIN_REWARD_RESPONSE};
    TALVEK_RECORD(CGetLoginRewardRequest, NetMessage, "1041001", uGetRewardType, nullable(rewardId),
                  uGetLoginRewardDays)
};

struct SGetLoginRewardResponse : NetMessage {
    enum Status : int32_t { SUCCESS_GET_REWARD = 1, FAIL_GET_REWARD = 2 };
    enum RewardType : int32_t { uGetNewPlayerReward = 1, uGetOldPlayerReward = 2, uGetHolidayReward = 3 };
    int32_t type = 0;
    std::string rewardID;
    std::vector<std::shared_ptr<SUserRewardInfo>> allRewards;
    int32_t achieveLoginRewardDays = 0;  // the day claimed now
    double uGetHolidayTime = 0;
    int32_t status = SUCCESS_GET_REWARD;
    SGetLoginRewardResponse() : NetMessage(MessageType::S_CUMULATIVE_GET_LOGIN_REWARD_RESPONSE) {}
    TALVEK_RECORD(SGetLoginRewardResponse, NetMessage, "1041002", type, nullable(rewardID), allRewards,
                  achieveLoginRewardDays, uGetHolidayTime, status)
};

}  // namespace talvek
