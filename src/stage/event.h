#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "stage/callback.h"
#include "stage/geometry.h"

namespace stage {

class Node;

// The kinds of events that the stage itself raises. Anybody may raise kinds of their own.
namespace on {
inline constexpr std::string_view press = "press", move = "move", release = "release", tap = "tap",
                                  enter = "enter", leave = "leave", releaseOutside = "releaseOutside",
                                  wheel = "wheel";                                      // PointerEvent
inline constexpr std::string_view added = "added", removed = "removed";                 // to or from view
inline constexpr std::string_view frame = "frame", resize = "resize", close = "close";  // on the stage's root
inline constexpr std::string_view pause = "pause", resume = "resume";                   // on the stage's root
inline constexpr std::string_view keyboard = "keyboard";  // on the stage's root: the soft keyboard moves
inline constexpr std::string_view invoke = "invoke";      // TextEvent on the stage's root: a link was opened
// On the stage's root: the graphics card has forgotten every picture. The stage has them drawn again, but for
// those that the program had drawn itself.
inline constexpr std::string_view graphicsLost = "graphicsLost";
inline constexpr std::string_view focusIn = "focusIn", focusOut = "focusOut";
inline constexpr std::string_view key = "key";      // KeyEvent
inline constexpr std::string_view typed = "typed";  // TextEvent: what the keyboard sends to the focused node
inline constexpr std::string_view textInput = "textInput", change = "change";  // TextEvent
}  // namespace on

// Something that happened to a node. It is shown to the target first and then, when it bubbles, to each
// ancestor up to the stage's root; any of them may stop it.
struct Event {
    explicit Event(std::string_view kind) : kind(kind) {}
    virtual ~Event() = default;

    std::string kind;
    Node* target = nullptr;   // where it happened
    Node* current = nullptr;  // who is being asked now
    bool stopped = false;
    void stop() { stopped = true; }
};

// A finger or the mouse. Positions are in stage units; Node::toLocal converts them.
struct PointerEvent : Event {
    using Event::Event;
    Point position;
    int finger = 0;
    bool hasMoved = false;  // since it came down; a tap may end elsewhere on the node that it began on
    double wheel = 0;
    Node* pressed = nullptr;  // with leave and releaseOutside: where the finger went down
    Node* other = nullptr;    // with leave: what it is over now; with enter: what it was over before
};

struct KeyEvent : Event {
    using Event::Event;
    int key = 0;  // SDL's key code
    bool shift = false, control = false;
    bool defaultPrevented = false;  // a handled Back key does not close the game
};

// Text that is about to be typed or pasted into a field. Refusing it leaves the field as it was.
struct TextEvent : Event {
    using Event::Event;
    std::string text;
    bool refused = false;
};

using EventCallback = Callback<void(Event&)>;

namespace detail {
template <class Method>
struct HandledEvent {
    using Type = Event;
};
template <class Object, class Kind>
struct HandledEvent<void (Object::*)(Kind&)> {
    using Type = std::remove_const_t<Kind>;
};
}  // namespace detail

// Makes a callback of a method that takes the event's own class, or nothing.
template <class Object, class Method>
EventCallback eventCallback(Object* object, Method method) {
    using Kind = typename detail::HandledEvent<Method>::Type;
    if constexpr (std::is_same_v<Kind, Event>) {
        return EventCallback(object, method);
    } else {
        const std::string name(reinterpret_cast<const char*>(&method), sizeof method);
        return EventCallback(object, name, [object, method](Event& event) {
            if (auto* own = dynamic_cast<Kind*>(&event)) (object->*method)(*own);
        });
    }
}

}  // namespace stage
