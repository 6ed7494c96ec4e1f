#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <string>

#include "talvek/core/system/player_scope.h"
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

// What screens want to ask as soon as the player is logged in again.
class PostponedQuestions : public stage::Listener {
  public:
    PostponedQuestions();
    void postpone(std::string_view panel, std::function<void()> ask) {
        questions_[std::string(panel)] = std::move(ask);
    }

  private:
    void onLoggedIn();

    std::map<std::string, std::function<void()>> questions_;
};

// The same for a whole screen, if the player is there. He waits for the answer as if he had just opened it.
// On a link that is down, the question goes out after the next login.
template <std::derived_from<NetMessage> Request>
void askAgainForScreen(std::string_view panel, const Request& request) {
    if (UIMain::instance().currentPanel() != panel) return;
    if (GameMain::instance().link().isConnected()) return NetMessageHelper::sendMsg(request);
    PlayerScope::get<PostponedQuestions>().postpone(
        panel, [panel = std::string(panel), request] { askAgainForScreen(panel, request); });
}

}  // namespace talvek
