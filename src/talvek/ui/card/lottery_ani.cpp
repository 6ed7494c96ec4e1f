#include "talvek/ui/card/lottery_ani.h"

#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(LotteryAni)

void LotteryAni::setCard(const ShareCardData& card) {
    const auto large = stage::make<ShareCardLarge>();
    large->initByUiData(card);
    child("card_mc").removeChildren();
    child("card_mc").addChild(large);
}

}  // namespace talvek
