#pragma once

#include "talvek/battle/scene/fight_field.h"
#include "talvek/battle/scene/steps.h"

namespace talvek {

// The cut-in before a combined skill: bands sweep across the screen, the skill's name appears, and the cards
// that take part line up at the foot, turn into their heroes and fly off. It plays when it is added and takes
// itself off at its end. The cards are only borrowed from the card layer.
class GpuCombinedSkill : public stage::Node {
  public:
    using Attackers = std::vector<FightField::CardPointer>;

    static void initClasses();

    // The attackers from left to right; an empty list for a skill of the enemy.
    GpuCombinedSkill(const FightField& field, Attackers attackers, const std::string& titleText);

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
    void giveBack(const FightField::CardPointer& card);

    const double width_, height_, scale_;
    const stage::NodePointer cardLayer_;
    const Attackers attackers_;
    const std::string titleText_;
    Steps steps_;
};

}  // namespace talvek
