#pragma once

#include <map>

#include "talvek/core/system/notice.h"
#include "talvek/user/day_hours.h"

namespace talvek {

// Knows when a part of the player's day begins anew, and says so. Nobody else asks for the hour: `User` has
// been renewed by the time anybody reads it, and features that hold more than that listen here.
//
//     GameDay::instance().begun(Daily::game).add({this, &ArenaModule::onNewDay});  // what the module holds
//     GameDay::instance().renewed.add({this, &StoreModule::refreshByReconnect});   // what the player sees
//
// A login judges each part by the time of its last use, which stands in the player's record. From then on the
// hours are watched, also while the game is away from the screen.
class GameDay : public stage::Listener {
  public:
    static GameDay& instance();

    // Told once `User` is up to date; only while he plays, since a login brings everybody the new state.
    Notice<>& begun(Daily part) { return begun_[part]; }
    // Told after all of them, whichever parts have begun, after each login, and when the player has bought
    // gold or risen to a new VIP level: the open screen can be drawn again.
    Notice<> renewed;
    // Whether that part has begun anew since the player last used it.
    static bool hasBegunSince(double lastUse, Daily part);

    void onLogin();  // the player's record has been filled in

  private:
    void watch();
    void waitForNextHour();

    std::map<Daily, Notice<>> begun_;
    double lastLook_ = 0, nextHour_ = 0;  // by the server's clock
    bool isWatching_ = false;
};

}  // namespace talvek
