/*
 * Runs the hero detail screen and carries out changes of the lineup. Events of the panel either
 * lead to another page or send a request. Pages with the player's own heroes are built from User
 * and CardsBagModule, while page_ remembers which kind of page is up and so decides what going
 * back and showAgain do. A lineup change takes two steps: the request is queued in changes_ or
 * removals_, and User's slots are altered only once the server has granted it. Answers are matched
 * to requests by their order alone, so each answer has to take one entry off its queue.
 */
#include "talvek/hero/hero_detail_module.h"

#include "stage/world.h"
#include "talvek/artofwar/art_of_war_module.h"
#include "talvek/bonus/bonus_module.h"
#include "talvek/cardsbag/cards_bag_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/equip/equip.h"
#include "talvek/equip/equip_module.h"
#include "talvek/friend/friends_module.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/guide/guide_module.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/home/home_module.h"
#include "talvek/msg/hero.h"
#include "talvek/tactical/tactical_module.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/artofwar/art_of_war_event.h"
#include "talvek/ui/card/card_events.h"
#include "talvek/ui/equip/equip_event.h"
#include "talvek/ui/hero/hero_in_slot_event.h"
#include "talvek/ui/hero/hero_list_item.h"
#include "talvek/ui/info/hero_bodyguard_event.h"
#include "talvek/ui/info/panel_hero_detail.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(HeroDetailModule)

namespace {

// Tests the slot's number, not whether somebody stands there: an empty slot has its page too.
bool isLineupSlot(std::int32_t slot) {
    return findIn(User::instance().heroSlots, slot) != nullptr;
}

// What only the hero detail shows of a hero.
void addDetails(HeroUiData& view, const Hero& hero) {
    view.combinedSkillList = hero.readCombinedSkillUiData();
    view.detailInfo = std::make_shared<CardPropInfoData>(hero.readHeroCardInfoUiData());
    view.activateLeaderSkill = hero.readActiveLeaderSkillUiData();
    // The price depends on the present level, so it has to be read again after the hero has gained
    // levels. Without design data the view keeps the price it had.
    if (const auto design = hero.readDesignData()) view.priceSell = design->salePrice(hero.lvCurr);
}

LineupUiData readLineupUiData() {
    const User& user = User::instance();
    const auto viewOf = [](const std::shared_ptr<Equip>& piece) {
        return piece ? std::make_shared<EquipUiData>(piece->readEquipUiData()) : nullptr;
    };
    LineupUiData lineup;
    for (std::int32_t slot = 0; slot < std::ssize(user.heroSlots); ++slot) {
        // Both lists get an entry before the slot is looked at, so that an index in them equals
        // the slot's number. An empty slot leaves a null hero and an equips entry with nothing
        // filled in; skipping it sooner would shift the slots behind it.
        auto& view = lineup.heros.emplace_back();
        auto& equips = lineup.equips.emplace_back();
        const auto& hero = lookUp(user.heroSlots, slot);
        if (!hero) continue;
        view = std::make_shared<HeroUiData>(hero->readHeroUiData());
        view->heroInSlot = slot;
        addDetails(*view, *hero);
        if (const auto& worn = lookUp(user.equipSlots, slot)) {
            equips.helmet = viewOf(worn->helmet);
            equips.armor = viewOf(worn->armor);
            equips.weapon = viewOf(worn->weapon);
        }
    }
    return lineup;
}

HeroDetailOptions ownHeroOptions(HeroDetailTab tab, GuardPlaces guardPlaces) {
    const std::int32_t openLevel = HeroGuardManager::instance().openUserLevel();
    // The opening level itself is enough: if it is 20, a player of level 20 has bodyguards and one
    // of level 19 does not. The level goes along with the answer for the panel's use.
    return {tab, User::instance().level >= openLevel, openLevel, guardPlaces};
}

// The lineup, then the other heroes, then the cards that are made to be swallowed or sold.
std::vector<HeroUiData> getHeroSlotsUiDataList(std::int32_t freeCommanding, std::int32_t slot) {
    auto heros = CardsBagModule::instance().getHeroUiDataList();
    // A hero from another slot can be chosen whatever he costs, because he only changes places and
    // his commanding is counted already. The one in this very slot cannot. Anybody from outside
    // has to fit into what is free: with 15 left, a hero of 15 is enabled and one of 16 is not.
    for (auto& hero : heros)
        hero.isEnabled = hero.heroInSlot >= 0 ? hero.heroInSlot != slot : hero.commanding <= freeCommanding;
    // Only EXP and MONEY cards outside the lineup move to the back. The partition is stable, so
    // both parts keep the order of the bag's list.
    std::ranges::stable_partition(heros, [](const HeroUiData& hero) {
        const auto kind = HeroManager::instance().readHeroData(hero.dataId)->cardType;
        return hero.heroInSlot >= 0 || (kind != HeroData::CARDTYPE_EXP && kind != HeroData::CARDTYPE_MONEY);
    });
    return heros;
}

// Call this after User's slots have been changed, as both answers about the lineup do; it tells
// those who show the lineup or count its power.
void followLineup() {
    TacticalModule::instance().followLineup();
    HomeModule::instance().refreshAllHeroSlot();
    stage::World::current().get<UserNotices>().lineupPowerChanged();
}

}  // namespace

