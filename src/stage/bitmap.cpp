/*
 * Reads pictures from files or shipped art into plain pixel arrays, and scales, turns and copies
 * them. Decoding is left to gdk-pixbuf and scaling to Cairo, while turning and copying move single
 * pixels. Pixels lie row by row without gaps, which both the index arithmetic and the Cairo
 * surfaces rely on.
 */
#include "stage/bitmap.h"

#include <memory>

#include <cairo.h>
#include <gdk-pixbuf/gdk-pixbuf.h>

#include "stage/picture_source.h"

namespace stage {

namespace {

// At the four bytes that Pixels keeps for each, this comes to 256 MB.
constexpr std::int64_t mostPixels = 64'000'000;
constexpr std::uint32_t opaqueWhite = 0xFFFFFFFF;

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;

// Cairo has no surfaces that are only read, so it gets writable pixels also where it won't write.
Surface surfaceOver(const Pixels& pixels) {
    auto* data = reinterpret_cast<unsigned char*>(const_cast<std::uint32_t*>(pixels.data.data()));
    // The surface only borrows the pixels, so they must outlive it and mustn't be reallocated
    // meanwhile.
    return {cairo_image_surface_create_for_data(data, CAIRO_FORMAT_ARGB32, pixels.width, pixels.height,
                                                pixels.width * 4),
            &cairo_surface_destroy};
}

std::size_t indexOf(const Pixels& pixels, int x, int y) {
    return std::size_t(y) * std::size_t(pixels.width) + std::size_t(x);
}

}  // namespace

std::optional<Pixels> readBitmap(const std::filesystem::path& file) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(file, error)) return std::nullopt;
    int width = 0, height = 0;
    const auto* const format = gdk_pixbuf_get_file_info(file.c_str(), &width, &height);
    // A small drawing can ask for any amount of memory, whatever its size.
    if (!format || gdk_pixbuf_format_is_scalable(const_cast<GdkPixbufFormat*>(format))) return std::nullopt;
    // Multiplied in 64 bits, since 65,536 times 65,536 would overflow an int and could slip under
    // the limit.
    if (width <= 0 || height <= 0 || std::int64_t(width) * height > mostPixels) return std::nullopt;
    const std::unique_ptr<GdkPixbuf, decltype(&g_object_unref)> bitmap(
        gdk_pixbuf_new_from_file(file.c_str(), nullptr), &g_object_unref);
    if (!bitmap) return std::nullopt;
    return pixelsOf(*bitmap);
}

Pixels drawArt(const Bytes& file, double scale) {
    const Pixels bordered = drawPicture(file, 1, scale, false).pixels;
    Pixels art(bordered.width - 2 * Painter::border, bordered.height - 2 * Painter::border);
    // The negative offset cuts off the border: the source pixel at (border, border) lands at (0,
    // 0).
    copyPixels(bordered, art, -Painter::border, -Painter::border);
    return art;
}

Pixels drawOnWhite(const Pixels& source, const Rect& part, int width, int height) {
    Pixels target(width, height);
    std::ranges::fill(target.data, opaqueWhite);
    // An empty part would mean a division by zero in the scale below.
    if (source.data.empty() || target.data.empty() || part.width <= 0 || part.height <= 0) return target;
    const Surface from = surfaceOver(source), to = surfaceOver(target);
    const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> cairo(cairo_create(to.get()), &cairo_destroy);
    cairo_scale(cairo.get(), width / part.width, height / part.height);
    // The offset counts in source units, as the scale is already set. A part 100 wide at x 50,
    // drawn 200 wide, is scaled by 2: source column 50 lands at 0 and column 150 at 200. What the
    // source doesn't cover stays white.
    cairo_set_source_surface(cairo.get(), from.get(), -part.x, -part.y);
    cairo_paint(cairo.get());
    // Cairo may hold drawing back, and it has to be in the target's memory before the target is
    // returned.
    cairo_surface_flush(to.get());
    return target;
}

Pixels drawOnWhite(const Pixels& source, int width, int height) {
    return drawOnWhite(source, {0, 0, double(source.width), double(source.height)}, width, height);
}

// The top row becomes the right column. In a source 3 wide and 2 high, (0, 0) goes to (1, 0) and
// (2, 1) to (0, 2).
Pixels turnedClockwise(const Pixels& source) {
    Pixels turned(source.height, source.width);
    for (int y = 0; y < source.height; ++y) {
        for (int x = 0; x < source.width; ++x)
            turned.data[indexOf(turned, source.height - 1 - y, x)] = source.data[indexOf(source, x, y)];
    }
    return turned;
}

// The loops run over source coordinates, cut to what falls inside the target: with left at -2 they
// start at column 2, which lands at 0.
void copyPixels(const Pixels& source, Pixels& target, int left, int top) {
    for (int y = std::max(0, -top); y < std::min(source.height, target.height - top); ++y) {
        for (int x = std::max(0, -left); x < std::min(source.width, target.width - left); ++x)
            target.data[indexOf(target, left + x, top + y)] = source.data[indexOf(source, x, y)];
    }
}

}  // namespace stage
