#pragma once

#include <string>
#include <vector>

#include "talvek/ui/fragment/fragment_ui_data.h"

namespace talvek {

struct MaterialContainer;

// The rows for one of the player's two bags of fragments. What can be composed comes first; the universal
// fragments and what the design data doesn't know get no row.
std::vector<FragmentUiData> listFragments(const MaterialContainer& bag, const std::string& commonId);

// How many universal fragments one composition takes; the rest are the row's own.
std::int32_t commonFragmentsUsed(const FragmentUiData& row, bool useCommonFragmentsFirst);

}  // namespace talvek
