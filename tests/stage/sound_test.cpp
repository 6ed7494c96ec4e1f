/*
 * Plays a generated wave file in two ways: silently by a clock that is stepped by hand, and
 * through SDL's dummy audio driver with a clock that runs by itself. Loading, errors and ends come
 * through the event loop, so the tests run it before they look at the noted events. Sounds that
 * can't be loaded are covered too, and they still have to report an end.
 */
#include "stage/sound.h"

#include <SDL_mixer.h>

#include "stage/clock.h"
#include "stage/event_loop.h"
#include "stage/files.h"
#include "tests/support/test_world.h"

namespace stage {
namespace {

using Paths = std::vector<std::string>;

// A world with a sound of 100 ms.
struct SoundTest : testing::Test, Listener {
    tests::TestWorld test{tests::Audience::player};
    EventLoop& loop = test.world.get<EventLoop>();
    Paths events;

    SoundTest() {
        // 4410 samples at 44,100 a second last 100 ms. The second file exists but holds plain
        // text, so it can be read but not decoded.
        test.world.get<Files>().write("music/tone.wav", wave(4410));
        test.world.get<Files>().write("music/noise.wav", "no sound at all");
    }

    // One side of 16 bits, 44100 times a second.
    static Bytes wave(std::uint32_t samples) {
        Bytes file;
        const auto add = [&](std::string_view text, std::initializer_list<std::uint32_t> numbers) {
            file.insert(file.end(), text.begin(), text.end());
            for (auto number : numbers) {
                // Writes each number as four bytes, lowest first, as the format wants it.
                for (int i = 0; i < 4; ++i) file.push_back(static_cast<std::uint8_t>(number >> 8 * i));
            }
        };
        add("RIFF", {36 + 2 * samples});
        // Two 16-bit fields share one number: 1 | 1 << 16 is PCM with one channel, 2 | 16 << 16 is
        // 2 bytes per sample at 16 bits. 88,200 is the bytes per second.
        add("WAVEfmt ", {16, 1 | 1 << 16, 44'100, 88'200, 2 | 16 << 16});
        add("data", {2 * samples});
        // The added bytes are zero, which is silence. For 4410 samples the file has 44 + 8820 =
        // 8864 bytes, and the first number above is that less 8.
        file.resize(file.size() + 2 * samples);
        return file;
    }
    Callback<void()> note(const std::string& event) {
        return {this, event, [this, event] { events.push_back(event); }};
    }
    void step(double milliseconds) {
        // Settled before the step, so that what is loading has begun to play, and again after it,
        // so that the ends are told.
        ASSERT_TRUE(loop.settle());
        test.world.get<Clock>().step(milliseconds);
        ASSERT_TRUE(loop.settle());
    }
};

TEST_F(SoundTest, PlaysSilentlyByASteppedClock) {
    const Sound tone("music/tone.wav");
    tone.play()->onEnd = note("once");
    // Starts at 40 ms and repeats twice: 3 times 60 ms is 180, reached by the steps of 99, 1 and
    // 80.
    tone.play(40, 2)->onEnd = note("three times its rest");
    const auto stopped = tone.play(0, 999);
    stopped->onEnd = note("stopped");
    EXPECT_EQ(Sound::playing(), Paths(3, "music/tone.wav"));
    step(99);
    EXPECT_EQ(events, Paths{});
    step(1);
    EXPECT_EQ(events, Paths{"once"});
    step(80);
    EXPECT_EQ(events, (Paths{"once", "three times its rest"}));
    step(5000);
    EXPECT_TRUE(stopped->isPlaying());
    stopped->stop();
    // Goes beyond the 100 seconds that 1000 rounds would take. The stopped sound still tells no
    // end.
    step(100'000);
    EXPECT_EQ(events.size(), 2);
    EXPECT_EQ(Sound::playing(), Paths{});
}

TEST_F(SoundTest, OneSoundFadesIntoTheNext) {
    ::setenv("SDL_AUDIODRIVER", "dummy", 1);
    // Replaces the world's clock with one that runs by itself, since the fades take real time
    // here.
    const auto clock = std::make_shared<Clock>();
    test.world.put(clock);
    const auto isOneLeft = [&] {
        // Gives up after ten seconds, so that a channel that doesn't end fails the test instead of
        // hanging it.
        const double limit = clock->milliseconds() + 10'000;
        while (Mix_Playing(-1) != 1 && clock->milliseconds() < limit) loop.poll();
        return Mix_Playing(-1) == 1;
    };
    const Sound tone("music/tone.wav");
    const auto before = tone.play(0, 999), unheard = tone.play(0, 999);
    before->onEnd = note("end");
    // Stopped before the loop has run, so it gets no channel: the count of 1 below is the other
    // sound alone.
    unheard->stop(100);
    ASSERT_TRUE(loop.settle());
    // From here the sound no longer counts as playing, though its channel goes on fading for a
    // second.
    before->stop(1000);
    EXPECT_FALSE(before->isPlaying());
    EXPECT_EQ(Mix_Playing(-1), 1) << "it can still be heard";
    const auto next = tone.play(0, 999, 100);
    EXPECT_EQ(Sound::playing(), Paths{"music/tone.wav"});
    loop.poll();
    // The old sound fading out and the new one fading in.
    EXPECT_EQ(Mix_Playing(-1), 2);
    EXPECT_TRUE(isOneLeft());
    EXPECT_TRUE(next->isPlaying());

    const auto hasty = tone.play(0, 999, 100);
    loop.poll();
    hasty->stop(100);
    EXPECT_TRUE(isOneLeft()) << "stopped as soon as it had begun to fade in";
    EXPECT_EQ(events, Paths{}) << "who stops a sound needn't be told of its end";
    ::unsetenv("SDL_AUDIODRIVER");
}

TEST_F(SoundTest, ReportsOnceWhatItCannotLoadAndLetsNobodyWaitForIt) {
    // No such file, a file that is no sound, and a path that leads out of the folder.
    for (const std::string path : {"music/none.mp3", "music/noise.wav", "../tone.wav"}) {
        events.clear();
        const Sound sound(path, {this, "error", [&](const std::string& reason) {
                                     EXPECT_FALSE(reason.empty());
                                     events.emplace_back("error");
                                 }});
        sound.play()->onEnd = note("end");
        EXPECT_EQ(events, Paths{}) << path;
        step(1);
        // The error isn't told again, but whoever waits for the end of the second play is still
        // served.
        sound.play()->onEnd = note("second end");
        step(1);
        EXPECT_EQ(events, (Paths{"error", "end", "second end"})) << path;
    }
}

TEST(SoundWithoutListeners, AMissingFileIsReportedAsWell) {
    tests::TestWorld test(tests::Audience::nobody);
    Listener listener;
    std::string reason;
    // Not played at all: making the sound is enough for its file to be looked for.
    const Sound missing("music/missing.wav",
                        {&listener, "note", [&](const std::string& text) { reason = text; }});
    ASSERT_TRUE(test.world.get<EventLoop>().settle());
    EXPECT_EQ(reason, "There is no such file");
}

TEST_F(SoundTest, PlaysManyAtOnceOnADevice) {
    ::setenv("SDL_AUDIODRIVER", "dummy", 1);
    const auto clock = std::make_shared<Clock>();
    test.world.put(clock);
    const Sound tone("music/tone.wav");
    // Far more than the eight channels SDL_mixer starts with, so more have to be made.
    for (int i = 0; i < 40; ++i) {
        auto channel = tone.play();
        channel->setVolume(0.5);
        channel->onEnd = note("end");
    }
    ASSERT_TRUE(loop.settle());
    EXPECT_EQ(Sound::playing().size(), 40);
    while (clock->milliseconds() < 5000 && !Sound::playing().empty()) loop.poll();
    EXPECT_EQ(events, Paths(40, "end"));
    // Half the length of the sound: a loose bound, but enough to show that the ends didn't come at
    // once.
    EXPECT_GE(clock->milliseconds(), 50);
    ::unsetenv("SDL_AUDIODRIVER");
}

}  // namespace
}  // namespace stage
