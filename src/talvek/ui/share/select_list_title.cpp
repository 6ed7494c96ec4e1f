/*
 * Arranges a title bar: the texts on the left are scaled and stacked to fit beside the buttons on
 * the right. Changes to a text or a button lead to arrangeTexts, which measures everything afresh,
 * so callers needn't ask for it. The vector row_ only counts the places taken at the right end; it
 * decides where setAutoBtn puts the next button, and a button can be visible without being in it.
 */
#include "talvek/ui/share/select_list_title.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/util/utility.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/share_text.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

// The x of the outermost button, and how far each further one stands to its left: 503, 370, 237.
constexpr int firstPlace = 503, nextPlace = 133;
constexpr double textsRight = 628, textsMiddle = 61, infosHeight = 74, infoGap = 6;

// Gives a button a fixed tap area in place of its own, for buttons that have neighbours.
void giveFullArea(DisableStyleSimpleButton& button) {
    button.setAutoHitTestState(0, 0, 129, 117);
}

}  // namespace

TALVEK_SYMBOL(SelectListTitle)

SelectListTitle::SelectListTitle() {
    stage::World::current().get<stage::Symbols>().fill(*this, "SelectListTitle");
    btnBack_ = find<DisableStyleSimpleButton>("btn_back");
    btnConfirm_ = find<DisableStyleSimpleButton>("btn_confirm");
    row_ = {btnConfirm_, btnBack_};
    giveFullArea(*btnConfirm_);
    // Takes the confirm button out of row_ again, so the back button holds the first place. Both
    // buttons must have been found by now, as arrangeTexts reads them.
    setShowConfirmBtn(false);

    const std::pair<ShareText&, stage::Colour> infos[] = {
        {txt01(), 0xFFFFFF}, {txt02(), 0xFFF190}, {txt03(), 0x55FD34}};
    for (const auto& [info, colour] : infos) {
        info.setSize(20);
        info.setIsShadow(false);
        info.setColor(colour);
        info.refreshFormat();
        // Screens write to the info texts directly through txt01 and its siblings; this is how the
        // bar learns of it.
        info.listen(stage::on::change, this, &SelectListTitle::arrangeTexts);
    }
    btnBack_->listen(stage::on::tap, this, &SelectListTitle::back);
    btnConfirm_->listen(stage::on::tap, this, &SelectListTitle::confirm);
    child("title_bg").ignoreTaps();
    setTakesTaps(false);
}

ShareText& SelectListTitle::txt01() const {
    return child<ShareText>("info_txt01");
}
ShareText& SelectListTitle::txt02() const {
    return child<ShareText>("info_txt02");
}
ShareText& SelectListTitle::txt03() const {
    return child<ShareText>("info_txt03");
}

void SelectListTitle::clearTexts() {
    child<stage::TextField>("title_txt").setText("");
    txt01().hide();
    txt02().hide();
    txt03().hide();
}

void SelectListTitle::setTitleText(std::string_view text) {
    child<stage::TextField>("title_txt").setText(std::string(text));
    arrangeTexts();
}

std::string SelectListTitle::titleText() const {
    return child<stage::TextField>("title_txt").text();
}

// The second info stands below the first, the third right behind the second. What would run under the
// buttons or out of the bar becomes smaller, and all together stand in the middle of the bar's height.
void SelectListTitle::arrangeTexts() {
    double right = textsRight;
    const auto endAt = [&right](const stage::NodePointer& button) {
        // Texts end 12 before the leftmost visible button: 491 with one at 503, 358 with another
        // at 370. Hidden buttons take no room.
        if (button->visible()) right = std::min(right, button->x() - 12);
    };
    endAt(btnBack_);
    endAt(btnConfirm_);
    std::ranges::for_each(child("auto_btn").children(), endAt);

    auto& title = child("title_txt");
    auto &first = txt01(), &second = txt02(), &third = txt03();
    const auto fitting = [](double room, double needed) {
        // Never enlarges, and an empty text counts as 1 wide, which avoids a division by zero.
        return std::min(1.0, room / std::max(needed, 1.0));
    };
    const double room = std::max(right - first.x(), 1.0);
    title.setScale(fitting(room, title.localBounds().width));

    // Local bounds leave out the node's own scale, so arranging again doesn't shrink the texts
    // further.
    const stage::Rect one = first.localBounds(), two = second.localBounds(), three = third.localBounds();
    // Both info lines share 74 in height: lines of 40 and 45 need 85 and get 74 / 85, about 0.87.
    // The widths below may reduce this more.
    const double scale = fitting(infosHeight, one.height + std::max(two.height, three.height));
    first.setScale(std::min(scale, fitting(room, one.width)));
    second.setScale(std::min(scale, fitting(room, two.width + infoGap + three.width)));
    // The second and third share a line, so they were fitted as one and get the same scale.
    third.setScale(second.scaleX());
    // These heights include the scales just set, so this has to come after them.
    const double height = title.height() + first.height() + std::max(second.height(), third.height());
    title.setY(int(textsMiddle - height / 2));
    first.setY(int(title.y() + title.height()));
    second.setY(int(first.y() + first.height()));
    // Without a second text, the third starts where the second would, with no gap.
    third.setPosition(int(second.x() + second.width() + (two.width > 0 ? infoGap : 0)), second.y());
}

void SelectListTitle::setPic(stage::NodePointer pic) {
    if (!pic) {
        Utility::warn(*this, "There is no such title picture.");
        return;
    }
    auto& holder = child("icon_mc");
    DisplayUtil::replaceContent(holder, std::move(pic));
}

void SelectListTitle::setShowBackBtn(bool shown) {
    btnBack_->setVisible(shown);
    // Buttons already added don't move up. With one at 370, the next would get 370 as well, so
    // call this before setAutoBtn.
    std::erase(row_, btnBack_);
    arrangeTexts();
}

void SelectListTitle::setShowConfirmBtn(bool shown) {
    btnConfirm_->setVisible(shown);
    // The back button has its own tap area while it is alone, and the fixed one as soon as confirm
    // is shown beside it.
    if (shown) giveFullArea(*btnBack_);
    std::erase(row_, btnConfirm_);
    arrangeTexts();
}

void SelectListTitle::setConfirmBtnIsEnabled(bool enabled) {
    btnConfirm_->setEnabled(enabled);
}

void SelectListTitle::setAutoBtn(const std::shared_ptr<DisableStyleSimpleButton>& btn) {
    btn->setX(firstPlace - nextPlace * int(row_.size()));
    // The first button in the row gets the fixed tap area when a second one joins it; a button
    // added to an empty row keeps its own.
    if (row_.size() == 1) giveFullArea(*row_.front());
    if (!row_.empty()) giveFullArea(*btn);
    child("auto_btn").addChild(btn);
    row_.push_back(btn);
    arrangeTexts();
}

}  // namespace talvek
