/*
 * Drives the confirm dialogs the way a player would: a test asks something through ConfirmModule,
 * steps the simulated time until the dialog has arrived, taps buttons by name or by place, and
 * steps again so that it can leave. The callbacks handed over with a question write their own
 * names into a shared list, so a test can compare which answers ran, how often and in what order.
 * What is on the screen is judged from the display tree: names of nodes, their places and sizes,
 * and the text found in layer0.
 */
#include "talvek/confirm/confirm_module.h"

#include "stage/text_field.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/ui/confirm/panel_common_confirm.h"
#include "talvek/ui/ui_constant.h"
#include "tests/support/shell_world.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// It is a Listener because callbacks are built with their listener first. Members are initialised
// in the order they stand here, so the world exists before instance() is called, and it is the
// last of them to be destroyed.
struct ConfirmModuleTest : testing::Test, stage::Listener {
    tests::ShellWorld home;
    ConfirmModule& confirm = ConfirmModule::instance();
    std::vector<std::string> answers;

    // The name is captured by value, since the callback runs long after this call has returned.
    stage::Callback<void()> answer(const std::string& name) {
        return {this, name, [this, name] { answers.push_back(name); }};
    }
    // There is no noCallBack, so a dialog made from this shows BtnConfirm and BtnBack but no
    // BtnCancel.
    ConfirmUiData question(const std::string& title = "Well?") {
        ConfirmUiData data;
        data.titleStr = title;
        data.yesCallBack = answer("yes");
        data.backCallBack = answer("back");
        return data;
    }
    // A step of 400 is enough for a dialog to finish coming or going. Tests that need one still on
    // its way step 150 instead.
    void arrive() { home.driver.step(400); }
    // Looks for a piece of text anywhere in layer0, whereas the driver's own sees() takes the name
    // of a node.
    bool sees(const std::string& text) { return home.driver.text("layer0").find(text) != std::string::npos; }
};

TEST_F(ConfirmModuleTest, AnAnswerRunsOnceAndThenTheDialogGoes) {
    confirm.showConfirmPanel(question());
    arrive();
    EXPECT_TRUE(sees("Well?"));
    EXPECT_FALSE(home.driver.sees("BtnCancel"));
    EXPECT_TRUE(home.driver.node("layer0").contains(home.stage.touchedAt({320, 500}).get()))
        << "the screens beneath can't be tapped";
    // Both places are noted while the dialog stands, because the taps go on after the first one
    // has sent it away. Of yes, yes and back only the first may count.
    const auto yes = home.driver.middleOf("BtnConfirm"), back = home.driver.middleOf("BtnBack");
    for (const auto place : {yes, yes, back}) home.driver.tap(place);  // still there, on its way out
    arrive();
    EXPECT_THAT(answers, ElementsAre("yes"));
    EXPECT_FALSE(home.driver.sees("PanelCommonConfirm"));

    // This dialog carries no callbacks. That the list still holds a single "yes" shows that the
    // earlier question's callback isn't run again.
    confirm.showSimpleConfirmPanel("Result", "Done.");
    arrive();
    home.driver.tap("BtnConfirm");
    arrive();
    EXPECT_FALSE(home.driver.sees("PanelCommonConfirm"));
    EXPECT_THAT(answers, ElementsAre("yes"));
}

TEST_F(ConfirmModuleTest, AnAnswerToADialogThatIsStillComingCounts) {
    confirm.showConfirmPanel(question());
    home.driver.step(150);
    home.driver.tap("BtnConfirm");
    // The answer is expected right after the tap, before the dialog has finished arriving.
    EXPECT_THAT(answers, ElementsAre("yes"));
    home.driver.step(1000);
    EXPECT_FALSE(home.driver.sees("PanelCommonConfirm"));
}

TEST_F(ConfirmModuleTest, AnAnswerThatFailsLeavesNoDeadDialogBehind) {
    auto data = question();
    // Nothing here catches the exception, so the test also fails if it gets out of tap().
    data.yesCallBack = {this, "fails", [] { throw std::runtime_error("no such item"); }};
    confirm.showConfirmPanel(data);
    arrive();
    home.driver.tap("BtnConfirm");
    arrive();
    EXPECT_FALSE(home.driver.sees("PanelCommonConfirm"));
}

