#pragma once

#include "stage/callback.h"
#include "talvek/core/system/notice.h"

namespace talvek {

// What the player is shown of the connection. The core only says when; whoever draws the overlay and the
// dialog sets the callbacks.
struct ConnectionNotices {
    stage::Callback<void()> showConnecting;  // may come while it is shown already
    stage::Callback<void()> hideConnecting;  // may come while it isn't shown
    stage::Callback<void()> askToReconnect;  // the server has stopped answering; the connection has been cut
    stage::Callback<void(bool)> blockTaps;   // invisibly, until the overlay is due
    Notice<> answered;  // the answer to a request has been applied, wherever the player is by now
};

}  // namespace talvek
