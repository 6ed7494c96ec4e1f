/*
 * Plays the start of the game under the Android profile, covering what differs there: the keyboard
 * that covers fields, graphics that get lost, and the back key. Each test drives a client as far
 * as the cover or a failing update, feeds it an event through the stage and reads the result from
 * the nodes and dialogs shown.
 */
#include <SDL_keycode.h>

#include "stage/extension.h"
#include "talvek/platform/wyrta_toolkit_manager.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/start_fixture.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// The client as it runs on a phone.
struct PhoneTest : tests::StartFixture {
    PhoneTest() { profile = stage::WorldSettings::Profile::android; }
};

TEST_F(PhoneTest, TheScreenMakesRoomForTheKeyboard) {
    startToCover();
    auto& driver = client->driver;
    auto& stage = client->stage;
    const auto bottomOf = [&](const char* field) {
        const auto& node = driver.node(field);
        return node.boundsIn(node.topmost()).bottom();
    };
    driver.tap("btn_login");
    const double account = bottomOf("inputAccount"), password = bottomOf("inputPassword");
    // The keyboard's upper edge comes to lie 5 above the account field's bottom. With a stage
    // height of 960 and a bottom at 500 the keyboard is 465 high and begins at 495.
    const double height = stage.height() - account + 5;  // covers the lower end of the account's field
    driver.tap("inputAccount");
    stage.keyboardShown(height);
    EXPECT_EQ(bottomOf("inputAccount"), account) << "its upper end is still to be seen";

    driver.tap("inputPassword");
    // The password field lies lower, so the screen moves until its bottom rests on the keyboard's
    // edge.
    EXPECT_NEAR(bottomOf("inputPassword"), stage.height() - height, 0.01);
    driver.press(driver.middleOf("PanelAccountInput.btnReturn"));
    // Still above its first place while the finger is down: moving back now would take the button
    // away before the release that counts as the tap.
    EXPECT_LT(bottomOf("inputPassword"), password) << "nothing moves away under the finger";
    driver.release(driver.middleOf("PanelAccountInput.btnReturn"));
    EXPECT_EQ(UIMain::instance().y(), 0);
    EXPECT_FALSE(driver.sees("PanelAccountInput"));
}

TEST_F(PhoneTest, LostGraphicsLeadToARestart) {
    struct Toolkit : stage::Extension {
        std::string call(std::string_view function, const std::vector<Argument>& arguments) override {
            // Only the first argument is noted, and it has to be an int; at() and std::get throw
            // otherwise.
            called = std::string(function) + " " + std::to_string(std::get<int>(arguments.at(0)));
            return {};
        }
        std::string called;
    };
    startToCover();
    const auto toolkit = std::make_shared<Toolkit>();
    client->world.get<stage::Extensions>().add(WyrtaToolkitManager::EXTENSION_ID, toolkit);
    client->stage.graphicsLost();
    client->driver.step(600);
    EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("Please restart the game!"));
    client->driver.tap("BtnConfirm");
    EXPECT_EQ(toolkit->called, "gameReboot 1000");
    EXPECT_TRUE(client->stage.closing());
}

TEST_F(PhoneTest, TheBackKeyCostsNoDialogThatIsNeeded) {
    offer("versions/version", "v1\nv2\n");
    expectComplaint("The update has failed.");
    start();
    auto& driver = client->driver;
    // The list of v2 can't be fetched, so the update ends in a dialog that the player has to
    // answer before the game goes on.
    client->resources.faults().failing = {"versions/v2"};
    client->resources.faults().failure = sandbox::ResourceServer::FaultInjection::Failure::error;
    driver.waitFor("PanelCommonConfirm", 60'000);
    driver.step(600);
    client->stage.keyPressed(SDLK_AC_BACK);
    driver.step(600);
    EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("Tap to quit program!"));
    driver.tap("BtnCancel");
    driver.step(600);
    // The question about quitting came on top; cancelling it has to bring the earlier dialog back,
    // or the update could not be tried again.
    EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("Unstable network!"));
    client->resources.faults().failing.clear();
    // An empty list is enough to let the second try succeed.
    offer("versions/v2", "");
    driver.tap("BtnConfirm");
    driver.waitFor("PanelCover.aniStartGame", 30'000);
    driver.step(600);
    EXPECT_FALSE(driver.sees("PanelCommonConfirm"));
}

TEST_F(PhoneTest, TheBackKeyAsksFirst) {
    startToCover();
    auto& driver = client->driver;
    // Cancel comes first, so the check at the start of the second round shows that it didn't close
    // the game.
    for (const char* answer : {"BtnCancel", "BtnConfirm"}) {
        EXPECT_FALSE(client->stage.closing());
        client->stage.keyPressed(SDLK_AC_BACK);
        driver.step(600);
        EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("Tap to quit program!"));
        driver.tap(answer);
        driver.step(600);
    }
    EXPECT_TRUE(client->stage.closing());
}

}  // namespace
}  // namespace talvek
