/*
 * Declares a develop panel that adds event names, a title icon and two calls to HeroDevelopPanel.
 * The constructor hands some of the names to the base, and listeners can use the same constants.
 * The button's state isn't kept here, so setBtnEnabled has to come after a page exists.
 */
#pragma once

#include "talvek/ui/hero/hero_develop_panel.h"

namespace talvek {

// The screen on which a hero becomes the next card of its line. HeroQualityUpModule decides what it shows.
class PanelHeroQualityUp : public HeroDevelopPanel {
  public:
    // The base gets this as its backEvent, and EVENT_SELECT_COMFIRM as its chooseEvent.
    static constexpr const char* EVENT_SELECT_CANCEL = "PanelHeroQualityUp_select_cancel";
    static constexpr const char* EVENT_INFO_CANCEL = "PanelHeroQualityUp_info_cancel";
    static constexpr const char* EVENT_INFO_COMFIRM = "PanelHeroQualityUp_info_comfirm";
    static constexpr const char* EVENT_INFO_SELECT = "PanelHeroQualityUp_info_select";
    static constexpr const char* EVENT_LIST_BOTTOM_HERO_CLICK =
        "evetn_panel_hero_quality_up_list_bottom_hero_click";
    static constexpr const char* EVENT_LIST_BOTTOM_BODYGUARD_CLICK =
        "evetn_panel_hero_quality_up_list_bottom_bodyguard_click";
    // HeroQualityUpEvent
    static constexpr const char* EVENT_SELECT_COMFIRM = "PanelHeroQualityUp_select_comfirm";
    // ItemCardItemClickEvent
    static constexpr const char* EVENT_MATERIAL_SMALL_CARD_CLICK =
        "evetn_panel_hero_quality_up_material_small_card_click";

    static constexpr const char* TITLE_ICON = "hero_quality_up_title_icon";

    PanelHeroQualityUp();

    void showQualityUpPanel(const QualityUpInfoUiData& data, DevelopView view = DevelopView::preview);
    void setBtnEnabled(bool enabled);
};

}  // namespace talvek
