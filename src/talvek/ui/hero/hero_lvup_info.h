#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

struct HeroLvupData;
struct HeroUiData;

// The upper half of the level-up page: the hero's card, level, HP and attack, and what swallowing would add.
// It begins as an empty frame that asks for a hero.
class HeroLvupInfo : public DisplayBase {
  public:
    HeroLvupInfo();

    void initData(const HeroUiData& hero);  // without gains
    void setLvupExp(const HeroUiData& hero, std::int64_t exp);
    void setMaxLevelNeedExp(std::int32_t exp);  // hidden when nothing is needed
    void showGains(const HeroLvupData& gains);
    void glow();

    const stage::NodePointer& getCard() const { return card_; }

  private:
    void setHasHero(bool hasHero);
    void showTip(std::string_view beforeKey, std::int64_t exp, std::string_view colour,
                 std::string_view afterKey);

    stage::NodePointer card_;  // also while the property overlay has borrowed it
};

}  // namespace talvek
