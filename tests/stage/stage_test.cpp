/*
 * Exercises the node tree, the routing of taps and gestures, drawing and the scripted driver. A
 * test that needs more than bare nodes builds a world, takes Stage and services such as Clock,
 * Pictures or EventLoop out of it, hangs nodes below stage.ui() and feeds in pointer calls or
 * frames. Many gesture tests work without a window, while those that check colours or lastFrame()
 * open one first. Results are read from a text that lists events in the order they arrived, from
 * pixels, or from whether the last frame was drawn. Pauses and deadlines pass when a test steps
 * the clock or lets a Driver run.
 */
#include "stage/stage.h"

#include <SDL_events.h>
#include <SDL_video.h>

#include "stage/awaited_pictures.h"
#include "stage/button.h"
#include "stage/clip.h"
#include "stage/clock.h"
#include "stage/driver.h"
#include "stage/event_loop.h"
#include "stage/image.h"
#include "tests/support/test_world.h"

namespace stage {
namespace {

// Tells in one text what happened to the nodes it listens to.
struct Diary : Listener {
    std::string text;
    // Names the node where the event is at the moment, not the one it was raised on, so a bubbling
    // event leaves an entry for each followed node on its way. A tap on "row" that rises to the
    // root reads "row:tap stage:tap ". The space after the last entry belongs to the expected
    // texts too.
    void note(Event& event) { text += event.current->name() + ":" + event.kind + " "; }
    // Several nodes can write into the same text, and that is how the tests compare the order of
    // events between nodes. Kinds that aren't followed leave no trace, so an expected text says
    // nothing about them.
    void follow(Node& node, std::initializer_list<std::string_view> kinds) {
        for (const auto kind : kinds) node.listen(kind, this, &Diary::note);
    }
};

// The name matters beyond the diary: find(), child() and the driver reach nodes by dotted paths of
// such names.
NodePointer holder(const std::string& name, double x = 0, double y = 0) {
    auto node = make(name);
    node->setPosition(x, y);
    return node;
}

// A plain Box lets taps through, so it is the node around it that gets touched. With an opacity of
// 0 the box can't be seen but still gives the node its size and its area for taps.
NodePointer withBox(NodePointer node, double width, double height, double opacity = 1) {
    node->addChild(make<Box>(width, height, Colour(), opacity));
    return node;
}

// Rows lie one after another without padding, so y counts whole widths. The mask drops the top
// byte and leaves a number that compares with 0xrrggbb. Coordinates aren't checked and must lie
// inside the picture.
uint32_t colourAt(const Pixels& pixels, int x, int y) {
    return pixels.data[size_t(y) * size_t(pixels.width) + size_t(x)] & 0xffffff;
}

// ---------------------------------------------------------------- the tree

TEST(Node, IsAsLargeAsItsMaskLets) {
    const auto list = withBox(holder("list"), 100, 100);
    const auto window = make<Box>(100, 30);
    list->addChild(window);
    EXPECT_EQ(list->height(), 100);
    // The mask is one of the list's own children. While it is set, the 100 units of content count
    // as the 30 that the window leaves, and taking it away brings back the full size.
    list->setMask(window);
    EXPECT_EQ(list->height(), 30);
    list->setMask(nullptr);
    EXPECT_EQ(list->height(), 100);
}

TEST(Node, MovingItKeepsItsContentAndReorderingRaisesNothing) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.world.get<Stage>();
    auto left = holder("left"), right = holder("right"), card = holder("card"), art = holder("art");
    card->addChild(art);
    stage.ui()->addChild(left);
    stage.ui()->addChild(right);
    Diary diary;
    diary.follow(*card, {on::added, on::removed});
    diary.follow(*art, {on::added});
    left->addChild(card);
    left->addChild(holder("other"));
    // The card is in this parent already, so adding it again puts it behind "other" at the end of
    // the children. The diary must not grow by that: its two entries come from the first time,
    // parent before child.
    left->addChild(card);
    EXPECT_EQ(left->children().back(), card);
    EXPECT_EQ(diary.text, "card:added art:added ");
    diary.text.clear();
    // A real change of parent does raise events: the card leaves, then it and its art arrive. The
    // art's own removal isn't in the text because the diary doesn't follow it.
    right->addChild(card);
    EXPECT_EQ(diary.text, "card:removed card:added art:added ");
    EXPECT_EQ(left->children().size(), 1u);
    EXPECT_EQ(stage.ui()->find("right.card.art"), art);
    // By now "right" holds the card and the card holds the art, so this would close a ring in the
    // tree.
    EXPECT_THROW(art->addChild(right), std::logic_error);
}

TEST(Node, HasOnePlaceEvenIfAHandlerMovesItOnTheWay) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.world.get<Stage>();
    auto left = holder("left"), right = holder("right"), pool = holder("pool"), card = holder("card");
    for (const auto& node : {left, right, pool}) stage.ui()->addChild(node);
    left->addChild(card);
    struct Collector : Listener {
        Node& pool;
        explicit Collector(Node& pool) : pool(pool) {}
        // Runs in the middle of right->addChild(card), after the card was taken from "left", and
        // gives it another parent before that call is done.
        void collect(Event& event) { pool.addChild(event.target->shared_from_this()); }
    } collector(*pool);
    card->listen(on::removed, &collector, &Collector::collect);
    right->addChild(card);
    // The handler's choice wins over the move that was under way. The sum below makes sure that no
    // second parent lists the card as well.
    EXPECT_EQ(card->parent(), pool.get());
    EXPECT_EQ(left->children().size() + right->children().size() + pool->children().size(), 1u);
}

