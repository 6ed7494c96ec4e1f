#pragma once

#include <memory>

#include "talvek/ui/ui_main.h"

namespace talvek {

// A screen, as modules reach it. Each call says whether the player is taken there or only finds it changed:
//
//     constexpr Screen<PanelArena> arena(UiConstant::PANEL_ARENA);
//
//     arena.open().showArenaIndex();                                 // he goes there
//     if (const auto panel = arena.ifShown()) panel->closeBattle();  // he may have gone on since
//     if (const auto panel = arena.ifKept()) panel->closeBattle();   // and he may come back to it
template <class Panel>
class Screen {
  public:
    explicit constexpr Screen(const char* id) : id_(id) {}

    bool isShown() const { return UIMain::instance().currentPanel() == id_; }

    // The panel while it is the current screen, or else null. Behind a fight it still is.
    std::shared_ptr<Panel> ifShown() const { return isShown() ? ifKept() : nullptr; }

    // The panel from its first use until it is dropped, also while another screen is in front. What it shows
    // then must be up to date when the player comes back.
    std::shared_ptr<Panel> ifKept() const { return UIMain::instance().getPanel<Panel>(id_); }

    // The panel, made if need be, without showing it: what the player sees first must be there when he comes.
    Panel& prepare() const { return UIMain::instance().getClientPanel<Panel>(id_); }

    // Makes it the current screen. It may be told its bars, where they change, or its way back.
    template <class... How>
    Panel& open(How... how) const {
        UIMain::instance().showPanel(id_, how...);
        return prepare();
    }

    // The same for an answer or a page that needs the screen, wherever the player has gone since. When he is
    // still there, nothing is shown anew.
    Panel& ensureOpen() const {
        const auto panel = ifShown();
        return panel ? *panel : open();
    }

    // The next visit gets a new panel. One that is shown stays until the next screen comes.
    void drop() const { UIMain::instance().deletePanel(id_); }

    const char* id() const { return id_; }

  private:
    const char* id_;
};

// A panel that comes up over the screen, as dialogs do.
template <class Panel>
class Popup {
  public:
    explicit constexpr Popup(const char* id) : id_(id) {}

    Panel& panel() const { return UIMain::instance().getClientPanel<Panel>(id_); }  // also while it is hidden
    void show() const { UIMain::instance().showCommonAni(panel()); }
    bool hide() const { return UIMain::instance().hideCommonAni(panel()); }  // false while a dialog comes
    void drop() const { UIMain::instance().deletePanel(id_); }  // the next one is new; this one stays in view

  private:
    const char* id_;
};

}  // namespace talvek
