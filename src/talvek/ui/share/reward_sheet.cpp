/*
 * Lays out reward cards with captions in centred lines, then fits the whole to an area and puts
 * rays behind the cards. setRewards builds the places in the child "cards" and arranges them;
 * centreIn measures the result, and showRays reads where the cards have ended up. So the three
 * belong in that order, and new rewards need the later steps again.
 */
#include "talvek/ui/share/reward_sheet.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/game/constant.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/share/reward_strip.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(RewardSheet)

namespace {

// A few places stand further apart, which leaves their names more room.
void arrangeRewards(std::span<const stage::NodePointer> places) {
    constexpr int perLine = 5;
    constexpr double widestPitch = 150, gap = 4;
    const int count = int(places.size());
    // Two rewards would get 275 each and are held to 150; five or more get 110.
    const double pitch = std::min(RewardSheet::WIDTH / std::clamp(count, 1, perLine), widestPitch);
    double top = 0, bottom = 0;
    for (int index = 0; index < count; ++index) {
        const int column = index % perLine;
        // The last line may be shorter: of seven rewards, index 5 starts a line of min(5, 7 - 5) =
        // 2.
        const int inLine = std::min(perLine, count - (index - column));
        // A new line starts below the tallest place of the lines before.
        if (column == 0) top = bottom;
        auto& place = *places[std::size_t(index)];
        auto& name = place.child("txtName");
        name.setWidth(pitch - 2 * gap);
        name.setX(gap - pitch / 2);
        // This x is the middle of a place, as its name reaches half a pitch to either side. Two in
        // a line at pitch 110 stand at 220 and 330, evenly around 275.
        place.setPosition((RewardSheet::WIDTH + (2 * column + 1 - inLine) * pitch) / 2, top);
        bottom = std::max(bottom, top + place.height() + gap);
    }
}

}  // namespace

RewardSheet::RewardSheet() {
    stage::World::current().get<stage::Symbols>().fill(*this, "RewardSheet");
}

void RewardSheet::setRewards(const std::vector<ShareCardData>& rewards) {
    auto& holder = child("cards");
    holder.removeChildren();
    const auto add = [&holder](const std::string& name, const ShareCardData& reward,
                               const std::string& caption) {
        const auto place = stage::World::current().get<stage::Symbols>().create("NamedRewardCard");
        place->setName(name);
        place->child("card").addChild(makeRewardCard(reward));
        place->child<stage::TextField>("txtName").setText(caption);
        holder.addChild(place);
    };

    // Gold and money are summed over all rewards, so several entries of one currency end up as a
    // single card.
    std::int64_t money = 0, cash = 0;
    for (std::size_t index = 0; index < rewards.size(); ++index) {
        const ShareCardData& reward = rewards[index];
        if (reward.type == Constant::CURRENCY_TYPE_MONEY) {
            money += reward.amount;
        } else if (reward.type == Constant::CURRENCY_TYPE_CASH) {
            cash += reward.amount;
        } else {
            add("reward" + std::to_string(index), reward, reward.name);
        }
    }
    const auto addAmount = [&add](const char* name, std::int32_t type, std::int64_t amount) {
        ShareCardData currency;
        currency.type = type;
        currency.amount = 0;  // it stands below the card
        // A currency that doesn't occur gets no card. The amount of 0 above makes makeRewardCard
        // hide the card's own foot.
        if (amount > 0) add(name, currency, "+" + std::to_string(amount));
    };
    addAmount("cash", Constant::CURRENCY_TYPE_CASH, cash);
    addAmount("money", Constant::CURRENCY_TYPE_MONEY, money);
    arrangeRewards(holder.children());
}

void RewardSheet::centreIn(const stage::Node& area) {
    constexpr double largest = 1.5;
    // Width and height are measured at full size; otherwise a second call would build on the scale
    // of the first.
    setScale(1);
    const stage::Rect room = area.bounds();
    const double needed = height();
    // For a sheet 440 x 300 in an area 550 x 240 the limits are 1.5, 0.8 and 1.25, so it gets 0.8.
    // A sheet without height keeps 1, which avoids a division by zero.
    const double scale = needed > 0 ? std::min({largest, room.height / needed, room.width / width()}) : 1;
    setScale(scale);
    // The full WIDTH counts here, not the measured one, because the lines are centred within
    // WIDTH.
    setPosition(room.x + (room.width - WIDTH * scale) / 2, room.y + (room.height - needed * scale) / 2);
}

void RewardSheet::showRays(stage::Node& holder) {
    constexpr double cardsWide = 2, raysWidth = 640;
    holder.removeChildren();
    for (const auto& place : child("cards").children()) {
        // Measured in the holder's coordinates, the card's size includes the scale of the sheet.
        // Rays don't follow if the sheet is moved later.
        const stage::Rect card = place->child("card").boundsIn(holder);
        const auto rays = stage::World::current().get<stage::Symbols>().create("TurningRays");
        rays->setPosition(card.x + card.width / 2, card.y + card.height / 2);
        // A card that measures 160 in the holder gets 2 * 160 / 640 = 0.5.
        rays->setScale(cardsWide * card.width / raysWidth);
        holder.addChild(rays);
    }
}

}  // namespace talvek
