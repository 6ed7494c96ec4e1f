/*
 * Chooses a stage for the scripted player, leads him there, fights it and records the outcome;
 * hero stages can also be swept in bulk. fightNextBattle is the main path: possibleBattles gathers
 * what the lists offer, chooseBattle ranks it, goToStage finds it on the screen, and leaveResult
 * clears the result away. A defeat leaves the fighting power in lord.powerAtDefeat, which
 * possibleBattles reads at the next call, so that a lost stage isn't tried again at once.
 */
#include <algorithm>
#include <set>

#include "talvek/battle/campaign_lists.h"
#include "talvek/battle/instance.h"
#include "talvek/core/util/look_up.h"
#include "talvek/guide/guide_data.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_data.h"
#include "talvek/ui/battle/battle_list_ui_data.h"
#include "talvek/ui/tactical/tactical_friend_ui_data.h"
#include "tests/journey/routines.h"

namespace journey {

using namespace talvek;

namespace {

// One kind of campaign: the type by which the lists know it, its name in the diary, its tab on the
// screen, and the key of the level that opens it.
struct Campaign {
    int type;
    const char *name, *tab, *lock;
};
// In the order in which energy is spent on them: the fewer tries a day, the sooner.
constexpr Campaign campaigns[] = {
    {InstanceManager::INSTANCE_TYPE_ACTIVITY, "event campaign", "btnEvent", "GUIDE_BATTLE_EVENT"},
    {InstanceManager::INSTANCE_TYPE_HERO, "hero campaign", "btnHero", "GUIDE_BATTLE_HERO"},
    {InstanceManager::INSTANCE_TYPE_NORMAL, "campaign", "btnNormal", ""},
};

// A stage that could be fought. The campaign points into the constant table above, which outlives
// it, while the stage is a copy from the time of choosing and doesn't change with the fight.
struct Battle {
    const Campaign* campaign;
    std::string chapterId;
    BattleSubListItemUiData stage;

