#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Creates the player of an account that has none yet.
class UserModule : public Module {
  public:
    static UserModule& instance();

    void showCreateUserUiPanel();
    bool isWaitingForAnswer() const { return false; }
};

}  // namespace talvek
