/*
 * Counts the days on which a player logs in and hands out rewards for them and for holidays. The
 * login hook raises cumulativeLoginDays; claims then move achieveLoginRewardDays towards it, one
 * day at a time. Both kinds of claim return reward lines to onLoginReward, which grants them and
 * reports an empty list as a failure.
 */
#include "sandbox/game_server.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/login/reward/login_reward_data.h"
#include "talvek/msg/login.h"

namespace sandbox {

using namespace talvek;

// lastCounted is the number of the day of the latest login; 0 means that none has been noted yet.
struct LoginDays : Record {
    std::int32_t lastCounted = 0;
    TALVEK_RECORD(LoginDays, Record, "sandbox.LoginDays", lastCounted)
};
SANDBOX_RECORD(LoginDays)

namespace {

using LoginRewardLines = std::vector<std::shared_ptr<RewardData>>;

// Holidays come back at midnight, as the client has it.
void forgetYesterdaysHolidays(Player& player) {
    if (player.info().userGetHolidayTime < player.server().clock.todayAt(0))
        player.info().userGetHolidayIds.clear();
}

// A sample player's count includes the day on which he is first met.
void countLoginDay(Player& player) {
    const std::int32_t today = player.server().clock.today();
    const std::int32_t last = std::exchange(player.memory<LoginDays>().lastCounted, today);
    auto& days = player.info().cumulativeLoginDays;
    const bool isAhead = last > today + 1;  // the machine's clock was wrong then
    // A day counts once, and a gap of ten days still adds only one. With today at 100, a last of
    // 99 adds a day, 100 and 101 add none, and 102 adds one because it lies too far ahead. A last
    // of 0 adds none if the player already has a count.
    if (days == 0 || (last != 0 && (last < today || isAhead))) ++days;
    forgetYesterdaysHolidays(player);
}

// Each notes the claim and returns its lines, or an empty list when nothing can be claimed.
LoginRewardLines claimHoliday(Player& player, const std::string& id) {
    // Must run before userGetHolidayIds is searched, or a claim from yesterday would block
    // today's.
    forgetYesterdaysHolidays(player);
    auto& info = player.info();
    const auto& holiday = lookUp(CumulativeLoginRewardManager::instance().mapDesignData, id);
    const double now = player.server().clock.now();
    if (!holiday || !holiday->isOpenAt(now) || std::ranges::count(info.userGetHolidayIds, id) > 0) return {};
    info.userGetHolidayIds.push_back(id);
    info.userGetHolidayTime = now;
    return holiday->rewardDatas;
}

LoginRewardLines claimLoginDay(Player& player, const CGetLoginRewardRequest& request) {
    const auto& manager = CumulativeLoginRewardManager::instance();
    auto& info = player.info();
    const std::int32_t day = request.uGetLoginRewardDays;
    // Days are claimed in order: with 3 claimed and 5 counted, only day 4 passes.
    if (day != info.achieveLoginRewardDays + 1 || day > info.cumulativeLoginDays) return {};
    LoginRewardLines lines;
    // Past the new player's days, the same reward serves for every further day.
    if (day > manager.newPlayerCumulativeDays) {
        const auto& reward = manager.oldPlayerReward;
        if (reward && reward->id == request.rewardId) lines = reward->oldRewards;
    } else if (const auto reward = manager.readNewPlayerRewardInfo(day)) {
        if (reward->id == request.rewardId) lines = reward->newReward;
    }
    // The day is noted only with lines in hand, so a wrong reward id doesn't use it up.
    if (!lines.empty()) info.achieveLoginRewardDays = day;
    return lines;
}

SGetLoginRewardResponse onLoginReward(Player& player, const CGetLoginRewardRequest& request) {
    LoginRewardLines lines;
    if (player.info().level >= CumulativeLoginRewardManager::instance().openLevel) {
        const bool isHoliday = request.uGetRewardType == CGetLoginRewardRequest::uGetHolidayReward;
        lines = isHoliday ? claimHoliday(player, request.rewardId) : claimLoginDay(player, request);
    }
    SGetLoginRewardResponse answer;
    if (lines.empty()) answer.status = SGetLoginRewardResponse::FAIL_GET_REWARD;
    answer.type = request.uGetRewardType;
    answer.rewardID = request.rewardId;
    answer.achieveLoginRewardDays = player.info().achieveLoginRewardDays;
    answer.uGetHolidayTime = player.info().userGetHolidayTime;
    answer.allRewards = userRewardInfos(player.grant(lines));
    return answer;
}

}  // namespace

SANDBOX_FEATURE(LoginReward, handlers) {
    handlers.on(&onLoginReward);
    handlers.at(Handlers::Moment::login, &countLoginDay);
    handlers.at(Daily::midnight, &forgetYesterdaysHolidays);
}

}  // namespace sandbox
