/*
 * Declares the leader skill screen along with the events that it and its parts raise. Taps travel
 * up as events told apart by their names, and the answers come back down as calls to the methods
 * here. A typical round for a new skill is showOverridePanel, then the confirm event with a slot,
 * then hideOverridePanel with the slot that learned it.
 */
#pragma once

#include "talvek/core/display/display_event.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// Names are enough here, as the class only returns references; whoever calls into the page
// includes its header too.
class LeaderSkillOverride;
class LeaderSkillPanel;

// Serves two event names, so a listener has to go by the name to know what is wanted of the slot.
struct LeaderSkillChangeEvent : DisplayEvent {
    LeaderSkillChangeEvent(std::string name, int slot) : DisplayEvent(std::move(name)), slot(slot) {}

    // From 0 to SLOT_AMOUNT - 1.
    int slot;
};

struct LeaderSkillSelectHeroEvent : DisplayEvent {
    LeaderSkillSelectHeroEvent(std::string name, HeroUiData hero)
        : DisplayEvent(std::move(name)), hero(std::move(hero)) {}

    // A copy of its own, so the event doesn't depend on the list that the hero was picked from.
    HeroUiData hero;
};

// The screen of leader skills: their page, the list of heroes to choose from, and over both the question
// which slot a new skill is to take. LeaderSkillModule decides what they show.
class PanelLeaderSkill : public PagedPanel {
  public:
    static constexpr const char* EVENT_PANEL_LEADER_SKILL_BACK_CLICK = "event_panel_leader_skill_back_click";
    static constexpr const char* EVENT_PANEL_LEADER_SKILL_PLAY_INTRO_CLICK =
        "event_panel_leader_skill_play_intro_click";
    static constexpr const char* EVENT_PANEL_LEADER_SKILL_CHANGE_ART_OF_WAR_CLICK =
        "event_panel_leader_skill_change_art_of_war_click";
    static constexpr const char* EVENT_PANEL_LEADER_SKILL_SHOW_HERO_LIST_CLICK =
        "event_panel_leader_skill_show_hero_list_click";
    static constexpr const char* EVENT_PANEL_LEADER_SKILL_LEARN_FREE_CLICK =
        "event_panel_leader_skill_learn_free_click";
    static constexpr const char* EVENT_PANEL_LEADER_SKILL_LEARN_CASH_CLICK =
        "event_panel_leader_skill_learn_cash_click";
    static constexpr const char* EVENT_PANEL_LEADER_SKILL_CONFIRM_LEARN_CLICK =
        "event_panel_leader_skill_confirm_learn_click";
    // LeaderSkillSelectHeroEvent
    static constexpr const char* EVENT_PANEL_LEADER_SKILL_HERO_LIST_ITEM_CLICK =
        "event_panel_leader_skill_hero_list_item_click";
    // LeaderSkillChangeEvent
    static constexpr const char* EVENT_PANEL_LEADER_SKILL_CHANGE_LEADER_SKILL_CLICK =
        "event_panel_leader_skill_change_leader_sill_click";
    static constexpr const char* EVENT_PANEL_LEADER_SKILL_CONFIRM_OVERRIDE_SKILL_CLICK =
        "event_panel_leader_skill_confirm_override_skill_click";

    static constexpr const char* TITLE_ICON = "leader_skill_title_icon";
    // Bounds the loops of page and chooser and the length to which they pad their lists. The
    // layouts must have children to match: slot0 to slot2 on the page, row0 to row2 in the
    // chooser.
    static constexpr int SLOT_AMOUNT = 3;

    PanelLeaderSkill();

    void setSize(double width, double height) override;

    // Reaches the page to fill it without bringing it up, which is left to showLeaderPanel.
    LeaderSkillPanel& leaderPanel();
    void showLeaderPanel();
    void showHeroList(std::vector<HeroUiData> heroList);
    void showOverridePanel(const std::vector<LeaderSkillUiData>& slots);
    // When the chooser has closed, the page celebrates the skill that this slot has learned.
    void hideOverridePanel(int slot);

  private:
    LeaderSkillOverride& chooser() const;
    void onHeroChosen(const std::shared_ptr<Record>& hero);
};

}  // namespace talvek
