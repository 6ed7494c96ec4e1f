/*
 * Runs the screen where a team is arranged before a battle and a lent hero is chosen.
 * showPanelTactical draws the team, showPanelReinforcement lists the offers, and onSelectFriend
 * leads from the list to the team. Both show methods set stage_, on which onStartFight and onBack
 * act later. The lineup goes to the server through sendTacticalRequest, which hands over the
 * matching local change with the message. Answers with new offers replace those in
 * ReinforcementManger, and showsNextOffers_ decides whether an ordinary answer also redraws the
 * open screen.
 */
#include "talvek/tactical/tactical_module.h"

#include <algorithm>

#include "stage/world.h"
#include "talvek/battle/battle_list_module.h"
#include "talvek/battle/fight_module.h"
#include "talvek/battle/instance.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/guide/guide_module.h"
#include "talvek/hero/hero.h"
#include "talvek/msg/tactical.h"
#include "talvek/platform/umeng_manger_shell.h"
#include "talvek/pvp/temple/temple_blood_module.h"
#include "talvek/tactical/reinforcement_data.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/battle/panel_battle.h"
#include "talvek/ui/pvp/temple/panel_temple.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/tactical/tactical_events.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"
#include "talvek/vip/vip_data.h"

namespace talvek {

namespace {

// Stars from which a stage offers these modes: 2 stars leave the normal mode, 3 and 4 give auto, 5
// gives skip.
constexpr int starsForAuto = 3, starsForSkip = 5;

constexpr Screen<PanelTactical> tacticalScreen(UiConstant::PANEL_TACTICAL);
constexpr Screen<PanelBattle> campaignScreen(UiConstant::PANEL_BATTLE);
constexpr Screen<PanelTemple> templeScreen(UiConstant::PANEL_TEMPLE);

// The player's own heroes come first. Lent ones are searched only outside PANEL_MODE_LAST_BLOOD,
// so in that mode their ids give null like unknown ones.
std::shared_ptr<Hero> readTeamHero(const std::string& heroId, int panelMode) {
    if (auto own = User::instance().readHero(heroId)) return own;
    if (panelMode == PanelTactical::PANEL_MODE_LAST_BLOOD) return nullptr;
    return ReinforcementManger::instance().readHero(heroId);
}

// Used twice: to tell the list whether a refresh is allowed, and again in onClickRefresh before
// the request is sent.
bool mayRefresh() {
    return User::instance().vipLevel >= VipManager::instance().openRefreshReinforcement;
}

// Those that bring most loyalty first.
std::vector<std::shared_ptr<TacticalFriendUiData>> readOfferRows() {
    std::vector<std::shared_ptr<TacticalFriendUiData>> rows;
    for (const auto& offer : ReinforcementManger::instance().reinforcements)
        rows.push_back(std::make_shared<TacticalFriendUiData>(offer->readUiData()));
    // Stable, so offers of equal loyalty keep the order in which they are held: 5, 8, 5 becomes 8
    // and then the two 5s as they came.
    std::ranges::stable_sort(rows, std::greater(), &TacticalFriendUiData::getLoyalty);
    return rows;
}

}  // namespace

TALVEK_MODULE(TacticalModule)

TacticalModule::TacticalModule() {
    addCallback(PanelTactical::EVENT_START_FIGHT_CLICK, &TacticalModule::onStartFight);
    addCallback(PanelTactical::EVENT_BACK_CLICK, &TacticalModule::onBack);
    addCallback(PanelTactical::EVENT_SELECT_FRIEND_CLICK, &TacticalModule::onSelectFriend);
    addCallback(PanelTactical::EVENT_FRIEND_LIST_BACK_CLICK, &TacticalModule::onFriendListBack);
    addCallback(PanelTactical::EVENT_REFRESH_FRIEND_LIST_CLICK, &TacticalModule::onClickRefresh);
    addCallback(MessageType::S_TACTICAL_CODE, &TacticalModule::onTacticalCode);
    addCallback(MessageType::S_TACTICAL_REINFORCEMENT_RESPONSE, &TacticalModule::onReinforcements);
    addCallback(MessageType::S_REFRESH_CASH_RESPONSE, &TacticalModule::onRefreshPrice);
    addCallback(MessageType::S_REFRESH_REINFORCEMENT_RESPONSE,
                &TacticalModule::onRefreshed<SRefreshReinforcementResponse>);
    addCallback(MessageType::S_USE_CASH_REFRESH_RESPONSE,
                &TacticalModule::onRefreshed<SUseCashRefreshResponse>);
    stage::World::current().get<UserNotices>().answerLost.add({this, &TacticalModule::onAnswerLost});
}

// ---------------------------------------------------------------- the team

void TacticalModule::showPanelTactical(const CampaignStage& stage, int panelMode, bool showBottom) {
    auto& panel = tacticalScreen.open(UIMain::bars(false, showBottom));
    stage_ = stage;
    const auto design = stage_.isNone() ? nullptr : stage_.readDesign();
    // Without a design, name and place are set to empty texts, so those of an earlier stage don't
    // stay on the panel.
    panel.tactical().setInstanceName(design ? stage_.title() : "");
    panel.tactical().setPlace(design ? design->levelResource : "");
    panel.setPanelType(panelMode);

    // Has to run before the slots are read below, because it may change them.
    followLineup();
    showFightModes(panel.tactical());
    panel.tactical().initData(readTeamUiData(User::instance().tacticalSlots(), panelMode));
    GuideModule::instance().checkTacticalGuideStep();
}

void TacticalModule::showFightModes(FightTactical& tactical) const {
    // Without a stage there is no progress to read, so auto combat is hidden and the mode and rank
    // are left alone.
    tactical.setShowAutoCombat(!stage_.isNone());
    if (stage_.isNone()) return;
    const int stars = stage_.readProgress()->rank;
    const int mode = stars >= starsForSkip   ? PanelTactical::FIGHT_MODE_SKIP
                     : stars >= starsForAuto ? PanelTactical::FIGHT_MODE_AUTO
                                             : PanelTactical::FIGHT_MODE_NORMAL;
    // The best mode earned is both the upper bound and the preselection: at 4 stars, auto.
    // onStartFight reads the current mode back from the panel.
    tactical.setMaxMode(mode);
    tactical.setCurrMode(mode);
    tactical.setRank(stars);
}

TeamUiData TacticalModule::readTeamUiData(const std::vector<std::string>& heroIds, int panelMode) const {
    TeamUiData team;
    for (const std::string& heroId : heroIds) {
        // The place is added before the hero is looked up, so an empty slot or an unknown hero
        // leaves a null view and the positions still match heroIds. With only the second of three
        // ids unknown, the views at 0 and 2 are filled.
        auto& view = team.emplace_back();
        const auto hero = readTeamHero(heroId, panelMode);
        const auto design = hero ? hero->readDesignData() : nullptr;
        if (!design) continue;
        view = std::make_shared<HeroUiData>(hero->readHeroUiData());
        // A negative slot means that the hero isn't in the player's lineup, so he gets the slot of
        // the reinforcement. The next line depends on this, as the skill check recognises him by
        // that slot.
        if (view->heroInSlot < 0) view->heroInSlot = TeamGrid::REINFORCEMENT_SLOT;
        view->combinedSkillList = checkHeroCombinedSkillUiData(*view, design->combinedSkillList, panelMode);
    }
    return team;
}

// The leader and the reinforcement combine with anybody in the team. For the others, one of these two has to
// be among the partners.
std::vector<CombinedSkillUiData> TacticalModule::checkHeroCombinedSkillUiData(
    const HeroUiData& hero, const std::vector<std::shared_ptr<HeroCombinedSkillData>>& skills,
    int panelMode) const {
    const User& user = User::instance();
    std::vector<std::shared_ptr<Hero>> team;
    std::shared_ptr<Hero> leader, reinforcement;
    for (const std::string& heroId : user.tacticalSlots()) {
        const auto member = readTeamHero(heroId, panelMode);
        if (!member) continue;
        team.push_back(member);
        // The slot in the player's lineup tells the roles apart: the leader has a fixed one, and a
        // team member with a negative one is the reinforcement.
        const int32_t slot = user.readHeroSlotIndex(heroId);
        if (slot == Constant::HERO_ROLE_LEADER) leader = member;
        if (slot < 0) reinforcement = member;
    }
    // Makes a test whether one of the given heroes has a dataId that starts with the prefix, so a
    // partner given as mage_ is met by mage_2 as well as mage_3. The heroes are moved into the
    // test itself, which therefore doesn't depend on local vectors. Null entries, such as a
    // missing leader, match nothing.
    const auto metBy = [](std::vector<std::shared_ptr<Hero>> heroes) {
        return [heroes = std::move(heroes)](const std::string& prefix) {
            return std::ranges::any_of(
                heroes, [&](const auto& one) { return one && one->dataId.starts_with(prefix); });
        };
    };
    // Three circles of heroes: the team on the tactical slots, the player's lineup in heroSlots,
    // and just the leader with the reinforcement.
    const auto inTeam = metBy(team), inLineup = metBy(user.heroSlots),
               byHead = metBy({leader, reinforcement});
    const bool isHead =
        hero.heroInSlot == Constant::HERO_ROLE_LEADER || hero.heroInSlot == TeamGrid::REINFORCEMENT_SLOT;

    std::vector<CombinedSkillUiData> marks;
    for (const auto& skill : skills) {
        // A null skill adds no mark, so there can be fewer marks than skills.
        if (!skill) continue;
        const auto& partners = skill->heroConditions;
        // Take a hero who is neither leader nor reinforcement, with partners A and B. If A leads
        // and B is in the lineup, the skill is active; if both are merely in the lineup, it isn't.
        // An empty list of partners passes all_of but not any_of, so such a skill is active just
        // for the leader and the reinforcement.
        const auto isThere = [&](const std::string& prefix) { return byHead(prefix) || inLineup(prefix); };
        marks.emplace_back().isActivation =
            isHead ? std::ranges::all_of(partners, inTeam)
                   : std::ranges::all_of(partners, isThere) && std::ranges::any_of(partners, byHead);
    }
    return marks;
}

void TacticalModule::sendTacticalRequest(const std::vector<std::string>& heroIds) {
    CTacticalRequest request;
    request.tacticallist = heroIds;
    // The ids are captured as a copy, so the local change doesn't depend on the caller's vector,
    // which may be the very list that setTacticalSlots replaces.
    NetMessageHelper::sendChange(request, [heroIds] { User::instance().setTacticalSlots(heroIds); });
}

// The server does the same by itself. But it hasn't heard of a reinforcement or an order that was meant for a
// battle that didn't come, and would put a new hero elsewhere.
void TacticalModule::followLineup() {
    User& user = User::instance();
    // Must be a copy: a reference to a list that is refreshed in place would compare equal to
    // itself, and the change would never be sent.
    const auto before = user.tacticalSlots();
    user.refreshTacticalSlots();
    if (user.tacticalSlots() != before) sendTacticalRequest(user.tacticalSlots());
}

void TacticalModule::onTacticalCode(const STacticalCode& answer) {
    Utility::debug(*this, "The battle positions were answered with " + std::to_string(answer.code));
}

void TacticalModule::onStartFight(const PanelTacticalEvent& event) {
    // Further taps are dropped while bStartClicked holds, so one start doesn't send several battle
    // requests.
    if (bStartClicked()) return Utility::debug(*this, "The battle is starting already");
    // The lineup is sent ahead of the battle message, and the fight mode is set before
    // sendNewBattleMsg is called.
    sendTacticalRequest(event.heros);
    auto& fight = FightModule::instance();
    fight.fightMode = tacticalScreen.ensureOpen().tactical().currMode();
    fight.sendNewBattleMsg(stage_);
    UmengMangerShell::instance().startLevel(stage_.levelName());
}

// The arrangement is kept, and the reinforcement's place for the next one.
void TacticalModule::onBack(const PanelTacticalEvent& event) {
    User& user = User::instance();
    // Stored first with the lent hero still in it, then he is taken out by his id. What is sent is
    // read from User again, since event.heros still names him.
    user.setTacticalSlots(event.heros);
    for (const std::string& heroId : event.heros) {
        if (ReinforcementManger::instance().readHero(heroId)) user.removeTacticalReinforcement(heroId);
    }
    sendTacticalRequest(user.tacticalSlots());
    BattleListModule::instance().endBattle(stage_);
}

// ---------------------------------------------------------------- reinforcements

void TacticalModule::showPanelReinforcement(const CampaignStage& stage) {
    stage_ = stage;
    // The list below shows the offers held at this moment. The answer comes later, through
    // onReinforcements.
    loadReinforcementRequest();
    tacticalScreen.open().showTacticalFriendList(readOfferRows(), mayRefresh());
    GuideModule::instance().showGuideStepS02();
}

void TacticalModule::loadReinforcementRequest() {
    const auto& offers = ReinforcementManger::instance();
    // With a refreshAmount of 10, 9 offers lead to a request and 10 don't. Without options nothing
    // is asked for.
    if (offers.option && std::ssize(offers.reinforcements) < offers.option->refreshAmount)
        NetMessageHelper::sendMsg(CTacticalReinforcementRequest());
}

// An open list stays as the player has found it, unless an answer was lost there.
void TacticalModule::onReinforcements(const STacticalReinforcementResponse& answer) {
    ReinforcementManger::instance().initByMsgData(answer.reinforcements);
    const auto panel = tacticalScreen.ifShown();
    // The exchange stands first in the condition, so the flag is cleared even if the screen has
    // been closed. One lost answer thus allows one redraw, and later answers leave the screen
    // alone again.
    if (!std::exchange(showsNextOffers_, false) || !panel) return;
    if (panel->showsFriendList()) return panel->showTacticalFriendList(readOfferRows(), mayRefresh());
    // Uses the ids on the panel and not those in User, so the player's unsent arrangement
    // survives. A lent hero who is no longer on offer leaves an empty place.
    auto& team = panel->tactical();
    team.initData(readTeamUiData(team.heroIds(), PanelTactical::PANEL_MODE_COMMON));
}

void TacticalModule::onSelectFriend(const TacticalFriendEvent& event) {
    const std::string heroId = event.data->heroCard.id;
    // Set before either team screen opens, because showPanelTactical reads the team from User's
    // slots. The temple has a team screen of its own, which is given the hero's id directly.
    User::instance().setTacticalReinforcement(heroId);
    if (isTempleModule()) return TempleBloodModule::instance().showTeamPanel(heroId);
    showPanelTactical(stage_);
    if (const auto list = campaignScreen.ifKept()) list->clearPanel();
}

void TacticalModule::onFriendListBack() {
    if (isTempleModule()) {
        templeScreen.open();
    } else {
        campaignScreen.open();
    }
}

void TacticalModule::onClickRefresh() {
    // Below the required VIP level nothing is sent, and the dialog has just a button to go back.
    if (mayRefresh()) return NetMessageHelper::sendMsg(CRefreshReinforcementRequest());
    auto refusal = ConfirmUiData::ofTexts(StringTable::TACTIAL_REFRESH_REINFOREMENT_TITLE,
                                          StringTable::TACTIAL_REFRESH_REINFOREMENT_VIP_LEVEL_IS_NOT_ENOUGH);
    refusal.btnAry = {{CommonConfirmBtn::BTN_BACK}};
    ConfirmModule::instance().showConfirmPanel(refusal);
}

void TacticalModule::onRefreshPrice(const SRefreshCashResponse& answer) {
    auto question = ConfirmUiData::ofTexts(StringTable::TACTIAL_REFRESH_REINFOREMENT_TITLE,
                                           StringTable::TACTIAL_REFRESH_REINFOREMENT_COST_CASH);
    // A cost is shown as a negative amount: 20 becomes -20. A price below zero counts as 0, so it
    // can't appear as a gain.
    question.cash = -std::max(answer.cash, 0);
    question.yesCallBack = {this, &TacticalModule::onClickCashRefresh};
    // Going back runs an empty handler, so the offers stay. Only a yes sends the paid request.
    question.backCallBack = {this, "keep the offers", [] {}};
    ConfirmModule::instance().showConfirmPanel(question);
}

void TacticalModule::onClickCashRefresh() {
    NetMessageHelper::sendMsg(CUseCashRefreshRequest());
}

// Others may be on offer by now, or the helper in the team may have fought already.
void TacticalModule::onAnswerLost() {
    const auto panel = tacticalScreen.ifShown();
    if (!panel || bStartClicked()) return;
    // An id that is filled but isn't one of the player's own heroes belongs to a lent one.
    const auto isGuest = [](const std::string& heroId) {
        return !heroId.empty() && !User::instance().readHero(heroId);
    };
    // An open friend list always asks for the offers again. The team page does so only if a lent
    // hero stands in it, since the other heroes don't depend on the offers.
    if (!panel->showsFriendList() && std::ranges::none_of(panel->tactical().heroIds(), isGuest)) return;
    // Set before the request goes out, so that onReinforcements redraws the screen when the answer
    // comes.
    showsNextOffers_ = true;
    NetMessageHelper::sendMsg(CTacticalReinforcementRequest());
}

// Serves both refresh answers, which are separate message types with the same fields. A status
// other than SUCCESS leaves the offers and the cash as they were.
template <class Answer>
void TacticalModule::onRefreshed(const Answer& answer) {
    if (answer.status != Answer::SUCCESS)
        return Utility::debug(*this, "No other reinforcements: status " + std::to_string(answer.status));
    ReinforcementManger::instance().initByMsgData(answer.refreshReinforcement);
    if (const auto panel = tacticalScreen.ifKept()) panel->showTacticalFriendList(readOfferRows());
    // userCash is the new total, not a difference, so it is set and nothing is subtracted here.
    User::instance().setCash(answer.userCash, Constant::CHANGE_CASH_TYPE_REFRESHREINFORCEMENT);
}

}  // namespace talvek
