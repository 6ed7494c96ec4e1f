/*
 * Switches one panel between a lineup slot, the heroes of a list, and lists to choose from, with
 * an overlay for properties above them. The show methods fill a page and bring it up, while the
 * showOld methods bring it up unfilled. A choice changes no data here: it leaves as an event
 * through invokeCallback, together with the slot or master that was stored when the list was
 * opened. The owner must act on that event and then show the next page.
 */
#include "talvek/ui/info/panel_hero_detail.h"

#include <utility>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_prop_detail.h"
#include "talvek/ui/equip/equip_list_item.h"
#include "talvek/ui/hero/hero_in_slot_event.h"
#include "talvek/ui/hero/hero_list_item.h"
#include "talvek/ui/info/hero_bodyguard_event.h"
#include "talvek/ui/info/hero_card_info.h"
#include "talvek/ui/info/hero_detail_other_info.h"
#include "talvek/ui/share/share_text.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelHeroDetail)

namespace {

// A plate of its own between the title bar and the rows. The text's line breaks were made for a narrower
// place.
stage::NodePointer makeListWarning(std::string text) {
    std::erase(text, '\n');
    auto warning = stage::World::current().get<stage::Symbols>().create("ListWarning");
    auto& words = warning->child<stage::TextField>("words");
    words.setText(text);
    // The top margin of the words is repeated below them: words 40 high at y 10 give a plate of
    // 60. The text has to be set first, as it decides the height.
    warning->child("plate").setHeight(words.height() + 2 * words.y());
    return warning;
}

std::string getPostionText(std::int32_t slot) {
    constexpr std::string_view keys[] = {StringTable::UI_HERO_INSLOT_0_TXT, StringTable::UI_HERO_INSLOT_1_TXT,
                                         StringTable::UI_HERO_INSLOT_2_TXT, StringTable::UI_HERO_INSLOT_3_TXT,
                                         StringTable::UI_HERO_INSLOT_4_TXT};
    // A slot outside 0 to 4, such as -1, gives an empty string instead of reading past the table.
    return slot >= 0 && slot < std::ssize(keys) ? StringTable::inst().getStr(keys[slot]) : "";
}

}  // namespace

PanelHeroDetail::PanelHeroDetail() : PagedPanel("PanelHeroDetail") {
    // Listening on the panel itself lets one overlay serve all its pages.
    listen(ShowPropertiesEvent::KIND, this, &PanelHeroDetail::showPropAni);
}

void PanelHeroDetail::setSize(double width, double height) {
    PagedPanel::setSize(width, height);
    child<CardPropDetail>("ani").setSize(width, height);
}

void PanelHeroDetail::hide() {
    // Otherwise the overlay would still be up when the panel is shown again.
    child<CardPropDetail>("ani").clear();
}

// ---------------------------------------------------------------- the two pages of a hero

void PanelHeroDetail::showHeroDetailSlotInfo(LineupUiData lineup, std::int32_t slot,
                                             const HeroDetailOptions& options) {
    // The overlay can hold a card borrowed from the hero shown so far, so it is cleared before the
    // page gets another hero.
    child<CardPropDetail>("ani").clear();
    showPage<HeroDetailSlotInfo>().setHeroDetialInfo(std::move(lineup), slot, options);
}

void PanelHeroDetail::showHeroDetailInfo(Heros heros, int index, const HeroDetailOptions& options) {
    child<CardPropDetail>("ani").clear();
    showPage<HeroDetailOtherInfo>().showHeroDetailInfo(std::move(heros), index, options);
}

std::pair<std::int32_t, HeroDetailTab> PanelHeroDetail::shownSlot() {
    // Asks for the page with page and not showPage, so that a query does not change what the
    // player sees.
    const auto& lineup = page<HeroDetailSlotInfo>();
    return {lineup.slot(), lineup.tab()};
}

std::pair<std::string, HeroDetailTab> PanelHeroDetail::shownHero() {
    return page<HeroDetailOtherInfo>().shownHero();
}

void PanelHeroDetail::showOldHeroDetailSlot() {
    // Nothing is filled, so the page still has the lineup it was last given. After a change to the
    // lineup, showHeroDetailSlotInfo is the one to call.
    showPage<HeroDetailSlotInfo>();
}

void PanelHeroDetail::showOldHeroDetail() {
    showPage<HeroDetailOtherInfo>();
}

void PanelHeroDetail::showPropAni(ShowPropertiesEvent& event) {
    auto& overlay = child<CardPropDetail>("ani");
    // The event brings both the data and the card, and the overlay needs them before it is shown.
    overlay.initData(event.data, event.card);
    overlay.show();
}

// ---------------------------------------------------------------- a hero for a slot

