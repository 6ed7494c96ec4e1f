/*
 * Works out what the art of war screens show and allow: ordered book lists, suggestions for
 * selling and swallowing, and previews of level-up and fusing. It reads the player's state from
 * User and the designs from ArtOfWarManager and changes neither; previews are built on freshly
 * created books. spareBooks is the common source for selling and swallowing, and fuseRule for
 * partners, preview and obstacle, so a change to either reaches all of these.
 */
#include "talvek/artofwar/book_rules.h"

#include <algorithm>

#include "talvek/core/util/collation.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_order.h"
#include "talvek/text/string_table.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

template <class Wanted>
BookRules::Books readBooks(Wanted wanted) {
    BookRules::Books books;
    for (const auto& [id, book] : User::instance().userArtOfWarBooks) {
        // A book whose design is unknown is left out, since the lists sort and judge by design
        // values.
        if (book->readDesignData() && wanted(id)) books.push_back(book->readArtOfWarUiData());
    }
    return books;
}

// Designs stand in the same order whichever end of quality and experience comes first.
template <class Order>
void sortBooks(BookRules::Books& books, Order isBefore) {
    std::ranges::stable_sort(books, [&](const ArtOfWarUiData& one, const ArtOfWarUiData& other) {
        if (one.quality != other.quality) return isBefore(one.quality, other.quality);
        if (const auto order = compareTexts(one.dataId, other.dataId); order != 0) return order < 0;
        // Copies of one design follow the direction of the quality: with std::greater 300
        // experience stands before 100, with std::less after it. The design comparison above
        // ignores isBefore and so stays the same.
        return isBefore(one.swallowExp, other.swallowExp);
    });
}

bool isOfFuseQuality(const UserArtOfWarBook& book) {
    const auto design = book.readDesignData();
    return design && design->quality == BookRules::FUSE_QUALITY;
}

}  // namespace

// ---------------------------------------------------------------- lists

BookRules::Books BookRules::getBookList() {
    const User& user = User::instance();
    Books books;
    for (const int slot : {2, 1, 3, 0, 4}) {  // from the centre outwards
        const auto& book = lookUp(user.userBookInfos, slot);
        if (book && book->readDesignData()) books.push_back(book->readArtOfWarUiData());
    }
    // The lineup's books already stand at the front and must not appear twice. The others follow,
    // best first.
    Books rest = readBooks([&](const std::string& id) { return !user.checkBookInSlot(id); });
    sortBooks(rest, std::greater());
    std::ranges::move(rest, std::back_inserter(books));
    return books;
}

BookRules::Books BookRules::spareBooks(const std::string& exceptId) {
    // A book in any formation is not spare, even if the current lineup doesn't use it. The least
    // valuable come first, as these books are there to be given away.
    Books books = readBooks(
        [&](const std::string& id) { return id != exceptId && !User::instance().checkBookInAllSlot(id); });
    sortBooks(books, std::less());
    return books;
}

std::vector<std::string> BookRules::oneClickSale() {
    std::vector<std::string> ids;
    for (const auto& book : spareBooks()) {
        const auto design = ArtOfWarManager::instance().readArtOfWarData(book.dataId);
        // Only low qualities that haven't grown are offered: with an initExperience of 100, a book
        // worth 100 is sold and one worth 150 is kept.
        if (design && book.quality <= ArtOfWarData::BEST_LOW_QUALITY &&
            book.swallowExp <= design->initExperience)
            ids.push_back(book.id);
    }
    return ids;
}

std::vector<ArtOfWarLetterExchangeUiData> BookRules::exchangeOffers() {
    std::vector<ArtOfWarLetterExchangeUiData> offers;
    for (const auto& [id, offer] : ArtOfWarManager::instance().exchangeData) {
        if (offer) offers.push_back(offer->getuiExchangeData());
    }
    // Pairs compare their first part first, so an offer that can be completed comes before any
    // that can't: 5 of 5 with colour 2 precedes 3 of 5 with colour 4. Colour decides only between
    // equals, the higher one first.
    const auto rank = [](const auto& offer) {
        return std::pair(offer.CompleteCondition >= offer.ConditionMax, offer.cardUiData.color);
    };
    std::ranges::stable_sort(offers, [&](const auto& one, const auto& other) {
        if (rank(one) != rank(other)) return rank(one) > rank(other);
        return compareTexts(one.cardUiData.dataId, other.cardUiData.dataId) < 0;
    });
    return offers;
}

