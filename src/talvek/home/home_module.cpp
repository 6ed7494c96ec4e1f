/*
 * Fills the home screen from the player's data, decides what comes before it, and sends its
 * buttons on to the modules of the features. After a login initPanelHome goes through
 * showPanelHome, which may put the news first; their confirm button then leads on to the login
 * rewards or home, and _guideBl carries over whether the tutorial may start. The constructor
 * subscribes to panel events and notices, which from then on drive the refresh methods. Those
 * write into the panel that prepare hands out, even while it isn't on show. An exchange of two
 * slots changes the player's lists only when the server's answer arrives.
 */
#include "talvek/home/home_module.h"

#include <algorithm>

#include "stage/files.h"
#include "stage/world.h"
#include "talvek/activity/celebration_entrance_module.h"
#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/artofwar/art_of_war_module.h"
#include "talvek/battle/battle_list_module.h"
#include "talvek/battlearray/battle_array_module.h"
#include "talvek/bonus/bonus_module.h"
#include "talvek/bonus/cumulative_login_reward_module.h"
#include "talvek/cardsbag/cards_bag_module.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/equip/equip_module.h"
#include "talvek/fragments/fragments_module.h"
#include "talvek/game/connection_notices.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_main.h"
#include "talvek/game/main_module.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/guide/guide_data.h"
#include "talvek/guide/guide_module.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_detail_module.h"
#include "talvek/hero/hero_level_up_module.h"
#include "talvek/hero/hero_quality_up_module.h"
#include "talvek/hero/hero_strengthen_module.h"
#include "talvek/login/reward/login_reward_data.h"
#include "talvek/msg/hero.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/rank/rank_module.h"
#include "talvek/skill/leader_skill_module.h"
#include "talvek/skill/skill_data.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/home/home_events.h"
#include "talvek/ui/home/panel_home.h"
#include "talvek/ui/pregame/panel_cover.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/system/panel_system_announcement.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/ui_main_top_data.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

namespace {

constexpr Screen<PanelHome> homeScreen(UiConstant::PANEL_HOME);
constexpr Screen<PanelCover> coverScreen(UiConstant::PANEL_COVER);
constexpr Screen<PanelSystemAnnouncement> newsScreen(UiConstant::PANEL_SYSTEM_ANNOUNCEMENT);

constexpr std::int32_t slots = Constant::BATTLE_SLOTS_AMOUNT;

constexpr const char* announcementClip = "swfs/announcement.clip";
constexpr const char* logoClip = "swfs/minilogo.clip";

// The buttons that open at a level, by the key of that level.
constexpr struct {
    // Looked up in GuideManager's mapOpenLevel by refreshBtnStatus, so it has to match a key
    // there.
    const char* key;
    void (PanelHome::*setEnabled)(bool open, int level);
} lockedButtons[] = {
    {"GUIDE_QUALITY", &PanelHome::setHeroQualityUpBtnIsEnabled},
    {"GUIDE_STRENGTHEN", &PanelHome::setHeroStrengthenBtnIsEnabled},
    {"GUIDE_FRAGMENT", &PanelHome::setFragmentsEnabled},
    {"GUIDE_REWARD", &PanelHome::setRewardEnabled},
    {"GUIDE_RANK", &PanelHome::setOfficialRankEnabled},
};

// The books and the leaders' skills share a button, which opens with whichever comes first.
std::int32_t booksOpen() {
    return ArtOfWarManager::instance().needLevel;
}
std::int32_t leaderSkillsOpen() {
    return LeaderSkillManager::instance().levelLimit;
}

// The lists may be shorter than the lineup, so they are first filled up with nulls; a swap with an
// empty slot then simply moves the thing. Both positions must have passed isSlot, as they are used
// as indices unchecked.
template <class Thing>
void exchange(std::vector<std::shared_ptr<Thing>>& places, std::int32_t one, std::int32_t other) {
    if (places.size() < size_t(slots)) places.resize(slots);
    std::swap(places[size_t(one)], places[size_t(other)]);
}

// Has to come before a slot is cast to size_t, where -1 would turn into a huge index.
bool isSlot(std::int32_t slot) {
    return slot >= 0 && slot < slots;
}

}  // namespace

TALVEK_MODULE(HomeModule)