    // Reads the player's record anew at each call, so that victories before and after a fight can
    // be compared.
    Instance& progress() const { return *me().readInstance(chapterId, stage.dataId, campaign->type); }
};

// What the lists offer now, the latest stage first. After a defeat he comes back only when he is stronger.
std::vector<Battle> possibleBattles(const Lord& lord) {
    using Chapter = BattleListItemUiData;
    std::vector<Battle> battles;
    for (const Campaign& campaign : campaigns) {
        if (me().level < lookUp(GuideManager::instance().mapOpenLevel, campaign.lock)) continue;
        for (const auto& chapter : createInstanceList(campaign.type)) {
            if (chapter->remainType == Chapter::TYPE_NO_OPEN ||
                chapter->remainType == Chapter::TYPE_TIME_TO_OPEN)
                continue;
            // A chapter without a stage list counts as one with an empty list.
            for (const auto& stage :
                 createInstanceList2(campaign.type, chapter->dataId).value_or(StageList()).list) {
                // After a defeat with a power of 1000 the stage comes back above 1040. Any
                // remaining amount but 0 lets it through, negative ones too.
                if (stage->remainAmount != 0 &&
                    me().readFightingNumber() > 1.04 * lookUp(lord.powerAtDefeat, stage->dataId))
                    battles.push_back({&campaign, chapter->dataId, *stage});
            }
        }
    }
    return battles;
}

// The design ids of what the lineup lacks for steps that its levels allow.
std::set<std::string> lackingThings() {
    std::set<std::string> things;
    // Notes a material if he has too little of it: 3 of 5 is noted, 5 of 5 is not. The set holds
    // each id once, however many heroes lack it.
    const auto note = [&](const auto& materials) {
        for (const auto& each : materials) {
            if (me().readUsableAmount(each->materialType, each->materialId) < each->materialAmount)
                things.insert(each->materialId);
        }
    };
    for (const auto& hero : me().heroSlots) {
        if (!hero) continue;
        const auto design = hero->readDesignData();
        // A hero below the required level couldn't use the materials yet, so they don't influence
        // the choice of a stage.
        if (design->qualityUpData && hero->lvCurr >= design->qualityUpData->lvRequirement)
            note(design->qualityUpData->resList);
        // Rule and materials are both those of the next star: a hero with 2 stars is checked
        // against the entries for 3.
        const auto star = HeroManager::instance().readStrengthenStrategy(design->strengthenStrategyId,
                                                                         hero->strengthenLv + 1);
        if (star && hero->lvCurr >= star->conditionLv && design->qualityInit >= star->conditionQuality)
            note(lookUp(design->strengthenMaterials, hero->strengthenLv + 1));
    }
    return things;
}

// A stage that he has never won comes first, then one that may drop what he lacks.
std::optional<Battle> chooseBattle(const Lord& lord) {
    auto battles = possibleBattles(lord);
    // The weaker wish is applied first, as the second partition keeps the order within its two
    // groups. The result is: new stages with a useful drop, other new ones, won ones with a useful
    // drop, and the rest.
    std::ranges::stable_partition(battles, [lacking = lackingThings()](const Battle& battle) {
        const auto design = battle.progress().getDesignData();
        return design && std::ranges::any_of(design->rewardList, [&](const auto& drop) {
                   return lacking.contains(drop->rewardID);
               });
    });
    std::ranges::stable_partition(battles, [](const Battle& battle) { return battle.stage.rank <= 0; });
    // The last point may be there on his side only, for a while.
    if (battles.empty() || battles.front().stage.energy >= me().energy()) return {};
    // Only the front of the list is considered. If it costs too much, no cheaper stage further
    // back is tried.
    return battles.front();
}

bool chooseStage(Lord& lord, const Battle& battle) {
    return lord.choose<BattleSubListItemUiData>([&](auto& row) { return row.dataId == battle.stage.dataId; });
}

void goToStage(Lord& lord, const Battle& battle) {
    // The right list may still be on the screen, for instance after the last fight, and then the
    // way through the menus is spared.
    if (chooseStage(lord, battle)) return;
    if (!lord.driver.sees("PanelBattle")) lord.open("btn_battle");
    // Depending on where he stands these two buttons may be absent, which is no failure.
    lord.tapIfOffered("btnReturn");
    lord.tapIfOffered(battle.campaign->tab);
    lord.choose<BattleListItemUiData>([&](auto& row) {
        return row.dataId == battle.chapterId && row.remainType != BattleListItemUiData::TYPE_TIME_TO_OPEN;
    });
    // The data offered this stage, so its absence from the screen is an error and ends the search
    // loudly.
    if (!chooseStage(lord, battle)) throw stage::Driver::Failure("No list has " + battle.stage.dataId);
}

void takeReinforcement(Lord& lord) {
    const auto offers = lord.rows<TacticalFriendUiData>();
    if (offers.empty()) return;
    // The hero with the most hit points is taken, whatever his other values are.
    lord.pick<TacticalFriendUiData>(
        std::ranges::max(offers, {}, [](const auto& offer) { return offer->heroCard.hpMax; })->id);
    lord.diary.noteFirst("reinforcement");
}

// Every fifth level he makes friends with a lord who has lent him a hero.
void leaveResult(Lord& lord) {
    // A result may take several taps. They end when the panel is gone or the offer of friendship
    // appears, which needs an answer of its own.
    while (lord.driver.sees("PanelFightResult") && !lord.driver.sees("add_friend_ani"))
        lord.tap("PanelFightResult");
    if (!lord.driver.sees("add_friend_ani")) return;
    // In whole numbers: at level 9 the limit is 9 / 5 - 1 = 0, so he declines. Level 10 allows the
    // first friend and level 15 the second.
    if (lord.lendersBefriended >= me().level / 5 - 1) return lord.tap("add_friend_ani.btn_cancel");
    ++lord.lendersBefriended;
    lord.tap("add_friend_ani.btn_confirm");
    lord.closeDialogs();
}

}  // namespace

// False means that there was nothing to fight, not that a fight was lost.
bool fightNextBattle(Lord& lord) {
    const auto battle = chooseBattle(lord);
    if (!battle) return false;
    // Must be read before the fight, as a win is recognised by this count being one higher.
    const int victories = battle->progress().countUsed;
    goToStage(lord, *battle);
    takeReinforcement(lord);
    lord.tap("start_btn");
    const double seconds = lord.watchUntil("PanelFightResult");

    // Must be asked before leaveResult, which taps the panel away.
    const bool isWon = lord.driver.sees("FightResultWin");
    const std::string name = battle->chapterId + " " + battle->stage.itemName;
    lord.diary.countFight(battle->campaign->name, isWon);
    // Watching is counted by chapter, while wins and losses are counted by campaign. Queries to
    // the diary need the matching key.
    lord.diary.countWatching(battle->chapterId, seconds);
    if (isWon) {
        lord.achieve(battle->campaign->name, [&] { return battle->progress().countUsed == victories + 1; });
        // The copied rank is from before the fight, so it still tells whether this was the first
        // win.
        if (battle->stage.rank <= 0) lord.diary.noteFirst("cleared " + name);
    } else {
        // Each defeat replaces the earlier figure, so the next try is measured against the latest
        // one.
        lord.powerAtDefeat[battle->stage.dataId] = me().readFightingNumber();
        lord.diary.note("lost at " + name);
    }
    leaveResult(lord);
    return true;
}

bool hasFinishedCampaign() {
    // Counts the normal campaign alone. Without any chapters in the design data the answer would
    // be true.
    return std::ranges::all_of(InstanceManager::instance().mapDesignData, [](const auto& chapter) {
        return me().checkChapterAccompleted(chapter.first, InstanceManager::INSTANCE_TYPE_NORMAL);
    });
}

// Only stages of five stars can be swept, and they stay ticked.
void sweepHeroStages(Lord& lord) {
    const auto chapters = createSweepInstanceList(InstanceManager::INSTANCE_TYPE_HERO);
    // The first chapter that has something to sweep. It may be the end of the list, which is ruled
    // out below before it is used.
    const auto chapter = std::ranges::find_if(chapters, [](const auto& each) {
        return !createSweepInstanceList2(InstanceManager::INSTANCE_TYPE_HERO, each->dataId)
                    .value_or(StageList())
                    .list.empty();
    });
    if (me().vipLevel < 1 || me().energy() < 60 || chapter == chapters.end()) return;
    lord.open("btn_battle");
    lord.tapIfOffered("btnHero");
    lord.tap("sweepAwayMc");
    // Ticking is needed as long as the diary knows of no sweep.
    if (!lord.diary.first("sweep")) {
        lord.choose<BattleListItemUiData>([&](auto& row) { return row.dataId == (*chapter)->dataId; });
        lord.choose<BattleSubListItemUiData>([](auto& row) { return !row.isSelected; });
        lord.tap("BtnBack");
    }
    lord.tap("BtnBattleSweepAll");
    lord.attempt("sweep", [&] { lord.tapIfOffered("btn_start_battle_sweep_away"); });
}

}  // namespace journey
