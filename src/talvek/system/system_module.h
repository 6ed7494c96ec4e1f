#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// The settings, with the account that the player is bound to.
class SystemModule : public Module {
  public:
    static SystemModule& instance();

    void init();  // after each login
    void showAccountPanel();
    void showAccountBound(const std::string& account);
    void showPanel();
};

}  // namespace talvek
