/*
 * Switches between the pages of the equipment screen and turns what the player does on them into
 * events. Data comes in through the public show and set methods, which hand it to a page; the page
 * calls back into a private handler, which opens another page or raises an event through
 * invokeCallback. Tempering and breakthrough run through the same templates, with the page class
 * as the parameter. The pages share the remembered slot and two overlays, the property sheet "ani"
 * and the wearer list "chooser".
 */
#include "talvek/ui/equip/panel_equip.h"

#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_prop_detail.h"
#include "talvek/ui/equip/equip_bag_list_panel.h"
#include "talvek/ui/equip/equip_detail.h"
#include "talvek/ui/equip/equip_event.h"
#include "talvek/ui/equip/equip_growth_page.h"
#include "talvek/ui/equip/equip_in_slot_hero_detail.h"
#include "talvek/ui/equip/equip_list_item.h"
#include "talvek/ui/hero/hero_team_detail_info.h"
#include "talvek/ui/share/feed_slots.h"
#include "talvek/ui/share/wearer_choice.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelEquip)

void PanelEquip::setSize(double width, double height) {
    PagedPanel::setSize(width, height);
    // The two overlays are children of the panel itself and not pages, so they are sized here one
    // by one, and cleared the same way in clearPanel().
    child<CardPropDetail>("ani").setSize(width, height);
    child<WearerChoice>("chooser").setSize(width, height);
}

void PanelEquip::clearPanel() {
    child<CardPropDetail>("ani").clear();
    child<WearerChoice>("chooser").clearPanel();
    PagedPanel::clearPanel();
}

// ---------------------------------------------------------------- the slots of the lineup

void PanelEquip::changeHero(std::shared_ptr<HeroUiData> hero, std::int32_t slotPos) {
    // at() throws std::out_of_range for a slot outside 0 to 4. The hero is just stored; a strip
    // already on screen gets the list again when showInSlotEquipDetailInfo() next runs.
    heros_.at(std::size_t(slotPos)) = std::move(hero);
}

void PanelEquip::changeEquip(EquipGroupUiData equips, std::int32_t slotPos) {
    equips_.at(std::size_t(slotPos)) = std::move(equips);
}

// The slot is remembered before anything is drawn, because the strip's callback compares against
// it and the change events carry it.
void PanelEquip::showInSlotEquipDetailInfo(std::int32_t slotPos) {
    slotPos_ = slotPos;
    auto& slots = showPage<EquipInSlotHeroDetail>();
    slots.initData(equips_.at(std::size_t(slotPos)), slotPos);
    slots.strip().initData(heros_);
    slots.strip().select(slotPos);
    slots.strip().registerShowHeroInfoCallback({this, "slot", [this](int slot) {
                                                    // Picking the slot already shown does nothing;
                                                    // another slot runs the whole method again, which
                                                    // also registers this callback anew.
                                                    if (slot != slotPos_) showInSlotEquipDetailInfo(slot);
                                                }});
}

void PanelEquip::showEquipList(EquipListSet lists, std::int32_t type) {
    showNewPage<EquipBagListPanel>(EquipBagListPanel::Role::change)
        .showEquipBagList(std::move(lists), type, {this, &PanelEquip::onChangeChosen},
                          {this, &PanelEquip::showInSlotPage});
}

// Choosing the piece that the slot already wears means taking it off; any other piece replaces it.
// Both events carry the slot remembered in slotPos_.
void PanelEquip::onChangeChosen(const EquipList&, const EquipUiData& equip) {
    invokeCallback(
        EquipEvent(equip.isMe ? EVENT_CONFIRM_OFF_EQUIP : EVENT_CONFIRM_CHANGE_EQUIP, equip.id, slotPos_));
}

// ---------------------------------------------------------------- the bag

void PanelEquip::showEquipBagList(EquipListSet lists, std::int32_t tab, std::int32_t bagSize) {
    auto& bag = showPage<EquipBagListPanel>(EquipBagListPanel::Role::bag);
    bag.showEquipBagList(std::move(lists), tab, {this, &PanelEquip::onBagChosen},
                         {this, &PanelEquip::onBagBack});
    bag.showCounts(bagSize);
}

// The tab is asked of the bag page itself, so it can be read while another page is in front.
// Before a bag page has been made the answer is EQUIP_ALL.
std::int32_t PanelEquip::bagListType() const {
    const auto bag = madePage<EquipBagListPanel>();
    return bag ? bag->showPageNum() : EQUIP_ALL;
}

void PanelEquip::onBagChosen(const EquipList& list, const EquipUiData& equip) {
    showEquipDetailInfo(list, equip.id);
}

void PanelEquip::onBagBack() {
    invokeCallback(DisplayEvent(EVENT_BAG_BACK));
}

// Opens the picker without a limit or experience values, unlike showMaterials(). Confirming goes
// to onSell(), which passes on just the ids of the ticked pieces.
void PanelEquip::showSellCardList(EquipList list) {
    showNewPage<PickerPage>().open<EquipUiData>({
        .title = StringTable::inst().getStr(StringTable::UI_SELL_CARD_TXT),
        .info = StringTable::inst().getStr(StringTable::UI_SELL_CARD_INFO_TXT),
        .icon = TITLE_ICON,
        .cards = std::move(list),
        .rows = &rowsOf<EquipUpgradeMaterialItem>,
        .onBack = {this, &PanelEquip::onSellBack},
        .onConfirm = {this, &PanelEquip::onSell},
    });
}

