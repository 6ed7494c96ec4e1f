#pragma once

#include <string>

namespace talvek {

// What client and game server agree on in private. Both read it from their settings; no value of it stands in
// the code.
struct LinkSettings {
    std::string devicePasswordSuffix;  // turns a device id into the password of its player
};

}  // namespace talvek
