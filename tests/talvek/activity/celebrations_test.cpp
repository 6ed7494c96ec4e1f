#include <gmock/gmock.h>

#include "stage/browser.h"
#include "stage/clipboard.h"
#include "talvek/activity/celebration_entrance_module.h"
#include "talvek/bonus/bonus_data.h"
#include "talvek/core/util/properties.h"
#include "talvek/gameevent/game_event_data.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/inpour/inpour_data.h"
#include "talvek/msg/bonus.h"
#include "talvek/msg/system.h"
#include "talvek/ui/activity/activity_reward_ui_data.h"
#include "tests/support/game_test.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct CelebrationsTest : tests::GameTest {
    static int amount() { return CelebrationEntranceModule::instance().activityAmount(); }
    static GameEventData& addEvent(const std::string& id, const std::string& begin, const std::string& end) {
        auto& event = *(GameEventManager::instance().mapDesignData[id] = std::make_shared<GameEventData>());
        event.id = id;
        event.serverId = {"ALL"};
        event.beginTime = begin;
        event.endTime = end;
        return event;
    }
};

TEST_F(CelebrationsTest, WithNothingOnOnlyTheTopUpGoalsAreOpen) {
    playAs("new");
    start();
    InpourManager::instance().inpourActivity.clear();
    InpourManager::instance().consumeActivity.clear();
    GameEventManager::instance().mapDesignData.clear();
    ProjectSettingManager::instance().reviewRewardDisable = true;
    EXPECT_EQ(amount(), 0);
    CelebrationEntranceModule::instance().showCelebrationEntrancePanel();
    for (const char* button :
         {"btn_inpour_activity", "btn_spend_activity", "btn_login_bonus", "btn_activity_info"})
        EXPECT_FALSE(isEnabled(button)) << button;
    play(
        "absent btn_comment_good\n absent btn_share\n absent badge\n tap tile4.lock\n step 500\n"
        "save celebrations_locked.png\n expect tile4.aniMc From level\n tap btn_inpour_sum\n step 600\n"
        "expect GoldTierItem#1 any amount");
    EXPECT_FALSE(isEnabled("BtnReceiveAllBonus"));
}

TEST_F(CelebrationsTest, AnOpenHubFollowsWhatBeginsAndEnds) {
    start();
    auto& topUps = InpourManager::instance().inpourActivity;
    const auto activity = topUps.begin()->second;
    topUps = {{activity->id, activity}};
    activity->startDate = "2027-1-6";  // it is noon of that day
    activity->startTime = "12:30";
    activity->duration = 60;
    GameEventManager::instance().mapDesignData.clear();
    play("tap btnCelebration");
    EXPECT_FALSE(isEnabled("btn_inpour_activity") || isEnabled("btn_activity_info"));

    addEvent("today", "2027-01-06 12:20:00", "2027-01-06 13:00:00");
    passHours(0.6);
    EXPECT_TRUE(isEnabled("btn_inpour_activity") && isEnabled("btn_activity_info"));
    play("expect tile5.badge 1\n tap btn_inpour_activity\n tap btn_back");
    passHours(1);
    EXPECT_FALSE(isEnabled("btn_inpour_activity") || isEnabled("btn_activity_info"));
}

