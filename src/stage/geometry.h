/*
 * Holds the small value types that placing and colouring rest on: points, upright rectangles,
 * affine matrices and 24-bit colours. A matrix carries points and rectangles from one coordinate
 * space to another, and a product chains such steps with the rightmost applied first. Nothing here
 * shares state, so the values can be copied freely.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace stage {

struct Point {
    double x = 0, y = 0;
    friend bool operator==(const Point&, const Point&) = default;
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
};

struct Rect {
    double x = 0, y = 0, width = 0, height = 0;
    friend bool operator==(const Rect&, const Rect&) = default;

    double right() const { return x + width; }
    double bottom() const { return y + height; }
    bool empty() const { return width <= 0 || height <= 0; }
    // The left and top edges belong to the rectangle, the right and bottom ones don't. Of two that
    // share an edge, only one contains a point on it.
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }

    // An empty rectangle adds nothing, wherever it lies.
    Rect unitedWith(const Rect& other) const {
        if (other.empty()) return *this;
        if (empty()) return other;
        const double left = std::min(x, other.x), top = std::min(y, other.y);
        return {left, top, std::max(right(), other.right()) - left, std::max(bottom(), other.bottom()) - top};
    }
    Rect cutBy(const Rect& other) const {
        // Where the two don't meet, a side would come out negative. 0 to 10 cut by 15 to 20 gives
        // 10 - 15 = -5, which becomes 0, so the result is empty.
        const double left = std::max(x, other.x), top = std::max(y, other.y);
        return {left, top, std::max(0.0, std::min(right(), other.right()) - left),
                std::max(0.0, std::min(bottom(), other.bottom()) - top)};
    }
};

// x' = a x + c y + tx,  y' = b x + d y + ty
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Point operator()(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }

    // The upright rectangle around the turned one.
    Rect operator()(const Rect& r) const {
        // The sides are carried over separately; negative shares pull the origin back. Turned by
        // 90 degrees, a 10 by 4 rectangle at the origin gets w2 = -4 and h1 = 10, so it starts at
        // (-4, 0) and measures 4 by 10.
        const double w1 = a * r.width, w2 = c * r.height, h1 = b * r.width, h2 = d * r.height;
        const Point origin = (*this)(Point{r.x, r.y});
        return {origin.x + std::min(w1, 0.0) + std::min(w2, 0.0),
                origin.y + std::min(h1, 0.0) + std::min(h2, 0.0), std::abs(w1) + std::abs(w2),
                std::abs(h1) + std::abs(h2)};
    }

    // First the inner matrix, then this one.
    Matrix operator*(const Matrix& inner) const {
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }

    double determinant() const { return a * d - b * c; }

    // A matrix that flattens everything has no inverse; it gives back the origin for every point.
    Matrix inverse() const {
        const double size = determinant();
        if (size == 0) return {0, 0, 0, 0, 0, 0};
        // Doubling and then moving by 10 makes x' = 2x + 10, so the inverse has a = 2 / 4 = 0.5
        // and tx = -20 / 4 = -5.
        return {d / size, -b / size, -c / size, a / size, (c * ty - d * tx) / size, (b * tx - a * ty) / size};
    }

    // How much larger things get, along the axis that grows most.
    double scale() const { return std::max(std::hypot(a, b), std::hypot(c, d)); }

    static Matrix placed(double x, double y) { return {1, 0, 0, 1, x, y}; }
    static Matrix scaled(double x, double y) { return {x, 0, 0, y, 0, 0}; }
    static Matrix turned(double degrees);
};

inline double radians(double degrees) {
    return degrees * std::numbers::pi / 180;
}
inline double degrees(double radians) {
    return radians * 180 / std::numbers::pi;
}

inline Matrix Matrix::turned(double degrees) {
    // Positive angles lead from the x axis towards the y axis: 90 degrees takes (1, 0) to (0, 1).
    const double cosine = std::cos(radians(degrees)), sine = std::sin(radians(degrees));
    return {cosine, sine, -sine, cosine, 0, 0};
}

struct Colour {
    uint8_t red = 255, green = 255, blue = 255;

    constexpr Colour() = default;
    constexpr Colour(uint32_t rgb)  // 0xRRGGBB, as people write colours
        : red(uint8_t(rgb >> 16)), green(uint8_t(rgb >> 8)), blue(uint8_t(rgb)) {}
    constexpr uint32_t rgb() const { return uint32_t(red) << 16 | uint32_t(green) << 8 | blue; }
    friend constexpr bool operator==(const Colour&, const Colour&) = default;

    constexpr Colour times(Colour other) const {
        Colour result;
        // 255 counts as 1, so white leaves the other colour as it is. Fractions are cut off: 128
        // times 128 gives 64.
        result.red = uint8_t(red * other.red / 255);
        result.green = uint8_t(green * other.green / 255);
        result.blue = uint8_t(blue * other.blue / 255);
        return result;
    }
    constexpr Colour grey() const {
        // The weights add up to 1, so the level stays within a byte. The added 0.5 makes the cast
        // round.
        const auto level = uint32_t(0.3 * red + 0.59 * green + 0.11 * blue + 0.5);
        return Colour(level << 16 | level << 8 | level);
    }
};

}  // namespace stage
