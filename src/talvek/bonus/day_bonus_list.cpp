/*
 * Builds the rows of the bonus page from the bonuses on offer and what the player has received.
 * build takes the two daily bonuses first, then one bonus of each goal type through
 * getUnreceivedBonus, and finally moves completed rows to the front. The offers are remembered in
 * offers_ for as long as the object lives, so a new look needs a new object.
 */
#include "talvek/bonus/day_bonus_list.h"

#include "talvek/core/util/collation.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

using Manager = BonusManager;

// In the order of the page.
constexpr std::int32_t goalTypes[] = {Manager::BONUS_TYPE_LEVEL,
                                      Manager::BONUS_TYPE_GET_HERO,
                                      Manager::BONUS_TYPE_BATTLE_HERO,
                                      Manager::BONUS_TYPE_INST,
                                      Manager::BONUS_TYPE_HERO_INST,
                                      Manager::BONUS_TYPE_CASH_LOTTERY,
                                      Manager::BONUS_TYPE_PLATFORM_FIRST_LOGIN,
                                      Manager::BONUS_TYPE_REVIEW_REWARDS};

}  // namespace

// What is on offer at the first look stays so, also when a window closes. Only reviews follow the player's.
const BonusManager::Bonuses& DayBonusList::readOffers(int32_t type) {
    const auto [offers, isNew] = offers_.try_emplace(type);
    // try_emplace leaves an existing entry alone, so a type is read from the manager once; reviews
    // are read again at each call.
    if (isNew || type == BonusManager::BONUS_TYPE_REVIEW_REWARDS)
        offers->second = BonusManager::instance().readSorted(type);
    return offers->second;
}

std::vector<BonusIntegrateData> DayBonusList::getUnreceivedBonus(int32_t type) {
    std::vector<BonusIntegrateData> rows;
    for (const auto& bonus : readOffers(type)) {
        // False means that this bonus has nothing left, and the next one is tried. With the first
        // of three fully received, the second gives the rows and the third isn't looked at.
        if (!integrateUnReceived(type, bonus, rows)) continue;
        // A goal that isn't met shows all that it gives.
        if (!bonus->conditionCheck()) {
            // The rows just added are removed first, or they would stand there twice.
            rows.clear();
            addItemToDataList(type, bonus, rows);
        }
        break;
    }
    std::ranges::stable_sort(rows, [](const auto& one, const auto& other) {
        return compareTexts(one.bonusContentData->id, other.bonusContentData->id) < 0;
    });
    return rows;
}

std::vector<BonusIntegrateData> DayBonusList::build() {
    std::vector<BonusIntegrateData> rows;
    if (const auto bonus = Manager::instance().getMonthlyInpourBonus())
        integrateUnReceived(Manager::BONUS_TYPE_MONTHLY_INPOUR, bonus, rows);
    if (const auto bonus = Manager::instance().getLegendBoxBonus())
        integrateUnReceived(Manager::BONUS_TYPE_LEGENDBOX, bonus, rows);
    for (const std::int32_t type : goalTypes)
        std::ranges::move(getUnreceivedBonus(type), std::back_inserter(rows));
    // Stable, so the page's order survives within both groups: open A, completed B, open C,
    // completed D become B, D, A, C.
    std::ranges::stable_partition(rows, &BonusIntegrateData::isCompleted);
    return rows;
}

}  // namespace talvek
