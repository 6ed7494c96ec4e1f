/*
 * Drives the system screen: its buttons, the settings and the binding of a game to an e-mail
 * account. The constructor registers the events of the entries table, and showIndex draws the same
 * entries with their current visibility. Settings are applied to the running game first and then
 * written to Properties. A binding takes two round trips: onBind sends the first request, and
 * onBindResponse takes the account over locally and sends the second. The second answer completes
 * the binding, or a failure puts the old account back. binding_ carries the state between these
 * steps.
 */
#include "talvek/system/system_module.h"

#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/properties.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/game_util.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/handbook/handbook_module.h"
#include "talvek/login/account_manager.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/system.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/platform/wyrta_toolkit_manager.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/system/more_game_data.h"
#include "talvek/text/join_words.h"
#include "talvek/ui/account/panel_bind_account.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/system/panel_system.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

namespace {

using BindAnswer = SSystemBindAccountResponse;

// Texts for the answers that refuse a binding. The two successful statuses are handled in
// onBindResponse before this table is asked.
const StatusTable bindRefusals(
    StringTable::SYSTEM_MSG_TITLE_BIND_ACCOUNT,
    {
        {BindAnswer::STATUS_FAIL_EMAIL_EXIST, StringTable::SYSTEM_ERROR_EMAIL_ALREADY_EXISTS},
        {BindAnswer::STATUS_FAIL_EMAIL_NULL, StringTable::SYSTEM_ERROR_EMAIL_NULL},
        {BindAnswer::STATUS_FAIL_PASSWORD_NULL, StringTable::SYSTEM_ERROR_PASSWORD_NULL},
        {BindAnswer::STATUS_FAIL_EMAIL_ERROR, StringTable::SYSTEM_ERROR_WRONG_EMAIL},
        {BindAnswer::STATUS_FAIL_PASSWORD_ERROR, StringTable::SYSTEM_ERROR_WRONG_PASSWORD},
        {BindAnswer::STATUS_FAIL_ALREADY_BIND, StringTable::SYSTEM_ERROR_ALREADY_BIND},
        {BindAnswer::STATUS_FAIL_OTHER_ERROR, StringTable::SYSTEM_ERROR_OTHER_ERROR},
    });

constexpr Screen<PanelSystem> systemScreen(UiConstant::PANEL_SYSTEM);

// If the bind panel is missing or of another type, the cast gives null and nothing happens.
void enableShownBindButton(bool enabled) {
    if (const auto panel = std::dynamic_pointer_cast<PanelBindAccount>(UIMain::instance().panelBindAccount()))
        panel->setBindEnabled(enabled);
}

// With no account remembered, the page is given false and an empty text.
void showRememberedAccount() {
    const auto account = AccountManager::instance().accountId();
    systemScreen.ensureOpen().systemAccountBind().setBindStatus(account.has_value(), account.value_or(""));
}

// The ending is for words that don't come from the string table, such as the bound e-mail address.
void tellOfBinding(std::string_view key, const std::string& ending = {}) {
    const auto& texts = StringTable::inst();
    ConfirmModule::instance().showSimpleConfirmPanel(texts.getStr(StringTable::SYSTEM_MSG_TITLE_BIND_ACCOUNT),
                                                     joinWords({texts.getStr(key), ending}));
}

// ---------------------------------------------------------------- the buttons

void showAnnouncement() {
    systemScreen.open().showSystemAnnouncement().setFile("swfs/announcement.clip");
}

void showSettings() {
    // The switches are set from the running managers and not from Properties, so the page shows
    // what is in effect.
    auto& page = systemScreen.ensureOpen().showSystemSettings();
    page.setMusicOnOff(SoundManager::instance().getMusicSetting());
    page.setSoundOnOff(SoundManager::instance().getSoundSetting());
    page.setPictureQuality(GameMain::instance().quality());
}

void showGuides() {
    systemScreen.ensureOpen().showSystemGuides().setFile(GameUtil::pageFile("misc", "manual"));
}

void showMoreGames() {
    // Asked again here, because isOn decides only whether the button is visible, while the event
    // is registered in either case.
    if (!ProjectSettingManager::instance().moreGameEnabled) return;
    systemScreen.open(UIMain::Bars::none)
        .showSystemMoreGame()
        .initData(MoreGameManager::instance().readMapUiData());
}

// The buttons of the first page, which SystemIndex lays out in content/ui/system.xml.
struct Entry {
    const char* button;
    const char* event;  // that a tap raises
    void (*open)();     // null where another module hears the event
    // Evaluated each time showIndex runs, so a changed project setting takes effect when the index
    // is next drawn.
    bool (*isOn)() = [] { return true; };
};
constexpr Entry entries[] = {
    {"btn_announcement", PanelSystem::EVENT_ANNOUNCEMENT, &showAnnouncement},
    {"btn_account_binding", PanelSystem::EVENT_ACCOUNT,
     [] { GameMain::instance().platformManager().onClickAccount(); }},
    {"btn_system_settings", PanelSystem::EVENT_SETTINGS, &showSettings},
    {"btn_exchange_code", PanelSystem::EVENT_PANEL_SYSTEM_CLICK_SYSTEM_EXCHANGECODE, nullptr,
     [] { return !ProjectSettingManager::instance().giftKeyDisable; }},
    {"btn_system_guides", PanelSystem::EVENT_GUIDES, &showGuides},
    {"btn_hand_book", PanelSystem::EVENT_HAND_BOOK, [] { HandBookModule::instance().showHandBookPanel(); },
     [] { return !ProjectSettingManager::instance().handbookDisable; }},
    {"btn_system_more_game", PanelSystem::EVENT_MORE_GAME, &showMoreGames,
     [] { return ProjectSettingManager::instance().moreGameEnabled; }},
};

void showIndex(PanelSystem& panel) {
    auto& index = panel.showSystemIndex();
    for (const auto& entry : entries) {
        index.setBtnEvent(entry.button, entry.event);
        // The state comes first and the button second here, the reverse of setBtnEvent, which
        // starts with the button.
        index.setBtnIsVisible(entry.isOn(), entry.button);
    }
    index.refreshBtn();
}

}  // namespace

