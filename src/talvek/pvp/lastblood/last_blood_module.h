#pragma once

#include <optional>

#include "talvek/core/system/module.h"

namespace talvek {

// The last-blood melee: waves of enemies that a player fights until the last hero has fallen.
class LastBloodModule : public Module {
  public:
    static LastBloodModule& instance();

    void showPanel();
    void resetAfterConnection();

    // For the hub: `lvCondition` of the first event of the design data, none without an event; whether there
    // are reports that the player hasn't seen; and the waves left plus the rewards that are due.
    std::optional<std::int32_t> readOpenLevel() const;
    bool isHaveNewInfo() const;
    std::int32_t lastBloodAmount() const;

    // Asks the server for the state of the event; `open` shows it when it has come.
    enum class Panel { open, keep };
    void requestBasicData(Panel panel = Panel::open);
};

}  // namespace talvek
