/*
 * Takes heroes through their next step: evolution, which uses up materials and copies and yields a
 * new hero, and strengthening, which adds stars and later numbered levels. A test prepares cards
 * in player(), calls start(), chooses a hero through the module's select event and confirms on the
 * page. What preview() promises is compared with what the client holds afterwards, and request
 * counts show that a declined or impossible step sends nothing. Design rules and commanding limits
 * are changed after start(), because they are reached through user().
 */
#include <gmock/gmock.h>

#include "talvek/hero/hero_quality_up.h"
#include "talvek/hero/hero_quality_up_module.h"
#include "talvek/hero/hero_strengthen.h"
#include "talvek/hero/hero_strengthen_module.h"
#include "talvek/msg/hero.h"
#include "talvek/msg/system.h"
#include "talvek/user/user_data.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

struct NextStepTest : tests::GameTest {
    // The practice player's h1 stands in the lineup, and lacks only these and a copy to evolve.
    void givePills() { player().heroMaterials["pill_purple"] = 5; }
    // Returns the card in the record itself, so a test can go on to give it guards before start().
    SHeroInfo& addCopy(const std::string& dataId, int stars, int level = 1) {
        auto& copy = addHero(dataId, level);
        copy.strengthenLv = stars;
        return copy;
    }
    // The home screen has to be in front, since its button opens the page. The event then stands
    // for a choice in the list.
    void chooseToEvolve(const std::string& id) {
        driver().tap("PanelHome.btnUpgrade");
        HeroQualityUpModule::instance().onUISelectComfirm(HeroQualityUpEvent("", id));
    }
    void chooseToStrengthen(const std::string& id) {
        driver().tap("PanelHome.btnStrengthen");
        HeroStrengthenModule::instance().onUISelectComfirm(HeroStrengthenEvent("", id));
    }
    // Design data is read-only to the game, and the cast lets a test bend a rule for one case. It
    // looks the hero up in user(), so it works only after start().
    static HeroData& designOfHero(const std::string& id) {
        return const_cast<HeroData&>(*user().readHeroOrGuard(id)->readDesignData());
    }
};

TEST_F(NextStepTest, AnEvolvedHeroTakesItsPlaceInEveryFormation) {
    playAs("master");
    hero("m1").dataId = "wei01_05";
    hero("m1").lvCurr = 60;
    hero("m1").guards = {nullptr};
    hero("m1").guardEquips = {nullptr};
    hero("m1").highStrengthenLv = 30;
    hero("copy4").strengthenLv = 0;
    start();
    chooseToEvolve("m1");
    // Read before confirming, because m1 no longer exists after the evolution and the promise
    // couldn't be worked out again.
    const double promisedHp = HeroQualityUp::preview(*user().readHero("m1"))->heroAfter->detailInfo->propHp;
    play("tap confirm_btn\n dialog advancement (+30) will be lost\n yes\n expect before_mc Tap to select");
    play("tap title_mc.btn_back");
    const auto evolved = user().heroSlots[0];
    EXPECT_EQ(evolved->dataId, "wei01_06");
    // The step costs 12 levels here, 60 - 48.
    EXPECT_EQ(evolved->lvCurr, 48);
    EXPECT_EQ(evolved->readHeroCardInfoUiData().propHp, promisedHp);
    EXPECT_FALSE(user().readHero("m1"));
    EXPECT_FALSE(user().readHero("copy4"));
    // The evolved hero has a new id, so a formation that kept the old one would point to nobody.
    EXPECT_EQ(user().tacticalSlots()[0], evolved->id);
    for (int formation = 0; formation < 5; ++formation)
        EXPECT_TRUE(user().checkHeroInBattleArray(formation, evolved->id));
}

TEST_F(NextStepTest, TheTappedMaterialSaysHowManyThePlayerHolds) {
    player().heroMaterials["pill_purple"] = 2;
    start();
    chooseToEvolve("h1");
    const auto pill = HeroQualityUp::preview(*user().readHero("h1"))->materials.at(0);
    // If the amount needed equalled the amount held, the panel could show either and the test
    // would still pass.
    ASSERT_NE(pill.amount, pill.amountMin);
    play("tap materials.slots.slot0\n expect PanelItem.itemNum " + std::to_string(pill.amountMin));
}