TEST(Node, IsMeasuredFromWhatIsInside) {
    tests::TestWorld world{tests::Audience::player};
    auto panel = make();
    // Opacity 0 still counts for the size, while invisible nodes don't. So the bounds are first
    // those of the 100 x 40 box at 10, 5 alone.
    auto shown = make<Box>(100, 40, 0, 0), hidden = make<Box>(300, 300);
    shown->setPosition(10, 5);
    hidden->setVisible(false);
    panel->addChild(shown);
    panel->addChild(hidden);
    EXPECT_EQ(panel->localBounds(), (Rect{10, 5, 100, 40}));
    // Setting a width works through the scale: 50 wanted over 100 measured gives 0.5.
    panel->setWidth(50);
    EXPECT_DOUBLE_EQ(panel->width(), 50);
    EXPECT_DOUBLE_EQ(panel->scaleX(), 0.5);
    // The content now reaches from 0 to 300 and the scale of 0.5 has stayed, which makes a width
    // of 150.
    hidden->setVisible(true);
    EXPECT_DOUBLE_EQ(panel->width(), 150);
    hidden->removeFromParent();
    // Turned by 90 degrees, the 100 x 40 box is 100 high. The vertical scale is still 1, since
    // setWidth() changed the horizontal one alone.
    shown->setRotation(90);
    EXPECT_NEAR(panel->height(), 100, 1e-9);
    panel->setHeight(25);
    EXPECT_NEAR(panel->height(), 25, 1e-9);
}

TEST(Node, ConvertsPointsThroughTurnedAndScaledParents) {
    tests::TestWorld world{tests::Audience::player};
    auto root = make(), arm = holder("arm", 100, 50), hand = holder("hand", 10, 0),
         other = holder("other", 5, 5);
    root->addChild(arm);
    arm->addChild(hand);
    root->addChild(other);
    arm->setRotation(90);
    arm->setScale(2);
    // Step by step: 1, 0 in the hand is 11, 0 in the arm. Doubled it is 22, 0, turned by 90
    // degrees 0, 22, and moved by the arm's place 100, 72. Less the place of "other" that leaves
    // 95, 67.
    const Point there = hand->toOther({1, 0}, *other);
    EXPECT_NEAR(there.x, 95, 1e-9);
    EXPECT_NEAR(there.y, 67, 1e-9);
    const Point back = other->toOther(there, *hand);
    EXPECT_NEAR(back.x, 1, 1e-9);
}

TEST(Node, AnEventSurvivesWhatItsHandlersDo) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.world.get<Stage>();
    struct Remover : Listener {
        NodePointer victim;
        int calls = 0;
        void remove() {
            ++calls;
            // Resetting the pointer right after the removal gives up the last owner that the test
            // knows of, while the event is still being handed round. A second call would find the
            // pointer empty.
            victim->removeFromParent();
            victim.reset();
        }
        void fail() { throw std::runtime_error("expected by the test"); }
    } remover;
    Diary diary;
    {
        auto child = holder("child");
        // When the block ends, the tree and the remover are left as owners of the child. Both let
        // go of it in remove().
        remover.victim = child;
        stage.ui()->addChild(child);
    }
    auto& child = *remover.victim;
    child.listen("go", &remover, &Remover::fail);
    child.listen("go", &remover, &Remover::remove);
    // The same listener and method a second time: the handler must still run once, as the count of
    // calls shows.
    child.listen("go", &remover, &Remover::remove);
    diary.follow(child, {"go"});
    diary.follow(*stage.ui(), {"go"});
    // The first handler throws and the second removes the child from the tree. The diary must hear
    // the event all the same, on the child and then on the parent it had when the event was
    // raised.
    child.raise("go", Node::Bubbles::yes);
    EXPECT_EQ(remover.calls, 1);
    EXPECT_EQ(diary.text, "child:go ui:go ");
}

// ---------------------------------------------------------------- taps

// Every case lays its nodes out on the same 100 x 100 units and taps the middle.
struct TapCase {
    const char* name;
    std::function<void(Node& root)> lay;
    const char* taken;  // by whom
};