std::vector<ArtOfWarHeroUiData> BookRules::possibleWearers(const Book& book) {
    const User& user = User::instance();
    std::vector<ArtOfWarHeroUiData> rows;
    for (const int slot : LINEUP_LIST_ORDER) {
        const auto& hero = lookUp(user.heroSlots, slot);
        if (!hero) continue;
        auto& row = rows.emplace_back();
        row.hero = hero->readHeroUiData();
        // The hero who already carries this book stays in the list but can't be chosen.
        row.hero.isEnabled = book.getBookIndex(user.userBookInfos) != slot;
        row.inSlot = slot;
        const auto& carried = lookUp(user.userBookInfos, slot);
        // Each change is measured against the book the slot carries now: 120 against 80 shows 40,
        // and against an empty slot the full 120. The loop runs over every number between the two
        // constants, so a property added between them is included.
        for (std::int32_t property = Constant::PROP_HP; property <= Constant::PROP_CRITICAL_DAMAGE;
             ++property)
            row.changes[property] = book.readEffect(property) - (carried ? carried->readEffect(property) : 0);
    }
    return rows;
}

// ---------------------------------------------------------------- level-up

std::int64_t BookRules::expToMaximum(const Book& book) {
    const auto design = book.readDesignData();
    // Experience is a running total, and the last level is reached where the one before it ends.
    // With 10 levels, 9000 at the end of level 9 and 2500 in the book, 6500 are missing.
    return design ? design->expAtEndOf(design->getMaxLevel() - 1) - book.experience : 0;
}

std::optional<BookRules::Books> BookRules::automaticPick(const Book& book) {
    const auto design = book.readDesignData();
    Books books = spareBooks(book.id);
    std::erase_if(books, [](const auto& spare) { return spare.quality > ArtOfWarData::BEST_LOW_QUALITY; });
    if (!design || books.empty()) return std::nullopt;
    // spareBooks puts the design before the experience; here the cheapest must come first within a
    // quality, whatever its design. A book worth 100 thus goes before one worth 300 of an earlier
    // design.
    std::ranges::stable_sort(books, {},
                             [](const auto& spare) { return std::pair(spare.quality, spare.swallowExp); });

    // The bound is the experience of all levels, however much of it the book has already.
    std::int64_t room = design->expAtEndOf(design->getMaxLevel());
    std::size_t taken = 0;
    // Books are taken until the room is used up, so the last may exceed it: a room of 1000 and
    // books of 400 leave 600, 200 and -200, which takes three. SWALLOW_CARD_NUM is also the limit
    // that onClickLevelUp checks.
    while (taken < std::min(books.size(), ArtOfWarData::SWALLOW_CARD_NUM) && room > 0)
        room -= books[taken++].swallowExp;
    books.resize(taken);
    return books;
}

ArtOfWarUiData BookRules::afterSwallowing(const Book& book, const Books& swallowed) {
    const auto design = book.readDesignData();
    if (!design) return {};
    std::int64_t exp = book.experience;
    for (const auto& food : swallowed) exp += food.swallowExp;
    // The preview grows a new book of the same design, so the player's own isn't touched. A book
    // with 500 that swallows 200 and 300 is given the level for 1000.
    const auto grown = Book::createUserArtOfWarBook(*design);
    grown->level = design->levelWith(exp, book.level);
    return grown->readArtOfWarUiData();
}

// ---------------------------------------------------------------- fusing

std::shared_ptr<const ArtOfWarFuseData> BookRules::fuseRule(const Book& book) {
    const auto design = book.readDesignData();
    // A rule with an empty id counts as none, so callers need only test for null.
    return design && design->bookFuseData && !design->bookFuseData->id.empty() ? design->bookFuseData
                                                                               : nullptr;
}

std::shared_ptr<const ArtOfWarFuseBookData> BookRules::fuseRule(const Book& book, const Book& partner) {
    const auto rule = fuseRule(book);
    // The main book's rule decides, looked up by the partner's design. Swapping the two books can
    // give another result or none.
    return rule ? lookUp(rule->fuseNeedBookIds, partner.dataId) : nullptr;
}

BookRules::Books BookRules::fusePartners(const Book& book) {
    Books partners;
    const auto rule = fuseRule(book);
    if (!rule) return partners;
    for (const auto& [designId, need] : rule->fuseNeedBookIds) {
        if (!need) continue;
        for (const auto& partner :
             User::instance().readArtOfWarByIdAndLevel(designId, need->cunsumeBookLevel, book.id)) {
            // Design and level alone don't make a partner; its team properties must suit the main
            // book as well.
            if (checkTeamProperty(book, *partner)) partners.push_back(partner->readArtOfWarUiData());
        }
    }
    return partners;
}

