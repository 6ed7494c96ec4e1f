/*
 * Tests the panel on which a skill is trained and then learned by a hero. A training leaves a
 * skill waiting; once a hero is chosen too, the confirm button opens a chooser of his places, and
 * a tap on an open one sends the learn request. Scripts walk this path while the tests count
 * requests and compare balances, and some push answers to put the client into a given state.
 */
#include <gmock/gmock.h>

#include "sandbox/fight.h"
#include "talvek/hero/hero.h"
#include "talvek/msg/battle.h"
#include "talvek/msg/skill.h"
#include "talvek/skill/leader_skill_module.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

struct LeaderSkillTest : tests::GameTest {
    void open() {
        LeaderSkillModule::instance().showPanel();
        play("step 300");
    }
    void chooseFirstHero() { play("tap hero.card_mouse\n step 500\n tap HeroListItem#1"); }
};

TEST_F(LeaderSkillTest, SelfStudyIsFreeThenCostsMoneyThenEndsForTheDay) {
    start();
    open();
    const int money = user().money();
    // Six trainings, counted by what is left afterwards. The fee shows up once three are left, so
    // the taps that lead to 2, 1 and 0 are the ones paid for, 3 × 10000 in all.
    for (int left = 5; left >= 0; --left) {
        play("tap btn_leader_skill_free\n expect times_num " + std::to_string(left));
        EXPECT_EQ(driver().sees("money_fee"), left <= 3);
    }
    play("tap btn_leader_skill_cash\n wait training.result");
    EXPECT_EQ(user().money(), money - 3 * 10000);
    EXPECT_FALSE(isEnabled("btn_leader_skill_free"));
    EXPECT_FALSE(isEnabled("btn_leader_skill_confirm"));
    play("wait money_fee\n tap title_mc.btn_back");

    // The trained skill is still waiting after the new login. Confirm was disabled before for want
    // of a hero, and is enabled as soon as one is chosen.
    logInAgain();
    open();
    play("absent money_fee\n wait training.result");
    chooseFirstHero();
    EXPECT_TRUE(isEnabled("btn_leader_skill_confirm"));
    play("tap title_mc.btn_back");
    passHours(24);
    open();
    play("expect times_num 6");
}

TEST_F(LeaderSkillTest, AMasterWantsCash) {
    player().cash = 31;
    start();
    open();
    play("tap btn_leader_skill_cash\n wait training.result");
    EXPECT_EQ(user().cash(), 1);
    user().setCash(31, "");
    play("expect have_cash 31");
    user().setCash(1, "");
    // Puts a blue skill in place of the trained one. With an orange one waiting, the panel would
    // ask about that skill, and the test needs the dialog about gold.
    SLeaderSkillUserDataResp blueSkillWaits;
    blueSkillWaits.skillId = "open_scroll";
    push(blueSkillWaits);
    play("tap btn_leader_skill_cash\n dialog Insufficient Gold");
}

TEST_F(LeaderSkillTest, AnOrangeSkillIsNotTrainedOverUnasked) {
    start();
    SLeaderSkillUserDataResp orangeSkillWaits;
    orangeSkillWaits.skillId = "rally";
    answerNext<CLeaderSkillUserDataRequest>(orangeSkillWaits);
    open();
    play("tap btn_leader_skill_cash\n dialog looks good\n no\n step 500");
    EXPECT_EQ(requestCount<CLeaderSkillTraining>(), 0);
    play("tap btn_leader_skill_cash\n yes\n step 500");
    EXPECT_EQ(requestCount<CLeaderSkillTraining>(), 1);

    push(orangeSkillWaits);
    push(SLeaderSkillUserDataResp());  // by now a hero has learned it
    play("tap btn_leader_skill_cash\n step 500");
    EXPECT_EQ(requestCount<CLeaderSkillTraining>(), 2);
}

TEST_F(LeaderSkillTest, ASkillLearnedIntoTheActiveSlotIsCastInTheNextFight) {
    start();
    open();
    chooseFirstHero();  // blue, with two slots
    play("tap btn_leader_skill_free\n tap btn_leader_skill_confirm\n step 400\n tap chooser.row2\n step 300");
    const auto row = driver().middleOf("chooser.row0");
    driver().drag(row, {row.x, row.y - 20});
    driver().step(300);
    EXPECT_EQ(requestCount<CLeaderSkillConfirmLearn>(), 0) << "neither for a closed place nor for a swipe";
    play("tap chooser.row0\n gone chooser\n wait help_txt");
    EXPECT_FALSE(isEnabled("btn_leader_skill_confirm"));
    ASSERT_TRUE(user().readHero("h2")->leaderSkill);
    EXPECT_EQ(hero("h2").leaderSkillDataId, user().readHero("h2")->leaderSkill->dataId);

    SBattleSequence next;
    // The fight runs on the account's data and not on the client's, so the skill appears in it
    // only if the learning reached the server.
    sandbox::fight(sandbox::Team::ofPlayer(player()), sandbox::Team::ofPlayer(*account("new").user), 1)
        .fill(next);
    std::set<std::string> cast;
    for (const auto& leader : next.leaderSequence) {
        // The other side has leaders too; their skills are left out, as one of them could match by
        // chance.
        if (!leader->isAttackerEnemy) cast.insert(leader->buffEffectList.at(0)->skillDataId);
    }
    EXPECT_THAT(cast, testing::Contains(hero("h2").leaderSkillDataId));
}

TEST_F(LeaderSkillTest, AHeroWhoHasJustBeenWonCanLearn) {
    const sandbox::Player lord = *server().findPlayerByGamerTag("PLAY01");
    std::erase_if(player().allheros, [&](const auto& card) { return !lord.isInAnyFormation(card->id); });
    start();
    play(
        "tap PanelHome.btnReward\n tap PanelBonus.mouse2\n step 600\n tap MailItem:\"Welcome\"\n step 1200\n"
        "tap getBonusBtn\n gone getBonusBtn\n tap closeBtn\n gone PanelReadMail");
    // The hero from the mail is the newest card and thus the last in the account's list.
    const auto won = user().readHero(player().allheros.back()->id);
    const std::string row = "HeroListItem:\"" + won->readDesignData()->name + "\"";
    open();
    play("tap hero.card_mouse\n step 900\n scroll PanelLeaderSkill " + row + "\n step 600\n tap " + row);
    play(
        "tap btn_leader_skill_free\n tap btn_leader_skill_confirm\n step 400\n tap chooser.row0\n gone "
        "chooser");
    // This pointer was taken before the learning, so the client has to change the hero in place.
    EXPECT_TRUE(won->leaderSkill);
}

TEST_F(LeaderSkillTest, ALearnAnswerNeedsNothingThatTheClientRemembers) {
    start();
    playerMayDiffer();
    SLeaderSkillConfirmLearn answer;
    answer.heroUuid = "h1";
    answer.skillId = "rally";
    // Slot 1 takes the skill; -1 and 7 lie outside the hero's places and must change nothing.
    for (const int slot : {1, -1, 7}) {
        answer.idx = slot;
        push(answer);
    }
    EXPECT_THAT(user().readHero("h1")->leaderSkillList, testing::ElementsAre("raised_flag", "rally"));
    // Nothing in this test has opened the panel, so the answer itself has to bring it up.
    play("wait PanelLeaderSkill");
}

}  // namespace
}  // namespace talvek
