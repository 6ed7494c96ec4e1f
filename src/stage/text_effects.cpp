#include "stage/text_effects.h"

#include "stage/painter.h"

namespace stage {
namespace {

// How much of each pixel something covers, 0 to 255.
struct Mask {
    Mask(int width, int height)
        : width(width),
          height(height),
          data(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}
    std::uint8_t* row(int y) { return data.data() + static_cast<std::ptrdiff_t>(y) * width; }
    const std::uint8_t* row(int y) const { return data.data() + static_cast<std::ptrdiff_t>(y) * width; }

    int width, height;
    std::vector<std::uint8_t> data;
};

// Raises each value to the other one, or to a part of it, of 256.
void raise(std::uint8_t* __restrict values, const std::uint8_t* __restrict others, int count) {
    for (int i = 0; i < count; ++i) values[i] = std::max(values[i], others[i]);
}
void raise(std::uint8_t* __restrict values, const std::uint8_t* __restrict others, int count, int part) {
    for (int i = 0; i < count; ++i) {
        values[i] = std::max(values[i], static_cast<std::uint8_t>(others[i] * part >> 8));
    }
}

// Every covered pixel grows to a disc with a soft edge. This is what a round pen along the contour gives, at
// a small part of its cost.
Mask widened(const Mask& mask, double radius) {
    // The disc's pixels by how much of them it covers, of 256, so that each part is multiplied only once.
    std::map<int, std::vector<std::pair<int, int>>> disc;
    const int reach = static_cast<int>(std::ceil(radius));
    for (int y = -reach; y <= reach; ++y) {
        for (int x = -reach; x <= reach; ++x) {
            const double covered = std::clamp(radius + 1 - std::hypot(x, y), 0.0, 1.0);
            if (covered > 0) disc[static_cast<int>(covered * 256)].emplace_back(x, y);
        }
    }
    Mask result(mask.width, mask.height);
    std::vector<std::uint8_t> strongest(static_cast<std::size_t>(mask.width));
    for (int y = 0; y < mask.height; ++y) {
        for (const auto& [part, places] : disc) {
            std::fill(strongest.begin(), strongest.end(), 0);
            for (const auto& [dx, dy] : places) {
                if (y + dy < 0 || y + dy >= mask.height) continue;
                const int first = std::max(0, -dx);
                raise(strongest.data() + first, mask.row(y + dy) + first + dx, mask.width - std::abs(dx));
            }
            raise(result.row(y), strongest.data(), mask.width, part);
        }
    }
    return result;
}

// The mean over a window that slides along `count` values, `step` apart.
void smooth(const std::uint8_t* from, std::uint8_t* to, int count, int step, int radius) {
    int sum = 0;
    const int size = 2 * radius + 1;
    for (int i = 0; i < std::min(radius, count); ++i) sum += from[i * step];
    for (int i = 0; i < count; ++i) {
        if (i + radius < count) sum += from[(i + radius) * step];
        to[i * step] = static_cast<std::uint8_t>(sum / size);
        if (i >= radius) sum -= from[(i - radius) * step];
    }
}

// Two passes of a plain mean look like a soft lens.
void blur(Mask& mask, int radius) {
    if (radius < 1) return;
    Mask other(mask.width, mask.height);
    for (int pass = 0; pass < 2; ++pass) {
        for (int y = 0; y < mask.height; ++y) smooth(mask.row(y), other.row(y), mask.width, 1, radius);
        for (int x = 0; x < mask.width; ++x) {
            smooth(other.data.data() + x, mask.data.data() + x, mask.height, mask.width, radius);
        }
    }
}

int blurRadius(const TextShadow& shadow, double scale) {
    return static_cast<int>(std::lround(shadow.blur * scale / 2));
}

// Multiplies the four channels of a pixel by a part of 255.
std::uint32_t times(std::uint32_t pixel, std::uint32_t part) {
    const auto half = [part](std::uint32_t pair) {
        pair = pair * part + 0x00800080;
        return ((pair + ((pair >> 8) & 0x00FF00FF)) >> 8) & 0x00FF00FF;
    };
    return half(pixel & 0x00FF00FF) | half((pixel >> 8) & 0x00FF00FF) << 8;
}

// Puts one colour, where the mask says so, beneath what is there.
void layBeneath(Pixels& pixels, const Mask& mask, Colour colour, double opacity) {
    const std::uint32_t full =
        times(0xFF000000 | colour.rgb(), static_cast<std::uint32_t>(std::clamp(opacity, 0.0, 1.0) * 255));
    for (std::size_t i = 0; i < pixels.data.size(); ++i) {
        const std::uint32_t uncovered = 255 - (pixels.data[i] >> 24);
        if (mask.data[i] == 0 || uncovered == 0) continue;
        pixels.data[i] += times(times(full, mask.data[i]), uncovered);
    }
}

}  // namespace

Rect TextEffects::around(const Rect& text) const {
    const double wide = outline ? std::ceil(outline->width) : 0;
    const Rect lined{text.x - wide, text.y - wide, text.width + 2 * wide, text.height + 2 * wide};
    if (!shadow) return lined;
    const double soft = std::ceil(shadow->blur) + 1;
    return lined.unitedWith({lined.x + shadow->offset.x - soft, lined.y + shadow->offset.y - soft,
                             lined.width + 2 * soft, lined.height + 2 * soft});
}

void TextEffects::applyTo(Pixels& text, double scale) const {
    if (!outline && !shadow) return;
    Mask mask(text.width, text.height);
    for (std::size_t i = 0; i < text.data.size(); ++i) {
        mask.data[i] = static_cast<std::uint8_t>(text.data[i] >> 24);
    }
    if (outline) {
        mask = widened(mask, outline->width * scale);
        layBeneath(text, mask, outline->colour, 1);
    }
    if (!shadow) return;
    const int right = static_cast<int>(std::lround(shadow->offset.x * scale));
    const int down = static_cast<int>(std::lround(shadow->offset.y * scale));
    Mask moved(mask.width, mask.height);
    for (int y = std::max(0, down); y < std::min(mask.height, mask.height + down); ++y) {
        const int count = mask.width - std::abs(right);
        if (count > 0)
            std::copy_n(mask.row(y - down) + std::max(0, -right), count, moved.row(y) + std::max(0, right));
    }
    blur(moved, blurRadius(*shadow, scale));
    layBeneath(text, moved, shadow->colour, shadow->opacity);
}

}  // namespace stage
