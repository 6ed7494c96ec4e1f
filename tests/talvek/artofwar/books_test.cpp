#include <gmock/gmock.h>

#include "sandbox/design_data.h"
#include "talvek/artofwar/art_of_war_module.h"
#include "talvek/artofwar/book_rules.h"
#include "talvek/game/constant.h"
#include "talvek/msg/art_of_war.h"
#include "talvek/msg/battle_array.h"
#include "talvek/ui/artofwar/art_of_war_practice.h"
#include "talvek/ui/artofwar/book_stats_data.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// The practice player carries b1 in slot 0. Spare: b3 (white), b2 (green), b5 (blue), b4 (purple).
struct BooksTest : tests::GameTest {
    void openWheel() {
        start();
        play("tap PanelHome.btnHeroSkill");
    }
    static std::vector<std::string> idsOf(const BookRules::Books& books) {
        std::vector<std::string> ids;
        for (const auto& book : books) ids.push_back(book.id);
        return ids;
    }
};

TEST(PracticeWheel, ABorderBelongsToTheSectorBeforeIt) {
    for (const auto& [degrees, level] :
         {std::pair{0.0, 1}, {18, 1}, {18.1, 2}, {90, 2}, {162, 3}, {234, 4}, {306, 5}, {306.1, 1}})
        EXPECT_EQ(ArtOfWarPractice::levelAt(degrees), level) << degrees;
}

TEST_F(BooksTest, ListsAndPicksLeaveOutWhatIsCarried) {
    start();
    EXPECT_THAT(idsOf(BookRules::getBookList()), ElementsAre("b1", "b4", "b5", "b2", "b3"));
    EXPECT_THAT(idsOf(BookRules::spareBooks()), ElementsAre("b3", "b2", "b5", "b4"));
    EXPECT_THAT(idsOf(BookRules::automaticPick(*user().readArtOfWarBook("b2")).value()),
                ElementsAre("b3", "b5"));
    ++user().readArtOfWarBook("b2")->experience;
    EXPECT_THAT(BookRules::oneClickSale(), ElementsAre("b3", "b5"));
    --user().readArtOfWarBook("b2")->experience;
}

TEST_F(BooksTest, TheExchangeAsksWithTheWholePriceAndTheGoods) {
    start();
    for (const auto& [id, offer] : ArtOfWarManager::instance().exchangeData) {
        const std::string& question = offer->materials.at(0)->description;
        for (const auto& price : offer->materials)
            EXPECT_THAT(question, HasSubstr(std::to_string(price->amountMax) + " ")) << id;
        const bool isBook = offer->reward->type == Constant::CARD_TYPE_ARTOFWAR_BOOK;
        EXPECT_THAT(question, HasSubstr("for " + (isBook ? offer->reward->readShareCardData().name
                                                         : std::to_string(offer->reward->amountMax))))
            << id;
    }
}

TEST_F(BooksTest, RatesAreCutWithoutBinaryNoise) {
    start();
    const auto changes = bookStatChanges({{Constant::PROP_HP, -500},
                                          {Constant::PROP_HIT_RATE, 0.15 - 0.05},
                                          {Constant::PROP_ATTACK_MAGICAL, 0.5}});
    ASSERT_EQ(changes.size(), 2u);
    EXPECT_EQ(changes[0].magnitude(), "10%");
    EXPECT_EQ(changes[1].magnitude(), "500");
    ArtOfWarUiData before, after;
    before.hitRate = 0.001;
    after.hitRate = 0.041;
    EXPECT_EQ(bookStats(after, StatWording::levelUp).at(0).gainOver(before), "+4%");
}

TEST_F(BooksTest, TheWheelTurnsAgainAfterADarkSectorARefusalAndACutLink) {
    openWheel();
    SArtOfWarMakeResponse refusal;
    refusal.status = SArtOfWarMakeResponse::FAIL_ENERGY_NOT_ENOUGH;
    answerNext<CArtOfWarMakeRequest>(refusal);
    play("tap 100 450\n tap firstLevel\n step 500");
    holdAnswers();
    play("tap firstLevel\n step 100");
    cutLink();
    releaseAnswers();
    play("step 1000\n yes\n step 3000\n tap firstLevel\n step 3000");
    EXPECT_EQ(requestCount<CArtOfWarMakeRequest>(), 3);
}

TEST_F(BooksTest, OnlyATapOnASectorPractises) {
    player().artOfWarMakes = {true, true, true, true, true};
    openWheel();
    play("step 500");
    driver().drag(driver().middleOf("practice.practice4"), driver().middleOf("practice.practice5"), 400);
    const auto count = driver().middleOf("artofwar_book_num");
    driver().tap(stage::Point{count.x, count.y - 8});
    EXPECT_EQ(requestCount<CArtOfWarMakeRequest>(), 0);
}

TEST_F(BooksTest, TheWheelShowsWhatEnergyComesBack) {
    openWheel();
    play("step 500\n expect userHave 84/");
    passHours(1);
    play("step 1000\n expect userHave " + std::to_string(user().energy()) + "/");
    EXPECT_GT(user().energy(), 84);
}

TEST_F(BooksTest, ASeriesIsCountedDownFromWhatThePlayerHad) {
    openWheel();
    const int before = user().money();
    play("tap btn_all_pratice\n step 3000");
    const int shown = std::stoi(driver().text("userHave.money"));
    EXPECT_LT(shown, before);
    EXPECT_GT(shown, user().money());
    play("step 40000\n expect userHave.money " + std::to_string(user().money()));
}

