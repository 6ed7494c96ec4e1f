/*
 * Plays the feeding of cards to a hero, from the arithmetic up to the finished screen. Some tests
 * put a Hero into HeroLevelUp and compare its preview, candidates or automatic pick; others tap
 * through the panel and look at the request that went out. The account is prepared through
 * player(), hero() and addHero(), while user() is the client's own state and is read after
 * start().
 */
#include "talvek/hero/hero_level_up.h"

#include <algorithm>
#include <set>

#include <gmock/gmock.h>

#include "talvek/hero/hero.h"
#include "talvek/hero/hero_develop_module.h"
#include "talvek/hero/hero_level_up_module.h"
#include "talvek/msg/hero.h"
#include "talvek/ui/hero/panel_hero_lvup.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::ElementsAre;

// The practice player's leader is h2: level 31 of 40, quality 3, with the bodyguard h11.
struct LevelUpTest : tests::GameTest {
    // Comes to 2790 coins, with 31 and 3 standing for the leader's level and quality. The cost
    // follows the number of cards and not their experience: preview(4, 0) asks for 4 × 2790 =
    // 11160.
    static constexpr int costOfOneCard = 31 * 30 * 3;

    void chooseLeader() { play("tap PanelHome.btnLevelup\n tap card_mouse\n step 500\n tap HeroListItem#1"); }
    static PanelHeroLvup& screen() {
        return *UIMain::instance().getPanel<PanelHeroLvup>(UiConstant::PANEL_HERO_LVUP);
    }
    // Hands the panel a list of exactly one card and so goes round the picker and the automatic
    // pick. The card is read from the client's user, which means start() has to come first.
    static void chooseCard(const std::string& id) {
        screen().setAutoSelectLvupCard({user().readHero(id)->readHeroUiData()});
    }

    // Only to be changed after the start, which reads the design data anew.
    static HeroData& designOf(const std::string& heroId) {
        return const_cast<HeroData&>(*user().readHero(heroId)->readDesignData());
    }
    template <class Cards>
    static std::vector<std::string> idsOf(const Cards& cards) {
        std::vector<std::string> ids;
        for (const auto& card : cards) ids.push_back(card.id);
        return ids;
    }
};

TEST_F(LevelUpTest, ThePreviewCountsALevelOnlyBeyondItsThreshold) {
    start();
    const Hero& hero = *user().readHero("h2");
    const HeroLevelUp levelUp(hero);
    const int step = hero.readHeroUiData().nextLevelExp, all = levelUp.expToMaximum();

    EXPECT_EQ(levelUp.preview(1, step).lvupLevel, 0);
    EXPECT_EQ(levelUp.preview(1, step).lvupHp, 0);
    EXPECT_EQ(levelUp.preview(1, step + 1).lvupLevel, 1);
    EXPECT_GT(levelUp.preview(1, step + 1).lvupHp, 0);
    // Nine levels lead from 31 to the limit of 40. The 120 points beyond show up as a negative
    // remaining need and don't raise the level any further.
    EXPECT_EQ(levelUp.preview(4, all + 120).lvupLevel, 9);
    EXPECT_EQ(levelUp.preview(4, all + 120).maxLevelNeedExp, -120);
    EXPECT_EQ(levelUp.preview(4, 0).needMoney, 4 * costOfOneCard);
}

TEST_F(LevelUpTest, ThePreviewKeepsHighStrengthening) {
    auto& card = addHero("wei12_06", 10);
    card.strengthenLv = 6;
    card.highStrengthenLv = 40;
    const std::string id = card.id;
    start();
    // The copy without high strengthening must have fewer hit points. That shows the strengthening
    // matters for this card, so a preview that dropped it would not come out at a gain of zero
    // below.
    Hero plain = *user().readHero(id);
    plain.highStrengthenLv = 0;
    plain.rebuildAttribute();
    ASSERT_LT(plain.hpMax, user().readHero(id)->hpMax);

    EXPECT_EQ(HeroLevelUp(*user().readHero(id)).preview(1, 1).lvupHp, 0);
}

TEST_F(LevelUpTest, TheAutomaticPickStopsWithTheCardThatCrossesTheNeed) {
    start();
    Hero hero = *user().readHero("h2");
    EXPECT_EQ(HeroLevelUp(hero).automaticPick()->size(), 6u);

    // Puts him so near the maximum that h12 alone stays just short of the need. The pick then has
    // to take spare1 as well and stop there, where it took six cards before.
    hero.expCurr = HeroLevelUp(hero).expToMaximum() - designOf("h12").paramExpSacrifice - 1;
    EXPECT_THAT(idsOf(*HeroLevelUp(hero).automaticPick()), ElementsAre("h12", "spare1"));
    hero.lvCurr = 40;
    EXPECT_THAT(*HeroLevelUp(hero).automaticPick(), testing::IsEmpty());
}

