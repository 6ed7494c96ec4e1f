/*
 * Lays out a dialog's content in one column. setConfirmContent places the first text, the cards,
 * the second text and then the amounts, each below the last one shown; showCards fills cardMc
 * before its height is taken. For a reward, each gain gets a GainCount, which counts_ keeps alive
 * while it runs and which writes to a number of this node.
 */
#include "talvek/ui/confirm/confrim_content.h"

#include <algorithm>
#include <cstdlib>

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/share/reward_strip.h"
#include "talvek/ui/share/share_border_text.h"

namespace talvek {

namespace {

constexpr int cardsInRow = 5, columnWidth = 550, cardSide = 104, gap = 10;
constexpr int columnMiddle = 299;
constexpr double onlyLineScale = 1.33, smallLineScale = 0.75;

// The fewer cards there are, the larger they are shown.
struct CardSize {
    // The side of a card, the distance between the middles of neighbours, and the size of the
    // names.
    int side, step, nameSize;
};
// Four cards stand 137 apart, and five or more 110, which leaves 6 between cards of 104.
constexpr CardSize cardSize(int count) {
    if (count <= 1) return {200, 420, 26};
    if (count == 2) return {156, 240, 22};
    if (count == 3) return {140, 180, 20};
    return {cardSide, columnWidth / std::min(count, cardsInRow), count == 4 ? 20 : 18};
}
constexpr stage::Colour gained{0x00FF00};

// One amount: the child that shows it, the field it comes from, and its colour when it is paid.
// Gains share one colour.
struct Line {
    const char* name;
    std::int32_t ConfirmUiData::* change;
    stage::Colour paid;
};
constexpr Line lines[] = {
    {"cash", &ConfirmUiData::cash, {0xBB73FF}},         {"money", &ConfirmUiData::money, {0xDDC943}},
    {"loyalty", &ConfirmUiData::loyalty, {0xFFFFFF}},   {"energy", &ConfirmUiData::energy, {0xFFFFFF}},
    {"pvpPoint", &ConfirmUiData::pvpPoint, {0xFFFFFF}}, {"exp", &ConfirmUiData::exp, {0xFFFFFF}}};

// A gain counts up, fast and then slower.
class GainCount : public ValueRun {
  public:
    GainCount(ShareNumber& number, std::int32_t gain) : number_(number), gain_(gain) {
        show(0);
        begin();
    }

  private:
    void tick(double elapsed) override {
        constexpr double countsFor = 600;
        const double left = std::max(1 - elapsed / countsFor, 0.0);
        // The rest shrinks by its square: a gain of 200 stands at 150 when elapsed is 300, half of
        // countsFor. At the end left is exactly 0, so the last number shown is the whole gain.
        show(std::int64_t(gain_ * (1 - left * left)));
        if (left == 0) end();
    }
    void show(std::int64_t counted) { number_.setNumber("+" + std::to_string(counted)); }

