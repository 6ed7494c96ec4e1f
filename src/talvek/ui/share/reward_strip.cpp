/*
 * Builds the small card for a reward and sets such cards side by side in a given room.
 * makeRewardCard picks between a currency card put together from pictures and a SharePropsCard,
 * and the two have differently named parts for their amount. setRewards scales and places the
 * cards; enlargeAmounts then works on those children and has to cope with both kinds.
 */
#include "talvek/ui/share/reward_strip.h"

#include <algorithm>
#include <map>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/game/constant.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(RewardStrip)

stage::NodePointer makeRewardCard(const ShareCardData& reward) {
    struct Art {
        std::string_view picture, frame;
    };
    static const std::map<std::int32_t, Art> currencyArt{
        {Constant::CURRENCY_TYPE_MONEY, {"BonusCardMoney", "CardSmallRank3"}},
        {Constant::CURRENCY_TYPE_CASH, {"BonusCardCash", "CardSmallRank5"}},
        {Constant::CURRENCY_TYPE_PVP_POINT, {"BonusCardPVPPoint", "CardSmallRank4"}},
        {Constant::CURRENCY_TYPE_ENERGY, {"BonusCardEnergy", "CardSmallRank4"}},
        {Constant::CURRENCY_TYPE_LOYALTY, {"BonusCardLoyalty", "CardSmallRank2"}},
    };
    const auto art = currencyArt.find(reward.type);
    // A type that isn't in the table is shown as a thing, from the reward's own data.
    if (art == currencyArt.end()) {
        const auto card = stage::make<SharePropsCard>();
        card->initByUiData(reward);
        return card;
    }
    auto& symbols = stage::World::current().get<stage::Symbols>();
    auto card = symbols.create("CurrencyCard");
    card->child("picture").addChild(symbols.createPicture(art->second.picture));
    card->child("frame").addChild(symbols.createPicture(art->second.frame));
    // An amount of 0 leaves the picture alone, which RewardSheet uses to put the sum below the
    // card.
    card->child("foot").setVisible(reward.amount > 0);
    card->child<stage::TextField>("foot.amount").setText(std::to_string(reward.amount));
    return card;
}

void RewardStrip::setRewards(const std::vector<ShareCardData>& rewards, double room, Align align) {
    constexpr double cardSize = 104;
    removeChildren();
    // Without rewards the strip stays empty, and the division by the count is never reached.
    if (rewards.empty()) return;
    const auto count = double(rewards.size());
    // Eight rewards in a room of 560 get 70 each and a scale of 70 / 104; three keep the full 104.
    const double step = std::min(cardSize, room / count);
    // Three full cards centred in 560 start at (560 - 312) / 2 = 124. Once cards are shrunk they
    // fill the room, and this is 0.
    double x = align == Align::centre ? (room - step * count) / 2 : 0;
    for (const auto& reward : rewards) {
        const auto card = makeRewardCard(reward);
        card->setScale(step / cardSize);
        // Smaller cards move down by half of what they lost, so the strip keeps its middle line.
        card->setPosition(x, (cardSize - step) / 2);
        addChild(card);
        x += step;
    }
}

// They grow out of the card's lower right corner, and stay as narrow as the card.
void RewardStrip::enlargeAmounts(double factor) {
    constexpr double cornerX = 92, cornerY = 94, widest = 88;
    for (const auto& card : children()) {
        const auto amount = card->find(card->find("foot") ? "foot.amount" : "num");
        // With a factor of 1.5, an amount 40 wide grows by 1.5, one of 80 by 88 / 80 = 1.1, and
        // one of 100 stays as it is. The factor must be at least 1, the lower bound of the clamp.
        const double scale = std::clamp(widest / std::max(amount->width(), 1.0), 1.0, factor);
        for (const char* name : {"foot.amount", "num", "numBg"}) {
            const auto part = card->find(name);
            if (!part) continue;
            // Distances from the corner grow with the scale: at 1.5, a part at x 72 goes to 92 -
            // 20 * 1.5 = 62. It starts from the present position and scale, so a further call adds
            // to the last one.
            part->setPosition(cornerX + (part->x() - cornerX) * scale,
                              cornerY + (part->y() - cornerY) * scale);
            part->setScale(part->scaleX() * scale, part->scaleY() * scale);
        }
    }
}

}  // namespace talvek
