#pragma once

#include <string>

#include "talvek/core/record.h"

namespace talvek {

// A row of the list of other games.
struct SystemMoreGameUiData : Record {
    std::string iconFile;  // empty for a game that has none
    std::string gameName;
    std::string gameDescription;
    std::string gameUrl;
};

}  // namespace talvek