HeroDetailModule::HeroDetailModule() {
    using Panel = PanelHeroDetail;
    using Self = HeroDetailModule;
    addCallback(Panel::EVENT_PANEL_DETAIL_BACK_HOME, &Self::onUIBackHome);
    addCallback(Panel::EVENT_PANEL_DETAIL_BACK_PREVIOUS, &Self::onUIBackPrevious);
    addCallback(HeroInSlotItem::EVENT_PANEL_DETAIL_SMALL_CARD_CLICK, &Self::onUISmallCardClick);
    addCallback(Panel::EVENT_PANEL_DETAIL_EQUIP_SLOT_CLICK, &Self::onUIEquipSlotClick);
    addCallback(Panel::EVENT_PANEL_DETAIL_ART_OF_WAR_SLOT_CLICK, &Self::onUIArtOfWarSlotClick);

    addCallback(Panel::EVENT_PANEL_DETAIL_SHOW_HERO_LIST, &Self::onUIShowHeroList);
    addCallback(Panel::EVENT_PANEL_DETAIL_CHANGE_HERO, &Self::onUIChangeHero);
    addCallback(Panel::EVENT_PANEL_DETAIL_CANCEL_HERO_BATTLE, &Self::onUICancelHeroBattle);
    addCallback(MessageType::S_HERO_CHANGE_HERO_RESPONSE, &Self::onChangeHeroResponse);
    addCallback(MessageType::S_HERO_CANCEL_HERO_BATTLE_RESPONSE, &Self::onCancelHeroBattleResponse);

    addCallback(Panel::EVENT_PANEL_DETAIL_OPEN_BODYGUARD_SLOT_CLICK, &Self::onClickOpenBodyguard);
    addCallback(Panel::EVENT_PANEL_DETAIL_EQUIPPED_BODYGUARD_CLICK, &Self::onClickEquippedBodyguard);
    // Choosing a bodyguard for a place and replacing the one who is there share a handler.
    addCallback(Panel::EVENT_PANEL_DETAIL_CHANGE_BODYGUARD_CLICK, &Self::onClickEquippedBodyguard);
    addCallback(Panel::EVENT_PANEL_DETAIL_CONFIRM_EQUIPPED_BODYGUARD_CLICK,
                &Self::onClickConfrimEquippedBodyguard);
    addCallback(Panel::EVENT_PANEL_DETAIL_DRESS_BODYGUARD_EQUIP_CLICK, &Self::onClickGuardDressEquip);
    addCallback(Panel::EVENT_PANEL_DETAIL_BODYGUARD_EQUIP_NOT_OPEN_CLICK,
                &Self::onClickBodyguardEquipNotOpen);
    addCallback(Panel::EVENT_PANEL_DETAIL_CONFIRM_BODYGUARD_EQUIP_CLICK,
                &Self::onClickConfrimEquippedBodyguardEquip);
    addCallback(Panel::EVENT_PANEL_DETAIL_EQUIPPED_BODYGUARD_LIST_BACK_CLICK,
                &Self::onClickEquippedBodyguardListBack);
    addCallback(MessageType::S_HERO_GUARD_OPEN_RESPONSE, &Self::onHeroGuardOpenResponse);
    addCallback(MessageType::S_HERO_GUARD_ADD_RESPONSE, &Self::onHeroGuardAddResponse);
    addCallback(MessageType::S_HERO_GUARD_SET_EQUIP_RESPONSE, &Self::onHeroGuardSetEquipResponse);
    // A lost answer leaves the panel waiting, so the module listens for that as well as for the
    // answers themselves.
    stage::World::current().get<UserNotices>().answerLost.add({this, &HeroDetailModule::onAnswerLost});
}

