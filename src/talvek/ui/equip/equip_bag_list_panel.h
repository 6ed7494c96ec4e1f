#pragma once

#include "talvek/ui/equip/equip_list_data.h"
#include "talvek/ui/share/list_page.h"

namespace talvek {

// The player's equipment under a tab for each type. As the bag it also has a tab for all pieces, and a sell
// button; as the list to change a worn piece from, it stays on one type.
class EquipBagListPanel : public ListPage {
  public:
    enum class Role { bag, change };
    using Chosen = stage::Callback<void(const EquipList& list, const EquipUiData& equip)>;

    explicit EquipBagListPanel(Role role);

    void showEquipBagList(EquipListSet lists, std::int32_t tab, Chosen onChoose,
                          stage::Callback<void()> onBack);
    void showCounts(std::int32_t bagSize);  // on the tabs of the bag
    std::int32_t showPageNum() const { return tab_; }

  private:
    void showTab(std::int32_t tab);
    void onRow(const std::shared_ptr<Record>& record);
    void onSell();

    Role role_;
    EquipListSet lists_;
    std::int32_t tab_ = 0;
    Chosen onChoose_;
    stage::Callback<void()> onBack_;
};

}  // namespace talvek
