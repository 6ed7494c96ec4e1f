#include "sandbox/arena.h"

#include <algorithm>

#include "sandbox/fight.h"
#include "sandbox/game_server.h"
#include "talvek/pvp/arena/arena_data.h"

namespace sandbox {

using namespace talvek;

SANDBOX_RECORD(ArenaReport)
SANDBOX_RECORD(ArenaMemory)

namespace {

constexpr double timeBetweenRaids = 30 * ServerClock::minute;

std::int32_t& arenaPointsOf(const Player& player) {
    return player.memory<ArenaMemory>().points;
}

// The server's lords come with a past.
void enterArena(const Player& player) {
    auto& memory = player.memory<ArenaMemory>();
    const std::int32_t level = player.info().level;
    memory.points = 20 * level;
    if (!player.account().isLord) return;
    memory.points += level * 7 % 19;
    memory.counts->attackTotalTimes = 3 * level;
    memory.counts->attackTotalWinTimes = level + level * level / 40;
    memory.counts->defenseTotalTimes = 2 * level;
    memory.counts->defenseTotalWinTimes = level * level / 45;
}

// Beating somebody with more points brings more.
std::int32_t arenaStake(const Player& winner, const Player& loser) {
    const std::int32_t stake = std::clamp(15 + (arenaPointsOf(loser) - arenaPointsOf(winner)) / 20, 4, 30);
    return std::min(stake, arenaPointsOf(loser));
}

void countArenaFight(const Player& attacker, const Player& defender, bool attackerWon) {
    auto& attacks = *attacker.memory<ArenaMemory>().counts;
    auto& defences = *defender.memory<ArenaMemory>().counts;
    ++attacks.attackTimes, ++attacks.attackTotalTimes;
    ++defences.defenseTimes, ++defences.defenseTotalTimes;
    if (attackerWon) {
        ++attacks.attackWinTimes, ++attacks.attackTotalWinTimes;
    } else {
        ++defences.defenseWinTimes, ++defences.defenseTotalWinTimes;
    }
}

void keepArenaReport(const Player& player, const std::shared_ptr<ArenaReport>& report) {
    if (player.account().isLord) return;
    const auto& rules = ArenaManager::instance();
    auto& memory = player.memory<ArenaMemory>();
    const bool isAttack = report->info->amIAttacker;
    auto& reports = isAttack ? memory.attacks : memory.defences;
    reports.push_back(report);
    if (std::ssize(reports) > (isAttack ? rules.attackRecordAmount : rules.defenseRecordAmount))
        reports.erase(reports.begin());
}

}  // namespace

Arena::Arena(GameServer& server) : server_(server), ranking_(server.players()) {
    std::erase_if(ranking_, [](const Player& player) {
        return !player.account().isLord && player.info().level < ArenaManager::instance().levelLimit;
    });
    for (const Player& player : ranking_) {
        if (arenaPointsOf(player) < 0) enterArena(player);
    }
    sortByPoints();
}

void Arena::sortByPoints() {
    std::ranges::stable_sort(ranking_, std::greater(),
                             [](const Player& player) { return arenaPointsOf(player); });
}

std::int32_t Arena::rankIndexOf(const Player& player) const {
    const auto found = std::ranges::find(ranking_, player);
    return found == ranking_.end() ? -1 : std::int32_t(found - ranking_.begin());
}

std::shared_ptr<SArenaUserSummaryInfo> Arena::summaryOf(const Player& player) const {
    const SUserInfo& info = player.info();
    const auto& counts = *player.memory<ArenaMemory>().counts;
    auto summary = std::make_shared<SArenaUserSummaryInfo>();
    summary->userId = info.id;
    summary->userName = info.nickname;
    summary->userLevel = info.level;
    summary->fightingNum = player.fightingNumber();
    summary->officialRank = info.rank;
    summary->alliance = info.alliance;
    summary->rankIdx = rankIndexOf(player);
    summary->arenaPt = arenaPointsOf(player);
    summary->attackTotalTimes = counts.attackTotalTimes;
    summary->attackTotalWinTimes = counts.attackTotalWinTimes;
    summary->defenseTotalTimes = counts.defenseTotalTimes;
    summary->defenseTotalWinTimes = counts.defenseTotalWinTimes;
    if (const auto leader = player.hero(info.heroSlots[Player::leaderSlot]))
        summary->leader = std::make_shared<SHeroInfo>(*leader);
    return summary;
}

std::vector<Player> Arena::trialOpponentsOf(const Player& player) const {
    std::vector<Player> best;
    for (const Player& other : ranking_) {
        if (std::ssize(best) < ArenaManager::instance().challengeAmount && other != player)
            best.push_back(other);
    }
    return best;
}

std::vector<Player> Arena::lordsAround(const Player& player, double strength,
                                       const std::vector<std::string>& leftOut) const {
    constexpr std::size_t count = 3;
    const double wanted = strength * player.fightingNumber();
    std::multimap<double, Player> byDistance;
    for (const Player& other : ranking_) {
        if (other.account().isLord && std::ranges::count(leftOut, other.info().id) == 0)
            byDistance.emplace(std::abs(other.fightingNumber() - wanted), other);
    }
    std::vector<Player> lords;
    for (const auto& [distance, lord] : byDistance) {
        if (lords.size() < count) lords.push_back(lord);
    }
    return server_.dice.shuffled(lords);
}

void Arena::drawEnemies(Player& player) const {
    auto& memory = player.memory<ArenaMemory>();
    memory.isMapOld = false;
    memory.attackedIds.clear();
    std::vector<std::string> shown = std::exchange(memory.enemyIds, {});
    for (const Player& other : ranking_) {
        if (other.isOnline() && other != player) memory.enemyIds.push_back(other.info().id);
    }
    // A hard one, an easy one and an even one.
    for (const double strength : {1.2, 0.6, 0.95}) {
        const auto lords = lordsAround(player, strength, shown);
        if (!lords.empty()) shown.push_back(memory.enemyIds.emplace_back(lords.front().info().id));
    }
    if (const auto amount = ArenaManager::instance().matchingAmount; std::ssize(memory.enemyIds) > amount)
        memory.enemyIds.resize(std::size_t(std::max(amount, 0)));
}

std::shared_ptr<ArenaReport> Arena::fight(Player& attacker, Player& defender) {
    const FightResult result =
        sandbox::fight(Team::ofPlayer(attacker.info()), Team::ofPlayer(defender.info()),
                       std::uint64_t(server_.dice.integer(0, INT32_MAX)));
    const std::int32_t gain = result.won ? arenaStake(attacker, defender) : -arenaStake(defender, attacker);
    arenaPointsOf(attacker) += gain;
    arenaPointsOf(defender) -= gain;
    countArenaFight(attacker, defender, result.won);
    sortByPoints();

    const std::string id = "fight-" + server_.newCardId();
    const auto reportFor = [&](const Player& own, const Player& other) {
        const bool attacks = own == attacker;
        const auto report = std::make_shared<ArenaReport>();
        auto& info = *(report->info = std::make_shared<SArenaFightInfo>());
        info.resultId = id;
        info.timeStamp = server_.clock.now();
        info.bWin = result.won == attacks;
        info.amIAttacker = attacks;
        info.selfRankIdx = rankIndexOf(own);
        info.arenaPt = attacks ? gain : -gain;
        info.arenaTotalPt = arenaPointsOf(own) - info.arenaPt;
        info.statisticInfo = std::make_shared<SArenaUserStatisticInfo>(*own.memory<ArenaMemory>().counts);
        info.enemyInfo = summaryOf(other);
        info.energy = attacks ? ArenaManager::instance().attackEnergy : 0;

        auto& record = *(report->record = std::make_shared<SArenaFightRecord>());
        record.msgNum = MessageType::S_ARENA_FIGHT_RECORD;  // saving it settles its id
        result.fill(record);
        record.amIAttacker = attacks;
        record.bWin = info.bWin;
        if (!attacks) std::swap(record.selfInfos, record.enemyInfos);
        keepArenaReport(own, report);
        return report;
    };
    reportFor(defender, attacker);
    return reportFor(attacker, defender);
}

void Arena::raid(Player& player) {
    double& lastRaidTime = player.memory<ArenaMemory>().lastRaidTime;
    const bool isFirstVisit = lastRaidTime == 0;
    if (server_.clock.now() - lastRaidTime < timeBetweenRaids) return;
    lastRaidTime = server_.clock.now();
    if (isFirstVisit) return;
    for (const double strength : {1.8, 0.5}) {
        if (auto lords = lordsAround(player, strength); !lords.empty()) fight(lords.front(), player);
    }
}

}  // namespace sandbox
