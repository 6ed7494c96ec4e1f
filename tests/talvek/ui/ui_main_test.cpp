/*
 * Checks how the root view scales itself to the screen, swaps panels and bars between its layers,
 * passes events to modules and announces the start. The fixture's open() builds a stage, registers
 * TestPanel for the panels used here and hangs the UIMain singleton on the stage. showPanel then
 * moves a panel into its layer and calls show or hide, which TestPanel logs as one letter, so a
 * log such as sh gives the order of calls. A tap goes the other way, from the button through the
 * panel's event to the module.
 */
#include "talvek/ui/ui_main.h"

#include "stage/clock.h"
#include "stage/driver.h"
#include "stage/image.h"
#include "stage/sound.h"
#include "stage/symbols.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/system/module.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

// A screen that notes what happens to it, and has a button.
struct TestPanel : DisplayBase {
    TestPanel() {
        // TestPanels share this name, so with two on the stage the path test.button no longer says
        // which is meant.
        setName("test");
        auto button = stage::make<stage::Box>(100, 100);
        button->setName("button");
        button->setTakesTaps(true);
        button->listen(stage::on::tap, this, &TestPanel::tapped);
        addChild(button);
    }
    void tapped() { invokeCallback(DisplayEvent("event_test_tapped")); }
    void setSize(double width, double height) override { size = {width, height}; }
    void show() override {
        child("button").bringToFront();  // the layout of the panel it stands in for has other things to tap
        log += 's';
    }
    void hide() override { log += 'h'; }

    stage::Point size;
    std::string log;
};

struct TestModule : Module {
    TestModule() { addCallback("event_test_tapped", &TestModule::tapped); }
    // The constructor ties the event to a method; the module hears of it once it is registered
    // with the view as well.
    void initModule(DisplayBase& ui) override { ui.addCallback("event_test_tapped", this); }
    void tapped() { ++taps; }
    int taps = 0;
};

struct UIMainTest : testing::Test {
    tests::TestWorld home;
    stage::Stage* stage = nullptr;
    UIMain* ui = nullptr;

    // Has to run before panel() or ui is used, since stage and ui are null until then. TestPanel
    // is added after addSymbolClasses so that it takes the place of the real classes.
    void open(int width = 640, int height = 960) {
        stage = &home.open(width, height);
        GlobalTimer::instance().initialize(*stage);
        auto& symbols = home.world.get<stage::Symbols>();
        addSymbolClasses(symbols);
        for (const char* panel : {UiConstant::PANEL_HOME, UiConstant::PANEL_MAIL, UiConstant::PANEL_COVER,
                                  UiConstant::PANEL_SYSTEM_ANNOUNCEMENT, UiConstant::PANEL_BIND_ACCOUNT,
                                  UiConstant::UIMAIN_TOP, UiConstant::UIMAIN_BOTTOM, "PanelFriends"}) {
            symbols.addClass<TestPanel>(panel);
        }
        ui = &UIMain::instance();
        ui->setSize(width, height);
        stage->ui()->addChild(ui->shared_from_this());
    }
    // Makes the panel if the view holds none; getPanel, by contrast, gives null.
    TestPanel& panel(const char* id) { return ui->getClientPanel<TestPanel>(id); }
    std::string layerOf(const char* id) {
        const auto* parent = panel(id).parent();
        return parent ? parent->name() : "";
    }
};

