/*
 * Connects login, cover, settings and shop with the accounts remembered on the device and with its
 * billing. A typed account goes through two temporary fields into the shared login message and
 * into AccountManager, which the cover and the check of the login reply read later. For payment,
 * panelHomeInitComplete starts the billing, exchangeGoods opens a purchase,
 * googleplayPurchaseVerify sends its proof to the server, and finishExchange consumes the order.
 */
#include "talvek/platform/google_play_platform_manager.h"

#include "stage/files.h"
#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/core/util/properties.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/inpour/inpour_data.h"
#include "talvek/inpour/inpour_module.h"
#include "talvek/login/account_manager.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/appstore.h"
#include "talvek/msg/inpour.h"
#include "talvek/platform/device_udid_manager.h"
#include "talvek/platform/google_play_ane.h"
#include "talvek/pregame/pre_game_module.h"
#include "talvek/server/server_data.h"
#include "talvek/system/system_module.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/pregame/panel_account_input.h"
#include "talvek/ui/pregame/panel_cover.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"

namespace talvek {

GooglePlayPlatformManager::GooglePlayPlatformManager() {
    // Connected at construction, before panelHomeInitComplete starts the billing, so that
    // purchases left open from an earlier run find a receiver when they are reported again.
    GooglePlayAne::instance().onUncompletePurchase = {this,
                                                      &GooglePlayPlatformManager::googleplayPurchaseVerify};
}

// The result may be null, so the callers here test it before they use the panel.
std::shared_ptr<PanelCover> GooglePlayPlatformManager::cover() const {
    return Screen<PanelCover>(UiConstant::PANEL_COVER).ifKept();
}

// ---------------------------------------------------------------- login

void GooglePlayPlatformManager::readDeviceID() {
    // On a device without the id service the lambda does not run, and the login module hears
    // nothing from here.
    DeviceUDIDManager::instance().requestDeviceUDID(
        {this, "device id", [](const std::string& udid, const std::string& verifyCode) {
             LoginModule::instance().onDeviceIDRead(udid, verifyCode);
         }});
}

void GooglePlayPlatformManager::encryptPassword(CMsgLogin& request) {
    request.encrypt();
}

// Nothing is sent: the account is used by the next login, which makes it known to the server.
void GooglePlayPlatformManager::accountRegist(const std::string& accountId, const std::string& password) {
    accountInputCommit(accountId, password);
    PreGameModule::instance().onRegisterBackClick();
}

void GooglePlayPlatformManager::accountInputCommit(const std::string& accountId,
                                                   const std::string& password) {
    // Both fields have to be filled before platformLoginSuccess, which takes the password from
    // them and remembers them, not its argument, on the device.
    tempAccount_ = accountId;
    tempPassword_ = password;
    platformLoginSuccess(accountId);
    PreGameModule::instance().onReturnPanelCoverFromAccountInput();
}

void GooglePlayPlatformManager::setLocalAccountIdPassword(const std::string& accountId,
                                                          const std::optional<std::string>& password) {
    AccountManager::instance().remember(accountId, password);
}

void GooglePlayPlatformManager::platformLoginSuccess(const std::string& accountId) {
    auto& request = LoginModule::instance().msgLogin;
    request.account = accountId;
    // The message outlives one login attempt. Assigning the typed password again makes encrypt
    // start from that text and not from its own earlier result.
    request.passwd = tempPassword_;
    request.encrypt();

    // The server of the last login wins: with "12" stored, 12 is chosen and readNewServer is not
    // asked. If nothing is stored and there is no new server either, the current choice stays as
    // it was.
    const Value last = Properties::instance().getProperty(Constant::LAST_LOGIN_SERVER_ID);
    if (!last.isNull()) {
        PreGameModule::instance().setCurrentServerInfo(last.text());
    } else if (const auto server = ServerManager::instance().readNewServer()) {
        PreGameModule::instance().setCurrentServerInfo(server->id);
    }
    setLocalAccountIdPassword(tempAccount_, tempPassword_);
}

// Accepts the reply only if it names the account remembered on this device. On a mismatch the
// player is back at the cover before the message appears, and the login request is left untouched.
bool GooglePlayPlatformManager::processLoginResponse(const std::string& loginId) {
    if (AccountManager::instance().accountId().value_or("") != loginId) {
        loginVerifyFail();
        ConfirmModule::instance().tell(StringTable::LOGIN_ERROR_TITLE_FAILED,
                                       StringTable::LOGIN_ERROR_WRONG_ACCOUNT_OR_PASSWORD);
        return false;
    }
    auto& request = LoginModule::instance().msgLogin;
    request.account = loginId;
    request.platformValue.clear();
    return true;
}

void GooglePlayPlatformManager::loginVerifyFail() {
    LoginModule::instance().returnToCover();
}

void GooglePlayPlatformManager::serverReconnect() {
    GooglePlayAne::instance().backGame();
}

// ---------------------------------------------------------------- cover

void GooglePlayPlatformManager::showCurrentAccount() {
    const auto panel = cover();
    if (!panel) return;
    const auto& accounts = AccountManager::instance();
    const std::string account = accounts.accountId().value_or("");
    // Both values must be present and not empty to count as logged in. After forgetLogin the
    // account is still known, but without its password the cover offers the login button again.
    if (!account.empty() && !accounts.password().value_or("").empty()) {
        panel->setCurrentAccount(account);
        panel->showLogoutBtn();
    } else {
        panel->hideCurrentAccount();
        panel->showLoginBtn();
    }
}

void GooglePlayPlatformManager::onUICoverClicked(stage::Callback<void()> delayPreLoad) {
    const auto& accounts = AccountManager::instance();
    // Without a remembered account or password the login panel opens instead, and delayPreLoad is
    // dropped without being called.
    if (!accounts.accountId() || !accounts.password()) return showLoginView();
    LoginModule::instance().onUICoverClicked();
    GlobalTimer::instance().addCallback(std::move(delayPreLoad), 50, GlobalTimer::Repeat::once);
}

void GooglePlayPlatformManager::showLoginView() {
    if (const auto panel = cover()) panel->hideLayerChar();
    auto& ui = UIMain::instance();
    auto& input = ui.getClientPanel<PanelAccountInput>(UiConstant::PANEL_ACCOUNT_INPUT);
    if (stage::Files().exists("clips/logo.clip")) input.setLogoUrl("clips/logo.clip");
    const std::string account = AccountManager::instance().accountId().value_or("");
    if (!account.empty()) input.setAccount(account);
    input.resetPassword();
    input.showForgetful(tellsOfForgetting());
    ui.showPanelAccountInput();
}

// Once on each device that has no keyring.
bool GooglePlayPlatformManager::tellsOfForgetting() const {
    // Asking has a side effect: the first true answer is written at once, so the next call gives
    // false, even after a restart. Call it only when the panel is about to show the notice. A
    // device that keeps passwords writes nothing.
    auto& properties = Properties::instance();
    if (properties.containsProperty(Constant::PROPERTIES_KEY_TOLD_OF_FORGETTING) ||
        AccountManager::instance().keepsPasswords())
        return false;
    properties.setProperty(Constant::PROPERTIES_KEY_TOLD_OF_FORGETTING, true, Properties::Flush::now);
    return true;
}

// The account stays, so that only its password has to be typed the next time.
void GooglePlayPlatformManager::forgetLogin() {
    AccountManager::instance().forgetPassword();
    if (const auto panel = cover()) {
        panel->hideCurrentAccount();
        panel->showLoginBtn();
    }
}

void GooglePlayPlatformManager::onPanelCoverLogoutBtnClick() {
    forgetLogin();
    // The login message holds its own copy of the account and password, which forgetting the
    // stored password does not touch.
    LoginModule::instance().msgLogin.clearAccountAndPassword();
    showCurrentAccount();
}

// ---------------------------------------------------------------- settings

void GooglePlayPlatformManager::setSystemBindAccount() {
    SystemModule::instance().showAccountBound(AccountManager::instance().accountId().value_or(""));
}

void GooglePlayPlatformManager::onClickAccount() {
    SystemModule::instance().showAccountPanel();
    setSystemBindAccount();
}

void GooglePlayPlatformManager::onPanelSystemClickRelogin() {
    forgetLogin();
    LoginModule::instance().returnToCover();
}

// ---------------------------------------------------------------- payment

void GooglePlayPlatformManager::panelHomeInitComplete() {
    // Cleared before init, which can bring up purchases left open earlier. With the flag still
    // set, googleplayPurchaseVerify would take them for the payment in progress.
    isPaying_ = false;
    GooglePlayAne::instance().init(Constant::run().GOOGLEPLAY_KEY.value_or(""),
                                   InpourManager::instance().readGooglePlayInpourIDList());
}

void GooglePlayPlatformManager::exchangeGoods(const SInpourPPBillInfo& billInfo) {
    // Set before pay, so that a report arriving during the call already counts as this payment.
    // The description joins bill and player with a comma: bill "B7" of player "42" gives "B7,42".
    isPaying_ = true;
    GooglePlayAne::instance().pay(billInfo.dataId, billInfo.billNo + "," + User::instance().id);
}

void GooglePlayPlatformManager::googleplayPurchaseVerify(const std::string& purchaseInfo) {
    CGoogleplayUncompletePurchase request;
    request.purchaseInfo = purchaseInfo;
    // A purchase reported outside a payment goes straight over the link, so the player is not held
    // up by an overlay for something not just bought.
    if (!isPaying_) return GameMain::instance().link().sendMsg(request);
    // Left to its time-out, the wait for the store would take away the overlay of this request.
    InpourModule::instance().endWaitForStore();
    NetMessageHelper::sendMsg(request);
}

void GooglePlayPlatformManager::onInpourSuccess() {
    ConfirmModule::instance().tell(StringTable::INPOUR_MSG_TITLE_COMMON,
                                   StringTable::INPOUR_MSG_BUY_CASH_SUCCESS);
}

// Consuming closes the purchase. Without an order id it stays open, and the billing reports it
// again at the next start.
void GooglePlayPlatformManager::finishExchange(const std::string& transactionId, const std::string&) {
    // A refused bill has no order.
    if (!transactionId.empty()) GooglePlayAne::instance().consume(transactionId);
}

}  // namespace talvek
