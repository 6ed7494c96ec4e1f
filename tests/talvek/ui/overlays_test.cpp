#include "stage/files.h"
#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/ui/animation/connecting_animation.h"
#include "talvek/ui/share/panel_boss_chat_box.h"
#include "talvek/ui/share/panel_npc_chat_box.h"
#include "talvek/ui/ui_constant.h"
#include "tests/support/shell_world.h"

namespace talvek {
namespace {

struct TestGuide : PanelGuide {
    TestGuide() {
        setName("guide");
        auto spot = stage::make<stage::Box>(80, 80);
        spot->setName("spot");
        spot->setTakesTaps(true);
        spot->listen(stage::on::tap, this, &TestGuide::tapped);
        addChild(spot);
    }
    void tapped() { finish(Tapped::yes); }
};

struct TestSpeaker : GuideSpeaker {
    TestSpeaker() { setName("speaker"); }
    void setBossInfo(const std::string& name, const std::string&) override { words = name; }
    void setPic(stage::NodePointer portrait) override { pic = std::move(portrait); }
    std::string words;
    stage::NodePointer pic;
};

struct OverlaysTest : testing::Test, stage::Listener {
    tests::ShellWorld home{720, 1280};
    UIMain& ui = home.ui;
    stage::Driver& driver = home.driver;
    std::vector<std::string> events;

    OverlaysTest() {
        auto& symbols = home.world.get<stage::Symbols>();
        symbols.addClass<TestGuide>(UiConstant::PANEL_GUIDE_CIRCLE);
        symbols.addClass<TestGuide>(UiConstant::PANEL_GUIDE_RECTANGLE);
        symbols.addClass<TestSpeaker>(UiConstant::PANEL_GUIDE_BOSS_CHAT);
    }
    stage::Callback<void()> note(const std::string& event) {
        return {this, event, [this, event] { events.push_back(event); }};
    }
};

TEST_F(OverlaysTest, AGuideLetsOnlyItsSpotBeTapped) {
    auto under = stage::make<stage::Box>(640, 1200);
    under->setTakesTaps(true);
    under->listen(stage::on::tap, {this, "under", [this](stage::Event&) { events.push_back("under"); }});
    ui.child("layer02").addChild(under);

    ui.showPanelGuideRectangle(10, 20, note("first"));
    ui.showPanelGuideCircle(-98, 648, note("second"), UIMain::Edge::bottom);
    EXPECT_EQ(driver.node("guideLayer").children().size(), 1);
    EXPECT_NEAR(driver.node("guide").y(), 825.78, 0.01);
    ui.showPanelGuideCircle(100, 648, note("third"));
    EXPECT_EQ(driver.node("guide").position(), (stage::Point{100, 648}));
    driver.tap({50, 50});
    EXPECT_THAT(events, testing::IsEmpty());
    driver.tap("spot");
    driver.tap({50, 50});
    EXPECT_THAT(events, testing::ElementsAre("third", "under"));
}

TEST_F(OverlaysTest, ASpeakerComesWithHisPortraitOrWithoutOne) {
    auto& files = home.world.get<stage::Files>();
    files.write(std::string(UiConstant::CARD_PATH_ART_ASSETS) + "broken.svg", "no picture");
    struct Case {
        const char* icon;
        bool hasPortrait;
    };
    for (const auto& [icon, hasPortrait] :
         {Case{"wei01_05", true}, Case{"nobody", false}, Case{"broken", false}}) {
        SCOPED_TRACE(icon);
        ui.hideAllGuide();
        ui.showPanelGuideBossChat(icon, "Cao Cao", "Onwards!");
        driver.step(50);
        EXPECT_TRUE(driver.sees("speaker"));
        EXPECT_EQ(ui.getClientPanel<TestSpeaker>(UiConstant::PANEL_GUIDE_BOSS_CHAT).pic != nullptr,
                  hasPortrait);
    }
    ui.hideAllGuide();
    ui.showPanelGuideBossChat("wei02_04", "Late", "");
    ui.hideAllGuide();
    driver.step(200);
    EXPECT_FALSE(driver.sees("speaker")) << "the tutorial was over before his portrait came";
}

TEST_F(OverlaysTest, ABossSpeaksUntilHeIsSentAway) {
    ui.showPanelBossChatBox(stage::make<stage::Box>(234, 312), "Dong Zhuo", "You <b>again</b>?",
                            note("shown"), note("gone"));
    driver.step(1000);
    EXPECT_THAT(events, testing::ElementsAre("shown"));
    EXPECT_NE(driver.text("PanelBossChatBox").find("You again?"), std::string::npos);
    ui.hidePanelBossChatBox();
    driver.step(1000);
    EXPECT_THAT(events, testing::ElementsAre("shown", "gone"));
    EXPECT_FALSE(driver.sees("PanelBossChatBox"));
    ui.hidePanelBossChatBox();
    driver.step(1000);
    EXPECT_EQ(events.size(), 2);
}

TEST_F(OverlaysTest, ASpeechBubbleGrowsWithItsWords) {
    ShareNPCChatBox bubble;
    bubble.setText("Short.");
    EXPECT_EQ(bubble.child("chat_bg").height(), 160);
    bubble.setText("One\nTwo\nThree\nFour\nFive\nSix");
    EXPECT_EQ(bubble.child("chat_bg").height(), bubble.child<stage::TextField>("txt").textHeight() + 60);
}

}  // namespace
}  // namespace talvek
