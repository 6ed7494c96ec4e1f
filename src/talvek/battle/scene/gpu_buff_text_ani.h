#pragma once

#include "talvek/core/gpu/animation/gpu_animation.h"

namespace talvek {

// The label over a card whose attribute a buff has changed: an arrow and the attribute's name, which drift up
// for a buff and down for a debuff. It plays when it is added and takes itself off.
class GpuBuffTextAni : public stage::Node {
  public:
    static void initClasses();
    // Damage, healing, stunning and silence have pictures of their own instead.
    static bool hasLabel(int32_t effectType);

    GpuBuffTextAni(int32_t effectType, bool isDebuff, double scale);

  protected:
    void addedToStage() override;

  private:
    const bool isDebuff_;
    const double scale_;
};

}  // namespace talvek
