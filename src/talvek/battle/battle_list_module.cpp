/*
 * Shows the campaign lists, which have two stages of depth: the chapters of a campaign type, and
 * the stages of one chapter. The module remembers where the player is, in tab_ for the type that
 * showList opens, in instType_ for the type he is looking at and in chapterId_ for the chapter.
 * Later calls rebuild the lists from these fields, so they must be set before a list is refreshed
 * or a stage is opened. Clicks on the panel, a new day, newly opened features and a timer all lead
 * back to the same few methods that show or update a list.
 */
#include "talvek/battle/battle_list_module.h"

#include <cmath>

#include "talvek/battle/campaign_lists.h"
#include "talvek/battle/campaign_stage.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/battle/sweep/battle_sweep_module.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_util.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/guide/guide_data.h"
#include "talvek/guide/guide_module.h"
#include "talvek/intro/game_intro_module.h"
#include "talvek/tactical/tactical_module.h"
#include "talvek/ui/battle/panel_battle.h"
#include "talvek/ui/card/card_events.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

namespace {

// These names are used twice: to look up the opening level and to recognise the feature that has
// just opened.
constexpr const char *heroCampaign = "GUIDE_BATTLE_HERO", *eventCampaign = "GUIDE_BATTLE_EVENT";

constexpr Screen<PanelBattle> campaignScreen(UiConstant::PANEL_BATTLE);

int32_t openLevelOf(const char* feature) {
    return lookUp(GuideManager::instance().mapOpenLevel, feature);
}

}  // namespace

TALVEK_MODULE(BattleListModule)

BattleListModule::BattleListModule() {
    addCallback(PanelBattle::EVENT_SHOW_NORMAL, &BattleListModule::showNormalList);
    addCallback(PanelBattle::EVENT_SHOW_HERO, &BattleListModule::showHeroList);
    addCallback(PanelBattle::EVENT_SHOW_EVENT, &BattleListModule::showEventList);
    // One handler does for all three campaigns, since instType_ already says whose chapters are on
    // show.
    addCallback(PanelBattle::EVENT_SHOW_NORMAL_SUB, &BattleListModule::onChapter);
    addCallback(PanelBattle::EVENT_SHOW_HERO_SUB, &BattleListModule::onChapter);
    addCallback(PanelBattle::EVENT_SHOW_EVENT_SUB, &BattleListModule::onChapter);
    addCallback(PanelBattle::EVENT_RETURN_BATTLE_LIST, &BattleListModule::onUIBattleListReturn);
    addCallback(PanelBattle::EVENT_SMALL_CARD_CLICK, &BattleListModule::onUIBattleSmallCardClick);
    addCallback(PanelBattle::EVENT_INSTANCE_INTRO_CLICK, &BattleListModule::onUIBattleInstanceIntroClick);
    addCallback(PanelBattle::EVENT_SWEEP_AWAY_CLICK,
                [] { BattleSweepModule::instance().showPanelBattleSweep(); });
    auto& notices = stage::World::current().get<UserNotices>();
    notices.featureOpened.add({this, &BattleListModule::onFeatureOpened});
    // Uses ifKept, as the energy can change while there is no campaign panel, and a change
    // shouldn't open one.
    notices.topBarChanged.add({this, "energy", [] {
                                   if (const auto panel = campaignScreen.ifKept())
                                       panel->setEnergy(User::instance().energy());
                               }});
    GameDay::instance().renewed.add({this, &BattleListModule::refreshStages});
    GlobalTimer::instance().addCallback({this, &BattleListModule::followEvents}, 1000);
}

void BattleListModule::showList() {
    openScreen();
    showChapters(tab_);
}

// Returns to where the player was. Without a kept panel it starts from the tab, a stage list is
// only updated, and a chapter list is filled again with its place kept.
void BattleListModule::showListAsLeft() {
    const auto panel = campaignScreen.ifKept();
    if (!panel) return showList();
    openScreen();
    if (panel->showsStages()) return refreshStages();
    // Has to come before showChapters, which gives the panel a new list.
    panel->keepChaptersPlace();
    showChapters(instType_);
}

