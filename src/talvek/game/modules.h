#pragma once

#include <span>
#include <string_view>

namespace talvek {

class Module;

// A part of the game, by the name under which the server's messages are sent to it.
struct Feature {
    std::string_view name;
    Module* (*module)();  // made at its first use; null while nobody has written it yet
};

// In the order in which they are connected to the screens: where two of them answer the same event of a
// panel, the later one gets it.
std::span<const Feature> features();
// Those that no screen talks to.
std::span<const Feature> quietModules();

Module* findModule(std::string_view name);

}  // namespace talvek
