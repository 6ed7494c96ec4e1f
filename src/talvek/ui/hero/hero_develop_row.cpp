#include "talvek/ui/hero/hero_develop_row.h"

#include "stage/text_field.h"
#include "talvek/ui/hero/hero_summary.h"

namespace talvek {

namespace {

struct StatusBadge {
    const char* words;
    bool isLacking;
};

StatusBadge statusBadge(const HeroDevelopUiData& hero) {
    const bool isToEvolve = hero.dataType == HeroDevelopUiData::TYPE_QUALITY_UP;
    switch (hero.status) {
        case HeroDevelopUiData::OK:
            return {isToEvolve ? "Can evolve" : "Can enhance", false};
        case HeroDevelopUiData::LEVEL_NOT_ENOUGH:
            return {"Level too low", true};
        case HeroDevelopUiData::MATERIAL_NOT_ENOUGH:
            return {"Lacks materials", true};
        case HeroDevelopUiData::STRENGTHEN_NOT_ENOUGH:
            return {"Too few stars", true};
        default:  // Without a next step, only those beyond their last star are listed.
            return {"Advancement", false};
    }
}

}  // namespace

void HeroDevelopRow::initData(HeroDevelopUiData& hero) {
    child<HeroSummary>("summary").initData(hero);

    child("lv").setVisible(hero.dataType == HeroDevelopUiData::TYPE_QUALITY_UP || !hero.highStrengthenIsOpen);
    auto& level = child<stage::TextField>("lv.lv_num");
    level.setText(std::to_string(hero.lvCurr) + "/" + std::to_string(hero.lvRequirement));
    level.setColour(hero.lvCurr >= hero.lvRequirement ? 0x00FF00 : 0xFF0000);

    const StatusBadge badge = statusBadge(hero);
    auto& status = child<stage::TextField>("status_txt");
    status.setText(badge.words);
    status.setColour(badge.isLacking ? 0xFFF3D6 : 0xFFCC00);
    setFrozen(badge.isLacking);
}

HeroBodyguardListItem::HeroBodyguardListItem() {
    for (const char* part :
         {"summary.attack_icon", "summary.attack_value", "summary.hp_icon", "summary.hp_value", "lv.lv_txt"})
        child(part).setVisible(false);
}

void HeroBodyguardListItem::initData(HeroDevelopUiData& guard) {
    HeroDevelopRow::initData(guard);
    child<stage::TextField>("master_txt").setMarkup(guard.bodyguardHeroInfo);
}

}  // namespace talvek
