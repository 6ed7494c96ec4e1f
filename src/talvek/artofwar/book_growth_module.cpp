/*
 * Lets a book of the player swallow others to gain levels, or fuse with a partner into a new one.
 * The clicks find the book in User by its id, then either show lists and previews made by
 * BookRules or send a request; the player's data stays as it is until the server answers. Both
 * kinds of level-up end in applyLevelUp. A fuse ends in fuseResponse, which pays, removes the two
 * books, grants the new one and hands it the main book's places, in that order, because each step
 * reads what the earlier ones left.
 */
#include <algorithm>

#include "talvek/artofwar/art_of_war_module.h"
#include "talvek/artofwar/book_rules.h"
#include "talvek/battlearray/battle_array_data.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/game/reward_grant.h"
#include "talvek/msg/art_of_war.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/artofwar/art_of_war_lvup.h"
#include "talvek/ui/artofwar/panel_art_of_war.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

// Lists the partners the book's rule accepts, for a player who owns none that fits. Two designs
// named A and B give the opening text, then A and B in brackets with the joining word between
// them. A book without a rule gets the opening text alone.
std::string missingPartnerText(const UserArtOfWarBook& book) {
    const auto& texts = StringTable::inst();
    std::string text = texts.getStr(StringTable::ARTOFWAR_BOOK_SELECT_BOOK_RESPONSE);
    const auto rule = BookRules::fuseRule(book);
    if (!rule) return text;
    std::vector<std::string> names;
    for (const auto& [designId, need] : rule->fuseNeedBookIds) {
        const auto design = ArtOfWarManager::instance().readArtOfWarData(designId);
        // Several designs can share a name, and the player should read it once. Since names is
        // filled only after this check, its being empty also tells that no joining word is due
        // yet.
        if (!design || std::ranges::count(names, design->artOfWarName) > 0) continue;
        if (!names.empty()) text += "或者";  // in every language
        names.push_back(design->artOfWarName);
        text +=
            "【" + texts.getStr(StringTable::ARTOFWAR_BOOK_TIPS01, {{"[$bookName]", names.back()}}) + "】";
    }
    return text;
}

}  // namespace

// ---------------------------------------------------------------- level-up

void ArtOfWarModule::onClickLvUp(const ArtOfWarEvent& event) {
    if (const auto book = User::instance().readArtOfWarBook(event.bookId))
        showScreen().showArtOfWarLvup().showPanelSelectBook(book->readArtOfWarUiData());
}

void ArtOfWarModule::onSelectBooks(const ArtOfWarEvent& event) {
    // The list leaves out the book itself and those standing in a formation. The experience still
    // missing to the last level goes along with it.
    if (const auto book = User::instance().readArtOfWarBook(event.bookId))
        showScreen().showPanelSwallowCardList(book->id, BookRules::spareBooks(book->id),
                                              BookRules::expToMaximum(*book));
}

void ArtOfWarModule::onClickAutoSelect(const ArtOfWarEvent& event) {
    const auto book = User::instance().readArtOfWarBook(event.bookId);
    // Without a pick, because the design is unknown or no spare book is of low enough quality, the
    // page stays as it was. A pick is only shown with its preview; the request waits for
    // onClickLevelUp.
    if (const auto picked = book ? BookRules::automaticPick(*book) : std::nullopt)
        showScreen().showArtOfWarLvup().showSwallowCardInfo(*picked,
                                                            BookRules::afterSwallowing(*book, *picked));
}

void ArtOfWarModule::onSelectLevelUpBooks(const ArtOfWarSelectCardEvent& event) {
    const auto book = User::instance().readArtOfWarBook(event.bookId);
    if (!book) return;
    BookRules::Books picked;
    for (const auto& id : event.bookIdList) {
        // Ids that no longer lead to a book are dropped, so the preview counts only what the
        // player still has. If none is left, it shows the book with its own experience.
        if (const auto food = User::instance().readArtOfWarBook(id))
            picked.push_back(food->readArtOfWarUiData());
    }
    showScreen().showArtOfWarLvup().showSwallowCardInfo(picked, BookRules::afterSwallowing(*book, picked));
}

