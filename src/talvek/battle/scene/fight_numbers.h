#pragma once

#include <vector>

#include "talvek/battle/scene/fight_field.h"
#include "talvek/battle/scene/steps.h"

namespace talvek {

// The numbers and buff labels that rise from the cards during one wave. Each is shown after a delay in
// milliseconds, and takes itself off.
class FightNumbers {
  public:
    struct Number {
        stage::Point place;
        double value = 0;  // a loss; a gain is negative
        bool isCritical = false, isDodged = false, isImmune = false;
        bool isCounted = false;  // the end of the battle waits for it
    };

    static void initClasses();

    explicit FightNumbers(FightField& field) : field_(field) {}

    void showDamageNumber(const Number& number, double delay);
    void showBuffTextAni(stage::Point place, int32_t effectType, bool isDebuff, double delay);
    bool hasCountedNumbers() const { return counted_ > 0; }

  private:
    struct Standing {
        stage::Point place;
        double until = 0;
    };

    void show(const Number& number);
    stage::Point freePlace(std::vector<Standing>& standing, stage::Point place, double step, double duration);
    void rise(const stage::NodePointer& node, stage::Point place, const char* motionFile,
              const stage::Callback<void()>& finished = {});

    FightField& field_;
    Steps steps_;
    int counted_ = 0;
    std::vector<Standing> standingNumbers_, standingLabels_;  // which haven't begun to leave yet
};

}  // namespace talvek
