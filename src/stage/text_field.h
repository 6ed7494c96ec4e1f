#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "stage/node.h"
#include "stage/text_effects.h"
#include "stage/text_format.h"
#include "stage/text_layout.h"

namespace stage {

// How a text field follows its text: it keeps the size it was given, or it becomes as large as the text, with
// one side or the middle staying where it is. A field that wraps keeps its width and grows downwards.
enum class TextGrowth { none, fromLeft, fromCentre, fromRight };

// A text on the screen. It has one format for the text that it shows and one for texts that are set later,
// and it is measured as soon as somebody asks after a change. Its pixels are made when it is first seen, at
// the size it is seen at. It takes no taps.
class TextField : public Node {
  public:
    TextField();
    ~TextField() override;

    // The words without markup, whichever way they were set. Both ways start from the default format.
    const std::string& text() const { return styled_.text; }
    void setText(std::string_view text);
    void setMarkup(std::string_view markup);

    // What all words of the text share; a colour that only some have stays open. Setting lays over the format
    // of the whole text, words with a format of their own included.
    TextFormat format() const;
    void setFormat(const TextFormat& format);
    // Lays over the format of later texts.
    const TextFormat& defaultFormat() const { return defaultFormat_; }
    void setDefaultFormat(const TextFormat& format);
    // The colour of this text and of later ones.
    void setColour(Colour colour);

    const TextEffects& effects() const { return effects_; }
    void setEffects(const TextEffects& effects);

    // The size in the field's own units. Without a width, a growing field is anchored at its position.
    void setSize(double width, double height);
    void setWidth(double width) override;
    void setHeight(double height) override;
    void setGrowth(TextGrowth growth);
    TextWrap wrap() const { return wrap_; }
    void setWrap(TextWrap wrap);
    // What lies beyond gives way to an ellipsis; 0 shows all.
    void setMaximumLines(int lines);

    double textWidth() const { return layout().width(); }
    double textHeight() const { return layout().height(); }
    int lineCount() const { return static_cast<int>(layout().lines().size()); }

    // A field that keeps its size shows a part of a longer text, from so far down.
    double scroll() const { return scroll_.y; }
    double maximumScroll() const;
    void setScroll(double scroll);

    std::string shownText() const override { return shown().text; }

  protected:
    void draw(Painter& painter, const Matrix& toPixels) override;
    Rect contentBounds() const override;

    // What stands in the field; a password shows other characters than it has.
    virtual StyledText shown() const { return styled_; }
    virtual TextFormat shownFormat() const { return format_; }
    virtual void textChanged();
    // Where the layout's upper left corner lies.
    virtual Point textOrigin() const;

    const TextLayout& layout() const;
    Point scrolledBy() const { return scroll_; }
    void scrollTo(Point scroll);

    StyledText styled_;

  private:
    struct Drawn {
        TexturePointer texture;  // null for a text without visible characters
        Rect area;               // in the layout's units
        double scale = 0;
        bool grey = false;
    };
    void drawText(Painter& painter, double scale);
    void drawAgainSoon();

    TextFormat format_, defaultFormat_;
    TextEffects effects_;
    double width_ = 0, height_ = 0;
    TextGrowth growth_ = TextGrowth::fromLeft;
    TextWrap wrap_ = TextWrap::none;
    int maximumLines_ = 0;

    Point scroll_;
    mutable std::optional<TextLayout> layout_;
    std::optional<Drawn> drawn_;
    double lastScale_ = 0;  // the scale at which the field was last seen
};

}  // namespace stage
