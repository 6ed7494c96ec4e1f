#pragma once

#include "stage/node.h"

namespace talvek {

// A small card that is only a picture, with what a screen lays over it.
class ShareSimpleCardSmall : public stage::Node {
  public:
    ShareSimpleCardSmall();

    // Null empties its place.
    void setPic(stage::NodePointer picture);
    void setAutoMcPic(stage::NodePointer picture);
};

}  // namespace talvek
