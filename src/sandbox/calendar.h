#pragma once

namespace stage {
class Files;
}

// Game events and the timed activities for gold come round every four weeks, so that on any date something
// runs and something is coming. The design data holds one round, and these move its dates to the present one.
namespace sandbox {

class ServerClock;

// Moves the dates in the tables of the current world, which a client in the same world shares.
void moveCalendar(const ServerClock& clock);

// Moves them in the files of the game's folder, for clients that are programs of their own and read them at
// each login. True when an activity for gold has begun anew, which whoever is playing only sees after another
// login. An event moves each Monday, and is worth no interruption.
bool moveInstalledCalendar(const ServerClock& clock, stage::Files& game);

// What game events go by, since clients show them by their device's clock: a game master doesn't move it.
double gameEventTime();

}  // namespace sandbox