void BattleListModule::openScreen() {
    // Reinforcements are asked for on each opening, but only from the level at which the friends
    // feature opens.
    if (User::instance().level >= openLevelOf("GUIDE_FRIEND"))
        TacticalModule::instance().loadReinforcementRequest();
    campaignScreen.open();
}

void BattleListModule::initCurrPanelState() {
    // Changes only what showList will open next. The remembered type and chapter stay, so a stage
    // list on show can still be refreshed.
    tab_ = InstanceManager::INSTANCE_TYPE_NORMAL;
}

void BattleListModule::refreshTabs() {
    const auto panel = campaignScreen.ifKept();
    if (!panel) return;
    const int32_t level = User::instance().level;
    // The panel gets the needed level as well as the verdict. A player exactly at that level is
    // let in.
    panel->setHeroBattleEnabled(level >= openLevelOf(heroCampaign), openLevelOf(heroCampaign));
    panel->setEventBattleEnabled(level >= openLevelOf(eventCampaign), openLevelOf(eventCampaign));
}

// A feature can open in the middle of a fight, so the tabs wait until the fight is over.
void BattleListModule::onFeatureOpened(std::string_view feature) {
    if (feature == heroCampaign || feature == eventCampaign)
        FightScreen::instance().whenOver({this, &BattleListModule::refreshTabs});
}

// ---------------------------------------------------------------- chapters

void BattleListModule::setInstType(int32_t type) {
    // A type out of range falls back on the list of the current tab.
    if (type < InstanceManager::INSTANCE_TYPE_NORMAL || type > InstanceManager::INSTANCE_TYPE_ACTIVITY)
        return showList();
    showChapters(type);
}

void BattleListModule::showNormalList() {
    showChapters(InstanceManager::INSTANCE_TYPE_NORMAL);
}

void BattleListModule::showHeroList() {
    showChapters(InstanceManager::INSTANCE_TYPE_HERO);
}

void BattleListModule::showEventList() {
    showChapters(InstanceManager::INSTANCE_TYPE_ACTIVITY);
}

void BattleListModule::onUIBattleListReturn() {
    // Goes by instType_ rather than tab_, because the two can differ after endBattle has led to
    // the stages of another campaign.
    showChapters(instType_);
}

void BattleListModule::showChapters(int32_t type) {
    // Choosing a chapter list is the one step that sets both fields, so from here on they agree.
    tab_ = instType_ = type;
    PanelBattle& panel = campaignScreen.ensureOpen();
    // Comes after ensureOpen, since it does nothing without a panel.
    refreshTabs();
    ChapterRows chapters = createInstanceList(type);
    if (type == InstanceManager::INSTANCE_TYPE_HERO) {
        panel.showHero(std::move(chapters), !ProjectSettingManager::instance().legendBoxDisable);
    } else if (type == InstanceManager::INSTANCE_TYPE_ACTIVITY) {
        panel.showEvent(std::move(chapters));
        GuideModule::instance().checkEventBattleGuide();
    } else {
        panel.showNormal(std::move(chapters));
        GuideModule::instance().chapter1Complete();
    }
}

// Events open and close while the player looks at their list. Their schedules know no seconds.
void BattleListModule::followEvents() {
    // Counts whole minutes: 119,999 ms gives 1 and 120,000 ms gives 2. The list is therefore
    // rebuilt at most once a minute, however often the timer calls.
    const double now = std::floor(Utility::getServerTime() / Constant::MILLISECOND_PER_MINUTE);
    if (now == minuteOfEvents_) return;
    // Noted even if no event list is open. Nothing is missed by that, as opening the list builds
    // it anew.
    minuteOfEvents_ = now;
    const auto panel = campaignScreen.ifKept();
    if (panel && panel->showsEvents())
        panel->updateEvents(createInstanceList(InstanceManager::INSTANCE_TYPE_ACTIVITY));
}

