/*
 * Shows a hero's growth on one of two pages within a single panel. showStrengthenPanel asks
 * isBeyondLastStar which page the data belongs to and fills it, and setCommitIsEnabled then acts
 * on whichever page is shown.
 */
#include "talvek/ui/hero/panel_hero_strengthen.h"

#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_prop_detail.h"
#include "talvek/ui/hero/hero_develop_info.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelHeroStrengthen)

namespace {

// The last star itself is still celebrated on the page for stars.
bool isBeyondLastStar(const StrengthenInfoUiData& data) {
    // The state before decides alone when there is one: a hero whose flag is off before and on
    // after still gets the page for stars. Without it, the state after counts only from level 1
    // up, and with neither the answer is false.
    if (data.heroBefore) return data.heroBefore->highStrengthenIsOpen;
    return data.heroAfter && data.heroAfter->highStrengthenIsOpen && data.heroAfter->highStrengthenLv > 0;
}

}  // namespace

PanelHeroStrengthen::PanelHeroStrengthen()
    : HeroDevelopPanel(
          "PanelHeroStrengthen",
          {.heroes = {StringTable::UI_HERO_STRENGTHEN_TXT, StringTable::UI_HERO_STRENGTHEN_INFO_TXT,
                      EVENT_PANEL_HERO_STRENGTHEN_LIST_BOTTOM_HERO_CLICK},
           .guards = {StringTable::UI_HERO_STRENGTHEN_BODYGUARD_TXT,
                      StringTable::UI_HERO_STRENGTHEN_INFO_BODYGUARD_TXT,
                      EVENT_PANEL_HERO_STRENGTHEN_LIST_BOTTOM_BODYGUARD_CLICK},
           .icon = TITLE_ICON,
           .backEvent = EVENT_SELECT_CANCEL,
           .chooseEvent = EVENT_SELECT_COMFIRM}) {}

void PanelHeroStrengthen::showStrengthenPanel(const StrengthenInfoUiData& data, DevelopView view) {
    if (isBeyondLastStar(data)) return showPage<HeroHighStrengthenInfo>(propertySheet()).initData(data, view);
    showPage<HeroStrengthenInfo>(propertySheet()).initData(data, view);
}

void PanelHeroStrengthen::setCommitIsEnabled(bool enabled) {
    if (const auto info = shownPage<HeroDevelopInfo>()) info->setBtnEnabled(enabled);
}

}  // namespace talvek