TEST_F(NextStepTest, CopiesAreUsedUpFromTheLeastDeveloped) {
    addCopy("wei01_04", 2);
    addCopy("wei01_04", 0, 30);
    addCopy("wei01_04", 0, 10);
    start();
    auto& rule = *designOfHero("h1").qualityUpData;
    // Leaves just the copies as material and asks for four, one more than the player has.
    rule.resList = {rule.resList.back()};
    rule.resList[0]->materialAmount = 4;
    rule.lvPunishment = 99;

    const auto preview = *HeroQualityUp::preview(*user().readHero("h1"));
    std::vector<std::tuple<int, int, int, bool>> cards;
    for (const auto& card : preview.materials)
        cards.emplace_back(card.strengthenLv, card.level, card.amountMin, card.isExist);
    // Stars count before levels, so the level 1 card with two stars comes after the level 30 card
    // without any. The third number counts the copies from that card on: 3, 2, 1, and 0 for the
    // missing fourth, which also makes the preview fail.
    EXPECT_EQ(cards,
              decltype(cards)({{0, 10, 3, true}, {0, 30, 2, true}, {2, 1, 1, true}, {0, -1, 0, false}}));
    EXPECT_FALSE(preview.pass);
    // A loss of 99 levels stops at level 1 and doesn't go below it.
    EXPECT_EQ(preview.heroAfter->lvCurr, 1);
}

// The page has shown the plain copy, so that one goes, and its guard with it.
TEST_F(NextStepTest, TheCopyOnThePageIsTheOneThatGoes) {
    expectComplaint("has no place 0");
    givePills();
    auto& guarded = addCopy("wei01_04", 0);
    guarded.guards = {std::make_shared<SHeroInfo>(*hero("h2").guards.front())};
    // The guard is a copy of h2's with an id of its own, so its loss doesn't touch the guard of
    // h2.
    guarded.guards.front()->id = "lost";
    // The first id is copied before the second card is added, while the reference to the first is
    // still sure to hold.
    const std::string guardedId = guarded.id, developedId = addCopy("wei01_04", 3, 40).id;
    hero("h1").highStrengthenLv = 2;
    start();
    chooseToEvolve("h1");
    // One question has to carry both warnings, the lost guards and the lost advancement.
    play("tap confirm_btn\n dialog guards of these generals\n dialog advancement (+2)\n save losses.png");
    play("yes\n expect before_mc Tap to select");
    EXPECT_FALSE(user().readHero(guardedId));
    EXPECT_TRUE(user().readHero(developedId));
}

TEST_F(NextStepTest, TheWarningNamesTheCopyThatWouldBeLost) {
    givePills();
    addCopy("wei01_04", 4);  // more stars than the hero itself
    start();
    designOfHero("h1").qualityUpData->strengthenLvRequirement = 0;
    // The requirement is lowered along with the hero's stars. Otherwise the step would be barred
    // before the question about the copy with four stars came up.
    user().readHero("h1")->strengthenLv = 0;
    chooseToEvolve("h1");
    play("tap confirm_btn\n dialog You will suffer a great deal\n no\n step 500");
    EXPECT_EQ(requestCount<CHeroQualityUp>(), 0);
    play("tap confirm_btn\n dialog You will suffer a great deal");
    // The yes that follows answers this new question and must not set off the evolution.
    // Confirming has to ask again, and only that second yes lets the hero evolve.
    push(SSystemCommonConfirm());  // takes the question's place
    play("yes\n step 500\n tap confirm_btn\n yes\n expect before_mc Tap to select");
    EXPECT_EQ(user().heroSlots[0]->dataId, "wei01_05");
}

TEST_F(NextStepTest, TheCommandingLimitStopsAStepBeforeItIsSent) {
    givePills();
    addCopy("wei01_04", 0);
    start();
    auto& limits = const_cast<UserData&>(*user().userData()).commandingPtList;
    const int spare = user().commanding() - user().getInSlotCommanding();
    // No point is left, so a step that makes a hero in the lineup dearer goes over the limit.
    for (auto& limit : limits) limit -= spare;

    chooseToEvolve("h1");
    play("tap confirm_btn\n dialog After general in formation evolves\n yes\n step 500");
    // No answer will come to switch the button on again, so it must not stay off after the notice.
    EXPECT_TRUE(isEnabled("confirm_btn"));
    play("tap title_mc.btn_back");
    chooseToStrengthen("h3");
    play("tap confirm_btn\n dialog After general in formation be strengthened\n yes\n step 500");
    EXPECT_EQ(requestCount<CHeroQualityUp>() + requestCount<CHeroStrengthenRequest>(), 0);
}

