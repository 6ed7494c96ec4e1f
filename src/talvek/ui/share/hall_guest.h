#pragma once

#include <string_view>
#include <vector>

#include "stage/node.h"

namespace talvek {

// Where a list is short, somebody stands in the hall below its rows, so that the page isn't half empty. Each
// page has its own guest, by its title. `place` holds him: it lies behind the rows.
enum class GuestsAt { table, sheet };  // a sheet is narrower than the hall's table
void showHallGuest(stage::Node& place, std::string_view title, double rowsEnd, double foot,
                   GuestsAt at = GuestsAt::table);

// In place of the guests: the large cards that the page is about, spread like a hand and lit from behind.
// Without room for them the guests stay.
void showHallCards(stage::Node& place, const std::vector<stage::NodePointer>& cards, double rowsEnd,
                   double foot);
// A finger that has moved over a card or a row meant to leaf or to scroll, though it was lifted there, too.
bool isSwipe(const stage::Event& tap);

}  // namespace talvek
