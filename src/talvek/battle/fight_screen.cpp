/*
 * Carries one fight at a time from the request until the screen is given back. `ask` sends the
 * request and starts a watch dog; `showFight` or `showWave` prepares a scene, `playWave` hands it
 * the sequence and ends the wait, and the scene calls `show` once it is ready. `phase_` records
 * how far this has come and decides which calls still count. Whatever the outcome, it goes through
 * `end`, which clears up before it tells `ended_`.
 */
#include "talvek/battle/fight_screen.h"

#include "stage/awaited_pictures.h"
#include "stage/errors.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/battle/scene/gpu_fight_panel.h"
#include "talvek/battle/scene/res_initializer.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/game_main.h"
#include "talvek/game/game_util.h"
#include "talvek/gpu_main.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

FightScreen& FightScreen::instance() {
    return stage::World::current().get<FightScreen>();
}

// ---------------------------------------------------------------- the request

// Each wave of a battle that isn't shown has a wait of its own, under the same overlay.
void FightScreen::ask(std::shared_ptr<const NetMessage> request, Kind kind, Ended ended) {
    // A battle without a scene may ask again at any time; with one, only between two waves. A
    // rejected call changes nothing: `ended_` and the running wait stay those of the fight that is
    // on.
    if (scene_ && phase_ != Phase::betweenWaves)
        return Utility::debug(*this, "The fight that is on has to end first");
    phase_ = Phase::askedFor;
    kind_ = kind;
    ended_ = std::move(ended);
    isServerSilent_ = false;
    GameMain::instance().link().sendMsg(std::move(request));
    endWait(NetMessageHelper::Overlay::keep);
    const double delay = kind == Kind::campaign ? NetMessageHelper::overlayDelay : 0;
    watchDog_ = NetMessageHelper::startConnectWatchDog(delay, {this, &FightScreen::onUnanswered});
}

void FightScreen::refuse() {
    // Once `createScene` has moved the phase on to `loading`, a late refusal has no effect.
    if (phase_ == Phase::askedFor) end(Ending::refused);
}

// On the scene the player can try again. Usually the next login does it for him.
void FightScreen::onUnanswered() {
    // The watch dog has fired, so its handle is cleared here and `endWait` finds nothing left to
    // remove.
    isServerSilent_ = NetMessageHelper::hasTimedOut(std::exchange(watchDog_, 0));
    if (!isShown()) return end(Ending::unanswered);
    phase_ = Phase::betweenWaves;
    scene_->offerNextWave();
}

void FightScreen::endWait(NetMessageHelper::Overlay overlay) {
    if (watchDog_) NetMessageHelper::removeConnectWatchDog(std::exchange(watchDog_, 0), overlay);
}

// ---------------------------------------------------------------- what is shown

void FightScreen::showFight(const SBattleStart& start, const SBattleSequence& sequence,
                            const SkipRule& skipRule, Ended ended) {
    // A single fight that isn't on the stage yet is not left: this may be its answer, and `leave`
    // would report it as `left`. Its watch dog runs on until `playWave`.
    if (isShown() || isOn(Kind::campaign)) leave();
    kind_ = Kind::single;
    ended_ = std::move(ended);
    GpuFightPanel& scene = createScene();
    scene.skipRule = skipRule;
    scene.initFight(start, -1, {this, &FightScreen::show}, FightBackground::DEFAULT, 1);
    playWave(sequence);
}

void FightScreen::showWave(const SBattleStart& start, const Staging& staging) {
    GpuFightPanel& scene = isShown() ? *scene_ : createScene();
    scene.bossWords = staging.bossWords;
    scene.showNextWaveBtn = !staging.goesOnByItself;
    scene.cbNextWave = staging.nextWave;
    scene.cbWaveFinished = {this, "wave won", [this, staging] { onWaveWon(staging); }};
    // A scene on the stage plays from here on; a new one stays in `loading` until `show`.
    if (isShown()) phase_ = Phase::playing;
    scene.initFight(start, staging.instType, {this, &FightScreen::show}, {}, start.totalWave);
}

void FightScreen::playWave(const SBattleSequence& sequence) {
    if (!scene_) return;
    // With a new scene the overlay stays up until `show` takes it down. From the second wave on
    // the scene is already there, and the overlay goes at once. When no wait is running, neither
    // happens.
    coversLoading_ = watchDog_ && !isShown();
    endWait(coversLoading_ ? NetMessageHelper::Overlay::keep : NetMessageHelper::Overlay::hide);
    scene_->processFightSequence(sequence);
}

void FightScreen::onWaveWon(const Staging& staging) {
    // The phase has to change first: `nextWave` may call `ask`, which turns a request down while
    // the scene is still playing.
    phase_ = Phase::betweenWaves;
    if (staging.goesOnByItself) staging.nextWave();
}

