#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/info/hero_detail_slot_info.h"
#include "talvek/ui/share/list_page.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

struct ShowPropertiesEvent;

// The screen of a hero in full. It shows a slot of the lineup, or the heroes of a list one by one, or a list
// from which the player picks a hero for a slot, a bodyguard, or a bodyguard's equipment. HeroDetailModule
// fills it and hears its events.
class PanelHeroDetail : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_DETAIL_BACK_HOME = "event_panel_detail_back_home";
    static constexpr const char* EVENT_PANEL_DETAIL_BACK_PREVIOUS = "event_panel_detail_back_previous";
    // HeroInSlotEvent
    static constexpr const char* EVENT_PANEL_DETAIL_SHOW_HERO_LIST = "event_panel_detail_show_hero_list";
    static constexpr const char* EVENT_PANEL_DETAIL_CHANGE_HERO = "event_panel_detail_change_hero";
    static constexpr const char* EVENT_PANEL_DETAIL_CANCEL_HERO_BATTLE =
        "event_panel_detail_cancel_hero_battle";
    // EquipEvent, ArtOfWarEvent
    static constexpr const char* EVENT_PANEL_DETAIL_EQUIP_SLOT_CLICK = "event_panel_detail_equip_slot_click";
    static constexpr const char* EVENT_PANEL_DETAIL_ART_OF_WAR_SLOT_CLICK =
        "event_panel_detail_art_of_war_slot_click";
    // HeroBodyguardEvent
    static constexpr const char* EVENT_PANEL_DETAIL_OPEN_BODYGUARD_SLOT_CLICK =
        "event_panel_detail_open_bodyguard_slot_click";
    static constexpr const char* EVENT_PANEL_DETAIL_EQUIPPED_BODYGUARD_CLICK =
        "event_panel_detail_equipped_bodyguard_click";
    static constexpr const char* EVENT_PANEL_DETAIL_CHANGE_BODYGUARD_CLICK =
        "event_panel_detail_change_bodyguard_slot_click";
    static constexpr const char* EVENT_PANEL_DETAIL_DRESS_BODYGUARD_EQUIP_CLICK =
        "event_panel_detail_dress_bodyguard_equip_click";
    static constexpr const char* EVENT_PANEL_DETAIL_BODYGUARD_EQUIP_NOT_OPEN_CLICK =
        "event_panel_detail_bodyguard_equip_not_open_click";
    // HeroBodyguardInSlotEvent, and the way back from its two lists
    static constexpr const char* EVENT_PANEL_DETAIL_CONFIRM_EQUIPPED_BODYGUARD_CLICK =
        "event_panel_detail_confirm_equipped_bodyguard_click";
    static constexpr const char* EVENT_PANEL_DETAIL_CONFIRM_BODYGUARD_EQUIP_CLICK =
        "event_panel_detail_confirm_bodyguard_equip_click";
    static constexpr const char* EVENT_PANEL_DETAIL_EQUIPPED_BODYGUARD_LIST_BACK_CLICK =
        "event_panel_detail_equipped_bodyguard_list_back_click";

    static constexpr const char* TITLE_ICON = "hero_list_title_icon";

    using Heros = std::vector<std::shared_ptr<HeroUiData>>;

    PanelHeroDetail();

    void setSize(double width, double height) override;
    void hide() override;

    void showHeroDetailSlotInfo(LineupUiData lineup, std::int32_t slot, const HeroDetailOptions& options);
    void showHeroDetailInfo(Heros heros, int index, const HeroDetailOptions& options);
    // Its back button leads to the slot's page, which must have been shown before.
    void showHeroList(Heros heros, std::int32_t slot, std::int32_t usedCommanding,
                      std::int32_t commandingLimit);
    void showBodyguardList(std::vector<HeroUiData> heros, std::shared_ptr<HeroUiData> master);
    void showBodyguardEquipList(std::vector<EquipUiData> equips, std::shared_ptr<HeroUiData> master);

    // What the page of the lineup, and that of the heroes of a list, was left at.
    std::pair<std::int32_t, HeroDetailTab> shownSlot();
    std::pair<std::string, HeroDetailTab> shownHero();

    // Each as it was left.
    void showOldHeroDetailSlot();
    void showOldHeroDetail();
    void showOldHeroList();

  private:
    void showPropAni(ShowPropertiesEvent& event);
    void onHeroChosen(const std::shared_ptr<Record>& hero);
    void onHeroListBack();
    void showGuardChoice(ListPage::List list, std::shared_ptr<HeroUiData> master);
    void onGuardChoice(const std::shared_ptr<Record>& chosen);
    void onGuardChoiceBack();

    std::int32_t slotPos_ = 0;                    // of the hero list
    std::shared_ptr<HeroUiData> parentHeroData_;  // the master for whom a guard or equipment is chosen
};

}  // namespace talvek
