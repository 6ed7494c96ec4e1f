/*
 * Runs the level-up screen, from choosing a hero or guard to applying the server's answer. Panel
 * events store the chosen id and the cards to swallow in two fields, and each step looks the hero
 * up again by that id. Confirming checks the choice locally, asks about precious cards and sends
 * the request. The player's data changes when the answer arrives, whether or not the panel is
 * still shown.
 */
#include "talvek/hero/hero_level_up_module.h"

#include "talvek/cardsbag/cards_bag_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/display/control/list_item.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/guide/guide_module.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_detail_module.h"
#include "talvek/hero/hero_develop_module.h"
#include "talvek/hero/hero_level_up.h"
#include "talvek/home/home_module.h"
#include "talvek/msg/hero.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_events.h"
#include "talvek/ui/hero/hero_list_item.h"
#include "talvek/ui/hero/panel_hero_lvup.h"
#include "talvek/ui/info/hero_bodyguard.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(HeroLevelUpModule)

namespace {

// Handlers that bring the screen up use open(). Those that merely update it use ifShown() and must
// test the result, since the player may have left.
constexpr Screen<PanelHeroLvup> levelUpScreen(UiConstant::PANEL_HERO_LVUP);

bool carriesGuards(const Hero& card) {
    return card.readGuardAmount() > 0;
}

// Goes by the quality the line starts with, not the one the card has now: a bonus hero that starts
// at 3 doesn't count, however far it has come.
bool isPrecious(const Hero& card) {
    const auto design = card.readDesignData();
    return design && design->cardType == HeroData::CARDTYPE_BONUS_HERO && design->qualityInit >= 4;
}

// Those of the cards that the player would be sorry to lose.
std::vector<std::shared_ptr<Hero>> lossesAmong(const std::vector<std::string>& cardIds,
                                               bool (*isLoss)(const Hero&)) {
    // Keeps the order of cardIds and skips ids that the player doesn't have, so the result may be
    // shorter or empty.
    std::vector<std::shared_ptr<Hero>> losses;
    for (const auto& id : cardIds) {
        const auto card = User::instance().readHero(id);
        if (card && isLoss(*card)) losses.push_back(card);
    }
    return losses;
}

// Why the server would refuse; empty when it wouldn't.
std::string levelUpObstacle(const std::string& heroId, const std::vector<std::string>& cardIds) {
    const User& user = User::instance();
    // Looked up first because the level arithmetic below needs the hero. A guard may be levelled
    // too, whereas the cards to be swallowed are looked up with readHero.
    const auto hero = user.readHeroOrGuard(heroId);
    if (!hero) return "hero cannot be found! " + heroId;
    for (const auto& id : cardIds) {
        if (!user.readHero(id)) return "consumeHeros cannot be found! " + id;
        if (id == heroId) return "cannot consume oneself ! " + id;
    }
    const HeroLevelUp levelUp(*hero);
    // Also stops a hero without design data, whose list of steps is empty. Further down its cost
    // would come out as 0 and the money test would let it pass.
    if (levelUp.isAtMaximum()) return "hero level max! " + heroId;
    for (const auto& id : cardIds) {
        if (user.checkHeroInSlot(id)) return "hero is fighting! " + id;
    }
    if (cardIds.empty() || cardIds.size() > HeroData::SWALLOW_CARD_NUM)
        return "consumeHeros length is " + std::to_string(cardIds.size());
    // Having exactly the cost is enough: 500 money passes for a cost of 500, 499 doesn't.
    if (const auto cost = levelUp.cost(cardIds.size()); user.money() < cost)
        return "money not enough ! money:" + std::to_string(user.money()) +
               " needMoney:" + std::to_string(cost);
    return {};
}

}  // namespace

// Wires the panel's events, the server's answer and the notice of a lost answer to their handlers.
// Returning to the list and clicking its hero tab share one handler, so both build the list
// afresh.
HeroLevelUpModule::HeroLevelUpModule() {
    using Panel = PanelHeroLvup;
    using Self = HeroLevelUpModule;
    addCallback(Panel::EVENT_RETURN_HERO_LIST, &Self::showLvupHeroList);
    addCallback(Panel::EVENT_LIST_BOTTOM_HERO_CLICK, &Self::showLvupHeroList);
    addCallback(Panel::EVENT_LIST_BOTTOM_BODYGUARD_CLICK, &Self::onUIClickShowGuardList);
    addCallback(Panel::EVENT_CONFIRM_SELECTED_HERO, &Self::onUIConfirmSelectedHero);
    addCallback(Panel::EVENT_MORE_INFO_CLICK, &Self::onUIMoreInfoClick);
    addCallback(HeroListItem::EVENT_PANEL_HEROLVUP_SMALL_CARD_CLICK, &Self::onUISmallCardClick);
    addCallback(Panel::EVENT_SWALLOW_CARD_CLICK, &Self::onUIShowSwallowCardList);
    addCallback(Panel::EVENT_AUTO_SELECT_SWALLOW_CARD_CLICK, &Self::onUIAutoSelectSwallowCard);
    addCallback(Panel::EVENT_CONFIRM_SWALLOW_CARD_SELECT, &Self::onUIConfirmSwallowCardSelect);
    addCallback(Panel::EVENT_CONFIRM_HERO_LVUP, &Self::onUIConfirmLvup);
    addCallback(Panel::EVENT_CANCEL_HERO_LVUP, &Self::onUICancelLvup);
    addCallback(MessageType::S_HERO_ADD_EXP_REPONSE, &Self::onAddExpResponse);
    stage::World::current().get<UserNotices>().answerLost.add({this, &Self::onAnswerLost});
}