// ---------------------------------------------------------------- coming and going

Screen<PanelHeroDetail> HeroDetailModule::screen() {
    return Screen<PanelHeroDetail>(UiConstant::PANEL_HERO_DETAIL);
}

void HeroDetailModule::showInSlotHeroDetail(std::int32_t slot) {
    showSlotPage(slot, HeroDetailTab::card);
}

void HeroDetailModule::showSlotPage(std::int32_t slot, HeroDetailTab tab) {
    // An unknown slot is turned away before page_ changes, so page_ still fits the page that is on
    // the screen.
    if (!isLineupSlot(slot)) return Utility::debug(*this, "No such slot: " + std::to_string(slot));
    page_ = Page::slot;
    screen().open().showHeroDetailSlotInfo(readLineupUiData(), slot,
                                           ownHeroOptions(tab, GuardPlaces::usable));
}

void HeroDetailModule::showHeroDetail(const HeroUiData& hero, GuardPlaces guardPlaces, WayBack back) {
    // The way back is set apart from opening, because showListPage opens the screen without one.
    // Thus showAgain and a look at a card can use showListPage without giving a new way back.
    UIMain::instance().setWayBack(screen().id(), std::move(back));
    page_ = Page::ownHeros;
    // showListPage reads guardPlaces_, so it has to be set first. It is kept in a member because
    // showAgain needs it later.
    guardPlaces_ = guardPlaces;
    showListPage(hero.id, HeroDetailTab::card);
}

void HeroDetailModule::showListPage(const std::string& heroId, HeroDetailTab tab) {
    auto heros = CardsBagModule::instance().getHeroUiDataList();
    for (auto& hero : heros) addDetails(hero, *User::instance().readHero(hero.id));
    // The hero may have left the bag since the page was last shown, for instance as material. The
    // list then begins at its first entry. The index is worked out before the list is moved away
    // in the next statement.
    const auto first = std::ranges::find(heros, heroId, &HeroUiData::id);
    const int index = first == heros.end() ? 0 : int(first - heros.begin());
    screen().open().showHeroDetailInfo(sharedRecords(std::move(heros)), index,
                                       ownHeroOptions(tab, guardPlaces_));
}

// The heroes are shown just as the caller hands them over. addDetails needs a Hero to read from,
// so any details have to be in the records already.
void HeroDetailModule::showAutoHeroDetail(std::vector<HeroUiData> heros, bool showGuards, WayBack back) {
    page_ = Page::othersHeros;
    HeroDetailOptions options{.bodyguardIsOpen = showGuards, .guardPlaces = GuardPlaces::shown};
    screen().open(std::move(back)).showHeroDetailInfo(sharedRecords(std::move(heros)), 0, options);
}

