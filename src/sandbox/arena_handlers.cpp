/*
 * Answers the client's arena requests, pays out for wins and ranks, and begins the player's arena
 * day. What lasts sits in the player's ArenaMemory, while an Arena with its ranking is built on
 * the spot where a request needs one. A request is checked first, then paid for, and changes the
 * memory after that, so a refusal costs the player nothing. Attacks and revenges share
 * payForArenaAttack and sendArenaFight, and so one cooldown and one stock of attacks. That stock
 * isn't stored as such, but worked out from the rules, the legend box and the day's counts.
 */
#include <algorithm>

#include "sandbox/arena.h"
#include "sandbox/game_server.h"
#include "sandbox/inpour.h"
#include "sandbox/mail.h"
#include "talvek/inpour/inpour_data.h"
#include "talvek/pvp/arena/arena_data.h"
#include "talvek/pvp/threshold_rewards.h"

namespace sandbox {

using namespace talvek;

namespace {

using ArenaCode = SArenaResponse::Code;

// The answer carries the code alone; its other fields keep their defaults.
template <class Answer>
Answer arenaRefusal(ArenaCode code) {
    Answer answer;
    answer.code = code;
    return answer;
}

// The limit itself is enough: at a limit of 20, a player of level 20 may enter. Opponents in a
// trial are held to the same test.
bool mayEnterArena(const Player& player) {
    return player.info().level >= ArenaManager::instance().levelLimit;
}

// Read anew at each call rather than added to the counts, so these attacks come and go with the
// box. Without a box in the design data there are none.
std::int32_t arenaAttacksOfLegendBox(const Player& player) {
    const auto& box = InpourManager::instance().legendBox;
    return box && hasLegendBox(player) ? box->arenaBattleIncreaseTimes : 0;
}

// Below 0 at night, when the attacks of a legend box that has ended were made.
std::int32_t arenaAttackBalance(const Player& player) {
    // With 5 attacks by the rules, none added, 3 from the box and 7 made, 1 is left. If the box
    // then ends, the same counts give 5 - 7 = -2.
    const auto& counts = *player.memory<ArenaMemory>().counts;
    return ArenaManager::instance().attackTimes + counts.addAttackTimes + arenaAttacksOfLegendBox(player) -
           counts.attackTimes;
}

// What the client sees and the checks use. Changes to the stock must start from the balance
// instead, or a debt would be lost from sight.
std::int32_t arenaAttacksLeft(const Player& player) {
    return std::max(0, arenaAttackBalance(player));
}

// Shifts the added attacks by the gap to the wanted number, since the made ones are a true count.
// From a balance of -2, a wish for 5 adds 7, and the balance is 5; measured from the clamped 0 it
// would add 5 and end at 3. The shift is negative if fewer are wanted than are left.
void setArenaAttacksLeft(Player& player, std::int32_t left) {
    player.memory<ArenaMemory>().counts->addAttackTimes += left - arenaAttackBalance(player);
}

// ---------------------------------------------------------------- the map

template <class Answer>
void describeOpponents(const Arena& arena, const Player& player, Answer& answer) {
    const auto& memory = player.memory<ArenaMemory>();
    for (const Player& opponent : arena.trialOpponentsOf(player))
        answer.trialOpponents.push_back(arena.summaryOf(opponent));
    // An enemy who can't be found is left out, so the answer may list fewer than enemyIds holds.
    for (const std::string& id : memory.enemyIds) {
        const auto enemy = player.server().findPlayer(id);
        if (!enemy) continue;
        answer.enemies.push_back(arena.summaryOf(*enemy));
        // summaryOf isn't told who is asking, so the mark for this player's own attacks is set
        // here.
        answer.enemies.back()->beenAttacked = std::ranges::count(memory.attackedIds, id) > 0;
    }
}

SArenaShowMainPageResp onArenaMainPage(Player& player, const CArenaShowMainPage&) {
    if (!mayEnterArena(player))
        return arenaRefusal<SArenaShowMainPageResp>(ArenaCode::FAIL_FUNCTION_NOT_READY);
    Arena arena(player.server());
    auto& memory = player.memory<ArenaMemory>();
    // Comes before the rest because a raid is a fight and can move points: the enemies are drawn,
    // and the rank and points read, after it.
    arena.raid(player);
    // An attack on a drawn enemy puts one new id into attackedIds, so equal sizes mean that all of
    // them are used up. On a first visit both lists are empty, and 0 >= 0 draws the first enemies.
    if (memory.isMapOld || memory.attackedIds.size() >= memory.enemyIds.size()) arena.drawEnemies(player);

    SArenaShowMainPageResp answer;
    answer.rankIdx = arena.rankIndexOf(player);
    answer.arenaPt = memory.points;
    answer.attackTimesLeft = arenaAttacksLeft(player);
    answer.refreshEnemyTimes = memory.refreshesToday;
    answer.buyAttackTimes = memory.purchasesToday;
    answer.statisticInfo = memory.counts;
    answer.mapClaimedRewards = memory.claimedToday;
    describeOpponents(arena, player, answer);
    return answer;
}

SArenaRefreshEnemy onArenaRefresh(Player& player, const CArenaRefreshEnemy&) {
    if (!mayEnterArena(player)) return arenaRefusal<SArenaRefreshEnemy>(ArenaCode::FAIL_FUNCTION_NOT_READY);
    auto& memory = player.memory<ArenaMemory>();
    SArenaRefreshEnemy answer;
    // The price depends on the refreshes already made today, so it must be read before the count
    // goes up: the first refresh of a day asks for the price at 0.
    answer.cash = ArenaManager::instance().readRefreshPrice(memory.refreshesToday);
    if (!player.pay(cash(answer.cash))) return arenaRefusal<SArenaRefreshEnemy>(ArenaCode::FAIL_CHANGE_CASH);
    // The number sent includes this refresh.
    answer.times = ++memory.refreshesToday;
    const Arena arena(player.server());
    arena.drawEnemies(player);
    describeOpponents(arena, player, answer);
    return answer;
}

// ---------------------------------------------------------------- fights

// Takes the price of an attack, unless something speaks against it.
ArenaCode payForArenaAttack(Player& player) {
    const auto& rules = ArenaManager::instance();
    const double now = player.server().clock.now();
    // A reference, so that the assignment further down reaches the player's memory.
    double& lastAttackTime = player.memory<ArenaMemory>().lastAttackTime;
    // A second of grace, since two requests needn't take equally long on the line.
    if (now - lastAttackTime < (rules.attackCD - 1) * ServerClock::second)
        return ArenaCode::FAIL_COOLING_DOWN;
    if (arenaAttacksLeft(player) <= 0) return ArenaCode::FAIL_NO_MORE_ATTACK;
    // Stands last among the conditions because it is the one that takes something; after it
    // nothing can fail, and no energy has to be given back.
    if (!player.pay(energy(rules.attackEnergy))) return ArenaCode::FAIL_NOT_ENOUGH_ENERGY;
    // Starts the cooldown. With an attackCD of 30, the next attack passes once 29 seconds are
    // over. Refused attempts don't restart it.
    lastAttackTime = now;
    return ArenaCode::SUCCESS;
}

// Sends the refusal itself, as the handlers of attack and revenge return nothing. The day's
// purchases go along with whatever code is given.
template <class Answer>
void refuseArenaAttack(Player& player, ArenaCode code) {
    auto answer = arenaRefusal<Answer>(code);
    answer.updateBuyTimes = player.memory<ArenaMemory>().purchasesToday;
    player.send(answer);
}

// Called once the attack is paid for and noted. A revenge that is fought is answered with
// SArenaFightResult too; SArenaRevenge carries its refusals.
void sendArenaFight(Player& player, Player& enemy) {
    const auto report = Arena(player.server()).fight(player, enemy);
    SArenaFightResult answer;
    answer.uuid = report->info->resultId;
    answer.info = report->info;
    answer.record = report->record;
    player.send(answer);
}

void onArenaAttack(Player& player, const CArenaBeginFight& request) {
    const auto refuse = [&player](ArenaCode code) { refuseArenaAttack<SArenaFightResult>(player, code); };
    if (!mayEnterArena(player)) return refuse(ArenaCode::FAIL_FUNCTION_NOT_READY);
    auto& memory = player.memory<ArenaMemory>();
    auto enemy = player.server().findPlayer(request.enemyId);
    // The best may have changed since the map was sent, so any ranked player passes for a trial.
    const bool isTrial = request.attackType == CArenaBeginFight::TYPE_TRIAL;
    // Nobody fights himself. Outside a trial the enemy must be one of those drawn for this player,
    // whatever id the client sends.
    const bool isOpponent =
        enemy && *enemy != player &&
        (isTrial ? mayEnterArena(*enemy) : std::ranges::count(memory.enemyIds, request.enemyId) > 0);
    if (!isOpponent) return refuse(ArenaCode::FAIL_NO_OPPONENT_FOUND);
    // Drawn enemies can be attacked once per map, while trials leave no mark and can be repeated.
    if (!isTrial && std::ranges::count(memory.attackedIds, request.enemyId))
        return refuse(ArenaCode::FAIL_OPPONENT_USED);
    // Paid after the checks on the opponent, so a wrong or used one costs neither energy nor
    // cooldown.
    if (const auto code = payForArenaAttack(player); code != ArenaCode::SUCCESS) return refuse(code);
    if (!isTrial) memory.attackedIds.push_back(request.enemyId);
    sendArenaFight(player, *enemy);
}

// Null if no report has this id. Reports must have their info set, since it is read without a
// check.
std::shared_ptr<ArenaReport> findArenaReport(const std::vector<std::shared_ptr<ArenaReport>>& reports,
                                             const std::string& id) {
    const auto found =
        std::ranges::find(reports, id, [](const auto& report) { return report->info->resultId; });
    return found == reports.end() ? nullptr : *found;
}

void onArenaRevenge(Player& player, const CArenaRevenge& request) {
    const auto refuse = [&player](ArenaCode code) { refuseArenaAttack<SArenaRevenge>(player, code); };
    // Searched among the player's own defences, so the fights of others can't be avenged.
    const auto defence = findArenaReport(player.memory<ArenaMemory>().defences, request.recordId);
    if (!defence) return refuse(ArenaCode::FAIL_NO_RECORD_FOUND);
    // The report is the defender's view: bWin means that this player held out, and there is
    // nothing to avenge.
    if (defence->info->bWin) return refuse(ArenaCode::FAIL_CAN_NOT_REVENGE_WHEN_SUCCEED);
    if (defence->info->enemyBeenRevenged) return refuse(ArenaCode::FAIL_ENEMY_HAS_BEEN_REVENGED);
    auto enemy = player.server().findPlayer(defence->info->enemyInfo->userId);
    if (!enemy) return refuse(ArenaCode::FAIL_NO_OPPONENT_FOUND);
    if (const auto code = payForArenaAttack(player); code != ArenaCode::SUCCESS) return refuse(code);
    // Set after the payment, so that a refused one leaves the revenge open. The report is shared
    // with the memory, so the mark stays there, and a second request for the same fight is
    // refused.
    defence->info->enemyBeenRevenged = true;
    sendArenaFight(player, *enemy);
}

SArenaBuyAttack onArenaBuyAttack(Player& player, const CArenaBuyAttack&) {
    const auto& rules = ArenaManager::instance();
    auto& memory = player.memory<ArenaMemory>();
    // The purchases made so far pick the entry, which has its own price and number of attacks.
    // Null means that the day's purchases are used up.
    const auto price = rules.readAttackPrice(memory.purchasesToday);
    if (!price) return arenaRefusal<SArenaBuyAttack>(ArenaCode::FAIL_CAN_NOT_BUY_MORE);
    if (!player.pay(cash(price->cash))) return arenaRefusal<SArenaBuyAttack>(ArenaCode::FAIL_CHANGE_CASH);
    ++memory.purchasesToday;
    // Starts from the clamped number, so a debt doesn't eat into what was paid for: with a balance
    // of -2, buying 5 leaves 5.
    setArenaAttacksLeft(player, arenaAttacksLeft(player) + price->attackTimes);

    SArenaBuyAttack answer;
    answer.cash = price->cash;
    answer.addAttackTimes = price->attackTimes;
    answer.attackTimesLeft = arenaAttacksLeft(player);
    // The list has an entry for each purchase of a day: with 3 entries and 1 purchase made, 2 are
    // left.
    answer.buyTimesLeft = std::int32_t(rules.coinPriceList.size()) - memory.purchasesToday;
    return answer;
}

// ---------------------------------------------------------------- lists

SArenaGetRecordList onArenaRecordList(Player& player, const CArenaGetRecordList&) {
    // Sends the infos without the fight records, which the client asks for one by one through
    // onArenaRecord.
    const auto& memory = player.memory<ArenaMemory>();
    SArenaGetRecordList answer;
    for (const auto& report : memory.attacks) answer.attackInfos.push_back(report->info);
    for (const auto& report : memory.defences) answer.defenseInfos.push_back(report->info);
    return answer;
}

SArenaFightRecord onArenaRecord(Player& player, const CArenaGetFightRecord& request) {
    const auto& memory = player.memory<ArenaMemory>();
    // The client has to say which side it was on, as attacks and defences are kept in separate
    // lists.
    const auto report =
        findArenaReport(request.isAttackRecord ? memory.attacks : memory.defences, request.recordUuid);
    return report ? *report->record : arenaRefusal<SArenaFightRecord>(ArenaCode::FAIL_NO_RECORD_FOUND);
}

SArenaGetRankList onArenaRankList(Player& player, const CArenaGetRankList&) {
    const Arena arena(player.server());
    SArenaGetRankList answer;
    for (const Player& ranked : arena.ranking()) {
        const SUserInfo& info = ranked.info();
        auto& entry = *answer.infoList.emplace_back(std::make_shared<SArenaRankInfo>());
        entry.userId = info.id;
        entry.userName = info.nickname;
        entry.alliance = info.alliance;
        // Taken after the entry was added, so the first in the ranking gets 0.
        entry.index = std::int32_t(answer.infoList.size()) - 1;
        entry.arenaPt = ranked.memory<ArenaMemory>().points;
        entry.leader = ranked.hero(info.heroSlots[Player::leaderSlot]);
    }
    return answer;
}

SArenaGetUserDetail onArenaUserDetail(Player& player, const CArenaGetUserDetail& request) {
    const auto target = player.server().findPlayer(request.targetId);
    if (!target) return arenaRefusal<SArenaGetUserDetail>(ArenaCode::FAIL_NO_OPPONENT_FOUND);
    SArenaGetUserDetail answer;
    target->describeTeam(answer);
    return answer;
}

// ---------------------------------------------------------------- daily rewards

// All that are due, or only one of them.
SArenaGetDailyReward claimArenaRewards(Player& player, std::optional<RewardKey> only) {
    auto& memory = player.memory<ArenaMemory>();
    // Works on today's claims in the player's memory, which beginArenaDay empties.
    ThresholdRewards rewards(ArenaManager::instance().mapDailyRewards, memory.claimedToday);
    SArenaGetDailyReward answer;
    // Wins in attack count here; successful defences don't.
    for (const RewardKey key : rewards.due(memory.counts->attackWinTimes)) {
        // A single reward is sought among those due, so one that isn't reached or was already
        // claimed matches nothing and ends in FAIL_REWARD_NOT_FOUND below.
        if (only && key != *only) continue;
        auto& granted = *answer.rewards.emplace_back(std::make_shared<SArenaDailyRewardInfo>());
        granted.winTimes = key.threshold;
        granted.rewardIdx = key.index;
        granted.uuidList = player.grant(*rewards.line(key)).cardIds;
        // Claimed along with the grant, so that the next request doesn't find it due again.
        rewards.claim(key);
    }
    if (answer.rewards.empty())
        answer.code = only ? ArenaCode::FAIL_REWARD_NOT_FOUND : ArenaCode::FAIL_NO_DAILY_REWARDS_LEFT;
    return answer;
}

SArenaGetDailyReward onArenaReward(Player& player, const CArenaGetDailyReward& request) {
    return claimArenaRewards(player, RewardKey{request.winTimes, request.rewardIdx});
}

SArenaGetDailyReward onAllArenaRewards(Player& player, const CArenaGetAllDailyReward&) {
    return claimArenaRewards(player, std::nullopt);
}

// Pays by mail, and only real players who have been to the arena.
void payArenaRanks(GameServer& server) {
    // A raid time above 0 serves as the sign of a visit.
    const auto hasVisited = [](Account& account) { return account.memory<ArenaMemory>().lastRaidTime > 0; };
    // Spares building the ranking when there is nobody to pay.
    if (std::ranges::none_of(server.accounts.all, [&](const auto& account) { return hasVisited(*account); }))
        return;
    const Arena arena(server);
    for (const Player& player : arena.ranking()) {
        if (!hasVisited(player.account())) continue;
        // The index starts at 0 and the mailed rank at 1. Lords get no mail but keep their places,
        // so a player behind two lords is paid for rank 3.
        mailRankRewards(player, "Conquest", arena.rankIndexOf(player) + 1,
                        ArenaManager::instance().rankRewards);
    }
}

void beginArenaDay(Player& player) {
    auto& memory = player.memory<ArenaMemory>();
    auto& counts = *memory.counts;
    // Points, reports and the drawn enemies outlast the day; these counts don't.
    counts.attackTimes = counts.attackWinTimes = counts.defenseTimes = counts.defenseWinTimes = 0;
    counts.addAttackTimes = memory.refreshesToday = memory.purchasesToday = 0;
    memory.claimedToday.clear();
    // Merely marks the map. The drawing waits until the player next opens the main page.
    memory.isMapOld = true;
    // Must follow the resets above, as it is worked out from them.
    player.info().arenaAttackTimesLeft = arenaAttacksLeft(player);
}

// "arena 1" leaves the player that many attacks for today.
bool onArenaCommand(Player& player, const std::string& words) {
    // Four digits at most, so std::stoi can neither fail nor overflow. A sign, a space or a letter
    // makes the command fail.
    if (words.empty() || words.size() > 4 || words.find_first_not_of("0123456789") != std::string::npos)
        return false;
    setArenaAttacksLeft(player, std::stoi(words));
    return true;
}

}  // namespace

SANDBOX_FEATURE(Arena, handlers) {
    handlers.on(&onArenaMainPage);
    handlers.on(&onArenaRefresh);
    handlers.on(&onArenaAttack);
    handlers.on(&onArenaRevenge);
    handlers.on(&onArenaBuyAttack);
    handlers.on(&onArenaRecordList);
    handlers.on(&onArenaRecord);
    handlers.on(&onArenaRankList);
    handlers.on(&onArenaUserDetail);
    handlers.on(&onArenaReward);
    handlers.on(&onAllArenaRewards);
    handlers.at(Handlers::ServerMoment::newDay, &payArenaRanks);
    handlers.at(Daily::game, &beginArenaDay);
    // Worked out again at login, as a legend box may have begun or ended since the number was last
    // stored.
    handlers.at(Handlers::Moment::login,
                [](Player& player) { player.info().arenaAttackTimesLeft = arenaAttacksLeft(player); });
    handlers.onCommand("arena", &onArenaCommand);
}

}  // namespace sandbox
