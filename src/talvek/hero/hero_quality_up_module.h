#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"
#include "talvek/ui/hero/hero_develop_data.h"

namespace talvek {

class Hero;
struct ItemCardItemClickEvent;
struct SHeroQualityUpResponse;

// A hero or a bodyguard evolves into the next card of its line, for money, items and copies of itself. The
// new card has a new uuid. HeroQualityUp has the rules, PanelHeroQualityUp shows them, and HeroDevelopModule
// tells the server's refusals.
class HeroQualityUpModule : public Module {
  public:
    static HeroQualityUpModule& instance();
    HeroQualityUpModule();

    void showQualityUpPanel();
    std::int32_t qualityUpAmount() const;  // steps that the player's heroes offer now

    // The tutorial takes these steps for the player too.
    void showQualityUpSelectList();
    void onUISelectComfirm(const HeroQualityUpEvent& event);
    void qualityUp(const std::string& heroId);
    void onUIInfoCancel();

  private:
    void onUIClickShowGuardList();
    void onUISelectCancel();
    void onUIClickMaterialSmallCard(const ItemCardItemClickEvent& event);
    void onUIInfoComfirm();
    void yesQualityUp(const std::string& heroId);
    void noQualityUp();
    void refreshByReconnect();
    void onQualityUpResponse(const SHeroQualityUpResponse& answer);

    std::string heroId_;
    QualityUpInfoUiData qualityData_;
};

}  // namespace talvek
