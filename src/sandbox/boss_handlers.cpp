// The world bosses. Each opening brings a boss back whole, and gives every player his attacks again. The
// server's own lords wear it down as the time goes by, but leave the last blow to the real players.

#include <algorithm>
#include <charconv>
#include <cmath>

#include "sandbox/fight.h"
#include "sandbox/game_server.h"
#include "sandbox/mail.h"
#include "talvek/core/util/look_up.h"
#include "talvek/msg/boss.h"
#include "talvek/pvp/boss/boss_data.h"

namespace sandbox {

using namespace talvek;

// One boss, since its last opening. Damage is kept by player id.
struct BossState : Record {
    // It is -1 until the first handle is made, 0 for a boss first seen closed, and otherwise the
    // time at which the opening began.
    double openedAt = -1;
    double hpLeft = 0;
    std::string killerName;
    // Counts a lord even if his blow was left out because it would have been the last.
    int32_t lordsCome = 0;
    // Totals of the current opening, which revive clears. The two maps below outlive an opening
    // and are emptied by payRanks.
    std::map<std::string, double> damage;
    std::map<std::string, double> bestToday;  // in one opening
    std::map<std::string, double> thisWeek;
    // The week that thisWeek belongs to. The weekly ranks are paid when the clock has moved on
    // from it.
    int32_t week = 0;
    TALVEK_RECORD(BossState, Record, "sandbox.BossState", openedAt, hpLeft, killerName, lordsCome, damage,
                  bestToday, thisWeek, week)
};
SANDBOX_RECORD(BossState)

struct BossWorld : Record {
    // Kept by stage id; an entry appears when the first handle on that boss is made.
    std::map<std::string, std::shared_ptr<BossState>> bosses;
    TALVEK_RECORD(BossWorld, Record, "sandbox.BossWorld", bosses)
};
SANDBOX_RECORD(BossWorld)

// One player's attacks on one boss.
struct BossAttacks : Record {
    // The opening that sinceOpening counts for, which attacksOf compares with the boss's own.
    double openedAt = -1;
    int32_t sinceOpening = 0;
    int32_t today = 0;
    // Not reset with the other counts, because the result ids are made from it and must not repeat
    // for this player and boss.
    int32_t ever = 0;
    bool hasKilledToday = false;
    ThresholdRewards::Claimed claimed;
    std::vector<std::shared_ptr<SBossFightInfo>> reports;  // the latest
    // Kept by result id, for the same attacks as the reports.
    std::map<std::string, std::shared_ptr<SBossFightRecord>> replays;
    TALVEK_RECORD(BossAttacks, Record, "sandbox.BossAttacks", openedAt, sinceOpening, today, ever,
                  hasKilledToday, claimed, reports, replays)
};
SANDBOX_RECORD(BossAttacks)

struct BossMemory : Record {
    // Kept by boss id, so attack limits, claims and the first kill of the day count for each boss
    // apart.
    std::map<std::string, std::shared_ptr<BossAttacks>> attacks;
    TALVEK_RECORD(BossMemory, Record, "sandbox.BossMemory", attacks)
};
SANDBOX_RECORD(BossMemory)

namespace {
namespace world_boss {

using Code = SBossResponse;
using Damages = std::map<std::string, double>;

constexpr double lordsShare = 0.75;  // of a boss's hit points, by the end of an opening
constexpr int32_t roundsOfAnAttack = 4;
constexpr int32_t firstKillMoney = 30000, firstKillCash = 50, laterKillMoney = 3000;  // on one day
constexpr std::size_t reportsKept = 20, topLength = 10, rankingLength = 50;

// How many times the hit points of its group a boss has. Lords of level 35 and more strike far harder.
double toughnessOf(const BossStageData& design) {
    return design.levelLimit < 35 ? 36 : 1000;
}

template <class Answer>
Answer refusal(int32_t code) {
    Answer answer;
    answer.code = code;
    return answer;
}

template <class Kept>
Kept& keptUnder(std::map<std::string, std::shared_ptr<Kept>>& map, const std::string& id) {
    // Indexing adds a null entry for a new id, which is filled at once. The returned reference
    // stays good when the map grows, since the object lives behind its own pointer.
    auto& kept = map[id];
    if (!kept) kept = std::make_shared<Kept>();
    return *kept;
}

// Player ids, the highest damage first.
std::vector<std::string> ranked(const Damages& damages, std::size_t length = SIZE_MAX) {
    std::vector<std::string> ids;
    for (const auto& [id, damage] : damages) ids.push_back(id);
    // The ids arrive in the map's ascending order and the sort is stable, so equal damages are
    // listed by id and come out the same each time.
    std::ranges::stable_sort(ids, std::greater(), [&](const std::string& id) { return damages.at(id); });
    ids.resize(std::min(ids.size(), length));
    return ids;
}

// The player's place, from 0, which equal damages share; -1 for somebody who hasn't attacked.
int32_t placeOf(const Damages& damages, const Player& player) {
    const auto own = damages.find(player.info().id);
    if (own == damages.end()) return -1;
    // Counts those with strictly more damage: 90, 70, 70 and 50 give the places 0, 1, 1 and 3.
    return int32_t(std::ranges::count_if(damages, [&](const auto& one) { return one.second > own->second; }));
}

// A handle on one boss. Making it brings the boss up to the server's time.
class Boss {
  public:
    static std::optional<Boss> find(GameServer& server, const std::string& id) {
        // Empty for an unknown id, which the handlers turn into an error code. The handle keeps a
        // reference to the design, so the manager's data has to outlive it.
        const auto design = BossManager::instance().readBossStageData(id);
        return design ? std::optional(Boss(server, *design)) : std::nullopt;
    }

