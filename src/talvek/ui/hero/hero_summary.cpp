/*
 * Fills hero rows from a HeroUiData. HeroSummary draws the part they have in common, and the two
 * item classes call it first and then fill their own fields at the right. No hero is kept between
 * calls: a new initData overwrites what the former one showed, so a row can be filled again with
 * another hero.
 */
#include "talvek/ui/hero/hero_summary.h"

#include <algorithm>

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/battlearray/battle_array_item_slots.h"
#include "talvek/ui/hero/card_small.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/info/hero_bodyguard_ui_data.h"
#include "talvek/ui/share/amounts.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

using stage::TextField;

TALVEK_SYMBOL(HeroSummary)
TALVEK_SYMBOL(HeroListItemData)
TALVEK_SYMBOL(HeroInSlotItemData)

namespace {

// A negative equipment part counts as none. With 100 of its own, a part of 20 gives a green 120,
// and 0 or -5 a yellow 100.
void showWithEquipment(TextField& field, std::int64_t own, std::int32_t equipment) {
    field.setText(std::to_string(own + std::max(equipment, 0)));
    field.setColour(equipment > 0 ? 0x00FF00 : 0xFFFF00);
}

// A place may be null, or hold a bodyguard that isn't equipped; neither counts, and a hero that
// takes no bodyguards gives 0.
int guardsInPlace(const HeroUiData& hero) {
    if (!hero.bodyguardData) return 0;
    return int(std::ranges::count_if(*hero.bodyguardData, [](const auto& place) {
        return place && place->status == HeroBodyguardUiData::BODYGUARD_EQUIPPED;
    }));
}

}  // namespace

void HeroSummary::initData(const HeroUiData& hero) {
    showName(hero);
    showWithEquipment(child<TextField>("attack_value"), std::max(hero.physicalAttack, hero.magicalAttack),
                      hero.equipAddAttack);
    showWithEquipment(child<TextField>("hp_value"), hero.hpMax, hero.equipAddHp);
    child<CardSmall>("cardSmall").initByHeroUiData(hero);
    DisplayUtil::replaceContent(child("strengthenRound"),
                                CardUtil::getStrengthenSmallRound(hero.strengthenLv));
    DisplayUtil::replaceContent(child("profession"), CardUtil::getProfessionSmallPic(hero.profession));
    CardUtil::showRowQuality(*this, hero.color);
    child<BattleArrayItemSlots>("slots").setBattleArray(hero.battleArray);

    const int guards = guardsInPlace(hero);
    child<HeroBodyguardNum>("bodyguardNum").setNum(guards);
    child("bodyguardNum").setVisible(guards > 0);
}

void HeroSummary::showName(const HeroUiData& hero) {
    auto& name = child<TextField>("hero_name");
    name.setText(hero.name);

    const bool isHigh = hero.highStrengthenIsOpen;
    const std::int32_t level = isHigh ? hero.highStrengthenLv : hero.strengthenLv;
    auto& stars = child<TextField>("hero_streng_lv");
    // The ordinary level must be above 0 even when the high one is shown: strengthenLv 10 with an
    // open high level of 2 gives "+2", while an open high level of 0 hides the stars.
    stars.setVisible(hero.strengthenLv > 0 && level > 0);
    stars.setText("+" + std::to_string(level));
    stars.setColour(isHigh ? CardUtil::getHighStrengthenColor(level) : 0xFFFF00);
    // Measured after the name has been set, since the stars stand 6 to the right of where its text
    // ends.
    stars.setX(name.x() + name.textWidth() + 6);
}

HeroListItemData::HeroListItemData() : DisplayBase("HeroListItemData") {
    child("lv.lvTxt").setVisible(StringTable::language() != StringTable::EN);
}

void HeroListItemData::initData(const HeroUiData& hero) {
    child<HeroSummary>("summary").initData(hero);

    // Swallowing wins over a price, and a price of 0 counts as not for sale, so exactly one of the
    // three fields is visible.
    const bool isForSale = !hero.isSwallow && hero.priceSell > 0;
    child("swallow_exp").setVisible(hero.isSwallow);
    child("price_mc").setVisible(isForSale);
    child("lv").setVisible(!hero.isSwallow && !isForSale);
    child<TextField>("swallow_exp.swallow_exp_num").setText(std::to_string(hero.swallowExp));
    child<TextField>("price_mc.price").setText(std::to_string(hero.priceSell));

    auto& level = child<TextField>("lv.cur_lv_num");
    auto& maximum = child<TextField>("lv.max_lv_num");
    level.setText(std::to_string(hero.lvCurr));
    maximum.setText("/" + std::to_string(hero.lvMax));
    const bool isToLevelUp = hero.type == UiConstant::ITEM_HERO_LEVEL_UP;
    // In a level-up list red means that the hero is at its maximum, green that it can still rise;
    // other lists use fixed colours.
    const stage::Colour room = hero.lvCurr >= hero.lvMax ? 0xFF0000 : 0x00FF00;
    level.setColour(isToLevelUp ? room : 0x4ABDFF);
    maximum.setColour(isToLevelUp ? room : 0xFFE9A6);
}

void HeroInSlotItemData::initData(const HeroUiData& hero) {
    child<HeroSummary>("summary").initData(hero);
    child<TextField>("commanding_num").setText(std::to_string(hero.commanding));
}

}  // namespace talvek
