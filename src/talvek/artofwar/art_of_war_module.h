#pragma once

#include <optional>

#include "talvek/core/system/module.h"

namespace talvek {

class ArtOfWarPractice;
class PanelArtOfWar;
class UserArtOfWarBook;
struct ArtOfWarEvent;
struct ArtOfWarLetterExchangeEvent;
struct ArtOfWarPracticeEvent;
struct ArtOfWarSelectCardEvent;
struct ArtOfWarUiData;
struct ConfirmUiData;
struct SArtOfWarBookFuseResponse;
struct SArtOfWarDecomposeCode;
struct SArtOfWarDecomposeResponse;
struct SArtOfWarMakeResponse;
struct SCrazyLevelUpResponse;
struct SEquipArtOfWarBookResponse;
struct SExchangeWarBookResponse;
struct SSellBookListResponse;
struct SSingleMakeResponse;
struct SUpLevelArtOfWarResponse;

// The art of war: the player practises to win books, gives them to the lineup's heroes, lets them swallow or
// fuse with each other, and turns the rest into money or letters. The server makes every draw; BookRules has
// the orders and previews. Most refusals of the server are only logged, since the screens don't offer what it
// would refuse.
class ArtOfWarModule : public Module {
  public:
    static ArtOfWarModule& instance();
    ArtOfWarModule();

    void showArtofWarPanel();     // where books are won
    void onUIClickArtOfWarBut();  // the book room
    void onUIClickSellBtn();      // asks how to sell
    // The book of a slot of the lineup, or without one the books that could go there.
    void showArtOfWarInSlotDetail(const std::shared_ptr<ArtOfWarUiData>& book, std::int32_t slot);
    void refreshUserHave();  // money, gold and energy on the practice screen

  private:
    // ---- coming and going, and equipping: art_of_war_module.cpp
    static PanelArtOfWar& showScreen();
    static std::shared_ptr<PanelArtOfWar> screen();  // null while the player is elsewhere
    void closeScreen();
    void onAnswerLost();
    void onBackHome();
    void onClickChangeLeaderSkill();
    void onClickBackHeroDetail();
    void onClickBook(const ArtOfWarEvent& event);
    void showBookDetail(const std::string& bookId);
    void onClickEquipArtOfWarBook(const ArtOfWarEvent& event);
    void onClickChangeBook(const ArtOfWarEvent& event);
    void onClickHeroEquipped(const ArtOfWarEvent& event);
    void onEquipWarBook(const SEquipArtOfWarBookResponse& answer);
    void logRefusal(std::string_view request, std::int32_t status) const;
    enum class Decline { cancel, back };
    void setAnswers(ConfirmUiData& question, std::function<void()> confirmed, Decline decline);
    ConfirmUiData withBackButton(ConfirmUiData dialog);

    // ---- practice_module.cpp
    static std::shared_ptr<ArtOfWarPractice> wheel();
    void showPractice();
    void refreshPractice();
    void endPractice();
    void onClickMakeBook(const ArtOfWarPracticeEvent& event);
    void makeResponse(const SArtOfWarMakeResponse& answer);
    void onClickSingleMake();
    void singleMakeResponse(const SSingleMakeResponse& answer);
    void onClickAllPracticeAniStop(const ArtOfWarPracticeEvent& event);

    // ---- level-up and fusing: book_growth_module.cpp
    void onClickLvUp(const ArtOfWarEvent& event);
    void onSelectBooks(const ArtOfWarEvent& event);
    void onClickAutoSelect(const ArtOfWarEvent& event);
    void onSelectLevelUpBooks(const ArtOfWarSelectCardEvent& event);
    void onClickLevelUp(const ArtOfWarSelectCardEvent& event);
    void onLevelUpResponse(const SUpLevelArtOfWarResponse& answer);
    void onClickSelectAllLvup(const ArtOfWarEvent& event);
    void crazyLevelUp(const SCrazyLevelUpResponse& answer);
    void applyLevelUp(const std::string& bookId, std::int32_t level, std::int32_t experience,
                      const std::vector<std::string>& swallowed);
    // The server doesn't push the formations of a book that has gone. Without a new one its places become
    // empty.
    static void takeBookPlaces(const std::string& oldId, const std::shared_ptr<UserArtOfWarBook>& newBook);
    void onClickArtOfWarCompose(const ArtOfWarEvent& event);
    void onClickSelectComposeArtOfWar(const ArtOfWarEvent& event);
    void onClickConfrimSelectComposeArtOfWar(const ArtOfWarSelectCardEvent& event);
    void onClickComposeBookBtn(const ArtOfWarSelectCardEvent& event);
    void fuseResponse(const SArtOfWarBookFuseResponse& answer);

    // ---- selling, decomposing and the exchange: book_trade_module.cpp
    void onUIClickAllSellBook();
    void showSellBookList();
    void onUIClickSellBut(const ArtOfWarSelectCardEvent& event);
    void confirmSale(const std::vector<std::string>& bookIds);
    void onSellResponse(const SSellBookListResponse& answer);
    void onClickArtOfWarDecomposition(const ArtOfWarEvent& event);
    void onArtOfWarDecomposeDecompose(const SArtOfWarDecomposeResponse& answer);
    void onArtOfWarDecomposeCode(const SArtOfWarDecomposeCode& answer);
    void showExchangeList();
    void onClickExchangeList(const ArtOfWarLetterExchangeEvent& event);
    void exchangeResponse(const SExchangeWarBookResponse& answer);

    std::int32_t singMakeStatus_ = 0;  // of the last one-key practice; told when its display ends
    // The slot of the lineup for which the hero detail has opened the books; equipping then leads back there.
    std::optional<std::int32_t> heroSlot_;
};

}  // namespace talvek
