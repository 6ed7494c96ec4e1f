#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// A page that tells how to review the game in the store, and the button that leads there.
class PanelGoodComment : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_GOOD_COMMENT_BACK_CLICK = "event_panel_good_comment_back_click";
    static constexpr const char* EVENT_PANEL_GOOD_COMMENT_BTN_CLICK = "event_panel_good_comment_btn_click";

    PanelGoodComment();

    void setSize(double width, double height) override;
    void setClipFile(const std::string& file);  // without that file there is no page
};

}  // namespace talvek
