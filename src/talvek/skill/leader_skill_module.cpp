/*
 * Carries the leader skill screen between player and server: clicks on the panel become requests,
 * and the answers change User and the page. A visit starts with showPanel, whose request is
 * answered in onUserData; then the player trains, picks a hero and puts the skill into a slot. Two
 * fields link these steps: unconfirmedSkillDataId_ is the trained skill that waits for a hero, and
 * currHeroId_, set in onHeroChosen, is the hero that learning and switching act on. Money, cash
 * and slots change locally when the server's answer arrives, not when the request goes out.
 */
#include "talvek/skill/leader_skill_module.h"

#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/artofwar/art_of_war_module.h"
#include "talvek/cardsbag/cards_bag_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/background_request.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_util.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/hero/hero.h"
#include "talvek/home/home_module.h"
#include "talvek/intro/game_intro_module.h"
#include "talvek/msg/skill.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/skill/leader_skill_panel.h"
#include "talvek/ui/skill/panel_leader_skill.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(LeaderSkillModule)

namespace {

constexpr Screen<PanelLeaderSkill> skillScreen(UiConstant::PANEL_LEADER_SKILL);

// clang-format off
const StatusTable leaderSkillRefusals(StringTable::CONFIRM_TITLE_HINT, {
    {SLeaderSkillResponse::ERROR_NOT_ENOUGH_CASH, StringTable::CONFIRM_MSG_NOT_ENOUGH_CASH},
    {SLeaderSkillResponse::ERROR_NOT_ENOUGH_MONEY, StringTable::CONFIRM_MSG_NOT_ENOUGH_MONEY},
    {SLeaderSkillResponse::FAIL_INTERNAL_SERVER_ERROR, StringTable::EXCHANGE_SHOP_ERROR_SERVER_INTERNAL_ERROR,
     StatusTable::dialog, StringTable::CONFIRM_TITLE_ERROR},
});
// clang-format on

std::optional<LeaderSkillUiData> leaderSkillView(const std::string& skillId) {
    // An id without design data gives nullopt; the callers then have nothing to draw, or nothing
    // worth a question.
    const auto design = SkillManager::instance().readPassiveSkillData(skillId);
    if (!design) return std::nullopt;
    LeaderSkillUiData view;
    view.name = design->name;
    view.description = design->readDescription(0);
    // The colour follows lvInit, not a level that was reached, and is what sendCovering compares
    // with orange.
    view.color = SkillManager::instance().readSkillColor(design->lvInit);
    return view;
}

// Also runs on topBarChanged, which isn't tied to this screen. It therefore returns when no panel
// is kept, instead of opening one.
void showPurse() {
    const auto panel = skillScreen.ifKept();
    if (!panel) return;
    panel->leaderPanel().setHaveMoney(User::instance().money());
    panel->leaderPanel().setHaveCash(User::instance().cash());
}

// Self-study has one count and one price for both kinds. With 2 free and 3 paid trainings left the
// page shows 5 at a price of 0; with 0 and 3 it shows 3 at primaryCourseFee.
void showTrainingState(LeaderSkillPanel& page, std::int64_t freeTimes, std::int64_t moneyTimes) {
    const auto& rules = LeaderSkillManager::instance();
    page.setLearnFreeSkillTimes(freeTimes + moneyTimes);
    page.setLearnFreeSkillNeedMoney(freeTimes > 0 ? 0 : rules.primaryCourseFee);
    page.setLearnSkillNeedCash(rules.seniorCourseFee);
    showPurse();
}

}  // namespace

