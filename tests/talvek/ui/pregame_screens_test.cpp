// What the screens before the game tell their modules.
#include <SDL_keycode.h>

#include "stage/button.h"
#include "stage/input_field.h"
#include "talvek/sensitive/sensitive_word_manager.h"
#include "talvek/ui/account/panel_register.h"
#include "talvek/ui/account/ui_utility.h"
#include "talvek/ui/pregame/login_event.h"
#include "talvek/ui/pregame/panel_account_input.h"
#include "talvek/ui/pregame/panel_cover.h"
#include "talvek/ui/pregame/panel_logo.h"
#include "talvek/ui/pregame/panel_select_server.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/user/panel_create_user.h"
#include "talvek/ui/user/user_create.h"
#include "talvek/ui/user/user_create_display_event.h"
#include "tests/support/shell_world.h"

namespace talvek {
namespace {

using Events = std::vector<std::string>;

// Puts a real panel into the shell and writes down the id of each message that reaches the event
// root. A test then compares these ids with what the panel should have told.
struct PregameScreensTest : testing::Test {
    tests::ShellWorld shell;
    stage::Driver& driver = shell.driver;
    Events events;
    // Set by tests that need more than the id of a message. It is empty otherwise, hence the check
    // before the call.
    std::function<void(Message&)> onEvent;

