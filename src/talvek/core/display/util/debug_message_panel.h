#pragma once

#include <deque>
#include <string>

#include "stage/log.h"
#include "stage/node.h"

namespace talvek {

// The log on the screen, for devices that have no terminal. Development mode only. A tap into the upper left
// corner shows and hides it, and hiding it opens the game master's console; an error shows it by itself.
class DebugMessagePanel : public stage::Node {
  public:
    static constexpr std::size_t MAX_LINES = 1000;  // then the oldest 100 go

    static DebugMessagePanel& instance();
    DebugMessagePanel();

    bool isEnabled() const;
    void addText(const std::string& text);
    void addErrorText(const std::string& text);

    stage::Callback<void()> onHidden;  // by a tap into the corner

  private:
    bool isOpen() const;
    void setOpen(bool open);
    void onLog(stage::LogLevel level, std::string_view text);
    void onError(const std::string& message, const std::string& trail);
    void onToggle();
    void onPress(stage::PointerEvent& event);
    void onRelease(stage::PointerEvent& event);
    void onWheel(stage::PointerEvent& event);
    void onFrame();

    std::deque<std::string> lines_;
    std::size_t scrolledBack_ = 0;  // lines from the end
    bool isNew_ = false;            // there are lines that the field doesn't show yet
    double pressedAt_ = 0;
};

}  // namespace talvek
