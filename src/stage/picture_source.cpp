/*
 * Turns the bytes of an SVG or bitmap file into premultiplied ARGB pixels. `drawPicture` looks for
 * an SVG tag and takes one of two paths; both find the size in units, lower the scale to what the
 * limits allow, and draw through `paper`, which adds the empty border. The scale that comes back
 * may therefore be smaller than the one asked for. `sizeFromHeader` works apart from this and
 * decodes nothing. A file that can't be drawn ends in a `std::runtime_error`.
 */
#include "stage/picture_source.h"

#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <string_view>

#include <cairo.h>
#include <gdk-pixbuf/gdk-pixbuf.h>
#include <librsvg/rsvg.h>

namespace stage {

namespace {

constexpr int largestSide = 8192;       // of a bitmap, in its file
constexpr int largestDrawnSide = 4096;  // in pixels, with the border
constexpr int border = Painter::border;

struct Release {
    void operator()(GObject* object) const { g_object_unref(object); }
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* cairo) const { cairo_destroy(cairo); }
};
template <class Kind>
using Held = std::unique_ptr<Kind, Release>;

// The limit keeps the search for a tag short in a large bitmap; a tag that starts later isn't
// found.
std::string_view text(const Bytes& bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), std::min<size_t>(bytes.size(), 4096)};
}

bool isVector(const Bytes& file) {
    return text(file).find("<svg") != std::string_view::npos;
}

[[noreturn]] void fail(GError* error, const char* otherwise) {
    const std::string message = error ? error->message : otherwise;
    if (error) g_error_free(error);
    throw std::runtime_error(message);
}

// Draws into fresh pixels, inside the border, with `scale` pixels a unit.
template <class Drawing>
Pixels paper(PictureSize size, double scale, Drawing&& drawing) {
    // The small deduction absorbs rounding: 100 units at scale 1.1 come to slightly more than 110
    // and would otherwise take 111 pixels.
    const auto side = [&](double length) { return int(std::ceil(length * scale - 0.001)) + 2 * border; };
    Pixels pixels(side(size.width), side(size.height));
    const Held<cairo_surface_t> surface(cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(pixels.data.data()), CAIRO_FORMAT_ARGB32, pixels.width,
        pixels.height, pixels.width * 4));
    const Held<cairo_t> cairo(cairo_create(surface.get()));
    cairo_translate(cairo.get(), border, border);
    cairo_rectangle(cairo.get(), 0, 0, pixels.width - 2 * border, pixels.height - 2 * border);
    cairo_clip(cairo.get());
    cairo_scale(cairo.get(), scale, scale);
    drawing(cairo.get());
    // The surface only borrows the pixels, so what Cairo still holds back must reach them before
    // they are handed on.
    cairo_surface_flush(surface.get());
    return pixels;
}

double withinLimits(PictureSize size, double scale) {
    // The longer side decides, and counts as at least 1 so that nothing is divided by zero. A
    // picture 8192 units wide gets no more than half a pixel a unit.
    return std::min(scale, (largestDrawnSide - 2 * border) / std::max({size.width, size.height, 1.0}));
}

DrawnPicture drawVector(const Bytes& file, double scale) {
    GError* error = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_data(file.data(), file.size(), &error);
    if (!handle) fail(error, "no vector picture");
    const Held<GObject> held(G_OBJECT(handle));
    PictureSize size;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(handle, &size.width, &size.height)) {
        gboolean hasBox = FALSE;
        RsvgRectangle box{};
        rsvg_handle_get_intrinsic_dimensions(handle, nullptr, nullptr, nullptr, nullptr, &hasBox, &box);
        if (hasBox) size = {box.width, box.height};
    }
    // Put as a negated condition so that NaN is refused too.
    if (!(size.width > 0 && size.height > 0 && size.width < 1e5 && size.height < 1e5)) {
        throw std::runtime_error("the picture has no size");
    }
    scale = withinLimits(size, scale);
    auto pixels = paper(size, scale, [&](cairo_t* cairo) {
        const RsvgRectangle whole{0, 0, size.width, size.height};
        if (!rsvg_handle_render_document(handle, cairo, &whole, &error))
            fail(error, "the picture can't be drawn");
    });
    return {std::move(pixels), scale, size};
}

Held<GObject> decodeBitmap(const Bytes& file) {
    GError* error = nullptr;
    GdkPixbufLoader* loader = gdk_pixbuf_loader_new();
    const Held<GObject> held(G_OBJECT(loader));
    // A few bytes may claim a picture of gigabytes. Without a size the loader gives up before it makes room.
    bool isTooLarge = false;
    const auto checkSize = +[](GdkPixbufLoader* who, int width, int height, bool* tooLarge) {
        if (width <= largestSide && height <= largestSide) return;
        *tooLarge = true;
        gdk_pixbuf_loader_set_size(who, 0, 0);
    };
    g_signal_connect(loader, "size-prepared", G_CALLBACK(checkSize), &isTooLarge);
    const bool read = gdk_pixbuf_loader_write(loader, file.data(), file.size(), &error);
    // Closing ends the decoding, so it can fail as well. After a failed write it gets no place for
    // an error, because GLib forbids overwriting one that is set.
    const bool closed = gdk_pixbuf_loader_close(loader, read ? &error : nullptr);
    if (isTooLarge) {
        g_clear_error(&error);
        throw std::runtime_error("the picture is too large");
    }
    GdkPixbuf* bitmap = gdk_pixbuf_loader_get_pixbuf(loader);
    if (!read || !closed || !bitmap) fail(error, "no picture");
    // The loader owns the bitmap and is released on return, so the caller needs a reference of its
    // own.
    return Held<GObject>(G_OBJECT(g_object_ref(bitmap)));
}

