#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "stage/event.h"
#include "stage/geometry.h"

namespace stage {

class Node;
class Painter;
using NodePointer = std::shared_ptr<Node>;

// How a node's pixels meet those beneath it. `automatic` takes the parent's way.
enum class Blend : uint8_t { automatic, none, normal, add, multiply, screen, erase };

// Everything that is drawn or tapped: panels, cards, numbers, the battle scene. A node without content of its
// own is a holder for others. It belongs to whoever holds its shared_ptr, its parent among them.
//
// Positions are in the parent's units; y grows downwards, rotation is in degrees, clockwise. `width` and
// `height` are measured from what is inside and set by scaling.
class Node : public Listener, public std::enable_shared_from_this<Node> {
  public:
    Node();
    explicit Node(std::string name);
    ~Node() override;

    // ---- the tree
    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    Node* parent() const { return parent_; }
    std::span<const NodePointer> children() const { return children_; }

    // Adding a node moves it here from its old parent, with its content. Adding it where it already is only
    // puts it on top, or at the index, and raises nothing.
    void addChild(NodePointer child);
    void addChildAt(NodePointer child, size_t index);
    void removeChild(Node& child);
    void removeChildren();
    void removeFromParent();
    void bringToFront();
    int indexInParent() const;
    bool contains(const Node* other) const;
    const Node& topmost() const;

    // A node inside this one, by its name or by a dotted path of names: "PanelHome.btnLevelup". Null when
    // there is no such child.
    NodePointer find(std::string_view path) const;
    template <class Kind>
    std::shared_ptr<Kind> find(std::string_view path) const {
        return std::dynamic_pointer_cast<Kind>(find(path));
    }
    // For children that a screen's file promises: throws an error that names the missing one.
    template <class Kind = Node>
    Kind& child(std::string_view path) const {
        auto found = find<Kind>(path);
        if (!found) missing(path);
        return *found;
    }

    // ---- place and look
    double x() const { return x_; }
    double y() const { return y_; }
    double scaleX() const { return scaleX_; }
    double scaleY() const { return scaleY_; }
    double rotation() const { return rotation_; }
    Point position() const { return {x_, y_}; }
    void setX(double x) { setPosition(x, y_); }
    void setY(double y) { setPosition(x_, y); }
    virtual void setPosition(double x, double y);
    void setScaleX(double scale) { setScale(scale, scaleY_); }
    void setScaleY(double scale) { setScale(scaleX_, scale); }
    void setScale(double scale) { setScale(scale, scale); }
    void setScale(double x, double y);
    void setRotation(double degrees);
    // The point of the node's own units that lies at its position and that it turns and grows around.
    Point pivot() const { return pivot_; }
    void setPivot(double x, double y);
    void centrePivot(double fractionX = 0.5, double fractionY = 0.5);  // of the content as it is now

    double alpha() const { return alpha_; }
    void setAlpha(double alpha);
    bool visible() const { return visible_; }
    void setVisible(bool visible);
    Blend blend() const { return blend_; }
    void setBlend(Blend blend);
    Colour tint() const { return tint_; }  // multiplies the colours of everything inside
    void setTint(Colour tint);
    bool grey() const { return grey_; }  // everything inside in shades of grey
    void setGrey(bool grey);

    // Shows only what lies inside the rectangle of this child. The mask itself is not drawn, and what it cuts
    // away takes no taps and adds nothing to the measures. Null takes the mask away.
    void setMask(const NodePointer& child);
    // The part of the node's rectangle that the masks above it leave visible, in the units of the topmost
    // node.
    Rect shownBounds() const;
    // Draws everything inside once into a picture and shows that until something inside changes. A group
    // that is cached fades as one.
    bool cached() const { return cache_ != nullptr; }
    void setCached(bool cached);

    // ---- measures
    // The size in the parent's units, after turning and scaling. Hidden children don't count, transparent
    // ones do.
    virtual double width() const;
    virtual double height() const;
    virtual void setWidth(double width);
    virtual void setHeight(double height);
    Rect bounds() const { return matrix()(localBounds()); }
    Rect boundsIn(const Node& other) const;
    const Rect& localBounds() const;  // in the node's own units

    Matrix matrix() const;         // own units to the parent's
    Matrix matrixToStage() const;  // own units to the topmost ancestor's
    Point toStage(Point own) const { return matrixToStage()(own); }
    Point toLocal(Point stage) const { return matrixToStage().inverse()(stage); }
    Point toOther(Point own, const Node& other) const { return other.toLocal(toStage(own)); }