TEST_F(UIMainTest, FitsTheDesignAreaToEveryScreen) {
    struct Case {
        int width, height;
        double logicalWidth, logicalHeight;
    };
    // The scale is the smaller of width / 640 and height / 960, and the logical size is the screen
    // divided by it. For 720 x 1280 that is min(1.125, 1.333) = 1.125, which gives 640 x 1137.78;
    // on 1280 x 720 the height decides with 0.75, giving 1706.67 x 960.
    for (const auto& [width, height, logicalWidth, logicalHeight] :
         {Case{720, 1280, 640, 1137.78}, Case{768, 1024, 720, 960}, Case{640, 960, 640, 960},
          Case{1280, 720, 1706.67, 960}, Case{1080, 2340, 640, 1386.67}}) {
        SCOPED_TRACE(std::to_string(width) + " x " + std::to_string(height));
        const tests::TestWorld world;
        UIMain view;
        view.setSize(width, height);
        EXPECT_NEAR(view.getUIMainNewWidth(), logicalWidth, 0.01);
        EXPECT_NEAR(view.getUIMainNewHeight(), logicalHeight, 0.01);
        EXPECT_NEAR(view.width(), width, 0.01);
        EXPECT_NEAR(view.height(), height, 0.01);
    }
}

TEST_F(UIMainTest, ShowsOneScreenAtATimeWithItsBars) {
    open(720, 1280);
    ui->showPanel(UiConstant::PANEL_HOME, UIMain::Bars::both);
    EXPECT_NEAR(panel(UiConstant::PANEL_HOME).size.y, 1137.78, 0.01);
    EXPECT_TRUE(panel(UiConstant::PANEL_HOME).status());
    EXPECT_EQ(layerOf(UiConstant::PANEL_HOME), "layer02");
    EXPECT_EQ(layerOf(UiConstant::UIMAIN_TOP), "layer01");
    EXPECT_THAT(stage::Sound::playing(), testing::ElementsAre("music/scene_in.mp3"));

    ui->showPanel(UiConstant::PANEL_MAIL, UIMain::Bars::bottom);
    EXPECT_EQ(panel(UiConstant::PANEL_HOME).log, "sh");
    EXPECT_FALSE(panel(UiConstant::PANEL_HOME).status());
    EXPECT_EQ(layerOf(UiConstant::PANEL_HOME), "");
    EXPECT_EQ(layerOf(UiConstant::UIMAIN_TOP), "");
    // The bottom bar stays over the change of screen and is shown a second time with no hide
    // between.
    EXPECT_EQ(panel(UiConstant::UIMAIN_BOTTOM).log, "ss");

    // Showing the current panel again hides it first, and with no bars named the bottom bar goes
    // too.
    ui->showPanel(UiConstant::PANEL_MAIL);
    EXPECT_EQ(panel(UiConstant::PANEL_MAIL).log, "shs");
    EXPECT_EQ(panel(UiConstant::UIMAIN_BOTTOM).log, "ssh");

    ui->showPanel(UiConstant::PANEL_SYSTEM_ANNOUNCEMENT);
    EXPECT_EQ(layerOf(UiConstant::PANEL_SYSTEM_ANNOUNCEMENT), "announcementLayer");
    ui->showPanel(UiConstant::PANEL_FIGHT);
    EXPECT_EQ(layerOf(UiConstant::PANEL_SYSTEM_ANNOUNCEMENT), "");
    EXPECT_EQ(ui->currentPanel(), UiConstant::PANEL_FIGHT);
    ui->showPanel(UiConstant::PANEL_FRIEND);
    EXPECT_EQ(layerOf(UiConstant::PANEL_FRIEND), "layer02");
}

TEST_F(UIMainTest, AScreenThatItsModuleHasDroppedGoesWithTheNextOne) {
    open();
    ui->showPanel(UiConstant::PANEL_HOME);
    // Held here so that its address stays taken and the comparison at the end proves a new panel.
    const auto old = ui->getPanel<TestPanel>(UiConstant::PANEL_HOME);
    ui->deletePanel(UiConstant::PANEL_HOME);
    // Deleting ends the view's hold on the panel but leaves it on the stage until the next
    // showPanel takes it off.
    EXPECT_TRUE(old->onStage());
    ui->showPanel(UiConstant::PANEL_MAIL);
    EXPECT_FALSE(old->onStage());
    EXPECT_EQ(old->log, "s") << "its module has cleared it already";
    EXPECT_EQ(ui->getPanel(UiConstant::PANEL_HOME), nullptr);
    EXPECT_NE(&panel(UiConstant::PANEL_HOME), old.get());
}