DrawnPicture drawBitmap(const Bytes& file, double own, double scale) {
    const auto held = decodeBitmap(file);
    Pixels full = pixelsOf(*GDK_PIXBUF(held.get()));
    const int width = full.width, height = full.height;
    const PictureSize size{width / own, height / own};
    // A file 200 pixels wide with `own` 2 is 100 units wide; asked for scale 3 it is drawn at 2,
    // which gives its 200 pixels back.
    scale = withinLimits(size, std::min(scale, own));
    auto pixels = paper(size, scale, [&](cairo_t* cairo) {
        const Held<cairo_surface_t> surface(
            cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(full.data.data()),
                                                CAIRO_FORMAT_ARGB32, width, height, width * 4));
        cairo_scale(cairo, 1 / own, 1 / own);
        cairo_set_source_surface(cairo, surface.get(), 0, 0);
        cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_BEST);
        // Repeats the edge pixels outwards, so that the filter doesn't mix transparency into the
        // rim; the clip in `paper` keeps the border empty.
        cairo_pattern_set_extend(cairo_get_source(cairo), CAIRO_EXTEND_PAD);
        cairo_paint(cairo);
    });
    return {std::move(pixels), scale, size};
}

// The number of an attribute such as width="120px"; 0 where it is missing or in other units.
double attribute(std::string_view tag, std::string_view name) {
    for (size_t at = tag.find(name); at != tag.npos; at = tag.find(name, at + 1)) {
        size_t value = at + name.size();
        // Only a name after white space counts, so "stroke-width" doesn't pass for "width".
        if (at == 0 || !std::isspace(static_cast<unsigned char>(tag[at - 1])) || value + 1 >= tag.size())
            continue;
        if (tag[value] != '=') continue;
        // A copy, because `strtod` needs a terminated string. "120px" gives 120, while "50%" and
        // "10em" give 0.
        const std::string rest(tag.substr(value + 2, 32));
        char* end = nullptr;
        const double number = std::strtod(rest.c_str(), &end);
        return *end == '"' || *end == '\'' || std::string_view(end).starts_with("px") ? number : 0;
    }
    return 0;
}

}  // namespace

Pixels pixelsOf(const GdkPixbuf& bitmap) {
    Pixels pixels(gdk_pixbuf_get_width(&bitmap), gdk_pixbuf_get_height(&bitmap));
    const int channels = gdk_pixbuf_get_n_channels(&bitmap), line = gdk_pixbuf_get_rowstride(&bitmap);
    const guint8* source = gdk_pixbuf_read_pixels(&bitmap);
    auto pixel = pixels.data.begin();
    for (int y = 0; y < pixels.height; ++y) {
        const guint8* from = source + ptrdiff_t(y) * line;
        for (int x = 0; x < pixels.width; ++x, from += channels) {
            const uint32_t alpha = channels == 4 ? from[3] : 255;
            // Multiplies by alpha and rounds: 200 at alpha 128 becomes 25727 / 255 = 100, and at
            // alpha 255 a value stays as it is.
            const auto part = [&](int channel) { return (from[channel] * alpha + 127) / 255; };
            *pixel++ = alpha << 24 | part(0) << 16 | part(1) << 8 | part(2);
        }
    }
    return pixels;
}

std::optional<PictureSize> sizeFromHeader(const Bytes& head) {
    static constexpr uint8_t png[] = {0x89, 'P', 'N', 'G'};
    // Width and height are the big-endian numbers at bytes 16 and 20, hence the 24 bytes; 0, 0, 1,
    // 44 reads as 300. They are pixels, not yet divided by a bitmap's scale.
    if (head.size() >= 24 && std::equal(std::begin(png), std::end(png), head.begin())) {
        const auto number = [&](size_t at) {
            return double(uint32_t(head[at]) << 24 | uint32_t(head[at + 1]) << 16 |
                          uint32_t(head[at + 2]) << 8 | head[at + 3]);
        };
        return PictureSize{number(16), number(20)};
    }
    const auto beginning = text(head);
    const size_t start = beginning.find("<svg");
    if (start == beginning.npos) return std::nullopt;
    const auto tag = beginning.substr(start, beginning.find('>', start) - start);
    const PictureSize size{attribute(tag, "width"), attribute(tag, "height")};
    // Percentages and missing sizes end here; unlike `drawVector`, this doesn't ask the view box.
    if (size.width <= 0 || size.height <= 0) return std::nullopt;
    return size;
}

DrawnPicture drawPicture(const Bytes& file, double bitmapScale, double scale, bool grey) {
    auto drawn = isVector(file) ? drawVector(file, scale) : drawBitmap(file, bitmapScale, scale);
    if (grey) drawn.pixels = drawn.pixels.greyed();
    return drawn;
}

}  // namespace stage
