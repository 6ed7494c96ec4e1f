/*
 * Moves a strip and the highlight behind its tabs towards their targets, a step for each call of
 * one timer callback. `showTabs` and `showChapter` set the targets and go through `slide`, which
 * starts the timer; `move` ends in `hide`, which stops it. A tap on an open tab only raises an
 * event: the chosen tab changes when the owner answers with `showTabs`.
 */
#include "talvek/ui/battle/battle_select_bar.h"

#include <cmath>

#include "stage/text_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/animation/level_open_animation.h"
#include "talvek/ui/battle/panel_battle.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

// Indexed by `Tab`, so the rows must keep the order of that enum. The normal tab has no holder for
// a notice, as `PanelBattle` locks only the other two.
struct TabParts {
    const char *button, *notice, *event;
};
constexpr std::array<TabParts, 3> tabParts{{
    {"strip.btnNormal", nullptr, PanelBattle::EVENT_SHOW_NORMAL},
    {"strip.btnHero", "strip.heroBattle_open_ani", PanelBattle::EVENT_SHOW_HERO},
    {"strip.btnEvent", "strip.eventBattle_open_ani", PanelBattle::EVENT_SHOW_EVENT},
}};

constexpr double titleHalf = -640, dimmedTab = 0.3;
// The parts of the way that are left after a frame.
constexpr double stripLeft = 1 / 1.5, highlightLeft = 1 - 1 / 1.8;

// True once it is there.
bool approach(stage::Node& node, double target, double left) {
    // From 0 to -640 the strip has 640 / 1.5, about 427, left after the first step and stands near
    // -213. Such steps shrink without ever arriving, so the last pixel is skipped.
    const double distance = (node.x() - target) * left;
    const bool isThere = std::abs(distance) <= 1;
    node.setX(isThere ? target : target + distance);
    return isThere;
}

}  // namespace

TALVEK_SYMBOL(BattleSelectBar)

BattleSelectBar::BattleSelectBar() : DisplayBase("BattleSelectBar") {
    for (const Tab tab : {normal, hero, event}) {
        child(tabParts[tab].button).listen(stage::on::tap, {this, "tab", [this, tab](stage::Event&) {
                                                                onTab(tab);
                                                            }});
    }
    child("strip.btnReturn").listen(stage::on::tap, this, &BattleSelectBar::onReturn);
    raiseOnTap("strip.btn_instance_intro", PanelBattle::EVENT_INSTANCE_INTRO_CLICK);
    child("strip.btn_instance_intro").setVisible(StringTable::language() != StringTable::EN);
}

void BattleSelectBar::setTabEnabled(Tab tab, bool enabled, int openLevel) {
    locks_[tab] = {!enabled, openLevel};
    child(tabParts[tab].button).setAlpha(enabled ? 1 : dimmedTab);
}

void BattleSelectBar::onTab(Tab tab) {
    if (!locks_[tab].isLocked) {
        if (tab != chosen_) invokeCallback(DisplayEvent(tabParts[tab].event));
        return;
    }
    auto& holder = child(tabParts[tab].notice);
    // Further taps while the notice is up would otherwise stack copies of it.
    if (!holder.children().empty()) return;  // the notice takes itself away
    const auto notice = stage::make<LevelOpenAnimation>(LevelOpenAnimation::Form::bottom);
    notice->setNeedLevel(locks_[tab].openLevel);
    holder.addChild(notice);
    notice->show();
}

void BattleSelectBar::showTabs(Tab chosen) {
    chosen_ = chosen;
    highlightTarget_ = child(tabParts[chosen].button).x();
    // The strip is put in place at once; only the highlight glides.
    slide(0, 0);
}

void BattleSelectBar::showChapter(const std::string& name) {
    child<stage::TextField>("strip.stageName").setText(name);
    slide(0, titleHalf);
}

void BattleSelectBar::onReturn() {
    // Raised before the slide. A listener that calls `showTabs` puts the strip at 0, and the slide
    // must then start from the title again, or there would be no motion to see.
    invokeCallback(DisplayEvent(PanelBattle::EVENT_RETURN_BATTLE_LIST));
    slide(titleHalf, 0);
}

void BattleSelectBar::slide(double from, double to) {
    child("strip").setX(from);
    stripTarget_ = to;
    // While the strip travels its children take no taps; `hide` gives them back.
    setChildrenTakeTaps(from == to);
    // A slide that begins during another reuses the running callback and just changes the target.
    if (!moving_) moving_ = GlobalTimer::instance().addCallback({this, &BattleSelectBar::move});
}

void BattleSelectBar::move() {
    // Both results are stored before they are tested, so both nodes move on every call.
    const bool hasSlid = approach(child("strip"), stripTarget_, stripLeft);
    const bool hasGlided = approach(child("strip.btnHeightlightBg"), highlightTarget_, highlightLeft);
    if (hasSlid && hasGlided) hide();
}

void BattleSelectBar::hide() {
    // The id is cleared along with the callback, so the next `slide` can register again.
    GlobalTimer::instance().removeCallback(std::exchange(moving_, 0));
    child("strip").setX(stripTarget_);
    child("strip.btnHeightlightBg").setX(highlightTarget_);
    setChildrenTakeTaps(true);
}

}  // namespace talvek
