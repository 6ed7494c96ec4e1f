/*
 * Logs the player in over the game's link and decides where he lands. `msgLogin` is filled from
 * the remembered account, a typed one or the device id; connectServer opens the link if needed,
 * and onConnected sends the message. The answer leads to a refusal, or through enter to
 * takePlayer, createPlayer or returnToCover. `place_`, `isFirstTimeLogin_` and `isKickedout_` last
 * from one login to the next and tell a mere reconnection from a new entry. By them the requests
 * that wait in the link are either sent on or thrown away.
 */
#include "talvek/login/login_module.h"

#include <sys/utsname.h>

#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/activity/activity_data.h"
#include "talvek/battle/fight_module.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/core/util/guid.h"
#include "talvek/core/util/properties.h"
#include "talvek/game/connection_notices.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/home/home_module.h"
#include "talvek/login/account_manager.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/platform/umeng_manger_shell.h"
#include "talvek/pregame/pre_game_module.h"
#include "talvek/server/server_data.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/system/system_module.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/pregame/login_event.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"
#include "talvek/user/user_data.h"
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

}  // namespace

TALVEK_LASTING_MODULE(LoginModule)

LoginModule::LoginModule() {
    addCallback(MessageType::S_LOGIN_RESPONSE, &LoginModule::onLoginResponse);
    addCallback(MessageType::S_LOGIN_DISCONNET, &LoginModule::onLoginKickout);
    addCallback(MessageType::S_FORCE_RE_LOGIN, &LoginModule::onForceReLogin);
    addCallback(UiConstant::EVENT_PANEL_LOGIN_SUBMIT, &LoginModule::onUIBtnLoginClicked);

    platform().readDeviceID();

    // Zeroed, so that a failing uname leaves empty texts instead of garbage.
    utsname system{};
    uname(&system);
    const auto& stage = stage::World::current().get<stage::Stage>();
    msgLogin.os = system.sysname;
    // The release follows the prefix: 6.1.0 on a desktop becomes "LNX 6.1.0".
    msgLogin.runtimeVersion = std::string(Utility::isAndroid() ? "AND " : "LNX ") + system.release;
    msgLogin.dpi = static_cast<int32_t>(stage.dotsPerInch());
    // Fractions are cut off, so a stage of 1920.5 by 1080 is sent as "1920*1080".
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
    // If either part is missing, both are read anew. A complete pair from an earlier login is used
    // again as it is.
    if (msgLogin.account.empty() || msgLogin.passwd.empty()) readAccount();
    connectServer();
}

void LoginModule::readAccount() {
    auto& accounts = AccountManager::instance();
    const auto account = accounts.accountId(), password = accounts.password();
    // Cleared before the choice below, so that a login by device doesn't carry half of an old
    // account.
    msgLogin.clearAccountAndPassword();
    // An account without its password isn't enough and falls through to the login by device.
    if (account && password) {
        msgLogin.account = *account;
        msgLogin.passwd = *password;
        return platform().encryptPassword(msgLogin);
    }
    // The device itself is the account.
    if (msgLogin.deviceId.empty()) {
        // An id that is already in the message wins, then the stored one, then a new one. A new
        // one is stored, so that the next start finds the same player again.
        const auto deviceId = accounts.localDeviceId();
        msgLogin.deviceId = deviceId ? *deviceId : GUID::createGUID();
        if (!deviceId) {
            platform().setLocalAccountIdPassword("", std::nullopt);
            accounts.setDeviceId(msgLogin.deviceId);
        }
    }
    msgLogin.encryptDevicePassword();
}

void LoginModule::onUIBtnLoginClicked(LoginEvent& event) {
    msgLogin.account = event.account;
    msgLogin.passwd = event.passwd;
    platform().encryptPassword(msgLogin);
    connectServer();
}

// ---------------------------------------------------------------- the connection

