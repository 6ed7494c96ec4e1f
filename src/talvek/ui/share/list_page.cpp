/*
 * Runs a page with a strip of tabs below and either a list or another panel above. showList builds
 * the list from its description, then adds the large cards, the header and the text for an empty
 * list; refreshList swaps the records and redoes the cards and the text. showPanel puts something
 * else there and lets go of the list. Taps on tabs and title buttons leave as events for whoever
 * listens to the page. setSize has to come before either, as both work out their height from it.
 */
#include "talvek/ui/share/list_page.h"

#include <algorithm>

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/equip/equip_ui_data.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/hall_guest.h"
#include "talvek/ui/share/share_auto_bottom.h"
#include "talvek/ui/share/share_text.h"

namespace talvek {

namespace {

constexpr int tabStripHeight = 130;

// Tries hero, then equipment, then other card data. Null means that the record has no large card,
// and showFewInHall passes over it.
stage::NodePointer largeCardOf(const Record& record) {
    if (const auto* hero = dynamic_cast<const HeroUiData*>(&record)) {
        const auto card = stage::make<HomeCard>();
        card->initByHeroUiData(*hero);
        return card;
    }
    if (const auto* equip = dynamic_cast<const EquipUiData*>(&record)) return makeLargeCard(*equip);
    const auto* other = dynamic_cast<const ShareCardData*>(&record);
    if (!other || other->commonResID.empty()) return nullptr;
    const auto card = stage::make<ShareCardLarge>();
    card->initByUiData(*other);
    if (other->amount <= 0) card->setTint(0x707070);  // it would be had first
    return card;
}

}  // namespace

ListPage::ListPage(Tabs tabs, Badges badges) : DisplayBase("ListPage"), tabs_(std::move(tabs)) {
    std::vector<stage::NodePointer> labels;
    // The labels keep the order of tabs_, which onTab relies on when it looks up an index. The
    // parameter has been moved from, so the member is read.
    for (const auto& tab : tabs_)
        labels.push_back(stage::World::current().get<stage::Symbols>().create(tab.label));
    auto& strip = child<ShareAutoBottom>("strip.tabs");
    strip.setAutoBtn(labels);
    // Without tabs the rows reach down into the strip's place.
    if (tabs_.empty()) child("strip").ignoreTaps();
    if (badges == Badges::red) strip.makeNumbersRed();
    strip.registerChangeBtnCallback({this, &ListPage::onTab});
}

void ListPage::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    // Only noted for the next showList or showPanel; a list that is already up isn't resized here.
    pageHeight_ = int(height);
}

SingleSelectListPanel& ListPage::showList(List list) {
    auto& symbols = stage::World::current().get<stage::Symbols>();
    using Buttons = SingleSelectListPanel::Buttons;
    // Without buttons of its own the list gets the panel's back button. With them, the back button
    // is made here, and added ahead of them only if there is something to call.
    list_ = stage::make<SingleSelectListPanel>(list.buttons.empty() ? Buttons::back : Buttons::own);
    if (!list.buttons.empty()) {
        const auto back = symbols.create<DisableStyleSimpleButton>("BtnBack");
        back->listen(stage::on::tap, {this, "back", [onBack = list.onBack](stage::Event&) { onBack(); }});
        if (list.onBack) list_->setAutoBtn(back);
        for (const auto& button : list.buttons) list_->setAutoBtn(button);
    }
    list_->setTitleText(list.title);
    if (!list.info.empty()) list_->txt01().setText(list.info);
    if (!list.secondInfo.empty()) list_->txt02().setHtmlText(list.secondInfo);
    if (!list.icon.empty()) list_->setPic(symbols.createPicture(list.icon));
    // With tabs the strip's 130 comes off the height: a page of 960 leaves 830 for the list. A
    // header adds its height to the top menu, so that the rows begin below it.
    list_->initData({.data = list.records,
                     .dispClazz = list.rows,
                     .height = pageHeight_ - (tabs_.empty() ? 0 : tabStripHeight),
                     .p = this,
                     .amountPerPage = list.rowsPerPage,
                     .isShowPageNumber = list.hasPageDots,
                     .itemHeightDefault = list.rowHeight,
                     .isHighlight = list.highlight == ListPanel::Highlight::whilePressed,
                     .topMenuHeight = SingleSelectListPanel::TOP_MENU_HEIGHT +
                                      (list.header ? int(list.header->height()) : 0)});
    list_->setPageIndex(list.firstPage);
    list_->registerBackCallback(list.onBack);
    list_->registerConfirmCallback(list.onChoose);

    DisplayUtil::replaceContent(child("list"), list_);
    list_->show();
    // Has to be set before showFewInHall, which calls it for the rows. A list that brings no maker
    // gets the general one.
    largeCard_ = list.largeCard ? std::move(list.largeCard) : &largeCardOf;
    showFewInHall();
    if (list.header) {
        // Added after replaceContent, which would have taken it away, and set right below the
        // title bar.
        list.header->setY(SingleSelectListPanel::TOP_MENU_HEIGHT);
        child("list").addChild(list.header);
    }
    emptyText_ = StringTable::inst().getStr(list.emptyKey);
    showEmptyText();
    child<ShareAutoBottom>("strip.tabs").setSelectIndex(list.tab);
    return *list_;
}

