/*
 * Drives the book screen: events from its panel become page changes or requests, and the user's
 * lineup changes only once the server has agreed. The constructor ties events, server messages and
 * user notices to their handlers. The panel is opened on demand and may be gone by the time an
 * answer comes, so answers update the data first and then look whether there is a page to renew.
 * The hero slot remembers that the player came from a hero's page, which decides where equipping a
 * book leads; entrances that don't belong to a hero reset it.
 */
#include "talvek/artofwar/art_of_war_module.h"

#include "stage/world.h"
#include "talvek/artofwar/book_rules.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/hero/hero_detail_module.h"
#include "talvek/home/home_module.h"
#include "talvek/msg/art_of_war.h"
#include "talvek/skill/leader_skill_module.h"
#include "talvek/skill/skill_data.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/artofwar/art_of_war_practice.h"
#include "talvek/ui/artofwar/panel_art_of_war.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(ArtOfWarModule)

namespace {

constexpr Screen<PanelArtOfWar> bookScreen(UiConstant::PANEL_ARTOFWAR);

}  // namespace

ArtOfWarModule::ArtOfWarModule() {
    using Panel = PanelArtOfWar;
    using Self = ArtOfWarModule;
    addCallback(Panel::EVENT_PRACTICE_BACK_HOME, &Self::onBackHome);
    addCallback(Panel::EVENT_CHANGE_LEADER_SKILL, &Self::onClickChangeLeaderSkill);
    addCallback(Panel::EVENT_BACK_HERO_DETAIL, &Self::onClickBackHeroDetail);
    addCallback(Panel::EVENT_BACK_PRACTICE, &Self::showPractice);
    addCallback(Panel::EVENT_BOOKROOM, &Self::onUIClickArtOfWarBut);
    addCallback(Panel::EVENT_BOOK_DETAIL, &Self::onClickBook);

    addCallback(Panel::EVENT_PRACTICE, &Self::onClickMakeBook);
    addCallback(MessageType::S_ARTOFWAR_MAKE_RESPONSE, &Self::makeResponse);
    addCallback(Panel::EVENT_PRACTICE_ANIMATION_STOP, &Self::refreshPractice);
    addCallback(Panel::EVENT_AUTO_PRACTICE, &Self::onClickSingleMake);
    addCallback(MessageType::S_SINGLE_MAKE_RESPONSE, &Self::singleMakeResponse);
    addCallback(Panel::EVENT_ALL_PRACTICE_ANIMATION_STOP, &Self::onClickAllPracticeAniStop);

    addCallback(Panel::EVENT_DETAIL_DRESS_BOOK, &Self::onClickEquipArtOfWarBook);
    addCallback(Panel::EVENT_CHANGE_BOOK, &Self::onClickChangeBook);
    addCallback(Panel::EVENT_CONFIRM_CHANGE_BOOK, &Self::onClickHeroEquipped);
    // Both pages confirm with a book and a slot, so one handler serves them, whichever way the
    // player came.
    addCallback(Panel::EVENT_HERO_DETAIL_CONFIRM_CHANGE_BOOK, &Self::onClickHeroEquipped);
    addCallback(MessageType::S_EQUIP_ARTOFWAR_BOOK_RESPONSE, &Self::onEquipWarBook);

    addCallback(Panel::EVENT_BOOKLVUP, &Self::onClickLvUp);
    addCallback(Panel::EVENT_SWALLOW_CARD, &Self::onSelectBooks);
    addCallback(Panel::EVENT_AUTO_SELECT_SWALLOW_CARD, &Self::onClickAutoSelect);
    addCallback(Panel::EVENT_CONFIRM_SWALLOW_CARD_SELECT, &Self::onSelectLevelUpBooks);
    addCallback(Panel::EVENT_CONFIRM_LVUP, &Self::onClickLevelUp);
    addCallback(MessageType::S_UP_LEVEL_ARTOFWAR_RESPONSE, &Self::onLevelUpResponse);
    addCallback(Panel::EVENT_ALL_SELECT_LVUP, &Self::onClickSelectAllLvup);
    addCallback(MessageType::S_CRAZY_LEVEL_UP_RESPONSE, &Self::crazyLevelUp);

    addCallback(Panel::EVENT_COMPOSE, &Self::onClickArtOfWarCompose);
    addCallback(Panel::EVENT_SELECT_COMPOSE_BOOK, &Self::onClickSelectComposeArtOfWar);
    addCallback(Panel::EVENT_CONFIRM_SELECT_COMPOSE_BOOK, &Self::onClickConfrimSelectComposeArtOfWar);
    addCallback(Panel::EVENT_COMPOSE_BOOK_BTN, &Self::onClickComposeBookBtn);
    addCallback(MessageType::S_BOOK_FUSE_RESPONSE, &Self::fuseResponse);

    addCallback(Panel::EVENT_SELL_BOOK_BTN, &Self::onUIClickSellBtn);
    addCallback(Panel::EVENT_CONFIRM_SELL_BOOK, &Self::onUIClickSellBut);
    addCallback(MessageType::S_SELL_ARTOFWAR_BOOK_RESPONSE, &Self::onSellResponse);
    addCallback(Panel::EVENT_DECOMPOSE, &Self::onClickArtOfWarDecomposition);
    addCallback(MessageType::S_ARTOFWAR_DECOMPOSE_RESPONSE, &Self::onArtOfWarDecomposeDecompose);
    addCallback(MessageType::S_ARTOFWAR_DECOMPOSE_CODE, &Self::onArtOfWarDecomposeCode);
    addCallback(Panel::EVENT_LETTER_EXCHANGE, &Self::showExchangeList);
    // Coming back from the exchange opens the book room anew, which also reads the books and
    // letters again.
    addCallback(Panel::EVENT_LETTER_EXCHANGE_BACK, &Self::onUIClickArtOfWarBut);
    addCallback(Panel::EVENT_CONFIRM_LETTER_EXCHANGE, &Self::onClickExchangeList);
    addCallback(MessageType::S_EXCHANGE_ARTBOOK_RESPONSE, &Self::exchangeResponse);
    auto& notices = stage::World::current().get<UserNotices>();
    notices.answerLost.add({this, &Self::onAnswerLost});
    notices.topBarChanged.add({this, &Self::refreshUserHave});
}

