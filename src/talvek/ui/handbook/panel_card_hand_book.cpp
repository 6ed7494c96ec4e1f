/*
 * Switches between the list page and the detail page and connects their callbacks. The card data
 * has to be set before showCardList, which also serves as the list's answer to a tapped tab.
 */
#include "talvek/ui/handbook/panel_card_hand_book.h"

#include "talvek/ui/handbook/card_hand_book_detail.h"
#include "talvek/ui/handbook/card_hand_book_list.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelCardHandBook)

void PanelCardHandBook::showCardList(std::int32_t alliance) {
    auto& list = showPage<CardHandBookList>();
    list.registerChangeItemCallback({this, &PanelCardHandBook::showCardList});
    // The code is the array index; `at` throws for one outside 0 to 3.
    list.showKingdom(alliance, kingdoms_.at(std::size_t(alliance)));
}

void PanelCardHandBook::showCardInfoDetail(const HeroUiData& hero, const std::string& cardDescription,
                                           const std::string& outputDescription) {
    auto& detail = showPage<CardHandBookDetail>();
    detail.registerBackCallback({this, &PanelCardHandBook::onBackHandBook});
    detail.showCardInfo(hero, cardDescription, outputDescription);
}

void PanelCardHandBook::onBackHandBook() {
    // The list isn't filled again, which would take it back to its first page.
    showPage<CardHandBookList>();
}

}  // namespace talvek