void PanelHeroDetail::showHeroList(Heros heros, std::int32_t slot, std::int32_t usedCommanding,
                                   std::int32_t commandingLimit) {
    // Kept because the list's callbacks do not say for which slot it was opened.
    slotPos_ = slot;
    const auto& texts = StringTable::inst();
    auto& list = showPage<ListPage>().showList({
        .title = joinWords({texts.getStr(StringTable::UI_SELECT_TXT), getPostionText(slot)}),
        .info = joinWords({texts.getStr(StringTable::UI_CLICK_LIST_SELECT_TXT), getPostionText(slot)}),
        .icon = TITLE_ICON,
        .records = std::move(heros),
        .rows = &rowsOf<HeroInSlotItem>,
        .onBack = {this, &PanelHeroDetail::onHeroListBack},
        .onChoose = {this, &PanelHeroDetail::onHeroChosen},
    });
    // These two fields are not part of the list's description, so they are set on the page
    // afterwards. With 35 used of 60 the second reads "35/60".
    list.txt02().setText(texts.getStr(StringTable::UI_HERO_COMMANDING_TXT));
    list.txt03().setText(std::to_string(usedCommanding) + "/" + std::to_string(commandingLimit));
}

void PanelHeroDetail::showOldHeroList() {
    // slotPos_ is set only in showHeroList, so a choice from the old list still goes to the slot
    // it was opened for.
    showPage<ListPage>();
}

// showHeroList puts only heroes into this list, so the cast holds; a record of another type would
// throw std::bad_cast. The event carries just the slot and the hero's id.
void PanelHeroDetail::onHeroChosen(const std::shared_ptr<Record>& hero) {
    invokeCallback(
        HeroInSlotEvent(EVENT_PANEL_DETAIL_CHANGE_HERO, slotPos_, dynamic_cast<const HeroUiData&>(*hero).id));
}

void PanelHeroDetail::onHeroListBack() {
    // No tab is passed, so the slot opens on its card, whichever tab it was left on.
    showPage<HeroDetailSlotInfo>().showSlot(slotPos_);
}

// ---------------------------------------------------------------- a bodyguard, or his equipment

void PanelHeroDetail::showBodyguardList(std::vector<HeroUiData> heros, std::shared_ptr<HeroUiData> master) {
    // Header and callbacks are left out here, because showGuardChoice sets them for both lists.
    showGuardChoice({.title = StringTable::inst().getStr(StringTable::UI_BODYGUARD_LIST_TITLE_TXT),
                     .info = StringTable::inst().getStr(StringTable::UI_BODYGUARD_LIST_TITLE_TXT02),
                     .icon = TITLE_ICON,
                     .records = std::move(heros),
                     .rows = &rowsOf<HeroListItem>},
                    std::move(master));
}

void PanelHeroDetail::showBodyguardEquipList(std::vector<EquipUiData> equips,
                                             std::shared_ptr<HeroUiData> master) {
    showGuardChoice({.title = StringTable::inst().getStr(StringTable::UI_BODYGUARD_EQUIP_LIST_TITLE_TXT),
                     .info = StringTable::inst().getStr(StringTable::UI_BODYGUARD_EQUIP_LIST_TITLE_TXT02),
                     .icon = "equip_title_icon",
                     .records = std::move(equips),
                     .rows = &rowsOf<EquipListItem>},
                    std::move(master));
}

// Moves the info text out of the title and into the warning, so it is not shown twice. The master
// is stored because a choice hands over only the chosen record.
void PanelHeroDetail::showGuardChoice(ListPage::List list, std::shared_ptr<HeroUiData> master) {
    parentHeroData_ = std::move(master);
    // A choice that is for ever is worth more than small print in the title.
    list.header = makeListWarning(std::exchange(list.info, {}));
    list.onBack = {this, &PanelHeroDetail::onGuardChoiceBack};
    list.onChoose = {this, &PanelHeroDetail::onGuardChoice};
    showNewPage<ListPage>().showList(std::move(list));
}

// One handler serves both lists and tells them apart by the type of the record. A hero gives a
// guard and null equipment, with the event for a bodyguard; equipment gives a null guard and the
// event for equipment. Receivers must therefore expect one of the two pointers to be null.
void PanelHeroDetail::onGuardChoice(const std::shared_ptr<Record>& chosen) {
    const auto guard = std::dynamic_pointer_cast<HeroUiData>(chosen);
    HeroBodyguardInSlotEvent event(guard ? EVENT_PANEL_DETAIL_CONFIRM_EQUIPPED_BODYGUARD_CLICK
                                         : EVENT_PANEL_DETAIL_CONFIRM_BODYGUARD_EQUIP_CLICK);
    event.bodyguardHeroData = guard;
    event.bodyguardEquipData = std::dynamic_pointer_cast<EquipUiData>(chosen);
    event.parentHeroData = parentHeroData_;
    invokeCallback(event);
}

void PanelHeroDetail::onGuardChoiceBack() {
    // Unlike the hero list, this one does not pick the page to return to; the receiver of the
    // event has to show it.
    invokeCallback(DisplayEvent(EVENT_PANEL_DETAIL_EQUIPPED_BODYGUARD_LIST_BACK_CLICK));
}

}  // namespace talvek
