#pragma once

#include "stage/node.h"

namespace stage {

// A button with a look for each state. Any node can serve as a look, also one that is replaced later, and
// the area that reacts may be larger or smaller than what is seen. A disabled button is blind to taps. It
// raises on::change when it takes on another look.
class Button : public Node {
  public:
    explicit Button(NodePointer up = nullptr, NodePointer over = nullptr, NodePointer down = nullptr,
                    NodePointer hitArea = nullptr);

    enum class Look { up, over, down, disabled };
    void setLook(Look look, NodePointer node);
    NodePointer look(Look look) const;
    void setHitArea(NodePointer node) { hitArea_ = std::move(node); }
    const NodePointer& hitArea() const { return hitArea_; }

    bool enabled() const { return enabled_; }
    virtual void setEnabled(bool enabled);
    Look state() const { return state_; }

  protected:
    Touched touchedAt(Point inParent) override;

  private:
    void pressed() { show(Look::down); }
    void released() { show(Look::over); }
    void entered(PointerEvent& event) { show(event.pressed == this ? Look::down : Look::over); }
    void left() { show(Look::up); }
    void show(Look look);

    NodePointer looks_[4];
    NodePointer hitArea_;
    Look state_ = Look::up;
    bool enabled_ = true;
};

}  // namespace stage
