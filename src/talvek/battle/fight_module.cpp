#include "talvek/battle/fight_module.h"

#include "talvek/battle/battle_gains.h"
#include "talvek/battle/battle_list_module.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/battle/scene/gpu_fight_panel.h"
#include "talvek/bonus/bonus_module.h"
#include "talvek/bonus/cumulative_login_reward_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/display/control/list_item.h"
#include "talvek/core/util/look_up.h"
#include "talvek/friend/friends_module.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/guide/guide_data.h"
#include "talvek/guide/guide_module.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/battle.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/platform/umeng_manger_shell.h"
#include "talvek/pvp/temple/temple_blood_module.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/tactical/reinforcement_data.h"
#include "talvek/tactical/tactical_module.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/battle/battle_list_ui_data.h"
#include "talvek/ui/fight/panel_fight_result.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/ui_main_bottom.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

constexpr double resultMusicDelay = 1000;
// The kinds of bonus that a battle can bring within reach.
constexpr int32_t levelBonuses = 2, normalChapterBonuses = 3, heroChapterBonuses = 4;

// The boss speaks in the first wave in which he stands.
std::optional<FightBossWords> readBossWords(const InstanceData& design, int32_t wave) {
    if (design.bossID.empty() || design.bossWords.empty()) return std::nullopt;
    for (int32_t each = 0; each < std::ssize(design.monsterGroups); ++each) {
        const auto group = design.readMonsterGroupData(each);
        if (!group) Utility::debugStatic("FightModule", "A wave of " + design.id + " has no monsters");
        if (!group || !group->contains(design.bossID)) continue;
        if (each == wave) return FightBossWords{design.bossID, design.bossWords};
        break;
    }
    return std::nullopt;
}

std::string refusalText(int32_t status) {
    const auto& texts = StringTable::inst();
    switch (status) {
        case SBattleStart::FAIL_NOT_ENOUGH_COUNT:
            return texts.getStr(StringTable::BATTLE_ERROR_CODE_NOT_ENOUGH_TIMES);
        case SBattleStart::FAIL_NOT_ENOUGH_ENERGY:
            return texts.getStr(StringTable::BATTLE_ERROR_CODE_NOT_ENOUGH_ENERGY);
        default:
            return texts.getStr(StringTable::CONFIRM_ERROR_MSG_UNDEFINED) + std::to_string(status);
    }
}

}  // namespace

TALVEK_MODULE(FightModule)

FightModule::FightModule() {
    addCallback(UiConstant::EVENT_PANEL_BATTEL_ENTER_FIGHT, &FightModule::onUIEnterFight);
    addCallback(PanelFightResult::EVENT_PANEL_FIGHT_RESULT_CLICK_HIDE, &FightModule::onResultTapped);
    addCallback(PanelFightResult::EVENT_PANEL_FIGHT_RESULT_CLICK_CONFIRM_ADD_FRIEND,
                &FightModule::onAddFriend);
    addCallback(PanelFightResult::EVENT_PANEL_FIGHT_RESULT_CLICK_CANCEL_ADD_FRIEND,
                &FightModule::showBattleList);
    addCallback(MessageType::S_BATTLE_START, &FightModule::onBattleStart);
    addCallback(MessageType::S_BATTLE_SEQUENCE, &FightModule::onBattleSequence);
    addCallback(MessageType::S_BATTLE_UNLOCK_INSTANCE, &FightModule::onUnlock);
    addCallback(MessageType::S_BUY_ACTIVITY_INSTANCE_TIMES_RESPONSE, &FightModule::onTryBought);
}

void FightModule::setBattle(int32_t instType, const std::string& chapterId, const std::string& instId) {
    instType_ = instType;
    chapterId_ = chapterId;
    instId_ = instId;
}

std::shared_ptr<const InstanceGroupBaseData> FightModule::readChapter() const {
    return InstanceManager::instance().readInstanceGroupData(chapterId_, instType_);
}

std::shared_ptr<const InstanceData> FightModule::readStage(const std::string& instId) const {
    const auto chapter = readChapter();
    auto design = chapter ? chapter->readInstanceData(instId) : nullptr;
    if (!design) Utility::debug(*this, "There is no stage " + instId + " in " + chapterId_);
    return design;
}

bool FightModule::skipsScene() const {
    return fightMode == PanelTactical::FIGHT_MODE_SKIP;
}

// ---------------------------------------------------------------- before the battle

