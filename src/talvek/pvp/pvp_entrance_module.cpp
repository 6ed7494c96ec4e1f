/*
 * Leads from one hub to the fights between players and serves the two screens that they share. The
 * constructor ties the panels' events to the modules that answer them, and the hub asks those
 * modules for its numbers at each refresh. To order a team, `showCommonTacticalPanel` keeps the
 * type and the confirm callback, and `onTacticalConfirm` later uses them to choose the receiver
 * and to go on. The player's teams are read from `User`, the reinforcements and the temple's
 * records, another player's from the message.
 */
#include "talvek/pvp/pvp_entrance_module.h"

#include "talvek/equip/equip.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/msg/player_state.h"
#include "talvek/msg/records.h"
#include "talvek/pvp/arena/arena_data.h"
#include "talvek/pvp/arena/arena_module.h"
#include "talvek/pvp/boss/boss_module.h"
#include "talvek/pvp/lastblood/last_blood_module.h"
#include "talvek/pvp/ranking/fight_ranking_module.h"
#include "talvek/pvp/temple/temple_blood_module.h"
#include "talvek/rank/rank_data.h"
#include "talvek/tactical/reinforcement_data.h"
#include "talvek/tactical/tactical_module.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/pvp/panel_pvp_entrance.h"
#include "talvek/ui/pvp/panel_pvp_hero_detail.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/tactical/panel_common_tactical.h"
#include "talvek/ui/tactical/tactical_events.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(PVPEntranceModule)

namespace {

constexpr Screen<PanelPVPEntrance> hubScreen(UiConstant::PANEL_PVP_ENTRANCE);
constexpr Screen<PanelCommonTactical> orderScreen(UiConstant::PANEL_COMMON_TACTICAL);
constexpr Screen<PanelPVPHeroDetail> teamScreen(UiConstant::PANEL_PVP_HERO_DETAIL);

// Null without a record, or for a hero whom the design data doesn't know.
std::shared_ptr<Hero> heroOfRecord(const std::shared_ptr<SHeroInfo>& record) {
    if (!record) return nullptr;
    const auto hero = std::make_shared<Hero>();
    hero->initByMsgData(*record);
    return hero->readDesignData() ? hero : nullptr;
}

std::shared_ptr<Hero> ownOrOfferedHero(const std::string& heroId) {
    // The player's own hero comes before a reinforcement with the same id. The result may be null,
    // which `teamMemberView` passes on.
    const auto own = User::instance().readHero(heroId);
    return own ? own : ReinforcementManger::instance().readHero(heroId);
}

// Here a reinforcement brings about no combined skill.
std::shared_ptr<HeroUiData> teamMemberView(const std::shared_ptr<Hero>& hero) {
    const auto design = hero ? hero->readDesignData() : nullptr;
    if (!design) return nullptr;
    const auto view = std::make_shared<HeroUiData>(hero->readHeroUiData());
    // The last-blood mode holds for the temple's team as well, since both readers below come
    // through here.
    view->combinedSkillList = TacticalModule::instance().checkHeroCombinedSkillUiData(
        *view, design->combinedSkillList, PanelTactical::PANEL_MODE_LAST_BLOOD);
    return view;
}

TeamUiData readCommonTeam() {
    TeamUiData team;
    // A slot whose hero isn't found gives a null entry, not a shorter list, so an entry's index is
    // its slot.
    for (const auto& heroId : User::instance().tacticalSlots())
        team.push_back(teamMemberView(ownOrOfferedHero(heroId)));
    return team;
}

// The server writes "battle_" before the uuids of the temple's team.
std::string plainHeroId(const std::string& templeId) {
    // For example, "battle_ab12" gives "ab12", and an id without the mark comes back as it is.
    constexpr std::string_view mark = "battle_";
    const auto found = templeId.find(mark);
    return found == std::string::npos ? templeId : templeId.substr(found + mark.size());
}

TeamUiData readTempleTeam(const std::string& newHeroId) {
    TeamUiData team;
    for (const auto& templeId : User::instance().tHeroSlots) {
        // Read before `emplace_back`, with null entries counted too, so it is the index in
        // `tHeroSlots` that `readTeamRecord` is asked for.
        const int slot = int(team.size());
        auto hero = ownOrOfferedHero(plainHeroId(templeId));
        // An id that neither the player's heroes nor the reinforcements know is looked up in the
        // temple's record; an empty id stays an empty place.
        if (!hero && !templeId.empty())
            hero = heroOfRecord(TempleBloodModule::instance().readTeamRecord(slot));
        if (const auto& view = team.emplace_back(teamMemberView(hero)))
            view->heroInSlot = slot < Constant::BATTLE_SLOTS_AMOUNT ? slot : TeamGrid::REINFORCEMENT_SLOT;
    }
    // Without any temple slots the new hero isn't added either. Otherwise he comes after them as a
    // reinforcement.
    if (team.empty() || newHeroId.empty()) return team;
    if (const auto& view = team.emplace_back(teamMemberView(ownOrOfferedHero(newHeroId))))
        view->heroInSlot = TeamGrid::REINFORCEMENT_SLOT;
    return team;
}

}  // namespace

