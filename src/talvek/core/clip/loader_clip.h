#pragma once

#include <string>

#include "stage/node.h"

namespace talvek {

// Pages, logos, notices and advertisements that come as packaged clip files. They are data only: nothing in
// them runs.
class LoaderClip {
  public:
    // What the file shows, as a new node. Downloaded files are looked up first. Null, with a line in the
    // development log, for a file that can't be used: the caller then keeps what it shows. `room` is the
    // height over which it may spread.
    static stage::NodePointer loaderUrl(const std::string& file, double room = 0);
};

}  // namespace talvek