// ---------------------------------------------------------------- the scene

GpuFightPanel& FightScreen::createScene() {
    closeScene();
    phase_ = Phase::loading;
    const auto& gpu = GpuMain::instance();
    scene_ = stage::make<GpuFightPanel>(gpu.deviceWidth, gpu.deviceHeight);
    scene_->setScale(gpu.scaleFactor);
    scene_->skipRule = SkipRule::ofPlayer();
    scene_->cbBeginWinLoseAnimation = {this, &FightScreen::onBeginWinLoseAnimation};
    scene_->cbSkipPressed = {this, &FightScreen::onBtnExitClicked};
    scene_->cbFightEnds = {this, "fight ends", [this](bool) { end(Ending::shown); }};
    lastSkipPress_ = -1;
    return *scene_;
}

bool FightScreen::isShown() const {
    return scene_ && scene_->onStage();
}

void FightScreen::show() {
    if (!scene_) return;
    phase_ = Phase::playing;
    auto& stage = stage::World::current().get<stage::Stage>();
    stage.setFrameRate(ResInitializer::instance().frameRate());
    stage.setKeepsAwake(true);
    stage.scene()->addChild(scene_);
    stage::World::current().get<stage::AwaitedPictures>().await(1000);
    GpuMain::instance().bg->setVisible(false);
    UIMain::instance().hideAllChildren();
    if (std::exchange(coversLoading_, false)) UIMain::instance().hideConnectingAnimation();
    SoundManager::instance().stop(SoundManager::MUSIC_BG);
    SoundManager::instance().play(SoundManager::MUSIC_FIGHT, true);
    GameMain::instance().platformManager().hideGameBar();
}

void FightScreen::onBeginWinLoseAnimation(bool win) {
    SoundManager::instance().stop(SoundManager::MUSIC_FIGHT);
    GameMain::instance().platformManager().showGameBar();
    SoundManager::instance().play(win ? SoundManager::MUSIC_WIN : SoundManager::MUSIC_FAIL);
}

void FightScreen::onBtnExitClicked() {
    constexpr double leastInterval = 3000;  // milliseconds
    if (!GameUtil::checkTime(lastSkipPress_, leastInterval)) return;
    const SkipRule& rule = scene_->skipRule;
    if (rule.skipAniEnabled) return scene_->skip();
    ConfirmModule::instance().showFastConfirmPanel(
        StringTable::inst().getStr(StringTable::VIP_MSG_SKIP_FIGHT_ANI, {{"[$level]", rule.skipAniLevel}}));
}

// ---------------------------------------------------------------- the end

void FightScreen::whenOver(stage::Callback<void()> draw) {
    isOn() ? over_.add(std::move(draw)) : draw();
}

// Whoever is told may start the next fight at once.
void FightScreen::end(Ending ending) {
    if (!isOn()) return;
    const bool wasShown = isShown();
    // Set before anyone is told: a nested call of `end` then returns at once, and `whenOver` draws
    // directly.
    phase_ = Phase::off;
    endWait(NetMessageHelper::Overlay::hide);
    if (std::exchange(coversLoading_, false)) UIMain::instance().hideConnectingAnimation();
    closeScene();
    if (wasShown && ending != Ending::shown) {
        SoundManager::instance().stop(SoundManager::MUSIC_FIGHT);
        GameMain::instance().platformManager().showGameBar();
    }
    // A campaign battle played to its outcome keeps the music of its result; one left early, or a
    // single fight, gets the background music back. If the scene was never shown, the music wasn't
    // switched and nothing is restored.
    const bool hasResultMusic = kind_ == Kind::campaign && ending == Ending::shown;
    if (wasShown && !hasResultMusic) SoundManager::instance().play(SoundManager::MUSIC_BG, true);
    // A page that can't be drawn must not cost the fight its result.
    const auto drawPages = [this] { std::exchange(over_, {})(); };
    stage::World::current().get<stage::Errors>().guard("what a fight has changed", drawPages);
    // Taken out of the member before the call, as the callback may start a fight that stores its
    // own in `ended_`.
    std::exchange(ended_, {})(ending);
}

void FightScreen::closeScene() {
    // Undoes what `show` has switched, so only for a scene on the stage; one still loading is just
    // removed and disposed of. Music and game bar are left to `end`.
    if (isShown()) {
        auto& stage = stage::World::current().get<stage::Stage>();
        stage.setFrameRate(ResInitializer::FULL_FRAME_RATE);
        stage.setKeepsAwake(false);
        GpuMain::instance().bg->setVisible(true);
        UIMain::instance().reDisplayAllChildren();
    }
    if (const auto scene = std::exchange(scene_, nullptr)) {
        scene->removeFromParent();
        scene->dispose();
    }
}

}  // namespace talvek
