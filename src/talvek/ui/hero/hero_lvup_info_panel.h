#pragma once

#include <optional>

#include "talvek/core/display/display_base.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/share/picker_page.h"

namespace talvek {

class FeedSlots;
class HeroLvupInfo;
struct HeroLvupData;

// The main page of the level-up: the hero above, below it the cards that it is to swallow, the cost, and the
// button that does it. It begins without a hero.
class HeroLvupInfoPanel : public DisplayBase {
  public:
    HeroLvupInfoPanel();

    HeroLvupInfo& heroInfo() const;
    const Picked<HeroUiData>& swallowCards() const { return swallowCards_; }

    void initData(const HeroUiData& hero);  // with empty slots
    void setHaveMoney(std::int32_t money);  // at no cost
    void showSwallowCardInfo(Picked<HeroUiData> cards);
    void showAfterSwallowCardHeroInfo(const HeroLvupData& lvupData);
    // The server has agreed: the cards burn away, then the hero glows and shows its new values.
    void afterLvupData(const HeroUiData& hero, std::int32_t haveMoney);

  private:
    FeedSlots& slots() const;
    bool canGrow() const { return hero_ && hero_->lvCurr < hero_->lvMax; }
    void forgetSwallowCards();
    void showSlotState();
    void showNewLevel();
    void onDataTap();
    void raiseForHeroOnTap(std::string_view childPath, const char* event);

    std::optional<HeroUiData> hero_;
    Picked<HeroUiData> swallowCards_;
};

}  // namespace talvek
