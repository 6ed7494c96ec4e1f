#pragma once

#include <string_view>

namespace stage {
class Node;
}

namespace talvek {

// Where a list is short, somebody stands in the hall below its rows, so that the page isn't half empty. Each
// page has its own guest, by its title. `place` holds him: it lies behind the rows.
enum class GuestsAt { table, sheet };  // a sheet is narrower than the hall's table
void showHallGuest(stage::Node& place, std::string_view title, double rowsEnd, double foot,
                   GuestsAt at = GuestsAt::table);

}  // namespace talvek
