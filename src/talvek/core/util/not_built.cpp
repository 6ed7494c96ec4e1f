/*
 * Warns about an operation the first time its name comes up in the current world: `emplace`
 * reports whether the name was new to the set.
 */
#include "talvek/core/util/not_built.h"

#include <set>
#include <string>

#include "stage/log.h"
#include "stage/world.h"

namespace talvek {

NotBuilt notBuilt(std::string_view operation) {
    struct Told : std::set<std::string, std::less<>> {};
    if (stage::World::current().get<Told>().emplace(operation).second)
        stage::log(stage::LogLevel::warning, std::string(operation) + " is not built yet");
    return {};
}

}  // namespace talvek
