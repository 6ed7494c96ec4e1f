#pragma once

#include <string>

#include "talvek/core/display/display_base.h"

namespace talvek {

// The news that players read before they come home: a page that scrolls below the game's logo, and a button
// that leads on. HomeModule gives it both and hears of the button.
class PanelSystemAnnouncement : public DisplayBase {
  public:
    static constexpr const char* EVENT_CONFIRM = "event_panel_system_announcement_click_confirm";

    PanelSystemAnnouncement();

    // Clip files. One that can't be used leaves what is there.
    void setAnnouncement(const std::string& file);
    void setLogoUrl(const std::string& file);

  private:
    void confirmed();
};

}  // namespace talvek
