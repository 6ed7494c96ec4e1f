// The last blood. A wave is a few fights against other lords, one every two seconds while its player is
// online. Points, claims and waves begin anew each day, the ranking each Monday.

#include <algorithm>
#include <cmath>

#include "sandbox/fight.h"
#include "sandbox/game_server.h"
#include "talvek/core/util/look_up.h"
#include "talvek/msg/last_blood.h"
#include "talvek/pvp/lastblood/last_blood_data.h"
#include "talvek/vip/vip_data.h"

namespace sandbox {

using namespace talvek;

// Holds values of different lifetimes. The points, claims and waves bought last a day and
// weekPoints a week, while the morale fields fall back when a wave has been fought. The fights
// stay after their wave, for the list and the replay, until the next one begins.
struct LastBloodMemory : Record {
    int32_t points = 0;
    int32_t weekPoints = 0;
    // No real week, so the first call of memoryOf sees a change and sets the week's points.
    int32_t week = -1;
    int32_t wavesBought = 0;
    ThresholdRewards::Claimed claimed;

    // The number of the next morale step, counted from 1. It moves on when a roll is kept, not
    // when it is made.
    int32_t moraleStep = 1;
    double buff = 0;
    // The last roll while it isn't kept; 0 when there is none.
    double unsavedBuff = 0;

    int32_t wave = 0;
    // Above 0 while a wave is running. onApply sets it and fightRound counts it down.
    int32_t roundsLeft = 0;
    double nextFightTime = 0;
    std::vector<std::shared_ptr<SLastBGetRecordResp>> fights;  // of the last wave

