#pragma once

#include <vector>

#include "talvek/core/system/module.h"

namespace talvek {

// All modules, in the order in which they are connected: where two of them list the same event, the later one
// gets it.
std::vector<ModuleClass> modulesInOrder();

}  // namespace talvek
