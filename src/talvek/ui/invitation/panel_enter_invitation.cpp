/*
 * Wires up the invitation popup: the back button raises its event directly, while confirming goes
 * through onConfirm, which adds the code to the event. setInvitationBonus readies the popup for
 * another use.
 */
#include "talvek/ui/invitation/panel_enter_invitation.h"

#include "stage/input_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/share/reward_sheet.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelEnterInvitation)

PanelEnterInvitation::PanelEnterInvitation() : DisplayBase("PanelEnterInvitation") {
    child<stage::InputField>("content.txt_code")
        .setHint(StringTable::inst().getStr(StringTable::UI_INVITATION_ENTER_DEFAULT_TXT));
    child("buttons.btnConfrim").listen(stage::on::tap, this, &PanelEnterInvitation::onConfirm);
    raiseOnTap("buttons.btnBack", EVENT_PANEL_ENTER_INVITATION_BACK_CLICK);
}

void PanelEnterInvitation::setInvitationBonus(const std::vector<ShareCardData>& cards) {
    // Without this a code typed earlier would still be there and be sent on confirming.
    child<stage::InputField>("content.txt_code").setText({});
    auto& sheet = child<RewardSheet>("content.rewards");
    sheet.setRewards(cards);
    // Centred last, when the sheet already holds the new cards.
    sheet.centreIn(child("content.rewardArea"));
}

void PanelEnterInvitation::onConfirm() {
    const auto& field = child<stage::InputField>("content.txt_code");
    // The field is read at the tap, and its text isn't trimmed or checked here.
    invokeCallback(InvitationCodeEvent(EVENT_PANEL_ENTER_INVITATION_CONFIRM_CLICK,
                                       field.text().empty() ? field.hint() : field.text()));
}

}  // namespace talvek
