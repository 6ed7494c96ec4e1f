#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "talvek/battle/campaign_stage.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/core/system/module.h"
#include "talvek/ui/tactical/panel_tactical.h"

namespace talvek {

struct CombinedSkillUiData;
struct HeroCombinedSkillData;
struct PanelTacticalEvent;
struct SRefreshCashResponse;
struct STacticalCode;
struct STacticalReinforcementResponse;
struct TacticalFriendEvent;

// What happens between the choice of a stage and its battle: the player borrows another player's hero,
// arranges the six battle positions and picks a fight mode. Then `FightModule` takes over. Last blood, the
// temple and the fights between players use its panel, its reinforcements or its stored arrangement as well.
class TacticalModule : public Module {
  public:
    static TacticalModule& instance();
    TacticalModule();

    // Without a stage, the formation is another feature's, and gives no choice of fight modes.
    void showPanelTactical(const CampaignStage& stage, int panelMode = PanelTactical::PANEL_MODE_COMMON,
                           bool showBottom = true);
    // Without a stage, the choice leads to the temple.
    void showPanelReinforcement(const CampaignStage& stage = {});
    void loadReinforcementRequest();  // when too few offers are held
    // Makes these the player's battle positions, here and on the server.
    void sendTacticalRequest(const std::vector<std::string>& heroIds);
    // Brings them in line with a lineup or with offers that have changed, here and on the server.
    void followLineup();

    // The heroes of these uuids as a team grid shows them. The last-blood mode leaves a reinforcement out.
    TeamUiData readTeamUiData(const std::vector<std::string>& heroIds, int panelMode) const;
    // Which of the hero's combined skills the battle team brings about.
    std::vector<CombinedSkillUiData> checkHeroCombinedSkillUiData(
        const HeroUiData& hero, const std::vector<std::shared_ptr<HeroCombinedSkillData>>& skills,
        int panelMode) const;

    // The battle has been asked for, and the start button does nothing.
    bool bStartClicked() const { return FightScreen::instance().isOn(); }
    bool isTempleModule() const { return stage_.isNone(); }  // the temple has opened the reinforcements

  private:
    void showFightModes(FightTactical& tactical) const;
    void onStartFight(const PanelTacticalEvent& event);
    void onBack(const PanelTacticalEvent& event);
    void onTacticalCode(const STacticalCode& answer);

    void onSelectFriend(const TacticalFriendEvent& event);
    void onFriendListBack();
    void onReinforcements(const STacticalReinforcementResponse& answer);
    void onClickRefresh();
    void onAnswerLost();
    void onRefreshPrice(const SRefreshCashResponse& answer);
    void onClickCashRefresh();
    template <class Answer>
    void onRefreshed(const Answer& answer);

    CampaignStage stage_;           // the one that the player prepares for
    bool showsNextOffers_ = false;  // those that are shown may be gone
};

}  // namespace talvek
