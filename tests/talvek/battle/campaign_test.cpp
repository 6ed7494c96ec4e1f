/*
 * Plays the campaign as a player would, by scripts of taps and waits, against a sandbox server in
 * the same process. A test shapes the server's side (the player, his stages, the clock, an answer
 * to hold or replace), logs in with start(), and walks from the chapters through a stage and its
 * formation into the fight. It then compares the screen, the client's user() and the server's
 * player(). What the login is to bring has to be set before start(), which winFirstWaveOfMarsh()
 * calls by itself.
 */
#include "sandbox/campaign.h"

#include <gmock/gmock.h>

#include "sandbox/reinforcements.h"
#include "stage/sound.h"
#include "talvek/activity/activity_data.h"
#include "talvek/battle/campaign_lists.h"
#include "talvek/battle/fight_module.h"
#include "talvek/bonus/cumulative_login_reward_module.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_data.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/battle.h"
#include "talvek/msg/login.h"
#include "talvek/msg/tactical.h"
#include "talvek/tactical/reinforcement_data.h"
#include "talvek/tactical/tactical_module.h"
#include "talvek/ui/tactical/panel_common_tactical.h"
#include "talvek/ui/tactical/tactical_events.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"
#include "tests/support/other_player.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Each step expects the screen that the one before it leaves: openTeam() a chapter's stages,
// playNextWave() and playLastWave() a ButtonGo to tap, leaveResult() the result panel.
struct CampaignTest : tests::GameTest {
    // Gives a reference into the server's own record, so assigning to it changes what the server
    // knows. Type 1 goes with the CP chapters, 2 with the hero chapters. When find() comes back
    // empty, value() throws and the test ends there.
    SInstanceInfo& progress(int32_t type, const std::string& chapterId, const std::string& instId) {
        sandbox::Player lord(server(), server().accounts.findByName(account().name));
        return *sandbox::OpenStage::find(lord, type, chapterId, instId).value().progress;
    }
    // The row BattleSubListItem#1 of Black Pine Pass.
    SInstanceInfo& hall() { return progress(1, "CP003", "CP003_06"); }
    SInstanceInfo& marsh() { return progress(1, "CP002", "NoIn012"); }

    // Without a tab the list stays on the one it opens with. The name is quoted for the script
    // because it contains spaces.
    void openChapter(const std::string& name, const std::string& tab = "") {
        play("tap btn_battle\n step 400");
        if (!tab.empty()) play("tap " + tab + "\n step 400");
        play("tap BattleListItem:\"" + name + "\"\n step 600");
    }
    // The first row is the last stage of a chapter, so the default leads to the marsh in The White
    // Marsh. The second tap takes the first helper on offer, who joins the formation.
    void openTeam(const std::string& stage = "BattleSubListItem#1") {
        play("tap " + stage + "\n step 400\n tap FriendHeroItem#1");
    }
    // From the formation: another hero joins the lineup.
    void fillLastSlot() {
        play(R"(tap btn_home
                tap PanelHome.posCard2.card
                step 500
                tap hero_no4.Blank
                step 500
                tap btn_change_hero
                step 600
                tap HeroInSlotItem#4
                step 1000)");
        // Index 4 is the fifth place, the one tapped above as hero_no4. ASSERT_TRUE returns from
        // this helper only, so the calling test still runs on to its own comparison.
        ASSERT_TRUE(user().heroSlots[4]);
    }
    // The last stage of its chapter: three waves, which the practice player wins.
    void winFirstWaveOfMarsh() {
        start();
        openChapter("The White Marsh");
        openTeam();
        // In the mode of hot_area_left the battle stops after a wave until ButtonGo is tapped. The
        // button's appearance is therefore the sign that the first wave is won.
        play("tap hot_area_left\n tap start_btn\n wait ButtonGo 90000");
    }
    // The button has to vanish before it is waited for, or the wait would be satisfied by the very
    // button that was just tapped.
    void playNextWave() { play("tap ButtonGo\n gone ButtonGo\n wait ButtonGo 90000"); }
    void playLastWave() { play("tap ButtonGo\n wait PanelFightResult 120000"); }
    // Skips its presentation, and the offer of a friendship.
    void leaveResult() {
        play("step 600\n tap PanelFightResult\n step 300\n tap PanelFightResult\n step 1000");
        // The offer does not follow every battle, so the script asks for its button before tapping
        // it.
        if (driver().canTap("add_friend_ani.info.btn_cancel")) play("tap add_friend_ani.info.btn_cancel");
        play("wait BattleSubListItem\n step 500");
    }
    // Proves that an interrupted battle was settled exactly once. A second payment would exceed
    // the sum by a whole reward, and a second try would make countUsed 2. Of 84 energy, 79 or 80
    // must be left, which is one price of five with room for a point more. Charged twice, it would
    // be 74 or 75.
    void expectMarshPaidOnce(int32_t moneyBefore) {
        const auto design = InstanceManager::instance().readInstanceGroupData("CP002", 1);
        EXPECT_EQ(user().money(), moneyBefore + design->readInstanceData("NoIn012")->rewardMoney);
        EXPECT_EQ(marsh().countUsed, 1);
        EXPECT_THAT(user().energy(), testing::AllOf(testing::Ge(84 - 5), testing::Lt(84 - 3)));
    }
};

