#pragma once

#include <optional>

#include "talvek/monster/monster_data.h"

// Rewards for coming back: one for each day on which a player has logged in, and more on holidays.
namespace talvek {

struct LoginBonusTip;
struct LoginBonusUiData;

struct NewPlayerLoginRewardData : DesignData {
    std::vector<std::shared_ptr<RewardData>> newReward;
    TALVEK_RECORD(NewPlayerLoginRewardData, DesignData, "talvek.login.reward.NewPlayerLoginRewardData",
                  newReward)
};

struct OldPlayerLoginReward : DesignData {
    std::vector<std::shared_ptr<RewardData>> oldRewards;
    TALVEK_RECORD(OldPlayerLoginReward, DesignData, "talvek.login.reward.OldPlayerLoginReward", oldRewards)
};

// Can be claimed once a day while it lasts.
struct HolidayRewardData : DesignData {
    std::string startDay;     // "2014-06-01"
    std::string startTime;    // "10:00"
    double continueTime = 0;  // minutes
    std::vector<std::shared_ptr<RewardData>> rewardDatas;

    bool holidayRewardisOpen() const;
    bool isOpenAt(double serverTime) const;

    TALVEK_RECORD(HolidayRewardData, DesignData, "talvek.login.reward.HolidayRewardData", startDay, startTime,
                  continueTime, rewardDatas)
};

// The holidays stand in `mapDesignData`.
struct CumulativeLoginRewardManager : DataManager<CumulativeLoginRewardManager, HolidayRewardData> {
    int32_t openLevel = 0;
    int32_t newPlayerCumulativeDays = 0;  // the days that have a reward of their own
    std::map<std::string, std::shared_ptr<NewPlayerLoginRewardData>> newPlayerReward;  // by day
    std::shared_ptr<OldPlayerLoginReward> oldPlayerReward = std::make_shared<OldPlayerLoginReward>();
    std::string tipRewardID = "HC077_04";  // the hero among the new player's rewards who is advertised

    std::vector<std::shared_ptr<const HolidayRewardData>> readHolidayReward() const;  // those open now
    // Null also for a day without rewards.
    std::shared_ptr<const NewPlayerLoginRewardData> readNewPlayerRewardInfo(int32_t day) const;

    // What screens show of a login day's rewards, counted from 1, and of a holiday's. Days are claimed in
    // turn.
    std::optional<LoginBonusUiData> readBonusUiData(int32_t day) const;  // empty for a day without rewards
    LoginBonusUiData readBonusUiData(const HolidayRewardData& holiday) const;
    std::vector<LoginBonusUiData> showNewPlayerReward(int32_t firstDay) const;
    // The open holidays, then three days from the one that is due, or else from the last one claimed.
    std::vector<LoginBonusUiData> readLoginRewardList() const;
    std::optional<LoginBonusTip> readTip() const;  // empty once the player is no longer new

    TALVEK_RECORD(CumulativeLoginRewardManager, DataManager,
                  "talvek.login.reward.CumulativeLoginRewardManager", openLevel, newPlayerCumulativeDays,
                  newPlayerReward, oldPlayerReward, tipRewardID)

  private:
    LoginBonusUiData readDayUiData(int32_t day, const std::string& id,
                                   const std::vector<std::shared_ptr<RewardData>>& lines) const;
};

}  // namespace talvek
