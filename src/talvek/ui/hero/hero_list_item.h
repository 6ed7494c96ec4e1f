#pragma once

#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/share/list_row.h"

namespace talvek {

// A hero in a list. A tap on the small card doesn't choose the row: it raises a CardSmallClickEvent.
class HeroRow : public ListRowOf<HeroUiData> {
  protected:
    HeroRow(std::string_view symbol, const char* smallCardEvent);

    // The badge of a slot of the lineup. False, and no badge, for any other number.
    bool showSlotBadge(std::int32_t slot);

  private:
    void onSmallCard();

    const char* smallCardEvent_;
};

// The general row: to level up, to swallow, to sell, to choose as a bodyguard.
class HeroListItem : public HeroRow {
  public:
    static constexpr const char* EVENT_PANEL_HEROLVUP_SMALL_CARD_CLICK =
        "event_panel_herolvup_small_card_click";

    HeroListItem() : HeroRow("HeroListItem", EVENT_PANEL_HEROLVUP_SMALL_CARD_CLICK) {}

    void initData(HeroUiData& hero) override;
    void setCheckState(bool checked) override;  // of the record too
};

// A hero offered for a slot of the lineup. Those who stand in the lineup already are frozen.
class HeroInSlotItem : public HeroRow {
  public:
    static constexpr const char* EVENT_PANEL_DETAIL_SMALL_CARD_CLICK = "event_panel_detail_small_card_click";

    HeroInSlotItem() : HeroRow("HeroInSlotItem", EVENT_PANEL_DETAIL_SMALL_CARD_CLICK) {}

    void initData(HeroUiData& hero) override;
};

}  // namespace talvek
