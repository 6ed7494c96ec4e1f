/*
 * Drives a tab whose plates, label and badge are children of one layout, reached by name. The
 * constructor fills the layout before it touches a child and then puts in a quiet badge, so
 * amountMc_ is set from then on. Chosen, disabled and default looks are switched by visibility
 * alone; no field remembers them, so the last call wins.
 */
#include "talvek/ui/share/share_bottom_btn.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(ShareBottomBtn)

ShareBottomBtn::ShareBottomBtn() {
    stage::World::current().get<stage::Symbols>().fill(*this, "ShareBottomBtn");
    child("selected_mc").setVisible(false);
    setNumIsRed(false);
    child("disabledMc").setVisible(false);
}

void ShareBottomBtn::setSelect(bool select) {
    child("selected_mc").setVisible(select);
    child("default_mc").setVisible(!select);
    // Label and badge rise by 8 with the chosen plate: 24 to 16, and -8 to -16.
    child("txt_mc").setY(select ? 16 : 24);
    child("amount").setY(select ? -16 : -8);
}

// A tab that is enabled again is not the chosen one.
void ShareBottomBtn::setDisabled(bool disabled) {
    child("disabledMc").setVisible(disabled);
    child("selected_mc").setVisible(false);
    child("default_mc").setVisible(!disabled);
}

void ShareBottomBtn::setPic(stage::NodePointer pic) {
    if (!pic) return;
    auto& holder = child("txt_mc");
    DisplayUtil::replaceContent(holder, std::move(pic));
}

void ShareBottomBtn::setNumber(const std::string& number) {
    amountMc_->setNumber(number);
    auto& amount = child("amount");
    const auto& tile = child("default_mc");
    // The width is read once the new number is in. With a tile at 0 that is 100 wide, a badge of
    // 30 goes to 70.
    amount.setX(tile.x() + tile.width() - amount.width());  // in the corner, clear of the icon
}

void ShareBottomBtn::setNumIsRed(bool red) {
    // The new badge is added beside the earlier one, which stays hidden because it still reads
    // "0". That is why this belongs before the first number.
    amountMc_ = stage::make<ShareBtnNumber>(red ? "ShareBtnRedNumber" : "ShareBtnNumber");
    amountMc_->setNumber("0");
    child("amount").addChild(amountMc_);
}

}  // namespace talvek
