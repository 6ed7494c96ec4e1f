#pragma once

#include <cstdint>
#include <vector>

#include "stage/node.h"

namespace talvek {

// A column of small pennants on a row: one for each formation that uses the hero, the equipment or the book.
class BattleArrayItemSlots : public stage::Node {
  public:
    void setBattleArray(const std::vector<std::int32_t>& types);
};

}  // namespace talvek
