#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// From a chosen server to a player who is logged in, and back after a lost connection.
class LoginModule : public Module {
  public:
    static LoginModule& instance();
    void initModule(DisplayBase& ui) override;

    // The server is out of reach; the player decides when to try again.
    void showDisconnected();
    void onConfirmClicked();  // connects and logs in again
};

}  // namespace talvek
