#pragma once

#include <optional>

#include "talvek/bonus/day_bonus_list.h"
#include "talvek/core/system/module.h"
#include "talvek/ui/bonus/bonus_ui_data.h"

namespace talvek {

class Hero;
class PanelBonus;
struct CBonusRequest;
struct BonusEvent;
struct SBonusError;
struct SBonusResponse;
struct SPremiumError;
struct SPremiumPush;
struct SPremiumResponse;

// The bonus centre: rewards for what the player has reached, the operators' gifts, and the tabs of mail and
// invitations. Other features tell it when a goal may have been reached; the server decides every claim.
class BonusModule : public Module {
  public:
    static BonusModule& instance();
    BonusModule();

    void showBonusPanel();
    void onReceiveAll();  // of the list that is shown
    void onUIBackHome();
    void onInvitationBonusBtnClick();  // loads and shows the invitations' tab

    void initPanelHomeBonusAmount();  // counts anew what can be claimed
    void refreshByReconnect();
    void refreshBonusAmount();     // the badges of its tabs, from the lists as they are
    std::int64_t rewardsAmount();  // all that waits for the player here

    // Each rebuilds the list only when a goal has been reached, for a rebuild leads back to the first tab.
    // Chapters' bonuses name the chapter; without a type the list is rebuilt in any case.
    void updateBonusState(std::int32_t type = -1, const std::string& chapterId = {});
    void updateBonusStateOnBattleHero();  // the lineup has another hero
    void updateBonusStateOnInpour();
    void updateBonusStateOnCashLottery();

  private:
    void updateBonusStateOnGetHero(const Hero& hero);
    void rebuildIfReached(std::int32_t type);
    void reProcessBonusList();
    void refresh();
    int completedBonuses();
    const std::vector<BonusIntegrateData>& dayList();
    void showDayList();
    void onRequestBonus(BonusEvent& event);
    void claimEnergy(const CBonusRequest& request);
    void receiveAllBonus();
    void onBonusResponse(const SBonusResponse& answer);
    void onConfirmClickBonusResult();
    void onBonusError(const SBonusError& error);

    const std::vector<BonusUiData>& premiumList();
    void refreshPremiumPanel();
    void onRequestPremium(BonusEvent& event);
    void receiveAllPremium();
    void onPremiumResponse(const SPremiumResponse& answer);
    void onPremiumConfirmClick();
    void onPremiumError(const SPremiumError& error);
    void onPremiumNotify();
    void onPremiumPush(const SPremiumPush& push);

    void onMailTab();
    void showInvitations(PanelBonus& panel) const;
    void onEnterInvitationCode();
    void onInvitationRow(BonusEvent& event);

    DayBonusList goals_;
    // The lists as they were last built; empty before their first use.
    std::optional<std::vector<BonusIntegrateData>> dayList_;
    std::optional<std::vector<BonusUiData>> premiumList_;
};

}  // namespace talvek
