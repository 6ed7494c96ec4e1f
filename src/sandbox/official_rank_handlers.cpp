/*
 * Answers a player's requests for promotion, salary and patrols, all of which depend on the rank
 * held in `info`. Requests are checked against the rank's design data before the player's record
 * changes, and payment comes as the last check, so a refusal costs nothing. Promotion and the
 * daily office hour both clear the patrol counters. Those counters limit further patrols and also
 * choose the waiting time and the price of the next one.
 */
#include "sandbox/game_server.h"
#include "talvek/core/util/look_up.h"
#include "talvek/msg/rank.h"
#include "talvek/rank/rank_data.h"
#include "talvek/vip/vip_data.h"

namespace sandbox {

using namespace talvek;

namespace {

// The times of the last patrols stay, so the wait before the next one still counts from them, now
// with the first entry of each list.
void forgetPatrols(Player& player) {
    player.info().patrolAmount = player.info().patrolCashAmount = 0;
}

SRankPromoteResponse onPromote(Player& player, const CRankPromoteRequest&) {
    auto& info = player.info();
    const auto next = RankManager::instance().readRankData(info.rank + 1);
    SRankPromoteResponse answer;
    // The chain is evaluated from top to bottom and stops at the first failure. `pay` takes the
    // money as it checks it, so it must stay last, or a player refused for his level would have
    // paid already.
    answer.status = !next                                      ? answer.FAIL_DATA_NOT_EXIST
                    : info.level < next->conditionUserLevel    ? answer.FAIL_CONDITION_USER_LEVEL_NOT_ENOUGHT
                    : info.pvpPoint < next->conditionPvpPoint  ? answer.FAIL_CONDITION_PVP_POINT_NOT_ENOUGHT
                    : !player.pay(money(next->conditionMoney)) ? answer.FAIL_CONDITION_MONEY_NOT_ENOUGHT
                                                               : answer.SUCCESS;
    if (answer.status != answer.SUCCESS) return answer;
    info.rank = next->level;
    forgetPatrols(player);
    answer.rankId = next->id;
    answer.energy = info.energy;
    answer.money = info.money;
    return answer;
}

SRankGainSalaryResponse onSalary(Player& player, const CRankGainSalaryRequest&) {
    const auto& clock = player.server().clock;
    const auto office = RankManager::instance().readRankData(player.info().rank);
    SRankGainSalaryResponse answer;
    // A refusal is the default, and it also answers for a rank without data.
    answer.status = answer.STATUS_FAIL_ALREADY_GAIN;
    const double now = clock.dayAndHour(clock.now()), last = clock.dayAndHour(player.info().salaryLastTime);
    if (!office || !ServerClock::hasCome(hourOf(Daily::office, &player.rules()), last, now)) return answer;
    answer.status = answer.STATUS_SUCCESS;
    answer.time = player.info().salaryLastTime = clock.now();
    answer.rewardInfos = userRewardInfos(player.grant(office->salary));
    return answer;
}

SRankPatrolResponse onPatrol(Player& player, const CRankPatrolRequest& request) {
    SRankPatrolResponse answer;
    const auto refuse = [&answer](SRankPatrolResponse::Status status) {
        answer.status = status;
        return answer;
    };
    const auto& rules = RankManager::instance();
    auto& info = player.info();
    auto& server = player.server();
    const auto office = rules.readRankData(info.rank);
    if (!office) return refuse(answer.STATUS_FAIL_PATROL_DATA_ERROR);

    const bool isFree = request.type == request.TYPE_FREE;
    // References, so that the increment and the new time below land in the counter and the clock
    // of the kind of patrol asked for.
    auto& made = isFree ? info.patrolAmount : info.patrolCashAmount;
    auto& lastTime = isFree ? info.patrolLastTime : info.patrolCashLastTime;
    // Cash patrols are priced by how many were made: with two behind him, the player gets the
    // entry at index 2. Past the end of the list there is no step, `allowed` becomes 0 and the
    // request is refused, so `step` can be used freely after that check.
    const auto step = isFree ? nullptr : lookUp(rules.cashPatrols, made);
    const std::int32_t allowed = isFree ? office->patrolAmount
                                 : step ? rules.getMaxRankTime(info.vipLevel)
                                        : 0;
    if (made >= allowed) return refuse(answer.STATUS_FAIL_AMOUNT_NOT_ENOUGH);
    const std::int32_t minutes = isFree ? lookUp(rules.options->patrolTimes, made) : step->intervalTime;
    if (server.clock.now() < lastTime + minutes * ServerClock::minute)
        return refuse(answer.STATUS_FAIL_TIME_NOT_ENOUGH);

    const auto& libraries = isFree ? office->patrolLibIds : office->cashPatrolLibIds;
    const auto drawn = libraries ? server.dice.draw(*libraries, 1) : std::vector<Value>();
    const auto library = drawn.empty() ? nullptr : rules.readPatrolData(drawn.front().text());
    if (!library) return refuse(answer.STATUS_FAIL_PATROL_DATA_ERROR);
    // Everything that can still fail comes before this line, because the cash is gone once it
    // succeeds.
    if (step && !player.pay(cash(step->costCash))) return refuse(answer.STATUS_FAIL_CASH_NOT_ENOUGH);

    ++made;
    answer.status = answer.STATUS_SUCCESS;
    answer.type = isFree ? request.TYPE_FREE : request.TYPE_CASH;
    answer.time = lastTime = server.clock.now();
    answer.patrolLibId = drawn.front().text();
    if (const auto event = server.dice.draw<PatrolEventData>(library->events)) answer.eventId = event->id;
    answer.basicRewardInfos = userRewardInfos(player.grant(library->basicRewards));
    if (const auto prize = server.dice.draw<RewardData>(library->randomRewards))
        answer.randomRewardInfo = player.grant(*prize, Player::Amount::drawn).userRewardInfo();
    answer.cash = info.cash;
    return answer;
}

}  // namespace

SANDBOX_FEATURE(OfficialRank, handlers) {
    handlers.on(&onPromote);
    handlers.on(&onSalary);
    handlers.on(&onPatrol);
    handlers.at(Daily::office, &forgetPatrols);
}

}  // namespace sandbox
