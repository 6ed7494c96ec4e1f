#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace talvek {

// A line out of pieces, such as a number and its unit, or a caption and what it leads up to. English gets a
// blank between two pieces where neither brings one; the other languages are written without.
//
//     joinWords({texts.getStr(StringTable::FRAGMENTS_MSG_CONSUME), name});  // "Consume: Silk"
std::string joinWords(std::initializer_list<std::string_view> pieces);

}  // namespace talvek