void ArtOfWarModule::onClickLevelUp(const ArtOfWarSelectCardEvent& event) {
    const User& user = User::instance();
    const auto& ids = event.bookIdList;
    // A book must not swallow itself, and each id must still belong to the player, as the
    // selection may be older than the last change to the books.
    const auto isFood = [&](const std::string& id) {
        return id != event.bookId && user.readArtOfWarBook(id);
    };
    if (!user.readArtOfWarBook(event.bookId) || ids.empty() || ids.size() > ArtOfWarData::SWALLOW_CARD_NUM ||
        !std::ranges::all_of(ids, isFood))
        return Utility::debug(*this, "The picked books can't be swallowed by " + event.bookId);
    CUpLevelArtOfWarRequest request;
    request.uuId = event.bookId;
    request.artOfWarBooks = ids;
    NetMessageHelper::sendMsg(request);
}

void ArtOfWarModule::onLevelUpResponse(const SUpLevelArtOfWarResponse& answer) {
    if (answer.status != SUpLevelArtOfWarResponse::LEVEL_UP_SUCCESS)
        return logRefusal("level up", answer.status);
    // lvCurr and expCurr are the new totals, not gains, so they replace the book's values.
    applyLevelUp(answer.uuid, answer.lvCurr, answer.expCurr, answer.removeList);
}

void ArtOfWarModule::onClickSelectAllLvup(const ArtOfWarEvent& event) {
    CCrazyLevelUpRequest request;
    request.uuid = event.bookId;
    auto question = ConfirmUiData::ofTexts(StringTable::ARTOFWAR_BOOK_CRAZY_LEVEL_UP_TITLE,
                                           StringTable::ARTOFWAR_BOOK_CRAZY_LEVEL_UP_STR);
    // The request is captured by value, because the player answers the question after this method
    // has returned.
    setAnswers(question, [request] { NetMessageHelper::sendMsg(request); }, Decline::cancel);
    ConfirmModule::instance().showConfirmBtnPanel(question);
}

void ArtOfWarModule::crazyLevelUp(const SCrazyLevelUpResponse& answer) {
    if (answer.uuids.empty())
        ConfirmModule::instance().showConfirmBtnPanel(
            withBackButton(ConfirmUiData::ofTexts(StringTable::ARTOFWAR_BOOK_CRAZY_LEVEL_UP_TITLE,
                                                  StringTable::ARTOFWAR_BOOK_CRAZY_LEVEL_UP_ERROR)));
    if (answer.status != SCrazyLevelUpResponse::LEVEL_UP_SUCCESS)
        return logRefusal("level up", answer.status);
    // The request named only the growing book, so the swallowed ones are known from this answer
    // alone.
    applyLevelUp(answer.uuid, answer.curLev, answer.curExp, answer.uuids);
}

void ArtOfWarModule::applyLevelUp(const std::string& bookId, std::int32_t level, std::int32_t experience,
                                  const std::vector<std::string>& swallowed) {
    const auto book = User::instance().readArtOfWarBook(bookId);
    if (!book) return Utility::debug(*this, "A level-up of an unknown book: " + bookId);
    book->level = boundedCount(level);
    book->experience = std::max(experience, 0);
    for (const auto& id : swallowed) User::instance().removeBooks(id);
    // screen() rather than showScreen(): an answer that arrives after the player has left must not
    // open the screen again. The page itself can be closed too, hence the second null check.
    if (const auto page = screen() ? screen()->artOfWarLvup() : nullptr)
        page->afterLvupData(book->readArtOfWarUiData());
}

// ---------------------------------------------------------------- fusing

void ArtOfWarModule::takeBookPlaces(const std::string& oldId,
                                    const std::shared_ptr<UserArtOfWarBook>& newBook) {
    User& user = User::instance();
    // Formations hold the book's id, so a place is emptied with an empty text.
    for (const auto& place : user.readBookInAllSlot(oldId))
        user.battleArrayData[std::size_t(place.battleArray)]->artOfWarBookSlots[std::size_t(place.slot)] =
            newBook ? newBook->id : "";
    // The lineup holds the book itself instead of its id, and a null pointer empties the slot. A
    // negative index means that the old book wasn't in the lineup.
    if (const std::int32_t slot = user.readBookBattleIndex(oldId); slot >= 0)
        user.userBookInfos[std::size_t(slot)] = newBook;
}

void ArtOfWarModule::onClickArtOfWarCompose(const ArtOfWarEvent& event) {
    // No partner is chosen yet, so the preview has the main book and the costs but no result.
    if (const auto book = User::instance().readArtOfWarBook(event.bookId))
        showScreen().showBookCompose(BookRules::fusePreview(*book, nullptr));
}

