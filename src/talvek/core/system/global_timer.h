#pragma once

#include <vector>

#include "stage/callback.h"

namespace stage {
class Stage;
}

namespace talvek {

// Everything that happens later or again and again: count-downs, time-outs, animations, the delivery of the
// server's messages. In each frame it runs the callbacks whose interval has passed, each at most once.
class GlobalTimer : public stage::Listener {
  public:
    using Callback = stage::Callback<void()>;
    using Id = int;  // 0 stands for no callback

    enum class Repeat {
        once,
        loop,          // keeps its average rate: after a long pause it catches up, one run a frame
        loopFromLast,  // waits a whole interval after each run
    };

    static GlobalTimer& instance();

    // Before this it takes no callbacks.
    void initialize(stage::Stage& stage);
    // Frames a second; -1 before it is initialised.
    double frameRate() const;

    // The interval is in milliseconds; one shorter than a frame counts as a frame. Each call adds an entry of
    // its own.
    Id addCallback(Callback callback, double interval = -1, Repeat repeat = Repeat::loop);
    void removeCallback(Id id);
    void removeAllCallback(const Callback& callback);

  private:
    struct Entry {
        Id id;
        Callback callback;
        double interval;
        double lastInvokeTime;
        Repeat repeat;
        bool removed = false;
    };

    void tick();
    void run(std::size_t index);

    stage::Stage* stage_ = nullptr;
    std::vector<Entry> entries_;  // in the order of their ids
    Id lastId_ = 0;
    bool ticking_ = false;
};

}  // namespace talvek
