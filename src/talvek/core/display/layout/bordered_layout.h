#pragma once

#include "talvek/core/display/layout/layout.h"

namespace talvek {

// Keeps a panel in the middle, at an edge or in a corner of its parent.
//
//     setLayout(std::make_unique<BorderedLayout>(BorderedLayout::CENTERED));
class BorderedLayout : public Layout {
  public:
    static constexpr const char* TOP_LEFT = "top_left";
    static constexpr const char* TOP_CENTERED = "top_centered";
    static constexpr const char* TOP_RIGHT = "top_right";
    static constexpr const char* MIDDLE_LEFT = "middle_left";
    static constexpr const char* MIDDLE_RIGHT = "middle_right";
    static constexpr const char* BOTTOM_LEFT = "bottom_left";
    static constexpr const char* BOTTOM_CENTERED = "bottom_centered";
    static constexpr const char* BOTTOM_RIGHT = "bottom_right";
    static constexpr const char* CENTERED = "centered";

    using Layout::Layout;
    void callback(Message& message) override;
};

}  // namespace talvek
