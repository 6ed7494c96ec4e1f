/*
 * Checks who is handed a log line, and what is left of its control characters on stderr.
 */
#include "stage/log.h"

#include "stage/errors.h"
#include "stage/world.h"

namespace stage {
namespace {

TEST(Log, ShowsEachLineOnceToThoseWhoListenNow) {
    World world;
    const Listener screen;
    std::vector<std::string> lines;
    auto& listeners = world.get<LogListeners>();
    const LogListeners::Callback show(&screen, "show", [&](LogLevel, std::string_view text) {
        lines.emplace_back(text);
        // The listener removes itself during its own call. It was added twice, yet "first" arrives
        // once and "second" not at all.
        listeners.remove(show);
    });
    listeners.add(show);
    listeners.add(show);
    log(LogLevel::info, "first");
    log(LogLevel::info, "second");
    EXPECT_EQ(lines, std::vector<std::string>{"first"});
}

// ./play shows errors in the player's terminal, and some hold a server's words.
TEST(Log, CommandsNoTerminal) {
    testing::internal::CaptureStderr();
    // Escape and bell each become "?", and U+009B becomes two, one for each UTF-8 byte. Tab, line
    // break and "Ü" stay.
    log(LogLevel::error, "a\x1b]52;c;eA==\x07\tb\u009B2J\n\u00DCber");
    Errors().report("c\x1b[2J");
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "error: a?]52;c;eA==?\tb??2J\n\u00DCber\nerror: c?[2J\n  in start\n");
}

}  // namespace
}  // namespace stage
