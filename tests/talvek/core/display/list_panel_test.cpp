/*
 * Drives a scrolling, paged list with simulated fingers, a mouse wheel and frames, and checks
 * which rows exist, where they lie and which one was chosen. The fixture's open fills a shared
 * vector of records, puts a ListPanel on it into a ScrollPanel and shows the list. Rows are then
 * built over several frames, so most tests call waitUntilBuilt before they touch anything. Rows
 * are 100 high and the view is 700 high and begins at 130 on the stage. A finger at y 480 is
 * therefore on row 3 of an unscrolled list.
 */
#include "talvek/core/display/control/list_panel.h"

#include <numeric>

#include "stage/driver.h"
#include "stage/image.h"
#include "stage/sound.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/game/constant.h"
#include "talvek/ui/share/ui_scroll_bar.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

using testing::ElementsAre;

struct Officer : Record {
    explicit Officer(int number) : number(number) {}
    int number;
};

// A row that counts how often it was built. A broken one throws before it is counted, so made
// tells of finished rows only. Both statics outlive a test, which is why the fixture resets them.
class OfficerItem : public ListItemOf<Officer> {
  public:
    OfficerItem() : ListItemOf("ExampleRow") {
        if (isBroken) throw std::runtime_error("A row without its picture");
        ++made;
    }
    // Fills in whatever record the row now stands for, as a row may be used again. Officer 7 gets
    // "wu" (7 % 5 = 2), level 8 and pay 275. The name set at the end is how the driver finds the
    // row.
    void initData(Officer& officer) override {
        const auto kingdom = std::array{"wei", "shu", "wu", "han", "qun"}[size_t(officer.number) % 5];
        child<stage::Image>("kingdom").setPicture(
            stage::World::current().get<stage::Pictures>().named(std::string("kingdom_icon_") + kingdom));
        child<stage::TextField>("txtName").setText("Officer " + std::to_string(officer.number));
        child<stage::TextField>("txtLevel").setText("Level " + std::to_string(officer.number % 30 + 1));
        child<stage::TextField>("txtPay").setText(std::to_string(officer.number * 25 + 100));
        setName("officer" + std::to_string(officer.number));
    }
    static inline int made = 0;
    static inline bool isBroken = false;
};

// The player's officers, 20 a page, on a screen of the game.
class ListTest : public testing::Test, public stage::Listener {
  protected:
    explicit ListTest(tests::Audience audience = tests::usualAudience()) : world(audience) {
        GlobalTimer::instance().initialize(stage);
        screen->addChild(world.world.get<stage::Symbols>().create("background_wall"));
        stage.ui()->addChild(screen);
        OfficerItem::made = 0;
        OfficerItem::isBroken = false;
    }

    void open(int amount, const ScrollOptions& options = {}) {
        // The records are there before the list is made, and showList comes last, when the size,
        // the options and the place on the screen are settled.
        for (int i = 0; i < amount; ++i) officers->push_back(std::make_shared<Officer>(i));
        list = stage::make<ListPanel>(officers, rowsOf<OfficerItem>, screen.get());
        list->setSize(640, 700);
        list->addCallback(ListPanel::EVENT_ITEM_CLICKED, {this, &ListTest::onOfficer});
        scroll = stage::make<ScrollPanel>(list, bar, 640, 700, options);
        scroll->setY(130);
        screen->addChild(scroll);
        list->showList();
    }
    void onOfficer(ListItemEvent& event) { chosen.push_back(event.data<Officer>()->number); }

    // Time for a page of 20 rows at three frames a row, 1000 ms, and 100 ms to spare.
    void waitUntilBuilt() { driver.step(20 * 3 * 1000.0 / 60 + 100); }
    // The numbers of the rows that are there, from top to bottom.
    std::vector<int> rows() const {
        std::vector<std::pair<double, int>> found;
        // Nothing is assumed about the order of the children: the pairs are sorted by y and, at
        // the same y, by number.
        for (const auto& child : list->children())
            found.emplace_back(child->y(), dynamic_cast<OfficerItem&>(*child).data()->number);
        std::sort(found.begin(), found.end());
        std::vector<int> numbers;
        for (const auto& [y, number] : found) numbers.push_back(number);
        return numbers;
    }
    // Both ends are included, so fromTo(20, 20) holds one number. The first must not lie beyond
    // the last.
    static std::vector<int> fromTo(int first, int last) {
        std::vector<int> numbers(size_t(last - first + 1));
        std::iota(numbers.begin(), numbers.end(), first);
        return numbers;
    }

