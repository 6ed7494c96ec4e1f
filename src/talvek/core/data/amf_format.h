#pragma once

#include <cstdint>

// The marker in front of every value in AMF3.
namespace talvek::amf {

enum Marker : std::uint8_t {
    undefined = 0x00,
    null = 0x01,
    no = 0x02,
    yes = 0x03,
    integer = 0x04,
    real = 0x05,
    text = 0x06,
    xmlDocument = 0x07,
    date = 0x08,
    array = 0x09,
    object = 0x0A,
    xml = 0x0B,
    byteArray = 0x0C,
    integerVector = 0x0D,
    unsignedVector = 0x0E,
    realVector = 0x0F,
    objectVector = 0x10,
    dictionary = 0x11,
};

// Whole numbers beyond these travel as reals.
inline constexpr std::int32_t leastInteger = -(1 << 28);
inline constexpr std::int32_t greatestInteger = (1 << 28) - 1;

}  // namespace talvek::amf
