/*
 * Checks the card bag and the sale of heroes: which cards are offered and in what order, how a
 * sale is grouped and priced, and where the player lands afterwards. HeroSale is asked directly
 * for the rules, while taps and drags cover the list itself. Bags are filled before start(), so
 * that the client receives them with the login.
 */
#include <gmock/gmock.h>

#include "stage/sound.h"
#include "talvek/battlearray/battle_array_data.h"
#include "talvek/cardsbag/hero_sale.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/display/control/list_panel.h"
#include "talvek/msg/hero.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::ElementsAre;

struct CardsBagTest : tests::GameTest {
    // Removes every card that holds no slot in the lineup, so the cards a test adds are the only
    // ones that could be offered.
    void keepOnlyTheLineup() {
        std::erase_if(player().allheros,
                      [&](const auto& card) { return !std::ranges::count(player().heroSlots, card->id); });
    }
    // Counts the cards already there and tops them up to the given number. The levels run from 1
    // to 20 and start over: with 40 cards in the bag the next one gets level 1.
    void fillHeroBag(std::size_t heroes) {
        while (player().allheros.size() < heroes) addHero("wei01_01", 1 + int(player().allheros.size() % 20));
    }
    static std::vector<std::string> offered() {
        std::vector<std::string> ids;
        for (const auto& card : HeroSale::getSellHeroUiDataList()) ids.push_back(card.id);
        return ids;
    }
};

TEST_F(CardsBagTest, MoneyCardsAreOfferedFirstThenTheWeakestAndNobodyOfAnyFormation) {
    keepOnlyTheLineup();
    const std::string blue = addHero("wei04_03").id, older = addHero("wei01_01", 7).id,
                      young = addHero("wu02_01").id, cheap = addHero("money_01").id,
                      dear = addHero("money_03").id, resting = addHero("money_02").id;
    addHero("foe01_01");
    start();
    // A copy of the first formation with the money card in its first slot. Being in this second
    // formation is enough to keep the card off the list.
    auto second = std::make_shared<UserBattleArrayDData>(*user().battleArrayData.at(0));
    second->heroSlots.at(0) = resting;
    user().battleArrayData.push_back(second);

    // Money cards come first, the dearer one leading, and then the others from weak to strong. The
    // foe card isn't offered at all.
    EXPECT_THAT(offered(), ElementsAre(dear, cheap, young, older, blue));
    // Only the money cards count as spare; the ordinary ones are offered but not picked. Their
    // order doesn't matter here.
    EXPECT_THAT(HeroSale::spareHeroIds(), testing::UnorderedElementsAre(dear, cheap));
    user().battleArrayData.pop_back();
}

TEST_F(CardsBagTest, ALargeCardBelowAShortListDoesWhatItsRowDoes) {
    keepOnlyTheLineup();
    start();
    play("tap btnCardsBag\n step 2000");
    // The cards overlap, so this point tells whether the tap goes to the card that is meant.
    // Exactly one click may sound, and the detail page must belong to the second card.
    constexpr stage::Point edgeOfTheSecond{285, 600};  // in the shadow of the third
    driver().tap(edgeOfTheSecond);
    EXPECT_EQ(std::ranges::count(stage::Sound::playing(), "music/button_click.mp3"), 1);
    play("expect PanelHeroDetail Luo Kaiyan");
}

TEST_F(CardsBagTest, ASaleGroupsEqualCardsAndWarnsOfGuards) {
    std::vector<std::string> ids;
    for (const int level : {5, 7, 5, 5}) ids.push_back(addHero("wei01_01", level).id);
    start();
    const HeroSale sale(ids);
    ASSERT_EQ(sale.groups.size(), 2u);
    // The three cards of level 5 form one group although the level 7 card came between them, and
    // groups keep the order in which they first appear.
    EXPECT_EQ(sale.groups[0].amount, 3);
    EXPECT_EQ(sale.groups[1].level, 7);
    // The levels add up to 5 + 7 + 5 + 5 = 22, at 50 each.
    EXPECT_EQ(sale.money, 22 * 50);
    EXPECT_FALSE(sale.includesGuards);
    EXPECT_TRUE(HeroSale({"h2"}).includesGuards);
}

