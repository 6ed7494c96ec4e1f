#include "talvek/battle/fight_screen.h"

#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/battle/scene/gpu_fight_panel.h"
#include "talvek/battle/scene/res_initializer.h"
#include "talvek/confirm/confirm_module.h"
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

GpuFightPanel& FightScreen::createScene() {
    close();
    cbLeft = {};
    const auto& gpu = GpuMain::instance();
    scene_ = stage::make<GpuFightPanel>(gpu.deviceWidth, gpu.deviceHeight);
    scene_->setScale(gpu.scaleFactor);
    scene_->skipRule = SkipRule::ofPlayer();
    scene_->cbBeginWinLoseAnimation = {this, &FightScreen::onBeginWinLoseAnimation};
    scene_->cbSkipPressed = {this, &FightScreen::onBtnExitClicked};
    lastSkipPress_ = -1;
    return *scene_;
}

bool FightScreen::isShown() const {
    return scene_ && scene_->onStage();
}

void FightScreen::show() {
    if (!scene_) return;
    auto& stage = stage::World::current().get<stage::Stage>();
    stage.setFrameRate(ResInitializer::instance().frameRate());
    stage.setKeepsAwake(true);
    stage.scene()->addChild(scene_);
    GpuMain::instance().bg->setVisible(false);
    UIMain::instance().hideAllChildren();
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

void FightScreen::leave() {
    if (!isOn()) return;
    close();
    GameMain::instance().platformManager().showGameBar();
    SoundManager::instance().stop(SoundManager::MUSIC_FIGHT);
    SoundManager::instance().play(SoundManager::MUSIC_BG, true);
    std::exchange(cbLeft, {})();
}

void FightScreen::close() {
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
