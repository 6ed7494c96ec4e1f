/*
 * Shows the player's fragments in a tabbed list, under a strip about the universal ones.
 * showFragmentList hands the list its records, row class, header and large card; taps on the tabs,
 * the title button and the way back leave as named events, while a chosen row goes to the callback
 * in selectItem_. The strip is made once with the panel and reused as the header, so what was set
 * on it lasts when another list is shown.
 */
#include "talvek/ui/fragment/panel_fragment.h"

#include "stage/text_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/fragment/fragment_item.h"
#include "talvek/ui/share/list_page.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelFragment)

namespace {

// The record is const, so the colour and the level are set on a copy of its product. The
// fragment's own colour replaces whatever the product carried.
stage::NodePointer productCard(const Record& record) {
    const auto& fragment = dynamic_cast<const FragmentUiData&>(record);
    auto product = fragment.product;
    product.color = fragment.color;
    product.level = 0;
    const auto card = stage::make<ShareCardLarge>();
    card->initByUiData(product);
    return card;
}

}  // namespace

CommonFragmentStrip::CommonFragmentStrip() : DisplayBase("CommonFragmentStrip") {
    // A tap raises the event and changes nothing here; the two pictures swap when
    // setCommonFragmentsFirst is called.
    raiseOnTap("toggle", PanelFragment::FRAGMENT_FIRST_COMMON_BTN_CHANGE);
}

void CommonFragmentStrip::setCommonFragmentAmount(std::int32_t value, const std::string& fragmentsLastName) {
    const auto& texts = StringTable::inst();
    child<stage::TextField>("priorityStr")
        .setText(texts.getStr(StringTable::UI_FRAGMENT_USE_INFO_TXT) + fragmentsLastName);
    child<stage::TextField>("commonStr")
        .setText(texts.getStr(StringTable::UI_FRAGMENT_HAVE_TXT) + fragmentsLastName);
    child<stage::TextField>("commonFragmentAmount").setText(std::to_string(value));
}

void CommonFragmentStrip::setCommonFragmentsFirst(bool first) {
    child("useCommonFragment").setVisible(first);
    child("noUseCommonFragment").setVisible(!first);
}

PanelFragment::PanelFragment() : PagedPanel("PanelFragment"), subTitle_(stage::make<CommonFragmentStrip>()) {}

ListPage& PanelFragment::tabs() {
    return showPage<ListPage>(
        ListPage::Tabs{{"HeroFragmentIcon", EVENT_FRAGMENT_HERO_BTN_CLICKED},
                       {"EquipScrollFragmentIcon", EVENT_FRAGMENT_EQUIPSCROLL_BTN_CLICKED}},
        ListPage::Badges::red);
}

void PanelFragment::showFragmentList(std::vector<FragmentUiData> data, Tab tab) {
    const auto& texts = StringTable::inst();
    // Tab counts from 1 and the list's tabs from 0, so the hero tab is subtracted:
    // PANEL_FRAGMENT_EQUIPSCROLL_BTN gives 2 - 1 = 1, the second entry in tabs().
    tabs().showList({
        .title = texts.getStr(StringTable::UI_FRAGMENT_TITLE_TXT),
        .info = texts.getStr(StringTable::UI_FRAGMENT_TITLE_INFO_TXT),
        .icon = "fragment_title_icon",
        .records = std::move(data),
        .rows = &rowsOf<FragmentItem>,
        .tab = tab - PANEL_FRAGMENT_HERO_BTN,
        .buttons = {tabs().titleButton("BtnDecompositionCard", EVENT_FRAGMENT_DECOMPOSE_CARD_BTN_CLICKED)},
        .onBack = {this, &PanelFragment::onBack},
        .onChoose = {this, &PanelFragment::onRow},
        .header = subTitle_,
        .largeCard = &productCard,
    });
}

void PanelFragment::setFragmentNum(std::int32_t num, Tab tab) {
    tabs().setBadge(tab - PANEL_FRAGMENT_HERO_BTN, num);
}

void PanelFragment::onBack() {
    invokeCallback(DisplayEvent(FRAGMENT_RETURN_HOME));
}

void PanelFragment::onRow(const std::shared_ptr<Record>& data) {
    // The callback gets a reference into the list's record, so it must copy what it wants to keep.
    selectItem_(dynamic_cast<const FragmentUiData&>(*data));
}

}  // namespace talvek
