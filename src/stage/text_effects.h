#pragma once

#include <optional>

#include "stage/geometry.h"

namespace stage {

struct Pixels;

// What makes a text stand out from any ground. Sizes are in units.
struct TextOutline {
    Colour colour{0x000000};
    double width = 1;
    bool operator==(const TextOutline&) const = default;
};
struct TextShadow {
    Colour colour{0x000000};
    Point offset{0, 2};
    double blur = 0;  // 0 has a sharp edge
    double opacity = 1;
    bool operator==(const TextShadow&) const = default;
};

struct TextEffects {
    std::optional<TextOutline> outline;
    std::optional<TextShadow> shadow;
    bool operator==(const TextEffects&) const = default;

    // The area that a text of this area covers together with its effects.
    Rect around(const Rect& text) const;
    // Draws the effects beneath the text. The pixels have the room that `around` tells.
    void applyTo(Pixels& text, double scale) const;
};

}  // namespace stage
