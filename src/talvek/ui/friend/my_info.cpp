/*
 * Shows the player's own gamer tag and QR card and lets him edit his signature. The confirm button
 * follows the text: it starts disabled, an edit enables it, and setSignTxt disables it again.
 */
#include "talvek/ui/friend/my_info.h"

#include "stage/button.h"
#include "stage/image.h"
#include "stage/input_field.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/friend/friend_events.h"
#include "talvek/ui/friend/panel_friends.h"

namespace talvek {

MyInfo::MyInfo() : DisplayBase("MyInfo") {
    raiseOnTap("title.btn_back", PanelFriends::EVENT_PANEL_MYINFO_BACK);
    raiseOnTap("body.btnInvitation", PanelFriends::EVENT_PANEL_FRIENDS_INVITATION_INTRO_CLICK);
    child("body.signTxt").listen(stage::on::change, this, &MyInfo::onEdit);
    child("body.btnConfirm").listen(stage::on::tap, this, &MyInfo::onConfirm);
    child<stage::Button>("body.btnConfirm").setEnabled(false);
}

void MyInfo::initData(const std::string& gamerTag, const stage::Pixels& qrImage) {
    child<stage::TextField>("body.gamerTag").setText(gamerTag);
    // The pixels become a picture first, since an Image is made from a picture and not from raw
    // pixels.
    const auto card = stage::World::current().get<stage::Pictures>().fromPixels("QR card", qrImage);
    DisplayUtil::replaceContent(child("body.qrImg"), stage::make<stage::Image>(card));
}

void MyInfo::setSignTxt(const std::string& sign) {
    child<stage::InputField>("body.signTxt").setText(sign);
    // Disabled after the text is set, so the button ends up off even if setting the text counts as
    // a change.
    child<stage::Button>("body.btnConfirm").setEnabled(false);
}

void MyInfo::onEdit() {
    child<stage::Button>("body.btnConfirm").setEnabled(true);
}

// The button stays enabled here; it goes off when setSignTxt is next called.
void MyInfo::onConfirm() {
    invokeCallback(ChangeSignDisplayEvent(PanelFriends::EVENT_PANEL_MYINFO_SIGN_CONFIRM,
                                          child<stage::InputField>("body.signTxt").text()));
}

}  // namespace talvek
