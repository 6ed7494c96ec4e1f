#pragma once

#include "talvek/ui/animation/ui_animation.h"

namespace talvek {

struct ShareCardData;

// The reveal of a card that the player has just got, from a draw or from fragments: it turns over in a burst
// of light. Its position is the middle of the card, which is 234 × 312. It plays when it comes into view.
//
//     auto reveal = stage::make<LotteryAni>();
//     reveal->setCard(card);
//     reveal->registerStopCallback({this, &PanelFragmentResult::onPlayEnd});
//     child("resultMc").addChild(reveal);
class LotteryAni : public UIAnimation {
  public:
    LotteryAni() : UIAnimation("LotteryAni") {}

    void setCard(const ShareCardData& card);  // in place of the last
};

}  // namespace talvek
