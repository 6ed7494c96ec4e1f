/*
 * Fills a block with one hero's card and figures, or empties it while there is none. setHero first
 * removes the last hero's card and then builds everything anew, so one block can serve many heroes
 * in turn. The new card is also kept in card_, from where others can borrow it.
 */
#include "talvek/ui/info/hero_stats_block.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/util/bounded.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/share/hero_title.h"
#include "talvek/ui/share/parchment.h"
#include "talvek/ui/share/share_exp.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

// One class serves three layouts. setHero finds its children by name, so each layout must have the
// same names.
TALVEK_SYMBOLS(HeroStatsBlock, "HeroStatsBlock", "HeroStatsBlockPhone", "HeroStatsBlockTall")

void HeroStatsBlock::setHero(const HeroUiData* hero) {
    child("card_mc").removeChildren();
    // Reset together with the child and before the return for null, so card() does not hand out
    // the card of a hero no longer shown.
    card_ = nullptr;
    child("data_mc").setVisible(hero != nullptr);
    child("waiting").setVisible(!hero);
    child("rays").setTint(hero ? CardUtil::getQualityColor(hero->color) : stage::Colour());
    if (!hero) return;

    const auto card = stage::make<HomeCard>();
    card->initByHeroUiData(*hero);
    card->addChild(stage::World::current().get<stage::Symbols>().create("LeaderGleam"));
    card_ = card;
    child("card_mc").addChild(card);

    child<HeroTitle>("data_mc.hero_title")
        .setCard(hero->name, hero->strengthenLv,
                 hero->highStrengthenIsOpen ? std::optional(hero->highStrengthenLv) : std::nullopt);
    child<ShareExp>("data_mc.exp_mc").setCurExp(shareOf(hero->expCurr, hero->nextLevelExp));

    // Label and number follow the same choice, and a tie counts as physical. With 900 physical,
    // 1200 magical and 150 from equipment, the block shows the magical label and 1350.
    const bool isMagical = hero->physicalAttack < hero->magicalAttack;
    // Held in 64 bits so that adding the equipment's share below cannot overflow 32 bits.
    const std::int64_t attack = isMagical ? hero->magicalAttack : hero->physicalAttack;
    const std::pair<const char*, std::string> texts[] = {
        {"level_num", std::to_string(hero->lvCurr) + "/" + std::to_string(hero->lvMax)},
        {"commanding_num", std::to_string(hero->commanding)},
        {"hp_num", std::to_string(std::int64_t{hero->hpMax} + hero->equipAddHp)},
        {"attack_txt", StringTable::inst().getStr(isMagical ? StringTable::UI_MAGICAL_ATTACK_TXT
                                                            : StringTable::UI_PHYSICAL_ATTACK_TXT)},
        {"attack_num", std::to_string(attack + hero->equipAddAttack)},
    };
    for (const auto& [name, text] : texts) child("data_mc").child<stage::TextField>(name).setText(text);
    writeOnParchment(child("data_mc"), hero->description);
}

}  // namespace talvek
