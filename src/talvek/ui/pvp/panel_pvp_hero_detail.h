#pragma once

#include <memory>
#include <vector>

#include "talvek/core/display/display_base.h"
#include "talvek/ui/equip/equip_ui_data.h"

namespace talvek {

class HeroSkillInfo;
struct HeroUiData;

// Another player's team, one slot at a time: the hero's card or his skills, what he wears, his war book, and
// whose team it is. It is made of the sheets of the player's own hero detail, and changes nothing.
class PanelPVPHeroDetail : public DisplayBase {
  public:
    static constexpr const char* EVENT_BACK_CLICK = "event_panel_pvp_detail_back_click";
    enum Tab { PANEL_PVP_HERO_DETAIL_CARD_INFO, PANEL_PVP_HERO_DETAIL_SKILL_INFO };

    PanelPVPHeroDetail();

    void setSize(double width, double height) override;

    // The heroes by slot; entries may be null or missing.
    void initHeroTeamData(std::vector<std::shared_ptr<HeroUiData>> heros);
    void initEquipData(std::vector<EquipGroupUiData> equips) { equips_ = std::move(equips); }
    void showInSlotHeroDetailInfo(int slot);
    void setPlayerData(std::int32_t kingdom, const std::string& playerName, const std::string& rankName,
                       std::int32_t level);

  private:
    void onHero(int slot);
    void showTab(int tab);
    void onBack() { invokeCallback(DisplayEvent(EVENT_BACK_CLICK)); }

    std::vector<std::shared_ptr<HeroUiData>> heros_;
    std::vector<EquipGroupUiData> equips_;
    std::shared_ptr<HeroSkillInfo> skillInfo_;
    int slot_ = -1;
};

}  // namespace talvek
