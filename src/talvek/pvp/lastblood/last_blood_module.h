#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The last-blood melee: waves of enemies that a player fights until the last hero has fallen.
class LastBloodModule : public Module {
  public:
    static LastBloodModule& instance();

    void showPanel();
    void resetAfterConnection();

    // Asks the server for the state of the event; `open` shows it when it has come.
    enum class Panel { open, keep };
    void requestBasicData(Panel panel = Panel::open);
};

}  // namespace talvek
