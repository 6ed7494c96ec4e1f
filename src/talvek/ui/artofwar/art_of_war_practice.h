#pragma once

#include <array>
#include <deque>

#include "talvek/core/display/display_base.h"
#include "talvek/ui/artofwar/book_views_data.h"

namespace talvek {

class UIAnimation;

// The wheel of the five ways to practise, with what they cost and what the player has. It shows what each
// practice has brought: the cards spring from the sector and fly into the hub. The rewards are the player's
// before they are shown, so a display may be cut short at any time.
class ArtOfWarPractice : public DisplayBase {
  public:
    static constexpr int LEVEL_AMOUNT = 5;

    ArtOfWarPractice();

    // The level that lies in this direction from the centre: degrees clockwise from the right, 0 to 360.
    static int levelAt(double degrees);

    void setPracticeIsEnabled(const std::vector<bool>& openLevels);  // a newly open one flares up
    void setPracticeNeed(int level, const BookCosts& costs);
    void setUserHave(const BookCosts& have, std::int32_t maxEnergy);
    void setArtOfWarBookNum(std::int32_t amount, std::int32_t bagSize);
    void setAllPracticeTimes(std::int32_t times);
    void showLeaderSkillOpenAni(std::int32_t level);

    void setPracticeGetReward(PracticeStep step);
    void setAllPracticeGetReward(std::vector<PracticeStep> steps);  // one at least
    void endPractice();                                             // one that has nothing to show
    bool isShowingRewards() const { return !steps_.empty(); }
    bool isShowingSeries() const { return isAllPractice_ && isShowingRewards(); }

  private:
    void onClickPractice(stage::Event& tap);
    void onBookRoom();
    void setIdle(bool isIdle);
    bool isOpen(int level) const;
    void onLightOpenAniStop();

    void startDisplay(std::vector<PracticeStep> steps);
    void showGetRewardAni();
    void showCard(const ShareCardData& card, stage::Point spot);
    void onGetCardAniStop(stage::Node& clip, const stage::NodePointer& face);
    UIAnimation& playOnWheel(const char* symbol, stage::Point spot);
    stage::Callback<void()> endOfThisStep();
    void onStopGetReward();
    void endDisplay();

    std::vector<bool> openLevels_;  // the levels that are lit; empty before the first lighting
    std::array<BookCosts, LEVEL_AMOUNT> costs_;
    BookCosts have_;
    std::int32_t maxEnergy_ = 0, bookAmount_ = 0, bagSize_ = 0;

    std::deque<PracticeStep> steps_;  // the first is being shown
    int stepNumber_ = 0;              // tells the clips of an earlier step from those of this one
    bool isAllPractice_ = false, isCutShort_ = false, waitsForOpening_ = false;
    std::shared_ptr<UIAnimation> opening_;
};

}  // namespace talvek
