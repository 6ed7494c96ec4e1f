#pragma once

#include <string>
#include <string_view>

namespace stage {

// The MD5 digest as 32 lower-case hexadecimal digits. For what the game's protocol and file lists ask for; it
// protects nothing that matters elsewhere.
std::string md5Text(std::string_view data);

}  // namespace stage