    Boss(GameServer& server, const BossStageData& stage)
        : design(stage),
          state(keptUnder(server.memory<BossWorld>().bosses, stage.id)),
          totalHp(std::floor(toughnessOf(stage) * stage.readBossTotalHp())) {
        const double now = server.clock.now(), length = design.readOpenDuration();
        // Searching from one duration back also finds an opening that is still running. If it
        // lasts 30 minutes and began at 12:00, then at 12:10 the search starts at 11:40 and finds
        // 12:00, so the boss is open until 12:30. At 12:40 it starts at 12:10 and finds a later
        // opening. With no opening at all, the boss is closed and due to change in a day.
        const double start = design.readNextOpening(now - length).value_or(now + ServerClock::day);
        isOpen = start <= now;
        changesAt = isOpen ? start + length : start;
        // Has to come before revive, which overwrites the -1 that marks a new boss.
        if (state.openedAt < 0) state.week = server.clock.thisWeek();
        // A boss that is first seen closed shows what the lords did to it last time.
        if (state.openedAt < 0 || (isOpen && state.openedAt != start)) revive(isOpen ? start : 0);
        // The progress runs from 0 to 1 during an opening. A closed boss gets 1, so the lords who
        // are still missing are caught up on.
        letLordsStrike(server, isOpen ? (now - start) / length : 1);
    }

    BossAttacks& attacksOf(const Player& player) const {
        auto& attacks = keptUnder(player.memory<BossMemory>().attacks, design.id);
        // The exchange notes the current opening and returns the one noted before; if they differ,
        // the count starts again from 0. The count for the day isn't touched here, as it may span
        // several openings.
        if (std::exchange(attacks.openedAt, state.openedAt) != state.openedAt) attacks.sinceOpening = 0;
        return attacks;
    }

    void wound(const Player& player, double damage) const {
        const std::string& id = player.info().id;
        // Nothing is capped here, so callers must not pass more damage than the boss has hit
        // points left.
        state.hpLeft -= damage;
        state.damage[id] += damage;
        // The opening's total must be raised first, as it is what gets compared. After 500 in one
        // opening and 300 in the next, the day's best stays 500 while the week has 800.
        state.bestToday[id] = std::max(state.bestToday[id], state.damage[id]);
        state.thisWeek[id] += damage;
    }

