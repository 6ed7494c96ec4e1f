/*
 * Runs the screen on which a hero or bodyguard gains a star: choosing from a list, previewing,
 * asking about losses, sending the request and taking in the answer. The steps share heroId_ and
 * strengthenData_: a choice fills both, and the answer clears the id and turns the record into the
 * page of a finished step. A confirmed step goes through onUIInfoComfirm, strengthen and
 * sendStrengthen, while onNoAnswer gives the button back its state from the preview. After a new
 * login the shown record is compared with the hero, to catch a step whose answer never came.
 */
#include "talvek/hero/hero_strengthen_module.h"

#include "talvek/confirm/confirm_module.h"
#include "talvek/core/display/control/list_panel.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/guide/guide_module.h"
#include "talvek/hero/hero_develop_module.h"
#include "talvek/hero/hero_step_cost.h"
#include "talvek/hero/hero_strengthen.h"
#include "talvek/home/home_module.h"
#include "talvek/item/item_module.h"
#include "talvek/msg/hero.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/hero/panel_hero_strengthen.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(HeroStrengthenModule)

namespace {

constexpr Screen<PanelHeroStrengthen> strengthenScreen(UiConstant::PANEL_HERO_STRENGTHEN);

}  // namespace

HeroStrengthenModule::HeroStrengthenModule() {
    using Panel = PanelHeroStrengthen;
    using Self = HeroStrengthenModule;
    addCallback(Panel::EVENT_INFO_SELECT, &Self::showStrengthenSelectList);
    addCallback(Panel::EVENT_PANEL_HERO_STRENGTHEN_LIST_BOTTOM_HERO_CLICK, &Self::showStrengthenSelectList);
    addCallback(Panel::EVENT_PANEL_HERO_STRENGTHEN_LIST_BOTTOM_BODYGUARD_CLICK,
                &Self::onUIClickShowGuardList);
    addCallback(Panel::EVENT_SELECT_CANCEL, &Self::onUISelectCancel);
    addCallback(Panel::EVENT_SELECT_COMFIRM, &Self::onUISelectComfirm);
    addCallback(Panel::EVENT_PANEL_HERO_STRENGTHEN_MATERIAL_SMALL_CARD_CLICK,
                &Self::onUIClickMaterialSmallCard);
    addCallback(Panel::EVENT_INFO_COMFIRM, &Self::onUIInfoComfirm);
    addCallback(Panel::EVENT_INFO_CANCEL, &Self::onUIInfoCancel);
    addCallback(MessageType::S_HERO_STRENGTHEN_RESPONSE, &Self::onStrengthenResponse);
    stage::World::current().get<UserNotices>().loggedIn.add({this, &Self::refreshByReconnect});
}

std::int32_t HeroStrengthenModule::strengthenAmount() const {
    std::int32_t amount = 0;
    // Only heroes are walked, because each adds its own guards in readStrengthenAmount; adding the
    // guards here would count them twice.
    for (const auto& [id, hero] : User::instance().heros()) amount += hero->readStrengthenAmount();
    return amount;
}

// ---------------------------------------------------------------- coming and going

void HeroStrengthenModule::showStrengthenPanel() {
    heroId_.clear();
    strengthenData_ = {};
    // Set after the reset, which would wipe it. The page opens with money alone and nobody chosen.
    strengthenData_.moneyCurr = User::instance().money();
    strengthenScreen.open().showStrengthenPanel(strengthenData_);
    GuideModule::instance().showStrengthenGuideInfo();
}

void HeroStrengthenModule::onUIInfoCancel() {
    heroId_.clear();
    HomeModule::instance().goBack();
}

// ---------------------------------------------------------------- choosing the hero

void HeroStrengthenModule::showStrengthenSelectList() {
    auto list = HeroDevelopModule::readDevelopList(User::instance().readAllHeros(),
                                                   HeroDevelopUiData::TYPE_STRENGTHEN);
    strengthenScreen.open().showSelectHeroPanel(list, UiConstant::LIST_HERO);
    // The list is moved away here, so this must stay behind the call that gives it to the panel.
    GuideModule::instance().showStrengthenGuideList(sharedRecords(std::move(list)));
}