void LoginModule::connectServer() {
    // On an open link there is no server to choose or check, and the login is just sent again.
    if (link().isConnected()) {
        // In the game, the login only tells what a battle has brought.
        if (place_ != Place::game) UIMain::instance().showConnectingAnimation();
        return onConnected();
    }
    const auto& servers = ServerManager::instance();
    const auto server = servers.readLastLoginServerData();
    msgLogin.serverId = server ? server->id : "";
    msgLogin.cdnUrl = servers.currentCdnUrl;
    // Without a last server, the id stays empty and the connection is tried all the same. Only a
    // server known to be under maintenance leads to the question below.
    if (!server || server->status != Constant::STATUS_MAINTAIN) return connect();

    auto question = ConfirmUiData::ofTexts(StringTable::LOGIN_ERROR_TITLE_STATUS_MAINTAIN,
                                           StringTable::LOGIN_ERROR_TITLE_STATUS_MAINTAIN_MSG);
    // Goes to connect and not to connectServer, which would ask the same question again.
    question.yesCallBack = {this, &LoginModule::connect};
    // Whoever stays behind gets no connection, so a battle that waits for its next wave couldn't
    // go on and is given up.
    question.backCallBack = {this, "stay", [] {
                                 auto& fight = FightModule::instance();
                                 if (fight.awaitsWave()) fight.abandonFight();
                             }};
    ConfirmModule::instance().showConfirmBtnPanel(question);
}

void LoginModule::connect() {
    UIMain::instance().showConnectingAnimation();
    const auto server = GameMain::instance().serverInfo();
    link().connect(server.serverIP, server.serverPort);
}

void LoginModule::onConnected() {
    // A wait from an earlier attempt has to end first. Otherwise its id would be overwritten
    // below, and its watchdog could no longer be removed.
    endLoginWait();
    link().sendMsg(msgLogin);
    loginWait_ = NetMessageHelper::startConnectWatchDog(NetMessageHelper::noOverlay);
}

void LoginModule::endLoginWait() {
    if (loginWait_ == 0) return;
    // 0 means that nobody waits. The field is cleared before the call, so ending the wait twice
    // does no harm. The overlay is kept, because the callers decide when the animation goes.
    NetMessageHelper::removeConnectWatchDog(std::exchange(loginWait_, 0), NetMessageHelper::Overlay::keep);
}

void LoginModule::onClosed() {
    // While the link is still trying by itself, the animation is enough and no dialog is needed.
    if (!link().isConnecting()) return showDisconnected();  // only the player can grant more attempts
    UIMain::instance().showConnectingAnimation();
}

void LoginModule::onError() {
    UIMain::instance().hideConnectingAnimation();
    showDisconnected();
}

void LoginModule::showDisconnected() {
    offerAnotherTry(StringTable::GAME_ERROR_TITLE_DISCONNECT, StringTable::GAME_ERROR_MSG_DISCONNECT);
}

void LoginModule::offerAnotherTry(std::string_view title, std::string_view text) {
    auto notice = ConfirmUiData::ofTexts(title, text);
    notice.yesCallBack = {this, &LoginModule::onConfirmClicked};
    // A server that stays out of reach must not keep him from choosing another one.
    if (place_ == Place::cover) notice.backCallBack = {this, "choose", [] {}};
    // Away from the cover there is no way back in this dialog, so trying again is the only answer.
    notice.mustBeAnswered = true;
    ConfirmModule::instance().showConfirmPanel(notice);
}

void LoginModule::onConfirmClicked() {
    // The link has used up its own attempts by now, and connecting again without the reset would
    // leave it none.
    link().resetCounter();
    connectServer();
}

// ---------------------------------------------------------------- the answer

