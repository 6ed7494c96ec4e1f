/*
 * Draws the rows of the activity lists from their records. Each initData writes one record into
 * the children of the row's symbol; the tiers send their amounts through showProgress, and all
 * rows send their cards through showRewards. A tap on a card leaves the row under the event name
 * that its constructor passed down to ActivityRow.
 */
#include "talvek/ui/activity/activity_rows.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/ui/activity/activity_list_panels.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/share/reward_sheet.h"

namespace talvek {

void ActivityRow::showRewards(const std::vector<ShareCardData>& rewards) {
    auto& sheet = child<RewardSheet>("rewards");
    sheet.setRewards(rewards);
    sheet.centreIn(child("rewardArea"));
    for (std::size_t index = 0; index < rewards.size(); ++index) {
        const std::string path = "rewards.cards.reward" + std::to_string(index);
        // The sheet may have no node for this index; such a reward gets no tap handler.
        if (!find(path)) continue;
        // The card is copied into the handler, because `rewards` is only a reference to the
        // caller's vector and may be gone by the time of the tap.
        onOwnTap(path, {this, "card", [this, card = rewards[index]] {
                            invokeCallback(ItemCardItemClickEvent(cardEvent_, card));
                        }});
    }
}

void ActivityRow::showProgress(std::int32_t current, std::int32_t target, bool isReached) {
    keepLit("rewards");
    auto& amount = child<stage::TextField>("progress.curNum");
    amount.setText(std::to_string(current));
    amount.setColour(isReached ? 0x00FF00 : 0xFF6A4A);
    child<stage::TextField>("progress.rewardNum").setText("/" + std::to_string(target));
    constexpr double barWidth = 272;
    // A reached tier gets the full width whatever its numbers are. Otherwise 50 of 200 gives 272 *
    // 50 / 200 = 68, reckoned in doubles from the left, so nothing is cut to 0 on the way. The
    // lower bounds keep a negative amount from giving a negative width and a target of 0 from
    // being divided by.
    child("progress.fill.line")
        .setWidth(isReached ? barWidth : barWidth * std::max(current, 0) / std::max(target, 1));
    child("reached").setVisible(isReached);
    child("notReached").setVisible(!isReached);
    setDisable(!isReached);
}

InpourBonusItem::InpourBonusItem()
    : ListItemOf("GoldTierItem", PanelInpourBonus::EVENT_PANEL_INPOUR_BONUS_SMALL_CARD_CLICK) {}

void InpourBonusItem::initData(InpourBonusUiData& tier) {
    // Also needed for a one-time tier, whose amounts are hidden right after, since it sets the
    // reached marks and the disabled state as well.
    showProgress(tier.curInpourNum, tier.targetInpourNum, tier.isReached());
    child("progress").setVisible(!tier.isOneTime);
    child("bought").setVisible(!tier.isOneTime);
    child("firstMade").setVisible(tier.isOneTime && tier.isReached());
    child("firstOpen").setVisible(tier.isOneTime && !tier.isReached());
    showRewards(tier.rewardAry);
}

ActivityRewardItem::ActivityRewardItem(const char* caption, const char* cardEvent)
    : ListItemOf("GoldTierItem", cardEvent) {
    // Both timed rows share the GoldTierItem symbol and differ in this caption, which is the same
    // for every record and so is set just once.
    child(caption).setVisible(true);
}

void ActivityRewardItem::initData(ActivityRewardUiData& tier) {
    showProgress(tier.curInpourNum, tier.targetInpourNum, tier.curInpourNum >= tier.targetInpourNum);
    showRewards(tier.rewardAry);
}

InpourActivityRewardItem::InpourActivityRewardItem()
    : ActivityRewardItem("bought", PanelInpourActivity::EVENT_PANEL_INPOUR_ACTIVITY_SMALL_CARD_CLICK) {}

SpendActivityRewardItem::SpendActivityRewardItem()
    : ActivityRewardItem("spent", PanelSpendActivity::EVENT_PANEL_SPEND_ACTIVITY_SMALL_CARD_CLICK) {}

ActivityInfoItem::ActivityInfoItem()
    : ListItemOf("ActivityInfoItem", PanelActivityInfo::EVENT_PANEL_ACTIVITY_INFO_SMALL_CARD_CLICK) {}

void ActivityInfoItem::initData(ActivityInfoUiData& event) {
    // Indexed by activityType, so the order is fixed: 0 is the login mark and 5 the spending mark.
    static constexpr const char* markOfType[] = {"LoginActivityType",  "LvupRewardType",
                                                 "FoodRankType",       "FightingRankType",
                                                 "InpourActivityType", "SpendActivityType"};
    child<stage::TextField>("aName").setText(event.activityName);
    child<stage::TextField>("openTime").setText(event.activityOpenTime);
    child<stage::TextField>("describe").setText(event.activityDis);
    auto& mark = child("activityType");
    mark.removeChildren();
    // A type outside 0 to 5 leaves the place empty, as the previous mark has already been removed.
    if (event.activityType >= 0 && event.activityType < std::ssize(markOfType))
        mark.addChild(stage::World::current().get<stage::Symbols>().create(markOfType[event.activityType]));
    keepLit("rewards");
    setFrozen(!event.activityIsOpen);
    showRewards(event.rewardAry);
}

}  // namespace talvek
