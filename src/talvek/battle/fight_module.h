#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "talvek/battle/campaign_stage.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/core/system/module.h"
#include "talvek/ui/fight/fight_result_data.h"

namespace talvek {

struct ListItemEvent;
struct SBattleSequence;
struct SBattleStart;
struct SBuyActivityTimes;
struct SUnlockInst;
struct SUserInfo;

// A battle of the campaign, from the tap on its stage to the way back from its result. It asks the server for
// one wave after another, hands them to `FightScreen`, and books what they bring. `TacticalModule` starts it,
// and the login resumes it.
class FightModule : public Module {
  public:
    static FightModule& instance();
    FightModule();

    // Asks for the battle, or first offers to buy a try when none is left.
    void sendNewBattleMsg(const CampaignStage& stage);

    bool isInFight() const;  // from the request to the result
    void forceLeaveFight();  // of whatever kind, for the way to the cover, which brings new data as well
    void abandonFight();     // back to the chapter's stages, without a result

    // The scene stands between two waves, or a wave was asked for in vain. After a login it goes on with
    // `resumeBattle`; if none succeeds, `abandonFight` is the player's way out.
    bool awaitsWave() const;
    // Each login tells which battle the server would let go on.
    void noteUnfinished(const SUserInfo& player);
    // Goes on with that battle. True once a wave is asked for: the overlay has to stay. Otherwise a scene
    // that awaits a wave is left for the chapter's stages: also when the server has left this question
    // unanswered after the last login.
    bool resumeBattle();
    // The same for a battle that the player has started and the server has begun, while the answer was lost.
    bool resumeLostStart();
    // The player has to log in again, but not before the battle is over.
    void setEditorDataUpdateTag() { editorDataUpdateTag_ = true; }
    void refreshByReconnect();

    int fightMode = 1;            // one of PanelTactical's
    bool isTempleModule = false;  // the result on show is the temple's, and leads back there

  private:
    bool skipsScene() const;

    void onUIEnterFight(const ListItemEvent& event);
    void buyTry(const CampaignStage& stage);
    void onTryBought(const SBuyActivityTimes& answer);

    void requestBattle(const CampaignStage& stage);
    void requestWave();
    void onBattleStart(const SBattleStart& start);
    void forgetLoot();
    void onRefused(std::int32_t status);
    void onBattleSequence(const SBattleSequence& wave);
    void noteReinforcement(const std::string& lenderId);
    void recordVictory(std::int32_t rank);
    void processAutoCombat(const SBattleSequence& wave);
    void onUnlock(const SUnlockInst& notice);

    void onFightEnded(FightScreen::Ending ending);
    void askForNewData();

    void onResultTapped();
    void onAddFriend();
    void showBattleList();

    CampaignStage stage_;          // of the battle that is on, or was the last
    CampaignStage unfinished_;     // its battle is paid for, and goes on at the server
    bool isStartLost_ = false;     // nothing has answered its first request
    bool isAskedByLogin_ = false;  // its last wave
    bool hasWon_ = false;          // also when a login has dropped `result_`
    bool hasUnlocked_ = false;     // this battle has opened a stage
    bool editorDataUpdateTag_ = false;
    std::optional<FightResultData> result_;               // from the first wave to the way back or a login
    std::string reinforcementId_, reinforcementGameTag_;  // the helper of the battle that is on
    // Fewer are booked when the link or the client was lost with a wave's answer.
    std::int32_t wavesFought_ = 0, wavesBooked_ = 0;
    bool lacksLoot_ = false;  // the battle that was won brought more than the client knows
};

}  // namespace talvek
