#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"

namespace talvek {

struct ItemCardItemClickEvent;
class PanelCelebrationEntrance;

// The hub behind the home screen's celebrations button, and those of its screens that claim nothing: the two
// timed activities, the notices of game events, and the review in the store. Top-up goals and login rewards
// have modules of their own, which lead back here.
class CelebrationEntranceModule : public Module {
  public:
    static CelebrationEntranceModule& instance();
    CelebrationEntranceModule();

    void showCelebrationEntrancePanel();
    std::int32_t activityAmount();  // the entries that call for the player

  private:
    void showEvents(PanelCelebrationEntrance& hub);
    void followEvents();
    void refresh();  // the hub, or the list behind it that is on show
    void onUIClickedBack();
    void onUIClickedInpourActivity();
    void onUIClickedConsumeActivity();
    void onClickActivityInfo();
    void onPanelInpourActivitySmallCardClick(const ItemCardItemClickEvent& event);
    void onPanelConsumeActivitySmallCardClick(const ItemCardItemClickEvent& event);
    void onClickActivityInfoSmaillCard(const ItemCardItemClickEvent& event);

    void onUIClickedCommentGood();
    void onPanelGoodCommentBtnClick();
    void onDelayReviewReward();
    void onPanelGoodCommentBackClick();
};

}  // namespace talvek
