/*
 * Builds the equipment page for its role from lists that the caller hands over. showEquipBagList
 * stores the lists and callbacks, then showTab makes the page from them, as it does again on each
 * tab event. tab_ holds an id that counts over the full set of tabs and also indexes lists_,
 * whereas the strip counts from the role's own first tab.
 */
#include "talvek/ui/equip/equip_bag_list_panel.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/equip/equip_list_item.h"
#include "talvek/ui/equip/panel_equip.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/share_auto_bottom.h"

namespace talvek {

namespace {

// In the order of their ids. The page hears these events itself.
const ListPage::Tabs equipTabs{{"EquipTabAll", "equip_tab_all"},
                               {"EquipTabHelmet", "equip_tab_helmet"},
                               {"EquipTabArmor", "equip_tab_armor"},
                               {"EquipTabWeapon", "equip_tab_weapon"}};

// The offset between tab ids and positions in the strip. The change list leaves out the tab for
// all, so armour, with id 2, stands at position 1 there.
int firstTab(EquipBagListPanel::Role role) {
    return role == EquipBagListPanel::Role::bag ? PanelEquip::EQUIP_ALL : PanelEquip::EQUIP_HELMET;
}

}  // namespace

EquipBagListPanel::EquipBagListPanel(Role role)
    : ListPage(Tabs(equipTabs.begin() + firstTab(role), equipTabs.end())), role_(role) {
    setName("EquipBagListPanel");
    for (int tab = 0; tab < std::ssize(equipTabs); ++tab)
        addCallback(equipTabs[std::size_t(tab)].event,
                    {this, "tab", [this, tab](Message&) { showTab(tab); }});
}

void EquipBagListPanel::showEquipBagList(EquipListSet lists, std::int32_t tab, Chosen onChoose,
                                         stage::Callback<void()> onBack) {
    lists_ = std::move(lists);
    onChoose_ = std::move(onChoose);
    onBack_ = std::move(onBack);
    // The lists and callbacks above must be stored by now, since showTab reads them. An id out of
    // range becomes the nearest one the role has: asking for all in the change list opens the
    // helmets.
    showTab(std::clamp<std::int32_t>(tab, firstTab(role_), PanelEquip::EQUIP_WEAPON));
    if (role_ == Role::bag) return;
    // Follows showTab because it compares with tab_, which holds the clamped id only from then on.
    for (int other = PanelEquip::EQUIP_HELMET; other <= PanelEquip::EQUIP_WEAPON; ++other) {
        if (other != tab_)
            child<ShareAutoBottom>("strip.tabs").setDisabledIndex(other - firstTab(role_), true);
    }
}

// Uses ids as strip positions without the offset, which fits only the bag, where both begin at
// EQUIP_ALL. That tab shows pieces against room, such as 37/50.
void EquipBagListPanel::showCounts(std::int32_t bagSize) {
    for (int tab = PanelEquip::EQUIP_HELMET; tab <= PanelEquip::EQUIP_WEAPON; ++tab)
        setBadge(tab, int(lists_[std::size_t(tab)].size()));
    child<ShareAutoBottom>("strip.tabs")
        .setNumber(PanelEquip::EQUIP_ALL,
                   std::to_string(lists_[PanelEquip::EQUIP_ALL].size()) + "/" + std::to_string(bagSize));
}

void EquipBagListPanel::showTab(std::int32_t tab) {
    tab_ = tab;
    // Takes copies of the records and of onBack_, as the members are needed again for the next
    // tab.
    List list{
        .title = StringTable::inst().getStr(role_ == Role::bag ? StringTable::UI_EQUIP_CARDS_BAG_TXT
                                                               : StringTable::EQUIP_MSG_TITLE_CHANGE_CONFIRM),
        .icon = PanelEquip::TITLE_ICON,
        .records = lists_[std::size_t(tab)],
        .rows = &rowsOf<EquipListItem>,
        .tab = tab - firstTab(role_),
        .onBack = onBack_,
        .onChoose = {this, &EquipBagListPanel::onRow},
    };
    if (role_ == Role::bag) {
        const auto sell =
            stage::World::current().get<stage::Symbols>().create<DisableStyleSimpleButton>("BtnSell");
        sell->setName("btn_sell");
        sell->listen(stage::on::tap, this, &EquipBagListPanel::onSell);
        list.buttons.push_back(sell);
    }
    showList(std::move(list));
}

void EquipBagListPanel::onRow(const std::shared_ptr<Record>& record) {
    // tab_ is set together with the list on show, so it names the list the row came from. A record
    // of another type would make the cast throw std::bad_cast.
    onChoose_(lists_[std::size_t(tab_)], dynamic_cast<const EquipUiData&>(*record));
}

void EquipBagListPanel::onSell() {
    invokeCallback(DisplayEvent(PanelEquip::EVENT_SELL));
}

}  // namespace talvek
