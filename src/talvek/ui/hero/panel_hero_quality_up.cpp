/*
 * Gives the base panel two sets of texts and click events, one for heroes and one for guards, and
 * hands data on to a HeroQualityUpInfo page. showQualityUpPanel chooses that page and fills it,
 * while setBtnEnabled only reaches a page that madePage can give.
 */
#include "talvek/ui/hero/panel_hero_quality_up.h"

#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_prop_detail.h"
#include "talvek/ui/hero/hero_develop_info.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelHeroQualityUp)

PanelHeroQualityUp::PanelHeroQualityUp()
    : HeroDevelopPanel(
          "PanelHeroQualityUp",
          {.heroes = {StringTable::UI_HERO_QUALITY_UP_TXT, StringTable::UI_HERO_QUALITY_UP_INFO_TXT,
                      EVENT_LIST_BOTTOM_HERO_CLICK},
           .guards = {StringTable::UI_HERO_QUALITY_UP_BODYGUARD_TXT,
                      StringTable::UI_HERO_QUALITY_UP_INFO_BODYGUARD_TXT, EVENT_LIST_BOTTOM_BODYGUARD_CLICK},
           .icon = TITLE_ICON,
           .backEvent = EVENT_SELECT_CANCEL,
           .chooseEvent = EVENT_SELECT_COMFIRM}) {}

void PanelHeroQualityUp::showQualityUpPanel(const QualityUpInfoUiData& data, DevelopView view) {
    showPage<HeroQualityUpInfo>(propertySheet()).initData(data, view);
}

void PanelHeroQualityUp::setBtnEnabled(bool enabled) {
    // Without a page the call is dropped, and nothing here repeats it later.
    if (const auto info = madePage<HeroQualityUpInfo>()) info->setBtnEnabled(enabled);
}

}  // namespace talvek
