#include "talvek/login/reward/login_reward_data.h"

#include "talvek/core/util/look_up.h"

namespace talvek {

bool HolidayRewardData::holidayRewardisOpen() const {
    const double start = Utility::stringToDateTime(startDay + " " + startTime);
    const double now = Utility::getServerTime();
    return start < now && now < start + continueTime * 60 * 1000;
}

std::vector<std::shared_ptr<const HolidayRewardData>> CumulativeLoginRewardManager::readHolidayReward()
    const {
    std::vector<std::shared_ptr<const HolidayRewardData>> open;
    for (const auto& [id, holiday] : mapDesignData) {
        if (holiday && holiday->holidayRewardisOpen()) open.push_back(holiday);
    }
    return open;
}

std::shared_ptr<const NewPlayerLoginRewardData> CumulativeLoginRewardManager::readNewPlayerRewardInfo(
    int32_t day) const {
    const auto& reward = lookUp(newPlayerReward, day);
    return reward && !reward->newReward.empty() ? reward : nullptr;
}

}  // namespace talvek
