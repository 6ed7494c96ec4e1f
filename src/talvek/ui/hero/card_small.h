#pragma once

#include "stage/node.h"

namespace talvek {

struct HeroUiData;

// The small square card of a hero, in rows and lists.
class CardSmall : public stage::Node {
  public:
    CardSmall();

    void initByHeroUiData(const HeroUiData& hero);

  protected:
    void initColor(int32_t color);  // of the frame
};

}  // namespace talvek
