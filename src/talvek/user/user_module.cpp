/*
 * Leads a new account through the creation of its player. The screen opens with a proposed or
 * random name, its events come back here as callbacks, and the finished choice goes to the server
 * as one request. Success hands the player to LoginModule; a refusal shows its reason and opens
 * the screen again. askedName_ carries the name from the request to that next attempt, and
 * LoginModule's userCreateing() tells whether the creation is still going on.
 */
#include "talvek/user/user_module.h"

#include <map>

#include "stage/text_markup.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/game/game_main.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/login/account_manager.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/user.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/sensitive/sensitive_word_manager.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/user/panel_create_user.h"
#include "talvek/ui/user/user_create.h"
#include "talvek/ui/user/user_create_display_event.h"
#include "talvek/user/user_data.h"

namespace talvek {
namespace {

// A status that isn't listed is still reported, with the title alone and an empty text.
const std::map<std::int32_t, std::string_view> refusals{
    {SUserCreateResponse::ERROR_NAME_IS_NULL, StringTable::USER_ERROR_NAME_NULL},
    {SUserCreateResponse::ERROR_CREATE_FAIL, StringTable::USER_ERROR_CREATE_FAIL},
    {SUserCreateResponse::ERROR_ACCOUNT_NOT_EXIST, StringTable::USER_ERROR_ACCOUNT_NOT_EXISTS},
    {SUserCreateResponse::ERROR_NAME_TOO_LONG, StringTable::USER_ERROR_NAME_TOO_LONG},
};

constexpr Screen<PanelCreateUser> foundingScreen(UiConstant::PANEL_CREATE_USER);

}  // namespace

TALVEK_LASTING_MODULE(UserModule)

UserModule::UserModule() {
    addCallback(MessageType::S_USER_CREASTE_RESPONSE, &UserModule::onUserCreateResponse);
    addCallback(PanelCreateUser::EVENT_PANEL_CREATE_USER_FINISH, &UserModule::onFinish);
    addCallback(PanelCreateUser::EVENT_PANEL_CREATE_USER_NAME_RANDOM, &UserModule::onNameRandom);
    addCallback(PanelCreateUser::EVENT_PANEL_CREATE_USER_NAME_INPUT_CONFIRM, &UserModule::onNameInputConfirm);
    addCallback(PanelCreateUser::EVENT_PANEL_CREATE_USER_OTHER_ACCOUNT, &UserModule::onOtherAccount);
}

void UserModule::showCreateUserUiPanel() {
    showPanel(UserManager::instance().defaultName());
}

void UserModule::showPanel(const std::string& name) {
    // The bar stays hidden while the player is being created; onUserCreateResponse shows it again,
    // and a further attempt through tryAgain hides it once more.
    GameMain::instance().platformManager().hideGameBar();
    foundingScreen.open();
    foundingScreen.ensureOpen().userCreate()->showAccount(
        AccountManager::instance().accountId().value_or(""));
    // An empty name comes from a missing default name or from an attempt made without one; a
    // random name then takes its place.
    if (name.empty()) {
        onNameRandom();
    } else {
        foundingScreen.ensureOpen().userCreate()->setUserName(name);
    }
}

void UserModule::onNameRandom() {
    const auto& library = UserManager::instance().nameLib;
    const std::string name = library ? library->readRandomName() : "";
    // Without a library, or with empty lists, the name on the screen stays as it is.
    if (!name.empty()) foundingScreen.ensureOpen().userCreate()->setUserName(name);
}

// The address stays in the account's form, where he can correct it.
void UserModule::onOtherAccount() {
    GameMain::instance().platformManager().onPanelSystemClickRelogin();
}

void UserModule::onNameInputConfirm(const UserCreateDisplayEvent& event) {
    const auto* const word = SensitiveWordManager::instance().checkSensitiveWord(event.name);
    // Only a name without a sensitive word lets the screen go on. Otherwise the dialog names the
    // word that was found, and the player remains at the name.
    if (!word) return foundingScreen.ensureOpen().userCreate()->onNameConfirmContinue();
    const auto& texts = StringTable::inst();
    ConfirmModule::instance().showSimpleConfirmPanel(
        texts.getStr(StringTable::USER_ERROR_TITLE_CREATE_FAILED),
        joinWords(
            {texts.getStr(StringTable::USER_ERROR_NAME_IN_SENSITIVE_WORD), stage::escapeMarkup(*word)}));
}

void UserModule::onFinish(const UserCreateDisplayEvent& event) {
    CUserCreateRequest request;
    // The name is kept before sending, because tryAgain, handed over with the request, reads it.
    request.userName = askedName_ = event.name;
    request.alliance = event.alliance;
    NetMessageHelper::sendMsg(request, {this, &UserModule::tryAgain});
}

void UserModule::onUserCreateResponse(const SUserCreateResponse& answer) {
    auto& login = LoginModule::instance();
    if (!login.userCreateing()) return;  // a login has brought him already
    GameMain::instance().platformManager().showGameBar();
    // A success without a user can't be taken over, so it goes the way of a refusal.
    if (answer.status == SUserCreateResponse::SUCCESS && answer.user) {
        // The answer carries this time beside the user, so it has to be copied in before
        // takePlayer receives him.
        answer.user->energyRecTime = answer.regenEnergyTime;
        login.takePlayer(*answer.user);
        return;
    }
    const auto reason = refusals.find(answer.status);
    ConfirmModule::instance().showSimpleConfirmPanel(
        StringTable::inst().getStr(StringTable::USER_ERROR_TITLE_CREATE_FAILED),
        reason == refusals.end() ? "" : StringTable::inst().getStr(reason->second));
    tryAgain();
}

// The screen has done its work; a new one begins with the name that was refused or never answered.
void UserModule::tryAgain() {
    // Once a login has brought the player, userCreateing() is false and no second creation begins.
    if (LoginModule::instance().userCreateing()) showPanel(askedName_);
}

}  // namespace talvek
