#include "stage/browser.h"

#include <algorithm>

#include <boost/algorithm/string/predicate.hpp>
#include <glib.h>

#include "stage/log.h"

namespace stage {

namespace {

// The page may outlive the game by days. A browser that held the game's output or connections would keep
// whoever waits for their end.
bool openPage(const std::string& address) {
    const char* const command[] = {"xdg-open", address.c_str(), nullptr};
    constexpr auto silently = static_cast<GSpawnFlags>(G_SPAWN_SEARCH_PATH | G_SPAWN_STDOUT_TO_DEV_NULL |
                                                       G_SPAWN_STDERR_TO_DEV_NULL);
    return g_spawn_async(nullptr, const_cast<char**>(command), nullptr, silently, nullptr, nullptr, nullptr,
                         nullptr);
}

}  // namespace

Browser::Browser() : opener(&openPage) {}

bool Browser::open(const std::string& address) const {
    const bool isWebAddress =
        (boost::istarts_with(address, "http://") || boost::istarts_with(address, "https://")) &&
        std::ranges::all_of(address, [](unsigned char c) { return c > ' ' && c < 127; });
    if (isWebAddress && opener(address)) return true;
    log(LogLevel::warning, "This page can't be opened: " + address);
    return false;
}

}  // namespace stage
