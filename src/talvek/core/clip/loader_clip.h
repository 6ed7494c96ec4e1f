#pragma once

#include <string>

#include "stage/node.h"

namespace talvek {

// Pages, logos, notices and advertisements that come as packaged clip files. They are data only: nothing
// in them runs.
class LoaderClip {
  public:
    // What the file shows, looked up among the downloaded files first. None, and a line in the development
    // log, when it can't be used: the caller keeps what it shows. `room` is the height over which it may
    // spread.
    static stage::NodePointer loaderUrl(const std::string& file, double room = 0);
};

}  // namespace talvek
