/*
 * Shows the bars, dialogs, a notice, the connecting animation and two chat boxes one after another
 * in a single shell, and measures where their parts lie. The same run is repeated for three window
 * sizes. Positions are read in the coordinates of the main UI, and the driver is stepped after
 * each change so that a part is measured once it has had time to arrive. Along the way each stage
 * can be saved as a picture.
 */
#include <cstdlib>

#include "stage/image.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/game/constant.h"
#include "talvek/ui/share/panel_npc_chat_box.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main_top.h"
#include "talvek/ui/ui_main_top_data.h"
#include "tests/support/shell_world.h"

namespace talvek {
namespace {

// One window size under test. Its name, such as 720x1280, goes into the name of the test, the
// printed parameter and the picture files.
struct Screen {
    int width, height;

    std::string name() const { return std::to_string(width) + "x" + std::to_string(height); }
    friend void PrintTo(const Screen& screen, std::ostream* out) { *out << screen.name(); }
};

struct AspectTest : testing::TestWithParam<Screen>, stage::Listener {
    // GetParam() works in an initialiser because GoogleTest sets the parameter before it builds
    // the fixture. The driver below refers into this member, so home has to be declared first.
    tests::ShellWorld home{GetParam().width, GetParam().height};
    stage::Driver& driver = home.driver;

    // With TALVEK_PICTURES=FOLDER the test leaves pictures to look at.
    void save(const std::string& name) {
        // Without the variable nothing is written. The screen's name in the file, as in
        // bars_720x1280.png, keeps the sizes from overwriting each other.
        if (const char* folder = std::getenv("TALVEK_PICTURES")) {
            driver.savePicture(std::string(folder) + "/" + name + "_" + GetParam().name() + ".png");
        }
    }
    // Bounds relative to home.ui, so that they can be compared with getUIMainNewWidth() and
    // getUIMainNewHeight().
    stage::Rect place(const char* path) { return driver.node(path).boundsIn(home.ui); }

    // All words and numbers below the node stand inside the window.
    void expectReadable(const char* path) {
        // The walk below checks only nodes that have text, so a panel without a word would pass it
        // unnoticed; this line makes that fail.
        EXPECT_NE(driver.text(path), "") << path;
        expectReadable(driver.node(path));
    }
    void expectReadable(const stage::Node& node) {
        // A hidden node ends the walk for everything below it, so hidden words may lie anywhere.
        if (!node.visible()) return;
        if (const std::string text = node.shownText(); !text.empty()) {
            const auto bounds = node.boundsIn(home.ui);
            EXPECT_GE(bounds.x, 0) << text;
            EXPECT_GE(bounds.y, 0) << text;
            EXPECT_LE(bounds.right(), home.ui.getUIMainNewWidth()) << text;
            EXPECT_LE(bounds.bottom(), home.ui.getUIMainNewHeight()) << text;
        }
        for (const auto& child : node.children()) expectReadable(*child);
    }

