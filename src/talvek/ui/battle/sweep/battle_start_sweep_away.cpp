/*
 * Shows the totals of a sweep and turns taps on the start button and the four switches into
 * events, while the back button runs the callback given at construction. The array index of a
 * switch's part name is its code, so listeners, events and setOffAndOn all mean the same switch by
 * the same number. The setters write straight to the parts and keep no copy of what they show.
 */
#include "talvek/ui/battle/sweep/battle_start_sweep_away.h"

#include <array>

#include "stage/text_field.h"
#include "talvek/ui/battle/sweep/panel_battle_sweep_away.h"
#include "talvek/ui/share/share_off_and_on.h"

namespace talvek {

namespace {

// By their codes.
constexpr std::array sweepSwitchNames{"startMc.auto_use_energy_off_on", "startMc.auto_sell_card_off_on",
                                      "startMc.auto_buy_energy_off_on",
                                      "startMc.auto_buy_battle_times_off_on"};

}  // namespace

BattleStartSweepAway::BattleStartSweepAway(stage::Callback<void()> onBack)
    : DisplayBase("BattleStartSweepAway") {
    raiseOnTap("btn_start_battle_sweep_away",
               PanelBattleSweepAway::EVENT_PANEL_BATTLE_SWEEP_AWAY_START_CLICK);
    child("btn_back").listen(stage::on::tap, {this, "back", [onBack](stage::Event&) { onBack(); }});
    // The handler captures code by value, as it runs long after the loop. A tap on
    // "startMc.auto_buy_energy_off_on", at index 2, sends offAndOnType 2, which is
    // AUTO_BUY_ENERGY_OFF_AND_ON in the panel.
    for (std::int32_t code = 0; code < std::ssize(sweepSwitchNames); ++code) {
        const auto raise = [this, code](bool on) {
            BattleSweepAwayOffAndOnEvent event(
                PanelBattleSweepAway::EVENT_PANEL_BATTLE_SWEEP_AWAY_SETTING_CLICK);
            event.offAndOnType = code;
            event.offAndOn = on;
            invokeCallback(event);
        };
        child<ShareOffAndOn>(sweepSwitchNames[std::size_t(code)])
            .registerClickCallback({this, "switch", raise});
    }
}

void BattleStartSweepAway::setBattleSum(std::int32_t sweeps) {
    child<stage::TextField>("startMc.battle_sweep_away_sum").setText(std::to_string(sweeps));
}

void BattleStartSweepAway::setFreeBattleSum(std::int32_t sweeps) {
    child<stage::TextField>("startMc.free_battle_sweep_away_sum").setText(std::to_string(sweeps));
}

void BattleStartSweepAway::setTotalNeedCash(std::int32_t cash) {
    child<stage::TextField>("startMc.need_cash").setText(std::to_string(cash));
}

// The code must be 0 to 3. Otherwise at() throws std::out_of_range, also for a negative code,
// which turns into a huge index.
void BattleStartSweepAway::setOffAndOn(std::int32_t switchCode, bool on) {
    child<ShareOffAndOn>(sweepSwitchNames.at(std::size_t(switchCode))).setOffAndOn(on);
}

}  // namespace talvek
