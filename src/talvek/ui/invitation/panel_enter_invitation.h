#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

struct ShareCardData;

struct InvitationCodeEvent : DisplayEvent {
    InvitationCodeEvent(std::string name, std::string code)
        : DisplayEvent(std::move(name)), code(std::move(code)) {}

    std::string code;  // as it was typed; the field's hint when nothing was
};

// The popup in which a player types his inviter's gamer tag, above what that brings him.
class PanelEnterInvitation : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_ENTER_INVITATION_CONFIRM_CLICK =
        "event_panel_enter_invitation_confirm_click";
    static constexpr const char* EVENT_PANEL_ENTER_INVITATION_BACK_CLICK =
        "event_panel_enter_invitation_back_click";

    PanelEnterInvitation();

    void setInvitationBonus(const std::vector<ShareCardData>& cards);  // also empties the field

  private:
    void onConfirm();
};

}  // namespace talvek