TEST_F(LevelUpTest, AnAutomaticPickWithoutCandidatesSaysSo) {
    const sandbox::Player lord = server().findPlayer(player().id).value();
    // Keeps just the cards that stand in some formation. Those can't be fed to anyone, so the
    // automatic pick finds nothing to take.
    std::erase_if(player().allheros, [&](const auto& card) { return !lord.isInAnyFormation(card->id); });
    start();
    chooseLeader();
    play("tap auto_select_card_btn\n toast No general is available");
}

TEST_F(LevelUpTest, CardsInFormationsAndUntouchableOnesAreNoCandidates) {
    start();
    designOf("h7").cardType = HeroData::CARDTYPE_NOT_OPERATE;
    const auto ids = idsOf(HeroLevelUp(*user().readHero("h8")).candidates());
    for (const char* id : {"h1", "h2", "h7", "h8", "h11"})
        EXPECT_THAT(ids, testing::Not(testing::Contains(id)));
    EXPECT_EQ(ids.front(), "h12");
}

TEST_F(LevelUpTest, TheCostMayTakeTheLastCoinButNoMore) {
    // Enough for one card and no more: the six cards of the automatic pick would cost 6 × 2790 =
    // 16740.
    player().money = costOfOneCard;
    start();
    chooseLeader();
    driver().tap("auto_select_card_btn");
    EXPECT_FALSE(isEnabled("confirm_btn"));
    // Called past the disabled button, to show that the module checks the cost by itself.
    HeroLevelUpModule::instance().onUIConfirmLvup();
    EXPECT_EQ(requestCount<CHeroAddExp>(), 0);

    chooseCard("h12");
    play("tap confirm_btn\n step 500");
    EXPECT_EQ(user().money(), 0);
}

TEST_F(LevelUpTest, ARefusalIsToldAndKeepsTheChoice) {
    start();
    SHeroDevelopCode refusal;
    refusal.code = SHeroDevelopCode::MONEY_NOT_ENOUGHT;
    answerNext<CHeroAddExp>(refusal);
    chooseLeader();
    play("tap auto_select_card_btn\n tap confirm_btn\n dialog Insufficient Copper Coin!\n yes");
    // Confirms again without a new pick, so the level can rise only if the refused cards are still
    // chosen.
    play("tap confirm_btn\n step 1000");
    EXPECT_GT(hero("h2").lvCurr, 31);

    for (const int silent : {0, -23}) {
        refusal.code = silent;
        push(refusal);
        EXPECT_FALSE(driver().sees("PanelCommonConfirm"));
    }
}

TEST_F(LevelUpTest, AnAnswerCountsAfterThePlayerHasLeft) {
    start();
    chooseLeader();
    holdAnswers();
    play("tap auto_select_card_btn\n tap confirm_btn");
    // The answer is still held back when the choice is dropped. On its arrival the client must
    // nevertheless remove the eaten h12 and show the new level on the home panel.
    HeroLevelUpModule::instance().onUICancelLvup();
    releaseAnswers();
    driver().step(1000);
    EXPECT_EQ(user().readHero("h12"), nullptr);
    driver().expect("PanelHome", std::to_string(hero("h2").lvCurr));
}

TEST_F(LevelUpTest, AnExtremeLevelIsBounded) {
    start();
    SHeroAddExpResponse answer;
    answer.heroId = "h2";
    answer.expCurr = hero("h2").expCurr;
    answer.money = user().money();
    // The lowest value becomes 0 and the highest 9999. The real level comes last and brings client
    // and server back into agreement.
    for (const int32_t level : {INT32_MIN, INT32_MAX, hero("h2").lvCurr}) {
        answer.lvCurr = level;
        push(answer);
        EXPECT_EQ(user().readHero("h2")->lvCurr, std::clamp(level, 0, 9999));
    }
}

TEST_F(LevelUpTest, ABodyguardIsChosenByItsCardAndSentWithItsMaster) {
    start();
    play("tap PanelHome.btnLevelup\n tap card_mouse\n tap tabs.mouse1\n step 200\n save guards.png");
    play("tap small_hero_mouse\n tap auto_select_card_btn\n tap confirm_btn\n step 1000");
    EXPECT_EQ(lastRequest<CHeroAddExp>().heroId, "h11");
    EXPECT_EQ(lastRequest<CHeroAddExp>().masterId, "h2");
    EXPECT_GT(user().readHeroOrGuard("h11")->lvCurr, 20);
}

