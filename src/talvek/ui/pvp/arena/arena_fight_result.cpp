/*
 * Shows the outcome of a fight in two stages: the result animation plays, and its end starts the
 * numbers counting. Until the count is over, mouseMc takes a tap that jumps to the final state.
 * setFightResult prepares both stages and has to come before playAni, because it creates the
 * countUp_ that both the animation's end and the skip use.
 */
#include "talvek/ui/pvp/arena/arena_fight_result.h"

#include "talvek/core/display/util/share_number.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/pvp/arena/arena_map_item.h"
#include "talvek/ui/pvp/arena/panel_arena.h"

namespace talvek {

ArenaFightResult::ArenaFightResult()
    : DisplayBase("ArenaFightResult"),
      change_(find<ShareNumber>("middle.resultAni.get_food.num")),
      points_(find<ShareNumber>("middle.resultAni.have_food.num")) {
    for (const auto& number : {change_, points_}) {
        number->setStyle(ShareNumberConst::NUMBER_PIXELS_36);
        number->setAlign(ShareNumberConst::ALIGN_RIGHT);
    }
    points_->setColor(0xFFE9A6);
    auto& animation = child<UIAnimation>("middle.resultAni");
    // The animation waits for playAni instead of starting when it is added.
    animation.setWhenAdded(UIAnimation::WhenAdded::wait);
    animation.registerStopCallback({this, &ArenaFightResult::onAnimationEnded});
    raiseOnTap("buttons.btn_back_attack", PanelArena::EVENT_PANEL_ARENA_FIGHT_RESULT_STRIKE_BACK_CLICK);
    raiseOnTap("buttons.btn_leave", PanelArena::EVENT_PANEL_ARENA_FIGHT_RESULT_LEAVE_CLICK);
    child("mouseMc").listen(stage::on::tap, this, &ArenaFightResult::skip);
}

void ArenaFightResult::setFightResult(std::int32_t result, const ArenaMapUiData& battleData,
                                      const ArenaMapUiData& defendData, std::int32_t getFood,
                                      std::int32_t haveFood) {
    if (countUp_) countUp_->stop();
    // Any result other than BATTLE_WIN is shown as a defeat.
    const bool isWin = result == PanelArena::BATTLE_WIN;
    isSkipped_ = false;
    getFood_ = getFood;
    // Someone with 500 who loses 30 ends at 470. The sum is made in 64 bits, since two large
    // 32-bit amounts could overflow.
    finalFood_ = std::int64_t{haveFood} + (isWin ? getFood : -getFood);

    child("ground").setGrey(!isWin);
    child("middle.festive").setVisible(isWin);
    const auto& scene = child("middle.resultAni");
    scene.child("fight_result.win").setVisible(isWin);
    scene.child("fight_result.lose").setVisible(!isWin);
    scene.child("get_food.getFoodTxt").setVisible(isWin);
    scene.child("get_food.lossFoodTxt").setVisible(!isWin);
    scene.child<ArenaPlayerBlock>("battleMc").setPlayer(battleData);
    scene.child<ArenaPlayerBlock>("defendMc").setPlayer(defendData);
    change_->setColor(isWin ? 0x00FF00 : 0xFF0000);
    change_->setNumber(0);
    points_->setNumber(haveFood);

    countUp_ =
        stage::make<NumberAnimation>(points_, change_, NumberAnimation::Get::countsUp,
                                     isWin ? NumberAnimation::Have::rises : NumberAnimation::Have::falls);
    countUp_->registerStopCallback({this, &ArenaFightResult::hideCover});
}

void ArenaFightResult::setStrikeBackBtnVisible(bool visible) {
    child("buttons.btn_back_attack").setVisible(visible);
    auto& leave = child("buttons.btn_leave");
    // Beside the strike-back button the leave button has a fixed place; alone, it is centred on
    // the page.
    leave.setX(visible ? 332 : (PagedPanel::PAGE_WIDTH - leave.width()) / 2);
}

void ArenaFightResult::playAni() {
    child("mouseMc").setVisible(true);
    child<UIAnimation>("middle.resultAni").playUIAni();
}

void ArenaFightResult::onAnimationEnded() {
    if (!isSkipped_) countUp_->start(getFood_);
}

void ArenaFightResult::skip() {
    hideCover();
    // The flag has to be set before stopEnd: if that call reports the animation's end,
    // onAnimationEnded would otherwise start the count that is being skipped.
    isSkipped_ = true;
    child<UIAnimation>("middle.resultAni").stopEnd();
    countUp_->stop();
    // The final numbers are written after the count has stopped, so that it can't overwrite them
    // with a value from halfway.
    change_->setNumber(getFood_);
    points_->setNumber(finalFood_);
}

}  // namespace talvek
