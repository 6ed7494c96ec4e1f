#pragma once

#include "stage/node.h"

namespace talvek {

// An experience bar: how far a hero has come, and beneath that a lighter line that shows where a planned gain
// would lead. Both are fractions of a full bar; callers keep the preview below 1.
class ShareExp : public stage::Node {
  public:
    ShareExp();

    void setExpWidth(int width);
    void setCurExp(double fraction);
    void setLvupExp(double fraction);

  private:
    int expWidth_ = 187;
};

}  // namespace talvek
