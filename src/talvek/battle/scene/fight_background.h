#pragma once

#include "stage/image.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

// The ground of a battle: a picture at least two screens tall. The fight begins at its lower end, and each of
// up to three marches covers a third of a screen.
class FightBackground : public stage::Image {
  public:
    static constexpr const char* DEFAULT = "bg01";

    FightBackground(double screenWidth, double screenHeight);

    // A picture of art_assets/background/, or the default one, as it lies before the march to this wave.
    void load(const std::string& name, int32_t currentWave);
    bool isLoaded() const;
    // Takes half a second. `moved` is told each frame's distance, for what lies on the ground.
    void march(int32_t currentWave, stage::Callback<void(double)> moved);

  private:
    double placeAfter(int64_t marches) const;
    void step();

    const double screenWidth_, screenHeight_, march_;  // a march's distance
    double goal_ = 0;
    stage::Callback<void(double)> moved_;
    GlobalTimer::Id timer_ = 0;
};

}  // namespace talvek
