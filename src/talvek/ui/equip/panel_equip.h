/*
 * Declares the equipment screen: its tabs, the names of its events, and the calls that fill its
 * pages. Callers store the lineup's heroes and equipment by slot, then ask for a page; the
 * player's choices come back as events. The private templates serve tempering and breakthrough
 * alike, and are defined in the .cpp because nothing outside it uses them. A slot number has to
 * lie in 0 to SLOT_AMOUNT - 1.
 */
#pragma once

#include <optional>

#include "talvek/ui/equip/equip_list_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

// Declaring these is enough for the signatures below; code that builds or reads one needs the full
// definition.
struct ShareCardData;
template <class Data>
struct Picked;

// The one screen of equipment. It shows a page at a time, and over them the choice of a wearer or a card's
// property sheet. It switches between pages; everything else is decided by EquipModule.
class PanelEquip : public PagedPanel {
  public:
    // Tabs 1 to 3 have the same numbers as the equipment types that EquipLook::of() accepts, and 0
    // stands for no filter. Reordering them would break that match.
    enum Tab : std::int32_t { EQUIP_ALL, EQUIP_HELMET, EQUIP_ARMOR, EQUIP_WEAPON };
    // Sizes both heros_ and equips_, so a slot that is valid for one is valid for the other.
    static constexpr std::int32_t SLOT_AMOUNT = 5;
    static constexpr const char* TITLE_ICON = "equip_title_icon";

    static constexpr const char* EVENT_INSLOT_BACK = "event_panel_equip_click_inslot_back";
    static constexpr const char* EVENT_BAG_BACK = "event_panel_equip_click_equip_bg_back";
    static constexpr const char* EVENT_REFRESH_BAG = "event_panel_equip_refresh_bag";
    static constexpr const char* EVENT_CHANGE_EQUIP = "event_panel_equip_click_change_equip";
    // This event or the next follows from one choice in the change list, depending on whether the
    // chosen piece is the one already worn. Both carry slotPos().
    static constexpr const char* EVENT_CONFIRM_CHANGE_EQUIP = "event_panel_equip_confirm_change_equip";
    static constexpr const char* EVENT_CONFIRM_OFF_EQUIP = "event_panel_equip_confirm_off_equip";
    static constexpr const char* EVENT_DETAIL_CHANGE_EQUIP = "event_panel_equip_detail_click_change_equip";
    // Carries the slot of the wearer picked in the overlay, which can differ from slotPos().
    static constexpr const char* EVENT_DETAIL_CONFIRM_CHANGE_EQUIP =
        "event_panel_equip_detail_confirm_change_equip";
    static constexpr const char* EVENT_SELL = "event_panel_equip_bag_click_sell";
    static constexpr const char* EVENT_CONFIRM_SELL = "event_panel_equip_bag_confirm_sell_clicked";
    static constexpr const char* EVENT_SELL_BACK = "event_panel_equip_bag_sell_back_clicked";
    static constexpr const char* EVENT_REFRESH_MONEY = "event_panel_equip_change_item_refresh_money";
    static constexpr const char* EVENT_STRENGTH_EQUIP = "event_panel_equip_click_strength_equip";
    static constexpr const char* EVENT_UPGRADE_EQUIP = "event_panel_equip_click_upgrade_equip";
    static constexpr const char* EVENT_SHOW_UPGRADE_SCROLL = "event_panel_equip_show_open_upgrade_scroll";
    static constexpr const char* EVENT_SELECT_SCROLL = "event_panel_equip_select_equip_scroll";
    static constexpr const char* EVENT_OPEN_UPGRADE = "event_panel_equip_open_upgrade";
    static constexpr const char* EVENT_SHOW_UPGRADE_MATERIAL = "event_panel_equip_show_upgrade_material";
    static constexpr const char* EVENT_UPGRADE_AUTO_SELECT = "event_panel_equip_upgrade_auto_select_card";
    static constexpr const char* EVENT_UPGRADE_EXP = "event_panel_equip_upgrade_exp";
    static constexpr const char* EVENT_BREAKTHROUGH_EQUIP = "event_panel_equip_click_breakthrough_equip";
    static constexpr const char* EVENT_OPEN_BREAKTHROUGH = "event_panel_equip_open_breakthrough";
    static constexpr const char* EVENT_SHOW_BREAKTHROUGH_MATERIAL =
        "event_panel_equip_show_breakthrough_material";
    static constexpr const char* EVENT_BREAKTHROUGH_AUTO_SELECT =
        "event_panel_equip_breakthrough_auto_select_card";
    static constexpr const char* EVENT_BREAKTHROUGH_EXP = "event_panel_equip_breakthrough_exp";

