/*
 * Runs a campaign battle from the tap on a stage to the return to the lists. requestBattle sets
 * the stage and requestWave asks the server for one wave at a time; onBattleStart then prepares
 * the scene and onBattleSequence books the wave's outcome into result_ before it is played or
 * skipped. The start has to be handled before its sequence, because the first wave's start clears
 * result_. stage_ is the battle that was asked for last, unfinished_ the one that the server still
 * holds open, and a login resumes from the latter.
 */
#include "talvek/battle/fight_module.h"

#include <algorithm>

#include "stage/world.h"
#include "talvek/battle/battle_gains.h"
#include "talvek/battle/battle_list_module.h"
#include "talvek/battle/instance.h"
#include "talvek/bonus/bonus_module.h"
#include "talvek/bonus/cumulative_login_reward_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/display/control/list_item.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/friend/friends_module.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/guide/guide_data.h"
#include "talvek/guide/guide_module.h"
#include "talvek/hero/hero.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/battle.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/platform/umeng_manger_shell.h"
#include "talvek/pvp/temple/temple_blood_module.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/tactical/reinforcement_data.h"
#include "talvek/tactical/tactical_module.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/battle/battle_list_ui_data.h"
#include "talvek/ui/fight/panel_fight_result.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/ui_main_bottom.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

