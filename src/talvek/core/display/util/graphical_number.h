#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "stage/node.h"

namespace talvek {

// How a kind of battle number looks: the names of its digits' art, then of a plus and a minus sign where it
// has them, and how far each moves the next one on. A sign that gives no width takes that of the digits.
struct GraphicalNumberTemplate {
    std::string id;
    std::vector<std::string> clazzNameList;
    int numWidth = 0;
    int plusWidth = -1;
    int minusWidth = -1;
};

// Numbers of separate pictures, such as the damage that rises from a card in battle.
class GraphicalNumber {
  public:
    // The first of an id stays.
    static void addTemplate(GraphicalNumberTemplate templ);

    // Null when the template or a digit is missing. A missing sign is left out.
    enum class Sign { hide, show };
    static stage::NodePointer createNumber(std::int32_t num, const std::string& templateId,
                                           Sign sign = Sign::hide);
};

}  // namespace talvek
