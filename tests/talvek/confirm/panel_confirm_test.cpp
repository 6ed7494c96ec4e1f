/*
 * Tests PanelConfirm by itself, without the module that queues dialogs. The panel is opened on a
 * bare stage, fades in, takes a tap and fades out, and only then tells its listeners, either by an
 * event or by a callback. One panel is reused within a test, so what survives from one opening to
 * the next is tested too.
 */
#include "talvek/ui/confirm/panel_confirm.h"

#include "talvek/shareCard/share_card_data.h"
#include "tests/support/ui_world.h"

namespace talvek {
namespace {

struct PanelConfirmTest : testing::Test, stage::Listener {
    tests::UiWorld ui;
    std::shared_ptr<PanelConfirm> panel = ui.symbols.create<PanelConfirm>("PanelConfirm");
    std::vector<std::string> told;

    PanelConfirm::Callback tell(const std::string& what) {
        return {this, what, [this, what] { told.push_back(what); }};
    }
    void hear(const DisplayEvent&) { told.emplace_back("event"); }
    // The panel is shown and added first and gets its text and callbacks afterwards. The step of
    // 300 covers the fading in.
    void open(const PanelConfirm::Callback& yes = {}, const PanelConfirm::Callback& no = {}) {
        panel->setSize(640, 960);
        panel->show();
        ui.stage.ui()->addChild(panel);
        panel->setTextString("Well?", "A question", yes, no);
        EXPECT_FALSE(ui.driver.sees("confirmBtn")) << "buttons come when it has faded in";
        ui.driver.step(300);
    }
};

TEST_F(PanelConfirmTest, EachButtonRaisesItsEventWhenTheDialogHasGone) {
    using P = PanelConfirm;
    const std::tuple<P::Type, const char*, const char*> cases[] = {
        {P::TYPE_NORMAL, "confirmBtn", P::CLICK_CONFIRM_BTN},
        {P::TYPE_HERO_BAG_FULL, "btnAddHeroBag", P::CLICK_ADD_HERO_BAG_BTN},
        {P::TYPE_HERO_BAG_FULL, "btnHeroLevelup", P::CLICK_HERO_LEVEL_UP_BTN},
        {P::TYPE_HERO_BAG_FULL, "btnHeroSell", P::CLICK_HERO_SELL_BTN},
        {P::TYPE_EQUIP_BAG_FULL, "btnAddEquipBag", P::CLICK_ADD_EQUIP_BAG_BTN},
        {P::TYPE_EQUIP_BAG_FULL, "btnEquipSell", P::CLICK_EQUIP_SELL_BTN},
    };
    for (const auto& [type, button, event] : cases) {
        SCOPED_TRACE(button);
        told.clear();
        panel->addCallback(event, {this, &PanelConfirmTest::hear});
        panel->setPanelType(type);
        open();
        EXPECT_FALSE(ui.driver.sees("returnBtn"));
        ui.driver.tap(button);
        // The tap only starts the fading out; the event follows when that is over and the panel
        // has left its parent.
        EXPECT_TRUE(told.empty());
        ui.driver.step(300);
        EXPECT_THAT(told, testing::ElementsAre("event"));
        EXPECT_FALSE(panel->parent());
        panel->removeCallback(event);
    }
}

TEST_F(PanelConfirmTest, CallbacksStayAndTheBlockGoes) {
    // These callbacks take precedence over those given when opening, so "unused" must never be
    // noted.
    panel->setConfirmCallBackFun(tell("yes"), tell("no"));
    panel->setPanelType(PanelConfirm::TYPE_SMALL_CARDS);
    panel->setSmallCards(std::vector<ShareCardData>(7), 0, 100, 5);
    open(tell("unused"), tell("unused"));
    // The last of seven cards no longer fits in the first row.
    EXPECT_EQ(ui.driver.node("smallCards").children().back()->position(), (stage::Point{110, 105}));
    // The amounts are 0, 100 and 5; the zero gets no line.
    EXPECT_EQ(ui.driver.text("bonusNumber"), "+100\n+5");
    ui.driver.tap("confirmBtn");
    ui.driver.step(300);

    // Without a yes callback only returnBtn appears, yet the "no" set at the beginning is still
    // the one that runs. The cards were meant for a single opening.
    open({}, tell("unused"));
    EXPECT_FALSE(ui.driver.sees("confirmBtn") || ui.driver.sees("smallCards"));
    ui.driver.tap("returnBtn");
    ui.driver.step(300);
    EXPECT_THAT(told, testing::ElementsAre("yes", "no"));
}

}  // namespace
}  // namespace talvek