namespace {

constexpr double resultMusicDelay = 1000;
// The kinds of bonus that a battle can bring within reach.
constexpr int32_t levelBonuses = 2, normalChapterBonuses = 3, heroChapterBonuses = 4;

// The boss speaks in the first wave in which he stands.
std::optional<FightBossWords> readBossWords(const InstanceData& design, int32_t wave) {
    if (design.bossID.empty() || design.bossWords.empty()) return std::nullopt;
    // Waves count from 0. With the boss in waves 1 and 2, a call for wave 1 returns his words,
    // while one for wave 2 stops at wave 1 and returns nothing.
    for (int32_t each = 0; each < std::ssize(design.monsterGroups); ++each) {
        const auto group = design.readMonsterGroupData(each);
        if (!group) Utility::warnStatic("FightModule", "A wave of " + design.id + " has no monsters");
        if (!group || !group->contains(design.bossID)) continue;
        if (each == wave) return FightBossWords{design.bossID, design.bossWords};
        break;
    }
    return std::nullopt;
}

std::string refusalText(int32_t status, const CampaignStage& stage) {
    const auto& texts = StringTable::inst();
    // An event can close while the player prepares, so this reason goes before whatever status the
    // server gave.
    if (stage.hasClosed()) return texts.getStr(StringTable::LAST_BLOOD_ERROR_CODE_EVENT_CLOSED);
    switch (status) {
        case SBattleStart::FAIL_NOT_ENOUGH_COUNT:
            return texts.getStr(StringTable::BATTLE_ERROR_CODE_NOT_ENOUGH_TIMES);
        case SBattleStart::FAIL_NOT_ENOUGH_ENERGY:
            return texts.getStr(StringTable::BATTLE_ERROR_CODE_NOT_ENOUGH_ENERGY);
        default:
            return joinWords(
                {texts.getStr(StringTable::CONFIRM_ERROR_MSG_UNDEFINED), std::to_string(status)});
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
    stage::World::current().get<UserNotices>().loggedIn.add({this, &FightModule::refreshByReconnect},
                                                            UserNotices::BATTLE);
}

bool FightModule::skipsScene() const {
    return fightMode == PanelTactical::FIGHT_MODE_SKIP;
}

// ---------------------------------------------------------------- before the battle

void FightModule::onUIEnterFight(const ListItemEvent& event) {
    const auto row = event.data<BattleSubListItemUiData>();
    const auto stage = row ? BattleListModule::instance().openStage(row->dataId) : CampaignStage();
    // A tap without row data leaves an empty stage, which hasClosed() reports as open and which
    // has no design, so the tap ends quietly below.
    const auto design = row ? stage.readDesign() : nullptr;
    auto& dialogs = ConfirmModule::instance();
    if (stage.hasClosed()) {
        BattleListModule::instance().showEventList();
        return dialogs.tell(StringTable::CONFIRM_TITLE_ERROR,
                            StringTable::LAST_BLOOD_ERROR_CODE_EVENT_CLOSED);
    }
    // Tested from left to right: the design is known to exist before its energy is read, and once
    // one check holds the later ones aren't made. The unfinished stage skips the energy check, as
    // it is a battle being continued.
    if (!design || (stage != unfinished_ && dialogs.energyNotEnough(design->energyRequired)) ||
        dialogs.heroBagFull(UiConstant::PANEL_BATTLE) || dialogs.equipBagFull(UiConstant::PANEL_BATTLE)) {
        return;
    }
    if (User::instance().level >= lookUp(GuideManager::instance().mapOpenLevel, "GUIDE_FRIEND")) {
        TacticalModule::instance().showPanelReinforcement(stage);
    } else {
        TacticalModule::instance().showPanelTactical(stage);
    }
}

// Without a try and without a purchase left, it is the server that says so.
void FightModule::sendNewBattleMsg(const CampaignStage& stage) {
    const auto design = stage.readDesign();
    const auto progress = stage.readProgress();
    // The offer appears only when no try is left and a purchase still is. With 2 by design and 1
    // for the VIP level, a player who has bought 2 gets it; after 3 bought the request goes
    // straight out.
    if (!design || progress->getCountRemining() > 0 ||
        progress->userBuyActivityTimes >=
            design->maxBuyActivityTime + progress->getInstAddTime(User::instance().vipLevel)) {
        return requestBattle(stage);
    }
    auto offer =
        ConfirmUiData::ofTexts(StringTable::BUY_ACTIVITY_TIME_TITLE, StringTable::BUY_ACTIVITY_TIME_CONTENT);
    offer.cash = -design->activityTimeCost;
    // The stage is captured by value, since the player answers after this method has returned.
    offer.yesCallBack = {this, "buy a try", [this, stage] { buyTry(stage); }};
    offer.backCallBack = {this, "keep the money", [] {}};
    ConfirmModule::instance().showConfirmPanel(offer);
}

// A day that has begun behind the offer has brought new tries.
void FightModule::buyTry(const CampaignStage& stage) {
    if (stage.readProgress()->getCountRemining() > 0) return requestBattle(stage);
    CBuyActivityTimes request;
    request.chapterID = stage.chapterId;
    request.instanceID = stage.instId;
    request.instType = stage.instType;
    // The battle isn't requested here: onTryBought does that once the server confirms the
    // purchase. Until then the player is back at the choice of a reinforcement.
    NetMessageHelper::sendMsg(request);
    TacticalModule::instance().showPanelReinforcement(stage);
}

void FightModule::onTryBought(const SBuyActivityTimes& answer) {
    if (answer.status == SBuyActivityTimes::BUT_ACTIVITY_INSTANCE_SUCCESS) {
        // Built from the answer and not from stage_, which still names the battle asked for before
        // this purchase.
        const CampaignStage stage{answer.instType, answer.chapterID, answer.instanceID};
        // Written before the list is drawn again, because its rows compute the remaining purchases
        // from this count.
        stage.readProgress()->userBuyActivityTimes = boundedCount(answer.userBuyActivityTime);
        User::instance().setCash(answer.cost, Constant::CHANGE_CASH_TYPE_BUYACTIVITYTIME);
        BattleListModule::instance().refreshActivityInstanceList(answer.instType, answer.chapterID);
        return requestBattle(stage);
    }
    const bool isTooPoor = answer.status == SBuyActivityTimes::FAIL_CASH_NOT_ENOUGH;
    // Only these two refusals are explained to the player; another status ends here without a
    // word.
    if (!isTooPoor && answer.status != SBuyActivityTimes::MAX_ACTIVITY_TIME_NOT_ENOUGH) return;
    auto refusal =
        ConfirmUiData::ofTexts(StringTable::BUY_ACTIVITY_TIME_TITLE,
                               isTooPoor ? StringTable::BUY_ACTIVITY_TIME_ERROR_CODE_NOT_ENOUGH_CASH
                                         : StringTable::BUY_ACTIVITY_TIME_ERROR_TIME_NOT_ENOUGH);
    refusal.backCallBack = {this, "stay", [] {}};
    ConfirmModule::instance().showConfirmPanel(refusal);
}

// ---------------------------------------------------------------- the waves

void FightModule::requestBattle(const CampaignStage& stage) {
    // Asking again for the same stage keeps the loot and the count of booked waves, so a battle
    // resumed in the middle goes on adding to them.
    if (stage != stage_) forgetLoot();
    stage_ = stage;
    hasWon_ = hasUnlocked_ = false;
    requestWave();
}

// The server counts the waves.
void FightModule::requestWave() {
    // Cleared for each wave, so that the mark which resumeBattle sets covers only the request made
    // by the login itself.
    isAskedByLogin_ = false;
    CNewBattle request;
    request.chapterID = stage_.chapterId;
    request.instanceID = stage_.instId;
    request.instType = stage_.instType;
    FightScreen::instance().ask(request, FightScreen::Kind::campaign, {this, &FightModule::onFightEnded});
}

// Handles the server's yes or no to a wave. The bookkeeping is done even if the player has left
// the scene; only the drawing depends on it.
void FightModule::onBattleStart(const SBattleStart& start) {
    auto& screen = FightScreen::instance();
    if (start.status != SBattleStart::BATTLE_START_SUCCESS) return onRefused(start.status);
    // From here the server holds the battle open, so a login may resume it until a lost or last
    // wave clears this.
    unfinished_ = stage_;
    // The first wave starts afresh even when the same stage is fought again, a case in which
    // requestBattle keeps the old loot.
    if (start.currentWave == 0) {
        forgetLoot();
        result_.reset();
    }
    // The wave's index counts from 0, so index 2 means that three waves have been fought.
    // recordVictory compares this with the waves booked here.
    wavesFought_ = boundedCount(start.currentWave) + 1;
    if (skipsScene() || !isInFight()) return;

    // Event stages get no boss words, and their design isn't even read.
    const bool mayHaveWords = stage_.instType != InstanceManager::INSTANCE_TYPE_ACTIVITY;
    const auto design = mayHaveWords ? stage_.readDesign() : nullptr;
    screen.showWave(start, {
                               .instType = stage_.instType,
                               .bossWords = design ? readBossWords(*design, start.currentWave) : std::nullopt,
                               .nextWave = {this, &FightModule::requestWave},
                               .goesOnByItself = fightMode == PanelTactical::FIGHT_MODE_AUTO,
                           });
}

// What an abandoned battle has left behind isn't the next one's.
void FightModule::forgetLoot() {
    User::instance().dropCache.clear();
    wavesBooked_ = 0;
}

void FightModule::onRefused(int32_t status) {
    if (unfinished_ == stage_) unfinished_ = {};
    // Read before refuse(), which may change it. The way back to the list is needed only if the
    // scene had already replaced the player's screen.
    const bool wasShown = FightScreen::instance().isShown();
    FightScreen::instance().refuse();
    if (wasShown) showBattleList();
    ConfirmUiData refusal;
    refusal.titleStr = StringTable::inst().getStr(StringTable::CONFIRM_TITLE_ERROR);
    refusal.txt01 = refusalText(status, stage_);
    refusal.yesCallBack = {this, &FightModule::askForNewData};
    ConfirmModule::instance().showConfirmPanel(refusal);
}

void FightModule::onBattleSequence(const SBattleSequence& wave) {
    // Empty after a first wave's start, and also when a battle is resumed after its result was
    // dropped. The later waves of a battle add to the same result.
    if (!result_) {
        result_.emplace();
        reinforcementId_.clear();
        reinforcementGameTag_.clear();
    }
    noteReinforcement(wave.reinforcementId);
    bookWave(wave, *result_);
    // Counted before recordVictory, which compares the number, and reset by forgetLoot only after
    // it.
    ++wavesBooked_;
    if (!wave.bWin) {
        UmengMangerShell::instance().failLevel(stage_.levelName());
    } else if (wave.isLastGroup) {
        recordVictory(wave.rank);
    }
    // A loss or the last wave ends the battle. A won wave in between leaves unfinished_ as it is,
    // so that a login can still continue.
    if (!wave.bWin || wave.isLastGroup) {
        unfinished_ = {};
        forgetLoot();
    }
    // Comes last, because in skip mode it asks for the next wave or ends the fight at once, and
    // the ending shows result_.
    processAutoCombat(wave);
}

// The server may name him in every wave. The first has used up his offer, but a login may have brought it
// back.
void FightModule::noteReinforcement(const std::string& lenderId) {
    if (lenderId.empty()) reinforcementGameTag_.clear();
    // The new id is stored while the old one is compared. If wave 0 names A, his offer is taken
    // and noted; when wave 1 names A again and he is no longer offered, the method returns and
    // keeps the tag from wave 0.
    const bool isNamedAgain = lenderId == std::exchange(reinforcementId_, lenderId);
    auto& offers = ReinforcementManger::instance();
    const bool isOffered = std::ranges::count(offers.reinforcements, lenderId, &ReinforcementDData::id) > 0;
    if (lenderId.empty() || (isNamedAgain && !isOffered)) return;
    const auto offer = offers.removeReinforcement(lenderId);
    if (!offer) return;
    result_->friendHero = offer->heroLeader->readHeroUiData();
    result_->friendName = offer->name;
    result_->friendType = offer->type;
    reinforcementGameTag_ = offer->gamerTag;
}

// Needs result_, which onBattleSequence has filled by then. It updates the player's own progress,
// so the lists show the new rank when they are next built.
void FightModule::recordVictory(int32_t rank) {
    hasWon_ = true;
    if (const auto design = stage_.readDesign()) result_->battleName = design->name;
    auto& bonuses = BonusModule::instance();
    if (result_->lvupLevel > 0) bonuses.updateBonusState(levelBonuses);
    const auto progress = stage_.readProgress();
    ++progress->countUsed;
    progress->rank = rank;
    if (stage_.instType == InstanceManager::INSTANCE_TYPE_NORMAL)
        bonuses.updateBonusState(normalChapterBonuses, stage_.chapterId);
    if (stage_.instType == InstanceManager::INSTANCE_TYPE_HERO)
        bonuses.updateBonusState(heroChapterBonuses, stage_.chapterId);
    UmengMangerShell::instance().finishLevel(stage_.levelName());
    // Differs when an earlier wave was never booked here. If the game is restarted after wave 0 of
    // three, only waves 1 and 2 are booked: 2 against 3 fought, and showBattleList logs in to
    // fetch the rest.
    lacksLoot_ = wavesBooked_ != wavesFought_;
}

// What comes after the player has left the battle is booked, but not shown.
void FightModule::processAutoCombat(const SBattleSequence& wave) {
    if (!isInFight()) return;
    // Skipping plays nothing: each won wave asks for the next one directly, and a loss or the last
    // wave goes to the result.
    if (!skipsScene()) return FightScreen::instance().playWave(wave);
    if (wave.bWin && !wave.isLastGroup) return requestWave();
    FightScreen::instance().skipToEnd();
}

void FightModule::onUnlock(const SUnlockInst& notice) {
    User::instance().unlockInst(notice.chapterDataId, notice.instDataId, notice.instType);
    // Only noted here. showBattleList uses it together with the victory, and requestBattle clears
    // it so that it can't count for the next battle.
    hasUnlocked_ = true;
}

// ---------------------------------------------------------------- the end, and the way on

bool FightModule::isInFight() const {
    return FightScreen::instance().isOn(FightScreen::Kind::campaign);
}

void FightModule::onFightEnded(FightScreen::Ending ending) {
    // Every other ending clears the mark, so resumeLostStart acts only on a request that got no
    // answer.
    isStartLost_ = ending == FightScreen::Ending::unanswered;
    if (ending != FightScreen::Ending::shown) return;
    // Otherwise a tap on this result could lead to the temple instead of the campaign's lists.
    isTempleModule = false;
    PanelFightResult::showResult(result_.value_or(FightResultData()));
    SoundManager::instance().delayPlay(SoundManager::MUSIC_RESULT, resultMusicDelay, true);
}

// Unlike abandonFight, this neither opens the list nor asks for a login, and it drops the marks
// that would bring a new login or a resumed start later. unfinished_ stays.
void FightModule::forceLeaveFight() {
    editorDataUpdateTag_ = isStartLost_ = false;
    FightScreen::instance().leave();
}

void FightModule::abandonFight() {
    FightScreen::instance().leave();
    result_.reset();
    showBattleList();
    askForNewData();
}

bool FightModule::awaitsWave() const {
    return isInFight() && FightScreen::instance().isBetweenWaves();
}

void FightModule::noteUnfinished(const SUserInfo& player) {
    unfinished_ = {};
    // Either index at -1 means that no battle is open. The others are positions in the player's
    // progress, so User has to hold that progress before this is called.
    if (player.unfinishedChapterIdx == -1 || player.unfinishedInstIdx == -1) return;
    const auto progress = User::instance().readInstanceByIdx(player.unfinishedChapterIdx,
                                                             player.unfinishedInstIdx, player.lastInstType);
    if (progress) unfinished_ = {progress->instType, progress->chapterDataId, progress->dataId};
}

bool FightModule::resumeLostStart() {
    // The mark is taken first, so it is used up even if nothing is resumed. The battle goes on
    // only if the server holds open the very stage that was asked for.
    return std::exchange(isStartLost_, false) && unfinished_ == stage_ && resumeBattle();
}

// Behind a scene that is shown nothing changes. The list is opened only when the battle is on, so that the
// tutorial is silent.
bool FightModule::resumeBattle() {
    // The last login has already repeated the request and the server is silent still. Giving up
    // here keeps logins and repeated requests from following each other without end.
    if (std::exchange(isAskedByLogin_, false) && FightScreen::instance().isServerSilent()) {
        abandonFight();
        return false;
    }
    if (unfinished_.isNone()) {
        if (awaitsWave()) abandonFight();  // the server has ended it, and its last answer was lost
        return false;
    }
    const CampaignStage stage = unfinished_;
    if (awaitsWave() && stage != stage_) FightScreen::instance().leave();
    GameMain::instance().link().clearMsgQueue();  // where a request for this wave may still be waiting
    requestBattle(stage);
    // Has to follow requestBattle, which clears the mark on its way through requestWave.
    isAskedByLogin_ = true;
    // Between two waves the scene stays and the next wave goes on in it. Otherwise the battle
    // screen is opened on the campaign of the resumed stage, so that the right list stands behind
    // the fight.
    if (!awaitsWave()) {
        if (const auto bar = UIMain::instance().getPanel<UIMainBottom>(UiConstant::UIMAIN_BOTTOM))
            bar->onBtnBattleClicked();
        BattleListModule::instance().setInstType(stage.instType);
    }
    return true;
}

void FightModule::refreshByReconnect() {
    // A fight in progress keeps its result, to which the coming waves still add.
    if (isInFight()) return;
    result_.reset();
    askForNewData();
}

void FightModule::askForNewData() {
    // The tag is cleared as it is read, so one mark leads to one login however many paths end
    // here.
    if (std::exchange(editorDataUpdateTag_, false)) LoginModule::instance().askToLogInAgain();
}

// ---------------------------------------------------------------- after the battle

void FightModule::onResultTapped() {
    GuideModule::instance().showGuideStepS01();
    // A helper who isn't a friend yet brings the offer to befriend him, and the list opens only
    // after the player's answer. The temple's flag is tested as well, so a helper left over from a
    // campaign battle isn't offered after a temple fight.
    if (!reinforcementGameTag_.empty() && result_ &&
        result_->friendType != Constant::REINFORCEMENT_TYPE_FRIEND && !isTempleModule) {
        Screen<PanelFightResult>(UiConstant::PANEL_FIGHT_RESULT).ensureOpen().playAddFriendAni();
    } else if (std::exchange(isTempleModule, false)) {
        return TempleBloodModule::instance().initRequest();
    } else {
        showBattleList();
    }
    askForNewData();
}

void FightModule::onAddFriend() {
    // The way back is handed over as the callback, while a refusal of the offer calls
    // showBattleList directly.
    FriendsModule::instance().addFriendRequest(reinforcementGameTag_, {this, &FightModule::showBattleList});
}

// From a chapter's last stage, the way leads on to the chapter that it has opened.
void FightModule::showBattleList() {
    using ReturnTo = BattleListModule::ReturnTo;
    const auto chapter = stage_.readChapter();
    // All conditions are needed: a win on the last stage without a notice of something unlocked
    // leads back to the stages, and so does an unlocking win on an earlier stage.
    const bool hasOpenedChapter =
        hasWon_ && hasUnlocked_ && chapter && chapter->readLastInstanceId() == stage_.instId;
    result_.reset();
    BattleListModule::instance().endBattle(stage_, hasOpenedChapter ? ReturnTo::chapters : ReturnTo::stages);
    // The result's music is started with a delay, so after a quick tap it may still be waiting and
    // would break into the background music.
    SoundManager::instance().stopDelayPlay(SoundManager::MUSIC_RESULT);
    SoundManager::instance().play(SoundManager::MUSIC_BG, true);
    GuideModule::instance().showGuideStepS03();
    // The server has granted what an earlier wave brought; a login tells it.
    if (std::exchange(lacksLoot_, false)) LoginModule::instance().connectServer();
    // Not before: they would hide the offer to befriend the helper.
    auto& loginGifts = CumulativeLoginRewardModule::instance();
    if (loginGifts.showPanelStatus) loginGifts.onUserChangeExp();
}

}  // namespace talvek
