#pragma once

#include "talvek/ui/cardsBag/material_card_group_data.h"
#include "talvek/ui/hero/hero_list_item.h"

namespace talvek {

// A hero in the card bag, with his place in the lineup. The whole row asks for his details.
class CardsBagHeroItem : public HeroRow {
  public:
    CardsBagHeroItem();
    void initData(HeroUiData& hero) override;
};

// A set of hero materials: what it is for, where it is found, and a card for each member. Only those cards
// take taps.
class MaterialCardGroup : public ListItemOf<MaterialCardGroupData> {
  public:
    static constexpr int HEIGHT = 231;

    MaterialCardGroup() : ListItemOf("MaterialCardGroup") {}
    void initData(MaterialCardGroupData& group) override;

  private:
    void showMembers(const std::vector<ShareCardData>& members);
};

}  // namespace talvek
