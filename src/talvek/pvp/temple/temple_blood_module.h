#pragma once

#include <string>

#include "talvek/core/system/module.h"
#include "talvek/msg/temple.h"

namespace talvek {

class TempleIndex;

// The temple: a climb through guarded floors with one team, whose wounds the server carries from fight to
// fight. A cleared floor has a box of rewards, and a lost fight costs one of the run's revivals. No screen
// leads here; `showTemplePanel` is the way in.
class TempleBloodModule : public Module {
  public:
    static TempleBloodModule& instance();
    TempleBloodModule();

    void showTemplePanel();
    // Asks for the state of the run, or for a new one, and shows it.
    enum class Run { current, fresh };
    void initRequest(Run run = Run::current);

    // The common team panel with the chosen reinforcement: confirming fights, back leads to the temple.
    void showTeamPanel(const std::string& reinforcementHeroId);
    void sendTempleTacticalRequest(const std::vector<std::string>& heroIds);
    // The server's record of the hero in that slot of `User::tHeroSlots`; null when the server has sent no
    // such hero.
    std::shared_ptr<SHeroInfo> readTeamRecord(int slot) const;

  private:
    static TempleIndex& showPage();
    void initPanel(const SInitUserTempleResponse& state);
    void showState(TempleIndex& page, const SInitUserTempleResponse& state);
    void setTeamMember(std::size_t slot, std::shared_ptr<SHeroInfo> hero);
    void onClickBackButton();

    void onClickStartChallenge();
    void sendTempleBloodStartMsg();
    void templeBattleResponse(const STempleBeginFightResponse& answer);
    void onUIFightEnds(bool isWon);
    bool isSuccess() const;  // the last floor is cleared

    void onClickReceiveRewards();
    void uGetTempleRewardResponse(const SUserGetTempleRewardResponse& answer);
    void onClickStartNextChallenge();
    void onClickStartNewChallenge();

    void onBuyTempleTime();
    void templeBuyTimeResponse(const SBuyTempleBattleTimeResponse& answer);

    std::string instId_;  // the current floor
    std::int32_t totalInstanceCount_ = 0;
    bool isShowTacticalFriendPanel_ = false;
    bool isNewBattle_ = false;
    bool onClickNextInstanceBut_ = false;  // the coming state is shown as a passage to the next floor
    std::vector<std::shared_ptr<SHeroInfo>> teamRecords_;
};

}  // namespace talvek
