#pragma once

#include <array>

#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

struct HeroUiData;

// The handbook: the cards of one kingdom at a time, sixteen a page, grey unless the player has ever owned
// them. A card's detail takes the place of the list, which keeps its page meanwhile.
class PanelCardHandBook : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_CARD_HANDBOOK_BACK = "event_panel_card_handbook_back";
    static constexpr const char* EVENT_PANEL_CARD_HANDBOOK_INFO_CLICK =
        "event_panel_card_handbook_info_click";

    using Kingdoms = std::array<std::vector<ShareCardData>, 4>;  // by alliance code

    PanelCardHandBook() : PagedPanel("PanelCardHandBook") {}

    void setCardData(Kingdoms kingdoms) { kingdoms_ = std::move(kingdoms); }
    void showCardList(std::int32_t alliance);
    void showCardInfoDetail(const HeroUiData& hero, const std::string& cardDescription,
                            const std::string& outputDescription);

  private:
    void onBackHandBook();

    Kingdoms kingdoms_;
};

}  // namespace talvek