TEST_F(ConfirmModuleTest, AnAnswerMayAskTheNextQuestion) {
    for (const double wait : {150, 400}) {  // the first dialog is still coming, or has arrived
        auto first = question();
        // This replaces the callback that would note "yes", so the first dialog leaves no entry
        // and each round adds just the "back" of the second.
        first.yesCallBack = {this, "next", [this] { confirm.showConfirmPanel(question("And then?")); }};
        confirm.showConfirmPanel(first);
        home.driver.step(wait);
        home.driver.tap("BtnConfirm");
        // Long enough for the first dialog to finish coming, to go, and for the next one to
        // arrive.
        home.driver.step(1500);
        EXPECT_TRUE(sees("And then?"));
        home.driver.tap("BtnBack");
        arrive();
    }
    EXPECT_THAT(answers, ElementsAre("back", "back"));
}

TEST_F(ConfirmModuleTest, ADoubleTapDoesNotAnswerTheNextQuestion) {
    auto first = question();
    first.yesCallBack = {this, "next", [this] { confirm.showConfirmPanel(question("Buy it?")); }};
    confirm.showConfirmPanel(first);
    arrive();
    const auto yes = home.driver.middleOf("BtnConfirm");
    // The second tap follows 120 after the first, on the same place. It must neither answer "Buy
    // it?" nor be kept for it.
    home.driver.doubleTap(yes, 120);
    arrive();
    EXPECT_THAT(answers, IsEmpty());
    // The same place does answer once the second dialog has arrived, so the empty list above isn't
    // due to a button that moved.
    home.driver.tap(yes);
    EXPECT_THAT(answers, ElementsAre("yes"));
}

TEST_F(ConfirmModuleTest, ALongNoticeStaysOnTheScreenAndTakesNoTaps) {
    confirm.showFastConfirmPanel("The army has marched for nine days, and the granaries are nearly empty.");
    arrive();
    const auto& layer = home.driver.node("layer0");
    EXPECT_LT(home.driver.node("SimpleConfirmAni.mc.txt").width(), 640);
    // What is touched in the middle of the notice lies outside layer0, so the tap goes to the
    // screen beneath.
    EXPECT_FALSE(layer.contains(home.stage.touchedAt(home.driver.middleOf("SimpleConfirmAni")).get()));
}

TEST_F(ConfirmModuleTest, AQuestionAskedWhileAnotherGoesWaitsForIt) {
    confirm.showConfirmPanel(question());
    arrive();
    home.driver.tap("BtnConfirm");
    confirm.showConfirmPanel(question("Second"));
    // One question can wait at a time: the later one takes the place of "Second", which is never
    // shown.
    confirm.showConfirmPanel(question("Third"));
    confirm.hideConfirmPanel();  // one that waits stays
    home.driver.step(1000);
    EXPECT_TRUE(sees("Third"));
    // The text alone wouldn't reveal a dialog left beneath the third, so the children are counted
    // too.
    EXPECT_EQ(home.driver.find("layer0")->children().size(), 2);
}

