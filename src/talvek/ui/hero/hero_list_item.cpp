/*
 * Fills the two kinds of hero row from a HeroUiData. The drawing goes to the "data_layer" child,
 * while the row itself adds the slot badge, the frozen state and the tick. A tap on the small card
 * reaches the list's panel as an event that carries the row.
 */
#include "talvek/ui/hero/hero_list_item.h"

#include "talvek/ui/card/card_events.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/hero/hero_summary.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

HeroRow::HeroRow(std::string_view symbol, const char* smallCardEvent)
    : ListItemOf(symbol), smallCardEvent_(smallCardEvent) {
    onOwnTap("small_hero_mouse", {this, &HeroRow::onSmallCard});
}

bool HeroRow::showSlotBadge(std::int32_t slot) {
    auto& holder = child("team_hero_txt");
    showSlotLabel(holder, slot);
    return !holder.children().empty();
}

void HeroRow::onSmallCard() {
    CardSmallClickEvent event(smallCardEvent_);
    event.item = this;
    if (panel()) panel()->invokeCallback(event);
}

void HeroListItem::initData(HeroUiData& hero) {
    setDisable(!hero.isEnabled);
    setCheckState(hero.isSelected);
    // A priceSell of -1, the default, means no price: such a row gets a tick box just when it is
    // to be swallowed.
    child("checkBox").setVisible(hero.isSwallow || hero.priceSell >= 0);
    child<HeroListItemData>("data_layer").initData(hero);
    showSlotBadge(hero.type == UiConstant::ITEM_HERO_LEVEL_UP ? hero.heroInSlot : -1);
}

void HeroListItem::setCheckState(bool checked) {
    ListRow::setCheckState(checked);
    if (const auto hero = data()) hero->isSelected = checked;
}

void HeroInSlotItem::initData(HeroUiData& hero) {
    child<HeroInSlotItemData>("data_layer").initData(hero);
    const bool isInLineup = showSlotBadge(hero.heroInSlot);
    setDisable(isInLineup || !hero.isEnabled);
}

}  // namespace talvek
