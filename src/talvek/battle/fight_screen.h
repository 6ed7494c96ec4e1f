#pragma once

#include <memory>

#include "stage/callback.h"

namespace talvek {

class GpuFightPanel;

// Owns the one battle scene, and switches the device between it and the user interface: frame rate, staying
// awake, the screens and bars, the shop's game bar, the fight's music. The campaign and the shared fight
// entry both go through here.
//
//     auto& scene = FightScreen::instance().createScene();
//     scene.cbFightEnds = {this, &FightModule::onUIFightEnds};           // calls close()
//     scene.initFight(start, type, {this, &FightModule::onPanelReady});  // calls show()
class FightScreen : public stage::Listener {
  public:
    static FightScreen& instance();

    // A scene of the screen's size, not shown yet, in place of an earlier one. The player's skip rule, the
    // skip button and the jingle of the outcome (`cbBeginWinLoseAnimation`) are taken care of.
    GpuFightPanel& createScene();
    // Null from `close` to the next `createScene`.
    GpuFightPanel* scene() const { return scene_.get(); }

    // A fight of whatever kind is being prepared or shown.
    bool isOn() const { return scene_ != nullptr; }
    // Ends it at once and without a result, whatever kind of fight it is: scene, waits, music and bars.
    // Whoever has asked for it isn't called back. Does nothing when no fight is on.
    void leave();
    // Told by `leave`; each new scene clears it.
    stage::Callback<void()> cbLeft;

    // The scene takes the screen, and its music starts. The connecting overlay is left to the caller.
    void show();
    bool isShown() const;
    // Gives the screen back and disposes of the scene, if there is one. The next music is the caller's
    // choice.
    void close();

  private:
    void onBeginWinLoseAnimation(bool win);
    void onBtnExitClicked();

    std::shared_ptr<GpuFightPanel> scene_;
    double lastSkipPress_ = -1;
};

}  // namespace talvek
