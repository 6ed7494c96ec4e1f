/*
 * Checks what is typed into the account fields and words the hints about it.
 */
#include "talvek/ui/account/ui_utility.h"

#include <algorithm>

#include "talvek/text/string_table.h"

namespace talvek {
namespace {

// Words of letters, digits, "_" and "-", with single full stops between them.
int wordsIn(std::string_view text) {
    const auto isOfWord = [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' ||
               c == '-';
    };
    // "a.b" gives 2. "a..b", or a full stop at either end, leaves an empty word and gives 0.
    for (int words = 1;; ++words) {
        const auto end = text.find('.');
        const auto word = text.substr(0, end);
        if (word.empty() || !std::ranges::all_of(word, isOfWord)) return 0;
        if (end == text.npos) return words;
        text.remove_prefix(end + 1);
    }
}

}  // namespace

bool UiUtility::checkEmail(std::string_view email) {
    const auto at = email.find('@');
    return at != email.npos && wordsIn(email.substr(0, at)) >= 1 && wordsIn(email.substr(at + 1)) >= 2;
}

bool UiUtility::isTooShort(std::string_view password) {
    constexpr int fewest = 6;
    // Counts UTF-8 characters by leaving out continuation bytes (10xxxxxx): "ééé" has six bytes
    // but counts as 3.
    return std::ranges::count_if(password, [](char byte) { return (byte & 0xC0) != 0x80; }) < fewest;
}

std::string UiUtility::tip(std::string_view key) {
    return "> " + StringTable::inst().getStr(key) + "\n";
}

}  // namespace talvek
