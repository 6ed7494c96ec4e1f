/*
 * Fills the layers above the screens: dialogs, a boss who speaks, the overlay for a busy
 * connection, and the tutorial. Calls about dialogs go straight on to layer0_, while the other
 * panels are fetched by key and hung into their layer here. The tutorial shares the counter
 * guide_, which rises with each change of its layer and each request for a portrait, so that a
 * portrait that arrives late can tell that it is no longer wanted.
 */
#include "stage/image.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/ui/animation/connecting_animation.h"
#include "talvek/ui/dialog_layer.h"
#include "talvek/ui/guide/panel_guide.h"
#include "talvek/ui/guide/panel_guide_boss_chat.h"
#include "talvek/ui/share/panel_boss_chat_box.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

void UIMain::showCommonAni(stage::Node& panel) {
    layer0_->showCommonAni(panel);
}

bool UIMain::hideCommonAni(stage::Node& panel) {
    return layer0_->hideCommonAni(panel);
}

bool UIMain::answerDialog(stage::Node& panel, const Callback& answer) {
    return layer0_->answer(panel, answer);
}

void UIMain::reserveDialogs(const stage::Node* panel) {
    layer0_->reserveFor(panel);
}

bool UIMain::areDialogsReserved() const {
    return layer0_->isReserved();
}

// ---------------------------------------------------------------- a boss who speaks

void UIMain::showPanelBossChatBox(const stage::NodePointer& pic, const std::string& name,
                                  const std::string& txt, Callback cb, Callback hidecb) {
    auto& box = getClientPanel<PanelBossChatBox>(UiConstant::PANEL_BOSS_CHATBOX);
    // With a dialog open the call ends here, before the callbacks are registered, so neither cb
    // nor hidecb comes from it.
    if (layer0_->hasDialog()) return;
    box.setPic(pic);
    box.setNpcName(name);
    box.setTxt(txt);
    box.registerStopCallback(std::move(cb));
    box.registerClientHideStopCallback(std::move(hidecb));
    box.registerHideStopCallback({this, &UIMain::onBossChatBoxHidden});
    box.removeFromParent();  // so that he begins anew
    layer0_->showAlone(box.shared_from_this());
}

void UIMain::hidePanelBossChatBox() {
    const auto box = getPanel<PanelBossChatBox>(UiConstant::PANEL_BOSS_CHATBOX);
    // A box that is not on the stage has nothing to play. Otherwise the animation runs first, and
    // onBossChatBoxHidden takes the box off when it has ended.
    if (box && box->onStage()) box->playHideBossChatBoxAni();
}

void UIMain::onBossChatBoxHidden() {
    auto& box = getClientPanel<PanelBossChatBox>(UiConstant::PANEL_BOSS_CHATBOX);
    box.callbackClientHideStop();
    box.hide();
    box.removeFromParent();
}

// ---------------------------------------------------------------- waiting for the server

void UIMain::showConnectingAnimation() {
    auto& overlay = getClientPanel<ConnectingAnimation>(UiConstant::CONNECTING_ANIMATION);
    // A repeated call while the overlay is up must not start its animation over.
    if (overlay.state()) return;
    overlay.showConnectAni();
    connectLayer_->addChild(overlay.shared_from_this());
}

void UIMain::hideConnectingAnimation() {
    // Uses getPanel, so no overlay is made just to be hidden.
    const auto overlay = getPanel(UiConstant::CONNECTING_ANIMATION);
    if (!overlay) return;
    overlay->hide();
    overlay->removeFromParent();
}

// ---------------------------------------------------------------- the tutorial

void UIMain::showPanelGuideRectangle(const GuideSpot& spot, Callback hideCb) {
    showGuide(UiConstant::PANEL_GUIDE_RECTANGLE, spot, GuideShape::rectangle, std::move(hideCb));
}

void UIMain::showPanelGuideCircle(const GuideSpot& spot, Callback hideCb) {
    showGuide(UiConstant::PANEL_GUIDE_CIRCLE, spot, GuideShape::circle, std::move(hideCb));
}

