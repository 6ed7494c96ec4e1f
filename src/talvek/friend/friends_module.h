#pragma once

#include <filesystem>
#include <string>

#include "talvek/core/system/global_timer.h"
#include "talvek/core/system/module.h"

namespace stage {
struct Pixels;
}

namespace talvek {

class PanelFriends;
struct ChangeSignDisplayEvent;
struct FriendApplyDisplayEvent;
struct FriendHeroInfoDisplayEvent;
struct FriendInfoDisplayEvent;
struct Friends;
struct FriendUiData;
struct ScanQRFinishDisplayEvent;
struct SFriendCode;
struct SFriendInfoLoadResponse;
struct SFriendListResponse;
struct SFriendsGetEnergyResponse;
struct SFriendsPKNotify;
struct SFriendsPkResponse;
struct SFriendsReceiveEnergy;
struct SFriendsSendOutEnergyResponse;
template <class Panel>
class Screen;

// The player's friends: their list, applications and the signature. The server sends the list unasked, and
// FriendsManager holds it. Gifts and fights are in friends_module_interaction.cpp; the QR card, the scanner
// and links in friends_module_links.cpp.
class FriendsModule : public Module {
  public:
    static const inline std::string URL_TAG_KEYWORD = "fenla_gamertag=";
    static constexpr int QR_SIZE = 200;

    static FriendsModule& instance();
    FriendsModule();

    void show();
    void showCurrentPanel();  // with the view that the player left
    // `done` is called when the player has closed the dialog with the outcome.
    void addFriendRequest(const std::string& gamerTag, stage::Callback<void()> done = {});

    // A friend's link opens the game on his profile, as soon as the friend list is there and no fight runs.
    static std::string getGamerTagFromUri(const std::string& uri);  // empty when the link names nobody
    void addUriFriend(const std::string& gamerTag);
    static std::string& uriGamerTag();  // the one that waits; also for a player who logs in later

    // The line about the last fight with a friend, with markup. `isWin` is the outcome for who started it.
    static std::string createPKResultStr(double pkTime, bool isWin, bool isPkFriends);

  private:
    enum View {
        NO_VIEW,
        PANEL_FRIEND_LIST,
        PANEL_APPLY_LIST,
        PANEL_MY_INFO,
        PANEL_SCAN_QR,
        PANEL_FRIEND_INFO
    };
    enum InfoStatus { FRIEND_INFO_STATUS_ADD, FRIEND_INFO_STATUS_DELETE };

    // ---- views
    static Screen<PanelFriends> screen();  // kept from the first visit on
    bool isShown(View view) const;
    void showView(View view);
    void showFriendList();
    void showApplyList();
    void refreshView();  // the friends or the day have changed
    void showFriendInfo(const FriendUiData& player, InfoStatus status);
    void onUIItemHeroInfoClick(const FriendHeroInfoDisplayEvent& event);
    void onUIItemFriendInfoClick(const FriendInfoDisplayEvent& event);
    void onUIFriendInfoBack();
    void onUIInviteIntro();

    // ---- list, applications, signature
    void onFriendsListResponse(const SFriendListResponse& list);
    void onFriendsCode(const SFriendCode& answer);
    bool loadFriendInfo(const std::string& gamerTag);  // false when a dialog has refused the tag
    void onFriendLoadResponse(const SFriendInfoLoadResponse& answer);
    void onUIApplyListAdd(const FriendApplyDisplayEvent& event);
    void onUIFriendInfoAdd(const FriendApplyDisplayEvent& event);
    void onUIFriendInfoDelete(const FriendApplyDisplayEvent& event);
    void onUIMyInfoSignConfirm(const ChangeSignDisplayEvent& event);
    template <class Request>
    void requestForTag(const FriendApplyDisplayEvent& event);

    // ---- gifts and fights
    void onNewDay();
    void setInteractiveData(const std::string& gamerTag);
    bool refreshFriendInfo(const std::string& gamerTag);  // false unless that player is shown
    void onFriendsSendOutEnergyResponse(const SFriendsSendOutEnergyResponse& answer);
    void onUIFriendsGetEnergy(const FriendApplyDisplayEvent& event);
    void onFriendsGetEnergyResponse(const SFriendsGetEnergyResponse& answer);
    void onFriendsReceiveEnergy(const SFriendsReceiveEnergy& gift);
    void onUIFriendsPK(const FriendApplyDisplayEvent& event);
    void onFriendsPkResponse(const SFriendsPkResponse& answer);
    void onUIFightPanelEnds(const std::string& gamerTag, std::int32_t points);
    void onFriendsPKNotify(const SFriendsPKNotify& news);

    // ---- card, scanner and links
    void showMyInfo();
    void showScanQr();
    void restartSweep();
    void onUIScanQrSelectPic();
    void onSelectPic(const std::filesystem::path& file);
    void onUIScanQrFinish(const ScanQRFinishDisplayEvent& event);
    void decode(const stage::Pixels& image);
    void checkUriFriend();

    View currentPanel_ = NO_VIEW;
    InfoStatus friendInfoStatus_ = FRIEND_INFO_STATUS_ADD;
    std::shared_ptr<Friends> friendTemp_;  // the player who was looked up last
    bool hasList_ = false;
    stage::Callback<void()> callback_;  // for the dialog of the next status code
    GlobalTimer::Id linkRetry_ = 0;
};

}  // namespace talvek
