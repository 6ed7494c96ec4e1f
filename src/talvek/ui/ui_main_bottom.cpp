/*
 * Runs the tab bar: a tap chooses a row of tabs(), sends the highlight towards its place and
 * raises its event, while light() does the same without the event. Both go through setBtnSelected,
 * which keeps currentEvent_, so choosing the current tab again does nothing. The highlight moves
 * on a timer that exists only while it slides. The mall and crown tabs each have a second tap
 * area, which is visible while the button is locked and brings up a notice with the level.
 */
#include "talvek/ui/ui_main_bottom.h"

#include <algorithm>

#include "stage/button.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/animation/level_open_animation.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

TALVEK_SYMBOL(UIMainBottom)

struct UIMainBottom::TabButton {
    const char *button, *event;
    // The places lie 106 apart: the mall, fourth in the row, has 3 x 106 = 318.
    int highlightX;
};

// In the order of `Tab`.
const std::vector<UIMainBottom::TabButton>& UIMainBottom::tabs() {
    static const std::vector<TabButton> tabs{
        {"btn_home", UiConstant::EVENT_UIBOTTOM_SHOW_HOME, 0},
        {"btn_battle", UiConstant::EVENT_UIBOTTOM_SHOW_BATTLE, 106},
        {"btn_crown", UiConstant::EVENT_UIBOTTOM_SHOW_CROWN, 212},
        {"btn_mall", UiConstant::EVENT_UIBOTTOM_SHOW_MALL, 318},
        {"btn_friends", UiConstant::EVENT_UIBOTTOM_SHOW_FRIENDS, 424},
        {"btn_system", UiConstant::EVENT_UIBOTTOM_SHOW_SYSTEM, 530},
    };
    return tabs;
}

UIMainBottom::UIMainBottom()
    : DisplayBase("UIMainBottom"), currentEvent_(UiConstant::EVENT_UIBOTTOM_SHOW_HOME) {
    for (const auto& tab : tabs()) child(tab.button).listen(stage::on::tap, this, &UIMainBottom::tapped);
    for (const auto* lock : {&mall_, &crown_}) {
        child(lock->mouse).setVisible(false);
        child(lock->mouse).listen(stage::on::tap, this, &UIMainBottom::lockTapped);
    }
    child("uiBg").ignoreTaps();
    setTakesTaps(false);
    slideTo(0);
}

void UIMainBottom::setSize(double width, double height) {
    // Only places the bar, centred and at the lower edge: a width of 720 gives x = 40.
    // this->height() is the bar's own height, where the plain name would mean the parameter.
    setPosition(width > 640 ? (width - 640) / 2 : 0, height - this->height());
}

// ---------------------------------------------------------------- choosing

void UIMainBottom::tapped(stage::Event& event) {
    const auto tab = std::ranges::find(tabs(), event.current->name(), &TabButton::button);
    if (tab != tabs().end()) choose(*tab);
}
void UIMainBottom::onBtnBattleClicked() {
    choose(tabs()[size_t(Tab::battle)]);
}
void UIMainBottom::onBtnFriendsClicked() {
    choose(tabs()[size_t(Tab::friends)]);
}

void UIMainBottom::choose(const TabButton& tab) {
    if (currentEvent_ == tab.event) return;
    // Selected before the event goes out. When the event leads to a screen of this tab, light()
    // finds it chosen already and adds no further stepper.
    setBtnSelected(tab.event);
    invokeCallback(DisplayEvent(tab.event));
}

const char* UIMainBottom::eventOf(Tab tab) {
    return tabs()[size_t(tab)].event;
}

void UIMainBottom::light(Tab tab) {
    const char* event = eventOf(tab);
    if (currentEvent_ != event) setBtnSelected(event);  // each selection would hurry the highlight
}

void UIMainBottom::setBtnSelected(std::string_view event) {
    const auto tab = std::ranges::find(tabs(), event, &TabButton::event);
    if (tab == tabs().end()) return;
    slideTo(tab->highlightX);
    currentEvent_ = event;
}

void UIMainBottom::slideTo(int x) {
    iconBgTarget_ = x;
    ++steppers_;
    if (!sliding_) sliding_ = GlobalTimer::instance().addCallback({this, &UIMainBottom::slide});
}

void UIMainBottom::slide() {
    auto& highlight = child("btn_highlight_bg");
    // Each stepper covers 1/1.8 of what is left, so 4/9 remains. From 0 to 106 the rest goes 47.1,
    // 20.9, 9.3, 4.1, 1.8, 0.8; the sixth step is within 1 and snaps to the target. Two steppers
    // need about half the ticks, and each leaves the count once it finds the highlight there.
    for (int i = steppers_; i > 0; --i) {
        highlight.setX(highlight.x() + (iconBgTarget_ - highlight.x()) / 1.8);
        const double rest = iconBgTarget_ - highlight.x();
        if (rest * rest > 1) continue;
        highlight.setX(iconBgTarget_);
        --steppers_;
    }
    if (steppers_ > 0) return;
    GlobalTimer::instance().removeCallback(sliding_);
    // Zero tells slideTo that no timer runs and that the next selection must add one.
    sliding_ = 0;
}

// ---------------------------------------------------------------- tabs that open at a level

void UIMainBottom::setBtnMallIsEnabled(bool open, int openLevel) {
    setIsEnabled(mall_, open, openLevel);
}
void UIMainBottom::setBtnCrownIsEnabled(bool open, int openLevel) {
    setIsEnabled(crown_, open, openLevel);
}

void UIMainBottom::setIsEnabled(Lock& lock, bool open, int openLevel) {
    lock.openLevel = openLevel;
    auto& button = child<stage::Button>(lock.button);
    button.setAlpha(open ? 1 : 0.3);
    button.setEnabled(open);
    child(lock.mouse).setVisible(!open);
}

void UIMainBottom::lockTapped(stage::Event& event) {
    showNotice(event.current->name() == mall_.mouse ? mall_ : crown_);
}

void UIMainBottom::showNotice(const Lock& lock) {
    // Hidden while the notice plays, so another tap can't start a second one.
    child(lock.mouse).setVisible(false);
    auto notice = stage::make<LevelOpenAnimation>();
    notice->setNeedLevel(lock.openLevel);
    // The tab may have opened in the meantime.
    notice->registerStopCallback(
        {this, "noticeGone",
         [this, &lock] { child(lock.mouse).setVisible(!child<stage::Button>(lock.button).enabled()); }});
    auto& holder = child(lock.notice);
    DisplayUtil::replaceContent(holder, notice);
    notice->show();
}

}  // namespace talvek