void FightModule::onUIEnterFight(const ListItemEvent& event) {
    const auto row = event.data<BattleSubListItemUiData>();
    const auto design = row ? readStage(row->dataId) : nullptr;
    auto& dialogs = ConfirmModule::instance();
    if (!design || dialogs.energyNotEnough(design->energyRequired) ||
        dialogs.heroBagFull(UiConstant::PANEL_BATTLE) || dialogs.equipBagFull(UiConstant::PANEL_BATTLE)) {
        return;
    }
    instId_ = row->dataId;
    battleName_ = readChapter()->name + "/" + design->name;
    auto& tactics = TacticalModule::instance();
    if (User::instance().level >= lookUp(GuideManager::instance().mapOpenLevel, "GUIDE_FRIEND")) {
        tactics.showPanelReinforcement(battleName_, chapterId_, instId_, instType_);
    } else {
        tactics.showPanelTactical(battleName_, chapterId_, instId_, instType_);
    }
}

// Without a try and without a purchase left, it is the server that says so.
void FightModule::sendNewBattleMsg() {
    User& user = User::instance();
    const auto design = readStage(instId_);
    const auto progress = user.readInstance(chapterId_, instId_, instType_);
    if (!design || progress->getCountRemining() > 0 ||
        progress->userBuyActivityTimes >=
            design->maxBuyActivityTime + progress->getInstAddTime(user.vipLevel)) {
        return requestBattle();
    }
    auto offer =
        ConfirmUiData::ofTexts(StringTable::BUY_ACTIVITY_TIME_TITLE, StringTable::BUY_ACTIVITY_TIME_CONTENT);
    offer.cash = -design->activityTimeCost;
    offer.yesCallBack = {this, &FightModule::buyTry};
    offer.backCallBack = {this, &FightModule::onBackButton};
    ConfirmModule::instance().showConfirmPanel(offer);
}

void FightModule::buyTry() {
    CBuyActivityTimes request;
    request.chapterID = chapterId_;
    request.instanceID = instId_;
    request.instType = instType_;
    NetMessageHelper::sendMsg(request);
    TacticalModule::instance().showPanelReinforcement(battleName_, chapterId_, instId_, instType_);
}

void FightModule::onTryBought(const SBuyActivityTimes& answer) {
    if (answer.status == SBuyActivityTimes::BUT_ACTIVITY_INSTANCE_SUCCESS) {
        User& user = User::instance();
        user.readInstance(answer.chapterID, answer.instanceID, answer.instType)->userBuyActivityTimes =
            answer.userBuyActivityTime;
        user.setCash(answer.cost, Constant::CHANGE_CASH_TYPE_BUYACTIVITYTIME);
        BattleListModule::instance().refreshActivityInstanceList(answer.instType, answer.chapterID);
        return requestBattle();
    }
    const bool isTooPoor = answer.status == SBuyActivityTimes::FAIL_CASH_NOT_ENOUGH;
    if (!isTooPoor && answer.status != SBuyActivityTimes::MAX_ACTIVITY_TIME_NOT_ENOUGH) return;
    auto refusal =
        ConfirmUiData::ofTexts(StringTable::BUY_ACTIVITY_TIME_TITLE,
                               isTooPoor ? StringTable::BUY_ACTIVITY_TIME_ERROR_CODE_NOT_ENOUGH_CASH
                                         : StringTable::BUY_ACTIVITY_TIME_ERROR_TIME_NOT_ENOUGH);
    refusal.backCallBack = {this, &FightModule::onBackButton};
    ConfirmModule::instance().showConfirmPanel(refusal);
}

void FightModule::onBackButton() {
    TacticalModule::instance().bStartClicked = false;
}

// ---------------------------------------------------------------- the waves

void FightModule::requestBattle() {
    hasUnlocked_ = false;
    sendWaveRequest();
}

void FightModule::onUINewWave() {
    if (std::exchange(isNewWaveSent_, true))
        return Utility::debug(*this, "The next wave is asked for already");
    sendWaveRequest();
}

// The server counts the waves. Without the scene, one wait lasts through all of them.
void FightModule::sendWaveRequest() {
    CNewBattle request;
    request.chapterID = chapterId_;
    request.instanceID = instId_;
    request.instType = instType_;
    NetMessageHelper::sendMsg(request);
    if (watchDog_) return;
    watchDog_ = NetMessageHelper::startConnectWatchDog(NetMessageHelper::overlayDelay,
                                                       {this, &FightModule::onUnanswered});
}

