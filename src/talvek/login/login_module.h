#pragma once

#include "talvek/core/system/module.h"
#include "talvek/msg/login.h"

namespace talvek {

struct LoginEvent;

// Brings the player from a chosen server into the game and keeps him there: it logs in, comes back after a
// lost connection, and returns to the cover when the server wants a new login. The pre-game flow and the
// shop's platform manager start it; GameMain connects it to the link.
class LoginModule : public Module {
  public:
    static LoginModule& instance();
    LoginModule();
    void initModule(DisplayBase& ui) override;

    // The one request of this run; it goes out at every connection. Others fill in what they know.
    CMsgLogin msgLogin;

    bool isForceRefresh = false;  // the next login ends on the home screen, and old requests are dropped
    bool userCreateing = false;   // the player is being created

    // The cover was tapped, and the account is known.
    void onUICoverClicked();
    // What is known of another player goes.
    void fillPlayer(const SUserInfo& user);
    bool hasPlayer() const { return !playerKey_.empty(); }
    void onDeviceIDRead(const std::string& uuid, const std::string& verifyCode);
    void connectServer();

    // The server is out of reach; the player decides when to try again.
    void showDisconnected();
    void onConfirmClicked();

    enum class LogOut : bool { no, yes };
    void forceReLogin(LogOut logout = LogOut::no);
    void askToLogInAgain();  // because the design data has changed
    void clearGuideLayer();

  private:
    void connect();
    void onConnected();
    void endLoginWait();
    void onClosed();
    void onError();
    void onUIBtnLoginClicked(LoginEvent& event);

    void onLoginResponse(const SLoginResponse& answer);
    void onLoginKickout(const SLoginDisconnet& notice);
    void onForceReLogin(const SForceReLogin& notice);

    // What the answer leads to. True while the overlay has to stay, because a battle goes on.
    bool enter(const SLoginResponse& answer);
    void createPlayer();
    void changePlayer(const SUserInfo* user);  // null for an account that has none yet
    bool enterGame(const SUserInfo& user);
    void goBackToLogin();
    bool comeBack(const SUserInfo& user);
    void refuse(std::int32_t status);
    void processAfterLogin();

    int loginWait_ = 0;  // the watchdog of the login request; 0 while none is under way
    bool isFirstTimeLogin_ = true;
    bool isKickedout_ = false;
    std::string playerKey_;  // his server and id; empty while there is no player
};

}  // namespace talvek
