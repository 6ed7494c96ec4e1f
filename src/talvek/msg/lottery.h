#pragma once

#include <array>

#include "talvek/msg/records.h"

namespace talvek {

// Draws cards: with loyalty (kind 1) or with cash (kinds 2 and 3).
struct CLotteryRequest : NetMessage {
    std::string typeID;       // the lottery type's design id
    int32_t lotteryType = 1;  // its kind, 1 to 3
    int32_t times = 0;        // draws in one go
    CLotteryRequest() : NetMessage(MessageType::C_LOTTERY_REQUEST) {}
    static constexpr std::array answers{MessageType::S_LOTTERY_RESPONSE, MessageType::S_LOTTERY_ERROR_CODE};
    TALVEK_RECORD(CLotteryRequest, NetMessage, "1008001", typeID, lotteryType, times)
};

// One reward of a draw. Which of the lottery's two libraries it came from is known by the list that holds it,
// so the client notes that itself.
struct SLotteryRewardInfo : SRewardInfo {
    enum LibraryType : int32_t { RANDOM = 1, FIXED = 2 };
    int32_t level = 0;
    int32_t strength = 0;
    LibraryType lotteryLibraryType() const { return lotteryLibraryType_; }
    void setLotteryLibraryType(LibraryType value) { lotteryLibraryType_ = value; }
    // Unused in this edition. A reward of the same kind that names no card yet.
    std::shared_ptr<SLotteryRewardInfo> clone() const {
        auto copy = std::make_shared<SLotteryRewardInfo>(*this);
        copy->rewardUUID.clear();
        copy->uidList.clear();
        return copy;
    }
    std::shared_ptr<RewardData> getRewardData() const override;
    TALVEK_RECORD(SLotteryRewardInfo, SRewardInfo, "2008001", level, strength)
  private:
    LibraryType lotteryLibraryType_ = RANDOM;
};

struct SLotteryResponse : NetMessage {
    std::vector<std::shared_ptr<SLotteryRewardInfo>> randomRewardList;  // the cards drawn, shown one by one
    std::vector<std::shared_ptr<SLotteryRewardInfo>> fixedRewardList;   // what every draw of the type gives
    int32_t cash = 0;                                                   // the player's cash after
    int32_t loyalty = 0;                                                // the player's loyalty after
    std::string lotteryTypeID;
    int32_t times = -1;                 // draws of this type so far; -1 leaves the player's count as it is
    int32_t timesForBonus = 0;          // draws that count toward the cash-lottery bonuses
    bool clearBonusTimesFirst = false;  // those bonuses start anew before these draws are counted
    SLotteryResponse() : NetMessage(MessageType::S_LOTTERY_RESPONSE) {}
    TALVEK_RECORD(SLotteryResponse, NetMessage, "1008002", randomRewardList, fixedRewardList, cash, loyalty,
                  nullable(lotteryTypeID), times, timesForBonus, clearBonusTimesFirst)
};

struct SLotteryErrorCode : NetMessage {
    enum Code : int32_t { SUCCESS = 1, CASH_NOT_ENOUGH = -1, LOYALTY_NOT_ENOUGH = -2 };
    int32_t code = SUCCESS;
    SLotteryErrorCode() : NetMessage(MessageType::S_LOTTERY_ERROR_CODE) {}
    TALVEK_RECORD(SLotteryErrorCode, NetMessage, "1008003", code)
};

}  // namespace talvek