// No wave is being played then, so the next login asks for one again.
void FightModule::onUnanswered() {
    watchDog_ = 0;
    isNewWaveSent_ = isFightPlaying_ = false;
    if (!isInFight_) FightScreen::instance().close();
}

void FightModule::onBattleStart(const SBattleStart& start) {
    isNewWaveSent_ = false;
    if (start.status != SBattleStart::BATTLE_START_SUCCESS) return onRefused(start.status);
    isFightPlaying_ = true;
    // What an abandoned battle has left behind isn't this one's.
    if (start.currentWave == 0) User::instance().dropCache.clear();
    if (!isInFight_) result_.reset();
    if (skipsScene()) return;

    auto& screen = FightScreen::instance();
    auto& scene = isInFight_ && screen.scene() ? *screen.scene() : screen.createScene();
    screen.cbLeft = {this, &FightModule::onLeft};
    scene.cbNextWave = {this, &FightModule::onUINewWave};
    scene.cbWaveFinished = {this, &FightModule::onWaveFinished};
    scene.cbFightEnds = {this, "fight ends", [this](bool) { onUIFightEnds(); }};
    const auto design = instType_ != InstanceManager::INSTANCE_TYPE_ACTIVITY ? readStage(instId_) : nullptr;
    scene.bossWords = design ? readBossWords(*design, start.currentWave) : std::nullopt;
    scene.showNextWaveBtn = fightMode == PanelTactical::FIGHT_MODE_NORMAL;
    scene.initFight(start, instType_, {this, &FightModule::onPanelReady}, {}, start.totalWave);
}

void FightModule::onRefused(int32_t status) {
    NetMessageHelper::removeConnectWatchDog(std::exchange(watchDog_, 0));
    isFightPlaying_ = false;
    onBackButton();
    if (isInFight_) abandonFight();
    ConfirmModule::instance().showSimpleConfirmPanel(
        StringTable::inst().getStr(StringTable::CONFIRM_TITLE_ERROR), refusalText(status));
}

void FightModule::onBattleSequence(const SBattleSequence& wave) {
    if (!result_) result_.emplace();
    noteReinforcement(wave.reinforcementId);
    bookWave(wave, *result_);
    if (!wave.bWin) {
        UmengMangerShell::instance().failLevel(chapterId_ + "_" + instId_);
    } else if (wave.isLastGroup) {
        recordVictory(wave.rank);
    }
    processAutoCombat(wave);
}

void FightModule::noteReinforcement(const std::string& lenderId) {
    reinforcementGameTag_.clear();
    const auto offer =
        lenderId.empty() ? nullptr : ReinforcementManger::instance().removeReinforcement(lenderId);
    if (!offer) return;
    result_->friendHero = offer->heroLeader->readHeroUiData();
    result_->friendName = offer->name;
    result_->friendType = offer->type;
    reinforcementGameTag_ = offer->gamerTag;
}

void FightModule::recordVictory(int32_t rank) {
    if (const auto design = readStage(instId_)) result_->battleName = design->name;
    auto& bonuses = BonusModule::instance();
    if (result_->lvupLevel > 0) bonuses.updateBonusState(levelBonuses);
    const auto progress = User::instance().readInstance(chapterId_, instId_, instType_);
    ++progress->countUsed;
    progress->rank = rank;
    if (instType_ == InstanceManager::INSTANCE_TYPE_NORMAL)
        bonuses.updateBonusState(normalChapterBonuses, chapterId_);
    if (instType_ == InstanceManager::INSTANCE_TYPE_HERO)
        bonuses.updateBonusState(heroChapterBonuses, chapterId_);
    UmengMangerShell::instance().finishLevel(chapterId_ + "_" + instId_);
}

void FightModule::processAutoCombat(const SBattleSequence& wave) {
    using Overlay = NetMessageHelper::Overlay;
    const bool goesOn = wave.bWin && !wave.isLastGroup;
    if (skipsScene() && goesOn) return onUINewWave();

    auto* scene = skipsScene() ? nullptr : FightScreen::instance().scene();
    const bool isSceneLoading = scene && !isInFight_;
    NetMessageHelper::removeConnectWatchDog(std::exchange(watchDog_, 0),
                                            isSceneLoading ? Overlay::keep : Overlay::hide);
    if (scene) return scene->processFightSequence(wave);
    onBackButton();
    if (!goesOn) onUIFightEnds();
}

