/*
 * Puts a freshly made large card into the turning part of the animation and tints the light around
 * it.
 */
#include "talvek/ui/card/lottery_ani.h"

#include <algorithm>

#include "talvek/core/display/util/display_util.h"
#include "talvek/game/constant.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(LotteryAni)

void LotteryAni::setCard(const ShareCardData& card) {
    const auto large = stage::make<ShareCardLarge>();
    large->initByUiData(card);
    DisplayUtil::replaceContent(child("turn.card_mc"), large);

    // The light has the colour of the card's quality, from white to red.
    constexpr stage::Colour lights[]{0xFFFFFF, 0xA8F090, 0x9CC4FF, 0xDC9CFF, 0xFFD27A, 0xFF8A6A};
    // A colour out of range takes the nearest light. The table needs an entry for each colour from
    // white to red.
    const auto light =
        lights[std::clamp(card.color, Constant::COLOR_WHITE, Constant::COLOR_RED) - Constant::COLOR_WHITE];
    for (const char* part : {"rays", "turn.flash", "ring"}) child(part).setTint(light);
}

}  // namespace talvek
