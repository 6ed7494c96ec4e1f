#include "talvek/login/login_module.h"

#include <sys/utsname.h>

#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/activity/activity_data.h"
#include "talvek/artofwar/art_of_war_module.h"
#include "talvek/battle/fight_module.h"
#include "talvek/bonus/bonus_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/core/util/guid.h"
#include "talvek/core/util/properties.h"
#include "talvek/fragments/fragments_module.h"
#include "talvek/game/connection_notices.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/main_module.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/hero/hero_detail_module.h"
#include "talvek/home/home_module.h"
#include "talvek/login/account_manager.h"
#include "talvek/lottery/lottery_module.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/platform/umeng_manger_shell.h"
#include "talvek/pregame/pre_game_module.h"
#include "talvek/randomShop/random_shop_module.h"
#include "talvek/server/server_data.h"
#include "talvek/store/store_module.h"
#include "talvek/system/system_module.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/pregame/login_event.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/ui_main_bottom.h"
#include "talvek/user/user.h"
#include "talvek/user/user_module.h"
#include "talvek/user/user_notices.h"

namespace talvek {
namespace {

IPlatformManager& platform() {
    return GameMain::instance().platformManager();
}

TCPLink& link() {
    return GameMain::instance().link();
}

std::shared_ptr<UIMainBottom> bottomBar() {
    return UIMain::instance().getPanel<UIMainBottom>(UiConstant::UIMAIN_BOTTOM);
}

void selectHomeTab() {
    if (bottomBar()) MainModule::instance().setBtnSelected(UiConstant::EVENT_UIBOTTOM_SHOW_HOME);
}

}  // namespace

TALVEK_LASTING_MODULE(LoginModule)

LoginModule::LoginModule() {
    addCallback(MessageType::S_LOGIN_RESPONSE, &LoginModule::onLoginResponse);
    addCallback(MessageType::S_LOGIN_DISCONNET, &LoginModule::onLoginKickout);
    addCallback(MessageType::S_FORCE_RE_LOGIN, &LoginModule::onForceReLogin);
    addCallback(UiConstant::EVENT_PANEL_LOGIN_SUBMIT, &LoginModule::onUIBtnLoginClicked);

    platform().readDeviceID();

    utsname system{};
    uname(&system);
    const auto& stage = stage::World::current().get<stage::Stage>();
    msgLogin.os = system.sysname;
    msgLogin.runtimeVersion = std::string(Utility::isAndroid() ? "AND " : "LNX ") + system.release;
    msgLogin.dpi = static_cast<int32_t>(stage.dotsPerInch());
    msgLogin.resolution = std::to_string(int(stage.width())) + "*" + std::to_string(int(stage.height()));
}

void LoginModule::initModule(DisplayBase& ui) {
    Module::initModule(ui);
    link().cbConnected = {this, &LoginModule::onConnected};
    link().cbClosed = {this, &LoginModule::onClosed};
    link().cbError = {this, &LoginModule::onError};

    stage::World::current().get<ConnectionNotices>().askToReconnect = {this, &LoginModule::showDisconnected};
}

// ---------------------------------------------------------------- the request

void LoginModule::onDeviceIDRead(const std::string& uuid, const std::string& verifyCode) {
    msgLogin.deviceId = uuid;
    msgLogin.verifyCode = verifyCode;
    msgLogin.encryptDevicePassword();
}

void LoginModule::onUICoverClicked() {
    auto& accounts = AccountManager::instance();
    if (!msgLogin.account.empty() && !msgLogin.passwd.empty()) return connectServer();
    const auto account = accounts.accountId(), password = accounts.password();
    if (account && password) {
        msgLogin.account = *account;
        msgLogin.passwd = *password;
        platform().encryptPassword(msgLogin);
        return connectServer();
    }
    if (msgLogin.deviceId.empty() && msgLogin.account.empty()) {
        const auto deviceId = accounts.localDeviceId();
        msgLogin.deviceId = deviceId ? *deviceId : GUID::createGUID();
        if (!deviceId) {
            platform().setLocalAccountIdPassword(msgLogin.account, std::nullopt);
            accounts.setDeviceId(msgLogin.deviceId);
        }
    }
    msgLogin.encryptDevicePassword();
    connectServer();
}

void LoginModule::onUIBtnLoginClicked(LoginEvent& event) {
    msgLogin.account = event.account;
    msgLogin.passwd = event.passwd;
    platform().encryptPassword(msgLogin);
    connectServer();
}

// ---------------------------------------------------------------- the connection

void LoginModule::connectServer() {
    if (link().isConnected()) return onConnected();
    const auto& servers = ServerManager::instance();
    const auto server = servers.readLastLoginServerData();
    msgLogin.serverId = server ? server->id : "";
    msgLogin.cdnUrl = servers.currentCdnUrl;
    if (!server || server->status != Constant::STATUS_MAINTAIN) return connect();

    auto question = ConfirmUiData::ofTexts(StringTable::LOGIN_ERROR_TITLE_STATUS_MAINTAIN,
                                           StringTable::LOGIN_ERROR_TITLE_STATUS_MAINTAIN_MSG);
    question.yesCallBack = {this, &LoginModule::connect};
    question.backCallBack = {this, "stay", [] {}};
    ConfirmModule::instance().showConfirmBtnPanel(question);
}

void LoginModule::connect() {
    UIMain::instance().showConnectingAnimation();
    const auto server = GameMain::instance().serverInfo();
    link().connect(server.serverIP, server.serverPort);
}

void LoginModule::onConnected() {
    endLoginWait();
    link().sendMsg(msgLogin);
    loginWait_ = NetMessageHelper::startConnectWatchDog(NetMessageHelper::noOverlay);
}

void LoginModule::endLoginWait() {
    if (loginWait_ == 0) return;
    NetMessageHelper::removeConnectWatchDog(std::exchange(loginWait_, 0), NetMessageHelper::Overlay::keep);
}

void LoginModule::onClosed() {
    if (!link().isConnecting()) return showDisconnected();  // only the player can grant more attempts
    UIMain::instance().showConnectingAnimation();
}

void LoginModule::onError() {
    UIMain::instance().hideConnectingAnimation();
    showDisconnected();
}

void LoginModule::showDisconnected() {
    auto notice = ConfirmUiData::ofTexts(StringTable::GAME_ERROR_TITLE_DISCONNECT,
                                         StringTable::GAME_ERROR_MSG_DISCONNECT);
    notice.yesCallBack = {this, &LoginModule::onConfirmClicked};
    ConfirmModule::instance().showConfirmPanel(notice);
}

void LoginModule::onConfirmClicked() {
    link().resetCounter();
    connectServer();
}

// ---------------------------------------------------------------- the answer

void LoginModule::onLoginResponse(const SLoginResponse& answer) {
    endLoginWait();
    Utility::setServerTime(answer.systemTime);
    Properties::instance().setProperty(Constant::LAST_LOGIN_ZONE_ID, answer.zoneId, Properties::Flush::now);
    msgLogin.token = answer.token;

    bool isWaiting = false;
    if (answer.stats != SLoginResponse::SUCCESS) {
        refuse(answer.stats);
    } else if (platform().processLoginResponse(answer.loginId)) {
        isWaiting = enter(answer);
    } else {
        return UIMain::instance().hideConnectingAnimation();
    }
    if (!isWaiting) UIMain::instance().hideConnectingAnimation();
    if (answer.stats == SLoginResponse::SUCCESS) processAfterLogin();
}

bool LoginModule::enter(const SLoginResponse& answer) {
    const bool hadPlayer = hasPlayer();
    changePlayer(answer.user.get());
    SystemModule::instance().init();
    if (!answer.defaultName.empty()) UserManager::instance().setDefaultName(answer.defaultName);
    ActivityManager::instance().activityOpentime = answer.activityOpentime;
    UmengMangerShell::instance().setPlayerInfo(answer.loginId, 0, 0,
                                               Constant::run().CLIENT_CURRENT_PLATFORM.value_or(""));

    const bool isFirst = std::exchange(isFirstTimeLogin_, false);
    if (!answer.user || isFirst) Constant::run().GOOGLEPLAY_KEY = answer.googlePlayKey;
    if (!answer.user) {
        createPlayer();
    } else if (isFirst) {
        return enterGame(*answer.user);
    } else if (answer.backToLogin) {
        goBackToLogin();
    } else if (!hadPlayer) {  // he was created, but the answer got lost with the connection
        return enterGame(*answer.user);
    } else {
        return comeBack(*answer.user);
    }
    return false;
}

// After a mere reconnection the creation goes on where it is; from the cover it begins anew.
void LoginModule::createPlayer() {
    link().clearMsgQueue();
    const bool isFromCover = std::exchange(isForceRefresh, false);
    isKickedout_ = false;
    if (userCreateing && !isFromCover) return;
    userCreateing = true;
    UserModule::instance().showCreateUserUiPanel();
}

// The same id on another server is another player.
void LoginModule::changePlayer(const SUserInfo* user) {
    const ServerInfo server = GameMain::instance().serverInfo();
    const std::string key =
        user ? server.serverIP + ":" + std::to_string(server.serverPort) + "/" + user->id : "";
    if (!playerKey_.empty() && playerKey_ != key) GameMain::instance().forgetPlayer();
    playerKey_ = key;
}

void LoginModule::fillPlayer(const SUserInfo& user) {
    changePlayer(&user);
    User::instance().initByMsgData(user);
}

bool LoginModule::enterGame(const SUserInfo& info) {
    fillPlayer(info);
    link().clearMsgQueue();
    userCreateing = isForceRefresh = isKickedout_ = false;
    const bool isResumable = info.unfinishedChapterIdx != -1 && info.unfinishedInstIdx != -1;
    using Home = HomeModule;
    HomeModule::instance().initPanelHome(Home::Screen::shown,
                                         isResumable ? Home::Guide::none : Home::Guide::starts,
                                         isResumable ? Home::News::none : Home::News::shown);
    auto& player = User::instance();
    player.setEnergy(player.energy());  // against the maximum, which is only known now
    player.startEnergyClock();
    return isResumable && FightModule::instance().resumeBattle(info);
}

void LoginModule::goBackToLogin() {
    selectHomeTab();
    link().disconnect();
    PreGameModule::instance().checkUpdate(GameMain::instance().serverInfo().cdnURL);
    isForceRefresh = true;
    FightScreen::instance().leave();
}

bool LoginModule::comeBack(const SUserInfo& info) {
    fillPlayer(info);
    HomeModule::instance().initPanelHome(HomeModule::Screen::hidden);
    auto& player = User::instance();
    player.setEnergy(player.energy());
    player.startEnergyClock();

    auto& fight = FightModule::instance();
    if (isForceRefresh || isKickedout_) {
        UIMain::instance().showPanel(UiConstant::PANEL_HOME, UIMain::Bars::both);
        link().clearMsgQueue();
        isForceRefresh = isKickedout_ = false;
    } else if (fight.awaitsWave()) {
        link().clearMsgQueue();
        return fight.resumeBattle(info);
    } else {
        link().flushMsgs();
    }
    return false;
}

void LoginModule::refuse(std::int32_t status) {
    static const std::map<std::int32_t, std::string_view> reasons{
        {SLoginResponse::WRONG_PASSWD, StringTable::LOGIN_ERROR_MSG_WRONG_PASSWORD},
        {SLoginResponse::WRONG_ACCOUNT, StringTable::LOGIN_ERROR_MSG_WRONG_ACCOUNT},
        {SLoginResponse::WRONG_USER, StringTable::LOGIN_ERROR_MSG_WRONG_USER},
        {SLoginResponse::WRONG_REPEAT_LOGIN, StringTable::LOGIN_ERROR_MSG_MULTIPLE_LOGIN},
    };
    static const std::map<std::int32_t, std::array<std::string_view, 2>> closedDoors{
        {SLoginResponse::REFUSED_BY_SERVER,
         {StringTable::LOGIN_ERROR_TITLE_REFUSED_BY_SERVER, StringTable::LOGIN_ERROR_MSG_CAN_NOT_LOGIN}},
        {SLoginResponse::SERVER_OVERLOAD,
         {StringTable::LOGIN_ERROR_TITLE_SERVER_FULL, StringTable::LOGIN_ERROR_MSG_SERVER_FULL}},
    };
    link().clearMsgQueue();  // what has waited for this login must not go out after some later one
    if (const auto reason = reasons.find(status); reason != reasons.end()) {
        ConfirmModule::instance().tell(StringTable::LOGIN_ERROR_TITLE_FAILED, reason->second);
    } else if (const auto door = closedDoors.find(status); door != closedDoors.end()) {
        auto notice = ConfirmUiData::ofTexts(door->second[0], door->second[1]);
        notice.yesCallBack = {this, &LoginModule::onConfirmClicked};
        ConfirmModule::instance().showConfirmPanel(notice);
        link().disconnect();
        isKickedout_ = true;
    } else if (status == SLoginResponse::VERIFY_FAIL) {
        isForceRefresh = true;  // it leads back to the cover
        platform().loginVerifyFail();
    }
}

// Those that keep something for as long as a connection lasts, in this order.
void LoginModule::processAfterLogin() {
    stage::World::current().get<UserNotices>().loggedIn();
    LotteryModule::instance().refreshByReconnect();
    BonusModule::instance().refreshByReconnect();
    RandomShopModule::instance().refreshByReconnect();
    StoreModule::instance().refreshByReconnect();
    FragmentsModule::instance().refreshByReconnect();
    HeroDetailModule::instance().refreshByReconnect();
    ArtOfWarModule::instance().refreshByReconnect();
    FightModule::instance().refreshByReconnect();
    platform().serverReconnect();
}

// ---------------------------------------------------------------- back to the cover

void LoginModule::onLoginKickout(const SLoginDisconnet& notice) {
    NetMessageHelper::dropAll();  // or the closing link would put the disconnect dialog in this one's place
    const bool isElsewhere = notice.code == SLoginDisconnet::KICK_BY_OTHER_USER_LOGIN;
    auto news = ConfirmUiData::ofTexts(StringTable::LOGIN_ERROR_TITLE_KICKED_OUT_BY_SERVER,
                                       isElsewhere ? StringTable::LOGIN_ERROR_KICK_BY_OTHER_USER_LOGIN
                                                   : StringTable::LOGIN_ERROR_MSG_KICKED_OUT_BY_SERVER);
    news.yesCallBack = {this, "log out", [this] { forceReLogin(LogOut::yes); }};
    ConfirmModule::instance().showConfirmPanel(news);
}

void LoginModule::onForceReLogin(const SForceReLogin&) {
    auto& fight = FightModule::instance();
    if (fight.isInFight()) return fight.setEditorDataUpdateTag();  // it asks when the battle is over
    askToLogInAgain();
}

void LoginModule::askToLogInAgain() {
    auto news =
        ConfirmUiData::ofTexts(StringTable::BONUS_MSG_TITLE_COMMON, StringTable::PREMIUM_EDITOR_DATA_MODIFY);
    news.yesCallBack = {this, "log in again", [this] { forceReLogin(); }};
    ConfirmModule::instance().showConfirmPanel(news);
}

void LoginModule::forceReLogin(LogOut logout) {
    selectHomeTab();
    FightScreen::instance().leave();
    link().disconnect();
    PreGameModule::instance().checkPlatformDataVersion();
    isForceRefresh = true;
    clearGuideLayer();
    if (logout == LogOut::yes) platform().onPanelCoverLogoutBtnClick();
}

void LoginModule::clearGuideLayer() {
    auto& ui = UIMain::instance();
    ui.hideAllGuide();
    ui.hidePanelNPCChatBox();
}

}  // namespace talvek
