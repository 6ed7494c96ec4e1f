#pragma once

#include <optional>
#include <string>

#include "stage/callback.h"

namespace talvek {

struct CInpourRequest;
struct CMsgLogin;
struct SInpourPPBillInfo;

// Everything that differs between the shops through which the game is distributed: how players log in, what
// the cover shows of them, how they pay. GameMain has the one of this edition. Most shops need only some of
// it; what one doesn't override does nothing.
class IPlatformManager : public stage::Listener {
  public:
    // ---- login
    virtual void readDeviceID() {}  // the answer goes to LoginModule::onDeviceIDRead
    virtual void encryptPassword(CMsgLogin&) {}
    // The player has entered a new account, or one that he has.
    virtual void accountRegist(const std::string& /*accountId*/, const std::string& /*password*/) {}
    virtual void accountInputCommit(const std::string& /*accountId*/, const std::string& /*password*/) {}
    virtual void setLocalAccountIdPassword(const std::string& /*accountId*/,
                                           const std::optional<std::string>& /*password*/) {}
    virtual void platformLoginSuccess(const std::string& /*accountId*/) {}
    virtual void loginVerifyFail() {}
    // False when the server has let in somebody else; then the player logs in anew.
    virtual bool processLoginResponse(const std::string& /*loginId*/) { return true; }
    virtual void serverReconnect() {}  // after every successful login

    // ---- cover
    virtual bool showPlatformSplashScreen() { return false; }  // true when it will go on by itself
    virtual void showPlatformLoginView() {}                    // loading is over
    virtual void showCurrentAccount() {}
    virtual void onPanelCoverLoginBtnClick() {}
    virtual void onPanelCoverLogoutBtnClick() {}
    virtual void onUICoverClicked(stage::Callback<void()> /*delayPreLoad*/) {}

    // ---- settings
    virtual void setSystemBindAccount() {}
    virtual void onClickAccount() {}
    virtual void onPanelSystemClickRelogin() {}
    virtual bool isMusic() const { return true; }

    // ---- payment
    virtual void panelHomeInitComplete() {}  // the home screen is there, so open purchases may be reported
    virtual bool inpourIsOpen() const { return true; }
    virtual void processInpourRequest(CInpourRequest&) {}
    virtual void exchangeGoods(const SInpourPPBillInfo& /*billInfo*/) {}
    virtual void onInpourSuccess() {}
    virtual void finishExchange(const std::string& /*transactionId*/, const std::string& /*productId*/) {}

    // ---- a tool bar of the shop's own, which must not cover battles
    virtual void showGameBar() {}
    virtual void hideGameBar() {}
    // Unused in this edition.
    virtual void exit() {}
};

}  // namespace talvek
