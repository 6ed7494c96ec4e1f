#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "stage/node.h"
#include "talvek/shareCard/share_card_data.h"

// The bits of drawing that the rows and pages of equipment share.
namespace talvek {

struct EquipUiData;

// What tells helmets, armour and weapons apart on the screen.
struct EquipLook {
    static const EquipLook* of(std::int32_t equipType);  // null for any other type

    std::string_view nameKey, notWornKey;                  // of the table of texts
    const char *itemIcon, *listIcon, *valueIcon, *emblem;  // art
    std::int32_t EquipUiData::* value;                     // the one that a row shows
};

// On the card the level number is the strengthen level, and the stars are the tempering level.
ShareCardData equipCardData(const EquipUiData& equip);

stage::NodePointer makeLargeCard(const EquipUiData& equip);
// A small card; dimmed when the player has none of the thing.
enum class Held : bool { no, yes };
stage::NodePointer makeSmallCard(const ShareCardData& card, Held held = Held::yes);

void showSlotLabel(stage::Node& holder, std::int32_t slot);  // of the lineup; empty for any other number

// Fills an "EquipValues": the name, and what the piece adds.
void showEquipValues(stage::Node& values, const EquipUiData& equip);
// Fills an "EquipChangeMark": an arrow and the gain or loss. Hidden for 0.
void showChangeMark(stage::Node& mark, std::int32_t change);

}  // namespace talvek
