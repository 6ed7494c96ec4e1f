/*
 * Holds the heroes on loan and turns them into rows for the friend list. A message from the server
 * replaces the whole set, and a battle takes out the one offer that it has used. The Hero of an
 * offer is shared, so whoever has received it from readHero can keep using it after the offer is
 * gone.
 */
#include "talvek/tactical/reinforcement_data.h"

#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/msg/tactical.h"
#include "talvek/ui/tactical/tactical_friend_ui_data.h"
#include "talvek/user/user.h"

namespace talvek {

// With a base of 10, 5 for friends and 2 for others, a friend's hero brings 15 and one of any
// other type 12.
int32_t ReinforcementOption::readLoyalty(int32_t reinforcementType) const {
    return baseLoyalty +
           (reinforcementType == Constant::REINFORCEMENT_TYPE_FRIEND ? friendLoyalty : nonFriendLoyalty);
}

void ReinforcementDData::initByMsgData(const SReinforcementInfo& info) {
    id = info.id;
    gamerTag = info.gamerTag;
    name = info.name;
    level = info.level;
    type = info.type;
    // Made even when the message has no leader, because readUiData, readHero and
    // removeReinforcement use heroLeader without a check.
    heroLeader = std::make_shared<Hero>();
    if (info.heroLeader) heroLeader->initByMsgData(*info.heroLeader);
    // These follow the hero's own initByMsgData, so the figures of the offer win. Current and
    // maximum health are the same, so the hero starts unhurt.
    heroLeader->hpMax = heroLeader->hpCurr = info.heroHp;
    heroLeader->physicalAttack = info.heroPhysicalAttack;
    heroLeader->magicalAttack = info.heroMagicalAttack;
}

TacticalFriendUiData ReinforcementDData::readUiData() const {
    const auto& option = ReinforcementManger::instance().option;
    TacticalFriendUiData row;
    row.id = id;
    row.name = name;
    row.levelCurr = level;
    row.getLoyalty = option ? option->readLoyalty(type) : 0;
    row.type = type;
    row.heroCard = heroLeader->readTacticalHeroUiData({});
    return row;
}

void ReinforcementManger::initByMsgData(const std::vector<std::shared_ptr<SReinforcementInfo>>& offers) {
    reinforcements.clear();
    for (const auto& offer : offers) {
        if (!offer) continue;
        reinforcements.push_back(std::make_shared<ReinforcementDData>());
        reinforcements.back()->initByMsgData(*offer);
    }
}

std::shared_ptr<Hero> ReinforcementManger::readHero(std::string_view heroId) const {
    for (const auto& offer : reinforcements) {
        // An empty id must not match an offer whose hero has no id either.
        if (!heroId.empty() && offer->heroLeader->id == heroId) return offer->heroLeader;
    }
    return nullptr;
}

std::shared_ptr<ReinforcementDData> ReinforcementManger::removeReinforcement(std::string_view userId) {
    const auto used = std::ranges::find_if(
        reinforcements, [&](const auto& offer) { return !userId.empty() && offer->id == userId; });
    if (used == reinforcements.end()) {
        Utility::debug(*this, "No reinforcement of " + std::string(userId));
        User::instance().removeTacticalReinforcement({});
        return nullptr;
    }
    // Copies the pointer, because erase invalidates used while the hero's id is still needed
    // below.
    const auto offer = *used;
    reinforcements.erase(used);
    User::instance().removeTacticalReinforcement(offer->heroLeader->id);
    return offer;
}

}  // namespace talvek
