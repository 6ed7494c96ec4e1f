#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/animation/number_animation.h"
#include "talvek/ui/pvp/arena/arena_ui_data.h"

namespace talvek {

// What a fight came to: its two sides, victory or defeat, and the player's points counting up or down. A tap
// skips to the final numbers.
class ArenaFightResult : public DisplayBase {
  public:
    ArenaFightResult();

    // `getFood` is the size of the change, and `haveFood` what the player had before it.
    void setFightResult(std::int32_t result, const ArenaMapUiData& battleData,
                        const ArenaMapUiData& defendData, std::int32_t getFood, std::int32_t haveFood);
    void setStrikeBackBtnVisible(bool visible);
    void playAni();

  private:
    void onAnimationEnded();
    void skip();
    void hideCover() { child("mouseMc").setVisible(false); }

    std::shared_ptr<ShareNumber> change_, points_;
    std::shared_ptr<NumberAnimation> countUp_;
    std::int32_t getFood_ = 0;
    std::int64_t finalFood_ = 0;
    bool isSkipped_ = false;
};

}  // namespace talvek
