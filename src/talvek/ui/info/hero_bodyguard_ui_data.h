#pragma once

#include "talvek/core/record.h"
#include "talvek/ui/equip/equip_ui_data.h"
#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

struct HeroGuardCostData;

// One place for a bodyguard.
struct HeroBodyguardUiData : Record {
    enum Status : std::int32_t {
        BODYGUARD_EQUIPPED = 1,
        BODYGUARD_NOT_EQUIPPED = 2,  // open and empty
        BODYGUARD_NOT_OPEN = 3,
        BODYGUARD_CAN_OPEN = 4,
    };
    std::int32_t status = BODYGUARD_NOT_OPEN;
    std::int32_t openLevel = 0;    // the master's level that opens it
    HeroUiData bodyguardHeroData;  // the guard, or little more than the picture of the one that fits
    std::int32_t equipStatus = BODYGUARD_NOT_OPEN;
    std::optional<EquipUiData> bodyguardEquipData;      // worn, or what could be
    std::string addPropValue;                           // " +120 +5%"
    std::string addPropTxt;                             // the attribute's name
    std::int32_t index = 0;                             // of the place
    std::shared_ptr<const HeroGuardCostData> costData;  // of one that can be opened
};

}  // namespace talvek
