#pragma once

#include <filesystem>
#include <functional>

#include "stage/callback.h"

namespace stage {

// The player's own pictures. On a desktop he picks a file in its file chooser (zenity or kdialog, whichever
// is installed), or drops one on the window.
class Album {
  public:
    Album();

    using Picked = Callback<void(const std::filesystem::path& file)>;
    // Opens the chooser unless it is open, and tells later what was picked: an empty path when nothing was.
    // Unset where the device has no chooser. Tests put their own in place.
    std::function<void(Picked)> browse;
    Picked onDrop;
};

}  // namespace stage
