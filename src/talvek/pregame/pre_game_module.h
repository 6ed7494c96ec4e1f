#pragma once

#include <string>
#include <vector>

#include "stage/bytes.h"
#include "stage/event.h"
#include "talvek/core/system/module.h"

namespace talvek {

enum class UpdateProblem;
struct AccountRegisterEvent;
struct LoginEvent;
struct SelectServerEvent;

// Everything before the login: the logo, the cover, the updates that run behind it, and the choice of a
// server and an account. A tap on the cover then hands over to the shop's platform manager, which logs in.
// When the server wants a new login later, the player comes back here.
class PreGameModule : public Module {
  public:
    static PreGameModule& instance();
    PreGameModule();

    void showLogoFinished();
    void checkCodeVersion();
    // Updates the game's files and shows the cover meanwhile: from the resource server that has answered, or
    // from another one.
    void checkPlatformDataVersion();
    void checkUpdate(const std::string& cdnUrl);

    void setCurrentServerInfo(const std::string& serverId);
    void onReturnPanelCoverFromAccountInput();
    void onRegisterBackClick();
    void delayPreLoad();
    void showPanelCoverAndHideLogin_LogoutBtn();
    void dressCover();

    // The player has opened a link, such as a friend's; it may have started the game.
    void onInvokeEvent(const std::string& link);

  private:
    void onGameInit();
    void onUILogoFinished();
    void onLoadingFinished();
    void onCoverClick();
    void onCoverHover() {}

    // Start and update
    void checkCache();
    void clearCache();
    void readServerList();
    void onCodeVersion(const stage::Bytes& file);
    void onCodeVersionFailed(UpdateProblem problem, const std::string& reason);
    void showOutdated();
    void openUpdatePage();
    void onPercent(int percent);
    void setLoadingPercent(int percent);
    void onDownloading();
    void onUpdateFailed(UpdateProblem problem, const std::string& reason);
    void updateAgain();
    void repair();

    // Servers and accounts
    void showServerList();
    void closeServerList();
    void onServerSelected(const SelectServerEvent& event);
    void onCoverLogin();
    void onCoverLogout();
    void onAccountInput(const LoginEvent& event);
    void onRegister(const AccountRegisterEvent& event);
    void onForgetAccount() {}
    void onQuickRegister();
    bool isTooSoon(double& last) const;

    void onInvoke(const stage::TextEvent& event) { onInvokeEvent(event.text); }
    void adjustToKeyboard();

    void startFrameCount();
    void stopFrameCount();
    void onFrame() { ++fpsTotalAmount_; }

    bool uiMoved_ = false;  // up, for a phone's keyboard
    std::string lastLoginServerId_;
    bool isRepaired_ = false;
    double lastLoginInputCommitTime_ = -1e9, lastRegistCommitTime_ = -1e9;
    double fpsStartTime_ = 0;
    int fpsTotalAmount_ = 0;
};

}  // namespace talvek
