#pragma once

#include "talvek/ui/fragment/fragment_ui_data.h"
#include "talvek/ui/hero/card_small.h"
#include "talvek/ui/share/list_row.h"

namespace talvek {

// The small card of what a fragment makes, without a level.
class FragmentCard : public CardSmall {
  public:
    void initByFragmentUiData(const FragmentUiData& fragment);
};

// A kind of fragment: how many the player has, how many universal ones may join them, and how many a card
// needs. It is frozen while they aren't enough.
class FragmentItem : public ListRowOf<FragmentUiData> {
  public:
    FragmentItem() : ListItemOf("FragmentItem") {}
    void initData(FragmentUiData& fragment) override;

  private:
    void showAmounts(const FragmentUiData& fragment);
};

}  // namespace talvek
