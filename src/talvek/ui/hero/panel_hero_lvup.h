#pragma once

#include "talvek/ui/hero/hero_lvup_data.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/share/paged_panel.h"
#include "talvek/ui/share/picker_page.h"

namespace talvek {

// The screen on which a hero swallows other cards. Its pages are the info page, the list of heroes and
// bodyguards to choose from, and the picker of cards to swallow. HeroLevelUpModule decides what they show.
class PanelHeroLvup : public PagedPanel {
  public:
    static constexpr const char* EVENT_CANCEL_HERO_LVUP = "event_panel_herolvup_cancel_hero_lvup";
    static constexpr const char* EVENT_CONFIRM_HERO_LVUP = "event_panel_herolvup_confirm_hero_lvup";
    static constexpr const char* EVENT_RETURN_HERO_LIST = "event_panel_herolvup_return_hero_list";
    static constexpr const char* EVENT_LIST_BOTTOM_HERO_CLICK = "event_panel_herolvup_list_bottom_hero_click";
    static constexpr const char* EVENT_LIST_BOTTOM_BODYGUARD_CLICK =
        "event_panel_herolvup_list_bottom_bodyguard_click";
    // CardInfoClickEvent
    static constexpr const char* EVENT_MORE_INFO_CLICK = "event_panel_herolvup_more_info_click";
    // HeroSelectCardEvent
    static constexpr const char* EVENT_CONFIRM_SELECTED_HERO = "event_panel_herolvup_confirm_selected_hero";
    static constexpr const char* EVENT_SWALLOW_CARD_CLICK = "event_panel_herolvup_swallow_card_click";
    static constexpr const char* EVENT_AUTO_SELECT_SWALLOW_CARD_CLICK =
        "event_panel_herolvup_auto_select_swallow_card_click";
    static constexpr const char* EVENT_CONFIRM_SWALLOW_CARD_SELECT =
        "event_panel_herolvup_confirm_swallow_card_select";

    static constexpr const char* TITLE_ICON = "hero_list_title_icon";

    PanelHeroLvup() : PagedPanel("PanelHeroLvup") {}

    void setSize(double width, double height) override;

    // ---- the hero
    void showPanelHeroSelect(std::int32_t money);  // the info page without a hero
    // The type is UiConstant::LIST_HERO or LIST_BODYGUARD.
    void showPanleHeroList(std::vector<HeroUiData> list, int type);
    void setLvupSelectHero(const HeroUiData& hero);
    void setLvupHeroMaxNeedExp(std::int32_t exp);
    void showPropAni(const HeroUiData& data);

    // ---- the cards to swallow
    void showPanelSwallowCardList(std::vector<HeroUiData> list, std::int32_t needExp);
    void setAutoSelectLvupCard(std::vector<HeroUiData> list);
    void showAfterSwallowCardHeroInfo(const HeroLvupData& lvupData);
    void afterLvupData(const HeroUiData& hero, std::int32_t haveMoney);

    // ---- for the tutorial, while the picker is open
    void selectAutoItem();  // ticks the first card
    void guideConfirmSelect();

  private:
    void showInfoPage();
    void onHeroChosen(const std::shared_ptr<Record>& hero);
    void onCardsChosen(const Picked<HeroUiData>& cards);
};

}  // namespace talvek
