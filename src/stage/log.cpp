/*
 * Writes log lines to standard error and passes them on to the listeners of the current world, if
 * there is one. Control characters are replaced only in what goes to standard error; listeners get
 * the text as it was given.
 */
#include "stage/log.h"

#include <array>
#include <cstdio>

#include "stage/world.h"

namespace stage {

std::string printable(std::string_view text) {
    std::string shown(text);
    for (size_t i = 0; i < shown.size(); ++i) {
        const auto byte = static_cast<unsigned char>(shown[i]);
        const bool isControl = (byte < ' ' && byte != '\n' && byte != '\t') || byte == 127;
        const bool isWideControl =
            byte >= 0x80 && byte < 0xA0 && i > 0 && shown[i - 1] == '\xC2';  // in UTF-8
        if (isControl || isWideControl) shown[i] = '?';
        if (isWideControl) shown[i - 1] = '?';
    }
    return shown;
}

void log(LogLevel level, std::string_view text) {
    static constexpr std::array<const char*, 4> names{"debug", "info", "warning", "error"};
    std::fprintf(stderr, "%s: %s\n", names[static_cast<size_t>(level)], printable(text).c_str());
    if (!World::exists() || !World::current().has<LogListeners>()) return;
    // A listener may add or remove others.
    const auto listeners = World::current().get<LogListeners>().listeners_;
    for (const auto& listener : listeners) listener(level, text);
}

void LogListeners::add(Callback listener) {
    // So nobody is told twice; a listener added again moves to the end, and empty callbacks are
    // dropped as well.
    remove(listener);
    listeners_.push_back(std::move(listener));
}

void LogListeners::remove(const Callback& listener) {
    std::erase_if(listeners_, [&](const Callback& other) { return !other || other.sameAs(listener); });
}

}  // namespace stage
