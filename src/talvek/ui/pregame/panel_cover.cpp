/*
 * Lays out the title screen's pictures, texts and buttons, and turns presses on them into events.
 * The loading calls take it from checking through loading to ready, and isReady_ decides whether
 * the start button shows and whether a press on the cover counts. Once ready, a press starts a
 * hold timer; a release, leaving the cover or hiding it ends the wait. The last size is kept so
 * that a background arriving later can be placed by it.
 */
#include "talvek/ui/pregame/panel_cover.h"

#include <algorithm>

#include "stage/text_field.h"
#include "talvek/core/clip/loader_clip.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/pregame/cover_animation.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {
namespace {

constexpr double holdTime = 3000;  // milliseconds
constexpr double designHeight = 960;
constexpr const char* animations[] = {"aniBg", "aniLogo", "loading.mark", "ani_check.mark"};

constexpr struct {
    const char *button, *event;
} buttons[] = {
    {"aniStartGame.btnSelect", UiConstant::EVENT_PANEL_COVER_SELECT_SERVER},
    {"btn_login", UiConstant::EVENT_PANEL_COVER_LOGIN_BTN_CLICK},
    {"btn_logout", UiConstant::EVENT_PANEL_COVER_LOGOUT_BTN_CLICK},
};

// What stands below the heroes.
constexpr const char* foot[] = {"loading", "ani_check", "account", "btn_login", "btn_logout", "aniStartGame"};

void fill(stage::Node& holder, const std::string& file) {
    const auto content = LoaderClip::loaderUrl(file);
    if (!content) return;
    DisplayUtil::replaceContent(holder, content);
    holder.ignoreTaps();
}

}  // namespace

TALVEK_SYMBOL(PanelCover)

PanelCover::PanelCover() : DisplayBase("PanelCover") {
    for (const auto& [button, event] : buttons) {
        auto& node = child(button);
        // A press on a button doesn't count as one on the cover.
        for (const auto kind : {stage::on::press, stage::on::release}) {
            node.listen(kind, {this, "stop", [](stage::Event& press) { press.stop(); }});
        }
        node.listen(stage::on::tap, {this, event, [this, name = event](stage::Event&) { raise(name); }});
    }
    listen(stage::on::press, this, &PanelCover::pressed);
    listen(stage::on::release, this, &PanelCover::released);
    listen(stage::on::leave, this, &PanelCover::left);
}

void PanelCover::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    width_ = width;
    height_ = height;
    constexpr double footShare = 0.2;
    // Each part moves by a fifth of the extra height from where it now stands. At a height of 1160
    // it goes up by (1160 - 960) * 0.2 = 40; on a screen lower than 960 it goes down.
    for (const auto* part : foot) child(part).setY(child(part).y() - (height - designHeight) * footShare);
    placeScene();
}

// On a long screen the name moves up into the sky, while heroes and sun stay together.
void PanelCover::placeScene() {
    // At a height of 1160 the logo's y is 180 + 200 * 0.36 = 252. That is 328 above the middle,
    // against 300 at the design height, and so it draws away from the centred heroes.
    constexpr double logoY = 180, logoShare = 0.36;
    DisplayUtil::coverArea(child("bg"), width_, height_);
    for (const auto* part : {"aniBg", "layerChar"}) child(part).setPosition(width_ / 2, height_ / 2);
    child("aniLogo").setPosition(width_ / 2, logoY + (height_ - designHeight) * logoShare);
    child("notice").setX(width_ / 2);
}

void PanelCover::raise(const char* event) {
    invokeCallback(DisplayEvent(event));
}

void PanelCover::show() {
    // This clears isReady_, so a cover shown again ignores presses until setLoadingPercent reaches
    // 100 once more.
    showChecking();
    for (const auto* name : animations) child<CoverAnimation>(name).repeat();
    setVisible(true);
}

void PanelCover::hide() {
    // Otherwise the timer of a press still held could raise the hover event from a hidden cover.
    endHold();
    setVisible(false);
}

// ---------------------------------------------------------------- loading

void PanelCover::setVersion(const std::string& version) {
    child<stage::TextField>("version").setText(version);
}

void PanelCover::showChecking() {
    isReady_ = false;
    child("aniStartGame").setVisible(false);
    child("account").setVisible(false);
    child("loading").setVisible(false);
    setBar(0);
    child("ani_check").setVisible(true);
}

void PanelCover::showLoading() {
    child("ani_check").setVisible(false);
    child("loading").setVisible(true);
    child<CoverAnimation>("loading.mark").playUIAni();
}

