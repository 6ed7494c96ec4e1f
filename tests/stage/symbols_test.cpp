/*
 * Checks how symbols described in XML become trees of nodes: their places, classes, button styles,
 * masks and layouts. A test usually writes its symbols and styles into a UiFolder, starts a
 * TestWorld on that folder and asks Symbols to create a symbol or to fill a node that exists
 * already. Classes have to be registered with addClass() before a symbol that names them is
 * created. Filling also gives back a layout, whose resize() places the children anew for another
 * screen. Mistakes in the files are collected as problems with their line, while wrong use by code
 * throws.
 */
#include "stage/symbols.h"

#include "stage/button.h"
#include "stage/clip.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "stage/symbol_file.h"
#include "stage/symbol_layout.h"
#include "stage/text_field.h"
#include "tests/support/test_world.h"
#include "tests/support/ui_folder.h"

namespace stage {
namespace {

// Classes such as a package of the client would register.
struct Plain : Node {
    int tag = 7;
};
struct Panel : Node {
    Panel() {
        // The class fills itself, so its children can be found while the constructor still runs.
        // It relies on a current world being set.
        World::current().get<Symbols>().fill(*this, "Panel");
        inConstructor = &child("row.mark");
    }
    Node* inConstructor;
};
struct Shared : Clip {
    // Takes the symbol's name, so one class can stand for several symbols that differ in frames
    // and children.
    explicit Shared(std::string_view symbol) : Clip(symbol) {}
};
struct Tile : Button {
    explicit Tile(std::string_view symbol) {
        // There is nothing to look up under an empty name, and the tile is then left for others to
        // furnish.
        if (!symbol.empty()) World::current().get<Symbols>().fill(*this, symbol);
    }
};

TEST(Symbols, ChildrenAreWhereTheFileSaysAndClassesFindThem) {
    const tests::UiFolder game(R"(<ui>
      <symbol name="Panel" width="640" height="960">
        <holder name="row" x="20" right="20" y="100" height="80">
          <box name="mark" width="30" height="30" right="5" y="centre+2"/>
        </holder>
        <box name="middle" width="100" height="20" x="centre" bottom="10"/>
        <box name="spun" width="40" height="20" x="300" y="400" pivot="centre" rotation="90"/>
        <Badge name="badge" x="500" taps="no"/>
      </symbol>
      <symbol name="Badge" class="Plain"><box width="12" height="12" x="-6" y="-6"/></symbol>
      <symbol name="First" class="Shared" frames="9"><holder name="a"/></symbol>
      <symbol name="Second" class="Shared" frames="5"><holder name="b"/></symbol>
    </ui>)");
    tests::TestWorld test(game.path);
    auto& symbols = test.world.get<Symbols>();
    EXPECT_TRUE(symbols.problems().empty());
    symbols.addClass<Panel>("Panel");
    symbols.addClass<Plain>("Plain");
    symbols.addClass<Shared>("Shared");

    const auto panel = symbols.create<Panel>("Panel");
    // Four and not eight: the constructor has filled the panel already, and create() must not do
    // it again.
    EXPECT_EQ(panel->children().size(), 4u);
    EXPECT_EQ(panel->name(), "Panel");
    EXPECT_EQ(panel->inConstructor, &panel->child("row.mark"));
    struct Case {
        const char* name;
        Rect place;
    };
    // The row is 640 - 20 - 20 = 600 wide, so the mark lies at 600 - 5 - 30 = 565, and at (80 -
    // 30) / 2 + 2 = 27 down. The spun box turns about its centre at 300, 400 and becomes 20 wide
    // and 40 high, so it starts at 290, 380. The badge's box begins 6 before its origin: 494, -6.
    for (const auto& [name, place] : {Case{"row.mark", {565, 27, 30, 30}},
                                      {"middle", {270, 930, 100, 20}},
                                      {"spun", {290, 380, 20, 40}},
                                      {"badge", {494, -6, 12, 12}}}) {
        const Rect is = panel->child(name).bounds();
        EXPECT_NEAR(is.x, place.x, 1e-9) << name;
        EXPECT_NEAR(is.y, place.y, 1e-9) << name;
        EXPECT_NEAR(is.width, place.width, 1e-9) << name;
        EXPECT_NEAR(is.height, place.height, 1e-9) << name;
    }
    EXPECT_EQ(panel->child<Plain>("badge").tag, 7);
    EXPECT_FALSE(panel->child("badge").childrenTakeTaps());

    // One class for many symbols.
    EXPECT_EQ(symbols.create<Shared>("First")->frames(), 9);
    EXPECT_TRUE(symbols.create<Shared>("Second")->find("b"));
    // "Second" is registered as a Shared, which is no Panel, so asking for the wrong type is an
    // error.
    EXPECT_THROW(symbols.create<Panel>("Second"), std::runtime_error);
}

TEST(Symbols, MistakesAreToldWithTheirLineAndTheRestStands) {
    struct Case {
        const char* body;
        const char* told;
    };
    // Each body holds a mistake and the words that must tell of it. 1e999 looks like a number but
    // is beyond the range of a double. The two moves overlap: the second would start at frame 5
    // while the first lasts until 9.
    for (const auto& [body, told] :
         {Case{"<picture/>", "a picture needs its art"},
          {"<box widht=\"3\"/>", "<box> has no \"widht\""},
          {"<box width=\"wide\"/>", "width=\"wide\" should be a number"},
          {"<box width=\"1e999\"/>", "should be a number"},
          {"<box colour=\"mauve\"/>", "a colour of the palette"},
          {"<box right=\"3\"/>", "has no width"},
          {"<holder taps=\"maybe\"/>", "one of yes, no, itself, children"},
          {"<holder><move x=\"3\"/></holder>", "a move needs to="},
          {"<holder><move to=\"9\" x=\"3\"/><move from=\"5\" to=\"12\" x=\"3\"/></holder>",
           "before the move"},
          {"<box name=\"a\"/><box name=\"a\"/>", "a \"a\" here already"},
          {"<text style=\"titel\">A</text>", "no text style titel"},
          {"<holder>words</holder>", "must stand in <text>"},
          {"<holder>", "no proper XML"}}) {
        Styles styles;
        const auto file = readSymbols(
            "<ui>\n<symbol name=\"A\">\n" + std::string(body) + "\n<box name=\"rest\"/></symbol></ui>",
            "ui/a.xml", styles);
        ASSERT_FALSE(file.problems.empty()) << body;
        EXPECT_THAT(file.problems[0], testing::HasSubstr(told));
        if (file.symbols.empty()) continue;  // no XML at all
        EXPECT_THAT(file.problems[0], testing::StartsWith("ui/a.xml:3: "));
        EXPECT_EQ(file.symbols[0]->root.children.back().name, "rest");
    }
}

TEST(Symbols, WhatIsMissingHasAPlaceholder) {
    const tests::UiFolder game("<ui><symbol name='A'><NoSuch name='later' x='5'/></symbol></ui>");
    tests::TestWorld test(game.path);
    auto& symbols = test.world.get<Symbols>();
    EXPECT_GT(symbols.create("A")->child("later").width(), 0);
    EXPECT_GT(symbols.create<Clip>("NoClip")->width(), 0);
    // Names what a file refers to in vain. "NoClip", which code asked for, got a placeholder too
    // but isn't listed.
    EXPECT_THAT(symbols.missing(), testing::ElementsAre("ui/symbols.xml:1: there is no symbol NoSuch"));
}

TEST(Symbols, ASymbolInsideItselfIsAnError) {
    const tests::UiFolder game("<ui><symbol name='A'><B/></symbol><symbol name='B'><A/></symbol></ui>");
    tests::TestWorld test(game.path);
    // A holds B and B holds A. Building either must end with an exception instead of going on
    // without end, whichever of them comes first.
    EXPECT_THROW(test.world.get<Symbols>().create("A"), std::runtime_error);
    EXPECT_THROW(test.world.get<Symbols>().create("B"), std::runtime_error);
}

TEST(Symbols, ButtonsHaveTheirLooksAndReact) {
    const tests::UiFolder game(R"(<ui><symbol name="A" width="200" height="100">
        <button name="go" x="10" y="10">
          <up><box width="50" height="20" colour="#ff0000"/></up>
          <down><box width="50" height="20" colour="#00ff00"/></down>
          <hit><box width="80" height="40"/></hit>
          <box name="icon" width="5" height="5"/>
        </button></symbol></ui>)");
    tests::TestWorld test(game.path);
    auto& stage = test.world.get<Stage>();
    const auto symbol = test.world.get<Symbols>().create("A");
    stage.ui()->addChild(symbol);
    auto& go = symbol->child<Button>("go");
    // The look of the moment is the first child, below the icon. A press swaps that child, so
    // there are still two afterwards, and the hit area isn't one of them.
    const auto looks = [&] { return go.children()[0] == go.look(Button::Look::down); };
    EXPECT_FALSE(looks());
    // The hit area reaches from 10, 10 to 90, 50, well beyond the look that ends at 60, 30. At 95
    // there is nothing left to touch.
    stage.pointerPressed({85, 45});
    EXPECT_TRUE(looks());
    EXPECT_EQ(go.children().size(), 2u);
    stage.pointerReleased({85, 45});
    EXPECT_FALSE(looks());
    EXPECT_EQ(stage.touchedAt({95, 45}), nullptr);
}

TEST(Symbols, AButtonOfItsOwnServesManyScreens) {
    const tests::UiFolder game(
        R"(<ui><button name="Agree" style="plate" text="Agree" width="100"/>
               <button name="Blank" style="plate"/>
               <symbol name="A"><Agree name="one"/><Agree name="two" text="So be it" x="200"/>
                                <Blank name="three" key="KEY" x="400"/></symbol></ui>)",
        R"(<styles><text name="words" size="20" align="centre"/>
                   <button name="plate" up="plate" disabled="plate" text="words" height="60"/></styles>)");
    game.add("art/plate.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='80' height='40'/>");
    tests::TestWorld test(game.path);
    auto& symbols = test.world.get<Symbols>();
    // Stands in for the table of texts. A key is looked up through this function, while words
    // given as text are shown as they are, and those on the use of a button replace the ones in
    // its definition.
    symbols.setTexts([](std::string_view key, std::string_view) { return "text of " + std::string(key); });
    const auto screen = symbols.create("A");
    EXPECT_EQ(screen->child<TextField>("one.label").text(), "Agree");
    EXPECT_EQ(screen->child<TextField>("two.label").text(), "So be it");
    EXPECT_EQ(screen->child<TextField>("three.label").text(), "text of KEY");

