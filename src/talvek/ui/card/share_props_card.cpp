/*
 * Builds the small card and draws it from a record that it doesn't keep. CardFace does the frame,
 * stars, picture and level, and the amount is written last. arrangeNumbers then measures that
 * amount, so it must follow each change of it.
 */
#include "talvek/ui/card/share_props_card.h"

#include <algorithm>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/card/card_face.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(SharePropsCard)

SharePropsCard::SharePropsCard() : Node("SharePropsCard") {
    stage::World::current().get<stage::Symbols>().fill(*this, "SharePropsCard");
    for (const char* name : {"level", "num"})
        child<ShareNumber>(name).setStyle(ShareNumberConst::NUMBER_PIXELS_24);
    auto& amount = child<ShareNumber>("num");
    amount.setAlign(ShareNumberConst::ALIGN_RIGHT);
    amount.setColor(0x00FF00);
}

void SharePropsCard::initByUiData(const ShareCardData& data, Amount amount) {
    const CardFace face(*this, CardUtil::Size::small);
    face.drawStars("strengthenList", "highStrengthenBg", CardProgress::of(data));
    face.drawFrame("cardRank", data.color);
    face.fill("cardPic", data.initSmallPic());
    face.drawLevel("lv_icon", "level", data.level);
    child("fragment_mc").setVisible(data.isFragment);

    auto& number = child<ShareNumber>("num");
    number.setVisible(amount != Amount::several || data.amount > 1);
    if (amount == Amount::material) {
        // Here amountMin is what is held and amount what is needed: 3/5 is red, 5/5 green.
        number.setColor(data.amountMin >= data.amount ? 0x00FF00 : 0xFF0000);
        number.setNumber(std::to_string(data.amountMin) + "/" + std::to_string(data.amount));
    } else {
        number.setNumber(data.amount);
    }
    arrangeNumbers();
}

// An amount of more than one figure has the foot of the card to itself: the level moves to the top.
void SharePropsCard::arrangeNumbers() {
    constexpr double widestAmount = 80, amountScale = 0.9, levelRise = 62, oneFigure = 18;
    auto &number = child("num"), &ribbon = child("numBg"), &label = child("lv_icon"), &level = child("level");
    // Only the width gives way: an amount 200 wide is drawn at 80 / 200 = 0.4 across and 0.9 in
    // height. The 1.0 keeps an empty number from dividing by zero.
    number.setScale(std::min(amountScale, widestAmount / std::max(number.localBounds().width, 1.0)),
                    amountScale);
    ribbon.setVisible(number.visible());
    ribbon.setWidth(number.width() + 6);
    // The ribbon ends 2 to the right of the number's origin, so its width has to be set first.
    ribbon.setX(number.x() + 2 - ribbon.width());
    const double shift = number.visible() && number.width() > oneFigure ? -levelRise : 0;
    // The level is moved before the label, as it keeps its distance from the label's old place.
    // With the label at 0 and the level at 4, a rise gives -62 and -58, and the next drawing can
    // bring back 0 and 4.
    level.setY(level.y() - label.y() + shift);
    label.setY(shift);
}

void SharePropsCard::setAutoMcPic(stage::NodePointer picture) {
    CardFace(*this, CardUtil::Size::small).fill("auto_mc", std::move(picture));
}

}  // namespace talvek
