#pragma once

#include <array>
#include <optional>

#include "talvek/msg/player_state.h"
#include "talvek/skill/skill_data.h"

namespace talvek {
struct HeroData;
struct MonsterGroupData;
}  // namespace talvek

namespace sandbox {

class GameServer;

// What a skill has left on a fighter.
struct Buff {
    std::shared_ptr<const talvek::SkillEffectData> effect;
    double amount = 0;       // a fraction, or hit points a turn; below 0 where it harms
    std::int32_t turns = 0;  // how many more turns of its bearer it lasts
};

// A hero or a monster as it fights: its attributes with all that its lord gives it, and how it fares.
struct Fighter {
    struct Ability {
        std::shared_ptr<const talvek::SkillData> skill;  // null when the fighter has no such skill
        std::int32_t level = 1;
    };

    // Nothing for a card that doesn't exist or has no skill to fight with.
    static std::optional<Fighter> ofHero(const talvek::SUserInfo& player, const std::string& heroId);
    static std::optional<Fighter> ofMonster(const std::string& dataId, std::int32_t level);

    bool alive() const { return health > 0; }

    talvek::SHeroInfo card;
    std::shared_ptr<const talvek::HeroData> design;
    std::array<double, 20> attributes{};  // by property id, without buffs
    Ability combat, special, leader;
    std::shared_ptr<talvek::SRewardInfo> drop;  // what it leaves when it falls
    std::int64_t wounds = 0;                    // the health that it lacks when a fight begins

    // Set by the fight.
    std::int64_t health = 0;
    std::int64_t maxHealth = 0;
    std::int32_t power = 0;
    std::vector<Buff> buffs;
};

// One side of a fight. Positions 0 to 2 are the front row, 3 to 5 the back row.
struct Team {
    static constexpr std::int32_t positions = 6;

    // The player's lineup, placed by its tactics; a hero that they don't name takes a free position.
    static Team ofPlayer(const talvek::SUserInfo& player);
    // The player's heroes with these uuids, by position.
    static Team ofHeroes(const talvek::SUserInfo& player, const std::vector<std::string>& heroIds);
    // Only the boss of a group uses its leader skill.
    static Team ofMonsters(const talvek::MonsterGroupData& group);

    // Another lord's hero joins: at `position` if that is free, else at the first that is.
    Team& reinforce(std::optional<Fighter> fighter, std::int32_t position = -1);
    // Raises a property of every fighter by a fraction: raise(Constant::PROP_HP, 0.2).
    Team& raise(std::int32_t property, double fraction);
    // Raises hit points, both attacks and both armours.
    Team& raiseAll(double fraction);
    // A boss always carries something from the box of `mapReward` that its group names for it, other monsters
    // now and then. Nobody owns it yet: the winner is granted the fight's `drops`.
    Team& carryDrops(const talvek::MonsterGroupData& group, GameServer& server);
    // For a boss that many fight in turn: the team enters with this much health, shared in proportion.
    Team& woundTo(std::int64_t health);

    // After a fight.
    std::int32_t fallen() const;

    std::array<std::optional<Fighter>, positions> fighters;
};

}  // namespace sandbox
