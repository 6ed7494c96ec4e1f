/*
 * Handles three requests about a hero's guards: paying to open a place, putting a card into it,
 * and giving the place a piece of equipment. The first two build a ReachedPlace and read their
 * refusals from its master, design and price. Guards and their equipment lie in two lists of the
 * master that share one place index, and what goes in leaves the player's own cards or equipment.
 * Checks come before changes, except in onAddGuard, which places the guard on trial and puts the
 * old list back if a formation becomes too costly.
 */
#include <algorithm>

#include "sandbox/handlers.h"
#include "talvek/core/util/look_up.h"
#include "talvek/hero/hero_data.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/msg/battle_array.h"
#include "talvek/msg/hero.h"

namespace sandbox {

namespace {

using talvek::HeroGuardManager;
using talvek::HeroManager;
using GuardCode = talvek::SHeroDevelopCode;

void refuseGuard(Player& player, GuardCode::Code code) {
    GuardCode refusal;
    refusal.code = code;
    player.send(refusal);
}

// A card whose design is missing has quality 0. As qualities are tried from 1, such a master
// reaches no place.
std::int32_t cardQuality(const talvek::SHeroInfo& card) {
    const auto design = HeroManager::instance().readHeroData(card.dataId);
    return design ? design->qualityInit : 0;
}

// A place that its master has reached: by his quality, and by the last level of the quality that brings it.
// One that holds a guard stays reached, though an evolution takes levels.
struct ReachedPlace {
    ReachedPlace(const Player& player, const std::string& masterId, std::int32_t index)
        : master(player.hero(masterId)) {
        const auto& manager = HeroGuardManager::instance();
        const auto layout = master ? manager.readHeroGuardData(master->dataId) : nullptr;
        // Leaving here keeps design and price null, so a handler sees a known master whose place
        // isn't reached.
        if (!layout || player.info().level < manager.guardExtraData->guardOpenUserLevel) return;
        // A guard in the place waives the level test below, but not the limit by the master's
        // quality.
        const bool isFilled = talvek::lookUp(master->guards, index) != nullptr;
        for (std::int32_t quality = 1; quality <= cardQuality(*master) && !design; ++quality) {
            const auto gate = HeroManager::instance().readHeroData(
                HeroManager::buildHeroDataId(HeroManager::readHeroDataIdPrefix(master->dataId), quality));
            // The lowest quality that passes its gate and has this place decides. If the place
            // first appears at quality 2, whose last level is 40, a master of quality 3 needs
            // level 40, not the last level of quality 3.
            if (gate && (isFilled || master->lvCurr >= gate->lvMax))
                design = layout->readGuardDetailDataIndex(quality, index);
        }
        const auto costs = manager.readHeroGuardCostStrategyData(layout->costStrategyId);
        // The length of the guards list tells how far places are paid, as opening one lengthens
        // it. A place without a cost counts as paid too. The size has to be signed: for place 0
        // the one before is -1, which must compare as less.
        const auto isPaid = [&](std::int32_t place) {
            return place < std::ssize(master->guards) || !costs || !costs->readCostStrategyData(place);
        };
        // Places with a price are opened in order. With two entries in the list, place 2 can be
        // bought, but place 3 stays unreached while place 2 is unpaid.
        if (design && !isPaid(index - 1)) design = nullptr;
        // An unpaid place implies that there are costs, so the pointer isn't null here.
        if (design && !isPaid(index)) price = costs->readCostStrategyData(index);
    }