void ArtOfWarModule::onClickSelectComposeArtOfWar(const ArtOfWarEvent& event) {
    const auto book = User::instance().readArtOfWarBook(event.bookId);
    if (!book) return;
    // A list opens only if there is something to choose; otherwise a notice names the books that
    // would fit.
    if (auto partners = BookRules::fusePartners(*book); !partners.empty())
        return showScreen().showPartnerList(book->id, std::move(partners));
    ConfirmUiData notice;
    notice.titleStr = StringTable::inst().getStr(StringTable::ARTOFWAR_BOOK_FUSE_TITLE);
    notice.txt01 = missingPartnerText(*book);
    notice.txt02 = StringTable::inst().getStr(StringTable::ARTOFWAR_BOOK_TIPS02);
    ConfirmModule::instance().showConfirmPanel(withBackButton(notice));
}

void ArtOfWarModule::onClickConfrimSelectComposeArtOfWar(const ArtOfWarSelectCardEvent& event) {
    const User& user = User::instance();
    // If the chosen partner has gone meanwhile, the pointer is null and the preview falls back to
    // the one without a partner.
    if (const auto book = user.readArtOfWarBook(event.bookId))
        showScreen().showBookCompose(
            BookRules::fusePreview(*book, user.readArtOfWarBook(event.bookIdList.at(0)).get()));
}

void ArtOfWarModule::onClickComposeBookBtn(const ArtOfWarSelectCardEvent& event) {
    CArtOfWarBookFuseRequest request;
    request.mBookId = event.bookId;
    request.cBookId = event.bookIdList.at(0);
    // An empty text means that nothing stands in the way. Otherwise it names the message for the
    // player, and no request is sent.
    const std::string_view obstacle = BookRules::fuseObstacle(request.mBookId, request.cBookId);
    if (obstacle.empty()) return NetMessageHelper::sendMsg(request);
    ConfirmModule::instance().showConfirmPanel(
        withBackButton(ConfirmUiData::ofTexts(StringTable::ARTOFWAR_BOOK_FUSE_TITLE, obstacle)));
}

void ArtOfWarModule::fuseResponse(const SArtOfWarBookFuseResponse& answer) {
    if (answer.status != SArtOfWarBookFuseResponse::FUSE_SUCCESS) return logRefusal("fuse", answer.status);
    User& user = User::instance();
    const auto book = user.readArtOfWarBook(answer.mBookId), partner = user.readArtOfWarBook(answer.cBookId);
    // The lookup needs both old books, so it has to come before their removal. It gives null if
    // either is unknown or the partner's design isn't among those the main book accepts.
    const auto result = book && partner ? BookRules::fuseRule(*book, *partner) : nullptr;
    if (!result || !result->newBoookData)
        return Utility::debug(*this, "A fuse of unknown books: " + answer.mBookId);

    // This can't be null here: the result above was found through the same rule.
    const auto rule = BookRules::fuseRule(*book);
    for (const auto& line : rule->fuseConsumeData) {
        if (line)
            user.consume(lookUp(answer.removeBookuuId, line->rewardID), *line, -1,
                         Constant::CHANGE_CASH_TYPE_ARTOFWAR_FUSE);
    }
    // The two shared pointers keep the removed books alive, so book->id can still be read for the
    // places below.
    user.removeBooks(book->id);
    user.removeBooks(partner->id);

    std::shared_ptr<UserArtOfWarBook> heir;
    if (answer.newBookInfo) {
        // The grant comes first because the loop looks the new books up in User by these ids.
        RewardGrant().add(result->newBoookData, answer.newBookInfo->uuidlist);
        for (const auto& uuid : answer.newBookInfo->uuidlist) {
            const auto made = user.readArtOfWarBook(uuid);
            const auto design = made ? made->readDesignData() : nullptr;
            if (!design) continue;
            made->teamProperties = answer.newBookTeamPro;
            made->level = boundedCount(answer.newBookLeve);
            // The answer has no experience: the book stands at the beginning of its level.
            const auto below = made->level > design->initLevel ? design->readLevel(made->level - 1) : nullptr;
            // Experience counts on through all levels, so a level begins where the one below ends:
            // a book made at level 5 gets the maxExperience of level 4. At its design's initLevel
            // it keeps the experience it was granted with.
            if (below) made->experience = below->maxExperience;
            if (!heir) heir = made;
        }
    }
    // Only the main book's places are handed on, as fuseObstacle refuses a partner that stands in
    // a formation. Without an heir they become empty.
    takeBookPlaces(book->id, heir);
    // The answer carries the final amounts. Set after the consumption above, they overrule
    // whatever was reckoned here.
    user.setCash(answer.cash, Constant::CHANGE_CASH_TYPE_BOOK_FUSE);
    user.setMoney(answer.money);
    showBookDetail(heir ? heir->id : "");
}

}  // namespace talvek