    ShareNumber& number_;
    const std::int32_t gain_;
};

void setText(stage::TextField& field, const std::string& text) {
    field.setMarkup(text);
    field.setVisible(!text.empty());
}

}  // namespace

ConfrimContent::ConfrimContent() : DisplayBase("ConfrimContent") {
    for (const Line& line : lines) {
        auto& number = child(line.name).child<ShareNumber>("num");
        number.setStyle(ShareNumberConst::NUMBER_PIXELS_36);
        number.setAlign(ShareNumberConst::ALIGN_LEFT);
    }
}

void ConfrimContent::setConfirmContent(const ConfirmUiData& uiData) {
    // The runs of the last call write to the same numbers, so they must go before new amounts are
    // set.
    counts_.clear();
    double end = 0;  // where the next element begins
    const auto place = [&end](stage::Node& element) {
        element.setY(end);
        // Cut to a whole number, so that the next element starts on one: after a height of 40.5 at
        // the top it stands at 50.
        end = int(end + element.height() + gap);
    };

    auto& txt01 = child<stage::TextField>("txt01");
    setText(txt01, uiData.txt01);
    if (txt01.visible()) place(txt01);
    showCards(uiData);
    if (!uiData.cardAry.empty()) place(child("cardMc"));
    auto& txt02 = child<stage::TextField>("txt02");
    setText(txt02, uiData.txt02);
    if (txt02.visible()) place(txt02);

    // Counted before the loop, because the scale of each line depends on how many there are: three
    // or more are shown at 0.75, and a single one without cards at 1.33. Texts don't count towards
    // this.
    const auto changes =
        std::ranges::count_if(lines, [&uiData](const Line& line) { return uiData.*line.change != 0; });
    const bool isAllThereIs = changes == 1 && uiData.cardAry.empty();
    for (const Line& line : lines) {
        // Wider than the field, so that std::abs can hold the lowest 32-bit value.
        const std::int64_t change = uiData.*line.change;
        auto& node = child(line.name);
        node.setVisible(change != 0);
        if (change == 0) continue;
        auto& number = node.child<ShareNumber>("num");
        number.setColor(change > 0 ? gained : line.paid);
        // A payment shows no minus sign, just its colour: -300 reads 300.
        number.setNumber((change > 0 ? "+" : "") + std::to_string(std::abs(change)));
        node.child("plate").setWidth(number.x() + number.width() + 26);
        // Scaled first, since the centring and the place of the next element go by the node's
        // size.
        node.setScale(changes > 2 ? smallLineScale : isAllThereIs ? onlyLineScale : 1);
        node.setX(int(columnMiddle - node.width() / 2));
        place(node);
        // Comes last: the plate was measured with the full number, and the count now starts from 0
        // on a plate that is already wide enough.
        if (uiData.isReward && change > 0)
            counts_.push_back(std::make_unique<GainCount>(number, std::int32_t(change)));
    }
}

// Full rows of five; what is left over stands in the middle, and each row begins below the longest name of
// the one before. The cards of a reward twinkle.
void ConfrimContent::showCards(const ConfirmUiData& uiData) {
    const auto& cards = uiData.cardAry;
    auto& holder = child("cardMc");
    holder.removeChildren();
    const int count = int(cards.size());
    const auto [side, step, nameSize] = cardSize(count);
    if (count == 1) {
        const auto light = stage::World::current().get<stage::Symbols>().create("DialogCardLight");
        light->setPosition(columnWidth / 2.0, side / 2.0);
        holder.addChild(light);
    }
    for (int first = 0; first < count; first += cardsInRow) {
        const int inRow = std::min(count - first, cardsInRow);
        // Read once for each row, before its cards go in; later the holder's height would include
        // the row itself.
        const int y = first == 0 ? 0 : int(holder.height()) + gap;
        for (int i = 0; i < inRow; ++i) {
            // Two cards with a step of 240 have their middles at 155 and 395. Of seven cards, the
            // last two stand at 220 and 330.
            const int middle = (columnWidth + (2 * i + 1 - inRow) * step) / 2;
            const auto card = makeRewardCard(cards[first + i]);
            auto& symbols = stage::World::current().get<stage::Symbols>();
            if (uiData.isReward) card->addChild(symbols.create("RewardTwinkle"));
            if (uiData.destroysCards) card->addChild(symbols.create("CardCrack"));
            card->setScale(double(side) / cardSide);
            card->setPosition(middle - side / 2, y);
            holder.addChild(card);

            auto name = stage::make<ShareBorderText>();
            name->setSize(nameSize);
            name->setAlign(stage::TextAlign::centre);
            name->setMultiline(true);
            // A little narrower than the step, so that the names of neighbours don't touch; a long
            // name breaks into lines instead.
            name->setTxtWidth(step * 0.95);
            name->text(cards[first + i].name);
            name->setPosition(int(middle - name->width() / 2), y + side);
            holder.addChild(name);
        }
    }
}

}  // namespace talvek
