#pragma once

#include <string>
#include <vector>

#include "talvek/core/display/display_base.h"

namespace talvek {

struct ShareCardData;

// The dialog after a patrol: whom the player has met, what happened, and what it has brought.
class PanelParadeResult : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_PARADE_RESULT_CLICK_CONFIRM =
        "event_panel_parade_result_click_confirm";

    PanelParadeResult();

    void setPicResId(const std::string& id);  // of a hero's card art
    // Money and gold are among the rewards, each at most once.
    void setContent(const std::vector<ShareCardData>& rewards, const std::string& npcTxt);
};

}  // namespace talvek
