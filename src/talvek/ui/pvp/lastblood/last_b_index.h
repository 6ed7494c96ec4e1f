#pragma once

#include "talvek/ui/pvp/lastblood/last_blood_ui_data.h"
#include "talvek/ui/pvp/lastblood/panel_last_blood.h"

namespace talvek {

// The last blood's main page: whether the event is closed, open or being fought, the player's points and
// waves, and the ways to the fight and to the three lists.
class LastBIndex : public DisplayBase {
  public:
    LastBIndex();

    void setScore(std::int32_t eventPoints, std::int32_t weekPoints);
    void setLastBloodTimes(std::int32_t wavesLeft);
    void setLastBloodRewardAmount(std::int32_t amount);
    void setLastBloodOpenMin(std::int32_t minutes);
    bool lastBloodNewReport() const { return child("marks.new_icon").visible(); }
    void setLastBloodNewReport(bool isNew) { child("marks.new_icon").setVisible(isNew); }

    void setLastBloodBattleState(PanelLastBlood::State state);
    void setShowBloodBattleInfo(bool shown);
    void setLastBloodBattleInfo(const LastBWaveUiData& wave);

    // The light behind the begin button.
    void playBtnAni() { child("btn_ani").setVisible(true); }
    void stopBtnAni() { child("btn_ani").setVisible(false); }

  private:
    void showNumber(std::string_view name, std::int32_t number);
};

}  // namespace talvek
