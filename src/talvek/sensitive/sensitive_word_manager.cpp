/*
 * Searches for exact substrings and returns a copy; the order of the list decides, not the
 * position in the text.
 */
#include "talvek/sensitive/sensitive_word_manager.h"

#include <algorithm>

namespace talvek {

std::optional<std::string> SensitiveWordManager::checkSensitiveWord(std::string_view text) const {
    const auto found =
        std::ranges::find_if(words, [text](const std::string& word) { return text.find(word) != text.npos; });
    return found == words.end() ? std::nullopt : std::optional(*found);
}

}  // namespace talvek
