/*
 * Answers a player's requests about art of war books: practising for rewards, equipping, feeding
 * books to one another, fusing, selling, decomposing and exchanging. The handlers read designs and
 * prices through ArtOfWarManager and change the cards, slots and currencies of the Player, which
 * is the state they share. They check a request first, then take payment, and then grant or remove
 * cards, so that a refusal leaves the player's goods alone. Books to be eaten, fused away or sold
 * have to pass areSpareBooks, while decomposing makes its own checks. The feature block at the end
 * hands the functions to the server.
 */
#include <algorithm>
#include <set>

#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/msg/art_of_war.h"

namespace sandbox {

namespace {

using namespace talvek;
using BookPointer = std::shared_ptr<SUserArtOfWarBook>;

const ArtOfWarManager& bookRules() {
    return ArtOfWarManager::instance();
}

// Null stands for a missing book as well as for a dataId without a design, so callers test the
// design once and may then use the book too.
std::shared_ptr<const ArtOfWarData> designOfBook(const BookPointer& book) {
    return book ? bookRules().readArtOfWarData(book->dataId) : nullptr;
}

// Each is the player's, in no formation, and named once.
bool areSpareBooks(const Player& player, const std::vector<std::string>& ids) {
    // The set drops repeats, so {a, a} gives 1 against 2 and is refused, as is an empty list. A
    // repeated id would otherwise be fed or sold again after its card had been removed.
    return !ids.empty() && std::set(ids.begin(), ids.end()).size() == ids.size() &&
           std::ranges::all_of(ids, [&](const auto& id) {
               return designOfBook(player.book(id)) && !player.isInAnyFormation(id);
           });
}

// ---------------------------------------------------------------- practice

// A practised level closes, but for the first, and by chance the next one opens.
std::shared_ptr<SUserSingleMake> practiseOnce(Player& player, int32_t level) {
    using Status = SSingleMakeResponse;
    const auto attempt = std::make_shared<SUserSingleMake>();
    attempt->type = level;
    const auto fail = [&](Status::Status status) {
        attempt->status = status;
        return attempt;
    };
    auto& open = player.info().artOfWarMakes;
    // Puts a flag for each level in place, with added ones closed, so that the range check below
    // works on the full length. Level n has its flag at index n - 1.
    open.resize(ArtOfWarData::PRACTICE_THEGOD);
    const auto& design = lookUp(bookRules().artOfWarMake, level);
    // The level may come straight from a request, so its range is tested before it serves as an
    // index.
    if (!design || level < 1 || level > std::ssize(open) || !open[size_t(level - 1)] ||
        player.info().level < bookRules().needLevel)
        return fail(Status::FAIL_OTHER);
    // The bag is checked before paying, so a full one costs nothing.
    if (player.isBagFull(Constant::CARD_TYPE_ARTOFWAR_BOOK))
        return fail(Status::FAIL_ARTOFWAR_BAG_NOT_ENOUGH);
    if (const auto paid =
            player.pay({money(design->costMoney), cash(design->costCash), energy(design->costEnergy)});
        !paid) {
        // Whatever is lacking besides money and cash is reported as energy, the remaining price.
        if (paid.lacking == Constant::CURRENCY_TYPE_MONEY) return fail(Status::FAIL_MONEY_NOT_ENOUGH);
        return fail(paid.lacking == Constant::CURRENCY_TYPE_CASH ? Status::FAIL_CASH_NOT_ENOUGH
                                                                 : Status::FAIL_ENERGY_NOT_ENOUGH);
    }

    Dice& dice = player.server().dice;
    for (const std::string& id : design->productionIds) {
        const auto production = bookRules().readProductionData(id);
        const auto reward = production ? dice.draw<RewardData>(production->basicRewards) : nullptr;
        // A production that is unknown or draws nothing is left out of the rewards, and the others
        // still count.
        if (!reward) continue;
        Granted granted = player.grant(*reward);
        // This fills in the grant's team properties, so it has to come before they are copied into
        // the attempt.
        player.drawTeamProperties(granted);
        attempt->adTeamProperty.insert(granted.bookTeamProperties.begin(), granted.bookTeamProperties.end());
        // The pointer leads to the object just stored in the map, so padding its list below
        // changes the answer as well. An amount of 5 with one uuid ends with five entries, the
        // last four empty.
        const auto info = attempt->rewards[id] = granted.userRewardInfo();
        // Here the client credits one piece for each uuid.
        if (reward->type != Constant::CURRENCY_TYPE_MONEY) info->uuidlist.resize(size_t(granted.amount));
    }
    open[size_t(level - 1)] = level == ArtOfWarData::PRACTICE_READING;
    // Index level is the flag of the next level, which the last one doesn't have. With nextWeight
    // 30 of totalWeight 100, a draw of 0.25 gives 25 and opens it, while 0.5 gives 50 and doesn't.
    if (level < std::ssize(open) && dice.real() * design->totalWeight < design->nextWeight)
        open[size_t(level)] = true;
    return attempt;
}

// Call it once the practice is over, so that the totals take in both what was paid and what was
// won.
template <class Answer>
Answer withPracticeTotals(const Player& player, Answer answer) {
    answer.artOfWarMakes = player.info().artOfWarMakes;
    answer.money = player.info().money;
    answer.cash = player.info().cash;
    answer.energy = player.info().energy;
    return answer;
}

SArtOfWarMakeResponse onPractise(Player& player, const CArtOfWarMakeRequest& request) {
    // A refusal comes back as an attempt too, with its type and status set and no rewards, so the
    // copying below serves both outcomes.
    const auto attempt = practiseOnce(player, request.artOfWarMakeLevel);
    SArtOfWarMakeResponse answer;
    answer.type = attempt->type;
    // The two answers share the codes for what the player is short of.
    answer.status = attempt->status >= SSingleMakeResponse::FAIL_OTHER
                        ? SArtOfWarMakeResponse::FAIL_MAKE_LEVEL_ERROR
                        : attempt->status;
    answer.productionId = attempt->rewards;
    answer.bookTeamProperties = attempt->adTeamProperty;
    return withPracticeTotals(player, answer);
}

// Always at the highest open level, until something stops it.
SSingleMakeResponse onPractiseSeries(Player& player, const CSingleMakeRequest&) {
    SSingleMakeResponse answer;
    const auto& open = player.info().artOfWarMakes;
    while (answer.status == SSingleMakeResponse::SUCCESS &&
           std::ssize(answer.rewards) < bookRules().singleMakeTimes) {
        // The distance from the last open flag to the reverse end is its level: flags {1, 0, 1, 0}
        // give 3. With none open it is 0, which practiseOnce refuses. It is worked out anew each
        // time, since an attempt opens and closes levels.
        const auto attempt =
            practiseOnce(player, int32_t(open.rend() - std::find(open.rbegin(), open.rend(), true)));
        // A failed attempt ends the series and leaves its status in the answer, beside the rewards
        // won before it. Running out of money on the fourth try gives three rewards and
        // FAIL_MONEY_NOT_ENOUGH.
        answer.status = attempt->status;
        if (answer.status == SSingleMakeResponse::SUCCESS) answer.rewards.push_back(attempt);
    }
    return withPracticeTotals(player, answer);
}

// ---------------------------------------------------------------- equipping and growing

SEquipArtOfWarBookResponse onEquipBook(Player& player, const CEquipArtOfWarBookRequest& request) {
    SEquipArtOfWarBookResponse answer;
    answer.uuId = request.bookuuId;
    answer.heroIndex = request.heroGrideIndex;
    // The index is tested first, because the later branches read and write slots with it.
    if (!Player::isSlot(request.heroGrideIndex)) {
        answer.status = answer.FAIL_WRONG_INDEX;
    } else if (!player.book(request.bookuuId)) {
        answer.status = answer.FAIL_WRONG_ARTOFWARID;
    } else if (lookUp(player.info().heroSlots, request.heroGrideIndex).empty()) {
        answer.status = answer.FAIL_HAVE_NO_HERO;
    } else {
        auto& books = player.info().equippedBooks;
        auto& target = books[size_t(request.heroGrideIndex)];
        // A book that is already in a slot trades places with the target's, so it isn't left in
        // two. With A in slot 0 and B in slot 1, putting B into slot 0 moves A to slot 1.
        if (const int32_t from = player.slotOf(request.bookuuId); from >= 0) books[size_t(from)] = target;
        target = request.bookuuId;
    }
    return answer;
}

// False for a missing book or design too, so after a true result the book can be used without
// another test.
bool canBookGrow(const BookPointer& book) {
    const auto design = designOfBook(book);
    return design && book->level < design->getMaxLevel();
}

// Experience beyond the beginning of the last level is lost.
void swallowBook(Player& player, const BookPointer& book, const std::string& foodId) {
    // The book must have passed canBookGrow, and the food must still be the player's: its
    // experience is read before its card goes.
    book->experience += player.book(foodId)->experience;
    player.removeCard(foodId);
    const auto design = designOfBook(book);
    book->level = design->levelWith(book->experience, book->level);
    // If the highest level is 10, the total is set back to expAtEndOf(9), where that level begins.
    if (!canBookGrow(book)) book->experience = design->expAtEndOf(book->level - 1);
}

SUpLevelArtOfWarResponse onLevelUpBook(Player& player, const CUpLevelArtOfWarRequest& request) {
    SUpLevelArtOfWarResponse answer;
    const auto book = player.book(request.uuId);
    const auto& ids = request.artOfWarBooks;
    // The whole list is settled before the first book is eaten, so one bad id costs nothing. The
    // count keeps the book from being its own food.
    if (!canBookGrow(book) || ids.size() > ArtOfWarData::SWALLOW_CARD_NUM || !areSpareBooks(player, ids) ||
        std::ranges::count(ids, book->id) > 0) {
        answer.status = answer.FAIL_LEVEL_UP;
        return answer;
    }
    // Foods that follow the one bringing the highest level are used up as well, unlike in
    // onCrazyLevelUp.
    for (const auto& id : ids) swallowBook(player, book, id);
    answer.uuid = book->id;
    answer.lvCurr = book->level;
    answer.expCurr = book->experience;
    answer.removeList = ids;
    return answer;
}

SCrazyLevelUpResponse onCrazyLevelUp(Player& player, const CCrazyLevelUpRequest& request) {
    SCrazyLevelUpResponse answer;
    const auto book = player.book(request.uuid);
    if (!canBookGrow(book)) {
        answer.status = answer.LEVEL_UP_FAIL;
        return answer;
    }
    // A copy, because swallowBook removes cards while the loop is still running over them.
    const auto owned = player.info().userArtOfWarBooks;
    for (const auto& [id, food] : owned) {
        // The order matters: areSpareBooks has made sure of a design by the time its quality is
        // read. Growth is asked about again for each food, so the remaining books are spared once
        // the highest level is reached.
        if (food == book || !canBookGrow(book) || !areSpareBooks(player, {id}) ||
            designOfBook(food)->quality > ArtOfWarData::BEST_LOW_QUALITY)
            continue;
        swallowBook(player, book, id);
        answer.uuids.push_back(id);
    }
    if (answer.uuids.empty()) answer.status = answer.ARTOFWAR_BOOK_NOT_ENOUGH;
    answer.uuid = book->id;
    answer.curLev = book->level;
    answer.curExp = book->experience;
    return answer;
}

SArtOfWarBookFuseResponse onFuseBooks(Player& player, const CArtOfWarBookFuseRequest& request) {
    SArtOfWarBookFuseResponse answer;
    const auto refuse = [&](SArtOfWarBookFuseResponse::Status status) {
        answer.status = status;
        return answer;
    };
    const auto book = player.book(request.mBookId), partner = player.book(request.cBookId);
    const auto design = designOfBook(book);
    // Just the partner has to be spare, since it is used up; the main book may be in a formation.
    // Passing this also means that the partner isn't null below.
    if (!design || book == partner || !areSpareBooks(player, {request.cBookId}))
        return refuse(answer.FUSE_FAIL_OTHER);
    // The rules belong to the main book's design and are found by the partner's dataId, so the
    // result can depend on which of the two is the main one.
    const auto rule =
        design->bookFuseData ? lookUp(design->bookFuseData->fuseNeedBookIds, partner->dataId) : nullptr;
    if (!rule || !rule->newBoookData || !bookRules().readArtOfWarData(rule->newBoookData->rewardID))
        return refuse(answer.FUSE_FAIL_DESIGN_DATA_IS_NULL);
    if (player.info().level < bookRules().openFuseUserLevel)
        return refuse(answer.FUSE_FAIL_USER_LEVEL_NOT_ENOUGH);
    if (book->level < bookRules().openFuseBookLevel || partner->level < rule->cunsumeBookLevel)
        return refuse(answer.FUSE_FAIL_BOOK_LEVEL_NOT_ENOUGH);
    // A main book without team properties takes any partner in this respect. Otherwise it must
    // have all of the partner's: one with A and C accepts a partner with C, but not one with B.
    // The ranges must be sorted for includes to work.
    if (!book->teamProperties.empty() &&
        !std::ranges::includes(book->teamProperties, partner->teamProperties))
        return refuse(answer.FUSE_FAIL_BOOK_TEAM_PROPERTY_DIFFERENT);
    // Paying is the last check, so the refusals above take nothing.
    if (!player.pay(design->bookFuseData->fuseConsumeData)) return refuse(answer.FUSE_FAIL_ITEM_NOT_ENOUGH);

    const Granted granted = player.grant(*rule->newBoookData);
    // The result is built on the id that grant gave out and keeps the main book's level and team
    // properties. Those of the partner aren't carried over.
    const auto made = newBookCard(granted.cardIds.at(0), rule->newBoookData->rewardID, book->level);
    made->teamProperties = book->teamProperties;
    player.removeCard(partner->id);
    player.replace(book->id, made);

    answer.mBookId = request.mBookId;
    answer.cBookId = request.cBookId;
    answer.newBookInfo = granted.userRewardInfo();
    answer.newBookLeve = made->level;
    answer.newBookTeamPro = made->teamProperties;
    answer.money = player.info().money;
    answer.cash = player.info().cash;
    return answer;
}

// ---------------------------------------------------------------- giving books away

SSellBookListResponse onSellBooks(Player& player, const CSellBookListRequest& request) {
    SSellBookListResponse answer;
    const auto& ids = request.sellBooks;
    if (!areSpareBooks(player, ids)) {
        // One book in a formation is enough for the slot code; unknown or repeated ids and an
        // empty list count as not found.
        const bool isInUse =
            std::ranges::any_of(ids, [&](const auto& id) { return player.isInAnyFormation(id); });
        answer.status = isInUse ? answer.FAIL_SELL_BOOK_IS_IN_SLOT : answer.FAIL_SELL_BOOK_NOT_FOUND;
        return answer;
    }
    for (const auto& id : ids) {
        // The price is read while the player still has the book.
        player.grant(money(designOfBook(player.book(id))->sellPrice));
        player.removeCard(id);
    }
    answer.allSellBooks = ids;
    answer.money = player.info().money;
    return answer;
}

// It sends its answers itself, because a refusal and a success are messages of different types.
void onDecomposeBook(Player& player, const CArtOfWarDecomposeRequest& request) {
    const auto refuse = [&](SArtOfWarDecomposeCode::Code code) {
        SArtOfWarDecomposeCode refusal;
        refusal.code = code;
        player.send(refusal);
    };
    const auto book = player.book(request.artOfWarId);
    const auto design = designOfBook(book);
    const ArtOfWarOptions& options = *bookRules().options;
    // This has to come first: without a design there may be no book, and the later checks read
    // both.
    if (!design) return refuse(SArtOfWarDecomposeCode::FAIL_NOT_EXIST);
    if (player.slotOf(book->id) >= 0) return refuse(SArtOfWarDecomposeCode::FAIL_IS_USE);
    if (!design->canDecompose) return refuse(SArtOfWarDecomposeCode::FAIL_CANNOT_DECOMPOSE);
    if (book->level >= options.decomposeLevelLimit) return refuse(SArtOfWarDecomposeCode::FAIL_IN_LEVEL);

    SArtOfWarDecomposeResponse answer;
    answer.removeId = book->id;
    // Drawn once and kept in the answer, so the client is told the same amount that is granted.
    answer.amount = player.server().dice.between(options.decomposeAmountMin, options.decomposeAmountMax);
    player.removeCard(book->id);
    player.grant(thing(Constant::CARD_TYPE_ITEM, bookRules().exchangeArtOfWarBookMaterial, answer.amount));
    player.send(answer);
}

SExchangeWarBookResponse onExchangeLetters(Player& player, const CExchangeWarBookRequest& request) {
    SExchangeWarBookResponse answer;
    const auto offer = bookRules().readExchangeData(request.exchangeID);
    // An offer without a reward is turned down before paying, so no materials are taken for it.
    if (!offer || !offer->reward) {
        answer.status = answer.FAIL_INTERNAL_SERVER_ERROR;
    } else if (!player.pay(offer->materials)) {
        answer.status = answer.FAIL_NOT_ENOUGH_MATERIALS;
    } else {
        Granted granted = player.grant(*offer->reward);
        player.drawTeamProperties(granted);
        answer.exchangeDataId = request.exchangeID;
        answer.awarduuids = granted.cardIds;
        answer.adTeamProperty = granted.bookTeamProperties;
    }
    return answer;
}

}  // namespace

SANDBOX_FEATURE(Books, handlers) {
    // Just the function is passed, so the request type in its signature is what can tie it to a
    // message.
    handlers.on(&onPractise);
    handlers.on(&onPractiseSeries);
    handlers.on(&onEquipBook);
    handlers.on(&onLevelUpBook);
    handlers.on(&onCrazyLevelUp);
    handlers.on(&onFuseBooks);
    handlers.on(&onSellBooks);
    handlers.on(&onDecomposeBook);
    handlers.on(&onExchangeLetters);
}

}  // namespace sandbox
