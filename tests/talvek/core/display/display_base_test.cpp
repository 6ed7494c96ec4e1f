/*
 * Checks how a DisplayBase passes events on and how it keeps its place. An event name has one
 * receiver at a time, and a receiver that is destroyed drops out by itself. A layout works the
 * position out again when the panel joins a parent or changes its size.
 */
#include "talvek/core/display/display_base.h"

#include "stage/image.h"
#include "talvek/core/display/layout/bordered_layout.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

struct ChosenEvent : DisplayEvent {
    explicit ChosenEvent(int number) : DisplayEvent("event_chosen"), number(number) {}
    int number;
};

struct Receiver : stage::Listener {
    void chosen(ChosenEvent& event) { numbers.push_back(event.number); }
    std::vector<int> numbers;
};

TEST(DisplayBase, TellsWhoeverListensToAnEvent) {
    const tests::TestWorld world;
    DisplayBase panel;
    panel.invokeCallback(ChosenEvent(1));
    // On the heap, so that it can be destroyed before the panel.
    auto first = std::make_unique<Receiver>();
    Receiver second;
    panel.addCallback("event_chosen", {first.get(), &Receiver::chosen});
    panel.invokeCallback(ChosenEvent(2));
    EXPECT_THAT(first->numbers, testing::ElementsAre(2));

    // The same name again replaces the first receiver, so event 3 reaches the second alone.
    panel.addCallback("event_chosen", {&second, &Receiver::chosen});
    panel.invokeCallback(ChosenEvent(3));
    EXPECT_THAT(first->numbers, testing::ElementsAre(2));
    EXPECT_THAT(second.numbers, testing::ElementsAre(3));

    panel.addCallback("event_chosen", {first.get(), &Receiver::chosen});
    first.reset();
    EXPECT_FALSE(panel.hasCallback("event_chosen"));
    panel.invokeCallback(ChosenEvent(4));
}

TEST(DisplayBase, StaysWhereItsLayoutPutsIt) {
    tests::TestWorld world;
    auto& stage = world.open();
    const auto parent = stage::make<stage::Box>(640, 960);
    const auto panel = stage::make<DisplayBase>();
    panel->addChild(stage::make<stage::Box>(400, 300));
    panel->setLayout(std::make_unique<BorderedLayout>(BorderedLayout::CENTERED));
    panel->setSize(400, 300);
    EXPECT_EQ(panel->position(), stage::Point());
    parent->addChild(panel);
    stage.ui()->addChild(parent);
    // Centred: (640 - 400) / 2 = 120 and (960 - 300) / 2 = 330.
    EXPECT_EQ(panel->position(), (stage::Point{120, 330}));
    panel->setSize(500, 300);
    EXPECT_EQ(panel->position(), (stage::Point{70, 330}));

    panel->setLayout(std::make_unique<BorderedLayout>(BorderedLayout::BOTTOM_RIGHT));
    panel->setSize(100, 100);  // the content is larger
    // The content's 400 by 300 count, not the size set: 640 - 400 = 240 and 960 - 300 = 660.
    EXPECT_EQ(panel->position(), (stage::Point{240, 660}));
}

}  // namespace
}  // namespace talvek