    std::shared_ptr<talvek::SHeroInfo> master;
    std::shared_ptr<const talvek::HeroGuardDetailData> design;  // null when he hasn't reached it
    std::shared_ptr<const talvek::HeroGuardCostData> price;     // null when it is open
};

// Lengthens the list with null entries up to the index, and never shortens it. The index mustn't
// be negative, and the reference holds only until the list is resized again.
template <class Card>
std::shared_ptr<Card>& entryOfPlace(std::vector<std::shared_ptr<Card>>& list, std::int32_t index) {
    list.resize(std::max(list.size(), std::size_t(index) + 1));
    return list[std::size_t(index)];
}

// Weighs the formations as they are now, so a new guard has to be in his place before this is
// asked. Formations without the hero are passed over.
bool overtaxesAFormation(const Player& player, const std::string& heroId) {
    const auto isTooMuch = [&](const std::vector<std::string>& heroIds) {
        return std::ranges::count(heroIds, heroId) > 0 &&
               player.commandingOf(heroIds) > player.commandingLimit();
    };
    return isTooMuch(player.info().heroSlots) ||
           std::ranges::any_of(player.info().battleArrayData, [&](const auto& formation) {
               return formation && isTooMuch(formation->heroSlots);
           });
}

void onOpenGuardPlace(Player& player, const talvek::CHeroGuardOpenRequest& request) {
    const ReachedPlace place(player, request.masterId, request.index);
    if (!place.master) return refuseGuard(player, GuardCode::HERO_NOT_EXIST);
    if (!place.design) return refuseGuard(player, GuardCode::HERO_LEVEL_NOT_ENOUGH);
    if (!place.price) return refuseGuard(player, GuardCode::HERO_GUARD_OPEN_ALREADY);
    const Price price(place.price->materials);
    const Payment payment = player.pay(price);
    if (!payment) {
        return refuseGuard(player, payment.lacking == talvek::Constant::CURRENCY_TYPE_MONEY
                                       ? GuardCode::MONEY_NOT_ENOUGHT
                                       : GuardCode::MATERIAL_NOT_ENOUGH);
    }
    // Called for its resize alone: the null entry marks a place that is paid and still empty.
    entryOfPlace(place.master->guards, request.index);

    talvek::SHeroGuardOpenResponse answer;
    answer.masterId = request.masterId;
    answer.index = request.index;
    answer.removeUuids = payment.cardIdsByDesign;
    player.send(answer);
}

void onAddGuard(Player& player, const talvek::CHeroGuardAddRequest& request) {
    const ReachedPlace place(player, request.masterId, request.index);
    const auto guard = player.hero(request.guardId);
    if (!place.master || !guard) return refuseGuard(player, GuardCode::HERO_NOT_EXIST);
    if (!place.design || place.price) return refuseGuard(player, GuardCode::HERO_GUARD_NOT_OPEN);
    if (player.isInAnyFormation(guard->id)) return refuseGuard(player, GuardCode::HERO_FIGHTING);
    // The card must be another than the master, of the kind that the place asks for, and without
    // guards of its own, so that guards don't nest.
    if (guard == place.master || HeroManager::readHeroDataIdPrefix(guard->dataId) != place.design->dataId ||
        std::ranges::any_of(guard->guards, [](const auto& own) { return own != nullptr; }))
        return refuseGuard(player, GuardCode::HERO_GUARD_ADD_ERROR);

    // A copy, since the list itself is changed below before the last check.
    const auto before = place.master->guards;
    const auto& present = talvek::lookUp(before, request.index);
    const auto bonuses = place.design->readAttributeStrategyData();
    const std::int32_t quality = cardQuality(*guard);
    // The quality lies between that of the present guard and that of the master. With a guard of 2
    // and a master of 4, a card of 2, 3 or 4 passes, if the place has bonuses for it.
    if (!bonuses || !bonuses->existData(quality) || quality > cardQuality(*place.master) ||
        (present && quality < cardQuality(*present)))
        return refuseGuard(player, GuardCode::HERO_GUARD_QUALITY_ERROR);
    if (guard->strengthenLv > place.master->strengthenLv)
        return refuseGuard(player, GuardCode::HERO_GUARD_STRENGTHEN_ERROR);

    entryOfPlace(place.master->guards, request.index) = guard;
    if (overtaxesAFormation(player, request.masterId)) {
        place.master->guards = before;
        return refuseGuard(player, GuardCode::HERO_GUARD_ADD_ERROR);
    }
    // Only after the trial has passed does the card leave the player's list. The master's list now
    // shares it.
    std::erase(player.info().allheros, guard);

    talvek::SHeroGuardAddResponse answer;
    answer.masterId = request.masterId;
    answer.guardId = request.guardId;
    answer.index = request.index;
    player.send(answer);
}

void onSetGuardEquip(Player& player, const talvek::CHeroGuardSetEquipRequest& request) {
    const auto master = player.hero(request.masterId);
    if (!master) return refuseGuard(player, GuardCode::HERO_NOT_EXIST);
    const auto guard = talvek::lookUp(master->guards, request.index);
    const auto layout = HeroGuardManager::instance().readHeroGuardData(master->dataId);
    const auto design =
        layout ? layout->readGuardDetailDataIndex(cardQuality(*master), request.index) : nullptr;
    if (!guard || !design) return refuseGuard(player, GuardCode::HERO_GUARD_NOT_OPEN);

    const auto& least = *HeroGuardManager::instance().guardExtraData->equipSetting;
    if (cardQuality(*guard) < least.guardQuality)
        return refuseGuard(player, GuardCode::HERO_GUARD_QUALITY_ERROR);
    // This copy of the pointer keeps the item alive when it is erased from the player's equipment
    // below.
    const auto equip = talvek::lookUp(player.info().equips, request.equipId);
    // The last condition refuses a place that has its equipment already, so nothing is
    // overwritten.
    if (!equip || equip->dataId != design->equipDataId || player.isInAnyFormation(equip->id) ||
        equip->quality < least.equipQuality || equip->upgradeLv < least.upgradeLv ||
        equip->strengthenLv < least.strengthenLv || talvek::lookUp(master->guardEquips, request.index))
        return refuseGuard(player, GuardCode::HERO_GUARD_SET_EQUIP_ERROR);
    player.info().equips.erase(request.equipId);
    entryOfPlace(master->guardEquips, request.index) = equip;

    talvek::SHeroGuardSetResponse answer;
    answer.masterId = request.masterId;
    answer.index = request.index;
    answer.equipId = request.equipId;
    player.send(answer);
}

}  // namespace

SANDBOX_FEATURE(HeroGuards, handlers) {
    handlers.on(&onOpenGuardPlace);
    handlers.on(&onAddGuard);
    handlers.on(&onSetGuardEquip);
}

}  // namespace sandbox
