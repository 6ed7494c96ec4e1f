/*
 * Turns the login reward design data and two counters of User, the days logged in and the days
 * claimed, into rows for the screens, without changing either counter. Days up to
 * `newPlayerCumulativeDays` have a reward of their own, later days share `oldPlayerReward`, and
 * both kinds get their flags in `readDayUiData`. Holidays come from `mapDesignData`, are filtered
 * by server time and fill their rows separately. `readLoginRewardList` joins the two sorts,
 * holidays first.
 */
#include "talvek/login/reward/login_reward_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/core/util/time_window.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/activity/login_bonus_ui_data.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

std::vector<ShareCardData> readCards(const std::vector<std::shared_ptr<RewardData>>& lines) {
    std::vector<ShareCardData> cards;
    for (const auto& line : lines) {
        // Null lines are dropped, so a row may hold fewer cards than the design data has lines.
        if (line) cards.push_back(line->readShareCardData());
    }
    return cards;
}

}  // namespace

bool HolidayRewardData::holidayRewardisOpen() const {
    return isOpenAt(Utility::getServerTime());
}

bool HolidayRewardData::isOpenAt(double serverTime) const {
    return TimeWindow(startDay, startTime, continueTime).contains(serverTime);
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
    // An entry whose list is empty counts as no reward, so callers test only for null.
    return reward && !reward->newReward.empty() ? reward : nullptr;
}

LoginBonusUiData CumulativeLoginRewardManager::readDayUiData(
    int32_t day, const std::string& id, const std::vector<std::shared_ptr<RewardData>>& lines) const {
    const User& user = User::instance();
    const int32_t claimed = user.achieveLoginRewardDays;
    // With 3 days claimed of 5, only day 4 can be received, and day 5 waits its turn. With 5 of 5,
    // day 5 is marked both as receivable and as received, and day 6 as neither. Days before the
    // last claimed one carry neither flag.
    const bool areAllClaimed = claimed == user.cumulativeLoginDays;
    LoginBonusUiData data;
    data.id = id;
    data.days = day;
    data.param = LoginBonusUiData::COMMON_REWARD;
    data.bonusTypeTxt = StringTable::inst().getStr(
        day <= newPlayerCumulativeDays ? StringTable::LOGIN_GUIDE_TXTD : StringTable::LOGIN_COMMON_TXTD);
    data.isCanReceive =
        day <= user.cumulativeLoginDays && (day == claimed + 1 || (areAllClaimed && day == claimed));
    data.isReceive = areAllClaimed && day == claimed;
    data.bonusList = readCards(lines);
    return data;
}

std::optional<LoginBonusUiData> CumulativeLoginRewardManager::readBonusUiData(int32_t day) const {
    // If `newPlayerCumulativeDays` is 7, day 7 still needs its own entry, while day 8 and all
    // later ones show the same shared list.
    if (day > newPlayerCumulativeDays) {
        if (!oldPlayerReward) return std::nullopt;
        return readDayUiData(day, oldPlayerReward->id, oldPlayerReward->oldRewards);
    }
    const auto reward = readNewPlayerRewardInfo(day);
    if (!reward) return std::nullopt;
    return readDayUiData(day, reward->id, reward->newReward);
}

LoginBonusUiData CumulativeLoginRewardManager::readBonusUiData(const HolidayRewardData& holiday) const {
    const User& user = User::instance();
    LoginBonusUiData data;
    data.id = holiday.id;
    data.param = LoginBonusUiData::HOLIDAY_REWARD;
    data.bonusTypeTxt = StringTable::inst().getStr(StringTable::LOGIN_HOLIDAY_TXTD);
    data.isCanReceive = holiday.holidayRewardisOpen();
    // Independent of the window: a holiday that is open and already claimed has both flags set.
    data.isReceive = std::ranges::count(user.userGetHolidayIds, holiday.id) > 0;
    data.bonusList = readCards(holiday.rewardDatas);
    return data;
}

std::vector<LoginBonusUiData> CumulativeLoginRewardManager::showNewPlayerReward(int32_t firstDay) const {
    // The design data is keyed by text, where "10" sorts before "2"; the numeric key brings the
    // rows into day order. A key that is no number reads as day 0.
    std::map<int32_t, LoginBonusUiData> days;
    for (const auto& [key, reward] : newPlayerReward) {
        const int32_t day = std::atoi(key.c_str());
        if (reward && day >= firstDay) days[day] = readDayUiData(day, reward->id, reward->newReward);
    }
    std::vector<LoginBonusUiData> rows;
    for (auto& [day, row] : days) rows.push_back(std::move(row));
    return rows;
}

std::vector<LoginBonusUiData> CumulativeLoginRewardManager::readLoginRewardList() const {
    std::vector<LoginBonusUiData> rows;
    for (const auto& holiday : readHolidayReward()) rows.push_back(readBonusUiData(*holiday));
    const User& user = User::instance();
    const int32_t claimed = user.achieveLoginRewardDays;
    // 3 days claimed of 5 gives days 4, 5 and 6. 4 of 5 gives 5, 6 and 7, and so does 5 of 5, so
    // claiming the last open day doesn't shift the list. The sum is a double, so it can't overflow
    // before `toInteger`.
    const double first = claimed == user.cumulativeLoginDays ? claimed : claimed + 1.0;
    for (const int ahead : {0, 1, 2}) {
        // A day without a reward is left out, so fewer than three rows may follow the holidays.
        if (auto row = readBonusUiData(toInteger(first + ahead))) rows.push_back(std::move(*row));
    }
    return rows;
}

std::optional<LoginBonusTip> CumulativeLoginRewardManager::readTip() const {
    const int32_t claimed = std::max(User::instance().achieveLoginRewardDays, 0);
    if (claimed > newPlayerCumulativeDays) return std::nullopt;
    LoginBonusTip tip;
    int32_t cards = 0;
    for (int32_t day = 1; day <= newPlayerCumulativeDays; ++day) {
        const auto reward = readNewPlayerRewardInfo(day);
        if (!reward) continue;
        const auto onThatDay = int32_t(std::ranges::count_if(
            reward->newReward, [this](const auto& line) { return line && line->rewardID == tipRewardID; }));
        // Counts from day 1, claimed days included, because the tip gives the total reached by its
        // day. With the hero on days 2 and 7 and 3 days claimed, the tip is 4 days ahead and 2
        // cards.
        cards += onThatDay;
        if (onThatDay == 0 || day < claimed) continue;
        tip = {day - claimed, cards};
        // A hit on the last claimed day itself is kept only until a later one is found. With 2
        // days claimed in the same example, {0, 1} is replaced by {5, 2}; with 7 claimed, {0, 2}
        // stays.
        if (day > claimed) break;
    }
    return tip;
}

}  // namespace talvek
