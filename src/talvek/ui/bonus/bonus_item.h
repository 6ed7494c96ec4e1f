#pragma once

#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/ui/share/list_row.h"

namespace talvek {

// The player claims the reward of a row.
struct BonusEvent : DisplayEvent {
    explicit BonusEvent(std::string name, const BonusUiData& row = {})
        : DisplayEvent(std::move(name)), bonusId(row.id), subId(row.subId), type(row.bonusType) {}

    std::string bonusId;
    std::string subId;
    std::int32_t type;
};

// A reward and how far the player is from it. The row is its own claim button: it can be chosen once the goal
// is reached, and is frozen until then.
//
//     page.showList({.records = rewards, .rows = &rowsOf<BonusItem>, .onChoose = {this, &Page::onReward}});
//     invokeCallback(BonusEvent(EVENT_CLAIM, dynamic_cast<const BonusUiData&>(*record)));
class BonusItem : public ListRowOf<BonusUiData> {
  public:
    BonusItem() : ListItemOf("BonusItem") {}

    void initData(BonusUiData& bonus) override;
    void refreshComplete(std::int32_t complete);  // only the number: a frozen row stays frozen
};

}  // namespace talvek
