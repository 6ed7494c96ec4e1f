#pragma once

#include "sandbox/handlers.h"

namespace sandbox {

// What the server can do, feature by feature. Each function stands in a file of its own with the handlers
// that it enters.
void addAccountHandlers(Handlers& handlers);  // login, creation of a player, binding to an e-mail account
void addGuideHandlers(Handlers& handlers);    // steps of the tutorial
void addInpourHandlers(Handlers& handlers);   // purchases for real money
void addLineupHandlers(Handlers& handlers);   // heroes change places
void addGameMasterHandlers(Handlers& handlers);

inline constexpr void (*features[])(Handlers&) = {addAccountHandlers, addGuideHandlers, addInpourHandlers,
                                                  addLineupHandlers, addGameMasterHandlers};

}  // namespace sandbox