    // ---- taps
    // Off: a tap that only this node's own area would take goes to what lies beneath, and if nothing there
    // wants it, to the nearest ancestor that does.
    bool takesTaps() const { return takesTaps_; }
    void setTakesTaps(bool takes) { takesTaps_ = takes; }
    // Off: taps on anything inside count as taps on the node itself.
    bool childrenTakeTaps() const { return childrenTakeTaps_; }
    void setChildrenTakeTaps(bool take) { childrenTakeTaps_ = take; }
    // Blind to taps, with everything inside.
    void ignoreTaps() { takesTaps_ = childrenTakeTaps_ = false; }

    // What a finger at this point (in the parent's units) touches here.
    struct Touched {
        Node* target = nullptr;  // takes the tap
        bool unclaimed = false;  // something is there, but nobody who takes it
    };
    virtual Touched touchedAt(Point inParent);

    // ---- events
    // The same object listening twice with the same method to one kind is told once.
    void listen(std::string_view kind, EventCallback callback);
    template <class Object, class Method>
        requires std::is_member_function_pointer_v<Method>
    void listen(std::string_view kind, Object* object, Method method) {
        listen(kind, eventCallback(object, method));
    }
    void unlisten(std::string_view kind, const EventCallback& callback);
    template <class Object, class Method>
        requires std::is_member_function_pointer_v<Method>
    void unlisten(std::string_view kind, Object* object, Method method) {
        unlisten(kind, eventCallback(object, method));
    }
    bool hasListeners(std::string_view kind) const;

    enum class Bubbles : uint8_t { no, yes };
    void raise(Event& event, Bubbles bubbles = Bubbles::no);
    void raise(std::string_view kind, Bubbles bubbles = Bubbles::no);

    bool onStage() const { return onStage_; }

    // What a player reads on this node itself, whatever it is drawn with.
    virtual std::string shownText() const { return {}; }

    // Draws the node with all that is inside. `toPixels` leads from the parent's units to the target's
    // pixels.
    void paint(Painter& painter, const Matrix& toPixels);

  protected:
    // The node's own content, beneath its children.
    virtual void draw(Painter&, const Matrix&) {}
    virtual Rect contentBounds() const { return {}; }
    // False for mere decoration, which may reach beyond the node that it adorns.
    virtual bool isMeasured() const { return true; }
    // Whether the node's own area covers the point, in its own units.
    virtual bool covers(Point own) const { return contentBounds().contains(own); }
    virtual void addedToStage() {}
    virtual void removedFromStage() {}

    void contentChanged();  // looks different, same size
    void contentResized();

  private:
    friend class Stage;
    struct Cache;
    struct EventListener {
        std::string kind;
        EventCallback callback;
        bool removed = false;
    };

    [[noreturn]] void missing(std::string_view path) const;
    bool touchesAnything(Point own) const;
    Rect maskRect() const;
    void placeChanged();  // the parent looks different
    void measuresChanged();
    void enterStage(bool entering);
    void tell(Event& event);
    void paintContent(Painter& painter, const Matrix& toPixels);
    void paintCached(Painter& painter, const Matrix& toPixels);

    std::string name_;
    Node* parent_ = nullptr;
    std::vector<NodePointer> children_;
    std::vector<std::shared_ptr<EventListener>> eventListeners_;
    std::weak_ptr<Node> mask_;
    std::unique_ptr<Cache> cache_;

    double x_ = 0, y_ = 0, scaleX_ = 1, scaleY_ = 1, rotation_ = 0, alpha_ = 1;
    Point pivot_;
    Colour tint_;
    Blend blend_ = Blend::automatic;
    bool visible_ = true, grey_ = false, takesTaps_ = true, childrenTakeTaps_ = true, onStage_ = false;
    bool hasMask_ = false;
    mutable bool measured_ = false;
    mutable Rect bounds_;

    // The drawing during which something inside last changed. Drawings are numbered through.
    uint64_t changedIn_ = 0;
    static inline uint64_t drawing_ = 1;
};

template <class Kind = Node, class... Arguments>
std::shared_ptr<Kind> make(Arguments&&... arguments) {
    return std::make_shared<Kind>(std::forward<Arguments>(arguments)...);
}

}  // namespace stage
