#include "talvek/ui/confirm/confrim_content.h"

#include <cstdlib>

#include "stage/text_field.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/share/share_border_text.h"

namespace talvek {

namespace {

constexpr int cardsInRow = 5, cardStep = 110, rowStep = 150, cardWidth = 104, gap = 10;
constexpr stage::Colour gained{0x00FF00};

struct Line {
    const char* name;
    std::int32_t ConfirmUiData::*change;
    stage::Colour paid;
};
constexpr Line lines[] = {
    {"cash", &ConfirmUiData::cash, {0xBB73FF}},         {"money", &ConfirmUiData::money, {0xDDC943}},
    {"loyalty", &ConfirmUiData::loyalty, {0xFFFFFF}},   {"energy", &ConfirmUiData::energy, {0xFFFFFF}},
    {"pvpPoint", &ConfirmUiData::pvpPoint, {0xFFFFFF}}, {"exp", &ConfirmUiData::exp, {0xFFFFFF}}};

void setText(stage::TextField& field, const std::string& text) {
    field.setMarkup(text);
    field.setVisible(!text.empty());
}

}  // namespace

ConfrimContent::ConfrimContent() : DisplayBase("ConfrimContent") {
    const bool english = StringTable::language() == StringTable::EN;
    for (const Line& line : lines) {
        child(line.name).setX(english ? 192 : 172);
        auto& number = child(line.name).child<ShareNumber>("num");
        number.setStyle(ShareNumberConst::NUMBER_PIXELS_24);
        number.setAlign(ShareNumberConst::ALIGN_RIGHT);
    }
}

void ConfrimContent::setConfirmContent(const ConfirmUiData& uiData) {
    double end = 0;  // where the next element begins
    const auto place = [&end](stage::Node& element) {
        element.setY(end);
        end = int(end + element.height() + gap);
    };

    auto& txt01 = child<stage::TextField>("txt01");
    setText(txt01, uiData.txt01);
    if (txt01.visible()) place(txt01);
    showCards(uiData.cardAry);
    if (!uiData.cardAry.empty()) place(child("cardMc"));
    auto& txt02 = child<stage::TextField>("txt02");
    setText(txt02, uiData.txt02);
    if (txt02.visible()) place(txt02);

    for (const Line& line : lines) {
        const std::int64_t change = uiData.*line.change;
        auto& node = child(line.name);
        node.setVisible(change != 0);
        if (change == 0) continue;
        auto& number = node.child<ShareNumber>("num");
        number.setColor(change > 0 ? gained : line.paid);
        number.setNumber((change > 0 ? "+" : "") + std::to_string(std::abs(change)));
        place(node);
    }
}

// Full rows of five; what is left over stands in the middle.
void ConfrimContent::showCards(const std::vector<ShareCardData>& cards) {
    auto& holder = child("cardMc");
    holder.removeChildren();
    const int count = int(cards.size()), left = count % cardsInRow;
    for (int i = 0; i < count; ++i) {
        const bool inLastRow = i >= count - left;
        const int x = i % cardsInRow * cardStep + (inLastRow ? (cardsInRow - left) * cardStep / 2 : 0);
        const int y = i / cardsInRow * rowStep;
        auto card = stage::make<SharePropsCard>();
        card->initByUiData(cards[i]);
        card->setPosition(x, y);
        holder.addChild(card);

        auto name = stage::make<ShareBorderText>();
        name->setSize(18);
        name->setAlign(stage::TextAlign::centre);
        name->setMultiline(true);
        name->setTxtWidth(100);
        name->text(cards[i].name);
        name->setPosition(int(x + (cardWidth - name->width()) / 2), y + card->height());
        holder.addChild(name);
    }
}

}  // namespace talvek
