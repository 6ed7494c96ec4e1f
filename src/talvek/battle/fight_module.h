#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "talvek/core/system/module.h"
#include "talvek/ui/fight/fight_result_data.h"

namespace talvek {

struct InstanceData;
struct InstanceGroupBaseData;
struct ListItemEvent;
struct SBattleSequence;
struct SBattleStart;
struct SBuyActivityTimes;
struct SUnlockInst;
struct SUserInfo;

// A battle of the campaign, from the tap on its stage to the way back from its result. It asks the server for
// one wave after another, lets the battle scene replay them, and books what they bring. `BattleListModule`
// tells it the campaign and the chapter, `TacticalModule` starts it, and the login resumes it.
class FightModule : public Module {
  public:
    static FightModule& instance();
    FightModule();

    // The stage of the next battle.
    void setInstType(std::int32_t instType) { instType_ = instType; }
    void setChapterId(std::string chapterId) { chapterId_ = std::move(chapterId); }
    void setInstId(std::string instId) { instId_ = std::move(instId); }
    void setBattle(std::int32_t instType, const std::string& chapterId, const std::string& instId);
    // Asks for that battle, or first offers to buy a try when none is left.
    void sendNewBattleMsg();

    bool isInFight() const { return isInFight_; }            // the scene has the screen
    bool isFightPlaying() const { return isFightPlaying_; }  // a wave is being shown
    void forceLeaveFight();                                  // without a result
    void abandonFight();                                     // the same, and back to the chapter's stages

    // The scene stands between two waves, or a wave was asked for in vain. After a login it goes on with
    // `resumeBattle`; if none succeeds, `abandonFight` is the player's way out.
    bool awaitsWave() const { return isInFight_ && !isFightPlaying_; }
    // Goes on with the battle that the login names as unfinished. True once a wave is asked for: the overlay
    // has to stay. Otherwise a scene that awaits a wave is left for the chapter's stages.
    bool resumeBattle(const SUserInfo& player);
    // The player has to log in again, but not before the battle is over.
    void setEditorDataUpdateTag() { editorDataUpdateTag_ = true; }
    void refreshByReconnect();

    int fightMode = 1;            // one of PanelTactical's
    bool isTempleModule = false;  // the result on show is the temple's, and leads back there

  private:
    std::shared_ptr<const InstanceGroupBaseData> readChapter() const;
    std::shared_ptr<const InstanceData> readStage(const std::string& instId) const;
    bool skipsScene() const;

    void onUIEnterFight(const ListItemEvent& event);
    void buyTry();
    void onTryBought(const SBuyActivityTimes& answer);
    void onBackButton();

    void requestBattle();
    void onUINewWave();
    void sendWaveRequest();
    void onUnanswered();
    void onBattleStart(const SBattleStart& start);
    void onRefused(std::int32_t status);
    void onBattleSequence(const SBattleSequence& wave);
    void noteReinforcement(const std::string& lenderId);
    void recordVictory(std::int32_t rank);
    void processAutoCombat(const SBattleSequence& wave);
    void onUnlock(const SUnlockInst& notice);

    void onPanelReady();
    void onLeft();
    void onWaveFinished();
    void onUIFightEnds();

    void onResultTapped();
    void onAddFriend();
    void showBattleList();

    std::int32_t instType_ = -1;
    std::string chapterId_, instId_;
    std::string battleName_;  // "chapter/stage"

    int watchDog_ = 0;  // from a wave's request to its sequence
    bool isNewWaveSent_ = false;
    bool isInFight_ = false;
    bool isFightPlaying_ = false;
    bool hasUnlocked_ = false;  // this battle has opened a stage
    bool editorDataUpdateTag_ = false;
    std::optional<FightResultData> result_;  // from the first wave to the way back
    std::string reinforcementGameTag_;
};

}  // namespace talvek
