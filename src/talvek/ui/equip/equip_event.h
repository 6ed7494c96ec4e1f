#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "talvek/core/display/display_event.h"

// What the equipment pages tell their module. The names of the events stand in PanelEquip.
namespace talvek {

struct EquipEvent : DisplayEvent {
    explicit EquipEvent(std::string name, std::string equipId = {}, std::int32_t equipInSlot = -1)
        : DisplayEvent(std::move(name)), equipId(std::move(equipId)), equipInSlot(equipInSlot) {}
    std::string equipId;
    std::int32_t equipInSlot;     // of the lineup
    std::int32_t equipType = -1;  // a type of EquipData, or a tab of the bag
};

struct EquipSellEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::vector<std::string> equipIdList;
};

struct EquipOpenUpgradeEvent : EquipEvent {
    using EquipEvent::EquipEvent;
    std::string equipScrollId;
};
using EquipSelectEquipScrollEvent = EquipOpenUpgradeEvent;

struct EquipUpgradeExpEvent : EquipEvent {
    using EquipEvent::EquipEvent;
    std::vector<std::string> useEquipIdList;
};
using EquipBreakthroughExpEvent = EquipUpgradeExpEvent;

}  // namespace talvek
