// The temple. Each floor is guarded by the team of one of the server's lords, a stronger one each time. The
// player's team is `tHeroSlots` of his login record: his lineup as it was when the run began or was revived.

#include <algorithm>

#include "sandbox/fight.h"
#include "sandbox/game_server.h"
#include "sandbox/reinforcements.h"
#include "talvek/core/util/look_up.h"
#include "talvek/msg/temple.h"
#include "talvek/pvp/temple/temple_blood_data.h"
#include "talvek/vip/vip_data.h"

namespace sandbox {

using namespace talvek;

// A player's progress, kept between requests. A fight leads from climbing to boxWaits or beaten;
// opening the box leads back to climbing one floor up, or to between after the last floor. moveOn
// turns beaten into climbing while revivals are left and into failed when they aren't, and failed
// lasts until the client asks for a new run.
struct TempleRun : Record {
    enum Phase : int32_t {
        between,  // there is no run, or its last box is open
        climbing,
        boxWaits,
        beaten,  // the next look at the temple revives the team, or ends the run
        failed,
    };
    int32_t phase = between;
    int32_t floor = 1;
    int32_t playerLevel = 1;  // at its beginning
    // Survives a revival, which is how onState can tell a revived team from one that is winning.
    bool lastFightWon = true;
    // The hit points that each hero lacks, not those it has, so zeros mean a fresh team.
    std::vector<int32_t> wounds;  // by slot of the team
    // Filled by the fight; moveOn takes these heroes out of the team at the next look.
    std::vector<int32_t> fallenSlots;
    TALVEK_RECORD(TempleRun, Record, "sandbox.TempleRun", phase, floor, playerLevel, lastFightWon, wounds,
                  fallenSlots)
};
SANDBOX_RECORD(TempleRun)

namespace {
namespace temple {

const TempleBloodManager& rules() {
    return TempleBloodManager::instance();
}

int32_t floorCount() {
    return int32_t(rules().mapDesignData.size());
}

// The run that is going on counts as used, so this is below 0 while it has yet to be bought.
int32_t runsLeft(const Player& player) {
    // With 1 free run and none bought, beginning a second gives 1 + 0 - 2 = -1, and onFight
    // refuses until a run is bought.
    return rules().freeBattleTimes + player.info().boughtTempleBattleTimes - player.info().usedBattleTimes;
}

// Picks the lord whose level is nearest to a target that rises by 2 a floor: a player who began at
// level 31 meets 15 + 8 = 23 on floor 4. The choice is made anew at each call from the lords'
// present levels, so it isn't fixed for a run.
Player guardian(const Player& player) {
    const auto& run = player.memory<TempleRun>();
    const int32_t level = run.playerLevel / 2 + 2 * run.floor;
    return std::ranges::min(player.server().players(), {}, [level](const Player& other) {
        // Other accounts get the greatest distance, so they can be chosen only if no lord exists.
        return other.account().isLord ? std::abs(other.info().level - level) : INT32_MAX;
    });
}

// Takes the present lineup, so changes made to it during a run count from the next revival. The
// floor is left alone, which lets a revived team go on where it fell.
void restoreTeam(Player& player) {
    auto& run = player.memory<TempleRun>();
    player.info().tHeroSlots = player.info().heroSlots;
    run.wounds.assign(Player::slots, 0);
    run.fallenSlots.clear();
    run.phase = TempleRun::climbing;
}

void beginRun(Player& player) {
    auto& run = player.memory<TempleRun>();
    run.floor = 1;
    run.playerLevel = player.info().level;
    run.lastFightWon = true;
    // Counted even if no run is left; the limit is enforced when the fight begins, so the player
    // can see the temple before buying.
    ++player.info().usedBattleTimes;
    player.info().usedResurgenceTimes = 0;
    player.info().uTempleInstanceStatus.clear();
    restoreTeam(player);
}

// Brings the run up to date before the client sees it. The steps are in order on purpose: a beaten
// team without revivals first becomes failed, and if a new run is wanted the same call then begins
// it.
void moveOn(Player& player, bool wantsNewRun) {
    auto& run = player.memory<TempleRun>();
    if (run.phase == TempleRun::beaten && player.info().usedResurgenceTimes < rules().resurgenceTimes) {
        ++player.info().usedResurgenceTimes;
        restoreTeam(player);
    } else if (run.phase == TempleRun::beaten) {
        run.phase = TempleRun::failed;
    }
    if (run.phase == TempleRun::between || (run.phase == TempleRun::failed && wantsNewRun)) beginRun(player);
    // The lineup may be shorter than the team, and the access by slot below would throw.
    player.info().tHeroSlots.resize(Player::slots);
    // The slots stay listed until the team is restored, so this repeats at each look and clears
    // the same places again.
    for (const int32_t slot : run.fallenSlots) player.info().tHeroSlots.at(std::size_t(slot)).clear();
}

std::vector<std::shared_ptr<SHeroInfo>> describeTeam(const Player& player) {
    std::vector<std::shared_ptr<SHeroInfo>> cards;
    for (const auto& heroId : player.info().tHeroSlots) {
        // The number of cards so far is the index of the slot at hand. That holds because an empty
        // slot adds a null card instead of being skipped.
        const int32_t wounds = lookUp(player.memory<TempleRun>().wounds, int32_t(cards.size()));
        const auto fighter = Fighter::ofHero(player.info(), heroId);
        const auto& card = cards.emplace_back(fighter ? std::make_shared<SHeroInfo>(fighter->card) : nullptr);
        if (!card) continue;
        card->hpMax = fighter->attributes[Constant::PROP_HP];
        // A hero in the team is shown with at least 1 hit point, even if its wounds exceed its
        // present maximum: 500 less 620 gives 1, not -120.
        card->hpCurr = std::max(card->hpMax - wounds, 1.0);
    }
    return cards;
}

SInitUserTempleResponse onState(Player& player, const CInitUserTempleRequest& request) {
    SInitUserTempleResponse answer;
    const SUserInfo& info = player.info();
    // A reference to the stored run, so what is read below already shows what moveOn has changed.
    const auto& run = player.memory<TempleRun>();
    const bool mayEnter = info.level >= rules().openNeedUserLevel;
    if (mayEnter) moveOn(player, request.isInitNewBattle);
    answer.usedResurgenceTimes = info.usedResurgenceTimes;
    // Looked up after moveOn, which may have set the floor back to 1.
    const auto floor = rules().readTempleInstByIndex(run.floor);
    if (!mayEnter || !floor) {
        answer.status = answer.FAIL;
        return answer;
    }

    answer.currInstIndex = run.floor;
    answer.currTempleInstId = floor->id;
    answer.totalInstCount = floorCount();
    const Player guards = guardian(player);
    answer.fightingNumber = guards.fightingNumber();
    for (const auto& heroId : guards.info().heroSlots) answer.tacticalSlots.push_back(guards.hero(heroId));
    answer.heroSlots = describeTeam(player);
    answer.isShowRewards = run.phase == TempleRun::boxWaits;
    answer.isShowTacticalFriendPanel = run.floor > 1;
    answer.isNewBattle = info.uTempleInstanceStatus.empty();
    answer.tInstanceInfo = info.uTempleInstanceStatus;
    answer.usedBattleTime = info.usedBattleTimes;
    answer.boughtTempleBattleTimes = info.boughtTempleBattleTimes;
    answer.lastBattleStatus = run.lastFightWon;
    // True between the last revival and the next fight: the team climbs again although its last
    // fight was lost, and no further revival is left.
    answer.usedLastResuTime = run.phase == TempleRun::climbing && !run.lastFightWon &&
                              info.usedResurgenceTimes == rules().resurgenceTimes;
    return answer;
}

// The temple's order of battle takes the place of the usual one, as it does in the client.
void onArrange(Player& player, const CChangeBattleArrayRequest& request) {
    arrangeTeam(player, request.tacticalList);
}

// Gives -1 for an empty place and for a hero outside the team, such as a borrowed one, whose
// wounds are therefore not recorded.
int32_t teamSlotOf(const Player& player, const std::optional<Fighter>& fighter) {
    const auto& team = player.info().tHeroSlots;
    const auto place = fighter ? std::ranges::find(team, fighter->card.id) : team.end();
    return place == team.end() ? -1 : int32_t(place - team.begin());
}

Team woundedTeam(const Player& player) {
    const SUserInfo& info = player.info();
    Team team;
    for (const auto& heroId : info.tHeroSlots) {
        auto fighter = Fighter::ofHero(info, heroId);
        if (!fighter) continue;
        fighter->wounds = lookUp(player.memory<TempleRun>().wounds, teamSlotOf(player, fighter));
        // A hero that the tactics don't name gets the index past their end. With six tactical
        // slots that is 6, which is no position, so reinforce uses the first free place.
        team.reinforce(fighter,
                       int32_t(std::ranges::find(info.tacticalSlots, heroId) - info.tacticalSlots.begin()));
    }
    return team;
}

STempleBeginFightResponse onFight(Player& player, const CTempleBeginFightRequest& request) {
    STempleBeginFightResponse answer;
    auto& run = player.memory<TempleRun>();
    const auto floor = rules().readTempleInstByIndex(run.floor);
    // The client must name the floor that the run is on, so a late or repeated request can't start
    // a fight on another one.
    if (run.phase != TempleRun::climbing || runsLeft(player) < 0 || !floor ||
        floor->id != request.currInstanceId) {
        answer.bResult = answer.FAIL;
        return answer;
    }

    Team team = woundedTeam(player);
    if (const auto guest = Reinforcement::find(player, player.info().tacticalSlots)) {
        guest->join(team);
        // Used up before the fight, whether it is won or lost.
        guest->useUp(player);
        answer.reinforcementId = guest->lender.info().id;
    }
    // The guardian is built afresh and enters unhurt at each attempt; the wounds of a lost fight
    // are kept for the player's side alone.
    const FightResult outcome =
        fight(team, Team::ofPlayer(guardian(player).info()), player.server().dice.between(1, INT32_MAX));
    for (const auto& fighter : outcome.own.fighters) {
        const int32_t slot = teamSlotOf(player, fighter);
        if (slot < 0) continue;
        // Replaces the old wounds rather than adding to them, because the team entered the fight
        // with those: a hero of 500 who came in lacking 100 and ends at 250 now lacks 250.
        run.wounds.at(std::size_t(slot)) = int32_t(fighter->maxHealth - fighter->health);
        if (!fighter->alive()) run.fallenSlots.push_back(slot);
    }
    run.phase = outcome.won ? TempleRun::boxWaits : TempleRun::beaten;
    // One outcome goes to three places. The entry for the floor also tells onState that this run
    // is no longer new.
    answer.status = run.lastFightWon = player.info().uTempleInstanceStatus[floor->id] = outcome.won;
    answer.instId = floor->id;
    answer.usedBattleTime = player.info().usedBattleTimes;
    answer.usedResurgenceTime = player.info().usedResurgenceTimes;
    answer.record = std::make_shared<STempleFightRecord>();
    outcome.fill(*answer.record);
    return answer;
}

// The client takes one piece for each uuid, also of things that have none.
std::shared_ptr<SUserRewardInfo> grantLine(Player& player, const RewardData& reward) {
    const Granted granted = player.grant(reward);
    const auto line = granted.userRewardInfo();
    // An amount of 5 of something without uuids still gives a list of five entries, all empty.
    line->uuidlist.resize(std::size_t(granted.amount));
    return line;
}

SUserGetTempleRewardResponse onOpenBox(Player& player, const CUserGetTempleRewardRequest& request) {
    SUserGetTempleRewardResponse answer;
    auto& run = player.memory<TempleRun>();
    const auto floor = rules().readTempleInstByIndex(run.floor);
    // The phase changes as soon as the box is opened, so a second request for the same box fails
    // here and grants nothing.
    if (run.phase != TempleRun::boxWaits || !floor || floor->id != request.instId) {
        answer.status = answer.USER_GET_FAIL;
        return answer;
    }
    answer.instanceId = floor->id;
    if (floor->randomRewards) {
        for (const Value& drawn : player.server().dice.draw(*floor->randomRewards, floor->randomDropAmount)) {
            // A drawn value that is no reward is left out.
            if (const auto reward = drawn.record<RewardData>())
                answer.randomInfos.push_back(grantLine(player, *reward));
        }
    }
    for (const auto& reward : floor->certainDropItemList) {
        if (reward) answer.basicInfos.push_back(grantLine(player, *reward));
    }
    // Compares the old floor and then raises it. Of 10 floors, the box on floor 9 leads to floor
    // 10; the one on floor 10 leaves the number at 11 and the phase at between, and the next look
    // starts again from floor 1.
    answer.isShowNetBattle = run.floor++ == floorCount();
    run.phase = answer.isShowNetBattle ? TempleRun::between : TempleRun::climbing;
    return answer;
}

SBuyTempleBattleTimeResponse onBuyRun(Player& player, const CBuyTempleBattleTimeRequest&) {
    SBuyTempleBattleTimeResponse answer;
    // The number already bought is the index of the price, so the length of the list is also the
    // daily limit.
    const auto* price =
        findIn(player.vipAllowance().buytempleTimeConst, player.info().boughtTempleBattleTimes);
    if (!price) {
        // Players without a VIP level are told about that, others that their purchases are used
        // up.
        answer.status =
            player.info().vipLevel == 0 ? answer.FAIL_VIP_LEVEL_NOT_ENOUGH : answer.FAIL_TIME_NOT_ENOUGH;
    } else if (!player.pay(cash(*price))) {
        answer.status = answer.FAIL_CASH_NOT_ENOUGH;
    } else {
        // Counted only once the price is paid, which also gives runsLeft one more run.
        answer.uBoughtTempleBattleTimes = ++player.info().boughtTempleBattleTimes;
        answer.uCash = player.info().cash;
    }
    return answer;
}

// A run that is going on becomes the new day's first.
void beginDay(Player& player) {
    const int32_t phase = player.memory<TempleRun>().phase;
    // A beaten team counts as going on, since it may still be revived. With 1 free run, 1 + 0 - 1
    // = 0 isn't below 0, so such a run goes on without a purchase.
    player.info().usedBattleTimes = phase == TempleRun::between || phase == TempleRun::failed ? 0 : 1;
    player.info().boughtTempleBattleTimes = 0;
}

}  // namespace temple
}  // namespace

SANDBOX_FEATURE(Temple, handlers) {
    handlers.on(&temple::onState);
    handlers.on(&temple::onArrange);
    handlers.on(&temple::onFight);
    handlers.on(&temple::onOpenBox);
    handlers.on(&temple::onBuyRun);
    handlers.at(Daily::midnight, &temple::beginDay);
}

}  // namespace sandbox
