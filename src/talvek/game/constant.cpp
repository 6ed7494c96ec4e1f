/*
 * Fetches the values known at run time from the current World.
 */
#include "talvek/game/constant.h"

#include "stage/world.h"

namespace talvek {

Constant::Run& Constant::run() {
    return stage::World::current().get<Run>();
}

}  // namespace talvek
