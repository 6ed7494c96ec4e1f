/*
 * Shows a hero's card and numbers, either for a lineup slot or for an entry of a list. The
 * constructor picks a layout by screen height and notes where the card and its rays lie;
 * initHeroInfo then stores hero and slot and sets positions, buttons and price from them. Taps
 * read that stored state: change and remove go to the callback with the slot, while the properties
 * bubble up as an event.
 */
#include "talvek/ui/info/hero_card_info.h"

#include "stage/button.h"
#include "talvek/game/constant.h"
#include "talvek/ui/hero/hero_in_slot_event.h"
#include "talvek/ui/info/hero_stats_block.h"
#include "talvek/ui/info/panel_hero_detail.h"
#include "talvek/ui/share/amounts.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

namespace {

constexpr double phoneScreen = 1100, tallScreen = 1300, blockWidth = 624;

// Both limits belong to the taller layout: 1099 gives the plain one, 1100 the phone's, 1300 the
// tall one.
const char* layoutFor(double screenHeight) {
    return screenHeight >= tallScreen    ? "HeroCardInfoTall"
           : screenHeight >= phoneScreen ? "HeroCardInfoPhone"
                                         : "HeroCardInfo";
}

}  // namespace

HeroCardInfo::HeroCardInfo() : DisplayBase(layoutFor(UIMain::instance().getUIMainNewHeight())) {
    // Whichever layout was chosen, the node goes by the same name.
    setName("HeroCardInfo");
    // Taken before initHeroInfo moves either of them; without these an empty slot would lose the
    // place to which the next hero's card returns.
    cardX_ = child("card_mouse").x();
    raysX_ = child("cardInfo.rays").x();
    child("card_mouse").listen(stage::on::tap, this, &HeroCardInfo::onCard);
    child("choose_hero_list_txt").listen(stage::on::tap, this, &HeroCardInfo::onChange);
    child("buttons.btn_change_hero").listen(stage::on::tap, this, &HeroCardInfo::onChange);
    child("buttons.btn_hero_not_battle").listen(stage::on::tap, this, &HeroCardInfo::onRemove);
    child("mouse_mc").listen(stage::on::tap, this, &HeroCardInfo::onProperties);
}

void HeroCardInfo::initHeroInfo(std::shared_ptr<HeroUiData> hero, std::int32_t slot) {
    hero_ = std::move(hero);
    slot_ = slot;
    const bool isSlot = slot >= 0;

    child<HeroStatsBlock>("cardInfo").setHero(hero_.get());
    auto& place = child<ShareYellowGrid9>("cardInfo.card_slot");
    place.setPlusIconIsShow(!hero_);
    // An empty place has no numbers beside it, so it stands in the middle.
    place.setX(hero_ ? cardX_ : (blockWidth - child("card_mouse").width()) / 2);
    child("card_mouse").setX(place.x());
    // The card is placed by its left edge and the rays by their centre. A card area 200 wide goes
    // to (624 - 200) / 2 = 212, the rays to 312.
    child("cardInfo.rays").setX(hero_ ? raysX_ : blockWidth / 2);
    child("choose_hero_list_txt").setVisible(!hero_ && isSlot);
    const bool hasProperties = hero_ && hero_->detailInfo;
    // In a slot the card can be tapped even when empty, to choose a hero. In a list it needs
    // properties to open, because onProperties reads hero_ unchecked.
    child("card_mouse").setVisible(isSlot || hasProperties);
    child("mouse_mc").setVisible(hasProperties);

    child("buttons").setVisible(isSlot);
    // The leader can be exchanged but not removed, so his slot keeps just the change button
    // active.
    child<stage::Button>("buttons.btn_hero_not_battle")
        .setEnabled(hero_ && slot != Constant::HERO_ROLE_LEADER);

    auto& price = child<SharePriceMoney>("price_mc");
    // A hero in a slot, or one with a price of 0, shows no price.
    price.setVisible(!isSlot && hero_ && hero_->priceSell > 0);
    if (price.visible()) price.setPrice(hero_->priceSell);
}

// In a slot the card stands for the choice of its hero; in a list it opens his properties, as his numbers do.
void HeroCardInfo::onCard() {
    if (slot_ >= 0) return onChange();
    onProperties();
}

void HeroCardInfo::onChange() {
    invokeCallback(HeroInSlotEvent(PanelHeroDetail::EVENT_PANEL_DETAIL_SHOW_HERO_LIST, slot_));
}

void HeroCardInfo::onRemove() {
    // An empty slot has nobody to remove and sends nothing.
    if (hero_)
        invokeCallback(
            HeroInSlotEvent(PanelHeroDetail::EVENT_PANEL_DETAIL_CANCEL_HERO_BATTLE, slot_, hero_->id));
}

void HeroCardInfo::onProperties() {
    ShowPropertiesEvent event;
    event.data = hero_->detailInfo;
    event.card = child<HeroStatsBlock>("cardInfo").card();
    raise(event, Bubbles::yes);
}

}  // namespace talvek
