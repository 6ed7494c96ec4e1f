#pragma once

#include <string>

#include "stage/callback.h"

namespace talvek {

// Who wants to know the ids of events that were raised and reached nobody. Tests do: such a button does
// nothing.
struct UnheardEvents {
    stage::Callback<void(const std::string& id)> tell;
};

}  // namespace talvek
