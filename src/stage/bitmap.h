#pragma once

#include <filesystem>
#include <optional>

#include "stage/bytes.h"
#include "stage/painter.h"

// Pictures that the program works on itself, pixel by pixel, such as a photo that is searched for a code.
namespace stage {

// Empty for a file that holds no picture, a drawing, or more than 64 million pixels. That is checked before
// anything is decoded.
std::optional<Pixels> readBitmap(const std::filesystem::path& file);
// Shipped art, with so many pixels a unit. Throws where the file holds no picture.
Pixels drawArt(const Bytes& file, double scale);

// A part of the source, stretched over a white picture of that size. The part may reach beyond the source.
Pixels drawOnWhite(const Pixels& source, const Rect& part, int width, int height);
Pixels drawOnWhite(const Pixels& source, int width, int height);
Pixels turnedClockwise(const Pixels& source);
// What would lie outside the target is left out.
void copyPixels(const Pixels& source, Pixels& target, int left, int top);

}  // namespace stage
