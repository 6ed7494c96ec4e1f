/*
 * Drives one page whose middle, fires and button change with the run. showMiddle clears the
 * earlier content first, and setRole gives the button the look and meaning that onAction turns
 * into an event. A won floor goes through showSuccessAni, which offers the box, and
 * showReceiveRewardsAni, which opens it; revealCard then calls itself through a timer until
 * endReveal gives the button its next role. showNextChallengeInfo sends the box away, hands the
 * fire on in passFire and ends in showCurChallengeInfo. Clips and the timer carry these chains, so
 * state such as type_ and cards_ is set before they start.
 */
#include "talvek/ui/pvp/temple/temple_index.h"

#include <algorithm>
#include <map>

#include "stage/button.h"
#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/battle/named_card.h"

namespace talvek {

namespace {

constexpr int floorsWithFire = 16;
constexpr int revivalSpacing = 33, mostRevivalsShown = 18;
// The reward layout puts five cards in a row, so ten make two full rows.
constexpr std::size_t mostCardsShown = 10;
constexpr int boxOpenFrame = 25, pulseRestFrame = 20, framesBetweenReveals = 10;

// Fires are numbered from 1 to 16, so 0 and 17 give false. Numbers from outside pass this check
// before fire() builds a name from them.
bool hasFire(std::int32_t floor) {
    return floor >= 1 && floor <= floorsWithFire;
}

// A clip that is only removed would play on unseen, and report its end.
void emptyHolder(stage::Node& holder) {
    for (const auto& content : holder.children()) {
        if (const auto clip = std::dynamic_pointer_cast<stage::Clip>(content)) clip->stop();
    }
    holder.removeChildren();
}

void putInto(stage::Node& holder, const char* symbol) {
    emptyHolder(holder);
    const auto content = stage::World::current().get<stage::Symbols>().create(symbol);
    content->setName(symbol);
    holder.addChild(content);
}

// The stop callback is registered and the clip added before it is started, so its end cannot be
// missed. The holder keeps the clip; use the returned reference before anything empties the
// holder.
UIAnimation& playIn(stage::Node& holder, const char* symbol, UIAnimation::Callback ended = {}) {
    emptyHolder(holder);
    const auto clip = stage::make<UIAnimation>(symbol);
    clip->setName(symbol);
    clip->setWhenAdded(UIAnimation::WhenAdded::wait);  // or it would play again after each other screen
    clip->registerStopCallback(std::move(ended));
    holder.addChild(clip);
    clip->playUIAni();
    return *clip;
}

void playOnceIn(stage::Node& holder, const char* symbol) {
    playIn(holder, symbol, {&holder, "empty", [&holder] { holder.removeChildren(); }});
}

}  // namespace

TempleIndex::TempleIndex() : DisplayBase("TempleIndex") {
    raiseOnTap("btn_back", PanelTemple::EVENT_PANEL_TEMPLE_INDEX_BACK);
    raiseOnTap("btn_play_intro", PanelTemple::EVENT_PANEL_TEMPLE_INDEX_PLAY_INTRO_CLICK);
    // The box area shares the button's handler, so a tap on the box does whatever the button's
    // role says.
    for (const char* area : {"clickMc", "boxArea"})
        child(area).listen(stage::on::tap, this, &TempleIndex::onAction);
    setFightNumber(0);
    setRole(Role::none);
    showMiddle(Middle::nothing);
}

void TempleIndex::setTempleName(const std::string& name) {
    child<stage::TextField>("templeNameMc").setText(name);
}

void TempleIndex::setFightNumber(std::int32_t number) {
    child("fightTxt").setVisible(number > 0);
    child<stage::TextField>("fightNum").setText(number > 0 ? std::to_string(number) : "");
}

void TempleIndex::playChallengeWinOrLose() {
    // The banner is taken out before it plays, so a second call finds nothing and does nothing.
    if (const auto banner = std::exchange(banner_, std::nullopt))
        playOnceIn(child("winOrLoseAni"), banner == Banner::cleared ? "ChallengeWin" : "ChallengeLose");
}

// ---------------------------------------------------------------- the button

void TempleIndex::setBuyChallengeCash(std::int32_t price) {
    // The price is written whatever the role is, and setRole shows it for Role::buy alone, so it
    // may be set before or after the type.
    child<stage::TextField>("clickMc.price.cashNum").setText(std::to_string(price));
}

void TempleIndex::setChanllengeType(PanelTemple::ChallengeType type) {
    // The type's value is the index here, so the order must follow PanelTemple::ChallengeType. A
    // value outside 0 to 3 makes at() throw.
    constexpr std::array rolesByType{Role::start, Role::newRun, Role::buy, Role::nothingLeft};
    type_ = type;
    setRole(rolesByType.at(type));
}

void TempleIndex::setRole(Role role) {
    static const std::map<Role, std::string_view> textKeys{
        {Role::start, StringTable::TEMPLE_START_TXT},
        {Role::newRun, StringTable::TEMPLE_NEW_RUN_TXT},
        {Role::buy, StringTable::TEMPLE_BUY_RUN_TXT},
        {Role::nothingLeft, StringTable::TEMPLE_NO_RUN_TXT},
        {Role::receive, StringTable::TEMPLE_OPEN_BOX_TXT},
        {Role::next, StringTable::TEMPLE_NEXT_FLOOR_TXT},
    };
    role_ = role;
    child("clickMc.price").setVisible(role == Role::buy);
    auto& pulse = child<stage::Clip>("clickMc.clickAniMc");
    pulse.setVisible(role != Role::none);
    // Role::none has no entry in textKeys, so it must not reach at(), which would throw.
    pulse.child<stage::TextField>("aniMc.btn_action.label")
        .setText(role == Role::none ? "" : StringTable::inst().getStr(textKeys.at(role)));
    pulse.child<stage::Button>("aniMc.btn_action").setEnabled(role != Role::nothingLeft);
    if (role != Role::none && role != Role::nothingLeft) return pulse.loop();
    pulse.stop();
    // The frame is set after the stop, so the button rests in a fixed pose instead of wherever the
    // pulse was.
    pulse.showFrame(pulseRestFrame);
}

void TempleIndex::onAction() {
    static const std::map<Role, const char*> events{
        {Role::start, PanelTemple::EVENT_PANEL_TEMPLE_INDEX_START_CHALLENGE_CLICK},
        {Role::newRun, PanelTemple::EVENT_PANEL_TEMPLE_INDEX_START_NEW_CHALLENGE_CLICK},
        {Role::buy, PanelTemple::EVENT_PANEL_TEMPLE_INDEX_BUY_NEW_CHALLENGE_CLICK},
        {Role::receive, PanelTemple::EVENT_PANEL_TEMPLE_INDEX_RECEIVE_REWARDS_CLICK},
        {Role::next, PanelTemple::EVENT_PANEL_TEMPLE_INDEX_START_NEXT_CHALLENGE_CLICK},
    };
    const auto event = events.find(role_);  // before a skip gives the button its next role
    // While cards come out the role is none, so the event looked up above is the end of the map:
    // the first tap just finishes the reveal, and the next one raises the event of Role::next.
    if (tapSkipsReveal_) skipReveal();
    if (event != events.end()) invokeCallback(DisplayEvent(event->second));
}

// ---------------------------------------------------------------- fires and revivals

stage::Node& TempleIndex::fire(std::int32_t floor) const {
    return child("fires.fire" + std::to_string(floor));
}

// For floor 3, fires 1 and 2 get the old mark, 4 to 16 are emptied, and 3 flares up and then burns
// in a loop. A floor without a fire leaves the whole row as it is.
void TempleIndex::setCurChanllengeNo(std::int32_t floor) {
    if (!hasFire(floor)) return;
    for (int passed = 1; passed < floor; ++passed) putInto(fire(passed), "OldChanllenge");
    for (int ahead = floor + 1; ahead <= floorsWithFire; ++ahead) emptyHolder(fire(ahead));
    playIn(fire(floor), "FireShowAni",
           {this, "burn", [this, floor] { putInto(fire(floor), "FireLoopAni"); }});
}

void TempleIndex::setLastChanllengeChances(std::int32_t num, Revival revival) {
    const int icons = std::clamp(num, 0, mostRevivalsShown);
    // A revival just lost gets a place of its own at the end of the row, where its animation
    // plays; num is the count without it.
    const int places = icons + (revival == Revival::justLost ? 1 : 0);
    // Centres the row on 0. With two left and one just lost there are three places, at -33, 0 and
    // 33: icons on the first two, the animation on the last.
    const auto xOf = [places](int place) { return (place - (places - 1) / 2.0) * revivalSpacing; };
    auto& row = child("chancesMc.num");
    row.removeChildren();
    for (int place = 0; place < icons; ++place) {
        const auto icon = stage::World::current().get<stage::Symbols>().create("ChallengeChancesIcon");
        icon->setName("ChallengeChancesIcon");
        icon->setX(xOf(place));
        row.addChild(icon);
    }
    if (revival != Revival::justLost) return;
    child("chancesMc.aniMc").setX(xOf(icons));
    playOnceIn(child("chancesMc.aniMc"), "ChanllengeChancesAni");
}

// ---------------------------------------------------------------- floors

void TempleIndex::showMiddle(Middle middle) {
    child("curInfo").setVisible(middle == Middle::floor);
    child("rewardsMc").setVisible(middle == Middle::rewards);
    child("boxArea").setVisible(middle == Middle::rewards);
    child("rewardsMc").removeChildren();
    emptyHolder(child("boxAni"));
    // Without this a card of the earlier reveal would still be due after its cells are gone. The
    // id goes back to 0 in the same step, so it is not cancelled twice.
    GlobalTimer::instance().removeCallback(std::exchange(nextCard_, 0));
    tapSkipsReveal_ = false;
}

void TempleIndex::showCurChallengeInfo(TempleFloorUiData floor) {
    showMiddle(Middle::floor);
    child<TempleFloorInfo>("curInfo").initData(std::move(floor));
}

void TempleIndex::showNextChallengeInfo(TempleFloorUiData floor, std::int32_t curNo, std::int32_t nextNo) {
    // This empties boxAni, so it must come before the hiding clip is put there.
    showMiddle(Middle::nothing);
    playIn(
        child("boxAni"), "GetRewardsHideAni",
        {this, "pass", [this, floor = std::move(floor), curNo, nextNo] { passFire(floor, curNo, nextNo); }});
}

// The floor is a reference into the ended clip's callback, so it is copied on both ways before
// that clip can be cleared.
void TempleIndex::passFire(const TempleFloorUiData& floor, std::int32_t curNo, std::int32_t nextNo) {
    // Without a fire to hand on, the floor is shown at once.
    if (!hasFire(curNo)) return showCurChallengeInfo(floor);
    // This comes first because it marks the fires below nextNo as old. Going from 4 to 5, fire 4
    // gets the old mark, which the clip below then replaces; the other way round, the clip would
    // be stopped and the floor would not appear. From 16 to 17 no new fire is lit, and fire 16
    // still plays its clip.
    setCurChanllengeNo(nextNo);
    playIn(fire(curNo), "OldFireShowAni", {this, "arrive", [this, floor] { showCurChallengeInfo(floor); }});
}

// ---------------------------------------------------------------- the box

void TempleIndex::showSuccessAni() {
    showMiddle(Middle::rewards);
    type_ = PanelTemple::TYPE_COMMON_CHALLENGE;
    // The button stays away until the box has arrived, so a tap cannot ask for the rewards early.
    setRole(Role::none);
    playIn(child("boxAni"), "BoxShowAni", {this, "offer", [this] { setRole(Role::receive); }});
}

void TempleIndex::showReceiveRewardsAni(std::vector<ShareCardData> cards, PanelTemple::ChallengeType type) {
    showMiddle(Middle::rewards);
    type_ = type;
    setRole(Role::none);
    cards_ = std::move(cards);
    cards_.resize(std::min(cards_.size(), mostCardsShown));
    layOutTempleRewards(child("rewardsMc"), cards_);
    // The cards take their final places now but stay transparent until revealCard plays them. The
    // cell itself is left alone, as the motion happens inside it.
    for (const auto& cell : child("rewardsMc").children()) cell->child("content").setAlpha(0);

    auto& box = playIn(child("boxAni"), "GetRewardsShowAni");
    // With no cards there is no first card to wait for, so the button gets its role while the box
    // still opens.
    if (cards_.empty()) return endReveal();
    box.registerPlayCallback(boxOpenFrame, {this, "reveal", [this] { revealCard(0); }});
}

void TempleIndex::revealCard(std::size_t index) {
    // Set here and not earlier, so taps before the box opens do nothing. For the other types the
    // reveal cannot be skipped.
    tapSkipsReveal_ = type_ == PanelTemple::TYPE_COMMON_CHALLENGE;
    playWonCard(child("rewardsMc").children()[index]->find("content"));
    if (index + 1 == cards_.size()) return endReveal();
    auto& timer = GlobalTimer::instance();
    // Turns frames into milliseconds: at 25 frames a second, ten frames are 400.
    nextCard_ =
        timer.addCallback({this, "next card", [this, index] { revealCard(index + 1); }},
                          int(framesBetweenReveals * 1000 / timer.frameRate()), GlobalTimer::Repeat::once);
}

void TempleIndex::skipReveal() {
    tapSkipsReveal_ = false;
    GlobalTimer::instance().removeCallback(std::exchange(nextCard_, 0));
    // The cells are laid out from cards_ once more and this time not made transparent, so the
    // cards still to come show at once.
    layOutTempleRewards(child("rewardsMc"), cards_);
    endReveal();
}

void TempleIndex::endReveal() {
    // The common type is handled apart because rolesByType has no entry that gives Role::next.
    if (type_ == PanelTemple::TYPE_COMMON_CHALLENGE) return setRole(Role::next);
    setChanllengeType(type_);
}

}  // namespace talvek
