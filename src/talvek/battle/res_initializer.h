#pragma once

namespace talvek {

// Reads what every battle needs ahead of the first one.
class ResInitializer {
  public:
    static void startLoading(double width, double height);
};

}  // namespace talvek
