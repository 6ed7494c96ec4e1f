#pragma once

#include "stage/image.h"

namespace talvek {

// A spot that can be tapped without being seen: over a locked button, a row, an icon that is too small for a
// finger. It clicks by itself; whoever places it only listens for the tap. One that takes no taps is silent,
// and its surroundings get them.
class Blank : public stage::Box {
  public:
    Blank();
};

}  // namespace talvek
