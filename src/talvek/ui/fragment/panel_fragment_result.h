#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

struct ShareCardData;

// Reveals a card that was just composed, in the dialog layer. It tells when the reveal has ended, and goes by
// itself two seconds later, or with a tap from then on.
class PanelFragmentResult : public DisplayBase {
  public:
    static constexpr const char* PANEL_EVENT_FRAGMENTRESULT_ANI_PLAY_END =
        "panel_event_fragmentResult_play_end";

    PanelFragmentResult();

    void setCard(const ShareCardData& data);

  private:
    void onPlayEnd();
    void leave();

    GlobalTimer::Id leaving_ = 0;  // 0 while the reveal plays
};

}  // namespace talvek
