#pragma once

#include <string>

#include "stage/painter.h"

namespace stage {

// Black on white, with error correction of level M and a quiet zone of two modules.
Pixels writeQrCode(const std::string& text, int width, int height);
// The text of the code in the picture; empty when there is none. Transparent parts count as white.
std::string readQrCode(const Pixels& picture);

}  // namespace stage
