/*
 * Checks the looks of the share buttons and how they answer to a finger. Each test adds a button
 * to a small world and either asks for the pictures of its states or presses, moves and releases
 * at fixed points. One witness counts the taps for every node that listens, so where two nodes
 * listen, the button's height tells which of them was hit.
 */
#include <filesystem>

#include "stage/image.h"
#include "stage/sound.h"
#include "talvek/ui/share/blank.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "tests/support/ui_world.h"

namespace talvek {
namespace {

using Look = stage::Button::Look;

struct ButtonsTest : testing::Test {
    tests::UiWorld ui;
    tests::Witness<> taps;

    // The name of its art, without folder and ending.
    std::string skin(DisableStyleSimpleButton& button, Look look) {
        // A look that is not an image makes the cast give null, and the name is then empty.
        const auto image = std::dynamic_pointer_cast<stage::Image>(button.look(look));
        return image ? std::filesystem::path(image->picture()->name()).stem().string() : "";
    }
    void listenTo(stage::Node& node) {
        node.listen(stage::on::tap, {&taps, "tap", [this](stage::Event&) { taps.callback()(); }});
    }
};

TEST_F(ButtonsTest, EachWearsItsSkins) {
    struct Case {
        const char *button, *normal, *disabled;
    };
    // The pressed look has the name of the normal one with "Down" at its end, while several
    // buttons share one disabled look. Being disabled must not change the size of the button.
    for (const auto& [name, normal, disabled] : {
             Case{"BtnBack", "BtnBg", "BtnDisabled"},
             Case{"BtnConfirm", "BtnBgYellow", "BtnDisabled"},
             Case{"BtnBoss", "BigBtnBg", "BigBtnDisabled"},
             Case{"BtnMallEntranceVip", "BigBtnBgYellow", "BigBtnDisabled"},
             Case{"BtnArtofwarAllPractice", "BigBtnCircleNormal", "BigBtnCircleDisabled"},
             Case{"BtnMoraleUpFill", "BtnCircleNormalYellow", "BtnCircleNormalDisabled"},
             Case{"BtnParade", "BtnNormalYellow", "BtnDisabled"},
         }) {
        SCOPED_TRACE(name);
        const auto button = ui.add<DisableStyleSimpleButton>(name);
        const double width = button->width(), height = button->height();
        EXPECT_EQ(skin(*button, Look::up), normal);
        EXPECT_EQ(skin(*button, Look::down), std::string(normal) + "Down");
        button->setEnabled(false);
        EXPECT_EQ(skin(*button, Look::disabled), disabled);
        EXPECT_EQ(button->width(), width);
        EXPECT_EQ(button->height(), height);
    }
}

TEST_F(ButtonsTest, SinksAndThenRestsAUnitHigher) {
    const auto button = ui.add<DisableStyleSimpleButton>("BtnSell", 100, 300);
    listenTo(*button);
    // Pressing moves the button from 300 to 301, and after the release it rests at 299, one above
    // where it began.
    ui.driver.press({160, 350});
    EXPECT_EQ(button->y(), 301);
    ui.driver.release({160, 350});
    EXPECT_EQ(button->y(), 299);
    EXPECT_EQ(taps.times(), 1u);

    // A finger that slides away gives up, and the button comes back all the same.
    ui.driver.press({160, 350});
    ui.driver.move({500, 800});
    ui.driver.release({500, 800});
    EXPECT_EQ(button->y(), 299);
    EXPECT_EQ(taps.times(), 1u);
}

TEST_F(ButtonsTest, ADisabledOneLetsTapsThrough) {
    // It lies at the same place and is added first, so it gets only what the button above lets
    // pass.
    const auto beneath = ui.add<Blank>("Blank", 100, 300);
    listenTo(*beneath);
    const auto button = ui.add<DisableStyleSimpleButton>("BtnSell", 100, 300);
    listenTo(*button);
    button->setEnabled(false);
    ui.driver.tap(stage::Point{160, 350});
    EXPECT_EQ(button->y(), 300);
    // The one tap came from the node beneath, as the button has not moved from 300.
    EXPECT_EQ(taps.times(), 1u);
    button->setEnabled(true);
    ui.driver.tap(stage::Point{160, 350});
    // Enabled again, the button takes the tap itself and rises to its resting place.
    EXPECT_EQ(button->y(), 299);
}

TEST_F(ButtonsTest, ReactsWhereItIsTold) {
    const auto button = ui.add<DisableStyleSimpleButton>("BtnSell", 100, 300);
    listenTo(*button);
    // The area is measured from the button's own corner at 100, 300 and so covers 300 to 350 both
    // ways on the stage. The point 160, 350 is outside it and 320, 320 inside.
    button->setAutoHitTestState(200, 0, 50, 50);
    ui.driver.tap(stage::Point{160, 350});
    EXPECT_EQ(taps.times(), 0u);
    ui.driver.tap(stage::Point{320, 320});
    EXPECT_EQ(taps.times(), 1u);
    // The default brings back the old area, so the first point counts again.
    button->setDefaultHitTestState();
    ui.driver.tap(stage::Point{160, 350});
    EXPECT_EQ(taps.times(), 2u);
}

}  // namespace
}  // namespace talvek