// GoogleTest finds this overload by its argument and prints the name of a case instead of its raw
// bytes.
void PrintTo(const TapCase& tapCase, std::ostream* out) {
    *out << tapCase.name;
}

class Taps : public testing::TestWithParam<TapCase> {};

// The root has an invisible box of the full size, so a tap that nothing above takes ends at "root"
// and not at no node. Later children lie above earlier ones.
TEST_P(Taps, GoToTheRightNode) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.world.get<Stage>();
    auto root = withBox(holder("root"), 100, 100, 0);
    stage.ui()->addChild(root);
    GetParam().lay(*root);
    const auto touched = stage.touchedAt({50, 50});
    EXPECT_EQ(touched ? touched->name() : "", GetParam().taken);
}

const TapCase tapCases[] = {
    {"a transparent cover takes them",
     [](Node& root) {
         root.addChild(withBox(holder("button"), 100, 100));
         root.addChild(withBox(holder("cover"), 100, 100, 0));
     },
     "cover"},
    {"a hidden cover doesn't",
     [](Node& root) {
         root.addChild(withBox(holder("button"), 100, 100));
         root.addChild(withBox(holder("cover"), 100, 100));
         root.children().back()->setVisible(false);
     },
     "button"},
    {"decoration lets them through to what lies beneath",
     [](Node& root) {
         root.addChild(withBox(holder("button"), 100, 100));
         // A bare Box, without a holder around it, is what counts as decoration here. Compare the
         // first case, where a holder with an invisible box does take the tap.
         root.addChild(make<Box>(100, 100));
     },
     "button"},
    {"gaps between children don't count",
     [](Node& root) {
         root.addChild(withBox(holder("button"), 100, 100));
         auto bar = withBox(holder("bar"), 20, 100);
         auto right = make<Box>(20, 100);
         // The bar covers 0 to 20 and 80 to 100. Its bounds include the middle at 50, but none of
         // its boxes lies there.
         right->setX(80);
         bar->addChild(right);
         root.addChild(bar);
     },
     "button"},
    {"a disabled sheet in an enabled holder blocks what lies beneath the holder",
     [](Node& root) {
         root.addChild(withBox(holder("button"), 100, 100));
         auto outer = holder("holder"), sheet = withBox(holder("sheet"), 100, 100, 0);
         // The sheet itself takes no taps, yet its area still counts for the node that holds it.
         // The tap therefore stops at "holder" and doesn't fall through to the button.
         sheet->ignoreTaps();
         outer->addChild(sheet);
         root.addChild(outer);
     },
     "holder"},
    {"a disabled button lets them through",
     [](Node& root) {
         root.addChild(make<Button>(make<Box>(100, 100)));
         root.children().back()->setName("lower");
         auto upper = make<Button>(make<Box>(100, 100));
         upper->setName("upper");
         // Unlike a node that ignores taps inside a holder, a disabled button leaves its place
         // open to what lies beneath.
         upper->setEnabled(false);
         root.addChild(upper);
     },
     "lower"},
    {"with its children switched off, the node itself",
     [](Node& root) {
         auto row = holder("row");
         row->addChild(withBox(holder("inner"), 100, 100));
         row->setChildrenTakeTaps(false);
         root.addChild(row);
     },
     "row"},
    {"nothing outside a mask",
     [](Node& root) {
         auto list = withBox(holder("list"), 100, 100);
         auto window = make<Box>(100, 30);
         list->addChild(window);
         // The window ends at 30, so the tap at 50 misses the list although the list's own box
         // goes down to 100.
         list->setMask(window);
         root.addChild(list);
     },
     "root"},
    {"a button's area may lie beside its look",
     [](Node& root) {
         auto button = make<Button>(make<Box>(10, 10));
         // The look covers 10 x 10 units and the tap at 50, 50 lies outside it. It is the hit area
         // alone that makes the button answer.
         button->setHitArea(make<Box>(100, 100));
         button->setName("button");
         root.addChild(button);
     },
     "button"},
};
INSTANTIATE_TEST_SUITE_P(All, Taps, testing::ValuesIn(tapCases));