TEST_F(BooksTest, ABookGrowsOnItsPageOnceTheClientIsBackOnline) {
    openWheel();
    play(
        "tap BtnArtOfWarBookRoom\n step 600\n tap ArtOfWarBookItem#2\n step 500\n tap btn_lvup_book\n tap "
        "auto_select_card_btn");
    const std::string level = driver().text("ArtOfWarLvup.cur_level");
    cutLink();
    play("tap confirm_btn\n step 2000");
    EXPECT_EQ(user().userArtOfWarBooks.size(), 2u);
    EXPECT_GT(driver().text("ArtOfWarLvup.cur_level"), level);
    EXPECT_FALSE(isEnabled("ArtOfWarLvup.confirm_btn"));
}

TEST_F(BooksTest, AFullGrownBookEatsNoMore) {
    sandbox::loadDesignData();
    const auto design = ArtOfWarManager::instance().readArtOfWarData("book02");
    auto& book = *player().userArtOfWarBooks.at("b2");
    book.level = design->getMaxLevel() - 1;
    book.experience = design->expAtEndOf(book.level) - 1;
    start();
    play(
        "tap PanelHome.btnHeroSkill\n tap BtnArtOfWarBookRoom\n step 600\n tap ArtOfWarBookItem#4\n"
        "step 500\n tap btn_lvup_book\n tap btn_crazy\n yes\n step 1000");
    EXPECT_FALSE(user().readArtOfWarBook("b3"));
    EXPECT_TRUE(user().readArtOfWarBook("b5"));
}

TEST_F(BooksTest, ASeriesTellsAtItsEndWhatStoppedIt) {
    player().money = 5000;
    openWheel();
    play(
        "tap btn_all_pratice\n step 300\n absent PanelCommonConfirm\n step 5000\n dialog Insufficient copper "
        "coin\n yes");
    play("step 500\n tap firstLevel\n dialog Insufficient copper coin");
    EXPECT_EQ(requestCount<CArtOfWarMakeRequest>(), 0);
}

TEST_F(BooksTest, AFullBagIsSoldFromTheWheel) {
    start();
    play("gm give 25 book01\n relogin\n tap PanelHome.btnHeroSkill\n tap firstLevel\n dialog upper limit");
    play(
        "tap PanelCommonConfirm.BtnSell\n dialog one-click\n step 500\n tap BtnAllSell\n dialog Sell?\n "
        "yes\n dialog Sale successful");
    play("expect artofwar_book_num 2/30");
}

TEST_F(BooksTest, ALateAnswerIsAppliedAndOpensNothing) {
    openWheel();
    holdAnswers();
    play("tap btn_all_pratice\n step 100");
    UIMain::instance().showPanel(UiConstant::PANEL_HOME);
    releaseAnswers();
    play("step 2000");
    EXPECT_EQ(UIMain::instance().currentPanel(), UiConstant::PANEL_HOME);
    EXPECT_LT(user().money(), 850000);
}

TEST_F(BooksTest, ABookOnAnEmptySlotRaisesThePowerAtHome) {
    start();
    const auto power = [&] {
        play("step 2000");
        return std::stoi(driver().text("PanelHome.fight_num"));
    };
    const int before = power();
    play(
        "tap PanelHome.btnHeroSkill\n tap BtnArtOfWarBookRoom\n step 600\n tap ArtOfWarBookItem#2\n step "
        "500\n"
        "tap btn_dress_book\n step 500\n tap ArtOfWarChangeHeroItem#1\n gone ArtOfWarChangeHeroItem\n"
        "tap ArtOfWarBookDetail.btn_back\n tap ArtOfWarBookRoom.BtnBack\n tap ArtOfWarPractice.BtnBack");
    const int after = power();
    EXPECT_GT(after, before);
    logInAgain();
    EXPECT_EQ(power(), after);
}

TEST_F(BooksTest, APartnerBelowTheLevelThatTheNoticeNamesIsNotOffered) {
    playAs("master");
    player().userArtOfWarBooks.at("k8")->level = 19;
    start();
    play(
        "tap PanelHome.btnHeroSkill\n tap BtnArtOfWarBookRoom\n step 600\n tap ArtOfWarBookItem#6\n step "
        "500\n"
        "tap btn_artofwar_book_compose\n tap partner.mouse_mc\n dialog No qualified\n dialog 20 Lvl.");
}

TEST_F(BooksTest, ABookThatOnlyAFormationAtRestUsesCanBeDecomposed) {
    player().battleArrayData.resize(5);
    auto& resting = player().battleArrayData[1] = std::make_shared<SBattleArrayInfo>();
    resting->artOfWarBookSlots = {"", "", "b5", "", ""};
    start();
    play(
        "tap PanelHome.btnHeroSkill\n tap BtnArtOfWarBookRoom\n step 600\n tap ArtOfWarBookItem#3\n step "
        "500\n"
        "tap btn_artofwar_book_decompose\n dialog Decompose\n yes\n dialog U get");
    EXPECT_FALSE(user().readArtOfWarBook("b5"));
}

TEST_F(BooksTest, CarriedBooksAreSwappedAfterAQuestionAndLeadBackToTheHero) {
    playAs("master");
    start();
    const auto carried =
        std::make_shared<ArtOfWarUiData>(user().readArtOfWarBook("k1")->readArtOfWarUiData());
    ArtOfWarModule::instance().showArtOfWarInSlotDetail(carried, 1);
    play(
        "tap btn_change\n step 600\n tap ArtOfWarBookItem#1\n dialog exchange war books\n yes\n wait "
        "PanelHeroDetail");
    EXPECT_EQ(user().readBookBattleIndex("k2"), 1);
    EXPECT_EQ(user().readBookBattleIndex("k1"), 2);
}

}  // namespace
}  // namespace talvek