void PanelEquip::onSell(const Picked<EquipUiData>& picked) {
    EquipSellEvent event(EVENT_CONFIRM_SELL);
    event.equipIdList = picked.ids();
    invokeCallback(event);
}

void PanelEquip::onSellBack() {
    invokeCallback(DisplayEvent(EVENT_SELL_BACK));
}

// ---------------------------------------------------------------- one piece at a time

void PanelEquip::showEquipDetailInfo(const EquipList& list, const std::string& equipId) {
    // The whole list goes along with the chosen id, since the page holds a list from which
    // showFeedResult() later removes the pieces that were fed.
    auto& detail = showPage<EquipDetail>();
    detail.registerBackCallback({this, &PanelEquip::onDetailBack});
    detail.registerPropertiesCallback({this, &PanelEquip::showPropAni});
    detail.showEquipDetailInfo(list, equipId);
}

void PanelEquip::onDetailBack() {
    EquipEvent event(EVENT_REFRESH_BAG);
    // Sends the bag's current tab with the event, so that the refreshed bag can open where the
    // player left it.
    event.equipType = bagListType();
    invokeCallback(event);
}

void PanelEquip::showPropAni(const EquipUiData& equip, stage::NodePointer card) {
    auto& overlay = child<CardPropDetail>("ani");
    overlay.initData(equip.detailInfo, std::move(card));
    overlay.show();
}

// Needs the detail page to have been made, not to be in front, whereas
// afterStrengthRefreshEquipDetailInto() asks for the page being shown. Without such a page both
// calls do nothing.
void PanelEquip::setStrengthNeedMoney(std::int32_t needMoney, std::int32_t haveMoney) {
    if (const auto detail = madePage<EquipDetail>()) detail->setStrengthNeedMoney(needMoney, haveMoney);
}

void PanelEquip::afterStrengthRefreshEquipDetailInto(const EquipUiData& equip) {
    if (const auto detail = shownPage<EquipDetail>()) detail->afterStrengthRefreshEquipDetailInto(equip);
}

// Builds one row per possible wearer and pairs it with the action for choosing it. The event
// carries that row's slot, not slotPos_, because this list is opened for a piece and not from a
// slot of the lineup.
void PanelEquip::showEquipInBattleList(const std::vector<EquipHeroUiData>& rows, const std::string& equipId) {
    std::vector<WearerChoice::Row> wearers;
    for (const auto& row : rows) {
        const auto item = stage::make<EquipChangeHeroItem>();
        item->initData(row);
        // The id and slot are captured by value: the callback runs after this method has returned,
        // when the caller's string and rows may be gone.
        const auto choose = [this, equipId, slot = row.inSlot] {
            invokeCallback(EquipEvent(EVENT_DETAIL_CONFIRM_CHANGE_EQUIP, equipId, slot));
        };
        wearers.push_back({item, {this, "choose", choose}});
    }
    child<WearerChoice>("chooser").open(StringTable::inst().getStr(StringTable::UI_EQUIP_IN_BATTLE_INFO_TXT),
                                        wearers);
}

void PanelEquip::hideEquipInBattleList() {
    child<WearerChoice>("chooser").close();
}

// ---------------------------------------------------------------- what tempering and breakthrough share

template <class Page>
Page& PanelEquip::showGrowthPage() {
    // Both growth pages borrow the panel's one property sheet and go back through onGrowthBack().
    // The page is returned so that the caller can fill it with the data of its own kind.
    auto& growth = showPage<Page>();
    growth.setPropertySheet(child<CardPropDetail>("ani"));
    growth.registerBackCallback({this, &PanelEquip::onGrowthBack});
    return growth;
}

// Wraps showPage() without its result, in the shape of a plain back callback for the picker and
// the scroll list.
template <class Page>
void PanelEquip::returnTo() {
    showPage<Page>();
}

void PanelEquip::onGrowthBack(const EquipUiData& equip) {
    // Going back hands the piece on as the growth page last knew it, so the detail page doesn't
    // keep showing older values.
    showPage<EquipDetail>().refreshCurItemData(equip);
}

template <class Page>
void PanelEquip::showMaterials(EquipList list) {
    // The growth page has to stay alive behind the picker: showNewPage() runs before the arguments
    // of open() are worked out, and these still read its texts, missing experience and earlier
    // selection. Passing the selected ids as ticked lets the player change a selection instead of
    // starting over.
    const auto& growth = page<Page>();
    showNewPage<PickerPage>().open<EquipUiData>({
        .title = StringTable::inst().getStr(growth.variant().pickerTitle),
        .info = StringTable::inst().getStr(growth.variant().feedPrompt),
        .icon = TITLE_ICON,
        .cards = std::move(list),
        .rows = &rowsOf<EquipUpgradeMaterialItem>,
        .limit = PickerPage::Limit{.cards = FeedSlots::SLOT_AMOUNT, .neededExp = growth.missingExp()},
        .exp = &EquipUiData::upgradeExp,
        .ticked = growth.selectedIds(),
        .onBack = {this, &PanelEquip::returnTo<Page>},
        .onConfirm = {this, &PanelEquip::onMaterialsChosen<Page>},
    });
}

