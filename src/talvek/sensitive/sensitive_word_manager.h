#pragma once

#include <algorithm>

#include "talvek/core/data/data_manager.h"

namespace talvek {

// Words that may not stand in a player's name or signature.
struct SensitiveWordManager : SingletonManager<SensitiveWordManager> {
    std::vector<std::string> words;

    // The first listed word that stands anywhere in the text; null for a clean text.
    const std::string* checkSensitiveWord(std::string_view text) const {
        const auto isInside = [&](const std::string& word) { return text.find(word) != text.npos; };
        const auto found = std::ranges::find_if(words, isInside);
        return found == words.end() ? nullptr : &*found;
    }

    TALVEK_RECORD(SensitiveWordManager, SingletonManager, "talvek.sensitive.SensitiveWordManager", words)
};

}  // namespace talvek