TEST_F(LevelUpTest, PreciousCardsAreAskedForAndGuardsWarnedOf) {
    const std::string guarded = addHero("wei02_03", 31).id;
    hero(guarded).guards = {std::make_shared<SHeroInfo>(*hero("h2").guards.front())};
    // The guard was copied into a new object, so the new id doesn't rename h2's own h11.
    hero(guarded).guards.front()->id = "guard";
    const std::string precious = addHero("wu01_05").id;
    start();
    designOf(precious).cardType = HeroData::CARDTYPE_BONUS_HERO;
    chooseLeader();
    chooseCard(guarded);
    play("dialog guards of these generals\n yes");

    // Takes the place of the guarded card, as the last check shows: the request names the precious
    // one alone.
    chooseCard(precious);
    play("tap confirm_btn\n dialog The upgrade  will consume\n save precious.png\n no");
    EXPECT_EQ(requestCount<CHeroAddExp>(), 0);
    play("tap confirm_btn\n yes\n step 500");
    EXPECT_THAT(lastRequest<CHeroAddExp>().consumeHeros, ElementsAre(precious));
}

TEST_F(LevelUpTest, TheSlotsHearTapsWhileTheHeroGlows) {
    start();
    chooseLeader();
    play("step 600\n tap auto_select_card_btn\n step 500\n tap confirm_btn");
    driver().until([&] { return user().readHero("h2")->lvCurr > 31 && isEnabled("auto_select_card_btn"); },
                   "his growth");
    driver().step(700);
    // Taps the point and not the named node, so that something lying over the slots during the
    // glow would get the tap instead.
    driver().tap(driver().middleOf("swallow.mouse_mc"));
    play("wait PickerPage 300");
}

TEST_F(LevelUpTest, TheLastLevelClosesTheSlots) {
    hero("h2").lvCurr = 39;
    start();
    // One card now brings more than the step from 39 to 40 can use, which fills the last level and
    // also makes the picker warn.
    designOf("h12").paramExpSacrifice = 100'000;
    chooseLeader();
    play("tap swallow.mouse_mc\n step 600\n tap HeroListItem#1\n tap PickerPage.btn_back");
    chooseCard("h12");
    play("tap swallow.mouse_mc\n expect PickerPage surpasses");
    screen().guideConfirmSelect();
    play("tap confirm_btn\n absent swallow.mouse_mc");
    play("expect swallow Have reached maximum level\n absent FeedSlots\n absent exp_tips");
    play("step 1000\n save maximum.png");
    EXPECT_FALSE(isEnabled("auto_select_card_btn"));
    EXPECT_FALSE(isEnabled("confirm_btn"));
}

TEST_F(LevelUpTest, ThePickerFreezesAtSixAndRemembersOnlyWhatWasConfirmed) {
    start();
    chooseLeader();
    play("tap swallow.mouse_mc\n tap btn_confirm\n absent gains");
    play("tap auto_select_card_btn\n tap swallow.mouse_mc\n step 600\n expect PickerPage Can select 0");
    driver().tap(driver().middleOf("HeroListItem#7"));
    EXPECT_EQ(driver().count("check"), 6);
    // Frees one place, gives it to the seventh card and drops the second one too. Leaving by the
    // back button throws all of this away, so the request still holds the six cards of the
    // automatic pick, beginning with h12.
    play("tap HeroListItem#1\n expect PickerPage Can select 1\n tap HeroListItem#7\n tap HeroListItem#2");
    play("tap PickerPage.btn_back\n tap confirm_btn");
    EXPECT_EQ(lastRequest<CHeroAddExp>().consumeHeros.size(), 6u);
    EXPECT_EQ(lastRequest<CHeroAddExp>().consumeHeros.front(), "h12");
}

TEST_F(LevelUpTest, AnotherHeroBeginsWithoutCards) {
    start();
    chooseLeader();
    play("tap auto_select_card_btn\n tap card_mouse\n step 500\n tap HeroListItem#2");
    EXPECT_FALSE(isEnabled("confirm_btn"));
    HeroLevelUpModule::instance().onUIConfirmLvup();
    EXPECT_EQ(requestCount<CHeroAddExp>(), 0);
}

TEST_F(LevelUpTest, DevelopmentListsPutTheReadyLineupFirst) {
    playAs("master");
    start();
    for (const auto type : {HeroDevelopUiData::TYPE_QUALITY_UP, HeroDevelopUiData::TYPE_STRENGTHEN}) {
        std::vector<int> order;
        for (const auto& hero : HeroDevelopModule::readDevelopList(user().readAllHeros(), type)) {
            // Ranks for the expected order: status 0 inside the lineup, status 0 outside it, then
            // -2, -1, and at the end -4 and -3 as equals. An unknown status makes at() throw and
            // fails the test.
            const std::map<int, int> places{
                {0, user().checkHeroInSlot(hero.id) ? 0 : 1}, {-2, 2}, {-1, 3}, {-4, 4}, {-3, 4}};
            order.push_back(places.at(hero.status));
            EXPECT_TRUE(hero.status != -3 ||
                        (type == HeroDevelopUiData::TYPE_STRENGTHEN && hero.highStrengthenIsOpen));
        }
        // A list with a single rank would count as sorted whatever its order.
        EXPECT_GT(std::set(order.begin(), order.end()).size(), 1u);
        EXPECT_TRUE(std::ranges::is_sorted(order));
    }
}

}  // namespace
}  // namespace talvek
