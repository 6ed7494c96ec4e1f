#pragma once

#include "talvek/core/system/module.h"
#include "talvek/msg/login.h"

namespace talvek {

struct LoginEvent;

// Brings the player from a chosen server into the game and keeps him there: it logs in, comes back after a
// lost connection, and knows the only road back to the cover. The pre-game flow and the shop's platform
// manager start it; GameMain connects it to the link. Whoever has to know of each login listens to
// `UserNotices::loggedIn`.
class LoginModule : public Module {
  public:
    static LoginModule& instance();
    LoginModule();
    void initModule(DisplayBase& ui) override;

    // The one request of this run; it goes out at every connection. Who plays, AccountManager knows.
    CMsgLogin msgLogin;
    void readAccount();  // into the request, from what the device remembers

    bool userCreateing() const { return place_ == Place::creation; }
    // He has to come by the cover, so that his next login ends on the home screen. Unused in this edition.
    bool isForceRefresh() const { return place_ == Place::cover && !isFirstTimeLogin_; }

    // The cover was tapped, and the account is known.
    void onUICoverClicked();
    void onDeviceIDRead(const std::string& uuid, const std::string& verifyCode);
    void connectServer();

    // The server is out of reach; the player decides when to try again.
    void showDisconnected();
    void onConfirmClicked();  // of that dialog: connects again

    // The player as a login or the end of the creation brings him. Somebody who was in the game stays where
    // he is, anybody else comes to the home screen. True while the connecting overlay has to stay, because an
    // unfinished battle goes on.
    bool takePlayer(const SUserInfo& info);

    // Ends whatever the player is doing. The connection stays shut until he taps the cover, where somebody
    // who was logged out chooses his account anew.
    enum class LogOut : bool { no, yes };
    void returnToCover(LogOut logout = LogOut::no);
    void forceReLogin(LogOut logout = LogOut::no) { returnToCover(logout); }
    void askToLogInAgain();  // because the design data has changed
    void clearGuideLayer();

  private:
    void connect();
    void onConnected();
    void endLoginWait();
    void offerAnotherTry(std::string_view title, std::string_view text);
    void onClosed();
    void onError();
    void onUIBtnLoginClicked(LoginEvent& event);

    void onLoginResponse(const SLoginResponse& answer);
    void onLoginKickout(const SLoginDisconnet& notice);
    void onForceReLogin(const SForceReLogin& notice);
    void showEndOfSession(std::string_view title, std::string_view text, LogOut logout);

    // What the answer leads to. True while the overlay has to stay.
    bool enter(const SLoginResponse& answer);
    void createPlayer();
    void changePlayer(const SUserInfo* user);  // null for an account without a player
    void refuse(std::int32_t status);
    void refuseForNow(std::string_view title, std::string_view text);
    void refuseForGood(std::int32_t status);
    void processAfterLogin();

    // Where the player stands.
    enum class Place {
        cover,     // at the cover, or still before it
        creation,  // he has an account, and founds his lord
        game,
    };
    Place place_ = Place::cover;
    bool isFirstTimeLogin_ = true;  // only then an unfinished battle goes on by itself, and there are news
    bool isKickedout_ = false;      // the server was full or closed, and he has to ask it again himself
    int loginWait_ = 0;             // the watchdog of the login request; 0 while no login is under way
    std::string playerKey_;         // server and id of the last player; empty before the first
};

}  // namespace talvek
