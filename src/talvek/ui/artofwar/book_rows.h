#pragma once

#include "talvek/ui/artofwar/art_of_war_letter_exchange_ui_data.h"
#include "talvek/ui/artofwar/book_stats_data.h"
#include "talvek/ui/artofwar/book_views_data.h"
#include "talvek/ui/share/list_row.h"

namespace talvek {

// ---- the bits of drawing that the rows and pages of war books share
ShareCardData bookCardData(const ArtOfWarUiData& book);
stage::NodePointer makeSmallBookCard(const ArtOfWarUiData& book);
// Fills the child "book_name", in the colour of the book's quality.
void showBookName(stage::Node& block, const ArtOfWarUiData& book);
// Fills the first `lines` children "line0", "line1" …, and hides those that are left over.
void showBookStats(stage::Node& block, const ArtOfWarUiData& book, int lines);

// A book in the library, and wherever one book is chosen.
class ArtOfWarBookItem : public ListRowOf<ArtOfWarUiData> {
  public:
    ArtOfWarBookItem() : ListItemOf("ArtOfWarBookItem") {}
    void initData(ArtOfWarUiData& book) override;
};

class ArtOfWarBookSellItem : public ListRowOf<ArtOfWarUiData> {
  public:
    ArtOfWarBookSellItem() : ListItemOf("ArtOfWarBookSellItem") {}
    void initData(ArtOfWarUiData& book) override;
};

// A book that could be swallowed.
class ArtOfWarLvupItem : public ListRowOf<ArtOfWarUiData> {
  public:
    ArtOfWarLvupItem() : ListItemOf("ArtOfWarLvupItem") {}
    void initData(ArtOfWarUiData& book) override;
};

// A whole page about one book.
class ArtOfWarBookDetailItem : public ListItemOf<const ArtOfWarUiData> {
  public:
    ArtOfWarBookDetailItem() : ListItemOf("ArtOfWarBookDetailItem") {}
    void initData(const ArtOfWarUiData& book) override;
};

// An offer for letters; frozen while the player can't pay all of it.
class ArtOfWarLetterExchangeItem : public ListRowOf<ArtOfWarLetterExchangeUiData> {
  public:
    ArtOfWarLetterExchangeItem() : ListItemOf("ArtOfWarLetterExchangeItem") {}
    void initData(ArtOfWarLetterExchangeUiData& offer) override;
};

// A hero who could carry a book, and the two most important changes that it would bring him.
class ArtOfWarChangeHeroItem : public ListRowOf<const ArtOfWarHeroUiData> {
  public:
    ArtOfWarChangeHeroItem() : ListItemOf("ArtOfWarChangeHeroItem") {}
    void initData(const ArtOfWarHeroUiData& row) override;
};

}  // namespace talvek
