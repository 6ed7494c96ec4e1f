#include <algorithm>

#include "sandbox/campaign.h"
#include "sandbox/fight.h"
#include "sandbox/game_server.h"
#include "sandbox/reinforcements.h"
#include "talvek/msg/battle.h"

// The battles of the campaigns, a wave for each request. The first wave costs the energy; the last one, if it
// is won, uses a try and brings everything. What lies between is kept, so a battle outlasts a login.
namespace sandbox {

using namespace talvek;

struct RunningBattle : Record {
    std::string stageKey;  // empty when no battle is on
    int32_t seed = 0;
    int32_t wave = 0;                    // the next one
    std::vector<std::string> positions;  // as the battle began
    int32_t fallen = 0;
    std::vector<std::shared_ptr<SRewardInfo>> drops;
    TALVEK_RECORD(RunningBattle, Record, "sandbox.RunningBattle", stageKey, seed, wave, positions, fallen,
                  drops)
};
SANDBOX_RECORD(RunningBattle)

namespace {

constexpr int32_t stageNotOpen = -3;
constexpr int32_t topGrade = 5;
constexpr int32_t firstVictoryFactor = 3;  // of the experience

void noteUnfinished(SUserInfo& player, int32_t type, const OpenStage& stage) {
    const auto& chapters = chaptersOf(player, type);
    const auto chapter =
        std::ranges::find(chapters, stage.progress->groupDataId, &SInstanceGroupInfo::dataId);
    const auto& stages = (*chapter)->instanceList;
    player.lastInstType = type;
    player.unfinishedChapterIdx = int32_t(chapter - chapters.begin());
    player.unfinishedInstIdx = int32_t(std::ranges::find(stages, stage.progress) - stages.begin());
}

void forgetBattle(Player& player) {
    player.memory<RunningBattle>() = {};
    player.info().unfinishedChapterIdx = player.info().unfinishedInstIdx = -1;
}

std::string stageKey(const CNewBattle& request) {
    return request.chapterID + "/" + request.instanceID;
}

// A battle that is under way goes on; entering another stage gives it up.
int32_t enterStage(Player& player, const CNewBattle& request, const std::optional<OpenStage>& stage) {
    auto& battle = player.memory<RunningBattle>();
    if (battle.stageKey == stageKey(request)) {
        if (stage && stage->design->readMonsterGroupData(battle.wave))
            return SBattleStart::BATTLE_START_SUCCESS;
        forgetBattle(player);  // new design data has changed its stage
    }
    if (!stage || !stage->design->readMonsterGroupData(0)) return stageNotOpen;
    if (stage->triesLeft() <= 0) return SBattleStart::FAIL_NOT_ENOUGH_COUNT;
    if (!player.pay(energy(stage->design->energyRequired))) return SBattleStart::FAIL_NOT_ENOUGH_ENERGY;
    forgetBattle(player);
    battle.stageKey = stageKey(request);
    battle.seed = player.server().dice.between(0, 1 << 27);
    battle.positions = player.info().tacticalSlots;
    noteUnfinished(player.info(), request.instType, *stage);
    return SBattleStart::BATTLE_START_SUCCESS;
}

// The team isn't stored between waves: the seed gives the earlier ones again, and with them how it stands.
FightResult fightWave(Player& player, const InstanceData& design, const RunningBattle& battle,
                      const std::optional<Reinforcement>& guest) {
    Team team = Team::ofPlayer(player.info());
    if (guest) guest->join(team);
    for (int32_t wave = 0; wave < battle.wave; ++wave)
        team = fight(team, Team::ofMonsters(*design.readMonsterGroupData(wave)), battle.seed + wave).own;
    const auto group = design.readMonsterGroupData(battle.wave);
    return fight(team, Team::ofMonsters(*group).carryDrops(*group, player.server()),
                 battle.seed + battle.wave);
}

// Each hero who fell costs a star, but stars that were won once stay.
void grantVictory(Player& player, int32_t type, const OpenStage& stage, SBattleSequence& outcome) {
    const auto& battle = player.memory<RunningBattle>();
    SInstanceInfo& progress = *stage.progress;
    const bool isFirst = progress.rank <= 0;
    outcome.rank = progress.rank = std::max({progress.rank, topGrade - battle.fallen, 1});
    outcome.money = stage.design->rewardMoney;
    ++progress.countUsed;
    const int32_t loyaltyBefore = player.info().loyalty;
    player.grant(loyalty(outcome.loyalty));
    outcome.loyalty = player.info().loyalty - loyaltyBefore;
    player.grant(money(outcome.money));
    outcome.exp = player.gainExperience(stage.design->rewardExp * (isFirst ? firstVictoryFactor : 1));
    for (const auto& drop : battle.drops) player.grant(*drop);
    if (!isFirst) return;
    for (const SUnlockInst& notice : openStagesAfter(player, type, progress.dataId)) player.push(notice);
}

void onNewBattle(Player& player, const CNewBattle& request) {
    const bool goesOn = player.memory<RunningBattle>().stageKey == stageKey(request);
    const auto stage = OpenStage::find(player, request.instType, request.chapterID, request.instanceID,
                                       goesOn ? OpenStage::Battle::goesOn : OpenStage::Battle::begins);
    SBattleStart start;
    start.chapterId = request.chapterID;
    start.instId = request.instanceID;
    start.status = enterStage(player, request, stage);
    if (start.status != SBattleStart::BATTLE_START_SUCCESS) return player.send(start);

    auto& battle = player.memory<RunningBattle>();
    const auto guest = Reinforcement::find(player, battle.positions);
    const FightResult result = fightWave(player, *stage->design, battle, guest);
    result.fill(start);
    start.currentWave = battle.wave++;
    start.totalWave = int32_t(stage->design->monsterGroups.size());
    battle.fallen += result.own.fallen();
    std::ranges::copy(result.drops, std::back_inserter(battle.drops));

    SBattleSequence outcome;
    result.fill(outcome);
    outcome.isLastGroup = battle.wave == start.totalWave;
    outcome.energy = player.info().energy;
    outcome.lvBefore = player.info().level;
    if (outcome.isLastGroup || !result.won) {
        if (guest) {
            outcome.reinforcementId = guest->lender.info().id;
            outcome.loyalty = result.won ? guest->loyalty : 0;
            guest->useUp(player);
        }
        if (result.won) grantVictory(player, request.instType, *stage, outcome);
        forgetBattle(player);
        if (player.info().level > outcome.lvBefore) renewOutgrownOffers(player);
    }
    outcome.lvAfter = player.info().level;
    player.send(start);
    player.send(outcome);
}

SBuyActivityTimes onBuyTry(Player& player, const CBuyActivityTimes& request) {
    SBuyActivityTimes answer;
    answer.chapterID = request.chapterID;
    answer.instanceID = request.instanceID;
    answer.instType = request.instType;
    const auto stage = OpenStage::find(player, request.instType, request.chapterID, request.instanceID);
    if (!stage || stage->purchasesLeft(player) <= 0) {
        answer.status = answer.MAX_ACTIVITY_TIME_NOT_ENOUGH;
    } else if (player.pay(cash(stage->design->activityTimeCost))) {
        answer.status = answer.BUT_ACTIVITY_INSTANCE_SUCCESS;
        answer.userBuyActivityTime = ++stage->progress->userBuyActivityTime;
    }
    answer.cost = player.info().cash;
    return answer;
}

void forEachStage(const Player& player, void (*change)(SInstanceInfo&)) {
    SUserInfo& info = player.info();
    for (const auto* chapters : {&info.allChapterList, &info.heroChapterList, &info.activityChapterList}) {
        for (const auto& chapter : *chapters) {
            for (const auto& progress : chapter->instanceList) change(*progress);
        }
    }
}

// No message tells of a new day. The client forgets the used tries by itself, but keeps the bought ones.
void renewTries(Player& player) {
    forEachStage(player, [](SInstanceInfo& progress) { progress.countUsed = 0; });
}

// So the bought ones end with the first login of another day, together with the battles that they paid for.
void settleTriesAtLogin(Player& player) {
    const auto& clock = player.server().clock;
    const double lastLogin = std::exchange(player.info().lastInstanceTime, clock.now());
    if (lastLogin <= 0 || clock.dayOf(lastLogin) == clock.today()) return;
    forEachStage(player, [](SInstanceInfo& progress) {
        progress.countUsed = std::max(progress.countUsed - std::exchange(progress.userBuyActivityTime, 0), 0);
    });
}

// Those that new design data puts behind a victory of old.
void openAddedStages(Player& player) {
    for (const int32_t type : {InstanceManager::INSTANCE_TYPE_NORMAL, InstanceManager::INSTANCE_TYPE_HERO}) {
        std::vector<std::string> won;
        for (const auto& chapter : chaptersOf(player.info(), type)) {
            for (const auto& progress : chapter->instanceList) {
                if (progress->rank > 0) won.push_back(progress->dataId);
            }
        }
        for (const std::string& id : won) openStagesAfter(player, type, id);
    }
}

}  // namespace

SANDBOX_FEATURE(Campaign, handlers) {
    handlers.on(&onNewBattle);
    handlers.on(&onBuyTry);
    handlers.at(Daily::game, &renewTries);
    handlers.at(Handlers::Moment::login, &settleTriesAtLogin);
    handlers.at(Handlers::Moment::login, &openAddedStages);
}

}  // namespace sandbox
