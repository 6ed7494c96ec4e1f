#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/animation/exp_animation.h"
#include "talvek/ui/animation/number_animation.h"
#include "talvek/ui/fight/fight_result_data.h"

namespace talvek {

// The screen after a campaign battle, or after a lost fight in the temple. A win unfolds step by step: gains,
// drops, the level-up, the stars; a tap skips to the end, and the next one leaves. It can then turn into the
// offer to make a friend of the player whose hero helped. `FightModule` hears its events.
//
//     PanelFightResult::showResult(result);
class PanelFightResult : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_FIGHT_RESULT_CLICK_HIDE = "event_panel_fight_result_click_hide";
    static constexpr const char* EVENT_PANEL_FIGHT_RESULT_CLICK_CONFIRM_ADD_FRIEND =
        "event_panel_fight_result_click_confirm_add_friend";
    static constexpr const char* EVENT_PANEL_FIGHT_RESULT_CLICK_CANCEL_ADD_FRIEND =
        "event_panel_fight_result_click_cancel_add_friend";

    // Makes it the current screen, and plays it.
    static void showResult(const FightResultData& result);

    PanelFightResult();

    void hide() override { clear(); }
    void clear();
    void initData(const FightResultData& result);
    void playAni();
    void playAddFriendAni();  // nothing for a friend's hero

  private:
    enum class Presentation { win, lose, addFriend };

    template <class Kind = stage::Node>
    Kind& part(const std::string& path) const {
        return child<Kind>("content." + path);
    }
    std::shared_ptr<ShareNumber> number(const std::string& path) const;
    void present(Presentation presentation);
    void showLimits(double progress = 1);  // from those before the level-up to those after it
    void showStranger();
    void layOutCards(double alpha);
    void arrange();

    void onGainsShown();
    void enterCard(std::size_t index);
    void startCounts();
    void onLevelUp();
    void countLimits();
    void onExpCounted();
    void playStars();
    int starsFrame() const;
    void stopEverything();
    void skip();
    void onTap();

    FightResultData result_;
    bool isUnfolding_ = false;  // a tap skips, and doesn't leave
    NumberAnimation money_, loyalty_, exp_;
    ExpAnimation levelBar_;
    GlobalTimer::Id nextCard_ = 0, limitsCount_ = 0;
    int limitsFrame_ = 0;
};

}  // namespace talvek
