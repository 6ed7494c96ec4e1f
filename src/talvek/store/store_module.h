#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// The store, where players buy energy and larger bags. It checks its own rules and shows every outcome
// itself.
class StoreModule : public Module {
  public:
    static StoreModule& instance();

    void refreshByReconnect();

    void buyRequest(const std::string& type);  // "energy", "hero", "equip" or "artofwar"
    void showStorePanel();
};

}  // namespace talvek
