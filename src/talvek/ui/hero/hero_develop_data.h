#pragma once

#include <optional>

#include "talvek/core/display/display_event.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

// A hero before and after its next step, and what the step costs.
struct DevelopInfoUiData {
    std::optional<HeroDevelopUiData> heroBefore, heroAfter;
    std::vector<ShareCardData> materials;
    std::int32_t moneyNeed = 0;
    std::int32_t moneyCurr = 0;
    bool pass = false;  // the step can be confirmed

    // The step is done and paid.
    void clearCost(std::int32_t moneyLeft) {
        materials.clear();
        moneyNeed = 0;
        moneyCurr = moneyLeft;
        pass = false;
    }
};

struct QualityUpInfoUiData : DevelopInfoUiData {};

struct StrengthenInfoUiData : DevelopInfoUiData {
    std::optional<ShareCardData> getSpecialSkill;  // what the next level beyond the last star brings
};

// Whether a page shows a step that may be taken, or celebrates one that was.
enum class DevelopView { preview, success };

// The player has chosen a hero or a bodyguard to develop.
struct HeroChosenEvent : DisplayEvent {
    explicit HeroChosenEvent(std::string name = {}, std::string heroId = {})
        : DisplayEvent(std::move(name)), heroId(std::move(heroId)) {}

    std::string heroId;
};
using HeroQualityUpEvent = HeroChosenEvent;
using HeroStrengthenEvent = HeroChosenEvent;

}  // namespace talvek