TEST(Fingers, TellAGestureStepByStep) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.world.get<Stage>();
    auto list = holder("list"), row = withBox(holder("row"), 100, 50),
         next = withBox(holder("next", 0, 50), 100, 50);
    list->addChild(row);
    list->addChild(next);
    stage.ui()->addChild(list);
    Diary diary;
    diary.follow(*row, {on::press, on::tap, on::leave, on::releaseOutside});
    diary.follow(*next, {on::release});
    diary.follow(stage.root(), {on::release, on::tap});

    stage.pointerPressed({10, 10});
    // The release reaches the root before the tap is raised. No move is reported in between, and
    // the finger is still on the row, so the gesture ends as a tap.
    stage.pointerReleased({20, 20});
    EXPECT_EQ(diary.text, "row:press stage:release row:tap stage:tap ");

    diary.text.clear();
    stage.pointerPressed({10, 10});
    // From y = 70 on the finger is above "next", which starts at 50. So "next" gets the release,
    // the row is told that it happened outside, and nobody gets a tap.
    stage.pointerMoved({10, 70});
    stage.pointerReleased({10, 70});
    EXPECT_EQ(diary.text, "row:press row:leave next:release stage:release row:releaseOutside ");

    // A list that starts to scroll in mid-gesture keeps its rows from being tapped.
    diary.text.clear();
    stage.pointerPressed({10, 10});
    // Switching the children off after the press is enough to keep the tap from the row, even
    // though the finger hasn't moved.
    list->setChildrenTakeTaps(false);
    stage.pointerReleased({10, 10});
    EXPECT_EQ(diary.text.find("row:tap"), std::string::npos);
}

TEST(Fingers, AreWhereTheyCameDownUntilTheyHaveMovedOn) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.world.get<Stage>();
    struct Heard : Listener {
        std::string text;
        void note(PointerEvent& event) {
            // A tap that ends a real movement carries hasMoved, written here as "!", so that
            // handlers can tell a swipe from a plain tap.
            const bool isSwipe = event.kind == on::tap && event.hasMoved;
            text += event.current->name() + ":" + event.kind + (isSwipe ? "! " : " ");
        }
    } heard;
    for (const double x : {0, 100}) {
        const auto card = withBox(holder(x > 0 ? "right" : "left", x), 100, 100);
        for (const auto kind : {on::move, on::leave, on::tap}) card->listen(kind, &heard, &Heard::note);
        stage.ui()->addChild(card);
    }
    // The first gesture ends at 103, above the right card but less than 8 units from where it
    // began, so it stays a plain tap on the left one. The second goes 37 units to 60 and counts as
    // moved, hence the move and the "!".
    for (const double x : {103, 60}) {
        stage.pointerPressed({97, 50});
        stage.pointerMoved({x, 55});
        stage.pointerReleased({x, 55});
    }
    EXPECT_EQ(heard.text, "left:tap left:move left:tap! ");
    // The same short way across the edge as in the first gesture, but with no finger down: the
    // pointer's true place counts at once, and the cards see a leave and a move.
    stage.pointerMoved({103, 50});
    EXPECT_TRUE(heard.text.ends_with("left:leave right:move ")) << "no finger lies there any more";
}

TEST(Fingers, TrembleByTheSameWayInAnEnlargedWindow) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open(540, 960);
    stage.keepLayout();
    // Makes the window twice as large after it was opened. keepLayout() comes before that.
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 1080, 1920);
    stage.frame();
    Diary diary;
    stage.ui()->addChild(withBox(holder("card"), 200, 200));
    diary.follow(stage.ui()->child("card"), {on::move});
    stage.pointerPressed({100, 100});
    // Four units still count as trembling and six don't. In the test before, without the enlarged
    // window, a way of nearly 8 units was no movement yet, so the limit in units depends on the
    // size of the window.
    stage.pointerMoved({104, 100});
    EXPECT_EQ(diary.text, "");
    stage.pointerMoved({106, 100});
    EXPECT_EQ(diary.text, "card:move ");
}

// The first tap opens a page, and the second one hits what that page shows in the same place.
TEST(Fingers, TapTwiceOnlyWhatTheyMean) {
    // A second tap is dropped when it comes within 300 milliseconds, near the first one, and the
    // first has changed what lies there. Thirty units away still counts as near, a hundred
    // doesn't. Where nothing was replaced, both taps are heard. In the last case the first finger
    // comes down at 90 and lifts at 50.
    const struct {
        const char* name;
        double pause;
        Point second;
        bool opensPage;
        const char* heard;
        Point start = {50, 50};  // of the first one
    } cases[] = {
        {"double tap", 299, {55, 50}, true, "old "},
        {"double tap on what stays", 100, {50, 50}, false, "old old "},
        {"two taps", 300, {50, 50}, true, "old new "},
        {"another finger's", 100, {50, 150}, true, "old new "},
        {"scattered", 100, {50, 80}, true, "old "},
        {"after a slip", 100, {50, 50}, true, "old ", {90, 50}},
    };
    for (const auto& row : cases) {
        tests::TestWorld world{tests::Audience::player};
        auto& stage = world.world.get<Stage>();
        auto& clock = world.world.get<Clock>();
        clock.step(0);
        struct Page : Listener {
            Stage& stage;
            // The page owns both nodes, so the old one lives on after open() has taken it out of
            // the tree.
            NodePointer before = withBox(holder("old"), 200, 200), after = withBox(holder("new"), 200, 200);
            std::string heard;
            explicit Page(Stage& stage) : stage(stage) {}
            void open() { stage.ui()->removeChildren(), stage.ui()->addChild(after); }
        } page(stage);
        stage.ui()->addChild(page.before);
        // This handler is added before open(), so the first tap is noted before the page changes.
        for (const auto& node : {page.before, page.after})
            node->listen(on::tap,
                         {&page, "note", [&, name = node->name()](Event&) { page.heard += name + " "; }});
        if (row.opensPage) page.before->listen(on::tap, &page, &Page::open);
        // The first gesture always ends at 50, 50, whatever its start. The pause passes after the
        // release, so it is the time between the end of the first tap and the start of the second.
        for (const auto& [from, to] : {std::pair(row.start, Point{50, 50}), {row.second, row.second}}) {
            stage.pointerPressed(from);
            stage.pointerReleased(to);
            clock.step(row.pause);
        }
        EXPECT_EQ(page.heard, row.heard) << row.name;
    }
}

