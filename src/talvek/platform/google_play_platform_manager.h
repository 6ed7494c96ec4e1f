#pragma once

#include "talvek/platform/platform_manager.h"

namespace talvek {

class PanelCover;

// Accounts are an e-mail address and a password, which the device remembers. Purchases are paid through the
// shop's own billing.
class GooglePlayPlatformManager : public IPlatformManager {
  public:
    GooglePlayPlatformManager();

    void readDeviceID() override;
    void encryptPassword(CMsgLogin& request) override;
    void accountRegist(const std::string& accountId, const std::string& password) override;
    void accountInputCommit(const std::string& accountId, const std::string& password) override;
    void setLocalAccountIdPassword(const std::string& accountId,
                                   const std::optional<std::string>& password) override;
    void platformLoginSuccess(const std::string& accountId) override;
    void loginVerifyFail() override;
    bool processLoginResponse(const std::string& loginId) override;
    void serverReconnect() override;

    void showCurrentAccount() override;
    void onPanelCoverLoginBtnClick() override { showLoginView(); }
    void onPanelCoverLogoutBtnClick() override;
    void onUICoverClicked(stage::Callback<void()> delayPreLoad) override;

    void setSystemBindAccount() override;
    void onClickAccount() override;
    void onPanelSystemClickRelogin() override;

    void panelHomeInitComplete() override;
    void exchangeGoods(const SInpourPPBillInfo& billInfo) override;
    void onInpourSuccess() override;
    void finishExchange(const std::string& transactionId, const std::string& productId) override;

    // A purchase is paid and waits to be credited. The server gets the shop's words as they are. Only who has
    // just paid waits for it: what the shop repeats at each login must not hold the player up.
    void googleplayPurchaseVerify(const std::string& purchaseInfo);

  private:
    std::shared_ptr<PanelCover> cover() const;  // null until it is first shown
    void showLoginView();
    bool tellsOfForgetting() const;
    void forgetLogin();

    std::string tempAccount_, tempPassword_;  // as last entered
    bool isPaying_ = false;                   // since the last login
};

}  // namespace talvek
