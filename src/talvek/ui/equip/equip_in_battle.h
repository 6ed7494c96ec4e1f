#pragma once

#include "talvek/ui/equip/equip_list_data.h"
#include "talvek/ui/share/list_row.h"

namespace talvek {

class UIAnimation;

// A hero who could wear a piece, and what he would gain or lose by it.
class EquipChangeHeroItem : public ListRowOf<const EquipHeroUiData> {
  public:
    EquipChangeHeroItem() : ListItemOf("EquipChangeHeroItem") {}
    void initData(const EquipHeroUiData& row) override;
};

// The overlay that asks which hero of the lineup should wear a piece. A choice leaves it open: the module
// closes it when the piece has been put on.
class EquipInBattle : public DisplayBase {
  public:
    EquipInBattle();

    void initData(const std::vector<EquipHeroUiData>& rows, const std::string& equipId);
    void closeEquipInBattle();
    void clearPanel();  // closes at once

  private:
    UIAnimation& moveBox(const char* clip);

    stage::NodePointer box_;
};

}  // namespace talvek