void LoginModule::onLoginResponse(const SLoginResponse& answer) {
    // A refusal is an answer too, so the watchdog is removed before the status is looked at.
    endLoginWait();
    if (answer.systemTime > 0) Utility::setServerTime(answer.systemTime);  // a refusal may come without it
    Properties::instance().setProperty(Constant::LAST_LOGIN_ZONE_ID, answer.zoneId, Properties::Flush::now);
    msgLogin.token = answer.token;

    // True when the login has set off something that still waits, such as a battle being taken up
    // again. The connecting animation then stays on.
    bool isWaiting = false;
    if (answer.stats != SLoginResponse::SUCCESS) {
        refuse(answer.stats);
    } else if (platform().processLoginResponse(answer.loginId)) {
        isWaiting = enter(answer);
    } else {
        // The platform has turned the login down, so the player isn't entered and nothing that
        // follows a login is run.
        return UIMain::instance().hideConnectingAnimation();
    }
    if (!isWaiting) UIMain::instance().hideConnectingAnimation();
    // The place is tested after enter, which may have moved the player into the game or sent him
    // back to the cover.
    if (answer.stats == SLoginResponse::SUCCESS && place_ != Place::cover) processAfterLogin();
}

bool LoginModule::enter(const SLoginResponse& answer) {
    // Comes first, so that a former player is forgotten before anything of the new one is taken
    // in.
    changePlayer(answer.user.get());
    SystemModule::instance().init();
    if (!answer.defaultName.empty()) UserManager::instance().setDefaultName(answer.defaultName);
    ActivityManager::instance().activityOpentime = answer.activityOpentime;
    UmengMangerShell::instance().setPlayerInfo(answer.loginId, 0, 0,
                                               Constant::run().CLIENT_CURRENT_PLATFORM.value_or(""));

    if (!answer.user || isFirstTimeLogin_) Constant::run().GOOGLEPLAY_KEY = answer.googlePlayKey;
    // There are three ways on. A user is taken into the game at the first login, or later if the
    // server doesn't ask for the cover. A later login with `backToLogin` set returns him to the
    // cover. Without a user, one has to be created.
    if (answer.user && (isFirstTimeLogin_ || !answer.backToLogin)) return takePlayer(*answer.user);
    isFirstTimeLogin_ = false;
    answer.user ? returnToCover() : createPlayer();
    return false;
}

// After a mere reconnection the creation goes on where it is; from the cover it begins anew. A lord who was
// confirmed while the line was cut is founded now: the server has just said that there is none.
void LoginModule::createPlayer() {
    isKickedout_ = false;
    // The exchange sets the new place and tests the old one in a single step. Requests wait on
    // only if the creation was already under way.
    if (std::exchange(place_, Place::creation) == Place::creation) return link().flushMsgs();
    link().clearMsgQueue();
    UserModule::instance().showCreateUserUiPanel();
}

// The same id on another server is another player.
void LoginModule::changePlayer(const SUserInfo* user) {
    const ServerInfo server = GameMain::instance().serverInfo();
    // User 42 on port 9000 of a server gets its address followed by ":9000/42". Without a user,
    // the key is empty.
    const std::string key =
        user ? server.serverIP + ":" + std::to_string(server.serverPort) + "/" + user->id : "";
    // With an empty old key there is nobody to forget. A second call for the same user, as enter
    // and takePlayer make, changes nothing, while losing the user altogether counts as a change.
    if (!playerKey_.empty() && playerKey_ != key) GameMain::instance().forgetPlayer();
    playerKey_ = key;
}