TEST_F(UIMainTest, AnUnknownPanelIsAnErrorAndLeavesTheScreen) {
    open();
    ui->showPanel(UiConstant::PANEL_HOME, UIMain::Bars::both);
    EXPECT_THROW(ui->showPanel("PanelNowhere"), std::logic_error);
    EXPECT_EQ(ui->currentPanel(), UiConstant::PANEL_HOME);
    EXPECT_EQ(panel(UiConstant::PANEL_HOME).log, "s");
}

TEST_F(UIMainTest, EachListedPanelHasItsClass) {
    stage::Symbols& symbols = home.world.get<stage::Symbols>();
    // open() is left out because it would put TestPanel over some of the real classes.
    addSymbolClasses(symbols);
// panels.inc expands this once per listed panel. PanelFight is the one that must have no class.
#define PANEL(constant, id, ...) \
    EXPECT_EQ(symbols.hasClass(UIMain::classOf(id)), std::string_view(id) != "PanelFight") << id;
#include "talvek/ui/panels.inc"
#undef PANEL
}

TEST_F(UIMainTest, TapsReachTheModuleThatRegisteredLast) {
    open();
    TestModule first, second;
    panel(UiConstant::PANEL_HOME);
    first.initModule(*ui);
    ui->showPanel(UiConstant::PANEL_HOME, UIMain::Bars::none);
    stage::Driver driver(*stage);
    driver.tap("test.button");
    EXPECT_EQ(first.taps, 1);
    ui->showPanel(UiConstant::PANEL_MAIL, UIMain::Bars::bottom);
    panel(UiConstant::UIMAIN_BOTTOM).setPosition(0, 800);  // the bars' layer lets taps through elsewhere
    second.initModule(*ui);
    // By position, since two panels named test are now on the stage. At 640 x 960 the scale is 1,
    // so (50, 50) is the middle of the 100 x 100 button.
    driver.tap({50, 50});
    EXPECT_EQ(first.taps, 1);
    EXPECT_EQ(second.taps, 1);
}

TEST_F(UIMainTest, AccountBindingTakesTheScreenForAWhile) {
    open();
    ui->showPanel(UiConstant::PANEL_HOME, UIMain::Bars::both);
    ui->showBindAccountLayer();
    EXPECT_EQ(ui->panelBindAccount().get(), &panel(UiConstant::PANEL_BIND_ACCOUNT));
    EXPECT_FALSE(panel(UiConstant::PANEL_HOME).onStage());
    EXPECT_FALSE(panel(UiConstant::UIMAIN_TOP).onStage());
    ui->hideBindAccountLayer();
    EXPECT_EQ(ui->panelBindAccount(), nullptr);
    std::vector<std::string> layers;
    for (const auto& layer : ui->children()) {
        if (!layer->name().empty()) layers.push_back(layer->name());
    }
    EXPECT_THAT(layers, testing::ElementsAre("layer02", "layer01", "bindAccountLayer", "otherLayer", "layer0",
                                             "guideLayer", "announcementLayer", "connectLayer"));
    // One s and no h: the binding took the panel off the stage without calling hide.
    EXPECT_EQ(panel(UiConstant::PANEL_HOME).log, "s");
}

TEST_F(UIMainTest, TheStartBeginsOnceTheRootIsSeen) {
    struct Start : Module {
        Start() { addCallback(UIMain::EVENT_GAME_INIT, &Start::started); }
        void started() { ++starts; }
        int starts = 0;
    } module;
    open();
    ui->addCallback(UIMain::EVENT_GAME_INIT, &module);
    stage::Driver driver(*stage);
    driver.step(20);
    EXPECT_EQ(module.starts, 0);
    driver.step(40);
    // Taking the root off and putting it back must not start the game a second time.
    ui->removeFromParent();
    stage->ui()->addChild(ui->shared_from_this());
    driver.step(500);
    EXPECT_EQ(module.starts, 1);
}

}  // namespace
}  // namespace talvek