    // The members that the main page and an attack's result have in common.
    template <class Standing>
    void describe(const Player& player, Standing& standing) const {
        standing.bossHpLeft = state.hpLeft;
        standing.killerName = state.killerName;
        standing.applyTimes = attacksOf(player).sinceOpening;
        standing.applyTimesPreDay = attacksOf(player).today;
        // A place of -1 is a normal answer for a player who has no damage in that map.
        standing.singleIdx = placeOf(state.damage, player);
        standing.singleDamage = lookUp(state.damage, player.info().id);
        standing.bestDailyIdx = placeOf(state.bestToday, player);
        standing.maxDmgOfBestDailyIdx = lookUp(state.bestToday, player.info().id);
    }

    const BossStageData& design;
    // Being a reference into the server's memory, it can be changed by const methods such as
    // wound, and the changes outlast the handle.
    BossState& state;
    const double totalHp;
    bool isOpen = false;
    // The end of the running opening, or the start of the next one if the boss is closed.
    double changesAt = 0;

  private:
    void revive(double time) const {
        // The best of the day and the week's damage are left alone, since their ranks are paid
        // later than the opening ends.
        state.openedAt = time;
        state.hpLeft = totalHp;
        state.killerName.clear();
        state.lordsCome = 0;
        state.damage.clear();
    }

