#pragma once

#include <memory>
#include <string>

#include "stage/callback.h"

namespace stage {
class Extension;
}

namespace talvek {

// The device's own sound player, which some phones have. Where there is none, SoundManager plays the files.
class VolumeController : public stage::Listener {
  public:
    static VolumeController& instance();
    VolumeController();

    bool platformSupport() const { return extension_ != nullptr; }
    void play(const std::string& id, bool loop);
    void stop(const std::string& id);

    stage::Callback<void(double volume)> volumeChanged;  // by the player, with the device's own buttons

  private:
    void onStatus(const std::string& code, const std::string& level);

    std::shared_ptr<stage::Extension> extension_;
};

}  // namespace talvek