    auto& one = screen->child<Button>("one");
    // The width comes from the button, the height from its style, both in place of the plate's own
    // 80 x 40. The label is centred in the result, at 50, 30.
    EXPECT_EQ(one.width(), 100);
    EXPECT_EQ(one.height(), 60);
    const Rect label = one.child("label").bounds();
    EXPECT_NEAR(label.x + label.width / 2, 50, 0.01);
    EXPECT_NEAR(label.y + label.height / 2, 30, 0.01);
    EXPECT_NEAR(screen->child("three.label").y(), label.y, 0.01);  // also when it was made without words

    // The label goes down with the press and comes back.
    one.raise(on::press);
    EXPECT_NEAR(one.child("label").y(), label.y + 1, 0.01);
    // Disabling ends the press without a release, and the label goes back up by the one unit it
    // had moved.
    one.setEnabled(false);
    EXPECT_NEAR(one.child("label").y(), label.y, 0.01);
    EXPECT_EQ(one.state(), Button::Look::disabled);
}

TEST(Symbols, AButtonsStyleNamesItsClassAndArrangesIconAndWords) {
    const tests::UiFolder game(
        R"(<ui><button name="Sell" style="tile" icon="coin" text="Sell"/>
               <symbol name="A"><Sell name="one"/><button name="two" style="tile" icon="coin"/></symbol></ui>)",
        R"(<styles><text name="words" size="20" align="centre"/>
                   <button name="tile" class="Tile" up="plate" disabled="small" text="words"
                           textY="60" iconY="5" iconWidth="20"/></styles>)");
    game.add("art/plate.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='80' height='90'/>");
    game.add("art/small.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='40' height='40'/>");
    game.add("art/coin.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='64' height='64'/>");
    tests::TestWorld test(game.path);
    auto& symbols = test.world.get<Symbols>();
    symbols.addClass<Tile>("Tile");
    const auto screen = symbols.create("A");
    EXPECT_EQ(screen->child<TextField>("one.label").text(), "Sell");
    for (const auto* name : {"one", "two"}) {
        auto& button = screen->child<Tile>(name);
        EXPECT_EQ(button.child("label").y(), 60);
        // The icon comes right after the look. Scaled from 64 to the 20 of the style, it is
        // centred on the plate of 80, so x is (80 - 20) / 2 = 30, and y is the style's 5.
        EXPECT_EQ(button.children()[1]->bounds(), (Rect{30, 5, 20, 20}));
        // The disabled art is 40 x 40 by itself but is stretched to the 90 of the normal plate, so
        // the button keeps its size when it changes its look.
        EXPECT_EQ(button.look(Button::Look::disabled)->height(), 90);  // one plate for several sizes
    }
}

