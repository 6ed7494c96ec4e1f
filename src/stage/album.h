#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "stage/callback.h"
#include "stage/painter.h"

namespace stage {

// The player's own pictures. On a desktop he picks a file in its file chooser (zenity or kdialog, whichever
// is installed), or drops one on the window.
class Album {
  public:
    Album();

    using Picked = Callback<void(const std::filesystem::path& file)>;
    // Opens the chooser, and tells later what was picked: an empty path when nothing was. Unset where the
    // device has no chooser. Tests put their own in place.
    std::function<void(Picked)> browse;
    Picked onDrop;

    // Writes a PNG file of that name into `folder`. False when that isn't possible.
    bool save(const Pixels& picture, const std::string& name) const;
    // The desktop's folder of pictures. A run that no player watches keeps to its own storage.
    std::filesystem::path folder;
};

}  // namespace stage
