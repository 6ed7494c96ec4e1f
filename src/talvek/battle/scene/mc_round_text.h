#pragma once

#include "talvek/battle/scene/motion_show.h"

namespace talvek {

// The banner that announces a wave, in characters that slide in from both sides. It plays when it is added,
// and takes itself off before it reports its end. Waves count from 1.
class McRoundText : public MotionShow {
  public:
    static void initClasses();
    // The banner of the run's language.
    static std::shared_ptr<McRoundText> create(int64_t wave, int64_t totalWaves, double scale);

    McRoundText(int64_t wave, double scale);

  protected:
    explicit McRoundText(double scale);
    void onFinished() override;
};

// The English banner: one caption for the first, one for the second and one for the final wave.
class McRoundTextEn : public McRoundText {
  public:
    McRoundTextEn(int64_t wave, int64_t totalWaves, double scale);
};

}  // namespace talvek
