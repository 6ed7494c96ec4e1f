/*
 * Gathers the views of the friends screen in one paged panel and names the events by which they
 * report to the outside. A caller fills a view through its accessor and brings it to the front
 * with the matching show method; these are separate calls. The views raise the events themselves
 * and include this header for the names, so a handler tells taps apart by these strings alone.
 */
#pragma once

#include "talvek/ui/friend/friend_info.h"
#include "talvek/ui/friend/friend_lists.h"
#include "talvek/ui/friend/my_info.h"
#include "talvek/ui/friend/scan_qr.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

class SelectListTitle;

// The friends screen: five views, of which one is shown. Each keeps its content while another is in front.
class PanelFriends : public PagedPanel {
  public:
    // The strings must differ from one another, since two views may raise events to the same
    // listener.
    static constexpr const char* EVENT_PANEL_FRIENDLIST_ADD_FRIEND = "PanelFriends_friendlist_add_friend";
    static constexpr const char* EVENT_PANEL_FRIENDLIST_MY_INFO = "PanelFriends_friendlist_my_info";
    static constexpr const char* EVENT_PANEL_APPLYLIST_BACK = "PanelFriends_applylist_back";
    // Agreeing and refusing carry the applicant's gamer tag, while adding carries whatever stands
    // in the input field.
    static constexpr const char* EVENT_PANEL_APPLYLIST_AGREE = "PanelFriends_applylist_agree";
    static constexpr const char* EVENT_PANEL_APPLYLIST_ADD = "PanelFriends_applylist_add";
    static constexpr const char* EVENT_PANEL_APPLYLIST_SCAN = "PanelFriends_applylist_scan";
    static constexpr const char* EVENT_PANEL_APPLYLIST_REFUSE = "PanelFriends_applylist_refuse";
    static constexpr const char* EVENT_PANEL_MYINFO_BACK = "PanelFriends_myinfo_back";
    // Carries the signature as it stands in the field at the tap.
    static constexpr const char* EVENT_PANEL_MYINFO_SIGN_CONFIRM = "PanelFriends_myinfo_sign_confirm";
    // Raised by friends' and applicants' rows alike, with the leader's data.
    static constexpr const char* EVENT_PANEL_ITEM_HERO_INFO_CLICK = "PanelFriends_item_hero_info_click";
    static constexpr const char* EVENT_PANEL_ITEM_FRIEND_INFO_CLICK = "PanelFriends_item_friend_info_click";
    // Raised at the end of a sweep, with the pixels that the window showed.
    static constexpr const char* EVENT_PANEL_SCAN_QR_FINISH = "PanelFriends_scan_qr_finish";
    static constexpr const char* EVENT_PANEL_SCAN_QR_BACK = "PanelFriends_scan_qr_back";
    static constexpr const char* EVENT_PANEL_SCAN_QR_SELECT_PIC = "PanelFriends_scan_qr_select_pic";
    static constexpr const char* EVENT_PANEL_FRIEND_INFO_ADD = "PanelFriends_friend_info_add";
    static constexpr const char* EVENT_PANEL_FRIEND_INFO_DELETE = "PanelFriends_friend_info_delete";
    static constexpr const char* EVENT_PANEL_FRIEND_INFO_BACK = "PanelFriends_friend_info_back";
    static constexpr const char* EVENT_PANEL_FRIENDS_INVITATION_INTRO_CLICK =
        "PanelFriends_invitation_intro_click";
    static constexpr const char* EVENT_PANEL_FRIENDS_PK_CLICK = "PanelFriends_pk_click";
    static constexpr const char* EVENT_PANEL_FRIENDS_SEND_ENERGY_CLICK = "PanelFriends_send_energy_click";
    static constexpr const char* EVENT_PANEL_FRIENDS_GET_ENERGY_CLICK = "PanelFriends_get_energy_click";
    // An icon's name and not an event; both lists put it into their titles.
    static constexpr const char* TITLE_ICON = "friends_title_icon";

    PanelFriends() : PagedPanel("PanelFriends") {}

    // Each accessor finds its view by type, so two pages of the same class couldn't be told apart
    // here.
    FriendList& friendList() { return page<FriendList>(); }
    ApplyList& applyList() { return page<ApplyList>(); }
    MyInfo& myInfo() { return page<MyInfo>(); }
    ScanQR& scanQr() { return page<ScanQR>(); }
    FriendInfo& friendInfo() { return page<FriendInfo>(); }

    void showFriendList() { showPage<FriendList>(); }
    void showApplyList() { showPage<ApplyList>(); }
    void showMyInfo() { showPage<MyInfo>(); }
    void showScanQr() { showPage<ScanQR>(); }
    void showFriendInfo() { showPage<FriendInfo>(); }
};

}  // namespace talvek
