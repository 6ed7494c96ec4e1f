#pragma once

#include "talvek/battle/scene/gpu_fight_card.h"
#include "talvek/battle/scene/steps.h"

namespace talvek {

// The cut-in before a combined skill: bands sweep across the screen, the skill's name appears, and the cards
// that take part line up at the foot, turn into their heroes and fly off. It plays when it is added. At its
// end it takes itself off and lets go of the cards; the scene puts them back.
class GpuCombinedSkill : public stage::Node {
  public:
    using Attackers = std::vector<std::shared_ptr<GpuFightCard>>;

    static void initClasses();

    // The attackers from left to right; none for a skill of the enemy.
    GpuCombinedSkill(double width, double height, Attackers attackers, const std::string& titleText);

    stage::Callback<void()> cbFinished;

  protected:
    void addedToStage() override;

  private:
    void play();
    void showTitle();
    void showAttacker(size_t index);
    std::shared_ptr<GpuAnimation> move(const stage::NodePointer& node, const std::string& motionFile,
                                       Steps::Step finished = {});
    void onFinished();

    const double width_, height_, scale_;
    const Attackers attackers_;
    const std::string titleText_;
    Steps steps_;
};

}  // namespace talvek
