#pragma once

#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/equip/equip_list_data.h"
#include "talvek/ui/equip/equip_ui_data.h"
#include "talvek/ui/share/list_row.h"

// The rows of lists of equipment and of scrolls.
namespace talvek {

// A piece in the bag, or one to change to: who wears it, what it is growing into, what it would gain. The
// piece that is being replaced looks frozen, but can be chosen.
class EquipListItem : public ListRowOf<EquipUiData> {
  public:
    EquipListItem() : ListItemOf("EquipListItem") {}
    void initData(EquipUiData& equip) override;

  private:
    void showChange(const EquipUiData& equip);
    void showProgress(const EquipUiData& equip);
};

// A piece to tick: with its price when it has one, else with the experience that it gives.
class EquipUpgradeMaterialItem : public ListRowOf<EquipUiData> {
  public:
    EquipUpgradeMaterialItem() : ListItemOf("EquipUpgradeMaterialItem") {}
    void initData(EquipUiData& equip) override;
};

// A hero who could wear a piece, and what he would gain or lose by it.
class EquipChangeHeroItem : public ListRowOf<const EquipHeroUiData> {
  public:
    EquipChangeHeroItem() : ListItemOf("EquipChangeHeroItem") {}
    void initData(const EquipHeroUiData& row) override;
};

// A scroll; its `profession` is the type of equipment. One that the player doesn't hold looks frozen, but can
// be chosen.
class EquipScrollItem : public ListRowOf<ShareCardData> {
  public:
    // A CardSmallClickEvent. The tap goes on to the row, and chooses it.
    static constexpr const char* EVENT_SMALL_CARD_CLICK = "event_panel_cards_equip_scroll_small_card_click";

    EquipScrollItem();
    void initData(ShareCardData& scroll) override;
};

}  // namespace talvek
