#include "stage/log.h"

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
        listeners.remove(show);
    });
    listeners.add(show);
    listeners.add(show);
    log(LogLevel::info, "first");
    log(LogLevel::info, "second");
    EXPECT_EQ(lines, std::vector<std::string>{"first"});
}

}  // namespace
}  // namespace stage