    tests::TestWorld world;
    stage::Stage& stage = world.open();
    stage::Driver driver{stage};
    std::shared_ptr<DisplayBase> screen = stage::make<DisplayBase>();
    // The list gets this very vector and not a copy, so that changes on either side are seen on
    // the other.
    std::shared_ptr<std::vector<std::shared_ptr<Officer>>> officers =
        std::make_shared<std::vector<std::shared_ptr<Officer>>>();
    std::shared_ptr<ListPanel> list;
    std::shared_ptr<UIScrollBar> bar = stage::make<UIScrollBar>();
    std::shared_ptr<ScrollPanel> scroll;
    std::vector<int> chosen;
};

TEST_F(ListTest, ALongListIsThereAfterAFewShortFrames) {
    open(45);
    EXPECT_LE(OfficerItem::made, 5);
    // Up to 5 rows at once and 8 more in a frame keep the frames short, and a page of 20 still has
    // to be complete after four of them.
    for (int frames = 0; OfficerItem::made < 20; ++frames) {
        ASSERT_LT(frames, 4);
        const int before = OfficerItem::made;
        driver.frame();
        EXPECT_LE(OfficerItem::made, before + 8);
    }
    // All 20 are built by now, but just the seven in view are children of the list.
    EXPECT_EQ(rows(), fromTo(0, 6));
}

struct SeenListTest : ListTest {
    SeenListTest() : ListTest(tests::Audience::player) {}
};

TEST_F(SeenListTest, AListComesUpWholeEachTimeItIsDrawnAnew) {
    driver.frame();
    open(45);
    for (const int scrolled : {0, 3}) {
        // Runs at least one frame, because lastFrame still speaks of the one before the list was
        // shown.
        for (int frames = 0; frames == 0 || !stage.lastFrame().drawn; ++frames) {
            ASSERT_LT(frames, 30);
            driver.frame();
        }
        // Scrolled by three rows, the list also holds the row just above the view: 2 to 9. At the
        // top there is none above, hence the max.
        EXPECT_EQ(rows(), fromTo(std::max(scrolled - 1, 0), scrolled + 6));
        EXPECT_EQ(bar->y() > 50, scrolled > 0);
        waitUntilBuilt();
        // Prepares the second round, which begins three rows down.
        list->setY(-300);
        list->showList();
    }
}

// In development mode a failure ends the building for good.
TEST_F(SeenListTest, AScreenComesUpEvenIfItsRowsNeverDo) {
    Constant::run().DEVELOPMENT_MODE = true;
    driver.frame();
    open(45);
    // Set after open, so the rows that were built at once may exist while later ones throw.
    OfficerItem::isBroken = true;
    for (int frames = 0; frames == 0 || !stage.lastFrame().drawn; ++frames) {
        ASSERT_LT(frames, 60);
        driver.frame();
    }
}

TEST_F(ListTest, ATapChoosesTheRowAndADragDoesNot) {
    open(45);
    waitUntilBuilt();
    driver.tap("officer3");
    EXPECT_THAT(chosen, ElementsAre(3));
    EXPECT_THAT(stage::Sound::playing(), ElementsAre("music/button_click.mp3"));
    // Lets the click sound run out, as the next check expects silence.
    driver.step(2000);

    driver.press(driver.middleOf("officer3"));
    // A pressed row has one child more, 8 instead of 7, until the finger lets go or drags.
    EXPECT_EQ(list->itemList()[3]->children().size(), 8u);
    driver.move({320, 400});
    driver.release({320, 400});
    EXPECT_EQ(list->itemList()[3]->children().size(), 7u);
    EXPECT_THAT(chosen, ElementsAre(3));
    EXPECT_THAT(stage::Sound::playing(), ElementsAre());

    // Two fingers, lifted in the opposite order: neither row may keep its pressed look.
    stage.pointerPressed(driver.middleOf("officer3"), 1);
    stage.pointerPressed(driver.middleOf("officer5"), 2);
    for (const int finger : {2, 1}) stage.pointerReleased({320, 400}, finger);
    for (const int row : {3, 5}) EXPECT_EQ(list->itemList()[size_t(row)]->children().size(), 7u) << row;

    // A disabled row still clicks but isn't chosen.
    list->disableItem(4);
    driver.tap("officer4");
    EXPECT_THAT(chosen, ElementsAre(3));
    EXPECT_THAT(stage::Sound::playing(), ElementsAre("music/button_click.mp3"));
}

