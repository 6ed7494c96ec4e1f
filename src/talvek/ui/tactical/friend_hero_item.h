#pragma once

#include "talvek/core/display/control/list_item.h"
#include "talvek/ui/tactical/tactical_events.h"

namespace talvek {

// A row of the reinforcement list: the lent hero, who lends it, and the loyalty that it brings. Only a
// friend's hero shows its strength.
class FriendHeroItem : public ListItemOf<TacticalFriendUiData> {
  public:
    static constexpr int HEIGHT = 140;

    FriendHeroItem() : ListItemOf("FriendHeroItem") {}

    void initData(TacticalFriendUiData& offer) override;
};

}  // namespace talvek
