#include "talvek/battle/common_fight_module.h"

#include "stage/world.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/battle/scene/gpu_fight_panel.h"
#include "talvek/sound/sound_manager.h"

namespace talvek {

CommonFightModule& CommonFightModule::instance() {
    return stage::World::current().get<CommonFightModule>();
}

NetMessageHelper::WatchDog CommonFightModule::showLoadingBar() {
    return watchDog_ = NetMessageHelper::startConnectWatchDog(0);
}

void CommonFightModule::enterFight(const Lineup& attackers, const Lineup& enemies, bool bWin,
                                   const std::vector<std::shared_ptr<SBattleResultInfo>>& sequence,
                                   const std::vector<std::shared_ptr<SBattleLeaderSkillInfo>>& leaderSequence,
                                   int32_t maxRound, const SkipRule& skipRule) {
    SBattleStart start;
    start.heros = attackers;
    start.monsters = enemies;
    SBattleSequence wave;
    wave.bWin = bWin;
    wave.isLastGroup = true;
    wave.sequence = sequence;
    wave.leaderSequence = leaderSequence;
    wave.maxRound = maxRound;

    GpuFightPanel& scene = FightScreen::instance().createScene();
    scene.skipRule = skipRule;
    FightScreen::instance().cbLeft = {this, &CommonFightModule::onLeft};
    scene.cbFightEnds = {this, &CommonFightModule::onFightEnds};
    scene.initFight(start, -1, {this, &CommonFightModule::onPanelReady}, FightBackground::DEFAULT, 1);
    scene.processFightSequence(wave);
}

void CommonFightModule::onPanelReady() {
    FightScreen::instance().show();
    if (watchDog_) NetMessageHelper::removeConnectWatchDog(std::exchange(watchDog_, 0));
}

void CommonFightModule::onLeft() {
    cbFinished = {};
    if (watchDog_) NetMessageHelper::removeConnectWatchDog(std::exchange(watchDog_, 0));
}

// The callback is taken first, because it may start the next fight.
void CommonFightModule::onFightEnds() {
    FightScreen::instance().close();
    SoundManager::instance().play(SoundManager::MUSIC_BG, true);
    std::exchange(cbFinished, {})();
}

}  // namespace talvek
