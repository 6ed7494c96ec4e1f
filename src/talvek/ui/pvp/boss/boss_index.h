#pragma once

#include "talvek/ui/pvp/boss/boss_ui_data.h"
#include "talvek/ui/share/list_page.h"

namespace talvek {

// The list of the world bosses. A closed one is grey, and can be opened all the same.
class BossIndex : public ListPage {
  public:
    BossIndex() { setName("BossIndex"); }

    void showBossList(std::vector<std::shared_ptr<BossUiData>> bosses);

    // Each writes into the record at that index, if there is one, and redraws its row.
    void refreshTime(std::int32_t minute, int index);
    void refreshOpenStatus(bool openStatus, int index);
    void refreshFinallyKill(const std::string& finallyKillPlayerName, int index);
    void refreshHp(std::int32_t hpPCT, int index);

  private:
    template <class Value>
    void refresh(Value BossUiData::* member, const Value& value, int index);
    void onBoss(const std::shared_ptr<Record>& boss);

    std::vector<std::shared_ptr<BossUiData>> bosses_;
};

}  // namespace talvek