LeaderSkillModule::LeaderSkillModule() {
    using Panel = PanelLeaderSkill;
    using Self = LeaderSkillModule;
    addCallback(Panel::EVENT_PANEL_LEADER_SKILL_BACK_CLICK, &Self::onBack);
    addCallback(Panel::EVENT_PANEL_LEADER_SKILL_CHANGE_ART_OF_WAR_CLICK, &Self::onArtOfWarTab);
    addCallback(Panel::EVENT_PANEL_LEADER_SKILL_PLAY_INTRO_CLICK, &Self::onIntro);
    // Self-study and master share train and differ just in the type they pass, hence lambdas here
    // instead of a method pointer.
    addCallback(Panel::EVENT_PANEL_LEADER_SKILL_LEARN_FREE_CLICK,
                [this] { train(CLeaderSkillTraining::TRAINING_TYPE_FREE); });
    addCallback(Panel::EVENT_PANEL_LEADER_SKILL_LEARN_CASH_CLICK,
                [this] { train(CLeaderSkillTraining::TRAINING_TYPE_CASH); });
    addCallback(Panel::EVENT_PANEL_LEADER_SKILL_SHOW_HERO_LIST_CLICK, &Self::onShowHeroList);
    addCallback(Panel::EVENT_PANEL_LEADER_SKILL_HERO_LIST_ITEM_CLICK, &Self::onHeroChosen);
    addCallback(Panel::EVENT_PANEL_LEADER_SKILL_CONFIRM_LEARN_CLICK, &Self::onLearn);
    addCallback(Panel::EVENT_PANEL_LEADER_SKILL_CONFIRM_OVERRIDE_SKILL_CLICK, &Self::onLearnIntoSlot);
    addCallback(Panel::EVENT_PANEL_LEADER_SKILL_CHANGE_LEADER_SKILL_CLICK, &Self::onSwitchSlot);
    auto& notices = stage::World::current().get<UserNotices>();
    notices.answerLost.add({this, &Self::onAnswerLost});
    notices.topBarChanged.add({this, "purse", &showPurse});
    addCallback(MessageType::S_LEADER_SKILL_USER_DATA_RESPONSE, &Self::onUserData);
    addCallback(MessageType::S_LEADER_SKILL_TRAINING_RESPONSE, &Self::onTrained);
    addCallback(MessageType::S_LEADER_SKILL_CONFIRM_LEARN_RESPONSE, &Self::onLearned);
    addCallback(MessageType::S_LEADER_SKILL_SHIFTING_RESPONSE, &Self::onSwitched);
    // The trainings that cost nothing are back.
    GameDay::instance().begun(Daily::game).add({this, "new day", [] {
                                                    askAgainForScreen(UiConstant::PANEL_LEADER_SKILL,
                                                                      CLeaderSkillUserDataRequest());
                                                }});
}

// ---------------------------------------------------------------- coming and going

// What an earlier visit has left, when it ended at the cover, is dropped.
void LeaderSkillModule::showPanel() {
    skillScreen.drop();
    skillScreen.open();
    // The page opens before its data is there; counts, prices and the waiting skill follow in
    // onUserData.
    NetMessageHelper::sendMsg(CLeaderSkillUserDataRequest());
}

void LeaderSkillModule::onUserData(const SLeaderSkillUserDataResp& answer) {
    if (answer.code != answer.SUCCESS) return leaderSkillRefusals.tell(answer.code);
    auto& page = skillScreen.ensureOpen().leaderPanel();
    showTrainingState(page, answer.freeTimesLeft, answer.moneyTimesLeft);
    // With nothing left of either kind, showTrainingState has just set primaryCourseFee, since
    // freeTimes is 0. This replaces it by 0, so it has to come after that call.
    if (answer.freeTimesLeft <= 0 && answer.moneyTimesLeft <= 0) page.setLearnFreeSkillNeedMoney(0);
    // Also none: a hero may have learned it, and that answer was lost.
    unconfirmedSkillDataId_ = answer.skillId;
    if (const auto skill = leaderSkillView(answer.skillId))
        page.setLearnSkillInfo(*skill, LeaderSkillPanel::Arrival::shown);
}

void LeaderSkillModule::onBack() {
    HomeModule::instance().goBack();
}

