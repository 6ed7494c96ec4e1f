/*
 * Fills the parts that rankings share, and the rows that list what each range of ranks is paid.
 * Ranking rows call showLord and showScore from their own initData. A reward row splits its
 * rewards into currencies and cards, and then gives the cards whatever width the currencies leave.
 */
#include "talvek/ui/pvp/ranking_rows.h"

#include <algorithm>
#include <array>

#include "stage/text_field.h"
#include "talvek/core/util/number_text.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/share/reward_strip.h"

namespace talvek {

namespace {

// The layout has the caption above the rank, as English reads; the other languages name the rank first.
void putRankBeforeCaption(stage::Node& lord) {
    // With the caption at 10 and a rank 24 high at 30, the rank moves to 10 and the caption to 34.
    // Taking the smaller y keeps that result when the same row is filled again.
    auto& caption = lord.child("rankTxt");
    auto& rank = lord.child("rank_no_num");
    rank.setY(std::min(caption.y(), rank.y()));
    caption.setY(rank.y() + rank.height());
}

}  // namespace

void RankingRow::showLord(const RankingUiData& lord) {
    constexpr std::array<std::uint32_t, 3> medalColours{0xFFFF00, 0xB3F7FB, 0xFF7A22};
    constexpr int medals = medalColours.size();
    const bool hasMedal = lord.rankNo >= 1 && lord.rankNo <= medals;
    // Every medal is set each time, so a refilled row loses the one it had before.
    for (int medal = 1; medal <= medals; ++medal)
        child("lord.medal" + std::to_string(medal)).setVisible(medal == lord.rankNo);
    child<stage::TextField>("lord.rank_no_num").setText(hasMedal ? "" : std::to_string(lord.rankNo));
    // The caption goes with ranks 4 to 99; a medal replaces it, and from 100 on the number stands
    // alone.
    child("lord.rankTxt").setVisible(!hasMedal && lord.rankNo < 100);
    if (StringTable::language() != StringTable::EN) putRankBeforeCaption(child("lord"));

    auto& name = child<stage::TextField>("lord.name_txt");
    // Rank 2 takes the second colour, 0xB3F7FB, and rank 4 is white.
    name.setColour(hasMedal ? medalColours.at(std::size_t(lord.rankNo - 1)) : 0xFFFFFF);
    name.setText(lord.name);

    auto& card = child<SharePropsCard>("lord.card");
    card.setVisible(lord.card.has_value());
    if (lord.card) card.initByUiData(*lord.card);
    child("lord.isme").setVisible(lord.isMe);
}

void RankingRow::showScore(double score) {
    child<stage::TextField>("score").setText(decimalText(score));
}

void RankViewRewardItem::initData(RankRewardUiData& range) {
    // Only the range 1 to 1 has the special title. Ranks 2 to 5 read "2-5", and a single rank 4
    // reads "4-4".
    const bool isFirstPlace = range.rankFromNo == 1 && range.rankToNo == 1;
    child("no1Title").setVisible(isFirstPlace);
    child("range").setVisible(!isFirstPlace);
    child<stage::TextField>("range.noNum")
        .setText(std::to_string(range.rankFromNo) + "-" + std::to_string(range.rankToNo));

    auto &money = child("currencies.money"), &cash = child("currencies.cash");
    // Both start hidden, because their visibility decides the layout further down.
    money.setVisible(false);
    cash.setVisible(false);
    std::vector<ShareCardData> cards;
    for (const auto& reward : range.rewardAry) {
        if (reward.type == Constant::CURRENCY_TYPE_MONEY) {
            showCurrency("currencies.money", reward.amountMin, reward.amount);
        } else if (reward.type == Constant::CURRENCY_TYPE_CASH) {
            // Cash is passed without a lower bound, so it reads as one number even if the reward
            // has a minimum.
            showCurrency("currencies.cash", 0, reward.amount);
        } else {
            cards.push_back(reward);
        }
    }

    // The cards stand in one column and the currencies in another, money above gold.
    constexpr double rowEnd = 600, rowMiddle = 63, cardsBegin = 142, currenciesBegin = 436, gap = 12,
                     lineHeight = 42;
    // With both currencies the gold moves down to 42 and the group stands at 63 - 42 + 4 = 25. A
    // single one stands at 63 - 21 + 4 = 46.
    const bool hasBoth = money.visible() && cash.visible();
    cash.setY(hasBoth ? lineHeight : 0);
    auto& currencies = child("currencies");
    // Up to a width of 164 the column begins at 436. A group 200 wide begins at 400 instead, so
    // that it still ends at 600.
    const double x = std::min(currenciesBegin, rowEnd - currencies.width());
    currencies.setPosition(x, rowMiddle - (hasBoth ? lineHeight : lineHeight / 2) + 4);
    auto& strip = child<RewardStrip>("cardMc");
    // Beside currencies at 436 the cards get 436 - 12 - 142 = 282, and without any currency 600 -
    // 142 = 458.
    strip.setRewards(cards, (money.visible() || cash.visible() ? x - gap : rowEnd) - cardsBegin);
    strip.setX(cardsBegin);
}

void RankViewRewardItem::showCurrency(std::string_view group, std::int32_t least, std::int32_t most) {
    // An amount of 0 leaves the group hidden. From 100 to 200 it reads "100-200", and with a
    // minimum of 0 just "200".
    child(group).setVisible(most > 0);
    child(group).child<stage::TextField>("num").setText((least > 0 ? std::to_string(least) + "-" : "") +
                                                        std::to_string(most));
}

}  // namespace talvek