HomeModule::HomeModule() {
    addCallback(PanelHome::EVENT_HERO_SLOT, &HomeModule::onUIHeroSlotClicked);
    addCallback(PanelHome::EVENT_HERO_CARD, &HomeModule::onUIHeroCardClicked);
    addCallback(PanelHome::EVENT_LEVEL_UP, &HomeModule::onUIHeroDevelopBarClicked);
    addCallback(PanelHome::EVENT_QUALITY_UP, &HomeModule::onUIHeroQualityUpClicked);
    addCallback(PanelHome::EVENT_STRENGTHEN, &HomeModule::onUIHeroStrengthenClicked);
    addCallback(PanelHome::EVENT_FRAGMENTS, &HomeModule::onUIFragmentSlotClicked);
    addCallback(PanelHome::EVENT_CARDS_BAG, &HomeModule::onCardsBagClicked);
    addCallback(PanelHome::EVENT_EQUIPMENT, &HomeModule::onUIEquipBagClicked);
    addCallback(PanelHome::EVENT_BONUS, &HomeModule::onBonusClicked);
    addCallback(PanelHome::EVENT_OFFICIAL_RANK, &HomeModule::onOfficialRankClicked);
    addCallback(PanelHome::EVENT_CELEBRATIONS, &HomeModule::onCelebrationClicked);
    addCallback(PanelHome::EVENT_HERO_SKILL, &HomeModule::onHeroSkillClicked);
    addCallback(PanelHome::EVENT_BATTLE_ARRAY, &HomeModule::onChangeBattleArrayClick);
    addCallback(PanelHome::EVENT_EXCHANGE, &HomeModule::onExchangeHeroClick);
    addCallback(PanelSystemAnnouncement::EVENT_CONFIRM, &HomeModule::onAnnouncemnetClicked);
    // Unlike the panel events above, this one comes from the server.
    addCallback(MessageType::S_HERO_EXCHANGE_HERO_RESPONSE, &HomeModule::onExChangeHeroResponse);

    auto& notices = stage::World::current().get<UserNotices>();
    notices.lineupPowerChanged.add({this, &HomeModule::refreshHomeNumber});
    // Rewards and a new day change no more than the badges here. A hidden screen can be left
    // alone, because showHome works everything out anew before it opens.
    const auto refreshBadges = [this] {
        if (homeScreen.isShown()) refreshHomeButtonsNumber();
    };
    notices.rewardsChanged.add({this, "rewards", refreshBadges});
    GameDay::instance().renewed.add({this, "new day", refreshBadges});
    stage::World::current().get<ConnectionNotices>().answered.add({this, "answered", [this] {
                                                                       if (homeScreen.isShown()) refresh();
                                                                   }});
    // Has no check for a shown screen, so a newly opened feature also reaches MainModule's bottom
    // part, through refresh, while another screen is up.
    notices.featureOpened.add({this, "refresh", [this](std::string_view) { refresh(); }});
}

// ---------------------------------------------------------------- coming home

void HomeModule::showHome() {
    // Comes before the opening, so that no outdated numbers or locks come into view.
    refresh();
    homeScreen.open();
}

void HomeModule::showPanelHome(Guide guide, News news) {
    // Kept for onAnnouncemnetClicked, which runs long after this call has ended and has no other
    // way to learn whether the tutorial may start.
    _guideBl = guide;
    const bool hasNews = news == News::shown && _tagShowAnnouncement &&
                         User::instance().level >= MIN_USER_LEVEL_TO_SHOW_ANNOUNCEMENT;
    // The order of the two tests matters: showAnnouncement uses up the one try of this run, so it
    // isn't called for a player below the level, who can still get the news after reaching it.
    // When the clip is missing, the way leads straight home as if there were no news.
    if (!hasNews || !showAnnouncement()) {
        if (guide == Guide::starts) checkHomeGuide();
        showHome();
    }
}

// The name of the current panel is taken first, because opening home changes which panel is
// current. If the UI has a panel to go back to, nothing else happens. Otherwise home opens before
// the old panel is deleted, with the default arguments: the tutorial is checked, but no news are
// shown.
void HomeModule::goBack() {
    auto& ui = UIMain::instance();
    const std::string left = ui.currentPanel();
    if (ui.back()) return;
    showPanelHome();
    ui.deletePanel(left);
}

// The home screen follows when the player has read it.
bool HomeModule::showAnnouncement() {
    // Cleared before the file is looked for, so a missing clip counts as a try too and later calls
    // of showPanelHome skip the news.
    _tagShowAnnouncement = false;
    const auto& files = stage::World::current().get<stage::Files>();
    if (!files.exists(announcementClip)) return false;
    auto& news = newsScreen.open();
    news.setAnnouncement(announcementClip);
    if (files.exists(logoClip)) news.setLogoUrl(logoClip);
    return true;
}

// The login rewards come between the news and home. With 5 login days and 3 of them rewarded, 5 >
// 3 opens the reward panel, provided the level is reached; with 5 of 5 the player goes straight
// home. The reward module is told through Then where to go afterwards, which is why nothing else
// is opened here in that case.
void HomeModule::onAnnouncemnetClicked() {
    const auto& player = User::instance();
    if (player.level >= CumulativeLoginRewardManager::instance().openLevel &&
        player.cumulativeLoginDays > player.achieveLoginRewardDays) {
        using Then = CumulativeLoginRewardModule::Then;
        CumulativeLoginRewardModule::instance().showRewardPanel(
            _guideBl == Guide::starts ? Then::homeWithGuide : Then::home);
        return;
    }
    showHome();
    if (_guideBl == Guide::starts) checkHomeGuide();
}

