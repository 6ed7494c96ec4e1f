#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// The screen of the system tab.
class PanelSystem : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_SYSTEM_CLICK_SYSTEM_EXCHANGECODE =
        "event_panel_system_click_system_exchangecode";
    static constexpr const char* EVENT_PANEL_SYSTEM_CLICK_SYSTEM_CONFIRM_EXCHANGECODE =
        "event_panel_system_click_system_confirm_exchangecode";

    void showSystemExchangeCode();
};

// The player has confirmed a gift code.
struct SystemExchangeCodeEvent : DisplayEvent {
    explicit SystemExchangeCodeEvent(std::string exchangeCode)
        : DisplayEvent(PanelSystem::EVENT_PANEL_SYSTEM_CLICK_SYSTEM_CONFIRM_EXCHANGECODE),
          exchangeCode(std::move(exchangeCode)) {}

    std::string exchangeCode;
};

}  // namespace talvek
