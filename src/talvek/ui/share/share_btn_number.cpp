/*
 * Shows a count on a plate that grows with it, and hides the whole badge when the count is zero.
 * The symbol picks the layout and, for the quiet badge, the colour of the digits; setNumber then
 * decides visibility, text, plate and position in that order.
 */
#include "talvek/ui/share/share_btn_number.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/share/shown_number.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOLS(ShareBtnNumber, "ShareBtnNumber", "ShareBtnRedNumber")

ShareBtnNumber::ShareBtnNumber(std::string_view symbol) {
    stage::World::current().get<stage::Symbols>().fill(*this, symbol);
    ignoreTaps();
    auto& num = child<ShareNumber>("num");
    num.setStyle(ShareNumberConst::NUMBER_PIXELS_18);
    if (symbol == "ShareBtnNumber") num.setColor(0xFFE450);
}

void ShareBtnNumber::setNumber(const std::string& number) {
    // A text with a slash stays visible, even "0/5"; "0" or "abc" reads as 0 and hides the badge.
    if (zeroShow_) setVisible(number.find('/') != std::string::npos || wholeNumber(number) != 0);
    auto& num = child<ShareNumber>("num");
    auto& ground = child("bg");
    num.setNumber(number);
    const bool isWide = num.width() >= 40;
    if (isWide) ground.setWidth(num.width() + 10);
    // A number 50 wide has a ground of 60 by now and goes to 5 + 2 = 7.
    num.setX(int((ground.width() - num.width()) / 2) + (isWide ? 2 : 0));
}

}  // namespace talvek
