#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "stage/geometry.h"
#include "stage/painter.h"
#include "stage/text_effects.h"
#include "stage/text_format.h"

typedef struct _PangoLayout PangoLayout;
typedef struct _PangoLayoutLine PangoLayoutLine;

namespace stage {

enum class TextWrap { none, atWidth };

struct TextBox {
    double width = 0;  // lines are aligned in it; 0: in the longest line
    TextWrap wrap = TextWrap::none;
    int maximumLines = 0;  // what lies beyond gives way to an ellipsis; 0: show all
};

// A text broken into lines and measured, ready to be drawn at any scale. Lines break at the same places at
// each of them, and a line is 1.2 times as high as its letters' size, whichever fonts its characters come
// from. Places in the text are counted in bytes, everything else in units. Text fields are made of it.
class TextLayout {
  public:
    struct Line {
        std::size_t begin = 0, end = 0;  // without the line break
        Rect area;
        double baseline = 0;
    };

    TextLayout(StyledText text, const TextFormat& format, const TextBox& box = {});
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

    const std::string& text() const { return styled_.text; }
    double width() const { return width_; }  // of the longest line
    double height() const { return height_; }
    // What the letters cover. Tight lines and odd spacing let them reach far beyond the measures above.
    const Rect& ink() const { return ink_; }
    std::span<const Line> lines() const { return lines_; }
    bool isCut() const { return isCut_; }

    // For a field that is edited: where the caret stands before this place, and which place is meant by a
    // click.
    Rect caretAt(std::size_t place) const;
    std::size_t placeAt(Point point) const;
    std::vector<Rect> areasOf(std::size_t begin, std::size_t end) const;

    // Where the caret may go next; characters that are written with several code points stay whole.
    enum class Direction { back, forward };
    enum class Step { character, word };
    std::size_t next(std::size_t place, Direction direction, Step step = Step::character) const;

    // `area` is what the pixels show, in units; they carry the border that textures need around it.
    struct Drawing {
        Pixels pixels;
        Rect area;
    };
    // All that is visible, or the part inside the window.
    Drawing draw(double scale, const TextEffects& effects = {}, const Rect* window = nullptr) const;

  private:
    struct Release {
        void operator()(PangoLayout* layout) const;
    };
    using Shaped = std::unique_ptr<PangoLayout, Release>;

    TextFormat shapedFormat(const TextFormat& over) const;
    double units(int pango) const;
    Shaped shape(std::size_t begin, std::size_t end, const std::string& suffix) const;
    void addLines(PangoLayout* layout, std::size_t offset, int count);
    void cut(int lines);
    double sizeIn(std::size_t begin, std::size_t end) const;
    void place();
    std::size_t lineOf(std::size_t place) const;
    double xOf(std::size_t line, std::size_t place) const;

    StyledText styled_;
    TextFormat format_;
    TextBox box_;
    double stretch_ = 1;  // from the size at which texts are shaped to this one's
    Shaped whole_;
    Shaped last_;  // the line with the ellipsis
    struct Source {
        PangoLayoutLine* line;
        std::size_t offset;  // of the shaped text in the whole
    };
    std::vector<Line> lines_;
    std::vector<Source> sources_;
    Rect ink_;
    double width_ = 0, height_ = 0;
    bool isCut_ = false;
};

}  // namespace stage
