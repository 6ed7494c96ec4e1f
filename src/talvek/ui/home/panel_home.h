#pragma once

#include <memory>
#include <string>
#include <vector>

#include "talvek/core/display/display_base.h"

namespace stage {
class Box;
}

namespace talvek {

class LevelLock;
class LineupDrag;
struct HeroUiData;

// The home screen: the lineup on its arc, what it can do together, and the ways to all features, with what is
// new there. It only shows and tells; HomeModule fills it and answers. It lives as long as the client runs.
class PanelHome : public DisplayBase {
  public:
    // Of the lineup: HeroSlotEvent and HeroExchangeEvent.
    static constexpr const char* EVENT_HERO_SLOT = "event_panel_home_hero_slot_clicked";
    static constexpr const char* EVENT_HERO_CARD = "event_panel_home_hero_card_clicked";
    static constexpr const char* EVENT_EXCHANGE = "event_panel_home_exchange_clicked";
    // Where the player wants to go.
    static constexpr const char* EVENT_BATTLE_ARRAY = "event_panel_home_change_battle_array_clicked";
    static constexpr const char* EVENT_CARDS_BAG = "event_panel_home_cards_bag_clicked";
    static constexpr const char* EVENT_EQUIPMENT = "event_panel_home_equip_btn_clicked";
    static constexpr const char* EVENT_FRAGMENTS = "event_panel_home_fragment_clicked";
    static constexpr const char* EVENT_BONUS = "event_panel_home_bouns_btn_clicked";
    static constexpr const char* EVENT_OFFICIAL_RANK = "event_panel_home_official_rank_btn_clicked";
    static constexpr const char* EVENT_LEVEL_UP = "event_panel_home_hero_bar_clicked";
    static constexpr const char* EVENT_QUALITY_UP = "event_panel_home_hero_quality_up_clicked";
    static constexpr const char* EVENT_STRENGTHEN = "event_panel_home_hero_strengthen_clicked";
    static constexpr const char* EVENT_HERO_SKILL = "event_panel_home_hero_skill_btn_clicked";
    static constexpr const char* EVENT_CELEBRATIONS = "event_panel_home_celebration_btn_clicked";

    PanelHome();
    ~PanelHome() override;

    void setSize(double width, double height) override;
    void show() override;
    void hide() override;

    // Slots 0 to 4; an empty one without a hero.
    void changeHero(const HeroUiData* hero, int slot);
    void setCommandingNumber(int used, int total);
    void setFightingNumber(int number);
    void setBattleArray(int formation);

    // Badges. "0" hides one, "0/40" doesn't; a locked button shows none.
    void setEquipBagNumber(const std::string& number) { setBadge("EquipTitleText", number); }
    void setFragmentNumber(const std::string& number) { setBadge("FragmentTitleText", number); }
    void setRewardsNumber(const std::string& number) { setBadge("RewardTitleText", number); }
    void setOfficialRankNumber(const std::string& number) { setBadge("OfficialRankTitleText", number); }
    void setHeroQualityUpNumber(const std::string& number) { setBadge("UpgradeTitleText", number); }
    void setHeroStrengthenNumber(const std::string& number) { setBadge("StrengthenTitleText", number); }
    void setCelebrationNumber(const std::string& number) { setBadge("CelebrationTitleText", number); }

    // Buttons that open at a level.
    static constexpr int defaultOpenLevel = 20;
    void setFragmentsEnabled(bool open, int level = defaultOpenLevel) { lock(fragments, open, level); }
    void setRewardEnabled(bool open, int level = defaultOpenLevel) { lock(reward, open, level); }
    void setOfficialRankEnabled(bool open, int level = defaultOpenLevel) { lock(officialRank, open, level); }
    void setHeroQualityUpBtnIsEnabled(bool open, int level = defaultOpenLevel) {
        lock(qualityUp, open, level);
    }
    void setHeroStrengthenBtnIsEnabled(bool open, int level = defaultOpenLevel) {
        lock(strengthen, open, level);
    }
    void setHeroSkillEnabled(bool open, int level = defaultOpenLevel) { lock(heroSkill, open, level); }

  private:
    enum Lock { fragments, reward, officialRank, qualityUp, strengthen, heroSkill, none };
    struct Way;
    static const std::vector<Way>& ways();
    struct Badge;
    static const std::vector<Badge>& badges();

    void buttonTapped(stage::Event& event);
    void slotTapped(stage::Event& event);
    void setBadge(std::string_view name, const std::string& number);
    void lock(Lock button, bool open, int level);

    std::shared_ptr<stage::Box> clip_;
    double leastBackdrop_;  // its scale on a screen of the usual width
    std::vector<std::unique_ptr<LevelLock>> locks_;
    std::unique_ptr<LineupDrag> drag_;
};

}  // namespace talvek
