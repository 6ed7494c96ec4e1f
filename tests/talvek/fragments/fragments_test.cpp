/*
 * Covers composing heroes from fragments and taking heroes and scrolls apart, from the bare rules
 * to whole sequences of taps. The rules are called directly on rows and bags made here; the other
 * tests start the game, drive its panels by script and then look at the player's data or the last
 * request. Heroes and scrolls are given to the player before the start, while prepared or held
 * answers must be in place before the tap that sends the request.
 */
#include "talvek/msg/fragments.h"

#include <gmock/gmock.h>

#include "talvek/decompose/decompose_data.h"
#include "talvek/fragments/fragment_list.h"
#include "talvek/fragments/fragments_data.h"
#include "talvek/home/home_module.h"
#include "talvek/msg/decompose.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using FragmentsTest = tests::GameTest;

TEST(FragmentRules, UniversalFragmentsFillUpOrGoFirst) {
    const struct {
        int own, universal;
        bool canUse;
        int usedLast, usedFirst;
    } cases[] = {{7, 5, true, 3, 3}, {6, 5, false, 4, 3}, {7, 2, false, 3, 2}, {12, 2, true, 0, 2}};
    for (const auto& expected : cases) {
        FragmentUiData row;
        row.requireAmount = 10;
        row.commonCanUseAmount = 3;
        row.userAmount = expected.own;
        row.userCommonAmount = expected.universal;
        row.checkValid();
        EXPECT_EQ(row.canUse, expected.canUse) << expected.own;
        if (!row.canUse) continue;
        EXPECT_EQ(commonFragmentsUsed(row, false), expected.usedLast);
        EXPECT_EQ(commonFragmentsUsed(row, true), expected.usedFirst);
    }
}

TEST_F(FragmentsTest, WhatCanBeComposedComesFirstEachPartInThreeGroups) {
    start();
    // None of these three may show up in the list: the universal fragments themselves, an id that
    // isn't known, and one of which nothing is left.
    MaterialContainer bag{{{"universal_01", 1}, {"unknown", 50}, {"shu04_04", 0}}};
    // The player owns the first of these, an experience card.
    for (const auto& [id, amount] : std::map<std::string, int>{{"experience_05", 10},
                                                               {"zHC072", 10},
                                                               {"HC072", 10},
                                                               {"a", 10},
                                                               {"experience_01", 2},
                                                               {"yHC072", 2}}) {
        // Copies of a real fragment, so that the rows differ in nothing but their id and the
        // amount in the bag.
        auto fragment =
            std::make_shared<FragmentsData>(*FragmentsManager::instance().readFragmentsData("shu04_04"));
        fragment->id = id;
        fragment->amount = 10;
        FragmentsManager::instance().mapDesignData[id] = fragment;
        bag.materials[id] = amount;
    }
    std::vector<std::string> ids;
    for (const auto& row : listFragments(bag, "universal_01")) ids.push_back(row.fragmentId);
    // The four ids with 10 of the 10 needed come first. The two with 2 of 10 follow, since the
    // single universal fragment can't close their gap.
    EXPECT_THAT(ids,
                testing::ElementsAre("experience_05", "zHC072", "a", "HC072", "yHC072", "experience_01"));
}

TEST_F(FragmentsTest, RefusalsSayWhyAndCostNothing) {
    start();
    play("tap btnFragments\n step 800");
    // Each code has its own text, and the second round also shows that the panel can still be used
    // after a refusal.
    for (const auto& [code, text] :
         {std::pair{-1, "Fragment quantity is insufficient"}, {0, "Handling Error"}}) {
        SFragmentComposeCode refusal;
        refusal.code = code;
        answerNext<CFragmentsComposeRequest>(refusal);
        play(std::string("tap FragmentItem#1\n yes\n dialog Synthesis Failure: ") + text + "\n yes");
    }
    SAllFragmentsComposeResponse failure;
    failure.stutas = SAllFragmentsComposeResponse::FAIL;
    failure.fragmentId = "wu04_04";
    answerNext<CAllFragmentsComposeRequest>(failure);
    play("tap FragmentItem:\"85\"\n step 600\n tap BtnFragmentAll\n step 600\n absent PanelFragmentResult");
    // The amount is rounded down: 85 fragments at 20 for each hero are enough for 4, with 5 left
    // over.
    EXPECT_EQ(lastRequest<CAllFragmentsComposeRequest>().amount, 85 / (40 - 20));

    // With this answer no dialog may tell of a success, and the hero must still be there
    // afterwards.
    answerNext<CDecomposeCardRequest>(SDecomposeCode());
    play(
        "tap BtnDecompositionCard\n step 800\n tap DecomposeCardItem#1\n yes\n step 600\n absent "
        "PanelCommonConfirm");
    EXPECT_TRUE(user().readHero(lastRequest<CDecomposeCardRequest>().heroId));
}

