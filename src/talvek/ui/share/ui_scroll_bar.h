#pragma once

#include "stage/image.h"

namespace talvek {

// The bar beside everything that scrolls. A ScrollPanel takes a new one, stretches it and puts it in its
// place.
class UIScrollBar : public stage::Image {
  public:
    UIScrollBar();
};

}  // namespace talvek
