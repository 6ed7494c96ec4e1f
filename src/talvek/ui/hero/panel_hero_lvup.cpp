/*
 * Leads the level-up screen through its pages and tells its listener what was chosen. A hero from
 * the list goes through setLvupSelectHero to the info page and out as an event with its id; cards
 * from the picker or from setAutoSelectLvupCard take a like path through onCardsChosen. The
 * resulting numbers come back in through setLvupHeroMaxNeedExp and showAfterSwallowCardHeroInfo.
 * The info page keeps the chosen hero and cards, so this class holds no copy.
 */
#include "talvek/ui/hero/panel_hero_lvup.h"

#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_prop_detail.h"
#include "talvek/ui/hero/hero_list_item.h"
#include "talvek/ui/hero/hero_list_panel.h"
#include "talvek/ui/hero/hero_lvup_info.h"
#include "talvek/ui/hero/hero_lvup_info_panel.h"
#include "talvek/ui/share/feed_slots.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

TALVEK_SYMBOL(PanelHeroLvup)

void PanelHeroLvup::setSize(double width, double height) {
    PagedPanel::setSize(width, height);
    child<CardPropDetail>("ani").setSize(width, height);
}

void PanelHeroLvup::showInfoPage() {
    showPage<HeroLvupInfoPanel>();
}

// ---------------------------------------------------------------- the hero

void PanelHeroLvup::showPanelHeroSelect(std::int32_t money) {
    // The overlay may still hold the card that showPropAni borrowed from the info page, so it is
    // cleared before the pages are.
    child<CardPropDetail>("ani").clear();
    clearPanel();
    showPage<HeroLvupInfoPanel>().setHaveMoney(money);
}

void PanelHeroLvup::showPanleHeroList(std::vector<HeroUiData> list, int type) {
    const bool areGuards = type == UiConstant::LIST_BODYGUARD;
    showPage<HeroListPanel>(EVENT_LIST_BOTTOM_HERO_CLICK, EVENT_LIST_BOTTOM_BODYGUARD_CLICK)
        .showList({
            .title = StringTable::inst().getStr(areGuards ? StringTable::UI_HERO_LEVLE_UP_BODYGUARD_TITLE_TXT
                                                          : StringTable::UI_HERO_LEVLE_UP_HERO_TITLE_TXT),
            .icon = TITLE_ICON,
            .records = std::move(list),
            .rows = &rowsOf<HeroListItem>,
            .tab = type,
            .onBack = {this, &PanelHeroLvup::showInfoPage},
            .onChoose = {this, &PanelHeroLvup::onHeroChosen},
        });
}

void PanelHeroLvup::onHeroChosen(const std::shared_ptr<Record>& hero) {
    // The list was filled with HeroUiData records, so the cast fits; a record of another type
    // would throw std::bad_cast.
    setLvupSelectHero(dynamic_cast<const HeroUiData&>(*hero));
}

void PanelHeroLvup::setLvupSelectHero(const HeroUiData& hero) {
    showPage<HeroLvupInfoPanel>().initData(hero);
    invokeCallback(HeroSelectCardEvent(EVENT_CONFIRM_SELECTED_HERO, hero.id));
}

void PanelHeroLvup::setLvupHeroMaxNeedExp(std::int32_t exp) {
    page<HeroLvupInfoPanel>().heroInfo().setMaxLevelNeedExp(exp);
}

void PanelHeroLvup::showPropAni(const HeroUiData& data) {
    auto& overlay = child<CardPropDetail>("ani");
    overlay.initData(data.detailInfo, page<HeroLvupInfoPanel>().heroInfo().getCard());
    overlay.show();
}

// ---------------------------------------------------------------- the cards to swallow

void PanelHeroLvup::showPanelSwallowCardList(std::vector<HeroUiData> list, std::int32_t needExp) {
    const auto& texts = StringTable::inst();
    // The limit carries the number of slots and the experience still needed. The ids of the cards
    // already on the info page are passed as ticked, so opening the picker again keeps the choice.
    showNewPage<PickerPage>().open<HeroUiData>({
        .title = texts.getStr(StringTable::UI_SWALLOW_CARD_TXT),
        .info = texts.getStr(StringTable::UI_SELECT_SWALLOW_CARD_TXT),
        .icon = TITLE_ICON,
        .cards = sharedRecords(std::move(list)),
        .rows = &rowsOf<HeroListItem>,
        .limit = PickerPage::Limit{.cards = FeedSlots::SLOT_AMOUNT, .neededExp = needExp},
        .exp = &HeroUiData::swallowExp,
        .ticked = page<HeroLvupInfoPanel>().swallowCards().ids(),
        .onBack = {this, &PanelHeroLvup::showInfoPage},
        .onConfirm = {this, &PanelHeroLvup::onCardsChosen},
    });
}

void PanelHeroLvup::setAutoSelectLvupCard(std::vector<HeroUiData> list) {
    onCardsChosen({sharedRecords(std::move(list))});
}

void PanelHeroLvup::onCardsChosen(const Picked<HeroUiData>& cards) {
    // The page comes first, the event second: showSwallowCardInfo turns the confirm button off and
    // hides the gains, so an answer given during the event would be wiped if the order were turned
    // round.
    showPage<HeroLvupInfoPanel>().showSwallowCardInfo(cards);
    HeroSelectCardEvent event(EVENT_CONFIRM_SWALLOW_CARD_SELECT);
    event.swallowList = cards.ids();
    event.lvupExp = cards.sum(&HeroUiData::swallowExp);
    invokeCallback(event);
}

void PanelHeroLvup::showAfterSwallowCardHeroInfo(const HeroLvupData& lvupData) {
    showPage<HeroLvupInfoPanel>().showAfterSwallowCardHeroInfo(lvupData);
}

void PanelHeroLvup::afterLvupData(const HeroUiData& hero, std::int32_t haveMoney) {
    // Works on the info page if it has been made and doesn't ask for it to be shown; without that
    // page the result is dropped.
    if (const auto info = madePage<HeroLvupInfoPanel>()) info->afterLvupData(hero, haveMoney);
}

void PanelHeroLvup::selectAutoItem() {
    // Does nothing unless the picker is the page on show.
    if (const auto picker = shownPage<PickerPage>()) picker->toggle(0);
}

void PanelHeroLvup::guideConfirmSelect() {
    if (const auto picker = shownPage<PickerPage>()) picker->confirm();
}

}  // namespace talvek
