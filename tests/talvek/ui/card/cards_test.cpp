/*
 * Fills cards from data structs and checks what then hangs in their named holders, mostly by
 * counting the images below them. Several tests fill the same card or sheet twice, because
 * whatever the first data left behind has to be gone. Pictures and closing sheets need driver
 * steps, and witnesses record when their callbacks arrive.
 */
#include "stage/image.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/card/card_prop_detail.h"
#include "talvek/ui/card/card_prop_info_data.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/home/home_card.h"
#include "tests/support/ui_world.h"

namespace talvek {
namespace {

struct CardsTest : testing::Test {
    tests::UiWorld ui;

    // Counts the node itself and everything below it, hidden or not, so a holder whose old
    // pictures were merely hidden isn't taken for empty.
    static size_t pictures(const stage::Node& node) {
        size_t count = dynamic_cast<const stage::Image*>(&node) ? 1 : 0;
        for (const auto& child : node.children()) count += pictures(*child);
        return count;
    }
    static size_t in(const stage::Node& card, const char* holder) { return pictures(card.child(holder)); }
};

TEST_F(CardsTest, HighLevelsCountInTwoStages) {
    struct Case {
        int level;
        size_t stars;
    };
    // Each ten levels give a star, and level 70 starts again from none: 69 gives 6, 70 gives 0,
    // and 120 gives (120 - 70) / 10 = 5. The stars end at 6, so 200 doesn't give 13.
    for (const auto& [level, count] :
         {Case{9, 0}, {10, 1}, {69, 6}, {70, 0}, {79, 0}, {80, 1}, {120, 5}, {200, 6}})
        EXPECT_EQ(CardUtil::getHighStrengthenStartList(level, 0, 14)->children().size(), count) << level;
    // A level below zero gives an empty list, not a null one.
    EXPECT_EQ(CardUtil::getStrengthenStartList(-1, 0, 14)->children().size(), 0u);
    EXPECT_TRUE(CardUtil::getStrengthenRound(12));
    // There is no round for 13, so callers have to test the result before using it.
    EXPECT_FALSE(CardUtil::getStrengthenRound(13));
    EXPECT_EQ(CardUtil::getQualityColor(4), 0xC068CFu);
    EXPECT_EQ(CardUtil::getQualityColor(7), 0u);
}

TEST_F(CardsTest, ASmallCardShowsOnlyTheNewThing) {
    const auto card = ui.add<SharePropsCard>("SharePropsCard");
    ShareCardData data;
    data.highStrengthenIsOpen = true;
    data.highStrengthenLv = 65;
    data.amount = 5;
    data.amountMin = 3;
    card->initByUiData(data, SharePropsCard::Amount::material);
    EXPECT_EQ(in(*card, "strengthenList"), 6u);
    EXPECT_EQ(in(*card, "highStrengthenBg"), 1u);
    // As material, the number puts amountMin before amount.
    EXPECT_EQ(card->child<ShareNumber>("num").number(), "3/5");
    EXPECT_FALSE(card->child("level").visible());

    // The same card is filled again: six stars have to become two and the background has to go,
    // which fails if the old pictures stay. An amount of 1 shows no number.
    data.highStrengthenLv = 0;
    data.strengthenLv = 2;
    data.amount = 1;
    card->initByUiData(data);
    EXPECT_EQ(in(*card, "strengthenList"), 2u);
    EXPECT_EQ(in(*card, "highStrengthenBg"), 0u);
    EXPECT_FALSE(card->child("num").visible());
}

TEST_F(CardsTest, ALargeCardTellsWhenItsPictureIsThere) {
    const auto card = ui.add<ShareCardLarge>("ShareCardLarge");
    tests::Witness<int> witness;
    // Notes how many pictures cardPic holds at the moment of the call. A 1 proves that the picture
    // is in place before the callback runs, and that it is there only once.
    card->registerCompleteCallback(
        {&witness, "shown",
         [&](stage::Image&) { witness.told.emplace_back(int(card->child("cardPic").children().size())); }});
    ShareCardData armour;
    armour.type = 3;
    armour.profession = 2;
    card->initByUiData(armour);
    ui.driver.step(100);
    EXPECT_EQ(witness.told, (std::vector<std::tuple<int>>{{1}}));
    EXPECT_EQ(in(*card, "equip_type"), 1u);
    EXPECT_EQ(in(*card, "proBg"), 0u);

    card->initByUiData(armour);  // its picture is there already
    EXPECT_EQ(witness.times(), 2u);

    // The first of two quick changes never shows.
    ShareCardData other = armour;
    for (const char* art : {"armour03", "armour04"}) {
        other.commonResID = art;
        card->initByUiData(other);
    }
    // No step came between the two fills, so together they may add just one call, from 2 to 3, and
    // armour04 has to be the picture that stays.
    ui.driver.step(100);
    EXPECT_EQ(witness.times(), 3u);
    const auto shown = std::dynamic_pointer_cast<stage::Image>(card->child("cardPic").children()[0]);
    EXPECT_EQ(shown->picture()->name(), "art_assets/cards/weapon/armour04.svg");
}

TEST_F(CardsTest, ASheetStaysWhenTheOneBeforeWasStillClosing) {
    const auto overlay = ui.add<CardPropDetail>("CardPropDetail");
    tests::Witness<> closed;
    overlay->registerStopCallback(closed.callback());
    const auto open = [&] {
        overlay->initData(std::make_shared<CardPropInfoData>(), nullptr);
        overlay->show();
    };
    open();
    ui.driver.step(1000);
    // The tap starts the closing and the sheet is opened again before any time passes. The end of
    // that closing must neither hide the new sheet nor call the stop callback.
    ui.driver.tap("CardPropDetail");
    open();
    ui.driver.step(1000);
    EXPECT_TRUE(overlay->visible());
    EXPECT_EQ(closed.times(), 0u);

    ui.driver.tap("CardPropDetail");
    ui.driver.step(1000);
    EXPECT_FALSE(overlay->visible());
    EXPECT_EQ(closed.times(), 1u);
}

TEST_F(CardsTest, AHeroNobodyKnowsStillHasACard) {
    const auto card = ui.add<HomeCard>("HomeCard");
    // The data is left at its defaults and names no hero, yet each holder below needs exactly one
    // picture.
    card->initByHeroUiData(HeroUiData());
    for (const char* holder : {"cardHeroPic", "cardKingdom", "cardRankBg", "proBg", "proIcon"})
        EXPECT_EQ(in(*card, holder), 1u) << holder;
    EXPECT_EQ(card->child<ShareNumber>("lvTextInput").number(), "0");
    EXPECT_FALSE(card->find("cardHPBar"));
}

}  // namespace
}  // namespace talvek