TEST_F(CelebrationsTest, NoticesAreOfThisZoneAndRunningOnesComeFirst) {
    start();
    auto& manager = GameEventManager::instance();
    manager.mapDesignData.clear();
    const std::string past = "2027-01-01 00:00:00", future = "2027-02-01 10:30:00";
    const std::string zone =
        std::to_string(Properties::instance().getProperty(Constant::LAST_LOGIN_ZONE_ID).integer());
    addEvent("coming", future, future);
    addEvent("over", past, past);
    addEvent("endless", past, "never").index = 2;
    addEvent("here", past, future).serverId = {"77", zone};
    addEvent("elsewhere", past, future).serverId = {"0" + zone, "all"};
    addEvent("nowhere", past, future).serverId = {};
    std::vector<std::string> ids;
    for (const auto& event : manager.readOpenGameEventDatas()) ids.push_back(event->id);
    EXPECT_THAT(ids, ElementsAre("here", "endless", "coming"));
    EXPECT_EQ(manager.readOpeningGameEventDataAmount(), 2);

    const struct {
        std::string begin, end, text;
    } cases[] = {
        {past, "2027-01-07 14:05:00", "countdown for the activity  1 Days 2 Hours 5 Minutes "},
        {past, "2027-01-06 12:50:00", "countdown for the activity  50 Minutes "},
        {past, "2027-02-15 12:00:00", "countdown for the activity  40 Days 0 Hours 0 Minutes "},
        {past, "never", ""},
        {future, future, "2027-02-01 10:30 start"},
        {"soon", future, " start"},
    };
    for (const auto& [begin, end, text] : cases)
        EXPECT_EQ(addEvent("one", begin, end).readUiData().activityOpenTime, text);
}

TEST_F(CelebrationsTest, AReviewIsReportedAfterItsDelayWhereverThePlayerIs) {
    tests::keepDriver();  // the clipboard belongs to the video driver, which played tests don't load
    start();
    std::string opened;
    stage::World::current().get<stage::Browser>().opener = [&](const std::string& address) {
        opened = address;
        return true;
    };
    BonusManager::instance().mapReviewBonus.at("review")->reviewWord = {"{name} {gamerTag} {name}"};
    const int before = amount();
    play("tap btnCelebration\n tap btn_comment_good\n tap BtnGoodComment\n tap btn_back\n step 28000");
    cutLink();  // the report has to outlast a new login
    EXPECT_EQ(stage::readClipboard(), "Practice PLAY01 {name}");
    EXPECT_THAT(opened, HasSubstr("review.html"));
    EXPECT_EQ(requestCount<CBonusReviewRequest>(), 0);
    play("step 2100\n tap btnCelebration");
    EXPECT_EQ(requestCount<CBonusReviewRequest>(), 1);
    EXPECT_EQ(amount(), before - 1);
    EXPECT_FALSE(isEnabled("btn_comment_good"));
}

TEST_F(CelebrationsTest, TheNextPlayerGetsNothingOfAWaitingReview) {
    start();
    BonusManager::instance().mapReviewBonus.at("review")->delay = 60;
    play("tap btnCelebration\n tap btn_comment_good\n tap BtnGoodComment\n tap btn_back");
    logInAs("master");
    play("step 61000");
    EXPECT_EQ(requestCount<CBonusReviewRequest>(), 0);
    EXPECT_TRUE(user().reviewRewards.empty());
}

TEST_F(CelebrationsTest, AClaimOfTopUpGoalsLeavesEnergyOutAndSurvivesARefusal) {
    start();
    BonusManager::instance().mapInpourBonus.at("gold01")->bonus.back()->energy = 5;
    SInpourBonusError refusal;
    refusal.code = SInpourBonusError::FAIL_TYPE_REPEAT;
    answerNext<CInpourBonusRequest>(refusal);
    play("tap btnCelebration\n tap btn_inpour_sum\n tap BtnReceiveAllBonus\n dialog Repeated Claiming\n yes");
    std::vector<std::string> lines;
    for (const auto& line : lastRequest<CInpourBonusRequest>().requestInfoList)
        lines.push_back(line->bonusId + "/" + line->subId);
    EXPECT_THAT(lines, ElementsAre("gold00/1", "gold01/1"));

    play("tap BtnReceiveAllBonus\n dialog Reward Result");
    push(SSystemCommonConfirm());  // takes the result's place
    play(
        "yes\n absent GoldTierItem:\"First purchase\"\n tap BtnReceiveAllBonus\n wait GoldTierItem:\"/300\"");
    EXPECT_EQ(requestCount<CInpourBonusRequest>(), 2);
}

}  // namespace
}  // namespace talvek
