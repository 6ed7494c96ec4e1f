#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "talvek/core/data/data_manager.h"

namespace talvek {

// Words that may stand in no name and no signature. The new player's name and the friends' profiles ask it.
struct SensitiveWordManager : DataManager<SensitiveWordManager> {
    std::vector<std::string> words;

    // The first word of the list that occurs in the text, as it is written there; nothing when none does.
    std::optional<std::string> checkSensitiveWord(std::string_view text) const;

    TALVEK_RECORD(SensitiveWordManager, DataManager, "talvek.sensitive.SensitiveWordManager", words)
};

}  // namespace talvek
