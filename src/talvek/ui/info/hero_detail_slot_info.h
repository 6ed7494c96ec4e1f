#pragma once

#include <memory>
#include <vector>

#include "talvek/ui/equip/equip_ui_data.h"
#include "talvek/ui/info/hero_detail_tabs.h"

namespace talvek {

// The lineup as the hero detail shows it, by slot. An empty slot has a null hero.
struct LineupUiData {
    std::vector<std::shared_ptr<HeroUiData>> heros;
    std::vector<EquipGroupUiData> equips;
};

// One slot of the lineup: its hero's tabs, and beneath them on every tab his equipment and his book.
class HeroDetailInfo : public DisplayBase {
  public:
    HeroDetailInfo();

    void setHeroDetialInfo(std::shared_ptr<HeroUiData> hero, const EquipGroupUiData& equips,
                           std::int32_t slot, const HeroDetailOptions& options);
    HeroDetailTab tab() const { return tabs_.tab(); }

  private:
    void onTabShown(HeroDetailTab tab);
    void onEquipTap(std::int32_t equipType);
    void onBookTap();

    HeroDetailTabs tabs_;
    std::shared_ptr<HeroUiData> hero_;
    std::int32_t slot_ = -1;
};

// The page of the lineup: the strip of its five slots above the chosen one, or above that hero's combined
// skills.
class HeroDetailSlotInfo : public DisplayBase {
  public:
    HeroDetailSlotInfo();

    void setSize(double width, double height) override;
    void setHeroDetialInfo(LineupUiData lineup, std::int32_t slot, const HeroDetailOptions& options);
    void showSlot(std::int32_t slot, HeroDetailTab tab = HeroDetailTab::card);
    std::int32_t slot() const { return slotPos_; }
    HeroDetailTab tab() const { return child<HeroDetailInfo>("infoMc").tab(); }

  private:
    void onStripTap(int slot);
    void onBack();
    void showCombinedSkills();
    void closeCombinedSkills();
    bool showsCombinedSkills() const { return child("combinedList").visible(); }

    LineupUiData lineup_;
    HeroDetailOptions options_;
    std::int32_t slotPos_ = 0;
    double screenHeight_ = 960;
};

}  // namespace talvek