TEST_F(ListTest, AFlickRollsOnAndSlowsDown) {
    open(45);
    waitUntilBuilt();
    driver.drag({320, 600}, {320, 500}, 100);
    // Starting with the whole way so far lets the loop begin and gives its first comparison a
    // bound. After that no frame may move the list further than the one before, until one doesn't
    // move it at all.
    double before = list->y(), step = before;
    EXPECT_LT(before, -110);  // a little ahead of the finger
    while (step != 0) {
        driver.frame();
        EXPECT_LE(std::abs(list->y() - before), std::abs(step));
        step = list->y() - before;
        before = list->y();
    }
    EXPECT_THAT(before, testing::AllOf(testing::Lt(-200), testing::Gt(-500)));
    const int top = int(-before);
    // The rows that are at least partly in view. With top at 250 these are 349 / 100 - 1 = 2 to
    // 950 / 100 = 9.
    EXPECT_EQ(rows(), fromTo((top + 99) / 100 - 1, (top + 700) / 100));

    // Held still before it lets go, the finger leaves nothing to roll on.
    driver.press({320, 600});
    driver.move({320, 500});
    driver.move({320, 450});
    driver.step(120);
    driver.release({320, 450});
    const double held = list->y();
    driver.step(500);
    EXPECT_EQ(list->y(), held);
}

TEST_F(ListTest, ItNeverSlipsBackUnderACalmFinger) {
    open(45);
    waitUntilBuilt();
    driver.press({320, 600});
    double last = 0;
    for (int way = 2; way <= 80; way += 2) {
        // Small moves of 2 without a frame between them. The list may run less than 4 ahead of the
        // finger but must not go back, even by a little.
        driver.move({320, 600.0 - way});
        EXPECT_LE(list->y(), last) << way;
        EXPECT_GT(list->y(), -way - 4) << way;
        last = list->y();
    }
    EXPECT_LT(last, -76);
}

TEST_F(ListTest, APullBeyondAnEndSpringsBack) {
    open(45);
    waitUntilBuilt();
    driver.press({320, 300});
    driver.move({320, 350});
    EXPECT_EQ(list->y(), 30);  // 50 and as much ahead, of which 30 % are shown
    driver.frame();
    driver.release({320, 350});
    // The spring takes the list from 30 to 5 and then to 0 within two frames.
    EXPECT_EQ(list->y(), 5);
    driver.frame();
    EXPECT_EQ(list->y(), 0);
    driver.drag({320, 300}, {320, 400});
    driver.step(500);
    EXPECT_EQ(list->y(), 0);

    // What flies by under a finger isn't what it means.
    driver.press({320, 300});
    driver.move({320, 700});
    driver.release({320, 700});
    driver.tap({320, 500});
    // Proves that the list was still on its way back when the tap came, which is why nothing was
    // chosen.
    EXPECT_GT(list->y(), 0);
    EXPECT_THAT(chosen, ElementsAre());
    driver.step(500);
    driver.tap("officer3");
    EXPECT_THAT(chosen, ElementsAre(3));

    // A screen that is left in the meantime takes drags when it is back.
    driver.press({320, 300});
    driver.move({320, 700});
    driver.release({320, 700});
    // Hiding ends the spring at once and leaves the list at 0.
    scroll->hide();
    EXPECT_EQ(list->y(), 0);
    driver.drag({320, 600}, {320, 500});
    EXPECT_LT(list->y(), -50);
}

TEST_F(ListTest, TheMouseWheelScrollsWithinThePage) {
    open(45);
    waitUntilBuilt();
    stage.wheelTurned({320, 300}, -1);
    EXPECT_EQ(list->y(), -80);
    // A notch is worth 80. From -80 half a notch up gives -40, three more would give 200 and stop
    // at 0, and 99 down stop at the end. That is -1340: 2000 of rows less 700 of view, and 40 more
    // for the page dots.
    for (const auto& [notches, y] : {std::pair(0.5, -40), {3, 0}, {-99, -1340}}) {
        stage.wheelTurned({320, 300}, notches);
        EXPECT_EQ(list->y(), y);
    }
    EXPECT_EQ(rows(), fromTo(13, 19));
    EXPECT_LE(list->y() + list->currentHeight(), scroll->child("pageNumbers").y()) << "the dots cover no row";
}