// Once the first step is recorded, GuideModule decides what comes next, and home isn't opened
// here; showPanelHome and onAnnouncemnetClicked do that themselves. Without the record, home is
// opened first and the first step is then shown over it.
void HomeModule::checkHomeGuide() {
    if (User::instance().guideStep.contains(Constant::GUIDE_STEP_01))
        return GuideModule::instance().checkGuideStep();
    showHome();
    GuideModule::instance().showGuideStep01();
}

// Within this class Screen means the enum from the header, not the template that homeScreen and
// the others are made of. With Screen::hidden no panel is opened here, but the home screen is
// still filled.
void HomeModule::initPanelHome(Screen screen, Guide guide, News news) {
    auto& ui = UIMain::instance();
    BonusModule::instance().initPanelHomeBonusAmount();
    if (screen == Screen::shown) {
        // Has to come before showPanelHome, which may start a guide that would otherwise be hidden
        // again at once.
        ui.hideAllGuide();
        showPanelHome(guide, news);
    }
    if (const auto cover = coverScreen.ifKept()) cover->clearPanel();
    // refresh leaves the hero cards out, so they are drawn here in both cases.
    refreshAllHeroSlot();
    // A shown home is refreshed by showHome, at once or after the news and rewards; a hidden one
    // gets its numbers and locks only here.
    if (screen == Screen::hidden) refresh();
    GameMain::instance().platformManager().panelHomeInitComplete();
    BattleListModule::instance().initCurrPanelState();
    MainModule::instance().initUITop(User::instance().readUiMainTopData());
}

// ---------------------------------------------------------------- keeping it up to date

void HomeModule::refresh() {
    refreshBtnStatus();  // a locked button shows no badge
    setHeroSkillEnabled();
    refreshHomeButtonsNumber();
    refreshHomeNumber();
    setBattleArray(User::instance().curBattleArray);
    MainModule::instance().refreshBottom();
}

void HomeModule::refreshHomeNumber() {
    const auto& player = User::instance();
    homeScreen.prepare().setCommandingNumber(player.getInSlotCommanding(), player.commanding());
    homeScreen.prepare().setFightingNumber(player.readFightingNumber());
}

void HomeModule::refreshHomeButtonsNumber() {
    const auto& player = User::instance();
    auto& home = homeScreen.prepare();
    // Owned and room in one text: 12 pieces with room for 50 give "12/50". The badges below are
    // plain counts from the modules of the features, and a count of zero is passed on as "0".
    home.setEquipBagNumber(std::to_string(player.equips.size()) + "/" +
                           std::to_string(player.getMaxEquipBagAmount()));
    home.setFragmentNumber(std::to_string(FragmentsModule::instance().fragmentsAmount()));
    home.setOfficialRankNumber(std::to_string(RankModule::instance().paradeAmount()));
    home.setHeroQualityUpNumber(std::to_string(HeroQualityUpModule::instance().qualityUpAmount()));
    home.setHeroStrengthenNumber(std::to_string(HeroStrengthenModule::instance().strengthenAmount()));
    home.setCelebrationNumber(std::to_string(CelebrationEntranceModule::instance().activityAmount()));
    home.setRewardsNumber(std::to_string(BonusModule::instance().rewardsAmount()));
}

void HomeModule::refreshBtnStatus() {
    const auto& openLevels = GuideManager::instance().mapOpenLevel;
    // The setter is called through the member pointer in the row, so another button of this kind
    // needs just a row in lockedButtons. Reaching the level is enough: with an open level of 12, a
    // player at 12 gets the button.
    for (const auto& [key, setEnabled] : lockedButtons) {
        const std::int32_t openLevel = lookUp(openLevels, key);
        (homeScreen.prepare().*setEnabled)(User::instance().level >= openLevel, openLevel);
    }
}

void HomeModule::setHeroSkillEnabled() {
    // With books at 20 and leader skills at 15, the shared button opens at 15.
    const std::int32_t openLevel = std::min(booksOpen(), leaderSkillsOpen());
    homeScreen.prepare().setHeroSkillEnabled(User::instance().level >= openLevel, openLevel);
}

void HomeModule::setBattleArray(std::int32_t formation) {
    homeScreen.prepare().setBattleArray(formation);
}