// A picture without a width would have its own.
void PanelCover::setBar(int width) {
    auto& line = child("loading.loading_line");
    line.setVisible(width > 0);
    if (width > 0) line.setWidth(width);
}

// The width is cut to a whole number: 25 gives 25 / 100.0 * 400 = 100, and anything above 100
// gives the full 400. At zero or below, setBar hides the bar. Each call with 100 or more raises
// the finished event again.
void PanelCover::setLoadingPercent(int percent) {
    setBar(int(std::min(percent, 100) / 100.0 * LOADING_WIDTH));
    if (percent < 100) return;
    raise(UiConstant::EVENT_PANEL_COVER_LOADING_FINISHED);
    child("aniStartGame").setVisible(true);
    child("loading").setVisible(false);
    child("ani_check").setVisible(false);
    isReady_ = true;
}

// ---------------------------------------------------------------- server and account

void PanelCover::setServerName(const std::string& name, const std::string& areaName) {
    constexpr double nameY = 134, middleY = 149;
    child<stage::TextField>("aniStartGame.serverName").setText(name);
    child("aniStartGame.serverName").setY(areaName.empty() ? middleY : nameY);
    child<stage::TextField>("aniStartGame.areaTxt").setText(areaName);
    child("aniStartGame.areaTxt").setVisible(!areaName.empty());
}

void PanelCover::setCurrentAccount(const std::string& account) {
    child<stage::TextField>("account.txt").setText(account);
    child("account").setVisible(true);
    showLogoutBtn();
}

void PanelCover::hideCurrentAccount() {
    child("account").setVisible(false);
}

void PanelCover::showLoginBtn() {
    // Login and logout exclude each other: showing either hides its counterpart. The two hide
    // methods touch just their own button, so both can be gone at once.
    child("btn_login").setVisible(true);
    hideLogoutBtn();
}

void PanelCover::showLogoutBtn() {
    child("btn_logout").setVisible(true);
    hideLoginBtn();
}

void PanelCover::hideLoginBtn() {
    child("btn_login").setVisible(false);
}

void PanelCover::hideLogoutBtn() {
    child("btn_logout").setVisible(false);
}

void PanelCover::hideLayerChar() {
    child("layerChar").setVisible(false);
    child("aniStartGame").setVisible(false);
    ignoreTaps();
    hideLoginBtn();
    hideLogoutBtn();
}

void PanelCover::showLayerChar() {
    child("layerChar").setVisible(true);
    // The start button comes back only if loading was over. Login and logout stay hidden until
    // showLoginBtn, showLogoutBtn or setCurrentAccount brings one back.
    child("aniStartGame").setVisible(isReady_);
    setTakesTaps(true);
    setChildrenTakeTaps(true);
}

// ---------------------------------------------------------------- pictures

void PanelCover::setCoverBg(const std::string& file) {
    fill(child("bg"), file);
    // The new picture can have other dimensions than the last, so bg has to be fitted to the
    // screen again.
    placeScene();
}

void PanelCover::setLogo(const std::string& file) {
    fill(child("aniLogo.logo"), file);
}

void PanelCover::setLayerCharUrl(const std::string& file) {
    fill(child("layerChar"), file);
}

void PanelCover::setRightsNoticeClip(const std::string& file) {
    fill(child("notice"), file);
}

void PanelCover::clearPanel() {
    for (const auto* name : animations) child<CoverAnimation>(name).endRepeat();
}

// ---------------------------------------------------------------- taps

void PanelCover::pressed() {
    if (!isReady_) return;
    // A second press without a release in between replaces the first timer instead of adding one.
    endHold();
    isHeld_ = true;
    hold_ =
        GlobalTimer::instance().addCallback({this, &PanelCover::held}, holdTime, GlobalTimer::Repeat::once);
}

void PanelCover::released() {
    // Drops a release whose press came before loading was over, or was ended by leaving or hiding.
    if (!isHeld_) return;
    endHold();
    raise(UiConstant::EVENT_PANEL_COVER_CLICK);
}

void PanelCover::left() {
    endHold();
}

// The release that follows is a tap all the same.
void PanelCover::held() {
    raise(UiConstant::EVENT_PANEL_COVER_HOVER);
}

void PanelCover::endHold() {
    // This also runs when no press is pending, so hold_ can be 0 or the id of a timer that has
    // already fired.
    GlobalTimer::instance().removeCallback(hold_);
    isHeld_ = false;
}

}  // namespace talvek
