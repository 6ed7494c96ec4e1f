#pragma once

#include "talvek/battle/scene/motion_show.h"

namespace talvek {

// The display that closes a battle: the screen darkens around a title. It plays when it is added, and ends on
// a black screen that the scene takes away.
class FightOutcome : public MotionShow {
  public:
    static void initClasses();

  protected:
    FightOutcome(std::string name, double width, double height);
    void addPicture(const char* picture, const char* motionFile);

  private:
    const double scale_;
};

class GpuFightWin : public FightOutcome {
  public:
    GpuFightWin(double width, double height);
};

class GpuFightLose : public FightOutcome {
  public:
    GpuFightLose(double width, double height);
};

}  // namespace talvek