void HomeModule::redrawSlot(std::int32_t slot) {
    const auto& hero = lookUp(User::instance().heroSlots, slot);
    if (!hero) return homeScreen.prepare().changeHero(nullptr, slot);
    // changeHero gets a pointer to this local, so it is valid only for the length of the call.
    const HeroUiData shown = hero->readHeroUiData();
    homeScreen.prepare().changeHero(&shown, slot);
}

// The slot is found by id, not by pointer, so a new object for the same hero takes the place of
// the old one. The hero must not be null, since its id is read at once. The totals are refreshed
// as well, because the changed hero counts in them.
void HomeModule::refreshHeroSlot(const std::shared_ptr<Hero>& hero) {
    auto& lineup = User::instance().heroSlots;
    const std::int32_t slot = User::instance().readHeroSlotIndex(hero->id);
    if (!isSlot(slot)) return;
    lineup[size_t(slot)] = hero;
    redrawSlot(slot);
    refreshHomeNumber();
}

void HomeModule::refreshAllHeroSlot() {
    // Runs over the full number of slots, not the length of heroSlots, so that the cards of empty
    // places are cleared too.
    for (std::int32_t slot = 0; slot < slots; ++slot) redrawSlot(slot);
}

// ---------------------------------------------------------------- two slots change places

void HomeModule::onExchangeHeroClick(HeroExchangeEvent& event) {
    // Only asks the server; the player's lists stay as they are. That is why refreshAllHeroSlot
    // puts moved cards back: it draws from the unchanged lists.
    CHeroExChangeHero request;
    request.pos = event.pos;
    request.targetPos = event.targetPos;
    NetMessageHelper::sendMsg(request, {this, &HomeModule::refreshAllHeroSlot});
}

void HomeModule::onExChangeHeroResponse(const SHeroExChangeHeroResponse& answer) {
    // The positions come from the answer, not from the request, so they are checked before they
    // serve as indices.
    if (answer.status != SHeroExChangeHeroResponse::SUCCESS || !isSlot(answer.pos) ||
        !isSlot(answer.targetPos)) {
        Utility::debug(*this, "No exchange: " + std::to_string(answer.status));
        return refreshAllHeroSlot();  // the card goes back to where it came from
    }
    auto& player = User::instance();
    // Heroes, equipment and books belong together by index, so all three lists must change in
    // step. After an exchange of 0 and 3, the hero from 0 finds his equipment and books at 3; if
    // one list were left out, he would fight with those of the other hero.
    exchange(player.heroSlots, answer.pos, answer.targetPos);
    exchange(player.equipSlots, answer.pos, answer.targetPos);
    exchange(player.userBookInfos, answer.pos, answer.targetPos);
    redrawSlot(answer.pos);
    redrawSlot(answer.targetPos);
}

// ---------------------------------------------------------------- where the buttons lead

void HomeModule::onUIHeroSlotClicked(HeroSlotEvent& event) {
    HeroDetailModule::instance().showInSlotHeroDetail(event.pos);
}
void HomeModule::onUIHeroCardClicked(HeroSlotEvent& event) {
    HeroDetailModule::instance().showInSlotHeroDetail(event.pos);
}
void HomeModule::onUIHeroDevelopBarClicked() {
    HeroLevelUpModule::instance().showPanelHeroSelect();
}
void HomeModule::onUIHeroQualityUpClicked() {
    HeroQualityUpModule::instance().showQualityUpPanel();
}
void HomeModule::onUIHeroStrengthenClicked() {
    HeroStrengthenModule::instance().showStrengthenPanel();
}
void HomeModule::onUIFragmentSlotClicked() {
    FragmentsModule::instance().showFragmentList();
}
void HomeModule::onCardsBagClicked() {
    CardsBagModule::instance().onHomeCardsBagBtnClicked();
}
void HomeModule::onUIEquipBagClicked() {
    EquipModule::instance().showEquipBagList();
}
void HomeModule::onBonusClicked() {
    BonusModule::instance().showBonusPanel();
}
void HomeModule::onOfficialRankClicked() {
    RankModule::instance().showRankPanel();
}
void HomeModule::onCelebrationClicked() {
    CelebrationEntranceModule::instance().showCelebrationEntrancePanel();
}
// The button is locked below the lower of the two levels, so that isn't checked again. If the
// books open no later than the leader skills, they are always shown. Otherwise the level decides:
// with books at 20 and skills at 15, a player at 17 sees the skills and one at 21 the books.
void HomeModule::onHeroSkillClicked() {
    const bool hasBooks = booksOpen() <= leaderSkillsOpen() || User::instance().level > booksOpen();
    if (hasBooks) return ArtOfWarModule::instance().showArtofWarPanel();
    LeaderSkillModule::instance().showPanel();
}
void HomeModule::onChangeBattleArrayClick() {
    BattleArrayModule::instance().showPanel();
}

}  // namespace talvek