TEST(Fingers, TickTwoRowsQuickly) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.world.get<Stage>();
    struct Rows : Listener {
        int ticked = 0;
        void tick() { ++ticked; }
    } rows;
    for (const double y : {0, 30}) {
        const auto row = withBox(holder("row"), 200, 30);
        row->setY(y);
        row->listen(on::tap, &rows, &Rows::tick);
        stage.ui()->addChild(row);
    }
    // The rows meet at y = 30, so the taps are 10 units apart and hit different rows, with no time
    // between them. They would be close enough for a double tap, but nothing was replaced, so both
    // must count.
    for (const Point place : {Point{50, 25}, {50, 35}}) {
        stage.pointerPressed(place);
        stage.pointerReleased(place);
    }
    EXPECT_EQ(rows.ticked, 2);
}

// A button that may be tapped once only is disabled by its own tap.
TEST(Fingers, LeaveAButtonDisabledThatWasDisabledBeneathThem) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.world.get<Stage>();
    auto button = make<Button>(make<Box>(100, 100));
    stage.ui()->addChild(button);
    struct Once : Listener {
        Button& button;
        explicit Once(Button& button) : button(button) {}
        void disable() { button.setEnabled(false); }
    } once(*button);
    button->listen(on::tap, &once, &Once::disable);
    stage.pointerPressed({50, 50});
    stage.pointerReleased({50, 50});
    // The button was disabled in the middle of its own gesture. Neither the end of the tap nor the
    // pointer's leaving may set it back to its normal look; setEnabled(true) does that.
    stage.pointerMoved({200, 200});
    EXPECT_EQ(button->state(), Button::Look::disabled);
    button->setEnabled(true);
    EXPECT_EQ(button->state(), Button::Look::up);
}

// What is released above another window is never reported.
TEST(Fingers, PutDownWhatTheyHoldWhenAnotherWindowComesForward) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open(200, 200);
    const auto button = make<Button>(make<Box>(100, 100));
    button->setName("button");
    stage.ui()->addChild(button);
    Diary diary;
    diary.follow(*button, {on::tap, on::releaseOutside});
    diary.follow(stage.root(), {on::release});
    stage.pointerPressed({50, 50});
    SDL_Event lost{};
    lost.type = SDL_WINDOWEVENT;
    lost.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    // The event waits in SDL's queue until frame() reads it. Losing the focus then ends the press:
    // the root hears a release and the button a releaseOutside, but no tap.
    SDL_PushEvent(&lost);
    stage.frame();
    EXPECT_EQ(diary.text, "stage:release button:releaseOutside ");
    stage.pointerReleased({50, 50});
    EXPECT_EQ(diary.text, "stage:release button:releaseOutside ") << "only once";
}

TEST(Stage, IsClosedByTheBackKeyOfAPhoneOnly) {
    for (const auto profile : {WorldSettings::Profile::desktop, WorldSettings::Profile::android}) {
        // Builds a World directly, because the profile is what this test varies.
        World world({.profile = profile});
        auto& stage = world.get<Stage>();
        stage.keyPressed(SDLK_AC_BACK);
        EXPECT_EQ(stage.closing(), profile == WorldSettings::Profile::android);
    }
}

// ---------------------------------------------------------------- drawing

TEST(Stage, OpensNoWindowThatNobodyCouldSee) {
    tests::TestWorld world{tests::Audience::player};
    tests::keepDriver();  // the one that is left where there is no display
    EXPECT_THAT([&] { world.world.get<Stage>().open({"", 640, 960, Stage::Window::Screen::real}); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("No display")));
}