// ---------------------------------------------------------------- coming and going

void HeroLevelUpModule::setPanelOpenedByOtherModule(const std::string& resumePanel) {
    UIMain::instance().setWayBack(levelUpScreen.id(), CardsBagModule::instance().wayBackTo(resumePanel));
}

void HeroLevelUpModule::showPanelHeroSelect() {
    levelUpScreen.open().showPanelHeroSelect(User::instance().money());
    GuideModule::instance().showLvupHeroList();
}

void HeroLevelUpModule::onUICancelLvup() {
    HomeModule::instance().goBack();
}

// ---------------------------------------------------------------- choosing the hero

std::shared_ptr<Hero> HeroLevelUpModule::target() const {
    // Null when no hero is chosen or the chosen one is gone, so callers must test it. Storing the
    // id instead of a pointer means that each step sees the hero as he is now.
    return User::instance().readHeroOrGuard(selectLvupHeroId_);
}

void HeroLevelUpModule::showLvupHeroList() {
    auto heroes = CardsBagModule::instance().getHeroUiDataList();
    // Cards made to yield experience or money can't be levelled themselves. Cards without design
    // data go too, as their type can't be told.
    std::erase_if(heroes, [](const HeroUiData& hero) {
        const auto design = HeroManager::instance().readHeroData(hero.dataId);
        return !design || design->cardType == HeroData::CARDTYPE_EXP ||
               design->cardType == HeroData::CARDTYPE_MONEY;
    });
    for (auto& hero : heroes) hero.type = UiConstant::ITEM_HERO_LEVEL_UP;
    levelUpScreen.open().showPanleHeroList(std::move(heroes), UiConstant::LIST_HERO);
    GuideModule::instance().showSelectLvupHero();
}

void HeroLevelUpModule::onUIClickShowGuardList() {
    levelUpScreen.open().showPanleHeroList(User::instance().readAllGuardsUiData(),
                                           UiConstant::LIST_BODYGUARD);
}

void HeroLevelUpModule::onUIConfirmSelectedHero(const HeroSelectCardEvent& event) {
    selectLvupHeroId_ = event.heroId;
    // The cards were picked for the hero chosen before. Left in place, they would be sent for the
    // new one if the player confirmed without picking again.
    swallowList_.clear();
    const auto hero = target();
    const auto panel = levelUpScreen.ifShown();
    if (hero && panel) panel->setLvupHeroMaxNeedExp(HeroLevelUp(*hero).expToMaximum());
    GuideModule::instance().showSelectSwallowCardCircle();
}

void HeroLevelUpModule::onUISmallCardClick(const CardSmallClickEvent& event) {
    // Other screens list heroes in the same rows, and there the small card does nothing.
    const auto panel = levelUpScreen.ifShown();
    if (!panel) return;
    const auto hero = std::dynamic_pointer_cast<HeroUiData>(event.item->data());
    // A guard is chosen for levelling at once, while a hero opens the detail screen, which is
    // given the way back to this one.
    if (User::instance().checkHeroIsGuard(hero->id)) return panel->setLvupSelectHero(*hero);
    HeroDetailModule::instance().showHeroDetail(*hero, GuardPlaces::shown, UIMain::instance().wayHere());
}

void HeroLevelUpModule::onUIMoreInfoClick(const CardInfoClickEvent& event) {
    const auto hero = User::instance().readHeroOrGuard(event.cardId);
    const auto panel = levelUpScreen.ifShown();
    if (!hero || !panel) return;
    auto data = hero->readHeroUiData();
    data.detailInfo = std::make_shared<CardPropInfoData>(hero->readHeroCardInfoUiData());
    panel->showPropAni(data);
}

// ---------------------------------------------------------------- choosing the cards

void HeroLevelUpModule::onUIShowSwallowCardList(const HeroSelectCardEvent& event) {
    // Sets the hero itself, so this step doesn't depend on onUIConfirmSelectedHero having run
    // before.
    selectLvupHeroId_ = event.heroId;
    const auto hero = target();
    const auto panel = levelUpScreen.ifShown();
    if (hero && panel) {
        const HeroLevelUp levelUp(*hero);
        panel->showPanelSwallowCardList(levelUp.candidates(), levelUp.expToMaximum());
    }
    GuideModule::instance().showSelectLvupCard();
}

