#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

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

    // A type that is no campaign's gives no choice of fight modes.
    void showPanelTactical(std::string battleName, std::string chapterId, std::string instId,
                           std::int32_t instType, int panelMode = PanelTactical::PANEL_MODE_COMMON,
                           bool showBottom = true);
    void showPanelReinforcement(std::string battleName = {}, std::string chapterId = {},
                                std::string instId = {}, std::int32_t instType = 0);
    void loadReinforcementRequest();  // when too few offers are held
    // Makes these the player's battle positions, here and on the server.
    void sendTacticalRequest(const std::vector<std::string>& heroIds);

    // The heroes of these uuids as a team grid shows them. The last-blood mode leaves a reinforcement out.
    TeamUiData readTeamUiData(const std::vector<std::string>& heroIds, int panelMode) const;
    // Which of the hero's combined skills the battle team brings about.
    std::vector<CombinedSkillUiData> checkHeroCombinedSkillUiData(
        const HeroUiData& hero, const std::vector<std::shared_ptr<HeroCombinedSkillData>>& skills,
        int panelMode) const;

    const std::string& getCurrInstId() const { return instId_; }
    void resetAfterConnection() { bStartClicked = false; }

    bool bStartClicked = false;   // from the start button until the battle has begun, or come to nothing
    bool isTempleModule = false;  // the temple sets it before it opens the reinforcements

  private:
    void remember(std::string battleName, std::string chapterId, std::string instId, std::int32_t instType);
    void showFightModes(FightTactical& tactical) const;
    void onStartFight(const PanelTacticalEvent& event);
    void onBack(const PanelTacticalEvent& event);
    void onTacticalCode(const STacticalCode& answer);

    void onSelectFriend(const TacticalFriendEvent& event);
    void onFriendListBack();
    void onReinforcements(const STacticalReinforcementResponse& answer);
    void onClickRefresh();
    void onRefreshPrice(const SRefreshCashResponse& answer);
    void onClickCashRefresh();
    template <class Answer>
    void onRefreshed(const Answer& answer);

    std::string battleName_, chapterId_, instId_;
    std::int32_t instType_ = 1;
};

}  // namespace talvek
