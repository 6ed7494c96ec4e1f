#pragma once

#include <optional>

#include "talvek/core/system/global_timer.h"
#include "talvek/ui/pvp/temple/panel_temple.h"
#include "talvek/ui/pvp/temple/temple_floor_info.h"

namespace talvek {

// The temple's floor page. Its middle shows the floor's guards and treasure, or the box of a cleared floor
// and the cards that come out of it. Below stand a fire for each floor, the revivals, and one button whose
// role follows the run.
class TempleIndex : public DisplayBase {
  public:
    TempleIndex();

    void setTempleName(const std::string& name);
    void setFightNumber(std::int32_t number);
    void setBuyChallengeCash(std::int32_t price);
    void setCurChanllengeNo(std::int32_t floor);
    enum class Revival { unchanged, justLost };
    void setLastChanllengeChances(std::int32_t num, Revival revival);
    void setChanllengeType(PanelTemple::ChallengeType type);

    // The banner of a run's end waits until it is played, and plays once.
    enum class Banner { cleared, failed };
    void setChallengeWinOrLose(Banner banner) { banner_ = banner; }
    void playChallengeWinOrLose();

    void showCurChallengeInfo(TempleFloorUiData floor);
    // The box goes and the fire moves on; then the floor is shown.
    void showNextChallengeInfo(TempleFloorUiData floor, std::int32_t curNo, std::int32_t nextNo);
    void showSuccessAni();
    // `type` is what the button offers afterwards; the common one then leads to the next floor.
    void showReceiveRewardsAni(std::vector<ShareCardData> cards, PanelTemple::ChallengeType type);

  private:
    enum class Role { none, start, newRun, buy, nothingLeft, receive, next };
    void setRole(Role role);
    void onAction();

    enum class Middle { nothing, floor, rewards };
    void showMiddle(Middle middle);
    stage::Node& fire(std::int32_t floor) const;
    void passFire(const TempleFloorUiData& floor, std::int32_t curNo, std::int32_t nextNo);

    void revealCard(std::size_t index);
    void skipReveal();
    void endReveal();

    PanelTemple::ChallengeType type_ = PanelTemple::TYPE_COMMON_CHALLENGE;
    Role role_ = Role::none;
    std::optional<Banner> banner_;
    std::vector<ShareCardData> cards_;  // the cards that have come out of the box
    bool tapSkipsReveal_ = false;
    GlobalTimer::Id nextCard_ = 0;
};

}  // namespace talvek
