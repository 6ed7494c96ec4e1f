#pragma once

#include <string>

namespace talvek {

enum class GuideShape { circle = 1, rectangle = 2 };

// Where a pointer of the tutorial lies: on a node, or, while that isn't to be seen, at a fixed place.
struct GuideSpot {
    enum class Edge { top, bottom };  // of a taller screen, that the fixed place keeps its distance from

    std::string node;     // a path as in stage/node_search.h; may be empty
    double x = 0, y = 0;  // of the pointer's origin, in the 640 x 960 design area
    Edge edge = Edge::top;
};

}  // namespace talvek
