#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>

namespace talvek {

// What client and game server agree on in private. Both read it from "settings/link.json" of their
// installation; no value of it stands in the code.
struct LinkSettings {
    LinkSettings();  // reads the file

    using Key = std::array<std::uint8_t, 16>;

    // Signs what the client sends over a connection that it has opened with this seed.
    Key keyOf(const Key& seed) const;

    std::string devicePasswordSuffix;           // turns a device id into the password of its player
    std::array<std::uint8_t, 256> keyOfSeed{};  // the byte of a key by that of its seed
};

}  // namespace talvek
