#include "talvek/pvp/fight_request_logic.h"

#include "talvek/game/game_main.h"

namespace talvek {

void FightRequest::send(std::shared_ptr<const NetMessage> request) {
    // The new wait begins before the old one ends, so that the overlay doesn't flicker.
    const auto earlier = std::exchange(watchDog_, CommonFightModule::instance().showLoadingBar());
    if (earlier) NetMessageHelper::removeConnectWatchDog(earlier, NetMessageHelper::Overlay::keep);
    GameMain::instance().link().sendMsg(std::move(request));
}

void FightRequest::end() {
    if (watchDog_) NetMessageHelper::removeConnectWatchDog(std::exchange(watchDog_, 0));
}

}  // namespace talvek