void HeroStrengthenModule::onUIClickShowGuardList() {
    strengthenScreen.open().showSelectHeroPanel(
        HeroDevelopModule::readDevelopList(User::instance().readAllGuards(),
                                           HeroDevelopUiData::TYPE_STRENGTHEN),
        UiConstant::LIST_BODYGUARD);
}

void HeroStrengthenModule::onUISelectCancel() {
    // Whoever turns to the list while a level's effects run hasn't been shown the next one.
    if (!heroId_.empty() && !strengthenData_.heroAfter)
        onUISelectComfirm(HeroStrengthenEvent(PanelHeroStrengthen::EVENT_SELECT_COMFIRM, heroId_));
    strengthenScreen.open().showStrengthenPanel(strengthenData_);
}

void HeroStrengthenModule::onUISelectComfirm(const HeroStrengthenEvent& event) {
    const auto hero = User::instance().readHeroOrGuard(event.heroId);
    const auto panel = strengthenScreen.ifShown();
    if (!hero || !panel) return;
    // A hero at its last star with levels beyond it takes the high preview. That one always
    // returns a record, so only the star preview can end the choice at the next check.
    const bool isHigh = hero->canOpenHighStrengthenBut();
    auto preview = isHigh ? HeroStrengthen::highPreview(*hero) : HeroStrengthen::preview(*hero);
    if (!preview) return;
    // The shared state changes only when hero, panel and preview are all there; a choice that
    // fails before this leaves the former one in place.
    heroId_ = event.heroId;
    strengthenData_ = std::move(*preview);
    // At the highest level of all there is nothing new to show.
    if (strengthenData_.heroAfter) panel->showStrengthenPanel(strengthenData_);
    if (!isHigh) GuideModule::instance().checkStrengthenGuideStep(heroId_);
}

void HeroStrengthenModule::onUIClickMaterialSmallCard(const ItemCardItemClickEvent& event) {
    ItemModule::instance().showItemInfo(event.data);
}

// ---------------------------------------------------------------- the request and its answer

void HeroStrengthenModule::onUIInfoComfirm() {
    const auto hero = User::instance().readHeroOrGuard(heroId_);
    // The limit is tested on the hero as it would be with the star. after has a value only if hero
    // isn't null, so both can be dereferenced below.
    const auto after = hero ? HeroStrengthen::predict(*hero) : std::nullopt;
    if (after && exceedsCommanding(*hero, *after)) {
        return ConfirmModule::instance().tell(
            StringTable::HERO_ERROR_TITLE_STRENGTHEN_FAILED,
            User::instance().checkHeroIsGuard(heroId_)
                ? StringTable::HERO_ERROR_STRENGTHEN_EXCEED_LEADING_POINT_LIMIT_GUARD
                : StringTable::HERO_ERROR_STRENGTHEN_EXCEED_LEADING_POINT_LIMIT);
    }
    // Turned off before the player is asked or anything is sent, so that a second press can't
    // start the same step again.
    if (const auto panel = strengthenScreen.ifShown()) panel->setCommitIsEnabled(false);
    strengthen(heroId_);
}

void HeroStrengthenModule::strengthen(const std::string& heroId) {
    const auto hero = User::instance().readHeroOrGuard(heroId);
    // Checked here as well as on the screen, because strengthen can be called directly, without
    // passing through onUIInfoComfirm.
    if (!hero || !HeroStrengthen::canBeSent(*hero))
        return Utility::debug(*this, "Can't gain a star, or can't pay for it: " + heroId);
    // heroId may refer to heroId_ itself, so the lambda keeps a copy: the member can change before
    // the player answers. Saying yes leads to sendStrengthen; the other callback restores the
    // button.
    HeroDevelopModule::confirmLosses(
        StringTable::HERO_LEVEL_UP_WARNNING, HeroStrengthen::guardedMaterials(*hero),
        {this, "yes", [this, heroId] { sendStrengthen(heroId); }}, {this, &HeroStrengthenModule::onNoAnswer});
}

