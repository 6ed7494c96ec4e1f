#pragma once

#include "stage/clip.h"

namespace talvek {

// An effect that is laid out as a clip and played once: dialogs that slide in and out, banners, glows.
// Screens chain effects through its callbacks. It plays by itself whenever it comes into view, unless that is
// switched off, and is blind to taps.
class UIAnimation : public stage::Clip {
  public:
    using Callback = stage::Callback<void()>;

    explicit UIAnimation(std::string_view symbol = {});

    void playUIAni();  // a clip that is playing already goes on undisturbed
    // Both tell the stop callback, also when nothing was playing; the second then shows the last frame.
    void stopUIAni();
    void stopEnd();

    void registerStopCallback(Callback callback) { stopCallback_ = std::move(callback); }
    // Once a playback, when this frame is reached; ahead of the stop callback. A frame beyond the end never
    // is.
    void registerPlayCallback(int frame, Callback callback);

    enum class WhenAdded { play, wait };
    void setWhenAdded(WhenAdded whenAdded);

  protected:
    void ended() override;

  private:
    void reached();

    Callback stopCallback_, playCallback_;
    int playCallbackFrame_ = -1;
};

// Plays stretches of a longer clip, such as the scenes of the new-player story. The next stretch begins from
// the stop callback of the last.
class UIAutoAnimation : public stage::Clip {
  public:
    using StopCallback = stage::Callback<void(int stopFrame)>;

    explicit UIAutoAnimation(std::string_view symbol = {});

    // −1, or a frame beyond the end, means the last one.
    void playUIAni(int playFrame = 0, int stopFrame = -1);
    void stopUIAni();
    void registerStopCallback(StopCallback callback) { stopCallback_ = std::move(callback); }

  protected:
    void ended() override;

  private:
    StopCallback stopCallback_;
    int stopFrame_;
};

}  // namespace talvek
