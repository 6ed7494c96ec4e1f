/*
 * Builds the line from left to right, looking only at the two letters that meet.
 */
#include "talvek/text/join_words.h"

#include "talvek/core/util/language.h"

namespace talvek {

std::string joinWords(std::initializer_list<std::string_view> pieces) {
    const bool isEnglish = Language::language() == Language::EN;
    const auto isBlank = [](char letter) { return letter == ' ' || letter == '\r' || letter == '\n'; };
    std::string line;
    for (const std::string_view piece : pieces) {
        // An empty piece has no front() to look at, and mustn't add a blank.
        if (piece.empty()) continue;
        if (isEnglish && !line.empty() && !isBlank(line.back()) && !isBlank(piece.front())) line += ' ';
        line += piece;
    }
    return line;
}

}  // namespace talvek