void HeroDetailModule::showAgain() {
    auto& panel = screen().open();
    // These heroes are not read from User, so there is nothing newer to show and opening the panel
    // is enough.
    if (page_ == Page::othersHeros) return;
    if (page_ == Page::ownHeros) {
        const auto [hero, tab] = panel.shownHero();
        showListPage(hero, tab);
    } else {
        // A look at a hero from a slot's list ends here too: the slot's page comes up instead, and
        // showSlotPage sets page_ to Page::slot.
        const auto [slot, tab] = panel.shownSlot();
        showSlotPage(slot, tab);
    }
}

void HeroDetailModule::onAnswerLost() {
    // Draws the page again from User, which a request without an answer has not changed. The check
    // keeps a late loss from bringing up the panel over another screen.
    if (screen().ifShown()) showAgain();
}

void HeroDetailModule::onUIBackHome() {
    screen().drop();
    HomeModule::instance().showPanelHome();
}

void HeroDetailModule::onUIBackPrevious() {
    // A look at a hero from the list happens within the same panel, so going back returns to the
    // list shown before and leaves the screen's way back unused. From the other pages that way is
    // taken, and home is the last resort if there is none.
    if (page_ == Page::heroOfList) {
        page_ = Page::slot;
        return screen().open().showOldHeroList();
    }
    if (!UIMain::instance().back()) onUIBackHome();
}

void HeroDetailModule::onUISmallCardClick(const CardSmallClickEvent& event) {
    // A card whose data is not a hero's gives null here, and the click is ignored before page_
    // changes.
    const auto hero = std::dynamic_pointer_cast<HeroUiData>(event.item->data());
    if (!hero) return;
    page_ = Page::heroOfList;
    guardPlaces_ = GuardPlaces::shown;
    showListPage(hero->id, HeroDetailTab::card);
}

void HeroDetailModule::onUIEquipSlotClick(const EquipEvent& event) {
    EquipModule::instance().showInSlotEquipDetail(event.equipInSlot);
}

void HeroDetailModule::onUIArtOfWarSlotClick(const ArtOfWarEvent& event) {
    ArtOfWarModule::instance().showArtOfWarInSlotDetail(event.artOfWarData, event.artOfWarInSlot);
}

// ---------------------------------------------------------------- the lineup

void HeroDetailModule::onUIShowHeroList(const HeroInSlotEvent& event) {
    showHeroSlotList(event.pos);
}

void HeroDetailModule::showHeroSlotList(std::int32_t slot) {
    if (!screen().ifShown()) showInSlotHeroDetail(slot);  // the list's back button leads there
    const User& user = User::instance();
    const auto& present = lookUp(user.heroSlots, slot);
    // The hero in this slot would make room for the new one, so his cost is not counted as used.
    // If the lineup uses 45 of 50 and he costs 10, then 35 are used and 15 are free for his
    // successor.
    const std::int32_t used = user.getInSlotCommanding() - (present ? present->commanding : 0);
    const auto heros = sharedRecords(getHeroSlotsUiDataList(user.commanding() - used, slot));
    screen().open().showHeroList(heros, slot, used, user.commanding());
    GuideModule::instance().checkGuideSelectHero(heros, slot);
}

void HeroDetailModule::onUIChangeHero(const HeroInSlotEvent& event) {
    // The answer's handler indexes heroSlots with the remembered slot unchecked, so a wrong one
    // has to be stopped here.
    if (!isLineupSlot(event.pos)) return Utility::debug(*this, "No such slot: " + std::to_string(event.pos));
    CHeroChangeHero request;
    request.pos = event.pos;
    request.newHeroId = event.heroId;
    // The lineup is left alone until the answer comes. The request is queued while the arguments
    // are built, so its entry exists before any answer can arrive.
    NetMessageHelper::sendMsg(request, remember(changes_, event.pos, event.heroId));
}

