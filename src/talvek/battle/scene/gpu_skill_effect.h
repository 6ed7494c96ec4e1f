#pragma once

#include "talvek/battle/scene/gpu_single_layer_effect.h"

namespace talvek {

// What a player sees of a skill or a buff reaching one card: layers at the caster, on the way and at the
// target, and a motion for each of the two cards. An effect is a folder of the skill motions, whose file
// "map" gives each layer its picture. It plays when it is added to the stage, and takes itself off at its
// end.
class GpuSkillEffect : public stage::Node {
  public:
    using Pointer = std::shared_ptr<GpuSkillEffect>;
    using Repeat = GpuSingleLayerEffect::Repeat;

    static constexpr size_t MAX_CACHE_LENGTH = 6;
    // Stretched effects are drawn for a target that stands so far above the caster.
    static constexpr double STANDARD_HEIGHT = 540;

    // Reads the maps, motions and pictures of all effects.
    static std::vector<std::string> effectIds();  // all that there are
    static void initClasses(const std::string& id);
    // Null when there is no such effect or its map is faulty. On Android effects are used again: one is free
    // as soon as only the pool holds it.
    static Pointer createSkillEffect(const std::string& id, double scale = 1, Repeat repeat = Repeat::once);
    // Puts so many new effects into the pool.
    static void initSkillEffect(const std::string& id, double scale, int count);
    // Trims the pool to MAX_CACHE_LENGTH effects of each id, as far as they are free.
    static void adjustCache();

    struct Map;
    GpuSkillEffect(const std::string& id, const Map& map, double scale, Repeat repeat);

    // ---- set before it is added
    void setPath(stage::Point caster, stage::Point target);
    // The card that plays "attack.xml", and stands as before afterwards.
    void setAttacker(const stage::NodePointer& card, stage::Callback<void()> cbAttackFinished);
    // The card that plays "hit.xml", and stays where that leaves it.
    void setTarget(const stage::NodePointer& card, stage::Callback<void()> cbHitFinished);
    // The layers have ended. The motions of the cards may end earlier or later.
    stage::Callback<void()> cbFinished;

  protected:
    void addedToStage() override;

  private:
    struct Role {
        std::weak_ptr<stage::Node> card;
        stage::Callback<void()> finished;
    };

    static Pointer createSkillEffectWithoutCache(const std::string& id, double scale, Repeat repeat);
    void play(const Role& role, const char* file, GpuAnimationSettings settings) const;
    void onSingleEffectFinished();

    const double scale_;
    const Repeat repeat_;
    std::vector<std::shared_ptr<GpuSingleLayerEffect>> layers_, targetLayers_;
    size_t playing_ = 0;
    Role attacker_, target_;
};

}  // namespace talvek
