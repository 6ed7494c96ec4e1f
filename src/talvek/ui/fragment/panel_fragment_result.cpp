/*
 * Plays the reveal of a composed card, then waits for a tap or a timer to take the panel away.
 * leaving_ is both the timer's id and the sign that the panel may go.
 */
#include "talvek/ui/fragment/panel_fragment_result.h"

#include <utility>

#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/ui/card/lottery_ani.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelFragmentResult)

PanelFragmentResult::PanelFragmentResult() : DisplayBase("PanelFragmentResult") {
    listen(stage::on::tap, this, &PanelFragmentResult::leave);
}

void PanelFragmentResult::setCard(const ShareCardData& data) {
    // A wait left from an earlier card would take the new one away too soon. The 0 also makes taps
    // do nothing until onPlayEnd.
    GlobalTimer::instance().removeCallback(std::exchange(leaving_, 0));
    const auto reveal = stage::make<LotteryAni>();
    reveal->setCard(data);
    reveal->registerStopCallback({this, &PanelFragmentResult::onPlayEnd});
    DisplayUtil::replaceContent(child("resultMc.card"), reveal);
    child<stage::TextField>("resultMc.name")
        .setText(data.amount > 1 ? data.name + " x" + std::to_string(data.amount) : data.name);
    SoundManager::instance().play(SoundManager::MUSIC_CARD_UPDATED);
}

void PanelFragmentResult::onPlayEnd() {
    constexpr double stay = 2000;
    // The timer starts before the event goes out, so a listener that calls setCard at once cancels
    // it.
    leaving_ = GlobalTimer::instance().addCallback({this, &PanelFragmentResult::leave}, stay,
                                                   GlobalTimer::Repeat::once);
    invokeCallback(DisplayEvent(PANEL_EVENT_FRAGMENTRESULT_ANI_PLAY_END));
}

void PanelFragmentResult::leave() {
    // Tap and timer both come here; the first to act sets 0, and the other then finds nothing to
    // do.
    if (leaving_ == 0) return;
    GlobalTimer::instance().removeCallback(std::exchange(leaving_, 0));
    child("resultMc.card").removeChildren();
    removeFromParent();
}

}  // namespace talvek
