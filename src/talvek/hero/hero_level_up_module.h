#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "talvek/core/system/module.h"

namespace talvek {

class Hero;
struct CHeroAddExp;
struct CardInfoClickEvent;
struct CardSmallClickEvent;
struct HeroSelectCardEvent;
struct SHeroAddExpResponse;

// A hero or a bodyguard gains levels by swallowing up to six other cards, for money. HeroLevelUp does the
// arithmetic, PanelHeroLvup shows it, and HeroDevelopModule tells the server's refusals.
class HeroLevelUpModule : public Module {
  public:
    static HeroLevelUpModule& instance();
    HeroLevelUpModule();

    void setPanelOpenedByOtherModule(const std::string& resumePanel);  // where leaving the screen leads, once
    void showPanelHeroSelect();

    // The tutorial takes these steps for the player too.
    void showLvupHeroList();
    void onUIShowSwallowCardList(const HeroSelectCardEvent& event);
    void onUIConfirmLvup();
    void onUICancelLvup();

  private:
    void onUIClickShowGuardList();
    void onUIConfirmSelectedHero(const HeroSelectCardEvent& event);
    void onUIAutoSelectSwallowCard(const HeroSelectCardEvent& event);
    void onUIConfirmSwallowCardSelect(const HeroSelectCardEvent& event);
    void onUISmallCardClick(const CardSmallClickEvent& event);
    void onUIMoreInfoClick(const CardInfoClickEvent& event);
    void addExp(const std::string& heroId, const std::vector<std::string>& consumeHeros);
    void onAddExpResponse(const SHeroAddExpResponse& answer);
    void onAnswerLost();

    std::shared_ptr<Hero> target() const;

    std::string selectLvupHeroId_;
    std::vector<std::string> swallowList_;
};

}  // namespace talvek
