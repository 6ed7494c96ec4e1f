/*
 * Runs the look at an opponent as a chain of animations, each starting the next from its end
 * callback. Opening flies the plate to the middle and then brings in the figures; closing plays
 * that backwards and ends in onClosed. isClosing_ lets the way back start once, and wantsFight_
 * carries the player's choice until the plate has landed. One panel serves each opponent in turn,
 * so initPlayerData resets this state.
 */
#include "talvek/ui/pvp/arena/arena_battle.h"

#include "stage/button.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/util/number_text.h"
#include "talvek/ui/animation/move_animation.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/pvp/arena/arena_map_item.h"
#include "talvek/ui/pvp/arena/panel_arena.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(ArenaBattle)

ArenaBattle::ArenaBattle() : DisplayBase("ArenaBattle"), figures_(find("frame.clips.battleContent")) {
    for (const char* button : {"btn_pk", "btn_start_fight"})
        figures_->child(button).listen(stage::on::tap, this, &ArenaBattle::onFightButton);
    listen(stage::on::tap, this, &ArenaBattle::close);
}

void ArenaBattle::initPlayerData(std::shared_ptr<ArenaMapUiData> data,
                                 const std::shared_ptr<ArenaMapItem>& item) {
    data_ = std::move(data);
    item_ = item;
    isClosing_ = wantsFight_ = false;
    setButtonsEnabled(true);
    showFigures();
    // This takes figures_ out of the tree along with the last clip, so it is reached through the
    // kept pointer and not by its path. The empty holder also tells close that the figures haven't
    // come in yet.
    child("frame.clips").removeChildren();
    setVisible(true);

    auto& block = child<ArenaPlayerBlock>("frame.playerMc");
    block.setPlayer(*data_);
    // The point on the map is converted to the frame's coordinates, in which the plate moves, and
    // kept as the target of the flight back.
    startPoint_ = child("frame").toLocal(item->getPlayerMcPoint());
    block.setPosition(startPoint_.x, startPoint_.y);
    // The map's own plate is hidden while this one stands in for it; onClosed shows it again.
    item->showOrHidePanlyerMc(false);
    fly({0, 0}, {this, &ArenaBattle::onOpened});
}

void ArenaBattle::showFigures() {
    const std::pair<const char*, std::int64_t> numbers[] = {
        {"fightingNumber", data_->fightingNumber}, {"food", data_->food},
        {"amountNum", data_->amountNum},           {"battleWinNum", data_->battleWinNum},
        {"battleLoseNum", data_->battleLoseNum},   {"defendWinNum", data_->defendWinNum},
        {"defendLoseNum", data_->defendLoseNum},
    };
    for (const auto& [name, number] : numbers)
        figures_->child<stage::TextField>(name).setText(std::to_string(number));
    figures_->child<stage::TextField>("winRate").setText(percentText(data_->winRate, 2));
    figures_->child("btn_pk").setVisible(!data_->isBattle);
    figures_->child("btn_start_fight").setVisible(data_->isBattle);
}

void ArenaBattle::setButtonsEnabled(bool enabled) {
    for (const char* button : {"btn_pk", "btn_start_fight"})
        figures_->child<stage::Button>(button).setEnabled(enabled);
}

void ArenaBattle::fly(stage::Point target, stage::Callback<void()> arrived) {
    // A close during the opening flight starts a second one; the first must stop, or both would
    // move the plate. The new flight begins wherever the plate is now.
    if (flight_) flight_->stop();
    const auto block = find("frame.playerMc");
    flight_ = stage::make<MoveAnimation>(block, block->position(), target, MoveAnimation::AtEnd::stay,
                                         std::move(arrived));
    flight_->start();
}

void ArenaBattle::playAroundFigures(std::string_view clip, stage::Callback<void()> ended) {
    const auto motion = stage::World::current().get<stage::Symbols>().create<UIAnimation>(clip);
    // The fight buttons sit inside the clip with the figures, so its children have to take taps.
    motion->setChildrenTakeTaps(true);
    motion->child("mc").addChild(figures_);
    motion->registerStopCallback(std::move(ended));
    DisplayUtil::replaceContent(child("frame.clips"), motion);
}

void ArenaBattle::onOpened() {
    child("frame.playerMc").setPosition(0, 0);  // the flight may stop a little short
    playAroundFigures("MoveCommonShowAni", {});
}

void ArenaBattle::onFightButton() {
    if (isClosing_) return;
    wantsFight_ = true;
    setButtonsEnabled(false);
    close();
}

void ArenaBattle::close() {
    // A tap on a fight button may reach the panel's own listener too; the second call ends here.
    // The flag stays set until the next initPlayerData.
    if (std::exchange(isClosing_, true)) return;
    const bool showsFigures = !child("frame.clips").children().empty();
    if (!showsFigures) return flyBack();
    playAroundFigures("MoveCommonHideAni", {this, &ArenaBattle::flyBack});
}

void ArenaBattle::flyBack() {
    child("frame.clips").removeChildren();
    fly(startPoint_, {this, &ArenaBattle::onClosed});
}

void ArenaBattle::onClosed() {
    setVisible(false);
    // The map may have dropped the item in the meantime, and then there is no plate to bring back.
    if (const auto item = item_.lock()) item->showOrHidePanlyerMc(true);
    if (wantsFight_) invokeCallback(ArenaBattleEvent(PanelArena::EVENT_PANEL_ARENA_START_FIGHT_CLICK, data_));
}

}  // namespace talvek