void HeroDetailModule::onUICancelHeroBattle(const HeroInSlotEvent& event) {
    if (!isLineupSlot(event.pos)) return Utility::debug(*this, "No such slot: " + std::to_string(event.pos));
    CHeroCancelHeroBattle request;
    request.pos = event.pos;
    auto question = ConfirmUiData::ofTexts(StringTable::HERO_MSG_TITLE_REMOVE_FROM_TACTICAL_SLOTS,
                                           StringTable::HERO_MSG_REMOVE_FROM_TACTICAL_SLOTS);
    // The request is captured as a copy, since the event is gone by the time the player answers.
    // It is queued only on confirming: an entry for a question that was cancelled would later be
    // taken for the next answer.
    question.offerConfirmOrCancel({this, "remove", [this, request] {
                                       NetMessageHelper::sendMsg(request, remember(removals_, request.pos));
                                   }});
    ConfirmModule::instance().showConfirmPanel(question);
}

// Returns what forgets the request again, for when its answer is lost.
stage::Callback<void()> HeroDetailModule::remember(SlotRequests& requests, std::int32_t slot,
                                                   std::string heroId) {
    // Two waiting requests may have the same slot and hero, so the serial is what tells them
    // apart.
    requests.push_back({++lastSerial_, slot, std::move(heroId)});
    // The callback refers to the queue itself, which must therefore be a member such as changes_
    // and not a local one. If the entry has been taken already, erasing finds nothing and does no
    // harm.
    return {this, "forget", [&requests, serial = lastSerial_] {
                std::erase_if(requests,
                              [serial](const SlotRequest& request) { return request.serial == serial; });
            }};
}

// The oldest request, which has now been answered; empty if the server has refused it.
std::optional<HeroDetailModule::SlotRequest> HeroDetailModule::takeGranted(SlotRequests& requests,
                                                                           std::int32_t status) {
    if (requests.empty()) {
        Utility::debug(*this, "An answer about the lineup that nobody waits for");
        return std::nullopt;
    }
    // The entry goes before the status is looked at, because a refusal answers a request too. If
    // changes for slots 2 and 4 are waiting and the first is refused, the next answer must find
    // slot 4 at the front, not slot 2.
    const SlotRequest request = std::move(requests.front());
    requests.pop_front();
    if (status == 0) return request;
    Utility::debug(*this, "The server has refused the lineup with code " + std::to_string(status));
    return std::nullopt;
}

// Equipment and book stay with their slots.
void HeroDetailModule::onChangeHeroResponse(const SHeroChangeHeroResponse& answer) {
    const auto request = takeGranted(changes_, answer.status);
    if (!request) return;
    User& user = User::instance();
    const auto hero = user.readHero(request->heroId);
    // The hero can have gone while the request was under way. The lineup then stays as it was.
    if (!hero) return Utility::debug(*this, "An unknown hero in the lineup: " + request->heroId);

    auto& place = user.heroSlots[std::size_t(request->slot)];
    // A hero who already stands in the lineup swaps places. With A, B, C in slots 0 to 2, moving C
    // to slot 0 first puts A into slot 2 and then C into slot 0. The order matters, since `place`
    // still has to hold the old hero here. If slot 0 was empty, slot 2 becomes empty. A hero from
    // outside has a negative index and simply replaces the old one.
    if (const auto former = user.readHeroSlotIndex(hero->id); former >= 0)
        user.heroSlots[std::size_t(former)] = place;
    place = hero;

    // The slots are final from here on, and what follows reads or shows them.
    followLineup();
    if (screen().ifShown()) showInSlotHeroDetail(request->slot);
    BonusModule::instance().updateBonusStateOnBattleHero();
    GuideModule::instance().checkShowBackHomeCircle();
}

void HeroDetailModule::onCancelHeroBattleResponse(const SHeroCancelHeroBattleResponse& answer) {
    const auto request = takeGranted(removals_, answer.status);
    if (!request) return;
    User& user = User::instance();
    const auto slot = std::size_t(request->slot);
    user.heroSlots.at(slot) = nullptr;
    // Unlike a change of hero, a removal also clears the slot's equipment and book, so a hero who
    // comes later finds neither.
    user.equipSlots.at(slot) = nullptr;
    user.userBookInfos.at(slot) = nullptr;

    followLineup();
    if (screen().ifShown()) showInSlotHeroDetail(request->slot);
}

}  // namespace talvek
