#pragma once

#include <optional>

#include "talvek/ui/equip/equip_list_data.h"

// The player's equipment as the screens list it, and the arithmetic of changing and selling. Pieces whose
// design is unknown are in no list.
namespace talvek {

class Equip;

// Worn pieces come first, then the spare ones from the best down. For a slot whose equipment is being
// changed, its own pieces lead, and all others say what they would gain.
EquipListSet listEquipBag(std::optional<std::int32_t> changedSlot = {});
// The pieces that no formation uses, from the worst up.
std::vector<std::shared_ptr<Equip>> listSpareEquips();
EquipList listEquipsForSale();
std::vector<EquipHeroUiData> listPossibleWearers(const Equip& piece);

// Half of what strengthening has cost comes back.
std::int32_t equipSalePrice(const Equip& piece);

}  // namespace talvek
