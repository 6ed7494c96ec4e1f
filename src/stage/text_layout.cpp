/*
 * Shapes a styled text with Pango, arranges its lines, and then answers questions about places in
 * it and draws it with cairo. The constructor does the arranging in a fixed order: repair the
 * bytes, shape the whole text, collect the lines or cut them to the maximum, then place them.
 * After that the methods read lines_ and sources_, which run in parallel: one has a line's bytes
 * and area, the other its Pango line and the byte at which that line's layout starts. Pango works
 * at shapedSize, and stretch_ converts between its measures and the units of the text.
 */
#include "stage/text_layout.h"

#include <pango/pangocairo.h>

#include "stage/fonts.h"
#include "stage/palette.h"
#include "stage/world.h"

namespace stage {
namespace {

// The height of a line, as a multiple of the letters' size. Latin capitals and Chinese characters both stand
// in the middle of such a line.
constexpr double lineHeight = 1.2;
constexpr double baselineHeight = 0.95;

// Size, colour and align must be set here, because the code below dereferences them without a
// check. Merging a format over this one can't open them again.
const TextFormat standardFormat{.size = 22.0, .colour = Colour(0xFFFFFF), .align = TextAlign::left};

const char* const ellipsis = "\u2026";

// Every text is shaped with letters of this size and then scaled. Without hints that makes no difference to
// the eye, and a font is prepared once instead of once a size, which would take milliseconds each time.
constexpr double shapedSize = 32;

// Pango measures in whole numbers, which end at about twice this length.
constexpr double longestLine = 1e6;

// The clamp keeps the product within an int: 1e6 times 1024 is about half of what fits.
int toPango(double units) {
    return static_cast<int>(std::lround(std::clamp(units, -longestLine, longestLine) * PANGO_SCALE));
}

// Bytes that are no text become question marks, each at its place, so that the runs still fit.
void repair(std::string& text) {
    // Zero bytes fail the check as well. Each pass replaces one byte and goes on behind it, so the
    // length stays the same and the loop ends.
    const char* begin = text.data();
    const char* const end = begin + text.size();
    const char* fault = nullptr;
    while (!g_utf8_validate_len(begin, static_cast<gsize>(end - begin), &fault)) {
        text[static_cast<std::size_t>(fault - text.data())] = '?';
        begin = fault + 1;
    }
}

// Collects the Pango attributes for one stretch of the text. It owns the list, and the list takes
// over the attributes put into it.
class Attributes {
  public:
    Attributes(std::size_t begin, std::size_t end) : begin_(begin), end_(end), list_(pango_attr_list_new()) {}
    ~Attributes() { pango_attr_list_unref(list_); }
    Attributes(const Attributes&) = delete;
    Attributes& operator=(const Attributes&) = delete;

    void add(PangoAttribute* attribute, std::size_t begin, std::size_t end) {
        // Callers count from the start of the whole text, Pango from the start of the stretch.
        // With a stretch of 10 to 30, a run of 12 to 15 becomes 2 to 5.
        attribute->start_index = static_cast<guint>(std::max(begin, begin_) - begin_);
        attribute->end_index = static_cast<guint>(std::min(end, end_) - begin_);
        pango_attr_list_insert(list_, attribute);
    }
    // Adds what a font description doesn't carry: underline, spacing and font features. The format
    // must have a size, which shapedFormat sees to.
    void addAll(const TextFormat& format, std::size_t begin, std::size_t end) {
        if (format.underline.value_or(false)) {
            add(pango_attr_underline_new(PANGO_UNDERLINE_SINGLE), begin, end);
        }
        const Fonts::Face& face = World::current().get<Fonts>().face(format);
        // Shares longestLine among the bytes, so that the spacing of the whole text can't outgrow
        // Pango's numbers: 1000 bytes allow 1000 units each.
        const double widest = longestLine / double(std::max<std::size_t>(end_ - begin_, 1));
        const double spacing =
            std::clamp(format.letterSpacing.value_or(0) + face.spacing * *format.size, -widest, widest);
        if (spacing != 0) add(pango_attr_letter_spacing_new(toPango(spacing)), begin, end);
        if (!face.features.empty()) {
            add(pango_attr_font_features_new(face.features.c_str()), begin, end);
        }
    }
    PangoAttrList* list() const { return list_; }

