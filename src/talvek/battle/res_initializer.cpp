/*
 * Hands the call to `notBuilt` under its own name, ignoring both sizes.
 */
#include "talvek/battle/res_initializer.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

void ResInitializer::startLoading(double, double) {
    notBuilt("ResInitializer.startLoading");
}

}  // namespace talvek