TEST_F(ListTest, AFingerThatLeavesEndsTheDragWhereItIs) {
    open(45);
    waitUntilBuilt();
    driver.press({320, 300});
    driver.move({320, 250});
    driver.move({320, 200});
    const double left = list->y();
    // 100 is above the panel, which begins at 130, so the drag ends here with the list where the
    // last move inside had put it.
    driver.move({320, 100});
    driver.move({320, 150});
    driver.release({320, 150});
    driver.step(500);
    EXPECT_EQ(list->y(), left);
    EXPECT_THAT(chosen, ElementsAre()) << "though the finger is on the same row again";
    EXPECT_THAT(stage::Sound::playing(), ElementsAre()) << "nor is anything in it tapped";
}

TEST_F(ListTest, AFingerThatLeavesNearTheEdgeAndComesBackChoosesNothing) {
    open(15);
    waitUntilBuilt();
    driver.press({320, 822});
    // The panel ends at 830. The finger goes out at 833 and returns to its starting point, which
    // alone would look like a tap.
    for (const double y : {833, 845, 833, 822}) driver.move({320, y});
    driver.release({320, 822});
    EXPECT_THAT(chosen, ElementsAre());
}

// The row under the finger is out of view by then, and so nobody is told that he has left.
TEST_F(ListTest, AFlickOverTheEdgeEndsWithItsFinger) {
    open(45);
    waitUntilBuilt();
    list->setY(-340);
    // This is y 390 in the list, near the lower edge of row 3, which soon slides out at the top.
    driver.press({320, 180});
    for (const double y : {130, 80, 30}) driver.move({320, y});
    // A second finger that comes and goes must not end the first one's drag.
    stage.pointerPressed({600, 20}, 1);
    stage.pointerReleased({600, 20}, 1);
    EXPECT_FALSE(scroll->childrenTakeTaps()) << "another finger's";
    driver.release({320, 30});
    driver.step(1500);
    const double rest = list->y();
    // Moves without a pressed finger; the list must no longer follow.
    for (const double y : {500, 700}) driver.move({320, y});
    EXPECT_EQ(list->y(), rest);
    driver.tap({320, 500});
    EXPECT_EQ(chosen.size(), 1u);
}

TEST_F(ListTest, ASwipeTurnsThePagesAndTheDotsShowWhichOneItIs) {
    open(45);
    waitUntilBuilt();
    const stage::Point right{600, 500}, left{100, 500};
    // 45 records make pages of 20, 20 and 5. A swipe on from the last page leads to the first, and
    // the swipe back below leads from the first to the last.
    for (const int page : {1, 2, 0}) {
        driver.press(right);
        driver.move({400, 500});
        driver.move(left);
        driver.release(left);
        EXPECT_EQ(list->pageIndex(), page);
        EXPECT_EQ(driver.text("pageNumbers"), std::to_string(page + 1));
        waitUntilBuilt();
        EXPECT_EQ(rows().front(), page * 20);
    }
    driver.drag(left, right);
    EXPECT_EQ(list->pageIndex(), 2);
    waitUntilBuilt();
    EXPECT_EQ(rows(), fromTo(40, 44));
}

TEST_F(ListTest, SinglePagesLieReadyAtTheSides) {
    open(3, {.amountPerPage = 1});
    waitUntilBuilt();
    const auto places = [&] {
        std::map<int, double> found;
        for (const auto& child : list->children())
            found[dynamic_cast<OfficerItem&>(*child).data()->number] = child->x();
        return found;
    };
    using Places = std::map<int, double>;
    // The next page waits one width of 640 to the right. Nothing lies to the left of the first
    // page.
    EXPECT_EQ(places(), (Places{{0, 0}, {1, 640}}));
    list->showNextList();
    EXPECT_EQ(places(), (Places{{0, -640}, {1, 0}}));
    waitUntilBuilt();
    EXPECT_EQ(places(), (Places{{0, -640}, {1, 0}, {2, 640}}));
    // Three rows for three pages, so a turn moves the neighbours instead of building them again.
    EXPECT_EQ(OfficerItem::made, 3);
    // The finger isn't lifted, so everything is torn down in the middle of a drag.
    driver.press({500, 160});
    driver.move({300, 160});
}

