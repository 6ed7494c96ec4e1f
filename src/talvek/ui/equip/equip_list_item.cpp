/*
 * Fills the rows for equipment, for pieces to tick, for heroes and for scrolls from their data.
 * Pieces and scrolls share the head with card, quality and name, and the two kinds of equipment
 * row share the summary built on it. Some children are placed by the width of the text before
 * them, so texts have to be set before positions are worked out. What a type looks like comes from
 * EquipLook, and a type without a look leaves its icons empty.
 */
#include "talvek/ui/equip/equip_list_item.h"

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/ui/battlearray/battle_array_item_slots.h"
#include "talvek/ui/card/card_events.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/hero/hero_summary.h"

namespace talvek {

using stage::TextField;

namespace {

// It is compared with equipType and has to stay the number of that type.
constexpr int helmet = 1;

// Level 3 gives "+3"; 0 and below give an empty text, so a piece that was never raised shows no
// level.
std::string plusLevel(std::int32_t level) {
    return level > 0 ? "+" + std::to_string(level) : "";
}

// Fills an "EquipRowHead".
void showRowHead(stage::Node& head, const std::string& name, const ShareCardData& card, Held held) {
    const auto* look = EquipLook::of(card.profession);
    DisplayUtil::replaceContent(head.child("card_mc"), makeSmallCard(card, held));
    CardUtil::showRowQuality(head, card.color);
    DisplayUtil::replaceContent(
        head.child("equip_slot_icon"),
        look ? ResManager::instance().getDispResByClassName(look->listIcon) : nullptr);
    head.child<TextField>("equip_name").setText(name);
}

// Fills an "EquipSummary".
void showEquipSummary(stage::Node& summary, const EquipUiData& equip) {
    showRowHead(summary.child("head"), equip.name, equipCardData(equip), Held::yes);
    const auto& name = summary.child<TextField>("head.equip_name");
    auto& level = summary.child<TextField>("equip_upgradeLv");
    level.setText(plusLevel(equip.upgradeLv));
    // The level follows the name, whose text showRowHead has set by now. With the name at 100 and
    // 80 wide, it stands at 186.
    level.setX(name.x() + name.textWidth() + 6);

    const auto* look = EquipLook::of(equip.equipType);
    DisplayUtil::replaceContent(
        summary.child("value_icon"),
        look ? ResManager::instance().getDispResByClassName(look->valueIcon) : nullptr);
    // The look names the field to show through a pointer to member, so each type shows its own
    // main value.
    summary.child<TextField>("value").setText(look ? std::to_string(equip.*look->value) : "");
}

}  // namespace

// The summary has to be filled before showChange, which measures the text of its value.
void EquipListItem::initData(EquipUiData& equip) {
    keepLit("summary");
    setFrozen(equip.isMe);
    child("progress").setTint(stage::Colour());  // what the worn piece could become can be read, too
    showEquipSummary(child("summary"), equip);
    showChange(equip);
    showProgress(equip);
    showSlotLabel(child("slot_label"), equip.equipInSlot);
    child<TextField>("wearer").setText(equip.equipInSlotHeroName);
    // Where nobody wears it, the row ends with the sign of its kind.
    const auto* look = equip.equipInSlot < 0 ? EquipLook::of(equip.equipType) : nullptr;
    DisplayUtil::replaceContent(child("emblem"),
                                look ? ResManager::instance().getDispResByClassName(look->emblem) : nullptr);
    child<BattleArrayItemSlots>("slots").setBattleArray(equip.battleArray);
}

// Helmets are compared by another value than the one that the row shows, so it says which.
void EquipListItem::showChange(const EquipUiData& equip) {
    constexpr double air = 8, usualPlace = 202;
    const auto& value = child<TextField>("summary.value");
    auto& mark = child("change");
    showChangeMark(mark, equip.changeEquipProperty);
    // The mark keeps its usual place so that the marks of the rows line up, and moves only for a
    // long value. A value at 150 and 40 wide ends at 198 with the air, so the mark stays at 202;
    // one 60 wide pushes it to 218.
    mark.setX(std::max(usualPlace, value.x() + value.textWidth() + air));
    const auto& number = mark.child<TextField>("number");
    child("changed").setVisible(mark.visible() && equip.equipType == helmet);
    // The number's x counts from the mark, so both are added. With the mark at 202 and a number at
    // 20 that is 30 wide, the word stands at 260.
    child("changed").setX(mark.x() + number.x() + number.textWidth() + air);
}

// It gives way to the change, by which the player compares.
void EquipListItem::showProgress(const EquipUiData& equip) {
    const bool tempers = equip.upgradeOpen;
    auto& box = child("progress");
    box.setVisible(equip.changeEquipProperty == 0 && (tempers || equip.breakthroughOpen));
    // A hidden box keeps its old contents, which are all written again before it is next seen.
    if (!box.visible()) return;
    box.child("tempering").setVisible(tempers);
    box.child("breakthrough").setVisible(!tempers);
    box.child<TextField>("complete")
        .setText(tempers ? equip.upgradeEquipComplete : equip.breakthroughEquipComplete);
    box.child<TextField>("target").setText(
        (tempers ? equip.upgradeEquipName : equip.breakthroughEquipName) + " " +
        plusLevel(tempers ? equip.upgradeEquipLv : equip.breakthroughEquipLv));
    DisplayUtil::replaceContent(
        box.child("plate"),
        CardUtil::getTextBgColor(tempers ? equip.upgradeEquipColor : equip.breakthroughEquipColor));
}

// Price and experience take turns: a price of 0 shows the experience. Both numbers are written
// either way.
void EquipUpgradeMaterialItem::initData(EquipUiData& equip) {
    setDisable(!equip.isEnabled);
    setCheckState(equip.isSelected);
    showEquipSummary(child("summary"), equip);
    child("price_mc").setVisible(equip.priceSell > 0);
    child("exp").setVisible(equip.priceSell <= 0);
    child<TextField>("price_mc.number").setText(std::to_string(equip.priceSell));
    child<TextField>("exp.number").setText(std::to_string(equip.upgradeExp));
}

void EquipChangeHeroItem::initData(const EquipHeroUiData& row) {
    setDisable(!row.hero.isEnabled);
    child<HeroSummary>("summary").initData(row.hero);
    showSlotLabel(child("slot_label"), row.inSlot);
    showChangeMark(child("change"), row.changeEquipProperty);
    // What changes with a helmet has no icon, and its name needs the place of the guards and the formations.
    const bool isNamed = row.changeEquipProperty != 0 && row.equipType == helmet;
    child("changed").setVisible(isNamed);
    if (isNamed) child("summary.bodyguardNum").setVisible(false);
    child("summary.slots").setVisible(!isNamed);
    // No icon is shown for a helmet or for a change of 0; in the latter case the word is hidden as
    // well.
    const auto* look = row.changeEquipProperty != 0 && !isNamed ? EquipLook::of(row.equipType) : nullptr;
    DisplayUtil::replaceContent(
        child("value_icon"), look ? ResManager::instance().getDispResByClassName(look->valueIcon) : nullptr);
}

// The event carries the row itself, from which the receiver can tell which scroll was meant.
EquipScrollItem::EquipScrollItem() : ListItemOf("EquipScrollItem") {
    child("card_mouse").listen(stage::on::tap, {this, "small card", [this](stage::Event&) {
                                                    CardSmallClickEvent event(EVENT_SMALL_CARD_CLICK);
                                                    event.item = this;
                                                    invokeCallback(event);
                                                }});
}

void EquipScrollItem::initData(ShareCardData& scroll) {
    setFrozen(scroll.amount <= 0);
    showRowHead(child("head"), scroll.name, scroll, Held(scroll.amount > 0));
    // Shows the first sentence without its full stop. Without a full stop find gives npos, and
    // substr then keeps the whole text. The cut falls before the first byte of the sign, so no
    // character is split.
    child<TextField>("description").setText(scroll.description.substr(0, scroll.description.find("。")));
}

}  // namespace talvek
