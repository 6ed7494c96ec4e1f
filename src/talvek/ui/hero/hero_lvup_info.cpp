/*
 * Shows one hero on the level-up page and lays over it what a swallow would add. The constructor
 * puts it in the empty state; initData switches to the filled one and hides earlier gains, so
 * setLvupExp and showGains must come after it. The experience tip isn't reset by initData: it
 * changes through setMaxLevelNeedExp and showGains, which share showTip.
 */
#include "talvek/ui/hero/hero_lvup_info.h"

#include <algorithm>

#include "stage/text_field.h"
#include "talvek/core/util/bounded.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/hero/hero_lvup_data.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/share/feed_slots.h"
#include "talvek/ui/share/hero_title.h"
#include "talvek/ui/share/share_exp.h"
#include "talvek/ui/share/share_yellow_grid9.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

using stage::TextField;

TALVEK_SYMBOL(HeroLvupInfo)

namespace {

// Puts a plus before a real gain; a negative number brings its own sign. So 5 gives "+5", 0 gives
// "0" and -3 gives "-3".
std::string gainText(std::int32_t gain) {
    return (gain > 0 ? "+" : "") + std::to_string(gain);
}

}  // namespace

HeroLvupInfo::HeroLvupInfo() : DisplayBase("HeroLvupInfo"), card_(find("hero_card")) {
    child<ShareExp>("data.exp_mc").setExpWidth(288);
    setHasHero(false);
}

void HeroLvupInfo::setHasHero(bool hasHero) {
    card_->setVisible(hasHero);
    child("data").setVisible(hasHero);
    child("choose_hero_list_txt").setVisible(!hasHero);
    child<ShareYellowGrid9>("card_slot").setPlusIconIsShow(!hasHero);
    child("rays").setVisible(!hasHero);
    // Without a hero there are no numbers beside his place.
    for (const char* part : {"card_slot", "card_mouse"})
        child(part).setX(hasHero ? 28 : child("choose_hero_list_txt").x());
}

void HeroLvupInfo::initData(const HeroUiData& hero) {
    setHasHero(true);
    static_cast<HomeCard&>(*card_).initByHeroUiData(hero);
    child<HeroTitle>("data.hero_title")
        .setCard(hero.name, hero.strengthenLv,
                 hero.highStrengthenIsOpen ? std::optional(hero.highStrengthenLv) : std::nullopt);

    // Equal attacks count as physical, and the number shown further down follows the same choice,
    // so label and value agree.
    const bool isMage = hero.physicalAttack < hero.magicalAttack;
    child("data.magicalAttackTxt").setVisible(isMage);
    child("data.physicalAttackTxt").setVisible(!isMage);
    child<TextField>("data.cur_level").setText(std::to_string(hero.lvCurr));
    child<TextField>("data.cur_hp").setText(std::to_string(hero.hpMax));
    child<TextField>("data.cur_attack")
        .setText(std::to_string(isMage ? hero.magicalAttack : hero.physicalAttack));
    child("data.gains").setVisible(false);
    child<ShareExp>("data.exp_mc").setCurExp(shareOf(hero.expCurr, hero.nextLevelExp));
    child<ShareExp>("data.exp_mc").setLvupExp(0);
}

void HeroLvupInfo::setLvupExp(const HeroUiData& hero, std::int64_t exp) {
    // The share covers present experience and gain together: 30 of 100 with a gain of 50 is passed
    // on as 80 of 100.
    child<ShareExp>("data.exp_mc").setLvupExp(shareOf(hero.expCurr + exp, hero.nextLevelExp));
}

void HeroLvupInfo::setMaxLevelNeedExp(std::int32_t exp) {
    // showTip makes the tip visible, so the line that may hide it has to come second.
    showTip(StringTable::UI_MAX_LEVEL_NEED_TXT, exp, "#ffffff", StringTable::UI_HERO_LEVEL_UP_EXP_TXT);
    child("data.exp_tips").setVisible(exp > 0);
}

void HeroLvupInfo::showGains(const HeroLvupData& gains) {
    child<TextField>("data.gains.lvup_level").setText(gainText(gains.lvupLevel));
    child<TextField>("data.gains.lvup_hp").setText(gainText(gains.lvupHp));
    child<TextField>("data.gains.lvup_attack").setText(gainText(gains.lvupAttackValue));
    child("data.gains").setVisible(true);

    if (gains.maxLevelNeedExp > 0) return setMaxLevelNeedExp(gains.maxLevelNeedExp);
    // Zero or less ends here. The surplus is shown without its minus, -40 as 40, and it is widened
    // first so that the lowest 32-bit value can be negated too.
    showTip(StringTable::UI_MAX_LEVEL_OUT_OF_TXT, -std::int64_t(gains.maxLevelNeedExp), "#ff0000",
            StringTable::UI_HERO_LEVEL_UP_EXP_POINT_TXT);
}

void HeroLvupInfo::showTip(std::string_view beforeKey, std::int64_t exp, std::string_view colour,
                           std::string_view afterKey) {
    const auto& texts = StringTable::inst();
    const std::string number =
        "<font color='" + std::string(colour) + "'><b>" + std::to_string(exp) + "</b></font>";
    auto& tip = child<TextField>("data.exp_tips");
    tip.setMarkup(texts.getStr(beforeKey) + " " + number + " " + texts.getStr(afterKey));
    tip.setVisible(true);
}

void HeroLvupInfo::glow() {
    playCardEffect(child("card_slot"), "CardLargeEffect4");
}

}  // namespace talvek
