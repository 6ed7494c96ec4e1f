#pragma once

#include <string>
#include <string_view>

#include "stage/text_format.h"

namespace stage {

// Reads text with markup: `font` with color, size and face, `b`, `i`, `u`, `p`, `br`, and the usual entities.
// Translators and players write it, so it is read leniently: whatever is wrong, no word of the text is lost.
// Any other element is dropped, and nothing is ever loaded. Line feeds, carriage returns and the two
// characters \n break a line.
StyledText readMarkup(std::string_view markup);

// For text that somebody typed, before it goes into a text with markup.
std::string escapeMarkup(std::string_view plain);

}  // namespace stage
