#pragma once

#include <cstdint>

namespace talvek {

// The language of this run: `StringTable` has its texts, and `TextUtil` chooses the fonts for it.
struct Language {
    static constexpr int32_t CHS = 1;  // simplified Chinese
    static constexpr int32_t CHT = 2;  // traditional Chinese
    static constexpr int32_t EN = 3;
    static constexpr int32_t JP = 4;

    static int32_t language();
    // Counts for the table that is made next: set it before the first text is looked up.
    static void setLanguage(int32_t language);
};

}  // namespace talvek
