#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Hears the game server's ping, which only keeps the connection from being thought dead.
class FrameworkModule : public Module {
  public:
    static FrameworkModule& instance();
    FrameworkModule();

  private:
    void onPing();
};

}  // namespace talvek
