#pragma once

#include "talvek/core/display/display_event.h"

namespace talvek {

// An account and its password, as the player has typed them. Never log it.
struct LoginEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::string account;
    std::string passwd;
};

struct AccountRegisterEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::string email;
    std::string password;
    std::string comfirmPassword;
};

}  // namespace talvek
