#pragma once

#include <memory>
#include <vector>

#include "talvek/core/display/display_base.h"
#include "talvek/ui/info/hero_bodyguard.h"

namespace talvek {

class HeroCardInfo;
class HeroSkillInfo;

enum class HeroDetailTab { card, skills, bodyguards };

// How a page of the hero detail opens, and what it allows.
struct HeroDetailOptions {
    HeroDetailTab tab = HeroDetailTab::card;
    bool bodyguardIsOpen = false;
    std::int32_t bodyguardOpenLevel = 20;  // of the player
    GuardPlaces guardPlaces = GuardPlaces::usable;
};

// The tabs at the foot of the hero detail. A hero who takes no bodyguards has two; before the player's level
// opens them, the third only tells that level.
class HeroDetailInfoBottom : public DisplayBase {
  public:
    HeroDetailInfoBottom();

    void setTabs(bool hasBodyguards, const HeroDetailOptions& options);
    void setBtnSelected(HeroDetailTab tab);
    void registerChangeBtnCallback(stage::Callback<void(int)> callback);

  private:
    void onLockTap();

    std::int32_t openLevel_ = 0;
};

// What the slot page and the list's pages have in common: it fills their child "contentSp" with the tab that
// is chosen on their child "bottom". Each content is made on first use.
class HeroDetailTabs : public stage::Listener {
  public:
    // Bubbles up when the player asks for all combined skills.
    static constexpr std::string_view COMBINED_CLICK = "Detail_Hero_Combined_Click";

    explicit HeroDetailTabs(stage::Node& page, stage::Callback<void(HeroDetailTab)> tabShown = {});

    // Slot -1 is a hero of a list. An empty slot has only its first tab.
    void setHero(std::shared_ptr<HeroUiData> hero, std::int32_t slot, const HeroDetailOptions& options);
    HeroDetailTab tab() const { return tab_; }

  private:
    void onTab(int index);
    void showTab(HeroDetailTab tab);
    stage::NodePointer fillContent(HeroDetailTab tab);
    double heightOf(HeroDetailTab tab) const;  // of the skills or the bodyguards
    void onCombinedTap();

    stage::Node& content_;
    HeroDetailInfoBottom& bottom_;
    stage::Callback<void(HeroDetailTab)> tabShown_;
    std::shared_ptr<HeroUiData> hero_;
    std::int32_t slot_ = -1;
    HeroDetailTab tab_ = HeroDetailTab::card;
    GuardPlaces guardPlaces_ = GuardPlaces::shown;
    std::shared_ptr<HeroCardInfo> cardInfo_;
    std::shared_ptr<HeroSkillInfo> skillInfo_;
    std::shared_ptr<HeroBodyguard> bodyguardInfo_;
};

}  // namespace talvek
