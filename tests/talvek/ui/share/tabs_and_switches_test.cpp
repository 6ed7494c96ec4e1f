/*
 * Checks four shared controls, a list title, a row of tabs, a slider with three stops and an
 * on/off switch, by driving them as a player would. A UiWorld puts the control on a stage, its
 * driver plays the finger, and a Witness keeps what the callback was told, in order, as tuples.
 * The tests compare the whole list, so a call too many fails just as a missing one does.
 */
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_auto_bottom.h"
#include "talvek/ui/share/share_bottom_btn.h"
#include "talvek/ui/share/share_check_box.h"
#include "talvek/ui/share/share_off_and_on.h"
#include "talvek/ui/share/share_text.h"
#include "tests/support/ui_world.h"

namespace talvek {
namespace {

using Steps = std::vector<std::tuple<int>>;

struct TabsTest : testing::Test {
    tests::UiWorld ui;
};

TEST_F(TabsTest, TheTitlesInfosKeepClearOfEachOtherAndOfTheButtons) {
    const auto title = ui.add<SelectListTitle>("SelectListTitle");
    title->txt02().setText("Team Command Strength");
    title->txt03().setText("35/60");
    title->txt01().setText("Only orange, fully tempered and strengthened\nweapons\ncan be\napplied");
    title->setShowConfirmBtn(true);
    const auto first = title->txt01().bounds(), second = title->txt02().bounds();
    // One pixel of overlap between the wrapped text and the line under it is tolerated.
    EXPECT_GE(second.y + 1, first.y + first.height);
    EXPECT_LE(second.y + second.height, 124);
    EXPECT_LE(first.x + first.width, title->child("btn_confirm").x());
    EXPECT_EQ(title->txt03().y(), title->txt02().y());
    EXPECT_NEAR(title->txt03().x(), second.x + second.width + 6, 1);
}

TEST_F(TabsTest, TellsWhichOtherTabWasTapped) {
    tests::Witness<int> chosen;
    const auto tabs = ui.add<ShareAutoBottom>("ShareAutoBottom", 0, 842);
    tabs->registerChangeBtnCallback(chosen.callback());
    tabs->setAutoBtn({ui.symbols.create("HeroCommonProp"), nullptr, ui.symbols.create("HeroSkillProp")});
    const auto& row = tabs->child("btnMc");
    EXPECT_EQ(row.children().size(), 4u);
    EXPECT_EQ(row.bounds().x, int((640 - row.width()) / 2));

    // Tab 0 is selected from the start, so its tap is silent. A tap does not select by itself:
    // mouse1 is told twice, until setSelectIndex(1) makes it the current tab.
    ui.driver.tap("mouse0");
    ui.driver.tap("mouse1");
    ui.driver.tap("mouse1");
    EXPECT_EQ(chosen.told, (Steps{1, 1}));
    tabs->setSelectIndex(1);
    ui.driver.tap("mouse1");
    tabs->setDisabledIndex(0, true);
    ui.driver.tap("mouse0");
    EXPECT_EQ(chosen.told, (Steps{1, 1}));
    tabs->setDisabledIndex(0, false);
    ui.driver.tap("mouse0");
    EXPECT_EQ(chosen.told, (Steps{1, 1, 0}));

    tabs->showOpenAni(22, 1);
    ui.driver.step(500);
    EXPECT_EQ(ui.driver.text("openAni.level"), "22");
}

struct CheckBoxTest : testing::Test {
    tests::UiWorld ui;
    tests::Witness<int> chosen;
    // Built through ui, which therefore has to be declared above it.
    std::shared_ptr<ShareCheckBox> box = ui.add<ShareCheckBox>("ShareCheckBox", 100, 300);

    CheckBoxTest() { box->registerSelectCallback(chosen.callback()); }
    double knob() const { return box->child("btn").x(); }
    bool refused() const { return box->child("bar_red_middle").visible(); }
    // The box stands at (100, 300), so a knob at x 202 has its middle at 100 + 202 + 34 = 336 on
    // the stage.
    stage::Point at(double x) const { return {100 + x + 34, 330}; }  // the middle of the knob there
};

TEST_F(CheckBoxTest, GoesToTheStopThatIsTapped) {
    box->setMaxMode(ShareCheckBox::HIGH);
    // Modes out of range are put up with: after 3 and -1 the last stop can still be reached and is
    // told as 2.
    box->setMaxMode(3);
    box->setCurrMode(-1);
    ui.driver.tap(at(202));
    EXPECT_EQ(knob(), 202);
    ui.driver.tap(at(202));
    EXPECT_EQ(chosen.told, (Steps{2, 2}));

    // Also when the finger leaves before it lets go: the owner must know what is shown.
    ui.driver.press(at(102));
    ui.driver.move({600, 900});
    ui.driver.release({600, 900});
    EXPECT_EQ(knob(), 102);
    EXPECT_EQ(chosen.told, (Steps{2, 2, 1}));
}

TEST_F(CheckBoxTest, RefusesWhatIsNotAllowed) {
    box->setMaxMode(ShareCheckBox::MIDDLE);
    box->setCurrMode(ShareCheckBox::HIGH);
    EXPECT_EQ(box->currMode(), ShareCheckBox::MIDDLE);
    EXPECT_TRUE(box->child("forbidden3").visible());
    // A forbidden stop turns the bar red while the finger is on it; letting go tells the stop that
    // holds, here 1.
    ui.driver.press(at(202));
    EXPECT_TRUE(refused());
    ui.driver.release(at(202));
    EXPECT_FALSE(refused());
    EXPECT_EQ(chosen.told, (Steps{1}));

    ui.driver.press(at(102));
    ui.driver.move(at(160));
    EXPECT_TRUE(refused());
    ui.driver.move(at(110));
    EXPECT_FALSE(refused());
    EXPECT_EQ(knob(), 102);
    ui.driver.release(at(110));
    EXPECT_EQ(chosen.told, (Steps{1, 1}));
}

TEST_F(CheckBoxTest, TheKnobIsDragged) {
    box->setMaxMode(ShareCheckBox::HIGH);
    ui.driver.press(at(0));
    ui.driver.move(at(50));
    EXPECT_EQ(knob(), 50);
    EXPECT_NEAR(box->child("bar_green_middle").bounds().right(), 50 + 34, 0.01);
    // 90 is 12 short of the stop at 102, near enough to snap to it, while 50 lay too far from both
    // neighbours.
    ui.driver.move(at(90));
    EXPECT_EQ(knob(), 102);
    ui.driver.move(at(150));
    ui.driver.release({600, 900});  // back to the stop that it touched last
    EXPECT_EQ(chosen.told, (Steps{1}));
    EXPECT_EQ(knob(), 102);
}

TEST_F(TabsTest, ASwitchFlips) {
    tests::Witness<bool> told;
    const auto flip = ui.add<ShareOffAndOn>("ShareOffAndOn", 100, 300);
    flip->registerClickCallback(told.callback());
    // Setting the state from code tells nobody; the first callback comes from the first tap.
    flip->setOffAndOn(true);
    ui.driver.tap("ShareOffAndOn");
    ui.driver.tap("ShareOffAndOn");
    EXPECT_EQ(told.told, (std::vector<std::tuple<bool>>{false, true}));
}

}  // namespace
}  // namespace talvek
