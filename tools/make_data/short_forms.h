#pragma once

#include "make_data/source.h"

namespace make_data {

// What stands in all lists of the design data in place of longer records:
//
//     "+3 tea", "+100-500 money", "+10 fragments of wei01_04"     a reward, or what something costs
//     {"box": [["+3 tea", 5], ["+1 seal", 1]]}                    a weighted choice
//     {"curve": [100, 52000], "levels": 60, "power": 2}           a number for each level
//     "icon": "tea"                                               the large and the small picture
//
// Things are named by their design ids, so all managers have to be there first.
void writeOut(std::map<std::string, Json>& managers);

}  // namespace make_data
