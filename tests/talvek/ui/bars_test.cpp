/*
 * Opens the top or the bottom bar alone, changes it through setters and taps, and checks its
 * numbers, its visible parts and the ids of the events it sends. The fixture makes the opened bar
 * the event root and collects the ids in one list, in order of arrival. Comparing that whole list
 * also proves that nothing else was sent. Slides and notices take time, so the driver has to be
 * stepped before their results are read.
 */
#include "stage/button.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/ui/share/share_border_text.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main_bottom.h"
#include "talvek/ui/ui_main_top.h"
#include "tests/support/ui_world.h"

namespace talvek {
namespace {

UIMainTopData playerOfLevel9() {
    UIMainTopData data;
    data.nickname = "Lady Mei";
    data.rank = "Lieutenant";
    data.level = 9;
    data.energy = 4;
    data.energyMax = 60;
    data.energyRecTime = 250;
    data.experience = 1234;
    data.experienceMax = 5000;
    data.money = 12450;
    data.cash = 380;
    data.loyalty = 75;
    data.kingdom = 3;
    return data;
}

struct BarsTest : testing::Test {
    tests::UiWorld ui;
    std::vector<std::string> events;

    template <class Bar>
    Bar& open(const char* name) {
        // The bar is handed out by reference while this pointer ends with the function, so the
        // test relies on ui to keep the bar alive.
        auto bar = ui.add<Bar>(name);
        bar->setSize(640, 960);
        DisplayBase::setEventRoot(
            {bar.get(), "heard", [this](Message& message) { events.push_back(message.id()); }});
        return *bar;
    }
    std::string number(const std::string& name) { return ui.driver.text(name); }
};

TEST_F(BarsTest, TheTopShowsThePlayer) {
    auto& top = open<UIMainTop>("UIMainTop");
    top.refreshUITop(playerOfLevel9());  // too early
    // A refresh before initUITop has to leave the field empty, without failing.
    EXPECT_EQ(top.child<ShareNumber>("ui_top_lv").number(), "");
    top.initUITop(playerOfLevel9());
    const auto shown = [&](const char* name) { return top.child<ShareNumber>(name).number(); };
    EXPECT_EQ(shown("ui_top_lv"), "9");
    EXPECT_EQ(shown("ui_top_energynum"), "4/60");
    EXPECT_EQ(shown("energy_regen_time"), "04:10");
    EXPECT_EQ(shown("ui_top_money"), "12450");
    EXPECT_EQ(top.child<ShareBorderText>("ui_top_name").txt(), "Lady Mei");
    // The full bar is 430 wide, so 4 of 60 makes about 28.67.
    EXPECT_NEAR(top.child("ui_top_energybar").width(), 430 * 4 / 60.0, 0.01);
    // Kingdom 3 in the player's data has to bring this background.
    EXPECT_TRUE(top.find("topbg.topbg_wu"));

    // Energy may exceed its maximum. The text tells the true 130, the bar stops at its full width,
    // and the time until the next point is hidden.
    top.changeEnergy(130, 60);
    EXPECT_EQ(shown("ui_top_energynum"), "130/60");
    EXPECT_EQ(top.child("ui_top_energybar").width(), 430);
    EXPECT_FALSE(top.child("energy_regen_time").visible());

    struct Time {
        int seconds;
        const char* text;
    };
    // Minutes are never turned into hours: 6000 seconds read 100:00. The field is still hidden by
    // the call above, so only its text is checked.
    for (const auto& [seconds, text] : {Time{9, "00:09"}, Time{59, "00:59"}, Time{6000, "100:00"}}) {
        top.setRegenTime(seconds);
        EXPECT_EQ(shown("energy_regen_time"), text);
    }
}

TEST_F(BarsTest, ATapTellsHowMuchExperienceIsMissing) {
    auto& top = open<UIMainTop>("UIMainTop");
    top.initUITop(playerOfLevel9());
    struct Case {
        int experience, maximum;
        const char *share, *needed;
    };
    // Kept as a reference because the node is later found inside needMcAni, while the checks go on
    // using it.
    auto& details = top.child("needMc");
    // The share is cut after one decimal, not rounded: 1234 of 5000 is 24.68 percent and shows as
    // 24.6%. Whole shares have no decimal. What is needed is the maximum less the experience, here
    // 5000 - 1234 = 3766.
    for (const auto& [experience, maximum, share, needed] :
         {Case{0, 5000, "0%", "5000"}, Case{2500, 5000, "50%", "2500"}, Case{1, 3, "33.3%", "2"},
          Case{999, 1000, "99.9%", "1"}, Case{1234, 5000, "24.6%", "3766"}}) {
        top.changeExperience(experience, maximum);
        EXPECT_EQ(details.child<ShareNumber>("curExp").number(), share);
        EXPECT_EQ(details.child<ShareNumber>("needExp").number(), needed);
    }
    EXPECT_EQ(details.alpha(), 0);
    ui.driver.tap("mouse_mc");
    // The tap area goes while the details show and is back 3500 ms after the tap; only then can
    // the second tap below start them again.
    EXPECT_FALSE(top.child("mouse_mc").visible());
    ui.driver.step(1000);
    EXPECT_EQ(details.alpha(), 1);
    EXPECT_TRUE(top.child("needMcAni").contains(&details));
    ui.driver.step(2500);
    EXPECT_TRUE(top.child("mouse_mc").visible());
    // Nothing is left that would play again when the bar comes back.
    EXPECT_TRUE(top.child("needMcAni").children().empty());
    ui.driver.tap("mouse_mc");
    ui.driver.step(500);
    EXPECT_TRUE(top.child("needMcAni").contains(&details));

    ui.driver.tap("cash_mouse_mc");
    // A single id in the list also proves that both taps on mouse_mc sent nothing.
    EXPECT_EQ(events, std::vector<std::string>{"event_uimian_top_cash_clicked"});
}

TEST_F(BarsTest, TheHighlightSlidesToTheChosenTab) {
    auto& bottom = open<UIMainBottom>("UIMainBottom");
    // The bar is 128 high and stands on the lower edge of the 960.
    EXPECT_EQ(bottom.y(), 960 - 128);
    const auto& highlight = bottom.child("btn_highlight_bg");
    // Counts frames until x equals the target exactly, so a slide that stops just short fails. It
    // gives up at 100, which the expectations below reject; 0 means that the highlight was there
    // already.
    const auto framesTo = [&](double x) {
        int frames = 0;
        for (; highlight.x() != x && frames < 100; ++frames) ui.driver.frame();
        return frames;
    };
    ui.driver.step(100);
    bottom.setBtnSelected(UiConstant::EVENT_UIBOTTOM_SHOW_BATTLE);
    // The tabs lie 106 apart: battle at 106, friends at 424, system at 530. One place takes 6
    // frames and five places only 8, so the time grows far less than the way.
    EXPECT_EQ(framesTo(106), 6);
    bottom.setBtnSelected(UiConstant::EVENT_UIBOTTOM_SHOW_HOME);
    EXPECT_EQ(framesTo(0), 6);
    bottom.setBtnSelected(UiConstant::EVENT_UIBOTTOM_SHOW_SYSTEM);
    EXPECT_EQ(framesTo(530), 8);
    // An id that belongs to no tab has to be put up with. The empty list then shows that setting
    // the selection from code sends no event.
    bottom.setBtnSelected("event_of_nobody");
    EXPECT_TRUE(events.empty());

    // Two taps and a direct call choose battle, yet only one event is expected: choosing the tab
    // that is already chosen stays silent.
    ui.driver.tap("btn_battle");
    ui.driver.tap("btn_battle");
    bottom.onBtnBattleClicked();
    ui.driver.tap("btn_friends");
    EXPECT_EQ(events,
              (std::vector<std::string>{"event_uibottom_show_battle", "event_uibottom_show_friends"}));
    EXPECT_LE(framesTo(424), 8);
}

TEST_F(BarsTest, ALockedTabTellsItsLevelForTwoSeconds) {
    auto& bottom = open<UIMainBottom>("UIMainBottom");
    bottom.setBtnMallIsEnabled(false, 10);
    // While the tab is locked, mallMouse takes the tap in place of the dimmed btn_mall.
    EXPECT_NEAR(bottom.child("btn_mall").alpha(), 0.3, 0.001);
    ui.driver.tap("mallMouse");
    EXPECT_FALSE(ui.driver.sees("mallMouse"));
    ui.driver.step(1500);
    EXPECT_EQ(ui.driver.text("mall_open_ani.level"), "10");
    // The notice must not stretch the bar, whose lower edge stays at 960.
    EXPECT_EQ(bottom.y() + bottom.height(), 960);
    ui.driver.tap(ui.driver.middleOf("btn_mall"));  // nothing to be had here
    EXPECT_TRUE(events.empty());
    const auto friends = ui.driver.middleOf("btn_friends");
    ui.driver.tap(stage::Point{friends.x - 40, friends.y});  // the notice reaches over it
    // Reading the list with std::exchange also empties it, so the later checks start from nothing.
    EXPECT_EQ(std::exchange(events, {}), std::vector<std::string>{"event_uibottom_show_friends"});
    ui.driver.step(1000);
    EXPECT_TRUE(bottom.child("mall_open_ani").children().empty());
    EXPECT_TRUE(ui.driver.sees("mallMouse"));

    // The level is reached while the notice shows.
    ui.driver.tap("mallMouse");
    // The end of the notice must not lock the tab again: after it, btn_mall itself has to take the
    // tap.
    bottom.setBtnMallIsEnabled(true, 10);
    ui.driver.step(3000);
    EXPECT_TRUE(events.empty());
    ui.driver.tap("btn_mall");
    EXPECT_EQ(events, std::vector<std::string>{"event_uibottom_show_mall"});
}

}  // namespace
}  // namespace talvek