bool LoginModule::takePlayer(const SUserInfo& info) {
    changePlayer(&info);
    auto& player = User::instance();
    player.initByMsgData(info);

    const bool isFirst = std::exchange(isFirstTimeLogin_, false);
    // The exchange stands first in this condition and the next, so the field is set whatever the
    // second half says. Being turned away doesn't count while the fight screen is on, as that
    // would pull the player out of his battle.
    const bool wasTurnedAway = std::exchange(isKickedout_, false) && !FightScreen::instance().isOn();
    // He stays on his screen if he was in the game and wasn't turned away. From the cover or the
    // creation, or after a server that was full, he is shown the home screen.
    const bool staysWhereHeIs = std::exchange(place_, Place::game) == Place::game && !wasTurnedAway;
    // -1 in either index means that no battle is left unfinished. Later logins don't look at them,
    // since the running game knows its own battle.
    const bool isResumable = isFirst && info.unfinishedChapterIdx != -1 && info.unfinishedInstIdx != -1;
    auto& fight = FightModule::instance();
    fight.noteUnfinished(info);
    const bool awaitsWave = fight.awaitsWave();

    // What has waited for this login was asked for by a screen or a wave that has gone.
    if (!staysWhereHeIs || awaitsWave) link().clearMsgQueue();
    using Home = HomeModule;
    // Home is set up in each case, but stays hidden for a player who keeps his screen. Guide and
    // news give way to a battle that is about to go on.
    Home::instance().initPanelHome(staysWhereHeIs ? Home::Screen::hidden : Home::Screen::shown,
                                   isResumable ? Home::Guide::none : Home::Guide::starts,
                                   isFirst && !isResumable ? Home::News::shown : Home::News::none);
    player.setEnergy(player.energy());  // against the maximum, which is only known now
    player.startEnergyClock();
    // The order matters: a battle that is taken up again goes before everything else, and the
    // waiting requests are sent only when the player keeps his screen and no battle had to be
    // restarted. The result tells onLoginResponse whether the animation stays.
    if (isResumable || awaitsWave) return fight.resumeBattle();
    if (!staysWhereHeIs) return false;
    if (fight.resumeLostStart()) return true;
    link().flushMsgs();
    return false;
}

void LoginModule::processAfterLogin() {
    stage::World::current().get<UserNotices>().loggedIn();
    platform().serverReconnect();
}

// ---------------------------------------------------------------- refusals

void LoginModule::refuse(std::int32_t status) {
    link().clearMsgQueue();  // what has waited for this login must not go out after some later one
    switch (status) {
        case SLoginResponse::REFUSED_BY_SERVER:
            return refuseForNow(StringTable::LOGIN_ERROR_TITLE_REFUSED_BY_SERVER,
                                StringTable::LOGIN_ERROR_MSG_CAN_NOT_LOGIN);
        case SLoginResponse::SERVER_OVERLOAD:
            return refuseForNow(StringTable::LOGIN_ERROR_TITLE_SERVER_FULL,
                                StringTable::LOGIN_ERROR_MSG_SERVER_FULL);
        case SLoginResponse::VERIFY_FAIL:
            return platform().loginVerifyFail();  // it leads back to the cover
        default:
            return refuseForGood(status);
    }
}

void LoginModule::refuseForNow(std::string_view title, std::string_view text) {
    // The dialog leads back to onConfirmClicked, which connects anew, as the link is closed right
    // after.
    offerAnotherTry(title, text);
    link().disconnect();
    // Makes the next takePlayer show the home screen instead of leaving him where he was, unless a
    // battle is on.
    isKickedout_ = true;
}

void LoginModule::refuseForGood(std::int32_t status) {
    static const std::map<std::int32_t, std::string_view> reasons{
        {SLoginResponse::WRONG_PASSWD, StringTable::LOGIN_ERROR_MSG_WRONG_PASSWORD},
        {SLoginResponse::WRONG_ACCOUNT, StringTable::LOGIN_ERROR_MSG_WRONG_ACCOUNT},
        {SLoginResponse::WRONG_USER, StringTable::LOGIN_ERROR_MSG_WRONG_USER},
        {SLoginResponse::WRONG_REPEAT_LOGIN, StringTable::LOGIN_ERROR_MSG_MULTIPLE_LOGIN},
    };
    // In the game, the open connection of somebody who isn't logged in would leave each request unanswered.
    // Closed, it makes the next one log in first.
    if (place_ != Place::cover) link().disconnect();
    // After this refusal no wave will come, so a battle that waits for one is given up.
    if (FightModule::instance().awaitsWave()) FightModule::instance().abandonFight();

    const auto reason = reasons.find(status);
    // A status outside the table gets no dialog. The link and the battle have been dealt with
    // above by then.
    if (reason == reasons.end()) return;
    auto notice = ConfirmUiData::ofTexts(StringTable::LOGIN_ERROR_TITLE_FAILED, reason->second);
    // Typing again can only mend a wrong name or password, and the form for it is offered on the
    // cover alone.
    const bool isMistyped = status == SLoginResponse::WRONG_PASSWD || status == SLoginResponse::WRONG_ACCOUNT;
    if (isMistyped && place_ == Place::cover)
        notice.yesCallBack = {this, "enter it again", [] { platform().onPanelCoverLoginBtnClick(); }};
    ConfirmModule::instance().showConfirmPanel(notice);
}

