/*
 * Fills a reward's row from its record and can rewrite the progress number alone later. Whether
 * the goal is reached is judged in initData, so the marks, the colour and the frozen state change
 * only when the row is filled again.
 */
#include "talvek/ui/bonus/bonus_item.h"

#include "stage/text_field.h"
#include "talvek/game/constant.h"
#include "talvek/ui/share/reward_strip.h"

namespace talvek {

void BonusItem::initData(BonusUiData& bonus) {
    child<stage::TextField>("bonus_name").setText(bonus.bonusName);
    child<stage::TextField>("bonus_description").setText(bonus.bonusDescription);

    auto& picture = child("card_mc");
    picture.removeChildren();
    ShareCardData reward = bonus.bonusUiData.value_or(ShareCardData());
    // A type from MONEY to ENERGY makes a card even without card data, and replaces the type of
    // the data if there is some. With neither, the picture stays empty.
    const bool hasOwnPicture = bonus.rewardType >= Constant::CURRENCY_TYPE_MONEY &&
                               bonus.rewardType <= Constant::CURRENCY_TYPE_ENERGY;
    if (hasOwnPicture) reward.type = bonus.rewardType;
    if (hasOwnPicture || bonus.bonusUiData) picture.addChild(makeRewardCard(reward));

    keepLit("card_mc");
    // 3 of 5 is frozen, 5 of 5 is done. A goal of 0 is done with a progress of 0, and its number
    // is hidden.
    const bool isDone = bonus.CompleteCondition >= bonus.ConditionMax;
    setDisable(!isDone);
    child("done").setVisible(isDone);
    child("undone").setVisible(!isDone);
    auto& progress = child<stage::TextField>("progress_num");
    progress.setVisible(bonus.ConditionMax != 0);
    progress.setColour(isDone ? 0x00FF00 : 0xFF6A4A);
    refreshComplete(bonus.CompleteCondition);
}

void BonusItem::refreshComplete(std::int32_t complete) {
    if (const auto bonus = data())
        child<stage::TextField>("progress_num")
            .setText(std::to_string(complete) + "/" + std::to_string(bonus->ConditionMax));
}

}  // namespace talvek
