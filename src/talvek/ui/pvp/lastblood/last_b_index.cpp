/*
 * Shows the figures and state that its owner sets, and raises a PanelLastBlood event for each
 * button. It decides nothing itself: the battle state, the result board and the numbers are set by
 * separate calls, and none of them updates the others.
 */
#include "talvek/ui/pvp/lastblood/last_b_index.h"

#include <algorithm>

#include "stage/text_field.h"
#include "talvek/ui/share/share_btn_number.h"

namespace talvek {

LastBIndex::LastBIndex() : DisplayBase("LastBIndex") {
    raiseOnTap("btn_back", PanelLastBlood::EVENT_PANEL_LAST_BLOOD_INDEX_BACK);
    raiseOnTap("btn_play_intro", PanelLastBlood::EVENT_PANEL_LAST_BLOOD_INDEX_PLAY_INTRO_CLICK);
    raiseOnTap("btn_begin_fight", PanelLastBlood::EVENT_PANEL_LAST_BLOOD_BEGIN_FIGHT_CLICK);
    raiseOnTap("btn_rank", PanelLastBlood::EVENT_PANEL_LAST_BLOOD_RANK_CLICK);
    raiseOnTap("btn_report", PanelLastBlood::EVENT_PANEL_LAST_BLOOD_BATTLE_REPORT_CLICK);
    raiseOnTap("btn_reward", PanelLastBlood::EVENT_PANEL_LAST_BLOOD_REWARD_CLICK);
    setLastBloodRewardAmount(0);
}

// The first number is the points of this event, the second those of the week.
void LastBIndex::setScore(std::int32_t eventPoints, std::int32_t weekPoints) {
    showNumber("new_score", eventPoints);
    showNumber("max_score", weekPoints);
}

void LastBIndex::setLastBloodTimes(std::int32_t wavesLeft) {
    showNumber("waves.times", wavesLeft);
}

// Goes to a ShareBtnNumber and not through `showNumber`, so a negative amount is not raised to 0
// here.
void LastBIndex::setLastBloodRewardAmount(std::int32_t amount) {
    child<ShareBtnNumber>("marks.reward_amount").setNumber(std::to_string(amount));
}

void LastBIndex::setLastBloodOpenMin(std::int32_t minutes) {
    showNumber("last_times.min", minutes);
}

// The begin button and its disabled picture each belong to one state, so they are never up
// together. While closed, the minutes to the opening stand in place of the waves; both open and in
// battle show the waves.
void LastBIndex::setLastBloodBattleState(PanelLastBlood::State state) {
    const bool isClosed = state == PanelLastBlood::INDEX_NOT_OPNE_BATTLE;
    child("begin_fight_not_open").setVisible(isClosed);
    child("last_times").setVisible(isClosed);
    child("waves").setVisible(!isClosed);
    child("btn_begin_fight").setVisible(state == PanelLastBlood::INDEX_BATTLE_OPNE);
    child("begin_fight_disabled").setVisible(state == PanelLastBlood::INDEX_IN_BATTLE);
}

void LastBIndex::setShowBloodBattleInfo(bool shown) {
    child("battle_result").setVisible(shown);
    child("rivals.swords").setVisible(!shown);  // the board lies over them
}

void LastBIndex::setLastBloodBattleInfo(const LastBWaveUiData& wave) {
    showNumber("battle_result.WinTimes", wave.winTimes);
    showNumber("battle_result.ComboTimes", wave.comboTimes);
    showNumber("battle_result.LoseTimes", wave.loseTimes);
    showNumber("battle_result.LastTimes", wave.roundLeft);
}

// Negative numbers show as 0: -3 gives "0".
void LastBIndex::showNumber(std::string_view name, std::int32_t number) {
    child<stage::TextField>(name).setText(std::to_string(std::max(number, 0)));
}

}  // namespace talvek