TEST_F(FragmentsTest, AnAnswerAfterThePlayerHasLeftCountsButBringsNobodyBack) {
    start();
    // Keeps the request open until the player is back at home, so that its answer meets a closed
    // panel.
    holdAnswers();
    play("tap btnFragments\n step 800\n tap FragmentItem#1\n yes");
    HomeModule::instance().showPanelHome();
    releaseAnswers();
    // The result is still shown and goes away again, but the fragment panel must not come back
    // with it.
    play("wait PanelFragmentResult\n gone PanelFragmentResult\n absent PanelFragment");
    EXPECT_EQ(user().heroFragments.getAmount("shu04_04"), 1);
}

TEST_F(FragmentsTest, AHeroWithStarsFallsApartIntoPlainCopies) {
    addHero("wei04_03", 9).strengthenLv = 5;
    start();
    // A hero strengthened to 5 now gives 3 plain copies, the number that the dialog has to name.
    DecomposeManager::instance().strengthDecomposeCard["5"] = 3;
    const auto before = user().readHeroByDataId("wei04_03").size();
    play(
        "tap btnFragments\n tap BtnDecompositionCard\n step 800\n expect DecomposeCardItem#1 +5\n expect "
        "DecomposeCardItem#2 +1\n"
        "tap DecomposeCardItem#1\n dialog 3 number of 0 star\n yes\n dialog successful\n yes\n"
        "expect DecomposeCardItem#1 +1\n expect DecomposeCardItem#4 Meng Suyin");
    // One hero goes and three come, which makes two more.
    EXPECT_EQ(user().readHeroByDataId("wei04_03").size(), before + 2);
}

TEST_F(FragmentsTest, TakingAGeneralApartTellsOfHisGuards) {
    auto& master = addHero("wei02_03", 33);
    // The guard is copied and gets its own id, so that the two generals don't share one object.
    master.guards = {std::make_shared<SHeroInfo>(*hero("h2").guards.front())};
    master.guards.front()->id = "guard";
    start();
    play("tap btnFragments\n tap BtnDecompositionCard\n step 800\n tap DecomposeCardItem:\"33\"");
    play("dialog guards of this general will be lost\n no\n step 600");
    // The same dialog for another general must come without the warning, and the no before it has
    // left the panel in use.
    play("tap DecomposeCardItem#1\n wait PanelCommonConfirm");
    EXPECT_THAT(driver().dialog(), testing::Not(testing::HasSubstr("guards")));
}

TEST_F(FragmentsTest, TheLastScrollIsNotOfferedAllAtOnce) {
    player().equipScrollsMaterials = {{"scroll_weapon_3", 3}};
    start();
    const std::string takeOne =
        "tap DecomposeEquipScrollItem\n wait BtnDecompositionAllCard\n yes\n dialog successful\n yes\n";
    // With three and then two scrolls left the dialog also offers to take all; with the last one
    // that button has to be gone.
    play("tap btnFragments\n tap BtnDecompositionCard\n tap tabs.mouse1\n step 500\n" + takeOne + takeOne +
         "tap DecomposeEquipScrollItem\n dialog 7 of\n absent BtnDecompositionAllCard\n yes\n dialog "
         "successful\n"
         "absent DecomposeEquipScrollItem");
    // Three scrolls at 7 fragments each.
    EXPECT_EQ(user().equipScrollFragments.getAmount("scroll_weapon_3"), 21);
}

}  // namespace
}  // namespace talvek
