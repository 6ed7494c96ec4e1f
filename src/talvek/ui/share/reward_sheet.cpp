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

RewardSheet::RewardSheet() {
    stage::World::current().get<stage::Symbols>().fill(*this, "RewardSheet");
}

void RewardSheet::setRewards(const std::vector<ShareCardData>& rewards) {
    std::vector<std::size_t> cards;
    std::int32_t money = 0, cash = 0;
    for (std::size_t index = 0; index < rewards.size(); ++index) {
        const ShareCardData& reward = rewards[index];
        if (reward.type == Constant::CURRENCY_TYPE_MONEY) {
            money = reward.amount;
        } else if (reward.type == Constant::CURRENCY_TYPE_CASH) {
            cash = reward.amount;
        } else {
            cards.push_back(index);
        }
    }
    const double top = showCards(rewards, cards);

    constexpr double amountPitch = 190;
    double x = (WIDTH - amountPitch * ((money > 0) + (cash > 0))) / 2;
    for (const auto& [name, amount] : {std::pair{"cash", cash}, {"money", money}}) {
        auto& figure = child(name);
        figure.setVisible(amount > 0);
        figure.child<stage::TextField>("num").setText("+" + std::to_string(amount));
        figure.setPosition(x, top);
        if (amount > 0) x += amountPitch;
    }
}

double RewardSheet::showCards(const std::vector<ShareCardData>& rewards,
                              const std::vector<std::size_t>& cards) {
    constexpr int perLine = 5;
    constexpr double pitch = WIDTH / perLine, gap = 4;
    auto& holder = child("cards");
    holder.removeChildren();
    double top = 0, bottom = 0;
    for (int index = 0; index < int(cards.size()); ++index) {
        const int column = index % perLine;
        const int inLine = std::min(perLine, int(cards.size()) - (index - column));
        if (column == 0) top = bottom;
        const ShareCardData& reward = rewards[cards[std::size_t(index)]];
        const auto place = stage::World::current().get<stage::Symbols>().create("NamedRewardCard");
        place->setName("reward" + std::to_string(cards[std::size_t(index)]));
        place->child("card").addChild(makeRewardCard(reward));
        place->child<stage::TextField>("txtName").setText(reward.name);
        place->setPosition((WIDTH - inLine * pitch) / 2 + column * pitch, top);
        holder.addChild(place);
        bottom = std::max(bottom, top + place->height() + gap);
    }
    return bottom;
}

void RewardSheet::centreIn(const stage::Node& area) {
    setScale(1);
    const stage::Rect room = area.bounds();
    const double needed = height();
    const double scale = needed > room.height ? room.height / needed : 1;
    setScale(scale);
    setPosition(room.x + (room.width - WIDTH * scale) / 2, room.y + (room.height - needed * scale) / 2);
}

}  // namespace talvek
