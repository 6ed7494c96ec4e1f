#include "talvek/ui/card/lottery_ani.h"

#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(LotteryAni)

void LotteryAni::setCard(const ShareCardData& card) {
    const auto large = stage::make<ShareCardLarge>();
    large->initByUiData(card);
    DisplayUtil::replaceContent(child("turn.card_mc"), large);
}

}  // namespace talvek