    // Fills two texts, six cards, a negative and a positive sum and four buttons at once, so that
    // the layout is tried when it is crowded.
    static ConfirmUiData fullDialog() {
        ConfirmUiData dialog;
        dialog.titleStr = "The campaign is won";
        dialog.txt01 =
            "Your heroes bring home what the <font color='#F2BF4C'>Yellow Turbans</font> have left behind.";
        const char* icons[] = {"wei01_01", "shu02_02", "wu03_03", "qun01_04", "han02_05", "wei04_06"};
        const char* names[] = {"Luo Kaiyan", "Tao Fang", "Master of the Ferry",
                               "Xu Yanmei",  "Wen Duo",  "Meng Suyin"};
        for (int i = 0; i < 6; ++i) {
            ShareCardData card;
            card.name = names[i];
            card.smallResID = icons[i];
            // The index varies the cards: colours run from 1 to 6 and strengthenLv from 0 to 5.
            // Odd indexes get levels 12, 36 and 60 with amount 0, even ones level -1 with amounts
            // 0, 6 and 12. Only index 4, Wen Duo, is a fragment.
            card.color = i + 1;
            card.strengthenLv = i;
            card.level = i % 2 ? 12 * i : -1;
            card.amount = i % 2 ? 0 : 3 * i;
            card.isFragment = i == 4;
            dialog.cardAry.push_back(card);
        }
        dialog.txt02 = "The march has cost you";
        dialog.cash = -20;
        dialog.money = 12500;
        dialog.btnAry = {{CommonConfirmBtn::BTN_CONFIRM},
                         {CommonConfirmBtn::BTN_CANCEL},
                         {CommonConfirmBtn::BTN_USE_ALL_ITEM},
                         {CommonConfirmBtn::BTN_BACK}};
        return dialog;
    }
};

// Takes the place of the real home panel, so that the bars are tried over a background alone.
struct TentPanel : DisplayBase {
    TentPanel() { addChild(stage::make<stage::Image>("background_tent")); }
    void setSize(double width, double height) override {
        // Treats the picture as 640 by 1140 and centres it. An area of 640 by 960 gives y = -90,
        // so the excess of 180 is shared by the top and the bottom.
        children().front()->setPosition((width - 640) / 2, (height - 1140) / 2);
    }
};

TEST_P(AspectTest, NothingIsCutOrCovered) {
    home.stage.setFrameRate(12);  // frames of this size take long without a graphics card
    home.world.get<stage::Symbols>().addClass<TentPanel>(UiConstant::PANEL_HOME);
    UIMainTopData player;
    player.kingdom = Constant::ALLIANCE_SHU;
    player.nickname = "Master of the Ferry";
    player.rank = "Captain";
    player.level = 9;
    player.energy = 4;
    player.energyMax = 60;
    player.experience = 420;
    player.experienceMax = 900;
    player.money = 12450;
    player.cash = 380;
    player.loyalty = 120;
    home.ui.getClientPanel<UIMainTop>(UiConstant::UIMAIN_TOP).initUITop(player);
    home.ui.showPanel(UiConstant::PANEL_HOME, UIMain::Bars::both);
    driver.step(100);
    save("bars");
    EXPECT_EQ(place("UIMainTop").y, 0);
    // The bottom bar has to end at the lower edge; a leeway of 1 allows for fractions after
    // scaling.
    EXPECT_NEAR(place("UIMainBottom").y + place("UIMainBottom").height, home.ui.getUIMainNewHeight(), 1);
    auto& confirm = ConfirmModule::instance();
    confirm.showConfirmPanel(fullDialog());
    // After 90 ms only a picture is taken, with the dialog still on its way. The measuring waits
    // for another 400 ms, as positions read during the entrance would not be the final ones.
    driver.step(90);
    save("dialog_coming");
    driver.step(400);
    save("dialog");
    expectReadable("PanelCommonConfirm");
    const auto title = place("PanelCommonConfirm.title"), content = place("PanelCommonConfirm.content"),
               buttons = place("PanelCommonConfirm.btnMc");
    // Title, content and buttons follow one another downwards. The comparisons are strict, so even
    // edges that just touch fail.
    EXPECT_LT(title.y + title.height, content.y);
    EXPECT_LT(content.y + content.height, buttons.y);
    EXPECT_LT(buttons.y + buttons.height, home.ui.getUIMainNewHeight());
    for (const auto& part : {title, content, buttons}) {
        EXPECT_GE(part.x, 0);
        EXPECT_LE(part.x + part.width, home.ui.getUIMainNewWidth());
        // The middle of each part may be 6 off the middle of the window: at a width of 640,
        // anywhere from 314 to 326.
        EXPECT_NEAR(part.x + part.width / 2, home.ui.getUIMainNewWidth() / 2, 6);
    }

    // Nothing closes the full dialog first, and this one is looked up under the same panel name.
    // Its buttons go into centerBtnAry instead of btnAry, which tries the other arrangement.
    ConfirmUiData choice;
    choice.titleStr = "Hero quantity has surpassed upper limit";
    choice.txt01 =
        "Hero quantity has reached upper limit. You can expand your backpack through the following "
        "functions.";
    choice.centerBtnAry = {
        {CommonConfirmBtn::BTN_ADD_HERO_BAG}, {CommonConfirmBtn::BTN_LEVEL_UP}, {CommonConfirmBtn::BTN_SELL}};
    confirm.showConfirmBtnPanel(choice);
    driver.step(400);
    save("choice");
    expectReadable("PanelCommonConfirm");

    confirm.showFastConfirmPanel("Congratulations, you've purchased successfully!");
    driver.step(500);
    save("notice");
    expectReadable("PanelSimpleConfirm");
    home.ui.showConnectingAnimation();
    driver.step(300);
    save("connecting");
    // Reaching or passing both far edges is what counts here; an animation that covered only the
    // middle would fail.
    EXPECT_GE(place("ConnectingAnimation").right(), home.ui.getUIMainNewWidth()) << "it dims everything";
    EXPECT_GE(place("ConnectingAnimation").bottom(), home.ui.getUIMainNewHeight());
    // Has to go before the chat boxes come, or it would dim their pictures too.
    home.ui.hideConnectingAnimation();

    auto figure = stage::make<stage::Image>(
        home.world.get<stage::Pictures>().file("art_assets/cards/hero/qun01_05.svg"));
    home.ui.showPanelBossChatBox(
        figure, "Xu Yanmei",
        "Who dares to ride against me? Send ten thousand men, and I shall send them back.");
    driver.step(450);
    save("boss");
    expectReadable("PanelBossChatBox");
    // Lying inside the window isn't enough: a long speech could still run out of the bottom of its
    // sheet.
    EXPECT_LE(place("PanelBossChatBox.txt").bottom(), place("PanelBossChatBox.sheet").bottom());
    home.ui.hidePanelBossChatBox();

    // Unlike the boss, the adviser is built here and added to otherLayer by hand, so the test also
    // has to choose its position.
    auto adviser = stage::make<PanelNPCChatBox>();
    adviser->setPic(stage::make<stage::Image>(
        home.world.get<stage::Pictures>().file("art_assets/cards/hero/p0046_01.svg")));
    adviser->setText("Do not lose heart. Strengthen your heroes, and try once more.");
    adviser->setPosition(20, 300);
    home.ui.child("otherLayer").addChild(adviser);
    driver.step(450);
    save("adviser");
    expectReadable("PanelNPCChatBox");
    EXPECT_LE(place("PanelNPCChatBox.txt").bottom(), place("PanelNPCChatBox.chat_bg").bottom());
}

// Height over width is about 1.78, 1.33 and 2.17, so a tall and a squat window are both tried.
// GoogleTest allows only letters, digits and underscores in the generated names, which the form
// 720x1280 respects.
INSTANTIATE_TEST_SUITE_P(Screens, AspectTest,
                         testing::Values(Screen{720, 1280}, Screen{768, 1024}, Screen{1080, 2340}),
                         [](const auto& info) { return info.param.name(); });

}  // namespace
}  // namespace talvek