TEST_F(ConfirmModuleTest, ButtonsAreTheAnswersOrTheOnesListed) {
    // `buttons` is what showConfirmPanel gives, `choices` what showConfirmBtnPanel puts beside the
    // buttons in the middle for the same data.
    struct Case {
        const char* what;
        std::function<void(ConfirmUiData&)> fill;
        std::vector<std::string> buttons, choices;
    };
    const std::vector<CommonConfirmBtn> listed{{PanelCommonConfirm::BTN_USE_ALL_ITEM},
                                               {PanelCommonConfirm::BTN_BACK}};
    // A list wins over the buttons that callbacks would bring. With choices in the middle, though,
    // a list without any callback is passed over and only BtnConfirm remains, while a list with a
    // yes callback is kept.
    const std::vector<Case> cases{
        {"nothing", [](auto&) {}, {"BtnConfirm"}, {"BtnConfirm"}},
        {"answers",
         [&](auto& data) { data.yesCallBack = data.noCallBack = data.backCallBack = answer(""); },
         {"BtnConfirm", "BtnCancel", "BtnBack"},
         {"BtnConfirm", "BtnCancel", "BtnBack"}},
        {"a list", [&](auto& data) { data.btnAry = listed; }, {"BtnUseAllItem", "BtnBack"}, {"BtnConfirm"}},
        {"both",
         [&](auto& data) {
             data.btnAry = listed;
             data.yesCallBack = answer("");
         },
         {"BtnUseAllItem", "BtnBack"},
         {"BtnUseAllItem", "BtnBack"}},
    };
    // Names are read in the order of the children, so the comparison covers the order of the
    // buttons as well.
    const auto buttons = [this] {
        std::vector<std::string> names;
        for (const auto& button : home.driver.node("PanelCommonConfirm").child("btnMc").children()) {
            names.push_back(button->name());
        }
        return names;
    };
    for (const auto& [what, fill, expected, besideChoices] : cases) {
        SCOPED_TRACE(what);
        ConfirmUiData data;
        fill(data);
        confirm.showConfirmPanel(data);
        arrive();
        EXPECT_EQ(buttons(), expected);
        data.centerBtnAry = {{PanelCommonConfirm::BTN_SELL}};
        // The first dialog is still up here; the new one has to replace it and its buttons.
        confirm.showConfirmBtnPanel(data);
        arrive();
        EXPECT_EQ(buttons(), besideChoices);
        EXPECT_TRUE(home.driver.sees("ConfrimBtnContent.btnMc.BtnSell"));
    }
}

TEST_F(ConfirmModuleTest, ContentStacksWhatIsAskedFor) {
    ConfirmUiData data;
    data.txt01 = "Reward";
    data.cardAry.resize(7);
    // A name too long for one line, to show that the row below makes room for it.
    data.cardAry[0].name = "Greater Strengthening Stone of the South Fragment";
    data.cash = -300;
    data.money = 50;
    data.energy = 500;  // nobody has logged in, so none fits
    confirm.showConfirmPanel(data);
    arrive();
    // The call writes to the data it is given: the 500 set above has become 0.
    EXPECT_EQ(data.energy, 0);
    auto& content = home.driver.node("ConfrimContent");
    std::vector<std::pair<double, double>> places;
    for (const auto& child : content.child("cardMc").children()) {
        // The cards share their parent with other nodes, such as the name that follows the first
        // card, so they are picked out by name.
        if (child->name() == "SharePropsCard") places.emplace_back(child->x(), child->y());
    }
    ASSERT_EQ(places.size(), 7);
    // Five cards make a row: index 4 still stands at y 0, and index 5 begins the next row, below
    // the wrapped name.
    EXPECT_EQ(places[4], std::pair(443.0, 0.0));
    EXPECT_EQ(places[5].first, 168);
    const auto& longName = *content.child("cardMc").children()[1];
    EXPECT_GE(places[5].second, longName.y() + longName.height());
    // Where the next part has to begin: 10 below this one, cut to a whole number. A part at y 30
    // with a height of 20.5 gives 60.
    const auto end = [&](const char* name) {
        return int(content.child(name).y() + content.child(name).height() + 10);
    };
    EXPECT_EQ(content.child("cardMc").y(), end("txt01"));
    EXPECT_EQ(content.child("cash").y(), end("cardMc"));
    EXPECT_EQ(content.child("money").y(), end("cash"));
    EXPECT_FALSE(content.child("energy").visible());
    EXPECT_FALSE(content.child("txt02").visible());
    // A loss of 300 is shown without a sign, a gain of 50 with a plus.
    EXPECT_EQ(home.driver.text("ConfrimContent.cash"), "300");
    EXPECT_EQ(home.driver.text("ConfrimContent.money"), "+50");

    data = {};
    data.cash = 5;
    confirm.showConfirmPanel(data);
    arrive();
    // Parts that aren't asked for leave no gap, so the only one starts at the top.
    EXPECT_EQ(home.driver.node("ConfrimContent.cash").y(), 0);
}

TEST_F(ConfirmModuleTest, AGainCountsUpToAllOfIt) {
    auto data = question();
    data.isReward = true;
    data.money = 95'600;
    confirm.showConfirmPanel(data);
    arrive();
    // The dialog has arrived but the number is still rising; the full sum appears within the next
    // 500.
    EXPECT_FALSE(sees("+95600"));
    home.driver.step(500);
    EXPECT_TRUE(sees("+95600"));
}