    TALVEK_RECORD(LastBloodMemory, Record, "sandbox.LastBloodMemory", points, weekPoints, week, wavesBought,
                  claimed, moraleStep, buff, unsavedBuff, wave, roundsLeft, nextFightTime, fights)
};
SANDBOX_RECORD(LastBloodMemory)

namespace {
namespace last_blood {

using Code = SLastBResponse;

constexpr double timeBetweenFights = 2 * ServerClock::second;
constexpr std::size_t rankingLength = 50;

// Gives a refusal in whatever answer type the request expects, with all but the code left at its
// defaults.
template <class Answer>
Answer refusal(int32_t code) {
    Answer answer;
    answer.code = code;
    return answer;
}

// Without an event this gives an empty record instead of null, so callers can read its fields
// unasked.
const LastBloodData& event() {
    static const LastBloodData none;
    const auto first = LastBloodManager::instance().readFirstEvent();
    return first ? *first : none;
}

// While open, changesAt is the time of closing, otherwise the time of the next opening.
struct Opening {
    bool isOpen = false;
    double changesAt = 0;
};

Opening opening(const ServerClock& clock) {
    const auto& schedule = event().timeCondition;
    const double length = schedule ? schedule->duration * ServerClock::minute : 0;
    // Searching from one length back finds an event that is already running. With a start at 20:00
    // and 60 minutes, at 20:30 the search begins at 19:30 and finds 20:00, so it is open until
    // 21:00. At 21:10 it begins at 20:10 and finds the next start instead.
    const auto start = schedule ? schedule->readNextFireTime(clock.now() - length) : std::nullopt;
    // With no start known it is closed, and the time given is a day ahead.
    if (!start) return {false, clock.now() + ServerClock::day};
    return *start <= clock.now() ? Opening{true, *start + length} : Opening{false, *start};
}

bool mayJoin(const Player& player) {
    return opening(player.server().clock).isOpen && player.info().level >= event().lvCondition;
}

// The server's own lords come into each week with points that suit their level.
LastBloodMemory& memoryOf(const Player& player) {
    auto& memory = player.memory<LastBloodMemory>();
    const int32_t week = player.server().clock.thisWeek();
    // The week turns over when the memory is first asked for in a new week, not at a fixed moment.
    // Whoever needs weekPoints has to come through here, or may see those of an earlier week.
    if (std::exchange(memory.week, week) != week) {
        // Players who aren't lords count as level 0 and begin with no points. A lord of level 40
        // who meets the condition gets 5 times a roll between 10 and 40, so 50 to 200.
        const int32_t level = player.account().isLord ? player.info().level : 0;
        memory.weekPoints =
            level < event().lvCondition ? 0 : 5 * player.server().dice.between(level / 4, level);
    }
    return memory;
}

ThresholdRewards rewardsOf(const Player& player) {
    return {event().mapReward, memoryOf(player).claimed};
}

SLastBBasicDataResp onBasicData(Player& player, const CLastBRequestBasicData&) {
    const auto& memory = memoryOf(player);
    const auto& clock = player.server().clock;
    const Opening now = opening(clock);
    SLastBBasicDataResp answer;
    answer.eventDataId = event().id;
    answer.isActive = now.isOpen;
    // Rounded up to whole seconds, so that a countdown doesn't end before the change: 0.3 seconds
    // are sent as 1.
    answer.nextTime = int32_t(std::ceil((now.changesAt - clock.now()) / ServerClock::second));
    answer.lvCondition = player.info().level >= event().lvCondition;
    answer.waveLeft = player.info().lbWaveLeft;
    answer.purchasedWaveTimes = memory.wavesBought;
    answer.pvpPtCurrent = memory.points;
    answer.pvpPtCurrWeek = memory.weekPoints;
    answer.rewardCount = int32_t(rewardsOf(player).due(memory.points).size());
    for (const auto& [threshold, indexes] : memory.claimed) {
        for (const int32_t index : indexes)
            answer.claimedRewardKeys.push_back(threshold + "_" + std::to_string(index));
    }
    answer.isFighting = memory.roundsLeft > 0;
    answer.roundLeftPerWave = memory.roundsLeft;
    for (const auto& record : memory.fights) {
        // Victories and defeats aren't stored but counted from the fights. The combo is
        // overwritten each time, so that of the last fight remains.
        ++(record->info->bWin ? answer.winTimesPerWave : answer.loseTimesPerWave);
        answer.comboWinTimesPerWave = record->info->comboWinTimes;
    }
    return answer;
}

SLastBBuyTimeResponse onBuyWave(Player& player, const CLastBBuyTimeRequest&) {
    auto& memory = memoryOf(player);
    SLastBBuyTimeResponse answer;
    if (!mayJoin(player)) {
        answer.status = answer.FAIL_ACTIVITY_IS_CLOSE;
    } else if (memory.wavesBought >= player.vipAllowance().lastBloodTime) {
        // The price depends on the number of this purchase, counted from 1. Paying is the last
        // test, so the earlier refusals cost nothing.
        answer.status = answer.FAIL_TIME_NOT_ENOUGH;
    } else if (!player.pay(cash(LastBloodManager::instance().getPurchaseCost(memory.wavesBought + 1)))) {
        answer.status = answer.FAIL_CASH_NOT_ENOUGH;
    } else {
        answer.purchasedTime = ++memory.wavesBought;
        answer.waveLeft = ++player.info().lbWaveLeft;
        answer.uCash = player.info().cash;
    }
    return answer;
}

// ---------------------------------------------------------------- morale

SLastBMoraleDataResp onMoraleData(Player& player, const CLastBRequestMoraleData&) {
    const auto& memory = memoryOf(player);
    SLastBMoraleDataResp answer;
    answer.moraleTimes = memory.moraleStep;
    answer.buffTotal = memory.buff;
    answer.buffUnsaved = memory.unsavedBuff;
    return answer;
}

SLastBMoraleUpResp onRoll(Player& player, const CLastBMoraleUp&) {
    using Answer = SLastBMoraleUpResp;
    auto& memory = memoryOf(player);
    // There is no step once the last one has been kept, and rolling is then refused.
    const auto step = LastBloodManager::instance().readBuffData(memory.moraleStep);
    if (!mayJoin(player)) return refusal<Answer>(Code::FAIL_CLOSED);
    if (!step) return refusal<Answer>(Code::FAIL_MORALE_EXCEED_MAX_TIMES);
    if (!player.pay(money(step->moneyCost))) return refusal<Answer>(Code::FAIL_MORALE_UP_NOT_ENOUGH_MONEY);
    // Rolls are made in whole percent: 0.05 to 0.12 becomes a roll from 5 to 12, divided by 100
    // again. Rounding matters, as 100 * 0.29 comes out just below 29 and would be cut to 28.
    const auto percent = [](double fraction) { return int32_t(std::lround(100 * fraction)); };
    Answer answer;
    // A new roll replaces one that wasn't kept. The step stays the same, so the next try costs the
    // same.
    answer.buff = memory.unsavedBuff =
        player.server().dice.between(percent(step->minBuff), percent(step->maxBuff)) / 100.0;
    return answer;
}

SLastBSaveMoraleResp onKeep(Player& player, const CLastBSaveMorale&) {
    auto& memory = memoryOf(player);
    // Nothing has been rolled, or the roll has been kept already.
    if (memory.unsavedBuff <= 0) return refusal<SLastBSaveMoraleResp>(Code::FAIL_SAVE_MORALE_EXCEED_RANGE);
    // The roll is cleared as it is added, so it can't be kept twice.
    memory.buff += std::exchange(memory.unsavedBuff, 0);
    SLastBSaveMoraleResp answer;
    answer.times = ++memory.moraleStep;
    return answer;
}

SLastBBuyBuffResp onFill(Player& player, const CLastBBuyBuff&) {
    using Answer = SLastBBuyBuffResp;
    const auto& rules = LastBloodManager::instance();
    auto& memory = memoryOf(player);
    Answer answer;
    // Read while the buff is still the old one. A cost of 0 is taken below to mean that there is
    // nothing left to fill.
    answer.costCash = rules.readFillCost(memory.buff);
    if (!mayJoin(player)) return refusal<Answer>(Code::FAIL_CLOSED);
    if (answer.costCash == 0) return refusal<Answer>(Code::FAIL_BUY_BUFF_ALREADY_MAX);
    if (!player.pay(cash(answer.costCash))) return refusal<Answer>(Code::FAIL_BUY_BUFF_CASH_NOT_ENOUGH);
    answer.buffBefore = memory.buff;
    answer.buffAfter = memory.buff = rules.readMaxBuff();
    memory.unsavedBuff = 0;
    // One past the last step, just where keeping every roll would have led.
    memory.moraleStep = rules.maxMoraleUpTimes() + 1;
    return answer;
}

// ---------------------------------------------------------------- the wave

SLastBApplyResp onApply(Player& player, const CLastBApplyFight&) {
    using Answer = SLastBApplyResp;
    auto& memory = memoryOf(player);
    if (!mayJoin(player)) return refusal<Answer>(Code::FAIL_CLOSED);
    // A second wave can't begin while one is running, since its fights and rounds would be
    // overwritten.
    if (memory.roundsLeft > 0) return refusal<Answer>(Code::FAIL_APPLY_FIGHT_MULTIPLE_APPLY);
    if (player.info().lbWaveLeft <= 0) return refusal<Answer>(Code::FAIL_APPLY_FIGHT_MAX_ROUND);
    // Not set back each day, so together with the date and the round it names one fight for
    // onReplay.
    ++memory.wave;
    memory.fights.clear();
    // The first fight comes two seconds from now. Nothing is fought here; fightDueRounds does that
    // once the time is reached.
    memory.nextFightTime = player.server().clock.now() + timeBetweenFights;
    Answer answer;
    answer.waveLeft = --player.info().lbWaveLeft;
    answer.roundLeft = memory.roundsLeft = event().roundCondition;
    return answer;
}

// Somebody of about the player's strength whom he hasn't met in this wave.
Player drawOpponent(const Player& player) {
    const auto& fights = memoryOf(player).fights;
    const int32_t strength = player.fightingNumber();
    // All within a third of the player's strength count as equally near, and the shuffle decides
    // among them. For a strength of 900, opponents of 700 and 1150 both weigh 300, and one of 1300
    // weighs 400.
    return std::ranges::min(
        player.server().dice.shuffled(player.server().players()), {}, [&](const Player& other) {
            const auto met = [&](const auto& record) { return record->info->opponentId == other.info().id; };
            // The player and those met in this wave come last, so one of them is drawn only when
            // nobody else is left.
            if (other == player || std::ranges::any_of(fights, met)) return INT32_MAX;
            return std::max(std::abs(other.fightingNumber() - strength), strength / 3);
        });
}

std::shared_ptr<SLastBFightResultInfo> fightRound(Player& player) {
    auto& memory = memoryOf(player);
    const Player opponent = drawOpponent(player);
    // Morale raises the hit points of the player's team alone; the opponent fights without any.
    const FightResult outcome =
        fight(Team::ofPlayer(player.info()).raise(Constant::PROP_HP, memory.buff),
              Team::ofPlayer(opponent.info()), player.server().dice.between(1, INT32_MAX));
    // The previous fight has to be read before this one is added to the list, or the combo would
    // compare the fight with itself.
    const auto before = memory.fights.empty() ? nullptr : memory.fights.back()->info;
    const auto result = std::make_shared<SLastBFightResultInfo>();
    result->date = std::to_string(player.server().clock.today());
    result->wave = memory.wave;
    // Counted from 1, and right only as long as the record is appended further down.
    result->round = int32_t(memory.fights.size()) + 1;
    result->roundLeft = --memory.roundsLeft;
    result->roundUsed = outcome.rounds();
    result->bWin = outcome.won;
    result->opponentId = opponent.info().id;
    result->opponentName = opponent.info().nickname;
    // A combo counts the victories in a row, and begins with the second.
    if (outcome.won && before && before->bWin)
        result->comboWinTimes = std::min(std::max(before->comboWinTimes, 1) + 1, event().maxComboTimes);
    result->exp = player.gainExperience(outcome.won ? event().expWin : event().expLose);
    result->money = outcome.won ? event().moneyWin : event().moneyLose;
    result->pvpPoint = outcome.won ? event().pvpPtWinA : event().pvpPtLoseA;
    // The combo count multiplies the points: at 5 each, the second victory in a row adds 10 and
    // the third 15, up to maxComboTimes.
    result->comboPvpPt = result->comboWinTimes * event().pvpPtComboA;

    const int32_t points = result->pvpPoint + result->comboPvpPt;
    // The same points go to the day and to the week, and the result keeps both totals as they
    // stand after this fight.
    result->pvpPtCurrent = memory.points += points;
    result->pvpPtCurrWeek = memory.weekPoints += points;
    player.grant(money(result->money));
    player.grant(pvpPoints(points));

    auto& record = *memory.fights.emplace_back(std::make_shared<SLastBGetRecordResp>());
    // Saving the players fixes a message's id, so one that is kept needs its number from the start.
    record.msgNum = MessageType::S_LAST_BLOOD_GET_RECORD_RESPONSE;
    outcome.fill(record);
    // The same text as in the result, since onReplay finds the record by it.
    record.date = result->date;
    // Record and returned result share one object, so a change to either shows in both.
    record.info = result;
    return result;
}

// Fights what has come due for the players who are online, and sends each of them one message with
// all the new results.
void fightDueRounds(GameServer& server) {
    for (Player& player : server.onlinePlayers()) {
        auto& memory = player.memory<LastBloodMemory>();
        SLastBFightResultResp news;
        // The time moves on by fixed steps and not from the present, so missed fights are made up
        // in one go. With the next fight due at 10 s and the clock at 15 s, those of 10, 12 and 14
        // s are fought, and the next is due at 16 s. fightRound lowers roundsLeft, which ends the
        // loop with the wave.
        for (; memory.roundsLeft > 0 && memory.nextFightTime <= server.clock.now();
             memory.nextFightTime += timeBetweenFights)
            news.infoList.push_back(fightRound(player));
        // Needed for more than the message: a player who has no wave running also has no rounds
        // left, and would lose below the morale that he is preparing.
        if (news.infoList.empty()) continue;
        player.push(news);
        if (memory.roundsLeft > 0) continue;
        // The wave is over, and its morale with it. The next one begins at the first step with no
        // buff.
        memory.moraleStep = 1;
        memory.buff = memory.unsavedBuff = 0;
    }
}

SLastBRecordListResp onRecordList(Player& player, const CLastBRequestRecordList&) {
    SLastBRecordListResp answer;
    for (const auto& record : memoryOf(player).fights) {
        // The client takes its points from this list, so it has to tell those of today.
        auto& result = *answer.infoList.emplace_back(std::make_shared<SLastBFightResultInfo>(*record->info));
        // These are written into a copy, so the kept record still has the totals from right after
        // its fight.
        result.pvpPtCurrent = memoryOf(player).points;
        result.pvpPtCurrWeek = memoryOf(player).weekPoints;
        // Marked after the copy was made, so this answer still shows the fight as new and the next
        // one doesn't.
        record->info->isNew = false;
    }
    if (answer.infoList.empty()) answer.code = Code::FAIL_RECORD_LIST_NO_DATA;
    return answer;
}

SLastBGetRecordResp onReplay(Player& player, const CLastBGetRecord& request) {
    for (const auto& record : memoryOf(player).fights) {
        // All three are needed, as rounds begin at 1 in every wave. Fights of earlier waves are
        // gone, because onApply clears them.
        if (record->date == request.date && record->info->wave == request.wave &&
            record->info->round == request.round)
            return *record;
    }
    return refusal<SLastBGetRecordResp>(Code::FAIL_RECORD_NO_DATA);
}

// ---------------------------------------------------------------- rewards and the ranking

std::vector<std::string> claim(Player& player, RewardKey key) {
    // Notes the claim and then grants the reward. The key must name an existing line, which is
    // used without a test: onClaim looks it up first, and onClaimAll takes its keys from those
    // that are due.
    rewardsOf(player).claim(key);
    return player.grant(*rewardsOf(player).line(key)).cardIds;
}

SLastBGetRewardResp onClaim(Player& player, const CLastBGetReward& request) {
    using Answer = SLastBGetRewardResp;
    const RewardKey key{request.pvpPt, request.rewardIdx};
    // A request for another event, for an unknown reward or for more points than were made today
    // gets the same refusal.
    if (request.eventDataId != event().id || !rewardsOf(player).line(key) ||
        key.threshold > memoryOf(player).points)
        return refusal<Answer>(Code::FAIL_REWARD_NOT_FOUND);
    if (rewardsOf(player).isClaimed(key)) return refusal<Answer>(Code::FAIL_REWARD_ALREADY_RECEIVED);
    Answer answer;
    answer.pvpPt = key.threshold;
    answer.rewardIdx = key.index;
    answer.uuidList = claim(player, key);
    return answer;
}

SLastBGetAllRewardResp onClaimAll(Player& player, const CLastBGetAllReward&) {
    SLastBGetAllRewardResp answer;
    for (const RewardKey key : rewardsOf(player).due(memoryOf(player).points)) {
        answer.keyList.push_back(key.id());
        // The map uses the same key text as the list, so each reward can be matched with the cards
        // it brought.
        answer.mapUuids[key.id()] = claim(player, key);
    }
    if (answer.keyList.empty()) answer.code = Code::FAIL_REWARD_NOT_FOUND;
    return answer;
}

SLastBRankListResp onRanking(Player& player, const CLastBRequestRankList&) {
    // Asking through memoryOf brings everybody into the present week first, so points of last week
    // don't count and lords get their new ones.
    const auto pointsOf = [](const Player& other) { return memoryOf(other).weekPoints; };
    auto ranked = player.server().players();
    std::erase_if(ranked, [&](const Player& other) { return pointsOf(other) == 0; });
    // Stable, so players with equal points keep the server's order among themselves.
    std::ranges::stable_sort(ranked, std::greater(), pointsOf);
    SLastBRankListResp answer;
    for (const Player& other : ranked) {
        // A player beyond place 50 isn't reached by the loop, so myIndex stays unset and isSelfIn
        // comes out false.
        if (answer.infoList.size() == rankingLength) break;
        auto& entry = *answer.infoList.emplace_back(std::make_shared<SLastBRankInfo>());
        entry.userId = other.info().id;
        entry.userName = other.info().nickname;
        // Taken after the entry was added, so places count from 1.
        entry.index = int32_t(answer.infoList.size());
        entry.pvpPt = pointsOf(other);
        entry.leader = other.hero(lookUp(other.info().heroSlots, Player::leaderSlot));
        if (other == player) answer.myIndex = entry.index;
    }
    answer.isSelfIn = answer.myIndex > 0;
    return answer;
}

SLastBShowUserDetailResp onTeam(Player& player, const CLastBShowUserDetail& request) {
    const auto other = player.server().findPlayer(request.targetUserId);
    if (!other) return refusal<SLastBShowUserDetailResp>(Code::FAIL_NO_USER_DATA);
    SLastBShowUserDetailResp answer;
    other->describeTeam(answer);
    return answer;
}

// Shared by the new day and the "resetlb" command. The command thus gives waves back but leaves
// points and claims as they are.
void giveWavesBack(Player& player) {
    player.info().lbWaveLeft = event().totalWaves;
    player.memory<LastBloodMemory>().wavesBought = 0;
}

// Doesn't touch a wave that is running: its rounds and morale go on into the new day. The points
// of the week are left to memoryOf.
void beginDay(Player& player) {
    giveWavesBack(player);
    player.memory<LastBloodMemory>().points = 0;
    player.memory<LastBloodMemory>().claimed.clear();
}

}  // namespace last_blood
}  // namespace

SANDBOX_FEATURE(LastBlood, handlers) {
    handlers.on(&last_blood::onBasicData);
    handlers.on(&last_blood::onBuyWave);
    handlers.on(&last_blood::onMoraleData);
    handlers.on(&last_blood::onRoll);
    handlers.on(&last_blood::onKeep);
    handlers.on(&last_blood::onFill);
    handlers.on(&last_blood::onApply);
    handlers.on(&last_blood::onRecordList);
    handlers.on(&last_blood::onReplay);
    handlers.on(&last_blood::onClaim);
    handlers.on(&last_blood::onClaimAll);
    handlers.on(&last_blood::onRanking);
    handlers.on(&last_blood::onTeam);
    // The tick drives the fights, since onApply only sets their number and time.
    handlers.at(Handlers::ServerMoment::tick, &last_blood::fightDueRounds);
    handlers.at(Daily::game, &last_blood::beginDay);
    handlers.onCommand("resetlb", [](Player& player, const std::string&) {
        last_blood::giveWavesBack(player);
        return true;
    });
}

}  // namespace sandbox
