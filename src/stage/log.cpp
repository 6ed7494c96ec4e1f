#include "stage/log.h"

#include <array>
#include <cstdio>

#include "stage/world.h"

namespace stage {

void log(LogLevel level, std::string_view text) {
    static constexpr std::array<const char*, 4> names{"debug", "info", "warning", "error"};
    std::fprintf(stderr, "%s: %.*s\n", names[static_cast<size_t>(level)], static_cast<int>(text.size()),
                 text.data());
    if (!World::exists() || !World::current().has<LogListeners>()) return;
    // A listener may add or remove others.
    const auto listeners = World::current().get<LogListeners>().listeners_;
    for (const auto& listener : listeners) listener(level, text);
}

void LogListeners::add(Callback listener) {
    remove(listener);
    listeners_.push_back(std::move(listener));
}

void LogListeners::remove(const Callback& listener) {
    std::erase_if(listeners_, [&](const Callback& other) { return !other || other.sameAs(listener); });
}

}  // namespace stage