void FightModule::onUnlock(const SUnlockInst& notice) {
    User::instance().unlockInst(notice.chapterDataId, notice.instDataId, notice.instType);
    hasUnlocked_ = true;
}

// ---------------------------------------------------------------- the scene

void FightModule::onPanelReady() {
    FightScreen::instance().show();
    if (!watchDog_) UIMain::instance().hideConnectingAnimation();
    isInFight_ = true;
    onBackButton();
}

void FightModule::onWaveFinished() {
    isFightPlaying_ = false;
    if (fightMode == PanelTactical::FIGHT_MODE_AUTO) onUINewWave();
}

void FightModule::onUIFightEnds() {
    FightScreen::instance().close();
    isInFight_ = isFightPlaying_ = false;
    PanelFightResult::showResult(result_.value_or(FightResultData()));
    SoundManager::instance().delayPlay(SoundManager::MUSIC_RESULT, resultMusicDelay, true);
}

void FightModule::onLeft() {
    isInFight_ = isFightPlaying_ = isNewWaveSent_ = false;
    if (watchDog_) NetMessageHelper::removeConnectWatchDog(std::exchange(watchDog_, 0));
}

void FightModule::forceLeaveFight() {
    FightScreen::instance().leave();
}

void FightModule::abandonFight() {
    forceLeaveFight();
    result_.reset();
    showBattleList();
    if (std::exchange(editorDataUpdateTag_, false)) LoginModule::instance().askToLogInAgain();
}

bool FightModule::resumeBattle(const SUserInfo& player) {
    const auto progress =
        player.unfinishedChapterIdx == -1 || player.unfinishedInstIdx == -1
            ? nullptr
            : User::instance().readInstanceByIdx(player.unfinishedChapterIdx, player.unfinishedInstIdx,
                                                 player.lastInstType);
    if (!progress) {
        if (awaitsWave()) abandonFight();  // the server has ended it, and its last answer was lost
        return false;
    }
    // In the middle of a battle, what lies behind it stays as it is, and so does the tutorial.
    if (!isInFight_) {
        if (const auto bar = UIMain::instance().getPanel<UIMainBottom>(UiConstant::UIMAIN_BOTTOM))
            bar->onBtnBattleClicked();
        BattleListModule::instance().setInstType(progress->instType);
    }
    setBattle(progress->instType, progress->chapterDataId, progress->dataId);
    sendNewBattleMsg();
    return true;
}

void FightModule::refreshByReconnect() {
    if (isInFight_) return;
    result_.reset();
    editorDataUpdateTag_ = false;  // this login has brought the new data
}

// ---------------------------------------------------------------- after the battle

void FightModule::onResultTapped() {
    GuideModule::instance().showGuideStepS01();
    if (!reinforcementGameTag_.empty() && result_ &&
        result_->friendType != Constant::REINFORCEMENT_TYPE_FRIEND && !isTempleModule) {
        UIMain::instance()
            .getClientPanel<PanelFightResult>(UiConstant::PANEL_FIGHT_RESULT)
            .playAddFriendAni();
    } else if (std::exchange(isTempleModule, false)) {
        return TempleBloodModule::instance().initRequest();
    } else {
        showBattleList();
    }
    if (std::exchange(editorDataUpdateTag_, false)) LoginModule::instance().askToLogInAgain();
    auto& loginGifts = CumulativeLoginRewardModule::instance();
    if (loginGifts.showPanelStatus) loginGifts.onUserChangeExp();
}

void FightModule::onAddFriend() {
    FriendsModule::instance().addFriendRequest(reinforcementGameTag_, {this, &FightModule::showBattleList});
}

// From a chapter's last stage, the way leads on to the chapter that it has opened.
void FightModule::showBattleList() {
    using ReturnTo = BattleListModule::ReturnTo;
    const auto chapter = readChapter();
    const bool hasOpenedChapter =
        result_ && result_->isWin && hasUnlocked_ && chapter && chapter->readLastInstanceId() == instId_;
    result_.reset();
    UIMain::instance().showPanel(UiConstant::PANEL_BATTLE, UIMain::Bars::both);
    BattleListModule::instance().endBattle(chapterId_,
                                           hasOpenedChapter ? ReturnTo::chapters : ReturnTo::stages);
    SoundManager::instance().stopDelayPlay(SoundManager::MUSIC_RESULT);
    SoundManager::instance().play(SoundManager::MUSIC_BG, true);
    GuideModule::instance().showGuideStepS03();
}

}  // namespace talvek
