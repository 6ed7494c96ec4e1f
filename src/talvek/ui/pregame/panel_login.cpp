/*
 * On a tap of btn_login, hands the two typed texts to the callback in one LoginEvent, just as they
 * stand, empty ones included.
 */
#include "talvek/ui/pregame/panel_login.h"

#include "stage/input_field.h"
#include "talvek/core/display/layout/bordered_layout.h"
#include "talvek/ui/pregame/login_event.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

TALVEK_SYMBOL(PanelLogin)

PanelLogin::PanelLogin() : DisplayBase("PanelLogin") {
    // The class's own setSize does nothing, so its place on the screen comes from this centred
    // layout.
    setLayout(std::make_unique<BorderedLayout>(BorderedLayout::CENTERED));
    child("btn_login").listen(stage::on::tap, this, &PanelLogin::onLogin);
}

void PanelLogin::onLogin() {
    LoginEvent event(UiConstant::EVENT_PANEL_LOGIN_SUBMIT);
    event.account = child<stage::InputField>("inputUsername").text();
    event.passwd = child<stage::InputField>("inputPassword").text();
    invokeCallback(event);
}

}  // namespace talvek
