#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "talvek/core/system/module.h"

namespace talvek {

class Hero;
struct HeroExchangeEvent;
struct HeroSlotEvent;
struct SHeroExChangeHeroResponse;

// The player's home: the lineup, the ways to all features, and what is new there. Every feature leads back to
// it. It keeps the five cards in step with the player's lineup, and exchanges two of them for him.
class HomeModule : public Module {
  public:
    static constexpr std::int32_t MIN_USER_LEVEL_TO_SHOW_ANNOUNCEMENT = 10;

    static HomeModule& instance();
    HomeModule();

    enum class Screen { hidden, shown };  // hidden, it is only filled
    enum class Guide { none, starts };
    enum class News { none, shown };

    // After each login.
    void initPanelHome(Screen screen = Screen::shown, Guide guide = Guide::starts, News news = News::none);
    // The news come first, once a run and not for beginners.
    void showPanelHome(Guide guide = Guide::starts, News news = News::none);
    void checkHomeGuide();
    // The player leaves a screen for good: for the one that it was opened for, or else home.
    void goBack();

    // Whenever the home screen comes into view, all its numbers and locks are worked out anew. These are for
    // what changes while it is on show.
    void refresh();
    void refreshHomeNumber();         // what the lineup takes to command, and its power
    void refreshHomeButtonsNumber();  // the badges
    void refreshBtnStatus();          // the buttons that open at a level, but for the skills
    void setHeroSkillEnabled();
    void refreshHeroSlot(const std::shared_ptr<Hero>& hero);  // nothing for one who isn't in the lineup
    void refreshAllHeroSlot();
    void setBattleArray(std::int32_t formation);

  private:
    void onUIHeroSlotClicked(HeroSlotEvent& event);
    void onUIHeroCardClicked(HeroSlotEvent& event);
    void onUIHeroDevelopBarClicked();
    void onUIHeroQualityUpClicked();
    void onUIHeroStrengthenClicked();
    void onUIFragmentSlotClicked();
    void onCardsBagClicked();
    void onUIEquipBagClicked();
    void onBonusClicked();
    void onOfficialRankClicked();
    void onCelebrationClicked();
    void onHeroSkillClicked();
    void onChangeBattleArrayClick();
    void onAnnouncemnetClicked();
    void onExchangeHeroClick(HeroExchangeEvent& event);
    void onExChangeHeroResponse(const SHeroExChangeHeroResponse& answer);

    void showHome();
    bool showAnnouncement();
    void redrawSlot(std::int32_t slot);

    bool _tagShowAnnouncement = true;  // the news haven't been tried in this run
    Guide _guideBl = Guide::none;      // whether the tutorial may begin once the player has read the news
};

}  // namespace talvek
