/*
 * Pads a unit's word for English without doubling blanks: "h" and " h" both become " h ".
 */
#include "talvek/text/time_units.h"

#include "talvek/text/string_table.h"

namespace talvek {

std::string timeUnit(std::string_view key) {
    std::string word = StringTable::inst().getStr(key);
    if (StringTable::language() != StringTable::EN) return word;
    if (!word.starts_with(' ')) word.insert(0, " ");
    if (!word.ends_with(' ')) word += ' ';
    return word;
}

}  // namespace talvek
