#pragma once

#include <memory>
#include <string>
#include <vector>

#include "stage/callback.h"

namespace stage {

// One playing of a sound. It goes on to its end whether or not anybody holds it.
class SoundChannel {
  public:
    ~SoundChannel();

    bool isPlaying() const;
    // Raises nothing. With a fade it grows silent over so many milliseconds, but counts as stopped from now
    // on.
    void stop(double fade = 0);
    void setVolume(double volume);  // from 0 to 1

    Callback<void()> onEnd;  // also when the file turned out to hold nothing to play

  private:
    friend class Sound;
    friend class SoundMixer;
    struct Playing;

    explicit SoundChannel(std::unique_ptr<Playing> playing);

    std::unique_ptr<Playing> playing_;  // null once it is over
};

// A sound or a piece of music from a file. It loads beside the game, may be played at once, and as often over
// itself as one likes. Without an audio device, and in a world whose clock is stepped, nothing is heard but
// everything else goes as it would: a sound ends when its time on the clock is over.
class Sound {
  public:
    using OnError = Callback<void(const std::string& reason)>;

    // The path is relative, such as "music/bg.mp3".
    explicit Sound(const std::string& path, OnError onError = {});

    // Plays from a position in milliseconds; each repeat begins there again. With a fade it grows to its full
    // volume over so many milliseconds.
    std::shared_ptr<SoundChannel> play(double position = 0, int repeats = 0, double fade = 0) const;

    // The paths of all that plays in the current world, in the order in which it began.
    static std::vector<std::string> playing();

  private:
    friend class SoundMixer;
    friend class SoundChannel;
    struct Samples;

    std::shared_ptr<Samples> samples_;
};

}  // namespace stage
