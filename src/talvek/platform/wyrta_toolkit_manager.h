#pragma once

namespace talvek {

// Starts the game anew, where the device can do that for a program. Elsewhere it only ends.
class WyrtaToolkitManager {
  public:
    static constexpr const char* EXTENSION_ID = "talvek.wyrtatoolkit";

    static void gameReboot();
};

}  // namespace talvek
