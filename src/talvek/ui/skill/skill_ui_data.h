#pragma once

#include <vector>

#include "talvek/core/record.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// A skill that a hero performs together with partners.
struct CombinedSkillUiData : Record {
    static constexpr std::int32_t COMBINED_HERO_SKILL = 0;
    std::string name;
    std::string description;
    std::int32_t type = COMBINED_HERO_SKILL;
    bool isActivation = false;  // with the current lineup
    ShareCardData combinedMainCard;
    std::vector<ShareCardData> combinedCardList;  // the partners
    bool isShowActivation = true;
};

// One of a hero's places for leader skills; an open one may be empty.
struct LeaderSkillUiData : Record {
    std::string name;
    std::int32_t color = 1;
    std::string description;
    bool isOpen = false;
    bool isActivate = false;
};

}  // namespace talvek