void HeroLevelUpModule::onUIAutoSelectSwallowCard(const HeroSelectCardEvent& event) {
    selectLvupHeroId_ = event.heroId;
    const auto hero = target();
    const auto panel = levelUpScreen.ifShown();
    if (!hero || !panel) return;
    // No value means that the player has no suitable card, and he is told so. An empty list is
    // different: the hero is at the maximum level, and the panel gets a selection of none. The
    // pick isn't stored here; swallowList_ is filled when the selection is confirmed.
    if (auto cards = HeroLevelUp(*hero).automaticPick())
        return panel->setAutoSelectLvupCard(std::move(*cards));
    ConfirmModule::instance().showFastConfirmPanel(
        StringTable::inst().getStr(StringTable::HERO_GUARD_HERO_LIST_EMPTY));
}

void HeroLevelUpModule::onUIConfirmSwallowCardSelect(const HeroSelectCardEvent& event) {
    // The experience in the event serves the preview alone. The request carries just the card ids,
    // and the level comes from the answer.
    swallowList_ = event.swallowList;
    const auto hero = target();
    const auto panel = levelUpScreen.ifShown();
    if (hero && panel)
        panel->showAfterSwallowCardHeroInfo(HeroLevelUp(*hero).preview(swallowList_.size(), event.lvupExp));

    // Concerns chosen cards that have guards of their own. The choice is already stored and
    // previewed by now. Precious cards are asked about later, in addExp.
    if (const auto masters = lossesAmong(swallowList_, carriesGuards); !masters.empty()) {
        auto warning = HeroDevelopModule::lossWarning(StringTable::HERO_LEVEL_UP_WARNNING, masters);
        // Moves the second text into the first place and leaves the second empty.
        warning.txt01 = std::exchange(warning.txt02, "");
        ConfirmModule::instance().showConfirmPanel(warning);
    }
}

// ---------------------------------------------------------------- the request and its answer

void HeroLevelUpModule::onUIConfirmLvup() {
    if (target()) addExp(selectLvupHeroId_, swallowList_);
}

void HeroLevelUpModule::addExp(const std::string& heroId, const std::vector<std::string>& consumeHeros) {
    // An obstacle is written to the debug output and nothing is sent; the player gets no message
    // from here.
    if (const auto obstacle = levelUpObstacle(heroId, consumeHeros); !obstacle.empty())
        return Utility::debug(*this, "addExp error! " + obstacle);

    CHeroAddExp request;
    request.heroId = heroId;
    request.masterId = User::instance().readMasterIdByGuardId(heroId);
    request.consumeHeros = consumeHeros;

    // The lambda holds its own copy of the request, because the player may take his time to
    // answer. Choosing another hero or other cards meanwhile doesn't alter what is sent.
    HeroDevelopModule::confirmLosses(StringTable::HERO_LEVEL_UP_WARNNING,
                                     lossesAmong(consumeHeros, isPrecious),
                                     {this, "send", [request] { NetMessageHelper::sendMsg(request); }});
}

// The hero stays chosen, as he is now. The cards may be gone.
void HeroLevelUpModule::onAnswerLost() {
    const auto panel = levelUpScreen.ifShown();
    if (!panel) return;
    // The selection view must come first, as the hero is then put into it.
    panel->showPanelHeroSelect(User::instance().money());
    if (const auto hero = target()) panel->setLvupSelectHero(hero->readHeroUiData());
}

void HeroLevelUpModule::onAddExpResponse(const SHeroAddExpResponse& answer) {
    User& user = User::instance();
    // Goes by the id in the answer, not by the chosen one, which may have changed since the
    // request.
    const auto hero = user.readHeroOrGuard(answer.heroId);
    if (!hero) return Utility::debug(*this, "A level-up of an unknown hero: " + answer.heroId);

    // The attributes in the answer are not needed: they follow from the level.
    hero->lvCurr = boundedCount(answer.lvCurr);
    hero->expCurr = toInteger(answer.expCurr);
    // Must follow the new level, from which the attributes are computed. The master comes after
    // his guard, since a guard raises an attribute of his master.
    hero->rebuildAttribute();
    const auto master = user.readMasterByGuardId(hero->id);
    if (master) master->rebuildAttribute();
    for (const auto& id : answer.removeHeroIds) user.removeHero(id);
    // The answer holds the new balance, not the price, so nothing is subtracted here. It must be
    // set before the panel reads the money below.
    user.setMoney(answer.money);

    if (const auto panel = levelUpScreen.ifShown())
        panel->afterLvupData(hero->readHeroUiData(), user.money());
    // For a guard it is the master's slot that is refreshed.
    HomeModule::instance().refreshHeroSlot(master ? master : hero);
    GuideModule::instance().levleUpModuleBackHome();
}

}  // namespace talvek
