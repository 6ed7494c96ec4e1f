#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// A page from a clip file, which scrolls, above a button.
class PanelLoaderClip : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK =
        "event_panel_loader_clip_confirm_click";

    PanelLoaderClip();

    // An empty name empties the page. A file that can't be used leaves the last one.
    void setClipFile(const std::string& file);
};

}  // namespace talvek
