#pragma once

#include <memory>

namespace stage {
class Node;
}

namespace talvek {

struct DisplayUtil {
    static void replaceContent(stage::Node& holder, std::shared_ptr<stage::Node> content);  // null empties it
    // Shows only what lies within the design area, in the node's own units. For clips as well.
    static void setSpriteMask(stage::Node& sprite);
    // Its middle comes to lie on its parent's origin.
    static void setDisplayObjectCentre(stage::Node& object);
    // Its middle lies in the middle of the area, and it leaves no part of that open: a background that is too
    // small for a long screen grows in its own shape.
    static void coverArea(stage::Node& picture, double width, double height);
    // The same for a hall: its windows under the roof are seen whole or not at all.
    static void coverWithHall(stage::Node& hall, double width, double height);
};

}  // namespace talvek
