/*
 * Plays the part of the game that deals with art of war books: practising, wearing, levelling,
 * fusing and trading them. Each routine reads the player's state, gives up early when a step isn't
 * possible or worthwhile, and otherwise taps its way through the screens. For most steps it then
 * hands achieve a condition on that same state, which tells that the step has worked. ownBooks and
 * levelsOfPair supply the ranking that decides which book is used and which one is spent.
 */
#include <algorithm>

#include "talvek/artofwar/book_rules.h"
#include "talvek/core/util/look_up.h"
#include "talvek/hero/hero.h"
#include "tests/journey/routines.h"

namespace journey {

using namespace talvek;

namespace {

// The best first.
LineupBooks ownBooks() {
    LineupBooks books;
    for (const auto& [id, book] : me().userArtOfWarBooks) books.push_back(book);
    // A stable sort, so books of equal quality keep the order in which the player's record lists
    // them.
    std::ranges::stable_sort(books, std::greater(),
                             [](const auto& book) { return book->readDesignData()->quality; });
    return books;
}

// The level of a book and that of the best one that it could be fused with. 0 without such a book.
int levelsOfPair(const UserArtOfWarBook& book) {
    // A book that stands in a slot can't be fused, so it has no pair, and the same test rules out
    // partners below.
    if (me().checkBookInAllSlot(book.id)) return 0;
    int levels = 0;
    // A book of level 3 with fitting partners of levels 2 and 5 gives 3 + 5 = 8.
    for (const auto& other : ownBooks()) {
        if (BookRules::fuseRule(book, *other) && BookRules::checkTeamProperty(book, *other) &&
            !me().checkBookInAllSlot(other->id))
            levels = std::max(levels, book.level + other->level);
    }
    return levels;
}

void openPractice(Lord& lord) {
    lord.open("PanelHome.btnHeroSkill");
    lord.tapIfOffered("mouse0");
}

void openLibrary(Lord& lord) {
    openPractice(lord);
    lord.tap("BtnArtOfWarBookRoom");
}

void openBook(Lord& lord, const std::string& id) {
    openLibrary(lord);
    lord.pick<ArtOfWarUiData>(id);
}

}  // namespace

// Fifteen times, always the highest practice that is open.
void practiseBooks(Lord& lord) {
    for (int times = 0; times < 15; ++times) {
        // Looked up anew in each round, so a higher practice counts as soon as it is open.
        const int practice = me().highMakeType();
        const auto cost = lookUp(ArtOfWarManager::instance().artOfWarMake, practice);
        // Having exactly the cost is enough. A full bag ends the practice too, as a new book needs
        // a place.
        if (cost->costMoney > me().money() || cost->costCash > me().cash() ||
            cost->costEnergy > me().energy() ||
            std::ssize(me().userArtOfWarBooks) >= me().getMaxArtOfWarBagAmount())
            return;
        // Opened once, and only if the first round can be paid. The later rounds stay on this
        // screen.
        if (times == 0) openPractice(lord);
        // Kept from before the tap, since a change of money is the sign that the practice went
        // through.
        const int money = me().money();
        lord.driver.tap(lord.driver.middleOf("practice" + std::to_string(practice)));
        lord.achieve("book practice", [&] { return me().money() != money; });
        lord.driver.step(2000);
    }
}

// A book that a hero holds can't be fused, so he keeps those back until he has fused a pair.
void handOutBooks(Lord& lord) {
    for (const auto& book : ownBooks()) {
        if (book->readDesignData()->quality == BookRules::FUSE_QUALITY && !lord.diary.first("fusing books"))
            continue;
        // Slot 2 has the first claim on a good book, then 1, 3, 0 and 4.
        for (const int slot : {2, 1, 3, 0, 4}) {
            const auto& held = lookUp(me().userBookInfos, slot);
            // The first test also ends the search for a book that has just been handed out: it now
            // stands in a slot, so the remaining slots are passed over. A held book of equal
            // quality stays where it is.
            if (me().checkBookInSlot(book->id) || !me().heroSlots[size_t(slot)] ||
                (held && held->readDesignData()->quality >= book->readDesignData()->quality))
                continue;
            openBook(lord, book->id);
            lord.tap("btn_dress_book");
            lord.tap(saying("ArtOfWarChangeHeroItem", me().heroSlots[size_t(slot)]->readDesignData()->name));
            lord.achieve("books", [&] { return me().readBookBattleIndex(book->id) == slot; });
        }
    }
}

// One of the best books swallows all that are blue or less.
void levelUpBooks(Lord& lord) {
    const auto isLow = [](const auto& book) { return book.quality <= ArtOfWarData::BEST_LOW_QUALITY; };
    // With fewer than four low books to spare he waits until a level-up is worth the taps.
    if (std::ranges::count_if(BookRules::spareBooks(), isLow) < 4) return;
    auto books = ownBooks();
    std::erase_if(books, [](const auto& book) { return BookRules::expToMaximum(*book) <= 0; });
    // Compared from left to right: a book with a pair of 8 levels goes before a better one without
    // a partner, and quality and level decide only between equals.
    const auto book = std::ranges::max(books, {}, [](const auto& each) {
        return std::tuple(levelsOfPair(*each), each->readDesignData()->quality, each->level);
    });
    // The number of books before the level-up, since it shows its success by swallowing some.
    const auto owned = me().userArtOfWarBooks.size();
    openBook(lord, book->id);
    lord.tap("btn_lvup_book");
    lord.tap("btn_crazy");
    lord.agree();
    lord.achieve("book level-up", [&] { return me().userArtOfWarBooks.size() < owned; });
}

void fuseBooks(Lord& lord) {
    for (const auto& book : ownBooks()) {
        // A book in a slot is left alone, and the cost is checked before any screen is opened.
        if (!book->readArtOfWarUiData().isCompose || me().checkBookInSlot(book->id) ||
            !canPay(BookRules::fuseRule(*book)->fuseConsumeData))
            continue;
        for (const auto& partner : BookRules::fusePartners(*book)) {
            // An empty text means that nothing stands in the way of this pair.
            if (!BookRules::fuseObstacle(book->id, partner.id).empty()) continue;
            openBook(lord, book->id);
            lord.tap("btn_artofwar_book_compose");
            lord.tap("partner.mouse_mc");
            lord.pick<ArtOfWarUiData>(partner.id);
            lord.tap("btn_compose");
            lord.agree();
            // One fusion for each call. The lists were read before it and still name the partner
            // that is now gone.
            return lord.achieve("fusing books", [&] { return !me().readArtOfWarBook(partner.id); });
        }
    }
}

// Good books that nobody holds are taken apart, but for the six most likely to be fused. Their letters buy a
// purple one.
void tradeBooks(Lord& lord) {
    auto spare = BookRules::spareBooks();
    // Books with the highest pair come first, so that the six kept below are those closest to a
    // good fusion.
    std::ranges::stable_sort(spare, std::greater(), [](const auto& book) {
        return std::tuple(levelsOfPair(*me().readArtOfWarBook(book.id)), book.quality, book.lvCurr);
    });
    int kept = 0;
    for (const auto& book : spare) {
        // Only books of FUSE_QUALITY or better are counted. Of eight such books the first six are
        // skipped here, and the last two go on to the next test.
        if (book.quality >= BookRules::FUSE_QUALITY && ++kept <= 6) continue;
        // Low books stay as food for levelUpBooks, and a book above level 1 keeps the levels put
        // into it.
        if (book.quality <= ArtOfWarData::BEST_LOW_QUALITY || !book.canDecompose || book.lvCurr > 1) continue;
        openBook(lord, book.id);
        lord.tap("btn_artofwar_book_decompose");
        lord.agree();
        lord.achieve("taking books apart", [&] { return !me().readArtOfWarBook(book.id); });
    }
    const auto offer = ArtOfWarManager::instance().readExchangeData("letters2");
    // The exchange adds a book, so a full bag rules it out as well.
    if (!canPay(offer->materials) || std::ssize(me().userArtOfWarBooks) >= me().getMaxArtOfWarBagAmount())
        return;
    openLibrary(lord);
    lord.tap("btn_artofwar_book_exchange");
    lord.attempt("letter exchange", [&] {
        lord.tap(saying("ArtOfWarLetterExchangeItem", offer->name));
        lord.agree();
    });
}

}  // namespace journey
