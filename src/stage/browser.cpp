#include "stage/browser.h"

#include <algorithm>

#include <SDL_misc.h>
#include <boost/algorithm/string/predicate.hpp>

#include "stage/log.h"

namespace stage {

Browser::Browser() : opener([](const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }) {}

bool Browser::open(const std::string& address) const {
    const bool isWebAddress =
        (boost::istarts_with(address, "http://") || boost::istarts_with(address, "https://")) &&
        std::ranges::all_of(address, [](unsigned char c) { return c > ' ' && c < 127; });
    if (isWebAddress && opener(address)) return true;
    log(LogLevel::warning, "This page can't be opened: " + address);
    return false;
}

}  // namespace stage
