/*
 * Runs the list from which a hero or bodyguard is chosen for development, and keeps the property
 * sheet as large as the panel. A single HeroListPanel serves both tabs: showSelectHeroPanel fills
 * it with the texts, row class and records of one tab, and its callbacks come back here to be sent
 * on as the events named in select_.
 */
#include "talvek/ui/hero/hero_develop_panel.h"

#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_prop_detail.h"
#include "talvek/ui/hero/hero_develop_row.h"
#include "talvek/ui/hero/hero_list_panel.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

CardPropDetail& HeroDevelopPanel::propertySheet() const {
    return child<CardPropDetail>("ani");
}

void HeroDevelopPanel::setSize(double width, double height) {
    PagedPanel::setSize(width, height);
    propertySheet().setSize(width, height);
}

void HeroDevelopPanel::clearPanel() {
    propertySheet().clear();
    PagedPanel::clearPanel();
}

void HeroDevelopPanel::showSelectHeroPanel(std::vector<HeroDevelopUiData> list, int type) {
    // Any type other than LIST_BODYGUARD is treated as heroes.
    const bool areGuards = type == UiConstant::LIST_BODYGUARD;
    const Tab& tab = areGuards ? select_.guards : select_.heroes;
    // Both tab events are passed whichever tab is open, since the page offers the way to the other
    // one.
    showPage<HeroListPanel>(select_.heroes.event, select_.guards.event)
        .showList({
            .title = StringTable::inst().getStr(tab.titleKey),
            .info = StringTable::inst().getStr(tab.infoKey),
            .icon = select_.icon,
            .records = std::move(list),
            .rows = areGuards ? &rowsOf<HeroBodyguardListItem> : &rowsOf<HeroDevelopRow>,
            .emptyKey = areGuards ? StringTable::UI_HERO_DEVELOP_BODYGUARD_EMPTY_TXT
                                  : StringTable::UI_HERO_DEVELOP_EMPTY_TXT,
            .tab = type,
            .onBack = {this, &HeroDevelopPanel::onListBack},
            .onChoose = {this, &HeroDevelopPanel::onHeroChosen},
        });
}

void HeroDevelopPanel::onListBack() {
    invokeCallback(DisplayEvent(select_.backEvent));
}

void HeroDevelopPanel::onHeroChosen(const std::shared_ptr<Record>& hero) {
    // The record must be a HeroUiData, as those of showSelectHeroPanel are. The cast is by
    // reference, so another kind would throw std::bad_cast.
    invokeCallback(HeroChosenEvent(select_.chooseEvent, dynamic_cast<const HeroUiData&>(*hero).id));
}

}  // namespace talvek
