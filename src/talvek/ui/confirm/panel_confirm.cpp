/*
 * Runs a dialog as two fades around a resting state. setTextString fills in the text and starts
 * the fade in; when that ends, onFadedIn lays out the parts and shows the buttons. A tap keeps the
 * button's id in pressed_ and starts the fade out, and onFadedOut then empties the dialog, removes
 * it and gives the answer. Layout happens only when a fade in ends, so block, cards and extra text
 * have to be set before that.
 */
#include "talvek/ui/confirm/panel_confirm.h"

#include <algorithm>
#include <utility>

#include "stage/text_field.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/common_bg.h"
#include "talvek/ui/confirm/btns_basic.h"
#include "talvek/ui/confirm/dialog_board.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelConfirm)

PanelConfirm::PanelConfirm() : DisplayBase("PanelConfirm"), ground_(stage::make<CommonBg>()) {
    for (const auto& [button, event] :
         {std::pair("confirmBtn", CLICK_CONFIRM_BTN), {"returnBtn", CLICK_RENTURN_BTN}}) {
        child(button).listen(stage::on::tap,
                             {this, event, [this, id = event](stage::Event&) { onButtonClicked(id); }});
    }
    hideParts();
}

// Only the ground is resized at once here; stackContent and showButtons read the stored size when
// the next fade in ends.
void PanelConfirm::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    width_ = width;
    height_ = height;
    ground_->setSize(width, height);
}

void PanelConfirm::show() {
    setVisible(true);
}

void PanelConfirm::hide() {
    setVisible(false);
    removeFromParent();
}

// ---------------------------------------------------------------- what it shows

void PanelConfirm::setPanelType(Type type) {
    if (type == TYPE_NORMAL || type == TYPE_BUY_ENERGY) return;
    // The old block must leave its parent before block_ is overwritten, or it would stay in the
    // content beside the new one.
    if (block_) block_->removeFromParent();
    if (type == TYPE_HERO_BAG_FULL) block_ = stage::make<BtnsHeroBagFull>();
    if (type == TYPE_EQUIP_BAG_FULL) block_ = stage::make<BtnsEquipBagFull>();
    if (type == TYPE_SMALL_CARDS) block_ = stage::make<SmallCardsConfirm>();
}

void PanelConfirm::setSmallCards(const std::vector<ShareCardData>& cardsList, int cash, int money,
                                 int energy) {
    // Null when there is no block or one of another kind, so setPanelType(TYPE_SMALL_CARDS) has to
    // come first.
    const auto cards = std::dynamic_pointer_cast<SmallCardsConfirm>(block_);
    if (!cards) return;
    cards->setBonusNumber(cash, money, energy);
    cards->initCardsList(cardsList);
    cards->resetCoordX(child("content.column").width());
}

void PanelConfirm::setConfirmCallBackFun(Callback confrimFun, Callback returnFun) {
    confirmCallback_ = std::move(confrimFun);
    returnCallback_ = std::move(returnFun);
}

void PanelConfirm::setTextString(const std::string& titleStr, const std::string& contentStr,
                                 const Callback& yesCallBack, const Callback& noCallBack) {
    hideParts();
    child<stage::TextField>("title").setText(titleStr);
    hasReturn_ = bool(noCallBack);
    // With only noCallBack the return button stands alone; with neither callback the confirm
    // button does. So at least one button can close the dialog.
    hasConfirm_ = yesCallBack || !hasReturn_;
    auto& text = child<stage::TextField>("content.text");
    if (contentStr.find("<font") != std::string::npos) {
        text.setMarkup(contentStr);
    } else if (!contentStr.empty()) {
        text.setText(contentStr);
    }
    fade("ConfirmFadeinAni", &PanelConfirm::onFadedIn);
}

void PanelConfirm::setInpourText(const std::string& str) {
    child<stage::TextField>("content.extraText").setText(str);
}

void PanelConfirm::hideParts() {
    for (const char* part : {"title", "board", "content", "confirmBtn", "returnBtn"})
        child(part).setVisible(false);
}