TEST(Stage, DrawsWhatTheTreeSays) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open(200, 200);
    stage.setBackground(0x204060);
    const auto box = [&](double x, double y, Colour colour, double opacity = 1) {
        auto made = make<Box>(40, 40, colour, opacity);
        made->setPosition(x, y);
        stage.ui()->addChild(made);
        return made;
    };
    // Half of 0xff0000 over the background 0x204060 gives 0x902030. With 0x808080, adding gives
    // 0xa0c0e0 and multiplying halves the background to 0x102030. Screen adds and takes off the
    // product: 32 + 128 - 16 = 144, which is 0x90.
    box(0, 0, 0xff0000, 0.5);
    box(40, 0, 0x808080)->setBlend(Blend::add);
    box(80, 0, 0x808080)->setBlend(Blend::multiply);
    box(120, 0, 0x808080)->setBlend(Blend::screen);
    // Grey keeps the brightness: full green weighs about 0.587, and 0.587 * 255 is 150, or 0x96.
    box(160, 0, 0x00ff00)->setGrey(true);
    box(160, 50, 0x808080, 2);  // more than opaque is opaque

    // Clips inside clips, over turned content.
    auto outer = holder("outer", 0, 50), inner = holder("inner", 10, 0);
    auto turned = make<Box>(100, 100, 0xffffff);
    turned->setPosition(50, -30);
    turned->setRotation(45);
    // On the stage the outer window covers x 0 to 60 and y 50 to 80, the inner one x 10 to 70 and
    // y 50 to 110. White may show where both overlap, from 10 to 60 and from 50 to 80, so 55, 60
    // is white and 55, 85 is not.
    auto outerWindow = make<Box>(60, 30), innerWindow = make<Box>(60, 60);
    inner->addChild(turned);
    inner->addChild(innerWindow);
    inner->setMask(innerWindow);
    outer->addChild(inner);
    outer->addChild(outerWindow);
    outer->setMask(outerWindow);
    stage.ui()->addChild(outer);

    // A group that is cached fades as one: where its parts overlap nothing shows through.
    auto group = holder("group", 100, 100);
    group->addChild(make<Box>(40, 40, 0xff0000));
    group->addChild(make<Box>(40, 40, 0x0000ff));
    group->setAlpha(0.5);
    // Drawn one by one at half opacity, the red box would shine through the blue one with about 72
    // in the red channel. As one picture the group leaves 16, half of the background's 32.
    group->setCached(true);
    stage.ui()->addChild(group);

    const auto shown = stage.picture();
    // Rounding and the graphics driver may shift a channel a little, so each may be off by 2.
    const auto near = [&](int x, int y, uint32_t wanted) {
        const Colour is = colourAt(shown, x, y), should = wanted;
        EXPECT_NEAR(is.red, should.red, 2) << x << "," << y;
        EXPECT_NEAR(is.green, should.green, 2) << x << "," << y;
        EXPECT_NEAR(is.blue, should.blue, 2) << x << "," << y;
    };
    near(20, 20, 0x902030);
    near(60, 20, 0xa0c0e0);
    near(100, 20, 0x102030);
    near(140, 20, 0x90a0b0);
    near(180, 20, 0x969696);
    near(180, 70, 0x808080);
    near(55, 60, 0xffffff);
    near(65, 60, 0x204060);  // beyond the outer window
    near(5, 60, 0x204060);   // before the inner one
    near(55, 85, 0x204060);
    near(120, 120, 0x1020b0);

    // What has changed inside the cached group is seen.
    static_cast<Box&>(*group->children()[1]).setColour(0x00ff00);
    EXPECT_NEAR(Colour(colourAt(stage.picture(), 120, 120)).green, 0xa0, 2);
}

TEST(Stage, DrawsNothingWhenNothingHasChanged) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open();
    auto hidden = holder("hidden"), box = withBox(holder("box"), 10, 10);
    hidden->addChild(box);
    stage.ui()->addChild(hidden);
    hidden->setVisible(false);
    // The first frame draws what is new, and the second must find nothing left to do.
    stage.frame();
    stage.frame();
    EXPECT_FALSE(stage.lastFrame().drawn);
    // A change below an invisible node can't be seen and must not cost a drawing. The same kind of
    // change does once the parent is shown.
    box->setX(5);
    stage.frame();
    EXPECT_FALSE(stage.lastFrame().drawn);
    hidden->setVisible(true);
    stage.frame();
    EXPECT_TRUE(stage.lastFrame().drawn);
    box->setX(6);
    stage.frame();
    EXPECT_TRUE(stage.lastFrame().drawn);
}

// What only grows for a moment is stretched. In another window all is drawn for its pixels.
TEST(Stage, DrawsCachedGroupsAnewForAnotherWindow) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open();
    // Counts how often the content itself is drawn. Frames that reuse the cached picture don't
    // come through here.
    struct Counted : Box {
        using Box::Box;
        int drawn = 0;
        void draw(Painter& painter, const Matrix& toPixels) override {
            ++drawn;
            Box::draw(painter, toPixels);
        }
    };
    const auto row = make<Counted>(20, 20, 0x00ff00);
    row->setCached(true);
    stage.ui()->addChild(row);
    stage.frame();
    stage.ui()->setScale(1.1);
    stage.frame();
    EXPECT_EQ(row->drawn, 1);
    // Tells the pictures that they are now wanted for a scale of 1.1, as in a larger window. The
    // cached drawing made for the old scale no longer serves then, and the move below gives the
    // next frame a reason to draw.
    world.world.get<Pictures>().serve(&stage.painter(), 1.1);
    stage.ui()->setX(1);
    stage.frame();
    EXPECT_EQ(row->drawn, 2);
}

