/*
 * Handles both ends of raising a hero's skill. SkillManager::skillLevelup checks a wish against
 * design data, materials and money and sends it; SkillModule takes the answer and writes the new
 * state into User and the hero. Sending changes nothing locally.
 */
#include "talvek/skill/skill_module.h"

#include <numeric>

#include "talvek/core/net/tcp_link.h"
#include "talvek/core/util/bounded.h"
#include "talvek/hero/hero.h"
#include "talvek/item/item_data.h"
#include "talvek/msg/skill.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

// Points into the hero itself, so a change through the result changes the hero. Null covers three
// cases: no hero, a kind other than combat or special, and a skill the hero doesn't have.
std::optional<Skill>* findSkill(Hero* hero, int32_t kind) {
    if (!hero) return nullptr;
    auto* skill = kind == CSkillLevelUpRequest::COMBAT_SKILL    ? &hero->combatSkill
                  : kind == CSkillLevelUpRequest::SPECIAL_SKILL ? &hero->specialSkill
                                                                : nullptr;
    return skill && *skill ? skill : nullptr;
}

}  // namespace

TALVEK_MODULE(SkillModule)

SkillModule::SkillModule() {
    addCallback(MessageType::S_SKILL_LEVEL_UP_CODE, &SkillModule::onSkillError);
    addCallback(MessageType::S_SKILL_LEVEL_UP_RESPONSE, &SkillModule::onSkillLevelUp);
}

void SkillModule::onSkillError(const SSkillErrorCode& message) {
    Utility::debug(*this, "A skill was not raised: " + std::to_string(message.code));
}

void SkillModule::onSkillLevelUp(const SSkillLevelUpResponse& message) {
    User& user = User::instance();
    // Money and materials are taken over before success is looked at, because the answer carries
    // both in either case. They are new totals, not differences.
    user.setMoney(message.money);
    user.skillMaterials.updateMaterials(message.skillMaterials);
    if (!message.success) return;
    if (auto* skill = findSkill(user.readHero(message.heroId).get(), message.type)) {
        (*skill)->level = boundedCount(message.level);
    } else {
        Utility::debug(*this, "No skill " + std::to_string(message.type) + " of " + message.heroId);
    }
}

// Unused in this edition.
void SkillManager::skillLevelup(const std::string& heroId, int32_t type,
                                const std::map<std::string, int32_t>& materials) const {
    constexpr int32_t mostMaterials = 5;
    const User& user = User::instance();
    const auto refuse = [&](const std::string& reason) {
        Utility::debug(*this, "Skill " + std::to_string(type) + " of " + heroId + " isn't raised: " + reason);
    };
    const auto* skill = findSkill(user.readHero(heroId).get(), type);
    const auto design = skill ? (*skill)->readDesignData() : nullptr;
    if (!design) return refuse("there is none");
    const std::int64_t level = (*skill)->level;
    if (level >= design->lvMax) return refuse("it is at its highest");

    // Counts pieces, not kinds: 2 of one and 3 of another make 5 and pass, 3 and 3 make 6 and are
    // refused.
    const int32_t count = std::accumulate(materials.begin(), materials.end(), 0,
                                          [](int32_t sum, const auto& one) { return sum + one.second; });
    if (count <= 0 || count > mostMaterials) return refuse("materials " + std::to_string(count));
    if (!user.skillMaterials.checkMaterials(materials)) return refuse("not enough materials");
    const auto& accepted = design->readLvUpStrategyDataId();
    for (const auto& [id, amount] : materials) {
        // A material must be on the skill's own list and also be known to ItemManager.
        if (!std::ranges::count(accepted, id) || !ItemManager::instance().readSkillLvUpMaterial(id)) {
            return refuse("it takes no " + id);
        }
    }
    // The price grows with the square of the present level: level 3 needs 2000 * 3 * 3 = 18000.
    // The 64-bit level keeps the product from overflowing, which 32 bits would do from level 1037.
    if (user.money() < 2000 * level * level) return refuse("not enough money");

    CSkillLevelUpRequest request;
    request.heroId = heroId;
    request.type = type;
    request.materials = materials;
    stage::World::current().get<TCPLink>().sendMsg(request);
}

}  // namespace talvek
