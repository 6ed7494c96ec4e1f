#pragma once

#include "talvek/core/record.h"

namespace talvek {

// A line of the game's tables: a kind of hero, an item, a chapter. Read-only once loaded.
struct DesignData : Record {
    std::string id;
    TALVEK_RECORD(DesignData, Record, "", nullable(id))
};

}  // namespace talvek
