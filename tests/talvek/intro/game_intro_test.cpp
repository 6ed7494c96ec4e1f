/*
 * Opens the explanation of a game mode in the loader panel and checks that its text appears and
 * ends above the button.
 */
#include "talvek/intro/game_intro_module.h"
#include "tests/support/shell_world.h"

namespace talvek {
namespace {

using testing::HasSubstr;

TEST(GameIntroModuleTest, ExplainsAMode) {
    tests::ShellWorld home;
    auto& intro = GameIntroModule::instance();
    intro.initModule(home.ui);
    intro.showGameIntroPanel("misc/en/arenaIntro.clip");
    home.driver.step(100);
    EXPECT_THAT(home.driver.text("PanelLoaderClip"), HasSubstr("Conquest"));

    // Both boxes are measured from the stage's root, since they lie in different parents and their
    // own coordinates can't be compared.
    const auto page = home.driver.node("PanelLoaderClip.txtMc").boundsIn(home.stage.root());
    EXPECT_LE(page.bottom(), home.driver.node("btn_confirm").boundsIn(home.stage.root()).y);

    // An unknown clip must clear the old text and still leave the button, or the player couldn't
    // close the panel.
    intro.showGameIntroPanel("misc/en/unknown.clip");
    home.driver.step(100);
    EXPECT_THAT(home.driver.text("PanelLoaderClip"), Not(HasSubstr("Conquest")));
    EXPECT_TRUE(home.driver.sees("PanelLoaderClip.btn_confirm"));
}

}  // namespace
}  // namespace talvek