// ---------------------------------------------------------------- the lists

TEST_F(CampaignTest, ALockedTabTellsItsLevelOnce) {
    playAs("new");
    start();
    play("tap btn_battle\n tap btnHero\n tap btnHero\n expect heroBattle_open_ani 12\n absent sweepAwayMc");
    // The two taps follow each other at once. A single child shows that the second did not stack
    // another message on the first.
    EXPECT_EQ(driver().find("heroBattle_open_ani")->children().size(), 1u);
    // Once the mark has faded, a further tap has to bring it back: the message is held back only
    // while it is still on screen.
    play("step 500\n save campaign_locked.png\n gone mark 4000\n tap btnHero\n wait mark");
}

TEST_F(CampaignTest, TabsButtonsAndTheSweepBannerClickOnce) {
    start();
    openChapter("Black Pine Pass");
    for (const char* control : {"btnReturn", "btnHero", "sweepAwayMc"}) {
        // Lets the sound of the previous click run out. Otherwise it would still be among the
        // playing ones and the count for the next control would be 2.
        play("step 1000");
        driver().tap(control);
        EXPECT_EQ(std::ranges::count(stage::Sound::playing(), "music/button_click.mp3"), 1) << control;
    }
}

TEST_F(CampaignTest, TheChaptersAreWhereTheyWereScrolledTo) {
    playAs("master");
    setWindow(640, 960);
    start();
    openChapter("The Masked Marshal");
    play("tap btnReturn\n step 600");
    // Measured in stage coordinates, so scrolling the list shows as a change of y. The row is
    // looked up anew at each call, because the list is left and entered again in between.
    const auto top = [this] {
        return driver().find("BattleListItem:\"The Masked Marshal\"")->toStage({0, 0}).y;
    };
    const double unscrolled = top();
    // The drag moves up by 100 within the window set above. The long step lets the list come to
    // rest, so that the position read next is final.
    play("drag 320 700 320 600 600\n step 2000");
    const double scrolled = top();
    ASSERT_LT(scrolled, unscrolled);
    play("tap BattleListItem:\"The Masked Marshal\"\n step 600\n tap btnReturn\n step 600");
    // Compared for equality, not nearness: opening a chapter and returning must not move the list
    // at all.
    EXPECT_EQ(top(), scrolled);
}

