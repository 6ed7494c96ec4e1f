#pragma once

#include <memory>
#include <span>
#include <vector>

#include "talvek/core/net/tcp_link.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

// How features ask the game server for something: the request goes out, and until one of its answers comes
// the player sees that the game is waiting. A server that never answers is taken for lost.
//
//     CHeroAddExp request;
//     request.heroId = hero.id();
//     NetMessageHelper::sendMsg(request);  // waits for one of CHeroAddExp::answers
//
// An answer reaches its module first; then every wait ends that it could have ended, and those that hang
// together with them.
class NetMessageHelper : public stage::Listener {
  public:
    static constexpr double overlayDelay = 150;  // milliseconds
    static constexpr double timeOut = 18'000;

    template <std::derived_from<NetMessage> Request>
    static void sendMsg(const Request& request) {
        if constexpr (requires { Request::answers; }) {
            instance().send(std::make_shared<const Request>(request), Request::answers);
        } else {
            instance().send(std::make_shared<const Request>(request), {});
        }
    }

    // For a request that a module sends itself: the overlay, at once with a delay of 0, and the time-out. The
    // returned number ends the wait.
    using WatchDog = int;
    static WatchDog startConnectWatchDog(double delay = overlayDelay);
    enum class Overlay { hide, keep };
    static void removeConnectWatchDog(WatchDog watchDog, Overlay overlay = Overlay::hide);

    NetMessageHelper();

  private:
    struct Wait {
        WatchDog id;
        std::vector<std::int32_t> answers;
        GlobalTimer::Id timeOut = 0;  // none for a request that waits for the connection itself
        int connection = 0;           // that the request went out on
    };

    static NetMessageHelper& instance();

    void send(std::shared_ptr<const NetMessage> request, std::span<const std::int32_t> answers);
    WatchDog start(std::vector<std::int32_t> answers, double delay);
    void end(WatchDog id, Overlay overlay);
    void onHandled(const NetMessage& answer);
    void onTimeOut(WatchDog id);
    void showOverlay();

    std::vector<Wait> waits_;
    WatchDog last_ = 0;
};

}  // namespace talvek