void PanelConfirm::stackContent() {
    constexpr double gap = 20;
    double end = 0;
    const auto place = [&end](stage::Node& part) {
        // The first part goes to 0, each later one 20 below the end of the one before: a text 100
        // high puts the block at 120.
        part.setY(end > 0 ? end + gap : 0);
        end = int(part.y() + part.height());
    };
    auto& content = child("content");
    auto& text = content.child<stage::TextField>("text");
    auto& extraText = content.child<stage::TextField>("extraText");
    if (!text.text().empty()) place(text);
    if (block_) {
        block_->setPanel(this);
        content.addChild(block_);
        place(*block_);
    }
    // Without a block the extra text stays hidden, even if setInpourText has set one.
    extraText.setVisible(block_ && !extraText.text().empty());
    if (extraText.visible()) place(extraText);

    // Content is only ever shrunk: with room for 500, an end of 1000 gives 0.5 and an end of 300
    // gives 1. The inner max avoids a division by zero when nothing was placed.
    const double scale = std::min(1.0, DialogBoard::room(height_) / std::max(end, 1.0));
    content.setScale(scale);
    auto& board = child<DialogBoard>("board");
    content.setPosition(int((width_ - content.child("column").width() * scale) / 2),
                        board.fitAround(end * scale, width_, height_));
    board.showTitle(child<stage::TextField>("title"));
}

void PanelConfirm::showButtons() {
    constexpr double halfGap = 20;
    auto &confirm = child("confirmBtn"), &back = child("returnBtn");
    confirm.setVisible(hasConfirm_);
    back.setVisible(hasReturn_);
    const int middle = int(width_ / 2);
    for (auto* button : {&confirm, &back}) button->setY(child<DialogBoard>("board").buttonsY());
    // Two buttons keep 20 to each side of the middle, a single one is centred. At width 640 a
    // confirm button 200 wide goes to 320 - 20 - 200 = 100, or alone to 220.
    confirm.setX(middle - (hasReturn_ ? halfGap + confirm.width() : confirm.width() / 2));
    back.setX(middle + (hasConfirm_ ? halfGap : -back.width() / 2));
}

// ---------------------------------------------------------------- coming and going

void PanelConfirm::fade(const char* clip, void (PanelConfirm::*ended)()) {
    if (fade_) {
        fade_->stop();
        fade_->removeFromParent();
    }
    fade_ = stage::make<UIAnimation>(clip);
    fade_->setWhenAdded(UIAnimation::WhenAdded::wait);
    fade_->registerStopCallback({this, ended});
    // The ground passes from clip to clip and so fades with each; the other parts are just
    // switched on and off.
    fade_->child("mc").addChild(ground_);
    child("ani_layer").addChild(fade_);
    fade_->playUIAni();
}

void PanelConfirm::onFadedIn() {
    for (const char* part : {"title", "board", "content"}) child(part).setVisible(true);
    stackContent();
    showButtons();
}

void PanelConfirm::onButtonClicked(const std::string& btn) {
    pressed_ = btn;
    hideParts();
    fade("ConfirmFadeoutAni", &PanelConfirm::onFadedOut);
}

void PanelConfirm::onFadedOut() {
    if (const auto block = std::exchange(block_, nullptr)) {
        block->setPanel(nullptr);
        block->removeFromParent();
    }
    // stackContent places a text only if it isn't empty, so leftovers would turn up in a later
    // dialog opened without content.
    for (const char* text : {"content.text", "content.extraText"}) child<stage::TextField>(text).setText("");
    hide();

    // Both the id and the callback are taken out before the call, because the answer may open this
    // dialog again or set other callbacks.
    const std::string pressed = std::exchange(pressed_, {});
    const Callback answer = pressed == CLICK_CONFIRM_BTN   ? confirmCallback_
                            : pressed == CLICK_RENTURN_BTN ? returnCallback_
                                                           : Callback();
    if (answer) return answer();
    if (!pressed.empty()) invokeCallback(DisplayEvent(pressed));
}

}  // namespace talvek
