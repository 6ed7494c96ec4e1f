#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/node.h"
#include "talvek/core/display/display_event.h"
#include "talvek/core/system/event_dispatcher.h"

namespace stage {
class Box;
class SymbolLayout;
}  // namespace stage

namespace talvek {

class Layout;

// The base of every panel, screen layer, list row and composite widget. A panel shows what its screen's file
// in content/ui/ lays out, and tells its feature's module what the player does there, by events with names.
// The UI shell creates panels, and shows and hides them, the same object many times.
//
//     PanelMail::PanelMail() : DisplayBase("PanelMail") {
//         raiseOnTap("btnDelete", EVENT_DELETE);
//     }
class DisplayBase : public stage::Node {
  public:
    // Filled with the symbol of this name, if any is given.
    explicit DisplayBase(std::string_view symbol = {});
    ~DisplayBase() override;

    // The space that the panel may fill. The base makes the panel at least as large, and what its file pins
    // to an edge or to the middle follows.
    virtual void setSize(double width, double height);

    // The panel becomes the current screen, ceases to be it, is not needed any more.
    virtual void show() {}
    virtual void hide() {}
    virtual void destroy() {}

    // Whether the panel is the current screen. The UI shell says so.
    bool status() const { return status_; }
    void setStatus(bool status) { status_ = status; }

    // Keeps the panel in its place within its parent. It takes the place of an earlier one.
    void setLayout(std::unique_ptr<Layout> layout);

    // Who hears an event of the panel: one receiver for each name, the latest.
    void addCallback(const std::string& msgID, ICallback callback);
    ICallback getCallback(const std::string& msgID) const { return dispatcher_.getCallback(msgID); }
    void removeCallback(const std::string& msgID) { dispatcher_.removeCallback(msgID); }
    bool hasCallback(const std::string& msgID) const { return dispatcher_.hasCallback(msgID); }
    // An event without a receiver here goes to the module that has listed it, from any page, row or widget.
    void invokeCallback(DisplayEvent& event);
    void invokeCallback(DisplayEvent&& event) { invokeCallback(event); }
    // Where those go. The UI root sets it.
    static void setEventRoot(stage::Callback<void(DisplayEvent&)> root);

  protected:
    // Tells only the receiver that is registered here.
    void dispatch(DisplayEvent& event) { dispatcher_.invokeCallback(event); }
    // A tap on that child raises the plain event of this name.
    void raiseOnTap(std::string_view childPath, std::string event);

    // The panel has come into view, or has another size.
    virtual void onResize();

  private:
    EventDispatcher dispatcher_;
    std::shared_ptr<stage::SymbolLayout> places_;  // null for a panel without a symbol
    std::unique_ptr<Layout> layout_;
    std::shared_ptr<stage::Box> sizeHolder_;
    bool status_ = false;
};

}  // namespace talvek
