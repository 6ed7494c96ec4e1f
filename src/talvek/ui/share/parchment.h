#pragma once

#include <string>

namespace stage {
class Node;
}

namespace talvek {

// Fills the text "description" of a layout. Its words stand in the middle of the parchment "sheet", however
// many lines they take.
void writeOnParchment(stage::Node& layout, const std::string& words);

}  // namespace talvek
