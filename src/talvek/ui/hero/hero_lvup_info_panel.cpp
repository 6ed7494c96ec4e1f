/*
 * Runs the main level-up page: it keeps a copy of the hero and the cards picked for it, draws
 * both, and turns taps into PanelHeroLvup events. A swallow passes through in steps: initData sets
 * the hero, showSwallowCardInfo fills the slots, showAfterSwallowCardHeroInfo brings gains and
 * cost, and afterLvupData plays the effects and ends in showNewLevel. A new hero, a new choice of
 * cards or a finished level-up turns the confirm button off until the next cost has been checked.
 */
#include "talvek/ui/hero/hero_lvup_info_panel.h"

#include "stage/button.h"
#include "stage/image.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_events.h"
#include "talvek/ui/hero/card_small.h"
#include "talvek/ui/hero/hero_lvup_data.h"
#include "talvek/ui/hero/hero_lvup_info.h"
#include "talvek/ui/hero/panel_hero_lvup.h"
#include "talvek/ui/share/amounts.h"
#include "talvek/ui/share/feed_slots.h"
#include "talvek/ui/share/select_list_title.h"

namespace talvek {

HeroLvupInfoPanel::HeroLvupInfoPanel() : DisplayBase("HeroLvupInfoPanel") {
    raiseOnTap("title_mc.btn_back", PanelHeroLvup::EVENT_CANCEL_HERO_LVUP);
    raiseOnTap("hero_info.card_mouse", PanelHeroLvup::EVENT_RETURN_HERO_LIST);
    raiseOnTap("hero_info.choose_hero_list_txt", PanelHeroLvup::EVENT_RETURN_HERO_LIST);
    raiseOnTap("confirm_btn", PanelHeroLvup::EVENT_CONFIRM_HERO_LVUP);
    raiseForHeroOnTap("swallow.mouse_mc", PanelHeroLvup::EVENT_SWALLOW_CARD_CLICK);
    raiseForHeroOnTap("swallow.auto_select_card_btn", PanelHeroLvup::EVENT_AUTO_SELECT_SWALLOW_CARD_CLICK);
    child("hero_info.data.mouse_mc").listen(stage::on::tap, this, &HeroLvupInfoPanel::onDataTap);

    forgetSwallowCards();
    showSlotState();
}

HeroLvupInfo& HeroLvupInfoPanel::heroInfo() const {
    return child<HeroLvupInfo>("hero_info");
}

FeedSlots& HeroLvupInfoPanel::slots() const {
    return child<FeedSlots>("swallow.slots");
}

void HeroLvupInfoPanel::initData(const HeroUiData& hero) {
    hero_ = hero;
    showSwallowCardInfo({});
}

void HeroLvupInfoPanel::setHaveMoney(std::int32_t money) {
    child<MoneyConsume>("need_money").setMoney(money, 0);
}

// New cards cut short the effects of the last level-up, so all that those would still show is shown here.
void HeroLvupInfoPanel::showSwallowCardInfo(Picked<HeroUiData> cards) {
    // Without a hero the cards are dropped. Otherwise the old choice goes first, which also turns
    // the confirm button off until the new cost is known.
    if (!hero_) return;
    forgetSwallowCards();
    swallowCards_ = std::move(cards);

    std::vector<stage::NodePointer> smallCards;
    for (const auto& card : swallowCards_.cards) {
        const auto small = stage::make<CardSmall>();
        small->initByHeroUiData(*card);
        smallCards.push_back(small);
    }
    slots().setCards(smallCards);
    showSlotState();
    heroInfo().initData(*hero_);
    heroInfo().setLvupExp(*hero_, swallowCards_.sum(&HeroUiData::swallowExp));
}

void HeroLvupInfoPanel::showAfterSwallowCardHeroInfo(const HeroLvupData& lvupData) {
    heroInfo().showGains(lvupData);
    child<MoneyConsume>("need_money").setMoney(lvupData.haveMoney, lvupData.needMoney);
    // Having exactly the price is enough: 500 needed and 500 at hand enables the button, 501
    // needed doesn't.
    child<stage::Button>("confirm_btn")
        .setEnabled(!swallowCards_.cards.empty() && lvupData.needMoney <= lvupData.haveMoney);
}

void HeroLvupInfoPanel::forgetSwallowCards() {
    swallowCards_ = {};
    child<stage::Button>("confirm_btn").setEnabled(false);
}

void HeroLvupInfoPanel::afterLvupData(const HeroUiData& hero, std::int32_t haveMoney) {
    // The new hero is stored first because canGrow reads it, yet the level and HP on screen stay
    // old until showNewLevel draws them after the beats.
    hero_ = hero;
    forgetSwallowCards();
    setHaveMoney(haveMoney);
    if (!canGrow()) heroInfo().setMaxLevelNeedExp(0);

    child("swallow.mouse_mc").setVisible(canGrow());
    // Off while the cards burn, even if the hero can still grow; showNewLevel sets it again
    // through showSlotState.
    child<stage::Button>("swallow.auto_select_card_btn").setEnabled(false);
    slots().feed(heroInfo().child("card_slot"));
    slots().afterBeats(slots().amount(), {this, &HeroLvupInfoPanel::showNewLevel});
}

void HeroLvupInfoPanel::showNewLevel() {
    showSlotState();
    heroInfo().initData(*hero_);
    heroInfo().glow();
}

void HeroLvupInfoPanel::showSlotState() {
    // There are three states: without a hero the slots show, but no plus icon or prompt; a hero
    // below lvMax gets those too; at lvMax a text replaces the slots.
    const bool isAtMaximum = hero_ && !canGrow();
    slots().setVisible(!isAtMaximum);
    slots().setPlusIconIsShow(canGrow());
    child("swallow.max_lv_txt").setVisible(isAtMaximum);
    child("swallow.swallow_card_txt").setVisible(canGrow());
    child("swallow.mouse_mc").setVisible(canGrow());
    child<stage::Button>("swallow.auto_select_card_btn").setEnabled(canGrow());
}

void HeroLvupInfoPanel::onDataTap() {
    CardInfoClickEvent event(PanelHeroLvup::EVENT_MORE_INFO_CLICK);
    event.cardId = hero_->id;
    invokeCallback(event);
}

// The hero is looked up at the time of the tap, so the event carries the current id; without a
// hero nothing is raised.
void HeroLvupInfoPanel::raiseForHeroOnTap(std::string_view childPath, const char* event) {
    child(childPath).listen(stage::on::tap, {this, "raise", [this, event](stage::Event&) {
                                                 if (hero_)
                                                     invokeCallback(HeroSelectCardEvent(event, hero_->id));
                                             }});
}

}  // namespace talvek