TEST_F(CardsBagTest, ARefusedOrEmptySaleChangesNothing) {
    start();
    SHeroSellCardResponse refusal;
    refusal.status = SHeroSellCardResponse::FAIL_SELL_HERO_OTHER_ERROR;
    answerNext<CHeroSellCard>(refusal);
    play(
        "tap btnCardsBag\n tap BtnSell\n step 600\n tap BtnAllSell\n dialog Would you sell\n yes\n gone "
        "PanelCommonConfirm");
    // Nothing is ticked this time. Confirming just returns to the list, so the refused sale
    // remains the only request.
    play(
        "tap BtnSell\n step 600\n tap BtnAutoSell\n step 800\n tap PickerPage.btn_confirm\n wait "
        "CardsBagHeroItem");
    EXPECT_EQ(requestCount<CHeroSellCard>(), 1);
    push(SHeroSellCardResponse());  // nothing waits for it
    EXPECT_TRUE(user().readHero("h10"));
}

TEST_F(CardsBagTest, WhatIsTickedOutlivesAnIdleCut) {
    start();
    play("tap btnCardsBag\n tap BtnSell\n step 600\n tap BtnAutoSell\n step 800\n tap HeroListItem#2");
    // The link goes after the ticks are made, so the sale has to pass through a new login without
    // losing them or being sent twice.
    cutLink();
    play("tap PickerPage.btn_confirm\n dialog Would you sell\n yes\n dialog Sale successful");
    EXPECT_EQ(requestCount<CHeroSellCard>(), 1);
}

TEST_F(CardsBagTest, ASaleFromAFullBagLeadsBackUnlessItWasGivenUp) {
    fillHeroBag(100);
    start();
    // A full bag blocks the fragment and offers a sale. This script is played twice, because the
    // way back depends on how the sale is left.
    const std::string sell =
        "tap FragmentItem#1\n step 600\n tap PanelCommonConfirm.BtnSell\n dialog useless\n";
    play("tap btnFragments\n step 800\n" + sell +
         "step 600\n tap BtnAutoSell\n step 800\n tap PickerPage.btn_back\n wait PanelFragment\n step 600");

    // Now the sale is given up at the first dialog. That must also forget the way back to the
    // fragments, so leaving the bag later leads home.
    play(sell +
         "step 600\n tap PanelCommonConfirm.BtnBack\n gone PanelCommonConfirm\n tap ListPage.BtnBack\n"
         "tap btnCardsBag\n tap ListPage.BtnBack");
    EXPECT_EQ(UIMain::instance().currentPanel(), UiConstant::PANEL_HOME);
}

TEST_F(CardsBagTest, TheListIsWhereThePlayerLeftItForAHero) {
    fillHeroBag(60);
    start();
    // The sideways drag turns to the next page and the upward one scrolls it. Both parts of the
    // place differ from their starting values, so a list that was simply reset would be noticed.
    play(
        "tap btnCardsBag\n step 800\n drag 450 600 60 600 200\n step 1000\n drag 270 700 270 300\n step "
        "2000");
    // Looks the list up again at each call, because the page may have been rebuilt in between. The
    // cast to a reference throws if the rows' parent is no ListPanel.
    const auto place = [this] {
        const auto& list = dynamic_cast<ListPanel&>(*driver().node("CardsBagHeroItem").parent());
        return std::pair(list.pageIndex(), list.y());
    };
    const auto left = place();
    EXPECT_EQ(left.first, 1);
    EXPECT_LT(left.second, 0);
    play("tap CardsBagHeroItem#3\n wait PanelHeroDetail\n tap PanelHeroDetail.btn_back\n step 800");
    EXPECT_EQ(place(), left);
}

TEST_F(CardsBagTest, AFullBagMakesRowsOnlyForItsFirstPageAndADragOpensNobody) {
    fillHeroBag(300);
    start();
    play("tap btnCardsBag\n step 800\n drag 270 700 270 300\n step 1000");
    // The drag starts on a card, yet it must count as scrolling and not as a tap that opens the
    // card.
    EXPECT_EQ(UIMain::instance().currentPanel(), UiConstant::PANEL_CARDS_BAG);
    const auto& rows = dynamic_cast<ListPanel&>(*driver().node("CardsBagHeroItem").parent()).itemList();
    // Rows that haven't been made are null in the list. Of 300 cards at most 20 may have one.
    EXPECT_LE(std::ranges::count_if(rows, [](const auto& row) { return row != nullptr; }), 20);
}

}  // namespace
}  // namespace talvek
