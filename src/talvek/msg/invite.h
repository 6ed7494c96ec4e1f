#pragma once

#include <array>

#include "talvek/msg/records.h"

namespace talvek {

// Asks for the players that this one invited; SInviteLoadReponse answers, and nothing waits for it.
struct CInviteLoadRequest : NetMessage {
    CInviteLoadRequest() : NetMessage(MessageType::C_INVITE_LOAD_REQUEST) {}
    TALVEK_RECORD(CInviteLoadRequest, NetMessage, "1028001")
};

struct SInviteLoadReponse : NetMessage {
    std::map<std::string, int32_t> inviteeUsers;  // levels of the invited players; replaces the client's map
    SInviteLoadReponse() : NetMessage(MessageType::S_INVITE_LOAD_RESPONSE) {}
    TALVEK_RECORD(SInviteLoadReponse, NetMessage, "1028002", inviteeUsers)
};

// Claims a reward for invited players; SInviteReceiveRewardsResponse answers, and nothing waits for it.
struct CInviteReceiveRewardsRequest : NetMessage {
    std::string dataId;  // the reward record
    CInviteReceiveRewardsRequest() : NetMessage(MessageType::C_INVITE_RECEIVE_REWARD_REQUEST) {}
    TALVEK_RECORD(CInviteReceiveRewardsRequest, NetMessage, "1028003", nullable(dataId))
};

struct SInviteReceiveRewardsResponse : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        FAIL_RECEIVED_ALREADY = -1,
        FAIL_DATA_NOT_EXIST = -2,
        FAIL_CONDITION_INTIVEE_AMOUNT = -3,  // too few invited players at the level asked for
    };
    int32_t code = SUCCESS;
    std::string dataId;
    std::vector<std::shared_ptr<SUserRewardInfo>> rewardInfos;  // one per reward line of the record
    SInviteReceiveRewardsResponse() : NetMessage(MessageType::S_INVITE_RECEIVE_REWARD_RESPONSE) {}
    TALVEK_RECORD(SInviteReceiveRewardsResponse, NetMessage, "1028004", code, nullable(dataId), rewardInfos)
};

// Names the player who invited this one.
struct CInviteSubmitInviterRequest : NetMessage {
    std::string inviterGamerTag;
    CInviteSubmitInviterRequest() : NetMessage(MessageType::C_INVITE_SUBMIT_INVITER_REQUEST) {}
    static constexpr std::array answers{MessageType::S_INVITE_SUBMIT_INVITER_RESPONSE};
    TALVEK_RECORD(CInviteSubmitInviterRequest, NetMessage, "1028005", nullable(inviterGamerTag))
};

struct SInviteSubmitInviterResponse : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        FAIL_INVITE_ALREADY = -1,
        FAIL_INVITE_SELF = -2,
        FAIL_INVITER_NOT_EXIST = -3,
        FAIL_INVITEE_FULL = -4,
        FAIL_INVITE_TOGETHER = -5,  // two players may not invite each other
    };
    std::string inviterGamerTag;
    std::string inviterName;
    int32_t code = SUCCESS;
    std::vector<std::shared_ptr<SUserRewardInfo>> rewardInfos;  // one per line of the invited player's reward
    SInviteSubmitInviterResponse() : NetMessage(MessageType::S_INVITE_SUBMIT_INVITER_RESPONSE) {}
    TALVEK_RECORD(SInviteSubmitInviterResponse, NetMessage, "1028006", nullable(inviterGamerTag),
                  nullable(inviterName), code, rewardInfos)
};

}  // namespace talvek
