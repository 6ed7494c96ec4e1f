/*
 * Fills two kinds of rows for the card bag. A hero row passes its record to the shared hero item
 * and adds the slot badge. A material row writes its texts and makes a card for each member, and a
 * tap on such a card sends an event with that member's data through the row's callback.
 */
#include "talvek/ui/cardsBag/cards_bag_rows.h"

#include <algorithm>

#include "stage/text_field.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/cardsBag/panel_cards_bag.h"
#include "talvek/ui/hero/hero_summary.h"
#include "talvek/ui/item/item_card_item_click_event.h"

namespace talvek {

CardsBagHeroItem::CardsBagHeroItem()
    : HeroRow("CardsBagHeroItem", PanelCardsBag::EVENT_PANEL_CARDS_BAG_SMALL_CARD_CLICK) {}

void CardsBagHeroItem::initData(HeroUiData& hero) {
    child<HeroListItemData>("itemData").initData(hero);
    showSlotBadge(hero.heroInSlot);
}

void MaterialCardGroup::initData(MaterialCardGroupData& group) {
    using stage::TextField;
    setDisable(true);
    child<TextField>("material_name").setText(group.materialGroupName);
    child<TextField>("amount_num").setText(std::to_string(std::max(group.haveAmount, 0)));
    child<TextField>("description").setText(group.description);
    child<TextField>("from").setText(group.from);
    showMembers(group.cardAry);
}

// They run from the right to the left, in the middle of their well.
void MaterialCardGroup::showMembers(const std::vector<ShareCardData>& members) {
    constexpr double wellWidth = 470, side = 104, widestPitch = 116, margin = 4;
    // Three members stand 116 apart at full size. Six get 462 / 6 = 77 each, and shrink to 77 /
    // 104, about 0.74.
    const double pitch =
        std::min(widestPitch, (wellWidth - 2 * margin) / double(std::max<std::size_t>(members.size(), 1)));
    const double scale = std::min(1.0, pitch / side);
    auto& holder = child("card_mc");
    holder.removeChildren();
    // The first card is the rightmost. Three start at (470 + 348 - 116 - 104) / 2 = 299 and end at
    // 67, with 67 free on both sides.
    double x = (wellWidth + pitch * double(members.size()) - pitch - side * scale) / 2;
    // A copy, since the amount is changed and the tap handler keeps the member after this loop.
    for (ShareCardData member : members) {
        member.amount = std::max(member.amount, 0);
        const auto card = stage::make<SharePropsCard>();
        card->initByUiData(member, SharePropsCard::Amount::always);
        card->setScale(scale);
        card->setPosition(x, (1 - scale) * side / 2);
        card->listen(stage::on::tap,
                     {this, "member", [this, member](stage::Event&) {
                          invokeCallback(ItemCardItemClickEvent(
                              PanelCardsBag::EVENT_PANEL_CARDS_BAG_MATERIAL_SMALL_CARD_CLICK, member));
                      }});
        holder.addChild(card);
        x -= pitch;
    }
}

}  // namespace talvek
