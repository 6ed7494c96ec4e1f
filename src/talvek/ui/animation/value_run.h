#pragma once

#include <memory>

#include "talvek/core/system/global_timer.h"

namespace talvek {

// Something that changes with time from its start to its end, on each frame. What it shows follows from the
// time that has passed, so it lasts as long at any frame rate. The base of the drivers that count numbers up,
// fill bars and move pictures.
class ValueRun : public stage::Listener {
  public:
    ValueRun() = default;
    ValueRun(const ValueRun&) = delete;
    ValueRun& operator=(const ValueRun&) = delete;

    bool running() const { return timer_ != 0; }

  protected:
    static constexpr double duration = 2000;  // of numbers and bars

    // Starts the run; one that is still going on begins anew. What is `kept` lives until the run ends.
    void begin(std::shared_ptr<const void> kept = {});
    void end();
    virtual void tick(double elapsed) = 0;  // in milliseconds

  private:
    void onFrame();

    GlobalTimer::Id timer_ = 0;
    double started_ = 0;
};

}  // namespace talvek
