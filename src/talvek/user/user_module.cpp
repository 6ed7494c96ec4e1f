#include "talvek/user/user_module.h"

#include <map>

#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/game/game_main.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/home/home_module.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/user.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/sensitive/sensitive_word_manager.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/ui_main_top.h"
#include "talvek/ui/user/panel_create_user.h"
#include "talvek/ui/user/user_create.h"
#include "talvek/ui/user/user_create_display_event.h"
#include "talvek/user/user.h"
#include "talvek/user/user_data.h"

namespace talvek {
namespace {

constexpr const char* events[] = {
    PanelCreateUser::EVENT_PANEL_CREATE_USER_FINISH,
    PanelCreateUser::EVENT_PANEL_CREATE_USER_NAME_RANDOM,
    PanelCreateUser::EVENT_PANEL_CREATE_USER_NAME_INPUT_CONFIRM,
};

// None while the screen isn't shown.
std::shared_ptr<UserCreate> userCreate() {
    const auto panel = UIMain::instance().getPanel<PanelCreateUser>(UiConstant::PANEL_CREATE_USER);
    return panel ? panel->userCreate() : nullptr;
}

}  // namespace

UserModule& UserModule::instance() {
    return stage::World::current().get<UserModule>();
}

UserModule::UserModule() {
    addCallback(MessageType::S_USER_CREASTE_RESPONSE, &UserModule::onUserCreateResponse);
    addCallback(events[0], &UserModule::onFinish);
    addCallback(events[1], &UserModule::useRandomName);
    addCallback(events[2], &UserModule::onNameConfirm);
}

void UserModule::initModule(DisplayBase& ui) {
    for (const auto* event : events) ui.addCallback(event, this);
}

void UserModule::showCreateUserUiPanel() {
    showPanel(UserManager::instance().defaultName());
}

void UserModule::showPanel(const std::string& name) {
    isWaitingForAnswer_ = false;
    GameMain::instance().platformManager().hideGameBar();
    UIMain::instance().showPanel(UiConstant::PANEL_CREATE_USER);
    const auto screen = userCreate();
    if (!name.empty() && screen) return screen->setUserName(name);
    useRandomName();
}

void UserModule::useRandomName() {
    const auto& names = UserManager::instance().nameLib;
    const std::string name = names ? names->readRandomName() : "";
    const auto screen = userCreate();
    if (!name.empty() && screen) screen->setUserName(name);
}

void UserModule::onNameConfirm(const UserCreateDisplayEvent& event) {
    if (const auto word = SensitiveWordManager::instance().checkSensitiveWord(event.name)) {
        const auto& texts = StringTable::inst();
        ConfirmModule::instance().showSimpleConfirmPanel(
            texts.getStr(StringTable::USER_ERROR_TITLE_CREATE_FAILED),
            texts.getStr(StringTable::USER_ERROR_NAME_IN_SENSITIVE_WORD) + *word);
    } else if (const auto screen = userCreate()) {
        screen->onNameConfirmContinue();
    }
}

void UserModule::onFinish(const UserCreateDisplayEvent& event) {
    CUserCreateRequest request;
    request.userName = requestedName_ = event.name;
    request.alliance = event.alliance;
    isWaitingForAnswer_ = true;
    NetMessageHelper::sendMsg(request);
}

void UserModule::onUserCreateResponse(const SUserCreateResponse& answer) {
    isWaitingForAnswer_ = false;
    LoginModule::instance().userCreateing = false;
    GameMain::instance().platformManager().showGameBar();
    if (answer.status != SUserCreateResponse::SUCCESS || !answer.user) return refuse(answer.status);

    LoginModule::instance().fillPlayer(*answer.user);
    auto& player = User::instance();
    player.energyRecTime = answer.regenEnergyTime;
    HomeModule::instance().initPanelHome();
    if (const auto top = UIMain::instance().getPanel<UIMainTop>(UiConstant::UIMAIN_TOP)) {
        top->initUITop(player.readUiMainTopData());
    }
    player.startEnergyClock();
}

// The screen has done its work and would stay dead. So it begins anew, with the name to be changed.
void UserModule::refuse(std::int32_t status) {
    using Answer = SUserCreateResponse;
    static const std::map<std::int32_t, std::string_view> reasons{
        {Answer::ERROR_NAME_IS_NULL, StringTable::USER_ERROR_NAME_NULL},
        {Answer::ERROR_CREATE_FAIL, StringTable::USER_ERROR_CREATE_FAIL},
        {Answer::ERROR_ACCOUNT_NOT_EXIST, StringTable::USER_ERROR_ACCOUNT_NOT_EXISTS},
        {Answer::ERROR_NAME_TOO_LONG, StringTable::USER_ERROR_NAME_TOO_LONG},
    };
    const auto& texts = StringTable::inst();
    const auto reason = reasons.find(status);
    ConfirmUiData notice;
    notice.titleStr = texts.getStr(StringTable::USER_ERROR_TITLE_CREATE_FAILED);
    if (reason != reasons.end()) notice.txt01 = texts.getStr(reason->second);
    notice.yesCallBack = {this, "again", [this] { showPanel(requestedName_); }};
    LoginModule::instance().userCreateing = true;
    ConfirmModule::instance().showConfirmPanel(notice);
}

}  // namespace talvek
