#pragma once

#include <optional>

#include "talvek/battle/scene/fight_field.h"
#include "talvek/battle/scene/steps.h"
#include "talvek/battle/scene/wave_opening.h"
#include "talvek/battle/skip_rule.h"
#include "talvek/msg/battle.h"

namespace talvek {

class ButtonExit;
class ButtonGo;
class WavePlayback;

// The battle scene: it shows one battle, wave after wave, as the server has computed it. Each wave is opened
// by a `WaveOpening` and replayed by a `WavePlayback`; both end with their wave. `FightScreen` makes the
// scene and puts it on the stage.
//
// A controller sets the callbacks, then calls `initFight` and `processFightSequence` once for each wave.
// Whatever the messages hold, a wave that has its sequence ends: with `cbWaveFinished` or with `cbFightEnds`.
class GpuFightPanel : public stage::Node {
  public:
    // Reads the art and the motions of all battles, once a run.
    static void initClasses();
    // A small part of it, for a frame in which the player does something else. False when all is read.
    static bool initNextClass();

    // The size of the screen, in pixels.
    GpuFightPanel(double width, double height);
    ~GpuFightPanel() override;

    // ---- set before each `initFight`
    std::optional<FightBossWords> bossWords;
    bool showNextWaveBtn = true;
    SkipRule skipRule;

    stage::Callback<void()> cbMarchStart;
    stage::Callback<void()> cbWaveFinished;  // a wave is won, and it was not the last
    stage::Callback<void()> cbNextWave;      // the player has pressed "Go"
    stage::Callback<void()> cbSkipPressed;   // the controller decides, and may call `skip`
    stage::Callback<void(bool win)> cbBeginWinLoseAnimation;
    stage::Callback<void(bool win)> cbFightEnds;

    // Starts a wave. In the first one, `cb` is told when the scene is ready to be put on the stage, never
    // before this call has returned. Without `bgUrl`, the background is that of the message's stage.
    void initFight(const SBattleStart& msg, int32_t instType, stage::Callback<void()> cb,
                   const std::string& bgUrl = {}, int32_t totalWave = 3);
    // May come before or after `initFight`.
    void processFightSequence(const SBattleSequence& msg);
    // The next wave didn't come. "Go" shows again, whatever `showNextWaveBtn` says.
    void offerNextWave();
    // Leaves the rest of the wave out. It ends as it would have.
    void skip();
    // Ends everything that is under way. No callback is called afterwards.
    void dispose();

    const FightField& field() const { return field_; }

  private:
    // What ends with a wave.
    struct Wave;

    void onLoaded(const stage::Callback<void()>& ready);
    void startPlayback();
    void onRoundShown(int32_t round);
    void onWaveEnded(bool win);
    void showOutcome(bool win);
    void onBtnGoClicked();

    FightField field_;
    stage::NodePointer buttonLayer_;
    std::shared_ptr<ButtonGo> btnGo_;
    std::shared_ptr<ButtonExit> btnExit_;
    std::unique_ptr<Wave> wave_;
    std::optional<SBattleSequence> msgSequence_;  // until its wave takes it
    bool isReady_ = false;
};

}  // namespace talvek
