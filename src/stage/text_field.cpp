/*
 * Keeps a styled text with its formats, size and scroll, and turns it into a picture in two lazy
 * steps: layout() builds layout_ when measures are first needed, and draw() has drawText make the
 * pixels in drawn_ when the field is seen. Setters that touch words or measures go through
 * textChanged, which drops both caches, while effects and scrolling drop the pixels alone.
 * textOrigin links the layout's coordinates to the field's own.
 */
#include "stage/text_field.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>

#include "stage/event_loop.h"
#include "stage/painter.h"
#include "stage/text_markup.h"
#include "stage/world.h"

namespace stage {
namespace {

constexpr double largestSide = 4000;  // in pixels, which every graphics card can show

// Many texts have a blank behind a line break, which would indent the next line.
void dropIndents(StyledText& styled) {
    // The search goes on from the same line break, so several blanks behind it are removed one by
    // one.
    for (std::size_t at = 0; (at = styled.text.find("\n ", at)) != std::string::npos;) {
        styled.text.erase(at + 1, 1);
        for (StyledText::Run& run : styled.runs) {
            // A run that begins at the blank keeps its number and now starts with the character
            // that moved up. With the blank at byte 4, a run of 4 to 9 becomes 4 to 8.
            if (run.begin > at + 1) --run.begin;
            if (run.end > at + 1) --run.end;
        }
    }
}

}  // namespace

TextField::TextField() {
    setTakesTaps(false);
}
TextField::~TextField() = default;

void TextField::setText(std::string_view text) {
    // The format counts too: the same words set again after setFormat must go back to the default
    // format.
    if (styled_.text == text && styled_.runs.empty() && format_ == defaultFormat_) return;
    styled_ = {std::string(text), {}};
    format_ = defaultFormat_;
    textChanged();
}

void TextField::setMarkup(std::string_view markup) {
    StyledText read = readMarkup(markup);
    if (styled_ == read && format_ == defaultFormat_) return;
    styled_ = std::move(read);
    format_ = defaultFormat_;
    textChanged();
}

TextFormat TextField::format() const {
    TextFormat common = format_;
    // A field that a run leaves open keeps the value of format_, since that is what the run's
    // words are shaped with.
    for (const StyledText::Run& run : styled_.runs) common.keepCommon(run.format);
    return common;
}

void TextField::setFormat(const TextFormat& format) {
    const TextFormat before = format_;
    format_.merge(format);
    for (StyledText::Run& run : styled_.runs) run.format.merge(format);
    // Runs aren't compared, so a text that has some counts as changed even if the merge altered
    // nothing.
    if (format_ != before || !styled_.runs.empty()) textChanged();
}

void TextField::setDefaultFormat(const TextFormat& format) {
    defaultFormat_.merge(format);
}

void TextField::setColour(Colour colour) {
    setDefaultFormat({.colour = colour});
    setFormat({.colour = colour});
}

void TextField::setEffects(const TextEffects& effects) {
    if (effects == effects_) return;
    effects_ = effects;
    // Effects alter neither line breaks nor measures, so layout_ stays.
    drawn_.reset();
    contentChanged();
}

void TextField::setSize(double width, double height) {
    if (width == width_ && height == height_) return;
    width_ = width;
    height_ = height;
    textChanged();
}

void TextField::setWidth(double width) {
    // The argument includes the node's scale: 200 at a scale of -2 is stored as 100. At a scale of
    // 0 it is stored undivided.
    setSize(scaleX() != 0 ? width / std::abs(scaleX()) : width, height_);
}

void TextField::setHeight(double height) {
    setSize(width_, scaleY() != 0 ? height / std::abs(scaleY()) : height);
}

void TextField::setGrowth(TextGrowth growth) {
    if (std::exchange(growth_, growth) != growth) textChanged();
}

void TextField::setWrap(TextWrap wrap) {
    if (std::exchange(wrap_, wrap) != wrap) textChanged();
}

void TextField::setMaximumLines(int lines) {
    if (std::exchange(maximumLines_, lines) != lines) textChanged();
}

void TextField::textChanged() {
    layout_.reset();
    drawn_.reset();
    contentResized();
    // A shorter text may leave the scroll beyond its end, so it is clamped again. An unscrolled
    // field skips this, which keeps the layout from being built at once.
    if (scroll_.y > 0) setScroll(scroll_.y);
}

const TextLayout& TextField::layout() const {
    if (!layout_) {
        // Without a width the layout gets 0 and aligns its lines within the widest of them.
        const bool hasWidth = growth_ == TextGrowth::none || wrap_ == TextWrap::atWidth;
        StyledText words = shown();
        const bool isTyped = growth_ == TextGrowth::none;
        // A field of fixed size keeps its blanks, so that byte places in the layout are also
        // places in shown().
        if (!isTyped) dropIndents(words);
        layout_.emplace(std::move(words), shownFormat(),
                        TextBox{hasWidth ? width_ : 0, wrap_, maximumLines_});
    }
    return *layout_;
}

double TextField::maximumScroll() const {
    return growth_ == TextGrowth::none ? std::max(0.0, textHeight() - height_) : 0;
}

void TextField::setScroll(double scroll) {
    scrollTo({scroll_.x, std::clamp(scroll, 0.0, maximumScroll())});
}

void TextField::scrollTo(Point scroll) {
    if (scroll == scroll_) return;
    scroll_ = scroll;
    // drawText may have made pixels for the visible window alone, so another position needs new
    // ones.
    drawn_.reset();
    contentChanged();
}

Rect TextField::contentBounds() const {
    if (growth_ == TextGrowth::none) return {0, 0, width_, height_};
    if (wrap_ == TextWrap::atWidth) return {0, 0, width_, textHeight()};
    // Negative for a text wider than width_. With a width of 0 and a text of 60, fromCentre starts
    // at -30 and fromRight at -60.
    const double room = width_ - textWidth();
    const double left = growth_ == TextGrowth::fromLeft     ? 0
                        : growth_ == TextGrowth::fromCentre ? room / 2
                                                            : room;
    return {left, 0, textWidth(), textHeight()};
}

Point TextField::textOrigin() const {
    return {contentBounds().x - scroll_.x, -scroll_.y};
}

void TextField::draw(Painter& painter, const Matrix& toPixels) {
    Rect seen = contentBounds();
    if (growth_ != TextGrowth::none) {
        const Rect ink = layout().ink();
        const Point origin = textOrigin();
        if (!ink.empty()) seen = seen.unitedWith({ink.x + origin.x, ink.y + origin.y, ink.width, ink.height});
    }
    // A side of 8000 units limits the scale to 0.5. The 1.0 keeps an empty field from dividing by
    // zero.
    const double scale = std::min(toPixels.scale(), largestSide / std::max({seen.width, seen.height, 1.0}));
    if (scale <= 0 || !painter.hasRenderer()) return;
    // A long page is drawn as it is scrolled to. Shadows and outlines reach a little beyond the text.
    constexpr double rim = 16;
    const Rect reach{seen.x - rim, seen.y - rim, seen.width + 2 * rim, seen.height + 2 * rim};
    if (painter.manner.clip.cutBy(toPixels(reach)).empty()) return;
    const bool fits =
        drawn_ && drawn_->grey == painter.manner.grey && (!drawn_->texture || painter.holds(drawn_->texture));
    const bool isSharp = fits && std::abs(drawn_->scale / scale - 1) < 0.003;
    // While it grows or shrinks, the pixels that are there will do; once it rests, they are made anew.
    const bool isMoving = std::exchange(lastScale_, scale) != scale;
    // Drawn at scale 1 and growing to 1.2, the old texture is stretched for now; at 1.4 it is
    // replaced at once. drawAgainSoon asks for another draw, which finds lastScale_ unchanged once
    // the movement has ended.
    if (fits && !isSharp && isMoving && scale < drawn_->scale * 1.3 && scale > drawn_->scale * 0.5) {
        drawAgainSoon();
    } else if (!isSharp) {
        drawText(painter, scale);
    }
    if (!drawn_->texture) return;
    const Point origin = textOrigin();
    painter.picture(
        drawn_->texture, {0, 0, drawn_->area.width, drawn_->area.height}, drawn_->area,
        Painter::sharpened(toPixels * Matrix::placed(origin.x, origin.y), drawn_->texture->scale));
}

void TextField::drawText(Painter& painter, double scale) {
    // A field that keeps its size shows no more than fits; letters may reach over the edge a little.
    const double above = shownFormat().size.value_or(20) * 0.2, beside = above / 3;
    const Point origin = textOrigin();
    // In the layout's coordinates: a field scrolled down by 50 has its window start at 50, less
    // the margin.
    const Rect window{-origin.x - beside, -origin.y - above, width_ + 2 * beside, height_ + 2 * above};
    const TextLayout::Drawing drawing =
        layout().draw(scale, effects_, growth_ == TextGrowth::none ? &window : nullptr);
    // Stored even without a texture, so that draw doesn't repeat the work for a text with nothing
    // to show.
    drawn_ = Drawn{nullptr, drawing.area, scale, painter.manner.grey};
    if (drawing.pixels.width > 0) {
        drawn_->texture = painter.droppable(
            painter.upload(painter.manner.grey ? drawing.pixels.greyed() : drawing.pixels, scale));
    }
}

void TextField::drawAgainSoon() {
    // Runs on a later turn of the loop, outside the draw that asked for it. The field may be gone
    // by then, hence the weak pointer.
    boost::asio::post(World::current().get<EventLoop>().context(), [field = weak_from_this()] {
        if (const auto alive = std::static_pointer_cast<TextField>(field.lock())) alive->contentChanged();
    });
}

}  // namespace stage
