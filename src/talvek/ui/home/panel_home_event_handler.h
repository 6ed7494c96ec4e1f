#pragma once

#include <memory>

#include "talvek/ui/home/panel_home.h"

namespace talvek {

// Unused in this edition. Tells the home module something in the panel's name, when somebody else calls: an
// animation that has ended, a guide that was tapped. What it tells is set before; until then it is silent.
class PanelHomeEventHandler : public stage::Listener {
  public:
    explicit PanelHomeEventHandler(PanelHome& panel)
        : panel_(std::static_pointer_cast<PanelHome>(panel.shared_from_this())) {}

    std::shared_ptr<DisplayEvent> event;

    void callback(Message&) {
        if (event) panel_->invokeCallback(*event);
    }

  private:
    std::shared_ptr<PanelHome> panel_;
};

}  // namespace talvek