void HeroStrengthenModule::sendStrengthen(const std::string& heroId) {
    CHeroStrengthenRequest request;
    request.heroId = heroId;
    request.masterId = User::instance().readMasterIdByGuardId(heroId);
    NetMessageHelper::sendMsg(request, {this, &HeroStrengthenModule::onNoAnswer});
}

void HeroStrengthenModule::onNoAnswer() {
    // Goes back to what the preview allowed, not simply to true, so a step that can't be paid for
    // stays disabled.
    if (const auto panel = strengthenScreen.ifShown()) panel->setCommitIsEnabled(strengthenData_.pass);
}

// A star whose answer was lost.
void HeroStrengthenModule::refreshByReconnect() {
    const auto hero = User::instance().readHeroOrGuard(heroId_);
    const auto& shown = strengthenData_.heroBefore;
    // After a star has been answered, heroId_ and heroBefore are both empty, so there is nothing
    // to catch up with.
    if (!hero || !shown || !strengthenScreen.ifShown()) return;
    // heroBefore is the hero as it was when shown. If the page has 2 stars and the hero now has 3,
    // the step went through and the page is out of date; if both numbers match, the page stays.
    if (shown->strengthenLv == hero->strengthenLv && shown->highStrengthenLv == hero->highStrengthenLv)
        return;
    const bool hasLastStar = HeroStrengthen::status(*hero) == HeroDevelopUiData::NEXT_NOT_EXIST;
    // With its last star and no levels beyond, the hero has nothing left to preview, so the page
    // starts empty. In the other cases the same hero is chosen again with fresh numbers.
    if (hasLastStar && !hero->canOpenHighStrengthenBut()) return showStrengthenPanel();
    onUISelectComfirm(HeroStrengthenEvent(PanelHeroStrengthen::EVENT_SELECT_COMFIRM, heroId_));
}

void HeroStrengthenModule::onStrengthenResponse(const SHeroStrengthenResponse& answer) {
    User& user = User::instance();
    // Money, materials and used-up heroes are booked before the hero is looked up, so they are
    // kept even if the answer names a hero that isn't found.
    user.setMoney(answer.money);
    user.heroMaterials.updateMaterials(answer.materials);
    for (const auto& id : answer.removeHeroIds) user.removeHero(id);
    const auto hero = answer.hero ? user.readHeroOrGuard(answer.hero->id) : nullptr;
    if (!hero) return Utility::debug(*this, "A star for an unknown hero");
    hero->initByMsgData(*answer.hero);
    const auto master = user.readMasterByGuardId(hero->id);
    // Has to follow initByMsgData, so that the master is worked out with the guard's new values.
    if (master) master->rebuildAttribute();

    // The player may have chosen somebody else while the request was under way; the page then
    // keeps that choice.
    if (const auto panel = strengthenScreen.ifShown(); panel && heroId_ == hero->id) {
        heroId_.clear();
        // heroAfter stays, so the page shows the risen hero alone and without a cost.
        strengthenData_.heroBefore.reset();
        strengthenData_.clearCost(user.money());
        panel->showStrengthenPanel(strengthenData_, DevelopView::success);
    }
    // A guard has no slot of its own to redraw here; the slot is its master's.
    HomeModule::instance().refreshHeroSlot(master ? master : hero);
    GuideModule::instance().showStrengthenGuideBack();
}

void HeroStrengthenModule::showHighStrengthenSuccess() {
    const auto panel = strengthenScreen.ifShown();
    if (!panel || !strengthenData_.heroAfter) return;
    // The hero after the step becomes the hero before the next one: a page from level 3 to 4 now
    // has 4 on the left and nothing on the right. heroId_ is kept, and a second call returns above
    // because heroAfter is empty.
    strengthenData_.heroBefore = std::exchange(strengthenData_.heroAfter, std::nullopt);
    strengthenData_.getSpecialSkill.reset();
    strengthenData_.clearCost(User::instance().money());
    panel->showStrengthenPanel(strengthenData_, DevelopView::success);
}

}  // namespace talvek
