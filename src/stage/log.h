#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "stage/callback.h"

namespace stage {

enum class LogLevel { debug, info, warning, error };

// The text without what a terminal would obey instead of showing it. Some of it may be a server's words.
std::string printable(std::string_view text);

// Writes a line to standard error and shows it to the world's log listeners. Never pass secrets.
void log(LogLevel level, std::string_view text);

// Those who want to see the log as it is written, such as an on-screen log.
class LogListeners {
  public:
    using Callback = stage::Callback<void(LogLevel, std::string_view)>;

    void add(Callback listener);
    void remove(const Callback& listener);

  private:
    friend void log(LogLevel level, std::string_view text);
    std::vector<Callback> listeners_;
};

}  // namespace stage
