/*
 * Lists hero cards by alliance and shows the details of a clicked one. Opening hands the panel the
 * cards of every alliance first, and only then picks the list to show. A click builds a temporary
 * Hero from the card's design id, so none of the player's own cards is touched. Going back shows
 * the system panel before this one is dropped.
 */
#include "talvek/handbook/handbook_module.h"

#include "talvek/game/constant.h"
#include "talvek/handbook/handbook_data.h"
#include "talvek/hero/hero.h"
#include "talvek/system/system_module.h"
#include "talvek/ui/card/card_events.h"
#include "talvek/ui/handbook/panel_card_hand_book.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

namespace {

constexpr Screen<PanelCardHandBook> handBook(UiConstant::PANEL_HANDBOOK);

}  // namespace

TALVEK_MODULE(HandBookModule)

HandBookModule::HandBookModule() {
    addCallback(PanelCardHandBook::EVENT_PANEL_CARD_HANDBOOK_BACK, &HandBookModule::onClickHandBookBack);
    addCallback(PanelCardHandBook::EVENT_PANEL_CARD_HANDBOOK_INFO_CLICK,
                &HandBookModule::onClickHandBookCard);
}

void HandBookModule::showHandBookPanel() {
    auto& panel = handBook.open();
    PanelCardHandBook::Kingdoms kingdoms;
    // The position in the array is the alliance number itself, counted from 0.
    for (std::size_t alliance = 0; alliance < kingdoms.size(); ++alliance)
        kingdoms[alliance] = HandBookManager::instance().getHeroHandBook(std::int32_t(alliance));
    panel.setCardData(std::move(kingdoms));
    panel.showCardList(Constant::ALLIANCE_WEI);
}

// The card is shown as it would come: at level 1, and in nobody's lineup.
void HandBookModule::onClickHandBookCard(const CardInfoClickEvent& event) {
    const auto entry = HandBookManager::instance().getOneHeroHandBook(event.cardId);
    Hero hero;
    hero.id = hero.dataId = event.cardId;
    hero.lvCurr = 1;
    // rebuildAttribute is part of the test because it fills the attributes and skills that the
    // views below read. It is skipped when the handbook has no entry.
    if (!entry || !hero.rebuildAttribute())
        return Utility::debug(*this, "The handbook has no card " + event.cardId);
    HeroUiData view = hero.readHeroUiData();
    view.combinedSkillList = hero.readCombinedSkillUiData(Hero::ShowActivation::no);
    // A click never opens the panel; if it is no longer shown, the views are thrown away.
    if (const auto panel = handBook.ifShown())
        panel->showCardInfoDetail(view, entry->cardDescription, entry->outputDescription);
}

void HandBookModule::onClickHandBookBack() {
    SystemModule::instance().showPanel();
    handBook.drop();
}

}  // namespace talvek