TEST(Stage, GoesOnAfterADrawingThatFailed) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open(20, 20);
    struct Faulty : Box {
        using Box::Box;
        bool fails = true;
        void draw(Painter& painter, const Matrix& toPixels) override {
            if (fails) throw std::runtime_error("expected by the test");
            Box::draw(painter, toPixels);
        }
    };
    const auto faulty = make<Faulty>(20, 20, 0x00ff00);
    // The exception doesn't come out of pictureOf(); it shows as the state of the picture.
    const auto failed = stage.pictureOf(faulty, {0, 0, 20, 20}, "faulty");
    EXPECT_EQ(failed->state(), Picture::State::failed);
    stage.ui()->addChild(faulty);
    stage.frame();
    EXPECT_FALSE(stage.lastFrame().drawn);
    faulty->fails = false;
    // The stage can't notice the plain field above, so it takes a change of the node to have it
    // drawn again.
    faulty->setX(1);
    stage.frame();
    EXPECT_TRUE(stage.lastFrame().drawn);
}

TEST(Stage, ShowsPicturesThatWereReadBeforeItOpened) {
    tests::TestWorld world{tests::Audience::player};
    const std::string drawing =
        "<svg xmlns='http://www.w3.org/2000/svg' width='640' height='960'>"
        "<rect width='640' height='960' fill='#00ff00'/></svg>";
    const auto picture =
        world.world.get<Pictures>().fromBytes("early", Bytes(drawing.begin(), drawing.end()));
    // Lets the picture finish loading while there is no window yet. It must still show up once
    // there is one.
    world.world.get<EventLoop>().settle(60'000);
    auto& stage = world.open();
    stage.ui()->addChild(make<Image>(picture));
    Driver driver(stage);
    driver.step(50);
    EXPECT_EQ(colourAt(stage.picture(), 320, 480), 0x00ff00u);
}

// A picture that is shown at two sizes is drawn for both, once.
TEST(Stage, RestsWhenOnePictureIsShownLargeAndSmall) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open();
    Driver driver(stage);
    // If drawing one size threw out the other, the two images would take turns and no frame would
    // come to rest. Ten frames are enough to get both sizes ready and then draw nothing.
    for (const double scale : {1.0, 0.3}) {
        auto logo = make<Image>("logo");
        logo->setScale(scale);
        stage.ui()->addChild(logo);
    }
    for (int frame = 0; frame < 10; ++frame) driver.frame();
    EXPECT_FALSE(stage.lastFrame().drawn);
}

TEST(Stage, DrawsANewPictureOnlyAtTheSizeThatIsShown) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open();
    auto logo = make<Image>("logo");
    logo->setScale(2);
    stage.ui()->addChild(logo);
    stage.frame();
    world.world.get<EventLoop>().settle(60'000);
    ASSERT_TRUE(logo->picture()->texture(1, false));
    // Asks for scale 1 and gets the drawing made for 2, so none was made at the scale that nobody
    // shows.
    EXPECT_EQ(logo->picture()->texture(1, false)->scale, 2);
}

// Screens come and go while their pictures still load and their clips still play.
// A machine that is slow to draw pictures must not show a screen in pieces.
TEST(Stage, KeepsWhatIsSeenUntilTheNewIsThere) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open(640, 960);
    auto& pictures = world.world.get<Pictures>();
    // Steps the clock before the frame, since the time allowed by await() runs by that clock.
    const auto isDrawnAfter = [&](double milliseconds) {
        world.world.get<Clock>().step(milliseconds);
        stage.frame();
        return stage.lastFrame().drawn;
    };
    stage.ui()->addChild(make<Image>(pictures.named("background_tent")));
    // From here on frames are held back until the pictures have arrived, though for 300
    // milliseconds at most. The first screen is let through by the loading, the second by the
    // time.
    world.world.get<AwaitedPictures>().await(300);
    EXPECT_FALSE(isDrawnAfter(16));
    world.world.get<EventLoop>().settle(30'000);
    EXPECT_TRUE(isDrawnAfter(16));

    stage.ui()->addChild(make<Image>(pictures.named("background_wall")));
    world.world.get<AwaitedPictures>().await(300);
    EXPECT_FALSE(isDrawnAfter(16));
    // The event loop isn't settled this time. With the 16 from before, 316 milliseconds have
    // passed and the limit alone releases the frame.
    EXPECT_TRUE(isDrawnAfter(300)) << "for no longer than was said";
}

