#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"
#include "talvek/ui/hero/hero_develop_data.h"

namespace talvek {

struct ItemCardItemClickEvent;
struct SHeroStrengthenResponse;

// A hero or a bodyguard gains a star, for money, items and copies of itself. HeroStrengthen has the rules and
// PanelHeroStrengthen shows them. For a hero at its last star this module still fills the screen, and
// HeroAgainStrengthenModule takes the step.
class HeroStrengthenModule : public Module {
  public:
    static HeroStrengthenModule& instance();
    HeroStrengthenModule();

    void showStrengthenPanel();
    std::int32_t strengthenAmount() const;  // steps that the player's heroes offer now

    // The tutorial takes these steps for the player too.
    void showStrengthenSelectList();
    void onUISelectComfirm(const HeroStrengthenEvent& event);
    void strengthen(const std::string& heroId);
    void onUIInfoCancel();

    // The hero or bodyguard that is chosen on the screen; empty while nobody is chosen.
    const std::string& heroId() const { return heroId_; }
    // The chosen hero has gained a level beyond its last star, and moves to the left of the page.
    void showHighStrengthenSuccess();

  private:
    void onUIClickShowGuardList();
    void onUISelectCancel();
    void onUIClickMaterialSmallCard(const ItemCardItemClickEvent& event);
    void onUIInfoComfirm();
    void sendStrengthen(const std::string& heroId);
    void onNoAnswer();
    void refreshByReconnect();
    void onStrengthenResponse(const SHeroStrengthenResponse& answer);

    std::string heroId_;
    StrengthenInfoUiData strengthenData_;
};

}  // namespace talvek
