#include "talvek/user/game_day.h"

#include "stage/clock.h"
#include "stage/world.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/system/player_scope.h"
#include "talvek/core/util/utility.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

GameDay& GameDay::instance() {
    return PlayerScope::get<GameDay>();
}

bool GameDay::hasBegunSince(double lastUse, Daily part) {
    return Utility::checkDayTimePoint(lastUse, hourOf(part, User::instance().userData().get()));
}

void GameDay::onLogin() {
    // A screen that outlasts a lost connection may have missed an answer. All others are told before.
    stage::World::current().get<UserNotices>().loggedIn.add({this, "screens", [this] { renewed(); }},
                                                            UserNotices::SCREENS);
    User::instance().renewDay();
    waitForNextHour();
    if (!std::exchange(isWatching_, true)) GlobalTimer::instance().addCallback({this, &GameDay::watch});
}

// In each frame, so that no tap and no answer of the new day meets the old one's counts.
void GameDay::watch() {
    if (!(Utility::getServerTime() >= nextHour_)) return;  // no number before the first login
    const double lastLook = lastLook_;
    waitForNextHour();
    User::instance().renewDay();
    bool hasBegun = false;
    for (const Daily part : allDailies) {
        if (!hasBegunSince(lastLook, part)) continue;
        hasBegun = true;
        begun(part)();
    }
    if (hasBegun) renewed();
}

// A moment later than the full hour, which then lies behind and not on it.
void GameDay::waitForNextHour() {
    constexpr double moment = 1;
    const auto& clock = stage::World::current().get<stage::Clock>();
    lastLook_ = Utility::getServerTime();
    auto hour = clock.calendar(lastLook_);
    ++hour.hour;
    hour.minute = hour.second = hour.millisecond = 0;
    nextHour_ = clock.wallTime(hour) + moment;
}

}  // namespace talvek
