#pragma once

#include "talvek/core/display/control/list_item.h"
#include "talvek/ui/battle/battle_list_ui_data.h"

namespace talvek {

// A closer look at one stage, in place of the campaign's list: its boss, tries and price, and all that it may
// drop. The battle can be begun from here, as by a tap on the stage's row.
class BattleDropCardInfo : public DisplayBase {
  public:
    BattleDropCardInfo();

    void registerBackCallback(stage::Callback<void()> callback);
    void setListItem(std::shared_ptr<ListItem> row);
    void refresh() { setListItem(subItem_); }  // the row has new data
    void setBattleBoss(const std::optional<ShareCardData>& card);
    void setBattleDropCard(const std::vector<ShareCardData>& cards);

  private:
    void onBack() { backCallback_(); }
    void onBeginBattle();

    stage::Callback<void()> backCallback_;
    std::shared_ptr<ListItem> subItem_;
};

}  // namespace talvek
