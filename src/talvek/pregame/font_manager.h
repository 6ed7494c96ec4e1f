#pragma once

#include "stage/callback.h"

namespace talvek {

// A font for devices that have no Chinese characters.
class FontManager : public stage::Listener {
  public:
    static FontManager& instance();

    stage::Callback<void(int percent)> cbPercent;

    bool isChineseBlank() const;  // the device needs the font
    void preloadFontClip();
    bool loadFontClip();  // false while it is being downloaded
};

}  // namespace talvek
