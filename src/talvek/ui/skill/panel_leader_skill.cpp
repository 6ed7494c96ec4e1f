/*
 * Switches between the leader skill page and the hero list, and keeps the slot chooser as a
 * separate child beside those pages. Data goes down through the show methods; a hero chosen from
 * the list comes back up as an event. Choosing a hero doesn't leave the list by itself, while its
 * back button does.
 */
#include "talvek/ui/skill/panel_leader_skill.h"

#include "talvek/text/string_table.h"
#include "talvek/ui/hero/hero_list_item.h"
#include "talvek/ui/share/list_page.h"
#include "talvek/ui/skill/leader_skill_override.h"
#include "talvek/ui/skill/leader_skill_panel.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelLeaderSkill)

PanelLeaderSkill::PanelLeaderSkill() : PagedPanel("PanelLeaderSkill") {
    showLeaderPanel();
}

LeaderSkillOverride& PanelLeaderSkill::chooser() const {
    return child<LeaderSkillOverride>("chooser");
}

void PanelLeaderSkill::setSize(double width, double height) {
    PagedPanel::setSize(width, height);
    chooser().setSize(width, height);
}

LeaderSkillPanel& PanelLeaderSkill::leaderPanel() {
    return page<LeaderSkillPanel>();
}

void PanelLeaderSkill::showLeaderPanel() {
    showPage<LeaderSkillPanel>();
}

void PanelLeaderSkill::showHeroList(std::vector<HeroUiData> heroList) {
    showNewPage<ListPage>().showList({
        .title = StringTable::inst().getStr(StringTable::UI_LEADER_SKILL_LIST_TITLE_TXT),
        .icon = TITLE_ICON,
        .records = std::move(heroList),
        .rows = &rowsOf<HeroListItem>,
        .emptyKey = StringTable::UI_LEADER_SKILL_LIST_EMPTY_TXT,
        .onBack = {this, &PanelLeaderSkill::showLeaderPanel},
        .onChoose = {this, &PanelLeaderSkill::onHeroChosen},
    });
}

void PanelLeaderSkill::onHeroChosen(const std::shared_ptr<Record>& hero) {
    // The cast throws for another kind of record; it holds because showHeroList fills the list
    // with HeroUiData.
    invokeCallback(LeaderSkillSelectHeroEvent(EVENT_PANEL_LEADER_SKILL_HERO_LIST_ITEM_CLICK,
                                              dynamic_cast<const HeroUiData&>(*hero)));
}

void PanelLeaderSkill::showOverridePanel(const std::vector<LeaderSkillUiData>& slots) {
    chooser().initData(slots);
}

void PanelLeaderSkill::hideOverridePanel(int slot) {
    // The slot is captured by value, since the call may come long after this method has returned.
    // If the chooser isn't open, it comes at once.
    chooser().closeInBattle({this, "learned", [this, slot] { leaderPanel().setSuccessLearnSkill(slot); }});
}

}  // namespace talvek
