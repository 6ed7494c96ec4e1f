/*
 * Checks animations that run a number, an experience bar or a picture towards its final value.
 * Each is tied to the widget it changes, started, and stepped in milliseconds by the driver, with
 * values read midway and at the end. A run that ends by itself calls back; stop() on a number or a
 * bar jumps to the final values and tells nobody.
 */
#include "talvek/ui/animation/exp_animation.h"
#include "talvek/ui/animation/move_animation.h"
#include "talvek/ui/animation/number_animation.h"
#include "talvek/ui/share/share_exp.h"
#include "talvek/ui/share/shown_number.h"
#include "tests/support/ui_world.h"

namespace talvek {
namespace {

struct ValueAnimationsTest : testing::Test {
    tests::UiWorld ui;
    tests::Witness<> witness;

    std::shared_ptr<ShareNumber> number(int value) {
        auto made = stage::make<ShareNumber>();
        made->setStyle(ShareNumberConst::NUMBER_PIXELS_24);
        made->setNumber(value);
        return made;
    }
};

TEST_F(ValueAnimationsTest, CountsAGainUpAndTheTotalWithIt) {
    const auto have = number(500), get = number(0);
    NumberAnimation run(have, get);
    run.registerStopCallback(witness.callback());
    run.start(100);
    // Half of a run of about two seconds: get stands near 50 and have near 500 + 50.
    ui.driver.step(1000);
    EXPECT_NEAR(wholeNumber(*get), 50, 1);
    EXPECT_NEAR(wholeNumber(*have), 550, 1);
    EXPECT_EQ(witness.times(), 0u);
    ui.driver.step(1050);
    EXPECT_EQ(get->number(), "100");
    EXPECT_EQ(have->number(), "600");
    EXPECT_EQ(witness.times(), 1u);

    // A lost fight: the loss is counted up, the total falls. A tap ends it at once, and nobody is called.
    const auto points = number(200), lost = number(0);
    NumberAnimation loss(points, lost, NumberAnimation::Get::countsUp, NumberAnimation::Have::falls);
    loss.registerStopCallback(witness.callback());
    loss.start(30);
    ui.driver.step(100);
    loss.stop();
    ui.driver.step(100);
    EXPECT_EQ(points->number(), "170");
    EXPECT_EQ(lost->number(), "30");
    EXPECT_EQ(witness.times(), 1u);
}

TEST_F(ValueAnimationsTest, FillsABarThroughLevelUps) {
    const auto bar = stage::make<ShareExp>();
    const auto level = number(8);
    const auto shown = [&] { return bar->child("cur_exp_line").width(); };
    ExpAnimation run(bar, level);
    run.registerLevelUpCallback(witness.callback());
    // From half full, over one level up, to a quarter: 0.5 + 0.25 = 0.75 of a bar. At an even pace
    // over 2000 ms the bar is full after 1333 ms, between the checks at 1300 and 1400.
    run.start(0.5, 0.25, 1);
    ui.driver.step(1300);
    EXPECT_EQ(witness.times(), 0u);
    EXPECT_GT(shown(), 180);
    ui.driver.step(100);
    EXPECT_EQ(witness.times(), 1u);
    EXPECT_EQ(level->number(), "9");
    ui.driver.step(700);
    EXPECT_EQ(shown(), int(187 * 0.25));
    EXPECT_FALSE(run.running());

    run.start(0.2, 0.6, 2);
    // Takes both level ups at once, 9 + 2 = 11, without calling the level-up callback.
    run.stop();
    EXPECT_EQ(level->number(), "11");
    EXPECT_EQ(shown(), int(187 * 0.6));
    EXPECT_EQ(witness.times(), 1u);
}

TEST_F(ValueAnimationsTest, MovesInWholeStepsThoughNobodyHoldsIt) {
    const auto card = ui.add("icon_gift");
    stage::make<MoveAnimation>(card, stage::Point{0, 0}, stage::Point{37, -25}, MoveAnimation::AtEnd::remove,
                               witness.callback())
        ->start();
    ui.driver.step(50);
    // A step is a tenth of the way cut to whole pixels: 37 / 10 gives 3 and -25 / 10 gives -2.
    // Three steps make (9, -6), and the tenth ends at (30, -20).
    EXPECT_EQ(card->position(), (stage::Point{9, -6}));
    ui.driver.step(200);
    EXPECT_EQ(card->position(), (stage::Point{30, -20}));
    EXPECT_FALSE(card->parent());
    EXPECT_EQ(witness.times(), 1u);
}

}  // namespace
}  // namespace talvek