  private:
    std::size_t begin_, end_;
    PangoAttrList* list_;
};

}  // namespace

void TextLayout::Release::operator()(PangoLayout* layout) const {
    g_object_unref(layout);
}

TextLayout::TextLayout(StyledText text, const TextFormat& format, const TextBox& box)
    : styled_(std::move(text)), format_(standardFormat), box_(box) {
    format_.merge(format);
    // The size becomes a divisor through stretch_, so it must not reach zero.
    format_.size = std::max(1.0, *format_.size);
    stretch_ = *format_.size / shapedSize;
    // Must come before shaping, since Pango expects valid UTF-8.
    repair(styled_.text);
    whole_ = shape(0, styled_.text.size(), "");
    const int count = pango_layout_get_line_count(whole_.get());
    if (box_.maximumLines > 0 && count > box_.maximumLines) {
        cut(box_.maximumLines);
    } else {
        addLines(whole_.get(), 0, count);
    }
    place();
}

TextLayout::~TextLayout() = default;
// sources_ points to lines inside the Pango layouts, which stay where they are when their owners
// move.
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

// Lays a run's format over that of the text and converts it to the shaped size. In a text of size
// 48, stretch_ is 1.5: its own letters get 32, a run of size 24 gets 16, and a spacing of 3
// becomes 2.
TextFormat TextLayout::shapedFormat(const TextFormat& over) const {
    TextFormat format = format_;
    format.merge(over);
    format.size = *format.size / stretch_;
    format.letterSpacing = format.letterSpacing.value_or(0) / stretch_;
    return format;
}

double TextLayout::units(int pango) const {
    return pango * stretch_ / PANGO_SCALE;
}

// Makes a Pango layout of the bytes from begin to end with the suffix behind them. Its indices
// start at 0, so whoever uses its lines has to add begin again.
TextLayout::Shaped TextLayout::shape(std::size_t begin, std::size_t end, const std::string& suffix) const {
    Fonts& fonts = World::current().get<Fonts>();
    Shaped layout(pango_layout_new(fonts.context()));
    const TextFormat plain = shapedFormat({});
    pango_layout_set_font_description(layout.get(), fonts.describe(plain));
    if (box_.wrap == TextWrap::atWidth) {
        // Pango takes a negative width as none at all, which would switch wrapping off.
        pango_layout_set_width(layout.get(), std::max(0, toPango(box_.width / stretch_)));
        pango_layout_set_wrap(layout.get(), PANGO_WRAP_WORD_CHAR);
    }

    Attributes attributes(begin, end + suffix.size());
    // Otherwise Pango may show a hyphen where it breaks a word, which isn't in the text.
    attributes.add(pango_attr_insert_hyphens_new(FALSE), begin, end);
    std::size_t plainFrom = begin;
    for (const StyledText::Run& run : styled_.runs) {
        if (run.end <= begin || run.begin >= end) continue;
        const TextFormat format = shapedFormat(run.format);
        // The gap before a run gets the plain attributes. Its font comes from the layout's
        // description and its colour from the source that draw sets, so only runs need those two
        // as attributes.
        attributes.addAll(plain, plainFrom, run.begin);
        attributes.addAll(format, run.begin, run.end);
        attributes.add(pango_attr_font_desc_new(fonts.describe(format)), run.begin, run.end);
        const Colour colour = World::current().get<Palette>().shown(*format.colour);
        // Pango's channels have 16 bits: 255 times 257 is 65535.
        attributes.add(pango_attr_foreground_new(static_cast<guint16>(colour.red * 257),
                                                 static_cast<guint16>(colour.green * 257),
                                                 static_cast<guint16>(colour.blue * 257)),
                       run.begin, run.end);
        plainFrom = run.end;
    }
    attributes.addAll(plain, plainFrom, end + suffix.size());
    pango_layout_set_attributes(layout.get(), attributes.list());

    const std::string part = styled_.text.substr(begin, end - begin) + suffix;
    pango_layout_set_text(layout.get(), part.data(), static_cast<int>(part.size()));
    return layout;
}

void TextLayout::addLines(PangoLayout* layout, std::size_t offset, int count) {
    for (GSList* entry = pango_layout_get_lines_readonly(layout); entry && count > 0;
         entry = entry->next, --count) {
        auto* line = static_cast<PangoLayoutLine*>(entry->data);
        const std::size_t begin = offset + static_cast<std::size_t>(line->start_index);
        lines_.push_back({begin, begin + static_cast<std::size_t>(line->length), {}, 0});
        // The layout owns the line, so it has to live as long as this entry and must not be
        // changed after this.
        sources_.push_back({line, offset});
    }
}

// Keeps the first lines of whole_ and shapes the last permitted one anew, with an ellipsis. In
// "one\ntwo\nthree" with a count of 2, bytes 4 to 7 are shaped again as "two" with the ellipsis
// behind it. The count must be at least 1.
void TextLayout::cut(int count) {
    isCut_ = true;
    addLines(whole_.get(), 0, count);
    const std::size_t begin = lines_.back().begin;
    // The stretch runs to the end of the paragraph, not of the wrapped line, so that Pango has
    // text to shorten. Without a further line break the search gives npos, which becomes the
    // text's size.
    const std::size_t end = std::min(styled_.text.find_first_of("\r\n", begin), styled_.text.size());
    lines_.pop_back();
    sources_.pop_back();
    // Where the line's own text would fit, the ellipsis stands for the lines after it.
    last_ = shape(begin, end, end < styled_.text.size() ? ellipsis : "");
    pango_layout_set_ellipsize(last_.get(), PANGO_ELLIPSIZE_END);
    addLines(last_.get(), begin, 1);
    // The suffix isn't part of the text, so its bytes must not count as places in the line.
    lines_.back().end = std::min(lines_.back().end, end);
}

// The size of the largest letters in a line, or of those that would be written into an empty one.
double TextLayout::sizeIn(std::size_t begin, std::size_t end) const {
    double largest = 0;
    std::size_t plainFrom = begin;
    for (const StyledText::Run& run : styled_.runs) {
        // The extra byte lets a run that covers the begin of an empty line decide its size.
        if (run.end <= begin || run.begin >= std::max(end, begin + 1)) continue;
        if (run.begin > plainFrom) largest = std::max(largest, *format_.size);
        largest = std::max(largest, run.format.size.value_or(*format_.size));
        plainFrom = run.end;
    }
    // Text behind the last run has the plain size. A line filled by smaller runs keeps their size:
    // 12 in a text of 20 gives 12.
    return plainFrom < end || largest == 0 ? std::max(largest, *format_.size) : largest;
}

// Works in two passes, because without a box width the lines are aligned within the widest one,
// which is known only after the first.
void TextLayout::place() {
    double top = 0;
    for (std::size_t i = 0; i < lines_.size(); ++i) {
        Line& line = lines_[i];
        PangoRectangle ink, logical;
        pango_layout_line_get_extents(sources_[i].line, &ink, &logical);
        const double size = sizeIn(line.begin, line.end);
        line.area = {0, top, units(logical.width), size * lineHeight};
        line.baseline = top + size * baselineHeight;
        // Taken before the leading is added, so none follows the last line.
        height_ = line.area.bottom();
        top = height_ + format_.leading.value_or(0);
        width_ = std::max(width_, line.area.width);
    }
    const double room = box_.width > 0 ? box_.width : width_;
    const double part = *format_.align == TextAlign::left ? 0 : *format_.align == TextAlign::centre ? 0.5 : 1;
    for (std::size_t i = 0; i < lines_.size(); ++i) {
        Line& line = lines_[i];
        // A line of 60 in a room of 100 starts at 20 when centred and at 40 when aligned right.
        line.area.x = (room - line.area.width) * part;
        PangoRectangle ink;
        pango_layout_line_get_extents(sources_[i].line, &ink, nullptr);
        // Pango measures ink from the baseline, with negative values above it.
        ink_ = ink_.unitedWith(
            {line.area.x + units(ink.x), line.baseline + units(ink.y), units(ink.width), units(ink.height)});
    }
}

// Finds the last line that begins at or before the place, so a place where a line wraps belongs to
// the next line. It relies on there being a line, which Pango gives even to an empty text.
std::size_t TextLayout::lineOf(std::size_t place) const {
    std::size_t line = lines_.size() - 1;
    while (line > 0 && lines_[line].begin > place) --line;
    return line;
}

double TextLayout::xOf(std::size_t line, std::size_t place) const {
    const Line& there = lines_[line];
    // A place outside the line is moved to its nearer end. The offset matters for a cut line,
    // whose layout starts in the middle of the text.
    const std::size_t index = std::clamp(place, there.begin, there.end) - sources_[line].offset;
    int x = 0;
    pango_layout_line_index_to_x(sources_[line].line, static_cast<int>(index), FALSE, &x);
    return there.area.x + units(x);
}

Rect TextLayout::caretAt(std::size_t place) const {
    const std::size_t line = lineOf(place);
    return {xOf(line, place), lines_[line].area.y, 0, lines_[line].area.height};
}

std::size_t TextLayout::placeAt(Point point) const {
    // A point above the text falls to the first line, one below it to the last.
    std::size_t line = 0;
    while (line + 1 < lines_.size() && point.y >= lines_[line + 1].area.y) ++line;
    const Line& there = lines_[line];
    int index = 0, trailing = 0;
    pango_layout_line_x_to_index(sources_[line].line, toPango((point.x - there.area.x) / stretch_), &index,
                                 &trailing);
    std::size_t place = static_cast<std::size_t>(index) + sources_[line].offset;
    const char* const text = styled_.text.c_str();
    // In the farther half of a character, trailing counts the code points to step over, so the
    // place lands behind it. Places in the ellipsis have no text to step over.
    if (place < there.end && trailing > 0) {
        place = static_cast<std::size_t>(g_utf8_offset_to_pointer(text + place, trailing) - text);
    }
    place = std::min(place, there.end);
    // The end of a wrapped line is the begin of the next one: stay on the line that was meant.
    const bool isWrapped = line + 1 < lines_.size() && lines_[line + 1].begin == there.end;
    return isWrapped && place == there.end && place > there.begin ? next(place, Direction::back) : place;
}

std::vector<Rect> TextLayout::areasOf(std::size_t begin, std::size_t end) const {
    std::vector<Rect> areas;
    for (std::size_t i = 0; i < lines_.size(); ++i) {
        const Line& line = lines_[i];
        // A line that ends right at begin stays in, for its break may be selected: in "ab\ncd",
        // bytes 2 to 3 give a narrow area behind "ab".
        if (line.end < begin || line.begin >= end) continue;
        // xOf clamps to the line, so a line in the middle of the selection is covered from edge to
        // edge.
        const double left = xOf(i, begin), right = xOf(i, end);
        // A selected line break shows as a little room behind the line.
        const double breakWidth = end > line.end ? line.area.height / 4 : 0;
        areas.push_back({left, line.area.y, right - left + breakWidth, line.area.height});
    }
    return areas;
}

// Walks by characters through Pango's attributes until one allows a stop, then converts back to
// bytes. In "ab cd", a word step forward from 0 ends at 2, and one back from 5 ends at 3. It asks
// whole_, which has the text beyond a cut too.
std::size_t TextLayout::next(std::size_t place, Direction direction, Step step) const {
    int count = 0;
    const PangoLogAttr* attributes = pango_layout_get_log_attrs_readonly(whole_.get(), &count);
    const char* const text = styled_.text.c_str();
    const int way = direction == Direction::back ? -1 : 1;
    const auto stopsAt = [&](const PangoLogAttr& attribute) {
        if (step == Step::character) return attribute.is_cursor_position != 0;
        return direction == Direction::back ? attribute.is_word_start != 0 : attribute.is_word_end != 0;
    };
    long character = g_utf8_pointer_to_offset(text, text + std::min(place, styled_.text.size())) + way;
    while (character > 0 && character < count - 1 && !stopsAt(attributes[character])) character += way;
    // There is one attribute more than there are characters, so count - 1 is the place behind the
    // last one.
    character = std::clamp<long>(character, 0, std::max(0, count - 1));
    return static_cast<std::size_t>(g_utf8_offset_to_pointer(text, character) - text);
}

TextLayout::Drawing TextLayout::draw(double scale, const TextEffects& effects, const Rect* window) const {
    Rect area = ink_.empty() ? Rect{} : effects.around(ink_);
    if (window) area = area.cutBy(*window);
    if (area.empty()) return {};

    // The area is rounded outwards to whole pixels, and the rounded one is returned, so that the
    // picture lies where it was drawn. From 3.3 to 10.2 at scale 2 it takes pixels 6 to 21, an
    // area from 3 with a width of 7.5.
    const double left = std::floor(area.x * scale), top = std::floor(area.y * scale);
    const int width = static_cast<int>(std::ceil(area.right() * scale) - left);
    const int height = static_cast<int>(std::ceil(area.bottom() * scale) - top);
    constexpr int border = Painter::border;
    Drawing drawing{Pixels(width + 2 * border, height + 2 * border),
                    {left / scale, top / scale, width / scale, height / scale}};
    Pixels& pixels = drawing.pixels;

    // Cairo writes straight into the pixels, so they must outlive the surface.
    cairo_surface_t* surface = cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(pixels.data.data()), CAIRO_FORMAT_ARGB32, pixels.width,
        pixels.height, pixels.width * 4);
    cairo_t* cairo = cairo_create(surface);
    // The clip keeps letters out of the border around the picture.
    cairo_rectangle(cairo, border, border, width, height);
    cairo_clip(cairo);
    cairo_translate(cairo, border - left, border - top);
    // From here on coordinates are in shaped units, which is why the positions below are divided
    // by stretch_.
    cairo_scale(cairo, scale * stretch_, scale * stretch_);
    const Colour colour = World::current().get<Palette>().shown(*format_.colour);
    // Colours the words outside runs; the runs bring their own as attributes.
    cairo_set_source_rgb(cairo, colour.red / 255.0, colour.green / 255.0, colour.blue / 255.0);
    for (std::size_t i = 0; i < lines_.size(); ++i) {
        // Letters may reach beyond their line, but not by another line.
        const Rect& line = lines_[i].area;
        if (line.bottom() + line.height < area.y || line.y - line.height > area.bottom()) continue;
        cairo_move_to(cairo, line.x / stretch_, lines_[i].baseline / stretch_);
        pango_cairo_show_layout_line(cairo, sources_[i].line);
    }
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
    // Needs the finished letters, as outline and shadow are made from their coverage, and cairo
    // must have let go of the pixels first.
    effects.applyTo(pixels, scale);
    return drawing;
}

}  // namespace stage