TEST(Symbols, ALayoutFollowsTheScreen) {
    const tests::UiFolder game(R"(<ui><symbol name="A" width="640" height="960">
        <box name="bar" x="0" right="0" bottom="10" height="50"/>
        <box name="middle" x="centre" y="centre" width="100" height="20"/>
        <holder name="list" x="20" width="600" y="100" bottom="100">
          <box name="end" width="30" height="30" x="5" bottom="5"/>
          <box name="start" width="30" height="30"/>
        </holder>
        <holder name="toFill" y="centre" height="600"/>
        <box name="flies" width="10" height="10" x="0" bottom="0"><move to="10" dy="-50"/></box>
      </symbol></ui>)");
    tests::TestWorld test(game.path);
    Clip screen;
    auto layout = test.world.get<Symbols>().fill(screen, "A");
    // It stood at 270, so code has moved it by -70. On the wider screen the centre gives 300, and
    // with the same -70 it lies at 230.
    screen.child("middle").setX(200);  // what code moves keeps its distance
    layout->resize(700, 1160);
    struct Case {
        const char* name;
        Rect place;
    };
    // The list keeps 100 above and below, so it grows to 960 and its "end" lies at 960 - 5 - 30 =
    // 925. The bar lies at 1160 - 10 - 50 = 1100.
    for (const auto& [name, place] : {Case{"bar", {0, 1100, 700, 50}},
                                      {"middle", {230, 570, 100, 20}},
                                      {"list.end", {5, 925, 30, 30}},
                                      {"list.start", {0, 0, 30, 30}},
                                      {"flies", {0, 1150, 10, 10}}}) {
        EXPECT_EQ(screen.child(name).bounds(), place) << name;
    }
    EXPECT_EQ(screen.child("toFill").y(), 280);
    // A move and the layout add up: the bottom edge gives 1150 and the finished move takes 50 off.
    // After the resize below it is 950 - 50 = 900, without going back to the first frame.
    screen.showFrame(10);
    EXPECT_EQ(screen.child("flies").y(), 1100);
    layout->resize(640, 960);
    EXPECT_EQ(screen.child("flies").y(), 900);
    EXPECT_EQ(screen.child("bar").bounds(), (Rect{0, 900, 640, 50}));
}