// ---------------------------------------------------------------- back to the cover

// The session is over at once: a request that some screen or timer still sends would log the player in again
// behind the dialog, and throw out whoever has taken his place.
void LoginModule::showEndOfSession(std::string_view title, std::string_view text, LogOut logout) {
    NetMessageHelper::dropAll();
    link().shut();
    UIMain::instance().hideConnectingAnimation();  // it may have been trying to reconnect
    auto notice = ConfirmUiData::ofTexts(title, text);
    // `logout` is copied into the handler, because the player answers after this method has
    // returned.
    notice.yesCallBack = {this, "to the cover", [=, this] { returnToCover(logout); }};
    notice.mustBeAnswered = true;
    ConfirmModule::instance().showConfirmPanel(notice);
}

void LoginModule::onLoginKickout(const SLoginDisconnet& notice) {
    const bool isElsewhere = notice.code == SLoginDisconnet::KICK_BY_OTHER_USER_LOGIN;
    // Here the player is logged out of the platform as well. After a forced new login he isn't, so
    // his account stays at hand on the cover.
    showEndOfSession(StringTable::LOGIN_ERROR_TITLE_KICKED_OUT_BY_SERVER,
                     isElsewhere ? StringTable::LOGIN_ERROR_KICK_BY_OTHER_USER_LOGIN
                                 : StringTable::LOGIN_ERROR_MSG_KICKED_OUT_BY_SERVER,
                     LogOut::yes);
}

void LoginModule::onForceReLogin(const SForceReLogin&) {
    auto& fight = FightModule::instance();
    if (fight.isInFight()) return fight.setEditorDataUpdateTag();  // it asks when the battle is over
    askToLogInAgain();
}

void LoginModule::askToLogInAgain() {
    showEndOfSession(StringTable::BONUS_MSG_TITLE_COMMON, StringTable::PREMIUM_EDITOR_DATA_MODIFY,
                     LogOut::no);
}

void LoginModule::returnToCover(LogOut logout) {
    // Set before the steps below, so that whatever they call in this module already finds the
    // player on the cover.
    place_ = Place::cover;
    FightModule::instance().forceLeaveFight();
    NetMessageHelper::dropAll();
    link().shut();
    UIMain::instance().hideConnectingAnimation();  // he may have been waiting for a connection
    clearGuideLayer();
    UIMain::instance().closeChoices();
    auto& sounds = SoundManager::instance();
    // Result music that is still waiting for its moment would otherwise start over the background
    // music.
    sounds.stopDelayPlay(SoundManager::MUSIC_RESULT);
    sounds.play(SoundManager::MUSIC_BG, true);
    if (logout == LogOut::yes) platform().onPanelCoverLogoutBtnClick();
    PreGameModule::instance().checkPlatformDataVersion();  // last, because it hides the cover's buttons
}

void LoginModule::clearGuideLayer() {
    auto& ui = UIMain::instance();
    ui.hideAllGuide();
    ui.hidePanelNPCChatBox();
}

}  // namespace talvek