void UIMain::showPanelGuideNoClick(const GuideSpot& spot, GuideShape shape, Callback hideCb) {
    showGuide(UiConstant::PANEL_GUIDE_NO_CLICK, spot, shape, std::move(hideCb));
}

void UIMain::showGuide(std::string_view key, const GuideSpot& spot, GuideShape shape, Callback hideCb) {
    auto& guide = getClientPanel<PanelGuide>(key);
    hideAllGuide();
    // Spots are given in the 640 x 960 design area. With a logical area of 720 x 1200, a spot at
    // (100, 800) goes to x = 40 + 100 = 140; tied to the bottom edge it gets y = 240 + 800 = 1040,
    // and otherwise it keeps 800.
    guide.setPosition((newWidth_ - 640) / 2 + spot.x,
                      spot.edge == GuideSpot::Edge::bottom ? newHeight_ - 960 + spot.y : spot.y);
    guide.setGuideType(shape);
    guide.setTarget(spot.node, {newWidth_, newHeight_});
    guide.registerStopCallback(std::move(hideCb));
    guide.registerUIMainStopCallback({this, &UIMain::hideAllGuide});

    // The holder takes every tap beside the guide, which only draws the eye to the right place.
    auto holder = stage::make();
    holder->listen(stage::on::tap, &guide, &PanelGuide::pointAgain);
    // Transparent, but as large as the logical area, which gives the holder a surface to be tapped
    // on. It is added before the guide and so lies beneath it.
    holder->addChild(stage::make<stage::Box>(newWidth_, newHeight_, stage::Colour(), 0));
    holder->addChild(guide.shared_from_this());
    guideLayer_->addChild(holder);
    guide.show();
}

void UIMain::showPanelGuideBossChat(const std::string& iconUrl, const std::string& name,
                                    const std::string& txt, Callback cb, Callback hidecb) {
    // Fetched by key at each use, because the portrait may come much later and a kept reference
    // could outlive its panel.
    const auto speaker = [this]() -> auto& {
        return getClientPanel<PanelGuideBossChat>(UiConstant::PANEL_GUIDE_BOSS_CHAT);
    };
    speaker().setBossInfo(name, txt);
    speaker().registerShowStopCallback(std::move(cb));
    speaker().registerStopCallback(std::move(hidecb));

    auto& resources = ResManager::instance();
    const std::string path = UiConstant::CARD_PATH_ART_ASSETS + iconUrl + UiConstant::CARD_RES_POSTFIX;
    // Without the resource there is nothing to wait for, so he appears at once and without a
    // portrait.
    if (!resources.checkRes(path)) return showSpeaker(speaker(), nullptr);
    // If guide_ was 4, this request is number 5. A later guide, request or hideAllGuide raises the
    // count to 6, and the portrait that then arrives for 5 is dropped. What the layer shows stays
    // there while the portrait is on its way.
    const int asked = ++guide_;
    resources.getDisplayRes(path, {this, "portrait", [=, this](stage::Image& portrait) {
                                       if (guide_ != asked) return;  // the tutorial has gone on
                                       const auto state = portrait.picture()->state();
                                       const bool there = state == stage::Picture::State::ready;
                                       // A picture that didn't get ready still lets him speak,
                                       // only without his portrait.
                                       showSpeaker(speaker(), there ? portrait.shared_from_this() : nullptr);
                                   }});
}

void UIMain::showSpeaker(PanelGuideBossChat& speaker, stage::NodePointer portrait) {
    hideAllGuide();
    speaker.setPic(std::move(portrait));
    guideLayer_->addChild(speaker.shared_from_this());
    speaker.show();
}

void UIMain::hideAllGuide() {
    // Raised even when the layer is empty, since a portrait may still be on its way and must not
    // bring the speaker up afterwards.
    ++guide_;
    guideLayer_->removeChildren();
}

}  // namespace talvek
