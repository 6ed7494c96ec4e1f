#pragma once

#include <memory>

#include "talvek/core/display/display_base.h"

namespace talvek {

struct CardPropInfoData;
struct HeroUiData;

// Bubbles up to the screen, whose overlay lists the properties beside the card.
struct ShowPropertiesEvent : stage::Event {
    static constexpr std::string_view KIND = "Detail_Hero_Properties_Click";
    ShowPropertiesEvent() : Event(KIND) {}
    std::shared_ptr<CardPropInfoData> data;
    stage::NodePointer card;
};

// The first tab of the hero detail: the card and its numbers. In a slot of the lineup it has the buttons that
// change and remove the hero, in a list his price.
class HeroCardInfo : public DisplayBase {
  public:
    HeroCardInfo();

    // Slot -1 is a hero of a list. Only a slot may be without a hero.
    void initHeroInfo(std::shared_ptr<HeroUiData> hero, std::int32_t slot);

  private:
    void onCard();
    void onChange();
    void onRemove();
    void onProperties();

    std::shared_ptr<HeroUiData> hero_;
    std::int32_t slot_ = -1;
    double cardX_ = 0, raysX_ = 0;  // where the card's place and its light lie while it is taken
};

}  // namespace talvek