    // A quarter of them is there from the start. Each comes once, and does the more the higher his level is.
    void letLordsStrike(GameServer& server, double progress) const {
        // The list is this function's own, so it can be cut down to the lords who meet the boss's
        // level limit.
        auto lords = server.players();
        std::erase_if(lords, [&](const Player& lord) {
            return !lord.account().isLord || lord.info().level < design.levelLimit;
        });
        // Of 40 lords, 10 are due at the start, 25 halfway through and 40 at the end.
        const auto due = int32_t(double(lords.size()) * std::lerp(0.25, 1.0, progress));
        // Handles are made on many requests, so mostly there is nothing new to do. Without any
        // fitting lord the due number is 0, and this returns before a division by a zero weight.
        if (state.lordsCome >= due) return;
        const auto weightOf = [](const Player& lord) { return std::pow(lord.info().level, 2); };
        // Summed over all fitting lords, not just those due now, so that their shares add up to
        // about lordsShare once everybody has come.
        double weights = 0;
        for (const Player& lord : lords) weights += weightOf(lord);
        for (const Player& lord : server.dice.shuffled(lords)) {
            if (state.lordsCome >= due || state.damage.contains(lord.info().id)) continue;
            ++state.lordsCome;
            // Lords of level 10 and 20 weigh 100 and 400, so they take 0.15 and 0.6 of the total,
            // before the spread of a fifth either way.
            const double share = lordsShare * weightOf(lord) / weights * (0.8 + 0.4 * server.dice.real());
            const double damage = std::floor(share * totalHp);
            // A blow that would bring the boss to 0 is dropped. The others go through wound, so
            // lords stand in the same rankings as players.
            if (damage < state.hpLeft) wound(lord, damage);
        }
    }
};

// ---------------------------------------------------------------- the bosses

SBossMainPageDataResp onMainPage(Player& player, const CBossMainPageDataRequest&) {
    SBossMainPageDataResp answer;
    for (const auto& [id, design] : BossManager::instance().mapDesignData) {
        // Making the handle may revive the boss and let lords strike, so it has to come before its
        // state is read.
        const Boss boss(player.server(), *design);
        auto& entry = *answer.bossEntries.emplace_back(std::make_shared<SBossMainPageInfo>());
        boss.describe(player, entry);
        entry.eventId = id;
        entry.isOpen = boss.isOpen;
        // Rounded up, so a last fraction of a second still shows as 1.
        entry.timeLeft =
            int32_t(std::ceil((boss.changesAt - player.server().clock.now()) / ServerClock::second));
        entry.bossTotalHp = boss.totalHp;
        entry.mapClaimedRewards = boss.attacksOf(player).claimed;
        entry.weeklyDamage = lookUp(boss.state.thisWeek, player.info().id);
    }
    return answer;
}

SBossSingleEventDataResp onTopTen(Player& player, const CBossSingleEventDataRequest& request) {
    const auto boss = Boss::find(player.server(), request.eventDataId);
    if (!boss) return refusal<SBossSingleEventDataResp>(Code::ERROR_EVENT_DYNAMIC_DATA_NOT_FOUND);
    SBossSingleEventDataResp answer;
    for (const std::string& id : ranked(boss->state.damage, topLength)) {
        // Ids without a player are skipped after the list was cut to its length, so the answer can
        // be shorter than that.
        const auto other = player.server().findPlayer(id);
        if (!other) continue;
        auto& entry = *answer.infoList.emplace_back(std::make_shared<SBossSingleRankInfo>());
        entry.isMe = *other == player;
        entry.userName = other->info().nickname;
        entry.damage = boss->state.damage.at(id);
    }
    return answer;
}

// ---------------------------------------------------------------- attacks and their reports

FightResult fightBoss(const Player& player, const Boss& boss, bool isCash) {
    const auto group = MonsterGroupManager::instance().readMonsterGroupData(boss.design.monsterGroupId);
    // The cash bonus raises both kinds of attack, and is 0 for an attack paid with money.
    const double bonus = isCash ? boss.design.cashDmgParam : 0, toughness = toughnessOf(boss.design);
    // The monsters' hit points are raised by toughness - 1, the increase alone: 35 for a boss with
    // 36 times the hit points. They are then set to what earlier attacks have left, so the fight
    // goes on from there.
    return fight(
        Team::ofPlayer(player.info())
            .raise(Constant::PROP_ATTACK_PHYSICAL, bonus)
            .raise(Constant::PROP_ATTACK_MAGICAL, bonus),
        Team::ofMonsters(*group).raise(Constant::PROP_HP, toughness - 1).woundTo(int64_t(boss.state.hpLeft)),
        player.server().dice.between(1, INT32_MAX), roundsOfAnAttack);
}

void keepReport(BossAttacks& attacks, const std::shared_ptr<SBossFightInfo>& report,
                const FightResult& outcome) {
    attacks.reports.push_back(report);
    auto& replay = keptUnder(attacks.replays, report->resultId);
    replay.msgNum = MessageType::S_BOSS_FIGHT_RECORD;  // saving the players fixes a message's id
    outcome.fill(replay);
    if (attacks.reports.size() <= reportsKept) return;
    // The replay goes first, because its key is read from the report that is erased next. Both
    // stay in step this way, and the 21st attack pushes out the oldest.
    attacks.replays.erase(attacks.reports.front()->resultId);
    attacks.reports.erase(attacks.reports.begin());
}

SBossFightResult onAttack(Player& player, const CBossApplyToFight& request) {
    using Answer = SBossFightResult;
    const auto boss = Boss::find(player.server(), request.eventDataId);
    if (!boss) return refusal<Answer>(Code::ERROR_EVENT_DYNAMIC_DATA_NOT_FOUND);
    const BossStageData& design = boss->design;
    BossAttacks& attacks = boss->attacksOf(player);
    if (player.info().level < design.levelLimit) return refusal<Answer>(Code::ERROR_USER_LEVEL_TOO_LOW);
    // A closed boss and a player who has used up his attacks for this opening get the same code.
    if (!boss->isOpen || attacks.sinceOpening >= design.maxKillTimes)
        return refusal<Answer>(Code::ERROR_BOSS_EVENT_CLOSED);
    if (boss->state.hpLeft <= 0) return refusal<Answer>(Code::ERROR_BOSS_IS_DEAD);
    Answer answer;
    if (request.isCash) {
        // The price depends on the attacks already made in this opening, so it is read before the
        // count goes up: the first one is priced with 0.
        answer.cash = design.readChallengeCash(attacks.sinceOpening);
        if (!player.pay(cash(answer.cash))) return refusal<Answer>(Code::ERROR_NOT_ENOUGH_CASH);
    } else {
        answer.money = design.readChallengeMoney(attacks.sinceOpening);
        if (!player.pay(money(answer.money))) return refusal<Answer>(Code::ERROR_NOT_ENOUGH_MONEY);
    }
    // Counted after paying, so a refused attack uses up none of the player's tries.
    ++attacks.sinceOpening;
    ++attacks.today;

    const FightResult outcome = fightBoss(player, *boss, request.isCash);
    auto& report = *(answer.info = std::make_shared<SBossFightInfo>());
    report.resultId = answer.uuid = std::to_string(++attacks.ever);
    report.bossName = design.bossName;
    report.isKiller = outcome.won;
    // A win takes exactly what is left and brings the boss to 0. Any other attack leaves at least
    // 1: with 100 left, 150 dealt without a win counts as 99. This way the boss is dead just when
    // somebody is named its killer.
    report.damage =
        outcome.won ? boss->state.hpLeft : std::min(double(outcome.damageDealt), boss->state.hpLeft - 1);
    // The report is complete by now. The list and the answer share the one object.
    keepReport(attacks, answer.info, outcome);
    boss->wound(player, report.damage);
    if (report.isKiller) {
        boss->state.killerName = player.info().nickname;
        // The exchange returns the old flag while setting it, so the larger reward is paid for one
        // kill of this boss a day, until beginDay clears the flag.
        const bool isFirst = !std::exchange(attacks.hasKilledToday, true);
        sendMail(player, "World boss", "You have struck down <b>" + design.bossName + "</b>.",
                 isFirst ? std::vector{money(firstKillMoney), cash(firstKillCash)}
                         : std::vector{money(laterKillMoney)});
    }
    // Comes after wound, so that the hit points, places and damage in the answer include this
    // attack.
    boss->describe(player, answer);
    answer.weeklyDmg = boss->state.thisWeek[player.info().id];
    return answer;
}

SBossRecordListResp onReports(Player& player, const CBossGetRecordList& request) {
    SBossRecordListResp answer;
    // Reads the memory without a handle, so old reports can be seen without bringing the boss up
    // to date, and no empty entry is added for a boss never attacked.
    if (const auto attacks = lookUp(player.memory<BossMemory>().attacks, request.eventId))
        answer.infoList = attacks->reports;
    if (answer.infoList.empty()) answer.code = Code::FAIL_NO_FIGHT_RECORDS;
    return answer;
}

SBossFightRecord onReplay(Player& player, const CBossGetFightRecord& request) {
    // The search stays within the asking player's own attacks, as result ids are counted for each
    // player and can be the same for two of them.
    const auto attacks = lookUp(player.memory<BossMemory>().attacks, request.eventId);
    const auto replay = attacks ? lookUp(attacks->replays, request.resultId) : nullptr;
    return replay ? *replay : refusal<SBossFightRecord>(Code::FAIL_NO_FIGHT_RECORDS);
}

// ---------------------------------------------------------------- rewards and rankings

SBossGetDailyRewardResp onClaim(Player& player, const CBossGetDailyReward& request) {
    using Answer = SBossGetDailyRewardResp;
    const auto boss = Boss::find(player.server(), request.eventId);
    if (!boss) return refusal<Answer>(Code::ERROR_EVENT_DYNAMIC_DATA_NOT_FOUND);
    BossAttacks& attacks = boss->attacksOf(player);
    ThresholdRewards rewards(boss->design.challengeRewards, attacks.claimed);
    Answer answer;
    // Progress is the number of attacks today, over all of the day's openings. Without getAll,
    // just the reward that was asked for passes the test below.
    for (const RewardKey key : rewards.due(attacks.today)) {
        if (!request.getAll && key != RewardKey{request.attackTimes, request.rewardIdx}) continue;
        rewards.claim(key);
        auto& granted = *answer.infoList.emplace_back(std::make_shared<SBossDailyRewardInfo>());
        granted.attackTimes = key.threshold;
        granted.rewardIdx = key.index;
        granted.uuidList = player.grant(*rewards.line(key)).cardIds;
    }
    // An empty list means that nothing was due, or that the one asked for wasn't among the rewards
    // due.
    if (answer.infoList.empty())
        answer.code = request.getAll ? Code::FAIL_NO_DAILY_REWARDS_LEFT : Code::ERROR_REWARD_NOT_FOUND;
    return answer;
}

SBossWeeklyRankingListResp onRanking(Player& player, const CBossGetWeeklyRankingList& request) {
    const auto boss = Boss::find(player.server(), request.eventId);
    if (!boss) return refusal<SBossWeeklyRankingListResp>(Code::ERROR_EVENT_DYNAMIC_DATA_NOT_FOUND);
    SBossWeeklyRankingListResp answer;
    for (const std::string& id : ranked(boss->state.thisWeek, rankingLength)) {
        const auto other = player.server().findPlayer(id);
        if (!other) continue;
        auto& entry = *answer.infoList.emplace_back(std::make_shared<SBossWeeklyRankInfo>());
        entry.userId = id;
        entry.userName = other->info().nickname;
        entry.damage = boss->state.thisWeek.at(id);
        // Numbered by the entries already listed, so skipped ids leave no gap. Equal damages get
        // different numbers here, unlike in placeOf.
        entry.idx = int32_t(answer.infoList.size()) - 1;
        entry.leader = other->hero(lookUp(other->info().heroSlots, Player::leaderSlot));
    }
    return answer;
}

SBossUserDetailInWeeklyRankingResp onTeam(Player& player, const CBossGetUserDetailInWeeklyRanking& request) {
    const auto other = player.server().findPlayer(request.targetId);
    if (!other) return refusal<SBossUserDetailInWeeklyRankingResp>(Code::ERROR_USER_DATA_NOT_FOUND);
    SBossUserDetailInWeeklyRankingResp answer;
    other->describeTeam(answer);
    return answer;
}

void payRanks(GameServer& server) {
    for (const auto& [id, state] : server.memory<BossWorld>().bosses) {
        const auto design = BossManager::instance().readBossStageData(id);
        if (!design) continue;
        // One is added to the place, so the best has rank 1, and equal damages share a rank: 90,
        // 70 and 70 are paid as 1, 2 and 2.
        const auto pay = [&](const Damages& damages, const auto& ranges, const char* period) {
            for (const auto& [playerId, damage] : damages) {
                if (const auto player = server.findPlayer(playerId))
                    mailRankRewards(*player, design->bossName, placeOf(damages, *player) + 1, ranges, period);
            }
        };
        // The exchange empties the map for the new day and hands the old one over whole, so places
        // are worked out on figures that no longer change.
        pay(std::exchange(state->bestToday, {}), design->bestRankRewards, "day");
        // The stored week is brought up to date in the same step, so a week is paid once. On other
        // days the damage goes on adding up.
        if (std::exchange(state->week, server.clock.thisWeek()) != server.clock.thisWeek())
            pay(std::exchange(state->thisWeek, {}), design->weeklyRankRewards, "week");
    }
}

void beginDay(Player& player) {
    // The attacks since the opening stay as they are, because an opening may run on past this
    // moment; attacksOf resets them.
    for (const auto& [id, attacks] : player.memory<BossMemory>().attacks) {
        attacks->today = 0;
        attacks->hasKilledToday = false;
        attacks->claimed.clear();
    }
}

bool setHitPoints(Player& player, const std::string& words) {
    int32_t hitPoints = 0;
    // Words that don't start with a number, or with one too large, leave 0 in place and are
    // refused below.
    std::from_chars(words.data(), words.data() + words.size(), hitPoints);
    if (hitPoints <= 0) return false;
    for (const auto& [id, design] : BossManager::instance().mapDesignData) {
        const Boss boss(player.server(), *design);
        // It can lower the hit points of an open boss but not raise them, so a dead one stays
        // dead.
        if (boss.isOpen) boss.state.hpLeft = std::min<double>(boss.state.hpLeft, hitPoints);
    }
    return true;
}

}  // namespace world_boss
}  // namespace

SANDBOX_FEATURE(Boss, handlers) {
    handlers.on(&world_boss::onMainPage);
    handlers.on(&world_boss::onTopTen);
    handlers.on(&world_boss::onAttack);
    handlers.on(&world_boss::onReports);
    handlers.on(&world_boss::onReplay);
    handlers.on(&world_boss::onClaim);
    handlers.on(&world_boss::onRanking);
    handlers.on(&world_boss::onTeam);
    // The ranks are paid for the whole server at once, while beginDay is given one player at a
    // time.
    handlers.at(Handlers::ServerMoment::newDay, &world_boss::payRanks);
    handlers.at(Daily::game, &world_boss::beginDay);
    handlers.onCommand("boss", &world_boss::setHitPoints);
}

}  // namespace sandbox