    PanelEquip() : PagedPanel("PanelEquip") {}
    void setSize(double width, double height) override;
    void clearPanel() override;

    // What the slots of the lineup wear.
    void changeHero(std::shared_ptr<HeroUiData> hero, std::int32_t slotPos);
    // Replaces all three pieces of the slot at once; a null member means that nothing is worn
    // there.
    void changeEquip(EquipGroupUiData equips, std::int32_t slotPos);
    void showInSlotEquipDetailInfo(std::int32_t slotPos);
    // The slot last opened by showInSlotEquipDetailInfo(), and 0 until then. Opening the bag or a
    // detail page leaves it as it was.
    std::int32_t slotPos() const { return slotPos_; }
    void showEquipList(EquipListSet lists, std::int32_t type);

    // The bag.
    void showEquipBagList(EquipListSet lists, std::int32_t tab, std::int32_t bagSize);
    // EQUIP_ALL as long as no bag page has been made.
    std::int32_t bagListType() const;
    void showSellCardList(EquipList list);

    // One piece at a time.
    void showEquipDetailInfo(const EquipList& list, const std::string& equipId);
    void setStrengthNeedMoney(std::int32_t needMoney, std::int32_t haveMoney);
    // Takes effect just while the detail page is in front; setStrengthNeedMoney() also reaches it
    // behind another page.
    void afterStrengthRefreshEquipDetailInto(const EquipUiData& equip);
    void showEquipInBattleList(const std::vector<EquipHeroUiData>& rows, const std::string& equipId);
    void hideEquipInBattleList();

    // Tempering.
    void showEquipUpgrade(const EquipUiData& before);
    void setEquipScrollList(std::vector<ShareCardData> list);
    void setEquipAfterData(const std::optional<EquipUiData>& after);
    void openEquipUpgrade(const std::optional<EquipUiData>& after, std::int32_t curExp, std::int32_t maxExp);
    // Call it after showEquipUpgrade(): the picker takes its texts, limit and ticks from the
    // tempering page. The breakthrough list depends on its own page in the same way.
    void showEquipUpgardeMaterialList(EquipList list);
    void setUpgradeAutoSwallowCard(EquipList list);
    // A copy of the ids, empty when the page has not been made.
    std::vector<std::string> upgardeSelectCardIdList() const;
    void equipUpgradeSuccess(const std::vector<std::string>& removedIds, const EquipUiData& after);

    // Breakthrough.
    void showEquipBreakthrough(const EquipUiData& before, const std::optional<EquipUiData>& after,
                               const ShareCardData& itemCard);
    void openEquipBreakthrough(std::int32_t curExp, std::int32_t maxExp);
    void showEquipBreakthroughMaterialList(EquipList list);
    void setBreakthroughAutoSwallowCard(EquipList list);
    std::vector<std::string> breakthroughSelectCardIdList() const;
    void equipBreakthroughSuccess(const std::vector<std::string>& removedIds, const EquipUiData& after);

  private:
    // Takes no slot, so it can serve as the back callback of the change list and return to the
    // slot from which that list was opened.
    void showInSlotPage() { showInSlotEquipDetailInfo(slotPos_); }
    void onChangeChosen(const EquipList& list, const EquipUiData& equip);
    void onBagChosen(const EquipList& list, const EquipUiData& equip);
    void onBagBack();
    void onSell(const Picked<EquipUiData>& picked);
    void onSellBack();
    void onDetailBack();
    void showPropAni(const EquipUiData& equip, stage::NodePointer card);
    void onScrollChosen(const std::shared_ptr<Record>& scroll);
    void onGrowthBack(const EquipUiData& equip);

    // `Page` is EquipUpgrade or EquipBreakthrough.
    template <class Page>
    Page& showGrowthPage();
    template <class Page>
    void returnTo();
    template <class Page>
    void showMaterials(EquipList list);
    template <class Page>
    void onMaterialsChosen(const Picked<EquipUiData>& picked);
    template <class Page>
    void showFeedResult(const std::vector<std::string>& removedIds, const EquipUiData& after);

    // The braces make five null pointers, not one element, because an int doesn't convert to a
    // shared_ptr. A slot without a hero stays null.
    std::vector<std::shared_ptr<HeroUiData>> heros_{SLOT_AMOUNT};
    std::array<EquipGroupUiData, SLOT_AMOUNT> equips_;
    // Read by the events for changing and taking off, so it has to be right before a change list
    // is opened.
    std::int32_t slotPos_ = 0;
};

}  // namespace talvek