void LeaderSkillModule::onArtOfWarTab() {
    const std::int32_t needLevel = ArtOfWarManager::instance().needLevel;
    // Reaching the level is enough: if needLevel is 30, a player of level 29 stays here and sees
    // the animation, one of level 30 moves on.
    if (User::instance().level < needLevel)
        return skillScreen.ensureOpen().leaderPanel().showArtofwarOpenAni(needLevel);
    ArtOfWarModule::instance().showArtofWarPanel();
    skillScreen.drop();
}

void LeaderSkillModule::onIntro() {
    GameIntroModule::instance().showGameIntroPanel(GameUtil::pageFile("misc", "leaderSkillIntro"));
}

// ---------------------------------------------------------------- training

// What was asked may have been carried out, so the player begins again with what the server tells.
void LeaderSkillModule::onAnswerLost() {
    if (!skillScreen.ifShown()) return;
    // Forgotten before the new request, because the lost answer may have been that a hero learned
    // it. Until onUserData sets it again, train has no old skill to ask about.
    unconfirmedSkillDataId_.clear();
    showPanel();
}

template <class Request>
void LeaderSkillModule::sendCovering(const std::string& coveredSkillId, Request request) {
    // The question appears from orange upwards. A lower colour, or an id that leaderSkillView
    // doesn't find, such as when no skill is waiting, lets the request go out at once.
    const auto covered = leaderSkillView(coveredSkillId);
    if (!covered || covered->color < Constant::COLOR_ORANGE) return NetMessageHelper::sendMsg(request);
    auto question = ConfirmUiData::ofTexts(StringTable::CONFIRM_TITLE_HINT,
                                           StringTable::LEADER_SKILL_MSG_CONFIRM_OVER_WRITE);
    // The lambda holds its own copy of the request, since the player answers after this call has
    // returned.
    question.yesCallBack = {this, "send", [request] { NetMessageHelper::sendMsg(request); }};
    question.noCallBack = {this, "keep", [] {}};
    ConfirmModule::instance().showConfirmBtnPanel(question);
}

void LeaderSkillModule::train(std::int32_t trainingType) {
    CLeaderSkillTraining request;
    request.trainingType = trainingType;
    // Training covers the skill still waiting for a hero, not one in a slot; onLearnIntoSlot
    // passes the slot's skill instead.
    sendCovering(unconfirmedSkillDataId_, request);
}

void LeaderSkillModule::onTrained(const SLeaderSkillTraining& answer) {
    if (answer.code != answer.SUCCESS) return leaderSkillRefusals.tell(answer.code);
    // The answer states costs as positive amounts, so they are negated. They are booked before
    // showTrainingState, which redraws the purse from User and would otherwise show the old sums.
    if (answer.money > 0) User::instance().changeMoney(-answer.money);
    if (answer.cash > 0)
        User::instance().changeCash(-answer.cash, Constant::CHANGE_CASH_TYPE_LEADER_SKILL_TRAINING);
    auto& page = skillScreen.ensureOpen().leaderPanel();
    showTrainingState(page, answer.freeTimesLeft, answer.moneyTimesLeft);
    const auto skill = leaderSkillView(answer.skillDataId);
    if (!skill) return Utility::warn(*this, "No leader skill " + answer.skillDataId);
    unconfirmedSkillDataId_ = answer.skillDataId;
    page.setLearnSkillInfo(*skill, LeaderSkillPanel::Arrival::animated);
}

// ---------------------------------------------------------------- the hero and its slots

void LeaderSkillModule::onShowHeroList() {
    auto heroes = CardsBagModule::instance().getHeroUiDataList();
    const auto& slotsByQuality = LeaderSkillManager::instance().mapQualityToAmount;
    // A hero stays in the list if it has at least one slot and its quality is a key of
    // mapQualityToAmount. The keys are text, so quality 4 is sought as "4", and the amount behind
    // it plays no part. An empty map sets no limit by quality.
    std::erase_if(heroes, [&](const HeroUiData& hero) {
        const auto card = User::instance().readHero(hero.id);
        const bool hasSlots = card && !card->leaderSkillList.empty();
        return !hasSlots ||
               (!slotsByQuality.empty() && !slotsByQuality.contains(std::to_string(hero.quality)));
    });
    skillScreen.ensureOpen().showHeroList(std::move(heroes));
}

