#pragma once

#include "talvek/ui/activity/activity_reward_ui_data.h"
#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/ui/share/list_row.h"

// The rows of the lists behind the celebrations' hub. They can't be chosen; only their cards take taps.
namespace talvek {

// A row with a sheet of rewards. A tap on a card raises the row's event as an ItemCardItemClickEvent.
class ActivityRow : public ListRow {
  protected:
    ActivityRow(std::string_view symbol, const char* cardEvent) : ListRow(symbol), cardEvent_(cardEvent) {}

    void showRewards(const std::vector<ShareCardData>& rewards);
    // For the rows of tiers: the amounts, the mark and the ground.
    void showProgress(std::int32_t current, std::int32_t target, bool isReached);

  private:
    const char* cardEvent_;
};

// A tier of the bonus for all gold bought.
class InpourBonusItem : public ListItemOf<InpourBonusUiData, ActivityRow> {
  public:
    static constexpr int HEIGHT = 250;

    InpourBonusItem();
    void initData(InpourBonusUiData& tier) override;
};

// A tier of a timed activity.
class ActivityRewardItem : public ListItemOf<ActivityRewardUiData, ActivityRow> {
  public:
    static constexpr int HEIGHT = InpourBonusItem::HEIGHT;

    void initData(ActivityRewardUiData& tier) override;

  protected:
    ActivityRewardItem(const char* caption, const char* cardEvent);
};
struct InpourActivityRewardItem : ActivityRewardItem {
    InpourActivityRewardItem();
};
struct SpendActivityRewardItem : ActivityRewardItem {
    SpendActivityRewardItem();
};

// The notice of a game event.
class ActivityInfoItem : public ListItemOf<ActivityInfoUiData, ActivityRow> {
  public:
    static constexpr int HEIGHT = 384;

    ActivityInfoItem();
    void initData(ActivityInfoUiData& event) override;
};

}  // namespace talvek
