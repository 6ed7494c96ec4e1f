#pragma once

#include <memory>

#include "talvek/ui/ui_main.h"

namespace talvek {

// A feature's screen, as its module reaches it.
//
//     constexpr Screen<PanelMail> mail(UiConstant::PANEL_MAIL);
//
//     mail.open().showMailPanel();                                  // the player goes there
//     if (const auto panel = mail.ifShown()) panel->removeMail(id);  // he may have gone on since
template <class Panel>
class Screen {
  public:
    explicit constexpr Screen(const char* id) : id_(id) {}

    // The panel while it is the current screen, or else none.
    std::shared_ptr<Panel> ifShown() const {
        const auto& ui = UIMain::instance();
        return ui.currentPanel() == id_ ? ui.getPanel<Panel>(id_) : nullptr;
    }

    // Makes it the current screen. It may be told its bars, where they change, or its way back.
    template <class... How>
    Panel& open(How... how) const {
        return UIMain::instance().showPanel<Panel>(id_, how...);
    }

    // The same for an answer or a page that needs the screen, wherever the player has gone since. When he is
    // still there, nothing is shown anew.
    Panel& ensureOpen() const {
        const auto panel = ifShown();
        return panel ? *panel : open();
    }

    const char* id() const { return id_; }

  private:
    const char* id_;
};

}  // namespace talvek
