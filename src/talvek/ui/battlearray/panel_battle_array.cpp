/*
 * Runs the choice among five formations as a sequence of animations. showAni builds the opening,
 * its end lets taps through, a tap only raises an event, and showHideAni plays the closing, whose
 * end hides the panel. The states and the current formation have to be set before showAni, because
 * flags and colours are drawn from them once and don't follow later changes.
 */
#include "talvek/ui/battlearray/panel_battle_array.h"

#include <array>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/util/look_up.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

struct FormationFlag {
    std::string name;  // its parts in the layout begin with it
    std::string_view textKey;
};
// The index is the formation's type, which also goes into the picture's name and the event, so the
// order must stay.
const std::array<FormationFlag, 5> formationFlags{{{"Default", StringTable::BATTLE_ARRAY_DEFAULT},
                                                   {"Basaltic", StringTable::BATTLE_ARRAY_BASALTIC},
                                                   {"WhiteTiger", StringTable::BATTLE_ARRAY_WHITE_TIGER},
                                                   {"Suzaku", StringTable::BATTLE_ARRAY_SUZAKU},
                                                   {"Dragon", StringTable::BATTLE_ARRAY_DRAGON}}};
constexpr std::int32_t flagCount = 5;
constexpr double flagSize = 150, closedFlagAlpha = 0.3;
constexpr stage::Colour earnedBonusColour{0x00FF00}, comingBonusColour{0xFFFFFF};

// Type 2 with "Mouse" gives "WhiteTigerMouse". The index isn't checked, so type must be 0 to 4.
std::string flagPart(std::int32_t type, const char* part) {
    return formationFlags[std::size_t(type)].name + part;
}

stage::Symbols& chooserSymbols() {
    return stage::World::current().get<stage::Symbols>();
}

}  // namespace

TALVEK_SYMBOL(PanelBattleArray)

PanelBattleArray::PanelBattleArray() : DisplayBase("PanelBattleArray") {
    // A tap on the background closes with the current formation as the chosen one.
    child("bgMc").listen(stage::on::tap,
                         {this, "close", [this](stage::Event&) { showHideAni(battleArrayCur_); }});
    for (std::int32_t type = 0; type < flagCount; ++type) {
        child("battleArrayAni." + flagPart(type, "Mouse"))
            .listen(stage::on::tap, {this, "choose", [this, type](stage::Event&) { onFormationTap(type); }});
    }
    clearPanel();
}

void PanelBattleArray::showAni() {
    // Drops what an earlier run has left, such as a closing animation still in its holder, whose
    // end would otherwise hide the panel again.
    clearPanel();
    setVisible(true);
    showChoice(true);
    const auto opening = chooserSymbols().create<UIAnimation>("BattleArrayShowAni");
    for (std::int32_t type = 0; type < flagCount; ++type) {
        // The ring marks the current formation alone; for type 1 its path is
        // "BasalticMc.BasalticRing".
        opening->child(flagPart(type, "Mc.") + flagPart(type, "Ring")).setVisible(type == battleArrayCur_);
        opening->child(flagPart(type, "Mc")).addChild(makeFlag(type));
    }
    opening->registerStopCallback({this, &PanelBattleArray::onShowAniStop});
    child("battleArrayAni.ani").addChild(opening);
    showBonuses();
}

// The flag of type goes to the "chosen" place and the other four to "others". A type outside 0 to
// 4 leaves all five among the others.
void PanelBattleArray::showHideAni(std::int32_t type) {
    if (!visible()) return;
    showChoice(false);
    const auto closing = chooserSymbols().create<UIAnimation>("BattleArrayHideAni");
    for (std::int32_t other = 0; other < flagCount; ++other) {
        // Marked before its flag is made, so the chosen formation is drawn as open even if it was
        // only REACHABLE until now. A type beyond the end of states_ isn't marked.
        if (other == type && other < std::ssize(states_)) states_[std::size_t(other)] = OPENED;
        closing->child(other == type ? "chosen" : "others." + flagPart(other, "Mc"))
            .addChild(makeFlag(other));
    }
    closing->registerStopCallback({this, &PanelBattleArray::onHideStopAni});
    child("hideAniMc").addChild(closing);
}

void PanelBattleArray::clearPanel() {
    showChoice(false);
    setVisible(false);
}

// The common reset for opening, closing and hiding. Emptying the holders is also what tells the
// stop callbacks of earlier animations that they no longer count, and taps stay blocked until the
// next opening has ended.
void PanelBattleArray::showChoice(bool shown) {
    isReady_ = false;
    for (const char* holder : {"battleArrayAni.ani", "battleArrayAni.lightAni", "hideAniMc"})
        child(holder).removeChildren();
    for (const char* part : {"bgMc", "battleArrayAni", "bAIntro"}) child(part).setVisible(shown);
}

// State 1 gives a full flag, state 0 a faint one with "notOpen", and a higher one, say 20, a faint
// one with "locked" and the level 20. The level is written in each state but seen only inside
// "locked".
stage::NodePointer PanelBattleArray::makeFlag(std::int32_t type) const {
    const std::int32_t state = lookUp(states_, type);
    const auto group = chooserSymbols().create("BattleArrayFlag");
    const auto flag = chooserSymbols().createPicture("BattleArray" + std::to_string(type));
    flag->setSize(flagSize, flagSize);
    flag->setAlpha(state == OPENED ? 1 : closedFlagAlpha);
    group->child("flag").addChild(flag);
    group->child("notOpen").setVisible(state == REACHABLE);
    group->child("locked").setVisible(state > OPENED);
    group->child<stage::TextField>("locked.level").setText(std::to_string(state));
    group->child<stage::TextField>("name").setText(
        StringTable::inst().getStr(formationFlags[std::size_t(type)].textKey));
    return group;
}

void PanelBattleArray::showBonuses() {
    bool isEarned = false;
    // Goes from the highest type down, so an open formation also lights the bonuses of those below
    // it. With only type 3 open, 4 stays white while 3, 2 and 1 turn green. Type 0 is left out.
    for (std::int32_t type = flagCount - 1; type > 0; --type) {
        isEarned = isEarned || lookUp(states_, type) == OPENED;
        for (const auto& part : child("bAIntro." + flagPart(type, "Prop")).children()) {
            if (auto* text = dynamic_cast<stage::TextField*>(part.get()))
                text->setColour(isEarned ? earnedBonusColour : comingBonusColour);
        }
    }
}

// An animation plays to its end also when it was taken away, so both ends ask whether they still count.
void PanelBattleArray::onShowAniStop() {
    if (isReady_ || child("battleArrayAni.ani").children().empty()) return;
    // Opens the way for taps, and keeps a repeated stop from adding a second light.
    isReady_ = true;
    child("battleArrayAni.lightAni").addChild(chooserSymbols().create("BattleArrayLightAni"));
}

void PanelBattleArray::onHideStopAni() {
    if (!child("hideAniMc").children().empty()) clearPanel();
}

// Ignores taps during the opening and on the current formation. battleArrayCur_ stays as it is
// until the owner calls setBattleArray.
void PanelBattleArray::onFormationTap(std::int32_t type) {
    if (!isReady_ || type == battleArrayCur_) return;
    ChangeBattleArrayEvent event(EVENT_PANEL_BATTLE_ARRAY_CHANGE_CLICK);
    event.type = type;
    invokeCallback(event);
}

}  // namespace talvek
