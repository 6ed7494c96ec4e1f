/*
 * Turns the arena's server messages into the plain records that its pages draw: map rows, the
 * player's own row, his standing, battle reports and the ranking. The functions keep no state of
 * their own; they read the message, the design data and, for the player's own row, the User. The
 * attacks left are not stored anywhere: readStanding derives them through attackBalance, and
 * setAttacksLeft works the same sum backwards, changing the page it is given. Both must therefore
 * be called with the same extraAttacks, or the standing shows another number than the one entered.
 */
#include "talvek/pvp/arena/arena_views.h"

#include <algorithm>

#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/pvp/arena/arena_data.h"
#include "talvek/pvp/ranking_entries.h"
#include "talvek/rank/rank_data.h"
#include "talvek/user/user.h"

namespace talvek::arena {

namespace {

// An opponent without a known leader still gets a card, or his row would be taken for clouds.
HeroUiData readLeader(const SArenaUserSummaryInfo& lord) {
    if (!lord.leader) return {};
    Hero hero;
    hero.initByMsgData(*lord.leader);
    Hero::Context context;
    context.rank = lord.officialRank;
    return hero.readHeroUiData(context);
}

// Summaries and statistics name their totals alike.
template <class Totals>
void fillTotals(ArenaMapUiData& record, const Totals& totals) {
    const ArenaTally attacks{totals.attackTotalTimes, totals.attackTotalWinTimes};
    const ArenaTally defences{totals.defenseTotalTimes, totals.defenseTotalWinTimes};
    // The win rate covers attacks and defences together and is stored as a fraction. With 6 wins
    // in 10 attacks and 3 wins in 10 defences the sum is 9 wins in 20, which is 45 percent, and
    // the record gets 0.45.
    const ArenaTally all{attacks.amount + defences.amount, attacks.wins + defences.wins};
    record.amountNum = all.amount;
    record.winRate = double(all.winPercent()) / 100;
    record.battleWinNum = attacks.wins;
    record.battleLoseNum = attacks.losses();
    record.defendWinNum = defences.wins;
    record.defendLoseNum = defences.losses();
}

// Below 0 once extra attacks that were made have expired, as those of a legend box do at midnight.
std::int64_t attackBalance(const SArenaUserStatisticInfo& counts, std::int32_t extraAttacks) {
    // The first term is widened, so the whole chain is computed in 64 bits. With an allowance of
    // 5, none added, 2 extra and 7 made the result is 0; once the 2 extra ones have lapsed it is
    // -2.
    return std::int64_t{ArenaManager::instance().attackTimes} + counts.addAttackTimes + extraAttacks -
           counts.attackTimes;
}

ArenaBattleReportUiData readReport(const SArenaFightInfo& fight, bool offersRevenge) {
    ArenaBattleReportUiData report;
    report.id = fight.resultId;
    report.state = fight.bWin ? ArenaFightCodes::BATTLE_WIN : ArenaFightCodes::BATTLE_LOSE;
    report.battleType = fight.amIAttacker ? ArenaFightCodes::BATTLE_ATTACK : ArenaFightCodes::BATTLE_OBSERVE;
    report.food = fight.arenaPt;
    // Despite its name, isAttack carries the offer of revenge. Which side the player fought on is
    // told by battleType.
    report.isAttack = offersRevenge;
    if (const auto& enemy = fight.enemyInfo) {
        report.vsPlayerName = enemy->userName;
        report.alliance = enemy->alliance;
        report.rank = rankNumberOf(enemy->rankIdx);
        // Unlike a map row, a report gets no card when the enemy's leader is unknown.
        if (enemy->leader) report.heroCard = readLeader(*enemy);
    }
    return report;
}

}  // namespace

ArenaMapUiData readMapRecord(const SArenaUserSummaryInfo& lord, std::int32_t index, bool isEnemy) {
    ArenaMapUiData record;
    record.index = index;
    record.id = lord.userId;
    record.rankName = RankManager::instance().readRankName(lord.officialRank);
    record.playerName = lord.userName;
    record.prestigeRankNo = rankNumberOf(lord.rankIdx);
    record.alliance = lord.alliance;
    record.fightingNumber = lord.fightingNum;
    record.food = lord.arenaPt;
    fillTotals(record, lord);
    record.isBattle = isEnemy;
    record.isDisable = lord.beenAttacked;
    record.hero = readLeader(lord);
    return record;
}

std::vector<ArenaMapUiData> readMap(const SArenaShowMainPageResp& page) {
    std::vector<ArenaMapUiData> map;
    const auto addLords = [&map](const auto& lords, bool areEnemies) {
        for (const auto& lord : lords) {
            // The size before the push is the new row's index, so skipped null entries leave no
            // gap. With 3 trial opponents the rows run from 0 to 2, the clouds take 3 and 4, and
            // the enemies start at 5.
            if (lord) map.push_back(readMapRecord(*lord, std::int32_t(map.size()), areEnemies));
        }
    };
    addLords(page.trialOpponents, false);
    for (const int cloudsIndex : {0, 1}) {
        ArenaMapUiData& clouds = map.emplace_back();
        // The map has already grown by this row, hence the minus 1. The reference to the row holds
        // only until the next one is added.
        clouds.index = std::int32_t(map.size()) - 1;
        clouds.cloudsIndex = cloudsIndex;
    }
    addLords(page.enemies, true);
    return map;
}

std::int32_t pointsAfter(const SArenaFightInfo& fight) {
    // Added in 64 bits, so that the sum can't overflow before it is brought back to the 32 bits of
    // the result.
    return cappedAmount(std::int64_t{fight.arenaTotalPt} + fight.arenaPt);
}

ArenaMapUiData readOwnRecord(const SArenaFightInfo& fight) {
    const User& user = User::instance();
    ArenaMapUiData record;
    record.id = user.id;
    record.rankName = RankManager::instance().readRankName(user.rank);
    record.playerName = user.nickname;
    record.prestigeRankNo = rankNumberOf(fight.selfRankIdx);
    record.alliance = user.alliance;
    record.fightingNumber = user.readFightingNumber();
    // The points are those right after this fight, while name, rank and strength are read from the
    // user as he is now.
    record.food = pointsAfter(fight);
    if (fight.statisticInfo) fillTotals(record, *fight.statisticInfo);
    if (const auto& leader = lookUp(user.heroSlots, Constant::HERO_ROLE_LEADER))
        record.hero = leader->readHeroUiData();
    return record;
}

ArenaStandingUiData readStanding(const SArenaShowMainPageResp& page, std::int32_t extraAttacks) {
    // Missing statistics count as freshly made ones. Further down, a negative balance is shown as
    // 0 attacks left.
    const auto counts = page.statisticInfo ? *page.statisticInfo : SArenaUserStatisticInfo();
    return {
        .prestigeRank = rankNumberOf(page.rankIdx),
        .food = page.arenaPt,
        .battles = {counts.attackTotalTimes, counts.attackTotalWinTimes},
        .defences = {counts.defenseTotalTimes, counts.defenseTotalWinTimes},
        .todayBattles = {counts.attackTimes, counts.attackWinTimes},
        .todayDefences = {counts.defenseTimes, counts.defenseWinTimes},
        .todayBattleLastTimes = std::max<std::int64_t>(attackBalance(counts, extraAttacks), 0),
    };
}

void setAttacksLeft(SArenaShowMainPageResp& page, std::int32_t extraAttacks, std::int32_t left) {
    if (!page.statisticInfo) page.statisticInfo = std::make_shared<SArenaUserStatisticInfo>();
    auto& counts = *page.statisticInfo;
    // Solves the balance for addAttackTimes, using the raw balance and not the shown one, which
    // stops at 0. With an allowance of 5, 1 added, no extras and 8 made, the balance is -2. To
    // leave 3, the field becomes 1 + 3 + 2 = 6, and 5 + 6 - 8 is 3 again.
    counts.addAttackTimes =
        toInteger(double(counts.addAttackTimes) + left - double(attackBalance(counts, extraAttacks)));
}

std::vector<ArenaBattleReportUiData> readReports(const SArenaGetRecordList& list) {
    struct Entry {
        const SArenaFightInfo* fight;
        bool offersRevenge;
    };
    std::vector<Entry> entries;
    for (const auto& fight : list.defenseInfos) {
        // Revenge is offered for a defence that the player lost and has not yet avenged. The
        // entries point into the list, which outlives them.
        if (fight) entries.push_back({fight.get(), !fight->bWin && !fight->enemyBeenRevenged});
    }
    for (const auto& fight : list.attackInfos) {
        if (fight) entries.push_back({fight.get(), false});
    }
    // False sorts before true, so the negated flag puts the offers of revenge first, and the time
    // stamp orders each group. An offer from time 30 comes before other fights from times 10 and
    // 20. At equal times defences stay ahead of attacks, because they were added first and the
    // sort is stable.
    std::ranges::stable_sort(entries, {}, [](const Entry& entry) {
        return std::pair(!entry.offersRevenge, entry.fight->timeStamp);
    });

    std::vector<ArenaBattleReportUiData> reports;
    for (const auto& [fight, offersRevenge] : entries) reports.push_back(readReport(*fight, offersRevenge));
    return reports;
}

std::vector<ArenaRankUiData> readRanking(const SArenaGetRankList& list, std::int32_t alliance) {
    std::vector<ArenaRankUiData> rows;
    std::optional<RankTies> ties;
    for (const auto& entry : list.infoList) {
        if (!entry) continue;
        if (!ties) ties.emplace(entry->arenaPt);  // the top of the whole list, also in a kingdom's view
        if (alliance != Constant::ALLIANCE_ALL && entry->alliance != alliance) continue;
        auto& row = rows.emplace_back(readRankingRow<ArenaRankUiData>(*entry));
        row.food = entry->arenaPt;
        // The place comes from the entry's own index and not from the number of rows so far, which
        // would start again at the top in a view of one alliance.
        row.rankNo = ties->rankOf(entry->arenaPt, rankNumberOf(entry->index));
    }
    return rows;
}

}  // namespace talvek::arena
