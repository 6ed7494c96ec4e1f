#pragma once

namespace talvek {

// The names and numbers that all screens share: panel ids, where card art lies, how much room the bars take,
// and the events of the shell's own panels.
struct UiConstant {
#define PANEL(constant, id, ...) static constexpr const char* constant = id;
#include "talvek/ui/panels.inc"
#undef PANEL

    // Card art: the folder, the art id of the design record, the postfix. Each card has a large picture and a
    // small one.
    static constexpr const char* CARD_PATH_ART_ASSETS = "art_assets/cards/hero/";  // speakers too
    static constexpr const char* ITEM_PATH_ART_ASSETS = "art_assets/cards/item/";
    static constexpr const char* EQUIP_PATH_ART_ASSETS = "art_assets/cards/weapon/";
    static constexpr const char* SKILL_PATH_ART_ASSETS = "art_assets/cards/skill/";
    static constexpr const char* AOW_PATH_ART_ASSETS = "art_assets/cards/aow/";
    static constexpr const char* CARD_SMALL_PATH_ART_ASSETS = "art_assets/icons/hero/";
    static constexpr const char* ITEM_SMALL_PATH_ART_ASSETS = "art_assets/icons/item/";
    static constexpr const char* EQUIP_SMALL_PATH_ART_ASSETS = "art_assets/icons/weapon/";
    static constexpr const char* SKILL_SMALL_PATH_ART_ASSETS = "art_assets/icons/skill/";
    static constexpr const char* AOW_SMALL_PATH_ART_ASSETS = "art_assets/icons/aow/";
    static constexpr const char* CARD_RES_POSTFIX = ".svg";

    // Heights in design units. A screen shown with the bars has the room between them.
    static constexpr int UI_TOP_HEIGHT = 147;
    static constexpr int UI_BOTTOM_HEIGHT = 128;
    static constexpr int UI_TITLE_HEIGHT = 133;  // of a screen without the top bar

    // Which list of heroes is shown.
    static constexpr int LIST_HERO = 0;
    static constexpr int LIST_BODYGUARD = 1;
    // The type of heroes that are listed to be levelled up.
    static constexpr const char* ITEM_HERO_LEVEL_UP = "item_hero_level_up";

    // Start and login
    static constexpr const char* EVENT_PANEL_LOGO_FINISHED = "event_panel_logo_finished";
    static constexpr const char* EVENT_PANEL_COVER_CLICK = "event_panel_cover_click";
    static constexpr const char* EVENT_PANEL_COVER_HOVER = "event_panel_cover_hover";
    static constexpr const char* EVENT_PANEL_COVER_LOADING_FINISHED = "event_panel_cover_loading_finished";
    static constexpr const char* EVENT_PANEL_COVER_SELECT_SERVER = "event_panel_cover_select_server";
    static constexpr const char* EVENT_PANEL_COVER_LOGOUT_BTN_CLICK = "event_panel_cover_logout_btn_click";
    static constexpr const char* EVENT_PANEL_COVER_LOGIN_BTN_CLICK = "event_panel_cover_login_btn_click";
    static constexpr const char* EVENT_PANEL_LOGIN_SUBMIT = "event_panel_login_submit";

    // The tabs of the bottom bar; modules also name a tab by its event.
    static constexpr const char* EVENT_UIBOTTOM_SHOW_HOME = "event_uibottom_show_home";
    static constexpr const char* EVENT_UIBOTTOM_SHOW_BATTLE = "event_uibottom_show_battle";
    static constexpr const char* EVENT_UIBOTTOM_SHOW_CROWN = "event_uibottom_show_crown";
    static constexpr const char* EVENT_UIBOTTOM_SHOW_MALL = "event_uibottom_show_mall";
    static constexpr const char* EVENT_UIBOTTOM_SHOW_FRIENDS = "event_uibottom_show_friends";
    static constexpr const char* EVENT_UIBOTTOM_SHOW_SYSTEM = "event_uibottom_show_system";

    // Battles
    static constexpr const char* EVENT_PANEL_BATTEL_ENTER_FIGHT = "event_panel_battle_enter_fight";
    static constexpr const char* EVENT_PANEL_FIGHT_LEAVE_FIGHT = "event_panel_fight_leave";
    static constexpr const char* EVENT_PANEL_FIGHT_NEW_ROUND = "event_panel_fight_new_round";
    static constexpr const char* EVENT_PANEL_FRAGMENT_BACK_HOME = "event_panel_fragment_back_home";
};

}  // namespace talvek
