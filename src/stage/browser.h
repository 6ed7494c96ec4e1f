#pragma once

#include <functional>
#include <string>

namespace stage {

// The device's own browser, for pages that the game only links to.
class Browser {
  public:
    Browser();

    // False for what is no address of the web, and when no browser can be opened.
    bool open(const std::string& address) const;

    // What opens a page that has passed. Tests put their own in place.
    std::function<bool(const std::string& address)> opener;
};

}  // namespace stage