void ListPage::refreshList(ListRecords records) {
    // While a panel from showPanel is up there is no list, and new records are ignored.
    if (!list_) return;
    list_->setRecords(std::move(records));
    showEmptyText();
    showFewInHall();
}

// Where a list has only a few cards, they stand below it in full.
void ListPage::showFewInHall() {
    constexpr int few = 3;
    if (!list_) return;
    const auto& panel = list_->listPanel();
    const int count = panel ? panel->totalItemLength() : 0;
    std::vector<stage::NodePointer> cards;
    // All or none: three records show up to three cards, four show none.
    for (int index = 0; index < count && count <= few; ++index) {
        const auto card = largeCard_(*panel->itemData()[index]);
        if (!card) continue;
        // Who taps the card means its row, which also clicks.
        const auto finger = stage::make<stage::Box>(card->localBounds().width, card->localBounds().height,
                                                    stage::Colour(), 0);
        finger->setTakesTaps(true);
        // The row's own index is captured, so a record without a card doesn't shift the others. A
        // swipe that ends on the card picks nothing.
        finger->listen(stage::on::tap, {this, "large card", [this, index](stage::Event& tap) {
                                            if (!isSwipe(tap)) list_->pick(index);
                                        }});
        card->addChild(finger);
        cards.push_back(card);
    }
    // Also called without cards, so that those of earlier records don't stay.
    list_->showInHall(cards);
}

void ListPage::showEmptyText() {
    // No list, a list without its panel and a list without rows all count as empty.
    const bool hasRows = list_ && list_->listPanel() && list_->listPanel()->totalItemLength() > 0;
    child<stage::TextField>("txtEmpty").setText(hasRows ? "" : emptyText_);
}

std::shared_ptr<DisableStyleSimpleButton> ListPage::titleButton(std::string_view symbol, std::string event) {
    auto button = stage::World::current().get<stage::Symbols>().create<DisableStyleSimpleButton>(symbol);
    // The button tells nobody directly: its tap becomes an event of this page under the given
    // name.
    button->listen(stage::on::tap, {this, "title button", [this, event = std::move(event)](stage::Event&) {
                                        invokeCallback(DisplayEvent(event));
                                    }});
    return button;
}

void ListPage::showPanel(const std::shared_ptr<DisplayBase>& panel, int tab) {
    // Dropped so that a late refreshList does nothing to the panel now on show.
    list_ = nullptr;
    panel->setSize(640, pageHeight_ - tabStripHeight);
    DisplayUtil::replaceContent(child("list"), panel);
    // The text belongs to lists and would otherwise stay visible with the panel.
    child<stage::TextField>("txtEmpty").setText({});
    child<ShareAutoBottom>("strip.tabs").setSelectIndex(tab);
}

void ListPage::setBadge(int tab, int count) {
    setBadge(tab, std::to_string(count));
}

void ListPage::setBadge(int tab, const std::string& count) {
    child<ShareAutoBottom>("strip.tabs").setNumber(tab, count);
}

void ListPage::onTab(int index) {
    invokeCallback(DisplayEvent(tabs_[std::size_t(index)].event));
}

}  // namespace talvek