// Ends both ways of choosing material: a confirmed picker, and the automatic selection, which
// wraps its list in a Picked and comes straight here.
template <class Page>
void PanelEquip::onMaterialsChosen(const Picked<EquipUiData>& picked) {
    showPage<Page>().takeSelection(picked);
}

template <class Page>
void PanelEquip::showFeedResult(const std::vector<std::string>& removedIds, const EquipUiData& after) {
    // The two pages are updated independently, and either may not have been made yet. The fed
    // pieces leave the detail page's list, so that it no longer offers pieces that were used up.
    if (const auto growth = madePage<Page>()) growth->showFeedResult(after);
    if (const auto detail = madePage<EquipDetail>()) detail->removeListItems(removedIds);
}

// ---------------------------------------------------------------- tempering

void PanelEquip::showEquipUpgrade(const EquipUiData& before) {
    showGrowthPage<EquipUpgrade>().setBeforeData(before);
}

void PanelEquip::setEquipScrollList(std::vector<ShareCardData> list) {
    showNewPage<ListPage>().showList({
        .title = StringTable::inst().getStr(StringTable::UI_EQUIP_SCROLL_CARDS_BAG_TXT),
        .icon = TITLE_ICON,
        .records = std::move(list),
        .rows = &rowsOf<EquipScrollItem>,
        .onBack = {this, &PanelEquip::returnTo<EquipUpgrade>},
        .onChoose = {this, &PanelEquip::onScrollChosen},
    });
}

// The list deals in plain Records, so the type is recovered here; the cast throws std::bad_cast if
// a row ever holds something else.
void PanelEquip::onScrollChosen(const std::shared_ptr<Record>& scroll) {
    // auto drops the reference and makes a copy, so the card no longer depends on the list's
    // record once showPage() has switched pages.
    const auto chosen = dynamic_cast<const ShareCardData&>(*scroll);
    showPage<EquipUpgrade>().chooseScroll(chosen);
}

void PanelEquip::setEquipAfterData(const std::optional<EquipUiData>& after) {
    if (const auto tempering = madePage<EquipUpgrade>()) tempering->setAfterData(after);
}

void PanelEquip::openEquipUpgrade(const std::optional<EquipUiData>& after, std::int32_t curExp,
                                  std::int32_t maxExp) {
    // The result of tempering is set before the page opens for feeding, so the page already has it
    // when the experience arrives.
    setEquipAfterData(after);
    if (const auto tempering = madePage<EquipUpgrade>()) tempering->open(curExp, maxExp);
}

void PanelEquip::showEquipUpgardeMaterialList(EquipList list) {
    showMaterials<EquipUpgrade>(std::move(list));
}

void PanelEquip::setUpgradeAutoSwallowCard(EquipList list) {
    onMaterialsChosen<EquipUpgrade>({std::move(list)});
}

// No page yet means nothing selected, so the caller gets an empty list and needs no check of its
// own.
std::vector<std::string> PanelEquip::upgardeSelectCardIdList() const {
    const auto tempering = madePage<EquipUpgrade>();
    return tempering ? tempering->selectedIds() : std::vector<std::string>();
}

void PanelEquip::equipUpgradeSuccess(const std::vector<std::string>& removedIds, const EquipUiData& after) {
    showFeedResult<EquipUpgrade>(removedIds, after);
}

// ---------------------------------------------------------------- breakthrough

void PanelEquip::showEquipBreakthrough(const EquipUiData& before, const std::optional<EquipUiData>& after,
                                       const ShareCardData& itemCard) {
    // Piece, result and item card arrive together here, while tempering starts with the piece
    // alone and gets its result later through setEquipAfterData().
    showGrowthPage<EquipBreakthrough>().setCardData(before, after, itemCard);
}

void PanelEquip::openEquipBreakthrough(std::int32_t curExp, std::int32_t maxExp) {
    if (const auto breakthrough = madePage<EquipBreakthrough>()) breakthrough->open(curExp, maxExp);
}

void PanelEquip::showEquipBreakthroughMaterialList(EquipList list) {
    showMaterials<EquipBreakthrough>(std::move(list));
}

void PanelEquip::setBreakthroughAutoSwallowCard(EquipList list) {
    onMaterialsChosen<EquipBreakthrough>({std::move(list)});
}

std::vector<std::string> PanelEquip::breakthroughSelectCardIdList() const {
    const auto breakthrough = madePage<EquipBreakthrough>();
    return breakthrough ? breakthrough->selectedIds() : std::vector<std::string>();
}

void PanelEquip::equipBreakthroughSuccess(const std::vector<std::string>& removedIds,
                                          const EquipUiData& after) {
    showFeedResult<EquipBreakthrough>(removedIds, after);
}

}  // namespace talvek