// ---------------------------------------------------------------- coming and going

std::shared_ptr<PanelArtOfWar> ArtOfWarModule::screen() {
    // Null when the panel isn't on show. Handlers that may run after the player has left have to
    // check this; those that answer a click can use showScreen instead.
    return bookScreen.ifShown();
}

// What an earlier visit has left, when a dialog or a new login took the player away, is dropped.
PanelArtOfWar& ArtOfWarModule::showScreen() {
    // Only a newly opened panel is cleared here. One already on show keeps its page, so callers
    // that need an empty one clear it themselves.
    if (!screen()) bookScreen.open().clearPanel();
    return *screen();
}

// The slot goes together with the panel; if it stayed, the next visit could be taken for one from
// a hero's page.
void ArtOfWarModule::closeScreen() {
    bookScreen.drop();
    heroSlot_.reset();
}

void ArtOfWarModule::showArtofWarPanel() {
    heroSlot_.reset();
    showScreen().clearPanel();
    showPractice();
}

void ArtOfWarModule::onUIClickArtOfWarBut() {
    // From the book room a book is equipped for its own sake, so the answer must lead to the
    // book's detail and not to a hero.
    heroSlot_.reset();
    const auto letters = User::instance().readAmount(
        Constant::CARD_TYPE_ITEM, ArtOfWarManager::instance().exchangeArtOfWarBookMaterial);
    showScreen().showArtOfWarBookRoom(BookRules::getBookList(), letters);
}

void ArtOfWarModule::onClickBook(const ArtOfWarEvent& event) {
    showBookDetail(event.bookId);
}

void ArtOfWarModule::showBookDetail(const std::string& bookId) {
    // Makes this callable from server answers: when the player has left, the screen isn't opened
    // again.
    if (!screen()) return;
    auto books = BookRules::getBookList();
    // Without any book there is no detail to show, so the empty book room stands in.
    books.empty() ? onUIClickArtOfWarBut() : screen()->showBookDetail(std::move(books), bookId);
}

// A null book stands for an empty slot, for which the list of books to choose from is shown
// instead of a detail. The slot kept here lasts until the screen is closed or entered another way.
void ArtOfWarModule::showArtOfWarInSlotDetail(const std::shared_ptr<ArtOfWarUiData>& book,
                                              std::int32_t slot) {
    heroSlot_ = slot;
    auto& panel = showScreen();
    // Registers the hero's page as the way back from this screen, in place of wherever the player
    // would otherwise land.
    UIMain::instance().setWayBack(bookScreen.id(),
                                  {&HeroDetailModule::instance(), &HeroDetailModule::showAgain});
    book ? panel.showArtOfWarBookHeroDetail(*book, slot)
         : panel.showSlotBookList(BookRules::getBookList(), slot);
}

void ArtOfWarModule::onBackHome() {
    HomeModule::instance().goBack();
    heroSlot_.reset();
}

void ArtOfWarModule::onClickChangeLeaderSkill() {
    // Below the level limit the player stays on the practice page and only sees the animation that
    // names the level needed.
    const std::int32_t needLevel = LeaderSkillManager::instance().levelLimit;
    if (User::instance().level < needLevel)
        return showScreen().showArtOfWarPractice().showLeaderSkillOpenAni(needLevel);
    LeaderSkillModule::instance().showPanel();
    // The leader skills may come only with the server's answer. Until then the wheel stays, and works.
    if (!screen()) closeScreen();
}

void ArtOfWarModule::onClickBackHeroDetail() {
    // When there is no going back, the panel and the slot stay, so the page on show keeps working.
    if (UIMain::instance().back()) closeScreen();
}

