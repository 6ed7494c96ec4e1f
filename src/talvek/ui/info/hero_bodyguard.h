#pragma once

#include <memory>

#include "talvek/core/display/display_base.h"

namespace talvek {

struct HeroBodyguardUiData;
struct HeroUiData;

// Whether the player may open, fill and equip the places that he sees.
enum class GuardPlaces { shown, usable };

// One place for a bodyguard: who stands there or could, what he adds, the next step, and his equipment.
class BodyguardHeroInfo : public DisplayBase {
  public:
    BodyguardHeroInfo();

    // The master's place of that index. One that his list doesn't have is drawn faintly.
    void initData(std::shared_ptr<HeroUiData> master, std::int32_t index, GuardPlaces use);
    void setHeight(double height) override;  // the guard grows with his place

  private:
    void showGuard(bool isUsable);
    void showEquipment(bool isUsable);
    void onGuardTap();
    void onEquipmentTap();
    void raiseForPlace(const char* name);

    std::shared_ptr<HeroUiData> master_;
    std::shared_ptr<HeroBodyguardUiData> place_;
};

// The third tab of the hero detail: the hero's first four places for bodyguards.
class HeroBodyguard : public DisplayBase {
  public:
    static constexpr int BODYGUARD_SUM_MAX = 4;

    HeroBodyguard() : DisplayBase("HeroBodyguard") {}
    void initData(const std::shared_ptr<HeroUiData>& hero, GuardPlaces use);
    double panelHeight() const { return child("panel").height(); }
};

}  // namespace talvek
