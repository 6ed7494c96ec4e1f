#include "talvek/login/login_module.h"

#include "stage/world.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/not_built.h"
#include "talvek/game/connection_notices.h"
#include "talvek/text/string_table.h"

namespace talvek {

LoginModule& LoginModule::instance() {
    return stage::World::current().get<LoginModule>();
}

void LoginModule::initModule(DisplayBase&) {
    auto& notices = stage::World::current().get<ConnectionNotices>();
    notices.askToReconnect = {this, &LoginModule::showDisconnected};
}

void LoginModule::showDisconnected() {
    const auto& texts = StringTable::inst();
    ConfirmUiData dialog;
    dialog.titleStr = texts.getStr(StringTable::GAME_ERROR_TITLE_DISCONNECT);
    dialog.txt01 = texts.getStr(StringTable::GAME_ERROR_MSG_DISCONNECT);
    dialog.yesCallBack = {this, &LoginModule::onConfirmClicked};
    ConfirmModule::instance().showConfirmPanel(dialog);
}

void LoginModule::onConfirmClicked() {
    notBuilt("LoginModule.onConfirmClicked");
}

}  // namespace talvek
