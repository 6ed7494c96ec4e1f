#pragma once

#include <string>

#include "talvek/core/display/display_base.h"

namespace talvek {

// A page that comes as a packaged clip, in a window that scrolls, with a button that leads back.
class PanelLoaderClip : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK =
        "event_panel_loader_clip_confirm_click";

    PanelLoaderClip();
    std::vector<std::string> eventList() const override { return {EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK}; }
    void setSize(double width, double height) override;

    // An empty name empties the page. One that can't be used leaves it as it is.
    void setClipFile(const std::string& file);

  private:
    void onConfirm();
};

}  // namespace talvek
