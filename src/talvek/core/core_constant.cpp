/*
 * Looks the values up in the current world on each call.
 */
#include "talvek/core/core_constant.h"

#include "stage/world.h"

namespace talvek {

CoreConstant::Run& CoreConstant::run() {
    return stage::World::current().get<Run>();
}

}  // namespace talvek