// The values are compared, not their keys. A main book with A and B accepts a partner with B, but
// not one with B and C. Empty values of the partner don't count, and a main book without
// properties accepts any partner. The check isn't symmetric, so the main book must come first.
bool BookRules::checkTeamProperty(const Book& book, const Book& partner) {
    const auto isShared = [&](const auto& theirs) {
        return theirs.second.empty() || std::ranges::any_of(book.teamProperties, [&](const auto& own) {
                   return own.second == theirs.second;
               });
    };
    return book.teamProperties.empty() || std::ranges::all_of(partner.teamProperties, isShared);
}

BookFuseUiData BookRules::fusePreview(const Book& book, const Book* partner) {
    constexpr std::size_t materialsShown = 2;
    const User& user = User::instance();
    BookFuseUiData fuse;
    // The preview is filled step by step and returned as far as it got: without a rule only the
    // main book and the player's means, without a partner the costs too, and the new book last.
    fuse.mainBook = book.readArtOfWarUiData();
    fuse.have = {user.money(), user.cash()};
    const auto rule = fuseRule(book);
    if (!rule) return fuse;
    for (const auto& line : rule->fuseConsumeData) {
        if (!line) continue;
        const std::int32_t held = user.readAmount(line->type, line->rewardID);
        if (line->type == Constant::CURRENCY_TYPE_MONEY) {
            fuse.need.money = line->amountMax;
        } else if (line->type == Constant::CURRENCY_TYPE_CASH) {
            fuse.need.cash = line->amountMax;
        } else if (fuse.materials.size() < materialsShown) {
            // amountMin carries what the player holds, so that the card can show it beside the
            // need.
            fuse.materials.emplace_back(line->readShareCardData()).amountMin = held;
        } else {
            continue;
        }
        // One line that falls short is enough, 3 held of 5 for instance, and nothing sets the flag
        // back.
        if (held < line->amountMax) fuse.isAffordable = false;
    }
    if (!partner) return fuse;

    fuse.partner = partner->readArtOfWarUiData();
    const auto result = fuseRule(book, *partner);
    const auto design = result && result->newBoookData
                            ? ArtOfWarManager::instance().readArtOfWarData(result->newBoookData->rewardID)
                            : nullptr;
    if (!design) return fuse;
    const auto newBook = Book::createUserArtOfWarBook(*design);
    // Level and team properties come from the main book, the partner's are lost.
    newBook->level = book.level;
    newBook->teamProperties = book.teamProperties;
    fuse.newBook = newBook->readArtOfWarUiData();
    return fuse;
}

// The first check that fails decides the message, and an empty result means the fuse may be
// requested. The tests for null must stay ahead of the lines that read the books.
std::string_view BookRules::fuseObstacle(const std::string& bookId, const std::string& partnerId) {
    const User& user = User::instance();
    const auto& manager = ArtOfWarManager::instance();
    const auto book = user.readArtOfWarBook(bookId), partner = user.readArtOfWarBook(partnerId);
    if (user.level < manager.openFuseUserLevel) return StringTable::ARTOFWAR_BOOK_FUSE_USER_LEVEL_NOT_ENOUGH;
    if (!book || !partner || book->level < manager.openFuseBookLevel || !isOfFuseQuality(*book))
        return StringTable::ARTOFWAR_BOOK_FUSE_BOOK_LEVEL_NOT_ENOUGH;
    if (!fuseRule(*book)) return StringTable::ARTOFWAR_BOOK_FUSE_DESIGN_DATA_IS_NULL;
    const auto need = fuseRule(*book, *partner);
    // A required level of 0 refuses the fuse whatever the partner's level is.
    if (!need || need->cunsumeBookLevel == 0 || partner->level < need->cunsumeBookLevel ||
        !isOfFuseQuality(*partner))
        return StringTable::ARTOFWAR_BOOK_FUSE_BOOK_LEVEL_NOT_ENOUGH;
    // This holds for the partner only, which the fuse uses up. The main book may stand in a
    // formation, since the new book takes over its places.
    if (user.checkBookInAllSlot(partnerId)) return StringTable::ARTOFWAR_BOOK_FUSE_BOOK_IN_BATTLE;
    return {};
}

}  // namespace talvek