TALVEK_MODULE(SystemModule)

SystemModule::SystemModule() {
    // Events are registered for hidden buttons too, since visibility is settled later, in
    // showIndex.
    for (const auto& entry : entries) {
        if (entry.open) addCallback(entry.event, entry.open);
    }
    addCallback(PanelSystem::EVENT_BACK_INDEX, [] { showIndex(systemScreen.ensureOpen()); });
    // The way back from the other games opens the screen anew through showPanel, because
    // showMoreGames has opened it with Bars::none. The plain way back above stays within the open
    // screen.
    addCallback(PanelSystem::EVENT_MORE_GAME_BACK, &SystemModule::showPanel);
    addCallback(PanelSystem::EVENT_MUSIC, &SystemModule::onMusic);
    addCallback(PanelSystem::EVENT_SOUND, &SystemModule::onSound);
    addCallback(PanelSystem::EVENT_QUALITY, &SystemModule::onQuality);
    addCallback(PanelSystem::EVENT_RELOGIN,
                [] { GameMain::instance().platformManager().onPanelSystemClickRelogin(); });
    addCallback(PanelSystem::EVENT_ACCOUNT_BIND, [] { UIMain::instance().showBindAccountLayer(); });
    addCallback(PanelBindAccount::EVENT_BIND, &SystemModule::onBind);
    addCallback(PanelBindAccount::EVENT_BACK, [] { UIMain::instance().hideBindAccountLayer(); });
    addCallback(MessageType::S_SYSTEM_BIND_ACCOUNT_RESPONSE, &SystemModule::onBindResponse);
    addCallback(MessageType::S_SYSTEM_COMMON_CONFIRM, &SystemModule::onNotice);
}

void SystemModule::init() {
    // The bind button is enabled only while no account is remembered.
    enableShownBindButton(!AccountManager::instance().accountId());
}

void SystemModule::showPanel() {
    showIndex(systemScreen.open());
}

void SystemModule::onNotice(const SSystemCommonConfirm& notice) {
    ConfirmModule::instance().showSimpleConfirmPanel(notice.title, notice.description);
}

// ---------------------------------------------------------------- settings

void SystemModule::onMusic(const SystemSettingsEvent& event) {
    // The sound changes first, then the switch on the page. The stored setting follows with
    // Flush::now, so it doesn't wait for a later write.
    SoundManager::instance().changeMusicSystemSetting(event.status);
    systemScreen.ensureOpen().systemSettings().setMusicOnOff(event.status);
    Properties::instance().setProperty(SoundManager::MUSIC_SETTING, event.status, Properties::Flush::now);
}

// Works like onMusic but under its own key, so the two switches stay independent of each other.
void SystemModule::onSound(const SystemSettingsEvent& event) {
    SoundManager::instance().changeSoundSystemSetting(event.status);
    systemScreen.ensureOpen().systemSettings().setSoundOnOff(event.status);
    Properties::instance().setProperty(SoundManager::SOUND_SETTING, event.status, Properties::Flush::now);
}

