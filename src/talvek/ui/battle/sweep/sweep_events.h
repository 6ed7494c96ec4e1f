#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/battle/battle_list_ui_data.h"

namespace talvek {

struct BattleSweepAwayChapterEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::string chapterId;
};

// A row was tapped; one of the two is set.
struct BattleSweepAwayEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::shared_ptr<BattleListItemUiData> itemData;
    std::shared_ptr<BattleSubListItemUiData> subItemData;
};

struct BattleSweepAwayOffAndOnEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::int32_t offAndOnType = 0;  // a switch of PanelBattleSweepAway
    bool offAndOn = false;
};

}  // namespace talvek
