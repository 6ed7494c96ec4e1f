#include "talvek/ui/share/select_list_title.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/share/share_text.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

constexpr int firstPlace = 503, nextPlace = 133;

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
    setShowConfirmBtn(false);

    const bool isEnglish = StringTable::language() == StringTable::EN;
    auto& title = child<ShareBorderText>("title_txt");
    title.setSize(isEnglish ? 22 : 24);
    title.setColor(0xFFFF00);
    const std::pair<ShareText&, stage::Colour> infos[] = {
        {txt01(), 0xFFFFFF}, {txt02(), 0xFFF190}, {txt03(), 0x55FD34}};
    for (const auto& [info, colour] : infos) {
        info.setSize(isEnglish ? 16 : 18);
        info.setIsShadow(false);
        info.setColor(colour);
        info.refreshFormat();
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
    child<ShareBorderText>("title_txt").hide();
    txt01().hide();
    txt02().hide();
    txt03().hide();
}

void SelectListTitle::setTitleText(std::string_view text) {
    child<ShareBorderText>("title_txt").text(text);
}

void SelectListTitle::setPic(stage::NodePointer pic) {
    if (!pic) {
        Utility::debug(*this, "There is no such title picture.");
        return;
    }
    auto& holder = child("icon_mc");
    holder.removeChildren();
    holder.addChild(std::move(pic));
}

void SelectListTitle::setShowBackBtn(bool shown) {
    btnBack_->setVisible(shown);
    std::erase(row_, btnBack_);
}

void SelectListTitle::setShowConfirmBtn(bool shown) {
    btnConfirm_->setVisible(shown);
    if (shown) giveFullArea(*btnBack_);
    std::erase(row_, btnConfirm_);
}

void SelectListTitle::setConfirmBtnIsEnabled(bool enabled) {
    btnConfirm_->setEnabled(enabled);
}

void SelectListTitle::setAutoBtn(const std::shared_ptr<DisableStyleSimpleButton>& btn) {
    btn->setX(firstPlace - nextPlace * int(row_.size()));
    if (row_.size() == 1) giveFullArea(*row_.front());
    if (!row_.empty()) giveFullArea(*btn);
    child("auto_btn").addChild(btn);
    row_.push_back(btn);
}

}  // namespace talvek
