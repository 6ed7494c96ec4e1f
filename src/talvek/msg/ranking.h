#pragma once

#include <array>

#include "talvek/msg/player_state.h"

namespace talvek {

// A row of the fighting-power ranking.
struct SFtRankingUserInfo : Record {
    std::string userId;
    std::string userName;
    int32_t index = -1;  // the place in the whole list, counted from 0
    int32_t fightingNum = 0;
    int32_t rank = 0;  // the official rank
    int32_t likeNum = 0;
    std::shared_ptr<SHeroInfo> leader;
    TALVEK_RECORD(SFtRankingUserInfo, Record, "2024001", nullable(userId), nullable(userName), index,
                  fightingNum, rank, likeNum, leader)
};

// What all replies of the ranking share. Unless `code` is SUCCESS it is all that counts in a reply.
struct SFtRankingResponse : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        FAIL_INTERNAL_SERVER_ERROR = -1,
        FAIL_UPLOAD_NOT_READY = -10,  // the last upload is too recent
        FAIL_LIKE_NOBODY = -20,
        FAIL_LIKE_SOMEBODY_MULTIPLE_TIMES = -21,
        FAIL_LIKE_TOO_MANY_TIMES = -22,
        FAIL_DETAIL_NOBODY = -30,
    };
    int32_t code = SUCCESS;
    TALVEK_RECORD(SFtRankingResponse, NetMessage, "", code)
};

// Likes a ranked player, which earns some money.
struct CFtRankingLike : NetMessage {
    std::string targetUuid;
    CFtRankingLike() : NetMessage(MessageType::C_FIGHT_RANKING_LIKE_SOMEBODY) {}
    static constexpr std::array answers{MessageType::S_FIGHT_RANKING_LIKE_SOMEBODY_RESPONSE};
    TALVEK_RECORD(CFtRankingLike, NetMessage, "1024001", nullable(targetUuid))
};

struct SFtRankingLikeResp : SFtRankingResponse {
    std::string targetUuid;
    int32_t likedTimes = 0;  // that player's likes, this one included
    TALVEK_RECORD(SFtRankingLikeResp, SFtRankingResponse, "1024002", nullable(targetUuid), likedTimes)
};

// Enters the player's fighting number, which the server works out itself.
struct CFtRankingUploadNum : NetMessage {
    CFtRankingUploadNum() : NetMessage(MessageType::C_FIGHT_RANKING_UPLOAD_FIGHTING_NUMBER) {}
    static constexpr std::array answers{MessageType::S_FIGHT_RANKING_UPLOAD_FIGHTING_NUMBER_RESPONSE};
    TALVEK_RECORD(CFtRankingUploadNum, NetMessage, "1024007")
};

struct SFtRankingUploadNumResp : SFtRankingResponse {
    int32_t fightingNum = 0;
    int32_t rankIdx = -1;  // counted from 0; negative when outside the list
    TALVEK_RECORD(SFtRankingUploadNumResp, SFtRankingResponse, "1024008", fightingNum, rankIdx)
};

struct CFtRankingShowList : NetMessage {
    CFtRankingShowList() : NetMessage(MessageType::C_FIGHT_RANKING_SHOW_LIST_REQUEST) {}
    static constexpr std::array answers{MessageType::S_FIGHT_RANKING_SHOW_LIST_RESPONSE};
    TALVEK_RECORD(CFtRankingShowList, NetMessage, "1024009")
};

struct SFtRankingShowListResp : SFtRankingResponse {
    int32_t myRankIdx = -1;     // counted from 0; negative when outside the list
    int32_t myFightingNum = 0;  // the number that was uploaded last
    double lastSubmitTime = 0;  // of that upload
    std::vector<std::shared_ptr<SFtRankingUserInfo>> rankList;  // best first
    TALVEK_RECORD(SFtRankingShowListResp, SFtRankingResponse, "1024010", myRankIdx, myFightingNum,
                  lastSubmitTime, rankList)
};

// Asks for the team of a ranked player.
struct CFtRankingShowUserDetail : NetMessage {
    std::string targetUserId;
    CFtRankingShowUserDetail() : NetMessage(MessageType::C_FIGHT_RANKING_SHOW_USER_DETAIL) {}
    static constexpr std::array answers{MessageType::S_FIGHT_RANKING_SHOW_USER_DETAIL_RESPONSE};
    TALVEK_RECORD(CFtRankingShowUserDetail, NetMessage, "1024011", nullable(targetUserId))
};

// Its `code` is one of SFtRankingResponse.
struct SFtRankingShowDetailResp : SUserDetailBase {
    TALVEK_RECORD(SFtRankingShowDetailResp, SUserDetailBase, "1024012")
};

}  // namespace talvek
