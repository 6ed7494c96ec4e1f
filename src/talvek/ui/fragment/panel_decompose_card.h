#pragma once

#include <optional>
#include <vector>

#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

class ListPage;
struct DecomposeCardUiData;

// What the player may take apart, spare heroes on one tab and scrolls on the other, each beside what it
// yields. DecomposeModule fills it.
class PanelDecomposeCard : public PagedPanel {
  public:
    enum Kind { DECOMPOSE_HERO, DECOMPOSE_EQUIPSCROLL };
    static constexpr const char* EVENT_PANEL_DECOMPOSE_CARD_BACK_CLICK =
        "event_panel_decompose_card_back_click";
    static constexpr const char* EVENT_PANEL_DECOMPOSE_CARD_ITEM_CLICK =
        "event_panel_decompose_card_item_click";
    static constexpr const char* EVENT_PANEL_DECOMPOSE_CARD_BTN_CLICK =
        "event_panel_decompose_card_btn_click";
    static constexpr const char* EVENT_PANEL_DECOMPOSE_EQUIPSCROLL_BTN_CLICK =
        "event_panel_decompose_equipscroll_btn_click";

    PanelDecomposeCard() : PagedPanel("PanelDecomposeCard") {}

    void showDecomposeCardList(std::vector<DecomposeCardUiData> rows);
    void showDecomposeEquipScrollCardList(std::vector<DecomposeCardUiData> rows);
    Kind kind() const { return kind_; }
    void removeDecomposeCardListItem(const std::string& id);
    void refreshDecomposeCardListItem(const DecomposeCardUiData& row);

  private:
    ListPage& tabs();
    void showList(std::vector<DecomposeCardUiData> rows, Kind kind);
    void onBack();
    void onRow(const std::shared_ptr<Record>& row);

    Kind kind_ = DECOMPOSE_HERO;
};

// A hero or a scroll, and what one of it yields.
struct DecomposeCardUiData : Record {
    std::string id;  // the hero's uuid, or the scroll's design id
    std::optional<HeroUiData> decomPoseCard;
    std::optional<ShareCardData> decomPoseEquipScroll;
    std::optional<ShareCardData> getCard;  // empty for a yield that has no picture here
    std::int32_t getCardNum = 1;
};

struct DecomposeCardEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    DecomposeCardUiData data;
    PanelDecomposeCard::Kind type = PanelDecomposeCard::DECOMPOSE_HERO;
};

}  // namespace talvek
