/*
 * Builds the sides of a fight and prepares them for it. A fighter is made from a card with its
 * design, skills and attributes, and the team builders put fighters at six positions, where an
 * empty optional stands for a free place. The methods that change a team return it, so that they
 * can be chained. Their order matters: wounds are measured against the health at the time of the
 * call and don't follow a later raise.
 */
#include "sandbox/team.h"

#include <algorithm>

#include "sandbox/fight_rules.h"
#include "sandbox/game_server.h"
#include "sandbox/things.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_attributes.h"
#include "talvek/hero/lineup.h"

namespace sandbox {

using namespace talvek;

namespace {

// The design and the combat skill are required, and without either there is no fighter. A missing
// special or leader skill just leaves that ability empty.
std::optional<Fighter> makeFighter(const SHeroInfo& card, const Lineup& lineup) {
    Hero hero;
    hero.initByMsgData(card);
    const auto abilityOf = [](const std::optional<Skill>& skill) {
        return skill ? Fighter::Ability{skill->readDesignData(), skill->level} : Fighter::Ability{};
    };
    Fighter fighter;
    fighter.card = card;
    fighter.design = hero.readDesignData();
    fighter.combat = abilityOf(hero.combatSkill);
    fighter.special = abilityOf(hero.specialSkill);
    if (!fighter.design || !fighter.combat.skill) return std::nullopt;
    if (const auto& skill = hero.leaderSkill)
        fighter.leader = {SkillManager::instance().readPassiveSkillData(skill->dataId), skill->level};
    const auto attributes = HeroAttributes::inLineup(hero, lineup);
    for (int32_t property = 0; property < std::ssize(fighter.attributes); ++property)
        fighter.attributes[property] = attributes[property];
    return fighter;
}

// The caller passes the lineup in, so that ofHeroes works it out once for the whole team.
std::optional<Fighter> makeFighter(const SUserInfo& player, const std::string& heroId, const Lineup& lineup) {
    for (const auto& card : player.allheros) {
        if (card && card->id == heroId) return makeFighter(*card, lineup);
    }
    return std::nullopt;
}

}  // namespace

std::optional<Fighter> Fighter::ofHero(const SUserInfo& player, const std::string& heroId) {
    return makeFighter(player, heroId, Lineup::of(player));
}

std::optional<Fighter> Fighter::ofMonster(const std::string& dataId, int32_t level) {
    if (dataId.empty()) return std::nullopt;
    SHeroInfo card;
    card.dataId = dataId;
    card.lvCurr = level;
    // Both skills gain a level for each ten of the monster: level 9 gives 1, level 10 gives 2 and
    // level 25 gives 3.
    card.combatSkillLv = card.specialSkillLv = 1 + level / 10;
    return makeFighter(card, {});
}

Team Team::ofPlayer(const SUserInfo& player) {
    std::vector<std::string> placed(positions);
    std::vector<std::string> unplaced;
    for (const std::string& heroId : player.heroSlots) {
        if (heroId.empty()) continue;
        // A hero that the tactics don't name gets the size of the list as its position. The check
        // below catches that as well as an index beyond the team: with 8 tactical slots, index 7
        // is unplaced too.
        const auto position = std::ranges::find(player.tacticalSlots, heroId) - player.tacticalSlots.begin();
        if (position < std::min<std::ptrdiff_t>(positions, std::ssize(player.tacticalSlots)))
            placed[position] = heroId;
        else
            unplaced.push_back(heroId);
    }
    // The placed heroes go in first, so that an unplaced one can't take a position that the
    // tactics gave to another.
    Team team = ofHeroes(player, placed);
    for (const std::string& heroId : unplaced) team.reinforce(Fighter::ofHero(player, heroId));
    return team;
}

Team Team::ofHeroes(const SUserInfo& player, const std::vector<std::string>& heroIds) {
    const Lineup lineup = Lineup::of(player);
    Team team;
    for (int32_t position = 0; position < positions; ++position) {
        const std::string& heroId = lookUp(heroIds, position);
        // A hero that is named twice fights once.
        if (!heroId.empty() && std::ranges::find(heroIds, heroId) == heroIds.begin() + position)
            team.fighters[position] = makeFighter(player, heroId, lineup);
    }
    return team;
}

Team Team::ofMonsters(const MonsterGroupData& group) {
    Team team;
    for (int32_t position = 0; position < positions; ++position) {
        // The group counts its monsters from 1, the team its positions from 0.
        const auto monster = group.monster(position + 1);
        auto& fighter = team.fighters[position] = Fighter::ofMonster(monster.id, monster.level);
        if (!fighter) continue;
        // Monsters get an id from their group and place, unique within the team: position 2 of
        // group "g7" becomes "g7_2".
        fighter->card.id = group.id + "_" + std::to_string(position);
        fighter->card.type = monster.type;
        if (monster.type != MonsterGroupData::TYPE_BOSS) fighter->leader = {};
    }
    return team;
}

// The default of -1 is never free and so leads to the first empty place. In a full team the
// fighter is dropped without notice, and an empty fighter changes nothing.
Team& Team::reinforce(std::optional<Fighter> fighter, int32_t position) {
    const bool free = position >= 0 && position < positions && !fighters[position];
    const auto place = free ? fighters.begin() + position
                            : std::ranges::find_if(fighters, [](const auto& one) { return !one; });
    if (place != fighters.end()) *place = std::move(fighter);
    return *this;
}

Team& Team::raise(int32_t property, double fraction) {
    for (auto& fighter : fighters) {
        // Raises multiply, so they compound: 0.2 applied twice turns 100 into 144, not 140. A
        // property id outside the array throws.
        if (fighter) fighter->attributes.at(property) *= 1 + fraction;
    }
    return *this;
}

Team& Team::raiseAll(double fraction) {
    using C = Constant;
    for (const int32_t property : {C::PROP_HP, C::PROP_ATTACK_PHYSICAL, C::PROP_ATTACK_MAGICAL,
                                   C::PROP_ARMOR_PHYSICAL, C::PROP_ARMOR_MAGICAL})
        raise(property, fraction);
    return *this;
}

Team& Team::carryDrops(const MonsterGroupData& group, GameServer& server) {
    constexpr double minionsChance = 0.3;
    // One strategy for each position, in order, so this list must be as long as the team.
    const std::array strategies{&group.rewardID1, &group.rewardID2, &group.rewardID3,
                                &group.rewardID4, &group.rewardID5, &group.rewardID6};
    for (size_t position = 0; position < fighters.size(); ++position) {
        auto& fighter = fighters[position];
        if (!fighter) continue;
        const std::string& strategyId = *strategies[position];
        const auto& box = lookUp(MonsterGroupManager::instance().mapReward, strategyId);
        // The dice are rolled for minions alone; a boss skips the roll, and a change here would
        // shift the draws that follow.
        const bool carries =
            fighter->card.type == MonsterGroupData::TYPE_BOSS || server.dice.chance(minionsChance);
        const auto reward = carries ? server.dice.draw<RewardData>(box) : nullptr;
        if (!reward) continue;
        Granted drop;
        drop.line = *reward;
        drop.amount = server.dice.between(reward->amountMin, reward->amountMax);
        // Cards need an id each, so an amount of 3 makes three new ids. Other things get none.
        while (Constant::comesAsCards(reward->type) && std::ssize(drop.cardIds) < drop.amount)
            drop.cardIds.push_back(server.newCardId());
        fighter->drop = drop.rewardInfo(strategyId);
    }
    return *this;
}

// Each takes its share of what is still to be shared, so that rounding loses nothing. Those whose share is
// nothing have fallen already and stay away.
Team& Team::woundTo(int64_t health) {
    int64_t whole = 0;
    for (const auto& fighter : fighters) whole += fighter ? rules::maxHealthOf(*fighter) : 0;
    // More health than the team can have means no wounds, and less than nothing counts as 0, which
    // empties the team.
    health = std::clamp<int64_t>(health, 0, whole);
    for (auto& fighter : fighters) {
        if (!fighter) continue;
        const int64_t own = rules::maxHealthOf(*fighter);
        // `whole` and `health` shrink with each fighter, so the last one gets exactly what is
        // left. Three fighters of 100 that share 100 health get 33, then 34 of the remaining 67,
        // then 33.
        const auto share = static_cast<int64_t>(static_cast<long double>(own) / whole * health + 0.5L);
        fighter->wounds = own - share;
        whole -= own;
        health -= share;
        if (share == 0) fighter.reset();
    }
    return *this;
}

int32_t Team::fallen() const {
    // Meaningful only after a fight: health is 0 until the fight sets it, so before that everyone
    // would count. Fighters that woundTo removed aren't counted.
    return static_cast<int32_t>(
        std::ranges::count_if(fighters, [](const auto& fighter) { return fighter && !fighter->alive(); }));
}

}  // namespace sandbox