TEST(Stage, ForgetsTenThousandWidgetsWithoutALateCall) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open();
    auto& pictures = world.world.get<Pictures>();
    struct Widget : Node {
        explicit Widget(int& late) : late(late) {}
        // Refers to the counter outside the loop, which outlives the widgets. A call that came too
        // late could thus be counted after its widget is gone.
        int& late;
        void call() { ++late; }
    };
    int late = 0;
    for (int i = 0; i < 10'000; ++i) {
        auto widget = make<Widget>(late);
        // The number in the comment makes the bytes of each drawing differ, as the name does, so
        // no widget can share the picture of another.
        const std::string drawing = "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'><!--" +
                                    std::to_string(i) + "--></svg>";
        auto picture =
            pictures.fromBytes("loading" + std::to_string(i), Bytes(drawing.begin(), drawing.end()));
        // Three things could call a widget back after its end: its picture, its clip, and the
        // frame event of the root, which outlives it.
        picture->whenSettled({widget.get(), &Widget::call});
        widget->addChild(make<Image>(picture));
        auto clip = make<Clip>("ExampleNotice");
        clip->whenEnded({widget.get(), &Widget::call});
        clip->play();
        widget->addChild(clip);
        stage.root().listen(on::frame, widget.get(), &Widget::call);
        stage.ui()->addChild(widget);
        // Once it is out of the tree the widget belongs to the local pointer alone and ends with
        // this round of the loop, while its picture may still be loading.
        widget->removeFromParent();
    }
    Driver driver(stage);
    driver.step(3000);
    EXPECT_EQ(late, 0);
    EXPECT_FALSE(pictures.busy());
}

// ---------------------------------------------------------------- the driver

TEST(Driver, PlaysStepsInWords) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open();
    auto panel = holder("Panel", 100, 100);
    auto button = make<Button>(make<Box>(50, 20));
    button->setName("btnOk");
    panel->addChild(button);
    stage.ui()->addChild(panel);
    Diary diary;
    diary.follow(*button, {on::tap});
    Driver driver(stage);
    driver.frame();  // newer releases of SDL tell of the new window only now, which would end the first press
    // The first tap succeeds and the third step names a node that doesn't exist. That failure is
    // what play() reports, and the answers must name the node.
    std::istringstream steps("tap Panel.btnOk\nstep 100\ntap Panel.btnCancel\n");
    std::ostringstream answers;
    EXPECT_EQ(driver.play(steps, answers, Driver::OnFailure::stop), 1);
    EXPECT_EQ(diary.text, "btnOk:tap ");
    EXPECT_THAT(answers.str(), testing::HasSubstr("btnCancel"));
    // An invisible cover of the button's size now lies on top. The driver refuses a tap that
    // wouldn't reach the node it names.
    panel->addChild(withBox(holder("cover"), 50, 20, 0));
    EXPECT_THROW(driver.tap("Panel.btnOk"), Driver::Failure);
}

TEST(Textures, ThoseUnseenForLongMakeRoomAndComeBackTheSame) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open(640, 960);
    Driver driver(stage);
    auto& pictures = world.world.get<Pictures>();
    // With no budget at all, textures that aren't on screen are the first to go once they have
    // been unseen for long enough.
    stage.painter().setBudget(0);
    const auto show = [&](const NodePointer& screen) {
        stage.ui()->removeChildren();
        stage.ui()->addChild(screen);
        // Runs enough frames for the pictures to arrive and for textures of the earlier screen to
        // count as long unseen.
        for (int frame = 0; frame < 40; ++frame) {
            driver.frame();
            stage.picture();
        }
        return stage.picture().data;
    };
    const auto tent = pictures.named("background_tent");
    auto first = holder("first");
    first->addChild(make<Image>(tent));
    first->setCached(true);
    const auto before = show(first);
    const auto texture = tent->texture(1, false);
    ASSERT_TRUE(stage.painter().holds(texture));

    // Two other screens push the first one out. Its texture must be gone from the painter, and
    // showing the same node again must still give the same pixels.
    show(make<Image>(pictures.named("background_wall")));
    show(make<Image>(pictures.named("background_boards")));
    EXPECT_FALSE(stage.painter().holds(texture));
    EXPECT_TRUE(show(first) == before);
}

TEST(Textures, APictureStretchedFarBeyondTheScreenStaysSmall) {
    tests::TestWorld world{tests::Audience::player};
    auto& stage = world.open(640, 960);
    const auto mist = world.world.get<Pictures>().named("ground_mist");
    const auto image = make<Image>(mist);
    image->setScale(6);
    stage.ui()->addChild(image);
    Driver(stage).step(1000);
    // At six times its size the picture could need a huge texture. It has to stay below twice the
    // 640 x 960 pixels of the window.
    const auto texture = mist->texture(6, false);
    EXPECT_LT(texture->width * texture->height, 2 * 640 * 960);
}

}  // namespace
}  // namespace stage
