/*
 * Puts together a random team for trial fights. randomTeam() first gathers id prefixes, those of a
 * combined skill's partners, the captain and random fill-ups, then turns them into fighters with a
 * random position and perhaps a leader skill or a drop.
 */
#include "sandbox/random_team.h"

#include "stage/random.h"
#include "talvek/hero/hero_data.h"

namespace sandbox {
namespace {

// The list must have an entry, or the range would run from 0 to -1. The result refers into the
// list, which has to outlive it.
const auto& anyEntryOf(const auto& list, stage::Random& random) {
    return *std::next(list.begin(), random.integer(0, std::ssize(list) - 1));
}

std::shared_ptr<talvek::SRewardInfo> anyDrop(stage::Random& random) {
    const auto& [strategyId, box] = anyEntryOf(talvek::MonsterGroupManager::instance().mapReward, random);
    const auto rewards = talvek::contentsOf<talvek::RewardData>(box);
    if (rewards.empty()) return nullptr;
    const auto& reward = anyEntryOf(rewards, random);
    auto drop = std::make_shared<talvek::SRewardInfo>();
    drop->strategyId = strategyId;
    drop->rewardDataId = reward->id;
    drop->type = reward->type;
    return drop;
}

}  // namespace

Team randomTeam(stage::Random& random, std::int64_t size, std::string captain) {
    using talvek::HeroManager;
    std::vector<std::string> heroes;
    for (const auto& [id, hero] : HeroManager::instance().mapDesignData) {
        if (!hero->specialSkillID.empty() && !id.starts_with("boss")) heroes.push_back(id);
    }
    if (captain.empty()) captain = anyEntryOf(heroes, random);

    std::vector<std::string> lines;
    const auto& combinedSkills = HeroManager::instance().readHeroData(captain)->combinedSkillList;
    // The partners come on top of the captain, so the lines may already exceed size; the loop then
    // adds nobody. Fill-ups are drawn independently and may repeat.
    if (!combinedSkills.empty()) lines = anyEntryOf(combinedSkills, random)->heroConditions;
    lines.push_back(HeroManager::readHeroDataIdPrefix(captain));
    while (std::ssize(lines) < size)
        lines.push_back(HeroManager::readHeroDataIdPrefix(anyEntryOf(heroes, random)));

    Team team;
    for (const std::string& line : lines) {
        auto fighter = Fighter::ofMonster(HeroManager::buildHeroDataId(line, 4), 30);
        if (!fighter) continue;
        if (random.real() < 0.3) {
            fighter->leader = {anyEntryOf(talvek::SkillManager::instance().mapPassiveSkill, random).second};
        }
        if (random.real() < 0.5) fighter->drop = anyDrop(random);
        team.reinforce(fighter, static_cast<std::int32_t>(random.integer(0, Team::positions - 1)));
    }
    return team;
}

}  // namespace sandbox
