#pragma once

#include <concepts>

#include "talvek/game/game_main.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

// Asks the server for news that the player hasn't asked for, without an overlay. The answer is applied to
// what is on the screen by then. On a link that is down nothing is sent: it would log the player in again,
// behind his back, and a login brings the news anyway.
template <std::derived_from<NetMessage> Request>
void askInBackground(const Request& request) {
    auto& link = GameMain::instance().link();
    if (link.isConnected()) link.sendMsg(std::make_shared<const Request>(request));
}

// The same for a whole screen, if the player is there. He waits for the answer as if he had just opened it.
template <std::derived_from<NetMessage> Request>
void askAgainForScreen(std::string_view panel, const Request& request) {
    if (UIMain::instance().currentPanel() == panel && GameMain::instance().link().isConnected())
        NetMessageHelper::sendMsg(request);
}

}  // namespace talvek
