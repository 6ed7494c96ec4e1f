/*
 * Follows each request to the game server from its sending to its answer or loss, and derives from
 * the open waits when taps are blocked and the overlay shows. A wait begins in start() and is
 * armed by watch(), a second time if it had to queue for a login. It leaves the list through
 * remove(): directly when it is answered or called off, or by way of giveUp(), which also calls
 * `unanswered`. The link, its dispatcher, the login notice and GlobalTimer drive these steps
 * through the callbacks set here.
 */
#include "talvek/game/net_message_helper.h"

#include <algorithm>
#include <ranges>

#include "stage/clock.h"
#include "stage/errors.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/connection_notices.h"
#include "talvek/user/user_notices.h"

namespace talvek {
namespace {

TCPLink& link() {
    return stage::World::current().get<TCPLink>();
}

ConnectionNotices& notices() {
    return stage::World::current().get<ConnectionNotices>();
}

double now() {
    return stage::World::current().get<stage::Clock>().milliseconds();
}

// False if either list is empty. A wait from startConnectWatchDog has no answers, so no message
// ends it.
bool haveCommon(const std::vector<std::int32_t>& one, const std::vector<std::int32_t>& other) {
    return std::ranges::find_first_of(one, other) != one.end();
}

}  // namespace

NetMessageHelper& NetMessageHelper::instance() {
    return stage::World::current().get<NetMessageHelper>();
}

NetMessageHelper::NetMessageHelper() {
    link().dispatcher().onArrived = {this, &NetMessageHelper::onArrived};
    link().dispatcher().onHandled = {this, &NetMessageHelper::onHandled};
    link().onEnded = {this, &NetMessageHelper::onEnded};
    link().onQueueSent = {this, &NetMessageHelper::onQueueSent};
    link().onQueueDropped = {this, &NetMessageHelper::onQueueDropped};
    stage::World::current().get<UserNotices>().loggedIn.add({this, &NetMessageHelper::onLoggedIn},
                                                            UserNotices::LOST_ANSWERS);
}

NetMessageHelper::WatchDog NetMessageHelper::startConnectWatchDog(double delay, Unanswered unanswered) {
    return instance().start({}, delay, std::move(unanswered));
}

void NetMessageHelper::removeConnectWatchDog(WatchDog watchDog, Overlay overlay) {
    // Numbers start at 1, so 0 finds nothing and is only logged. `unanswered` isn't called here,
    // since the caller ends the wait himself.
    const auto ended = instance().remove([=](const Wait& wait) { return wait.id == watchDog; });
    if (ended.empty()) return Utility::debug(instance(), "This wait has ended already, or never began.");
    instance().cancelOverlay();
    if (overlay == Overlay::hide) notices().hideConnecting();
}

void NetMessageHelper::dropAll() {
    link().clearMsgQueue();
    instance().giveUp([](const Wait&) { return true; });
    // Otherwise the next login would announce a lost answer for a request that was given up here.
    instance().isAnswerLost_ = false;
}

bool NetMessageHelper::hasTimedOut(WatchDog watchDog) {
    return watchDog != 0 && watchDog == instance().timedOut_;
}

bool NetMessageHelper::isAwaitingServer() {
    return stage::World::current().has<NetMessageHelper>() && link().isConnected() &&
           link().dispatcher().isEmpty() &&
           std::ranges::count(instance().waits_, Wait::State::sent, &Wait::state) > 0;
}

// ---------------------------------------------------------------- the life of a wait

void NetMessageHelper::send(std::shared_ptr<const NetMessage> request, std::span<const std::int32_t> answers,
                            Unanswered unanswered) {
    link().sendMsg(std::move(request));
    // Without answers there is nothing to wait for: the message goes out, but blocks no taps and
    // gets no time-out.
    if (answers.empty()) return;
    start(answers, overlayDelay, std::move(unanswered));
    restFingers();
}

// The change is made at once in any case, and kept only if a login is still to come. Its
// connection stays 0 while the request is queued. It is set if the request went out behind a login
// that is still unanswered, so that onEnded can tell the two apart.
void NetMessageHelper::applyAhead(Change change) {
    change.apply();
    if (link().isConnected() && !isLoginAwaited()) return;
    if (link().isConnected()) change.connection = link().connection();
    queuedChanges_.push_back(std::move(change));
}

// Nothing else is waited for without an overlay.
bool NetMessageHelper::isLoginAwaited() const {
    return std::ranges::any_of(
        waits_, [](const Wait& wait) { return wait.state == Wait::State::sent && wait.delay == noOverlay; });
}

NetMessageHelper::WatchDog NetMessageHelper::start(std::span<const std::int32_t> answers, double delay,
                                                   Unanswered unanswered) {
    const WatchDog id = ++last_;
    watch(waits_.emplace_back(
        Wait{id, {answers.begin(), answers.end()}, delay, std::move(unanswered), isTellingOfLostAnswer_}));
    return id;
}

// Callers may pass a wait that was armed before, so its old timers go first. Without a connection
// it stays queued, with taps blocked but no time-out. The timers capture the id, not the
// reference, because `waits_` may move its elements as it grows.
void NetMessageHelper::watch(Wait& wait) {
    using enum GlobalTimer::Repeat;
    auto& timer = GlobalTimer::instance();
    stopWatching(wait);
    showOverlayAfter(wait.delay);
    if (link().isConnected()) {
        wait.state = Wait::State::sent;
        wait.connection = link().connection();
        wait.sentAt = now();
        wait.timeOutTimer =
            timer.addCallback({this, "time-out", [this, id = wait.id] { onTimeOut(id); }}, timeOut, once);
    } else {
        Utility::debug(*this, "The connection is down; the time-out is not started.");
    }
    wait.tapTimer =
        timer.addCallback({this, "taps", [this, id = wait.id] { releaseTaps(id); }}, overlayDelay, once);
    updateTaps();
}

// The zeroed ids tell updateTaps that this wait no longer blocks taps. Callers must run updateTaps
// afterwards.
void NetMessageHelper::stopWatching(Wait& wait) {
    GlobalTimer::instance().removeCallback(std::exchange(wait.tapTimer, 0));
    GlobalTimer::instance().removeCallback(std::exchange(wait.timeOutTimer, 0));
}

// The waits are returned rather than dropped, so that giveUp can call `unanswered` once the list,
// the timers and the taps are in order again.
std::vector<NetMessageHelper::Wait> NetMessageHelper::remove(const Selection& selection) {
    std::vector<Wait> removed;
    for (Wait& wait : std::exchange(waits_, {})) {
        (selection(wait) ? removed : waits_).push_back(std::move(wait));
    }
    for (Wait& wait : removed) stopWatching(wait);
    updateTaps();
    return removed;
}

void NetMessageHelper::giveUp(const Selection& selection) {
    const auto lost = remove(selection);
    // Unwatched waits have lost their claim to the overlay already. If only such waits end, it may
    // belong to another request and stays.
    if (std::ranges::any_of(lost, [](const Wait& wait) { return wait.state != Wait::State::unwatched; })) {
        cancelOverlay();
        notices().hideConnecting();
    }
    auto& errors = stage::World::current().get<stage::Errors>();
    for (const Wait& wait : lost) errors.guard("an unanswered request", [&] { wait.unanswered(); });
}

// ---------------------------------------------------------------- what ends a wait

// Waits end before the module hears the answer, so that a request sent by its handler is watched in full.
void NetMessageHelper::onArrived(const NetMessage& answer) {
    // Suppose one wait lists 10 and 11, another 11 and 12. Message 10 removes the first. The
    // second shares 11 with it, so it loses its timers and becomes unwatched. It stays in the list
    // until 11 or 12 arrives or its connection ends, and in the latter case its `unanswered` still
    // runs.
    const auto answered = remove([&](const Wait& wait) { return haveCommon(wait.answers, {answer.msgNum}); });
    for (const Wait& ended : answered) {
        if (ended.state == Wait::State::unwatched) continue;
        isHandlingAnswer_ = true;
        cancelOverlay();
        for (Wait& wait : waits_) {
            if (!haveCommon(wait.answers, ended.answers)) continue;
            stopWatching(wait);
            wait.state = Wait::State::unwatched;
        }
    }
    updateTaps();
}

void NetMessageHelper::onHandled() {
    // Messages that ended no watched wait leave the overlay alone.
    if (!std::exchange(isHandlingAnswer_, false)) return;
    notices().hideConnecting();
    notices().answered();
}

// There may be a new connection already. What was asked there goes on.
void NetMessageHelper::onEnded(TCPLink::Ending ending) {
    const int current = link().isConnected() ? link().connection() : 0;
    // Counted before giveUp removes these waits; afterwards a cut in mid-request would find none
    // and open no dialog.
    const bool isAwaited = std::ranges::count(waits_, Wait::State::sent, &Wait::state) > 0;
    const auto isLost = [=](const Wait& wait) {
        // If connection 3 ends while 4 is up, waits sent on 3 are lost and those on 4 go on.
        // Queued waits need the test of their state, as their connection is 0 and would differ
        // from 4 too.
        return wait.state != Wait::State::queued && wait.connection != current;
    };
    // Only the login itself is waited for without an overlay.
    isAnswerLost_ |= std::ranges::any_of(
        waits_, [&](const Wait& wait) { return isLost(wait) && wait.delay != noOverlay; });
    // Whether the server has heard of such a change, the next login shows.
    std::erase_if(queuedChanges_, [=](const Change& change) {
        return change.connection != 0 && change.connection != current;
    });
    giveUp(isLost);
    if (isAwaited && ending == TCPLink::Ending::cut && !current) notices().askToReconnect();
}

void NetMessageHelper::onQueueSent() {
    // The login has brought the player without these changes, so they are made again, in the order
    // in which they were asked for.
    for (const auto& change : std::exchange(queuedChanges_, {})) change.apply();
    for (Wait& wait : waits_) {
        // The time-out starts here, so the time spent in the queue doesn't count towards it.
        if (wait.state == Wait::State::queued) watch(wait);
    }
}

// The last change is the first to be taken back.
void NetMessageHelper::onQueueDropped() {
    const auto changes = std::exchange(queuedChanges_, {});
    giveUp([](const Wait& wait) { return wait.state == Wait::State::queued; });
    auto& errors = stage::World::current().get<stage::Errors>();
    for (const Change& change : changes | std::views::reverse)
        errors.guard("a dropped change", [&] { change.dropped(); });
}

void NetMessageHelper::onTimeOut(WatchDog id) {
    const auto wait = std::ranges::find(waits_, id, &Wait::id);
    if (wait != waits_.end()) {
        if (wait->isAskedAgain) return giveUp([=](const Wait& each) { return each.id == id; });
        constexpr double longestFrame = 1000;
        // A timer that fires 18,020 ms after the send marks the wait as timed out. One that fires
        // after 60,000 ms, past the limit of 19,000, doesn't, because the device was probably
        // asleep. This comes before the disconnect, so that `unanswered` can already ask
        // hasTimedOut.
        if (now() < wait->sentAt + timeOut + longestFrame) timedOut_ = id;
    }
    link().disconnect();
    notices().askToReconnect();
}

// The login has taken the overlay away, also that of the requests which are still out.
void NetMessageHelper::onLoggedIn() {
    for (const Wait& wait : waits_) {
        // Only the rest of the delay is left to run. For a request sent at 1000 with a delay of
        // 150, a login at 1100 leaves 50 ms; at 1300 the result is negative and the overlay shows
        // at once. An infinite delay stays infinite.
        if (wait.state == Wait::State::sent) showOverlayAfter(wait.sentAt + wait.delay - now());
    }
    if (!std::exchange(isAnswerLost_, false)) return;
    auto& world = stage::World::current();
    // While this is set, start() marks new waits as asked again, and onTimeOut then ends just the
    // wait instead of the connection.
    isTellingOfLostAnswer_ = true;
    world.get<stage::Errors>().guard("a lost answer", [&] { world.get<UserNotices>().answerLost(); });
    isTellingOfLostAnswer_ = false;
}

// ---------------------------------------------------------------- what the player notices

void NetMessageHelper::releaseTaps(WatchDog id) {
    const auto wait = std::ranges::find(waits_, id, &Wait::id);
    if (wait != waits_.end()) wait->tapTimer = 0;
    updateTaps();
}

// A near server answers before the second tap of a double one, which would buy again.
void NetMessageHelper::restFingers() {
    auto& timer = GlobalTimer::instance();
    // A new request restarts the rest: after sends at 0 and 100 ms, taps are free at 350 at the
    // earliest.
    timer.removeCallback(restTimer_);
    const auto end = [this] { restTimer_ = 0, updateTaps(); };
    restTimer_ = timer.addCallback({this, "rest", end}, restAfterRequest, GlobalTimer::Repeat::once);
    updateTaps();
}

// Either timer is enough to block. A request answered after 40 ms loses its tap timer then, but
// the rest timer holds the taps until 250 ms.
void NetMessageHelper::updateTaps() {
    const bool isWaiting = std::ranges::any_of(waits_, [](const Wait& wait) { return wait.tapTimer != 0; });
    notices().blockTaps(isWaiting || restTimer_ != 0);
}

// With neither a connection nor an attempt, nothing would ever take the overlay away.
void NetMessageHelper::showOverlay() {
    if (link().isConnected() || link().isConnecting()) notices().showConnecting();
}

void NetMessageHelper::showOverlayAfter(double delay) {
    if (delay <= 0) return showOverlay();
    if (delay == noOverlay) return;
    GlobalTimer::instance().addCallback({this, &NetMessageHelper::showOverlay}, delay,
                                        GlobalTimer::Repeat::once);
}

void NetMessageHelper::cancelOverlay() {
    // The callback names no wait, so this also cancels the overlay still pending for other
    // requests.
    GlobalTimer::instance().removeAllCallback({this, &NetMessageHelper::showOverlay});
}

}  // namespace talvek