TEST_F(CampaignTest, EventsAreListedAsTheyCloseAndOpen) {
    const auto events = [] {
        std::vector<std::string> rows;
        for (const auto& row : createInstanceList(3)) {
            // A row reads as id, remainType, remaining minutes. From the expectations, type 2
            // counts down to the closing, 1 to the opening, and 3 marks an event that the player's
            // level shuts out.
            rows.push_back(row->dataId + " " + std::to_string(row->remainType) + " " +
                           std::to_string(row->remainTime / 60'000));
        }
        return rows;
    };
    start();  // at noon
    // From noon, 1020 minutes lead to five in the morning, when event01 closes and its next run
    // opens, hence its two rows. The 420 minutes lead to 19:00, when event02 opens.
    EXPECT_THAT(events(), ElementsAre("event01 2 1020", "event02 1 420", "event01 1 1020"));
    passHours(8);
    // It is 20:00 now. event02 is open and closes in two hours, so it moves to the front, and its
    // next opening is 23 hours away.
    EXPECT_THAT(events(), ElementsAre("event02 2 120", "event01 2 540", "event01 1 540", "event02 1 1380"));

    ActivityManager::instance().mapDesignData.at("event02")->conditionUserLv = 60;
    // In milliseconds it is beyond 32 bits.
    ActivityManager::instance().mapDesignData.at("event01")->conditionTime->duration = 60'000;
    // Fifteen hours of the run that began at five are over, so 60000 - 900 = 59100 minutes remain.
    // That is 3,546,000,000 milliseconds, above the 2,147,483,647 that a signed 32-bit number can
    // hold. event02 goes last, without a time.
    EXPECT_THAT(events(), ElementsAre("event01 2 59100", "event01 1 540", "event02 3 0"));
}

TEST_F(CampaignTest, AnEventStageWithAConditionIsListedOnce) {
    start();
    ActivityManager::instance().instanceMap.at("event_books")->conditionInstanceID = "event_money";
    // The first call's result is dropped on purpose: only a second call can show whether a stage
    // was added again to what the first one left.
    createInstanceList2(3, "event01");
    EXPECT_EQ(createInstanceList2(3, "event01")->list.size(), 2u);
}

// hero01_03 has three stars and hero02_01 none, which leaves hero01_01 alone. The two ways of
// having nothing differ: a chapter that is reached but has no fitting stage gives an empty list,
// one that is not reached gives a null pointer.
TEST_F(CampaignTest, TheSweepGetsOnlyStagesOfFiveStarsInChaptersThatAreReached) {
    progress(2, "hero01", "hero01_03").rank = 3;
    progress(2, "hero02", "hero02_01").rank = 0;
    start();
    EXPECT_THAT(createSweepInstanceList2(2, "hero01")->list,
                ElementsAre(testing::Pointee(testing::Field(&BattleSubListItemUiData::dataId, "hero01_01"))));
    EXPECT_TRUE(createSweepInstanceList2(2, "hero02")->list.empty());
    EXPECT_FALSE(createSweepInstanceList2(2, "hero03"));
}

// ---------------------------------------------------------------- before the battle

TEST_F(CampaignTest, WithoutEnergyNothingOpens) {
    player().energy = 2;
    start();
    openChapter("Black Pine Pass");
    // The refusal comes at the tap on the stage, before a helper or a formation is shown.
    play("tap BattleSubListItem#1\n wait PanelCommonConfirm\n absent PanelTactical");
}

TEST_F(CampaignTest, ATryIsBoughtAndFoughtAtOnce) {
    // Two tries used is the limit here, so both stages need a bought one. In the list hero01_03 is
    // row 1 and hero01_01 is row 3.
    for (const char* stage : {"hero01_01", "hero01_03"}) progress(2, "hero01", stage).countUsed = 2;
    start();
    const int32_t cash = user().cash();
    openChapter("The Bear of Ba", "btnHero");
    play("wait BattleSubListItem#3.CanBuy\n save campaign_for_sale.png");
    driver().expect("BattleSubListItem#1", "For sale\n3");  // one of them for his rank
    openTeam("BattleSubListItem#3");
    // First the purchase is declined. That must close the dialog without any battle being asked
    // for, and leave start_btn ready for a second attempt.
    play(
        "tap start_btn\n dialog Money spent\n step 500\n tap PanelCommonConfirm.BtnBack\n gone "
        "PanelCommonConfirm");
    EXPECT_EQ(requestCount<CNewBattle>(), 0);
    play("tap start_btn\n dialog Money spent\n yes\n wait PanelFightResult");
    EXPECT_EQ(user().cash(), cash - 20);
    // The count goes on from 2 to 3: a bought try raises the limit and does not set the used ones
    // back.
    EXPECT_EQ(progress(2, "hero01", "hero01_01").countUsed, 3);
}

TEST_F(CampaignTest, ANewDayRenewsTriesAtOnceAndEndsBoughtOnesAtTheNextLogin) {
    hall().countUsed = 5;
    hall().userBuyActivityTime = 2;
    start();
    passHours(24);
    // The comparison comes before the login, so both sides must already agree on what the new day
    // has done to their counts. Only after it are the bought tries expected to be gone.
    logInAgain();  // which first compares the two sides
    EXPECT_EQ(hall().countUsed, 0);
    EXPECT_EQ(hall().userBuyActivityTime, 0);
}

TEST_F(CampaignTest, ATryThatIsTooDearIsRefused) {
    progress(2, "hero01", "hero01_01").countUsed = 2;
    // One less than the 20 that a try costs in the test above.
    player().cash = 19;
    start();
    openChapter("The Bear of Ba", "btnHero");
    openTeam("BattleSubListItem#3");
    play("tap start_btn\n dialog Money spent\n yes\n dialog Insufficient gold");
    // The client finds this out by itself: no request has left it.
    EXPECT_EQ(requestCount<CNewBattle>(), 0);
}

TEST_F(CampaignTest, AFrozenStageStartsFromItsDropsAndTheRefusalLeavesTheButtonAlive) {
    // Ten used tries with two purchases behind them: nothing is left, and nothing more is for
    // sale.
    hall().countUsed = 10;
    hall().userBuyActivityTime = 2;
    start();
    openChapter("Black Pine Pass");
    // A tap on the row itself has no effect. A tap on its boss_card still shows the drops, and
    // begin_battle_btn there leads on to the helpers, so the refusal has to come from the server.
    play("tap BattleSubListItem#1\n step 400\n absent PanelTactical\n tap BattleSubListItem#1.boss_card");
    openTeam("begin_battle_btn");
    play("tap start_btn\n dialog conquered the level too many times\n yes\n gone PanelCommonConfirm");
    // A status for which the client has no text of its own, so the dialog shows the number. The
    // prepared message takes the place of the server's next answer to CNewBattle.
    SBattleStart odd;
    odd.status = -7;
    odd.msgNum = MessageType::S_BATTLE_START;
    answerNext<CNewBattle>(odd);
    play("tap start_btn\n dialog Error code: -7\n yes\n gone PanelCommonConfirm");
    // After two refusals the formation must still react, and lead back to the stages.
    play("tap PanelTactical.btn_back\n wait BattleSubListItem");
}

TEST_F(CampaignTest, AFrozenStageCanBeChosenAgainWhenItsTriesComeBackBehindTheDrops) {
    hall().countUsed = 10;
    hall().userBuyActivityTime = 2;
    start();
    openChapter("Black Pine Pass");
    play("tap BattleSubListItem#1.boss_card\n wait BattleDropCardInfo\n step 400");
    // At five the tries are renewed, while the card with the drops covers the list. The row
    // beneath has to learn of it without the chapter being opened again, and shows 10.
    passUntil(5);
    play("tap BattleDropCardInfo.back_btn\n step 400\n expect BattleSubListItem#1 10");
    openTeam("BattleSubListItem#1");
}

TEST_F(CampaignTest, LoginRewardsWaitForTheOfferOfAFriendshipAndLeadBackToTheChapter) {
    start();
    openChapter("Black Pine Pass");
    openTeam("BattleSubListItem#2");
    play("tap hot_area_right\n tap start_btn\n wait PanelFightResult 240000\n step 6000");
    // Set only once the result is on screen, so the flag is found when the result is left.
    CumulativeLoginRewardModule::instance().showPanelStatus = true;  // as after the level that opens them
    // The order is fixed: result, offer, rewards. While the offer stands, the rewards may not
    // cover it.
    play("tap PanelFightResult\n step 600\n absent PanelLoginBonus\n tap add_friend_ani.btn_cancel");
    play("wait PanelLoginBonus\n step 600\n tap PanelLoginBonus.btn_close");
    // Closing the rewards must lead to the stages of the chapter, not to the list of chapters.
    play("wait BattleSubListItem#2\n absent BattleListItem\n absent PanelFightResult");
    EXPECT_FALSE(CumulativeLoginRewardModule::instance().showPanelStatus);
}

// As some servers do. This one names him only in the last wave, and keeps him on offer until then.
TEST_F(CampaignTest, AHelperWhomEachWaveNamesIsUsedUpAndOfferedAsAFriend) {
    std::string lender;
    const auto isOffered = [&] {
        return std::ranges::count(ReinforcementManger::instance().reinforcements, lender,
                                  &ReinforcementDData::id) > 0;
    };
    // Rewrites each SBattleSequence that names no helper: a copy with his id goes out, and true
    // withholds the original. A message that carries a name already passes unchanged.
    server().interceptAnswer = [&](sandbox::Session& session, const NetMessage& answer) {
        const auto* wave = dynamic_cast<const SBattleSequence*>(&answer);
        if (!wave || !wave->reinforcementId.empty()) return false;
        // He is recognised by his leader's id, which stands in one of the team's slots. Once he is
        // used up he is missing from the offers and the search finds nobody, so lender keeps the
        // id from the first wave.
        for (const auto& offer : ReinforcementManger::instance().reinforcements) {
            if (std::ranges::count(user().tacticalSlots(), offer->heroLeader->id)) lender = offer->id;
        }
        auto naming = *wave;
        naming.reinforcementId = lender;
        session.send(naming);
        return true;
    };
    // The stage counts as won already, so this victory opens no chapter and the result leads back
    // to the stages, where openTeam() continues below.
    marsh().rank = 5;
    winFirstWaveOfMarsh();
    EXPECT_FALSE(isOffered());
    // The new login tells the offers again, with him among them. The name in the next wave has to
    // take him out once more.
    cutLink();
    play("tap ButtonGo\n gone ButtonGo\n step 3000\n wait ButtonGo 90000");
    EXPECT_FALSE(isOffered()) << "the login has brought him back";
    playLastWave();
    play("step 6000\n tap PanelFightResult\n step 600\n tap add_friend_ani.btn_cancel\n step 600");

    // A second battle shows that another helper can be taken after him, and that his friendship is
    // offered as well.
    openTeam();
    play("tap hot_area_right\n tap start_btn\n wait PanelFightResult\n step 6000");
    play("tap PanelFightResult\n step 600\n tap add_friend_ani.btn_cancel");
}

TEST_F(CampaignTest, AFriendshipAcceptedOnADeadLineLeadsToTheNewChapterToo) {
    // As if never won, so that this victory opens the next chapter.
    marsh().rank = 0;
    winFirstWaveOfMarsh();
    playNextWave();
    playLastWave();
    play("step 6000\n tap PanelFightResult\n step 600");
    // Cut before the offer is accepted, so the request meets a dead line. After the dialog the way
    // must be the same as without the failure: to the chapters, where Black Pine Pass is new.
    cutLink();
    play("tap add_friend_ani.btn_confirm\n wait PanelCommonConfirm\n yes\n step 600");
    play("expect BattleListItem#2 Black Pine Pass\n absent BattleSubListItem");
}

TEST_F(CampaignTest, DraggingSwapsAndBackKeepsTheReinforcementsPlace) {
    start();
    openChapter("Black Pine Pass");
    openTeam();
    auto expected = user().tacticalSlots();
    // The ids of lent heroes begin with "lent", which tells the helper from the player's own team.
    const auto guest = std::ranges::find_if(expected, [](const auto& id) { return id.starts_with("lent"); });
    ASSERT_NE(guest, expected.end());
    // Three drags: the helper to place 5, a hero to a point that is no place, which must change
    // nothing, and the heroes of places 0 and 2 against each other.
    play("drag team_" + std::to_string(guest - expected.begin()) +
         " team_5\n drag team_0 320 60\n drag team_0 team_2");
    // Mirrors the drags in their order, which matters should the helper have started in place 0 or
    // 2.
    std::swap(*guest, expected[5]);
    std::swap(expected[0], expected[2]);
    // On the way back the helper is left out of what is sent, and his place goes as an empty
    // string.
    expected[5].clear();
    play("tap hot_area_right\n tap PanelTactical.btn_back\n step 600");
    EXPECT_EQ(lastRequest<CTacticalRequest>().tacticallist, expected);
    openTeam();
    // The place is remembered all the same: the next helper stands in place 5 at once.
    play("wait team_5.hero_friend_txt\n tap PanelTactical.btn_back");
}

TEST_F(CampaignTest, AReinforcementOfABattleThatDidNotComeKeepsNobodysPlaceOnOneSideOnly) {
    start();
    openChapter("The White Marsh");
    openTeam();
    fillLastSlot();
    // The helper chosen in openTeam() never fought. Both sides have to settle alike whether his
    // place is free when the lineup changes.
    EXPECT_EQ(user().tacticalSlots(), player().tacticalSlots);
}

TEST_F(CampaignTest, NorDoesOneWhoIsNoLongerOffered) {
    start();
    openChapter("The White Marsh");
    openTeam();
    // Sends the slots with the helper in them, so the server has stored a team that includes him
    // although no battle followed.
    TacticalModule::instance().sendTacticalRequest(user().tacticalSlots());  // a start that was refused
    play("step 500");
    // Now his id is still in the slots while no offer explains it, and changing the lineup has to
    // cope with that.
    ReinforcementManger::instance().reinforcements.clear();
    fillLastSlot();
    EXPECT_EQ(user().tacticalSlots(), player().tacticalSlots);
}

TEST_F(CampaignTest, FriendsComeFirstAndTheSecondRefreshCosts) {
    account().memory<sandbox::Friendships>().playerIds = {account("master").user->id};
    start();
    const int32_t cash = user().cash();
    openChapter("Black Pine Pass");
    play("tap BattleSubListItem#1\n expect FriendHeroItem#1 Master\n expect FriendHeroItem#1 +15\n step 400");
    // Only the friend's row carries the mark hpMc.
    play("wait FriendHeroItem#1.hpMc\n absent FriendHeroItem#2.hpMc\n save campaign_friend.png");
    play(
        "tap btnRefresh\n step 400\n absent FriendHeroItem:\"Master\"\n tap btnRefresh\n dialog Refreshing "
        "costs\n yes\n gone PanelCommonConfirm");
    // Two refreshes were made and 10 paid in all, so the first was free.
    EXPECT_EQ(user().cash(), cash - 10);
}

TEST_F(CampaignTest, AVictoryThatRaisesTheLevelRenewsTheHelpersAndOutgrownFriendsComeLast) {
    for (const char* lord : {"LORD20", "LORD21", "LORD22"})
        account().memory<sandbox::Friendships>().playerIds.push_back(
            server().findPlayerByGamerTag(lord)->info().id);
    start();
    // A reference, so that the checks after the battle read the renewed offers and not those of
    // the login.
    const auto& offers = ReinforcementManger::instance().reinforcements;
    const auto lowestLevel = [&] { return std::ranges::min(offers, {}, &ReinforcementDData::level)->level; };
    EXPECT_EQ(lowestLevel(), 20);
    // So much experience that the first stage alone lifts the player to level 33 or beyond.
    InstanceManager::instance().mapDesignData.at("CP001")->instanceList.front()->rewardExp = 50'000;
    openChapter("The Salt Road");
    openTeam("BattleSubListItem:\"The Broken Cart\"");
    play("tap hot_area_right\n tap start_btn\n wait PanelFightResult");
    EXPECT_GE(user().level, 33);
    // At level 33 the bound is 23, above the 20 that was lowest at the login. The friends of the
    // start must have given way, and the list still holds ten.
    EXPECT_GE(lowestLevel(), user().level - 10);
    EXPECT_EQ(offers.size(), 10u);
}

// This server tells the offers at each login. Others wait to be asked.
TEST_F(CampaignTest, AfterALostRefreshTheNewReinforcementsAreAskedForAndShown) {
    start();
    openChapter("Black Pine Pass");
    play("tap BattleSubListItem#1\n step 400");
    const std::string former = driver().text("PanelTactical");
    // The answer to the refresh is held and then lost with the link, so the client cannot know
    // what the new offers are.
    holdAnswers();
    play("tap btnRefresh");
    cutLink();
    bool isTold = false;
    server().interceptAnswer = [&](auto&, const NetMessage& answer) {
        // Withholds the first message with offers after the new login. The type is tested first,
        // so other answers do not touch the flag. The client now has to ask by itself, and the
        // second message passes.
        return dynamic_cast<const STacticalReinforcementResponse*>(&answer) && !std::exchange(isTold, true);
    };
    play("dialog Unstable network\n yes\n step 1000");
    EXPECT_TRUE(isTold);
    EXPECT_NE(driver().text("PanelTactical"), former);
}

TEST_F(CampaignTest, AHelperWhoHasFoughtUnseenLeavesTheTeam) {
    start();
    // With one wave left, the stage is fought out on the server as soon as it is asked for. Since
    // the answer is lost, the client never sees that battle.
    InstanceManager::instance().mapDesignData.at("CP002")->instanceList.back()->monsterGroups.resize(1);
    openChapter("The White Marsh");
    openTeam();
    play("wait hero_friend_txt\n drag team_0 team_4");
    // The drag is not in the user's slots until the formation is sent, so slot 0 still names the
    // hero who now stands in place 4.
    const auto arranged = user().heroSlots[0]->id;
    holdAnswers();
    play("tap start_btn\n step 100");
    cutLink();
    // Back in the formation the helper is gone, yet the rest must stand as the player arranged it.
    play("dialog Unstable network\n yes\n step 1000\n wait PanelTactical\n absent hero_friend_txt");
    play("tap PanelTactical.btn_back\n step 600");
    EXPECT_EQ(lastRequest<CTacticalRequest>().tacticallist[4], arranged);
}

TEST_F(CampaignTest, ACombinedSkillNeedsItsPartnersAndOneOfTheTwoHeads) {
    start();
    const auto& lineup = user().heroSlots;
    // Partners are named by the first five characters of a hero's dataId. Slot 2 holds the team's
    // own head, slot 10 stands for the other one.
    const std::string leader = lineup[2]->dataId.substr(0, 5);
    const auto follower =
        std::ranges::find_if(lineup, [&](const auto& hero) { return hero && hero != lineup[2]; });
    const std::string other = (*follower)->dataId.substr(0, 5);
    const struct {
        int32_t slot;
        std::vector<std::string> partners;
        bool isActive;
    } cases[] = {{2, {other}, true},         {10, {other}, true}, {2, {other, "nobody"}, false},
                 {0, {leader, other}, true}, {0, {other}, false}, {0, {leader, "nobody"}, false}};
    for (const auto& [slot, partners, isActive] : cases) {
        HeroUiData hero;
        hero.heroInSlot = slot;
        const auto skill = std::make_shared<HeroCombinedSkillData>();
        skill->heroConditions = partners;
        const auto marks = TacticalModule::instance().checkHeroCombinedSkillUiData(hero, {skill}, 1);
        EXPECT_EQ(marks.at(0).isActivation, isActive) << slot << " " << partners.back();
    }
}

TEST_F(CampaignTest, TheOtherFeaturesGetTheTeamAsItIsArranged) {
    // Keeps the team an event reports. The cast to a reference throws on any event of another
    // type.
    struct Feature : stage::Listener {
        std::vector<std::string> heros;
        void hear(Message& event) { heros = dynamic_cast<PanelTacticalEvent&>(event).heros; }
    } feature;
    start();
    auto& ui = UIMain::instance();
    auto& tactics = TacticalModule::instance();
    auto expected = user().tacticalSlots();
    std::swap(expected[0], expected[5]);

    ui.addCallback(PanelTactical::EVENT_LAST_BLOOD_START_FIGHT_CLICK, {&feature, &Feature::hear});
    tactics.showPanelTactical({}, PanelTactical::PANEL_MODE_LAST_BLOOD, false);
    play("absent auto_combat\n drag team_0 team_5\n save campaign_last_blood.png\n tap start_btn");
    // Emptying the record here makes sure that the check at the end cannot pass on the first
    // panel's team.
    EXPECT_EQ(std::exchange(feature.heros, {}), expected);

    ui.addCallback(PanelCommonTactical::EVENT_CONFIRM_CLICK, {&feature, &Feature::hear});
    ui.showPanel(UiConstant::PANEL_COMMON_TACTICAL, UIMain::Bars::bottom);
    auto& common = ui.getClientPanel<PanelCommonTactical>(UiConstant::PANEL_COMMON_TACTICAL);
    // Filled from the user's slots again and dragged in the same way, it must report the same
    // team. That holds only if the first panel left the user's own arrangement alone.
    common.initData(tactics.readTeamUiData(user().tacticalSlots(), PanelTactical::PANEL_MODE_LAST_BLOOD));
    common.setCurbattleArray(2);
    play("drag team_0 team_5\n save campaign_common_team.png\n tap btn_confirm");
    EXPECT_EQ(feature.heros, expected);
}

// ---------------------------------------------------------------- battles

TEST_F(CampaignTest, ANewLordReachesTheTutorialsLevelsStageByStage) {
    playAs("new");
    start();
    openChapter("The Salt Road");
    // The stage that each victory opens, and the level reached after it. The new stage takes row
    // 1, so the same tap finds it each time.
    const std::pair<const char*, int> road[] = {
        {"NoIn002", 3}, {"NoIn004", 5}, {"NoIn006", 6}, {"NoIn008", 8}};
    for (const auto& [stage, level] : road) {
        play("tap BattleSubListItem#1\n tap start_btn\n wait GpuFightPanel");
        EXPECT_EQ(lastRequest<CNewBattle>().instanceID, stage);
        // Plays whatever mode is preselected: a pause between waves is tapped away, otherwise time
        // passes until the result comes.
        while (!driver().find("PanelFightResult"))
            play(driver().find("ButtonGo") ? "tap ButtonGo\n step" : "step 1000");
        play("step 6000\n save campaign_" + std::string(stage) + ".png\n tap PanelFightResult\n step 600");
        EXPECT_EQ(user().level, level) << stage;
    }
    play("expect BattleListItem#1 The White Marsh");
}

TEST_F(CampaignTest, AChapterBehindAnOldVictoryOpensAtTheNextLogin) {
    // Takes away the fourth chapter while the victory in the third remains. The login has to
    // supply it, and the server has to accept a battle there.
    player().allChapterList.pop_back();  // there was no fourth when he won the third
    start();
    openChapter("City of a Hundred Bridges");
    openTeam();
    play("tap start_btn\n wait GpuFightPanel");
}

TEST_F(CampaignTest, ARefusedStageLeavesTheBattleThatIsOn) {
    start();
    tests::OtherPlayer master(*this, "master");
    CNewBattle marsh;
    marsh.chapterID = "CP002";
    marsh.instanceID = "NoIn012";
    marsh.instType = 1;
    master.send(marsh);
    // The marsh is paid for and under way. Without energy the other stage is refused, and so would
    // the marsh be if it had to start afresh.
    account("master").user->energy = 0;
    CNewBattle other = marsh;
    other.instanceID = "NoIn011";
    master.send(other);
    EXPECT_EQ(master.last<SBattleStart>()->status, SBattleStart::FAIL_NOT_ENOUGH_ENERGY);
    master.send(marsh);
    // The second request for the marsh continues the battle, although the refusal came in between.
    EXPECT_EQ(master.last<SBattleStart>()->currentWave, 1);
}

TEST_F(CampaignTest, ALostBattleCostsOnlyItsEnergy) {
    playAs("new");
    // A beginner's heroes with access to the late chapters, so that he is sure to lose there.
    player().level = 60;
    player().allChapterList = account("master").user->allChapterList;
    start();
    const int32_t money = user().money(), energy = user().energy();
    openChapter("The Masked Marshal");
    for (const std::string mode : {"hot_area_left", "hot_area_right"}) {
        openTeam();
        play("tap PanelTactical.btn_back\n step 600");
        // openTeam() brought a helper, so the formation is left and opened directly for the same
        // stage.
        TacticalModule::instance().showPanelTactical({1, "CP005", "CP005_06"});  // without the reinforcement
        play("tap " + mode + "\n tap start_btn\n wait PanelFightResult 60000");
        play("expect PanelFightResult You're so weak!\n step 600\n save campaign_defeat.png");
        // Eight tries remain after both defeats: a lost battle takes none, while each costs its 8
        // energy.
        play("tap PanelFightResult\n expect BattleSubListItem#1.remainAmount 8\n step 600");
    }
    EXPECT_EQ(user().money(), money);
    EXPECT_EQ(user().energy(), energy - 2 * 8);
}

TEST_F(CampaignTest, ALinkCutBetweenWavesOrDuringOneCostsNothing) {
    const int32_t money = player().money;
    winFirstWaveOfMarsh();
    cutLink();
    play("tap ButtonGo\n gone ButtonGo\n step 3000");
    // The answer with the wave has arrived, so the second cut falls into the fight itself and not
    // into the wait for it.
    ASSERT_FALSE(FightModule::instance().awaitsWave());
    cutLink();
    play("wait ButtonGo 90000");
    playLastWave();
    expectMarshPaidOnce(money);
}

TEST_F(CampaignTest, ABattleGoesOnAfterTheClientWasKilled) {
    const int32_t money = player().money;
    winFirstWaveOfMarsh();
    play("tap ButtonGo\n gone ButtonGo\n step 3000");
    restart();
    // No ButtonGo is tapped after the restart: the client takes up the battle and carries it to
    // the result.
    play("wait PanelFightResult 120000");
    expectMarshPaidOnce(money);
    // Keeps the login that follows the result unanswered, so that any sign of waiting would stay
    // on screen and be seen.
    holdAnswers();
    leaveResult();
    EXPECT_FALSE(driver().sees("ConnectingAnimation")) << "the login that tells the loot disturbs nobody";
    releaseAnswers();
}

TEST_F(CampaignTest, WhoeverIsThrownOutBetweenWavesNeedsNoSecondStamina) {
    winFirstWaveOfMarsh();
    // The battle was paid for at its first wave. Coming back to it with nothing left must still be
    // possible.
    player().energy = 0;
    LoginModule::instance().returnToCover();
    play("wait PanelCover.aniStartGame 30000\n step 500\n tap PanelCover.hit\n wait PanelHome");
    openChapter("The White Marsh");
    openTeam();
    play("tap hot_area_left\n tap start_btn\n wait ButtonGo 90000");
    playLastWave();
    leaveResult();
    // The counterpart: a new battle on the same stage is refused, so the energy was really missing
    // all along.
    play("tap BattleSubListItem#1\n wait PanelCommonConfirm\n absent FriendHeroItem");
}

TEST_F(CampaignTest, TheBarsTellOfABattleThatGoesOnOnlyWhenItIsOver) {
    winFirstWaveOfMarsh();
    playNextWave();
    const int32_t money = user().money();
    relaunch();
    play("wait PanelCover.aniStartGame 30000\n tap PanelCover.hit\n wait UIMainTop");
    // Looks at every single frame, because a sum that tells the outcome too early might be visible
    // for just one of them.
    for (; !driver().sees("GpuFightPanel"); driver().frame())
        EXPECT_EQ(driver().text("UIMainTop.ui_top_money"), std::to_string(money));
    // The user already owns the reward while the fight is still shown; only the bar keeps the old
    // sum until the result is left.
    EXPECT_GT(user().money(), money);
    play("wait PanelFightResult 120000");
    leaveResult();
    EXPECT_EQ(driver().text("UIMainTop.ui_top_money"), std::to_string(user().money()));
}

TEST_F(CampaignTest, AnEventsBattleEndsAfterTheEventHasClosed) {
    start();
    const int32_t money = user().money();
    openChapter("Market Days", "btnEvent");
    openTeam("BattleSubListItem:\"The Toll House\"");
    play("tap hot_area_left\n tap start_btn\n wait ButtonGo 90000");
    // Closes the events between two waves. The battle that is on must still get its next waves and
    // its reward.
    for (auto& [id, event] : ActivityManager::instance().mapDesignData) event->conditionTime->duration = 1;
    play("tap ButtonGo\n wait PanelFightResult 120000");
    EXPECT_GT(user().money(), money);
}

TEST_F(CampaignTest, TheSceneIsLeftWhenTheLastWavesAnswerIsLost) {
    const int32_t money = player().money;
    winFirstWaveOfMarsh();
    playNextWave();
    holdAnswers();
    // Time enough for the server to receive the request and settle the battle. Its answer is held
    // and lost with the link, so the new login finds no battle to continue and the client has to
    // leave the scene.
    play("tap ButtonGo\n step 300");
    cutLink();
    play("wait PanelCommonConfirm\n yes\n wait BattleSubListItem\n absent GpuFightPanel");
    expectMarshPaidOnce(money);
}

TEST_F(CampaignTest, OnlyALoginThatIsRefusedForGoodEndsTheBattle) {
    winFirstWaveOfMarsh();
    // A full server is a passing state: after the dialog the client logs in again and the next
    // wave follows. The refusal further down is final, so the scene must be gone, and a new battle
    // has to run to its end.
    cutLinkAndAnswerLogin(SLoginResponse::SERVER_OVERLOAD);
    play("dialog Server is full\n yes\n gone ButtonGo\n wait ButtonGo 90000");
    cutLinkAndAnswerLogin(SLoginResponse::WRONG_REPEAT_LOGIN);
    play("dialog Repeated login error\n yes\n gone PanelCommonConfirm\n absent GpuFightPanel");
    openTeam();
    play("tap start_btn\n wait PanelFightResult 120000");
}

TEST_F(CampaignTest, ARefusedWaveLeadsBackAndItsDropsAreForgotten) {
    winFirstWaveOfMarsh();
    SBattleStart refusal;
    refusal.status = SBattleStart::FAIL_NOT_ENOUGH_ENERGY;
    refusal.msgNum = MessageType::S_BATTLE_START;
    answerNext<CNewBattle>(refusal);
    auto drop = std::make_shared<SRewardInfo>();
    const auto reward =
        MonsterGroupManager::instance().mapReward.at("NoIn004")->dataList.at(0)->data.record<RewardData>();
    drop->strategyId = "NoIn004";
    drop->rewardDataId = reward->rewardID;
    drop->type = reward->type;
    // The drop has to resolve to a real reward, or there would be nothing to credit and the test
    // would prove nothing.
    ASSERT_TRUE(drop->getRewardData());
    // The server knows nothing of it, so crediting it makes the players differ.
    user().dropCache.push_back(drop);
    play(
        "tap ButtonGo\n dialog Your stamina is insufficient\n yes\n gone PanelCommonConfirm\n absent "
        "GpuFightPanel");
    // Another battle is fought to its result, where a drop kept from the refused one would come to
    // light.
    openTeam("BattleSubListItem#2");
    play("tap start_btn\n wait PanelFightResult");
}

TEST_F(CampaignTest, NewDataInMidBattleWaitsForTheResult) {
    winFirstWaveOfMarsh();
    // The request comes between two waves. Neither the remaining waves nor the result may be
    // disturbed by it; the dialog appears once the result has been tapped away.
    server().askForNewLogins();
    playNextWave();
    playLastWave();
    play(
        "absent PanelCommonConfirm\n tap PanelFightResult\n tap PanelFightResult\n dialog Data has been "
        "updated");
}

}  // namespace
}  // namespace talvek