// ---------------------------------------------------------------- stages

void BattleListModule::onChapter(const ListItemEvent& event) {
    // An item that carries no chapter data is ignored.
    if (const auto chapter = event.data<BattleListItemUiData>()) showStages(instType_, chapter->dataId);
}

void BattleListModule::onUIInstanceNormal2(std::string chapterId) {
    showStages(InstanceManager::INSTANCE_TYPE_NORMAL, std::move(chapterId));
}

void BattleListModule::showStages(int32_t type, std::string chapterId) {
    // Stored first, because refreshStages, openStage and the card click all read the chapter from
    // here.
    chapterId_ = std::move(chapterId);
    const auto stages = createInstanceList2(type, chapterId_);
    campaignScreen.ensureOpen().showListSub(stages);
    // The guide for the stage list follows the normal campaign only. The stages may be null or
    // empty, which is why the first one is tested before it is read.
    if (type != InstanceManager::INSTANCE_TYPE_NORMAL) return;
    GuideModule::instance().checkBattleListGuide(
        stages && !stages->list.empty() ? stages->list.front()->dataId : "");
}

// Tries are back. The list keeps its place, also while another screen is in front.
void BattleListModule::refreshStages() {
    const auto panel = campaignScreen.ifKept();
    // Builds the rows from the remembered type and chapter, and does nothing if the panel shows
    // chapters or isn't kept.
    if (panel && panel->showsStages()) panel->updateStages(createInstanceList2(instType_, chapterId_));
}

void BattleListModule::endBattle(const CampaignStage& stage, ReturnTo list) {
    if (list == ReturnTo::chapters) return showChapters(stage.instType);
    // showStages doesn't set the type, so it is done here; otherwise a later refresh or card click
    // would look for the chapter in the wrong campaign. The tab stays as it was.
    instType_ = stage.instType;
    showStages(stage.instType, stage.chapterId);
}

CampaignStage BattleListModule::openStage(const std::string& instId) const {
    // Joins the stage's id with the remembered type and chapter, and so holds for a stage of the
    // list now open.
    return {instType_, chapterId_, instId};
}

void BattleListModule::refreshActivityInstanceList(int32_t type, const std::string& chapterId) {
    const bool showsPurchases =
        type == InstanceManager::INSTANCE_TYPE_HERO || type == InstanceManager::INSTANCE_TYPE_ACTIVITY;
    // The arguments only decide whether to refresh. What is rebuilt is the list that is open, not
    // the chapter named here.
    if (showsPurchases && !chapterId.empty()) refreshStages();
}

void BattleListModule::onUIBattleSmallCardClick(const CardSmallClickEvent& event) {
    const auto row =
        event.item ? std::dynamic_pointer_cast<BattleSubListItemUiData>(event.item->data()) : nullptr;
    // The row knows only its own id, so the chapter comes from the remembered state and the stage
    // is searched for within it.
    const auto chapter = InstanceManager::instance().readInstanceGroupData(chapterId_, instType_);
    const auto instance = row && chapter ? chapter->readInstanceData(row->dataId) : nullptr;
    if (!instance) return Utility::debug(*this, "The tapped card belongs to no stage");
    std::vector<ShareCardData> drops;
    for (const auto& reward : instance->rewardList) {
        if (reward) drops.push_back(reward->readShareCardData());
    }
    // The item can be dereferenced here: a stage is found only with a row, and a row only with an
    // item.
    campaignScreen.ensureOpen().showBattleDropCardInfo(*event.item, row->bossCardData, drops);
}

void BattleListModule::onUIBattleInstanceIntroClick() {
    // The intro page is chosen by the open chapter, not by a single stage.
    GameIntroModule::instance().showGameIntroPanel(GameUtil::pageFile("instance", chapterId_));
}

}  // namespace talvek
