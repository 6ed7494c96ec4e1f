#pragma once

#include <string>

#include "stage/callback.h"
#include "talvek/core/display/display_event.h"

namespace talvek {

class DisplayBase;

// Tells a panel's layout that the panel has come into view or has another size.
struct LayoutEvent : DisplayEvent {
    static constexpr const char* RESIZE = "resize";
    using DisplayEvent::DisplayEvent;
};

// Keeps one panel in its place. It hears the panel's "resize", a name that belongs to it while it is
// attached.
class Layout : public stage::Listener {
  public:
    explicit Layout(std::string type = {}) : type_(std::move(type)) {}

    void init(DisplayBase& ui);
    void finalize();
    virtual void callback(Message& message);

  protected:
    std::string type_;
    DisplayBase* ui_ = nullptr;
};

}  // namespace talvek
