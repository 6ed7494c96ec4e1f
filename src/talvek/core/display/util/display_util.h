#pragma once

namespace stage {
class Node;
}

namespace talvek {

struct DisplayUtil {
    static void removeAllChildren(stage::Node& sprite);
    // Shows only what lies within the design area, in the node's own units. For clips as well.
    static void setSpriteMask(stage::Node& sprite);
    static void setClipMask(stage::Node& clip) { setSpriteMask(clip); }
    // Its middle comes to lie on its parent's origin.
    static void setDisplayObjectCentre(stage::Node& object);
};

}  // namespace talvek
