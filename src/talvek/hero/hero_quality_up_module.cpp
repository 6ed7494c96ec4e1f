/*
 * Runs the evolution page from the choice of a hero or guard to the evolved card. heroId_ and
 * qualityData_ hold the choice and what the page shows of it. A confirmation passes the commanding
 * check, then canBeSent, then the warning about losses, and only then does yesQualityUp send the
 * request. The answer updates the User first and the panel after it, if that still shows the same
 * hero.
 */
#include "talvek/hero/hero_quality_up_module.h"

#include <algorithm>

#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/guide/guide_module.h"
#include "talvek/hero/hero_develop_module.h"
#include "talvek/hero/hero_quality_up.h"
#include "talvek/hero/hero_step_cost.h"
#include "talvek/home/home_module.h"
#include "talvek/item/item_module.h"
#include "talvek/msg/hero.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/hero/panel_hero_quality_up.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(HeroQualityUpModule)

namespace {

constexpr Screen<PanelHeroQualityUp> qualityUpScreen(UiConstant::PANEL_HERO_QUALITY_UP);

// The saved formations follow with the server's next push.
void putEvolvedInPlace(const std::string& oldId, const std::shared_ptr<Hero>& evolved) {
    User& user = User::instance();
    user.addHandBookHero(evolved->dataId);
    if (const auto master = user.readMasterByGuardId(oldId)) {
        // A guard is swapped inside its master's list, keeping its position, and the lineup slots
        // further down are left alone.
        if (const auto guard = master->readGuardById(oldId))
            std::ranges::replace(master->guards, guard, evolved);
        // Has to follow the swap, so that the master's attributes are rebuilt with the new guard.
        master->rebuildAttribute();
        user.readAllGuards();  // notes the master of the new uuid
        return HomeModule::instance().refreshHeroSlot(master);
    }
    // The slot is read while the old card is still there to be found by its id. A negative index
    // means that the hero stood in no slot, and then none is filled.
    const std::int32_t slot = user.readHeroSlotIndex(oldId);
    user.removeHero(oldId);
    user.addHero(evolved);
    if (slot >= 0) user.heroSlots[std::size_t(slot)] = evolved;
    // The evolved card has another id, so what refers to the old one must be moved over.
    user.renewTacticalHero(oldId, evolved->id);
    HomeModule::instance().refreshHeroSlot(evolved);
}

}  // namespace

HeroQualityUpModule::HeroQualityUpModule() {
    using Panel = PanelHeroQualityUp;
    using Self = HeroQualityUpModule;
    // Two events lead to the hero list: the select button of the info view and the hero tab below
    // the list. The guard tab has a handler of its own.
    addCallback(Panel::EVENT_INFO_SELECT, &Self::showQualityUpSelectList);
    addCallback(Panel::EVENT_LIST_BOTTOM_HERO_CLICK, &Self::showQualityUpSelectList);
    addCallback(Panel::EVENT_LIST_BOTTOM_BODYGUARD_CLICK, &Self::onUIClickShowGuardList);
    addCallback(Panel::EVENT_SELECT_CANCEL, &Self::onUISelectCancel);
    addCallback(Panel::EVENT_SELECT_COMFIRM, &Self::onUISelectComfirm);
    addCallback(Panel::EVENT_MATERIAL_SMALL_CARD_CLICK, &Self::onUIClickMaterialSmallCard);
    addCallback(Panel::EVENT_INFO_COMFIRM, &Self::onUIInfoComfirm);
    addCallback(Panel::EVENT_INFO_CANCEL, &Self::onUIInfoCancel);
    addCallback(MessageType::S_HERO_QUALITY_UP_RESPONSE, &Self::onQualityUpResponse);
    // A login may follow a lost connection, so the page is then checked against the player's
    // renewed cards.
    stage::World::current().get<UserNotices>().loggedIn.add({this, &Self::refreshByReconnect});
}

std::int32_t HeroQualityUpModule::qualityUpAmount() const {
    std::int32_t amount = 0;
    // Guards are counted through their heroes, by readQualityUpAmount: heroes that offer 3, 0 and
    // 1 steps give 4.
    for (const auto& [id, hero] : User::instance().heros()) amount += hero->readQualityUpAmount();
    return amount;
}

// ---------------------------------------------------------------- coming and going

void HeroQualityUpModule::showQualityUpPanel() {
    // Drops the choice of an earlier visit, so the page opens without a hero and shows only the
    // player's money.
    heroId_.clear();
    qualityData_ = {};
    qualityData_.moneyCurr = User::instance().money();
    qualityUpScreen.open().showQualityUpPanel(qualityData_);
    GuideModule::instance().showQualityUpGuideInfo();
}

void HeroQualityUpModule::onUIInfoCancel() {
    heroId_.clear();
    HomeModule::instance().goBack();
}

// ---------------------------------------------------------------- choosing the hero

void HeroQualityUpModule::showQualityUpSelectList() {
    qualityUpScreen.open().showSelectHeroPanel(
        HeroDevelopModule::readDevelopList(User::instance().readAllHeros(),
                                           HeroDevelopUiData::TYPE_QUALITY_UP),
        UiConstant::LIST_HERO);
    GuideModule::instance().showQualityUpGuideList();
}

void HeroQualityUpModule::onUIClickShowGuardList() {
    // Shares the panel with the hero list; the source of the cards and the list type tell them
    // apart.
    qualityUpScreen.open().showSelectHeroPanel(
        HeroDevelopModule::readDevelopList(User::instance().readAllGuards(),
                                           HeroDevelopUiData::TYPE_QUALITY_UP),
        UiConstant::LIST_BODYGUARD);
}

