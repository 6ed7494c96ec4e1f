#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace stage {

// The digests that the game's protocol and file lists ask for. They protect nothing that matters elsewhere.

// "0aff" for the bytes 10 and 255.
std::string hexadecimal(std::span<const std::uint8_t> bytes);

// MD5 as 32 lower-case hexadecimal digits.
std::string md5Text(std::string_view data);

std::array<std::uint8_t, 16> hmacMd5(std::span<const std::uint8_t> key, std::span<const std::uint8_t> data);

}  // namespace stage
