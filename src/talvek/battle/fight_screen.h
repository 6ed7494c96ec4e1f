#pragma once

#include <memory>
#include <optional>
#include <string>

#include "stage/callback.h"
#include "talvek/battle/scene/fight_boss_words.h"
#include "talvek/battle/skip_rule.h"
#include "talvek/core/system/notice.h"
#include "talvek/game/net_message_helper.h"

namespace talvek {

class GpuFightPanel;
struct SBattleSequence;
struct SBattleStart;

// The owner of every fight: campaign, arena, boss, last blood, temple, friends and replays. There is one at a
// time. It is asked for, loads, plays and, in the campaign, waits between two waves; all the while the other
// features only need `isOn` and `leave`. The screen, the music, the device and the wait for the server are
// switched here and nowhere else.
//
// A fight of one wave is entered through `CommonFightModule`, a campaign battle through `FightModule`.
class FightScreen : public stage::Listener {
  public:
    enum class Kind {
        single,    // one wave; afterwards the screen is as it was
        campaign,  // several waves, and a result screen with its own music
    };
    enum class Ending {
        shown,       // played to its outcome
        refused,     // the server has refused it
        unanswered,  // no answer came, and there is no scene yet to try again from
        left,        // the player or a login has ended it early
    };
    using Ended = stage::Callback<void(Ending)>;  // called once, when the screen has been given back

    static FightScreen& instance();

    // ---- for everybody

    // From the request until the screen is given back.
    bool isOn() const { return phase_ != Phase::off; }
    bool isOn(Kind kind) const { return isOn() && kind_ == kind; }
    // Ends whatever fight is on, at once and without a result. Does nothing when there is none.
    void leave() { end(Ending::left); }
    // For what shows the outcome of a fight: while one loads, its page is still to be seen. Draws at once
    // when none is on, or else as soon as the screen has been given back, however the fight ended.
    void whenOver(stage::Callback<void()> draw);

    // ---- for the modules that fight

    // Asks the server for a fight, or for its next wave. The player waits under the connecting overlay until
    // the scene is ready or `refuse` is called.
    template <std::derived_from<NetMessage> Request>
    void ask(const Request& request, Kind kind = Kind::single, Ended ended = {}) {
        ask(std::make_shared<const Request>(request), kind, std::move(ended));
    }
    // The answer brings no fight. Does nothing unless one is asked for.
    void refuse();

    void showFight(const SBattleStart& start, const SBattleSequence& sequence, const SkipRule& skipRule,
                   Ended ended);

    struct Staging {
        std::int32_t instType = 1;  // of the campaign
        std::optional<FightBossWords> bossWords;
        // The player wants the next wave: he has pressed "Go" or, if it `goesOnByItself`, has won this one.
        stage::Callback<void()> nextWave;
        bool goesOnByItself = false;
    };
    void showWave(const SBattleStart& start, const Staging& staging);
    void playWave(const SBattleSequence& sequence);
    // The scene stands there, and no wave is played or about to be.
    bool isBetweenWaves() const { return isShown() && phase_ != Phase::playing; }
    // What was asked for last has timed out. Neither a cut line nor a sleeping device is a silent server.
    bool isServerSilent() const { return isServerSilent_; }
    // The battle is over, and the player wants to see nothing of it but the result.
    void skipToEnd() { end(Ending::shown); }

    // ---- the scene itself

    // A new one of the screen's size, not shown yet. The player's skip rule, the skip button and the jingle
    // of the outcome are taken care of.
    GpuFightPanel& createScene();
    GpuFightPanel* scene() const { return scene_.get(); }  // null while no fight has a scene
    void show();                                           // it is ready, and takes the screen
    bool isShown() const;

  private:
    enum class Phase { off, askedFor, loading, playing, betweenWaves };

    void ask(std::shared_ptr<const NetMessage> request, Kind kind, Ended ended);
    void onUnanswered();
    void endWait(NetMessageHelper::Overlay overlay);
    void onWaveWon(const Staging& staging);
    void onBeginWinLoseAnimation(bool win);
    void onBtnExitClicked();
    void end(Ending ending);
    void closeScene();

    Phase phase_ = Phase::off;
    Kind kind_ = Kind::single;
    Ended ended_;
    Notice<> over_;  // what waits for the end of this fight
    std::shared_ptr<GpuFightPanel> scene_;
    NetMessageHelper::WatchDog watchDog_ = 0;  // from the request to the sequence of its wave
    bool isServerSilent_ = false;
    bool coversLoading_ = false;  // the overlay has to go when the scene is ready
    double lastSkipPress_ = -1;
};

}  // namespace talvek