void HeroQualityUpModule::onUISelectCancel() {
    // Neither heroId_ nor qualityData_ changed while the list was open, so the page returns to the
    // hero chosen before, if there was one.
    qualityUpScreen.open().showQualityUpPanel(qualityData_);
}

void HeroQualityUpModule::onUISelectComfirm(const HeroQualityUpEvent& event) {
    const auto hero = User::instance().readHeroOrGuard(event.heroId);
    auto preview = hero ? HeroQualityUp::preview(*hero) : std::nullopt;
    // The state changes only once there is a preview. A card that is gone or has no next card
    // leaves the earlier choice as it was.
    if (!preview) return;
    heroId_ = event.heroId;
    qualityData_ = std::move(*preview);
    qualityUpScreen.open().showQualityUpPanel(qualityData_);
    GuideModule::instance().checkQualityUpGuideStep();
}

void HeroQualityUpModule::onUIClickMaterialSmallCard(const ItemCardItemClickEvent& event) {
    ItemModule::instance().showItemInfo(event.data);
}

// ---------------------------------------------------------------- the request and its answer

void HeroQualityUpModule::onUIInfoComfirm() {
    const auto hero = User::instance().readHeroOrGuard(heroId_);
    const auto after = hero ? HeroQualityUp::predict(*hero) : std::nullopt;
    // Tested before the button is disabled and anything is sent, so after this refusal the page
    // can still be used as it was.
    if (after && exceedsCommanding(*hero, *after)) {
        return ConfirmModule::instance().tell(StringTable::HERO_ERROR_TITLE_UPGRADE_FAILED,
                                              User::instance().checkHeroIsGuard(heroId_)
                                                  ? StringTable::HERO_ERROR_EXCEED_LEADING_POINT_LIMIT_GUARD
                                                  : StringTable::HERO_ERROR_EXCEED_LEADING_POINT_LIMIT);
    }
    // Keeps a second click from starting another request while this one is under way.
    if (const auto panel = qualityUpScreen.ifShown()) panel->setBtnEnabled(false);
    qualityUp(heroId_);
}

// Takes the id as an argument and checks the hero afresh, because the tutorial calls this without
// going through the confirm button.
void HeroQualityUpModule::qualityUp(const std::string& heroId) {
    const auto hero = User::instance().readHeroOrGuard(heroId);
    if (!hero || !HeroQualityUp::canBeSent(*hero))
        return Utility::debug(*this, "Can't evolve, or can't pay for it: " + heroId);
    // Evolving sets highStrengthenLv back to 0, so the player is told what is lost: at 3 the extra
    // text names 3, at 0 it is empty.
    const std::int32_t advancement = hero->highStrengthenLv;
    HeroDevelopModule::confirmLosses(
        StringTable::HERO_QUALITY_UP_WARNING, HeroQualityUp::getOverStrenghLevelHeros(*hero),
        {this, "yes", [this, heroId] { yesQualityUp(heroId); }}, {this, &HeroQualityUpModule::noQualityUp},
        advancement > 0 ? StringTable::inst().getStr(StringTable::HERO_QUALITY_UP_ENDS_ADVANCEMENT,
                                                     {{"[$lv]", advancement}})
                        : "");
}

void HeroQualityUpModule::yesQualityUp(const std::string& heroId) {
    CHeroQualityUp request;
    request.heroId = heroId;
    // For a guard the request names its master as well.
    request.masterId = User::instance().readMasterIdByGuardId(heroId);
    NetMessageHelper::sendMsg(request, {this, &HeroQualityUpModule::noQualityUp});
}

// Restores the button to what the preview allowed instead of simply enabling it, so a hero whose
// cost can't be met stays barred.
void HeroQualityUpModule::noQualityUp() {
    if (const auto panel = qualityUpScreen.ifShown()) panel->setBtnEnabled(qualityData_.pass);
}

// An evolution whose answer was lost has left another card in the old one's place.
void HeroQualityUpModule::refreshByReconnect() {
    // Acts only when the chosen id no longer belongs to any hero or guard and the page is shown.
    // The page then starts over, as its preview is of a card that is gone.
    if (heroId_.empty() || User::instance().readHeroOrGuard(heroId_) || !qualityUpScreen.ifShown()) return;
    heroId_.clear();
    qualityData_ = {};
    qualityData_.moneyCurr = User::instance().money();
    qualityUpScreen.open().showQualityUpPanel(qualityData_);
}

void HeroQualityUpModule::onQualityUpResponse(const SHeroQualityUpResponse& answer) {
    if (!answer.newHero) return Utility::debug(*this, "An evolution without a new card: " + answer.srcHeroId);
    User& user = User::instance();
    // The answer carries the new balance, not the price, so it is set and not subtracted.
    user.setMoney(answer.money);
    user.heroMaterials.updateMaterials(answer.materials);
    // The cards used up leave before the evolved one takes its place.
    for (const auto& id : answer.removeHeroIds) user.removeHero(id);
    const auto evolved = std::make_shared<Hero>();
    evolved->initByMsgData(*answer.newHero);
    putEvolvedInPlace(answer.srcHeroId, evolved);

    // While the answer was on its way the player may have left the page or chosen another hero,
    // whose preview must not be overwritten.
    if (const auto panel = qualityUpScreen.ifShown(); panel && heroId_ == answer.srcHeroId) {
        heroId_.clear();
        // Only heroBefore and the cost are cleared; heroAfter stays, so the page can show the
        // result.
        qualityData_.heroBefore.reset();
        qualityData_.clearCost(user.money());
        panel->showQualityUpPanel(qualityData_, DevelopView::success);
    }
    GuideModule::instance().showQualityUpGuideBack();
}

}  // namespace talvek
