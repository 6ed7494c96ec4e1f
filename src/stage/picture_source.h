#pragma once

#include <optional>
#include <string>

#include "stage/bytes.h"
#include "stage/file_version.h"
#include "stage/painter.h"

using GdkPixbuf = struct _GdkPixbuf;

namespace stage {

struct PictureSize {
    double width = 0, height = 0;
};

// The file behind a picture. Everything here may run on any thread.
struct PictureSource {
    std::string path;     // read when the picture is first drawn; or
    Bytes bytes;          // the content itself
    double scale = 1;     // a bitmap's pixels a unit
    FileVersion version;  // of the file under `path`
};

// What the first bytes of a vector or PNG file say of its size, without reading the rest.
std::optional<PictureSize> sizeFromHeader(const Bytes& head);

Pixels pixelsOf(const GdkPixbuf& bitmap);

struct DrawnPicture {
    Pixels pixels;  // with the transparent border
    double scale = 1;
    PictureSize size;
};

// Draws the file with so many pixels a unit; a bitmap is only ever made smaller. Throws where it can't.
DrawnPicture drawPicture(const Bytes& file, double bitmapScale, double scale, bool grey);

}  // namespace stage