    // The recorder is put in place only after the panel is shown, so what the panel sends while it
    // is being shown is not written down.
    template <class Panel>
    Panel& show(const char* key) {
        shell.ui.showPanel(key);
        auto& panel = shell.ui.getClientPanel<Panel>(key);
        DisplayBase::setEventRoot({&panel, "heard", [this](Message& message) {
                                       events.push_back(message.id());
                                       if (onEvent) onEvent(message);
                                   }});
        return panel;
    }
    // Hands over the ids and empties the list, so each check sees only what came since the one
    // before.
    Events told() { return std::exchange(events, {}); }
    void type(const std::string& text) { shell.stage.textTyped(text); }
    // The tap gives the field the focus and the letters go on after the text already there:
    // "general@" and then "example.com" make one address.
    void type(const std::string& field, const std::string& text) {
        driver.step(600);  // two quick taps would choose a word
        driver.tap(field);
        type(text);
    }
};

TEST_F(PregameScreensTest, TheLogoEndsOnce) {
    auto& logo = show<PanelLogo>(UiConstant::PANEL_LOGO);
    driver.step(4000);
    EXPECT_EQ(told(), Events{UiConstant::EVENT_PANEL_LOGO_FINISHED});
    // Showing the logo once more must not announce its end a second time.
    logo.hide();
    logo.show();
    driver.step(4000);
    EXPECT_EQ(told(), Events{});
}

TEST_F(PregameScreensTest, TheBarFollowsTheLoading) {
    auto& cover = show<PanelCover>(UiConstant::PANEL_COVER);
    cover.showLoading();
    // Each percent is worth 4 units of width: 50 gives 200 and 99 gives 396.
    for (const auto& [percent, width] : {std::pair(50, 200), {99, 396}}) {
        cover.setLoadingPercent(percent);
        EXPECT_NEAR(cover.child("loading.loading_line").width(), width, 0.01) << percent;
    }
    // At zero the bar is hidden altogether. Up to here no value has reached 100, so nothing may
    // have been told.
    cover.setLoadingPercent(0);
    EXPECT_FALSE(cover.child("loading.loading_line").visible());
    EXPECT_EQ(told(), Events{});
    EXPECT_FALSE(cover.child("aniStartGame").visible());
    // More than 100 counts as finished, just as 100 does.
    cover.setLoadingPercent(150);
    EXPECT_EQ(told(), Events{UiConstant::EVENT_PANEL_COVER_LOADING_FINISHED});
    EXPECT_TRUE(cover.child("aniStartGame").visible());
}

TEST_F(PregameScreensTest, TapsOnTheCover) {
    auto& cover = show<PanelCover>(UiConstant::PANEL_COVER);
    // Uses the stage directly instead of the driver's tap, because the time between press and
    // release decides what the cover tells.
    const auto press = [&](double milliseconds, stage::Point to = {320, 400}) {
        shell.stage.pointerPressed({320, 400});
        driver.step(milliseconds);
        shell.stage.pointerMoved(to);
        shell.stage.pointerReleased(to);
    };
    press(100);
    EXPECT_EQ(told(), Events{}) << "while it loads";
    cover.setLoadingPercent(100);
    // Throws away the message about the finished loading, so that the next check sees the press
    // alone.
    told();
    press(1000);
    EXPECT_EQ(told(), Events{UiConstant::EVENT_PANEL_COVER_CLICK});
    // A finger held for 4000 ms is told as a hover first and as a click when it lifts. One second
    // is too short for the hover.
    press(4000);
    EXPECT_EQ(told(), (Events{UiConstant::EVENT_PANEL_COVER_HOVER, UiConstant::EVENT_PANEL_COVER_CLICK}));
    cover.setCurrentAccount("general@example.com");
    // A tap on one of the buttons tells only the button's own message and not a click on the cover
    // as well.
    driver.tap("btn_logout");
    EXPECT_EQ(told(), Events{UiConstant::EVENT_PANEL_COVER_LOGOUT_BTN_CLICK});
    driver.tap("btnSelect");
    EXPECT_EQ(told(), Events{UiConstant::EVENT_PANEL_COVER_SELECT_SERVER});
    // While this layer is hidden, the cover does not react to taps either.
    cover.hideLayerChar();
    press(100);
    EXPECT_EQ(told(), Events{});
    cover.showLayerChar();
    driver.step(300);  // what comes up under a finger is not meant by its second tap
    press(100);
    EXPECT_EQ(told(), Events{UiConstant::EVENT_PANEL_COVER_CLICK});
    // Showing the cover anew puts it back to waiting, although its loading had finished before.
    cover.show();
    press(100);
    EXPECT_EQ(told(), Events{}) << "after a forced login, while data are replaced";
    // Hiding and showing the layer made the cover ready for taps earlier on, but it must not end
    // this waiting.
    cover.hideLayerChar();
    cover.showLayerChar();
    EXPECT_FALSE(cover.child("aniStartGame").visible()) << "nor is he asked to tap";
}

TEST_F(PregameScreensTest, AServerIsChosenOnce) {
    auto& panel = show<PanelSelectServer>(UiConstant::PANEL_SELECTSERVER);
    std::vector<std::shared_ptr<SelectServerUIData>> servers;
    for (const auto* name : {"Iron Gate", "Reed Harbour"}) {
        servers.push_back(std::make_shared<SelectServerUIData>());
        servers.back()->id = servers.back()->name = name;
    }
    servers[1]->isCurrent = true;
    panel.showServerList(servers);
    driver.step(500);
    EXPECT_NE(driver.text("PanelSelectServer").find("Reed Harbour (Current)"), std::string::npos);
    std::string chosen;
    // A cast to a reference throws when the type is another one. As the handler stays in place,
    // the message of the return button has to be a SelectServerEvent too.
    onEvent = [&](Message& message) { chosen = dynamic_cast<SelectServerEvent&>(message).serverId; };
    // Both rows go by this name and the tap goes to the first of them, Iron Gate.
    driver.tap("SelectServerItem");
    EXPECT_EQ(told(), Events{PanelSelectServer::EVENT_TYPE_SELECTED_SERVER});
    EXPECT_EQ(chosen, "Iron Gate");
    driver.tap("btn_return");
    EXPECT_EQ(told(), Events{PanelSelectServer::EVENT_TYPE_RETURN_PANEL_COVER});
}

TEST(UiUtilityTest, EmailAddresses) {
    // Letters, digits, dots, hyphens and underscores are accepted on both sides of a single @, and
    // the part after it needs at least one dot.
    for (const auto* good : {"a@b.c", "mei.lan@camp.example.com", "a-b_c@x-y.z_1"})
        EXPECT_TRUE(UiUtility::checkEmail(good)) << good;
    // Dots may not stand at either end of a part or side by side. A space, a plus sign and letters
    // beyond ASCII are refused as well.
    for (const auto* bad : {"", "a@b", ".a@b.c", "a.@b.c", "a..b@c.d", "a b@c.d", "a+b@c.d", "a@b.c.",
                            "a@b@c.d", "a@.b.c", "ä@b.c"})
        EXPECT_FALSE(UiUtility::checkEmail(bad)) << bad;
}

TEST_F(PregameScreensTest, WhoIsRememberedTypesOnlyThePassword) {
    auto& panel = shell.ui.getClientPanel<PanelAccountInput>(UiConstant::PANEL_ACCOUNT_INPUT);
    // The account and the link are set before the panel is shown and must outlast the showing.
    panel.setAccount("general@example.com");
    panel.showForgetful(true);
    show<PanelAccountInput>(UiConstant::PANEL_ACCOUNT_INPUT);
    // No field is tapped first, so the focus alone decides where the letters go. The unchanged
    // account shows that they did not land there.
    type("secret");
    EXPECT_EQ(driver.text("inputAccount"), "general@example.com");
    EXPECT_TRUE(driver.sees("forgetful"));
}

TEST_F(PregameScreensTest, AnAccountIsCheckedBeforeItIsUsed) {
    auto& panel = show<PanelAccountInput>(UiConstant::PANEL_ACCOUNT_INPUT);
    // Without a remembered account, typing starts in the account field.
    EXPECT_EQ(stage::World::current().get<stage::Stage>().focused(), driver.find("inputAccount"));
    const auto tips = [&] { return driver.text("txt_tips"); };
    driver.tap("login");
    // Each field that fails adds a line of its own, so both faults are told at once.
    EXPECT_EQ(tips(), "> Please fill in email!\n> Please fill in password!\n");
    type("inputAccount", "general@");
    // Five characters are one too few.
    type("inputPassword", "12345");
    driver.tap("login");
    EXPECT_EQ(tips(), "> Email Information Error!\n> Password length can't be shorter than 6 digits!\n");
    EXPECT_EQ(told(), Events{});
    // The additions complete what is already there: "general@" becomes a full address and "12345"
    // gets its sixth character. Only now is the event sent.
    type("inputAccount", "example.com");
    type("inputPassword", "6");
    std::string sent;
    onEvent = [&](Message& message) {
        const auto& event = dynamic_cast<LoginEvent&>(message);
        sent = event.account + " " + event.passwd;
    };
    driver.tap("login");
    EXPECT_EQ(sent, "general@example.com 123456");
    EXPECT_EQ(tips(), "");
    // Emptied so that the same text further down can only come from a new event.
    sent.clear();
    driver.tap("inputAccount");
    shell.stage.keyPressed(SDLK_RETURN);
    EXPECT_EQ(sent, "");
    shell.stage.keyPressed(SDLK_RETURN);
    EXPECT_EQ(sent, "general@example.com 123456") << "Enter leads to the password, and from there in";
    panel.resetPassword();
    EXPECT_EQ(panel.child<stage::InputField>("inputText.inputPassword").text(), "");
}

TEST_F(PregameScreensTest, ARegistrationNeedsTheSamePasswordTwice) {
    auto& panel = show<PanelRegister>(UiConstant::PANEL_REGISTER);
    const auto& confirm = panel.child<stage::Button>("btn_confrim");
    type("txt_email", "mei@camp.org");
    type("txt_password", "secret");
    // Only the case of the last letter differs, which is enough to keep the button disabled.
    type("txt_comfirm_password", "secreT");
    EXPECT_FALSE(confirm.enabled());
    // Leaving the field brings up the message about the difference.
    driver.tap("txt_email");
    EXPECT_NE(driver.text("mainMc.txt_tips").find("Passwords are not the same!"), std::string::npos);
    // The text is set one letter short and the last one typed, so that the panel sees the
    // passwords become equal through typing.
    panel.child<stage::InputField>("mainMc.txt_comfirm_password").setText("secre");
    type("txt_comfirm_password", "t");
    ASSERT_TRUE(confirm.enabled());
    EXPECT_EQ(driver.text("mainMc.txt_tips"), "");
    driver.tap("btn_confrim");
    EXPECT_EQ(told(), Events{PanelRegister::EVENT_PANEL_REGISTER_CONFIRM_CLICK});
    // The button locks itself with the first tap, so the same registration is not sent twice.
    EXPECT_FALSE(confirm.enabled());
}

// ---------------------------------------------------------------- a new player

struct CreateUserTest : PregameScreensTest {
    // This runs after the base fixture is complete, since show needs its shell and its events.
    // Every test here begins with the name step just coming in.
    PanelCreateUser& panel = show<PanelCreateUser>(UiConstant::PANEL_CREATE_USER);
    std::string name() {
        return panel.userCreate()->child<stage::InputField>("name_input_area.txt_name").text();
    }
    // Goes from the name to the choice of a kingdom. The steps are as long as the animations need:
    // the name fades, an early tap on the story has no effect, and the one 17 seconds later leads
    // on to the cards.
    void toKingdoms() {
        panel.userCreate()->onNameConfirmContinue();
        driver.step(1200);
        driver.tap("PanelCreateUser");  // the story can't be skipped
        driver.step(17'000);
        driver.tap("PanelCreateUser");
        driver.step(2000);
    }
};

TEST_F(CreateUserTest, ANameHasTwelveLettersAtMost) {
    driver.step(1500);
    type("txt_name", "abcdefghijk");
    // This is the twelfth letter and still fits; the next one is dropped.
    type("l");
    type("m");
    EXPECT_EQ(name(), "abcdefghijkl");
    // Each of these characters counts as two letters. Four of them make 8, so of the three typed
    // next two still fit, which makes 12.
    panel.userCreate()->setUserName("\u6D4B\u6D4B\u6D4B\u6D4B");
    type("\u6D4B\u6D4B\u6D4B");
    EXPECT_EQ(name(), "\u6D4B\u6D4B\u6D4B\u6D4B\u6D4B\u6D4B");
    type("\u6D4B");
    EXPECT_EQ(name(), "\u6D4B\u6D4B\u6D4B\u6D4B\u6D4B\u6D4B");
    // The positions count bytes, three for each character here, so 3 to 9 selects the second and
    // third. The four left count 8 letters, and of the long text just four x fit in the gap.
    panel.userCreate()->child<stage::InputField>("name_input_area.txt_name").select(3, 9);
    type(std::string(300'000, 'x'));
    EXPECT_EQ(name(), "\u6D4Bxxxx\u6D4B\u6D4B\u6D4B");
}

TEST_F(CreateUserTest, TheNameHearsTapsOnlyWhileItIsToBeSeen) {
    driver.step(1500);
    // The places are noted while the buttons can be seen, because later taps must hit the same
    // spots when the buttons are fading or not yet there.
    std::vector<stage::Point> buttons;
    for (const auto* name : {"btn_name_confirm", "btn_name_random", "btn_other_account"})
        buttons.push_back(driver.middleOf(name));
    const auto heard = [&] {
        for (const auto place : buttons) driver.tap(place);
        return told().size();
    };
    EXPECT_EQ(heard(), 3);
    panel.userCreate()->onNameConfirmContinue();
    EXPECT_EQ(heard(), 0) << "while it goes";
    // The panel is hidden and shown again before the fade has run out. The end of the old fade
    // must not hide the name that has come back.
    panel.hide();
    panel.show();
    EXPECT_EQ(heard(), 0) << "while it comes";
    driver.step(1500);
    EXPECT_TRUE(driver.sees("name_input_area")) << "what faded before has no say in it";
}

TEST_F(CreateUserTest, FromTheNameToTheKingdom) {
    driver.step(1500);
    panel.userCreate()->setUserName("Mei");
    driver.tap("btn_name_confirm");
    EXPECT_EQ(told(), Events{PanelCreateUser::EVENT_PANEL_CREATE_USER_NAME_INPUT_CONFIRM});
    // Submitting the field tells the same as the button. Neither moves the panel on; that takes
    // the call to onNameConfirmContinue in toKingdoms.
    driver.node("txt_name").raise(stage::on::submit);
    EXPECT_EQ(told(), Events{PanelCreateUser::EVENT_PANEL_CREATE_USER_NAME_INPUT_CONFIRM}) << "by Enter";
    toKingdoms();
    driver.tap("alliance_wu");
    driver.step(5000);
    // The chosen card comes to rest at this height, whichever kingdom it is.
    EXPECT_EQ(panel.userCreate()->child("alliance_wu").y(), 218);
    driver.tap("btn_alliance_reselect");
    // The cards come back one after another. After 900 ms the one chosen last is still missing,
    // and the full 3000 ms are needed before the next choice.
    driver.step(900);
    EXPECT_TRUE(driver.sees("alliance_shu"));
    EXPECT_FALSE(driver.sees("alliance_wu")) << "it comes last";
    driver.step(2100);
    driver.tap("alliance_shu");
    driver.step(5000);
    EXPECT_EQ(panel.userCreate()->child("alliance_shu").y(), 218);
    std::string chosen;
    onEvent = [&](Message& message) {
        const auto& event = dynamic_cast<UserCreateDisplayEvent&>(message);
        chosen = event.name + " " + std::to_string(event.alliance);
    };
    driver.tap("btn_alliance_confirm");
    driver.step(1500);
    // The panel has already finished through the button, so this further call must not send a
    // second event.
    panel.inputAllianceFinish();
    EXPECT_EQ(told(), Events{PanelCreateUser::EVENT_PANEL_CREATE_USER_FINISH}) << "and only once";
    EXPECT_EQ(chosen, "Mei 2");
}

TEST_F(CreateUserTest, AKingdomIsChosenWhereverItsCardIsTapped) {
    toKingdoms();
    // Measured once, as the cards return to the same places after a new choice.
    const auto wei = driver.middleOf("alliance_wei");
    // The second round matters because the buttons have been up and gone by then. They must not
    // catch a tap meant for the card.
    for (const auto* choice : {"the first", "after another one"}) {
        driver.tap(stage::Point{wei.x + 120, wei.y + 80});  // where the buttons will come
        driver.step(5000);
        EXPECT_EQ(panel.userCreate()->child("alliance_wei").y(), 218) << choice;
        driver.tap("btn_alliance_reselect");
        driver.step(3000);
    }
}

TEST_F(CreateUserTest, TheLastKingdomCanBeConfirmedUntilTheButtonsAreGone) {
    toKingdoms();
    driver.tap("alliance_wei");
    driver.step(5000);
    // Drops what was told on the way here, so that only the confirmation counts.
    told();
    driver.tap("btn_alliance_reselect");
    // After 100 ms the buttons are still fading, and a tap on them must still finish with the
    // kingdom chosen last.
    driver.step(100);
    driver.tap("btn_alliance_confirm");
    driver.step(1500);
    EXPECT_EQ(told(), Events{PanelCreateUser::EVENT_PANEL_CREATE_USER_FINISH});
}

TEST_F(CreateUserTest, ALoginMayEndItWhileAStepFades) {
    driver.step(1500);
    panel.userCreate()->onNameConfirmContinue();
    driver.step(100);
    // Hidden in the middle of the fade, the panel must later start again from the name and get
    // through to the kingdoms.
    panel.hide();
    driver.step(1500);

    panel.show();
    toKingdoms();
    driver.tap("alliance_wei");
    driver.step(5000);
    driver.tap("btn_alliance_confirm");
    driver.step(100);
    told();
    // The confirmation has begun to fade but the panel goes away first, so no finish may follow.
    panel.hide();
    driver.step(1500);
    EXPECT_EQ(told(), Events{});
}

TEST(SensitiveWordTest, TheOrderOfTheListCounts) {
    SensitiveWordManager manager;
    EXPECT_FALSE(manager.checkSensitiveWord("xbcab"));
    manager.words = {"ab", "bc"};
    // In the text "bc" begins at 1 and "ab" only at 3, yet "ab" is returned because it comes first
    // in the list. Upper and lower case are told apart, and an empty list finds nothing.
    ASSERT_TRUE(manager.checkSensitiveWord("xbcab"));
    EXPECT_EQ(*manager.checkSensitiveWord("xbcab"), "ab");
    EXPECT_FALSE(manager.checkSensitiveWord("xBCAB"));
}

}  // namespace
}  // namespace talvek
