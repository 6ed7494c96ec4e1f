/*
 * Shows the lineup one slot at a time: a strip of heroes to choose from, and below it the chosen
 * hero's gear, book and tabs. HeroDetailSlotInfo keeps the lineup, the options and the current
 * slot, and showSlot passes the matching hero and equipment to HeroDetailInfo. That one turns taps
 * on gear and book into events that name the slot. The combined skills take the place of the
 * hero's details until the player goes back.
 */
#include "talvek/ui/info/hero_detail_slot_info.h"

#include "talvek/core/util/look_up.h"
#include "talvek/ui/artofwar/art_of_war_event.h"
#include "talvek/ui/equip/equip_event.h"
#include "talvek/ui/hero/hero_team_detail_info.h"
#include "talvek/ui/info/combined_skill_item.h"
#include "talvek/ui/info/hero_slot_gear.h"
#include "talvek/ui/info/panel_hero_detail.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(HeroDetailInfo)

HeroDetailInfo::HeroDetailInfo()
    : DisplayBase("HeroDetailInfo"), tabs_(*this, {this, &HeroDetailInfo::onTabShown}) {
    const std::pair<const char*, std::int32_t> equipTypes[] = {
        {"helmet_mouse", 1}, {"armor_mouse", 2}, {"weapon_mouse", 3}};
    for (const auto& [area, type] : equipTypes) {
        // The type is copied into the handler, because the table is gone once the constructor
        // ends.
        child("gear").child(area).listen(
            stage::on::tap, {this, "equip", [this, type = type](stage::Event&) { onEquipTap(type); }});
    }
    child("gear.artofwar_mouse").listen(stage::on::tap, this, &HeroDetailInfo::onBookTap);
}

void HeroDetailInfo::setHeroDetialInfo(std::shared_ptr<HeroUiData> hero, const EquipGroupUiData& equips,
                                       std::int32_t slot, const HeroDetailOptions& options) {
    // Must be set before tabs_.setHero, since onTabShown reads hero_ and may be called from there.
    // The book pointer below points into this hero as well, and serves for this call alone.
    hero_ = std::move(hero);
    slot_ = slot;
    const ArtOfWarUiData* book = hero_ && hero_->artOfWar ? &*hero_->artOfWar : nullptr;
    // A slot without a hero shows its gear as fixed, because onBookTap reads hero_ unchecked.
    child<HeroSlotGear>("gear").setGear(
        equips, book, hero_ ? HeroSlotGear::Places::changeable : HeroSlotGear::Places::fixed);
    if (book) child<ArtOfWarInfoBox>("artofwar_info").setBook(*book);
    tabs_.setHero(hero_, slot, options);
}

void HeroDetailInfo::onTabShown(HeroDetailTab tab) {
    // The box belongs to the card tab, and is hidden there too when the hero has no book or the
    // slot no hero.
    child("artofwar_info").setVisible(tab == HeroDetailTab::card && hero_ && hero_->artOfWar);
}

void HeroDetailInfo::onEquipTap(std::int32_t equipType) {
    EquipEvent event(PanelHeroDetail::EVENT_PANEL_DETAIL_EQUIP_SLOT_CLICK);
    event.equipType = equipType;
    event.equipInSlot = slot_;
    invokeCallback(event);
}

void HeroDetailInfo::onBookTap() {
    ArtOfWarEvent event(PanelHeroDetail::EVENT_PANEL_DETAIL_ART_OF_WAR_SLOT_CLICK);
    // The event gets a copy of the book, so changes to it don't reach the hero. Without a book it
    // tells no more than the slot.
    if (hero_->artOfWar) event.artOfWarData = std::make_shared<ArtOfWarUiData>(*hero_->artOfWar);
    event.artOfWarInSlot = slot_;
    invokeCallback(event);
}

HeroDetailSlotInfo::HeroDetailSlotInfo() : DisplayBase("HeroDetailSlotInfo") {
    auto& strip = child<HeroTeamDetailInfo>("teamInfo");
    strip.registerShowHeroInfoCallback({this, &HeroDetailSlotInfo::onStripTap});
    strip.registerBackCallback({this, &HeroDetailSlotInfo::onBack});
    listen(HeroDetailTabs::COMBINED_CLICK, this, &HeroDetailSlotInfo::showCombinedSkills);
}

void HeroDetailSlotInfo::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    screenHeight_ = height;
    child<HeroDetailInfo>("infoMc").setSize(width, height);
}

void HeroDetailSlotInfo::setHeroDetialInfo(LineupUiData lineup, std::int32_t slot,
                                           const HeroDetailOptions& options) {
    lineup_ = std::move(lineup);
    options_ = options;
    child<HeroTeamDetailInfo>("teamInfo").initData(lineup_.heros);
    // Comes before showSlot, which would otherwise find the skills of the old lineup open and fill
    // them again instead of showing the hero.
    closeCombinedSkills();
    showSlot(slot, options.tab);
}

void HeroDetailSlotInfo::showSlot(std::int32_t slot, HeroDetailTab tab) {
    slotPos_ = slot;
    // The other options stay as they were given, so a hero chosen from the strip is shown under
    // the same ones.
    options_.tab = tab;
    child<HeroTeamDetailInfo>("teamInfo").select(slot);
    child<HeroDetailInfo>("infoMc").setHeroDetialInfo(lookUp(lineup_.heros, slot),
                                                      lookUp(lineup_.equips, slot), slot, options_);
    // While the skills are open, a change of slot refills them for the new hero and leaves them
    // open.
    if (showsCombinedSkills()) showCombinedSkills();
}

void HeroDetailSlotInfo::onStripTap(int slot) {
    // A tap on the hero already shown changes nothing, so his tab stays where the player left it.
    if (slot != slotPos_) showSlot(slot);
}

void HeroDetailSlotInfo::onBack() {
    // Closes the skills first and reports a step back home only when they weren't open.
    if (showsCombinedSkills()) return closeCombinedSkills();
    invokeCallback(DisplayEvent(PanelHeroDetail::EVENT_PANEL_DETAIL_BACK_HOME));
}

void HeroDetailSlotInfo::showCombinedSkills() {
    const auto& hero = lookUp(lineup_.heros, slotPos_);
    auto& list = child<HeroCombinedSkill>("combinedList");
    // An empty slot passes an empty list, which brings up the notice that there are no skills.
    list.setSkills(hero ? hero->combinedSkillList : std::vector<CombinedSkillUiData>(), screenHeight_);
    list.setVisible(true);
    child("infoMc").setVisible(false);
}

// Undoes both changes of visibility made by showCombinedSkills, so that details and skills are
// never shown together.
void HeroDetailSlotInfo::closeCombinedSkills() {
    child("combinedList").setVisible(false);
    child("infoMc").setVisible(true);
}

}  // namespace talvek