TEST_F(ListTest, DotsAreThereForThePagesAroundTheCurrentOne) {
    open(25, {.amountPerPage = 1});
    struct Case {
        int page, before, after;  // dots on each side
        bool moreBefore, moreAfter;
    };
    // Of 25 pages at most 20 have a full dot. On page 16 these are pages 5 to 24, 11 before and 8
    // after, and a small dot stands for the rest. Near an end the window stops moving and the
    // current dot moves within it.
    for (const auto& [page, before, after, moreBefore, moreAfter] : {Case{0, 0, 18, false, true},
                                                                     {12, 10, 9, true, true},
                                                                     {15, 10, 9, true, false},
                                                                     {16, 11, 8, true, false}}) {
        list->setPageIndex(page);
        std::string shown;
        for (const auto& dot : driver.node("pageNumbers").children())
            shown += dot->name() == "PageDot" ? 'o' : dot->name() == "PageSmallDot" ? '.' : 'O';
        EXPECT_EQ(shown, (moreBefore ? "." : "") + std::string(size_t(before), 'o') + "O" +
                             std::string(size_t(after), 'o') + (moreAfter ? "." : ""));
        EXPECT_EQ(driver.text("pageNumbers"), std::to_string(page + 1));
    }
}

TEST_F(ListTest, ARemovedRecordIsGoneForItsOwnerToo) {
    open(21);
    list->setPageIndex(1);
    list->showList();
    waitUntilBuilt();
    EXPECT_EQ(rows(), fromTo(20, 20));
    // The last page held this one record. Its removal shortens the owner's vector too and turns
    // back to page 0, and with a single page the numbers disappear.
    list->removeItemData(officers->back());
    waitUntilBuilt();
    EXPECT_EQ(officers->size(), 20u);
    EXPECT_EQ(list->pageIndex(), 0);
    EXPECT_FALSE(driver.sees("pageNumbers"));
    list->removeItemData(officers->at(1));
    waitUntilBuilt();
    EXPECT_EQ(rows().at(1), 2);
}

TEST_F(ListTest, TheDotsFollowWhoeverTurnsThePage) {
    open(41);
    list->setPageIndex(2);
    EXPECT_EQ(driver.text("pageNumbers"), "3");
    // 41 records leave one on page 2. The dots are checked without waiting, so they have to follow
    // at once.
    list->removeItemData(officers->back());
    EXPECT_EQ(driver.text("pageNumbers"), "2") << "the last page has gone with its last row";
    officers->resize(20);
    list->setItemData(officers);
    list->showList();
    EXPECT_EQ(list->pageIndex(), 0);
}

TEST_F(ListTest, APageTurnFindsRecordsThatTheOwnerHasAdded) {
    open(2, {.amountPerPage = 1});
    waitUntilBuilt();
    // The list isn't told about these. Five turns reach page 5 only if the amount of pages is
    // taken from the vector as it is now.
    for (int i = 2; i < 40; ++i) officers->push_back(std::make_shared<Officer>(i));
    for (int i = 0; i < 5; ++i) list->showNextList();
    waitUntilBuilt();
    // Contains, because the neighbouring pages are children as well.
    EXPECT_THAT(rows(), testing::Contains(5));
}

TEST_F(ListTest, AScrolledListThatBecomesShorterStaysInView) {
    open(20);
    waitUntilBuilt();
    list->setY(-1300);
    officers->resize(3);
    list->showList();
    waitUntilBuilt();
    // Three rows are 300 high and fit into the view, so nothing may stay scrolled.
    EXPECT_EQ(list->y(), 0);
    EXPECT_THAT(rows(), ElementsAre(0, 1, 2));
}

TEST_F(ListTest, ARollingListClosesTheGapOfARowThatGoes) {
    open(20);
    waitUntilBuilt();
    list->setY(-700);
    list->removeItemData(officers->front());
    // Scrolls on before the list had time to rebuild. Officer 1 is the first record now, so each
    // row has to lie 100 higher than its number says.
    list->setY(-750);
    for (const auto& row : list->children())
        EXPECT_EQ(row->y(), 100 * (dynamic_cast<OfficerItem&>(*row).data()->number - 1));
}

