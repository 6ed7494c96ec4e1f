#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "talvek/core/util/language.h"
#include "talvek/core/util/number_text.h"

namespace talvek {

// What takes the place of a token such as "[$name]" or "$times" in a text. Without a value the token stays.
struct TextReplacement {
    TextReplacement(std::string token, std::optional<std::string> value)
        : token(std::move(token)), value(std::move(value)) {}

    template <class Number, class = std::enable_if_t<std::is_arithmetic_v<Number>>>
    TextReplacement(std::string token, Number number) : token(std::move(token)) {
        if constexpr (std::is_integral_v<Number>) {
            value = std::to_string(number);
        } else {
            value = decimalText(number);
        }
    }

    // For what a player or the server wrote, in a text that will be read as markup.
    static TextReplacement escaped(std::string token, std::string_view plain);

    std::string token;
    std::optional<std::string> value;
};
using TextMapping = std::vector<TextReplacement>;

// Every text that the player reads, in the language of this run: screens and modules hold keys and ask here.
//
//     StringTable::inst().getStr(StringTable::TEMPLE_BUY_BATTLE_TIME);
//     StringTable::inst().getStr(StringTable::BOSS_MSG_BOSS_IS_DEAD, {{"[$boss]", name}});
//     StringTable::inst().getStr(key, {TextReplacement::escaped("[$name]", playerName)});
//
// The texts lie in one file a language, text/en.json and its like in the installation folder.
class StringTable : public Language {
  public:
#define TEXT(key, ...) static constexpr std::string_view key = #key;
#include "talvek/text/text_keys.inc"
#undef TEXT

    StringTable() = default;
    explicit StringTable(std::string_view file);  // such as "text/en.json"

    // The table of the run, read on first use. A language that doesn't exist gives a table without texts.
    static const StringTable& inst();
    // Forgets the table, so that the next look-up reads that of the language set by then.
    static void reset();

    // Each token is replaced where it stands first. A key without a text gives an empty one and a log line.
    std::string getStr(std::string_view key, const TextMapping& mapping = {}) const;

  private:
    std::map<std::string, std::string, std::less<>> texts_;
};

}  // namespace talvek