TEST_F(NextStepTest, AStarTakesOnlyCopiesWithExactlyItsStars) {
    addCopy("wei02_01", 1);
    start();
    // The copy with one star doesn't serve for this step. Once a copy without stars is there, that
    // one is used and the other remains.
    EXPECT_FALSE(HeroStrengthen::preview(*user().readHero("h2"))->pass);
    addCopy("wei02_01", 0);
    playerMayDiffer();
    // The second copy was added to the record after start(), so the client sees it only after this
    // login.
    logInAgain();
    chooseToStrengthen("h2");
    play("tap confirm_btn\n expect before_mc Tap to select");
    EXPECT_EQ(user().readHero("h2")->strengthenLv, 3);
    EXPECT_EQ(user().readHeroByDataId("wei02_01").at(0)->strengthenLv, 1);
}

TEST_F(NextStepTest, WhoseQualityIsTooLowIsNotToldToGainLevels) {
    auto& white = addHero("wei05_01", 20);
    white.strengthenLv = 2;
    // His level is at its limit too, so advice to gain levels would lead nowhere. The row and the
    // page both have to name the quality instead.
    const std::string row = "HeroDevelopRow:\"20/20\"";
    start();
    play("tap PanelHome.btnStrengthen\n tap before_mc.card_mouse\n step 500\n scroll ListPage " + row);
    play("expect " + row + " Quality too low\n save quality_row.png\n tap " + row);
    play("expect before_mc Quality too low\n save quality.png");
}

TEST_F(NextStepTest, ARefusedStarLeavesTheButtonOffAndALostOneDoesNot) {
    start();
    chooseToStrengthen("h3");
    ignoreNext<CHeroStrengthenRequest>();
    play("tap confirm_btn\n step 100");
    cutLink();
    play("step 1000");
    // A lost request may be tried again, so the button comes back. After the refusal below it
    // stays off, since the same materials would be refused again.
    EXPECT_TRUE(isEnabled("confirm_btn"));
    play("yes\n step 1000");

    SHeroDevelopCode refusal;
    refusal.code = refusal.MATERIAL_NOT_ENOUGH;
    answerNext<CHeroStrengthenRequest>(refusal);
    play("tap confirm_btn\n dialog Materials are insufficient");
    EXPECT_FALSE(isEnabled("confirm_btn"));
}

TEST_F(NextStepTest, AStarThatArrivesAfterLeavingIsKept) {
    start();
    chooseToStrengthen("h3");
    holdAnswers();
    play("tap confirm_btn\n step 100");
    // Leaves the page while the answer is still held. The star must reach the hero's data, and the
    // home screen must stay in front.
    HeroStrengthenModule::instance().onUIInfoCancel();
    releaseAnswers();
    play("step 500\n wait PanelHome");
    EXPECT_EQ(user().readHero("h3")->strengthenLv, 2);
}

TEST_F(NextStepTest, AGuardAdvancesBeyondItsLastStar) {
    playAs("master");
    hero("m1").guards[0]->strengthenLv = 6;
    start();
    chooseToStrengthen("g1");
    // A look into the list while the level's effects run doesn't keep the next one away.
    play("tap confirm_btn\n step 300\n tap before_mc.card_mouse\n step 500\n tap ListPage.btn_back");
    // The right side shows the level after the one just gained, so +2 belongs with a
    // highStrengthenLv of 1.
    play("expect after_mc +2");
    EXPECT_EQ(user().readHeroOrGuard("g1")->highStrengthenLv, 1);
}

TEST_F(NextStepTest, ALevelThatBringsASkillShowsIt) {
    playAs("master");
    hero("m7").strengthenLv = 6;
    // The next level, +20, brings the skill, so it is announced beforehand. Once it is gained the
    // page offers +21, which brings none.
    hero("m7").highStrengthenLv = 19;
    start();
    chooseToStrengthen("m7");
    play(
        "wait special_skill\n save skill.png\n tap confirm_btn\n expect after_mc +21\n absent special_skill");
}

TEST_F(NextStepTest, TheHighestLevelIsTheEnd) {
    playAs("master");
    hero("m1").highStrengthenLv = 119;
    start();
    chooseToStrengthen("m1");
    // After +120 there is no next level to show, so the right side stays empty and the button goes
    // off.
    play("tap confirm_btn\n step 2500\n expect before_mc +120\n absent after_mc.data_mc");
    EXPECT_FALSE(isEnabled("confirm_btn"));
    play(
        "tap before_mc.card_mouse\n step 500\n tap ListPage.btn_back\n tap confirm_btn\n dialog Have reached "
        "current maximum");
    // Levels beyond the stars go out as CHeroStrengthenRequestMsg, while stars use
    // CHeroStrengthenRequest. The single request is the step from 119 to 120, and the later tap
    // ends in the notice.
    EXPECT_EQ(requestCount<CHeroStrengthenRequestMsg>(), 1);
}

}  // namespace
}  // namespace talvek
