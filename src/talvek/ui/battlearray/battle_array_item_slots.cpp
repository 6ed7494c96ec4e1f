/*
 * Rebuilds a column of pennants from a list of formation numbers, each at a fixed place, so a
 * formation that is missing leaves a gap.
 */
#include "talvek/ui/battlearray/battle_array_item_slots.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(BattleArrayItemSlots)

void BattleArrayItemSlots::setBattleArray(const std::vector<std::int32_t>& types) {
    constexpr int formations = 5, margin = 2, pitch = 9;
    removeChildren();
    for (const std::int32_t type : types) {
        if (type < 0 || type >= formations) continue;
        const auto pennant = stage::World::current().get<stage::Symbols>().createPicture(
            "BattleArraySlots" + std::to_string(type));
        // Type 3 lands at y = 2 + 9 * 3 = 29, wherever it stands in the list.
        pennant->setPosition(margin, margin + pitch * type);
        addChild(pennant);
    }
}

}  // namespace talvek
