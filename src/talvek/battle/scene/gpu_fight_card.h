#pragma once

#include <map>

#include "stage/image.h"
#include "talvek/core/gpu/animation/gpu_animation.h"
#include "talvek/ui/hero/card_large.h"

namespace talvek {

struct HeroData;
struct SHeroInfo;
struct SRewardInfo;

enum class Side { own, enemy };
inline Side opposite(Side side) {
    return side == Side::own ? Side::enemy : Side::own;
}

// The large card of a hero with only what never changes in a fight: no level, no health, no special power.
class FightingCard : public CardLarge {
  public:
    FightingCard(const HeroData& design, const SHeroInfo& hero);
};

// A hero or a monster on the battle scene, with its health and special power. Its position is its centre. Its
// face is drawn once into a picture, which all cards of the same hero at the same strengthen levels share.
class GpuFightCard : public stage::Node {
  public:
    enum class AniType { enterFight, move, dead, cast };
    static constexpr size_t CACHE_LEN = 8;  // faces kept from one battle to the next
    static constexpr int32_t MAX_SP_POWER = 5;

    // `home` is the place of its slot.
    GpuFightCard(std::shared_ptr<const HeroData> design, const SHeroInfo& hero, Side side, int posInFight,
                 stage::Point home, double scale);

    const std::shared_ptr<const HeroData> design;
    const Side side;
    const int posInFight;
    const stage::Point home;
    const int32_t spPowerInit;
    const int32_t highStrengthenLv;
    const bool bHighStrengthen;

    double hpMax = 0;  // a new maximum shows when the health is next set
    double hp() const { return hp_; }
    void setHp(double hp);
    int32_t spPower() const { return spPower_; }
    void setSpPower(int32_t spPower);

    bool hasBossWords = false;
    std::shared_ptr<const SRewardInfo> reward;  // what it drops when it dies
    int hitsPlaying = 0;                        // it dies only once they are over

    // The looping effects of stunning and silence, by effect type. Removing one takes it off the scene.
    bool hasState(int32_t effectType) const { return states_.contains(effectType); }
    void addState(int32_t effectType, stage::NodePointer effect);
    void removeState(int32_t effectType);
    void removeAllStates();

    // Does nothing while a motion of this type plays. The death takes the card off its parent.
    void playAni(AniType type, const stage::Callback<void()>& finished);
    // From the start of its death to the next wave.
    bool hasFallen() const { return hasFallen_; }
    // Upright on its slot, in its own size.
    void returnHome();
    // For the next wave: without a motion, with full health and its first special power.
    void restore();
    // A light behind the card shows whose turn it is.
    void setActing(bool isActing);

    bool isLoaded() const;
    stage::Rect faceBounds() const;  // around its centre
    // New nodes: the hero's picture for the boss's speech, and framed for the cut-in of a combined skill.
    stage::NodePointer bossFigure() const;
    stage::NodePointer heroImg() const;

  private:
    void drawHpBar();
    void shortenHpTrail();

    const double scale_;
    const stage::NodePointer body_;
    const char* const marchFile_;
    stage::PicturePointer heroPicture_;
    std::shared_ptr<stage::Image> face_;
    stage::NodePointer hpBar_, hpTrail_;
    double hp_ = 0;
    int32_t spPower_ = 0;
    bool hasFallen_ = false;
    std::map<int32_t, stage::NodePointer> states_;
    std::map<AniType, std::weak_ptr<GpuAnimation>> motions_;  // their callbacks may hold the card
    GlobalTimer::Id trailTimer_ = 0;
};

}  // namespace talvek