TEST_F(ConfirmModuleTest, ALongTaleScrolls) {
    for (const int lines : {5, 40}) {
        std::string tale;
        for (int i = 0; i < lines; ++i) tale += "A long march, and a longer one home.\n";
        confirm.showSimpleConfirmPanel("News", tale);
        arrive();
        const auto& content = home.driver.node("PanelCommonConfirm.content");
        // Five lines go in directly; forty are put into a ScrollPanel, which is then the first
        // child.
        EXPECT_EQ(dynamic_cast<ScrollPanel*>(content.children().front().get()) != nullptr, lines == 40);
        const auto& title = home.driver.node("PanelCommonConfirm.title");
        // However tall the text, the title must neither leave the panel at the top nor be covered
        // by the content.
        EXPECT_GE(title.y(), 0);
        EXPECT_GT(content.y(), title.y() + title.height());
    }
}

TEST_F(ConfirmModuleTest, NoticesComeOneAfterAnotherAndTakeADialogsPlace) {
    confirm.showConfirmPanel(question());
    arrive();
    // No time passes in this loop, so the notices pile up. Eleven are taken and the twelfth is
    // refused with false.
    for (int i = 0; i < 11; ++i) EXPECT_TRUE(confirm.showFastConfirmPanel("Notice " + std::to_string(i)));
    EXPECT_FALSE(confirm.showFastConfirmPanel("Too many"));
    EXPECT_FALSE(home.driver.sees("PanelCommonConfirm"));
    EXPECT_THAT(answers, IsEmpty());
    std::vector<std::string> seen;
    for (int i = 0; i < 400; ++i) {
        home.driver.step(50);
        const auto text = home.driver.text("layer0");
        // A text is noted only when it changes, so a notice that stays for many steps counts once.
        // Two notices shown together would make a further text and spoil the count of eleven.
        if (!text.empty() && (seen.empty() || seen.back() != text)) seen.push_back(text);
    }
    ASSERT_EQ(seen.size(), 11);
    EXPECT_EQ(seen.back(), "Notice 10");
}

TEST_F(ConfirmModuleTest, WhatMustBeAnsweredOutlivesWhateverComesMeanwhile) {
    auto lost = question("Link lost");
    lost.mustBeAnswered = true;
    const struct {
        const char* what;
        std::function<void()> happens;
    } cases[] = {
        {"a notice", [&] { confirm.showFastConfirmPanel("Well done"); }},
        {"a boss", [&] { home.ui.showPanelBossChatBox(nullptr, "Dong Zhuo", "You again?"); }},
        {"a result", [&] { home.ui.showPanelFragmentResult(); }},
        {"another question",
         [&] {
             // The other question comes up in front and gets its own answer; only then does the
             // first one return.
             confirm.showConfirmPanel(question("Sell it?"));
             arrive();
             EXPECT_TRUE(sees("Sell it?"));
             home.driver.tap("BtnBack");
         }},
        {"the same again", [&] { confirm.showConfirmPanel(lost); }},
    };
    for (const auto& [what, happens] : cases) {
        SCOPED_TRACE(what);
        confirm.showConfirmPanel(lost);
        arrive();
        happens();
        home.driver.step(1000);
        EXPECT_TRUE(sees("Link lost"));
        // The case with another question has left a "back" in the list.
        answers.clear();
        home.driver.tap("BtnConfirm");
        home.driver.step(1000);
        EXPECT_THAT(answers, ElementsAre("yes"));
        // Asking the same again must not queue a second copy: one answer is enough to clear the
        // screen.
        EXPECT_FALSE(home.driver.sees("PanelCommonConfirm"));
    }
}

TEST_F(ConfirmModuleTest, KnowsTheBarsOfTheScreensItLeadsBackTo) {
    EXPECT_TRUE(ConfirmModule::isPanelNeedShowTop(UiConstant::PANEL_LOTTERY));
    EXPECT_FALSE(ConfirmModule::isPanelNeedShowBottom(UiConstant::PANEL_CARDS_BAG));
    EXPECT_FALSE(ConfirmModule::isPanelNeedShowBottom(UiConstant::PANEL_HOME));
}

}  // namespace
}  // namespace talvek
