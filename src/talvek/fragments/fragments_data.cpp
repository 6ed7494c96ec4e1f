/*
 * Finds the name and the pictures of what a fragment makes, and the fragment for an id. The
 * fragment's type decides whether the hero or the item manager is asked. A missing product isn't
 * fatal: the name falls back to the fragment's own, and the icon to an empty string with a
 * warning.
 */
#include "talvek/fragments/fragments_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"

namespace talvek {

std::string FragmentsData::readProductName() const {
    if (type == Constant::CARD_TYPE_HERO_FRAGMENTS) {
        // An unknown hero leads straight to the fragment's own name; scrolls are searched only for
        // the other types.
        if (const auto hero = HeroManager::instance().readHeroData(id)) return hero->name;
    } else if (const auto scroll = ItemManager::instance().readEquipScrollMaterial(id)) {
        return scroll->name;
    }
    return name;
}

std::string FragmentsData::readFragmentIcon() const {
    return readTargetIcon(1);
}

std::string FragmentsData::readFragmentCommonIcon() const {
    return readTargetIcon(0);
}

std::string FragmentsData::readTargetIcon(int32_t key) const {
    if (type == Constant::CARD_TYPE_HERO_FRAGMENTS) {
        if (const auto hero = HeroManager::instance().readHeroData(fragmentId)) return hero->readIcon(key);
    } else if (type == Constant::CARD_TYPE_EQUIP_SCROLL_FRAGMENTS) {
        const auto scroll = ItemManager::instance().readEquipScrollMaterial(fragmentId);
        if (scroll) return scroll->readIcon(key);
    }
    // Reached when the product is unknown, and also for a type that is neither of the two.
    Utility::warn(*this, "Fragment " + id + " makes nothing: " + fragmentId);
    return {};
}

std::shared_ptr<const FragmentsData> FragmentsManager::readEquipScrollFragmentsData(
    const std::string& fragmentId) const {
    return lookUp(mapEquipScrollFragments, fragmentId);
}

std::shared_ptr<const FragmentsData> FragmentsManager::readFragmentsData(
    const std::string& fragmentId) const {
    // Hero fragments take precedence: an id that stood in both maps would give the hero's.
    if (const auto hero = readHeroFragmentsData(fragmentId)) return hero;
    return readEquipScrollFragmentsData(fragmentId);
}

}  // namespace talvek
