#pragma once

#include "talvek/ui/hero/hero_develop_panel.h"

namespace talvek {

// The screen on which a hero gains stars, and levels beyond the last one. HeroStrengthenModule decides what
// it shows; the two events of the levels beyond go to HeroAgainStrengthenModule.
class PanelHeroStrengthen : public HeroDevelopPanel {
  public:
    static constexpr const char* EVENT_SELECT_CANCEL = "PanelHeroStrengthen_select_cancel";
    static constexpr const char* EVENT_INFO_CANCEL = "PanelHeroStrengthen_info_cancel";
    static constexpr const char* EVENT_INFO_COMFIRM = "PanelHeroStrengthen_info_comfirm";
    static constexpr const char* EVENT_INFO_SELECT = "PanelHeroStrengthen_info_select";
    static constexpr const char* EVENT_PANEL_HERO_STRENGTHEN_LIST_BOTTOM_HERO_CLICK =
        "evetn_panel_hero_strengthen_list_bottom_hero_click";
    static constexpr const char* EVENT_PANEL_HERO_STRENGTHEN_LIST_BOTTOM_BODYGUARD_CLICK =
        "evetn_panel_hero_strengthen_list_bottom_bodyguard_click";
    static constexpr const char* EVENT_PANEL_HERO_STRENGTHEN_HIGH_COMFIRM_CLICK =
        "evetn_panel_hero_strengthen_high_confirm_click";
    static constexpr const char* EVENT_PANEL_HERO_STRENGTHEN_SUCCESS_ANI_FINISH =
        "evetn_panel_hero_strengthen_success_ani_finish";
    // HeroStrengthenEvent
    static constexpr const char* EVENT_SELECT_COMFIRM = "PanelHeroStrengthen_select_comfirm";
    // ItemCardItemClickEvent
    static constexpr const char* EVENT_PANEL_HERO_STRENGTHEN_MATERIAL_SMALL_CARD_CLICK =
        "evetn_panel_hero_strengthen_material_small_card_click";

    static constexpr const char* TITLE_ICON = "hero_strengthen_title_icon";

    PanelHeroStrengthen();

    // On the page for stars, or on the one for the levels beyond.
    void showStrengthenPanel(const StrengthenInfoUiData& data, DevelopView view = DevelopView::preview);
    void setCommitIsEnabled(bool enabled);
};

}  // namespace talvek
