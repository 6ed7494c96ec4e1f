/*
 * Holds the two office pages in one panel and names the events that they raise. Callers reach a
 * page through the typed accessors here and fill it by the reference they get back, so showing and
 * filling can be done in one expression.
 */
#pragma once

#include "talvek/ui/officialrank/official_rank_pages.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// The screen of the player's office. RankModule shows one of its two pages, and fills it.
class PanelOfficialRank : public PagedPanel {
  public:
    // The pages raise these events themselves when their buttons are tapped; this class only owns
    // the names. A renamed constant has to be changed in the pages' constructors too.
    static constexpr const char* EVENT_PANEL_OFFICIALRANK_INDEX_BACK_CLICK =
        "event_panel_officialrank_index_back_click";
    static constexpr const char* EVENT_PANEL_OFFICIALRANK_PROMOTION_CLICK =
        "event_panel_officialrank_promotion_click";
    static constexpr const char* EVENT_PANEL_OFFICIALRANK_CONFIRM_PROMOTION_CLICK =
        "event_panel_officialrank_confirm_promotion_click";
    static constexpr const char* EVENT_PANEL_OFFICIALRANK_RECEIVE_CLICK =
        "event_panel_officialrank_receive_click";
    static constexpr const char* EVENT_PANEL_OFFICIALRANK_PARADE_CLICK =
        "event_panel_officialrank_parade_click";
    static constexpr const char* EVENT_PANEL_OFFICIALRANK_FREE_PARADE_CLICK =
        "event_panel_officialrank_free_parade_click";
    static constexpr const char* EVENT_PANEL_OFFICIALRANK_PROMOTION_BACK_CLICK =
        "event_panel_officialrank_promotion_back_click";

    PanelOfficialRank();

    OfficialRankIndex& showOfficialRankIndex() { return showPage<OfficialRankIndex>(); }
    OfficialRankIndex& officialRankIndex() { return page<OfficialRankIndex>(); }  // without showing it
    OfficialRankPromotion& showOfficialRankPromotion() { return showPage<OfficialRankPromotion>(); }
    // Only asks which page is shown and doesn't switch to it.
    bool showsOfficialRankPromotion() const { return shownPage<OfficialRankPromotion>() != nullptr; }
};

}  // namespace talvek