void LeaderSkillModule::onHeroChosen(const LeaderSkillSelectHeroEvent& event) {
    const auto hero = User::instance().readHero(event.hero.id);
    if (!hero) return;
    // Set once the hero is known to User; onLearn, onLearnIntoSlot and onSwitchSlot all work on
    // this id. The skills shown are read from User too, not taken from the event.
    currHeroId_ = hero->id;
    HeroUiData view = event.hero;
    view.leaderSkill = hero->readLeaderSkillUiData();
    skillScreen.ensureOpen().leaderPanel().initData(view);
    skillScreen.ensureOpen().showLeaderPanel();
}

void LeaderSkillModule::onLearn() {
    const auto hero = User::instance().readHero(currHeroId_);
    if (!hero || hero->leaderSkillList.empty()) return Utility::debug(*this, "No slots in " + currHeroId_);
    // Nothing is sent yet: the player first picks the slot to overwrite, which leads to
    // onLearnIntoSlot.
    skillScreen.ensureOpen().showOverridePanel(hero->readLeaderSkillUiData());
}

void LeaderSkillModule::onLearnIntoSlot(const LeaderSkillChangeEvent& event) {
    const auto hero = User::instance().readHero(currHeroId_);
    // The slot must exist in the hero's list, and its present skill decides whether sendCovering
    // asks. The request names hero and slot but no skill, as the server keeps the trained one
    // itself.
    const auto* covered = hero ? findIn(hero->leaderSkillList, event.slot) : nullptr;
    if (!covered) return Utility::debug(*this, "No such slot in " + currHeroId_);
    CLeaderSkillConfirmLearn request;
    request.heroUuid = currHeroId_;
    request.idx = event.slot;
    sendCovering(*covered, request);
}

// What the answer names holds; what the client remembers only fills in.
void LeaderSkillModule::onLearned(const SLeaderSkillConfirmLearn& answer) {
    if (answer.code != answer.SUCCESS) return leaderSkillRefusals.tell(answer.code);
    // Taken out and cleared in one step, so the skill no longer counts as waiting even if the hero
    // isn't found below. The local copy keeps the id for an answer that names none.
    const std::string pending = std::exchange(unconfirmedSkillDataId_, {});
    const std::string& skillId = answer.skillId.empty() ? pending : answer.skillId;
    const auto hero = User::instance().readHero(answer.heroUuid.empty() ? currHeroId_ : answer.heroUuid);
    // Comes before the check, so the override panel closes also when the skill can't be placed.
    skillScreen.ensureOpen().hideOverridePanel(answer.idx);
    if (!hero || skillId.empty()) return Utility::debug(*this, "A skill was learned that can't be placed");
    hero->replaceLeaderSkill(skillId, answer.idx);
    // The answer may name another hero than the one on the page; that hero is updated, and the
    // page stays as it is.
    if (hero->id == currHeroId_)
        skillScreen.ensureOpen().leaderPanel().showSkills(hero->readLeaderSkillUiData());
}

void LeaderSkillModule::onSwitchSlot(const LeaderSkillChangeEvent& event) {
    CLeaderSkillShifting request;
    request.heroUuid = currHeroId_;
    request.idx = event.slot;
    NetMessageHelper::sendMsg(request);
}

void LeaderSkillModule::onSwitched(const SLeaderSkillShifting& answer) {
    if (answer.code != answer.SUCCESS) return leaderSkillRefusals.tell(answer.code);
    const auto hero = User::instance().readHero(currHeroId_);
    if (!hero) return;
    // The active slot changes here, after the server has agreed; onSwitchSlot leaves the hero
    // untouched.
    hero->activateLeaderSkill(answer.idx);
    skillScreen.ensureOpen().leaderPanel().showSkills(hero->readLeaderSkillUiData());
}

}  // namespace talvek