TEST(Symbols, SectionsShareTheSpareHeightOfATallScreen) {
    const tests::UiFolder game(R"(<ui><symbol name="A" width="640" height="960">
        <Section name="upper" y="100" sink="0.25" grow="0.5"/>
        <box name="lower" y="400" width="100" height="50" sink="0.75" grow="0.25"/>
      </symbol>
      <symbol name="Section" width="100" height="300">
        <box name="frame" width="100" height="300" grow="1"/>
        <box name="card" y="20" width="50" height="50" sink="0.5"/>
      </symbol></ui>)");
    tests::TestWorld test(game.path);
    Node screen;
    auto layout = test.world.get<Symbols>().fill(screen, "A");
    // There are 400 units to spare. The upper section sinks by a quarter, from 100 to 200, and
    // grows by half, from 300 to 500. Its own 200 are shared out again inside: the frame takes
    // them whole and the card sinks by half, from 20 to 120.
    layout->resize(640, 1360);
    EXPECT_EQ(screen.child("upper").bounds(), (Rect{0, 200, 100, 500}));
    EXPECT_EQ(screen.child("upper.card").bounds(), (Rect{0, 120, 50, 50}));
    // Sinks by 300 and grows by 100. The upper section's shares add up to the same 0.75, so the
    // two still meet, now at 700.
    EXPECT_EQ(screen.child("lower").bounds(), (Rect{0, 700, 100, 150}));
    layout->resize(640, 960);
    EXPECT_EQ(screen.child("upper").bounds(), (Rect{0, 100, 100, 300}));
}

TEST(Symbols, MasksCutWhatIsAroundThem) {
    const tests::UiFolder game(R"(<ui><symbol name="A">
        <holder name="window" x="10" y="10">
          <area name="list" width="100" height="900"/><mask width="100" height="50"/>
        </holder></symbol></ui>)");
    tests::TestWorld test(game.path);
    auto& stage = test.world.get<Stage>();
    const auto symbol = test.world.get<Symbols>().create("A");
    stage.ui()->addChild(symbol);
    // The mask ends at 10 + 50 = 60 on the stage. At 55 the tap goes to the holder, at 65 to
    // nobody, though the area goes on for 900.
    EXPECT_EQ(stage.touchedAt({50, 55}), symbol->find("window"));
    EXPECT_EQ(stage.touchedAt({50, 65}), nullptr);
}

// What the game ships has no mistakes.
TEST(Symbols, TheGamesOwnFilesAreSound) {
    // Without a folder the world reads the files of the game itself, so a mistake in one of them
    // makes this test fail.
    tests::TestWorld test;
    EXPECT_THAT(test.world.get<Symbols>().problems(), testing::IsEmpty());
}

}  // namespace
}  // namespace stage
