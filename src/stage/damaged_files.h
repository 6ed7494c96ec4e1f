#pragma once

#include <string>

#include "stage/callback.h"

namespace stage {

// Whoever finds that a file of the game can't be used calls `found` with its path. If it was a downloaded one
// it has gone afterwards, so that the installed one serves, until it has been fetched again.
struct DamagedFiles {
    Callback<void(const std::string& path)> found;
};

}  // namespace stage