void SystemModule::onQuality(const SystemSettingsEvent& event) {
    const int before = GameMain::instance().quality();
    // Choosing the current quality again writes nothing and shows no notice.
    if (event.quality == before) return;
    GameMain::instance().setQuality(event.quality);
    Properties::instance().setProperty(Constant::PROPERTIES_KEY_QUALITY, event.quality,
                                       Properties::Flush::now);

    // Battles choose their frame rate once a run, and only high quality has the higher one.
    if (before != Constant::QUALITY_TYPE_HIGH && event.quality != Constant::QUALITY_TYPE_HIGH) return;
    // From here on exactly one of the old and the new quality is high, as equal values have
    // returned at the top. A change between two lower qualities has been applied and saved, and
    // needs no notice.
    const bool canRestart = Utility::isAndroid();
    auto notice = ConfirmUiData::ofTexts(
        StringTable::SYSTEM_MSG_TITLE_QUALITY_MODIFY,
        canRestart ? StringTable::SYSTEM_MSG_QUALITY_ANDROID_TIPS : StringTable::SYSTEM_MSG_QUALITY_IOS_TIPS);
    // On Android the player can restart at once or later; elsewhere the notice gets no handlers
    // and just informs. The new quality is already saved, so the choice of later has nothing to
    // do.
    if (canRestart) {
        notice.yesCallBack = {this, "restart", [] { WyrtaToolkitManager::gameReboot(); }};
        notice.noCallBack = {this, "later", [] {}};
    }
    ConfirmModule::instance().showConfirmPanel(notice);
}

// ---------------------------------------------------------------- the account

void SystemModule::showAccountPanel() {
    // The page has to be shown before showRememberedAccount can set its state.
    systemScreen.open().showSystemAccountBind();
    showRememberedAccount();
}

void SystemModule::showAccountBound(const std::string& account) {
    systemScreen.ensureOpen().systemAccountBind().setBindStatus(true, account);
}

// Both requests carry the same e-mail and digest, so the two steps speak of the same account.
// binding_ must be set: onBind fills it just before the call, and onBindResponse returns early
// without it.
template <class Request>
void SystemModule::sendBinding() {
    Request request;
    request.email = binding_->email;
    request.password = binding_->digest;
    NetMessageHelper::sendMsg(request, {this, &SystemModule::endBinding});
}

void SystemModule::onBind(const AccountBindEvent& event) {
    // Compared before anything is stored or sent, so a typing slip leaves binding_ untouched.
    if (event.password != event.comfirmPassword)
        return tellOfBinding(StringTable::SYSTEM_ERROR_INCONSISTENT_PASSWORD);
    // CMsgLogin is borrowed for its encrypt, so the digest is made in the same way as for that
    // message. The typed password is kept beside it, because setLocalAccountIdPassword is given
    // that one and not the digest.
    CMsgLogin login;
    login.account = event.email;
    login.passwd = event.password;
    login.encrypt();
    binding_ = Binding{.email = event.email, .typedPassword = event.password, .digest = login.passwd};
    sendBinding<CSystemBindAccountRequest>();
}

void SystemModule::onBindResponse(const SSystemBindAccountResponse& answer) {
    // The button is released for every answer, even one that no binding is waiting for.
    enableShownBindButton(true);
    if (!binding_) return;
    // This path returns without endBinding, because the second request and its answer still need
    // binding_.
    if (answer.status == BindAnswer::STATUS_CHECK_SUCCESS) {
        // Taken over already now: the second answer may be lost after the server has made the change.
        takeAccountOver();
        return sendBinding<CSystemBindAccountModifyComfirm>();
    }
    if (answer.status == BindAnswer::STATUS_MODIFY_SUCCESS) {
        tellOfBinding(StringTable::SYSTEM_MSG_BIND_ACCOUNT_SUCCESS, binding_->email);
        takeAccountOver();
        UIMain::instance().hideBindAccountLayer();
    } else {
        // Only a negative status after a takeover restores the old account. When the first request
        // is refused, replaced is still empty, as nothing has changed locally. Another
        // unsuccessful status of 0 or more just gets its text.
        if (answer.status < 0 && binding_->replaced) putAccountBack(*binding_->replaced);
        bindRefusals.tell(answer.status);
    }
    // Has to be last: the message, the takeover and the restore above all read binding_, and
    // putAccountBack holds a reference into it.
    endBinding();
}

void SystemModule::takeAccountOver() {
    const auto& accounts = AccountManager::instance();
    // Filled once per binding. A successful binding comes through here twice, and the second pass
    // would otherwise record the new account as the old one, leaving nothing to go back to.
    if (!binding_->replaced) binding_->replaced = Credentials{accounts.accountId(), accounts.password()};
    GameMain::instance().platformManager().setLocalAccountIdPassword(binding_->email,
                                                                     binding_->typedPassword);
    // Comes after the platform manager has been given the new credentials, so that the login
    // module reads those and not the former ones.
    LoginModule::instance().readAccount();
    showAccountBound(binding_->email);
}

void SystemModule::putAccountBack(const Credentials& old) {
    // The account alone decides which way to go. Without a former account there is nothing to
    // write back, so the new one is forgotten. The former password is handed on as the optional it
    // is, even if it's empty.
    if (old.account) {
        GameMain::instance().platformManager().setLocalAccountIdPassword(*old.account, old.password);
    } else {
        AccountManager::instance().forgetAccount();
    }
    LoginModule::instance().readAccount();
    // Asks for the remembered account again, since there may be none now, whereas takeAccountOver
    // can show the e-mail of the binding directly.
    showRememberedAccount();
}

}  // namespace talvek
