#pragma once

#include <functional>
#include <limits>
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
//     NetMessageHelper::sendMsg(request, {this, &HeroLevelUpModule::unfreezeSlots});
//
// No feature needs code of its own for these cases:
// - A double tap. From the send on, the screen takes no taps: invisibly at first (for a quarter of a second,
//   even if the answer comes sooner), then under the overlay. Requests are never dropped for it, so code may
//   send several in a row, or the next from an answer's handler.
// - A link that is cut in mid-request, or 18 s of silence. The player gets the disconnect dialog. The request
//   is not sent again, since the server may have carried it out; the next login brings the true state, and
//   `UserNotices::answerLost` tells the open page.
// - A link that is down at the send. The request waits for the next login, which sends or drops it.
// - A page that asks again while it is told of a lost answer. If that isn't answered either, only its wait
//   ends. Another cut would lead to the next login, and there to the same question, without end.
//
// An answer ends every wait that it could have ended, and those that share another answer with them.
class NetMessageHelper : public stage::Listener {
  public:
    static constexpr double overlayDelay = 150;  // milliseconds
    static constexpr double restAfterRequest = 250;
    static constexpr double noOverlay = std::numeric_limits<double>::infinity();
    static constexpr double timeOut = 18'000;

    // Called once if no answer will come any more: after the time-out, when the link is cut, when the queue
    // is dropped, or before another player logs in. It releases what the feature holds for the request (a
    // flag, a frozen panel). It sends nothing and needs no dialog.
    using Unanswered = stage::Callback<void()>;

    template <std::derived_from<NetMessage> Request>
    static void sendMsg(const Request& request, Unanswered unanswered = {}) {
        std::span<const std::int32_t> answers;
        if constexpr (requires { Request::answers; }) answers = Request::answers;
        instance().send(std::make_shared<const Request>(request), answers, std::move(unanswered));
    }

    // For a request that no answer applies to the player: the client does so at once. If a login is still to
    // come, which brings the player as he was before, the change is made again afterwards. `dropped` is
    // called if the login is refused, and the request with it.
    template <std::derived_from<NetMessage> Request>
    static void sendChange(const Request& request, std::function<void()> change,
                           stage::Callback<void()> dropped = {}) {
        instance().applyAhead({std::move(change), std::move(dropped)});
        sendMsg(request);
    }

    // For a request that a module has just sent through the link itself: the overlay, at once with a delay of
    // 0, and the time-out. The returned number ends the wait.
    using WatchDog = int;
    static WatchDog startConnectWatchDog(double delay = overlayDelay, Unanswered unanswered = {});
    enum class Overlay { hide, keep };
    static void removeConnectWatchDog(WatchDog watchDog, Overlay overlay = Overlay::hide);

    // For `unanswered`: the server has let this very wait run out. It had no chance if the device slept.
    static bool hasTimedOut(WatchDog watchDog);

    // Ends every wait without its answer, and drops the queued requests.
    static void dropAll();

    // A request is out, and nothing that could be its answer has arrived.
    static bool isAwaitingServer();

    NetMessageHelper();

  private:
    struct Wait {
        enum class State {
            queued,     // for the next login
            sent,       // on the current connection
            unwatched,  // ended by another request's answer; kept only for `unanswered`
        };
        WatchDog id;
        std::vector<std::int32_t> answers;
        double delay;
        Unanswered unanswered;
        bool isAskedAgain;  // for a page that was told of a lost answer
        State state = State::queued;
        int connection = 0;            // on which it was sent
        double sentAt = 0;             // by the clock
        GlobalTimer::Id tapTimer = 0;  // runs while the wait blocks taps invisibly
        GlobalTimer::Id timeOutTimer = 0;
    };
    using Selection = std::function<bool(const Wait&)>;
    struct Change {
        std::function<void()> apply;
        stage::Callback<void()> dropped;
        int connection = 0;  // on which the request has gone out already, behind that of the login
    };

    static NetMessageHelper& instance();

    void send(std::shared_ptr<const NetMessage> request, std::span<const std::int32_t> answers,
              Unanswered unanswered);
    void applyAhead(Change change);
    WatchDog start(std::span<const std::int32_t> answers, double delay, Unanswered unanswered);
    void watch(Wait& wait);
    void stopWatching(Wait& wait);
    bool isLoginAwaited() const;
    std::vector<Wait> remove(const Selection& selection);
    void giveUp(const Selection& selection);

    void onArrived(const NetMessage& answer);
    void onHandled();
    void onEnded(TCPLink::Ending ending);
    void onQueueSent();
    void onQueueDropped();
    void onTimeOut(WatchDog id);
    void onLoggedIn();

    void releaseTaps(WatchDog id);
    void restFingers();
    void updateTaps();
    void showOverlay();
    void showOverlayAfter(double delay);
    void cancelOverlay();

    std::vector<Wait> waits_;
    std::vector<Change> queuedChanges_;  // until the next login
    WatchDog last_ = 0, timedOut_ = 0;
    GlobalTimer::Id restTimer_ = 0;  // runs while taps rest after a request, answered or not
    bool isHandlingAnswer_ = false;
    bool isAnswerLost_ = false;  // since the last login
    bool isTellingOfLostAnswer_ = false;
};

}  // namespace talvek
