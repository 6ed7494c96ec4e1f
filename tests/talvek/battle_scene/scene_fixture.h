#pragma once

#include "sandbox/fight.h"
#include "sandbox/random_team.h"
#include "stage/random.h"
#include "talvek/battle/common_fight_module.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/battle/scene/gpu_fight_panel.h"
#include "tests/support/game_test.h"

namespace tests {

using Action = std::shared_ptr<talvek::SBattleResultInfo>;

// The whole client with a fight on its screen. A fight that is written by hand has two cards of 1000 hit
// points a side, in slots 0 and 1.
struct SceneFixture : GameTest {
    static constexpr double longestFight = 600'000;

    static sandbox::FightResult handmade(bool won, std::vector<Action> actions) {
        const auto card = std::make_shared<talvek::SHeroInfo>();
        card->dataId = "wei01_04";
        card->hpCurr = card->hpMax = 1000;
        card->spPower = 1;
        sandbox::FightResult result;
        result.won = won;
        result.maxRound = 30;
        result.ownCards = result.enemyCards = {card, card, nullptr, nullptr, nullptr, nullptr};
        result.sequence = std::move(actions);
        return result;
    }

    template <class Effect>
    static std::shared_ptr<Effect> aimed(int32_t effectType, size_t slot, double value) {
        auto effect = std::make_shared<Effect>();
        effect->effectType = effectType;
        effect->targetIdxs.resize(6);
        effect->statusIdxs.resize(6);
        effect->damages.resize(6);
        effect->targetIdxs[slot] = true;
        effect->damages[slot] = value;
        return effect;
    }

    // The card in slot 0 strikes an opponent.
    static Action blow(talvek::Side by, size_t slot, double damage, int32_t round = 0) {
        auto action = std::make_shared<talvek::SBattleResultInfo>();
        action->isAttackerEnemy = by == talvek::Side::enemy;
        action->round = round;
        action->skillType = talvek::SBattleResultInfo::SKILL_TYPE_NORMAL;
        action->effectList = {aimed<talvek::SBattleEffect>(1, slot, damage)};
        return action;
    }

    void enter(const sandbox::FightResult& fight, const talvek::SkipRule& skipRule = {}) {
        auto& module = talvek::CommonFightModule::instance();
        module.cbFinished = {this, "finished", [this] { ++finished; }};
        module.enterFight(fight.ownCards, fight.enemyCards, fight.won, fight.sequence, fight.leaderSequence,
                          fight.maxRound, skipRule);
        driver().waitFor("GpuFightPanel");
    }

    // Plays until the outcome shows. Returns the names of all that has been on the scene.
    std::set<std::string> playToOutcome() {
        std::set<std::string> seen;
        driver().until(
            [&] {
                for (const auto& layer : scene().children()) {
                    for (const auto& node : layer->children()) {
                        seen.insert(node->name());
                        if (node->name() == "state") seen.insert(node->children().front()->name());
                    }
                }
                if (scene().field().hud->hasDropsInFlight()) seen.insert("drop");
                return seen.contains("GpuFightWin") || seen.contains("GpuFightLose");
            },
            "the outcome", longestFight);
        return seen;
    }

    void waitForHome() { driver().waitUntilGone("GpuFightPanel"); }

    static talvek::GpuFightPanel& scene() { return *talvek::FightScreen::instance().scene(); }
    static talvek::GpuFightCard& card(talvek::Side side, size_t index) {
        return *scene().field().cards(side).at(index);
    }

    int finished = 0;
};

}  // namespace tests
