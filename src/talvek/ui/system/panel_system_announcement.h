#pragma once

#include <string>

#include "talvek/core/display/display_base.h"

namespace talvek {

// The news that players read before they come home.
class PanelSystemAnnouncement : public DisplayBase {
  public:
    static constexpr const char* EVENT_CONFIRM = "event_panel_system_announcement_click_confirm";

    // Clip files.
    void setAnnouncement(const std::string& clip);
    void setLogoUrl(const std::string& clip);
};

}  // namespace talvek
