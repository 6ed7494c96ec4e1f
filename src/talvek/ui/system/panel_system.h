#pragma once

#include "talvek/ui/share/paged_panel.h"
#include "talvek/ui/system/system_more_game.h"
#include "talvek/ui/system/system_pages.h"

namespace talvek {

// The screen of the system tab: an index of buttons, and the page behind each. SystemModule has the table of
// the buttons, and hears the pages' events, except the two of the gift code, which are GiftKeyModule's.
class PanelSystem : public PagedPanel {
  public:
    static constexpr const char* EVENT_BACK_INDEX = "event_panel_system_click_back_system_index";
    static constexpr const char* EVENT_SETTINGS = "event_panel_system_click_system_settings";
    static constexpr const char* EVENT_MUSIC = "event_panel_system_click_system_music";
    static constexpr const char* EVENT_SOUND = "event_panel_system_click_system_sound";
    static constexpr const char* EVENT_QUALITY = "event_panel_system_click_system_quality";
    static constexpr const char* EVENT_GUIDES = "event_panel_system_click_system_guides";
    static constexpr const char* EVENT_ACCOUNT = "event_panel_system_click_system_account";
    static constexpr const char* EVENT_ACCOUNT_BIND = "event_panel_system_click_system_account_bind";
    static constexpr const char* EVENT_RELOGIN = "event_panel_system_click_system_relogin";
    static constexpr const char* EVENT_ANNOUNCEMENT = "event_panel_system_click_system_announcement";
    static constexpr const char* EVENT_HAND_BOOK = "event_panel_system_click_hand_book";
    static constexpr const char* EVENT_MORE_GAME = "event_panel_system_click_more_game";
    static constexpr const char* EVENT_MORE_GAME_BACK = "event_panel_system_click_more_game_back";
    static constexpr const char* EVENT_PANEL_SYSTEM_CLICK_SYSTEM_EXCHANGECODE =
        "event_panel_system_click_system_exchangecode";
    static constexpr const char* EVENT_PANEL_SYSTEM_CLICK_SYSTEM_CONFIRM_EXCHANGECODE =
        "event_panel_system_click_system_confirm_exchangecode";

    PanelSystem() : PagedPanel("PanelSystem") {}

    SystemIndex& showSystemIndex() { return showPage<SystemIndex>(); }
    SystemSettings& showSystemSettings() { return showPage<SystemSettings>(); }
    SystemGuides& showSystemGuides() { return showPage<SystemGuides>(); }
    SystemAnnouncement& showSystemAnnouncement() { return showPage<SystemAnnouncement>(); }
    SystemAccountBind& showSystemAccountBind() { return showPage<SystemAccountBind>(); }
    SystemMoreGame& showSystemMoreGame() { return showPage<SystemMoreGame>(); }
    void showSystemExchangeCode() { showPage<SystemExchangeCode>(); }
    // A page without a class of its own: the symbol of this name, made anew for each visit. Whoever shows it
    // fills its children.
    SystemPage& showPlainPage(std::string_view symbol) { return showNewPage<SystemPage>(symbol); }

    // These don't show their page.
    SystemSettings& systemSettings() { return page<SystemSettings>(); }
    SystemAccountBind& systemAccountBind() { return page<SystemAccountBind>(); }
};

// The player has flipped a switch, or chosen a picture quality.
struct SystemSettingsEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    bool status = false;
    int quality = 0;
};

// The player has confirmed a gift code.
struct SystemExchangeCodeEvent : DisplayEvent {
    explicit SystemExchangeCodeEvent(std::string exchangeCode)
        : DisplayEvent(PanelSystem::EVENT_PANEL_SYSTEM_CLICK_SYSTEM_CONFIRM_EXCHANGECODE),
          exchangeCode(std::move(exchangeCode)) {}

    std::string exchangeCode;
};

}  // namespace talvek
