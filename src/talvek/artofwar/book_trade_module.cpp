/*
 * Carries out three dealings in war books: selling them, taking one apart for letters, and
 * exchanging letters or other goods for a reward. Each runs in the same two halves. A click looks
 * up the book or offer, puts a question to the player and hands the dialog a request to send on
 * his consent. The server's answer then changes the User, after which the screen is refreshed and
 * a result dialog shown. Nothing is removed or paid in the first half, so a declined question or a
 * refused request leaves the player's goods as they were.
 */
#include <algorithm>

#include "talvek/artofwar/art_of_war_module.h"
#include "talvek/artofwar/book_rules.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/game/reward_grant.h"
#include "talvek/msg/art_of_war.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/artofwar/panel_art_of_war.h"
#include "talvek/user/user.h"

namespace talvek {

// ---------------------------------------------------------------- selling

void ArtOfWarModule::onUIClickSellBtn() {
    auto choice = ConfirmUiData::ofTexts(StringTable::ARTOFWAR_SELL_BOOK_TITLE,
                                         StringTable::ARTOFWAR_BOOK_SELL_ALL_CARD_STR);
    // Both ways of selling end in confirmSale: the first with the ids that BookRules picks, the
    // second with those the player marks in the list.
    choice.centerBtnAry = {{CommonConfirmBtn::BTN_ALL_SELL, {this, &ArtOfWarModule::onUIClickAllSellBook}},
                           {CommonConfirmBtn::BTN_AUTO_SELL, {this, &ArtOfWarModule::showSellBookList}}};
    ConfirmModule::instance().showConfirmBtnPanel(withBackButton(choice));
}

void ArtOfWarModule::onUIClickAllSellBook() {
    // An empty pick gets a notice of its own here, because confirmSale returns without a word when
    // it has nothing to sell.
    if (const auto ids = BookRules::oneClickSale(); !ids.empty()) return confirmSale(ids);
    ConfirmModule::instance().showConfirmPanel(withBackButton(ConfirmUiData::ofTexts(
        StringTable::ARTOFWAR_SELL_BOOK_TITLE, StringTable::ARTOFWAR_SELL_ALL_NO_CARD_INFO)));
}

void ArtOfWarModule::showSellBookList() {
    heroSlot_.reset();
    showScreen().showSellBookList(BookRules::spareBooks());
}

void ArtOfWarModule::onUIClickSellBut(const ArtOfWarSelectCardEvent& event) {
    confirmSale(event.bookIdList);
}

// Asks about these books and prepares the request. An id whose book or design can't be found is
// left out of the request, the price and the cards alike, so that the question shows just what
// will be sent.
void ArtOfWarModule::confirmSale(const std::vector<std::string>& bookIds) {
    CSellBookListRequest request;
    // Equal books share one card. Three books of one design at level 1 and a fourth at level 2
    // give two cards, with the amounts 3 and 1.
    std::map<std::pair<std::string, std::int32_t>, ShareCardData> cards;  // by design and level
    double price = 0;
    for (const auto& id : bookIds) {
        const auto book = User::instance().readArtOfWarBook(id);
        const auto design = book ? book->readDesignData() : nullptr;
        if (!design) continue;
        request.sellBooks.push_back(id);
        price += design->sellPrice;
        // A new card comes from readShareCardData with the amount 1, which already counts its
        // first book, so only the later ones add to it.
        const auto [card, isNew] = cards.try_emplace({book->dataId, book->level}, book->readShareCardData());
        if (!isNew) ++card->second.amount;
    }
    if (request.sellBooks.empty()) return;

    auto question = ConfirmUiData::ofTexts(StringTable::ARTOFWAR_SELL_BOOK_TITLE,
                                           StringTable::ARTOFWAR_SELL_BOOK_CONFRIM_STR);
    for (const auto& [kind, card] : cards) question.cardAry.push_back(card);
    question.txt02 = StringTable::inst().getStr(StringTable::CARDS_BAG_MSG_RECEIVE);
    question.money = toInteger(price);
    // The lambda holds a copy of the request, since the player answers long after this method has
    // returned.
    setAnswers(question, [request] { NetMessageHelper::sendMsg(request); }, Decline::back);
    ConfirmModule::instance().showConfirmPanel(question);
}

void ArtOfWarModule::onSellResponse(const SSellBookListResponse& answer) {
    if (answer.status != SSellBookListResponse::SUCCESS) return logRefusal("sell", answer.status);
    User& user = User::instance();
    auto result = ConfirmUiData::ofTexts(StringTable::ARTOFWAR_SELL_BOOK_TITLE,
                                         StringTable::ARTOFWAR_SELL_BOOK_SUCCESS);
    result.txt01 = joinWords({result.txt01, StringTable::inst().getStr(StringTable::CARDS_BAG_MSG_RECEIVE)});
    // The answer brings the new total, not the gain, so the gain has to be worked out before
    // setMoney overwrites the old sum. With 1200 before and 1500 in the answer the dialog shows
    // 300.
    result.money = toInteger(double(answer.money) - user.money());
    user.setMoney(answer.money);
    // Goes by the server's list of sold books, not by the ids that were asked for.
    for (const auto& id : answer.allSellBooks) user.removeBooks(id);

    // A practice page that is open stays and gets its book count refreshed; otherwise the book
    // page is shown again. With no screen open only the dialog appears.
    if (const auto panel = screen()) panel->isShowingPractice() ? refreshPractice() : onUIClickArtOfWarBut();
    ConfirmModule::instance().showConfirmPanel(result);
}

// ---------------------------------------------------------------- decomposing

void ArtOfWarModule::onClickArtOfWarDecomposition(const ArtOfWarEvent& event) {
    // The book may have left the bag since its page was drawn; then there is nothing to ask.
    const auto book = User::instance().readArtOfWarBook(event.bookId);
    if (!book) return;
    CArtOfWarDecomposeRequest request;
    request.artOfWarId = book->id;
    auto question = ConfirmUiData::ofTexts(StringTable::ARTOFWAR_DECOMPOSITION_TITLE,
                                           StringTable::ARTOFWAR_DECOMPOSTION_TIPS01);
    question.cardAry = {book->readShareCardData()};
    question.txt02 = StringTable::inst().getStr(StringTable::ARTOFWAR_DECOMPOSTION_TIPS02);
    setAnswers(question, [request] { NetMessageHelper::sendMsg(request); }, Decline::cancel);
    ConfirmModule::instance().showConfirmPanel(question);
}

void ArtOfWarModule::onArtOfWarDecomposeDecompose(const SArtOfWarDecomposeResponse& answer) {
    // The answer tells only how many letters there are, so the reward is put together here: an
    // item with the id that the manager holds for the exchange material. An amount of zero adds
    // nothing, but the book still goes.
    RewardData letters;
    letters.type = Constant::CARD_TYPE_ITEM;
    letters.rewardID = ArtOfWarManager::instance().exchangeArtOfWarBookMaterial;
    if (answer.amount > 0) User::instance().addRewardData(letters, answer.amount, {});
    User::instance().removeBooks(answer.removeId);
    takeBookPlaces(answer.removeId, nullptr);

    // The book's page goes at once, so that it is gone however the dialog is closed.
    if (screen()) onUIClickArtOfWarBut();
    ConfirmUiData result;
    result.titleStr = StringTable::inst().getStr(StringTable::ARTOFWAR_DECOMPOSITION_TITLE);
    result.txt01 = StringTable::inst().getStr(StringTable::ARTOFWAR_DECOMPOSTION_RESPONSE_TIPS02,
                                              {{"[$num]", answer.amount}});
    ConfirmModule::instance().showConfirmBtnPanel(result);
}

void ArtOfWarModule::onArtOfWarDecomposeCode(const SArtOfWarDecomposeCode& answer) {
    logRefusal("decompose", answer.code);
}

// ---------------------------------------------------------------- the letter exchange

void ArtOfWarModule::showExchangeList() {
    if (const auto panel = screen()) panel->showArtOfWarLetterExchange(BookRules::exchangeOffers());
}

void ArtOfWarModule::onClickExchangeList(const ArtOfWarLetterExchangeEvent& event) {
    // An id that belongs to no offer ends here, before any question.
    const auto offer = ArtOfWarManager::instance().readExchangeData(event.bonusId);
    if (!offer) return;
    CExchangeWarBookRequest request;
    request.exchangeID = event.bonusId;
    auto question = ConfirmUiData::ofTexts(StringTable::ARTOFWAR_BOOK_EXCHANGE_TITLE,
                                           StringTable::ARTOFWAR_BOOK_EXCHANGE_AFFIRM);
    // Only the first material is described. An offer without materials is asked about without this
    // text.
    if (const auto& first = lookUp(offer->materials, 0)) question.txt02 = first->description;
    setAnswers(question, [request] { NetMessageHelper::sendMsg(request); }, Decline::back);
    ConfirmModule::instance().showConfirmPanel(question);
}

void ArtOfWarModule::exchangeResponse(const SExchangeWarBookResponse& answer) {
    if (answer.status != SExchangeWarBookResponse::EXCHANGE_SUCCESS)
        return logRefusal("exchange", answer.status);
    const auto offer = ArtOfWarManager::instance().readExchangeData(answer.exchangeDataId);
    // Checked before anything is taken or granted, since both the price and the reward are read
    // from the offer.
    if (!offer || !offer->reward) return Utility::warn(*this, "An unknown offer: " + answer.exchangeDataId);

    User& user = User::instance();
    // The server names the used-up things by uuid, grouped by the id of the material, and each
    // material line takes the group that belongs to it.
    for (const auto& line : offer->materials) {
        if (line)
            user.consume(lookUp(answer.removeUuids, line->rewardID), *line, -1,
                         Constant::CHANGE_CASH_TYPE_ARTOFWAR_EXCHANGE);
    }
    // The grant comes before the loop below, which finds the new books in the user's bag by their
    // uuids and gives them the team properties that the server drew. A uuid that is no book is
    // passed over.
    RewardGrant().add(offer->reward, answer.awarduuids);
    for (const auto& uuid : answer.awarduuids) {
        if (const auto book = user.readArtOfWarBook(uuid))
            book->teamProperties = lookUp(answer.adTeamProperty, uuid);
    }

    // Drawn again only after the materials are gone, since the offers are ordered by what the
    // player has the letters for.
    showExchangeList();
    auto result = ConfirmUiData::ofTexts(StringTable::ARTOFWAR_BOOK_EXCHANGE_TITLE,
                                         StringTable::ARTOFWAR_BOOK_EXCHANGE_RESULT_SUCCESS);
    result.isReward = true;
    result.cardAry = {offer->reward->readShareCardData()};
    ConfirmModule::instance().showConfirmPanel(withBackButton(result));
}

}  // namespace talvek
