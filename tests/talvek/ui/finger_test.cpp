#include <gmock/gmock.h>

#include "stage/stage.h"
#include "talvek/ui/share/share_check_box.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// What is dragged goes as far as the finger, on a phone, a tall phone and a tablet: all in pixels of the
// stage.
struct FingerTest : tests::GameTest, testing::WithParamInterface<std::pair<int, int>> {
    FingerTest() { setWindow(GetParam().first, GetParam().second); }

    // Where this row or page lies now.
    static stage::Point placeOf(const stage::Node& node) { return node.toStage({}); }

    // In short steps, as a body runs ahead by the length of one.
    void press(stage::Point from) { driver().press(finger = from); }
    void moveBy(double x, double y, int steps) {
        for (int step = 0; step < steps; ++step)
            driver().move(finger = finger + stage::Point{x / steps, y / steps});
    }

    stage::Point finger;
};

TEST_P(FingerTest, AListFollowsItAndRollsOnAsFast) {
    start();
    play("tap PanelHome.btnEquipment\n step 600");
    const auto row = driver().find("EquipListItem#5");
    const double before = placeOf(*row).y;
    press(driver().middleOf("EquipListItem#5"));
    moveBy(0, -100, 50);
    EXPECT_NEAR(placeOf(*row).y, before - 100, 4);

    constexpr double step = 30;  // a frame; the list loses a little with each
    moveBy(0, -5 * step, 5);
    driver().release(finger);
    const double rolling = placeOf(*row).y;
    driver().frame();
    EXPECT_NEAR(placeOf(*row).y, rolling - step, 4);
}

TEST_P(FingerTest, APageFollowsItSideways) {
    start();
    play("tap PanelHome.btnEquipment\n step 600\n tap EquipListItem#1\n step 600");
    const auto page = driver().find("EquipDetailItem");
    const double before = placeOf(*page).x;
    press(driver().middleOf("EquipDetailItem.info_mouse"));
    moveBy(-120, 0, 10);
    EXPECT_NEAR(placeOf(*page).x, before - 120, 2);
}

TEST_P(FingerTest, ASliderComesToRestBesideIt) {
    start();
    play("tap btn_system\n tap btn_system_settings\n step 300");
    const auto& slider = dynamic_cast<ShareCheckBox&>(driver().node("SystemSettings.quality"));
    ASSERT_EQ(slider.currMode(), ShareCheckBox::HIGH);
    const double low = driver().middleOf("quality.hot_area_left").x;
    press(driver().middleOf("quality.btn"));
    moveBy(0, 100, 1);
    moveBy(low - finger.x, 0, 20);
    driver().release(finger);
    EXPECT_EQ(slider.currMode(), ShareCheckBox::LOW);
}

INSTANTIATE_TEST_SUITE_P(Windows, FingerTest,
                         testing::Values(std::pair(540, 960), std::pair(1080, 2340), std::pair(768, 1024)),
                         [](const auto& info) { return "w" + std::to_string(info.param.first); });

}  // namespace
}  // namespace talvek
