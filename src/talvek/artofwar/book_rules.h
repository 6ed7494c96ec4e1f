#pragma once

#include "talvek/artofwar/user_art_of_war_book.h"
#include "talvek/ui/artofwar/art_of_war_letter_exchange_ui_data.h"
#include "talvek/ui/artofwar/book_views_data.h"

namespace talvek {

// The orders, picks and previews of the player's war books, apart from screens and messages.
struct BookRules {
    using Books = std::vector<ArtOfWarUiData>;
    using Book = UserArtOfWarBook;

    static constexpr std::int32_t FUSE_QUALITY = 5;

    // The lineup's books, then the others from the best down.
    static Books getBookList();
    // Those in no formation, from the weakest up: what can be sold or swallowed.
    static Books spareBooks(const std::string& exceptId = {});
    // The spare ones of a low quality that have never swallowed anything.
    static std::vector<std::string> oneClickSale();
    // Those that the player has the letters for come first.
    static std::vector<ArtOfWarLetterExchangeUiData> exchangeOffers();

    // The lineup's heroes, each with what this book would change for him.
    static std::vector<ArtOfWarHeroUiData> possibleWearers(const Book& book);

    static std::int64_t expToMaximum(const Book& book);
    static std::optional<Books> automaticPick(const Book& book);  // empty without any candidate
    static ArtOfWarUiData afterSwallowing(const Book& book, const Books& swallowed);

    // Null for a book that can't be fused, and for a partner that doesn't fit it.
    static std::shared_ptr<const ArtOfWarFuseData> fuseRule(const Book& book);
    static std::shared_ptr<const ArtOfWarFuseBookData> fuseRule(const Book& book, const Book& partner);
    static Books fusePartners(const Book& book);
    // The partner may carry only team properties that the main book has, unless that has none at all.
    static bool checkTeamProperty(const Book& book, const Book& partner);
    static BookFuseUiData fusePreview(const Book& book, const Book* partner);
    // The key of the text that says why they can't be fused; empty when they can.
    static std::string_view fuseObstacle(const std::string& bookId, const std::string& partnerId);
};

}  // namespace talvek
