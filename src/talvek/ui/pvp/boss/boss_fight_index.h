#pragma once

#include "talvek/ui/pvp/boss/boss_ui_data.h"
#include "talvek/ui/pvp/boss/panel_boss.h"

namespace talvek {

// The page of one world boss: its hit points, how the player and the ten best stand, and the two attacks. It
// shows what `BossModule` gives it, and decides nothing.
class BossFightIndex : public DisplayBase {
  public:
    BossFightIndex();

    void setSize(double width, double height) override;

    void initBossData(const BossUiData& bossData);
    void refreshTime(std::int32_t minute, bool openStatus);  // the bar keeps its look

    // Ranks count from 1; any lower one reads "Unlisted".
    void setMaxRank(std::int64_t rank) { showRank("board.maxRankMc", rank); }
    void setDamageRank(std::int64_t rank) { showRank("board.damageRankMc", rank); }
    void setTotalDamage(double damage);
    void setTop10Data(const std::vector<BossDamageRankUiData>& list);

    // The first three hold for the attack with money and for that with cash.
    void setHaveBattleTimes(bool hasAttacksLeft);
    void setBattleState(PanelBoss::State state);
    void setBattleTimes(std::int32_t attacksLeft);
    void setMoneyBattleNeedMoney(std::int32_t price);
    void setCashBattleNeedCash(std::int32_t price);
    void setAddDamage(std::int64_t percent);
    void playCashBattleBtnAni() { child("btnMc.cash.btn_ani").setVisible(true); }

    void setBossRewardAmount(int amount);
    void setBossNewReport(bool isNew) { child("marks.new_icon").setVisible(isNew); }

    void setResultAniDamage(std::int64_t damage);
    // The page takes no taps until the blow has landed; the number stays a little longer.
    void playResultAni(stage::Callback<void()> ended);

  private:
    void showRank(std::string_view field, std::int64_t rank);
    void setText(std::string_view field, const std::string& text);
    void onResultAniEnd();

    std::optional<std::string> pictureId_;  // a picture that is fetched anew would flicker
    stage::Callback<void()> resultAniEnded_;
};

}  // namespace talvek
