/*
 * Lays guides, chat boxes and dialogs over the shell's screens and checks who gets the taps, what
 * can be seen and which callbacks run. The tests share one fixture: its ui shows and hides the
 * panels, its driver moves the time on and taps, and its events list takes a name from each
 * callback that runs. Panels come and go with animations, so a test steps the time on before it
 * looks at the state they end in, or steps too little on purpose to catch them halfway.
 */
#include "stage/files.h"
#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/ui/animation/connecting_animation.h"
#include "talvek/ui/share/panel_boss_chat_box.h"
#include "talvek/ui/share/panel_npc_chat_box.h"
#include "talvek/ui/ui_constant.h"
#include "tests/support/shell_world.h"

namespace talvek {
namespace {

struct OverlaysTest : testing::Test, stage::Listener {
    tests::ShellWorld home{720, 1280};
    UIMain& ui = home.ui;
    stage::Driver& driver = home.driver;
    std::vector<std::string> events;

    // The name is copied into the callback, which runs long after the argument is gone. Comparing
    // the list afterwards shows the order and the number of calls at once.
    stage::Callback<void()> note(const std::string& event) {
        return {this, event, [this, event] { events.push_back(event); }};
    }
};

// The box beneath tells when a tap gets past the guide. Three guides are asked for in a row and
// only the last may report, so "first" and "second" must not turn up in the events.
TEST_F(OverlaysTest, AGuideLetsOnlyItsSpotBeTapped) {
    auto under = stage::make<stage::Box>(640, 1200);
    under->setTakesTaps(true);
    under->listen(stage::on::tap, {this, "under", [this](stage::Event&) { events.push_back("under"); }});
    ui.child("layer02").addChild(under);

    ui.showPanelGuideRectangle({"", 10, 20}, note("first"));
    // With the bottom edge given, the spot moves from 648 down to 825.78 on this tall screen. The
    // third guide names no edge and stays at 648.
    ui.showPanelGuideCircle({"", -98, 648, GuideSpot::Edge::bottom}, note("second"));
    // A new guide replaces the one before it instead of lying beside it.
    EXPECT_EQ(driver.node("guideLayer").children().size(), 1);
    EXPECT_NEAR(driver.node("PanelGuideCircle").y(), 825.78, 0.01);
    // No node is called "nowhere", so the guide falls back on the coordinates given with the name.
    ui.showPanelGuideCircle({"nowhere", 100, 648}, note("third"));
    EXPECT_FALSE(driver.sees("PanelGuideCircle.mouse")) << "the ring is still closing";
    driver.step(500);
    EXPECT_EQ(driver.node("PanelGuideCircle").position(), (stage::Point{100, 648}));
    const double closedRing = driver.node("PanelGuideCircle.show_ani").width();
    // This tap misses the spot. It reaches neither the callback nor the box beneath, but starts
    // the ring again, which is therefore wider after 50 ms than it was at rest.
    driver.tap({50, 50});
    driver.step(50);
    EXPECT_THAT(events, testing::IsEmpty());
    EXPECT_GT(driver.node("PanelGuideCircle.show_ani").width(), closedRing) << "it closes anew";
    driver.tap("PanelGuideCircle.mouse");
    // The second tap is neither counted again nor passed on: the list ends with a single "third",
    // and its "under" comes from the last tap.
    driver.tap("PanelGuideCircle.mouse");
    driver.step(500);
    driver.tap({50, 50});
    EXPECT_THAT(events, testing::ElementsAre("third", "under"));
}

TEST_F(OverlaysTest, APointerMovesWithItsNode) {
    // The guide is asked for before its node exists and has to find it once it is added.
    ui.showPanelGuideRectangle({"row"}, note("row"));
    auto row = stage::make<stage::Box>(300, 90);
    row->setName("row");
    ui.child("layer02").addChild(row);
    // The second place shows that the guide keeps following the node instead of reading its
    // position once.
    for (const double y : {400, 700}) {
        row->setPosition(40, y);
        driver.step(50);
        const auto area = driver.node("PanelGuideRectangle.mouse").boundsIn(ui);
        EXPECT_NEAR(area.x, 40, 0.01);
        EXPECT_NEAR(area.y, y, 0.01);
        EXPECT_NEAR(area.width, 300, 0.01);
    }
}

TEST_F(OverlaysTest, AHandPointsFromWhereItHidesNoWords) {
    const auto button = stage::make<stage::Box>(100, 100);
    button->setName("button");
    const auto words = stage::make<stage::TextField>();
    words->setText("Equipment");
    for (const auto& node : std::initializer_list<stage::NodePointer>{button, words})
        ui.child("layer02").addChild(node);
    button->setPosition(270, 400);
    // The button reaches from 400 down to 500. Words at 530 lie below it and turn the hand over,
    // which a negative scaleY shows; words at 350 begin above it and leave the hand upright.
    for (const bool areBelow : {true, false}) {
        words->setPosition(300, areBelow ? 530 : 350);
        ui.showPanelGuideCircle({"button"}, note("tapped"));
        driver.step(500);
        EXPECT_EQ(driver.node("PanelGuideCircle.hand").scaleY() < 0, areBelow);
    }
}

TEST_F(OverlaysTest, ASuggestionLeadsOnOnlyWhenTappedAndNeverClearsItsSuccessor) {
    ui.showPanelGuideNoClick({}, GuideShape::circle, note("ignored"));
    // Left alone, the suggestion is still there after 3200 ms and gone by 3700 ms. Its callback
    // must not run then, which the list with nothing but "tapped" confirms further down.
    driver.step(3200);
    EXPECT_TRUE(driver.sees("circleMouse"));
    driver.step(500);
    EXPECT_FALSE(driver.sees("PanelGuideNoClick"));

    ui.showPanelGuideNoClick({}, GuideShape::rectangle, note("tapped"));
    driver.tap("rectangleMouse");
    driver.step(500);
    EXPECT_THAT(events, testing::ElementsAre("tapped"));

    ui.showPanelGuideNoClick({}, GuideShape::circle, note("replaced"));
    ui.showPanelGuideCircle({}, note("successor"));
    // By now the time of the replaced suggestion has long run out. Its end must not take away the
    // guide that followed it.
    driver.step(5000);
    EXPECT_TRUE(driver.sees("PanelGuideCircle"));
}

TEST_F(OverlaysTest, ASpeakerComesWithHisPortraitOrWithoutOne) {
    auto& files = home.world.get<stage::Files>();
    // This file exists but cannot be read as a picture. The speaker must still come with his
    // words, just without a portrait.
    files.write(std::string(UiConstant::CARD_PATH_ART_ASSETS) + "broken.svg", "no picture");
    struct Case {
        const char* icon;
        bool hasPortrait;
    };
    for (const auto& [icon, hasPortrait] :
         {Case{"wei01_05", true}, Case{"nobody", false}, Case{"broken", false}}) {
        SCOPED_TRACE(icon);
        ui.hideAllGuide();
        ui.showPanelGuideBossChat(icon, "Qiao Wenshu", "Onwards!");
        driver.step(50);
        EXPECT_THAT(driver.text("PanelGuideBossChat"), testing::HasSubstr("Onwards!"));
        EXPECT_EQ(driver.node("PanelGuideBossChat.pic").children().size(), hasPortrait ? 1 : 0);
    }
    ui.hideAllGuide();
    ui.showPanelGuideBossChat("wei02_04", "Late", "");
    // No time passes between showing and hiding, so whatever is still on its way must not bring
    // the box back.
    ui.hideAllGuide();
    driver.step(200);
    EXPECT_FALSE(driver.sees("PanelGuideBossChat")) << "the tutorial was over before his portrait came";
}

TEST_F(OverlaysTest, ABossSpeaksUntilHeIsSentAway) {
    ui.showPanelBossChatBox(stage::make<stage::Box>(234, 312), "Dong Zhuo", "You <b>again</b>?",
                            note("shown"), note("gone"));
    driver.step(1000);
    EXPECT_THAT(events, testing::ElementsAre("shown"));
    // The tags are taken as markup and do not show up in the text.
    EXPECT_NE(driver.text("PanelBossChatBox").find("You again?"), std::string::npos);
    ui.hidePanelBossChatBox();
    driver.step(1000);
    EXPECT_THAT(events, testing::ElementsAre("shown", "gone"));
    EXPECT_FALSE(driver.sees("PanelBossChatBox"));
    // Without a box to send away this does nothing, and "gone" is not told a second time.
    ui.hidePanelBossChatBox();
    driver.step(1000);
    EXPECT_EQ(events.size(), 2);
}

TEST_F(OverlaysTest, ABossNeitherInterruptsADialogNorTakesItAlong) {
    // Either the dialog comes while the boss speaks, or he is called while it is already open.
    // Both times he is sent away and the dialog must stay until it is answered.
    for (const bool speaksFirst : {true, false}) {
        SCOPED_TRACE(speaksFirst);
        if (speaksFirst) ui.showPanelBossChatBox(nullptr, "Dong Zhuo", "You again?");
        driver.step(1000);
        ConfirmModule::instance().showSimpleConfirmPanel("News", "The link is lost.");
        driver.step(1000);
        if (!speaksFirst) ui.showPanelBossChatBox(nullptr, "Dong Zhuo", "You again?");
        ui.hidePanelBossChatBox();
        driver.step(1000);
        EXPECT_TRUE(driver.sees("PanelCommonConfirm"));
        EXPECT_FALSE(driver.sees("PanelBossChatBox"));
        driver.tap("BtnConfirm");
        driver.step(1000);
    }
}

// A guide lets only its spot be tapped, yet the dialog's button has to work while the guide is up.
// Afterwards the guide must still be there and take its own tap.
TEST_F(OverlaysTest, AGuideWaitsBehindADialog) {
    ui.showPanelGuideCircle({}, note("tapped"));
    driver.step(500);
    ConfirmModule::instance().showSimpleConfirmPanel("News", "The link is lost.");
    driver.step(500);
    driver.tap("BtnConfirm");
    driver.step(500);
    EXPECT_FALSE(driver.sees("PanelCommonConfirm"));
    driver.tap("PanelGuideCircle.mouse");
    driver.step(500);
    EXPECT_THAT(events, testing::ElementsAre("tapped"));
}

TEST_F(OverlaysTest, TheNewsWaitBehindWhatMustBeAnswered) {
    ui.showPanel(UiConstant::PANEL_SYSTEM_ANNOUNCEMENT);
    ConfirmUiData lost;
    lost.titleStr = "Link lost";
    lost.yesCallBack = note("answered");
    lost.mustBeAnswered = true;
    ConfirmModule::instance().showConfirmPanel(lost);
    driver.step(500);
    driver.tap("PanelCommonConfirm.BtnConfirm");
    driver.step(500);
    EXPECT_THAT(events, testing::ElementsAre("answered"));
    EXPECT_TRUE(driver.sees("PanelSystemAnnouncement"));
}

// One short line gets the least height of 160. Six lines make the background as high as the text
// plus 60, so a text 150 high would need 210.
TEST_F(OverlaysTest, ASpeechBubbleGrowsWithItsWords) {
    ShareNPCChatBox bubble;
    bubble.setText("Short.");
    EXPECT_EQ(bubble.child("chat_bg").height(), 160);
    bubble.setText("One\nTwo\nThree\nFour\nFive\nSix");
    EXPECT_EQ(bubble.child("chat_bg").height(), bubble.child<stage::TextField>("txt").textHeight() + 60);
}

}  // namespace
}  // namespace talvek
