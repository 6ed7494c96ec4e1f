#pragma once

#include <string>

#include "stage/node.h"

namespace talvek {

// A packaged clip in place of what the holder has, to be read: a finger scrolls it and can't tap what is on
// it. A file that can't be used leaves the holder as it was.
void showClipPage(stage::Node& holder, const std::string& file, int width, int height);

}  // namespace talvek