// What was asked may have been carried out, so no page goes on with the books as they were before.
void ArtOfWarModule::onAnswerLost() {
    const auto panel = screen();
    if (!panel) return;
    // The practice page is renewed in place. Other pages are cleared and rebuilt from the user's
    // present data, as the slot's page when the visit began at a hero and as the book room
    // otherwise.
    if (panel->isShowingPractice()) return refreshPractice();
    panel->clearPanel();
    if (!heroSlot_) return onUIClickArtOfWarBut();
    // The slot may have become empty or hold another book by now, so it is looked up again; null
    // leads to the list of books.
    const auto& book = lookUp(User::instance().userBookInfos, *heroSlot_);
    showArtOfWarInSlotDetail(book ? std::make_shared<ArtOfWarUiData>(book->readArtOfWarUiData()) : nullptr,
                             *heroSlot_);
}

// ---------------------------------------------------------------- equipping

void ArtOfWarModule::onClickEquipArtOfWarBook(const ArtOfWarEvent& event) {
    // A book that the user no longer has is passed over without a word.
    if (const auto book = User::instance().readArtOfWarBook(event.bookId))
        showScreen().showArtOfWarInBattleList(BookRules::possibleWearers(*book), book->id);
}

void ArtOfWarModule::onClickChangeBook(const ArtOfWarEvent& event) {
    // The hero slot is left alone, so a change begun on a hero's page still ends there.
    showScreen().showSlotBookList(BookRules::getBookList(), event.artOfWarInSlot);
}

void ArtOfWarModule::onClickHeroEquipped(const ArtOfWarEvent& event) {
    const User& user = User::instance();
    if (!user.readArtOfWarBook(event.bookId)) return;
    CEquipArtOfWarBookRequest request;
    request.bookuuId = event.bookId;
    request.heroGrideIndex = event.artOfWarInSlot;
    // A swap needs a book in the target slot and the chosen book already in the lineup. Only then
    // is the player asked, since a second slot changes too; a loose book replaces a worn one at
    // once.
    const bool isSwap =
        lookUp(user.userBookInfos, event.artOfWarInSlot) && user.checkBookInSlot(event.bookId);
    if (!isSwap) return NetMessageHelper::sendMsg(request);
    auto question =
        ConfirmUiData::ofTexts(StringTable::ARTOFWAR_BOOK_EQUIP_TITLE, StringTable::ARTOFWAR_BOOK_EQUIP);
    // The request is captured by copy, because the answer comes after this method has returned.
    setAnswers(question, [request] { NetMessageHelper::sendMsg(request); }, Decline::cancel);
    ConfirmModule::instance().showConfirmPanel(question);
}

void ArtOfWarModule::onEquipWarBook(const SEquipArtOfWarBookResponse& answer) {
    if (answer.status != SEquipArtOfWarBookResponse::EQUIP_SUCCESS) return logRefusal("equip", answer.status);
    auto& lineup = User::instance().userBookInfos;
    const auto book = User::instance().readArtOfWarBook(answer.uuId);
    // Both are checked before anything is written, so an answer that doesn't fit the user's data
    // leaves the lineup as it was.
    if (!book || !findIn(lineup, answer.heroIndex))
        return Utility::debug(*this, "No such book or slot: " + answer.uuId);

    auto& target = lineup[std::size_t(answer.heroIndex)];
    // The old book must move before the target is overwritten, or it would be lost from the
    // lineup. With A in slot 2 and B in slot 0, equipping B in slot 2 puts A into slot 0. A loose
    // book has a negative index and moves nothing, and an empty target leaves the other slot
    // empty.
    if (const std::int32_t from = book->getBookIndex(lineup); from >= 0) lineup[std::size_t(from)] = target;
    target = book;

    // The lineup is already right at this point; what follows only concerns the pages.
    if (!screen()) return;
    if (heroSlot_) {
        // The hero's page comes up before this screen is closed, and closing also forgets the
        // slot.
        HeroDetailModule::instance().showInSlotHeroDetail(answer.heroIndex);
        return closeScreen();
    }
    // The choice of wearers is out of date now, so it closes before the detail is built from the
    // new lineup.
    screen()->closeArtOfWarInBattle();
    showBookDetail(book->id);
}

// ---------------------------------------------------------------- dialogs

void ArtOfWarModule::logRefusal(std::string_view request, std::int32_t status) const {
    // A refusal is only logged: the player sees no message from here, and neither page nor data
    // changes.
    Utility::debug(*this, "The server has refused to " + std::string(request) + ", with status " +
                              std::to_string(status));
}

void ArtOfWarModule::setAnswers(ConfirmUiData& question, std::function<void()> confirmed, Decline decline) {
    question.yesCallBack = {this, "confirm", std::move(confirmed)};
    // Declining itself does nothing. `decline` picks which of the two callbacks gets the empty
    // answer, and the other stays as the question had it.
    auto& declined = decline == Decline::cancel ? question.noCallBack : question.backCallBack;
    declined = {this, "decline", [] {}};
}

// Works on its own copy of the dialog, so the result has to be used; the argument of the caller
// doesn't change.
ConfirmUiData ArtOfWarModule::withBackButton(ConfirmUiData dialog) {
    dialog.backCallBack = {this, "back", [] {}};
    return dialog;
}

}  // namespace talvek
