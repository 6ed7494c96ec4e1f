#include "talvek/ui/cardsBag/cards_bag_rows.h"

#include <algorithm>

#include "stage/text_field.h"
#include "talvek/text/string_table.h"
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
    const auto& texts = StringTable::inst();
    child<TextField>("material_name").setText(group.materialGroupName);
    child<TextField>("amount_num")
        .setMarkup(texts.getStr(StringTable::UI_MATERIAL_CARD_INFO_TXT01) + " <font color='#00ff00'>" +
                   std::to_string(std::max(group.haveAmount, 0)) + "</font> " +
                   texts.getStr(StringTable::UI_MATERIAL_CARD_INFO_TXT02));
    child<TextField>("description").setText(group.description);
    child<TextField>("from").setText(group.from);
    showMembers(group.cardAry);
}

// They run from the right to the left.
void MaterialCardGroup::showMembers(const std::vector<ShareCardData>& members) {
    constexpr double pitch = 100;
    auto& holder = child("card_mc");
    holder.removeChildren();
    for (ShareCardData member : members) {
        member.amount = std::max(member.amount, 0);
        const auto card = stage::make<SharePropsCard>();
        card->initByUiData(member, SharePropsCard::Amount::always);
        card->setX(-pitch * double(holder.children().size() + 1));
        card->listen(stage::on::tap,
                     {this, "member", [this, member](stage::Event&) {
                          invokeCallback(ItemCardItemClickEvent(
                              PanelCardsBag::EVENT_PANEL_CARDS_BAG_MATERIAL_SMALL_CARD_CLICK, member));
                      }});
        holder.addChild(card);
    }
    // The well is as wide as its cards; where they leave room, the emblem is seen.
    constexpr double rim = 12, emblemRoom = 130;
    auto& well = child("well");
    const double right = well.x() + well.width(), width = pitch * double(members.size()) + 2 * rim;
    well.setWidth(std::min(width, right - well.x()));
    well.setX(right - well.width());
    child("emblem").setVisible(well.x() > emblemRoom);
}

}  // namespace talvek
