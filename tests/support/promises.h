#pragma once

#include <set>
#include <string>

#include "talvek/game_driver.h"

namespace tests {

// Opens every page that names a price, a count or a result, does what it offers, and fails where something
// else happens than the page has said. It plays whoever is logged in, from the home screen, and logs him in
// again after each page. Returns the names of the pages that had something to offer him.
std::set<std::string> keepPromises(talvek::GameDriver& driver);

}  // namespace tests
