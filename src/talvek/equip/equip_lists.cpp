/*
 * Turns the equipment held by User into the lists for the bag, for changing, for sale and for
 * feeding. Worn pieces are found through equipSlots in the order of LINEUP_LIST_ORDER, the others
 * through sortedPieces, which filters and sorts them. Screens get fresh UI data, so marks such as
 * isMe or priceSell are set on that copy and not on the piece. The bag and the list of wearers
 * take their gains from the same gainInSlot.
 */
#include "talvek/equip/equip_lists.h"

#include <algorithm>

#include "talvek/core/util/collation.h"
#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_order.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

// Null means either that the slot has no group or that nothing is worn in that place, so callers
// need just one test.
std::shared_ptr<Equip> wornIn(std::int32_t slot, std::int32_t type) {
    const auto& group = lookUp(User::instance().equipSlots, slot);
    return group ? group->place(type) : nullptr;
}

// Helmets are compared by their magical armour, although their rows show the physical one.
std::int32_t comparedValue(const Equip& piece, std::int32_t type) {
    return type == EquipData::EQUIP_TYPE_WEAPON  ? piece.readEquipAttack()
           : type == EquipData::EQUIP_TYPE_ARMOR ? piece.readEquipHp()
                                                 : piece.readEquipArmor();
}

// An empty place counts as 0: a weapon of 120 gains 30 over one of 90, and 120 where none is worn.
// A weaker piece gives a negative gain.
std::int32_t gainInSlot(const Equip& piece, std::int32_t type, std::int32_t slot) {
    const auto worn = wornIn(slot, type);
    return comparedValue(piece, type) - (worn ? comparedValue(*worn, type) : 0);
}

enum class Quality { bestFirst, worstFirst };

template <class Wanted>
std::vector<std::shared_ptr<Equip>> sortedPieces(Quality order, Wanted isWanted) {
    std::vector<std::shared_ptr<Equip>> pieces;
    for (const auto& [id, piece] : User::instance().equips) {
        // The design is tested before isWanted runs, so a filter may read the design without a
        // test of its own, as listOfType does.
        if (piece->getDesignData() && isWanted(*piece)) pieces.push_back(piece);
    }
    std::ranges::stable_sort(pieces, [order](const auto& one, const auto& other) {
        // For qualities 5 and 3 the first comparison is true, which puts 5 ahead for bestFirst and
        // behind for worstFirst. Equal qualities must not get here: with worstFirst both
        // directions would then be true, which is no valid order for a sort.
        if (one->quality != other->quality)
            return (one->quality > other->quality) == (order == Quality::bestFirst);
        // The dataId runs upwards in both orders, and pieces of the same kind stay as they stand
        // in User.
        return compareTexts(one->dataId, other->dataId) < 0;
    });
    return pieces;
}

EquipList listOfType(std::int32_t type, std::optional<std::int32_t> changedSlot) {
    EquipList list;
    const auto add = [&](const std::shared_ptr<Equip>& piece) {
        // Needed for the worn pieces, which come straight from wornIn: they may be null and
        // haven't passed the design test of sortedPieces.
        if (!piece || !piece->getDesignData()) return;
        auto& data = *list.emplace_back(std::make_shared<EquipUiData>(piece->readEquipUiData()));
        if (!changedSlot) return;
        data.isMe = piece == wornIn(*changedSlot, type);
        // For the piece already worn in that slot the gain comes to 0, as it is compared with
        // itself.
        data.changeEquipProperty = gainInSlot(*piece, type, *changedSlot);
    };
    if (changedSlot) add(wornIn(*changedSlot, type));
    for (const auto slot : LINEUP_LIST_ORDER) {
        // The changed slot was added above and is skipped here. Without one, the comparison with
        // the empty optional is true for each slot, so all are walked.
        if (slot != changedSlot) add(wornIn(slot, type));
    }
    std::ranges::for_each(sortedPieces(Quality::bestFirst,
                                       [type](const Equip& piece) {
                                           // Pieces worn in the lineup were added by the loops
                                           // above and would otherwise appear twice.
                                           return piece.getDesignData()->type == type &&
                                                  !User::instance().checkEquipInSlot(piece.id);
                                       }),
                          add);
    return list;
}

}  // namespace

EquipListSet listEquipBag(std::optional<std::int32_t> changedSlot) {
    EquipListSet lists;
    for (const auto type :
         {EquipData::EQUIP_TYPE_WEAPON, EquipData::EQUIP_TYPE_HELMET, EquipData::EQUIP_TYPE_ARMOR}) {
        // The type serves as index, and index 0 gathers all three types in the order of the loop.
        // Both lists point to the same UI data, so a change to an entry shows in both.
        const auto& list = lists[std::size_t(type)] = listOfType(type, changedSlot);
        lists[0].insert(lists[0].end(), list.begin(), list.end());
    }
    return lists;
}

std::vector<std::shared_ptr<Equip>> listSpareEquips() {
    return sortedPieces(Quality::worstFirst,
                        [](const Equip& piece) { return !User::instance().checkEquipInAllSlot(piece.id); });
}

EquipList listEquipsForSale() {
    EquipList list;
    for (const auto& piece : listSpareEquips()) {
        list.push_back(std::make_shared<EquipUiData>(piece->readEquipUiData()));
        // The same function adds up the total in the sale question, so both agree.
        list.back()->priceSell = equipSalePrice(*piece);
    }
    return list;
}

std::vector<EquipHeroUiData> listPossibleWearers(const Equip& piece) {
    std::vector<EquipHeroUiData> rows;
    const auto design = piece.getDesignData();
    for (const auto slot : LINEUP_LIST_ORDER) {
        const auto& hero = lookUp(User::instance().heroSlots, slot);
        // Slots without a hero get no row, and a piece of unknown design gets no rows at all.
        if (!hero || !design) continue;
        auto& row = rows.emplace_back();
        row.hero = hero->readHeroUiData();
        // The hero who wears this piece already can't be chosen again.
        row.hero.isEnabled = piece.getEquipInSlot() != slot;
        row.inSlot = slot;
        row.equipType = design->type;
        row.changeEquipProperty = gainInSlot(piece, design->type, slot);
    }
    return rows;
}

std::int32_t equipSalePrice(const Equip& piece) {
    const auto design = piece.getDesignData();
    return design ? design->salePrice(piece.strengthenLv) : 0;
}

}  // namespace talvek
