/*
 * Shows in a list row how near a hero is to the next step: the level against the one needed, a
 * badge with the reason, and a tint over the parts. The status and data type of the record decide
 * the badge, and the badge decides whether the row looks ready. The bodyguard's row reuses all of
 * this and puts the text about its master in the place of some values.
 */
#include "talvek/ui/hero/hero_develop_row.h"

#include "stage/text_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/hero/hero_summary.h"

namespace talvek {

namespace {

struct StatusBadge {
    std::string_view textKey;
    bool isLacking;
};

// The same status can need different words: OK depends on the kind of step, and a level that is
// too low is put down to the quality when that is what holds the hero back.
StatusBadge statusBadge(const HeroDevelopUiData& hero) {
    const bool isToEvolve = hero.dataType == HeroDevelopUiData::TYPE_QUALITY_UP;
    switch (hero.status) {
        case HeroDevelopUiData::OK:
            return {isToEvolve ? StringTable::UI_HERO_CAN_QUALITY_UP_TXT
                               : StringTable::UI_HERO_CAN_STRENGTHEN_TXT,
                    false};
        case HeroDevelopUiData::LEVEL_NOT_ENOUGH:
            return {hero.lacksQuality() ? StringTable::UI_HERO_QUALITY_TOO_LOW_TXT
                                        : StringTable::UI_HERO_LEVEL_TOO_LOW_TXT,
                    true};
        case HeroDevelopUiData::MATERIAL_NOT_ENOUGH:
            return {StringTable::UI_HERO_LACKS_MATERIAL_TXT, true};
        case HeroDevelopUiData::STRENGTHEN_NOT_ENOUGH:
            return {StringTable::UI_HERO_LACKS_STARS_TXT, true};
        default:  // Without a next step, only those beyond their last star are listed.
            return {StringTable::UI_HERO_CAN_HIGH_STRENGTHEN_TXT, false};
    }
}

}  // namespace

void HeroDevelopRow::initData(HeroDevelopUiData& hero) {
    child<HeroSummary>("summary").initData(hero);

    // Evolving always needs a level. In the other list it is hidden once the stage beyond the last
    // star is open.
    child("lv").setVisible(hero.dataType == HeroDevelopUiData::TYPE_QUALITY_UP || !hero.highStrengthenIsOpen);
    auto& level = child<stage::TextField>("lv.lv_num");
    level.setText(std::to_string(hero.lvCurr) + "/" + std::to_string(hero.lvRequirement));
    // Reaching the number exactly is enough: 30/30 is green, 29/30 is red.
    const bool isReached = hero.lvCurr >= hero.lvRequirement;
    level.setColour(isReached ? 0x00FF00 : 0xFF0000);
    // The second number isn't the highest level, as it is elsewhere, but the one that is needed.
    child("lv.reached").setVisible(isReached);
    child("lv.tooLow").setVisible(!isReached);

    const StatusBadge badge = statusBadge(hero);
    auto& status = child<stage::TextField>("status_txt");
    status.setText(StringTable::inst().getStr(badge.textKey));
    status.setColour(badge.isLacking ? 0xFFF3D6 : 0xFFCC00);
    // Whoever can take the step stands on gold. The others wait in the shade, but their faces keep their
    // colours.
    constexpr stage::Colour shade{0xA8A8A8}, dusk{0xDADADA};
    child("ready").setVisible(!badge.isLacking);
    // Each direct child gets a tint on every call, the plain one included, so a row filled again
    // keeps no shade from the hero before.
    for (const auto& part : children())
        part->setTint(!badge.isLacking ? stage::Colour() : part->name() == "summary" ? dusk : shade);
}

// Once is enough for the level's label: HeroDevelopRow::initData switches "lv" only as a whole, so
// a part hidden inside it stays hidden.
HeroBodyguardListItem::HeroBodyguardListItem() {
    for (const char* part :
         {"summary.attack_icon", "summary.attack_value", "summary.hp_icon", "summary.hp_value", "lv.lv_txt"})
        child(part).setVisible(false);
}

void HeroBodyguardListItem::initData(HeroDevelopUiData& guard) {
    HeroDevelopRow::initData(guard);
    // Set as markup, so tags in the text about the master take effect and aren't shown as letters.
    child<stage::TextField>("master_txt").setMarkup(guard.bodyguardHeroInfo);
}

}  // namespace talvek