TEST_F(ListTest, AQuickTapThatSlipsTurnsNoPage) {
    open(45);
    waitUntilBuilt();
    driver.press({300, 280});
    driver.move({292, 280});
    // 8 to the side is still a tap and not a swipe. It falls on row 1, as 280 - 130 = 150.
    driver.release({292, 280});
    EXPECT_EQ(list->pageIndex(), 0);
    EXPECT_THAT(chosen, ElementsAre(1));
}

// A heading among the officers, with rows of its own.
struct Heading : ListItemData {};
class HeadingItem : public ListItemOf<Heading> {
  public:
    void initData(Heading&) override { setName("heading"); }
};

TEST_F(ListTest, RowsAreUsedAgainForRecordsOfTheirKind) {
    const auto heading = std::make_shared<Heading>();
    // The record itself names the kind of row it needs; officers carry none and get the panel's
    // default.
    heading->strClass = &rowsOf<HeadingItem>;
    std::vector<std::shared_ptr<Record>> records{heading, std::make_shared<Officer>(1), heading,
                                                 std::make_shared<Officer>(2), std::make_shared<Officer>(3)};
    const auto mixed = stage::make<ListPanel>(records, rowsOf<OfficerItem>);
    // In this mode rows are kept and filled again. The pages are heading and 1, heading and 2,
    // then 3, and one officer row serves them all.
    mixed->displayerModel = ListPanel::DISPLAY_MODEL_MEMORY;
    mixed->setAmountPerPage(2);
    screen->addChild(mixed);
    mixed->showList();
    const auto shown = [&] {
        driver.step(100);
        std::string names;
        for (const auto& child : mixed->children()) names += child->name() + " ";
        return names;
    };
    EXPECT_EQ(shown(), "heading officer1 ");
    mixed->showNextList();
    EXPECT_EQ(shown(), "heading officer2 ");
    mixed->showNextList();
    EXPECT_EQ(shown(), "officer3 ");
    EXPECT_EQ(OfficerItem::made, 1);
}

TEST_F(ListTest, AnEmptyListIsBuiltToo) {
    int finished = 0;
    open(0);
    // Listening after open is early enough, because the event comes with a later frame even when
    // there is nothing to build.
    const stage::EventCallback count(this, "count", [&](stage::Event&) { ++finished; });
    list->listen(ListPanelEvent::ANIMATION_FINISHED, count);
    driver.step(100);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(list->pageAmount(), 0);
    EXPECT_EQ(list->currentHeight(), 100);
    driver.drag({600, 500}, {100, 500});
    driver.drag({320, 600}, {320, 200});
    EXPECT_EQ(list->position(), stage::Point());
}

TEST_F(ListTest, AListMayBeginAtItsEnd) {
    open(14, {.amountPerPage = 0, .backwardShow = true});
    // 14 rows on one page are 1400 high, so the end is at 700 - 1400. The place is set before all
    // rows are there.
    EXPECT_EQ(list->y(), -700);
    waitUntilBuilt();
    EXPECT_EQ(rows(), fromTo(6, 13));
}

TEST_F(ListTest, ALongTextIsDraggedAtOnce) {
    const auto text = stage::make<stage::Box>(600, 2000, stage::Colour(0xEAD7AC));
    const auto page = stage::make<ScrollPanel>(text, stage::make<UIScrollBar>(), 640, 700);
    screen->addChild(page);
    driver.drag({320, 600}, {320, 400}, 100);
    EXPECT_LT(text->y(), -200);
    driver.step(3000);
    // The end of the text is 700 - 2000, with no page dots to add to it.
    EXPECT_GE(text->y(), -1300);
}

TEST_F(ListTest, APanelOfNothingStaysEmpty) {
    const auto bar = stage::make<UIScrollBar>();
    const auto body = stage::make<DisplayBase>();
    // Without content, without a bar or without height a panel has nothing to scroll. Drags and
    // calls in any state must pass without effect and leave it with its one child.
    for (const auto& empty :
         {stage::make<ScrollPanel>(nullptr, bar, 640, 700), stage::make<ScrollPanel>(body, nullptr, 640, 700),
          stage::make<ScrollPanel>(body, bar, 640, 0)}) {
        screen->addChild(empty);
        driver.drag({320, 600}, {320, 400});
        empty->setSize(640, 500);
        empty->refreshPageNumber();
        empty->hide();
        empty->destroy();
        EXPECT_EQ(empty->children().size(), 1u);
        EXPECT_EQ(empty->innerHeight(), 0);
    }
}

}  // namespace
}  // namespace talvek
