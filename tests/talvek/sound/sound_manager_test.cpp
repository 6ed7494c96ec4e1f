/*
 * Checks which sounds are heard together, and how switches, delays and the background change that.
 * The tests call SoundManager by short names and compare the files that the stage reports as
 * playing, moving time on with the driver where a sound must end or a delay run out. The last test
 * puts a player in the device's place and reads the calls it receives.
 */
#include "talvek/sound/sound_manager.h"

#include "stage/driver.h"
#include "stage/extension.h"
#include "talvek/core/util/properties.h"
#include "talvek/volume/volume_controller.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Files = std::vector<std::string>;

// The order of the fields matters: the stage comes out of home, and the driver is built on the
// stage. The fixture is a Listener so that it can own the volume callback in the last test.
struct SoundManagerTest : testing::Test, stage::Listener {
    tests::TestWorld home;
    stage::Stage& stage = home.world.get<stage::Stage>();
    stage::Driver driver{stage};

    // The timer is one shared instance, so each test has to tie it to its own stage before time is
    // stepped.
    SoundManagerTest() { GlobalTimer::instance().initialize(stage); }

    SoundManager& sounds() { return SoundManager::instance(); }
    static Files playing() { return stage::Sound::playing(); }
};

TEST_F(SoundManagerTest, ALoopingSoundEndsAllOthersAndASingleOneNone) {
    sounds().play("bg", true);
    sounds().play("button_click");
    // A name with the directory and one without it lead to the same file, so this is a second copy
    // of the same sound.
    sounds().play("music/button_click");
    EXPECT_THAT(playing(), ElementsAre("music/bg.mp3", "music/button_click.mp3", "music/button_click.mp3"));
    sounds().stop("button_click");
    EXPECT_THAT(playing(), ElementsAre("music/bg.mp3", "music/button_click.mp3")) << "only the newer one";
    sounds().stop("bg");
    sounds().play("bg", true);
    sounds().play("bg", true);
    EXPECT_EQ(std::ranges::count(playing(), "music/bg.mp3"), 1) << "music never sounds over itself";
    sounds().play("win");
    sounds().play("fight", true);
    EXPECT_EQ(std::ranges::count(playing(), "music/bg.mp3"), 0);
    EXPECT_EQ(std::ranges::count(playing(), "music/win.mp3"), 0);
    EXPECT_EQ(std::ranges::count(playing(), "music/fight.mp3"), 1);
    // Long enough for every single sound to run out; only the loop goes on.
    driver.step(300'000);
    EXPECT_THAT(playing(), ElementsAre("music/fight.mp3"));
}

TEST_F(SoundManagerTest, MusicAndEffectsHaveASwitchEach) {
    Properties::instance().setProperty(SoundManager::MUSIC_SETTING, false, Properties::Flush::later);
    EXPECT_FALSE(sounds().getMusicSetting());
    EXPECT_TRUE(sounds().getSoundSetting());
    sounds().play("bg", true);
    EXPECT_THAT(playing(), IsEmpty());
    sounds().play("Logo");
    EXPECT_THAT(playing(), ElementsAre("music/Logo.mp3"));
    sounds().changeMusicSystemSetting(true);
    // The loop that was asked for while music was off has been remembered and starts now. Like any
    // loop it ends the other sounds, so the Logo is gone.
    EXPECT_THAT(playing(), ElementsAre("music/bg.mp3"));
    sounds().changeSoundSystemSetting(false);
    sounds().play("Logo");
    EXPECT_THAT(playing(), ElementsAre("music/bg.mp3"));
    sounds().changeMusicSystemSetting(false);
    EXPECT_THAT(playing(), IsEmpty());
}

TEST_F(SoundManagerTest, ADelayedSoundTakesThePlaceOfTheMusicUnlessItIsCalledOff) {
    sounds().play("bg", true);
    sounds().delayPlay("result", 1000, true);
    driver.step(500);
    // Called off halfway: at 1500 in all, past the 1000 of the delay, the music still plays.
    sounds().stopDelayPlay("result");
    driver.step(1000);
    EXPECT_THAT(playing(), ElementsAre("music/bg.mp3"));
    // Unlike a single sound from play(), a delayed one does end the loop. At 900 the music is
    // still there, at 1100 only the new sound is.
    sounds().delayPlay("win", 1000);
    driver.step(900);
    EXPECT_THAT(playing(), ElementsAre("music/bg.mp3"));
    driver.step(200);
    EXPECT_THAT(playing(), ElementsAre("music/win.mp3"));
}

TEST_F(SoundManagerTest, TheLoopRestsWhileTheGameIsInTheBackground) {
    sounds().play("fight", true);
    stage.root().raise(stage::on::pause);
    // A sound asked for in the background is dropped and not made up for on return; only the loop
    // comes back.
    sounds().play("win");
    EXPECT_THAT(playing(), IsEmpty());
    stage.root().raise(stage::on::resume);
    EXPECT_THAT(playing(), ElementsAre("music/fight.mp3"));
}

TEST_F(SoundManagerTest, ADeviceWithAPlayerOfItsOwnPlaysEverything) {
    struct Player : stage::Extension {
        std::vector<std::string> calls;
        std::string call(std::string_view function, const std::vector<Argument>& arguments) override {
            calls.emplace_back(function);
            for (const auto& argument : arguments) {
                // The recorder knows text and yes-or-no arguments; std::get throws on any other
                // kind.
                const auto* text = std::get_if<std::string>(&argument);
                calls.back() += text ? " " + *text : std::get<bool>(argument) ? " looping" : " once";
            }
            return {};
        }
    };
    const auto player = std::make_shared<Player>();
    home.world.get<stage::Extensions>().add("talvek.volume", player);
    sounds().play("bg", true);
    sounds().play("Logo");
    sounds().stop("bg");
    // The player is initialised once before its first sound, and gets names with the directory but
    // without ".mp3".
    EXPECT_THAT(player->calls,
                ElementsAre("init", "play music/bg looping", "play music/Logo once", "stop music/bg"));
    EXPECT_THAT(playing(), IsEmpty());

    double volume = 0;
    VolumeController::instance().volumeChanged = {this, "volume", [&](double value) { volume = value; }};
    // A status of another kind comes first and must not disturb the volume; the next one carries
    // it as text.
    player->onStatus("debugInfo", "initComplete");
    player->onStatus("volumeChanged", "0.5");
    EXPECT_EQ(volume, 0.5);
}

}  // namespace
}  // namespace talvek