PVPEntranceModule::PVPEntranceModule() {
    using Hub = PanelPVPEntrance;
    // The lambdas call `instance()` at the click, not here, so building this module doesn't touch
    // the fights' modules.
    addCallback(Hub::EVENT_LASTBLOOD_CLICK, [] { LastBloodModule::instance().showPanel(); });
    addCallback(Hub::EVENT_COMBAT_POWER_RANK_CLICK,
                [] { FightRankingModule::instance().showFightRanking(); });
    addCallback(Hub::EVENT_ARENA_CLICK, [] { ArenaModule::instance().showPanel(); });
    addCallback(Hub::EVENT_BOSS_CLICK, [] { BossModule::instance().showPanel(); });
    addCallback(Hub::EVENT_TEMPLEBLOOD_CLICK, [] { TempleBloodModule::instance().showTemplePanel(); });
    for (const char* back : {PanelCommonTactical::EVENT_BACK_CLICK, PanelPVPHeroDetail::EVENT_BACK_CLICK})
        addCallback(back, [] { UIMain::instance().back(); });
    addCallback(PanelCommonTactical::EVENT_CONFIRM_CLICK, &PVPEntranceModule::onTacticalConfirm);
    // The formation can't be changed there.
    addCallback(PanelCommonTactical::EVENT_BATTLE_ARRAY_CLICK, [] {});
    GameDay::instance().renewed.add({this, &PVPEntranceModule::refreshHub});
}

// ---------------------------------------------------------------- the hub

void PVPEntranceModule::showPVPEntrancePanel() {
    hubScreen.open();
    // Has to follow `open`, as it does nothing while the hub isn't shown.
    refreshHub();
}

void PVPEntranceModule::refreshHub() {
    const auto shown = hubScreen.ifShown();
    if (!shown) return;
    PanelPVPEntrance& hub = *shown;
    showLastBloodState(hub);

    const std::int32_t arenaLevel = ArenaManager::instance().levelLimit;
    // Reaching the limit is enough: if it is 20, level 20 opens the arena, and level 19 shows 0
    // without asking for the attacks left.
    const bool arenaIsOpen = User::instance().level >= arenaLevel;
    hub.setArenaBtnIsEnabled(arenaIsOpen, arenaLevel);
    hub.setArenaBtnNum(arenaIsOpen ? ArenaModule::instance().attackTimesLeft() : 0);
}

void PVPEntranceModule::showLastBloodState(PanelPVPEntrance& hub) {
    const auto& lastBlood = LastBloodModule::instance();
    const auto openLevel = lastBlood.readOpenLevel();
    // Without an event the button keeps its last state.
    if (!openLevel) return;
    const bool isOpen = User::instance().level >= *openLevel;
    const bool hasNews = isOpen && lastBlood.isHaveNewInfo();
    hub.setLastBloodBtnIsEnabled(isOpen, *openLevel);
    hub.setLastBloodHaveNewInfo(hasNews);
    // News takes the place of the number: an amount of 4 shows as 4, but as 0 while there are
    // unseen reports or the level is too low.
    hub.setLastBloodNum(isOpen && !hasNews ? lastBlood.lastBloodAmount() : 0);
}

// ---------------------------------------------------------------- the order of battle

void PVPEntranceModule::showCommonTacticalPanel(Callback cb, Callback cbBack, TacticalType type,
                                                const std::string& newHeroId) {
    // Kept for `onTacticalConfirm`. A later call replaces both, so the latest opening counts.
    commonTacticalType_ = type;
    commonTacticalConfirm_ = cb;
    TacticalModule::instance().followLineup();

    auto& panel = orderScreen.open(cbBack ? cbBack : cb);
    panel.setCurbattleArray(User::instance().curBattleArray);
    // `newHeroId` matters to the temple's team only.
    panel.initData(type == TYPE_TEMPLE_BLOOD ? readTempleTeam(newHeroId) : readCommonTeam());
}

void PVPEntranceModule::onTacticalConfirm(const PanelTacticalEvent& event) {
    if (commonTacticalType_ == TYPE_COMMON) {
        TacticalModule::instance().sendTacticalRequest(event.heros);
    } else {
        TempleBloodModule::instance().sendTempleTacticalRequest(event.heros);
    }
    // Opening it assigns `commonTacticalConfirm_`, which would replace the function in the middle
    // of its own call; the copy outlasts that. The call doesn't wait for an answer to the request.
    const Callback next = commonTacticalConfirm_;  // it may open the panel again
    next();
}

// ---------------------------------------------------------------- another player's team

void PVPEntranceModule::showUserDetailPanel(const SUserDetailBase& msg, Callback cb) {
    // Needs its rank, equipment and books before the heroes are read, since `readHeroUiData` gets
    // it for each of them.
    Hero::Context lineup;
    lineup.rank = msg.officialRank;
    std::vector<EquipGroupUiData> equips;
    for (const auto& worn : msg.equipInfos) {
        const auto& group = lineup.equips.emplace_back(std::make_shared<EquipGroup>());
        group->initByMsg(worn);
        equips.push_back(group->readUiData());
    }
    for (const auto& info : msg.aowInfos) {
        // A missing book stays as a null entry, so the ones after it keep their positions.
        const auto& book = lineup.books.emplace_back(info ? std::make_shared<UserArtOfWarBook>() : nullptr);
        if (book) book->initMsgBookInfo(*info);
    }
    std::vector<std::shared_ptr<HeroUiData>> heroes;
    for (const auto& info : msg.heroInfos) {
        // Null heroes count too: of a hero, a gap and a hero, the last one gets slot 2.
        lineup.slot = std::int32_t(heroes.size());
        const auto hero = heroOfRecord(info);
        heroes.push_back(hero ? std::make_shared<HeroUiData>(hero->readHeroUiData(lineup)) : nullptr);
    }

    auto& panel = teamScreen.open(cb);
    panel.initHeroTeamData(std::move(heroes));
    panel.initEquipData(std::move(equips));
    // The leader is picked once the heroes and the equipment are in the panel.
    panel.showInSlotHeroDetailInfo(Constant::HERO_ROLE_LEADER);
    panel.setPlayerData(msg.alliance, msg.userName, RankManager::instance().readRankName(msg.officialRank),
                        msg.userLevel);
}

}  // namespace talvek
