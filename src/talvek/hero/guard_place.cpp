/*
 * Answers who may guard one place of a master hero, what he may wear there and what he would
 * change, and applies a change once it is agreed. An instance comes from `find`, which yields one
 * only if the master, the design of the place and its bonuses all exist, so the other methods use
 * them without checking. setGuard and setEquip move a card from the player's collection into the
 * master's lists and then rebuild the master's attributes.
 */
#include "talvek/hero/guard_place.h"

#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

// The entry of that index; the list grows to hold it.
template <class Card>
std::shared_ptr<Card>& paddedEntry(std::vector<std::shared_ptr<Card>>& list, std::int32_t index) {
    // The list never shrinks: index 2 in a list of one entry makes it three long, with null at 1
    // and 2.
    list.resize(std::max(list.size(), std::size_t(index) + 1));
    return list[std::size_t(index)];
}

}  // namespace

std::optional<GuardPlace> GuardPlace::find(const std::string& masterId, std::int32_t index) {
    GuardPlace place;
    place.index_ = index;
    place.master_ = User::instance().readHero(masterId);
    const auto layout =
        place.master_ ? HeroGuardManager::instance().readHeroGuardData(place.master_->dataId) : nullptr;
    // An unknown master ends here too, as the layout is null without him.
    if (!layout) return std::nullopt;
    const auto designs = layout->readAllHeroGuardsDetailData();
    place.costStrategyId_ = layout->costStrategyId;
    place.design_ = lookUp(designs, index);
    place.bonuses_ = place.design_ ? place.design_->readAttributeStrategyData() : nullptr;
    return place.bonuses_ ? std::optional(place) : std::nullopt;
}

std::shared_ptr<Hero> GuardPlace::guard() const {
    return master_->readGuard(index_);
}

std::shared_ptr<const HeroGuardCostData> GuardPlace::cost() const {
    const auto costs = HeroGuardManager::instance().readHeroGuardCostStrategyData(costStrategyId_);
    return costs ? costs->readCostStrategyData(index_) : nullptr;
}

std::vector<std::shared_ptr<Hero>> GuardPlace::candidates() const {
    const User& user = User::instance();
    std::vector<std::shared_ptr<Hero>> found;
    for (const auto& [id, hero] : user.heros()) {
        if (HeroManager::readHeroDataIdPrefix(hero->dataId) != design_->dataId) continue;
        // Nobody guards himself, and a hero with guards of his own can't become one.
        if (hero == master_ || user.checkHeroInAllSlot(id) || hero->readGuardAmount() > 0) continue;
        const std::int32_t quality = hero->quality();
        // Both ends are included: with a minimum of 3 and a master of quality 5, qualities 3, 4
        // and 5 pass.
        if (quality < bonuses_->readQualityUpMin() || quality > master_->quality()) continue;
        if (hero->strengthenLv <= master_->strengthenLv && !isOfLowerQuality(*hero)) found.push_back(hero);
    }
    return found;
}

std::vector<std::shared_ptr<Equip>> GuardPlace::equipCandidates() const {
    const User& user = User::instance();
    const auto& least = HeroGuardManager::instance().equipRules();
    auto found = user.readEquipByDataId(design_->equipDataId);
    // A piece must reach all three minimums; reaching one exactly is enough.
    std::erase_if(found, [&](const auto& equip) {
        return user.checkEquipInAllSlot(equip->id) || equip->quality < least.equipQuality ||
               equip->upgradeLv < least.upgradeLv || equip->strengthenLv < least.strengthenLv;
    });
    return found;
}

// A present guard who adds 100 and a candidate who adds 130 make a gain of 30. It is negative for
// a weaker candidate, and the full bonus for an empty place.
GuardPlace::Gain GuardPlace::gainWith(const Hero& candidate) const {
    const auto present = guard();
    return {
        bonuses_->readAttributeAdd(candidate) - (present ? bonuses_->readAttributeAdd(*present) : 0),
        bonuses_->readAttributePercent(candidate) - (present ? bonuses_->readAttributePercent(*present) : 0)};
}

bool GuardPlace::isOfLowerQuality(const Hero& candidate) const {
    const auto present = guard();
    return present && candidate.quality() < present->quality();
}

bool GuardPlace::exceedsCommanding(const Hero& candidate) const {
    const auto& settings = HeroGuardManager::instance();
    const auto present = guard();
    // The master's commanding already holds the present guard's points, so only the difference
    // counts: 40 with a guard of 5 becomes 43 with one of 8.
    const std::int32_t change =
        settings.readCommanding(candidate) - (present ? settings.readCommanding(*present) : 0);
    return User::instance().checkChangeHeroCommanding(master_->id, master_->commanding + change);
}

void GuardPlace::open() {
    // A new entry is null, which marks the place as open and empty; a guard already there stays.
    paddedEntry(master_->guards, index_);
}

void GuardPlace::setGuard(const std::shared_ptr<Hero>& guard) {
    User& user = User::instance();
    // The list takes its share of the card before the collection gives it up, and the rebuild
    // comes last because it reads the list.
    paddedEntry(master_->guards, index_) = guard;
    user.removeHero(guard->id);
    user.readAllGuards();  // renews the index by which guards and their masters are found
    master_->rebuildAttribute();
}

void GuardPlace::setEquip(const std::shared_ptr<Equip>& equip) {
    paddedEntry(master_->guardEquips, index_) = equip;
    User::instance().removeEquip(equip->id);
    // The piece changes attributes only while a guard stands in the same place, as the rebuild
    // passes over places without one.
    master_->rebuildAttribute();
}

}  // namespace talvek
